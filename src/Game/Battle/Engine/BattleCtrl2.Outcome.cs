namespace GlassTide;

// Who is still standing, the raid boss's HP, the goals of monolith and captain quests, the MVP and the finishing blow.
public partial class BattleCtrl2
{
    [NotAuthored] public bool SpecialLastAttackDead { get => HasFinish(SpecialLastAttackType.Dead); set => SetFinish(SpecialLastAttackType.Dead, value); }
    [NotAuthored] public bool SpecialLastAttackRaid { get => HasFinish(SpecialLastAttackType.Raid); set => SetFinish(SpecialLastAttackType.Raid, value); }

    [NotAuthored]
    public bool SpecialLastAttackMonolith { get => HasFinish(SpecialLastAttackType.Monolith); set => SetFinish(SpecialLastAttackType.Monolith, value); }

    [NotAuthored]
    public bool SpecialLastAttackCaptain { get => HasFinish(SpecialLastAttackType.Captain); set => SetFinish(SpecialLastAttackType.Captain, value); }

    public CharCtrl2[] GetPlayers(bool playerSide) => playerSide ? m_player : m_enemy;

    /// <summary>Those of a side that are alive and on the field; null when there is none.</summary>
    public CharCtrl2[]? GetAlives(bool playerSide) =>
        Array.FindAll(GetPlayers(playerSide), static cc => cc.IsStanding()) is { Length: > 0 } alive ? alive : null;

    /// <summary>For tests of every frame: unlike a query over <see cref="Fighters"/> it allocates nothing.</summary>
    public bool AnyFighter(Predicate<CharCtrl2> test) => Array.Exists(m_player, test) || Array.Exists(m_enemy, test);

    public bool IsWaveBattleRunning() => m_procPhase == ProcPhase.Battle;

    /// <summary>The end of this wave has been detected.</summary>
    public bool BattleIsUp() => m_battleMain.IsUp();

    public void BattleEnd(Result result)
    {
        m_stageResult = result;
        StageResultSetup();
        if (!Hud.IsPauseDialogOpening())
            return;
        Hud.PauseDialogCancel();
        SetPauseKey(false, PauseDialogKey);
    }

    public bool IsAllPlayersDead() => !AnyCountedPlayer(StaysInTheFight);

    public bool IsAllEnemiesDead() => !Array.Exists(m_enemy, StaysInTheFight);

    public bool IsAllPlayersDeadWithoutReraise() => !AnyCountedPlayer(static cc => cc.IsStanding());

    public bool IsAllEnemiesDeadWithoutReraise() => !Array.Exists(m_enemy, static cc => cc.IsStanding());

    /// <summary>A side is wiped out, and no revival or dead attack can change that.</summary>
    public bool IsBattleEnd() =>
        !AnyFighter(static cc => cc.AwaitsRevival()) && !IsAllEnemiesDeadAttack() && (IsAllPlayersDead() || IsAllEnemiesDead());

    public bool IsWillReraise() => !IsAllEnemiesDeadAttack() && AnyFighter(static cc => cc.AwaitsRevival());

    /// <summary>One enemy is enough.</summary>
    public bool IsAllEnemiesDeadAttack() => Array.Exists(m_enemy, static cc => cc.MakesDeadAttack());

    /// <summary>One enemy is enough.</summary>
    public bool IsAllEnemiesMorphing() => Array.Exists(m_enemy, static cc => cc.IsTransforming());

    /// <summary>A fallen enemy strikes back or transforms: the clock and the player's input wait for it.</summary>
    public bool IsEnemyInterlude() => IsAllEnemiesDeadAttack() || IsAllEnemiesMorphing();

    public void AddKillCount(int add)
    {
        m_killCount += add;
        Hud.SetKillCount(m_killCount);
    }

    /// <summary>A side loses its monoliths when all have fallen, or all who defend them.</summary>
    public bool IsMonolithDestroyed(bool playerSide)
    {
        var side = GetPlayers(playerSide);
        return HaveMonolithsFallen(playerSide) || (Array.Exists(side, static cc => cc.IsMonolith())
            && HaveAllFallen(side, static cc => !cc.IsMonolith(), static cc => cc.IsDead() && !cc.AwaitsRevival()));
    }

    /// <summary>For the report, which does not count monoliths that have only lost their defenders.</summary>
    public void NoteFallenMonoliths() => is_monolith_destroyed |= HaveMonolithsFallen(true) || HaveMonolithsFallen(false);

    public bool IsCaptainDestroyed(bool playerSide) =>
        HaveAllFallen(GetPlayers(playerSide), static cc => cc.IsCaptain(), static cc => cc.IsFallenForGood());

    public static float GetTeamHPRatio(CharCtrl2[]? units)
    {
        float hp = 0, hpmax = 0;
        foreach (var cc in units ?? [])
        {
            hp += cc.hp;
            hpmax += cc.hpmax;
        }
        return hpmax == 0 ? 0 : hp / hpmax;
    }

    /// <summary>Decides a duel whose time is up; a draw is a loss.</summary>
    public bool CompareTeamHP() => GetTeamHPRatio(m_player) > GetTeamHPRatio(m_enemy);

    public int GetRaidHP() => m_raidHP;

    /// <summary>Notes that damage on its way will break the raid boss. Returns whether it is the damage that does so.</summary>
    public bool EstimateRaidHpBreak(long damage)
    {
        if (RaidHpAfter(-damage) != 0)
            return false;
        m_raidHpBreakEstimate = true;
        return m_raidHP > 0;
    }

    /// <summary>A broken raid boss cannot be healed.</summary>
    public void AddRaidHP(long add)
    {
        if (m_raidHP <= 0)
            return;
        m_raidHP = RaidHpAfter(add);
        Hud.SetRaidHP(m_raidHP);
    }

    public bool CheckRaidBroken() => Info.isRaid && m_raidHP == 0;

    public bool BreakRaidHPGauge()
    {
        if (!CheckRaidBroken())
            return false;
        Hud.VanishRaidHP();
        return true;
    }

    /// <summary>After a win by a quest's own rule the enemies that still stand leave. Returns whether this is such a quest.</summary>
    public bool EscapeRemainedEnemies()
    {
        if (!CheckRaidBroken() && !Info.isMonolithCode && !Info.isCaptain)
            return false;
        foreach (var cc in GetAlives(false) ?? [])
        {
            if (cc.IsRaidBoss())
                cc.EscapeWithDieAnime("");
            else
                cc.Escape(true);
        }
        return true;
    }

    public void SetHiscore(long v) => m_hiscore = Math.Min(Math.Max(m_hiscore, v), ATTACK_DAMAGE_MAX);

    /// <summary>The living member with the most specials; the support only when nobody else is left.</summary>
    public CharCtrl2? GetMvpChara()
    {
        var living = m_player.Where(cc => !cc.IsDead());
        return living.Where(cc => cc.m_guest == CharCtrl2.GuestType.None).OrderByDescending(cc => cc.mvpScore).ThenBy(cc => cc.posNo).FirstOrDefault()
            ?? living.FirstOrDefault();
    }

    public string GetMvpPosId() => GetMvpChara()?.posId ?? "";

    public void SetLastAttackChara(string posId) => m_lastAttackChara = posId;

    public string GetLastAttackChara() => m_lastAttackChara;

    /// <summary>Records why a blow ends the battle; <paramref name="posId"/> is empty unless it was a special.</summary>
    public void SetSpecialFinishChara(string posId, bool dead, bool raid, bool monolith, bool captain)
    {
        m_specialLastAttackChara = posId;
        SpecialLastAttackDead = dead;
        SpecialLastAttackRaid = raid;
        SpecialLastAttackMonolith = monolith;
        SpecialLastAttackCaptain = captain;
    }

    /// <summary>Forgets a finishing blow that has not finished the battle after all.</summary>
    public void UpdateSpecialLastAttack()
    {
        if (m_specialLastAttackType == SpecialLastAttackType.Dead && !IsAllEnemiesDeadWithoutReraise())
            ForgetFinish(SpecialLastAttackType.Dead);
        if (SpecialLastAttackRaid && Info.isRaid && m_raidHP != 0 && !m_raidHpBreakEstimate)
            ForgetFinish(SpecialLastAttackType.Raid);
        if (SpecialLastAttackMonolith && Info.isMonolithCode && !IsMonolithDestroyed(false))
            ForgetFinish(SpecialLastAttackType.Monolith);
        if (SpecialLastAttackCaptain && Info.isCaptain && !IsCaptainDestroyed(false))
            ForgetFinish(SpecialLastAttackType.Captain);
    }

    static bool StaysInTheFight(CharCtrl2 cc) => cc.IsStanding() || cc.AwaitsRevival();

    bool AnyCountedPlayer(Predicate<CharCtrl2> test)
    {
        foreach (var cc in m_player)
            if ((m_testFriendMemberDeadCheck || cc.m_guest == CharCtrl2.GuestType.None) && test(cc))
                return true;
        return false;
    }

    /// <summary>False for a side that has nobody of that kind.</summary>
    static bool HaveAllFallen(CharCtrl2[] side, Predicate<CharCtrl2> isOfKind, Predicate<CharCtrl2> hasFallen)
    {
        foreach (var cc in side)
            if (isOfKind(cc) && !hasFallen(cc))
                return false;
        return Array.Exists(side, isOfKind);
    }

    bool HaveMonolithsFallen(bool playerSide) =>
        HaveAllFallen(GetPlayers(playerSide), static cc => cc.IsMonolith(), static cc => cc.IsFallenForGood());

    int RaidHpAfter(long add) => (int)Math.Max(Math.Min(m_raidHP + add, m_raidMaxHP), 0);

    bool HasFinish(SpecialLastAttackType reason) => (m_specialLastAttackType & reason) != 0;

    void SetFinish(SpecialLastAttackType reason, bool on) =>
        m_specialLastAttackType = on ? m_specialLastAttackType | reason : m_specialLastAttackType & ~reason;

    void ForgetFinish(SpecialLastAttackType reason)
    {
        m_specialLastAttackChara = "";
        SetFinish(reason, false);
    }
}
