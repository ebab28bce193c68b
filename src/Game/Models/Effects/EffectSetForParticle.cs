namespace GlassTide;

/// <summary>A scene's own effects. It enters them into the registry, and still has them when that was emptied.</summary>
public sealed class EffectSetForParticle : Component
{
    public SceneObject?[] effects = [];

    public SceneObject? Find(string? name) => Array.Find(effects, effect => effect && effect.Name == name);

    /// <summary>A copy on the linker; with <paramref name="nolink"/> only at its place. Null for an unknown name.</summary>
    public SceneObject? EffectOn(string? name, SceneObject? linker, bool nolink)
    {
        if (Find(name) is not { } template || !linker)
            return null;
        var copy = EffectMan.Spawn(template, linker, nolink);
        if (!nolink)
            BUtil.MoveToLayer(copy, linker.Layer);
        return copy;
    }

    protected override void OnCreated()
    {
        foreach (var effect in effects)
            EffectMan.Entry(effect);
    }
}

/// <summary>Has no effects of its own: it asks the registry.</summary>
public sealed class EffectSet : Component
{
    public SceneObject? EffectOn(string? name, SceneObject? linker, bool nolink) => EffectMan.EffectOn(name, linker, nolink);
}
