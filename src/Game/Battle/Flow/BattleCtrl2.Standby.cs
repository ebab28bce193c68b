/*
 * Brings a loaded wave up to its intro. Init places the fighters, takes over a resumed battle's
 * counters and sets up the HUD. StandbyProc is then polled: it waits for the HUD, lets
 * CheckEnemyExchange restore transformed enemies, applies the traits, readies players and enemies,
 * and calls IntroSetup. While the exchange runs, m_wait above 0 holds the last phase. ResetTokusei
 * repeats the trait step on demand, with the fighters' values recomputed after it.
 */
using System.Collections;

namespace GlassTide;

// From a loaded wave to its intro: formation, HUD, traits, and the fighters' values.
public partial class BattleCtrl2
{
    /// <summary>Holds the last stand-by phase while enemies are being exchanged.</summary>
    const int ExchangeRunning = 100;

    /// <summary>
    /// Cast to int for LoadQuestStartTelop, so the order is part of the call: Quest 0, Boss 1,
    /// LastBoss 2.
    /// </summary>
    enum StartTelop { Quest, Boss, LastBoss }

    /// <summary>
    /// As long as no enemies are there, the stage data answers. Afterwards a boss counts only in
    /// the last wave, so one that appears earlier does not make a boss stage.
    /// </summary>
    public bool IsBossStage() => m_enemy.Length == 0 ? Info.IsBossStage() : Info.IsLastStage() && m_enemy.Any(unit => unit.IsBoss);

    public bool IsLastBossStage() => Info.IsLastStage() && m_enemy.Any(unit => unit.IsLastBoss);

    /// <summary>Applies the traits of both sides anew, and recomputes everybody's values.</summary>
    public void ResetTokusei()
    {
        // Both sides' traits are in place before the first ResetParam, since a trait may concern
        // the other side too.
        ApplyAllTokusei();
        foreach (var unit in Fighters)
            unit.ResetParam();
    }

    void Init()
    {
        InitLocation();
        SetLocation(Info.GetLocationNo(), BringsPlayers, setEnemy: true, camNoChange: false);
        // Enemies are always hidden at first, the players only where decks take turns.
        foreach (var unit in IsMultiDeck ? Fighters : m_enemy)
            unit.Disp(false);
        Hud.Init();
        // These are the values of a fresh battle; the load below overwrites them through ref when
        // the battle is resumed. It must come before InitUserPanel, which shows the drops, kills
        // and time it restores.
        int raidHP = Info.questInfo!.raidHP;
        long hiscore = 0;
        bool isResumed = ContinueInformationLoad(ref raidHP, ref hiscore);
        // Not for later waves or a retry, as the raid HP and the high score reached so far would
        // be set back.
        if (b_load1st && !m_retryStage)
        {
            if (Info.isRaid)
            {
                m_raidHP = raidHP;
                m_raidMaxHP = Info.questInfo.raidMaxHP;
                m_hiscore = hiscore;
            }
            InitUserPanel(Info.questInfo, isResumed);
        }
        if (Info.isRaid && m_enemy.Length > 0)
            Hud.SetRaidEnemyName(Info.GetEventCondition()?.GetText("raid_boss_name") ?? "");
        if (HasStartTelop)
            Hud.LoadQuestStartTelop((int)(!IsBossStage() ? StartTelop.Quest : IsLastBossStage() ? StartTelop.LastBoss : StartTelop.Boss));
    }

    /// <summary>
    /// The first wave always has a telop and later ones only with a boss; a retry shows none.
    /// </summary>
    bool HasStartTelop => !m_retryStage && (b_load1st || IsBossStage());

    void InitUserPanel(QuestInfo quest, bool isResumed)
    {
        var drops = m_rewardInterim;
        // The clock of a challenge counts up from 0, all others count down.
        float time = isResumed ? m_battleMain.m_timelimit : Info.isChallenge ? 0 : quest.timelimit;
        // Only a challenge has an upper end for its clock; 0 goes to the panel for all others.
        float timeMax = Info.isChallenge ? BattleInfo2.ChallengeSeconds : 0;
        Hud.InitUserPanel(new BattleUI2.UserPanelInitParam
        {
            m_mode = Info.isPVP ? BattleUserPanel2.Mode.PVP
                : Info.isRaid ? BattleUserPanel2.Mode.Raid
                : Info.isExplore && !Info.IsTimerMode() ? BattleUserPanel2.Mode.Explore
                : BattleUserPanel2.Mode.Normal,
            m_cp = drops.m_numCardN + drops.m_numCardR + drops.m_numCardSR + drops.m_numCardUR + drops.m_numCardLR,
            m_present = drops.m_numPresent,
            m_kill = m_killCount,
            m_timelimit = time,
            m_timemax = timeMax,
            m_raidHP = m_raidHP,
            m_raidMaxHP = m_raidMaxHP,
            m_explore = Info.exploreLevel,
        });
        if (isResumed)
            Hud.m_userPanel.InitSion(drops.m_numSion);
        // The panel gets the time in any case, the battle's own clock only here. A fresh timer
        // battle of 180 seconds sets 180, a resumed one the recorded rest.
        if (isResumed || Info.IsTimerMode())
        {
            m_battleMain.m_timelimit = time;
            m_battleMain.m_timemax = timeMax;
        }
        if (Info.isPVP)
            Hud.SetUsername(quest.vsuser?.m_nickname ?? "", quest.user?.m_nickname ?? "");
    }

    void StandbyProc()
    {
        switch (m_procPhase)
        {
            // The HUD is asked only once the frames are counted down, and the phase lasts until
            // both conditions hold.
            case ProcPhase.Standby_Wait when CountDownFrames() && Hud.IsInitialized():
                m_battleMain.EmptyAssistSpGauge(true);
                m_battleMain.EmptyAssistSpGauge(false);
                EnterAfterFrames(4, ProcPhase.Standby_End);
                break;
            case ProcPhase.Standby_End when CountDownFrames():
                Enter(ProcPhase.Standby_Finish);
                // The task raises m_wait in its first step, which must happen before the next
                // phase is polled, or the wave would begin during the exchange.
                StartTask(CheckEnemyExchange());
                break;
            case ProcPhase.Standby_Finish when m_wait <= 0:
                // Follows the exchange, so that the traits are read from the parameters of the
                // form an enemy now has.
                ApplyAllTokusei();
                ReadyPlayers();
                ReadyEnemies();
                IntroSetup();
                break;
        }
    }

    /// <summary>In a battle that is taken up again, the enemies who had transformed do so once more.</summary>
    IEnumerator CheckEnemyExchange()
    {
        m_wait = ExchangeRunning;
        foreach (var unit in m_enemy)
        {
            int transformations = JsonUtil.GetInt(ResumedEntry("enemy", unit), "morphStatus");
            if (transformations <= 0)
                continue;
            var record = unit.param;
            ParamWatcher.GetModelNameFromPersonalID(record.m_cardId, out string? model, out _, out string? talk, out string? shape, out _);
            // Built from the model before the transformations, so it has to be taken before the
            // loop changes m_cardId.
            unit.reraiseKey = model + talk + shape;
            // Each form names its successor, so they are gone through one by one: with morphStatus
            // 2 and a chain A, B, C, the first pass sets B and the second C. A form without a
            // successor ends the loop early.
            for (int i = 0; i < transformations && record.info is { m_change_enemy_id: { Length: > 0 } next } form; i++)
            {
                record.m_cardId = form.m_change_persona_id ?? record.m_cardId;
                record.m_id = next;
                record.SetInfo(ParamWatcher.CulcCharaParam(next, record.m_lv, form.m_growType), playerSide: false);
            }
            // Personality, voice and model are set once, for the final form; the forms in between
            // are never loaded.
            record.SetMainPersonality(record.m_cardId, record.m_cosCardId, record.m_subCardId, record.m_cardMaxLv);
            yield return ExchangeModelandVoice(unit);
            yield return RestoreModel(unit, changeMagic: true, doReposition: false, ModelEffect.None, nameCheck: true);
        }
        // Released only after the last enemy, as StandbyProc goes on as soon as this is 0.
        m_wait = 0;
    }

    void ReadyPlayers()
    {
        // Players who come over from the wave before are not initialized again and take nothing
        // from the record; only the priority of their applied traits is settled anew.
        if (!BringsPlayers)
        {
            foreach (var unit in m_player)
                unit.ApplyAppliedTokuseiPriority(null);
            return;
        }
        foreach (var unit in m_player)
        {
            unit.Init();
            if (ResumedEntry("player", unit) is { } entry)
                RestorePlayer(unit, entry);
        }
        CharCtrl2.SwitchPassiveEffect(true, true);
    }

    void ReadyEnemies()
    {
        foreach (var unit in m_enemy)
        {
            unit.Init();
            // The entry was written by SetCRData; it is applied after Init so that Init cannot
            // overwrite it.
            if (ResumedEntry("enemy", unit) is { } entry)
                unit.SetEnemyStatForCR(entry);
        }
        CharCtrl2.SwitchPassiveEffect(false, true);
    }

    void ApplyAllTokusei()
    {
        // Both sides are cleared before either is applied. Clearing the second side after the
        // first had been applied would wipe out what the first had laid on it.
        foreach (var unit in Fighters)
            unit.ResetAppliedTokusei();
        _ApplyTokusei(true);
        _ApplyTokusei(false);
    }

    /// <summary>A trait that the quest gives to a whole side stands for those of all its cards.</summary>
    void _ApplyTokusei(bool playerSide)
    {
        var friends = playerSide ? m_player : m_enemy;
        var enemies = playerSide ? m_enemy : m_player;
        if ((playerSide ? Info.questInfo?.deckTokusei : Info.questInfo?.stageTokusei) is { } trait)
        {
            // Players are matched by m_cid and enemies by enemyId. The holder is null when the
            // trait names nobody or no unit matches, and the trait is applied all the same.
            var holder = string.IsNullOrEmpty(trait.m_exe_id) ? null : Array.Find(friends, unit => (playerSide ? unit.m_cid : unit.enemyId) == trait.m_exe_id);
            ApplyTokuseiExe(trait.m_tokusei_info, trait.m_tokusei_lv, trait.tokusei_available, playerSide, holder, friends, enemies);
            return;
        }
        // One array serves all cards of the side, and each unit with a trait is passed as its own
        // holder.
        bool[] usable = [true, true];
        foreach (var unit in friends.Where(unit => unit.param.m_isTokusei != 0))
            ApplyTokuseiExe(unit.param.GetTokusei(), unit.param.m_tokuseiLv, usable, unit.m_playerSide, unit, friends, enemies);
    }
}
