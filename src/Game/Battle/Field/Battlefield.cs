using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// Draws a battlefield: a floor of glass tiles at the height of its object, and at the floor's far edge the picture of a place,
/// which the floor mirrors. The picture leans back so that the battle camera sees it square on, and moves sideways with the camera.
/// </summary>
public sealed class Battlefield : Drawable
{
    const int Columns = 26;

    /// <summary>Metres across a tile at the front row, and at the far edge: they narrow faster than perspective would make them.</summary>
    const float NearTile = 1.15f, FarTile = .36f;

    /// <summary>No camera sees further to the side.</summary>
    const float HalfWidth = 10;

    /// <summary>The share of the camera's sideways movement that the picture follows; the rest is parallax.</summary>
    const float Following = .93f;

    const float MirrorAlpha = .28f;

    /// <summary>In units of the screen.</summary>
    public static readonly Vector2 PictureSize = new(1200, 290);

    /// <summary>Where the rows of tiles begin, as shares of the way from the front row to the far edge.</summary>
    static readonly float[] Rows = [-.9f, -.5f, -.22f, .04f, .28f, .48f, .64f, .77f, .87f, .94f, 1];

    Texture? texture;

    /// <summary>The bundle of the place's picture.</summary>
    [Required] public string Picture = "";

    /// <summary>The floor's colour at its far edge and in front.</summary>
    public Colour Far = Colour.White, Near = Colour.Black;

    /// <summary>Metres from the object to the far edge.</summary>
    public float Distance = 8;

    /// <summary>Degrees by which the picture leans back, and metres for one of its units.</summary>
    public float Lean, Unit = .01f;

    // Drawn before everything else, which covers it.
    public Battlefield() => Depth = -1000;

    public override DrawStage Stage => DrawStage.Solid;

    public override void Draw(DrawList list)
    {
        var brush = new GlassBrush(list);
        DrawTiles(brush);
        var foot = Owner.ToWorld(new Vector3(0, 0, Distance)) with { X = list.Camera.Owner.Position.X * Following };
        if (texture != null)
        {
            float half = PictureSize.X / 2;
            list.Quads.Place(Matrix4x4.CreateScale(Unit) * Matrix4x4.CreateFromQuaternion(Angle.Turn(new(Lean, 0, 0))) * Matrix4x4.CreateTranslation(foot), 1);
            list.Quads.Rect(texture, -half, 0, half, PictureSize.Y, new(0, 0, 1, 1), Colour.White);
            list.Quads.Gradient(texture, -half, -PictureSize.Y, half, 0, new(0, 1, 1, 0), Colour.White.WithAlpha(MirrorAlpha), Colour.White.WithAlpha(0));
            list.Quads.Place(Matrix4x4.Identity, 1);
        }
        DrawSeams(brush);
        var across = Vector3.UnitX * HalfWidth;
        brush.Seam(foot - across, foot + across, Colour.Lerp(Far, Colour.White, .6f).WithAlpha(.55f), 16);
        brush.Seam(foot - across, foot + across, Colour.White, 3);
    }

    protected override void OnStarted() => StartTask(LoadPicture());

    protected override void OnDestroyed() => texture?.Release();

    IEnumerator LoadPicture() => AssetBundleMan.Download<Texture>(Picture, loaded => texture = loaded);

    void DrawTiles(GlassBrush brush)
    {
        for (int row = 0; row + 1 < Rows.Length; row++)
            for (int column = -Columns; column < Columns; column++)
            {
                Vector3 a = Corner(column, row), b = Corner(column + 1, row), c = Corner(column + 1, row + 1), d = Corner(column, row + 1);
                if (MathF.Min(MathF.Abs(c.X), MathF.Abs(d.X)) > HalfWidth)
                    continue;
                int number = row * 2 * Columns + column;
                if (GlassBrush.Whim(number, 1) < 0)
                    (a, b, c, d) = (b, a, d, c);
                brush.Pane([a, b, c, c], ColourOf(row, column, GlassBrush.Whim(number, 2)));
                brush.Pane([a, c, d, d], ColourOf(row, column, GlassBrush.Whim(number, 3)));
            }
    }

    void DrawSeams(GlassBrush brush)
    {
        var seam = Colour.Lerp(Far, Colour.White, .7f).WithAlpha(.3f);
        for (int column = -Columns; column <= Columns; column++)
            brush.Seam(Corner(column, 0), Corner(column, Rows.Length - 1), seam, 1.4f);
        for (int row = 1; row + 1 < Rows.Length; row++)
            brush.Seam(Corner(0, row) - Vector3.UnitX * HalfWidth, Corner(0, row) + Vector3.UnitX * HalfWidth, seam, 1.4f);
    }

    /// <summary>Lighter towards the far edge and the middle; each pane a little its own.</summary>
    Colour ColourOf(int row, int column, float whim)
    {
        float light = .22f + .6f * MathF.Max(0, Rows[row + 1]) - .05f * MathF.Min(MathF.Abs(column + .5f), 5) + .4f * whim;
        return Colour.Lerp(Near, Far, Math.Clamp(light + .14f, 0, 1));
    }

    Vector3 Corner(int column, int row) => Owner.Position + new Vector3(column * float.Lerp(NearTile, FarTile, Rows[row]), 0, Rows[row] * Distance);
}
