/*
 * Turns every kit into a job for the builder. All finds and creates the kits, Jobs states each
 * job's results and sources in advance, and the job's action draws and saves the sprites when it
 * runs.
 */
namespace GlassTide.Builder.Art;

/// <summary>Draws every sprite of the interface into its atlas.</summary>
sealed class Kits : IMaker
{
    /// <summary>
    /// A kit needs a parameterless constructor but no registration; ordinal sorting keeps the order
    /// independent of the machine's culture.
    /// </summary>
    public static IEnumerable<IKit> All() => typeof(IKit).Assembly.GetTypes()
        .Where(type => type.IsClass && type.IsAssignableTo(typeof(IKit))).OrderBy(type => type.Name, StringComparer.Ordinal)
        .Select(type => (IKit)Activator.CreateInstance(type)!);

    public IEnumerable<Job> Jobs(string top)
    {
        foreach (var kit in All())
        {
            // Listed once, so that the stated results and the drawing use the same sprites.
            var sprites = kit.Sprites(top).ToList();
            yield return new Job($"{kit.Atlas}/{kit.GetType().Name}", [.. sprites.SelectMany(s => AtlasSprite.Results(kit.Atlas, s.Name))],
                ["tools/Builder/Art/Core", "tools/Builder/Art/Kit", .. kit.Sources], folder =>
                {
                    foreach (var sprite in sprites)
                    {
                        using var picture = Picture.Draw(sprite.Width + 2 * sprite.Margin, sprite.Height + 2 * sprite.Margin,
                            sprite.DrawAll);
                        AtlasSprite.Save(folder, kit.Atlas, sprite.Name, picture, sprite.Margin, sprite.Border);
                    }
                });
        }
    }
}
