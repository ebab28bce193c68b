using System.Collections;
using static GlassTide.CardFilter.CharaSelectMode;

namespace GlassTide;

/// <summary>
/// The filter of the card list. It waits unseen beside the list, and its selected keys narrow the list for as long as it lives. In
/// three modes the same screen picks one character instead. Set <see cref="s_CardFilterMode"/> and load the scene.
/// <list type="bullet">
/// <item>here: tabs, cells and the ways back</item>
/// <item>CardFilter.Keys.cs: the keys, and which of them each mode offers</item>
/// <item>CardFilter.Tests.cs: whether a card passes</item>
/// </list>
/// </summary>
public partial class CardFilter : Component
{
    public const string Scene = "CardFilter2", ObjectName = "CardFilter";

    public static CharaSelectMode s_CardFilterMode;
    public static CardFilter? s_inst;

    /// <summary>The stored keys have been read. The card list clears it before it loads the scene, and waits for it.</summary>
    public static bool s_isOK;

    /// <summary>Of <see cref="CM_COMMUCALL"/>: the answer (a character's id, null or "shortcut"), and the notice that the list stands.</summary>
    public static Action<SceneObject, string?>? s_retAct, s_startAct;

    [Required] public SceneObject m_GUIRoot = null!, m_GUICamra = null!, m_ListCellPrefab = null!, m_reset = null!, m_tabBar = null!;
    [Required] public ScrollView m_ListView = null!;
    [Required] public Grid m_ListGrid = null!;
    [Required] public Sprite m_title = null!;
    [Required] public TabGO[] m_Tabs = [];

    /// <summary>A picker's cells are taller, since they show faces.</summary>
    [Required] public SceneObject m_pickerCellPrefab = null!;

    public float m_pickerRowHeight;

    /// <summary>The keys that narrow the list, by tab. They follow the cells only when the player returns.</summary>
    public readonly OrderedDictionary<CardFilterTabType, List<string>> andKeys = [];

    readonly List<filterbutton_root> cells = [];

    /// <summary>The tab that is shown.</summary>
    CardFilterTabType m_type;

    static CardFilter() => World.ResetsStaticsOf(typeof(CardFilter));

    /// <summary>The names are part of settings keys.</summary>
    public enum CharaSelectMode
    {
        CM_NORMAL, CM_BOOSTERDECK, CM_MASTER, CM_MATERIAL, CM_SALE, CM_EXCHANGE, CM_DEPOTIN, CM_DEPOTOUT, CM_MODELDECK, CM_PROPERTYSELECT,
        CM_SUB_NORMAL, CM_SUB_MAIN, CM_SUB_MASTER, CM_SUB_MATERIAL, CM_SUB_SALE, CM_SUB_EXCHANGE, CM_COLLECTION, CM_GIFT, CM_CADEDIT,
        CM_COMMUCALL, CM_HOMEDECK, CM_SUB_COLLECTION,
    }

    public enum CardFilterTabType { CFT_None, CFT_Chara, CFT_Element, CFT_Skill, CFT_Rarity, CFT_Other, CFT_Magic, CFT_Special, CFT_Property, CFT_Count }

    /// <summary>One tab of the bar: an object of the template cards/filter_tab.</summary>
    [SceneRecord]
    public class TabGO
    {
        public SceneObject root = null!;
        public CardFilterTabType tabtype;
    }

    /// <summary>The mode that it was loaded in.</summary>
    public CharaSelectMode Mode { get; private set; }

    /// <summary>It is hidden, or on its way back: it takes no input.</summary>
    public bool isReturnOK { get; private set; }

    public bool IsPicker => Mode is CM_GIFT or CM_CADEDIT or CM_COMMUCALL;

    /// <summary>The settings key of the last tab; followed by a key's text, that of its selection.</summary>
    public string SettingsPrefix => $"CF{Mode}";

    SceneObject? Opener => Mode == CM_GIFT ? CharacterPicker.ItemList : SceneObject.Find(Character_CardSelect.Scene);

    /// <summary>Removes the live filter at the end of the frame.</summary>
    public static void Unload()
    {
        if (s_inst)
            s_inst.Owner.Destroy();
    }

    /// <summary>Shows the filter over the card list.</summary>
    [Message]
    public void Disp()
    {
        isReturnOK = false;
        ShortCutCtrl.SetUp(ShortCutCtrl.Location.LastLocation, CheckSC, NotifySC);
        SetShown(true);
        LayOut();
    }

    public bool isRefinementNames() => cells.Exists(cell => cell.isSelected);

    public int GetTabIndex(CardFilterTabType tab) => Math.Max(0, Array.FindIndex(m_Tabs, entry => entry.tabtype == tab));

    [Message]
    public void OnPressTab(SceneObject obj)
    {
        if (!isReturnOK && Array.Find(m_Tabs, tab => tab.root == obj) is { } pressed && pressed.tabtype != m_type)
            SwitchTab(pressed.tabtype);
    }

    [Message]
    public void OnClickReset()
    {
        if (!isReturnOK)
            cells.ForEach(cell => cell.Reset());
    }

    /// <summary>A tap on a cell. Only a picker has anything to do: the cells of a filter switch themselves.</summary>
    [Message]
    public void OnPressItem(SceneObject go)
    {
        if (!IsPicker || isReturnOK || go.Get<filterbutton_root>() is not { } cell)
            return;
        isReturnOK = true;
        if (Mode == CM_COMMUCALL)
            s_retAct?.Invoke(Owner, cell.m_value);
        else if (Mode == CM_CADEDIT)
            StartTask(CharacterPicker.EditCad(cell.m_value));
        else
        {
            CharacterPicker.RefineItemList(cell.m_value, cell.m_text.Text);
            CloseOverItemList("OnCloseCardSort");
        }
    }

    [Message]
    public void OnClickReturn()
    {
        if (!CheckSC())
            return;
        isReturnOK = true;
        if (Mode == CM_COMMUCALL)
            s_retAct?.Invoke(Owner, null);
        else if (Mode == CM_CADEDIT)
            StartTask(CharacterPicker.GotoSceneWhthFade(Character_Top.Scene));
        else if (Mode == CM_GIFT)
            CloseOverItemList("OnReturnCardSort");
        else
            StartTask(ReturnToCardList());
    }

    /// <summary>Makes the selected cells the filter.</summary>
    public void MakeFilterDictionary()
    {
        andKeys.Clear();
        foreach (var tab in cells.Where(cell => cell.isSelected && !IsPicker).GroupBy(cell => cell.m_tab))
            andKeys[tab.Key] = [.. tab.Select(cell => cell.m_value)];
        kindResults.Clear();
        s_isOK = true;
    }

    /// <summary>Shows on the card list's button whether any key is selected.</summary>
    public void SetCardSelectTitleText()
    {
        if (!IsPicker && Character_CardSelect.s_inst)
            Character_CardSelect.s_inst.ShowFilterState(isRefinementNames());
    }

    public bool CheckSC() => !isReturnOK && !MsgDlg.IsBgOpening();

    public void NotifySC()
    {
        isReturnOK = true;
        if (Mode == CM_COMMUCALL)
            s_retAct?.Invoke(Owner, CharacterPicker.Shortcut);
        else if (Mode == CM_CADEDIT)
            StartTask(CharacterPicker.LeaveByShortcut());
        else
            CharacterPicker.PassShortcutOn(Opener);
    }

    protected override void OnCreated()
    {
        // A filter that was destroyed in this frame is still there until the frame ends.
        Unload();
        s_inst = this;
        Mode = s_CardFilterMode;
        persona_collections = null;
        isReturnOK = true;
        m_reset.Active = !IsPicker;
        m_tabBar.Active = !IsPicker;
        if (IsPicker)
            m_ListGrid.CellHeight = m_pickerRowHeight;
        SetShown(false);
    }

    protected override void OnStarted()
    {
        CardWindows.ShowTitle(m_title, IsPicker ? "chara_select" : "filter_select");
        CreateCells();
        MakeFilterDictionary();
        SetCardSelectTitleText();
        var usualTab = Mode == CM_NORMAL ? CardFilterTabType.CFT_Element : CardFilterTabType.CFT_Chara;
        var storedTab = (CardFilterTabType)Settings.GetInt(SettingsPrefix, (int)usualTab);
        SwitchTab(!IsPicker && IsUsable(storedTab) ? storedTab : usualTab);
        if (IsPicker)
            OpenPicker();
    }

    protected override void OnDestroyed()
    {
        if (Mode != CM_COMMUCALL)
            return;
        s_retAct = null;
        s_startAct = null;
    }

    void CreateCells()
    {
        string? chosen = Mode == CM_COMMUCALL ? CommuSelCtrl3.strNomination : Mode == CM_GIFT ? CardSort.m_refinementName : null;
        foreach (var (index, key) in KeysOf(Mode).Index())
        {
            // Stored cards are never equipped.
            if (Mode == CM_DEPOTOUT && key.key is nameof(RefinementKeyNames.EquipmentIn) or nameof(RefinementKeyNames.Unequipped))
                continue;
            var cell = (IsPicker ? m_pickerCellPrefab : m_ListCellPrefab).Copy(m_ListGrid.Owner).Get<filterbutton_root>()!;
            cell.Owner.Name = $"{index:000}";
            cell.m_root = this;
            cell.EventTerget = Owner;
            cell.AddButton(key.name, key.key, key.tab, key.key == chosen);
            cells.Add(cell);
        }
    }

    void OpenPicker()
    {
        if (Mode != CM_GIFT)
        {
            var isUnavailable = CharacterPicker.Unavailable(forTalk: Mode == CM_COMMUCALL);
            cells.FindAll(cell => isUnavailable(cell.m_value)).ForEach(cell => cell.SetDisable());
        }
        Disp();
        if (Mode == CM_COMMUCALL)
            s_startAct?.Invoke(Owner, null);
        else if (Mode == CM_CADEDIT)
            SceneLoader.s_inst!.FadeIn(CardWindows.FadeTime);
    }

    /// <summary>The list of a deck member holds the cards of one character only.</summary>
    bool IsUsable(CardFilterTabType tab) => cells.Exists(cell => cell.m_tab == tab) && (Mode, tab) is not (CM_NORMAL, CardFilterTabType.CFT_Chara);

    void SwitchTab(CardFilterTabType type)
    {
        m_type = type;
        Settings.SetInt(SettingsPrefix, (int)type);
        foreach (var tab in m_Tabs)
        {
            bool isUsable = tab.tabtype == type || IsUsable(tab.tabtype);
            tab.root.Child("On")!.Active = tab.tabtype == type;
            tab.root.Child("Off")!.Active = tab.tabtype != type;
            tab.root.Get<Panel>()!.Alpha = isUsable ? 1 : .4f;
            tab.root.Get<Button>()!.Enabled = isUsable;
        }
        cells.ForEach(cell => cell.isEnabled = cell.m_tab == type);
        LayOut();
    }

    /// <summary>A tab has a mark while one of its keys is selected, so that no narrowing is hidden.</summary>
    public void MarkTabs()
    {
        foreach (var tab in m_Tabs)
            tab.root.Child("Mark")!.Active = cells.Exists(cell => cell.m_tab == tab.tabtype && cell.isSelected);
    }

    void LayOut()
    {
        MarkTabs();
        m_ListGrid.PlaceNow();
        m_ListView.Reset();
    }

    void SetShown(bool isShown)
    {
        m_GUIRoot.Active = isShown;
        m_GUICamra.Active = isShown;
    }

    void CloseOverItemList(string message)
    {
        Opener?.Send(message, Owner);
        Owner.Destroy();
    }

    IEnumerator ReturnToCardList()
    {
        MakeFilterDictionary();
        SetCardSelectTitleText();
        if (Opener is { } list)
        {
            yield return CardWindows.CoverScreen();
            list.Send("OnReturnCardSort", true);
        }
        SetShown(false);
    }
}
