namespace GlassTide;

/// <summary>A plain yes-or-no question whether to continue a stage. The battle itself asks through <see cref="BtlRetryWindow"/>.</summary>
public class StageContinueUI : Component
{
    public const int Yes = 1, No = -1;

    const int Closing = 2;

    int m_result;

    public void Show(bool flg) => Owner.Active = flg;

    public void In()
    {
        Show(true);
        BUtil.PlayTween(Owner, TweenGroup.In);
        m_result = 0;
    }

    public void Out() => BUtil.PlayTween(Owner, Closing);

    /// <summary>0 until a button is pressed.</summary>
    public int GetResult() => m_result;

    [Message] public void OnClick_Yes() => Answer(Yes);

    [Message] public void OnClick_No() => Answer(No);

    void Answer(int result)
    {
        if (m_result == 0)
            m_result = result;
    }
}
