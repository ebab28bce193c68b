using static GlassTide.Character_CardDetail.CardDetailMode;

namespace GlassTide;

public partial class Character_CardDetail
{
    const string CardList = Character_CardSelect.Scene, PowerUp = CharacterCardPowUpGUI.ObjectName, Gacha = nameof(GachaTopGUI);

    /// <summary>The object of the party list that hears of closings.</summary>
    public const string PartyList = "Mission_SupportSelectSub";

    /// <summary>The modes that are missing here tell nobody, and destroy the overlay.</summary>
    static readonly Dictionary<CardDetailMode, Exits> ExitsByMode = new()
    {
        [CM_COLLECTION] = new(CardList, CardList, Stays: true),
        [CM_BASE] = new(Gacha, Gacha, Stays: false),
        [CM_LVUP] = new(PowerUp, PowerUp, Stays: true),
        [CM_CARDSELECT] = new(CardList, CardList, Stays: true),
        [CM_SUPPORTSELECT] = new(PartyList, PartyList, Stays: false),
        [CM_DECKEDIT] = new(PartyList, PartyList, Stays: true),
        [CM_DEPOTOUT] = new(CardList, CardList, Stays: true),
        [CM_SUB_BASE] = new(Gacha, Gacha, Stays: false),
        [CM_SUB_LVUP] = new(PowerUp, PowerUp, Stays: true),
        [CM_SUB_CARDSELECT] = new(CardList, CardList, Stays: true),
        [CM_SUB_CARDSELECT2] = new(Sub_Member.Scene, Sub_Member.Scene, Stays: true),
        [CM_SUB_CARDSELECT3] = new(null, PartyList, Stays: false),
        [CM_SUB_COLLECTION] = new(CardList, CardList, Stays: true),
    };

    /// <summary>The names of the objects that hear of a return and of a jump by the shortcut menu.</summary>
    /// <param name="Stays">The overlay outlives the return; the receiver hides it.</param>
    readonly record struct Exits(string? OnReturn, string? OnShortcut, bool Stays);

    static Exits CurrentExits => ExitsByMode.GetValueOrDefault(s_CardDetailMode);

    static bool IsPowerUpResult => s_CardDetailMode is CM_LVUP or CM_SUB_LVUP;

    /// <summary>The card is not one that the player could grow from here: its trait shows neither relics nor used counts.</summary>
    static bool IsForeignCard => s_CardDetailMode is CM_COLLECTION or CM_BASE or CM_SUPPORTSELECT;

    /// <summary>The index in <see cref="m_objs"/> of the current mode's view.</summary>
    public static int CardDetailModeGUINo() => s_CardDetailMode is >= CM_SUB_BASE and <= CM_SUB_COLLECTION and not CM_SUB_DEPOTOUT ? SubView : MainView;

    /// <summary>Whether the button for the sub cards works in the current mode.</summary>
    public static bool CardDetailSubMenberMode() => s_CardDetailMode is CM_CARDSELECT or CM_SUPPORTSELECT or CM_DECKEDIT;
}
