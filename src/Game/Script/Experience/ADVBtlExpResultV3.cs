namespace GlassTide;

/// <summary>The experience panel of the battle's result.</summary>
public sealed class ADVBtlExpResultV3 : ExpPanel
{
    [Required] public TweenCtrl2 m_mvpFx = null!;

    /// <summary>Group 1 starts the sound of counting, group 0 ends it.</summary>
    public TWCSoundCtrlIDs? m_twcsnd;

    [NotAuthored] public ADVBtlExpResultMan? m_man;
    [NotAuthored] public int m_id;

    protected override bool IsTelopBusy => m_man?.lvups.ElementAtOrDefault(m_id)?.isExec ?? false;

    /// <param name="cid">If the live state has this character, the panel never counts beyond what that has really gained.</param>
    public void SetValues(string name, int current, int reward, string cid)
    {
        double before = (double)current - reward, after = current;
        if (ParamWatcher.charas?.GetObject(cid) is { } chara)
        {
            double high = JsonUtil.GetDouble(chara, "chara_exp");
            double low = Math.Min(high - JsonUtil.GetDouble(chara, "dChara_exp"), high);
            before = Math.Clamp(before, low, high);
            after = Math.Clamp(after, low, high);
        }
        SetRange(name, before, after);
    }

    protected override void PlayMvpEffect()
    {
        if (m_mvpFx.curGN != Lasting)
            m_mvpFx.Play(TweenGroup.In);
    }

    protected override void ResetMvpEffect() => m_mvpFx.Reset();

    protected override void ShowLevelUp() => m_man?.DispLevelUp(m_id, true);

    protected override void SoundCounting(bool on) => m_twcsnd?.PlaySound(on ? TweenGroup.In : TweenGroup.Rest);
}

/// <summary>The level-up telop above an <see cref="ADVBtlExpResultV3"/>.</summary>
public sealed class ADVBtlLevelUpRootV3 : Component
{
    [Required] public TweenCtrl2 m_telop = null!;

    public bool isExec => m_telop.IsExec(isCheckActive: true);

    public void Disp(bool on) => m_telop.Play(on ? TweenGroup.In : TweenGroup.Rest);
}
