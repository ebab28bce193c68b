/*
 * Lets callers ask which state a model's animator is in, and push it back to standby. State names
 * are hashed once; IsInAnim uses an animeID as the index into those hashes and compares the result
 * with the current state. Only the animator is kept after its first lookup, while its state is
 * read anew on each call.
 */
namespace GlassTide;

/// <summary>Where battles find a model's state machine, and the states that they know by name.</summary>
public class CharMotionCtrl : Component
{
    /// <summary>In the order of <see cref="animeID"/>.</summary>
    public static readonly string[] animeNames =
    [
        "Base Layer.Standby", "Base Layer.Run", "Base Layer.guard", "Base Layer.side_step",
        "Attack.R_jab", "Enemy01_attack.AttackBlow", "Enemy01_attack.AttackGun",
        "kazoro_attack.AttackTrident", "kazoro_attack.AttackKonoe", "kazoro_attack.AttackDispersion",
        "Damage.Damage", "Damage.damage_heavy", "Damage.supine", "Damage.supine_revival", "Damage.Down", "damage.Down", "Damage.DamageBound",
    ];

    /// <summary>
    /// Static fields are filled in the order they are written: above animeNames this would meet
    /// null.
    /// </summary>
    public static readonly int[] nameHashs = [.. animeNames.Select(Animator.Hash)];
    public static readonly int tagHashDamage = Animator.Hash("damage"), tagHashAttack = Animator.Hash("attack"),
        tagHashNormal = Animator.Hash("normal");

    public bool isBattle;

    public enum animeID
    {
        standby, run, guard, dodge, attackF_0, attackM_0, attackM_1, attackKazoro_0, attackKazoro_1, attackKazoro_2,
        damage, damage_heavy, supine, revival, down, down2, damageBound,
    }

    /// <summary>Also while the model still waits, switched off, in the holder's pool.</summary>
    public Animator animator => field ??= Owner.GetBelow<Animator>(inactiveToo: true)!;

    public AnimatorPlace stateInfo => animator.Current;
    public AnimatorPlace stateInfoNxt => animator.Next;
    public bool isInTransition => animator.IsChanging;
    public int animNameHash => stateInfo.Hash;
    public int animNameHashNxt => stateInfoNxt.Hash;
    public float animTime => stateInfo.Time;

    /// <summary>
    /// For example dodge is 3, so the hash of "Base Layer.side_step" is compared; a state still
    /// being blended into does not count.
    /// </summary>
    public bool IsInAnim(animeID id) => animNameHash == nameHashs[(int)id];

    public void SetForceStandby()
    {
        // While "down" is set, neither parameter below is touched.
        if (animator.GetBool("down"))
            return;
        animator.Set("attack", 0);
        animator.Set("forceStandby", true);
    }
}
