using System.Collections;

namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>The model change's effects: into the other form, and back.</summary>
    const int TransformEffect = 1, TransformBackEffect = 2;

    public DeadAtkType m_deadAtk;

    /// <summary>The death that the killing magic chose, kept while the unit makes its dying attack.</summary>
    public string? m_deadEffectName;

    /// <summary>The animator state whose end completes the death.</summary>
    AwaitedState m_deadNameHash;

    public EscapeType escapeType => m_param?.escape switch
    {
        var word when IsWord(word, "normal") => EscapeType.Immediate,
        var word when IsWord(word, "atk") => EscapeType.Attack,
        var word when IsWord(word, "spatk") => EscapeType.Special,
        var word when IsWord(word, "action") => EscapeType.Action,
        _ => EscapeType.None,
    };

    public DeadAtkType deadAtkType => m_param?.dead_atk switch
    {
        var word when IsWord(word, "atk") => DeadAtkType.Attack,
        var word when IsWord(word, "sp") => DeadAtkType.Special,
        _ => DeadAtkType.None,
    };

    /// <summary>A death or retreat animation has begun.</summary>
    bool IsFalling => ModelAnimator is { } animator && animator.GetBool(Motion.DeadFlag);

    public bool CheckActionNoIsCauseOfDeath(int actionNo) => actionNo == m_deadActionNo;

    /// <summary>Drops the dying attack of a fallen unit that cannot make it.</summary>
    public void UpdateDeadAttack()
    {
        if (IsDead() && (IsHelpless() || (m_deadAtk == DeadAtkType.Special && !IsSpecialMagicUsable())))
            m_deadAtk = DeadAtkType.None;
    }

    public void DieIfNotDown(string? _animName)
    {
        if (IsDead() && !IsFalling)
            DieImpl(_animName, false);
    }

    public void Die(string? animName) => DieImpl(animName, false);

    /// <summary>Removes an enemy that is still standing when the battle is decided.</summary>
    public void EscapeWithDieAnime(string? animName)
    {
        m_escaped = true;
        m_deadAtk = DeadAtkType.None;
        DieImpl(animName, true);
    }

    /// <summary>Begins the death. With <paramref name="force"/> the unit neither transforms nor, as a boss, retreats.</summary>
    public void DieImpl(string? animName, bool force)
    {
        if (m_die)
            return;
        if (m_deadAtk != DeadAtkType.None)
        {
            m_deadEffectName = animName;
            return;
        }
        m_hp = 0;
        bool revives = m_reraiseStatus > 0;
        bool transforms = !revives && !force && isDeadTransform();
        if (!transforms)
            PlayDeath(animName, force);
        m_dropItemPos01 = PositionOf(GetCenter());
        m_dropItemPos02 = PositionOf(GetCenter02());
        m_dropItemWaitSec = DropDelay;
        m_noDrop = revives || transforms;
        ResetAntiStatus(m_antiStatus, true);
        m_die = true;
        m_deadEffectName = null;
        PlayVoice(transforms ? "Damage" : "Dead");
        LeaveFight();
    }

    /// <summary>The unit flees. It counts as no kill and drops nothing.</summary>
    public void Escape(bool force)
    {
        if ((!force && escapeType == EscapeType.None) || IsDead() || IsFalling)
            return;
        m_hp = 0;
        PlayRetreatAnim();
        m_escaped = true;
        m_escapeSign = true;
        m_deadAtk = DeadAtkType.None;
        LeaveFight();
    }

    /// <summary>Marks the unit as about to flee: from now on nobody targets it.</summary>
    public void EscapeSign()
    {
        if (escapeType != EscapeType.None && !IsDead() && !IsFalling)
            m_escapeSign = true;
    }

    public void EscapeReset()
    {
        m_escaped = false;
        m_escapeSign = false;
    }

    public bool IsEscapeSign() => m_escapeSign;

    /// <summary>Whether the HP is low enough to flee; None for a unit that does not go by HP.</summary>
    public EscapeHPState IsEscapeHPState()
    {
        if (IsDead())
            return EscapeHPState.NG;
        if (m_param.escape_value == 0)
            return EscapeHPState.None;
        return HpPercent(m_hp) < m_param.escape_value ? EscapeHPState.OK : EscapeHPState.NG;
    }

    public void PlayRetreatAnim()
    {
        Fall(Motion.Retreat);
        VOXEMan.Play("bt_dead_runaway");
        m_die = true;
    }

    public void TimeoutRetreat()
    {
        if (IsMoveTypeWarp)
            WarpIn();
        else
            PlayRetreatAnim();
    }

    public bool IsParadeStatusEnd() => m_paradeStatus && m_paradeKeepTime <= 0;

    /// <summary>Transforms the unit for the time that its card allows, or turns it back.</summary>
    public IEnumerator DoMetamor(bool on, bool changeMagic)
    {
        if (m_param?.GetMetamorInfo() is not { } metamor)
            yield break;
        float keepTime = metamor.m_keepTimeDefault + metamor.m_keepTimeDelta * (m_param.m_cardLv - 1);
        if (keepTime <= 0)
            yield break;
        yield return Fight.StartTask(on
            ? Fight.ChangeSDModelCor(this, m_param.assetNameForMetamor, metamor.m_cardId, changeMagic, metamor.m_charaGrowId,
                true, TransformEffect, false, null)
            : Fight.ChangeSDModelCor(this, m_param.assetName, m_param.m_cardId, changeMagic, null, true, TransformBackEffect, false, null));
        SetParadeStatus(on, keepTime);
    }

    public string GetCurrentCardId() => m_paradeStatus && m_param?.GetMetamorInfo() is { } metamor ? metamor.m_cardId : m_param?.m_cardId ?? "";

    public void SetHPforTutorial(float percent) => ShowHP(SetHP((int)(m_hpmax * percent)));

    public void SetDamageFilterForTutorial(string? word) => m_damageFilter = word?.ToUpperInvariant() switch
    {
        "NORMAL" or "MONO" => DamageFilter.Normal,
        "COMBO" or "SERIAL" => DamageFilter.Combo,
        "SPECIAL" => DamageFilter.Special,
        "ALL" => DamageFilter.All,
        _ => DamageFilter.None,
    };

    enum DeathStyle { Normal, Boss, Retreat }

    void PlayDeath(string? animName, bool force)
    {
        if (m_playerSide)
        {
            Fall(Motion.Dead);
            VOXEMan.Play("bt_dead_normal");
            return;
        }
        switch (EnemyDeathStyle(force))
        {
            case DeathStyle.Retreat:
                PlayRetreatAnim();
                break;
            case DeathStyle.Boss:
                Fall(Motion.BossDead);
                ShowEffect(FightEffect.BossDeath);
                VOXEMan.Play("bt_dead_boss");
                break;
            default:
                // One name stands for the trigger, the state, the effect and the sound.
                string name = string.IsNullOrEmpty(animName) ? Motion.Dead : animName;
                Fall(name);
                ShowEffect(GetCharaType() == CharaInfo.Type.VTank ? $"{name}_large" : name);
                if (!string.IsNullOrEmpty(animName))
                    VOXEMan.Play($"bt_{name}");
                break;
        }
        Fight.AddKillCount(1);
    }

    /// <summary>A boss only withdraws while there is more of it to come: a later wave, or shared HP of a raid.</summary>
    DeathStyle EnemyDeathStyle(bool force)
    {
        if (IsMonolith())
            return IsBoss ? DeathStyle.Boss : DeathStyle.Normal;
        if (IsRaidBoss() && Fight.GetRaidHP() == 0)
            return DeathStyle.Boss;
        if (IsRaidBoss() && Fight.GetRaidHP() > 0 && Quest.IsLastStage() && !force)
            return DeathStyle.Retreat;
        if (!IsBoss)
            return DeathStyle.Normal;
        return force || Quest.IsLastStage() ? DeathStyle.Boss : DeathStyle.Retreat;
    }

    void Fall(string trigger)
    {
        if (ModelAnimator is { } animator)
            animator.Set(Motion.DeadFlag, true);
        Trigger(trigger);
        m_deadNameHash = new AwaitedState(trigger);
    }

    void LeaveFight()
    {
        b_attack = false;
        m_activeTime = 0;
        ShowCaptainMark(false);
        if (m_ui)
            m_ui.Out();
        Fight.AdvSendDead(m_posIdStr, false);
        m_dieForAdv = true;
        SwitchPassiveEffect(m_playerSide, false);
    }

    void UpdateDeathEnd()
    {
        if (m_down || !m_die || !IsFalling || !HasPlayed(m_deadNameHash))
            return;
        m_down = true;
        FrameOut();
    }
}
