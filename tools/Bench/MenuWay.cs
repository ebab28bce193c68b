/*
 * Visits a fixed list of screens in one running game and records how long each takes until it
 * accepts input. Walk goes through Stops in order: it opens a screen, steps the player until the
 * stop's check holds, and adds the growth of the waited seconds. HomeFigures matches Screens to
 * these times by position, so every stop must add exactly one time, in the order of Stops.
 */
using GlassTide.Tests;
using static GlassTide.Ranking.RankingMode;

namespace GlassTide.Bench;

/// <summary>The menus and the events' screens, for <see cref="HomeFigures"/>: how long the player waits for each on its first visit.</summary>
static class MenuWay
{
    /// <summary>
    /// Several stops share the Ranking screen and are told apart only by its mode. Another screen
    /// stands between any two of them; side by side, the Ranking still open from the first could
    /// pass the check for the second.
    /// </summary>
    static readonly (string Name, Action Open, Func<bool> IsReady)[] Stops =
    [
        ("main menu", () => Scenes.Load(MenuTop.Scene), Takes<MenuTop>),
        ("own profile", OpenOwnProfile, Takes<FriendData>),
        ("present box", () => Scenes.Load(PresentBox.Scene), Takes<PresentBox>),
        ("shop", () => Scenes.Load(ShopLoader.Scene), Takes<ShopTop>),
        ("medal exchange", () => OpenList(RM_FLTEXCHANGE), Takes<Ranking>),
        ("friends", () => Scenes.Load(FriendTop.Scene), Takes<FriendTop>),
        ("item list", () => OpenList(RM_ITEMLIST), Takes<Ranking>),
        ("friend search", () => Scenes.Load(FriendSearch.Scene), Takes<FriendSearch>),
        ("ranking", () => OpenList(RM_RANKING), Takes<Ranking>),
        ("deep dungeon", () => OpenEvent("evid_explore1", DeepDungeon_Top.Scene), Takes<DeepDungeon_Top>),
        ("opponents", OpenOpponents, Takes<Ranking>),
        ("recapture", () => OpenEvent("a1", Mission_ExRoot.SCENE_NAME), Takes<Mission_ExSelectHead>),
    ];

    public static IEnumerable<string> Screens => Stops.Select(stop => stop.Name);

    /// <param name="waited">The seconds that the player has waited so far, fades aside.</param>
    public static List<double> Walk(Player player, Func<double> waited)
    {
        var times = new List<double>();
        if (SceneObject.Find(nameof(Webbase)))
            player.TapWhenReady("Webbase/button_back");
        foreach (var (name, open, isReady) in Stops)
        {
            // This second passes before the reading below, so it is not part of the screen's time.
            player.Wait(1);
            double before = waited();
            open();
            player.StepUntil(isReady, what: $"the {name}");
            times.Add(waited() - before);
        }
        return times;
    }

    /// <summary>
    /// True only if exactly one such screen exists and it can act; with none, or with two during a
    /// change of scenes, the wait goes on.
    /// </summary>
    static bool Takes<T>() where T : MenuScreen => SceneObject.All<T>() is [{ CanAct: true }];

    static void OpenOwnProfile()
    {
        FriendData.s_DialogMode = FriendData.DialogMode.DM_USERRANK;
        Scenes.Load(FriendData.Scene);
    }

    /// <summary>
    /// The mode is a static field, set before the load and left in place afterwards, so each stop
    /// that opens this scene has to set its own.
    /// </summary>
    static void OpenList(Ranking.RankingMode list)
    {
        Ranking.s_RankingMode = list;
        Scenes.Load(Ranking.Scene);
    }

    static void OpenOpponents()
    {
        Mission_Top2.s_selectQuest = "duel";
        OpenList(RM_PVP);
    }

    /// <summary>
    /// The event's data and scene name are put into shared state before the load. First throws if
    /// the file has no event with this id, so a wrong id ends the walk instead of opening an empty
    /// screen.
    /// </summary>
    static void OpenEvent(string id, string scene)
    {
        var entry = EndPoints.LoadLocalJson("api/chapter_select.json")["events"]!.Items.First(entry => entry.GetText("mst_event_id") == id);
        BattleInfo2.s_inst!.SetEventData(entry);
        Mission_FinalCheck_Add.s_eventjsontext = null;
        Mission_ExRoot.LoadSceneName = entry.GetText("assetother");
        Scenes.Load(scene);
    }
}
