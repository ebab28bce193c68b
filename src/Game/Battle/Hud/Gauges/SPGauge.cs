namespace GlassTide;

/// <summary>An SP or assist SP gauge of the user panel. It is cut into bars; a full bar shines, and a sound tells when one fills.</summary>
public class SPGauge : BattleGauge
{
    /// <summary>The flash's tween group for a bar that is full without having been filled.</summary>
    const int AlreadyFull = 2;

    public SceneObject? m_rootObj;

    /// <summary>The middle of each bar.</summary>
    [Required] public SceneObject[] m_gaugePosition = [];

    [Required] public SceneObject m_sp_bar_flashPrefab = null!;

    /// <summary>For each bar the mark that says it is missing.</summary>
    public SceneObject[] m_sp_miss = [];

    TweenCtrl?[] flash_tw = [];

    /// <summary>The fill and the number of full bars of the last frame; -1 bars before the first.</summary>
    float fill_bf;

    int m_spCount = -1;
    bool m_playerSide;

    [NotAuthored] public bool playerSide { set => m_playerSide = value; }

    bool IsHidden => m_rootObj && !m_rootObj.Active;

    public void ShowRoot(bool flg)
    {
        if (m_rootObj)
            m_rootObj.Active = flg;
    }

    public void Empty(int val, int max)
    {
        if (IsHidden)
            return;
        LightBars(0);
        Jump(val, max);
        m_spCount = 0;
    }

    public void Full(int val, int max)
    {
        var battle = BattleCtrl2.s_inst!;
        Jump(val, max);
        m_spCount = battle.GetSpGaugeMax() / battle.GetSpGaugeOne();
        for (int bar = 0; bar < flash_tw.Length; bar++)
            FlashOf(bar).Play(AlreadyFull);
    }

    protected override void OnCreated() => flash_tw = new TweenCtrl?[m_gaugePosition.Length];

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var battle = BattleCtrl2.s_inst;
        if (IsHidden || !battle)
            return;
        if (m_gauge.Fill != fill_bf)
        {
            bool isMain = m_alias.StartsWith("sp_gauge", StringComparison.Ordinal);
            LightBars(isMain ? battle.GetSpGaugeCount(m_playerSide) : battle.GetAssistSpGaugeCount(m_playerSide));
            fill_bf = m_gauge.Fill;
        }
        int fullBars = GetFrom() / battle.GetSpGaugeOne();
        if (m_spCount >= 0 && fullBars > m_spCount && fullBars <= m_gaugePosition.Length)
            AnnounceBar(fullBars - 1);
        m_spCount = fullBars;
    }

    void Jump(int val, int max)
    {
        Init(val, max, 1);
        fill_bf = m_gauge.Fill;
    }

    void LightBars(int count)
    {
        for (int bar = 0; bar < flash_tw.Length; bar++)
        {
            bool isLit = flash_tw[bar] is { curGN: TweenGroup.In or AlreadyFull };
            if (isLit != bar < count)
                FlashOf(bar).Play(isLit ? TweenGroup.Out : TweenGroup.In);
        }
    }

    TweenCtrl FlashOf(int bar) => flash_tw[bar] ??= m_sp_bar_flashPrefab.Copy(m_gaugePosition[bar]).Get<TweenCtrl>()!;

    void AnnounceBar(int bar)
    {
        if (m_gaugePosition[bar].GetBelow<TweenCtrl2>() is not { } cue)
            return;
        cue.Play(TweenGroup.In);
        VOXEMan.Play("bt_spmax");
    }
}
