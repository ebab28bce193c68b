namespace GlassTide;

/// <summary>A bar of the battle HUD: a sprite whose fill follows an integer that moves to its target over a few frames.</summary>
public class BattleGauge : Component
{
    const int m_spdScaleDefault = 20;
    const float ScaleUnitsPerSecond = 30;

    /// <summary>Tells several gauges on one object apart.</summary>
    public string m_alias = "";

    [Required] public Sprite m_gauge = null!;
    public Sprite? m_back;

    /// <summary>A highlight with the same fill as the bar.</summary>
    public Sprite? m_effect;

    int target, shown;

    /// <summary>The step per frame of the current move; 0 until it is known.</summary>
    int m_spd;

    /// <summary>Thirtieths of a second that a move over the whole range takes.</summary>
    int m_spdScale = m_spdScaleDefault;

    int m_max = 1, m_cycle = 1;
    float m_dispMin;
    EventFunc? m_moveEndEvent, m_cycleFullEvent, m_fullEvent;

    public delegate void EventFunc();

    float Segment => (float)m_max / m_cycle;

    /// <param name="cycle">The range is cut into that many segments, and the bar shows the current one.</param>
    public virtual void Init(int val, int max, int cycle)
    {
        m_max = max;
        m_cycle = Math.Max(cycle, 1);
        Reset(val);
    }

    /// <summary>Moves from the shown value. Returns the direction: -1, 0 or 1.</summary>
    public virtual int Set(int v) => Set(shown, v);

    public virtual int Set(int from, int to)
    {
        shown = Clamp(from);
        target = Clamp(to);
        m_spd = CalcSpeed();
        SetGauge();
        return target.CompareTo(shown);
    }

    /// <summary>Jumps to a value without a move or events.</summary>
    public virtual void Reset(int v)
    {
        target = shown = v;
        SetGauge();
    }

    public void SetSpeedScale(int v) => m_spdScale = v < 1 ? m_spdScaleDefault : v;

    /// <summary>A gauge that is not empty never shows less than this fill.</summary>
    public virtual void SetDispMin(float ratio) => m_dispMin = ratio;

    /// <summary>Draws the shown value.</summary>
    public virtual void SetGauge()
    {
        if (m_max == 0 || !m_gauge)
            return;
        float fill = shown == m_max ? 1 : shown % Segment / Segment;
        if (fill > 0)
            fill = Math.Max(fill, m_dispMin);
        m_gauge.Fill = fill;
        if (m_effect)
            m_effect.Fill = fill;
    }

    public virtual void Show(bool flg)
    {
        m_gauge.Enabled = flg;
        if (m_back)
            m_back.Enabled = flg;
    }

    public virtual void ShowEffect(bool show)
    {
        if (!m_effect)
            return;
        m_effect.Enabled = show;
        if (m_effect.Get<TweenCtrl>() is not { } tweens)
            return;
        if (show)
            tweens.Play(TweenGroup.In);
        else
            tweens.Init();
    }

    public virtual void SetGaugeColor(Colour colour) => m_gauge.Colour = colour;

    public virtual int GetTo() => target;

    /// <summary>The value that is shown now.</summary>
    public virtual int GetFrom() => shown;

    public virtual int GetMax() => m_max;

    public int GetCycle() => m_cycle;

    public virtual int Clamp(int v) => Math.Max(0, Math.Min(v, m_max));

    /// <summary>The step per frame at the current frame rate; may be 0.</summary>
    public int CalcSpeed() => (int)(Clock.Delta * (m_max / (m_spdScale / ScaleUnitsPerSecond)));

    public virtual void SetMoveEndEvent(EventFunc? func) => m_moveEndEvent = func;

    /// <summary>Called when the last step of an upward move crosses into a higher segment.</summary>
    public virtual void SetCycleFullEvent(EventFunc? func) => m_cycleFullEvent = func;

    public virtual void SetFullEvent(EventFunc? func) => m_fullEvent = func;

    protected override void OnUpdate()
    {
        if (m_max == 0 || shown == target)
            return;
        if (m_spd == 0)
            m_spd = Math.Max(1, CalcSpeed());
        int before = shown;
        shown = CountUp.Toward(shown, target, m_spd);
        if (shown == target)
            EndMove(before);
        SetGauge();
    }

    void EndMove(int before)
    {
        if (before < shown && shown == m_max)
            m_fullEvent?.Invoke();
        else if ((int)(before / Segment) < (int)(shown / Segment))
            m_cycleFullEvent?.Invoke();
        m_moveEndEvent?.Invoke();
    }
}

/// <summary>A time gauge that lights its effect while it is full.</summary>
public class ATGauge : BattleGauge
{
    public override void Init(int val, int max, int cycle)
    {
        ShowEffect(val == max);
        base.Init(val, max, cycle);
    }

    public override int Set(int from, int to)
    {
        bool wasFull = from == GetMax(), isFull = to == GetMax();
        if (wasFull != isFull)
            ShowEffect(isFull);
        return base.Set(from, to);
    }
}
