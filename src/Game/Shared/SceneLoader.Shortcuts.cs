/*
 * Changes screens in two steps: the static fields of the target screen are written first, then
 * GoTo is called with its scene. Most of the team, mission and talk methods only choose a value
 * and leave both steps to GoTeam, GoMissions or GoTalks. The fields are static, so whatever a
 * method does not write keeps its earlier value.
 */
namespace GlassTide;

// The ways to the screens that others ask for by name.
public partial class SceneLoader
{
    public void GoBattleLoad()
    {
        SwitchBattleTips();
        GoTo(BattleLoader2.Scene);
    }

    public void GoMyPageKicker() => GoTo(MyPageV2Kicker.Scene);
    public void GoMyPage() => GoTo(MyPageV2.Scene, ScriptScene);
    public void GoLoginBonus() => GoTo(LIBonus.Scene, ScriptScene);
    public void GoGachaTop() => GoTo(GachaTopGUI.Scene);

    public void GoCharacter_TopMain(string scenefrom) => GoTeam(scenefrom, Character_Top.selectTabNo.Main);
    public void GoCharacter_TopSub(string scenefrom) => GoTeam(scenefrom, Character_Top.selectTabNo.Sub);

    /// <summary>The tab stays the one that was open last.</summary>
    public void GoCharacterDepot_Top(string scenefrom)
    {
        Character_Top.s_returnSceneName = scenefrom;
        Character_Top.s_CharacterTopMode = Character_Top.CharacterTopMode.CTM_DEPOT;
        GoTo(Character_Top.Scene);
    }

    public void GoMission_Top() => GoMissions(Mission_Top2.ListMode.LM_STORY);
    public void GoEvent_Top() => GoMissions(Mission_Top2.ListMode.LM_EVENT);
    public void GoTour_Top() => GoMissions(Mission_Top2.ListMode.LM_TOUR);

    public void GoCommuSelect() => GoTalks(CommuSelCtrl3.Mode.Commu);
    public void GoTrainingSelect() => GoTalks(CommuSelCtrl3.Mode.Training);
    public void GoCommentInpSelect() => GoTalks(CommuSelCtrl3.Mode.Comment);

    public void GoCommuEventSelect(Json? eventInfo, Json? eventInfo2, bool chancetime_fl)
    {
        // Written before GoTalks, because that call already starts the change of scene. The other
        // talk modes do not reset these three fields, so they outlast the event visit.
        CommuSelCtrl3.eventInfo = eventInfo;
        CommuSelCtrl3.eventInfo2 = eventInfo2;
        CommuSelCtrl3.chanceTime1st = chancetime_fl;
        GoTalks(CommuSelCtrl3.Mode.Event);
    }

    /// <summary>Goes to the screen that a tutorial step names. Returns false for a scene that the caller has to open itself.</summary>
    public bool TryGoToTutorialScene(string? scene)
    {
        // A null or unlisted name falls to the default and changes nothing, so the caller can
        // still open the scene itself.
        switch (scene)
        {
            case BattleLoader2.Scene:
                GoBattleLoad();
                return true;
            case Character_Top.Scene:
                // The hub is noted as the scene to return to, since a tutorial step has no calling
                // screen to name.
                GoCharacter_TopMain(MyPageV2Kicker.Scene);
                return true;
            case Mission_Top2.Scene:
                GoMission_Top();
                return true;
            case CommuSelCtrl3.Scene:
                GoCommuSelect();
                return true;
            default:
                return false;
        }
    }

    void GoTeam(string from, Character_Top.selectTabNo tab)
    {
        Character_Top.s_returnSceneName = from;
        Character_Top.s_selectTabNo = tab;
        Character_Top.s_CharacterTopMode = Character_Top.CharacterTopMode.CTM_DECK;
        GoTo(Character_Top.Scene);
    }

    void GoMissions(Mission_Top2.ListMode mode)
    {
        Mission_Top2.s_ListMode = mode;
        // Cleared for stories, events and tours alike, so that text kept from an earlier event
        // does not go along into a newly opened list.
        Mission_FinalCheck_Add.s_eventjsontext = null;
        GoTo(Mission_Top2.Scene);
    }

    void GoTalks(CommuSelCtrl3.Mode mode)
    {
        CommuSelCtrl3.mode = mode;
        GoTo(CommuSelCtrl3.Scene, ScriptScene);
    }
}
