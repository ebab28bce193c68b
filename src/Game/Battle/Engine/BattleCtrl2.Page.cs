namespace GlassTide;

// The calls to the battle page. Each clears its flag and the page's answer sets it; the phase machine waits for the flag.
public partial class BattleCtrl2
{
    const int SkillCommandVersion = 2;

    /// <summary>Sets the page up and gives it the quest, once per battle.</summary>
    public void AdvStart()
    {
        if (m_advStart)
            return;
        m_adv.Init(() =>
        {
            m_adv.SetData(Info.questJson?.Copy() ?? new Json());
            m_advStart = true;
            if (Info.isTutorial)
                Hud.SetPauseButtonEnable(false);
            Info.questJson = null;
        });
    }

    /// <summary>Loads the cast of the current wave.</summary>
    public void AdvLoad(Action? halfway_func)
    {
        m_advLoad = false;
        m_adv.UpdateDeck(Info.GetCurrentStageId(), IsMultiDeck);
        m_adv.LoadCharas(Info.GetCurrentStageId(), IsMultiDeck, halfway_func, AdvLoadCB, Info.isPVP);
    }

    public void AdvWaveInit(Action<Json?>? cb) => m_adv.StartMultiDeckWaveInit(Info.stageIndex, m_battleMain.GetMultiDeckCharaDataForJS(), cb);

    /// <summary>Asks which skills fire before this wave. The tutorial's script fires its own.</summary>
    public void AdvSkill()
    {
        m_advSkill = Info.isTutorial;
        if (!Info.isTutorial)
            m_adv.StartIntervalSkill(SkillCommandVersion, m_battleMain.GetBattleDataForJS(), AdvSkillCB);
    }

    public void AdvSkillCB(Json? answer)
    {
        answer ??= new Json();
        var effects = GetAdvEffectCmd(answer);
        var damages = GetAdvDamageCmd(answer);
        var factors = GetAdvCharaStatusCmd(answer);
        switch (JsonUtil.GetString(answer, "com", ""))
        {
            case "skill":
                StartTask(AdvSkill_SingleApplyCor(answer, effects, damages, factors));
                break;
            case "skill2":
                Hud.TermWaveTelop();
                StartTask(AdvSkill_MultiApplyCor(answer, effects, damages, factors, SkillInterval));
                break;
            default:
                DoAdvEffectCmd(effects);
                DoAdvDamageCmd(damages);
                DoAdvCharaStatusCmd(factors);
                m_advSkill = true;
                break;
        }
    }

    /// <summary>Offers to continue after a defeat.</summary>
    public void AdvRetry()
    {
        m_advRetry = false;
        m_adv.StartContinue(AdvRetryCB);
    }

    /// <summary>The closing words of a duel or a raid.</summary>
    public void AdvResultFirst(Action<Json?>? cb)
    {
        if (Info.isPVP)
            m_adv.StartPVPResult(m_winFlag, cb);
        else
            m_adv.StartRaidResult(cb);
    }

    public void AdvResult(bool win)
    {
        m_advResult = false;
        var result = new ADVBattle.BtlResultParam
        {
            m_win = win,
            m_result_skip = IsResultSkipEnable(),
            m_lvup_player = HasLevelledUp(ParamWatcher.player),
            m_lvup_charas = [.. m_player.Where(cc => HasLevelledUp(ParamWatcher.charas?[cc.m_cid])).Select(cc => cc.posId)],
        };
        m_adv.StartBtlResult(result, AdvResultCB);
    }

    /// <summary>Queues a death, an escape or a revival for the page.</summary>
    public void AdvSendDead(string posId, bool revive) => (revive ? m_advSendRevival : m_advSendDead).Add(posId);

    /// <summary>Deaths go first: a fighter can fall and revive in one frame.</summary>
    public void AdvSendDeadUpdate()
    {
        SendQueued(m_advSendDead, false);
        SendQueued(m_advSendRevival, true);
    }

    static bool HasLevelledUp(Json? record) => JsonUtil.GetInt(record, "dLevel") != 0;

    void AdvLoadCB() => m_advLoad = true;

    void AdvResultCB(Json? answer) => m_advResult = true;

    void AdvRetryCB(Json? answer)
    {
        m_selectRetry = m_adv.contFl;
        m_advRetry = true;
    }

    void SendQueued(List<string> posIds, bool revive)
    {
        if (posIds.Count == 0)
            return;
        m_adv.SendDead(posIds.ToArray(), revive);
        posIds.Clear();
    }
}
