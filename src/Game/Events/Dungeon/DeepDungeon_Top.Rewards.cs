namespace GlassTide;

// The two windows of a level: its medals, and the rewards of its first win.
public partial class DeepDungeon_Top
{
    [Required] public PresentBoxDialog2 m_CheckDialog = null!;

    /// <summary>Below the rewards, if the player has no room for all of them.</summary>
    [Required] public SceneObject BoxedNotice = null!;

    /// <summary>First rewards that the last request has paid, until they are shown.</summary>
    IReadOnlyList<Json> paidRewards = [];

    [Message]
    public void OnClickItemMedal(SceneObject go)
    {
        if (CanAct && go.Get<stage_root>() is { } cell)
            StartTask(_medal_window(cell.m_StageID, new() { ["level"] = cell.m_Level }));
    }

    [Message]
    public void OnClickItemReward(SceneObject go)
    {
        if (!CanAct || go.Get<stage_root>() is not { } cell)
            return;
        VOXEMan.Play("sys_window_open");
        ShowFirstRewards(Entries(cell.m_StageJSONObj, "first_reward"));
    }

    [Message] public void OnClickCheckDialogOK() => m_CheckDialog.Owner.Active = false;

    void ShowPaidRewards()
    {
        if (paidRewards.Count > 0)
            VOXEMan.Play("bt_get_okurimono");
        ShowFirstRewards(paidRewards);
        paidRewards = [];
    }

    void ShowFirstRewards(IReadOnlyList<Json> rewards)
    {
        if (rewards.Count == 0)
            return;
        m_CheckDialog.Owner.Active = true;
        BoxedNotice.Active = rewards.Any(reward => JsonUtil.GetInt(reward, "drop_status") == (int)RewardInfo.DropStatus.ToPresentBox);
        m_CheckDialog.Show(rewards.Select(reward => new ReceivedKind(Text(reward, "name"), Text(reward, "viewstr"), reward.GetLong("count"), [])));
        m_CheckDialog.Owner.Get<TweenCtrl2>()!.Play(TweenGroup.In);
    }
}
