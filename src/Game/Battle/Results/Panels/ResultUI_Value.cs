namespace GlassTide;

/// <summary>A number of a result panel that can count to its value. It writes to its child "Label_count".</summary>
public class ResultUI_Value : Component
{
    const float StartWait = 0.4f;

    int m_current, m_start, m_end, m_spd = 1;
    float m_startWait;
    Label? m_countLabel;

    /// <summary>The one on that object; it is added on first use.</summary>
    public static ResultUI_Value Of(SceneObject number) => number.Get<ResultUI_Value>() ?? number.Add<ResultUI_Value>();

    /// <summary>Shows the start value; the count waits for <see cref="StartCount"/>.</summary>
    public void SetCount(int start, int end)
    {
        m_start = start;
        m_current = m_end = end;
        m_spd = CountUp.StepFor(start, end);
        Write(start);
    }

    public void StartCount()
    {
        m_current = m_start;
        m_startWait = StartWait;
    }

    /// <summary>Shows the number with a tween group and starts its count.</summary>
    public void On(int tweenGroup)
    {
        Disp(true);
        BUtil.PlayTweensInChildren(Owner, tweenGroup);
        StartCount();
    }

    public void EndCount()
    {
        SetCount(m_end, m_end);
        m_startWait = 0;
    }

    public void Disp(bool flag) => Owner.Active = flag;

    public bool IsCountFinish() => m_current == m_end;

    protected override void OnUpdate()
    {
        if (IsCountFinish())
            return;
        if (m_startWait > 0)
        {
            m_startWait -= Clock.Delta;
            return;
        }
        m_current = CountUp.Toward(m_current, m_end, m_spd);
        Write(m_current);
    }

    // The label is looked up here because numbers are set while their objects are still hidden.
    void Write(int number)
    {
        m_countLabel ??= Owner.Child("Label_count")?.Get<Label>();
        m_countLabel?.Text = $"{number}";
    }
}
