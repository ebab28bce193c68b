namespace GlassTide;

/// <summary>The number of received friend requests, and their limit.</summary>
public class friend_topbar1 : Component
{
    [Required] public Label m_count = null!, m_max = null!;

    /// <param name="status">The "friend_status" of a reply.</param>
    public void Show(Json? status)
    {
        m_count.Text = $"{JsonUtil.GetInt(status, "recv_request_count")}";
        m_max.Text = $"{JsonUtil.GetInt(status, "max_recv_request")}";
    }
}

/// <summary>The number of friends, and their limit.</summary>
public class friend_topbar2 : Component
{
    [Required] public Label m_count1 = null!, m_count2 = null!;

    /// <param name="status">The "friend_status" of a reply.</param>
    public void Show(Json? status)
    {
        m_count1.Text = $"{JsonUtil.GetInt(status, "friends_count")}";
        m_count2.Text = $"{JsonUtil.GetInt(status, "max_friends")}";
    }
}

/// <summary>The bar below the friend list.</summary>
public class freind_management : Component
{
    [Required] public friend_topbar2 m_friendTopbar = null!;
}

/// <summary>The bar below the received requests, with the button that rejects them all.</summary>
public class freind_allagreement : Component
{
    [Required] public friend_topbar1 m_friendTopbar = null!;

    /// <summary>Disabled until the list knows that there are requests.</summary>
    [Required] public Button m_agreementButton = null!;

    public SceneObject? m_EventTerget;
    [MessageTo(nameof(m_EventTerget))] public string m_methodName = "";

    [Message]
    public void OnClickAllAgreement()
    {
        if (m_EventTerget && m_methodName != "")
            m_EventTerget.Send(m_methodName);
    }

    protected override void OnCreated() => m_agreementButton.Enabled = false;
}
