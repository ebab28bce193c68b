/*
 * Prepares a unit for battle, and again for the model that it turns into at death. Init runs
 * InitCard and InitStats first, because the HP and the overlay are then filled from what they
 * compute. Stats have two layers: base values such as m_baseOffense, and current ones such as
 * m_offense, which ResetStatsToBase copies from them. TakeBaseStats, TakeElement, ResetStatsToBase
 * and ClearDeath also serve later resets and restarts, so a change to them reaches beyond setup.
 */
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>Builds the unit for battle, once its parameters, model, magics and overlay are in place.</summary>
    public void Init()
    {
        var check = PersonaCheck.useNone;
        bool startDere = false;
        if (m_param != null)
        {
            if (m_param.GetPersonality("") is { } card)
            {
                check = IsPersonaUse(card);
                InitCard(card);
            }
            InitStats();
            m_useSpRate = m_param.useSp;
            startDere = m_guest == GuestType.None && dere;
            // A working copy, which RestartStage fills again from deadAtkType.
            m_deadAtk = deadAtkType;
            InitActionStep();
            InitDrops();
        }
        // Here -1 means that no HP was kept. A kept 0 is a real value: with a maximum of 1000, -1
        // starts the unit from 1000, but 0 does not refill it.
        int kept = IsMultiDeck ? Fight.GetKeptCharaHP(this) : -1;
        m_hp = ClampHP(kept >= 0 ? kept : m_hpmax);
        StandUp();
        b_attack = false;
        InitMagicSet(m_magicSet);
        foreach (var set in m_assistSet.Values)
            InitMagicSet(set);
        InitDeck(m_magicSet);
        foreach (var set in m_assistSet.Values)
            InitDeck(set);
        if (m_ui)
        {
            m_ui.ResetHP(m_hp, m_hpmax);
            m_ui.ResetTime(0, m_atmax);
            // Percent 0 takes the minimum values of the mood's master row. The keep wave of 1 lets
            // the mood survive the unforced reset in StartStage.
            if (startDere)
                SetMentalStatus(Status.MentalUpNormal, 0, 0, 1);
            m_ui.SetElementIcon(m_element);
            InitUI(check);
            SetSubIcon();
        }
        m_damageFilter = DamageFilter.None;
        b_touch = false;
        ClearDeath();
    }

    /// <summary>Rebuilds the unit for the model that it turns into when it dies.</summary>
    public void InitDeadTransform(SDModel model)
    {
        var check = PersonaCheck.useNone;
        if (m_param != null)
        {
            if (m_param.GetPersonality("") is { } card)
                check = IsPersonaUse(card);
            // Renews only the base values and the element. The maximum HP and the current stats
            // keep their old numbers until something like ResetBaseParam copies the bases over.
            InitBaseParam(model);
            InitActionStep();
        }
        InitMagicSet(m_magicSet);
        InitDeck(m_magicSet);
        InitUI(check);
    }

    public void InitBaseParam(SDModel model)
    {
        if (!m_model)
            return;
        TakeBaseStats(model);
        TakeElement(model);
    }

    public void InitActionStep()
    {
        // The data counts steps from 1, the field from 0. Step 3 becomes index 2, which falls back
        // to 0 if there are only two actions. Missing info counts as step 1.
        int step = Math.Max((m_param.info?.m_action_step ?? 1) - 1, 0);
        if (m_param.m_actions is { } actions && step >= actions.Length)
            step = 0;
        m_actionStep = step;
        m_actionPrev = step;
    }

    /// <summary>Sets the maximum, scaled by the quest's HP rates. The current HP and the overlay stay as they are.</summary>
    public void SetMaxHP(int hp)
    {
        // A rate of 0 means no scaling. The two rates are added, not multiplied: 1.5 and 2 turn
        // 1000 HP into 3500, and fractions are cut off.
        float rate = 0;
        if (Quest.hpRate > 0 && CheckStatusScope(Status.None, Quest.hpRateScope, m_playerSide, noDeadCheck: true, noScopesResult: true))
            rate = Quest.hpRate;
        if (SideHpRate > 0)
            rate += SideHpRate;
        m_hpmax = rate > 0 ? (int)(hp * rate) : hp;
    }

    /// <summary>Creates the overlay effects that this unit's cards can need.</summary>
    public void InitUI(PersonaCheck check)
    {
        if (!m_ui)
            return;
        if (check.HasFlag(PersonaCheck.useElementChange) && !m_ui.IsElementChangeFx())
            m_ui.InitElementChangeFx();
        if (check.HasFlag(PersonaCheck.useTrance) && !m_ui.IsTranceFailureFx())
            m_ui.InitTranceFailureFx();
        if (m_playerSide)
            return;
        if (m_magicSet.m_magicSp && !m_ui.IsEnemySpFx())
            m_ui.InitEnemySpFx();
        m_ui.SetRaidBossMode(IsRaidBoss());
    }

    /// <summary>Shows a mark for each sub card, lit where the card has a special to assist with.</summary>
    public void SetSubIcon()
    {
        if (!m_ui)
            return;
        var cards = m_param?.GetAssistCards() ?? [];
        // Each card gets a mark, so the gauge keeps its length even where nothing is lit. A
        // monolith's marks all stay dark.
        m_ui.InitAssistGauge([.. cards.Select(sub => !IsMonolith() && MagicInfo.Find(sub.m_pinfo?.m_specialMagic?.m_id) != null)]);
    }

    /// <summary>
    /// Looks at the card of a possible metamorphosis too, so that Init creates the effects which
    /// only that form needs. Requires m_param; a null card just adds no flag.
    /// </summary>
    public PersonaCheck IsPersonaUse(PersonalityInfo? card)
    {
        var transformed = m_param.GetMetamorInfo() is { } metamor ? BattleInfo2.GetPersonalityInfo(metamor.m_cardId) : null;
        var check = PersonaCheck.useNone;
        if (CheckChangeElementsIsValid(card) || CheckChangeElementsIsValid(transformed))
            check |= PersonaCheck.useElementChange;
        if (CheckSpecialMagicIsStatusTrance(card) || CheckSpecialMagicIsStatusTrance(transformed))
            check |= PersonaCheck.useTrance;
        return check;
    }

    public static bool CheckChangeElementsIsValid(PersonalityInfo? card) => card?.m_changeElements is { Length: > 1 };

    public static bool CheckSpecialMagicIsStatusTrance(PersonalityInfo? card) =>
        MagicInfo.Find(card?.m_specialMagic?.m_id) is { m_magic_status.m_status: Status.Trance };

    public void _SetPosID()
    {
        // Needs the side and position to be set already. Position 2 gives "P2" for a player, and
        // "W5E2" for an enemy in a stage with id 5.
        m_posIdStr = m_playerSide ? $"P{m_posNo}" : $"W{Quest.GetCurrentStageInfo()?.m_id}E{m_posNo}";
        // Lessons point at a fighter by this name.
        Owner.Name = "Unit_" + m_posIdStr;
    }

    public void Term()
    {
        if (m_model)
            m_model.Term();
    }

    void InitCard(PersonalityInfo card)
    {
        m_element = card.m_element;
        m_elementChangeNo = 0;
        // Props hang on the model, which lies below the unit's object.
        if (Owner.GetBelow<CADSetlist>() is { } props)
            props.Set(card.m_cadId);
        if (IsCaptain() && Quest.isCaptain)
            m_captain_mark = ShowEffect(card.captain_asset);
        if (Quest.GetEnemyTarget() is { Length: > 0 } wanted && wanted == m_param.m_id)
            m_captain_mark = ShowEffect(card.target_asset);
        m_passive = ParamWatcher.mst_passive_array[card.m_passiveId];
    }

    void InitStats()
    {
        var subCards = m_param.GetAssistCards() ?? [];
        m_subAddHp = subCards.Sum(sub => sub.m_subHp);
        m_subAddAtk = subCards.Sum(sub => sub.m_subAtk);
        m_subAddDef = subCards.Sum(sub => sub.m_subDef);
        var info = m_param.info!;
        m_boostHP = m_param.GetBoostHP();
        m_baseHP = m_param.GetMaxHP() + m_subAddHp;
        m_baseOffense = info.m_offense + m_subAddAtk;
        m_baseDefense = info.m_defense + m_subAddDef;
        // With a base of 0, StartActiveTime sets the AT to 0 instead of calculating an initial
        // value.
        m_baseAgi = IsMonolith() || IsHalt() ? 0 : info.m_spd;
        // Comes before SetMaxHP, as in ResetParam, because the maximum includes m_tokuseiAddHp.
        ApplyAppliedTokuseiPriority(null);
        SetMaxHP(m_baseHP + m_tokuseiAddHp);
        ResetStatsToBase();
    }

    void TakeBaseStats(SDModel model)
    {
        // The sub cards' bonuses are added again at each rebuild, since the bases are overwritten,
        // not adjusted.
        m_baseHP = m_boostHP + model.m_baseHP + m_subAddHp;
        m_baseOffense = model.m_baseOffense + m_subAddAtk;
        m_baseDefense = model.m_baseDefense + m_subAddDef;
        m_baseAgi = model.m_baseAgi;
    }

    void TakeElement(SDModel model)
    {
        if (model.m_pinfo == null)
            return;
        m_element = model.m_pinfo.m_element;
        m_elementChangeNo = 0;
    }

    /// <summary>
    /// Overwrites whatever traits and skills added to the current stats, so a rebuild in battle has
    /// to apply both again afterwards.
    /// </summary>
    void ResetStatsToBase()
    {
        m_offense = m_baseOffense;
        m_defense = m_baseDefense;
        m_agi = m_baseAgi;
    }

    void ClearDeath()
    {
        m_deadActionNo = NoAction;
        m_noDrop = false;
        m_die = false;
        m_dieForAdv = false;
        m_down = false;
        m_overkilled = false;
    }
}
