namespace GlassTide;

/// <summary>A simpler experience panel: silent, without a manager, and busy also while it comes and goes. The battle does not show it.</summary>
public sealed class ADVBtlExpResultV2 : ExpPanel
{
    [Required] public TweenCtrl m_mvpFx = null!;
    public ADVBtlLevelUpRootV2? m_levelUp;

    public override bool isExec => base.isExec || Owner.ActiveInScene && m_base.IsExec();

    protected override bool IsTelopBusy => m_levelUp && m_levelUp.isExec;

    public void SetValues(string name, int current, int reward) => SetRange(name, (double)current - reward, current);

    protected override void PlayMvpEffect()
    {
        if (m_mvpFx.curGN != Lasting)
            m_mvpFx.Play(Lasting);
    }

    protected override void ResetMvpEffect() => m_mvpFx.Init();

    protected override void ShowLevelUp() => m_levelUp?.Disp(true);
}

/// <summary>The level-up telop of an <see cref="ADVBtlExpResultV2"/>.</summary>
public sealed class ADVBtlLevelUpRootV2 : Component
{
    [Required] public TweenCtrl m_telop = null!;
    public EffectAttach? m_backFx;

    public bool isExec => m_telop.IsExec();

    public void Disp(bool on)
    {
        if (on && m_backFx)
            m_backFx.Play(nolink: false, null);
        m_telop.Play(on ? TweenGroup.In : TweenGroup.Rest);
    }
}
