namespace GlassTide;

/// <summary>The caption that counts the waves of a quest: "2/3".</summary>
public class WaveProgressUI : Component
{
    [Required] public Label m_progressLabel = null!;

    int m_max;
    TweenCtrl? m_inout;

    public virtual void Init(int current, int max)
    {
        m_inout = Get<TweenCtrl>();
        m_inout?.Init();
        m_max = max;
        SetText(current);
    }

    public virtual void Set(int v) => SetText(v);

    public void In()
    {
        Owner.Active = true;
        m_inout?.Play(TweenGroup.In);
    }

    public void Out()
    {
        if (m_inout)
            m_inout.Play(TweenGroup.Out);
        else
            Owner.Active = false;
    }

    void SetText(int v) => m_progressLabel.Text = $"{v}/{m_max}";
}

/// <summary>The same caption with a gauge. The battle does not show it.</summary>
public class QuestProgressUI2 : WaveProgressUI
{
    /// <summary>The gauge moves in whole steps, so it counts finer than waves.</summary>
    const int StepsPerWave = 100;

    const int SpeedScale = 10;

    [Required] public BattleGauge m_gauge = null!;

    public override void Init(int current, int max)
    {
        base.Init(current, max);
        m_gauge.Init(current * StepsPerWave, max * StepsPerWave, 1);
        m_gauge.SetSpeedScale(SpeedScale);
    }

    public override void Set(int v)
    {
        base.Set(v);
        m_gauge.Set(v * StepsPerWave);
    }
}
