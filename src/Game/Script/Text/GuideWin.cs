namespace GlassTide;

/// <summary>
/// The guide who comments on the screens. She lives as long as the program; a screen lends her a label for her words and a
/// rectangle to stand in, and banners lend her further labels, which pages address by name.
/// </summary>
public class GuideWin : Component
{
    public static GuideWin? s_inst;

    /// <summary>Who stands in the window until a page asks for somebody else; empty leaves it to the model holder.</summary>
    public string cid = "";

    public Sprite? winCharIcon;

    /// <summary>Sees <see cref="winCharIcon"/>.</summary>
    public Camera? widgetCam;

    public Label? textArea;

    [NotAuthored] public Camera? winCharCam;
    [NotAuthored] public Win3DChar winChar = null!;
    [NotAuthored] public WinText winText = null!;

    /// <summary>The banners' areas, by "label@banner".</summary>
    readonly OrderedDictionary<string, WinText> m_tintextDic = [];

    public static void SetTextArea(Label? label)
    {
        if (!s_inst)
            return;
        s_inst.textArea = s_inst.winText.labelTextArea = label;
        if (label)
            label.Text = "";
    }

    public static void SetIconParam(Sprite? sprite, Camera? cam)
    {
        if (!s_inst)
            return;
        s_inst.winChar.winCharIcon = s_inst.winCharIcon = sprite;
        s_inst.widgetCam = s_inst.winChar.uiIconCam = cam;
    }

    /// <summary>The screen takes back what it has lent.</summary>
    public static void Clear()
    {
        SetTextArea(null);
        SetIconParam(null, null);
    }

    /// <param name="act">Runs when she stands in her rectangle, or at once where there is none.</param>
    public static void SetUpChara(Action? act)
    {
        if (s_inst)
            s_inst.winChar.SetUp(act);
        else
            act?.Invoke();
    }

    public static void DestWinChara(bool sister_fl)
    {
        if (s_inst)
            s_inst.winChar.DestChara(sister_fl);
    }

    /// <summary>Of two labels with the same name on one banner the first one counts, as long as it exists.</summary>
    public static void SetTextAreaEx(Label label, WinText winTextEx, string bannername)
    {
        string key = $"{label.Owner.Name}@{bannername}";
        if (!s_inst || s_inst.m_tintextDic.GetValueOrDefault(key))
            return;
        winTextEx.labelTextArea = label;
        label.Text = "";
        s_inst.m_tintextDic[key] = winTextEx;
    }

    public static void ResetWinText()
    {
        if (s_inst)
            s_inst.m_tintextDic.Clear();
    }

    /// <summary>
    /// Without a name the main area; else the banners' areas whose label's name ends with it and whose banner's name begins
    /// with <paramref name="bannername"/>. Null for none.
    /// </summary>
    public static WinText[]? GetWinText(string? name, string? bannername)
    {
        if (!s_inst)
            return null;
        if (name == null)
            return [s_inst.winText];
        var found = s_inst.m_tintextDic.Where(area => area.Key.Contains($"{name}@") && area.Key.Contains($"@{bannername}"))
            .Select(area => area.Value).ToArray();
        return found.Length > 0 ? found : null;
    }

    public static void SetJSONText(string text) => ADVCore.SetJSONText(text);

    protected override void OnCreated()
    {
        if (s_inst)
            return;
        s_inst = this;
        winChar = Get<Win3DChar>()!;
        winText = Get<WinText>()!;
        winCharCam = winChar.winCharCam;
        winText.labelTextArea = textArea;
        SetIconParam(winCharIcon, widgetCam);
        if (cid.Length > 0 && CModelHolder.s_inst)
            CModelHolder.s_inst.guide = winChar.identity = winChar.identity with { win_cid = cid };
    }

    protected override void OnStarted() => ADVCore.CreateWebView();
}
