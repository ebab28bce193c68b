namespace GlassTide.Tests;

/// <summary>A hint that leads a monkey from home to scenes that curiosity alone finds only after hours.</summary>
/// <param name="Goal">The scene at which the errand ends.</param>
/// <param name="Way">
/// Names to tap: of those on the screen the least tapped, then the last. "#duel" is the banner of that event,
/// "#999998" that of the first chapter, "#q1_1" a quest.
/// </param>
sealed record Errand(string Goal, string Way)
{
    const string Sortie = "000/texture_chara button_next button_go";

    public static readonly Errand[] All =
    [
        new(BtlNextSc.Scene, $"button_event tab_events #t1 999898 {Sortie}"),
        new(Mission_QuestSelect2.Scene, "button_duty tab_chapters #999998"),
        new("BattleResult", $"button_duty tab_chapters #999998 #q1_1 {Sortie}"),
        new("Pvp_EnemySelect", "button_event tab_events #duel 100000000004"),
        new("DeepDungeon_Top", "button_event tab_events #evid_explore1"),
        new("ex_recapture", "button_event tab_events #a1"),
        new("CommuEventResult", "button_event tab_events #c1 Status2a/Host Options/button_commu"),
        new("EvPComuKicker", $"button_duty tab_chapters #999998 #q1_1 {Sortie} tab_storyview #story_q1_1"),
        new("CommuEventSelect", "button_event tab_events #c1 Status2a/Host Options/button_commu"),
        new("InputComment", "button_event tab_events #topic Partner Options/button_commu"),
        new("GachaTop3", "button_gacha"),
        new("PresentBox", "button_present"),
        new("ShopTop", "button_shop"),
        new("FriendSearch", "button_friend button_search"),
        new("FriendData", "button_menu button_playerinformation"),
        new("Card_Collection", "button_menu button_cardcollection"),
        new("Character_DepotEdit", "button_menu button_depot button_store"),
        new("CharacterCardPowUp", "button_deck button_powerup"),
        new("CharacterCardSale", "button_deck button_sale"),
        new("CardFilter2", "button_deck button_sale button_filter"),
        new("CardSort", "button_deck button_sale button_sort"),
        new("Character_CADEdit", "button_deck button_boosters Grid/001"),
        new("Sub_CardPowUp", "button_deck tab_sub button_subpowerup"),
        new("Sub_CardSale", "button_deck tab_sub button_subexchange"),
        new("Sub_Member", "button_deck tab_sub button_subcards m_empty button_ok"),
        new("Character_TopDumy", "button_gacha shortcut_tab 015"),
    ];

    /// <summary>Through the battle of an event; for long evenings.</summary>
    public static Errand Battle(string eventId) =>
        new(BtlNextSc.Scene, $"button_event tab_events #{eventId} 100000000004 999898 item_button Slot1/area button_exec {Sortie}");
}
