namespace GlassTide;

// The player's own records: trophies of the rankings, and the depth reached in the dungeon.
public partial class FriendData
{
    const string DungeonEvent = "evid_explore1", DungeonRanking = "rankid_explore1";

    /// <summary>The tween groups of the trophy panel, and that of the first cup; the other cups follow it.</summary>
    const int NoTrophies = 20, HasTrophies = 21, FirstCupWon = 201;

    [Required] public TweenCtrl2 m_tc2 = null!;

    /// <summary>The best place ever, and where it was reached.</summary>
    [Required] public torophy_root m_torophy = null!;

    [Required] public Label m_eventname = null!, m_eventdate = null!;
    [Required] public torophy_root[] m_torophy_counts = [];
    [Required] public Label m_explore_floor = null!, m_explore_level = null!, m_explore_rank = null!;

    void ShowTrophies(Json? record)
    {
        if (record == null)
            return;
        int[] counts = [.. Enumerable.Range(1, torophy_root.Cups).Select(place => JsonUtil.GetInt(record, $"top{place}_count"))];
        bool hasAny = counts.Any(count => count > 0);
        m_tc2.Play(hasAny ? HasTrophies : NoTrophies);
        for (int i = 0; hasAny && i < m_torophy_counts.Length; i++)
        {
            var cup = m_torophy_counts[i];
            cup.SetRank(i + 1);
            cup.m_icon_count?.Text = $"{counts[i]}";
            if (counts[i] > 0)
                cup.Owner.GetBelow<TweenCtrl>()?.Play(FirstCupWon + i);
        }

        int best = JsonUtil.GetInt(record, "top_rank");
        if (best <= 0)
            return;
        m_torophy.SetRank(best);
        m_eventname.Text = JsonUtil.GetString(record, "top_event_name", "");
        m_eventdate.Text = $"({LocalDate.Format(record.GetText("top_start_date"), "yyyy年MM月dd日")}開始)";
    }

    void ShowDungeonRecord(Json chapters)
    {
        var records =
            from entry in chapters.GetArray("events")?.Items ?? []
            where entry.GetText("mst_event_id") == DungeonEvent
            from ranking in entry.GetArray("rankings")?.Items ?? []
            where ranking.GetText("mst_ranking_id") == DungeonRanking
            select (Layer: JsonUtil.GetInt(entry, "exploration_layer"), Level: JsonUtil.GetInt(ranking, "point"), Place: JsonUtil.GetInt(ranking, "rank"));
        var record = records.FirstOrDefault();
        if (record.Layer != 0)
            m_explore_floor.Text = $"{record.Layer}";
        if (record.Level != 0)
            m_explore_level.Text = $"{record.Level}";
        if (record.Place != 0)
            m_explore_rank.Text = $"{record.Place}位";
    }
}
