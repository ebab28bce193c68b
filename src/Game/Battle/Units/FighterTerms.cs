namespace GlassTide;

/// <summary>The conditions of a fighter that the rules of the fight are written in.</summary>
static class FighterTerms
{
    /// <summary>Alive and on the field.</summary>
    public static bool IsStanding(this CharCtrl2 cc) => !cc.IsDead() && !cc.IsEscape();

    /// <summary>Dead on the field; one that has escaped has no HP either, but has not fallen.</summary>
    public static bool IsFallen(this CharCtrl2 cc) => cc.IsDead() && !cc.IsEscape();

    public static bool AwaitsRevival(this CharCtrl2 cc) => cc.IsFallen() && (cc.reraiseStatus > 0 || cc.isDeadTransform());

    public static bool IsFallenForGood(this CharCtrl2 cc) => cc.IsFallen() && !cc.AwaitsRevival();

    /// <summary>It strikes once more before it dies.</summary>
    public static bool MakesDeadAttack(this CharCtrl2 cc) => cc.IsFallen() && cc.m_deadAtk != CharCtrl2.DeadAtkType.None;

    public static bool IsTransforming(this CharCtrl2 cc) => cc.IsFallen() && (cc.isDeadTransform() || cc.morphNow);

    /// <summary>Its fall or retreat has been played to the end.</summary>
    public static bool IsGone(this CharCtrl2 cc) => cc.IsDown() || cc.IsVanished;

    public static bool IsDying(this CharCtrl2 cc) => cc.IsDead() && !cc.IsGone();

    /// <summary>Asleep or stopped: its gauge neither grows nor lets it act.</summary>
    public static bool IsHelpless(this CharCtrl2 cc) => cc.status is CharaInfo.Status.Sleep or CharaInfo.Status.Stop;

    /// <summary>A fallen fighter whose model has to be built anew before it can stand up.</summary>
    public static bool NeedsNewModel(this CharCtrl2 cc) => cc.IsFallen() && cc.param is { assetName.Length: > 0 };

    /// <summary>Whether it meets the conditions of a magic's status; without conditions everybody does.</summary>
    public static bool IsInScope(this CharCtrl2 cc, MagicInfo.MagicStatus status, bool exePlayerSide) =>
        cc.CheckStatusScope(status.m_status, status.m_statusScope, exePlayerSide, false, true);

    /// <summary>A living fighter of its side takes the hits that are meant for it.</summary>
    public static bool IsShielded(this CharCtrl2 cc) => cc.GetShieldSize() > 0;

    /// <summary>A barrier from a skill works once.</summary>
    public static void UseUpSkillBarrier(this CharCtrl2 cc)
    {
        if (cc.antiDamageFromSkill)
            cc.SetAntiDamageStatus(CharaInfo.Status.None, 0, 0, false, 0);
    }
}
