namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>Gives the unit its initial AT, and drops the effects that do not last into this wave.</summary>
    public void StartStage(int stageIndex, StartType type)
    {
        ClearResults();
        if (Quest.isRelay)
            stageIndex += Quest.questInfo?.wave ?? 0;
        StartActiveTime(stageIndex, type);
        if (type != StartType.Revival)
            RebuildStats(dropAllSkills: type == StartType.Retry);
        ResetStatusSlots(forceReset: false);
        m_stunTime = 0;
        m_tutorialActionWait = ActionType.None;
    }

    /// <summary>Back to the starting state, before a retry or a revival. An enemy keeps its HP at a retry.</summary>
    public void RestartStage(StartType type)
    {
        if (m_playerSide || type == StartType.Revival)
        {
            m_hp = m_hpmax;
            if (m_ui)
                m_ui.ResetHP(m_hpmax, m_hpmax);
            m_vanished = false;
            EscapeReset();
            ClearDeath();
        }
        StandUp();
        b_attack = false;
        m_doAction = false;
        TakeInitialActiveTime();
        m_deadAtk = deadAtkType;
        ResetStatusSlots(forceReset: true);
        m_tutorialActionWait = ActionType.None;
    }

    /// <summary>A relay moves on to its next quest.</summary>
    public void RelayStage()
    {
        RebuildStats(dropAllSkills: false);
        ResetStatusSlots(forceReset: false);
        m_stunTime = 0;
    }

    public void TermStage()
    {
        RemoveAction();
        ClearResults();
        ResetBaseParam(false);
    }

    public void RemoveAction()
    {
        m_targets = null;
        m_actionDataNode = null;
        m_doAction = false;
    }

    void StartActiveTime(int stageIndex, StartType type)
    {
        bool playerEnters = m_playerSide && type == StartType.Normal;
        bool carriesOver = playerEnters && stageIndex != 0 && !IsMultiDeck;
        if (carriesOver && m_activeTimeInitialized)
            return;
        if (m_baseAgi == 0)
        {
            m_activeTime = 0;
            m_activeTimeInitialized |= carriesOver;
        }
        else if (playerEnters && IsMultiDeck)
            TakeOverPosition();
        else
            TakeInitialActiveTime();
        ResetAT(-1);
    }

    void TakeInitialActiveTime()
    {
        m_activeTimeInitialized = true;
        m_activeTime = BattleCtrlParam2.CalcInitialActiveTime(this);
    }

    /// <summary>Inherits AT and skills from the member of the previous deck who stood at this position.</summary>
    void TakeOverPosition()
    {
        float kept = Fight.GetKeptPosAT(m_posNo);
        if (kept >= 0)
            m_activeTime = kept;
        else
            TakeInitialActiveTime();
        // Copies: the unit empties its lists in place, and these belong to the battle.
        if (Fight.GetKeptPosSkill(m_posNo) is { Count: > 0 } skills)
            m_appliedSkills = [.. skills];
        if (Fight.GetKeptPosSkillForSpecial(m_posNo) is { Count: > 0 } statusSkills)
            m_appliedSkillsForSpecial = [.. statusSkills];
    }

    void RebuildStats(bool dropAllSkills)
    {
        ResetAppliedSkill(dropAllSkills);
        ResetAppliedSkillForSpecial(dropAllSkills);
        ResetBaseParam(false);
        ApplyAppliedTokusei(null);
        ReapplyAppliedSkill(true);
        ReapplyAppliedSkillForSpecial(true);
    }

    void ResetStatusSlots(bool forceReset)
    {
        ResetStatus(forceReset);
        m_diedByStatus = false;
        ResetAntiDamageStatus(forceReset);
        ResetNoSpStatus(forceReset);
        ResetVitalStatus(forceReset);
        ResetReraiseStatus(forceReset);
        SetParadeStatus(false, 0);
        ResetAntiStatus(m_antiStatus, forceReset);
        ResetMentalStatus(forceReset);
    }
}
