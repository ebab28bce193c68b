namespace GlassTide;

// Effects by name, for pages and for the animations of models.
public partial class ADVCmds
{
    /// <summary>The scene's own effects: asked when the registry has none of that name.</summary>
    public static EffectSetForParticle? s_particles;

    public static void EffectOn(SceneObject? linker, string name, bool nolink)
    {
        if (!EffectMan.EffectOn(name, linker, nolink) && s_particles)
            s_particles.EffectOn(name, linker, nolink);
    }
}
