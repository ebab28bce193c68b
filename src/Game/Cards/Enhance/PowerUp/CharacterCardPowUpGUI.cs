using System.Collections;
using System.Numerics;
using static GlassTide.Character_CardDetail;
using static GlassTide.Character_CardSelect;
using static GlassTide.CharacterCardPowUpGUI.CardPowUpMode;
using static GlassTide.PersonalityInfo;
using static GlassTide.TeamInfo;

namespace GlassTide;

/// <summary>
/// The power-up screen: the player chooses a base card (the "master") and then feeds it with materials, grows its trait or, for a sub
/// card, spends medals and breaks its limit. Set <see cref="s_CardPowUpMode"/> and <see cref="s_returnSceneName"/>, then load the scene.
/// <list type="bullet">
/// <item>here: the views and the ways between them</item>
/// <item>.Request: the questions and checks before a power-up, the request and its reply</item>
/// <item>.Effect: the show after it</item>
/// </list>
/// </summary>
public partial class CharacterCardPowUpGUI : CardListHost
{
    public const string Scene = "CharacterCardPowUp", SubScene = "Sub_CardPowUp", ObjectName = "CharacterCardPowUpGUI";

    public const string Actor = "imoto", CutIn = "CAS_cardstrengthen";
    const string ParticleBundle = "GUIParticleEffects";

    public static CardPowUpMode s_CardPowUpMode;
    public static string s_returnSceneName = "";

    [Required] public ADVGacha m_script = null!;

    /// <summary>The base card.</summary>
    [Required] public Card m_CardMastor = null!;

    /// <summary>Its places: beside the list of materials, and in the views without a list.</summary>
    [Required] public SceneObject m_CardMastorTransformL = null!, m_CardMastorLarge = null!;

    /// <summary>Seen while the base is chosen, and once it is.</summary>
    [Required] public SceneObject[] m_masterGOs = [], m_materialGOs = [];

    /// <summary>Takes the base, powers it up, chooses another one, goes to the limit break of a sub card.</summary>
    [Required] public Button m_masterset = null!, m_execut = null!, m_masterreset = null!, m_LB = null!;

    /// <summary>The panel with the price and the player's gold.</summary>
    [Required] public SceneObject m_sionRoot = null!;

    [Required] public Label m_needpoint = null!, m_haspoint = null!;
    [Required] public powup_result_root m_powupResultRoot = null!;

    /// <summary>The panels that the list fills: a skill, and the special magic of a sub card.</summary>
    [Required] public SceneObject m_skillRootGO = null!, m_spRootGO = null!;

    [Required] public SceneObject m_relicRoot = null!;
    [Required] public relic_root m_hasRelic = null!;
    [Required] public window_property m_property = null!;
    [Required] public window_submedal m_submedal = null!;

    /// <summary>The values of a sub card, and its limit breaks.</summary>
    [Required] public SceneObject m_subMuster = null!, m_LBRoot = null!;

    [Required] public Label m_HP = null!, m_ATK = null!, m_DEF = null!, m_materialCount = null!, m_LBCount = null!;

    /// <summary>The panel beside the list of a limit break's materials.</summary>
    [Required] public SceneObject m_LBPreview = null!;

    [Required] public Label m_LBBefore = null!, m_LBAfter = null!;

    View view;

    static CharacterCardPowUpGUI() => World.ResetsStaticsOf(typeof(CharacterCardPowUpGUI));

    public enum CardPowUpMode { CPM_POWERUP, CPM_TOKUSEIUP, CPM_SUB_POWERUP }

    enum View { Bases, Materials, Trait, Medals, SubMaterials }

    /// <summary>The index of the base among the owned cards; -1 for none. The list sets it.</summary>
    [NotAuthored]
    public int selectPersonaIDIndex
    {
        get;
        set
        {
            field = value;
            setButtonEnable();
        }
    } = -1;

    /// <summary>A panel's mask stops touches but not Escape, and leaving would drop the reply of its request.</summary>
    public override bool CanAct => base.CanAct && !m_property.IsBusy && !m_submedal.IsBusy;

    protected override bool IsForSubCards => s_CardPowUpMode == CPM_SUB_POWERUP;
    protected override string? Lesson => s_CardPowUpMode == CPM_POWERUP ? "cardpowerup" : null;

    protected override ShortCutCtrl.Location Location => s_CardPowUpMode switch
    {
        CPM_POWERUP => ShortCutCtrl.Location.DeckPowUpMain,
        CPM_TOKUSEIUP => ShortCutCtrl.Location.DeckTokuseiUp,
        _ => ShortCutCtrl.Location.DeckPowUpSub,
    };

    MemberCards Base => Team.GetCardItem(selectPersonaIDIndex)!;
    PersonaType BaseKind => m_cardSelect.m_isSelectMasterPointCard;
    PersonaType MaterialKind => m_cardSelect.m_isSelectMaterialPointCard;
    MemberCards? PointMaterial => MaterialKind == PersonaType.None ? null : Team.Ticked.FirstOrDefault();

    ListMode ViewListMode => view switch
    {
        View.Bases => IsForSubCards ? ListMode.LM_SUB_MASTER : s_CardPowUpMode == CPM_TOKUSEIUP ? ListMode.LM_PROPERTYSELECT : ListMode.LM_MASTER,
        View.Materials => ListMode.LM_MATERIAL,
        View.SubMaterials => ListMode.LM_SUB_MATERIAL,
        _ => ListMode.LM_NOSELECT,
    };

    public override void setButtonEnable()
    {
        m_masterset.Enabled = selectPersonaIDIndex != -1 && !IsLockMode;
        m_execut.Enabled = (selectCount > 0 || m_cardSelect && MaterialKind != PersonaType.None) && !IsLockMode;
    }

    /// <summary>Shows the price of the ticked materials and what they would do to the base.</summary>
    public void ShowPreview()
    {
        if (Team.GetCardItem(selectPersonaIDIndex) is not { } card)
            return;
        if (IsForSubCards)
        {
            m_LBBefore.Text = $"{card.MaxLevel}";
            m_LBAfter.Text = $"{card.MaxLevel + (Team.Ticked.Any() ? OwnedCards.LevelsPerBreak : 0)}";
            return;
        }
        m_powupResultRoot.SetPointMode(BaseKind, MaterialKind, card);
        m_powupResultRoot.SetPointVal(BaseKind, MaterialKind, card, PointMaterial);
        // Filling a point card is free. Spending points costs what the level does that the preview shows.
        int price = BaseKind != PersonaType.None ? 0
            : MaterialKind != PersonaType.None ? window_powuppoint.GoldFor(window_powuppoint.getMaxLv) : Team.GetPriceCompoiste();
        m_needpoint.Text = $"{price}";
        m_haspoint.Text = $"{ParamWatcher.GetItemCount(OwnedCards.Gold)}";
    }

    /// <summary>Shows the level and the values of the base, which is a sub card.</summary>
    public void ShowSubCardValues()
    {
        var kind = Base.m_pi!;
        m_CardMastor.ResetInfo(-1, Base.Level, -1, Card.NoPoint);
        m_HP.Text = $"{OwnedCards.SubCardValue(kind.m_hp, kind.m_hp_grow, Base.Level)}";
        m_ATK.Text = $"{OwnedCards.SubCardValue(kind.m_atk, kind.m_atk_grow, Base.Level)}";
        m_DEF.Text = $"{OwnedCards.SubCardValue(kind.m_def, kind.m_def_grow, Base.Level)}";
    }

    /// <summary>Takes the chosen card as the base.</summary>
    [Message]
    public void OnClickSelectMastor()
    {
        if (selectPersonaIDIndex != -1)
            GoTo(IsForSubCards ? View.Medals : s_CardPowUpMode == CPM_TOKUSEIUP ? View.Trait : View.Materials);
    }

    [Message] public void OnClickSelectMastorForSubLB() => GoTo(View.SubMaterials);

    /// <summary>Goes back to the choice of the base.</summary>
    [Message] public void OnClickReturnMastor() => GoTo(View.Bases);

    [Message]
    public void OnClickReturn()
    {
        if (view == View.SubMaterials)
            GoTo(View.Medals);
        else
            Return(s_returnSceneName);
    }

    [Message] public void OnCloseCardDetailSC(SceneObject? go) => NotifySC();

    protected override void OnCreated()
    {
        base.OnCreated();
        window_powuppoint.s_PowupPointMode = window_powuppoint.PowupPointMode.PPM_POINT;
        advtype = CardDetailTutorialMode.CTM_POWERUP;
        m_property.checkSC = CheckSC;
        m_submedal.checkSC = CheckSC;
        m_submedal.m_rootGUI = this;
    }

    protected override void InitScript(Action ready) => m_script.Init(Actor, CutIn, ready);

    protected override IEnumerator initSub()
    {
        CardWindows.ShowTitle(m_title, s_CardPowUpMode switch { CPM_POWERUP => "card_powup", CPM_TOKUSEIUP => "card_property", _ => "subcard_powup" });
        m_cardSelect.m_cardPowUpGUI = this;
        m_cardSelect.m_selectMaxCountPoint = JsonUtil.GetInt(ParamWatcher.settings, "card_point_select_count", UsualSelectMax);
        m_cardSelect.m_skillRoot = m_skillRootGO.Get<skill_root>();
        m_cardSelect.m_spRoot = m_spRootGO.Get<skill_root>();
        yield return AssetBundleMan.Download<SceneObject>(ParticleBundle, template => template?.Copy(Owner));
        yield return Show(View.Bases);
    }

    protected override void ReleaseList()
    {
        base.ReleaseList();
        m_cardSelect.CheckedCashClear();
        m_cardSelect.PowerUpMasterClear();
        m_cardSelect.returnPowUp();
        m_cardSelect.m_isSelectMasterPointCard = PersonaType.None;
        m_cardSelect.m_isSelectMaterialPointCard = PersonaType.None;
        SelectIDInfo.inst?.HideProperty(null);
    }

    void GoTo(View next)
    {
        if (CanAct && !CardDetailLink.CoversList)
            Run(ChangeView(next));
    }

    IEnumerator ChangeView(View next)
    {
        if (view == View.Trait)
            SelectIDInfo.inst?.HideProperty(null);
        m_script.SendGuideAway();
        yield return m_cardSelect.fadeBrack(true);
        m_cardSelect.m_isSelectMaterialPointCard = PersonaType.None;
        m_cardSelect.resetMaterial();
        yield return Show(next);
        BUtil.PlayTweensInChildren(m_cardSelect.m_cardcounter.Owner, TweenGroup.In);
        yield return m_cardSelect.fadeBrack(false);
        Resume();
    }

    /// <summary>Sets the panels and the list up for a view.</summary>
    IEnumerator Show(View next)
    {
        view = next;
        // The server breaks a sub card's limit with one copy at a time.
        m_cardSelect.m_selectMaxCount = IsForSubCards ? 1 : JsonUtil.GetInt(ParamWatcher.settings, "composite_select_count", UsualSelectMax);
        ShowPanels();
        setButtonEnable();
        if (view != View.Bases)
            yield return _setMaster();
        if (view == View.Trait)
            ShowTrait();
        else if (view == View.Medals)
            yield return ShowMedals();
        yield return ShowList(ViewListMode);
        if (view is View.Trait or View.Medals)
            m_script.GetGuideText(view == View.Trait ? "cardTrait" : "subCardGrowth");
    }

    void ShowPanels()
    {
        Array.ForEach(m_masterGOs, part => part.Active = view == View.Bases);
        Array.ForEach(m_materialGOs, part => part.Active = view != View.Bases);
        m_skillRootGO.Active = view == View.Bases && !IsForSubCards;
        m_spRootGO.Active = false;
        m_relicRoot.Active = view == View.Bases && s_CardPowUpMode == CPM_TOKUSEIUP;
        m_hasRelic.dispHasCounts();
        m_execut.Owner.Active = view is View.Materials or View.SubMaterials;
        m_sionRoot.Active = view == View.Materials;
        m_powupResultRoot.Owner.Active = view == View.Materials;
        m_property.Owner.Active = view == View.Trait;
        m_submedal.Owner.Active = view == View.Medals;
        m_subMuster.Active = view == View.Medals;
        m_LBRoot.Active = view == View.Medals;
        m_LBPreview.Active = view == View.SubMaterials;
        m_CardMastor.Owner.Active = view != View.Bases;
    }

    /// <summary>Shows the base card in the place of the current view.</summary>
    IEnumerator _setMaster()
    {
        ResetCardUIWidget(m_CardMastor, view is View.Trait or View.Medals ? m_CardMastorLarge : m_CardMastorTransformL);
        yield return ShowCard(m_CardMastor, Base, m_cardSelect.cardPowerUpMasterTex);
    }

    /// <param name="art">Null to load it.</param>
    IEnumerator ShowCard(Card widget, MemberCards card, Texture? art)
    {
        widget.InitInfo2(card.name, card.Speed, card.Level, card.Power, card.Point, false);
        widget.SetTex(art);
        if (art == null)
            yield return m_cardSelect.LoadTex(PictureOf(card), widget.SetTex);
    }

    static void ResetCardUIWidget(Card card, SceneObject parent)
    {
        card.Owner.SetParent(parent, keepPose: false);
        card.Owner.LocalPosition = Vector3.Zero;
    }

    void ShowTrait()
    {
        CardDetailLink.Describe(Base);
        SelectIDInfo.inst?.DispPropertyWithoutBGRelic(null, null);
        SelectIDInfo.inst?.DispCardProperty();
        m_property.SetLelicInfo(Base.ID, Base.ti.Lv, false);
    }

    IEnumerator ShowMedals()
    {
        bool isFilled = false;
        m_submedal.SetSubMedalInfo(Base.ID, Base.scs![0], () => isFilled = true, false);
        while (!isFilled)
            yield return null;
        ShowSubCardValues();
        int otherCopies = Math.Max(0, Team.subPersonasCounter.GetValueOrDefault(Base.name) - 1);
        m_materialCount.Text = $"{otherCopies}";
        m_LBCount.Text = $"{OwnedCards.SubLimitBreaks(Base)}/{OwnedCards.SubLimitBreakMax(Base)}";
        m_LB.Enabled = otherCopies > 0 && !OwnedCards.IsFullyBrokenSubCard(Base);
    }
}
