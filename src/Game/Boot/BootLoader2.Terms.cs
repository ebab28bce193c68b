namespace GlassTide;

// The terms are asked until the player agrees once. A refusal stores nothing and leads back to the title.
public partial class BootLoader2
{
    const string ConsentKey = "Ver600TermsState";

    /// <summary>The date of the terms that were agreed to: these have none.</summary>
    const string getTermsState = "-1";

    /// <summary>The question, and the caution after a refusal.</summary>
    [Required] public window_normal termsOfService0 = null!, termsOfService1 = null!;

    [Message]
    public void OnClickConsentOK()
    {
        if (!TakeAnswer(termsOfService0, Phase.TermsAsked))
            return;
        Settings.SetString("TermsUpdateDate", getTermsState);
        Settings.SetInt(ConsentKey, 1);
        ph = Phase.LeaveTitle;
    }

    [Message]
    public void OnClickConsentNO()
    {
        if (TakeAnswer(termsOfService0, Phase.TermsAsked))
            ph = Phase.TermsRefused;
    }

    [Message]
    public void OnClickOpenURL2()
    {
        if (Listens(termsOfService0, Phase.TermsAsked))
            OpenPage(Webbase.WebDisplayMode.TITLEMENUPOLICY);
    }

    [Message]
    public void OnClickConsentCaution()
    {
        if (!TakeAnswer(termsOfService1, Phase.CautionShows))
            return;
        LetCopyID(true);
        BackToTitle();
    }

    void CheckTerms()
    {
        LetCopyID(false);
        ph = Settings.GetInt(ConsentKey) != 0 ? Phase.LeaveTitle : Phase.AskTerms;
    }

    void AskTerms()
    {
        var text = MsgDlg.Find("Terms_of_service_0")!;
        termsOfService0.Open(text, yes: text.m_button3, no: text.m_button2, etc: text.m_button1);
        ph = Phase.TermsAsked;
    }

    void ShowCaution()
    {
        var text = MsgDlg.Find("Terms_of_service_1")!;
        termsOfService1.Open(text, yes: text.m_button1);
        isInfoWebViewOpened = false;
        ph = Phase.CautionShows;
    }

    bool Listens(window_normal window, Phase asked) => ph == asked && !isInfoWebViewOpened && !window.m_dialogTween.IsExec();

    /// <summary>Closes the window, unless it is still coming in or has been answered.</summary>
    bool TakeAnswer(window_normal window, Phase asked)
    {
        if (!Listens(window, asked))
            return false;
        window.Close();
        return isInfoWebViewOpened = true;
    }
}
