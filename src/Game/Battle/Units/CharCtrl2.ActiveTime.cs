namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>The active time (AT): the unit may act when it reaches <see cref="m_activeTimeFull"/>.</summary>
    public float m_activeTime;

    /// <summary>The AT as the last gain left it; pages and the auto-play read this one.</summary>
    public float m_activeTime_0;

    public float m_activeTimeFull = 100;

    /// <summary>Steps of the overlay's gauge.</summary>
    public int m_atmax = 10000;

    /// <summary>Estimated frames until the gauge is full; -1 when it does not grow.</summary>
    public float m_atRemainCnt;

    public bool m_activeTimeInitialized;

    /// <summary>Frames that an enemy with a full gauge still waits.</summary>
    public int m_actionDelay;

    public float m_stunTime;
    public bool m_doAction, m_pause;
    [NotAuthored] public LinkedListNode<BattleCtrl2_Main.ActionData>? m_actionDataNode;
    [NotAuthored] public List<CharCtrl2>? m_targets;

    /// <summary>The enemy script: the number of the step taken last, and the indices of the next and of the previous step.</summary>
    public int m_actionStepNo, m_actionStep, m_actionPrev;

    /// <summary>The target word of the current script step.</summary>
    public string? m_actionTarget;

    /// <summary>Percent chance that an enemy uses its special.</summary>
    public int m_useSpRate;

    /// <summary>The next action is the special; and that choice cannot be withdrawn.</summary>
    public bool m_useSpNext, m_lockSpNext;

    public bool m_touchOk = true;

    /// <summary>The unit was touched during its current gauge.</summary>
    public bool b_touch;

    public ActionType m_tutorialActionWait;
    [NotAuthored] public Action? m_tutorialActionEndCB;

    [NotAuthored] public LinkedListNode<BattleCtrl2_Main.ActionData>? actionDataNode { get => m_actionDataNode; set => m_actionDataNode = value; }
    public bool useSpNext { get => m_useSpNext; set => m_useSpNext = value; }
    public bool lockSpNext { get => m_lockSpNext; set => m_lockSpNext = value; }
    public int useSpRate { get => m_useSpRate; set => m_useSpRate = value; }
    public int actionDelay { get => m_actionDelay; set => m_actionDelay = value; }
    public ActionType tutorialActionWait { get => m_tutorialActionWait; set => m_tutorialActionWait = value; }
    [NotAuthored] public Action? tutorialActionEndCB { get => m_tutorialActionEndCB; set => m_tutorialActionEndCB = value; }

    public bool IsActiveTimeFull => m_activeTime >= m_activeTimeFull && m_actionDelay < 1;

    int GaugeSteps => m_atmax / (int)m_activeTimeFull;

    public static string GetActionTypeStr(ActionType type) => type switch
    {
        ActionType.SingleNormal => "mono",
        ActionType.ChainNormal => "serial",
        ActionType.Special => "special",
        ActionType.All => "all",
        _ => "",
    };

    public static ActionType GetActionTypeByStr(string? word) => word switch
    {
        "mono" => ActionType.SingleNormal,
        "serial" => ActionType.ChainNormal,
        "special" => ActionType.Special,
        _ => ActionType.All,
    };

    /// <summary>Fills the gauge by one frame.</summary>
    public void UpdateAT()
    {
        if (BattleCtrl2.IsPause() || m_pause || IsDead() || m_doAction)
            return;
        if (m_stunTime > 0)
            m_stunTime = MathF.Max(m_stunTime - Clock.Delta, 0);
        else if (m_activeTime < m_activeTimeFull)
        {
            float add = BattleCtrlParam2.CalcActiveTimeSpeed(this);
            if (!IsHelpless())
                _add_at(add);
            if (m_activeTime >= m_activeTimeFull)
                aiActionInit = false;
            m_atRemainCnt = add > 0 ? (m_activeTimeFull - m_activeTime) / add : -1;
        }
        if (!m_playerSide && m_activeTime >= m_activeTimeFull && m_actionDelay >= 1)
            m_actionDelay--;
    }

    /// <summary>Adds AT within 0 and full. Returns what was asked for, or 0 for a unit that never acts.</summary>
    public int _add_at(float add)
    {
        if (IsMonolith() || IsHalt())
            add = 0;
        bool wasFull = m_activeTime >= m_activeTimeFull;
        m_activeTime += add;
        if (m_activeTime >= m_activeTimeFull)
        {
            m_activeTime = m_activeTimeFull;
            ShowReadyEffectSoon();
            b_touch = false;
            if (m_playerSide && !wasFull)
                PlayerReadyVoice();
        }
        else if (m_activeTime < 0)
            m_activeTime = 0;
        m_activeTime_0 = m_activeTime;
        SetAT();
        if (IsHelpless())
            ShowGaugeEffect(false);
        return (int)add;
    }

    public void SetAT()
    {
        if (m_ui)
            m_ui.SetTime(_get_at_gauge_val());
    }

    public int _get_at_gauge_val() => (int)(m_activeTime * GaugeSteps);

    /// <summary>Redraws the gauge without animation, after setting the AT unless <paramref name="at"/> is negative.</summary>
    public void ResetAT(float at)
    {
        if (!m_ui)
            return;
        if (at >= 0)
            m_activeTime = at;
        m_ui.ResetTime(Math.Min(_get_at_gauge_val(), m_atmax), m_atmax);
    }

    public float GetActiveTime() => m_activeTime_0;

    public float GetActiveTimeRatio() => m_activeTime_0 / m_activeTimeFull;

    public float GetActiveTimeRemainCount() => m_atRemainCnt;

    public void SetActiveTimeForTutorial(float ratio) => ResetAT(m_activeTimeFull * ratio);

    public void SetPause(bool on) => m_pause = on;

    public bool IsPause() => m_pause;

    public bool IsActionEnable() => !IsDead() && IsActiveTimeFull && m_actionDataNode == null && !IsHelpless();

    public void PlayerReadyVoice()
    {
        if (VOXEMan.Play("bt_atb_full") is { Length: > 0 } id && BattleCtrl2.s_inst)
            VOXEMan.SetVolume(id, BattleCtrl2.s_inst.m_atbFullVolume);
        PlayVoice("Ready");
    }

    /// <summary>Calls out, if the fight has breath for it. Opponents are heard only when they attack and fall.</summary>
    /// <param name="index">Which line of that kind, if it was not heard just now; -1 for any.</param>
    public void PlayVoice(string voiceType, int index = -1)
    {
        if (IsMonolith() || !m_playerSide && voiceType is not ("Attack" or "Dead"))
            return;
        if (BattleCalls.Choose(voiceDataName, voiceType, Quest.VoiceLines(voiceDataName, voiceType), index) is { } line)
            Quest.PlayVoice(voiceDataName, voiceType, line);
    }

    /// <summary>Prepares the next action: an enemy takes its next script step, or with <paramref name="isPrev"/> the last one again.</summary>
    public bool SetNextAction(bool isPrev = false, bool enemySpUseForce = false)
    {
        if (IsDead() || !m_magicSet.m_magicN)
            return false;
        if (m_playerSide || Quest.isPVP)
            m_actionDelay = 0;
        else
        {
            m_actionDelay = BattleCtrlParam2.GetEnemyActionDelay();
            if (isPrev)
                m_actionStep = m_actionPrev;
            m_useSpRate = ActionCtrl(m_useSpRate);
            if (IsSpecialMagicUsable() && (RollSpecial() || enemySpUseForce))
                AnnounceSpecial();
        }
        b_touch = false;
        return true;
    }

    public void SetNextActionForTutorial(bool special) => SetNextAction(false, special);

    /// <summary>Takes the next step of the enemy script, and returns its chance of a special.</summary>
    public int ActionCtrl(int useSpRate)
    {
        if (m_param?.m_actions is not { Length: > 0 } actions)
            return useSpRate;
        m_actionPrev = Math.Clamp(m_actionStep, 0, actions.Length - 1);
        var step = actions[m_actionPrev];
        m_actionStepNo = step.m_step;
        m_actionStep = step.m_stepback != 0 ? Math.Max(step.m_stepback - 1, 0) : m_actionPrev + 1;
        m_actionTarget = step.m_target;
        bool escapes = !string.IsNullOrEmpty(step.m_escape);
        m_param.escape = escapes ? step.m_escape : "";
        m_param.escape_value = escapes ? step.m_escape_value : 0;
        return step.TypeParam(ActionValue(step)) ? step.m_sp_rate_true : step.m_sp_rate_false;
    }

    /// <summary>The measure that a script step compares.</summary>
    public int ActionValue(StageInfo.Enemy.Action action) => action.m_func switch
    {
        // 64-bit, or the percentage of a raid boss wraps.
        StageInfo.Enemy.Func.HP => m_hpmax > 0 ? (int)(m_hp * 100L / m_hpmax) : 0,
        StageInfo.Enemy.Func.PLAYER => CountStanding(playerSide: true),
        StageInfo.Enemy.Func.ENEMY => CountStanding(playerSide: false),
        StageInfo.Enemy.Func.METAMOR => m_paradeStatus ? 1 : 0,
        _ => 0,
    };

    /// <summary>An enemy that will flee instead of using its special shows no warning while its HP is low enough for that.</summary>
    public void EscapeSpecialFx(int hp)
    {
        if (!m_useSpNext || escapeType != EscapeType.Immediate || m_param.escape_value == 0 || !m_ui)
            return;
        bool warns = HpPercent(hp) >= m_param.escape_value;
        if (warns != m_ui.IsShowEnemySpFx())
            m_ui.ShowEnemySpFx(warns);
    }

    public void ResetEnemySpWaiting()
    {
        if (m_playerSide || !m_useSpNext || m_lockSpNext)
            return;
        m_useSpNext = false;
        ShowSpecialWarning(false);
    }

    /// <summary>Moves on to the next element of the card's list, if it has one.</summary>
    public void SetNextElement()
    {
        if (ModelCard?.m_changeElements is not { Length: > 1 } elements)
            return;
        int next = m_elementChangeNo + 1 < elements.Length ? m_elementChangeNo + 1 : 0;
        if (elements[next] == PersonalityInfo.Element.StopChanging)
            return;
        m_element = elements[next];
        m_elementChangeNo = next;
        if (!m_ui)
            return;
        m_ui.SetElementIcon(m_element);
        m_ui.PlayElementChangeFx();
    }

    /// <summary>The unit's action was queued: its gauge stays empty until <see cref="RemoveAction"/>.</summary>
    public void StandbyAction()
    {
        m_activeTime = 0;
        if (m_ui)
            m_ui.ResetTime(0, m_atmax);
        m_doAction = true;
        b_attack = false;
    }

    public void Touch(bool fl)
    {
        b_touch = fl;
        ShowReadyEffectSoon();
    }

    public bool IsTouched() => b_touch;

    public bool IsTouchOk() => m_touchOk;

    public void SetTouchOk(bool ok) => m_touchOk = ok;

    /// <summary>Arms the tutorial's wait for an action. False: the special has no cut-in, and <paramref name="endCB"/> tells its end.</summary>
    public bool SetTutorialActionWait(ActionType type, Action? endCB)
    {
        m_tutorialActionWait = type;
        bool endsByCallback = type == ActionType.Special && !GetSpecialMagicSeq();
        m_tutorialActionEndCB = endsByCallback ? endCB : null;
        return !endsByCallback;
    }

    bool RollSpecial() => m_param != null && !IsHalt() && BUtil.per_check(m_useSpRate);

    void AnnounceSpecial()
    {
        if (escapeType != EscapeType.Immediate)
        {
            m_useSpNext = true;
            ShowSpecialWarning(true);
            return;
        }
        m_useSpNext = m_param.escape_value > 0;
        ShowSpecialWarning(m_useSpNext && HpPercent(m_hp) >= m_param.escape_value);
    }

    void ShowSpecialWarning(bool show)
    {
        if (m_ui)
            m_ui.ShowEnemySpFx(show);
    }

    void ShowGaugeEffect(bool show)
    {
        if (m_ui && m_ui.m_at)
            m_ui.m_at.ShowEffect(show);
    }

    /// <summary>The gauge glows again if the unit is ready to act.</summary>
    void RefreshGaugeEffect()
    {
        if (!IsHelpless() && IsActiveTimeFull)
            ShowGaugeEffect(true);
    }

    static int CountStanding(bool playerSide) => Side(playerSide).Count(unit => unit && unit.IsStanding());
}
