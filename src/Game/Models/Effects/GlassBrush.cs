using System.Numerics;

namespace GlassTide;

/// <summary>Draws cut glass into the world: panes of one colour, and seams that are equally fine near and far.</summary>
readonly struct GlassBrush(DrawList list, bool glow = false)
{
    readonly Vector3 eye = list.Camera.Owner.Position;

    /// <summary>Metres for one unit of the screen, at one metre from the eye.</summary>
    readonly float unit = 2 * MathF.Tan(float.DegreesToRadians(list.Camera.FieldOfView / 2)) / Screen.Height;

    /// <summary>A number from -0.5 to 0.5 that looks like chance and is the same every time.</summary>
    public static float Whim(int number, int kind)
    {
        uint mixed = (uint)(number * 7919 + kind * 104729) * 2654435761;
        mixed = (mixed ^ mixed >> 15) * 2246822519;
        return (mixed >> 8) / (float)(1 << 24) - .5f;
    }

    public void Pane(ReadOnlySpan<Vector3> four, Colour colour) => list.Quads.Plain(four, colour, colour, glow);

    /// <summary>It fades towards both edges, and so smooths those of the panes below it.</summary>
    public void Seam(Vector3 from, Vector3 to, Colour colour, float width)
    {
        var side = Vector3.Cross(to - from, from - eye);
        if (side.LengthSquared() < 1e-12f)
            return;
        side = Vector3.Normalize(side) * width * unit;
        Vector3 near = side * Vector3.Distance(from, eye), far = side * Vector3.Distance(to, eye);
        list.Quads.Plain([from, to, to + far, from + near], colour, Colour.Clear, glow);
        list.Quads.Plain([from, to, to - far, from - near], colour, Colour.Clear, glow);
    }

    public void Seams(ReadOnlySpan<Vector3> corners, Colour colour, float width)
    {
        for (int i = 0; i < corners.Length; i++)
            Seam(corners[i], corners[(i + 1) % corners.Length], colour, width);
    }
}
