using System.Numerics;

namespace GlassTide;

/// <summary>Moves an object round an ellipse, a little less with every turn, and puts it back exactly where it was.</summary>
public abstract class Shake : Component
{
    SceneObject? moved;
    bool m_shaking;
    double m_startTime;
    Vector3 m_startPosition;
    Vector2 reach;
    int turnsLeft;
    float lost, turnSpeed;

    public bool IsShaking() => m_shaking;

    /// <summary>Back to where the last shake began.</summary>
    [Message]
    public void StopShake()
    {
        if (moved)
            moved.LocalPosition = m_startPosition;
        m_shaking = false;
    }

    /// <summary>The way round on one axis.</summary>
    public static float _seed_mod(float seed) => seed < .5f ? -1 : 1;

    /// <param name="turns">0 is one turn as well; below 0 it goes on until it is stopped.</param>
    protected void Begin(SceneObject? target, Vector3 seed, int turns, Vector3 amplitude, float decay, float speed)
    {
        if (m_shaking && moved != target)
            StopShake();
        if (!target)
            return;
        // One that begins during another keeps the place of rest.
        if (!m_shaking)
        {
            moved = target;
            m_startPosition = target.LocalPosition;
        }
        reach = new Vector2(_seed_mod(seed.X) * amplitude.X, _seed_mod(seed.Y) * amplitude.Y);
        m_shaking = true;
        m_startTime = Clock.Now;
        turnsLeft = turns;
        lost = Math.Clamp(decay, 0, 1);
        turnSpeed = speed;
    }

    protected override void OnLateUpdate()
    {
        m_shaking &= moved;
        if (!m_shaking)
            return;
        float angle = (float)(Clock.Now - m_startTime) * turnSpeed;
        var place = m_startPosition.AsVector2() + new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * reach;
        moved!.LocalPosition = new Vector3(place, moved.LocalPosition.Z);
        if (angle <= MathF.Tau)
            return;
        m_startTime = Clock.Now;
        if (turnsLeft < 0)
            return;
        reach *= 1 - lost;
        if (--turnsLeft <= 0)
            StopShake();
    }
}

/// <summary>The shake of a camera: hits in fights, quakes in stories.</summary>
public class CameraShake2 : Shake
{
    /// <summary>The amplitude is power times amount, for each axis, times scale.</summary>
    public float m_shakePower = .1f, m_shakeScale = 1;

    public Vector3 m_shakeAmount = Vector3.One;

    /// <summary>The game's time scale takes the place of the scale.</summary>
    public bool m_shakeScaleMultiplyByTimeScale = true;

    public int m_shakeCount = 2;

    /// <summary>The share of the amplitude that is lost with every turn.</summary>
    public float m_decay = .2f;

    /// <summary>Radians a second.</summary>
    public float m_speed = 50;

    /// <summary>What is shaken: its own object, until somebody aims it at another one.</summary>
    [NotAuthored] public SceneObject? m_target;

    public int shakeCount => m_shakeCount;
    public float shakePower => m_shakePower;
    public float shakeSpeed => m_speed;

    [Message] public void DoShake() => DoShake(m_shakeCount, m_shakePower, m_speed);

    /// <param name="count">Below 0 it goes on until it is stopped.</param>
    public void DoShake(int count, float power, float speed) => DoShake(Chance.InSphere(), count, m_shakeAmount, power, m_shakeScale, m_decay, speed);

    public void DoShake(Vector3 seed, int shakeCount, Vector3 shakeAmount, float shakePower, float shakeScale, float decay, float speed) =>
        Begin(m_target, seed, shakeCount, shakeAmount * shakePower * (m_shakeScaleMultiplyByTimeScale ? Clock.Scale : shakeScale), decay, speed);

    protected override void OnCreated() => m_target = Owner;
}

/// <summary>The shake of a widget, for scene files to bind.</summary>
public class GUIShake : Shake
{
    [Message] public void DoShake() => _DoShake(Chance.InSphere(), 3, 10);

    /// <summary>It always comes to an end.</summary>
    public void _DoShake(Vector3 seed, int shakeCount, float shakePower) =>
        Begin(Owner, seed, Math.Max(shakeCount, 1), new Vector3(shakePower * Clock.Scale), decay: .2f, speed: 50);
}
