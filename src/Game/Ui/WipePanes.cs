using System.Numerics;

namespace GlassTide;

/// <summary>
/// The screen change: panes of a window grow from the touched point outwards until they cover everything, and shrink in the same
/// order. Fill says how far: 0 is open, 1 covered, 2 open again.
/// </summary>
public class WipePanes : Sprite
{
    const int Columns = 10, Rows = 6;

    /// <summary>How much of the way one pane takes; the rest is the wave that runs over the screen.</summary>
    const float Own = .45f;

    /// <summary>The screen, and the lead round the window.</summary>
    static readonly Vector2 Size = new(Screen.Width + 4, Screen.Height + 4);

    static readonly Vector2[] Corners = MakeCorners();

    Vector2 touched;
    Colour light, other;
    float shown;

    public override void Draw(QuadList quads)
    {
        // A new wave begins where the player touched last.
        if (Fill < shown || shown is 0 or 1 && Fill != shown)
        {
            light = Styles.Colour("glass");
            other = Styles.Colour(Colour.R + Colour.G + Colour.B > 1.5f ? "mist" : "sea");
            // A mouse that nobody has moved yet lies in the corner.
            var point = Input.Touches.Count > 0 ? Input.Touches[0].Point : Vector2.Zero;
            touched = point == Vector2.Zero ? point : point - new Vector2(Screen.Width, Screen.Height) / 2;
        }
        shown = Fill;
        if (Fill is <= 0 or >= 2)
            return;
        float farthest = 1;
        for (int i = 0; i < Columns * Rows; i++)
            farthest = MathF.Max(farthest, Vector2.Distance(Middle(i), touched));
        for (int i = 0; i < Columns * Rows; i++)
        {
            float late = Vector2.Distance(Middle(i), touched) / farthest * (1 - Own);
            float size = Fill <= 1 ? Grown(Fill, late) : 1 - Grown(Fill - 1, late);
            if (size > 0)
                Pane(quads, i, size);
        }
    }

    static float Grown(float part, float late) => Curves.At(Curve.Out, Math.Clamp((part - late) / Own, 0, 1));

    void Pane(QuadList quads, int index, float size)
    {
        int first = index / Columns * (Columns + 1) + index % Columns;
        var middle = Middle(index);
        Span<Vector2> corners = [Corners[first], Corners[first + 1], Corners[first + Columns + 2], Corners[first + Columns + 1]];
        for (int i = 0; i < 4; i++)
            corners[i] = middle + (corners[i] - middle) * size;
        Span<Vector2> nowhere = [default, default, default, default];
        // Light runs along the edges while a pane moves; in the closed window they are thin leads.
        float glow = MathF.Min(1, (1 - size) * 4);
        quads.Corners(null, corners, nowhere, Colour.Lerp(Tone(index, .3f), light, .7f * glow).WithAlpha(Colour.A));
        for (int i = 0; i < 4; i++)
            corners[i] += Vector2.Normalize(middle - corners[i]) * (1 + 1.5f * glow);
        quads.Corners(null, corners, nowhere, Tone(index, 0));
    }

    /// <summary>Glass has no two panes alike: each adds a little of the sea to the wipe's colour.</summary>
    Colour Tone(int index, float more)
    {
        float own = MathF.Abs(MathF.Sin(index * 43.7f));
        return Colour.Lerp(Colour, other, .1f + .22f * own + more).WithAlpha(Colour.A);
    }

    static Vector2 Middle(int index)
    {
        int first = index / Columns * (Columns + 1) + index % Columns;
        return (Corners[first] + Corners[first + 1] + Corners[first + Columns + 2] + Corners[first + Columns + 1]) / 4;
    }

    static Vector2[] MakeCorners()
    {
        var all = new Vector2[(Columns + 1) * (Rows + 1)];
        for (int i = 0; i < all.Length; i++)
        {
            int column = i % (Columns + 1), row = i / (Columns + 1);
            // The rim is straight: where the wipe is moved down to leave a bar free, it ends right below that.
            var off = new Vector2(column is 0 or Columns ? 0 : MathF.Sin(i * 12.9f), row is 0 or Rows ? 0 : MathF.Sin(i * 78.2f));
            all[i] = new Vector2(column / (float)Columns - .5f, row / (float)Rows - .5f) * Size + off * 34;
        }
        return all;
    }
}
