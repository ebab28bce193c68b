using static GlassTide.PersonalityInfo;
using static GlassTide.TeamInfo;

namespace GlassTide;

/// <summary>The preview of a power-up: level, speed and skill of the base before and after, or what a point card gains or gives.</summary>
public class powup_result_root : Component
{
    /// <summary>The colours of a value that rises, and of one at its cap.</summary>
    public static readonly Colour Raised = new(1, 1, 0), Capped = new(1, 0, 0);

    /// <summary>The rows for ordinary materials, and those for point cards.</summary>
    [Required] public SceneObject m_useCard = null!, m_usePoint = null!;

    /// <summary>What the limit breaks among the materials add to the highest level; empty for nothing.</summary>
    [Required] public Label m_lvLimit = null!;

    [Required] public Label m_lvBefore = null!, m_spdBefore = null!, m_sklBefore = null!;
    [Required] public Label m_lvAfterbase = null!, m_spdAfterbase = null!, m_sklAfterbase = null!;
    [Required] public Label m_lvPointName = null!, m_spdPointName = null!, m_sklPointName = null!;
    [Required] public Label m_lvPoint = null!, m_spdPoint = null!, m_sklPoint = null!;

    /// <summary>The ordinary rows show experience instead of levels.</summary>
    public bool m_DisplayExp;

    /// <summary>Chooses the rows for these kinds of base and material; without a base card none.</summary>
    public void SetPointMode(PersonaType masterPointMard, PersonaType materialPointMard, MemberCards? mmc)
    {
        var kind = masterPointMard != PersonaType.None ? masterPointMard : materialPointMard;
        m_useCard.Active = mmc != null && kind == PersonaType.None;
        m_usePoint.Active = mmc != null && kind != PersonaType.None;
        if (mmc == null)
            return;
        foreach (var value in (PersonaType[])[PersonaType.Expup, PersonaType.Speedup, PersonaType.Skilup])
            PointRow(value).Name.Owner.Parent!.Active = value == kind;
        if (masterPointMard != PersonaType.None)
            PointRow(kind).Name.Text = "ポイント";
        else if (materialPointMard != PersonaType.None)
        {
            window_powuppoint.Prepare(kind, mmc, null);
            PointRow(kind).Name.Text = $"{window_powuppoint.getNowLv}";
        }
    }

    /// <summary>Fills the numbers of the rows that <see cref="SetPointMode"/> has chosen.</summary>
    /// <param name="pmc">The point card that is the material.</param>
    public void SetPointVal(PersonaType masterPointMard, PersonaType materialPointMard, MemberCards? mmc, MemberCards? pmc)
    {
        if (masterPointMard != PersonaType.None)
            Write(PointRow(masterPointMard).Value, $"+{s_inst!.GetPointCompoiste(masterPointMard)}", Colour.White);
        else if (materialPointMard != PersonaType.None && pmc != null)
        {
            window_powuppoint.s_nowPoint = pmc.Point;
            int reach = window_powuppoint.getMaxLv;
            Write(PointRow(materialPointMard).Value, $"{reach}", ColourOf(reach >= window_powuppoint.s_maxLv, reach > window_powuppoint.getNowLv));
        }
        else if (materialPointMard == PersonaType.None && mmc?.m_pi is { } kind)
        {
            int breaks = s_inst!.GetExpCompoiste(mmc, out int exp, out int speedExp, out int skillExp);
            int limit = kind.m_lvMax + breaks * OwnedCards.LevelsPerBreak;
            Write(m_lvLimit, limit > mmc.MaxLevel ? $"上限 +{limit - mmc.MaxLevel}" : "", Raised);
            ShowRow(m_lvBefore, m_lvAfterbase, ParamWatcher.mst_lvup_persona_array, mmc.Exp, exp, limit);
            ShowRow(m_spdBefore, m_spdAfterbase, ParamWatcher.mst_lvup_persona_spd_array, mmc.SpedExp, speedExp, kind.m_spdMax);
            ShowRow(m_sklBefore, m_sklAfterbase, ParamWatcher.mst_lvup_persona_skill_array, mmc.SkilExp, skillExp, SkillLvMax);
        }
    }

    /// <summary>Shows the next level on a label, or the present one in red if it is the last.</summary>
    public static void ShowNextLevel(Label label, int level, int maxLevel) =>
        Write(label, $"{Math.Min(level + 1, Math.Max(level, maxLevel))}", level < maxLevel ? Raised : Capped);

    static Colour ColourOf(bool isCapped, bool isRaised) => isCapped ? Capped : isRaised ? Raised : Colour.White;

    /// <summary>A changed number pops.</summary>
    static void Write(Label label, string text, Colour colour)
    {
        if (label.Text != text && label.Owner.ActiveInScene)
            Tween.PlayGroup(label.Owner, TweenGroup.In);
        label.Text = text;
        label.Colour = colour;
    }

    (Label Name, Label Value) PointRow(PersonaType value) => value switch
    {
        PersonaType.Speedup => (m_spdPointName, m_spdPoint),
        PersonaType.Skilup => (m_sklPointName, m_sklPoint),
        _ => (m_lvPointName, m_lvPoint),
    };

    void ShowRow(Label before, Label after, QuorinMaster.MasterLv<MstLvup> table, int exp, int gain, int cap)
    {
        int total = (int)Math.Min((long)exp + gain, int.MaxValue);
        int level = Math.Min(table.GetLvInExp(total, 1), cap);
        before.Text = $"{(m_DisplayExp ? exp : table.GetLvInExp(exp, 1))}";
        Write(after, $"{(m_DisplayExp ? total : level)}", ColourOf(level >= cap, gain > 0));
    }
}
