/*
 * Builds a test scene in code, with objects sorted onto four layers and five cameras that each see
 * exactly one of them. World and Mirrored look at the same stage from the same point, so their
 * pictures can be compared directly. Inside renders into a texture, which the first FlatThings
 * then draws as a quad on the flat layer. Add and Place do the wiring for cameras and meshes, and
 * FlatThings writes its quads whenever it is asked to draw.
 */
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>
/// All that cameras can do in one picture: solid, fading and glowing meshes, one among flat things, a mirrored view in which one of two
/// boxes keeps its picture, a mirrored figure over the others, a view shown as a texture, and quads that are clipped, tilted and lit.
/// </summary>
sealed class Cameras : IExhibit
{
    /// <summary>
    /// Layer numbers, not masks: Add turns them into bits, so Flat = 5 becomes the mask 32.
    /// </summary>
    const int Stage = 0, Inside = 8, Flat = 5, Aside = 9;

    public void Build()
    {
        var checks = Checks();
        Add("World", Stage, 0, camera =>
        {
            camera.Background = Colour.Parse("#1b2a6b");
            camera.FieldOfView = 40;
            camera.Owner.Position = new Vector3(0, 1.6f, -7);
            camera.Owner.LookAt(new Vector3(0, 0.7f, 0));
        });
        // Position, target and field of view repeat those of World; a change to one has to be made
        // in the other, or the two pictures no longer match.
        Add("Mirrored", Stage, 10, camera =>
        {
            camera.Viewport = new Vector4(0.68f, 0.62f, 0.3f, 0.35f);
            camera.Background = Colour.Parse("#2f55b8");
            camera.FieldOfView = 40;
            camera.Mirrored = true;
            camera.Owner.Position = new Vector3(0, 1.6f, -7);
            camera.Owner.LookAt(new Vector3(0, 0.7f, 0));
        });
        Add("Over", Aside, 20, camera =>
        {
            camera.Clear = ClearMode.Depth;
            camera.Mirrored = true;
            camera.Owner.Position = new Vector3(0, 0.5f, -7);
        });
        var picture = Texture.ForCamera("inside", 256, 256);
        // It has the lowest depth of the five, while Screen, which shows its texture, has the
        // highest. The background is partly transparent, so what lies behind the quad can show
        // through.
        Add("Inside", Inside, -1, camera =>
        {
            camera.Target = picture;
            camera.Background = new Colour(0, 0, 0, 0.3f);
            camera.Owner.Position = new Vector3(0, 0.5f, -3);
        });
        Add("Screen", Flat, 60, camera =>
        {
            camera.Clear = ClearMode.Depth;
            camera.Orthographic = true;
            // Half the screen's height, so that flat things are measured in screen units from the
            // middle.
            camera.Size = Screen.Height / 2f;
            // The camera stays at the origin, in the plane of the flat things. A near plane in
            // front of it would cut them off.
            camera.Near = -1000;
        });

        var cube = Shapes.Cube();
        var doll = Shapes.Turned("doll", 1.6f, 0.01f, 0.42f, 0.36f, 0.26f, 0.2f, 0.14f, 0.1f, 0.28f, 0.34f, 0.26f, 0.01f);
        string[] colours = ["#ff6f7d", "#ffc95c", "#3ecf9e", "#c66bff"];
        for (int i = 0; i < 4; i++)
        {
            // The four stand at x = -2.4, -1.1, 0.2 and 1.5, each 0.3 further back than the last,
            // and only the third is half transparent.
            var mesh = Place($"Doll{i}", Stage, new Vector3(i * 1.3f - 2.4f, 0, i * 0.3f), doll);
            mesh.Material.Colour = Colour.Parse(colours[i]).WithAlpha(i == 2 ? 0.5f : 1);
            mesh.Material.Outline = 1.5f;
            mesh.Bones = Bend(0.06f * i);
        }
        var box = Place("Box", Stage, new Vector3(2.6f, 0.5f, 1), cube);
        box.Material.Texture = checks;
        box.Owner.Angles = new Vector3(0, 30, 0);
        var kept = Place("Kept", Stage, new Vector3(-3.9f, 0.5f, 1), cube);
        kept.Material.Texture = checks;
        // Box has the same mesh and texture but not this setting, so the mirrored view shows what
        // it does.
        kept.Material.Set("turnsBackAt", .5f);
        var light = Place("Light", Stage, new Vector3(-0.5f, 0.8f, -1.2f), doll);
        light.Owner.LocalScale = new Vector3(0.5f);
        light.Material.Colour = Colour.Parse("#58b7ee80");
        light.Material.Glow = true;
        light.Material.Shading = Shading.Plain;
        var floor = Place("Floor", Stage, new Vector3(0, -0.05f, 1), cube);
        floor.Owner.LocalScale = new Vector3(9, 0.1f, 5);
        floor.Material.Colour = Colour.Parse("#dfe6fa");
        Place("Reflected", Aside, new Vector3(-5.9f, -.9f, 0), doll).Material.Colour = Colour.Parse("#ff8f6b");
        var shown = Place("Shown", Inside, new Vector3(0, 0, 0), doll);
        shown.Material.Colour = Colour.Parse("#8fe9f5");
        shown.Material.Outline = 3;

        // Only this one gets the picture, and FlatThings decides by it which set of quads to draw.
        new SceneObject("Below") { Layer = Flat }.Add<FlatThings>(flat => (flat.Checks, flat.Picture) = (checks, picture));
        new SceneObject("Above") { Layer = Flat }.Add<FlatThings>(flat => (flat.Depth, flat.Checks) = (2, checks));
    }

    /// <summary>
    /// As many matrices as the doll has radii. The angle grows with the square of the index, so the
    /// foot stays still and the top leans most: for the last doll by is 0.18, which turns bone 5 by
    /// 0.45 radians and bone 10 by 1.8. The first doll gets 0 and stays straight.
    /// </summary>
    static Matrix4x4[] Bend(float by)
    {
        var bones = new Matrix4x4[11];
        for (int i = 0; i < bones.Length; i++)
            bones[i] = Matrix4x4.CreateRotationZ(by * i * i / 10);
        return bones;
    }

    static void Add(string name, int layer, float depth, Action<Camera> fill)
    {
        var camera = new SceneObject(name).Add<Camera>();
        (camera.Mask, camera.Depth) = (1 << layer, depth);
        // Runs after mask and depth are set, so a fill could still override them.
        fill(camera);
    }

    static MeshRenderer Place(string name, int layer, Vector3 place, Mesh mesh)
    {
        var made = new SceneObject(name) { Layer = layer, Position = place };
        return made.Add<MeshRenderer>(renderer => renderer.Parts.Add(new MeshPart(mesh)));
    }

    /// <summary>8 x 8 fields; the upper left one is red, the upper right one blue.</summary>
    static Texture Checks()
    {
        byte[] pixels = new byte[64 * 64 * 4];
        for (int i = 0; i < pixels.Length; i += 4)
        {
            // From byte offset to pixel to field: i = 1000 is pixel 250, in column 58 and row 3,
            // and so field (7, 0), the blue one.
            int x = i / 4 % 64 / 8, y = i / 4 / 64 / 8;
            // Red is the lowest byte, which little-endian order writes first: 0xff0000ff becomes
            // ff 00 00 ff, an opaque red.
            uint colour = (x, y) is (0, 0) ? 0xff0000ff : (x, y) is (7, 0) ? 0xffff0000 : (x + y) % 2 == 0 ? 0xffffffffu : 0xffd0b090;
            BitConverter.TryWriteBytes(pixels.AsSpan(i), colour);
        }
        return new Texture("checks", 64, 64, pixels);
    }
}

/// <summary>Quads as panels will write them.</summary>
sealed class FlatThings : Drawable
{
    static readonly Vector4 Whole = new(0, 0, 1, 1);

    [NotAuthored] public Texture? Checks { get; set; }
    [NotAuthored] public Texture? Picture { get; set; }

    public override void Draw(DrawList list)
    {
        var quads = list.Quads;
        // Without a picture just one translucent bar is drawn, which overlaps the light square of
        // the other set and so shows which lies on top.
        if (Picture == null)
        {
            quads.Rect(null, -40, -290, 160, -200, Whole, Colour.Parse("#ffc95ccc"));
            return;
        }
        quads.Rect(null, -568, -320, 568, -250, Whole, Colour.Parse("#0e1640cc"));
        quads.Rect(null, -140, -300, 20, -140, Whole, Colour.Parse("#f6f8ff"));
        quads.Rect(Picture, -548, 100, -348, 300, Whole, Colour.White);
        // Clipped with a soft edge above and below, hard ones at the sides.
        quads.Clip(Matrix4x4.CreateTranslation(248, -200, 0) * Matrix4x4.CreateScale(1 / 80f, 1 / 80f, 1), new Vector2(160, 160), new Vector2(0, 40));
        quads.Rect(Checks, -348, 100, -148, 300, Whole, Colour.White);
        quads.NoClip();
        var tilted = Matrix4x4.CreateRotationZ(0.2f) * Matrix4x4.CreateTranslation(400, -150, 0);
        quads.Place(tilted, 0.7f);
        // A rotation with a shift can always be inverted, so the result needs no check.
        Matrix4x4.Invert(tilted, out var back);
        // Matrices apply from left to right: back to the quad's own space, a further turn, then a
        // scale that brings 60 by 40 to 1. The size that follows is twice that, 120 by 80.
        quads.Clip(back * Matrix4x4.CreateRotationZ(0.3f) * Matrix4x4.CreateScale(1 / 60f, 1 / 40f, 1), new Vector2(120, 80), new Vector2(0, 0));
        quads.Rect(Checks, -80, -80, 80, 80, Whole, Colour.White);
        quads.Place(Matrix4x4.Identity, 1);
        quads.NoClip();
        quads.Rect(null, 420, -280, 540, -230, Whole, Colour.Parse("#58b7ee80"), glow: true);
    }
}
