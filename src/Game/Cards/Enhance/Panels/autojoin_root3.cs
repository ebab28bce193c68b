using static GlassTide.autojoinbutton;

namespace GlassTide;

#pragma warning disable CS8981 // scene files know the button by this name, all in small letters

/// <summary>
/// The page that says what happens to cards of each rarity as soon as they are won. The template is cards/auto_composition; whoever
/// shows it sends <see cref="s_states"/> with <see cref="EndPoints.gamesetting(int[])"/> when the player leaves.
/// </summary>
public class autojoin_root3 : Component
{
    const int HighestRarity = 8, NotOffered = -1;

    /// <summary>First the setting of the point exchange, then one for each rarity, or -1. Null until the server has sent any.</summary>
    public static int[]? s_states;

    [Required] public ButtonObjects[] m_autojoinbuttonsarray = [];
    [Required] public ScrollView m_ListView = null!;
    [Required] public Grid m_ListGrid = null!;

    static autojoin_root3() => World.ResetsStaticsOf(typeof(autojoin_root3));

    /// <summary>One row.</summary>
    [SceneRecord]
    public class ButtonObjects
    {
        public SceneObject rootObject = null!;
        public ButtonRarity rarity = ButtonRarity.AJBR_NONE;

        public List<autojoinbutton> buttonObjects => rootObject.GetAllBelow<autojoinbutton>(inactiveToo: true);

        /// <summary>Its place in <see cref="s_states"/>.</summary>
        public int Index => rarity == ButtonRarity.AJBR_EXP ? 0 : (int)rarity + 1;
    }

    /// <param name="s">The reply of the login check. One without "game_setting" changes nothing.</param>
    public static void SetState(string s)
    {
        var setting = Json.Parse(s)?.GetObject("game_setting");
        if (setting?.GetArray("auto_composite_rarity") is { } rows)
        {
            // A reply must not decide how large an array is made.
            var offered = rows.Items.Where(row => row.GetNumber("rarity") is >= 1 and < HighestRarity + 1).ToList();
            s_states ??= new int[offered.Select(row => (int)row.GetNumber("rarity")).DefaultIfEmpty().Max() + 1];
            Array.Fill(s_states, NotOffered);
            foreach (var row in offered.Where(row => row.GetNumber("rarity") < s_states.Length && row["setting"]?.Kind == JsonKind.Number))
                s_states[(int)row.GetNumber("rarity")] = (int)row.GetNumber("setting");
        }
        if (s_states != null && setting?["auto_point_exchange"] is { Kind: JsonKind.Number } exchange)
            s_states[0] = (int)exchange.Number;
    }

    /// <param name="go">The object of a choice button.</param>
    [Message]
    public void OnClickButton(SceneObject go)
    {
        if (go.Get<autojoinbutton>() is not { } button || Array.Find(m_autojoinbuttonsarray, row => go.IsBelow(row.rootObject)) is not { } row
            || !(row.Index < s_states?.Length))
            return;
        s_states![row.Index] = (int)button.m_type;
        ShowChoice(row);
    }

    protected override void OnStarted()
    {
        foreach (var row in m_autojoinbuttonsarray)
        {
            row.rootObject.Active = row.rarity == ButtonRarity.AJBR_EXP || StateOf(row) >= 0;
            row.buttonObjects.ForEach(button => button.m_root = Owner);
            ShowChoice(row);
        }
        m_ListGrid.PlaceNow();
        m_ListView.Reset();
    }

    static int StateOf(ButtonObjects row) => row.Index < s_states?.Length ? s_states[row.Index] : NotOffered;

    static void ShowChoice(ButtonObjects row) => row.buttonObjects.ForEach(button => button.m_check.Enabled = (int)button.m_type == StateOf(row));
}

/// <summary>One choice in a row of <see cref="autojoin_root3"/>.</summary>
public class autojoinbutton : Component
{
    [Required] public Sprite m_check = null!;
    public ButtonType m_type;

    /// <summary>Receives "OnClickButton" with this button's object.</summary>
    [NotAuthored] public SceneObject? m_root;

    public enum ButtonRarity { AJBR_EXP = -99, AJBR_NONE = -1, AJBR_1, AJBR_2, AJBR_3, AJBR_4, AJBR_5, AJBR_6, AJBR_7, AJBR_8 }

    public enum ButtonType { AJBT_NONE, AJBT_COMPOSITE, AJBT_SALE, AJBT_EXCHANGE }

    [Message] public void OnClickButton() => m_root?.Send(nameof(autojoin_root3.OnClickButton), Owner);
}

/// <summary>A row that selects one rate from 0 (off) to 5. It starts from the stored rate, and stores nothing. Only the gallery shows it.</summary>
public class autojoin_root : Component
{
    public const string RateKey = "AUTOJOINRATE";
    public const int s_defRate = 0;

    public static int s_selectRate;

    /// <summary>The check marks, by rate.</summary>
    [Required] public Sprite[] m_checks = [];

    static autojoin_root() => World.ResetsStaticsOf(typeof(autojoin_root));

    [Message] public void OnClickOFF() => Select(0);
    [Message] public void OnClick1() => Select(1);
    [Message] public void OnClick2() => Select(2);
    [Message] public void OnClick3() => Select(3);
    [Message] public void OnClick4() => Select(4);
    [Message] public void OnClick5() => Select(5);

    public void SetAllCheck(bool sw) => Array.ForEach(m_checks, check => check.Enabled = sw);

    protected override void OnEnabled() => Select(Settings.GetInt(RateKey, s_defRate));

    void Select(int rate)
    {
        s_selectRate = rate >= 0 && rate < m_checks.Length ? rate : s_defRate;
        SetAllCheck(false);
        m_checks[s_selectRate].Enabled = true;
    }
}
