namespace GlassTide;

/// <summary>The result panel that shows the support player and the support points. For a stranger it offers a friend request.</summary>
public class ResultSupportUI : Component
{
    /// <summary>The numbers' tween group for showing without motion.</summary>
    const int ShownAtOnce = 4;

    /// <summary>The support points before the battle, after it, and those that it has earned.</summary>
    [Required] public SceneObject m_origPoint = null!, m_totalPoint = null!, m_addPoint = null!;

    [Required] public SceneObject m_cellPos = null!;
    public Button? m_requestButton, m_nextButton;

    bool m_tapReq, m_tapNext;

    public static ResultUI_Value _GetValue(SceneObject number) => ResultUI_Value.Of(number);

    public void In()
    {
        Owner.Active = true;
        BUtil.PlayTween(Owner, TweenGroup.In);
        VOXEMan.Play("bt_result_window_open");
    }

    public void Out() => BUtil.PlayTween(Owner, TweenGroup.Out);

    public void SetOriginalPoint(int end) => ShowAtOnce(m_origPoint, end, end);

    public void SetTotalPoint(int start, int end) => ShowAtOnce(m_totalPoint, start, end);

    public void SetAddPoint(int end) => _GetValue(m_addPoint).SetCount(end, end);

    /// <summary>Takes the support player's character cell in.</summary>
    public void SetCell(SceneObject cell)
    {
        cell.SetParent(m_cellPos, keepPose: false);
        if (cell.Get<chararoot>() is not { } character)
            return;
        character.m_deckRoot?.Active = true;
        character.m_logintimeRoot?.Active = false;
    }

    /// <summary>Shows the earned points and counts the total up.</summary>
    public void ShowPoint()
    {
        _GetValue(m_totalPoint).StartCount();
        _GetValue(m_addPoint).On(TweenGroup.In);
    }

    public bool IsTapRequest() => m_tapReq;

    public bool IsTapNext() => m_tapNext;

    // Only the first of the two buttons counts.
    [Message] public void OnClickRequest() => m_tapReq = m_requestButton && !m_tapNext;
    [Message] public void OnClickNext() => m_tapNext = m_nextButton && !m_tapReq;

    static void ShowAtOnce(SceneObject number, int start, int end)
    {
        _GetValue(number).SetCount(start, end);
        number.Active = true;
        BUtil.PlayTweensInChildren(number, ShownAtOnce);
    }
}
