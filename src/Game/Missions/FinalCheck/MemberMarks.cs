/*
 * Fills and clears the cell drawn before one model on the final check. The screen first blanks it
 * with _PreResetGraphPara, then passes a member to _SetGraphPara and its verdict to ShowMarks. The
 * effects of the chosen trait arrive separately through _SetGraphParaProperty, because they depend
 * on whose trait was picked and change while the member stays. A tap on the trait button goes back
 * to the screen as a message with this cell as its argument.
 */
namespace GlassTide;

/// <summary>What stands before a model of the final check: marks, rank, trait button, and what the chosen trait does for this member.</summary>
public class MemberMarks : chara_data
{
    [Required] public Sprite m_dere = null!, m_condition = null!;
    [Required] public Button m_propertySelect = null!;
    [Required] public HelperFaces Helpers = null!;

    /// <summary>For each of the trait's two effects: its icon, its limit, the uses left, and what holds those two numbers.</summary>
    [Required] public TextureWidget[] m_property = [];
    /// <summary>
    /// Indexed by the effect's number less one, like the icons and the counter roots. Only the icon
    /// array's length is tested before use, so keep the four arrays equally long.
    /// </summary>
    [Required] public Label[] m_propertyAvailable = [], m_propertyCount = [];
    [Required] public SceneObject[] m_propertyRoot = [];

    [Required] public SceneObject m_playerrank_position = null!;
    [Required] public playerrank_assets2 m_playerRank = null!;

    /// <summary>
    /// Set by FillCells when a member is put in the cell. Until then a tap on the trait button does
    /// nothing.
    /// </summary>
    [NotAuthored] public SceneObject? m_sendMassageGO;

    public enum Mark { None, BreaksRule, Locked }

    public override void _SetGraphPara(DeckMember member)
    {
        base._SetGraphPara(member);
        m_propertySelect.Owner.Active = member.HasTrait;
        ShowRank(member);
        StartTask(Helpers.Show(SubDeck.ReadSubs(member.Data)));
    }

    /// <param name="hasFullDp">Shows the DP mark.</param>
    public void ShowMarks(Mark mark, bool hasFullDp)
    {
        m_dere.Enabled = hasFullDp;
        m_condition.Picture = mark switch { Mark.Locked => "trainingnow", Mark.BreaksRule => "notuot", _ => "" };
        // Has to follow the change of picture, whose size it takes.
        m_condition.TakePictureSize();
        m_condition.Enabled = mark != Mark.None;
    }

    public override void ShowChosen(bool isChosen) =>
        m_propertySelect.Get<Sprite>()!.Picture = isChosen ? "button_Property" : "button_Property2";

    /// <summary>Shows the effects of a trait that have opened and reach this member.</summary>
    public void _SetGraphParaProperty(TokuseiInfo trait, string ownerId, property_window.propertyInfo state, DeckRules rules)
    {
        foreach (var effect in trait.m_param ?? [])
        {
            // Effects are numbered from 1. With m_growLv of 1 and 5 and a trait at Lv 3, effect 1
            // is shown and effect 2 is skipped. A skipped slot is not touched, so it must have
            // been blanked by _PreResetGraphProperty beforehand.
            int slot = effect.m_no - 1;
            bool isOpen = slot < m_property.Length && slot < trait.m_growLv.Count && state.Lv >= trait.m_growLv[slot];
            if (!isOpen || Member?.isMeInScope(effect, ownerId, rules) != true)
                continue;
            // Uses count up while the label counts down: with a limit of 3 and 1 used it shows 2,
            // and at 3 used the spent icon is taken. An effect whose m_limit_reset is 0 keeps its
            // normal icon and hides its counters.
            int used = slot == 0 ? state.Lm1.Co : state.Lm2.Co;
            bool isLimited = effect.m_limit_reset != 0;
            string icon = effect.m_asset + (isLimited && used >= effect.m_limit ? Mission_FinalCheck.SpentIconSuffix : "");
            m_property[slot].Texture = Mission_FinalCheck.TokuseiIconTexture.GetValueOrDefault(icon);
            m_propertyAvailable[slot].Text = $"{effect.m_limit}";
            m_propertyCount[slot].Text = $"{effect.m_limit - used}";
            m_propertyRoot[slot].Active = isLimited;
        }
    }

    public override void _PreResetGraphPara()
    {
        base._PreResetGraphPara();
        // ShowRank only turns this on, so without this line a rank would stay for the next member.
        m_playerrank_position.Active = false;
        m_dere.Enabled = false;
        m_condition.Enabled = false;
        Helpers.Clear();
        m_propertySelect.Owner.Active = false;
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
        base.OnStarted();
        m_propertySelect.Clicked = OnClickPropertySelect;
    }

    /// <summary>The leader wears the player's rank, the support that of the friend.</summary>
    void ShowRank(DeckMember member)
    {
        // A value of -1 stands for a member who wears no rank; 0 points still count as a rank and
        // are shown.
        int points = member.IsSupport ? TeamInfo.s_selectSupportRankPoint
            : member.Position == 1 ? JsonUtil.GetInt(ParamWatcher.player, "rank_point")
            : -1;
        if (points < 0)
            return;
        m_playerrank_position.Active = true;
        m_playerRank.SetRank(points, false, false);
    }
}
