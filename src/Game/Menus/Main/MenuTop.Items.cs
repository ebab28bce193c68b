/*
 * Ties the names of the menu's buttons to what they do. OnPressItem checks CanAct and hands a
 * pressed button's name to OnPressItemAction, and SetUp hands over a preselected name once the
 * menu is ready. The table's action then shows a dialog through m_displayDialog, asks a question,
 * opens the browser or goes to another screen. Several of those screens learn what to show from
 * static fields, which are set before their scene is loaded. While a page loads or a save runs,
 * isBusy keeps CanAct false.
 */
using System.Collections;
using static GlassTide.Card_Collection.CardCollectionMode;
using static GlassTide.Ranking.RankingMode;
using static GlassTide.Webbase.WebDisplayMode;

namespace GlassTide;

// What each button of the main menu does, and which of them are offered.
public partial class MenuTop
{
    /// <summary>
    /// Stands in for the date in the question about saving when the player data has no "save_date".
    /// </summary>
    const string NeverSaved = "- - -";

    /// <summary>
    /// A key has to equal the name of the button's object, because OnPressItem passes go.Name; a
    /// button without an entry does nothing when pressed. Go by the action, not the name:
    /// button_twitter opens the level panel and button_every asks about recording. The table is
    /// static, so an action gets the menu as its argument.
    /// </summary>
    static readonly Dictionary<string, Action<MenuTop>> Items = new()
    {
        ["button_mypage"] = menu => menu.Leave(() => menu.StartTask(EditHomeDeck())),
        ["button_depot"] = menu => menu.Leave(() => Loader.GoCharacterDepot_Top(Scene)),
        ["button_cardcollection"] = menu => menu.OpenCollection(CCM_PERSONA_COLLECTION),
        ["button_presentitem"] = menu => menu.OpenCollection(CCM_SUBPERSONA_COLLECTION),
        ["button_playerrank"] = menu => menu.OpenOwnProfile(),
        ["button_notice"] = menu => menu.OpenPage(MENUINFO),
        ["button_playerinformation"] = menu => menu.Show(menu.m_playerinformation),
        ["button_stoneinformation"] = menu => menu.Show(menu.m_stoneinformatiocn),
        ["button_ranking"] = menu => menu.OpenRanking(RM_RANKING),
        ["button_changename"] = menu => menu.Show(menu.m_changename),
        ["button_changephone"] = menu => menu.Show(menu.m_changephone),
        ["button_help"] = menu => menu.OpenPage(MENUHELP),
        ["button_policy"] = menu => menu.OpenPage(MENUPOLICY),
        ["button_credit"] = menu => menu.OpenPage(MENUCREGIT),
        ["button_inquiry"] = menu => menu.Browse(NetworkConfig.ORVAInquiryURL),
        ["button_input"] = menu => menu.Show(menu.m_inputcode),
        ["button_version"] = menu => menu.Show(menu.m_version),
        ["button_option"] = menu => menu.OpenPage(MENUOPTION),
        ["button_option2"] = menu => menu.OpenPage(MENUOPTION2),
        ["button_autojoin"] = menu => menu.OpenPage(MENUAUTOJION),
        ["button_storage"] = menu => menu.AskToSave(),
        ["button_twitter"] = menu => menu.m_battle_debug.Open(),
        ["button_reward"] = menu => menu.OpenRanking(RM_ACHIEVEMENT),
        ["button_every"] = _ => AskAboutRecording(),
    };

    [Required] public window_playerinformation m_playerinformation = null!;
    [Required] public window_stoneinformatiocn m_stoneinformatiocn = null!;
    [Required] public window_changename m_changename = null!;
    [Required] public window_changephone m_changephone = null!;
    [Required] public window_inputcode m_inputcode = null!;
    [Required] public window_versioninfo m_version = null!;
    /// <summary>
    /// Not a MenuDialog, so it opens itself and never occupies m_displayDialog. OnClickReturn
    /// therefore checks whether it is active and closes it before it would leave the menu.
    /// </summary>
    [Required] public window_battle_debug_menu m_battle_debug = null!;

    /// <summary>What its buttons can be called.</summary>
    public static IEnumerable<string> ItemNames => Items.Keys;

    /// <summary>Does what the button of that name does, offered or not. An unknown name does nothing.</summary>
    public void OnPressItemAction(string? name) => Items.GetValueOrDefault(name ?? "")?.Invoke(this);

    /// <summary>The menu has no button for it: the title has.</summary>
    public static void AskToClearCache() => BootLoader2.AskToClearCache();

    /// <summary>What needs an outside address or a phone has a button only where there is one.</summary>
    static bool IsOffered(string button) => button switch
    {
        "button_input" => !NetworkConfig.InReview,
        "button_changephone" => NetworkConfig.ORVAHost != "",
        "button_inquiry" => Settings.GetString("ORVAINQUIRY") != "",
        _ => true,
    };

    /// <summary>Without a fade. No other button may open something beside the page.</summary>
    void OpenPage(Webbase.WebDisplayMode page)
    {
        // Stays true, because the page takes the menu's place and nothing is left to unblock.
        isBusy = true;
        Webbase.displayMode = page;
        Scenes.Load(Webbase.Scene);
    }

    /// <summary>The deck editor counts on a hidden card list.</summary>
    static IEnumerator EditHomeDeck()
    {
        // Waits until the list is loaded; the editor's scene must not be loaded before that.
        yield return Character_CardSelect.LoadHidden(Character_CardSelect.ListMode.LM_HOMERESET);
        Mission_SupportSelect2.s_ListMode = Mission_SupportSelect2.ListMode.LM_HOME_DECK_FIRST;
        Scenes.Load(Mission_SupportSelect2.Scene);
    }

    static void AskAboutRecording()
    {
        // The numbers by which the dialog reports its buttons. Any other answer leaves the setting
        // as it is.
        const int Off = 1, On = 2;
        if (!ReplayVideo.IsSupported())
        {
            MsgDlg.Open("replaysetting_nosupport", null, bgOpen: true);
            return;
        }
        var question = MsgDlg.Find("replaysetting_onoff")!;
        // Fills the current state into the message, so the player sees what a choice would change.
        question.m_message = Texts.Fill(question.m_message, ReplayVideo.IsEnabled() ? "ON" : "OFF");
        MsgDlg.Open(question, button =>
        {
            if (button is Off or On)
                ReplayVideo.SetEnable(button == On);
        }, bgOpen: true);
    }

    void Show(MenuDialog dialog)
    {
        // Comes first, since the dialog reports its closing to this object, whose
        // OnClickCloseDialg hides it; with no target the dialog's Close does nothing. The dialog
        // is shown before init, which may start a task on it.
        dialog.EventTerget = Owner;
        m_displayDialog.Show(dialog.Owner);
        dialog.init();
    }

    void OpenCollection(Card_Collection.CardCollectionMode book)
    {
        // Both collection buttons lead to the same scene, and only this static field tells the two
        // books apart.
        Card_Collection.s_CardCollectionMode = book;
        LeaveFor(Card_Collection.Scene);
    }

    void OpenOwnProfile()
    {
        FriendData.s_DialogMode = FriendData.DialogMode.DM_USERRANK;
        LeaveFor(FriendData.Scene);
    }

    void OpenRanking(Ranking.RankingMode list)
    {
        // Static fields outlive a scene, so all three are set on every call and nothing remains
        // from an earlier visit.
        Ranking.s_RankingMode = list;
        Ranking.s_RankingID = "";
        Ranking.s_RankingFrom = Scene;
        LeaveFor(Ranking.Scene);
    }

    void AskToSave()
    {
        var question = MsgDlg.Find("data_save_dialog")!;
        // The date comes from the player data that ParamWatcher holds and is put into the message
        // before the dialog opens.
        question.m_message = Texts.Fill(question.m_message, JsonUtil.GetString(Json.Parse(ParamWatcher.GetPlayerData()), "save_date", NeverSaved));
        MsgDlg.Open(question, button =>
        {
            // Only button 1 starts the save; any other answer just ends the question.
            if (button == 1)
                StartTask(Save());
        }, bgOpen: true);
    }

    IEnumerator Save()
    {
        // Keeps CanAct false until the request ends, so the player can neither press another item
        // nor go back meanwhile.
        isBusy = true;
        yield return Service.player_data_save(isIcon: true);
        isBusy = false;
    }
}
