using System.Numerics;

namespace GlassTide;

/// <summary>
/// Splinters of the glass tide that rise from a battlefield's floor, behind the fighters. They move by the time of
/// <see cref="SDBGCtrl"/>, and stand still with it.
/// </summary>
public sealed class RisingGlass : Drawable
{
    const int Count = 14;

    /// <summary>Metres: how far they rise, which ends below the counters at the top, and how tall the largest is.</summary>
    const float Height = 1.9f, Size = .4f;

    /// <summary>The share of the way by which each is ahead of its neighbour: so they never come in rows or heaps.</summary>
    const float GoldenRatio = .618f;

    [Required, Names("sprite")] public string Sprite = "";

    public Colour Colour = Colour.White;

    // After the mirror images. What comes before them is kept as one image where there is no GPU, and would have to be drawn again all the time.
    public RisingGlass() => Depth = -997;

    public override DrawStage Stage => DrawStage.Solid;

    public override void Draw(DrawList list)
    {
        if (Sprites.Find(Sprite) is not { } picture)
            return;
        float seconds = Material.Common.GetVector("_SDBGTime").Y;
        for (int i = 0; i < Count; i++)
        {
            float risen = (seconds * float.Lerp(.036f, .044f, Own(0)) + i * GoldenRatio) % 1;
            float across = ((i + Own(1)) / Count - .5f) * Battlefield.HalfWidth * 1.7f;
            float away = Battlefield.Distance * float.Lerp(.5f, .8f, Own(2));
            float largeness = Own(3) * Own(3);
            float alpha = MathF.Min(1, 4 * MathF.Min(risen, 1 - risen)) * float.Lerp(1, .65f, largeness);
            list.Quads.Place(Matrix4x4.CreateTranslation(Owner.Position + new Vector3(across, risen * Height, away)), alpha);

            float halfHeight = Size / 2 * float.Lerp(.35f, 1, largeness);
            // It rocks to and fro: edge-on it would be thinner than a pixel, and flicker.
            float breadth = .7f + .3f * MathF.Sin(seconds * float.Lerp(.3f, .7f, Own(4)) + i);
            float halfWidth = halfHeight * breadth * picture.Width / picture.Height;
            if (i % 2 == 0)
                halfWidth = -halfWidth; // two that are alike would be noticed
            list.Quads.Rect(picture.Texture, -halfWidth, -halfHeight, halfWidth, halfHeight, picture.Uv, Colour);

            float Own(int kind) => GlassBrush.Whim(i, kind) + .5f;
        }
    }
}
