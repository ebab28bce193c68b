namespace GlassTide;

// Level curves. Field names are the keys of the table files.

public class MstLvup
{
    public int lv, exp;
}

public class MstLvupPlayer : MstLvup
{
    public float bp, cp, max_friend, max_deck;
}

public class MstLvupUrank
{
    public string mst_lvup_urank_id = "", rank_name = "";
    public float point;
    public int lastupdate, createtime;
}
