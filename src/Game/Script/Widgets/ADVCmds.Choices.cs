namespace GlassTide;

// Questions: answered from a list ("sel") or by buttons ("sel2"), with an "A" in looks that the page has loaded.
public partial class ADVCmds
{
    /// <summary>Unless the scene gives them a target, they report to <see cref="CBSelect"/>.</summary>
    public ADVSelCtrl? scrSelCtrl, scrSelCtrlA;

    public ADVSel2Ctrl? sel2Ctrl;

    /// <summary>The last choice, counted from 0; <see cref="ChoiceCtrl.Return"/> for the return button.</summary>
    [NotAuthored] public int select;

    bool isAsking;

    public bool CmdFunc_Sel() => AskFromList(scrSelCtrl, (list, answers) =>
    {
        list.Set(answers);
        return true;
    });

    public bool CmdFunc_SelA() => AskFromList(scrSelCtrlA, (list, answers) =>
        list.SetA(answers, dicLdAS, Args.Text("selectasset"), Args.Text("returnasset"), jsonCmd["extparams"]));

    public bool CmdFunc_Sel2() => Sel2(Asker(Args.Text));

    public bool CmdFunc_Sel2A() => Sel2A(Asker(Args.Text));

    /// <summary>The player has chosen. It counts only while a command waits for that: later it would ride on another one's answer.</summary>
    [Message]
    public void CBSelect(int no)
    {
        if (!isAsking)
            return;
        CloseQuestion();
        Reply("select", select = no);
    }

    /// <summary>For controllers whose scene has answer buttons: adds "sel2" and "sel2A".</summary>
    /// <param name="takesOddNames">Their names are read by <see cref="CmdArgs.TextOrBlank"/>.</param>
    /// <param name="before">Runs first in both, also when the command is refused.</param>
    protected void RegisterSel2(bool takesOddNames = false, Action? before = null)
    {
        Add("sel2", Sel2);
        Add("sel2A", Sel2A);

        void Add(string keyword, Func<string, bool> ask) => Keyword(keyword, () =>
        {
            before?.Invoke();
            return ask(Asker(takesOddNames ? Args.TextOrBlank : Args.Text));
        });
    }

    void RegisterChoices()
    {
        Keyword("sel", CmdFunc_Sel);
        Keyword("selA", CmdFunc_SelA);
    }

    static bool HasBadQuestion => jsonCmd.Has("question") && LinesOf(jsonCmd["question"]) == null;

    /// <summary>The name over a question: without one of its own, that of the last speaker.</summary>
    string Asker(Func<string, string?> argument) =>
        argument("icon") is { } icon ? ParamWatcher.GetShortName(icon) : argument("nameStr") ?? name_str0;

    bool Sel2(string asker) => AskByButtons(asker, (buttons, answer) => buttons.Set(answer, jsonCmd["trans"], CBSelect));

    bool Sel2A(string asker) => AskByButtons(asker, (buttons, answer) =>
        buttons.SetA(answer, jsonCmd["trans"], dicLdAS, Args.Text("selectasset"), Args.Text("returnasset"), CBSelect));

    bool AskFromList(ADVSelCtrl? list, Func<ADVSelCtrl, string[], bool> build)
    {
        if (!list)
            return true;
        if (LinesOf(jsonCmd["answer"]) is not { } answers || HasBadQuestion || !build(list, [.. answers]))
            return Refuse();
        if (!list.HasChoices)
        {
            list.Reset();
            return Refuse();
        }
        if (!list.target)
            (list.target, list.functionName) = (Owner, nameof(CBSelect));
        ShowQuestion(Asker(Args.Text));
        return WaitForChoice();
    }

    bool AskByButtons(string asker, Func<ADVSel2Ctrl, Json, bool> build)
    {
        if (!sel2Ctrl)
            return true;
        if (jsonCmd["answer"] is not { } answer)
            return RefuseWith("'answer' is not exist");
        if (HasBadQuestion)
            return Refuse();
        ShowQuestion(asker);
        if (build(sel2Ctrl, answer))
            return WaitForChoice();
        Log.Info($"{ADVCore.PageName}: Set Answer failed");
        return true;
    }

    void ShowQuestion(string asker)
    {
        if (!labelTextArea || LinesOf(jsonCmd["question"]) is not { } question)
            return;
        textFuncWin.SetText(question);
        ShowPage();
        backLog.Add(textFuncWin.lineLst);
        ShowName(asker);
    }

    bool WaitForChoice()
    {
        isAsking = true;
        return WaitUntil(() => !isAsking, then: () => ShowName(""), cancelled: () =>
        {
            CloseQuestion();
            ShowName("");
        });
    }

    void CloseQuestion()
    {
        isAsking = false;
        if (scrSelCtrl)
            scrSelCtrl.Reset();
        if (scrSelCtrlA)
            scrSelCtrlA.Reset();
        if (sel2Ctrl)
            sel2Ctrl.Close();
        textFuncWin.Init();
        textDispWin.Clear();
    }
}
