using SkiaSharp;

namespace GlassTide.Builder;

/// <summary>Fills the content folder of a published game.</summary>
static class Shipment
{
    /// <summary>What the builder makes on the way to bundles and atlases; the game never reads it.</summary>
    static readonly string[] Intermediate = ["bundles", "sprites"];

    /// <summary>Returns false, with a line on the console, if this machine lacks the typeface.</summary>
    public static bool Pack(string content, string target)
    {
        foreach (string file in Directory.EnumerateFiles(content, "*", SearchOption.AllDirectories))
        {
            string name = Path.GetRelativePath(content, file);
            if (Intermediate.Contains(name.Split(Path.DirectorySeparatorChar)[0]))
                continue;
            string copy = Path.Combine(target, name);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
        string fonts = Directory.CreateDirectory(Path.Combine(target, "fonts")).FullName;
        return CopyTypeface(SKFontStyle.Normal, Path.Combine(fonts, "regular.ttc")) && CopyTypeface(SKFontStyle.Bold, Path.Combine(fonts, "bold.ttc"));
    }

    static bool CopyTypeface(SKFontStyle style, string file)
    {
        using var face = SKFontManager.Default.MatchFamily(Fonts.Family, style);
        int index = 0;
        using var stream = face?.FamilyName == Fonts.Family ? face.OpenStream(out index) : null;
        // The game opens the first face of a collection.
        if (stream == null || index != 0)
        {
            Console.Error.WriteLine($"error: the typeface {Fonts.Family} is not installed, so it cannot be packed (Debian: fonts-noto-cjk)");
            return false;
        }
        using var data = SKData.Create(stream);
        File.WriteAllBytes(file, data.ToArray());
        return true;
    }
}
