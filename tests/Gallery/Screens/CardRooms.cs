using System.Collections;
using static GlassTide.Character_CardSelect;

namespace GlassTide.Gallery;

/// <summary>Opens the card screens the way the team menu does, for a player with many cards.</summary>
public sealed class CardRooms : Component
{
    const int FirstSampleId = 0x100;

    [Required] public SceneObject Menu = null!, AutoComposition = null!;
    [Required] public card_root SelfLoading = null!;

    /// <summary>
    /// Gives the player cards of all kinds in turn, at various levels, and what it takes to grow a sub card. If nobody says how many,
    /// all kinds come, and the first two once more: some screens want two that are alike.
    /// </summary>
    public static void GiveSamples(int? wanted = null)
    {
        var kinds = ParamWatcher.mst_persona_array.Where(row => row.number != 0 && !PersonalityInfo.Find(row.mst_persona_id)!.IsPointCard).ToList();
        int count = wanted ?? kinds.Count + 2;
        LocalSave.Change(owned =>
        {
            for (int i = 0; i < count; i++)
            {
                var card = SaveEntries.Card(kinds[i % kinds.Count], FirstSampleId + i, isWorn: false);
                card["persona_exp"] = ParamWatcher.mst_lvup_persona_array.GetExpInLv(1 + i * 7 % 25);
                card["persona_spd_exp"] = ParamWatcher.mst_lvup_persona_spd_array.GetExpInLv(1 + i % 3);
                owned["personas"]!.Add(card);
            }
            owned["personas"]!.Add(SaveEntries.Card(ParamWatcher.mst_persona_array["mt_sand"]!, FirstSampleId + count, isWorn: false));
            owned["subpersonas"]!.Add(SaveEntries.SubCard(ParamWatcher.mst_subpersona_array["sp_sumi01"]!, FirstSampleId));
        });
        AccountSnapshot.ChangePlayer(player => player["items"]!.Add(new Json { ["mst_item_id"] = "submedal_sumi", ["count"] = 30 }));
    }

    /// <summary>Puts a new card of each of these kinds into the player's save: main cards and helper cards.</summary>
    public static void Give(string[] kinds)
    {
        bool isSaved = LocalSave.Change(owned =>
        {
            Json cards = owned["personas"]!, helpers = owned["subpersonas"]!;
            foreach (string kind in kinds)
                if (ParamWatcher.mst_subpersona_array[kind] is { } helper)
                    helpers.Add(SaveEntries.SubCard(helper, helpers.Items.Max(card => card.GetLong("user_subpersona_id")) + 1));
                else
                    cards.Add(SaveEntries.Card(ParamWatcher.mst_persona_array[kind] ?? throw new PlayFault($"There is no card {kind}"),
                        cards.Items.Max(SaveEntries.NumberOf) + 1, isWorn: false));
        });
        if (!isSaved)
            throw new PlayFault("The save cannot be written");
    }

    /// <summary>Whether the card's entry in the save is one of the samples, not one that every new player has.</summary>
    public static bool IsSample(Json card) => SaveEntries.NumberOf(card) >= FirstSampleId;

    /// <summary>A coroutine that loads the card list and opens it in a mode.</summary>
    public static IEnumerator OpenList(ListMode mode)
    {
        yield return LoadHidden(mode is ListMode.LM_HOMENORMAL or ListMode.LM_FROMHOMECHARALIST ? ListMode.LM_HOMERESET : ListMode.LM_RESET);
        s_inst!.SetBoosterParam(new BoosterParam { m_mst_chara_id = TeamInfo.s_inst!.m_TeamMembers[0].ID, m_position = BoosterDeck.POS_HP1 });
        yield return s_inst.Reopen(mode, Character_CardDetail.CardDetailTutorialMode.CTM_NORMAL);
    }

    public static void OpenPowerUp(CharacterCardPowUpGUI.CardPowUpMode mode)
    {
        CharacterCardPowUpGUI.s_CardPowUpMode = mode;
        Scenes.Load(mode == CharacterCardPowUpGUI.CardPowUpMode.CPM_SUB_POWERUP ? CharacterCardPowUpGUI.SubScene : CharacterCardPowUpGUI.Scene);
    }

    public static void OpenSale(CharacterCardSale.CardSaleMode mode)
    {
        CharacterCardSale.s_CardSaleMode = mode;
        Scenes.Load(mode == CharacterCardSale.CardSaleMode.CSM_SUB_EXCHANGE ? CharacterCardSale.SubScene : CharacterCardSale.Scene);
    }

    public static void OpenBook(Card_Collection.CardCollectionMode mode)
    {
        Card_Collection.s_CardCollectionMode = mode;
        Scenes.Load(Card_Collection.Scene);
    }

    protected override void OnStarted() => StartTask(Begin());

    // The gallery's list of pages would lie over the screen that follows.
    protected override void OnDestroyed() => PageList.Hide(true);

    [Message]
    void List(string mode)
    {
        Scenes.Load(Character_DepotEdit.Scene);
        TeamInfo.s_inst!.StartTask(OpenList(Enum.Parse<ListMode>(mode)));
    }

    [Message] void PowerUp(int mode) => OpenPowerUp((CharacterCardPowUpGUI.CardPowUpMode)mode);

    [Message] void Sale(int mode) => OpenSale((CharacterCardSale.CardSaleMode)mode);

    [Message] void Book(int mode) => OpenBook((Card_Collection.CardCollectionMode)mode);

    [Message] void Picker() => StartTask(OpenPicker(CardFilter.Scene));

    [Message] void PagedPicker() => StartTask(OpenPicker(CardSort.Scene));

    [Message]
    void Automatic()
    {
        PageList.Hide(true);
        Menu.Active = false;
        AutoComposition.Active = true;
    }

    /// <summary>Both the filter and the sort screen can pick the character for the CAD editor.</summary>
    static IEnumerator OpenPicker(string scene)
    {
        yield return TeamMenu.Load(keepsReply: false);
        CardFilter.s_CardFilterMode = CardFilter.CharaSelectMode.CM_CADEDIT;
        CardSort.s_CardSortMode = CardSort.CharaSelectMode.CM_CADEDIT;
        Scenes.Load(scene);
    }

    IEnumerator Begin()
    {
        PageList.Hide(false);
        yield return Rehearsal.Prepare();
        var service = EndPoints.s_inst!;
        yield return service.ExCall(service.login_check(true), (_, reply) =>
        {
            ParamWatcher.SetData(reply);
            autojoin_root3.SetState(reply);
        }, false);
        if (LocalSave.Read()["edit_start"]!["personas"]!.Count < 20)
            GiveSamples();
        yield return service.ExCall(service.deckload(0), (_, reply) => ParamWatcher.SetData(reply), false);
        // Each visit starts with a new list, as it does after the team menu was left.
        Character_CardDetail.SelectIDInfo.inst?.Owner.Destroy();
        s_inst?.Owner.Destroy();
        TeamInfo.s_inst!.TeamInfoDelete();
        SelfLoading.m_pInfo.cname = "ps_nagi04";
        SelfLoading.m_isLoadRequest = true;
        Menu.Active = true;
    }
}
