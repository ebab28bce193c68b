/*
 * Turns a copied banner template into a working entry of the gacha list. FindParts looks up the
 * parts and sorts the buttons into information, sheet and draw buttons. Bind then reads the public
 * fields, which have to be filled by that time, wires the clicks to the screen and sets labels,
 * highlights and boxes from its gacha data; it can run again when that data changes. Object names
 * are the key between buttons, records and highlights, which is why Bind first takes back the
 * names given for the tutorial. Apart from this, OnUpdate leads the fever display through its
 * steps.
 */
namespace GlassTide;

/// <summary>
/// A banner of the gacha list. The screen adds it to a copy of the banner's template, whose parts it finds by their names;
/// all of them are optional. The template "gacha/banner" has them.
/// </summary>
public class GachaBanner : Component
{
    /// <summary>The name of the information button, and the address of a banner without a page.</summary>
    public const string InfoButton = "button_info";

    public const string SheetButton = "button_sheet", Effect = "base_fx";

    const string SingleButton = "button1", MultiButton = "button2";

    /// <summary>The names by which the tutorial's script finds the draw buttons.</summary>
    static readonly (string Usual, string InTutorial)[] DrawButtonNames = [(SingleButton, "TutorialGacha1"), (MultiButton, "TutorialGachaN")];

    [NotAuthored] public string m_assetName = "", m_type = "", m_infoUrl = InfoButton;
    [NotAuthored] public int m_order;
    [NotAuthored] public Button[] m_buttons = [];

    /// <summary>Set while the list is built, until the new list names the banner.</summary>
    [NotAuthored] public bool m_destroy;

    [NotAuthored] public SceneObject? m_buttonsRoot, m_goFever;
    [NotAuthored] public Label? m_labFeverHour, m_labFeverMinutes;
    /// <summary>
    /// Compared with Clock.LocalNow, so it is local time. It has to be set before the step goes to
    /// Start: with the default date the display would be gone two updates after it appeared.
    /// </summary>
    [NotAuthored] public DateTime m_feverLimit;
    [NotAuthored] public FeverStep m_feverStep;

    /// <summary>The gacha whose stamp sheet the banner shows; empty without one.</summary>
    [NotAuthored] public string m_sheetMstGachaID = "";

    /// <summary>The sheet on display, and the next one while a change is under way.</summary>
    [NotAuthored] public SceneObject? m_sheetObject, m_sheetChangeObject;

    /// <summary>
    /// Filled by FindParts under the template's names, "button1" and "button2", and not rekeyed
    /// afterwards: a highlight is still found by these while its button bears the tutorial's name.
    /// </summary>
    readonly Dictionary<string, SceneObject> m_buttonHighlightDic = [];
    SceneObject? m_newIcon, m_extraPointRoot, m_stepRoot, m_stepViewstrRoot;
    Label? m_extraPointLabel, m_stepLabel, m_stepViewstrLabel;
    BtnElem[] m_buttonelems = [];

    /// <summary>The draw buttons. The other two are kept apart, because their names change: to the page's address and to the sheet's gacha.</summary>
    ButtonCB[] m_buttonmsgs = [];
    ButtonCB? m_infoButton, sheetButton;

    /// <summary>
    /// Start is the request to show, and comes from outside this class; OnUpdate takes at most one
    /// step per call, through Disp and OutWait back to NoAct.
    /// </summary>
    public enum FeverStep { NoAct, Start, Disp, OutWait }

    /// <summary>Says which gacha the button of that name draws.</summary>
    public class Button
    {
        /// <summary>
        /// The button name has to equal the name of the button's object, such as "button2": a draw
        /// button that no record names is switched off by Bind.
        /// </summary>
        public string m_gachaId = "", m_buttonName = "";
        public GachaTopGUI.Gacha? m_gd;
        public GachaButton? m_gb;
    }

    public void ShowNewIcon(bool flg) => m_newIcon?.Active = flg;

    public void ShowExtraPoint(bool flg) => m_extraPointRoot?.Active = flg;

    public void ShowStepCount(bool flg) => m_stepRoot?.Active = flg;

    public void ShowStepViewstr(bool flg) => m_stepViewstrRoot?.Active = flg;

    public void SetExtraPoint(int n) => m_extraPointLabel?.Text = Texts.Fill("{0}", n);

    public void SetStepCount(int n) => m_stepLabel?.Text = Texts.Fill("{0}", n);

    public void SetStepViewstr(string str) => m_stepViewstrLabel?.Text = str;

    /// <summary>
    /// Goes by the present name of the element's object and takes the first match; an unknown name
    /// does nothing.
    /// </summary>
    public void SetButtonElemActive(string buttonName, bool flg) => Array.Find(m_buttonelems, elem => elem.Owner.Name == buttonName)?.SetActive(flg);

    public void SetButtonHighlightActive(string buttonName, bool flg) => m_buttonHighlightDic.GetValueOrDefault(buttonName)?.Active = flg;

    /// <summary>Call it once, on a fresh copy of the template.</summary>
    public void FindParts()
    {
        m_buttonsRoot = Owner.Child("buttons");
        m_newIcon = Owner.Child("buttons/new");
        m_extraPointRoot = Owner.Child("pointbase");
        m_extraPointLabel = LabelAt("pointbase/Label_point");
        m_stepRoot = Owner.Child("stepbase");
        m_stepLabel = LabelAt("stepbase/Label_step");
        m_stepViewstrRoot = Owner.Child("infobase");
        m_stepViewstrLabel = LabelAt("infobase/Label_info");
        m_goFever = Owner.Child("fever_root");
        m_labFeverHour = LabelAt("fever_root/Label_Fever_Hour");
        m_labFeverMinutes = LabelAt("fever_root/Label_Fever_Minutes");
        // Stays hidden until OnUpdate meets FeverStep.Start, even if the template has it switched
        // on.
        m_goFever?.Active = false;

        // This has to come before the first Bind, which renames the information and sheet buttons:
        // a later search would miss them and count them among the draw buttons. Inactive objects
        // are included, or a button hidden in the template would never be bound.
        var bindings = Owner.GetAllBelow<ButtonCB>(inactiveToo: true);
        m_infoButton = bindings.Find(binding => binding.Owner.Name == InfoButton);
        sheetButton = bindings.Find(binding => binding.Owner.Name == SheetButton);
        m_buttonmsgs = [.. bindings.Where(binding => binding != m_infoButton && binding != sheetButton)];
        m_buttonelems = [.. Owner.GetAllBelow<BtnElem>(inactiveToo: true)];
        foreach (var button in m_buttonmsgs.Select(binding => binding.Owner))
            if (button.Name is SingleButton or MultiButton && button.Child(GachaButton.Highlight) is { } highlight)
                m_buttonHighlightDic[button.Name] = highlight;
        sheetButton?.Owner.Add<GachaButton>().m_parent = this;
    }

    /// <summary>Points the buttons at the screen, and shows what the screen's list says about their gachas.</summary>
    public void Bind(GachaTopGUI screen)
    {
        if (m_infoButton)
        {
            Point(m_infoButton, screen, nameof(screen.OnClickItemInfo));
            m_infoButton.Owner.Name = m_infoUrl;
            // Without a page only the button component is switched off; the object itself stays as
            // it is.
            m_infoButton.Get<Engine.Button>()?.Enabled = m_infoUrl != InfoButton;
        }
        if (sheetButton)
        {
            Point(sheetButton, screen, nameof(screen.OnClickItemDispSheet));
            sheetButton.Owner.Name = m_sheetMstGachaID;
        }
        // The usual names must be back before the draw buttons are bound: records are looked up by
        // them, and the multiple draw is told by its '2', which "TutorialGachaN" lacks. Where no
        // tutorial name is in use, nothing changes.
        foreach (var (usual, inTutorial) in DrawButtonNames)
            RenameDrawButton(inTutorial, usual);
        foreach (var binding in m_buttonmsgs)
            BindDrawButton(binding, screen);
        // A banner without draw buttons passes an empty list, which hides all the boxes. Ids the
        // screen has no data for drop out.
        ShowBoxes(m_buttonmsgs.Length == 0 ? [] : [.. m_buttons.Select(button => screen.FindGachaData(button.m_gachaId)).OfType<GachaTopGUI.Gacha>()]);
    }

    /// <summary>Holds until the next <see cref="Bind"/>.</summary>
    public void NameButtonsForTutorial()
    {
        foreach (var (usual, inTutorial) in DrawButtonNames)
            RenameDrawButton(usual, inTutorial);
    }

    protected override void OnUpdate()
    {
        if (!m_goFever)
            return;
        switch (m_feverStep)
        {
            case FeverStep.Start:
                m_goFever.Active = true;
                m_feverStep = FeverStep.Disp;
                break;
            // With a limit of 18:00:00, an update at exactly that time changes nothing, the first
            // one later sets OutWait, and the one after that hides the display and clears the
            // fever marks.
            case FeverStep.Disp when Clock.LocalNow > m_feverLimit:
                m_feverStep = FeverStep.OutWait;
                break;
            case FeverStep.OutWait:
                m_goFever.Active = false;
                foreach (var button in m_buttons)
                    button.m_gd?.m_isFever = false;
                m_feverStep = FeverStep.NoAct;
                break;
        }
    }

    static void Point(ButtonCB binding, GachaTopGUI screen, string message)
    {
        binding.sendGO = screen.Owner;
        binding.func = message;
    }

    static bool IsEventItem(string item) => item is not ("jewel" or "support_point") && !ItemInfo.IsGachaTicket(item);

    Label? LabelAt(string path) => Owner.Child(path)?.Get<Label>();

    void RenameDrawButton(string from, string to) => Array.Find(m_buttonmsgs, binding => binding.Owner.Name == from)?.Owner.Name = to;

    void BindDrawButton(ButtonCB binding, GachaTopGUI screen)
    {
        const int SupportDraws = 10;
        string name = binding.Owner.Name;
        // Of several records with the same button name, the last one counts.
        if (m_buttons.LastOrDefault(button => button.m_buttonName == name) is not { } record)
        {
            SwitchOff(name);
            return;
        }
        bool isMulti = name.Contains('2');
        var gacha = screen.FindGachaData(record.m_gachaId);
        // Written into the record itself, so the placeholder outlasts this call; the GachaButton
        // below receives it too.
        if (record.m_gachaId == "")
            record.m_gachaId = isMulti ? "NONE2" : "NONE1";
        Point(binding, screen, isMulti ? nameof(screen.OnClickItemGacha2) : nameof(screen.OnClickItemGacha1));

        // An earlier Bind may have added the component already; taking it up again keeps a second
        // one off the same object.
        var button = binding.Get<GachaButton>() ?? GachaButton.AddTo(binding.Owner, isMulti ? "Label_gacha10" : "Label_gacha1");
        record.m_gb = button;
        button.m_gachaId = record.m_gachaId;
        button.m_parent = this;
        button.SetLabelText(gacha?.m_buttonText ?? "", false);
        button.ShowHighlight(gacha is { IsDiscounted: true });
        if (gacha == null)
            SwitchOff(name);
        else if (gacha.m_requireItemId == "support_point")
            button.SetCountSprite(SupportDraws);
    }

    void SwitchOff(string buttonName)
    {
        SetButtonElemActive(buttonName, false);
        SetButtonHighlightActive(buttonName, false);
    }

    void ShowBoxes(List<GachaTopGUI.Gacha> gachas)
    {
        // The last gacha that costs an event item decides which count is shown. The result is null
        // if there is none, and the checks below also hide the box for an empty name.
        string? item = gachas.Select(gacha => gacha.m_requireItemId).LastOrDefault(IsEventItem);
        ShowExtraPoint(!string.IsNullOrEmpty(item));
        if (!string.IsNullOrEmpty(item))
            SetExtraPoint(GachaTopGUI.GetItemCount(item));

        var step = gachas.Select(gacha => gacha.m_step?.m_curStep).LastOrDefault(step => step != null);
        // Step 0 is shown, a negative one hides the count. The words depend on their own text
        // only, so a step of -1 with words shows just the words.
        ShowStepCount(step is { m_step: >= 0 });
        ShowStepViewstr(step is { m_viewstr: not "" });
        // The labels keep their former text, but the boxes around them are hidden by now.
        if (step == null)
            return;
        SetStepCount(step.m_step);
        SetStepViewstr(step.m_viewstr);
    }
}
