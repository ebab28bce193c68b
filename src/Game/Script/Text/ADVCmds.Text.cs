namespace GlassTide;

// The text window: who speaks, page after page, with a voice and moving lips.
public partial class ADVCmds
{
    /// <summary>The voice of the last text that had one; the next one ends it.</summary>
    public static string? seidDialog;

    public Label? labelTextArea, labelNameArea;

    /// <summary>Group 1 shows the window, group 2 hides it.</summary>
    public TweenCtrl? textWinTwCtrl;

    /// <summary>Seconds that lips move for each character of a page.</summary>
    public float lipTimePC = .3f;

    /// <summary>The last speaker's name: a question without one of its own is theirs.</summary>
    [NotAuthored] public string name_str0 = "";

    /// <summary>The speaker, if they stand on the stage.</summary>
    [NotAuthored] public SceneObject? talkGO;

    public readonly ADVTextFunc textFuncWin = new();
    public readonly ADVTextWin textDispWin = new();

    /// <summary>Every page that the player was given time to read.</summary>
    public readonly List<List<ADVTextFunc.LineData>> backLog = [];

    /// <summary>A text as one line, an array as several, in which what is no text is an empty one; null for anything else.</summary>
    public static List<string>? LinesOf(Json? value) => value?.Kind switch
    {
        JsonKind.Text => [value.Text],
        JsonKind.Array => [.. value.Items.Select(item => item.Text)],
        _ => null,
    };

    /// <summary>Plays a text's voice in place of the one before; false if the text has none.</summary>
    public static bool Speak(string? voicefn)
    {
        if (string.IsNullOrEmpty(voicefn))
            return false;
        VOXEMan.Stop(seidDialog);
        seidDialog = VOXEMan.PlayStreamDirect(voicefn, VOXEMan.soundType.ETC);
        return true;
    }

    public bool CmdFunc_DispTextWin() => PlayWindow(Shown, textWinTwCtrl);

    public bool CmdFunc_UndispTextWin() => PlayWindow(Hidden, textWinTwCtrl);

    public bool CmdFunc_Text() => Text(Args.Text("icon"));

    /// <summary>The first page, without waiting: it stays until the page says something else.</summary>
    public bool CmdFunc_Text2() => Text2(Args.Text("icon"));

    public bool CmdFunc_ClearText()
    {
        StopLips();
        ShowName("");
        textDispWin.Clear();
        return true;
    }

    /// <param name="icon">The speaker's id; null for somebody unknown.</param>
    protected bool Text(string? icon)
    {
        if (!labelTextArea)
            return true;
        if (!BeginText(icon))
            return Refuse();
        bool isTapped = false;
        TurnPage();
        return WaitUntil(() => isTapped && !TurnPage(), then: EndText, cancelled: EndText);

        bool TurnPage()
        {
            if (!ShowPage())
                return false;
            backLog.Add(textFuncWin.lineLst);
            MoveLips();
            isTapped = false;
            ClickFunc(() => isTapped = true);
            return true;
        }
    }

    protected bool Text2(string? icon)
    {
        if (!labelTextArea)
            return true;
        if (!BeginText(icon))
            return Refuse();
        ShowPage();
        MoveLips();
        return true;
    }

    void RegisterText()
    {
        Keyword("dispTextWin", CmdFunc_DispTextWin);
        Keyword("undispTextWin", CmdFunc_UndispTextWin);
        Keyword("text", CmdFunc_Text);
        Keyword("text2", CmdFunc_Text2);
        Keyword("clearText", CmdFunc_ClearText);
        RegisterGuide();
        RegisterScreen();
    }

    void SetUpText() => textFuncWin.Bind(textDispWin.area = labelTextArea);

    static void ForgetText() => seidDialog = null;

    /// <summary>The name that a command shows. Over a choice it is <see cref="Asker"/>, for whom "icon" counts first.</summary>
    static string NameOf(string? icon) => Args.Text("nameStr") ?? ParamWatcher.GetShortName(icon);

    /// <summary>Takes speaker, text and voice from the command; false if it has no text.</summary>
    bool BeginText(string? icon)
    {
        StopLips();
        talkGO = Staged(icon);
        ShowName(name_str0 = NameOf(icon));
        if (LinesOf(jsonCmd["str"]) is not { } lines)
            return false;
        textFuncWin.SetText(lines);
        if (Speak(textFuncWin.voicefn))
            SEIDEntry(textFuncWin.voicefn!, seidDialog);
        return true;
    }

    /// <summary>False when the text has no page left.</summary>
    protected bool ShowPage()
    {
        bool hasPage = textFuncWin.TextOut(force1Line: false, infiniteLine: false);
        textDispWin.CreateUILabels(textFuncWin.lineLst);
        return hasPage;
    }

    void EndText()
    {
        if (nextBtn)
            nextBtn.Off();
        textFuncWin.Init();
        CmdFunc_ClearText();
    }

    protected void ShowName(string name)
    {
        if (labelNameArea)
            labelNameArea.Text = name;
    }

    protected void MoveLips()
    {
        if (talkGO)
            talkGO.Send("FacialMouth", textFuncWin.CountChar() * lipTimePC);
    }

    protected void StopLips()
    {
        if (talkGO)
            talkGO.Send("FacialMouthStop");
        talkGO = null;
    }
}
