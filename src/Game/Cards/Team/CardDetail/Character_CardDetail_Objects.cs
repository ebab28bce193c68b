using System.Globalization;
using static GlassTide.Character_CardDetail;

namespace GlassTide;

/// <summary>The widgets of one view of the card detail. The view of a main card and that of a sub card each fill those that they have.</summary>
public class Character_CardDetail_Objects : CardShowcase
{
    /// <summary>Active while the view is open.</summary>
    [Required] public SceneObject m_CardDetaiRoot = null!;

    [Required] public DetailStrip Special = null!;
    public DetailStrip? Normal, Skill;

    /// <summary>The icons beside the magics: a change of element, the ratio of a combo, a link to the special.</summary>
    [Required] public SceneObject m_elementAppendIconPrefab = null!, m_comboRatioAppendIconPrefab = null!, m_commonAppendIconPrefab = null!;

    public Gauge? m_skill_bar, m_speed_bar;
    public Label? m_speed_lv;

    /// <summary>Shown for a skill that acts in all waves.</summary>
    public SceneObject? m_skillfxRoot;

    public SceneObject? m_propertyRoot, m_passiveRoot;

    /// <summary>Says that the card brings clothes, and where they are put on.</summary>
    public SceneObject? m_outfitRoot;

    public Label? m_nowTokuseiLv, m_maxTokuseiLv;

    /// <summary>The character of a sub card, and what it adds.</summary>
    public Label? m_SubName, m_SubText, m_HP, m_ATK, m_DEF;

    public void Hide()
    {
        m_Card.destroyTexture();
        m_CardDetaiRoot.Active = false;
    }

    /// <summary>Fills all but the art; for an unknown card the view stays empty.</summary>
    public void Fill(PersonalityInfo? card, CardLevels levels)
    {
        Special.Clear();
        Normal?.Clear();
        Skill?.Clear();
        m_skillfxRoot?.Active = false;
        m_propertyRoot?.Active = card?.IsHaseProperty() == true;
        m_passiveRoot?.Active = !string.IsNullOrEmpty(card?.m_passiveId);
        m_outfitRoot?.Active = ParamWatcher.GetFurtherCostume(card?.m_id) != null;
        Special.Owner.Active = MagicInfo.Find(card?.m_specialMagic.m_id) != null;
        Present(card);
        ShowLevel(levels.Level, levels.MaxLevel, levels.MaxLevelColour, levels.Progress);
        if (card == null)
            return;
        ShowMagic(Special, card.m_specialMagic, levels.Level);
        ShowMagic(Normal, card.m_normalMagic, levels.Level);
        ShowAppendIcons(card, levels.Level);
        ShowSkill(card, levels.SkillExp);
        ShowSpeed(card, levels.SpeedExp);
        ShowTraitLevel(card);
        ShowSubCharacter(card, levels.Level);
    }

    static void ShowMagic(DetailStrip? strip, PersonalityInfo.Magic ofCard, int level)
    {
        if (!strip || MagicInfo.Find(ofCard.m_id) is not { } magic)
            return;
        string attack = $"{(int)(magic.m_pow * ofCard.CalcAttackRatio(level))}";
        string text = PersonalityInfo.GetMagicText(magic, attack, ofCard, level);
        // The power of a magic that heals or helps is only in its words.
        strip.Show(magic.m_name, magic.m_reading, text, magic.m_type == MagicData.typeID.attack ? attack : "");
    }

    /// <summary>A level with its quieter maximum.</summary>
    static string OutOf(int level, int max, string colour) => $"{level}[{colour}]/{max}[-]";

    void ShowAppendIcons(PersonalityInfo card, int level)
    {
        if (card.m_changeElements is [var first, var second, ..])
        {
            AppendElements(Normal, "attributebase_magic", first, second);
            AppendElements(Special, "attributebase_sp", first, second);
        }
        if (card.m_normalMagic.CalcComboRatio(level) is not 1 and var ratio)
            Normal?.Append(m_comboRatioAppendIconPrefab)?.GetBelow<Label>()!.Text = ratio.ToString("G7", CultureInfo.InvariantCulture);
        if (card.m_comboSpGaugeCount > 0)
            Special.Append(m_commonAppendIconPrefab)?.Get<Sprite>()!.Picture = "sp_linkok";
    }

    void AppendElements(DetailStrip? strip, string ground, PersonalityInfo.Element left, PersonalityInfo.Element right)
    {
        if (strip?.Append(m_elementAppendIconPrefab) is not { } icon)
            return;
        icon.Child("base")!.Get<Sprite>()!.Picture = ground;
        icon.Child("left")!.Get<Sprite>()!.Picture = PersonalityInfo.GetCardElementSpriteName(left);
        icon.Child("right")!.Get<Sprite>()!.Picture = PersonalityInfo.GetCardElementSpriteName(right);
    }

    void ShowSkill(PersonalityInfo card, int exp)
    {
        if (!Skill || !m_skill_bar)
            return;
        var table = ParamWatcher.mst_lvup_persona_skill_array;
        int level = table.GetLvInExp(exp, 1);
        var skill = SkillInfo.Find(card.m_skillId);
        string text = skill == null ? "" : PersonalityInfo.GetCardSkilFomatedText(card.m_skillId, level);
        Skill.Show(skill?.m_name, skill?.m_reading, text, OutOf(level, PersonalityInfo.SkillLvMax, "7c88b4"));
        Raise(m_skill_bar, table.Fill(level, exp));
        m_skillfxRoot?.Active = skill is { m_is_all_wave: not 0 };
    }

    void ShowSpeed(PersonalityInfo card, int exp)
    {
        m_speed_lv?.Text = OutOf(SelectIDInfo.speed, card.m_spdMax, "a9b8e6");
        if (m_speed_bar)
            Raise(m_speed_bar, ParamWatcher.mst_lvup_persona_spd_array.Fill(SelectIDInfo.speed, exp));
    }

    void ShowTraitLevel(PersonalityInfo card)
    {
        var trait = TokuseiInfo.Find(card.m_tokuseiId);
        m_nowTokuseiLv?.Text = trait == null ? "" : $"{SelectIDInfo.ti.Lv}";
        m_maxTokuseiLv?.Text = trait == null ? "" : $"{CardFacts.TraitCap(trait.m_growLv, SelectIDInfo.ti.Lv)}";
    }

    void ShowSubCharacter(PersonalityInfo card, int level)
    {
        if (!m_SubName)
            return;
        var character = ParamWatcher.mst_subchara_array[CardFacts.CharacterOf(card.m_id)];
        var stats = CardFacts.StatsOf(card, level);
        m_SubName.Text = character?.name ?? "";
        m_SubText?.Text = CardFacts.Lines(character?.text);
        m_HP?.Text = $"{stats.Hp}";
        m_ATK?.Text = $"{stats.Attack}";
        m_DEF?.Text = $"{stats.Defence}";
    }
}
