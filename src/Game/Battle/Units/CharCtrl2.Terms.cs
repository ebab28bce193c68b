namespace GlassTide;

// The conditions of a fighter that the rules of the fight are written in. First those of its life, in the order of a death.
public partial class CharCtrl2
{
    /// <summary>Alive and on the field.</summary>
    public bool IsStanding() => !IsDead() && !IsEscape();

    /// <summary>It has left the field, or is about to.</summary>
    public bool IsEscape() => m_escaped || m_escapeSign;

    /// <summary>It has no HP: the action that kills it takes them when it starts, long before the hit is seen.</summary>
    public bool IsDead() => m_hp < 1;

    /// <summary>Dead, and no fugitive. One that was about to leave when it died counts, unlike for <see cref="IsFallen"/>.</summary>
    public bool IsDeadForResult() => IsDead() && !m_escaped;

    /// <summary>Dead on the field; one that has escaped has no HP either, but has not fallen.</summary>
    public bool IsFallen() => IsDead() && !IsEscape();

    public bool AwaitsRevival() => IsFallen() && (m_reraiseStatus > 0 || isDeadTransform());

    public bool IsFallenForGood() => IsFallen() && !AwaitsRevival();

    /// <summary>It strikes once more before it dies.</summary>
    public bool MakesDeadAttack() => IsFallen() && m_deadAtk != DeadAtkType.None;

    public bool IsTransforming() => IsFallen() && (isDeadTransform() || m_morphNow);

    /// <summary>A fallen fighter whose model has to be built anew before it can stand up.</summary>
    public bool NeedsNewModel() => IsFallen() && m_param is { assetName.Length: > 0 };

    /// <summary>Dead, and its fall has not begun.</summary>
    public bool IsJustDead() => IsDead() && !m_die;

    /// <summary>Dead, and its fall has begun.</summary>
    public bool IsPerfectDead() => IsDead() && m_die;

    /// <summary>Dead, and its fall or retreat has not been played to the end.</summary>
    public bool IsDying() => IsDead() && !IsGone();

    /// <summary>Its fall has ended.</summary>
    public bool IsDown() => m_down;

    /// <summary>Its fall or retreat has ended.</summary>
    public bool IsGone() => IsDown() || IsVanished;

    /// <summary>Asleep or stopped: its gauge neither grows nor lets it act.</summary>
    public bool IsHelpless() => m_status is CharaInfo.Status.Sleep or CharaInfo.Status.Stop;

    /// <summary>A living fighter of its side takes the hits that are meant for it.</summary>
    public bool IsShielded() => GetShieldSize() > 0;

    /// <summary>Whether it meets the conditions of a magic's status; without conditions everybody does.</summary>
    public bool IsInScope(MagicInfo.MagicStatus status, bool exePlayerSide) =>
        CheckStatusScope(status.m_status, status.m_statusScope, exePlayerSide, noDeadCheck: false, noScopesResult: true);
}
