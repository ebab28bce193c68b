/*
 * Holds the root objects of one scene and destroys them together.
 */
namespace GlassTide.Engine;

/// <summary>Objects that were loaded together and go together.</summary>
public sealed class Scene(string name)
{
    public string Name { get; } = name;

    internal List<SceneObject> Roots { get; } = [];

    public IReadOnlyList<SceneObject> Objects => Roots;

    public override string ToString() => Name;

    internal void Destroy()
    {
        // DestroyNow has to take the object out of Roots, or this loop would not end.
        while (Roots.Count > 0)
            Roots[0].DestroyNow();
    }
}
