using System.Collections;
using static GlassTide.DungeonLevels;

namespace GlassTide;

/// <summary>
/// The deep dungeon: one layer of ten levels, and the gate to the next. This file has the set-up, the presses on levels and gates,
/// and the ways out.
/// <list type="bullet">
/// <item>Layer: the request, the list and the decoration</item>
/// <item>Browsing: the choice of another layer</item>
/// <item>Rewards: a level's medals and first rewards</item>
/// </list>
/// </summary>
public partial class DeepDungeon_Top : MedalScreen
{
    public const string Scene = "DeepDungeon_Top";

    /// <summary>Settings keys: the event, the level that was pressed last in it, and why the way back stays there (<see cref="Stay"/>).</summary>
    public const string EventKey = "SELECTEVENTID", LevelKey = "SELECTEVENTLV", StayKey = "SELECTEVENTCLV";

    const string OkSound = "sys_ok";
    const int CostsInEP = 1;

    /// <summary>The states of the shown layer's levels, by their numbers.</summary>
    public static Dictionary<int, StagesInfo> dicStageStatus = [];

    [Required] public StatusBar m_Status = null!;

    /// <summary>Blocks all input while the screen loads.</summary>
    [Required] public SceneObject m_mask = null!;

    /// <summary>This screen's index among those to which the shortcut menu leads back.</summary>
    public int nextScenePh;

    static DeepDungeon_Top() => World.ResetsStaticsOf(typeof(DeepDungeon_Top));

    /// <summary>Without a reason to stay, the way back from a battle goes on to the next level.</summary>
    enum Stay { None, WasCleared, LastOfLayer }

    public class StagesInfo
    {
        public int status, unlock;
    }

    public override bool CanAct => base.CanAct && !m_mask.Active && !m_CheckDialog.Owner.Active;

    protected override string BackFromTalks => EventPhase.WayBack(nextScenePh);

    [Message]
    public void OnClickItemLv(SceneObject go)
    {
        if (!CanAct || go.Get<stage_root>() is not { } cell)
            return;
        VOXEMan.Play(ChoiceSound);
        if (ParamWatcher.player2.ep < cell.m_NeedEP)
        {
            _OverEP(cell.m_NeedEP);
            return;
        }
        Settings.SetInt(LevelKey, cell.m_Level);
        var stay = cell.IsCleared ? Stay.WasCleared : cell.m_Level == LastOf(LayerOf(cell.m_Level)) ? Stay.LastOfLayer : Stay.None;
        if (stay == Stay.None)
            Settings.Remove(StayKey);
        else
            Settings.SetInt(StayKey, (int)stay);
        Mission_Top2.s_selectQuest = cell.m_StageID;
        StartTask(OpenLv(cell.m_Level));
    }

    [Message]
    public void OnClickItemKey(SceneObject go)
    {
        // The final gate has no level behind it.
        if (!CanAct || go.Get<button_key>() is not { m_Level: > 0 } gate)
            return;
        if (gate is { m_isLock: true, m_isCanOpen: false })
        {
            MsgDlg.Open("underbattle_keyerror", _ => MsgDlg.Close(), bgOpen: true);
            return;
        }
        VOXEMan.Play(OkSound);
        StartTask(gate.m_isLock ? OpenKey(gate.m_Level) : MoveLayer(gate.m_Level));
    }

    [Message]
    public void OnClickReturn()
    {
        if (!CanAct)
            return;
        Mission_FinalCheck_Add.s_eventjsontext = null;
        LeaveFor(Mission_Top2.Scene);
    }

    protected override void OnCreated() => m_mask.Active = true;

    protected override void OnStarted()
    {
        GiveBackKeyToWindow(false);
        ListenToArrows();
        Mission_Top2.s_ListMode = Mission_Top2.ListMode.LM_EVENT;
        JoinShortcuts();
        EventPhase.Enter("地下侵攻作戦", Scene, nextScenePh);
        PlayMissionMusic();
        StartTask(Open(LoadLayer(null)));
    }

    protected override void Appear()
    {
        base.Appear();
        RisingRow.Play(m_ListGrid.Owner);
        m_mask.Active = false;
        ShowPaidRewards();
    }

    IEnumerator OpenLv(int level)
    {
        m_mask.Active = true;
        var state = dicStageStatus[level];
        if (state.unlock == 0)
            yield return Request(Service.exploration_unlock(s_DispEventID, level), _ => state.unlock = 1);
        if (state.unlock == 0)
        {
            m_mask.Active = false;
            yield break;
        }
        Mission_FinalCheck_Add.s_addinfo = new() { ["level"] = level, ["event_exec_level"] = level };
        AskForSupport(Scene);
        Mission_SupportSelect2.s_ListModeSub = CostsInEP;
        LeaveFor(Mission_SupportSelect2.Scene);
    }

    IEnumerator OpenKey(int level)
    {
        m_mask.Active = true;
        bool isOpen = false;
        yield return Request(Service.exploration_unlock(s_DispEventID, level), _ => isOpen = true);
        m_mask.Active = false;
        if (isOpen)
            yield return MoveLayer(level);
    }
}
