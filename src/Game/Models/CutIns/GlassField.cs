using System.Numerics;

namespace GlassTide;

/// <summary>
/// The world of a cut-in: a rose window for a sky, with the sun in its middle, and still water that mirrors it. The sky is as far away
/// as a sky is; the water lies at the height of its object.
/// </summary>
public sealed class GlassField : Drawable
{
    const int Spokes = 18, Slivers = 150;
    const float Far = 30, Pond = 9;

    /// <summary>Degrees from the sun to each ring of corners: small panes round the light, large calm ones further out.</summary>
    static readonly float[] Rings = [0, 5.2f, 6.6f, 9, 12, 15.5f, 20, 25.5f, 32, 40, 50, 62, 77, 95, 116, 140, 162, 180];

    static readonly Pane[] Window = [.. Cut()];

    float age;

    /// <summary>Corners as directions, with the sun at +z; degrees from the sun; how much lighter or deeper than its neighbours.</summary>
    readonly record struct Pane(Vector3 A, Vector3 B, Vector3 C, float Away, float Whim);

    /// <summary>From the sun to the night. A pane takes one of them.</summary>
    [Required] public List<Colour> Colours = [];

    /// <summary>Degrees round the object's up axis, and above the water.</summary>
    public Vector2 Sun = new(180, 8);

    /// <summary>Degrees from the sun at which the night begins.</summary>
    public float Reach = 40;

    // Nothing of it hides anything: it only has to come first.
    public GlassField() => Depth = -1000;

    public override DrawStage Stage => DrawStage.Solid;

    public override void Draw(DrawList list)
    {
        var brush = new GlassBrush(list);
        var eye = list.Camera.Owner;
        var turn = Matrix4x4.CreateFromQuaternion(Owner.Rotation * Angle.Turn(new Vector3(-Sun.Y, Sun.X, age * 2.5f)));
        Vector3 middle = eye.Position, forward = eye.Forward;
        Span<Vector3> corners = stackalloc Vector3[4], seen = stackalloc Vector3[4];
        foreach (bool isSeam in (ReadOnlySpan<bool>)[false, true])
            foreach (var pane in Window)
            {
                Vector3 a = Vector3.Transform(pane.A, turn), b = Vector3.Transform(pane.B, turn), c = Vector3.Transform(pane.C, turn);
                if (Vector3.Dot(a + b + c, forward) < 0 || !AboveWater([a, b, c], corners))
                    continue;
                foreach (int up in (ReadOnlySpan<int>)[1, -1])
                {
                    var size = new Vector3(Far, Far * up, Far);
                    for (int i = 0; i < 4; i++)
                        seen[i] = middle + corners[i] * size;
                    if (!isSeam)
                        brush.Pane(seen, ColourOf(pane, isMirrored: up < 0));
                    else if (pane.Away > 0)
                        brush.Seams(seen, Colour.White.WithAlpha((up > 0 ? .3f : .08f) * Math.Clamp(1.3f - pane.Away / Reach, .25f, 1)), 1.5f);
                }
            }
        DrawWater(brush, eye);
    }

    protected override void OnUpdate() => age += Clock.Delta;

    Colour ColourOf(in Pane pane, bool isMirrored)
    {
        float step = pane.Away == 0 ? 0 : (pane.Away - Rings[1]) / Reach * Colours.Count + 1.2f + pane.Whim * 1.3f;
        // The water goes down the same ramp: darkening would turn gold into mud.
        int index = Math.Clamp((int)(isMirrored ? step * .7f + 3.6f : step), 0, Colours.Count - (pane.Whim < -.2f ? 2 : 1));
        // Each pane catches the light in its own time, as glass does when one walks past.
        return Colour.Lerp(Colours[index], index < 4 ? Colour.White : Colours[index - 1], .17f + .17f * MathF.Sin(pane.Whim * 90 + age * 3));
    }

    /// <summary>The waterline, and slivers of light that lie on the water and show how the camera moves.</summary>
    void DrawWater(GlassBrush brush, SceneObject eye)
    {
        var across = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, eye.Forward));
        var ahead = Vector3.Cross(across, Vector3.UnitY);
        var horizon = eye.Position + ahead * Far / 2;
        brush.Seam(horizon - across * Far, horizon + across * Far, Colours[4].WithAlpha(.6f), 22);
        brush.Seam(horizon - across * Far, horizon + across * Far, Colour.White, 3.5f);
        for (int i = 0; i < Slivers; i++)
        {
            var at = Owner.ToWorld(new Vector3(GlassBrush.Whim(i, 1) * 2 * Pond + age * .1f, 0, GlassBrush.Whim(i, 2) * 2 * Pond));
            Vector3 half = across * (.3f + GlassBrush.Whim(i, 3) * .4f), thick = ahead * .012f * Vector3.Distance(at, eye.Position);
            brush.Pane([at - half, at + thick, at + half, at - thick], Colours[i % 3].WithAlpha(.4f + .3f * MathF.Sin(i + age * 2)));
        }
    }

    /// <summary>What the water leaves of a triangle: nothing, or up to four corners.</summary>
    static bool AboveWater(ReadOnlySpan<Vector3> triangle, Span<Vector3> left)
    {
        int count = 0;
        for (int i = 0; i < 3; i++)
        {
            Vector3 from = triangle[i], to = triangle[(i + 1) % 3];
            if (from.Y > 0)
                left[count++] = from;
            if (from.Y > 0 != to.Y > 0)
                left[count++] = Vector3.Lerp(from, to, from.Y / (from.Y - to.Y));
        }
        if (count == 3)
            left[3] = left[0];
        return count > 0;
    }

    static IEnumerable<Pane> Cut()
    {
        for (int ring = 0; ring + 1 < Rings.Length; ring++)
            for (int spoke = 0; spoke < Spokes; spoke++)
            {
                float away = ring == 0 ? 0 : (Rings[ring] + Rings[ring + 1]) / 2;
                Vector3 inner = Corner(ring, spoke + 1), outer = Corner(ring + 1, spoke);
                yield return new(Corner(ring, spoke), inner, outer, away, GlassBrush.Whim(ring * Spokes + spoke, 4));
                yield return new(inner, Corner(ring + 1, spoke + 1), outer, away, GlassBrush.Whim(ring * Spokes + spoke, 5));
            }
    }

    /// <summary>The sun and its crown are cut evenly, all else by hand.</summary>
    static Vector3 Corner(int ring, int spoke)
    {
        int number = ring * Spokes + spoke % Spokes;
        float crooked = ring > 2 && ring + 1 < Rings.Length ? 1 : 0;
        float away = float.DegreesToRadians(Rings[ring] + crooked * GlassBrush.Whim(number, 6) * (Rings[ring] - Rings[Math.Max(0, ring - 1)]) * .7f);
        var (sin, cos) = MathF.SinCos((spoke % Spokes + ring / 2f + crooked * GlassBrush.Whim(number, 7) * .5f) * MathF.Tau / Spokes);
        return new Vector3(cos * MathF.Sin(away), sin * MathF.Sin(away), MathF.Cos(away));
    }
}
