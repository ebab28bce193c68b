using System.Numerics;

namespace GlassTide;

/// <summary>A flat figure of cut glass that opens, stays, melts and destroys its object. It lies in the object's x and y.</summary>
public abstract class GlassFlourish : Drawable
{
    const float LongestFade = .15f;

    Matrix4x4 toWorld;

    [Required] public List<Colour> Colours = [];

    /// <summary>Its whole life, and the part of it in which it opens.</summary>
    public float Seconds = 1, Opens = .3f;

    /// <summary>Degrees a second.</summary>
    public float Spin;

    /// <summary>Adds its light to what lies behind.</summary>
    public bool Glow;

    public override DrawStage Stage => DrawStage.Clear;

    protected float Age { get; private set; }

    public sealed override void Draw(DrawList list)
    {
        toWorld = Matrix4x4.CreateRotationZ(float.DegreesToRadians(Spin * Age)) * Owner.World;
        float left = Math.Clamp((Seconds - Age) / MathF.Min(LongestFade, Seconds / 2), 0, 1);
        // Light fades. Glass would turn grey before the night, so it grows thin instead.
        Draw(new GlassBrush(list, Glow), Glow ? left : MathF.Min(1, left * 4), Glow ? 1 : left);
    }

    private protected abstract void Draw(GlassBrush brush, float alpha, float breadth);

    /// <summary>How far something is open that began that much of the opening later.</summary>
    protected float Opened(float later = 0) => Curves.At(Curve.CubicOut, Math.Clamp(Age / Opens - later, 0, 1));

    /// <summary>A point of the figure in the world: so far out at so many degrees from up, and so far to the side of that.</summary>
    protected Vector3 Point(float degrees, float far, float side = 0)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return Vector3.Transform(new Vector3(sin * far + cos * side, cos * far - sin * side, 0), toWorld);
    }

    protected override void OnUpdate()
    {
        Age += Clock.Delta;
        if (Age >= Seconds)
            Owner.Destroy();
    }
}

/// <summary>Shards round a middle: wings, a halo, a rose, rays, or a window that bursts.</summary>
public sealed class GlassFan : GlassFlourish
{
    public int Count = 12;

    /// <summary>Degrees that it spans, half to each side of up.</summary>
    public float Arc = 360;

    /// <summary>Metres: from the middle to a shard's root, to its tip from there, and across it.</summary>
    public float Inner = .3f, Length = 1, Width = .2f;

    /// <summary>Where a shard is widest, from its root (0) to its tip (1).</summary>
    public float Waist = .7f;

    /// <summary>0 is cut by a jeweller, 1 by a stone's throw.</summary>
    public float Wild;

    /// <summary>Metres a second outwards.</summary>
    public float Flies;

    private protected override void Draw(GlassBrush brush, float alpha, float breadth)
    {
        for (int i = 0; i < Count; i++)
        {
            float along = (i + .5f) / Count - .5f, open = Opened(Arc < 360 ? MathF.Abs(along) : 0);
            float degrees = (along + Wild * GlassBrush.Whim(i, 1) / Count) * Arc, size = open * (1 + Wild * GlassBrush.Whim(i, 2) * 1.5f);
            float root = (Inner * open + Flies * Age) * (1 + Wild * GlassBrush.Whim(i, 3) * 1.2f), waist = root + Length * size * Waist;
            float crooked = Wild * GlassBrush.Whim(i, 4) * Length * size * .5f;
            ReadOnlySpan<Vector3> shard = [Point(degrees, root), Point(degrees, waist + crooked, -Width * size * breadth / 2),
                Point(degrees, root + Length * size), Point(degrees, waist - crooked, Width * size * breadth / 2)];
            var colour = Colours[i % Colours.Count];
            brush.Pane(shard, colour.WithAlpha(colour.A * alpha));
            if (Glow)
                continue;
            brush.Pane([shard[0], shard[1], shard[2], shard[2]], Colour.White.WithAlpha(.4f * colour.A * alpha));
            brush.Seams(shard, Colour.White.WithAlpha(alpha * open), 1.8f);
        }
    }
}

/// <summary>A ring with corners that widens: a ripple, a shock, a seal.</summary>
public sealed class GlassRing : GlassFlourish
{
    public int Corners = 12;

    /// <summary>Metres, when it is open.</summary>
    public float Radius = 1, Width = .05f;

    /// <summary>How many follow each other, each a little smaller.</summary>
    public int Count = 1;

    private protected override void Draw(GlassBrush brush, float alpha, float breadth)
    {
        for (int ring = 0; ring < Count; ring++)
        {
            float open = Opened(ring * .15f), outer = Radius * open * MathF.Pow(.72f, ring), inner = outer - Width * open * breadth / (ring + 1);
            for (int i = 0; i < Corners; i++)
            {
                float from = 360f * i / Corners, to = 360f * (i + 1) / Corners;
                var colour = Colours[(i + ring) % Colours.Count];
                brush.Pane([Point(from, inner), Point(from, outer), Point(to, outer), Point(to, inner)], colour.WithAlpha(colour.A * alpha));
                brush.Seam(Point(from, outer), Point(to, outer), Colour.White.WithAlpha(alpha * open), 1.8f);
            }
        }
    }
}
