namespace GlassTide;

/// <summary>Lets clouds of particles go on for ever, or end with their round.</summary>
public sealed class AutoEffect : Component
{
    public SceneObject?[] particles = [];

    public void SetEffectActive(bool fl)
    {
        foreach (var holder in particles)
            if (holder && holder.Get<Particles>() is { } cloud)
                cloud.Looping = fl;
    }
}

/// <summary>
/// For particles among widgets, whose sizes and speeds are told in units of the screen. Outside of every UI root they would fill the
/// world, so there the effect is destroyed.
/// </summary>
public sealed class GuiParticleEffect : Component
{
    /// <summary>Looks as soon as it is made, not with its first frame: for effects that are made in their final place.</summary>
    public bool m_isStart;

    protected override void OnCreated()
    {
        if (m_isStart)
            Fix();
    }

    protected override void OnStarted()
    {
        if (!m_isStart)
            Fix();
    }

    // Particles take the scale of all above them by themselves, the root's too: multiplying it in here would count it twice.
    void Fix()
    {
        if (Owner.GetBelow<Particles>() && !Owner.GetAbove<UiRoot>())
            Owner.Destroy();
    }
}

/// <summary>Lets an effect clear itself away: those who spawn one do not keep track of it.</summary>
public sealed class Fleeting : Component
{
    public float Seconds = 1;

    protected override void OnCreated() => Owner.Destroy(Seconds);
}

/// <summary>
/// Marks an effect whose particles end with it at once; the battle looks for it when it clears the field. Its surfaces need no care:
/// they go with their renderers.
/// </summary>
public sealed class AutoDestroyMaterials : Component
{
    static readonly List<Particles> Clouds = [];

    protected override void OnDestroyed()
    {
        foreach (var cloud in Owner.GetAllBelow(Clouds, inactiveToo: true))
        {
            cloud.Stop();
            cloud.Clear();
        }
        Clouds.Clear();
    }
}
