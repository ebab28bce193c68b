namespace GlassTide;

/// <summary>A telop window for trying out tweens: the key O shows it, the key P hides it. The battle does not show it.</summary>
public sealed class ADVBtlTelopWinV2 : Component
{
    [Required] public TweenCtrl m_telopRoot = null!;

    public bool isExec => m_telopRoot.IsExec();

    public void Disp(bool on) => m_telopRoot.Play(on ? TweenGroup.In : TweenGroup.Out);

    protected override void OnUpdate()
    {
        if (m_telopRoot.curGN == TweenGroup.Out && !isExec)
            m_telopRoot.Play(TweenGroup.Rest);
        if (Input.WasReleased(Key.O))
            Disp(true);
        if (Input.WasReleased(Key.P))
            Disp(false);
    }
}
