using System.Collections;
using static GlassTide.Character_Top;
using static GlassTide.Character_TopDumy.CharacterTopDumyMode;

namespace GlassTide;

/// <summary>
/// The unseen side door of the team menu. Entering, it loads what the menu would have loaded and opens a screen behind the menu;
/// returning, it saves and releases the team data and carries out the jump of the shortcut menu.
/// </summary>
public class Character_TopDumy : MenuScreen
{
    public const string Scene = "Character_TopDumy";

    public static CharacterTopDumyMode s_characterTopDumyMode;

    /// <summary>Where <see cref="CTD_RETURN"/> leads. While it is set, entered screens come back through here.</summary>
    public static string? s_returnSceneName;

    static Character_TopDumy() => World.ResetsStaticsOf(typeof(Character_TopDumy));

    public enum CharacterTopDumyMode
    {
        CTD_NONE, CTD_DECKEDIT, CTD_POWERUPMAIN, CTD_TOKUSEIUP, CTD_SALEMAIN, CTD_CADEDIT, CTD_DEPOTIN, CTD_DEPOTOUT, CTD_TOPSUB,
        CTD_RETURN = 10, CTD_RETURN_SC,

        /// <summary>Saves the edited sub cards before the jump.</summary>
        CTD_RETURN_SC2,
    }

    /// <summary>The card list has torn itself down.</summary>
    [Message]
    public void returnPage(SceneObject? go)
    {
        go?.Destroy();
        if (s_characterTopDumyMode == CTD_RETURN_SC2)
            TeamInfo.s_inst!.TeamInfoWithSubUpload(Depart);
        else
            Depart();
    }

    protected override void OnStarted()
    {
        GuideWin.DestWinChara(true);
        if (s_characterTopDumyMode >= CTD_RETURN)
            Leave(() => TeamMenu.CloseCardList(Owner, returnPage));
        else
            StartTask(Enter());
    }

    static void Depart()
    {
        bool jumps = s_characterTopDumyMode != CTD_RETURN;
        string scene = string.IsNullOrEmpty(s_returnSceneName) ? Character_Top.Scene : s_returnSceneName;
        TeamInfo.s_inst!.TeamInfoDelete();
        s_characterTopDumyMode = CTD_NONE;
        s_returnSceneName = null;
        if (jumps)
            ShortCutCtrl.Jump();
        else
            Scenes.Load(scene);
    }

    IEnumerator Enter()
    {
        var mode = s_characterTopDumyMode;
        bool isDepot = mode is CTD_DEPOTIN or CTD_DEPOTOUT;
        yield return Arrive(null);
        yield return TeamMenu.Load(keepsReply: false);
        s_CharacterTopMode = CharacterTopMode.CTM_DECK;
        Character_Top.s_returnSceneName = isDepot ? MenuTop.Scene : MyPageV2Kicker.Scene;
        if (isDepot)
            yield return TeamMenu.LoadDepots();
        else
            s_selectTabNo = mode == CTD_TOPSUB ? selectTabNo.Sub : selectTabNo.Main;
        // The screens behind the menu expect to be entered under the wipe alone.
        Loader.FadeOut(0);
        Loader.LoadingGUIOff(true);
        Open(mode, string.IsNullOrEmpty(s_returnSceneName) ? Character_Top.Scene : Scene);
    }

    void Open(CharacterTopDumyMode mode, string returnScene)
    {
        switch (mode)
        {
            case CTD_DECKEDIT:
                TeamMenu.OpenDeck(returnScene);
                break;
            case CTD_POWERUPMAIN:
                TeamMenu.OpenPowerUp(CharacterCardPowUpGUI.CardPowUpMode.CPM_POWERUP, returnScene);
                break;
            case CTD_TOKUSEIUP:
                TeamMenu.OpenPowerUp(CharacterCardPowUpGUI.CardPowUpMode.CPM_TOKUSEIUP, returnScene);
                break;
            case CTD_SALEMAIN:
                TeamMenu.OpenSale(CharacterCardSale.CardSaleMode.CSM_SALE, returnScene);
                break;
            case CTD_CADEDIT:
                TeamMenu.OpenBoosters();
                break;
            case CTD_DEPOTIN:
                TeamMenu.HandOverToCardList(Owner, Character_CardSelect.ListMode.LM_DEPOTIN);
                break;
            case CTD_DEPOTOUT:
                TeamMenu.HandOverToCardList(Owner, Character_CardSelect.ListMode.LM_DEPOTOUT);
                break;
            default:
                Scenes.Load(Character_Top.Scene);
                break;
        }
    }
}
