namespace GlassTide;

/// <summary>A question that lies in its screen's own scene: the screen fills it, and binds the buttons to handlers of its own.</summary>
public class window_normal : Component
{
    /// <summary>A window has those that it needs.</summary>
    public Label? m_title, m_text, m_yes, m_no, m_etc;

    /// <summary>The dimmed screen, and the window on it.</summary>
    [Required] public TweenCtrl m_rootTween = null!, m_dialogTween = null!;

    /// <summary>Which of the text's buttons says yes differs from text to text: the screen names the captions.</summary>
    public void Open(MsgDlgCore.TextData text, string yes, string no = "", string etc = "")
    {
        m_title?.Text = text.m_title;
        m_text?.Text = text.m_message;
        m_yes?.Text = yes;
        m_no?.Text = no;
        m_etc?.Text = etc;
        Play(TweenGroup.In);
    }

    public void Close() => Play(TweenGroup.Rest);

    void Play(int group)
    {
        m_rootTween.Play(group);
        m_dialogTween.Play(group);
    }
}
