namespace GlassTide.Builder.Art;

/// <summary>Every item's and stage medal's picture once more as a bundle of its name, for screens that are told an "assetname" and show it large.</summary>
sealed class ItemBundles : IMaker
{
    public IEnumerable<Job> Jobs(string top)
    {
        var cardIcons = new Letters().Sprites(top).Where(sprite => sprite.Name.StartsWith("icon_card", StringComparison.Ordinal));
        var items = new Items().Sprites(top).Concat(new HomeMedals().Sprites(top)).Concat(cardIcons).ToList();
        string[] code = ["tools/Builder/Art/Core", "tools/Builder/Art/Kit", "tools/Builder/Art/ItemBundles.cs"];
        yield return new Job("items", [.. items.Select(FileOf)], code, folder =>
        {
            foreach (var item in items)
                Picture.Save(Path.Combine(folder, FileOf(item)), item.Width + 2 * item.Margin, item.Height + 2 * item.Margin, item.DrawAll, scale: 3);
        });
    }

    static string FileOf(KitSprite item) => $"bundles/{item.Name}/{item.Name}.png";
}
