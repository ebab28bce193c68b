/*
 * Gives the row types for items, areas, news, deck rules, tactics and rewards. They hold values
 * only; dates and limits are not enforced here, so whoever reads a row has to compare them.
 */
namespace GlassTide;

// Items, places, rules and news. Field names are the keys of the table files.

public class MstItem
{
    public string mst_item_id = "", name = "";
    public int max_num;
    public string type_name = "", type = "", assetname = "";
    public float number;
    public string mst_chara_id = "", text = "";
    public float dere_up, exp_scale, present_rank, disp_presentlist;
    public int startdate, enddate, lastupdate, createtime;
    public string unit = "";
    public int tokusei_rank, view_startdate, view_enddate;
}

/// <summary>
/// One row holds one item and its count, so a set of several items takes several rows with the same
/// item_set_id. An index by that field would keep just the last of them.
/// </summary>
public class MstItemSet
{
    public string mst_item_set_id = "", item_set_id = "", mst_item_id = "";
    public int item_count, lastupdate, createtime;
}

public class MstCommunityArea
{
    public string mst_community_area_id = "", name = "", type = "";
    public float weight;
    public int startdate, enddate;
    public string bg1 = "", bg2 = "", bg3 = "", bg4 = "";
    public int updated_at, created_at;
}

public class MstInformation
{
    public string mst_information_id = "", type = "", title = "", data = "", cmd = "";
    public float priority;
    public int startdate, enddate, lastupdate, createtime;
}

public class MstDeckRule
{
    public int unique_mst_chara_id;
    public string mst_deck_rule_id = "", name = "";
    public string[] allow_mst_chara_id = [], require_mst_chara_id = [];
    public int lastupdate, createtime;
}

public class MstTactics
{
    public string mst_tactics_id = "", viewstr = "";
    public float number, enable;
    public int lastupdate, createtime;
    public TargetSearch[] target_search = [];
}

/// <summary>
/// Has no id of its own, because it is read as an element of MstTactics.target_search.
/// </summary>
public class TargetSearch
{
    public int hp, atk, spd, combo_rate, rarity, element, enemy_all_n, enemy_all_s, rand_min, rand_max;
}

/// <summary>
/// Without an mst id field, a table of these has to be keyed by reward_type or extstr.
/// </summary>
public class MstRewardTypetable
{
    public string reward_type = "", extstr = "";
}
