using System.Collections;
using Row = GlassTide.BattleEventResultUI2.InitParam.Item;

namespace GlassTide;

// The event point step: a panel for each point item that the battle has earned.
public partial class BattleResultCtrl
{
    const double SecondsPerRow = 0.5;

    /// <summary>Panels of event points alternate between white and these colours; those of best results are yellow.</summary>
    static readonly Colour Yellow = new(1, 1, 0), Green = Colour.Parse("#64be32");

    [Required] public BattleEventResultUI2 m_eventP = null!;

    int m_eventPointEnd;

    public int GetEventPointResult() => m_eventPointEnd;

    public IEnumerator UpdateEventPoint()
    {
        string[] bestResultItems = m_param.m_otherItemId ?? [];
        m_param.m_eventItemId = m_param.m_eventItemId?.Where(id => !bestResultItems.Contains(id)).ToArray();
        foreach (string id in bestResultItems)
            yield return UpdateEventPoint(id, m_param.m_eventOtherTotalName, 0, true, null);
        int shown = 0;
        foreach (string id in m_param.m_eventItemId ?? [])
            yield return UpdateEventPoint(id, m_param.m_eventSubTotalName, shown, false, count => shown = count);
        m_eventPointEnd = Done;
    }

    /// <summary>A task that shows the panel of one point item, if the battle has earned any of it.</summary>
    /// <param name="eventcount">How many panels came before; <paramref name="callback"/> gets the new number.</param>
    /// <param name="type">The item holds a best result, not a sum.</param>
    public IEnumerator UpdateEventPoint(string eventItemId, string totalName, int eventcount, bool type, Action<int>? callback)
    {
        var rows = EventPointRows(m_info, eventItemId, m_param.m_eventBasePointName);
        if (rows.Length == 0)
        {
            callback?.Invoke(eventcount);
            yield break;
        }
        var panel = CreatePanel(m_eventP);
        yield return FillEventPanel(panel, rows, eventItemId, totalName, eventcount, type);
        panel.In();
        yield return Wait.Seconds(0.2);
        yield return RevealEventPoints(panel);

        var targetRewards = m_info.GetEventNormaRewards(eventItemId);
        if (targetRewards.Length > 0)
            yield return WaitForTap();
        foreach (var reward in targetRewards)
            yield return _MedalBonusGet(reward, "point_reward_0");

        yield return WaitForTap();
        panel.Out();
        yield return PanelClosing;
        yield return PanelGone;
        panel.Owner.Destroy();
        callback?.Invoke(eventcount + 1);
    }

    /// <summary>Where the points of an item came from: the rewards summed by their captions, then the bonuses. The base points come first.</summary>
    public static Row[] EventPointRows(ResultInfo info, string itemId, string basePointName)
    {
        var fromRewards = info.GetRewards(RewardInfo.Type.Item).Where(reward => itemId != "" && reward.m_name == itemId)
            .GroupBy(reward => reward.m_extStr).Select(same => new Row(same.Key, same.Sum(reward => reward.m_count)));
        var fromBonuses = info.m_bonusRewards.Select(bonus => _GetEventPointItemFromRewardArray(bonus.m_rewards, itemId)).OfType<Row>();
        var rows = fromRewards.Concat(fromBonuses).Where(row => row.m_count != 0).ToList();
        if (rows.Find(row => row.m_name == basePointName) is { } baseRow)
        {
            rows.Remove(baseRow);
            rows.Insert(0, baseRow);
        }
        return [.. rows];
    }

    /// <summary>The row that one bonus adds; null if it holds nothing of the item.</summary>
    public static Row? _GetEventPointItemFromRewardArray(RewardInfo[] array, string eventItemId)
    {
        var points = Array.FindAll(array, reward => eventItemId != "" && reward.m_name == eventItemId);
        return points.Length == 0 ? null : new Row(points[^1].m_extStr, points.Sum(reward => reward.m_count));
    }

    IEnumerator FillEventPanel(BattleEventResultUI2 panel, Row[] rows, string itemId, string totalName, int number, bool isBestResult)
    {
        int after = m_info.m_user?.GetItemNum(itemId) ?? 0, before = BattleInfo2.s_inst!.questInfo?.user?.GetItemNum(itemId) ?? 0;
        bool isRecord = isBestResult && after > before, isOdd = number % 2 == 1;
        panel.eventType = isBestResult;
        panel.eventRenew = isRecord;
        panel.m_otherBase.Active = isBestResult;
        panel.m_pointBase.Active = !isBestResult;
        return panel.Init(new BattleEventResultUI2.InitParam
        {
            m_items = rows,
            m_targetId = itemId,
            m_subTotalName = totalName,
            m_subTotalCount = rows.Sum(row => row.m_count),
            m_totalCount = isRecord ? before : after,
            m_eventTitleColor = isBestResult || isOdd ? Yellow : Colour.White,
            m_eventBaseColor = isBestResult ? Yellow : isOdd ? Green : Colour.White,
        });
    }

    /// <summary>The rows one by one and then the total; after a tap everything at once.</summary>
    IEnumerator RevealEventPoints(BattleEventResultUI2 panel)
    {
        ScreenTapOn(true, false);
        while (!IsScreenTap() && panel.ShowNext())
            for (double due = Clock.Now + SecondsPerRow; Clock.Now < due && !IsScreenTap();)
                yield return null;
        bool isSkipped = IsScreenTap();
        ScreenTapOn(false, false);
        if (!isSkipped)
        {
            yield return CountEventTotal(panel);
            yield break;
        }
        while (panel.ShowNext()) { }
        panel.ShowTotal(direct: true);
        yield return Wait.Seconds(0.4);
    }

    static IEnumerator CountEventTotal(BattleEventResultUI2 panel)
    {
        if (panel.IsEventType)
        {
            panel.ShowSubTotal();
            yield return Wait.Seconds(0.5);
        }
        yield return Wait.Seconds(0.5);
        panel.ShowTotal(direct: false);
        yield return Wait.Seconds(0.1);
        if (panel.IsRenewExist())
        {
            yield return Wait.Seconds(0.4);
            panel.DispRenew(TweenGroup.In);
            while (panel.IsRenew())
                yield return null;
            panel.DispRenew(BattleEventResultUI2.RenewShown);
            yield return Wait.Seconds(0.5);
        }
        panel.SetPlus();
        yield return Wait.Seconds(0.1);
    }
}
