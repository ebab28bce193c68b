/*
 * Carries the unit's state to and from the battle page and the resume record. ToJsonForScript
 * builds the page's snapshot, and ApplyJsonFromScript takes back the few values that the page may
 * change. SetCRData writes an enemy's entry of the record and SetEnemyStatForCR reads it back;
 * SetPosForCR then shows a living enemy, so it belongs after the restore. The drops must be set up
 * before the restore, which can clear the list but never fills it.
 */
namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>A snapshot of the unit for the battle page.</summary>
    public Json ToJsonForScript()
    {
        // May be null; the names and the sex then go out as empty strings.
        var info = m_param?.info;
        var unit = new Json
        {
            ["posid"] = m_posIdStr, ["cid"] = m_cid, ["hp"] = m_hp, ["hpmax"] = m_hpmax,
            ["atk"] = m_offense, ["def"] = m_defense, ["spd"] = m_agi,
            ["atk_state"] = GetOffenseStatusCoef(), ["def_state"] = GetDefenseStatusCoef(), ["spd_state"] = GetAgiStatusCoef(),
            ["atk_mental"] = GetOffenseMentalCoef(), ["def_mental"] = GetDefenseMentalCoef(), ["spd_mental"] = GetAgiMentalCoef(),
            ["js_atk"] = m_js_atk, ["js_def"] = m_js_def, ["js_spd"] = m_js_spd,
            ["n_atk"] = GetAboutNormalAttackPower(), ["s_atk"] = GetAboutSpecialAttackPower(),
            ["at"] = GetActiveTimeRatio(), ["use_sp_rate"] = m_useSpRate,
            ["name"] = info?.m_name ?? "", ["shortName"] = info?.m_shortName ?? "", ["sex"] = info?.m_sexStr ?? "",
            ["escaped"] = m_escaped, ["chara_type"] = CharaInfo.GetTypeStr(GetCharaType()),
            ["element"] = PersonalityInfo.GetElementStr(m_element), ["element_up"] = m_elementUp, ["element_down"] = m_elementDown,
            ["dere"] = dere, ["regene_state"] = GetRegeneStatusAdd(), ["poison_state"] = GetPoisonStatusAdd(),
            ["drainhp_state"] = GetAbosrbHpStatusCoef(), ["drainsp_state"] = GetAbosrbSpStatusCoef(), ["reflect_state"] = GetReflectStatusCoef(),
            ["nospecial_state"] = m_specialMagicForbidden, ["metamor_state"] = m_paradeStatus, ["use_sp_next"] = m_useSpNext,
            ["reraise_state"] = m_reraiseStatus, ["stop_state"] = GetStopStatusCoef(), ["sleep_state"] = GetSleepStatusCoef(),
            ["downreflect_state"] = GetDownReflectStatusCoef(), ["counter_state"] = GetCounterStatusCoef(),
            ["antistatus_state"] = GetAntiStatusStatusCoef(), ["antidebuff_state"] = GetAntiDebuffStatusCoef(),
            ["dead_atk"] = (int)m_deadAtk, ["shield"] = GetShieldSize(),
        };
        // The tokusei and assists keys are missing altogether when there is nothing to list, so a
        // reader must not count on them.
        if (m_appliedTokuseis.Count > 0)
            unit["tokusei"] = Json.Array(m_appliedTokuseis.Select(TraitJson));
        if (m_param?.GetAssistCards() is { Length: > 0 } assists)
            unit["assists"] = Json.Array(assists.Select(AssistJson));
        unit["morph_state"] = m_morphStatus;
        unit["mst_persona_id"] = m_param?.m_cardId ?? "";
        unit["card_lv"] = GetCardLv();
        // Goes out as the number 1 or 0, unlike escaped, which is a boolean.
        unit["stealth_state"] = IsStealth(this) ? 1 : 0;
        return unit;
    }

    /// <summary>What the page wants to know of the unit as it was before an action.</summary>
    public Json KeepJsonForScript() => new() { ["stop_state"] = GetStopStatusCoef(), ["sleep_state"] = GetSleepStatusCoef() };

    /// <summary>Takes the four values that the page may set.</summary>
    public void ApplyJsonFromScript(Json jo)
    {
        // An absent key leaves the unit's value alone, so the page may send any one of the four by
        // itself.
        if (jo.Has("use_sp_rate"))
            m_useSpRate = JsonUtil.GetInt(jo, "use_sp_rate", 0);
        if (jo.Has("js_atk"))
            m_js_atk = JsonUtil.GetFloat(jo, "js_atk", 1);
        if (jo.Has("js_def"))
            m_js_def = JsonUtil.GetFloat(jo, "js_def", 1);
        if (jo.Has("js_spd"))
            m_js_spd = JsonUtil.GetFloat(jo, "js_spd", 1);
    }

    /// <summary>Writes the enemy's entry of the resume record.</summary>
    public void SetCRData(Json jo)
    {
        jo["hp"] = m_hp;
        jo["overkilled"] = m_overkilled;
        jo["escaped"] = m_escaped;
        // Only whether drops are left is saved, not which. Their contents come from the quest's
        // rewards again.
        jo["haveDrop"] = m_haveDrop.Count > 0;
        jo["morphStatus"] = m_morphStatus;
        // Saves m_actionPrev, not m_actionStep. The restore puts this one number into both, so a
        // step taken since m_actionPrev was set is not kept.
        jo["actionStep"] = m_actionPrev;
    }

    /// <summary>Restores the enemy from its entry of the resume record, which comes from a file and may hold anything.</summary>
    public void SetEnemyStatForCR(Json jo)
    {
        // Clamped because the number in the record may lie outside the unit's range. It is set
        // before IsDead is asked below.
        m_hp = ClampHP(JsonUtil.GetInt(jo, "hp", 0));
        m_overkilled = JsonUtil.GetBoolean(jo, "overkilled", false);
        m_escaped = JsonUtil.GetBoolean(jo, "escaped", false);
        m_morphStatus = JsonUtil.GetInt(jo, "morphStatus", 0);
        // A negative step becomes 0: -3 is restored as 0, while 4 stays 4.
        m_actionStep = Math.Max(JsonUtil.GetInt(jo, "actionStep", 0), 0);
        m_actionPrev = m_actionStep;
        // A record without this key counts as having no drops left.
        if (!JsonUtil.GetBoolean(jo, "haveDrop", false))
            m_haveDrop.Clear();
        // A living enemy needs only its HP shown. Everything below is for a dead one.
        if (!IsDead())
        {
            ShowHP(m_hp);
            return;
        }
        // The end state of a death is set directly, with no death motion. Since m_die is now true,
        // UpdateDropDelay can still bring out drops that the record says are left.
        m_die = true;
        m_down = true;
        m_deadAtk = DeadAtkType.None;
        FrameOut();
        Fight.AdvSendDead(m_posIdStr, false);
    }

    /// <summary>Puts a restored enemy on the field without an entrance.</summary>
    public void SetPosForCR()
    {
        if (!IsDead())
        {
            // A dead enemy is neither placed nor shown, but its motion and attack flag below are
            // reset like those of a living one.
            reposition();
            Disp(true);
        }
        Trigger(Motion.Standby);
        b_attack = false;
    }

    /// <summary>
    /// The level counts from the release level, starting at 1: a trait released at 3 and now at 5
    /// gives 5 - 3 + 1 = 3. A trait without a parameter gets the Unknown type.
    /// </summary>
    static Json TraitJson(AppliedTokusei trait) => new()
    {
        ["type"] = ParamType.GetParamTypeStr(trait.m_param?.m_type ?? ParamType.Type.Unknown),
        ["level"] = trait.m_tokuseiLv - trait.m_releaseLv + 1,
        ["value"] = trait.m_result,
    };

    /// <summary>
    /// The position is the word under which m_assistSet keeps this card's magics.
    /// </summary>
    static Json AssistJson(BattleInfo2.Character.SubCard card) => new()
    {
        ["mst_persona_id"] = card.m_mst_subpersona_id, ["persona_level"] = card.m_level, ["costumed"] = card.m_costumed,
        ["position"] = card.m_position, ["hp"] = card.m_subHp, ["atk"] = card.m_subAtk, ["def"] = card.m_subDef,
    };
}
