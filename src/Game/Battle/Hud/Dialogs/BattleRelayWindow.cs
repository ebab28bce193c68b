namespace GlassTide;

/// <summary>What the relay dialog and the stage panel share: they wait for their tweens, and destroy themselves after closing.</summary>
public abstract class BattleRelayWindow : Component
{
    List<TweenCtrl> m_tweens = [];

    protected enum Mode { Idle, Opening, Closing }

    protected Mode m_mode { get; private set; }

    public bool IsPlaying() => m_tweens.Exists(static tweens => tweens.IsExec());

    protected void Play(Mode mode, int tweenGroup)
    {
        m_mode = mode;
        Owner.Active = true;
        BUtil.PlayTweensInChildren(Owner, tweenGroup);
    }

    protected override void OnStarted() => m_tweens = Owner.GetAllBelow<TweenCtrl>();

    protected override void OnUpdate()
    {
        if (m_mode == Mode.Idle || IsPlaying())
            return;
        if (m_mode == Mode.Closing)
            Owner.Destroy();
        else
            m_mode = Mode.Idle;
    }
}
