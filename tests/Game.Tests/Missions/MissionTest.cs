using static GlassTide.Mission_Top2;

namespace GlassTide.Tests;

/// <summary>A player on the way to a battle. The screens beyond the missions are empty scenes here.</summary>
public abstract class MissionTest : HomeTest
{
    protected static readonly string[] Beyond =
    [
        "Mission_SupportSelect", "BattleLoad", "CommuMain", "CommuSelect3", "Ranking", "DeepDungeon_Top", "Mission_ExSelect", "EvPComuKicker",
        "MyPageV2Kicker",
    ];

    /// <param name="real">Scenes beyond that stay what they are.</param>
    protected MissionTest(params string[] real)
    {
        Empty([.. Beyond.Except(real)]);
        ParamWatcher.SetData(Ask(Service.login_check(false)));
        ParamWatcher.SetData(Ask(Service.deckload(0)));
        ShortCutCtrl.SetActive(true);
    }

    protected static string TextOf(SceneObject parent, string name) =>
        parent.GetAllBelow<Label>(inactiveToo: true).First(label => label.Owner.Name == name).Text;

    protected static SceneObject Banner(string id) => SceneObject.All<MissionSelect_chapterCell>(inactiveToo: true).Single(cell => cell.m_eventID == id).Owner;

    protected T Await<T>() where T : MenuScreen
    {
        Player.StepUntil(() => SceneObject.All<T>() is [{ CanAct: true }] && !SceneLoader.s_inst!.IsFadeExec(), 10, $"that {typeof(T).Name} takes taps");
        Player.Step(2);
        return SceneObject.All<T>()[0];
    }

    protected Mission_Top2 OpenList(ListMode list, string? scrolledTo = null)
    {
        s_ListMode = list;
        s_JumpBaner = scrolledTo;
        Mission_FinalCheck_Add.s_eventjsontext = null;
        Scenes.Load(Mission_Top2.Scene);
        Player.Step(2);
        return Await<Mission_Top2>();
    }

    /// <summary>Scrolls to the banner first, wherever others have moved it.</summary>
    protected void TapOnBanner(string id, string button = "button_main")
    {
        ListTools.CentreOn(Banner(id).GetAbove<ScrollView>()!, Banner(id));
        Player.Step(2);
        Player.TapWhenReady($"{Banner(id).Name}/{button}");
    }

    /// <summary>Scrolls to its first quest. The first of a list stands last.</summary>
    protected void OpenFirstChapter()
    {
        OpenList(ListMode.LM_STORY);
        Player.TapWhenReady("tab_chapters");
        Player.Wheel("List/View", -99);
        Player.TapWhenReady("999998");
        Await<Mission_QuestSelect2>();
        Player.Wheel("List/View", -99);
    }

    protected void ChooseFirstQuest()
    {
        OpenFirstChapter();
        Player.TapWhenReady("999898");
        AwaitScene(Mission_SupportSelect2.Scene);
    }

    protected void Answer(int button)
    {
        Player.TapWhenReady($"Button{button}");
        Player.Wait(.6);
    }

    /// <summary>Does what the support list does: picks the first support and opens the final check.</summary>
    protected Mission_FinalCheck PickSupport(Action<Json>? changeReply = null)
    {
        var reply = Ask(Service.support_select(s_selectQuest!));
        changeReply?.Invoke(reply);
        TeamInfo.jsontext = reply.ToText();
        TeamInfo.s_selectSupport = JsonUtil.GetInt(reply["support"]![0], "user_id");
        Mission_FinalCheck.s_FinalCheckMode = Mission_FinalCheck.FinalCheckMode.FCM_NORMAL;
        Mission_FinalCheck.s_FinalCheckFrom = Mission_SupportSelect2.Scene;
        Scenes.Load(Mission_FinalCheck.Scene);
        Player.Step(2);
        return Await<Mission_FinalCheck>();
    }

    /// <summary>Makes the server refuse an operation from now on.</summary>
    protected static void Refuse(string operation)
    {
        var server = EndPoints.Amend!;
        EndPoints.Amend = (name, asked, reply) => name == operation ? 9001 : server(name, asked, reply);
    }
}
