using System.Collections;

namespace GlassTide;

/// <summary>
/// The recapture, a scene that <see cref="Mission_ExRoot"/> hosts: areas that are freed by everybody's kills, cycle after cycle.
/// This file has the request and the choice of an area.
/// The file Show plays what has changed since the last visit; RecapturePanels.cs has the parts of the screen.
/// </summary>
public partial class Mission_ExSelectRecapture : Component
{
    const int EventNotOpen = 4079, EventOver = 4080;

    [Required] public Mission_ExSelectHead m_Mission_ExSelectHead = null!;
    [Required] public GUIBG m_BG = null!;
    [Required] public GUIHead m_Head = null!;
    [Required] public GUIDetail m_Detail = null!;
    [Required] public GUITelop m_Telop = null!;
    [Required] public GUIDialog m_Dialog = null!;
    [Required] public GUISDChara m_SDChara = null!;

    /// <summary>This screen's index among those to which the shortcut menu leads back.</summary>
    public int nextScenePh;

    /// <summary>The area whose detail is shown.</summary>
    [NotAuthored] public SceneObject? DispNowGO;

    /// <summary>The event's medal item.</summary>
    string kunshoID = "";

    /// <summary>The current cycle, from 1.</summary>
    int gcycle;

    static SceneLoader Loader => SceneLoader.s_inst!;

    public void init() => StartTask(_init());

    public void OnClickItem(SceneObject go)
    {
        if (!m_Mission_ExSelectHead.CanAct || m_Detail.m_mask.Active || m_Detail.m_IsEventEnd)
            return;
        VOXEMan.Play("sys_choice");
        StartTask(_ClickItem(go));
    }

    [Message]
    public void OnClickExec()
    {
        if (!m_Mission_ExSelectHead.CanAct || DispNowGO?.Get<Area_base>() is not { } area)
            return;
        VOXEMan.Play("sys_ok");
        if (ParamWatcher.player2.bp < area.m_NeedBP)
        {
            m_Mission_ExSelectHead._OverBP(area.m_NeedBP);
            return;
        }
        Mission_FinalCheck_Add.s_addinfo = new() { ["cycle"] = gcycle, ["is_area_recaptured"] = area.IsAchievement() ? 1 : 0 };
        Mission_Top2.s_selectQuest = area.m_AreaStageID;
        m_Mission_ExSelectHead.OnClickNext(area.Owner);
    }

    protected override void OnStarted()
    {
        EventPhase.Enter("奪還戦", Mission_ExRoot.SCENE_NAME, nextScenePh);
        m_Mission_ExSelectHead.nextScenePh = nextScenePh;
        init();
    }

    protected override void OnDestroyed() => Mission_FinalCheck_Add.s_eventjsontext = null;

    /// <summary>A coroutine that asks for the event's state. A kept reply is not used: it would show its rewards a second time.</summary>
    static IEnumerator _init_EndPoints(Mission_ExRoot host, Action<Json> onReply)
    {
        string eventId = JsonUtil.GetString(BattleInfo2.s_inst!.GetEventCondition(), "mst_event_id", "");
        var reply = new ServiceReply();
        yield return reply.Of(host.ex_event_select("recapture_select", eventId, null));
        if (reply.Status != 0)
        {
            yield return ErrDlg.OpenSAErr(reply.Status == EventNotOpen ? EventOver : reply.Status);
            yield break;
        }
        var state = reply.Body;
        ParamWatcher.SetData(state);
        Mission_FinalCheck_Add.s_eventjsontext = reply.Text;
        onReply(state);
    }

    IEnumerator _init()
    {
        Json? reply = null;
        if (Mission_ExRoot.s_inst)
        {
            yield return _init_EndPoints(Mission_ExRoot.s_inst, state => reply = state);
            if (reply == null)
            {
                Mission_ExRoot.s_inst.DoReturn();
                yield break;
            }
        }
        if (Owner.Get<SoundZMBTypeSet>() is { } banks)
            yield return banks.EntryCor();
        bool isEventEnd = JsonUtil.GetInt(reply, "event_end") != 0;
        m_BG.Init(isEventEnd, this);
        m_Detail.Init(isEventEnd, this);
        m_SDChara.Init(isEventEnd, this);
        if (ShortCutCtrl.s_inst && ShortCutCtrl.s_inst.m_MissionBGMStr is { Length: > 0 } music)
            VOXEMan.PlayBGMDirect("sounds/bgm/" + music);
        if (reply != null)
            yield return initSub(reply);
        m_BG.DispOn(null);
        m_Mission_ExSelectHead.maskSwitch(false);
    }

    /// <summary>A coroutine that moves the selection to an area, or takes it from the one that has it.</summary>
    IEnumerator _ClickItem(SceneObject go)
    {
        m_Detail.m_mask.Active = true;
        var shown = DispNowGO;
        DispNowGO = null;
        if (shown)
        {
            m_Detail.m_Exec.Enabled = false;
            m_SDChara.DispOff(shown);
            m_Detail.DispOff(shown);
            m_BG.DispOn(go);
            yield return AwaitPanels();
        }
        if (shown != go)
        {
            m_Detail.DispOn(go);
            m_BG.DispOff(go);
            yield return AwaitPanels();
            m_Detail.m_Exec.Enabled = true;
            m_SDChara.DispOn(go);
            DispNowGO = go;
        }
        m_Detail.m_mask.Active = false;
    }

    IEnumerator AwaitPanels()
    {
        while (m_BG.IsExec() || m_Detail.IsExec())
            yield return null;
    }
}
