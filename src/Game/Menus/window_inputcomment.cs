using System.Collections;
using System.Globalization;

namespace GlassTide;

/// <summary>The dialog in which the player answers a topic. Whoever opens it says here what it shows and sends. Every outcome ends it.</summary>
public class window_inputcomment : Component
{
    public const int TextLimit = 16;

    const int ForbiddenText = 4072, EmptyText = 4100;

    /// <summary>The reason for which the send button's operator is locked.</summary>
    const int TooLong = 0;

    /// <summary>Seconds for which a comment that had to be cut is shown.</summary>
    const float CutShown = .5f;

    /// <summary>The topic; it is sent with the answer.</summary>
    public static string titleStr = "";

    /// <summary>For the three labels of the next dialog; an empty one leaves the label as it is.</summary>
    public static string captionStr = "", text1Str = "", text2Str = "";

    public static int requireCP;

    /// <summary>Gets the status and the comment as it was sent.</summary>
    public static Action<int, string>? act;

    [Required] public BtnOpe m_searchOpe = null!;
    [Required] public TextInput m_searchID = null!;
    [Required] public Label m_caption = null!, m_text1 = null!, m_text2 = null!;

    static window_inputcomment() => World.ResetsStaticsOf(typeof(window_inputcomment));

    [Message]
    public void OnChengedInput()
    {
        // Counted as the field counts: an emoji in a full field must not lock the dialog's only button.
        bool fits = new StringInfo(m_searchID.Text).LengthInTextElements <= TextLimit;
        m_searchOpe.SetActive(fits, TooLong);
        m_searchOpe.SetActiveColor(fits, TooLong);
    }

    [Message]
    public void OnClickSearch()
    {
        if (!m_searchID.Enabled)
            return;
        m_searchID.Leave();
        m_searchID.Enabled = false;
        StartTask(Send());
    }

    /// <summary>Enter sends, unless nothing is written yet: there is no second try.</summary>
    [Message]
    public void OnSubmit()
    {
        if (m_searchID.Text.Trim() != "")
            OnClickSearch();
    }

    protected override void OnStarted()
    {
        Consume(ref captionStr, m_caption);
        Consume(ref text1Str, m_text1);
        Consume(ref text2Str, m_text2);
        m_searchID.Focus();

        static void Consume(ref string text, Label label)
        {
            if (text != "")
                label.Text = text;
            text = "";
        }
    }

    protected override void OnDestroyed() => act = null;

    IEnumerator Send()
    {
        string comment = m_searchID.Text.Trim().TrimEnd('\\');
        if (comment.Length > TextLimit)
        {
            comment = comment[..StringInfo.ParseCombiningCharacters(comment).Last(start => start <= TextLimit)];
            m_searchID.Text = comment;
            yield return Wait.Seconds(CutShown);
        }
        var answer = (Status: ForbiddenText, Text: "");
        var service = EndPoints.s_inst!;
        if (window_changename.CheckInputWord(comment, TextLimit))
            yield return service.ExCall(service.topicwrite(titleStr, comment, requireCP), (status, text) => answer = (status, text), isCount: true);
        if (answer.Status == 0)
        {
            titleStr = "";
            requireCP = 0;
            ParamWatcher.SetData(Json.Parse(answer.Text));
        }
        else if (answer.Status != EmptyText)
            yield return ErrDlg.OpenSAErr(answer.Status);
        act?.Invoke(answer.Status, comment);
    }
}
