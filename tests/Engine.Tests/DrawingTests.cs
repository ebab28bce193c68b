/*
 * Checks what the renderer hands to the graphics layer, without a real card. The constructor puts
 * a Recorder into the static Texture.Gpu and Dispose puts the old one back. The helpers build
 * small scenes, Renderer.Draw turns them into a draw list per enabled camera, and the Recorder
 * writes these down as text. Other tests question QuadList, Texture, Screen and the camera's
 * mathematics directly.
 */
using System.Numerics;

namespace GlassTide.Tests;

public sealed class DrawingTests : EngineTest
{
    /// <summary>
    /// Field initializers run before the base constructors, so this holds the Gpu from before their
    /// set-up.
    /// </summary>
    readonly IGpu old = Texture.Gpu;
    readonly Recorder gpu = new();

    public DrawingTests() => Texture.Gpu = gpu;

    public override void Dispose()
    {
        Texture.Gpu = old;
        base.Dispose();
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void A_point_goes_to_the_screen_and_back(bool orthographic, bool mirrored)
    {
        var camera = Camera("eye", 0, depth: 0);
        (camera.Orthographic, camera.Size, camera.Mirrored) = (orthographic, 3, mirrored);
        camera.Owner.Position = new Vector3(2, 1, -5);
        camera.Owner.Angles = new Vector3(10, 20, 5);
        camera.Viewport = new Vector4(0.5f, 0, 0.5f, 1);
        // Built in the camera's own space, 4 units ahead, so the expected depth is 4 whatever its
        // position and angles.
        var point = camera.Owner.ToWorld(new Vector3(0.6f, 0.4f, 4));

        var seen = camera.WorldToViewport(point);
        Assert.Equal(4, seen.Z, 3);
        Assert.True(mirrored ? seen.X < 0.5f : seen.X > 0.5f, "right of the middle, or left in a mirror");
        Assert.True(seen.Y > 0.5f);
        Near(point, camera.ViewportToWorld(seen));

        var place = camera.WorldToScreen(point);
        Assert.InRange(place.X, Screen.Width / 2f, Screen.Width);
        var ray = camera.ScreenToRay(new Vector2(place.X, place.Y));
        // Walks the ray as far as the point is from its origin, which meets the point only if the
        // ray runs through it.
        Near(point, ray.Origin + ray.Direction * Vector3.Distance(ray.Origin, point));
    }

    [Fact]
    public void The_projection_can_be_replaced_and_reset()
    {
        var camera = Camera("eye", 0, depth: 0);
        var projection = camera.Projection;
        camera.Projection = Matrix4x4.Identity;
        // With an identity projection, x = -0.5 maps to -0.5 / 2 + 0.5 = 0.25.
        Assert.Equal(0.25f, camera.WorldToViewport(new Vector3(-0.5f, 0, 0)).X);
        camera.ResetProjection();
        Assert.Equal(projection, camera.Projection);
    }

    [Fact]
    public void Cameras_draw_by_depth_what_their_layers_hold()
    {
        Camera("hud", 1, depth: 60);
        Camera("world", 0, depth: 0);
        Camera("off", 0, depth: 1).Enabled = false;
        Flat("title", 1, 5);
        Flat("late back", 1, 2);
        Mesh("near glass", 0, 1, clear: true);
        Mesh("far glass", 0, 9, clear: true);
        Mesh("rock", 0, 5, clear: false);
        Flat("mist", 0, 0);
        Flat("hidden", 1, 0).Owner.Active = false;

        Step();
        Renderer.Draw();
        // The solid mesh comes first, then the clear ones from far to near (9 before 1), then
        // quads. The hud camera was made first but has the greater depth, so it draws last; its
        // two active flat things merge into one item.
        Assert.Equal(["world: rock, far glass, near glass, quads 1", "hud: quads 2"], gpu.Pictures);
    }

    [Fact]
    public void A_camera_tells_its_neighbours_in_order()
    {
        var camera = Camera("eye", 0, depth: 0);
        var listener = camera.Owner.Add<CameraListener>();
        Renderer.Draw();
        listener.Enabled = false;
        Renderer.Draw();
        Assert.Equal(["culling eye", "drawing eye", "drawn eye"], listener.Heard);
    }

    [Fact]
    public void Neither_glyphs_nor_plain_colour_end_a_run()
    {
        var (atlas, portrait, glyphs) = (Picture("atlas"), Picture("portrait"), Picture("glyphs"));
        var quads = new QuadList { Glyphs = glyphs };
        foreach (var texture in new[] { null, glyphs, atlas, glyphs, null, atlas, portrait, glyphs, atlas })
            quads.Rect(texture, 0, 0, 1, 1, new Vector4(0, 0, 1, 1), Colour.White);
        // Null and glyphs join the run around them: the leading two wait for atlas, whose run
        // reaches 6 quads, portrait takes the glyphs after it, and the last atlas starts anew at
        // index 8.
        Assert.Equal([new QuadRun(atlas, 0, 6), new QuadRun(portrait, 6, 2), new QuadRun(atlas, 8, 1)], quads.Runs);
    }

    [Fact]
    public void Clipping_cuts_what_stands_upright_and_tests_pixels_only_where_it_must()
    {
        var quads = new QuadList();
        // The matrix maps 10 units to 1, the edge of the clip; the last argument asks for no fade
        // sideways and one of 4 units vertically.
        quads.Clip(Matrix4x4.CreateScale(0.1f, 0.1f, 1), new Vector2(20, 20), new Vector2(0, 4));
        quads.Place(Matrix4x4.CreateTranslation(8, 0, 0), 1);
        quads.Gradient(null, -4, -2, 4, 2, new Vector4(0, 0, 1, 1), Colour.White, Colour.White); // half of it is right of the edge
        // The quad spans 4 to 12 and is cut at 10, so 6 of its 8 units stay, and Uv ends at 0.75
        // once the 4 in it is taken off.
        Assert.Equal((4, 10, 0.75f), (quads.Vertices[0].Position.X, quads.Vertices[1].Position.X, quads.Vertices[1].Uv.X - 4));
        // Moved by 8, this spans 10.5 to 12 and lies outside; so does the Rect below, which adds
        // no quad.
        Assert.False(quads.Shows(2.5f, -2, 4, 2));
        quads.Rect(null, 3, -2, 4, 2, default, Colour.White);
        Assert.Equal([new QuadRun(null, 0, 1)], quads.Runs);

        quads.Rect(null, -1, 5, 1, 9, default, Colour.White); // the upper edge fades over its last four units
        quads.Place(Matrix4x4.CreateRotationZ(0.5f), 1);
        quads.Rect(null, -1, -1, 1, 1, default, Colour.White);
        Assert.Equal(new QuadRun(null, 1, 2, Fades: true), quads.Runs[^1]);
        // The first corner (7, 5) times 0.1 gives 0.7 and 0.5, and the half height 10 over the
        // fade of 4 gives 2.5. Z belongs to the side without a fade and is overwritten, so it goes
        // unchecked.
        Assert.Equal(new Vector4(0.7f, 0.5f, 1e4f, 2.5f), quads.Edges(quads.Runs[^1])[0] with { Z = 1e4f });
    }

    [Fact]
    public void Quads_that_share_a_run_with_fading_ones_stay_whole()
    {
        var quads = new QuadList();
        // A quad 9 high reaches into the fade, which starts at 6; one 1 high does not. The second
        // pattern mixes both, yet must form a single run.
        foreach (bool[] fading in (bool[][])[[true, true, true, true, true], [false, true, false, true, false]])
        {
            quads.Clear();
            quads.Clip(Matrix4x4.CreateScale(0.1f, 0.1f, 1), new Vector2(20, 20), new Vector2(0, 4));
            foreach (bool fades in fading)
                quads.Rect(null, -1, 0, 1, fades ? 9 : 1, default, Colour.White);
            var edges = quads.Edges(Assert.Single(quads.Runs)).ToArray();
            // Edges holds four corners per quad. One that needs no fade carries (0, 0, 1, 1) at
            // all four, which leaves it whole.
            Assert.Equal(fading, edges.Chunk(4).Select(corners => corners.Any(corner => corner != new Vector4(0, 0, 1, 1))));
        }
    }

    [Fact]
    public void A_picture_for_later_is_decoded_once_when_drawn_and_never_after_its_release()
    {
        int decoded = 0;
        Texture Later() => Texture.Later("page", 1, 1, new(() =>
        {
            Interlocked.Increment(ref decoded);
            return new Pixels(1, 1, [1, 2, 3, 4]);
        }));
        var (drawn, released) = (Later(), Later());
        Assert.Equal((0, 0, false), (decoded, gpu.Alive, drawn.IsFreed));
        drawn.Prepare();
        Assert.Equal((drawn.Id, 1, 1), (drawn.Id, decoded, gpu.Alive));
        // Released before its first Prepare, so the later Prepare must not decode it: the count
        // stays at the 1 that came from drawn.
        released.Release();
        released.Prepare();
        Assert.Equal((0, true, 1), (released.Id, released.IsFreed, decoded));
        drawn.Release();
        Assert.Equal(0, gpu.Alive);
    }

    [Fact]
    public void The_picture_fits_into_any_window()
    {
        var scales = new List<float>();
        void Hear() => scales.Add(Screen.PixelsPerUnit);
        Screen.ScaleChanged += Hear;
        // 1136 x 640 units at scale 2 fill 2272 x 1280 pixels, and the other 120 rows become two
        // bars of 60.
        Screen.Fit(1136 * 2, 1400);
        Assert.Equal((0, 60, 2272, 1280), Screen.Box);
        // Window y runs down, the picture's runs up: (1400 - 60 - 60) / 2 = 640, the top edge.
        Near(new Vector3(0, 640, 0), new Vector3(Screen.FromWindow(new Vector2(0, 60), 1400), 0));
        Screen.Fit(1600, 900); // a bar of one pixel is none
        Assert.Equal((0, 0, 1600, 900), Screen.Box);
        Screen.Fit(1600, 900);
        // ScaleChanged is static and would go on calling Hear in later tests.
        Screen.ScaleChanged -= Hear;
        Assert.Equal([2, 900 / 640f], scales);
    }

    [Fact]
    public void Copies_share_the_mesh_and_own_their_surface()
    {
        var first = Mesh("first", 0, 0, clear: false);
        first.Material.Set("shine", 0.5f);
        var second = first.Owner.Copy().Get<MeshRenderer>()!;
        second.Material.Set("shine", 1);
        second.Material.Colour = Colour.Black;
        Assert.Same(first.Parts[0].Mesh, second.Parts[0].Mesh);
        Assert.Equal((0.5f, Colour.White), (first.Material.GetFloat("shine"), first.Material.Colour));
    }

    static Camera Camera(string name, int layer, float depth) =>
        new SceneObject(name).Add<Camera>(camera => (camera.Mask, camera.Depth) = (1 << layer, depth));

    static FlatThing Flat(string name, int layer, int depth) => new SceneObject(name) { Layer = layer }.Add<FlatThing>(flat => flat.Depth = depth);

    static MeshRenderer Mesh(string name, int layer, float distance, bool clear) =>
        new SceneObject(name) { Layer = layer, Position = new Vector3(0, 0, distance) }.Add<MeshRenderer>(renderer =>
        {
            renderer.Parts.Add(new MeshPart(new Mesh(name, new MeshVertex[3], [0, 1, 2])));
            renderer.Material.Colour = clear ? new Colour(1, 1, 1, 0.5f) : Colour.White;
        });

    static Texture Picture(string name) => new(name, 1, 1, [1, 2, 3, 4]);

    static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"{actual} is not {expected}");

    /// <summary>Writes down each camera's list.</summary>
    sealed class Recorder : NoGpu
    {
        public List<string> Pictures { get; } = [];

        /// <summary>
        /// An item is either a mesh or a span of quad runs, whose counts are summed.
        /// </summary>
        public override void Draw(DrawList list) => Pictures.Add($"{list.Camera.Owner.Name}: " + string.Join(", ",
            list.Items.Select(item => item.Mesh is { } mesh
                ? mesh.Owner.Name
                : $"quads {list.Quads.Runs.Skip(item.FirstRun).Take(item.Runs).Sum(run => run.Count)}")));
    }
}

sealed class FlatThing : Drawable
{
    public override void Draw(DrawList list) => list.Quads.Rect(null, 0, 0, 1, 1, new Vector4(0, 0, 1, 1), Colour.White);
}

sealed class CameraListener : Component
{
    public readonly List<string> Heard = [];

    [Message] void BeforeCulling(Camera camera) => Heard.Add("culling " + camera.Owner.Name);
    [Message] void BeforeDrawing(Camera camera) => Heard.Add("drawing " + camera.Owner.Name);
    [Message] void AfterDrawing(Camera camera) => Heard.Add("drawn " + camera.Owner.Name);
}
