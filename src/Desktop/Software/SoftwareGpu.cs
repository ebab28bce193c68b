using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>
/// Draws where there is no GPU. A processor spends its time on pixels: what stands still is shown as an image, see docs/frame.md, nothing
/// is wiped that will be covered, and large quads get simpler shaders.
/// <list type="bullet">
/// <item>SoftwareGpu.cs: what of a camera's list has images, what is wiped, and large quads</item>
/// <item>SoftwareGpu.Images.cs: how the images are drawn and shown</item>
/// </list>
/// </summary>
sealed partial class SoftwareGpu : RaylibGpu
{
    const int LinearInNearestMipmap = 0x2701;

    /// <summary>From this many pixels on, quads that read one texture or none are worth a draw call of their own with the shader for that.</summary>
    const float LargeGroupPixels = 80 * 80;

    readonly FlatShader pictureOnly = new("PICTURE_ONLY"), colourOnly = new("COLOUR_ONLY");

    readonly BackdropCache backdrops;
    readonly StillFigures stillFigures;
    readonly StillQuads stillQuads;

    /// <summary>The window still shows another frame. It is wiped only once somebody draws into it: an image that covers it spares that.</summary>
    bool windowIsStale;

    /// <summary>Until a camera has used the window's depth, wiping it again would change nothing.</summary>
    bool depthIsUsed;

    /// <summary>A flat camera has left the wiping of the window's depth to the next one that needs it.</summary>
    bool depthIsStale;

    public SoftwareGpu() : base(isMultisampled: false)
    {
        var copier = new ImageCopier();
        backdrops = new(copier, IsRenderTarget);
        stillFigures = new(copier, IsRenderTarget, IsSeen);
        stillQuads = new(copier);
    }

    /// <summary>Blending two mipmaps would double the texels that are read.</summary>
    protected override int MipmapFilter => LinearInNearestMipmap;

    public override void BeginFrame()
    {
        quads.NextFrame();
        windowIsStale = true;
        stillFigures.NextFrame();
        stillQuads.NextFrame();
    }

    public override void EndFrame() => WipeStaleWindow();

    protected override void DrawCamera(DrawList list)
    {
        if (list.Camera.Target != null)
            base.DrawCamera(list);
        else if (stillFigures.Accepts(list))
            DrawStillFigures(list);
        else if (backdrops.Accepts(list))
            DrawBackdrop(list);
        else
        {
            DrawReflections(list);
            bool hasBackground = DrawBackground(list);
            SetWindow(list, hasBackground ? ClearMode.Depth : list.Camera.Clear);
            DrawItems(list, first: hasBackground ? 1 : 0);
        }
    }

    protected override void DrawFlat(DrawList list, int index)
    {
        if (list.Camera.Target == null && stillQuads.Look(list, index) is { } still)
            DrawStillQuads(list, index, still);
        else
            base.DrawFlat(list, index);
    }

    protected override void DrawReflection(MeshRenderer mesh, Camera camera)
    {
        if (camera.Target != null)
        {
            base.DrawReflection(mesh, camera);
            return;
        }
        stillFigures.Find(camera, mesh)?.Show(camera.DrawnArea);
        SetArea(camera);
    }

    /// <summary>The common shader reads the picture and the glyphs for every pixel, even for plain colour: that is most of what a quad costs.</summary>
    protected override void DrawUnclipped(ReadOnlySpan<QuadVertex> vertices, QuadRun run)
    {
        float pixelsPerArea = MathF.Abs(projection.M11 * projection.M22) * pixels.X * pixels.Y / 4;
        int pending = run.First, end = run.First + run.Count;
        var common = Common;
        for (int quad = run.First; quad < end;)
        {
            int first = quad;
            float area = 0;
            var shader = ShaderFor(vertices[quad * 4]);
            for (; quad < end && ShaderFor(vertices[quad * 4]) == shader; quad++)
            {
                var diagonal = vertices[quad * 4 + 2].Position - vertices[quad * 4].Position;
                area += MathF.Abs(diagonal.X * diagonal.Y);
            }
            if (shader == null || area * pixelsPerArea < LargeGroupPixels)
                continue;
            DrawQuads(common, pending, first - pending);
            DrawQuads(shader, first, quad - first);
            pending = quad;
        }
        DrawQuads(common, pending, end - pending);
    }

    /// <summary>Null for glyphs.</summary>
    FlatShader? ShaderFor(in QuadVertex corner) => corner.ShowsPicture ? pictureOnly : corner.IsPlain ? colourOnly : null;

    /// <summary>What follows is drawn into the camera's part of the window. The depth is wiped only if this camera or a later one needs it.</summary>
    void SetWindow(DrawList list, ClearMode clear)
    {
        WipeStaleWindow();
        SetArea(list.Camera);
        SetMatrices(list.Camera);
        bool usesDepth = UsesDepth(list);
        if (clear == ClearMode.Colour)
        {
            Clear(ClearMode.Colour, list.Camera.Background);
            depthIsStale = false;
        }
        else if (clear == ClearMode.Depth)
            depthIsStale = depthIsUsed;
        else if (usesDepth)
            stillFigures.LeaveDepth();
        if (usesDepth && depthIsStale)
        {
            Clear(ClearMode.Depth, default);
            depthIsStale = false;
        }
        depthIsUsed |= usesDepth;
    }

    /// <summary>Most cameras show only flat things, which neither read nor write depth.</summary>
    static bool UsesDepth(DrawList list)
    {
        for (int i = 0; i < list.Items.Count; i++)
            if (list.Items[i].Mesh != null || list.Items[i].Behind)
                return true;
        return false;
    }

    /// <summary>Bars and all.</summary>
    void WipeStaleWindow()
    {
        if (!windowIsStale)
            return;
        Clear(ClearMode.Colour, Colour.Black);
        windowIsStale = depthIsUsed = depthIsStale = false;
    }

    /// <summary>An image is about to cover that part of the window.</summary>
    void PrepareToCover(in PixelBox area)
    {
        if (area != new PixelBox(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight()))
            WipeStaleWindow();
        else if (windowIsStale)
            (windowIsStale, depthIsUsed) = (false, true); // the image covers the colour, but the other frame's depth is still there
    }
}
