namespace GlassTide;

public partial class PersonalityInfo
{
    /// <summary>The most that a point card can hold.</summary>
    public static int PointCardMax => 999999990;

    /// <summary>Whether the card can feed a point card of that kind.</summary>
    public bool IsExpPintCardMatch(PersonaType t) => m_compositeOk >= 2 && t switch
    {
        PersonaType.Expup => m_compositeCardExp >= 1,
        PersonaType.Speedup => m_compositeSpdExp >= 1,
        PersonaType.Skilup => m_compositeSkillExp >= 1,
        _ => false,
    };

    /// <summary>What a point card of the player holds.</summary>
    public static int GetExpPintCard(Json? pointPersonasJsonVal, string mstPersonaID, PersonaType t)
    {
        string key = t switch
        {
            PersonaType.Expup => "point_persona_exp",
            PersonaType.Speedup => "point_persona_spd_exp",
            PersonaType.Skilup => "point_persona_skill_exp",
            _ => "",
        };
        var card = pointPersonasJsonVal?.Items.FirstOrDefault(item => JsonUtil.GetString(item, "mst_persona_id", "") == mstPersonaID);
        return JsonUtil.GetInt(card, key);
    }

    /// <summary>The experience that is missing to a level.</summary>
    public static int GetLvDifferenceToNeedPoint(int nowExp, int reqLv, PersonaType t)
    {
        var levels = t switch
        {
            PersonaType.Expup => ParamWatcher.mst_lvup_persona_array,
            PersonaType.Speedup => ParamWatcher.mst_lvup_persona_spd_array,
            PersonaType.Skilup => ParamWatcher.mst_lvup_persona_skill_array,
            _ => null,
        };
        return levels == null ? 0 : Math.Max(levels.GetExpInLv(reqLv) - nowExp, 0);
    }

    /// <summary>The gold that it costs to spend points.</summary>
    public static int GetLvDifferenceToNeedSion(int reqPoint, PersonaType t)
    {
        int step = t switch { PersonaType.Expup => 8000, PersonaType.Speedup => 150, PersonaType.Skilup => 50, _ => 0 };
        return reqPoint <= 0 || step == 0 ? 0 : reqPoint / step * 100 + 100;
    }
}
