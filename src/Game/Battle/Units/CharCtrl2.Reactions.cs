using System.Collections;
using System.Globalization;
using Evasion = GlassTide.CharCtrl2.RecvActionResult.EvasionType;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// HP has already moved when a hit is played, perhaps by later actions too: what is shown comes from the result, not from m_hp.
public partial class CharCtrl2
{
    const string MissText = "miss";

    /// <summary>How much higher a damage number starts while the one before is still on screen.</summary>
    const int PopupStep = 10;

    int damagecount_d_ofs;
    SceneObject? damagecount_go;

    bool SharesRaidHP => IsRaidBoss() && Quest.isRaid;

    /// <summary>Plays back what the action did to this unit, and forgets the result.</summary>
    public void reaction(MagicData magic, int actionNo, bool chain, Action<CharCtrl2>? statusChangeCB)
    {
        if (magic.m_type == MagicData.typeID.attack)
            ReqDamage(actionNo, chain, statusChangeCB);
        else if (magic.m_type is MagicData.typeID.recover or MagicData.typeID.statusOnly)
            ReqRecovery(actionNo, chain, statusChangeCB);
    }

    /// <summary>Without a result the unit only recoils: the later blows of a magic with several.</summary>
    public void ReqDamage(int actionNo, bool chain, Action<CharCtrl2>? statusChangeCB)
    {
        if (FindRecvActionResult(actionNo) is not { } result)
        {
            Recoil("Damage");
            return;
        }
        if (result.m_antiDamageStatus == AntiDamageStatus.AbsorbHp)
        {
            ReqRecovery(actionNo, chain: false, statusChangeCB);
            return;
        }
        if (result.m_antiDamageStatus == AntiDamageStatus.AbsorbSp)
            GiveSp(m_playerSide, (float)result.m_antiDamage / SpPointsPerBar);
        ShowHP(result.m_nextHP);
        EscapeSpecialFx(result.m_nextHP);
        int link = chain ? result.m_linkCount : 0;
        if (result.m_evasioned == Evasion.Main)
            CreateDamageUI(MissText, link, 0, 0, 0, false);
        else
            CreateDamageUI(Digits(result.m_damage), link, result.m_linkRatio, result.m_linkRatioX, result.m_linkRatioAdd, false);
        AddRaidHP(-result.m_damage);
        if (!result.m_isSpecial)
            GiveSp(!m_playerSide, BattleCtrlParam2.CalcSpGaugePoint(result.m_damage, m_hpmax, result.m_linkCount));
        if (result.m_status != Status.None && SetStatusOf(result))
            statusChangeCB?.Invoke(this);
        RefreshGaugeEffect();
        if (result.m_prevHP == 0 && result.m_nextHP == 0 && !isDeadTransform())
            m_overkilled = true;
        RemoveRecvActionResult(actionNo);
        string? outcry = VoiceForHeavyHit(result);
        if (result.m_evasioned == Evasion.None)
        {
            Recoil(outcry ?? "Damage");
            return;
        }
        if (outcry != null)
            PlayVoice(outcry);
        ShowEffectOnBody(FightEffect.Evade);
        b_attack = false;
    }

    /// <summary>Plays back a recovery, a status-only action, absorbed damage or an HP change by share.</summary>
    public void ReqRecovery(int actionNo, bool chain, Action<CharCtrl2>? statusChangeCB)
    {
        if (FindRecvActionResult(actionNo) is not { } result)
            return;
        ShowHP(result.m_nextHP);
        if (result.m_rateStatus)
        {
            ShowRateChange(result, chain);
            statusChangeCB?.Invoke(this);
        }
        else
        {
            if (result.m_isDispZero || result.m_damage != 0)
                ShowRecovery(Math.Abs(result.m_damage), result.m_nextHP);
            else if (result.m_evasioned_status)
                ShowMiss(0);
            bool changed = result.m_status != Status.None && SetStatusOf(result);
            // A trance that copied something arrives as that magic: one that arrives as itself has failed.
            if (result.m_status == Status.Trance)
                ShowTranceFailure();
            else if (changed)
                statusChangeCB?.Invoke(this);
        }
        RefreshGaugeEffect();
        RemoveRecvActionResult(actionNo);
    }

    /// <summary>Plays back one tick of poison or regeneration.</summary>
    public void ReqVitalStatusReaction(int actionNo)
    {
        if (FindRecvActionResult(actionNo) is not { } result)
            return;
        ShowHP(result.m_nextHP);
        if (result.m_status == Status.Poison)
        {
            EscapeSpecialFx(result.m_nextHP);
            CreateDamageUI(Digits(result.m_damage), 0, 1, 1, 0, false);
            AwakeFromSleep();
            AddRaidHP(-result.m_damage);
        }
        else if (result.m_status == Status.Regene)
            ShowRecovery(Math.Abs(result.m_damage), result.m_nextHP);
        RemoveRecvActionResult(actionNo);
    }

    /// <summary>Damage without a stored result: from skills, statuses, scripts and reflection. It may kill.</summary>
    public void SkillDamage(long val, bool spcolor)
    {
        m_hp = ClampHP(m_hp - val);
        ShowHP(m_hp);
        EscapeSpecialFx(m_hp);
        SkillDamageExe(val, 0, spcolor);
        UpdateDeadAttack();
        DieIfNotDown("");
    }

    /// <summary>Shows direct damage, and takes it from the shared HP of a raid.</summary>
    public void SkillDamageExe(long val, int chain, bool spcolor)
    {
        CreateDamageUI(Digits(val), chain, 0, 0, 0, spcolor);
        if (SharesRaidHP)
            Fight.EstimateRaidHpBreak(val);
        AddRaidHP(-val);
        Recoil("Damage");
    }

    public void SkillRecovery(int val, bool applyHpRate)
    {
        if (applyHpRate && SideHpRate > 0)
            val = (int)(val * SideHpRate);
        // 64-bit, or a heal of a raid boss wraps to death.
        m_hp = ClampHP((long)m_hp + val);
        ShowHP(m_hp);
        ShowRecovery(val, m_hp);
    }

    /// <summary>The HP that this unit drained from the target, or -1. Ask before the target reacts: that deletes the result.</summary>
    public int CheckDrainRecovery(CharCtrl2 tgt, int actionNo) =>
        tgt.FindRecvActionResult(actionNo) is { m_status: Status.DrainAtk } result ? Math.Abs(result.m_drainDamage) : -1;

    /// <summary>Shows drained HP after a delay in seconds. The HP itself rose when the action started.</summary>
    public void DrainRecovery(int damage, int nextHp, float delay)
    {
        if (Owner.ActiveInScene)
            StartTask(DrainRecoveryExe(damage, nextHp, MathF.Max(0, delay)));
    }

    public IEnumerator DrainRecoveryExe(int damage, int nextHp, float delay)
    {
        yield return Wait.Seconds(delay);
        ShowHP(nextHp);
        ShowRecovery(Math.Abs((long)damage), nextHp);
    }

    public void CreateDamageUI(string damage, int chain, float linkRatio, float linkRatio2, float linkRatio3, bool spcolor)
    {
        damagecount_d_ofs = damagecount_go ? damagecount_d_ofs + PopupStep : 0;
        damagecount_go = Hud.CreateDamageUI2(this, damage, chain, linkRatio, linkRatio2, linkRatio3, damagecount_d_ofs, spcolor);
    }

    /// <summary>The HP that the damage would leave; negative damage heals. A unit that is down stays at 0.</summary>
    public int CalcHP(long damage) => IsDead() ? 0 : ClampHP(m_hp - damage);

    // Not Math.Clamp: the maximum is -1 until the unit is set up.
    public int ClampHP(long hp) => (int)Math.Max(Math.Min(hp, m_hpmax), 0);

    public void AwakeFromSleep()
    {
        if (m_status != Status.Sleep)
            return;
        SetStatus(Status.Awake, 0, 0, 0, 0);
        RefreshGaugeEffect();
    }

    /// <summary>Brings a fallen unit back with that many HP, at least 1. False if it stands or has escaped.</summary>
    public bool Revive(int hp, ReraiseType type)
    {
        if (!IsDead() || m_escaped)
            return false;
        RestartStage(StartType.Revival);
        StartStage(Quest.stageIndex, StartType.Revival);
        m_hp = ClampHP(Math.Max(hp, 1));
        SetNextAction(isPrev: type != ReraiseType.DeadTF);
        if (m_ui)
            m_ui.ResetHP(m_hp, m_hpmax);
        ClearEffectAll();
        Owner.Active = true;
        if (type != ReraiseType.DeadTF)
        {
            Disp(false);
            WarpOut(false);
        }
        reposition();
        Fight.AddSkillSe(FightSound.Revival);
        Fight.AdvSendDead(m_posIdStr, true);
        StartTask(DispCaptainMark());
        SwitchPassiveEffect(m_playerSide, false);
        return true;
    }

    /// <summary>Spends one of the revivals that the unit holds.</summary>
    public bool TryReraise()
    {
        if (m_reraiseStatus < 1)
            return false;
        int revivedHp = (int)(m_hpmax * m_reraisePercent);
        if (revivedHp < 1)
        {
            ResetReraiseStatus(true);
            return false;
        }
        // Reviving clears every slot, this one too.
        var held = (Count: m_reraiseStatus, Percent: m_reraisePercent, KeepTime: m_reraiseKeepTime, From: m_reraiseFromType,
            KeepWave: m_reraiseKeepWave, Effect: m_reraiseEffect, Key: m_reraiseKey);
        Revive(revivedHp, held.From);
        if (m_ui)
            m_ui.In();
        if (held.From != ReraiseType.DeadTF && BattleCtrl2.s_inst)
            BattleCtrl2.ShowEffect(BattleCtrl2.s_inst.m_specialChargeEffectName, Owner, true);
        if (held.Count > 1)
            SetReraiseStatus(held.Count - 1, held.Percent, held.KeepTime, held.From, held.KeepWave, held.Effect, held.Key, false);
        else
            ResetReraiseStatus(true);
        return true;
    }

    bool SetStatusOf(RecvActionResult result) => SetStatus(result.m_status, result.m_percent, result.m_statusKeepTime, result.m_statusInterval, 0);

    string? VoiceForHeavyHit(RecvActionResult result)
    {
        int border = (int)(m_hpmax * BattleCtrlParam2.GetPinchBorder());
        if (result.m_prevHP > border && m_hp <= border)
            return "Pinch";
        return result.m_damage >= (int)(m_hpmax * BattleCtrlParam2.GetCriticalDamageRatio()) ? "Critical" : null;
    }

    void Recoil(string voiceType)
    {
        Trigger(Motion.Damage);
        if (m_look)
            m_look.Flash();
        b_attack = false;
        PlayVoice(voiceType);
    }

    void GiveSp(bool playerSide, float bars)
    {
        if (bars > 0)
            Fight.AddSpGauge(playerSide, bars, true, PositionOf(GetCenter()));
    }

    void AddRaidHP(long amount)
    {
        if (SharesRaidHP)
            Fight.AddRaidHP(amount);
    }

    void ShowHP(int shown)
    {
        if (m_ui)
            m_ui.SetHP(shown);
    }

    void ShowRecovery(long amount, int nextHp)
    {
        EscapeSpecialFx(nextHp);
        Hud.CreateRecoverUI(Digits(amount), this, PositionOf(GetCenter02()));
        AddRaidHP(amount);
    }

    void ShowRateChange(RecvActionResult result, bool chain)
    {
        if (result.m_rateDamage < 0)
        {
            ShowRecovery(-(long)result.m_rateDamage, result.m_nextHP);
            return;
        }
        AwakeFromSleep();
        EscapeSpecialFx(result.m_nextHP);
        SkillDamageExe(result.m_rateDamage, chain ? result.m_linkCount : 0, true);
    }

    void ShowMiss(int chain)
    {
        CreateDamageUI(MissText, chain, 0, 0, 0, false);
        ShowEffectOnBody(FightEffect.Evade);
    }

    void ShowTranceFailure()
    {
        if (m_ui)
            m_ui.PlayTranceFailureFx();
        VOXEMan.Play(FightSound.SpecialFailed);
    }

    static string Digits(long number) => number.ToString(CultureInfo.InvariantCulture);
}
