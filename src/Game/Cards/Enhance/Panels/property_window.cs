using System.Collections;
using System.Numerics;
using static GlassTide.Character_CardDetail;

namespace GlassTide;

#pragma warning disable CS8981 // scene files know its record by this name, all in small letters

/// <summary>
/// The window that shows the one or two effects of a card's trait, or its passive skill. The card is the one that
/// <see cref="SelectIDInfo"/> names. The template is cards/trait_window.
/// </summary>
public partial class property_window : Component
{
    /// <summary>The modes of <see cref="Open"/>: as a part of another screen, over a dimmed screen, and with the passive skill.</summary>
    public const int Embedded = 0, Modal = 100, Passive = 200;

    /// <summary>The tween group that lights the second effect up when its level is reached.</summary>
    public const int Released = 31;

    /// <summary>The state, which is also the opening tween group, is the mode plus one of these; the closing group is 2 more.</summary>
    const int FirstStep = 1, SecondStep = 11, Closing = 2;

    /// <summary>From an item set to the ids of its rows.</summary>
    public static Dictionary<string, List<string>>? s_tokuseiGrowItemSets;

    [Required] public property[] m_propertys = [];
    [Required] public TweenCtrl2 m_tc2 = null!;

    /// <summary>Inactive while it is closed, so that it takes no touches; and the part of it that only a modal window has.</summary>
    [Required] public SceneObject m_content = null!, m_modal = null!;

    /// <summary>Shows what the next level needs. It waits in its parking place unless a row takes it.</summary>
    public relic_root? m_relicRoot;

    public SceneObject? m_relicPositionDumy;

    /// <summary>What lies below the effects: a whole dialog with its button, or the bare plate of a part of another screen.</summary>
    [Required] public SceneObject Dialog = null!, Pane = null!;

    /// <summary>The map that this window has built.</summary>
    Dictionary<string, List<string>>? ownItemSets;

    Action? _closeCB;

    static property_window() => World.ResetsStaticsOf(typeof(property_window));

    /// <summary>The row of one effect.</summary>
    [SceneRecord]
    public class property
    {
        /// <summary>The whole row, its levels, its limit of uses, and the place for the relics.</summary>
        public SceneObject m_subObject = null!, m_levelRoot = null!, m_propertyRoot = null!, m_relicPosition = null!;

        public Label m_title = null!, m_text = null!, m_nowLv = null!, m_maxLv = null!, m_propertyAvailable = null!, m_propertyCount = null!;
    }

    /// <summary><see cref="s_tokuseiGrowItemSets"/>, built if no window has done so.</summary>
    public static Dictionary<string, List<string>> ItemSets => s_tokuseiGrowItemSets ??= ParamWatcher.mst_item_set_array
        .GroupBy(row => row.item_set_id).ToDictionary(rows => rows.Key, rows => rows.Select(row => row.mst_item_set_id).ToList());

    /// <summary>0 while it is closed.</summary>
    public int openMode { get; private set; }

    public bool isTweenning { get; private set; }

    public void makeTokuseiGrowItemSets()
    {
        s_tokuseiGrowItemSets = null;
        ownItemSets = ItemSets;
    }

    /// <param name="count">What stands for the remaining uses: null for their number, empty for the limit, or any other text.</param>
    /// <param name="closeCB">Runs when it has closed, or at once if the card has nothing to show.</param>
    public void Open(int mode, bool relicOn, string? count, Action? closeCB)
    {
        if (isTweenning)
            return;
        _closeCB = closeCB;
        var card = PersonalityInfo.Find(SelectIDInfo.cname);
        openMode = mode == Passive ? FillPassive(card) : FillTrait(card, mode, relicOn, count);
        if (openMode == 0)
        {
            EndClosing();
            return;
        }
        m_content.Active = true;
        m_modal.Active = Dialog.Active = mode != Embedded;
        Pane.Active = mode == Embedded;
        m_tc2.GetCtrls();
        m_tc2.Reset();
        StartTask(Play(openMode, null));
    }

    [Message]
    public void Close()
    {
        if (openMode != 0 && !isTweenning)
            StartTask(Play(openMode + Closing, EndClosing));
    }

    [Message]
    public void OnClickBG()
    {
        if (openMode >= Modal)
            Close();
    }

    public void PlayTG(int tg) => m_tc2.Play(tg);

    /// <summary>Shows the texts and levels of the effects at another level of the trait.</summary>
    public void UpdateNowTokuseiLv(TokuseiInfo tokuseiInfo, int tlv)
    {
        var row = ParamWatcher.mst_tokusei_array.GetJsonObject(tokuseiInfo.m_id);
        int lastOfFirst = LastLevelOf(tokuseiInfo, 0);
        Show(0, Math.Min(tlv, lastOfFirst), tokuseiInfo.m_growLv[0]);
        if (HasTwoSteps(tokuseiInfo))
            Show(1, Math.Max(tlv, lastOfFirst + 1), lastOfFirst + 1);
        m_propertys[1].m_title.Text = tlv > lastOfFirst ? "効果 2" : $"効果 2（Lv{lastOfFirst + 1}で解放）";

        void Show(int step, int level, int firstLevel)
        {
            m_propertys[step].m_text.Text = Lines(PersonalityInfo.GetCardTokuseiFomatedText(row, step + 1, level, firstLevel));
            m_propertys[step].m_nowLv.Text = $"{level}";
        }
    }

    /// <summary>Shows in the first row what it takes to grow from that level.</summary>
    public void StepUp(TokuseiInfo tokuseiInfo, int tlv) => ShowRelics(tokuseiInfo, tlv, m_propertys[0]);

    public static bool HasTwoSteps(TokuseiInfo trait) => trait.m_param?.Length > 1;

    /// <summary>The highest level of the first effect (step 0) or of the second.</summary>
    public static int LastLevelOf(TokuseiInfo trait, int step) => HasTwoSteps(trait) && step == 0 ? trait.m_growLv[1] : trait.m_growLvMax;

    protected override void OnDestroyed()
    {
        // A newer window may have built the map again by now.
        if (s_tokuseiGrowItemSets == ownItemSets)
            s_tokuseiGrowItemSets = null;
    }

    static string Lines(string text) => text.Replace(PersonalityInfo.s_replaceMetaString, "\n");

    /// <summary>Returns the open state; 0 for a card without a trait.</summary>
    int FillTrait(PersonalityInfo? card, int mode, bool relicOn, string? count)
    {
        if (TokuseiInfo.Find(card?.m_tokuseiId) is not { m_param: { Length: > 0 } effects } trait)
            return 0;
        var state = SelectIDInfo.ti;
        bool isInSecondStep = state.Lv > LastLevelOf(trait, 0);
        m_propertys[0].m_title.Text = HasTwoSteps(trait) ? "効果 1" : "効果";
        foreach (var (step, row) in m_propertys.Index())
        {
            row.m_subObject.Active = step < effects.Length;
            if (step >= effects.Length)
                continue;
            int limit = effects[step].m_limit;
            row.m_levelRoot.Active = true;
            row.m_maxLv.Text = $"{LastLevelOf(trait, step)}";
            row.m_propertyRoot.Active = effects[step].m_limit_reset != 0;
            row.m_propertyAvailable.Text = $"{limit}";
            row.m_propertyCount.Text = count switch { null => $"{limit - (step == 0 ? state.Lm1 : state.Lm2).Co}", "" => $"{limit}", _ => count };
        }
        UpdateNowTokuseiLv(trait, state.Lv);
        ParkRelics();
        if (relicOn && state.Lv < trait.m_growLvMax)
            ShowRelics(trait, state.Lv, m_propertys[isInSecondStep ? 1 : 0]);
        return mode + (isInSecondStep ? SecondStep : FirstStep);
    }

    int FillPassive(PersonalityInfo? card)
    {
        if (ParamWatcher.mst_passive_array.GetJsonObject(card?.m_passiveId) is not { } passive)
            return 0;
        var row = m_propertys[0];
        row.m_title.Text = JsonUtil.GetString(passive, "name", "");
        row.m_text.Text = Lines(PersonalityInfo.GetCardPassiveFormattedText(passive));
        row.m_levelRoot.Active = false;
        row.m_propertyRoot.Active = false;
        m_propertys[1].m_subObject.Active = false;
        ParkRelics();
        return Modal + FirstStep;
    }

    void ShowRelics(TokuseiInfo trait, int level, property row)
    {
        m_relicRoot?.dispNextCounts(trait, level, ItemSets);
        MoveRelics(row.m_relicPosition);
    }

    void ParkRelics() => MoveRelics(m_relicPositionDumy);

    void MoveRelics(SceneObject? place)
    {
        if (!m_relicRoot || !place)
            return;
        m_relicRoot.Owner.SetParent(place, keepPose: false);
        m_relicRoot.Owner.LocalPosition = Vector3.Zero;
    }

    IEnumerator Play(int group, Action? ended)
    {
        isTweenning = true;
        m_tc2.Play(group);
        while (m_tc2.IsExec(isCheckActive: true))
            yield return null;
        isTweenning = false;
        ended?.Invoke();
    }

    void EndClosing()
    {
        var closed = _closeCB;
        _closeCB = null;
        openMode = 0;
        m_content.Active = false;
        closed?.Invoke();
    }
}
