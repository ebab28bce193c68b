namespace GlassTide;

/// <summary>One label that the guide writes in. It shows one page: a line too many opens the next text, so texts have to fit.</summary>
public class WinText : Component
{
    public Label? labelTextArea;
    public Colour textCol = Colour.White;

    /// <summary>Where the last text leads; null if it has no link.</summary>
    [NotAuthored] public string? linkstr;

    readonly ADVTextFunc textFuncWin = new();
    readonly ADVTextWin textDispWin = new();

    public void Set(string str) => Set([str]);

    /// <param name="fl">Lines that are too wide are squeezed instead of broken.</param>
    public void Set(List<string> lst, bool fl = true)
    {
        if (!labelTextArea)
            return;
        Clear();
        textFuncWin.Bind(textDispWin.area = labelTextArea);
        textFuncWin.textCol = textCol;
        textFuncWin.SetText(lst);
        textFuncWin.TextOut(fl, false);
        ADVCmds.Speak(textFuncWin.voicefn);
        linkstr = textFuncWin.linkstr;
        textDispWin.CreateUILabelsShrink(textFuncWin.lineLst);
    }

    public void Clear()
    {
        if (labelTextArea)
            textDispWin.Clear();
    }
}
