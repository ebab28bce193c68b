using System.Collections;

namespace GlassTide;

// Talks with one character in one place. They cost nothing; what they earn, their page reports by itself.
public partial class EndPoints
{
    const int TalkPartners = 3;

    /// <summary>Who happens to be around, and where: drawn anew each time.</summary>
    public IEnumerator communities()
    {
        CommunitiesSelect();
        yield break;
    }

    public void CommunitiesSelect()
    {
        var others = ParamWatcher.mst_chara_array.Select(row => row.mst_chara_id).ToList();
        var partners = Json.Array();
        while (partners.Count < TalkPartners && others.Count > 0)
        {
            int drawn = Chance.Range(0, others.Count);
            partners.Add(others[drawn]);
            others.RemoveAt(drawn);
        }
        var areas = ShippedTexts("api/init/init_community_area.json", "community_areas");
        var area = areas.Count == 0 ? null : ParamWatcher.mst_community_area_array[areas[Chance.Range(0, areas.Count)]];
        var reply = LoadLocalJson("api/community_select.json");
        reply["communities"] = partners;
        reply["mst_community_area_id"] = area?.mst_community_area_id ?? "";
        m_Text = Amended("communities", LendState(reply)).ToText();
    }

    /// <summary>Begins the character's first talk, whatever the player brings along. The server may put another in its place.</summary>
    public IEnumerator community(
        string chara_id, string community_area_id, string? item_id, int item_num, string? call_item, bool use_payment, int boost_scale = 1)
    {
        var reply = LoadLocalJson("api/community_start.json");
        var talk = reply["community"] = reply.GetObject("community") ?? new();
        talk["script_url"] = $"chara={chara_id}_talk_1";
        talk["mst_community_area_id"] = community_area_id;
        m_Text = Amended("community", LendState(reply), new() { ["mst_chara_id"] = chara_id }).ToText();
        yield break;
    }

    public IEnumerator communityend(string? talk_id, string? answer) =>
        AnswerAmended("communityend", "api/community_end.json", new() { ["answer"] = answer });
}
