using System.Collections;

namespace GlassTide;

/// <summary>
/// The result screen, an additive scene over the battle. It offers its steps as tasks; the battle controller starts them one after
/// another and polls their end flags. A step without anything to show ends at once.
/// <list type="bullet">
/// <item>BattleResultCtrl.cs: set-up, the heading, and waiting for taps</item>
/// <item>BattleResultCtrl.ResultInfo.cs: the server's answer as the steps read it</item>
/// <item>BattleResultCtrl.EventPoints.cs: the event point step</item>
/// <item>BattleResultCtrl.Rewards.cs: the reward list, CP and support steps</item>
/// <item>BattleResultCtrl.Cards.cs: the card step, with new characters</item>
/// <item>BattleResultCtrl.Medals.cs: the medal step</item>
/// </list>
/// </summary>
public partial class BattleResultCtrl : Component
{
    public const string Scene = "BattleResult", RootName = "_ResultCtrl";

    /// <summary>Values of a step's end flag.</summary>
    const int Running = 0, Done = 1;

    /// <summary>The heading after a battle that ended without a win: a lost duel, a raid whose boss still swims, a relay that was given up.</summary>
    const string NeutralHeading = "戦闘結果";

    const string DuelHeading = "勝負あり";

    static readonly Wait PanelClosing = Wait.Seconds(0.3), PanelGone = Wait.Seconds(0.2);

    /// <summary>The parents of the card reveal, of the medal panel and of all other panels.</summary>
    [Required] public SceneObject m_uiRoot = null!;

    [Required] public Panel m_panelBack = null!;
    [Required] public SceneObject m_parentObj = null!;

    /// <summary>The heading with its ornaments, and the prompt to tap.</summary>
    [Required] public SceneObject m_telop = null!, m_touchTelop = null!;

    /// <summary>The words of the heading; the scene has those for a cleared quest.</summary>
    [Required] public Label Heading = null!;

    [Required] public SceneObject m_medalBonusCard = null!, m_medalBonusItem = null!;

    /// <summary>The pictures of the cards that were won are loaded, as far as they can be.</summary>
    [NotAuthored] public bool m_LoadCardEnd;

    InitParam m_param = new();
    ResultInfo m_info = new(null);

    public class InitParam
    {
        public Json? m_battlewinJson;
        public ScreenTap m_screenTap = null!;

        /// <summary>The battle is won, and no raid boss still swims.</summary>
        public bool m_isCleared = true;

        public bool m_isDuel;

        /// <summary>The quest's point items: those that add up, and those of which the best result counts.</summary>
        public string[]? m_eventItemId, m_otherItemId;

        public string m_eventBasePointName = "", m_eventSubTotalName = "", m_eventOtherTotalName = "";
        public int m_eventTargetCount;
    }

    static SceneLoader Loader => SceneLoader.s_inst!;

    public void Init(InitParam param)
    {
        m_param = param;
        m_info = new ResultInfo(param.m_battlewinJson);
        StartTask(PreloadCards());
    }

    public void StageClearTelopOn(bool on)
    {
        if (on)
        {
            m_telop.Active = true;
            if (!m_param.m_isCleared)
                Heading.Text = NeutralHeading;
            else if (m_param.m_isDuel)
                Heading.Text = DuelHeading;
            BUtil.PlayTweensInChildren(m_telop, TweenGroup.Held);
        }
        BUtil.PlayTween(m_telop, on ? TweenGroup.In : TweenGroup.Out);
    }

    /// <param name="noTelop">Leaves the prompt as it is.</param>
    public void ScreenTapOn(bool on, bool noTelop)
    {
        if (!noTelop)
        {
            m_touchTelop.Active = on;
            if (on)
                BUtil.PlayTween(m_touchTelop, TweenGroup.Held);
        }
        m_param.m_screenTap.SetActive(on);
    }

    public bool IsScreenTap() => m_param.m_screenTap.IsTap();

    /// <summary>A task that presents one reward in a window of its own.</summary>
    public IEnumerator _MedalBonusGet(RewardInfo rinfo, string msgId) =>
        StageMedalBonusUI.Present(rinfo.IsCard() ? m_medalBonusCard : m_medalBonusItem, m_parentObj, rinfo, msgId);

    /// <summary>A task that waits for a tap anywhere.</summary>
    /// <param name="isPanelTapped">For panels with a button of their own.</param>
    IEnumerator WaitForTap(Func<bool>? isPanelTapped = null)
    {
        ScreenTapOn(true, false);
        while (!IsScreenTap() && isPanelTapped?.Invoke() != true)
            yield return null;
        ScreenTapOn(false, false);
    }

    T CreatePanel<T>(T template) where T : Component => template.Owner.Copy(m_parentObj).Get<T>()!;
}
