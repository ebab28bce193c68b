namespace GlassTide;

/// <summary>
/// A place of the final check. Each has two of these: one behind the model with frame, element and level, and one before it with
/// marks, the trait button and the trait's icons. A cell fills the widgets that it has.
/// </summary>
public class chara_data : Component
{
    const string ChosenButton = "button_Property", OtherButton = "button_Property2";

    static readonly Colour Capped = Colour.Parse("#ff6f7d"), AboveOwn = Colour.Parse("#ffe27a");

    /// <summary>Shown outside tours, and for them.</summary>
    public SceneObject? m_normal_root, m_tour_root;

    public Sprite? m_attribute, m_BG, m_BG_Tour, m_dere, m_condition;
    public Label? m_lv;

    /// <summary>At the foot, where the trait button covers it if there is one.</summary>
    public Label? NameLabel;

    public Button? m_propertySelect;

    /// <summary>For each of the trait's two effects: its icon, its limit, the uses left, and what holds those two numbers.</summary>
    public TextureWidget[] m_property = [];
    public Label[] m_propertyAvailable = [], m_propertyCount = [];
    public SceneObject[] m_propertyRoot = [];

    public SceneObject? m_playerrank_position;
    public playerrank_assets2? m_playerRank;

    /// <summary>Shown while somebody stands here.</summary>
    public SceneObject? Occupied;

    [NotAuthored] public SceneObject? m_sendMassageGO;

    public enum Mark { None, BreaksRule, Locked }

    /// <summary>Null for an empty place.</summary>
    public DeckMember? Member { get; private set; }

    /// <param name="hasFullDp">Shows the DP mark.</param>
    public void _SetGraphPara(DeckMember member, Mark mark, bool hasFullDp)
    {
        Member = member;
        Occupied?.Active = true;
        NameLabel?.Text = member.IsSupport ? "サポート" : CharaInfo.Find(member.CharaId)?.m_shortName ?? "";
        m_attribute?.Picture = PersonalityInfo.GetCardElementSpriteName(member.Card!.m_element);
        m_BG_Tour?.Picture = "baseframe_training";
        m_dere?.Enabled = hasFullDp;
        m_condition?.Picture = mark switch { Mark.Locked => "trainingnow", Mark.BreaksRule => "notuot", _ => "" };
        m_condition?.TakePictureSize();
        m_condition?.Enabled = mark != Mark.None;
        m_propertySelect?.Owner.Active = member.HasTrait;
        ShowChosen(false);
        ShowLevel(member);
        ShowRank(member);
    }

    /// <summary>Shows whether this member's trait is the chosen one.</summary>
    public void ShowChosen(bool isChosen)
    {
        if (Member == null)
            return;
        m_BG?.Picture = Member.IsSupport ? "baseframe_support" : isChosen ? "baseframe_special" : "baseframe";
        m_propertySelect?.Get<Sprite>()!.Picture = isChosen ? ChosenButton : OtherButton;
    }

    /// <summary>Shows the effects of a trait that have opened and reach this member.</summary>
    public void _SetGraphParaProperty(TokuseiInfo trait, string ownerId, property_window.propertyInfo state, DeckRules rules)
    {
        foreach (var effect in trait.m_param ?? [])
        {
            int slot = effect.m_no - 1;
            bool isOpen = slot < m_property.Length && slot < trait.m_growLv.Count && state.Lv >= trait.m_growLv[slot];
            if (!isOpen || Member?.isMeInScope(effect, ownerId, rules) != true)
                continue;
            int used = slot == 0 ? state.Lm1.Co : state.Lm2.Co;
            bool isLimited = effect.m_limit_reset != 0;
            string icon = effect.m_asset + (isLimited && used >= effect.m_limit ? Mission_FinalCheck.SpentIconSuffix : "");
            m_property[slot].Texture = Mission_FinalCheck.TokuseiIconTexture.GetValueOrDefault(icon);
            m_propertyAvailable[slot].Text = $"{effect.m_limit}";
            m_propertyCount[slot].Text = $"{effect.m_limit - used}";
            m_propertyRoot[slot].Active = isLimited;
        }
    }

    public void _PreResetGraphPara()
    {
        Member = null;
        Occupied?.Active = false;
        m_attribute?.Picture = "";
        m_BG?.Picture = "baseframe_nonselectable";
        m_BG_Tour?.Picture = "baseframe_nontraining";
        m_lv?.Text = "";
        m_playerrank_position?.Active = false;
        m_dere?.Enabled = false;
        m_condition?.Enabled = false;
        m_propertySelect?.Owner.Active = false;
        _PreResetGraphProperty();
    }

    public void _PreResetGraphProperty()
    {
        foreach (var icon in m_property)
            icon.Texture = null;
        foreach (var counters in m_propertyRoot)
            counters.Active = false;
    }

    public void OnClickPropertySelect() => m_sendMassageGO?.Send(nameof(Mission_FinalCheck.PropertySelect), this);

    protected override void OnStarted()
    {
        m_propertySelect?.Clicked = OnClickPropertySelect;
        m_normal_root?.Active = !Mission_FinalCheck.IsTour;
        m_tour_root?.Active = Mission_FinalCheck.IsTour;
    }

    /// <summary>A support fights at no higher level than the deck's best.</summary>
    void ShowLevel(DeckMember member)
    {
        bool isCapped = member.IsSupport && Mission_FinalCheck.deckMaxLv < member.Level;
        int ownLevel = JsonUtil.GetInt(ParamWatcher.charas?[member.CharaId], "level");
        m_lv?.Text = $"{(isCapped ? Mission_FinalCheck.deckMaxLv : member.Level)}";
        m_lv?.Colour = isCapped ? Capped : ownLevel >= 1 && ownLevel < member.Level ? AboveOwn : Colour.White;
    }

    /// <summary>The leader wears the player's rank, the support that of the friend.</summary>
    void ShowRank(DeckMember member)
    {
        int points = member.IsSupport ? TeamInfo.s_selectSupportRankPoint
            : member.Position == 1 ? JsonUtil.GetInt(ParamWatcher.player, "rank_point")
            : -1;
        if (points < 0 || !m_playerRank)
            return;
        m_playerrank_position?.Active = true;
        m_playerRank.SetRank(points, false, false);
    }
}
