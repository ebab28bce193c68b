using System.Collections;
using static GlassTide.BattleResultCtrl.ResultInfo;

namespace GlassTide;

// Three steps of one panel each: the items that were won, the CP, and the thanks to the support player.
// They raise their flags before they destroy the panel, so the next step need not wait for that.
public partial class BattleResultCtrl
{
    /// <summary>Results of the support step.</summary>
    public const int FriendRequest = 1, NoFriendRequest = -1;

    /// <summary>With more rows than these, the loading icon shows while their pictures load.</summary>
    const int QuickRewardRows = 3;

    [Required] public BattleRewardUI3 m_reward = null!;
    [Required] public BattleResultCP m_cp = null!;

    /// <summary>The support panels for a stranger and for a friend.</summary>
    [Required] public ResultSupportUI m_support01 = null!, m_support02 = null!;

    [Required] public SceneObject m_supportChara = null!;

    int m_rewardEnd, m_cpEnd, m_supportEnd;

    public int GetRewardResult() => m_rewardEnd;

    public int GetCpResult() => m_cpEnd;

    /// <summary>0 while the step runs, then <see cref="FriendRequest"/> or <see cref="NoFriendRequest"/>.</summary>
    public int GetSupportResult() => m_supportEnd;

    public IEnumerator UpdateReward()
    {
        var rows = RewardRows(m_info);
        m_rewardEnd = rows.Length == 0 || BattleCtrl2.IsResultSkipEnable() ? Done : Running;
        if (m_rewardEnd == Done)
            yield break;
        if (rows.Length > QuickRewardRows)
            Loader.LoadingIconOn();
        var list = CreatePanel(m_reward);
        yield return list.Init(new BattleRewardUI3.InitParam { m_items = rows });
        if (rows.Length > QuickRewardRows)
            Loader.LoadingIconOff();
        list.Open();
        yield return Wait.Seconds(0.15);
        list.Open2();
        yield return WaitForTap(list.IsTap);
        list.Close();
        yield return PanelClosing;
        m_rewardEnd = Done;
        yield return PanelGone;
        list.Owner.Destroy();
    }

    /// <summary>
    /// A row for each item that lists show, with the sum of its entries. Rewards for point targets have a step of their own, and so has the
    /// support player's thanks.
    /// </summary>
    public static BattleRewardUI3.InitParam.Item[] RewardRows(ResultInfo info)
    {
        var rows = new List<BattleRewardUI3.InitParam.Item>();
        foreach (var same in info.GetRewards(RewardInfo.Type.Item).Where(reward => !HasOwnStep(reward)).GroupBy(reward => reward.m_name))
            if (ItemInfo.Find(same.Key) is { } item && IsListed(item))
            {
                var sum = new RewardInfo { m_type = RewardInfo.Type.Item, m_name = same.Key, m_count = same.Sum(reward => reward.m_count) };
                rows.Add(new(sum, item));
            }
        return [.. rows];

        bool HasOwnStep(RewardInfo reward) => reward.IsTypePointReward() || (reward.m_name == SupportPointItem && info.m_support != null);

        static bool IsListed(ItemInfo item) =>
            item.m_dispPresentList != 0 || item.m_type is ItemInfo.Type.Relic or ItemInfo.Type.ZeroMedal or ItemInfo.Type.SubMedal;
    }

    public IEnumerator UpdateCp()
    {
        int overkill = BonusCp(BonusType.overkill), allAlive = BonusCp(BonusType.aliveall), specialFinish = BonusCp(BonusType.specialend);
        int total = _GetCpNumFromRewardArray(m_info.m_rewards) + overkill + allAlive + specialFinish;
        m_cpEnd = total <= 0 || BattleCtrl2.IsResultSkipEnable() ? Done : Running;
        if (m_cpEnd == Done)
            yield break;
        var panel = CreatePanel(m_cp);
        panel.SetOverKillBonus(overkill);
        panel.SetAllAliveBonus(allAlive);
        panel.SetSpecialFinishBonus(specialFinish);
        panel.SetTotalGetCp(total);
        panel.In();
        yield return Wait.Seconds(0.25);
        panel.ShowAll();
        yield return WaitForTap();
        panel.Out();
        yield return PanelClosing;
        m_cpEnd = Done;
        yield return PanelGone;
        panel.Owner.Destroy();

        int BonusCp(BonusType kind) => _GetCpNumFromRewardArray(m_info.GetBonusReward(kind)?.m_rewards);
    }

    public IEnumerator UpdateSupport()
    {
        int earned = m_info.GetRewardSupportPoint();
        if (m_info.m_support is not { } support || !ShowsSupport(support, earned, BattleCtrl2.IsResultSkipEnable(), BattleInfo2.s_inst!.isPVP))
        {
            m_supportEnd = NoFriendRequest;
            yield break;
        }
        m_supportEnd = Running;
        int after = m_info.GetCurrentSupportPoint();
        var panel = CreatePanel(support.m_is_friend ? m_support02 : m_support01);
        panel.SetAddPoint(earned);
        panel.SetOriginalPoint(after - earned);
        panel.SetTotalPoint(after - earned, after);
        yield return ShowSupportCell(panel, support);
        panel.In();
        yield return Wait.Seconds(0.2);
        panel.ShowPoint();
        if (support.m_is_friend)
            yield return WaitForTap();
        else
            while (!panel.IsTapNext() && !panel.IsTapRequest())
                yield return null;
        panel.Out();
        yield return PanelClosing;
        m_supportEnd = panel.IsTapRequest() ? FriendRequest : NoFriendRequest;
        yield return PanelGone;
        panel.Owner.Destroy();
    }

    /// <summary>Whoever skips results is still asked when a friend request is possible.</summary>
    public static bool ShowsSupport(SupportInfo support, int earnedPoints, bool skipsResults, bool isPvp) =>
        !isPvp && (support.m_is_friend ? earnedPoints != 0 && !skipsResults : !skipsResults || support.m_send_request > 0);

    IEnumerator ShowSupportCell(ResultSupportUI panel, SupportInfo support)
    {
        var cell = m_supportChara.Copy(panel.m_cellPos);
        BUtil.MoveToLayer(cell, "gui");
        panel.SetCell(cell);
        var team = TeamInfo.s_inst!;
        var shown = team.m_chararootInfo;
        shown.pname = support.m_mst_chara_id;
        shown.cname = support.m_mst_persona_id;
        shown.coscname = support.CostumeCard;
        shown.nickname = support.m_nickname;
        shown.friend = support.m_is_friend;
        shown.plv = ParamWatcher.GetCharaLvInExp(support.m_chara_exp, 1);
        shown.clv = ParamWatcher.GetPersonaLvInExp(support.m_persona_exp, 1);
        shown.speed = ParamWatcher.GetPersonaSpeedLvInExp(support.m_persona_spd_exp, 1);
        shown.rankpoint = support.m_rank_point;
        return team._SetSupportChararoot(cell, null);
    }
}
