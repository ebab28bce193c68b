using System.Collections;

namespace GlassTide;

/// <summary>The base of dialogs that send one line of text. After a refusal most stay open for another try.</summary>
public abstract class TextEntryDialog : MenuDialog
{
    /// <summary>The reason for which the send button's operator is locked.</summary>
    const int UnfitText = 0;

    [Required] public TextInput m_searchID = null!;

    /// <summary>The operator of the send button.</summary>
    [Required] public BtnOpe m_searchOpe = null!;

    /// <summary>What <see cref="Send"/> has ended with.</summary>
    protected int Status { get; set; }

    protected abstract string InitialText { get; }

    /// <summary>Runs when it closes without an event target.</summary>
    protected abstract Action? Fallback { get; }

    /// <summary>A refusal closes it as well.</summary>
    protected virtual bool HasOneTry => false;

    protected abstract bool CanSend(string text);

    [Message]
    public void OnChengedInput()
    {
        bool canSend = CanSend(m_searchID.Text);
        m_searchOpe.SetActive(canSend, UnfitText);
        m_searchOpe.SetActiveColor(canSend, UnfitText);
    }

    [Message]
    public void OnClickSearch()
    {
        if (!IsBusy && CanSend(m_searchID.Text))
            StartTask(SendAndClose());
    }

    /// <summary>A coroutine that sends the text and sets <see cref="Status"/>.</summary>
    protected abstract IEnumerator Send(string text);

    /// <summary>A coroutine that tells why the text was refused.</summary>
    protected virtual IEnumerator TellRefusal() => ErrDlg.OpenSAErr(Status);

    protected override void Close()
    {
        if (EventTerget)
            base.Close();
        else
            Fallback?.Invoke();
    }

    protected override void OnEnabled() => StartTask(Prepare());

    IEnumerator Prepare()
    {
        IsBusy = false;

        // The field and the button are activated after their dialog.
        yield return Wait.EndOfFrame;
        m_searchID.Text = InitialText;
        m_searchID.Focus();
        m_searchID.SelectAll();
        OnChengedInput();
    }

    IEnumerator SendAndClose()
    {
        IsBusy = true;
        m_searchID.Leave();
        yield return Send(m_searchID.Text);
        if (Status != 0)
            yield return TellRefusal();
        if (Status == 0 || HasOneTry)
        {
            Close();
            yield break;
        }
        m_searchOpe.ReleaseAutoDisable();
        m_searchID.Focus();
        IsBusy = false;
    }
}

/// <summary>Takes a campaign code; what it brings goes to the present box.</summary>
public class window_inputcode : TextEntryDialog
{
    /// <summary>Without an event target this runs when it closes.</summary>
    public static Action? act;

    static window_inputcode() => World.ResetsStaticsOf(typeof(window_inputcode));

    protected override string InitialText => "";

    protected override Action? Fallback => act;

    protected override bool CanSend(string text) => text.Length > 0;

    protected override void OnDestroyed() => act = null;

    protected override IEnumerator Send(string text)
    {
        yield return Service.ExCall(Service.use_serialcode(text), (status, _) => Status = status, isCount: true);
        if (Status != 0)
            yield break;
        bool isRead = false;
        MsgDlg.Open("serial_input", _ => isRead = true, bgOpen: true);
        while (!isRead)
            yield return null;
    }
}
