using System.Collections;
using static GlassTide.Character_CardSelect;
using static GlassTide.CharacterCardPowUpGUI;
using static GlassTide.CharacterCardSale;

namespace GlassTide;

/// <summary>What the team menu and its side door both do: load the team and the card list, and open the screens behind the menu.</summary>
public static class TeamMenu
{
    static TeamInfo Team => TeamInfo.s_inst!;

    /// <summary>A coroutine that builds the team data and loads the card list, unseen. A failed deck load restarts the game.</summary>
    /// <param name="keepsReply">Builds on the kept deck reply, if there is one.</param>
    public static IEnumerator Load(bool keepsReply)
    {
        Sub_Member.ClearLinks();
        if (!keepsReply || !IsDeckReply(Json.Parse(TeamInfo.jsontext)))
            Team.TeamInfoDelete();
        yield return BuildTeam();
        s_ListMode = ListMode.LM_RESET;
        Character_CardDetail.s_CardDetailMode = Character_CardDetail.CardDetailMode.CM_LOAD;
        yield return LoadHidden();
        Sub_Member.s_CardSelect = Character_CardSelect.s_inst;
    }

    /// <summary>A coroutine that builds the team data from the kept deck reply, or from a new one.</summary>
    public static IEnumerator BuildTeam()
    {
        yield return OwnedCards.Load(isHome: false);
        yield return Team._init_DeckNo(isTour: false, isHome: false);
    }

    /// <summary>A coroutine that fetches the list of depots for the card list.</summary>
    public static IEnumerator LoadDepots()
    {
        var depots = Character_CardSelect.s_inst!.mCardDepotManager;
        depots.deckCardCount = -1;
        return depots._InitDepotList(null);
    }

    /// <summary>Has the card list tear itself down; the host then hears "returnPage", also when there is no list.</summary>
    public static void CloseCardList(SceneObject host, Action<SceneObject?> returnPage)
    {
        if (Character_CardSelect.s_inst)
            Character_CardSelect.s_inst.returnDestroy(host);
        else
            returnPage(null);
    }

    /// <summary>Lets the card list take the screen over from the host, which is destroyed. The list opens the team menu again when it is left.</summary>
    public static void HandOverToCardList(SceneObject host, ListMode mode)
    {
        ShortCutCtrl.SetLocation(mode == ListMode.LM_SUB_MAIN ? ShortCutCtrl.Location.DeckMemberSub : ShortCutCtrl.Location.Depot);
        s_ListMode = mode;
        Character_CardSelect.s_inst!.UICameraON(Character_CardDetail.CardDetailTutorialMode.CTM_NORMAL);
        host.Destroy();
        Scenes.LoadAdditive(Character_DepotEdit.Scene);
    }

    public static void OpenDeck(string? returnScene)
    {
        Mission_SupportSelect2.s_ListMode = Mission_SupportSelect2.ListMode.LM_DECK_FIRST;
        Mission_SupportSelect2.s_characterReturnSceneName = returnScene;
        Scenes.Load(Mission_SupportSelect2.Scene);
    }

    public static void OpenPowerUp(CardPowUpMode mode, string returnScene)
    {
        CharacterCardPowUpGUI.s_returnSceneName = returnScene;
        s_CardPowUpMode = mode;
        Scenes.Load(mode == CardPowUpMode.CPM_SUB_POWERUP ? CharacterCardPowUpGUI.SubScene : CharacterCardPowUpGUI.Scene);
    }

    public static void OpenSale(CardSaleMode mode, string returnScene)
    {
        CharacterCardSale.s_returnSceneName = returnScene;
        s_CardSaleMode = mode;
        Scenes.Load(mode == CardSaleMode.CSM_SUB_EXCHANGE ? CharacterCardSale.SubScene : CharacterCardSale.Scene);
    }

    /// <summary>Opens the list of characters whose boosters can be edited.</summary>
    public static void OpenBoosters()
    {
        CardFilter.s_CardFilterMode = CardFilter.CharaSelectMode.CM_CADEDIT;
        Scenes.Load(CardFilter.Scene);
    }

    /// <summary>Rankings and the lists of other players keep their replies in the same place.</summary>
    static bool IsDeckReply(Json? reply) => reply?["deck"] != null && reply["personas"] != null && CardFacts.OtherPlayers(reply).Count == 0;
}
