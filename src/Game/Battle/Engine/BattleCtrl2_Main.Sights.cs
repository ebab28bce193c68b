using Element = GlassTide.PersonalityInfo.Element;

namespace GlassTide;

// The two target sights, and the fighter that an action aims at.
public partial class BattleCtrl2_Main
{
    /// <summary>The first lies on one of ours and draws the enemies' attacks; the second lies on an enemy.</summary>
    readonly Sight playerSight = new(), enemySight = new();

    /// <summary>While an action of the AI starts: the opponent that its sub cards attack when the AI aimed at a friend.</summary>
    CharCtrl2? m_pvpTarget;

    sealed class Sight
    {
        public CharCtrl2? Target;
        public TargetReason Reason;

        /// <summary>Not 0: it survives into the next wave.</summary>
        public int KeepWave;
    }

    public CharCtrl2? m_targetPlayer => playerSight.Target;
    public CharCtrl2? m_targetEnemy => enemySight.Target;
    public TargetReason m_targetReasonP => playerSight.Reason;
    public TargetReason m_targetReasonE => enemySight.Reason;
    public int m_targetKeepWaveP => playerSight.KeepWave;
    public int m_targetKeepWaveE => enemySight.KeepWave;

    public void SetTargetEnemy(CharCtrl2? cc, bool same_check, TargetReason reason, int keepWave, bool forceSet, bool sightUI) =>
        MoveSight(enemySight, cc, same_check, reason, keepWave, forceSet, sightUI);

    public void SetTargetPlayer(CharCtrl2? cc, bool same_check, TargetReason reason, int keepWave, bool forceSet, bool sightUI) =>
        MoveSight(playerSight, cc, same_check, reason, keepWave, forceSet, sightUI);

    /// <summary>Clears the sights; without <paramref name="forceInit"/> not those that last across waves.</summary>
    public void InitTarget(bool forceInit)
    {
        if (forceInit || playerSight.KeepWave == 0)
        {
            RemoveSight(playerSight, sightUI: false);
            Hud.InitTargetSightP();
        }
        if (forceInit || enemySight.KeepWave == 0)
        {
            RemoveSight(enemySight, sightUI: false);
            Hud.InitTargetSightE();
        }
    }

    /// <summary>Removes the sights of fighters that have left. With <paramref name="mode"/> 0 HP is enough, else the death must have begun.</summary>
    public void UpdateTarget(bool mode)
    {
        foreach (var sight in (ReadOnlySpan<Sight>)[enemySight, playerSight])
            if (sight.Target is { } cc && (!cc || cc.IsEscape() || (mode ? cc.IsDead() : cc.IsPerfectDead())))
                RemoveSight(sight, sightUI: true);
    }

    /// <summary>Removes any sight from that fighter.</summary>
    public void UpdateTarget(CharCtrl2 cc)
    {
        foreach (var sight in (ReadOnlySpan<Sight>)[enemySight, playerSight])
            if (sight.Target == cc)
                RemoveSight(sight, sightUI: true);
    }

    /// <summary>The sight, else the AI's choice, else an enemy's scripted preference, else anybody.</summary>
    public CharCtrl2? TargetSelect(ActionData act)
    {
        var aiTarget = string.IsNullOrEmpty(act.m_aiTarget) ? null : Ctrl.GetCharacterByPosId(act.m_aiTarget);
        m_pvpTarget = aiTarget;
        if (SightedBy(act.m_playerSide) is { } sighted)
            return sighted;
        var first = act.m_exe[0];
        bool isCombo = act.m_exe.Count > 1;
        var anybody = first.m_cc.SelectTargetOne(MagicData.typeID.attack, MagicData.scopeID.enemy, CharCtrl2.ActionTargetType.AliveOnly, isCombo);
        if (aiTarget)
        {
            m_pvpTarget = anybody;
            return aiTarget;
        }
        return act.m_playerSide ? anybody : ActionTargetSelect(first.m_cc, first.m_magic, isCombo) ?? anybody;
    }

    /// <summary>A random one of those that the enemy's action script prefers; null when there is none.</summary>
    public static CharCtrl2? ActionTargetSelect(CharCtrl2 exe, MagicData? magic, bool iscombo)
    {
        if (exe.m_actionTarget is not { Length: > 0 } word || !magic)
            return null;
        var candidates = exe.GetTargetCandidates(magic.m_type, magic.m_scope, null, CharCtrl2.ActionTargetType.AliveOnly, iscombo);
        var preferred = CharCtrl2.PickupShield([.. candidates.Where(cc => IsPreferred(cc, word))], iscombo);
        return preferred.Count > 0 ? preferred[Chance.Range(0, preferred.Count)] : null;
    }

    static bool IsPreferred(CharCtrl2 cc, string word) => word switch
    {
        "sex_male" => !cc.IsMonolith() && cc.param?.GetSex() == CharaInfo.Sex.Male,
        "sex_female" => !cc.IsMonolith() && cc.param?.GetSex() == CharaInfo.Sex.Female,
        "element_magic" => cc.element == Element.Magic,
        "element_military" => cc.element == Element.Military,
        "element_spirit" => cc.element == Element.Spirit,
        "element_light" => cc.element == Element.Light,
        "element_darkness" => cc.element == Element.Darkness,
        "chara_monolith" => cc.IsMonolith(),
        "chara_captain" => cc.IsCaptain(),
        _ => !cc.IsMonolith() && cc.m_cid == word,
    };

    /// <summary>The standing opponent on which that side's sight lies.</summary>
    CharCtrl2? SightedBy(bool playerSide)
    {
        var target = playerSide ? m_targetEnemy : m_targetPlayer;
        return target && target.IsStanding() ? target : null;
    }

    void RemoveSight(Sight sight, bool sightUI) => MoveSight(sight, null, false, TargetReason.None, 0, true, sightUI);

    void MoveSight(Sight sight, CharCtrl2? cc, bool sameCheck, TargetReason reason, int keepWave, bool forceSet, bool sightUI)
    {
        if (!forceSet && reason == TargetReason.Tap && sight.Reason == TargetReason.Skill)
            return;
        sight.Target = sameCheck && sight.Target == cc ? null : cc;
        sight.Reason = sight.Target ? reason : TargetReason.None;
        sight.KeepWave = keepWave;
        if (!sightUI)
            return;
        if (sight == playerSight)
            Hud.SetTargetSightP(sight.Target, reason == TargetReason.Skill);
        else
            Hud.SetTargetSightE(sight.Target, reason == TargetReason.Skill);
        if (sight.Target)
            VOXEMan.Play(FightSound.Target, VOXEMan.PlayOpt.Top);
    }
}
