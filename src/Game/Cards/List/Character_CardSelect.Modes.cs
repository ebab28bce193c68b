using static GlassTide.Character_CardSelect.ListMode;
using static GlassTide.PersonalityInfo;
using Filter = GlassTide.CardFilter.CharaSelectMode;
using Sort = GlassTide.CardSort.CharaSelectMode;

namespace GlassTide;

public partial class Character_CardSelect
{
    const string Held = "カード所持数", Stored = "カード保管数", SubsHeld = "SUBカード所持数";

    /// <summary>The tween group that shows the selection counter without a motion.</summary>
    const int CounterAtOnce = 4;

    const Shows Tools = Shows.Filter | Shows.Sort, Chooses = Shows.Count | Shows.Deck | Shows.Lock;

    /// <summary>A mode without a title leaves the head of the screen to its host.</summary>
    static readonly Dictionary<ListMode, ModeLook> Looks = new()
    {
        [LM_NORMAL] = new("card_select", Held, Chooses | Shows.Skill, Picks.ForSlot, Filter.CM_NORMAL),
        [LM_FROMCHARALIST] = new("card_select", Held, Chooses | Shows.Skill, Picks.ForSlot, Filter.CM_NORMAL),
        [LM_HOMENORMAL] = new("card_select", Held, Chooses, Picks.ForSlot, Filter.CM_HOMEDECK),
        [LM_FROMHOMECHARALIST] = new("card_select", Held, Chooses, Picks.ForSlot, Filter.CM_HOMEDECK),
        [LM_MASTER] = new("", Held, Tools | Shows.Lock | Shows.Skill, Picks.Base, Filter.CM_MASTER),
        [LM_MATERIAL] = new("", Held, Tools | Shows.Counter, Picks.Many, Filter.CM_MATERIAL),
        [LM_SALE] = new("", Held, Tools | Shows.Counter | Shows.Lock, Picks.Many, Filter.CM_SALE),
        [LM_EXCHANGE] = new("", Held, Tools | Shows.Counter | Shows.Lock, Picks.Many, Filter.CM_EXCHANGE),
        [LM_BOOSTERDECK] = new("card_select", Held, Chooses | Tools | Shows.Skill, Picks.ForSlot, Filter.CM_BOOSTERDECK),
        [LM_SELECTEDONLY] = new("", Held, Shows.Nothing),
        [LM_RESET] = new("", "", Shows.Nothing),
        [LM_HOMERESET] = new("", "", Shows.Nothing),
        [LM_COLLECTION] = new("card_collection", "", Tools | Shows.Collection),
        [LM_DEPOTIN] = new("card_select", Held, Shows.Count | Shows.DepotIn | Tools | Shows.Counter | Shows.Skill, Picks.Many,
            Filter.CM_DEPOTIN),
        [LM_DEPOTINSELECTEDONLY] = new("card_select", Held, Shows.Count),
        [LM_DEPOTOUT] = new("card_depot", Stored, Shows.Count | Shows.DepotOut | Tools | Shows.Counter | Shows.Skill, Picks.Stored,
            Filter.CM_DEPOTOUT),
        [LM_DEPOTOUTSELECTEDONLY] = new("card_depot", Stored, Shows.Count),
        [LM_PROPERTYSELECT] = new("", Held, Tools | Shows.Lock | Shows.Skill, Picks.Base, Filter.CM_PROPERTYSELECT),
        [LM_NOSELECT] = new("", "", Shows.Nothing),
        [LM_COLLECTIONLOAD] = new("", "", Shows.Nothing, FilterMode: Filter.CM_COLLECTION),
        [LM_SUB_MAIN] = new("card_select", Held, Chooses | Tools | Shows.Skill, Picks.ForSlot, Filter.CM_SUB_MAIN),
        [LM_SUB_NORMAL] = new("subcard_select", SubsHeld, Chooses | Shows.Sort | Shows.Magic, Picks.ForSlot, Filter.CM_SUB_NORMAL),
        [LM_SUB_MASTER] = new("", SubsHeld, Shows.Sort | Shows.Lock | Shows.Magic, Picks.Base, Filter.CM_SUB_MASTER),
        [LM_SUB_MATERIAL] = new("", SubsHeld, Shows.Counter, Picks.Many, Filter.CM_SUB_MATERIAL),
        [LM_SUB_EXCHANGE] = new("", SubsHeld, Shows.Sort | Shows.Counter | Shows.Lock, Picks.Many, Filter.CM_SUB_EXCHANGE),
        [LM_SUB_SELECTEDONLY] = new("", Held, Shows.Nothing),
    };

    /// <summary>The head of the screen: way back, title and count.</summary>
    [Required] public SceneObject m_hideStatus = null!;

    /// <summary>The title; its mirror image lies below it.</summary>
    [Required] public Sprite m_sprTitle = null!;

    [Required] public Backdrop m_backdrop = null!;
    [Required] public SceneObject m_cardTotalRoot = null!;
    [Required] public Label m_hastext = null!, m_hascard = null!, m_totalcard = null!;
    [Required] public Button m_execut = null!;
    [Required] public Label m_executText = null!, m_refinementNameText = null!, m_sortItemText = null!;
    [Required] public SceneObject m_refinementRoot = null!, m_sortItemRoot = null!;
    [Required] public SceneObject m_deckObjectRoot = null!, m_depotInObjectRoot = null!, m_depotOutObjectRoot = null!;
    [Required] public SceneObject m_cardcollection = null!;
    [Required] public Label m_labCollectionCnt = null!, m_labFilterCardCnt = null!;

    /// <summary>How many cards there are to collect.</summary>
    [Required] public Label BookSize = null!;

    [Required] public cardcounter_root m_cardcounter = null!;

    /// <summary>Says how to empty a slot that has a card; else what a card changes here, or why not all sub cards are listed.</summary>
    [Required] public SceneObject SlotNote = null!;

    [Required] public Label SlotWords = null!;

    /// <summary>The last load of the filter scene. Lists wait for it, also those that show no filter.</summary>
    SceneLoad? filterLoad;

    [Flags]
    enum Shows
    {
        Nothing = 0, Count = 1, Deck = 2, DepotIn = 4, DepotOut = 8, Filter = 16, Sort = 32, Skill = 64, Counter = 128, Lock = 256,
        Collection = 512, Magic = 1024,
    }

    /// <summary>What a tap picks.</summary>
    enum Picks
    {
        Nothing,

        /// <summary>The card for a slot. OK takes it; another way out restores the marks of all cards.</summary>
        ForSlot,

        /// <summary>The card to strengthen.</summary>
        Base,

        /// <summary>Any number of owned cards, or of a depot's.</summary>
        Many, Stored,
    }

    sealed record ModeLook(string Title, string Caption, Shows Controls, Picks Picks = Picks.Nothing, Filter? FilterMode = null)
    {
        public bool Has(Shows control) => (Controls & control) != 0;

        public ModeLook Without(Shows control) => this with { Controls = Controls & ~control };
    }

    static Picks Picking => Looks[s_ListMode].Picks;

    static bool IsSubBook => Card_Collection.s_CardCollectionMode == Card_Collection.CardCollectionMode.CCM_SUBPERSONA_COLLECTION;

    /// <summary>In a booster slot and a sub slot, OK without a choice empties the slot.</summary>
    static bool MayEmptySlot => s_ListMode is LM_BOOSTERDECK or LM_SUB_NORMAL;

    bool IsCostumeSlot => m_boosterParam?.m_position == BoosterDeck.POS_COSTUME;

    /// <summary>The owned card that is being strengthened; -1 for none.</summary>
    int BaseIndex => m_cardPowUpGUI ? m_cardPowUpGUI.selectPersonaIDIndex : -1;

    ModeLook Look => (s_ListMode, Looks[s_ListMode]) switch
    {
        (LM_MATERIAL, var look) when m_isSelectMasterPointCard != PersonaType.None => look.Without(Shows.Filter),
        (LM_BOOSTERDECK, var look) when IsCostumeSlot => look.Without(Shows.Filter | Shows.Skill) with { FilterMode = Filter.CM_MODELDECK },
        (LM_COLLECTION, var look) when IsSubBook => look.Without(Shows.Filter) with { Title = "card_subcollection" },
        (LM_COLLECTIONLOAD, var look) when IsSubBook => look with { FilterMode = Filter.CM_SUB_COLLECTION },
        (_, var look) => look,
    };

    Sort SortMode => s_ListMode switch
    {
        _ when m_isSelectMasterPointCard != PersonaType.None => s_ListMode == LM_MATERIAL ? Sort.CM_ORDERPOINT : Sort.CM_ORDER,
        LM_HOMENORMAL or LM_FROMHOMECHARALIST => Sort.CM_ORDERHOME,
        LM_COLLECTION or LM_COLLECTIONLOAD => IsSubBook ? Sort.CM_SUB_ORDERCOLLECTION : Sort.CM_ORDERCOLLECTION,
        LM_SUB_NORMAL => Sort.CM_SUB_ORDER2,
        LM_SUB_MASTER or LM_SUB_MATERIAL or LM_SUB_EXCHANGE => Sort.CM_SUB_ORDER,
        _ => Sort.CM_ORDER,
    };

    /// <summary>Sets the controls up for <see cref="s_ListMode"/>.</summary>
    public void initGUI(bool isSelectReset)
    {
        var look = Look;
        selectCount = 0;
        if (isSelectReset)
            SetGUIAtSelected(false, false);
        ShowControls(look);
        SeedChoice();
        if (s_ListMode is LM_DEPOTIN or LM_DEPOTOUT)
            PrepareDepot();
        if (look.FilterMode is { } filterMode)
            PrepareFilter(filterMode);
    }

    /// <summary>Enables the OK button and shows the number of ticked cards. The lock mode holds both still.</summary>
    public void SetGUIAtSelected(bool isSwitch, bool isLockModeChange)
    {
        if (m_isLockMode && !isLockModeChange)
            return;
        m_execut.Enabled = isSwitch;
        // A point card is always ticked alone.
        m_cardcounter.m_card.Text = $"{(m_isSelectMaterialPointCard == PersonaType.None ? selectCount : 1)}";
        ShowSlotNote();
    }

    /// <summary>Shows on the filter button whether a key is selected.</summary>
    public void ShowFilterState(bool isOn)
    {
        m_refinementNameText.Text = isOn ? "フィルタ指定ON" : "フィルタ指定OFF";
        m_refinementRoot.Child("On")!.Active = isOn;
    }

    void ShowControls(ModeLook look)
    {
        m_hideStatus.Active = look.Title != "";
        CardWindows.ShowTitle(m_sprTitle, look.Title);
        if (s_ListMode is not (LM_RESET or LM_HOMERESET))
            m_backdrop.Place = m_cardPowUpGUI || m_cardSale ? "bg_area_workshop_dusk" : "bg_area_library_night";
        m_hastext.Text = look.Caption;
        m_hascard.Text = "";
        m_totalcard.Text = "";
        m_cardTotalRoot.Active = look.Has(Shows.Count);
        m_cardcollection.Active = look.Has(Shows.Collection);
        m_deckObjectRoot.Active = look.Has(Shows.Deck | Shows.DepotIn | Shows.DepotOut);
        m_depotInObjectRoot.Active = look.Has(Shows.DepotIn);
        m_depotOutObjectRoot.Active = look.Has(Shows.DepotOut);
        m_executText.Text = look.Has(Shows.DepotIn) ? "しまう" : look.Has(Shows.DepotOut) ? "取り出す" : "決定";
        m_refinementRoot.Active = look.Has(Shows.Filter);
        m_sortItemRoot.Active = look.Has(Shows.Sort);
        m_sortItemRoot.Parent!.Get<Grid>()!.PlaceNow();
        m_lockButton.Owner.Active = look.Has(Shows.Lock);
        // The power-up screen has a panel of its own.
        m_skillRootGO.Active = look.Has(Shows.Skill) && !m_cardPowUpGUI;
        m_spRootGO.Active = false;
        m_cardcounter.Owner.Active = look.Has(Shows.Counter) && !m_isLockMode;
        ShowSlotNote();
        m_property.Active = false;
        // The counter and the relic panel take the usual place of the trait button.
        bool isCrowded = look.Has(Shows.Counter) || s_ListMode is LM_PROPERTYSELECT or LM_SELECTEDONLY;
        m_property.LocalPosition = (isCrowded ? m_propertyBelow : m_propertyBeside).LocalPosition;
    }

    void ShowSlotNote()
    {
        bool canTakeOff = MayEmptySlot && !m_isLockMode && lstCards.Exists(card => card.No == oldCheckIdx);
        bool isForClothes = s_ListMode is LM_HOMENORMAL or LM_FROMHOMECHARALIST || s_ListMode == LM_BOOSTERDECK && IsCostumeSlot;
        SlotNote.Active = canTakeOff || isForClothes || s_ListMode == LM_SUB_NORMAL;
        SlotWords.Text = canTakeOff ? "えらんだカードは、クリックではずせます"
            : isForClothes ? "カードの絵と同じ服に、着がえます" : "カードと同じ属性の助っ人が、つけられます";
    }

    /// <summary>Takes over the choice that the caller has made before.</summary>
    void SeedChoice()
    {
        switch (s_ListMode)
        {
            case LM_MASTER or LM_PROPERTYSELECT or LM_SUB_MASTER:
                Seed(BaseIndex);
                break;
            case LM_MATERIAL or LM_SUB_MATERIAL:
                checkIndex1st = BaseIndex;
                break;
            case LM_SALE or LM_EXCHANGE or LM_SUB_EXCHANGE or LM_DEPOTIN:
                Seed(-1);
                break;
            case LM_SUB_MAIN:
                Seed(Sub_Member.selectPersonaIDIndex);
                break;
            case LM_SUB_NORMAL:
                Seed(Sub_Member.selectSubPersonaIDIndex);
                break;
        }

        void Seed(int index)
        {
            checkIndex1st = -1;
            checkIndex = index;
        }
    }

    void PrepareFilter(Filter mode)
    {
        CardFilter.s_CardFilterMode = mode;
        CardSort.s_CardSortMode = SortMode;
        m_sortItemText.Text = CardSort.loadSortItem();
        ShowFilterState(false);
        LoadFilter();
    }

    void LoadFilter()
    {
        CardFilter.s_isOK = false;
        // A filter that is still on its way reads the mode when it arrives.
        if (filterLoad is { IsDone: false })
            return;
        CardFilter.Unload();
        filterLoad = Scenes.LoadAdditive(CardFilter.Scene);
    }
}
