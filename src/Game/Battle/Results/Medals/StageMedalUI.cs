using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// The panel of a stage's medals, one for each character who has survived it, beside the reward for the whole set. In sub-medal mode it
/// shows the player's sub medals instead. The result screen, the quest list, the dungeon and the team menu each have a copy.
/// <list type="bullet">
/// <item>StageMedalUI.cs: opening, closing and the lines of medals</item>
/// <item>StageMedalUI.Medal.cs: one medal</item>
/// <item>StageMedalUI.Icons.cs: loading the medals' pictures</item>
/// <item>StageMedalUI.Reward.cs: the reward for the whole set</item>
/// </list>
/// </summary>
public partial class StageMedalUI : Component
{
    /// <summary>The places of a line.</summary>
    const int MedalsPerLine = 7;

    public bool m_isSubMedal;
    [Required] public SceneObject m_medalLinePrefab = null!, m_medalPrefab = null!;
    [Required] public ScrollView m_scrollView = null!;

    /// <summary>Sub-medal mode: the panel is open.</summary>
    [NotAuthored] public bool isSubMedalDialog;

    readonly List<Medal> m_medals = [];
    readonly List<SceneObject> m_medalLines = [];
    Grid m_scrollViewGrid = null!;
    Action? m_onClickEvent;
    bool m_tap;

    /// <summary>The owning screen's handler for a tap on the medals or on the panel's button.</summary>
    public void SetOnClickEvent(Action? handler) => m_onClickEvent = handler;

    /// <summary>Returns the medal of that character with the new state; one that is added twice keeps its place.</summary>
    public Medal AddMedal(string cid, Medal.State state, bool isSubMedal)
    {
        var medal = FindMedal(cid);
        if (medal == null)
        {
            medal = new Medal(cid, m_medalPrefab.Copy(Owner));
            m_medals.Add(medal);
        }
        medal.m_state = state;
        if (isSubMedal)
        {
            string itemId = ParamWatcher.mst_subchara_array[cid]?.mst_item_id ?? "";
            if (!ParamWatcher.IsItemHave(itemId))
                medal.m_state = Medal.State.NoGet;
            medal.SetText($"{ParamWatcher.GetItemCount(itemId)}");
        }
        medal.SetImage(IconNameOf(cid, isSubMedal));
        return medal;
    }

    public Medal? FindMedal(string cid) => m_medals.Find(medal => medal.m_cid == cid);

    /// <summary>Lays all medals out in lines.</summary>
    public void reposition()
    {
        if (m_card)
            m_card.Owner.Active = false;
        SceneObject[] oldLines = [.. m_medalLines];
        m_medalLines.Clear();
        foreach (var (place, medal) in m_medals.Index())
            repositionSubMedal(medal, place);
        foreach (var line in oldLines)
            line.DestroyNow();
        scrolllViewReposition();
    }

    /// <summary>Puts one medal at its place, in a new line if the last one is full.</summary>
    public void repositionSubMedal(Medal medal, int place)
    {
        if (place / MedalsPerLine >= m_medalLines.Count)
            AddLine();
        if (m_medalLines[^1].Child($"position{place % MedalsPerLine + 1:00}") is { } anchor)
        {
            medal.m_go.SetParent(anchor, keepPose: false);
            medal.m_go.LocalPosition = Vector3.Zero;
        }
    }

    /// <summary>Lights up the medals that were just won.</summary>
    public void MedalGet()
    {
        bool anyLit = false;
        foreach (var medal in m_medals)
            anyLit |= medal.On(false);
        if (anyLit)
            VOXEMan.Play("bt_result_medal");
    }

    public bool IsComplete() => m_medals.TrueForAll(medal => medal.m_state != Medal.State.None);

    public void In()
    {
        if (m_card)
            m_card.Owner.Active = true;
        BUtil.PlayTween(Owner, TweenGroup.In);
        if (!m_isSubMedal)
            m_medals.ForEach(medal => medal.ShowState());
        m_tap = false;
        VOXEMan.Play("bt_result_window_open");
    }

    /// <summary>The second step of opening: the list is fully opaque.</summary>
    public void In2() => m_scrollView.Get<Panel>()!.Alpha = 1;

    [Message] public void InEnd() => scrolllViewReposition();

    public void scrolllViewReposition()
    {
        m_scrollViewGrid.PlaceNow();
        m_scrollView.Reset();
    }

    public void Out() => BUtil.PlayTween(Owner, TweenGroup.Out);

    /// <summary>Empties the panel for the next stage. The medals' pictures stay loaded.</summary>
    public void Term()
    {
        DestroyMedals();
        DestroyCard();
        DestroyItemIcon();
        BUtil.PlayTween(Owner, TweenGroup.Rest);
    }

    /// <summary>Whether the player has tapped the panel since it opened.</summary>
    public bool IsTap() => m_tap;

    [Message]
    public void OnClickNext()
    {
        m_tap = true;
        m_onClickEvent?.Invoke();
    }

    [Message] public void OnClickLine() => OnClickNext();

    /// <summary>A task that opens the panel in sub-medal mode.</summary>
    public IEnumerator OnClickMedalOpen()
    {
        if (isSubMedalDialog)
            yield break;
        isSubMedalDialog = true;
        In();
        yield return Wait.Seconds(0.15);
        In2();
    }

    [Message]
    public void OnClickMedalClose()
    {
        if (!isSubMedalDialog)
            return;
        isSubMedalDialog = false;
        Out();
        if (Character_Top.s_inst)
            Character_Top.s_inst.StageMedalBlackOff();
    }

    protected override void OnCreated()
    {
        panelCount++;
        m_scrollViewGrid = m_scrollView.Owner.GetBelow<Grid>(inactiveToo: true)!;
        SetRewardCount(0);
    }

    protected override void OnStarted()
    {
        if (m_isSubMedal)
            SetRewardName($"{ParamWatcher.GetItemCount(BlankMedalItem)}");
        StartTask(m_isSubMedal ? _InitSubMedal() : _InitMedal());
    }

    protected override void OnDestroyed()
    {
        panelCount--;
        if (panelCount == 0)
            ReleaseIcons();
    }

    void AddLine()
    {
        var line = m_medalLinePrefab.Copy(m_scrollViewGrid.Owner);
        if (line.Get<TouchArea>() is { } area)
            area.Clicked += OnClickLine;
        m_medalLines.Add(line);
        m_scrollViewGrid.Place();
    }

    void DestroyMedals()
    {
        m_medals.ForEach(medal => medal.m_go.DestroyNow());
        m_medals.Clear();
        m_medalLines.ForEach(line => line.DestroyNow());
        m_medalLines.Clear();
    }
}
