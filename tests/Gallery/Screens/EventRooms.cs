namespace GlassTide.Gallery;

/// <summary>Opens the ranking screen in each of its modes, also the achievement list to which no button of the game leads.</summary>
public sealed class EventRooms : Component
{
    public static void Open(Ranking.RankingMode mode, string from = MyPageV2Kicker.Scene)
    {
        Ranking.s_RankingMode = mode;
        Ranking.s_RankingID = "";
        Ranking.s_RankingFrom = from;
        Scenes.Load(Ranking.Scene);
    }

    protected override void OnStarted() => PageList.Hide(false);

    [Message]
    void List(string mode)
    {
        // The gallery's list of pages would lie over the side panel.
        PageList.Hide(true);
        Open(Enum.Parse<Ranking.RankingMode>(mode));
    }
}
