namespace GlassTide;

/// <summary>The HP bar of a raid boss at the top of the screen, with its name and numbers.</summary>
public class RaidGauge : BattleGauge
{
    const int Shatter = 4;
    const float DispMin = 0.015f;

    [Required] public Label m_nameLabel = null!, m_hpNowLabel = null!, m_hpMaxLabel = null!;
    public SceneObject? m_vanishEffectRoot;

    bool m_show;

    /// <summary>What the labels say: they are written only when that changes.</summary>
    (int Now, int Max)? written;

    public override void Init(int val, int max, int cycle)
    {
        SetDispMin(DispMin);
        base.Init(val, max, cycle);
        WriteValues();
    }

    public override int Set(int v)
    {
        int direction = base.Set(v);
        WriteValues();
        return direction;
    }

    public void SetName(string str) => m_nameLabel.Text = str;

    public override void Show(bool flg)
    {
        Owner.Active = flg;
        m_show = flg;
    }

    public void In()
    {
        if (m_show)
            return;
        Show(true);
        BUtil.PlayTween2(Owner, TweenGroup.In);
    }

    public void Out()
    {
        if (!m_show)
            return;
        BUtil.PlayTween2(Owner, TweenGroup.Out);
        m_show = false;
    }

    /// <summary>The boss is broken: the gauge shatters.</summary>
    public void Vanish()
    {
        if (!m_show)
            return;
        BUtil.PlayTween2(Owner, Shatter);
        if (m_vanishEffectRoot)
            EffectAttach.PlayInChildren(m_vanishEffectRoot, -1, true, BattleUI2.s_inst!.m_uiCam.Owner);
        SoundAttach.PlayInChildren(Owner, 0);
        m_show = false;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        WriteValues();
    }

    void WriteValues()
    {
        var values = (GetFrom(), GetMax());
        if (written == values)
            return;
        written = values;
        m_hpNowLabel.Text = $"{GetFrom(),7}";
        m_hpMaxLabel.Text = $"/{GetMax(),7}";
    }
}
