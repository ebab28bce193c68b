using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// Draws a battlefield from one texture: a floor at the height of its object, at the floor's far edge the picture of a place, and the
/// things that stand on the floor. The picture leans back so that the battle camera sees it square on, and moves sideways with it.
/// </summary>
public sealed class Battlefield : Drawable
{
    /// <summary>The share of the camera's sideways movement that the picture follows; the rest is parallax.</summary>
    const float Following = .93f;

    /// <summary>How strongly the floor mirrors the picture, and how many units of it. It is not painted on the floor, since the picture moves.</summary>
    public const float MirrorAlpha = .34f, MirrorHeight = 200;

    /// <summary>Units between the parts of the texture: its mipmaps blend what lies closer.</summary>
    public const float Gap = 5;

    /// <summary>The texture in units of the screen. Below each other lie the place, the floor and the things.</summary>
    public const float TextureWidth = 1200, TextureHeight = FloorTop + FloorHeight + Gap + ThingsHeight;
    public const float PlaceHeight = 290, FloorTop = PlaceHeight + Gap, FloorHeight = 400, ThingsHeight = 300;

    /// <summary>Metres from the middle of the floor to where it is repeated as in a mirror: only specials look as far.</summary>
    public const float HalfWidth = 4.8f;

    /// <summary>Metres from the front row to the far edge, where the place's picture stands.</summary>
    public const float Distance = 6.01f;

    /// <summary>Units below its foot that belong to the picture of a thing.</summary>
    public const float FootRoom = 10;

    /// <summary>
    /// The floor's texture is as fine as the resting camera sees it, which is coarser far away: it is stretched between these distances.
    /// </summary>
    static readonly float[] Rows = [Distance, 4.5f, 3, 1.5f, 0, -1.7f];

    Texture? texture;

    /// <summary>The bundle of the texture.</summary>
    [Required] public string Picture = "";

    /// <summary>The light of the line between floor and place.</summary>
    public Colour Edge = Colour.White;

    /// <summary>
    /// What stands on the floor: metres to the right and behind the front row, then width and height in units of the screen.
    /// In the texture they lie side by side in this order.
    /// </summary>
    public List<Vector4> Things = [];

    // Drawn before everything else, which covers it.
    public Battlefield() => Depth = -1000;

    public override DrawStage Stage => DrawStage.Solid;

    /// <summary>How far down the floor's part of the texture that distance lies, 0 to 1.</summary>
    public static float FloorShare(float z)
    {
        int row = 1;
        while (row + 1 < Rows.Length && z < Rows[row])
            row++;
        return float.Lerp(Share(row - 1), Share(row), (z - Rows[row - 1]) / (Rows[row] - Rows[row - 1]));
    }

    public override void Draw(DrawList list)
    {
        if (texture == null)
            return;
        DrawFloor(list.Quads);
        var foot = Owner.ToWorld(new Vector3(0, 0, Distance)) with { X = list.Camera.Owner.Position.X * Following };
        PlaceUpright(list.Quads, foot, 1);
        const float Half = TextureWidth / 2, Foot = PlaceHeight / TextureHeight, MirrorTop = (PlaceHeight - MirrorHeight) / TextureHeight;
        list.Quads.Rect(texture, -Half, 0, Half, PlaceHeight, new(0, 0, 1, Foot), Colour.White);
        list.Quads.Gradient(texture, -Half, -MirrorHeight, Half, 0, new(0, Foot, 1, MirrorTop), Colour.White.WithAlpha(MirrorAlpha), Colour.White.WithAlpha(0));
        list.Quads.Place(Matrix4x4.Identity, 1);
        var brush = new GlassBrush(list);
        var across = Vector3.UnitX * HalfWidth * 2;
        brush.Seam(foot - across, foot + across, Edge.WithAlpha(.4f), 12);
        brush.Seam(foot - across, foot + across, Colour.White.WithAlpha(.8f), 2);
    }

    /// <summary>Draws a thing where its object stands.</summary>
    internal void DrawThing(QuadList quads, FieldThing thing, float alpha)
    {
        if (texture == null)
            return;
        float left = thing.TextureLeft, width = thing.Size.X, height = thing.Size.Y;
        PlaceUpright(quads, thing.Owner.Position, alpha);
        quads.Rect(texture, -width / 2, -FootRoom, width / 2, height - FootRoom,
            new(left / TextureWidth, 1 - height / TextureHeight, (left + width) / TextureWidth, 1), Colour.White);
        quads.Place(Matrix4x4.Identity, 1);
    }

    protected override void OnStarted()
    {
        StartTask(LoadPicture());
        float left = 0;
        foreach (var (index, place) in Things.Index())
        {
            var thing = new SceneObject($"Thing{index + 1}", Owner) { LocalPosition = new(place.X, 0, place.Y) }.Add<FieldThing>();
            thing.Field = this;
            thing.Size = new(place.Z, place.W);
            thing.TextureLeft = left;
            left += thing.Size.X + Gap;
        }
    }

    protected override void OnDestroyed() => texture?.Release();

    IEnumerator LoadPicture() => AssetBundleMan.Download<Texture>(Picture, loaded => texture = loaded);

    void DrawFloor(QuadList quads)
    {
        const float Width = HalfWidth * 2;
        quads.Place(Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(Owner.Position), 1);
        for (int row = 1; row <= Rows.Length; row++)
        {
            // What lies before the last row is seen only when the camera shakes.
            bool isLast = row == Rows.Length;
            float far = Rows[row - 1], near = isLast ? far - 4 : Rows[row];
            float above = (FloorTop + Share(row - 1) * FloorHeight) / TextureHeight,
                below = isLast ? above : (FloorTop + Share(row) * FloorHeight) / TextureHeight;
            for (int column = -1; column <= 1; column++)
            {
                var uv = column == 0 ? new Vector4(0, above, 1, below) : new Vector4(1, above, 0, below);
                quads.Rect(texture, column * Width - HalfWidth, near, column * Width + HalfWidth, far, uv, Colour.White);
            }
        }
    }

    static float Share(int row) =>
        (FieldView.HeightAt(Distance) - FieldView.HeightAt(Rows[row])) / (FieldView.HeightAt(Distance) - FieldView.HeightAt(Rows[^1]));

    void PlaceUpright(QuadList quads, Vector3 foot, float alpha) => quads.Place(
        Matrix4x4.CreateScale(FieldView.UnitAt(foot.Z - Owner.Position.Z)) * Matrix4x4.CreateFromQuaternion(Angle.Turn(new(FieldView.Lean, 0, 0)))
        * Matrix4x4.CreateTranslation(foot), alpha);
}
