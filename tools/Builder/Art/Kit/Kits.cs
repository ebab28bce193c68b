namespace GlassTide.Builder.Art;

/// <summary>Draws every sprite of the interface into the atlas "ui".</summary>
sealed class Kits : IMaker
{
    public static IEnumerable<IKit> All() => typeof(IKit).Assembly.GetTypes()
        .Where(type => type.IsClass && type.IsAssignableTo(typeof(IKit))).OrderBy(type => type.Name, StringComparer.Ordinal)
        .Select(type => (IKit)Activator.CreateInstance(type)!);

    public IEnumerable<Job> Jobs(string top)
    {
        foreach (var kit in All())
        {
            var sprites = kit.Sprites(top).ToList();
            yield return new Job($"ui/{kit.GetType().Name}", [.. sprites.SelectMany(s => AtlasSprite.Results("ui", s.Name))],
                ["tools/Builder/Art/Core", "tools/Builder/Art/Kit", "content/art/icons"], folder =>
                {
                    foreach (var sprite in sprites)
                    {
                        using var picture = Picture.Draw(sprite.Width + 2 * sprite.Margin, sprite.Height + 2 * sprite.Margin, sprite.DrawAll);
                        AtlasSprite.Save(folder, "ui", sprite.Name, picture, sprite.Margin, sprite.Border);
                    }
                });
        }
    }
}
