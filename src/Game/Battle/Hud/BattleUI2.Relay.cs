namespace GlassTide;

// The dialogs between two stages of a relay. The relay flow opens them and polls their results.
public partial class BattleUI2
{
    const int PushedBackDepth = 100;

    [Required] public SceneObject m_relayStagePanel = null!, m_relayStageSelect = null!;

    /// <summary>By type: several stages to choose from (0, and 1 without enough BP), or a single one (2, and 3 without enough BP).</summary>
    [Required] public SceneObject[] m_relayDlgPrefab = [];

    /// <summary>Returns the dialog's object; null for a negative type.</summary>
    public SceneObject? BattleRelayDialogOpen(int type, int bp, int bpmax, BattleRelayDlg.OpenMode mode, int bpneed)
    {
        if (type < 0)
            return null;
        var copy = m_relayDlgPrefab[type].Copy(m_pauseDlgPanel.Owner);
        var dialog = copy.Get<BattleRelayDlg>()!;
        dialog.set_bp_status(bp, bpmax, bpneed);
        if (mode == BattleRelayDlg.OpenMode.OpenIn)
            dialog.In();
        else if (mode == BattleRelayDlg.OpenMode.OpenDisp)
            dialog.Disp();
        else
            dialog.Out();
        return copy;
    }

    public void BattleRelayDialogClose(SceneObject? obj)
    {
        if (obj)
            obj.Get<BattleRelayDlg>()?.Out();
    }

    /// <summary>Lets the dialog accept a button again.</summary>
    public void BattleRelayDialogReset(SceneObject? obj)
    {
        if (obj)
            obj.Get<BattleRelayDlg>()?.OnClickReset();
    }

    /// <summary>Moves a dialog behind the one that is about to replace it.</summary>
    public void BattleRelayPriority(SceneObject? obj)
    {
        if (!obj)
            return;
        foreach (var widget in obj.GetAllBelow<Widget>())
            widget.Depth -= PushedBackDepth;
    }

    /// <summary>Opens the list of stages with the first one marked. Stages beyond the panel's slots are left out.</summary>
    public SceneObject BattleRelayStageOpen(IReadOnlyList<BattleCtrl2.RelayCheck.RelayStageInfo> stages)
    {
        var panel = m_relayStagePanel.Copy(m_pauseDlgPanel.Owner).Get<BattleRelayStage>()!;
        for (int i = 0; i < Math.Min(stages.Count, panel.m_select.Length); i++)
        {
            var entry = m_relayStageSelect.Copy(panel.m_select[i]).Get<BattleRelaySelect>()!;
            entry.set_select_status(stages[i].name, stages[i].bp, active: i == 0);
        }
        panel.In();
        return panel.Owner;
    }

    public void BattleRelayStageClose(SceneObject? obj)
    {
        if (obj)
            obj.Get<BattleRelayStage>()?.Out();
    }
}
