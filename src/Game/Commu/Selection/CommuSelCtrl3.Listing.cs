using System.Collections;

namespace GlassTide;

// The list of each mode. Every task leaves its status in epSt; after a success jobj is the list and the page can be started.
public partial class CommuSelCtrl3
{
    /// <summary>The status of a reply that lacks its list.</summary>
    const int Unusable = 9999;

    /// <summary>How many people the screen has room for, and of them at an event.</summary>
    public const int MostPartners = 3, MostHosts = 2;

    /// <summary>The second button of an error dialog that offers another try.</summary>
    const int Retry = 1;

    /// <summary>Where an event's page starts: at the pick, or with the points and rewards of the talk that has just ended.</summary>
    const int StartAtTop = 0, StartAtPoints = 1;

    /// <summary>Status and text of the last operation.</summary>
    int epSt;
    string epTxt = "";

    /// <summary>The partners as they were fetched, also while a called character takes their place in <see cref="SelectionPageHost.jobj"/>.</summary>
    Json? jaCommunities;

    int eventScriptMode;

    /// <summary>Short names of the event's hosts whom the player has not met.</summary>
    readonly List<string> strangers = [];

    /// <summary>The entries that have a panel: ids for talks, records for trainings and events.</summary>
    List<Json> PanelEntries => [.. Entries(jobj, mode == Mode.Training ? "trainers" : "communities").Take(mode == Mode.Comment ? 0 : MostPartners)];

    static string CharaOf(Json entry) => entry.Kind == JsonKind.Text ? entry.Text : entry.GetText("mst_chara_id");

    Json? EntryOf(string cid) => PanelEntries.Find(entry => CharaOf(entry) == cid);

    IEnumerator Run(IEnumerator operation) => Service.ExCall(operation, EpAct, isCount: true);

    void EpAct(int _st, string _txt)
    {
        epSt = _st;
        epTxt = _txt;
    }

    /// <summary>Merges the last reply into the player's state and returns it.</summary>
    Json MergeReply()
    {
        var reply = Json.Parse(epTxt) ?? new Json();
        ParamWatcher.SetData(reply.Copy());
        return reply;
    }

    IEnumerator Fetch(IEnumerator operation)
    {
        yield return Run(operation);
        if (epSt == 0)
            jobj = MergeReply();
    }

    IEnumerator StartSA()
    {
        yield return tutoProg == null ? Fetch(Service.communities()) : LoadLessonList(tutoProg);
        if (epSt != 0)
            yield break;
        effectsLoad ??= StartTask(LoadEffectSet(TalkEffects));
        // The page asks for the partners one by one, and only when its stage stands. A lesson's page chooses its own.
        if (tutoProg == null)
            CModelHolder.s_inst!.Preload(PanelEntries.Select(CharaOf).Where(ParamWatcher.CheckCID).Select(DefaultModelOf));
        jobj!["nomination"] = false;
        jaCommunities = jobj.GetArray("communities");
        if (jobj.GetArray("charas") is not { Count: > MostPartners })
            foreach (var button in (BtnElem_MyPageMenu[])[btnShuffle, btnCall])
            {
                button.SetActive(false);
                button.bLock = true;
            }
        yield return PrepareGuide();
    }

    IEnumerator LoadLessonList(Tutorial.Progress step)
    {
        if (step.m_json1Path != "")
        {
            yield return Loader.DownloadJson(step.m_json1Path);
            jobj = Loader.m_loadedJson?.Copy();
            ParamWatcher.SetData(Loader.m_loadedJson);
        }
        epSt = jobj == null ? Unusable : 0;
    }

    IEnumerator StartSA_mT()
    {
        yield return Fetch(Service.trainings());
        if (epSt == 0)
            yield return PrepareGuide();
    }

    IEnumerator StartSA_mC()
    {
        while (!IsLeaving)
        {
            yield return Fetch(Service.topic());
            if (epSt != 0)
                yield break;
            if (jobj!.GetObject("topic") != null)
            {
                yield return PrepareGuide();
                yield break;
            }
            DelayedLoading.Cancel();
            yield return Dialogs.Error(ErrDlg.Find("no_topic")!, button =>
            {
                if (button != Retry)
                    GoBack();
            });
        }
    }

    IEnumerator StartSA_mE()
    {
        if (eventInfo == null)
        {
            GoBack();
            yield break;
        }
        bool isAnew = eventNew || joEvent == null;
        LoadEventSave();
        if (isAnew)
            yield return FetchEvent(eventInfo.GetText("mst_event_id"));
        else
            jobj = joEvent;
        if (epSt != 0)
            yield break;
        if (jobj!.GetArray("communities") is not { } hosts)
        {
            epSt = Unusable;
            yield break;
        }
        while (hosts.Count > MostHosts)
            hosts.RemoveAt(MostHosts);
        MarkStrangers(hosts);
        eventScriptMode = isAnew ? StartAtTop : StartAtPoints;
        if (!isAnew)
            RecordPointTalk();
        else if (strangers.Count == 0 && PointCommu.GetPointCommu(eventInfo) is { } due)
        {
            StartPointTalk(due);
            yield break;
        }
        EnterChanceTime(isAnew);
        yield return PrepareGuide();
    }

    IEnumerator FetchEvent(string id)
    {
        yield return Fetch(Service.event_communities(id));
        if (epSt != 0)
            yield break;
        joEvent = jobj;
        eventpoint0 = GetEventPoint();
        eventNew = false;
        playingPointTalk = null;
    }

    /// <summary>A host comes only if the player has talked to them before, unless the reply decides that itself.</summary>
    void MarkStrangers(Json hosts)
    {
        foreach (var host in hosts.Items)
        {
            string cid = CharaOf(host);
            if (!host.Has("exist"))
                host["exist"] = JsonUtil.GetInt(jobj!.GetArray("charas")?.Items.FirstOrDefault(chara => CharaOf(chara) == cid), "commu_count") > 0;
            if (!host.GetBool("exist"))
                strangers.Add(ParamWatcher.GetShortName(cid));
        }
    }

    IEnumerator TellOfStrangers()
    {
        yield return Ask($"commu_event_n{strangers.Count}", [.. strangers]);
        strangers.Clear();
    }

    IEnumerator PrepareGuide()
    {
        CountLoadStep();
        yield return Callback.Await(adv.Init);
    }

    void CountLoadStep()
    {
        if (LoadingTC.s_inst!.IsExec())
            loading.Reach(loading.Reached + 1);
    }
}
