/*
 * Runs a paged screen of buttons on which the player picks a sort key, a character or a tactic,
 * depending on s_CardSortMode. OnStarted copies that mode, builds the pages through initList and
 * centres the one with the selected key, so the static mode must be set before Open loads the
 * scene. A press, a return or a shortcut first sets isReturnOK, then answers through s_retAct, a
 * scene change or a message to the Opener. Only a press in the remaining modes goes through Apply,
 * which stores the choice before Close tells the opener.
 */
using System.Collections;
using static GlassTide.CardSort.CharaSelectMode;

namespace GlassTide;

public partial class CardSort
{
    /// <summary>The answer of <see cref="CM_COMMUCALL"/>: the screen's object with a character's id, null or "shortcut".</summary>
    public static Action<SceneObject, string?>? s_retAct;

    [Required] public SceneObject m_ListCellPrefab = null!, TacticsPage = null!, arw_l = null!, arw_r = null!;
    [Required] public Grid m_ListGrid = null!;
    [Required] public UICenterOnChildEx uiCOC = null!;

    /// <summary>The title; its mirror image lies below it.</summary>
    [Required] public Sprite m_title = null!;

    /// <summary>The keys before the characters of <see cref="CM_GIFT"/>, and after those of <see cref="CM_CADEDIT"/>.</summary>
    public List<keyenum> m_selectKey2Names = [], m_selectKey3Names = [];

    /// <summary>The sort keys of main cards, of their book, of sub cards and of their book.</summary>
    public List<keyname> m_sortKeyNames = [], m_sortKeyCCNames = [], m_sortKeySubNames = [], m_sortKeySub2Names = [];

    [Required] public KeyNamePrefab m_tacticsKeyNames = null!;

    /// <summary>
    /// In the order in which initList made them; the arrows and Page work with indexes into this
    /// list.
    /// </summary>
    readonly List<postionsCell> pages = [];
    CharaSelectMode mode;

    /// <summary>The key that is shown as selected.</summary>
    string? m_selectValue;

    /// <summary>A choice or a return is under way.</summary>
    bool isReturnOK;

    bool IsSorting => mode is CM_ORDER or CM_ORDERPOINT or CM_ORDERCOLLECTION or CM_SUB_ORDER or CM_SUB_ORDER2 or CM_SUB_ORDERCOLLECTION;

    /// <summary>
    /// FindIndex gives -1 while no page is centred, which counts here as the first page.
    /// </summary>
    int Page => Math.Max(0, pages.FindIndex(page => page.Owner == uiCOC.centeredObject));

    /// <summary>The screen that has opened it. The mode decides: a card list may be waiting unseen behind any of the others.</summary>
    SceneObject? Opener => mode switch
    {
        CM_GIFT => CharacterPicker.ItemList,
        CM_TACTICS => SceneObject.Find(nameof(Mission_FinalCheck)),
        _ => SceneObject.Find(Character_CardSelect.Scene),
    };

    /// <summary>Loads the screen over the current one, in the place of one that is still there.</summary>
    public static void Open()
    {
        if (Scenes.Loaded.Any(scene => scene.Name == Scene))
            Scenes.Unload(Scene);
        Scenes.LoadAdditive(Scene);
    }

    /// <summary>The keys of all characters, after the elements and <paramref name="fkns"/> and before <paramref name="bkns"/>.</summary>
    public static List<keyname> AddCharaKeyName(bool isAddElement, List<keyenum>? fkns, List<keyenum>? bkns)
    {
        return [.. isAddElement ? CharacterPicker.Elements : [], .. Named(fkns), .. CharacterPicker.Characters, .. Named(bkns)];

        // A null list adds nothing. The key is turned into text because buttons, selection and
        // Apply all work with strings.
        static IEnumerable<keyname> Named(List<keyenum>? keys) => (keys ?? []).Select(key => new keyname { name = key.name, key = $"{key.key}" });
    }

    public void initList(IReadOnlyList<keyname> valList)
    {
        // Index numbers the entries before the filter, so keys that are not offered leave gaps in
        // the numbers.
        foreach (var (index, entry) in valList.Index().Where(entry => IsOffered(entry.Item.key)))
        {
            // A page is made only when a key needs room, so there is no empty last page, and no
            // page at all if nothing is offered.
            if (pages.Count == 0 || pages[^1].GetRemainCount() == 0)
            {
                pages.Add((mode == CM_TACTICS ? TacticsPage : m_ListCellPrefab).Copy(m_ListGrid.Owner).Get<postionsCell>()!);
                // Named after its first entry; the zeros keep name order equal to list order, as
                // "012" sorts after "006".
                pages[^1].Owner.Name = $"{index:000}";
                pages[^1].EventTerget = Owner;
            }
            pages[^1].AddButton(entry.name, entry.key, entry.key == m_selectValue);
        }
    }

    /// <param name="go">The key's button.</param>
    [Message]
    public void OnPressItem(SceneObject go)
    {
        if (isReturnOK || go.Get<sortbutton_root>() is not { } button)
            return;
        // Set before anything is started, so that a second press or the return button does nothing
        // during a fade.
        isReturnOK = true;
        CardSounds.Choice();
        if (mode == CM_COMMUCALL)
            s_retAct?.Invoke(Owner, button.m_value);
        else if (mode == CM_CADEDIT)
            StartTask(CharacterPicker.EditCad(button.m_value));
        else
        {
            // The choice has to be stored before Close, whose message lets the opener react to it.
            Apply(button.m_value, button.m_text.Text);
            Close("OnCloseCardSort");
        }
    }

    /// <summary>
    /// Leaves without Apply, so the stored key and the opener's label stay as they were.
    /// </summary>
    [Message]
    public void OnClickReturn()
    {
        if (!CheckSC())
            return;
        isReturnOK = true;
        if (mode == CM_COMMUCALL)
            s_retAct?.Invoke(Owner, null);
        else if (mode == CM_CADEDIT)
            StartTask(CharacterPicker.GotoSceneWhthFade(Character_Top.Scene));
        else
            Close("OnReturnCardSort");
    }

    [Message] public void OnClickArwL() => OnClickArw(-1);

    [Message] public void OnClickArwR() => OnClickArw(1);

    public void OnClickArw(int dir)
    {
        // An index before the first or after the last page gives null, so the arrows stop at the
        // ends and do not wrap.
        if (pages.ElementAtOrDefault(Page + dir) is { } page)
            uiCOC.CenterOn(page.Owner);
    }

    /// <summary>
    /// Guards the return button and is also handed to ShortCutCtrl in OnStarted.
    /// </summary>
    public bool CheckSC() => !isReturnOK && !MsgDlg.IsBgOpening();

    public void NotifySC()
    {
        isReturnOK = true;
        if (mode == CM_COMMUCALL)
            s_retAct?.Invoke(Owner, CharacterPicker.Shortcut);
        else if (mode == CM_CADEDIT)
            StartTask(CharacterPicker.LeaveByShortcut());
        else
            CharacterPicker.PassShortcutOn(Opener);
    }

    protected override void OnStarted()
    {
        // Comes first because IsSorting, OfferedKeys and Opener all read this copy.
        mode = s_CardSortMode;
        ShortCutCtrl.SetUp(mode == CM_CADEDIT ? ShortCutCtrl.Location.DeckCADEdit : ShortCutCtrl.Location.LastLocation, CheckSC, NotifySC);
        CardWindows.ShowTitle(m_title, IsSorting ? "sort_select" : mode == CM_TACTICS ? "tactics_select" : "chara_select");
        // Has to be known before initList, which marks the matching button while adding it.
        // CM_CADEDIT selects nothing.
        m_selectValue = mode switch
        {
            CM_GIFT => m_refinementName,
            CM_TACTICS => $"{Mission_FinalCheck.pvpTactics}",
            CM_COMMUCALL => CommuSelCtrl3.strNomination,
            _ => IsSorting ? m_sortItem : null,
        };
        initList(OfferedKeys());
        if (mode is CM_CADEDIT or CM_COMMUCALL)
        {
            var isUnavailable = CharacterPicker.Unavailable(forTalk: mode == CM_COMMUCALL);
            // These buttons keep their place but are disabled, unlike the keys that initList
            // leaves out.
            pages.SelectMany(page => page.Used).Where(button => isUnavailable(button.m_value)).ToList().ForEach(button => button.SetDisable());
        }
        m_ListGrid.PlaceNow();
        // Falls back to the first page if no button is selected.
        uiCOC.CenterOn((pages.Find(page => page.Used.Any(button => button.isSelected)) ?? pages.FirstOrDefault())?.Owner);
        if (mode == CM_CADEDIT)
            SceneLoader.s_inst!.FadeIn(CardWindows.FadeTime);
    }

    protected override void OnUpdate()
    {
        arw_l.Active = Page > 0;
        // With three pages the right arrow shows on indexes 0 and 1 and hides on 2, where 2 + 1 <
        // 3 fails.
        arw_r.Active = Page + 1 < pages.Count;
    }

    /// <summary>
    /// The static callback would outlive the screen, so a caller has to set it anew for each
    /// opening.
    /// </summary>
    protected override void OnDestroyed() => s_retAct = null;

    IReadOnlyList<keyname> OfferedKeys() => mode switch
    {
        CM_ORDER or CM_ORDERPOINT => m_sortKeyNames,
        CM_ORDERCOLLECTION => m_sortKeyCCNames,
        CM_SUB_ORDER or CM_SUB_ORDER2 => m_sortKeySubNames,
        CM_SUB_ORDERCOLLECTION => m_sortKeySub2Names,
        CM_GIFT => AddCharaKeyName(false, m_selectKey2Names, null),
        CM_TACTICS => m_tacticsKeyNames.m_KeyNames,
        CM_CADEDIT => AddCharaKeyName(false, null, m_selectKey3Names),
        CM_COMMUCALL => AddCharaKeyName(false, null, null),
        _ => [],
    };

    void Apply(string key, string text)
    {
        // OnPressItem has already dealt with CM_CADEDIT and CM_COMMUCALL, so the last branch is
        // left to the sort modes.
        if (mode == CM_GIFT)
            CharacterPicker.RefineItemList(key, text);
        else if (mode == CM_TACTICS)
        {
            // Parse throws on an unknown key, so the tactics keys must be names of NPCCmd;
            // OnStarted also compares them with the value's name to find the selected one.
            Mission_FinalCheck.pvpTactics = Enum.Parse<BattleInfo2.NPCCmd>(key);
            Settings.SetString(TacticsKey, BattleInfo2.GetNpcCmdTypeStr(Mission_FinalCheck.pvpTactics));
            Opener?.Get<Mission_FinalCheck>()?.m_tacticsName.Text = text;
        }
        else
        {
            SetSortItem(key, text);
            // Without an opener the label is skipped, but the sort key is already set.
            Opener?.Get<Character_CardSelect>()?.m_sortItemText.Text = text;
        }
    }

    /// <summary>The card list rebuilds itself behind a fade; the other openers show at once.</summary>
    void Close(string message)
    {
        var opener = Opener;
        if (opener?.Get<Character_CardSelect>() != null)
        {
            StartTask(CloseBehindFade(opener, message));
            return;
        }
        // These openers get this screen's object with the message, whereas CloseBehindFade sends
        // false.
        opener?.Send(message, Owner);
        Owner.Destroy();
    }

    IEnumerator CloseBehindFade(SceneObject list, string message)
    {
        yield return CardWindows.CoverScreen();
        list.Send(message, false);
        // Comes last, as this component runs the task itself.
        Owner.Destroy();
    }
}
