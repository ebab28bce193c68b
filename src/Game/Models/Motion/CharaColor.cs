using System.Globalization;

namespace GlassTide;

/// <summary>Tints a whole model, with what it holds.</summary>
public class CharaColor : Component
{
    public const string Untinted = "255 255 255";

    List<MeshRenderer> rs = [];

    /// <summary>Red, green and blue from 0 to 255, with spaces between them. How far the model is faded stays as it is.</summary>
    public void CharaColor_Set(string str)
    {
        string[] parts = str.Split(' ');
        if (parts.Length < 3)
            return;
        if (Part(0) is not { } red || Part(1) is not { } green || Part(2) is not { } blue)
        {
            Log.Warn($"{Owner} cannot be tinted \"{str}\": write three whole numbers, as in \"{Untinted}\"");
            return;
        }
        if (rs.Count == 0)
            rs = Owner.GetAllBelow<MeshRenderer>(inactiveToo: true);
        foreach (var part in rs.SelectMany(renderer => renderer.Parts))
            part.Material.Colour = new Colour(red, green, blue, part.Material.Colour.A);

        float? Part(int place) => int.TryParse(parts[place], CultureInfo.InvariantCulture, out int value) ? value / 255f : null;
    }
}
