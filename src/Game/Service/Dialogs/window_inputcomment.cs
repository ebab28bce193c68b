using System.Collections;
using System.Globalization;

namespace GlassTide;

/// <summary>The dialog in which the player answers a topic. Whoever opens it says here what it shows and sends. Every outcome ends it.</summary>
public class window_inputcomment : TextEntryDialog
{
    public const int TextLimit = 16;

    const int ForbiddenText = 4072, EmptyText = 4100;

    /// <summary>Seconds for which a comment that had to be cut is shown.</summary>
    const float CutShown = .5f;

    /// <summary>The topic; it is sent with the answer.</summary>
    public static string titleStr = "";

    /// <summary>For the three labels of the next dialog; an empty one leaves the label as it is.</summary>
    public static string captionStr = "", text1Str = "", text2Str = "";

    public static int requireCP;

    /// <summary>Gets the status and the comment as it was sent.</summary>
    public static Action<int, string>? act;

    [Required] public Label m_caption = null!, m_text1 = null!, m_text2 = null!;

    /// <summary>The comment as it was sent.</summary>
    string comment = "";

    static window_inputcomment() => World.ResetsStaticsOf(typeof(window_inputcomment));

    protected override string InitialText => "";

    protected override Action? Fallback => () => act?.Invoke(Status, comment);

    protected override bool HasOneTry => true;

    /// <summary>Enter sends, unless nothing is written yet.</summary>
    [Message]
    public void OnSubmit()
    {
        if (m_searchID.Text.Trim() != "")
            OnClickSearch();
    }

    // Counted as the field counts: an emoji in a full field must not lock the dialog's only button.
    protected override bool CanSend(string text) => new StringInfo(text).LengthInTextElements <= TextLimit;

    protected override void OnStarted()
    {
        Consume(ref captionStr, m_caption);
        Consume(ref text1Str, m_text1);
        Consume(ref text2Str, m_text2);

        static void Consume(ref string text, Label label)
        {
            if (text != "")
                label.Text = text;
            text = "";
        }
    }

    protected override void OnDestroyed() => act = null;

    protected override IEnumerator Send(string text)
    {
        comment = text.Trim().TrimEnd('\\');
        if (comment.Length > TextLimit)
        {
            comment = comment[..StringInfo.ParseCombiningCharacters(comment).Last(start => start <= TextLimit)];
            m_searchID.Text = comment;
            yield return Wait.Seconds(CutShown);
        }
        Status = ForbiddenText;
        if (window_changename.CheckInputWord(comment, TextLimit))
            yield return Service.ExCall(Service.topicwrite(titleStr, comment, requireCP), TakeReply, isCount: true);
    }

    protected override IEnumerator TellRefusal()
    {
        if (Status != EmptyText)
            yield return base.TellRefusal();
    }

    void TakeReply(int status, string text)
    {
        Status = status;
        if (status != 0)
            return;
        titleStr = "";
        requireCP = 0;
        ParamWatcher.SetData(Json.Parse(text));
    }
}
