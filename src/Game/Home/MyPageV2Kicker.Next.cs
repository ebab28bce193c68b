using System.Globalization;

namespace GlassTide;

// Where the hub goes on to. A screen that wants another one writes its name into the settings and loads the hub.
public partial class MyPageV2Kicker
{
    /// <summary>The screen that the next pass opens, and the one for the pass after it: a visit and the way back.</summary>
    public const string NextKey = "mv2kNext", BackKey = "mv2kBack";

    /// <summary>Music that begins before the screen of <see cref="NextKey"/> opens.</summary>
    public const string MusicKey = "mv2kBGM";

    /// <summary>1 after the program's start: the way leads home, whatever is written, and there to the news. Home takes it away.</summary>
    public const string FromBootKey = "fromboot";

    /// <summary>Followed by a number in the list that the event screens keep.</summary>
    const string EventExtension = "EventExtension";

    static readonly Dictionary<string, Action> Destinations = new()
    {
        ["GachaTop"] = () => Loader.GoGachaTop(),
        ["CommuSelect"] = () => Loader.GoCommuSelect(),
        ["TrainingSelect"] = () => Loader.GoTrainingSelect(),
        ["CommentInpSelect"] = () => Loader.GoCommentInpSelect(),
        ["CommuEventSelect"] = () => Loader.GoCommuEventSelect(CommuSelCtrl3.eventInfo, CommuSelCtrl3.eventInfo2, chancetime_fl: false),
        ["MissionTop"] = () => Loader.GoMission_Top(),
        ["EventTop"] = () => Loader.GoEvent_Top(),
        ["TourTop"] = () => Loader.GoTour_Top(),
        ["MissionSel"] = () => Loader.GoTo(Mission_QuestSelect2.Scene),
        ["SupportSel"] = GoSupports,
        ["FinalCheck"] = () => Loader.GoTo(Mission_FinalCheck.Scene),
        ["DeckTopMain"] = () => GoTeam(Character_Top.CharacterTopMode.CTM_DECK),
        ["DeckTopSub"] = () => GoTeam(Character_Top.CharacterTopMode.CTM_DECK),
        ["DepotTop"] = () => GoTeam(Character_Top.CharacterTopMode.CTM_DEPOT),
        ["Character_TopDumy"] = () => Loader.GoTo(Character_TopDumy.Scene),
        ["ShopLoader"] = () => Loader.GoTo(ShopLoader.Scene),
        ["FriendTop"] = () => Loader.GoTo(FriendTop.Scene),
        ["Ranking"] = () => Loader.GoTo(Ranking.Scene),
        ["MenuTop"] = () => GoWithoutGuide(MenuTop.Scene),
        ["Notice"] = () => GoWithoutGuide(Webbase.Scene),
    };

    /// <summary>Opens the screen that the settings name, or else home.</summary>
    public static void GoToNext()
    {
        string next = Settings.GetString(NextKey), back = Settings.GetString(BackKey), music = Settings.GetString(MusicKey);
        Settings.Remove(NextKey);
        Settings.Remove(BackKey);
        Settings.Remove(MusicKey);
        if (Settings.GetInt(FromBootKey) == 1 || next == "" || WayTo(next) is not { } go)
        {
            Loader.GoMyPage();
            return;
        }
        if (back != "")
            Settings.SetString(NextKey, back);
        if (music != "")
            VOXEMan.PlayBGMDirect("sounds/bgm/" + music);
        go();
    }

    static Action? WayTo(string next)
    {
        if (Destinations.TryGetValue(next, out var go))
            return go;
        if (next.Split(EventExtension, 2) is [_, var number] && int.TryParse(number, CultureInfo.InvariantCulture, out int index)
            && ShortCutCtrl_Add.s_NextSceneNames?.ElementAtOrDefault(index) is { } scene)
            return () => Loader.GoTo(scene);
        Log.Warn($"The setting {NextKey} names \"{next}\", which the hub does not know{Hint.Nearest(next, Destinations.Keys)}: it leads home");
        return null;
    }

    static void GoSupports()
    {
        Mission_SupportSelect2.s_ListMode = Mission_SupportSelect2.ListMode.LM_SUPPORT;
        Loader.GoTo(Mission_SupportSelect2.Scene);
    }

    static void GoTeam(Character_Top.CharacterTopMode mode)
    {
        Character_Top.s_CharacterTopMode = mode;
        Loader.GoTo(Character_Top.Scene);
    }

    static void GoWithoutGuide(string scene)
    {
        Loader.GoTo(scene);
        GuideWin.DestWinChara(true);
    }
}
