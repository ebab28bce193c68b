using System.Collections;
using static GlassTide.Mission_SupportSelect2;

namespace GlassTide.Gallery;

/// <summary>Opens the party list in each of its modes, the way the screens before it do.</summary>
public sealed class PartyRooms : Component
{
    /// <summary>A coroutine that opens the list; the editors of decks get their card list first.</summary>
    public static IEnumerator Open(ListMode mode, string returnScene = MyPageV2Kicker.Scene)
    {
        if (mode is ListMode.LM_DECK_FIRST or ListMode.LM_HOME_DECK_FIRST)
            yield return Character_CardSelect.LoadHidden(
                mode == ListMode.LM_DECK_FIRST ? Character_CardSelect.ListMode.LM_RESET : Character_CardSelect.ListMode.LM_HOMERESET);
        s_ListMode = mode;
        s_characterReturnSceneName = returnScene;
        Mission_SupportSelect2_Add.s_missionReturnSceneName = returnScene;
        yield return Scenes.Load(Mission_SupportSelect2.Scene);
    }

    /// <summary>A coroutine that adds the hidden list to the open scene, and calls it for a pupil who has sent a friend request.</summary>
    public static IEnumerator OpenOpponent()
    {
        var service = EndPoints.s_inst!;
        Mission_Top2.s_selectQuest = "duel";
        yield return service.ExCall(service.friendrequestlist(),
            (_, reply) => TeamInfo.s_selectSupport = JsonUtil.GetInt(Json.Parse(reply)!["friends"]![0], "user_id"), false);
        s_ListMode = ListMode.LM_PVPLOAD;
        yield return Scenes.LoadAdditive(PvpScene);
        var list = SceneObject.Find(PvpObject)!;
        while (!list.Get<Mission_SupportSelect2>()!.isPVPLOADInitDone)
            yield return null;
        s_ListMode = ListMode.LM_PVPDECK;
        list.Send("OnCallFromRankingDisp");
    }

    protected override void OnStarted() => PageList.Hide(true);

    [Message] void List(string mode) => TeamInfo.s_inst!.StartTask(Open(Enum.Parse<ListMode>(mode)));

    [Message] void Opponent() => StartTask(OpenOpponent());
}
