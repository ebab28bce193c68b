using System.Collections;
using System.Globalization;
using System.Numerics;

namespace GlassTide;

/// <summary>The scene "CommuEventResult": the points that an event talk has earned, source by source, then the chance time's bonus.</summary>
public class CommuEventResult : Component
{
    public const string Scene = "CommuEventResult", RootTag = "CommuEventResultRoot";

    const float UsualBonus = 1.5f;

    /// <summary>Seconds before the first row, after each row, and before the bonus row.</summary>
    const float FirstPause = .5f, RowPause = .1f, BonusPause = .4f;

    /// <summary>A row's labels: for a source, and for the bonus.</summary>
    const int Plain = 0, Highlighted = 1;

    /// <summary>The tween group in which the hint asks for a tap.</summary>
    const int HintOn = 2;

    [Required] public Panel panel = null!;

    /// <summary>Templates: the window, with a <see cref="BattleEventResultUI"/>, and the hint that asks for a tap.</summary>
    [Required] public SceneObject event_root = null!, touch_screen = null!;

    /// <summary>The talk, whose next mark takes the closing tap.</summary>
    [NotAuthored] public ADVCtrl adv = null!;

    /// <summary>Points by source, in the order in which the rewards name them.</summary>
    readonly OrderedDictionary<string, int> pointdic = [];

    readonly List<BattleEventResultUI_Item> imlst = [];
    BattleEventResultUI berUI = null!;

    /// <summary>What the chance time multiplies points by.</summary>
    static float ctmul => JsonUtil.GetFloat(ParamWatcher.settings, "chancetime_bonus", UsualBonus * 100) is > 0 and var percent ? percent / 100 : 1;

    /// <summary>The points that a source gave before the bonus, which the service has rounded down.</summary>
    public static int BeforeBonus(int points, float multiplier)
    {
        int up = (int)MathF.Ceiling(points / multiplier);
        return up == (int)MathF.Floor((points + 1) / multiplier) ? up : (int)MathF.Floor(points / multiplier);
    }

    /// <param name="act">Runs when the player has closed the window; the scene's objects then destroy themselves.</param>
    public void StartResult(Action? act)
    {
        string pointitem = CommuSelCtrl3.eventInfo?.GetText("point_mst_item_id") ?? "";
        foreach (var reward in ParamWatcher.rewards.Items.Where(reward => reward.GetText("name") == pointitem))
        {
            string source = reward.GetText("extstr");
            pointdic[source] = pointdic.GetValueOrDefault(source) + JsonUtil.GetInt(reward, "count");
        }
        StartTask(Present(ParamWatcher.mst_item_array[pointitem], ParamWatcher.GetItemCount(pointitem), act));
    }

    /// <param name="total0">How many the player has now, after the talk.</param>
    IEnumerator Present(MstItem? item, int total0, Action? cbact)
    {
        berUI = Telop.Place(event_root, panel.Owner).Get<BattleEventResultUI>()!;
        var twcRoot = berUI.Get<TweenCtrl>()!;
        berUI.m_targetNameLabel.Text = item?.name ?? "";
        berUI.m_targetUnitLabel.Text = CommuSelCtrl3.eventInfo2?.GetText("target_unit") ?? "";
        yield return ItemIcon.Load(berUI.m_targetIcon, item?.assetname ?? "");
        int before = total0 - pointdic.Values.Sum();
        ShowSums(0, before);
        twcRoot.Play(TweenGroup.In);
        while (twcRoot.IsExec())
            yield return null;
        yield return Wait.Seconds(FirstPause);
        yield return ListSources(before);
        yield return WaitForTap();
        twcRoot.Play(TweenGroup.Out);
        while (twcRoot.IsExec())
            yield return null;
        cbact?.Invoke();
        Owner.Destroy();
    }

    IEnumerator ListSources(int before)
    {
        bool isChanceTime = ADVCtrl.isChanceTime != 0;
        int shown = 0;
        foreach (var (source, points) in pointdic)
        {
            int plain = isChanceTime ? BeforeBonus(points, ctmul) : points;
            imlst.Add(AddItem(Plain, source, LevelGauge.Whole(plain)));
            shown += plain;
            ShowSums(shown, before);
            yield return Wait.Seconds(RowPause);
        }
        if (!isChanceTime)
            yield break;
        yield return Wait.Seconds(BonusPause);
        AddItem(Highlighted, "チャンスタイム", "X" + ctmul.ToString(CultureInfo.InvariantCulture));
        foreach (var (row, points) in imlst.Zip(pointdic.Values))
            ShowNumber(row.m_countLabel[Plain], LevelGauge.Whole(points));
        ShowSums(pointdic.Values.Sum(), before);
    }

    IEnumerator WaitForTap()
    {
        Telop.Play(touch_screen, berUI.m_position_touch!, HintOn);
        bool isTapped = false;
        adv.nextBtn!.bDisp = false;
        adv.ClickFunc(() => isTapped = true);
        // The list lies over the next mark's area and would swallow the tap.
        berUI.m_scrollView.Clicked = adv.nextBtn.Click;
        while (!isTapped)
            yield return null;
        adv.nextBtn.bDisp = true;
    }

    BattleEventResultUI_Item AddItem(int look, string name, string count)
    {
        var row = Telop.Play(berUI.m_itemPrefab, berUI.m_grid.Owner)!.Get<BattleEventResultUI_Item>()!;
        row.Owner.Name = imlst.Count.ToString("000", CultureInfo.InvariantCulture);
        row.m_nameLabel[look].Text = name;
        ShowNumber(row.m_countLabel[look], count);
        berUI.reposition();
        // The newest row has to be seen.
        berUI.m_scrollView.MoveTo(Vector2.UnitY);
        return row;
    }

    void ShowSums(int gained, int before)
    {
        ShowNumber(berUI.m_targetCountLabel, LevelGauge.Whole(gained));
        ShowNumber(berUI.m_totalCountLabel, LevelGauge.Whole(before + gained));
    }

    static void ShowNumber(Label label, string text)
    {
        label.Text = text;
        label.Get<TweenCtrl>()?.Play(TweenGroup.In);
    }
}
