using System.Collections;

namespace GlassTide;

// The end of a talk: its result goes to the game service once, and then the next scene is loaded.
public partial class ADVCtrl
{
    /// <summary>Characters whom this talk has brought to the player; "cardOut" introduces each once.</summary>
    public readonly HashSet<string> hsNewface = [];

    /// <summary>The result needs no (further) report.</summary>
    bool retSA;

    /// <summary>The end task has called back.</summary>
    bool okSA;

    /// <summary>A task that reports the talk's result, unless that is done or not needed, and merges the reply.</summary>
    public IEnumerator EndSA(string result, Action? act)
    {
        if (!retSA)
        {
            Json? reply = null;
            if (tutoProg == null)
                yield return Report(result, received => reply = received);
            else if (!string.IsNullOrEmpty(tutoProg.m_json2Path))
            {
                yield return MergeJson(tutoProg.m_json2Path);
                reply = Loader.m_loadedJson;
            }
            if (start_jo != null)
                hsNewface.UnionWith(CharaIds(reply).Except(CharaIds(start_jo)));
            retSA = true;
        }
        act?.Invoke();

        static IEnumerable<string> CharaIds(Json? state) => (state?.GetArray("charas")?.Items ?? []).Select(chara => chara.GetText("mst_chara_id"));
    }

    /// <summary>Asks until the service accepts it: the talk was paid for.</summary>
    static IEnumerator Report(string result, Action<Json?> received)
    {
        ParamWatcher.ClearReward();
        if (!isNormalCommu)
            yield break;
        while (true)
        {
            var reply = new ServiceReply();
            yield return reply.Of(EndPoints.s_inst!.communityend(talk_id, result));
            if (reply.Status == 0)
            {
                var state = reply.Body;
                ParamWatcher.SetData(state);
                received(state);
                yield break;
            }
            MsgDlg.OpenBg();
            yield return ErrDlg.OpenSAErr(reply.Status);
            MsgDlg.CloseBg();
            while (ErrDlg.IsOpening())
                yield return null;
        }
    }

    bool CmdFunc_SendResult()
    {
        if (Args.Text("value") is not { } value)
            return RefuseWith("'value' is not found");
        return WaitFor(EndSA(value, null));
    }

    bool CmdFunc_EndTalk()
    {
        skip_btn.SetActive(false, SkipLock);
        return WaitUntil(() => true, then: () =>
        {
            ADVCore.CancelCmdAll();
            ClearStage();
        });
    }

    void BeginEnd()
    {
        PointCommu.ReceiveSaveData();
        VOXEMan.StopBGM();
        // A page that ends before its "fadein" must not leave the loading screen to come up over the next scene.
        DelayedLoading.Cancel();
        okSA = false;
        Enter(Phase.Reporting);
        StartTask(EndSA("0", () => okSA = true));
    }

    void Finish()
    {
        Enter(Phase.Finished);
        if (tutoProg != null)
        {
            Tutorial.SaveAndCheckNext(() => Enter(Phase.NextTutorialStep));
            return;
        }
        if (string.IsNullOrEmpty(nextScene))
            Log.Info("-------- please push play button to quit ----------");
        else
            Scenes.Load(nextScene);
        ForgetTalk();
    }

    void GoToNextTutorialStep()
    {
        Enter(Phase.Finished);
        tutoProg = Tutorial.GetProgress();
        if (Loader.TryGoToTutorialScene(tutoProg?.m_scene))
            return;
        if (tutoProg?.m_scene != MyPageV2Kicker.Scene)
            Log.Info(tutoProg == null ? "did not set m_scene" : $"m_scene({tutoProg.m_scene}) is not scene name");
        // The hub knows where a player belongs.
        Loader.GoMyPageKicker();
    }
}
