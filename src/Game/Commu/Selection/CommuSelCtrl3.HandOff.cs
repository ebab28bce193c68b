/*
 * Turns the player's pick into a scene change. For talks, StartTalk covers the page, has the
 * server start the talk, and copies the reply and the chosen gift into ADVCtrl's static fields,
 * which the talk scene starts from. PlayTalk then leaves, so those fields must be filled before it
 * runs. Comments and trainings send no request here and use the list already in jobj. Requests
 * leave their status in epSt, which is checked before their reply is used.
 */
using System.Collections;

namespace GlassTide;

// What follows the choice: a talk in the talk scene, or the support list of a training.
public partial class CommuSelCtrl3
{
    /// <summary>
    /// The action runs only when the reply names no script; otherwise the talk scene is entered
    /// from here. An error ends in GoBack, without calling the action.
    /// </summary>
    public override IEnumerator SelectSA_mE(Action act)
    {
        ParamWatcher.ClearReward();
        yield return Run(Service.event_community(EntryOf(sel_chara)?.GetText("mst_event_community_id") ?? ""));
        if (epSt != 0)
        {
            Enter(Phase.Busy);
            yield return ErrDlg.OpenSAErr(epSt);
            GoBack();
            yield break;
        }
        var reply = MergeReply();
        ADVCtrl.start_jo = reply;
        // On the way back StartSA_mE takes joEvent as the list again, so a new end has to be
        // stored there or the chance time would be judged by the old one.
        if (reply["chancetime"] is { Kind: JsonKind.Number } end)
            joEvent?["chancetime"] = end;
        if (PageOf(reply) == "")
        {
            act();
            yield break;
        }
        HandOver(reply);
        ADVCtrl.talk_id = "";
        ADVCtrl.isChanceTime = JsonUtil.GetInt(reply, "is_chancetime");
        PlayEventTalk();
    }

    static string PageOf(Json reply) => reply["community"]?.GetText("script_url") ?? "";

    /// <summary>
    /// Only normal talks return to the phase they started from after an error; event talks leave
    /// the screen.
    /// </summary>
    IEnumerator StartTalk()
    {
        var origin = ph;
        Enter(Phase.StartingTalk, "the reply");
        yield return CoverPage();
        VOXEMan.StopBGM();
        if (mode != Mode.Commu)
        {
            yield return SelectSA_mE(PlayEventTalk);
            yield break;
        }
        // A lesson's talk sends no request; its progress is saved first.
        if (tutoProg != null)
        {
            Tutorial.SaveAndCheckNext(PlayNormalTalk);
            yield break;
        }
        yield return SelectSA();
        if (epSt == 0)
        {
            PlayNormalTalk();
            yield break;
        }
        yield return ErrDlg.OpenSAErr(epSt);
        PlayMusic(Traits.Music);
        Cover.Play(FadedIn, FadeTime);
        // The old phase returns only when the cover has finished fading.
        while (Cover.IsExec())
            yield return null;
        Enter(origin);
    }

    IEnumerator SelectSA()
    {
        ParamWatcher.ClearReward();
        // Without a gift item_num is 0 whatever the boost; with one it equals the boost, so a
        // scale of 3 sends 3.
        yield return Run(Service.community(sel_chara, jobj!.GetText("mst_community_area_id"), selpre?.GetText("mst_item_id"),
            item_num: selpre == null ? 0 : boost_scale, jobj.GetText("call_item_type"), use_payment: nomination != "", boost_scale));
        if (epSt != 0)
            yield break;
        var reply = MergeReply();
        ADVCtrl.start_jo = reply;
        ADVCtrl.talk_id = reply.GetText("talk_id");
        HandOver(reply);
    }

    void HandOver(Json reply)
    {
        ADVCtrl.SetUrl(PageOf(reply));
        ADVCtrl.target = sel_chara;
        ADVCtrl.bg_name = adv.bgName ?? "";
        ADVCtrl.present = selpre?.GetText("name") ?? "";
        ADVCtrl.present_rank = JsonUtil.GetInt(selpre, "present_rank", 1);
        if (selpre != null)
            ADVCtrl.optParams["present_data"] = selpre.Copy();
    }

    void PlayNormalTalk()
    {
        ADVCtrl.isNormalCommu = true;
        PlayTalk(Scene);
    }

    void PlayEventTalk()
    {
        ADVCtrl.isCommuEvent = true;
        PlayTalk(CommuEventSelCtrl.Scene);
    }

    void PlayTalk(string nextScene)
    {
        ADVCtrl.nextScene = nextScene;
        ADVCtrl.skip_btn_on = false;
        // Point talks and comments get here without StartTalk, which stops the music for the
        // others.
        VOXEMan.StopBGM();
        Exit(() => Scenes.Load(ADVCtrl.Scene));
    }

    void StartComment()
    {
        var topic = jobj!["topic"]!;
        ADVCtrl.SetUrl(topic.GetText("script_url"));
        ADVCtrl.talk_id = "";
        // Static fields outlast the scene, so what a comment lacks is blanked, or the last talk's
        // partner and gift would remain.
        ADVCtrl.target = "";
        ADVCtrl.bg_name = adv.bgName ?? "";
        ADVCtrl.present = "";
        ADVCtrl.present_rank = 1;
        ADVCtrl.require_cp = JsonUtil.GetInt(topic, "require_cp");
        ADVCtrl.topic_title = topic.GetText("title");
        ChooseMissionTab();
        PlayTalk(Mission_Top2.Scene);
    }

    void StartTraining()
    {
        // EntryOf searches only the entries that have a panel; without a match the selection is
        // loaded anew after the dialog.
        if (sel_chara == "" || EntryOf(sel_chara) is not { } trainer)
        {
            Enter(Phase.Busy);
            ErrDlg.Open("TrainingSelect_e0", _ => Exit(Loader.GoTrainingSelect));
            return;
        }
        // A training is no event: the levels, rules and decks of the last one must not apply.
        var battle = BattleInfo2.s_inst!;
        battle.SetEventData(null);
        battle.SetChapterDataForReplayVideo(trainer.GetText("trainer_name"), JsonUtil.GetInt(trainer, "trainer_lv"));
        Mission_Top2.ForgetLastMission();
        Mission_Top2.s_selectUseDecksCount = 0;
        Mission_Top2.s_selectQuest = trainer.GetText("mst_trainer_id");
        Mission_Top2.s_selectBP = JsonUtil.GetInt(trainer, "require_bp");
        ChooseMissionTab();
        TeamInfo.jsontext = null;
        Mission_SupportSelect2.s_ListMode = Mission_SupportSelect2.ListMode.LM_SUPPORT;
        Mission_SupportSelect2_Add.s_missionReturnSceneName = TrainingSelCtrl.Scene;
        Mission_FinalCheck_Add.s_backToSceneName = TrainingSelCtrl.Scene;
        Exit(() => Loader.GoTo(Mission_SupportSelect2.Scene));
    }
}
