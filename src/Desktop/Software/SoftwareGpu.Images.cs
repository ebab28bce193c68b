using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

partial class SoftwareGpu
{
    /// <summary>The image into which the figures of a camera are being drawn, instead of the window.</summary>
    StillFigures.Image? figures;

    /// <summary>Draws a backdrop only if it has drifted, and shows its image.</summary>
    void DrawBackdrop(DrawList list)
    {
        var camera = list.Camera;
        PrepareToCover(camera.DrawnArea);
        if (!backdrops.IsCurrent(camera))
        {
            backdrops.BeginImage(camera);
            int height = Raylib.GetRenderHeight();
            SetViewport(camera.PixelArea.FromTop(height));
            SetScissor(camera.DrawnArea.FromTop(height));
            SetMatrices(camera);
            TurnUpsideDown(height);
            Clear(camera.Clear, camera.Background);
            base.DrawFlat(list, 0);
        }
        SetScissor(camera.DrawnArea);
        backdrops.Show(camera);
        SetWindow(list, ClearMode.Depth);
    }

    /// <summary>Shows the first things of a camera that wipes the colour as an image, if most of them stand still. It covers whatever was there.</summary>
    bool DrawBackground(DrawList list)
    {
        if (stillQuads.LookAtBackground(list) is not { } still)
            return false;
        PrepareToCover(list.Camera.PixelArea);
        SetMatrices(list.Camera);
        DrawStillQuads(list, 0, still);
        return true;
    }

    /// <summary>Draws figures only if they have moved, and shows their image.</summary>
    void DrawStillFigures(DrawList list)
    {
        var camera = list.Camera;
        WipeStaleWindow();
        var still = stillFigures.Look(camera);
        for (int i = 0; i < list.Items.Count; i++)
            Look(still, list.Items[i].Mesh!, camera);
        if (!still.IsVisible)
            return;
        if (!still.IsCurrent())
        {
            BeginImage(still, camera);
            figures = still;
            DrawItems(list);
            figures = null;
        }
        still.Show(camera.DrawnArea);
    }

    /// <summary>Draws the images of those reflections that have moved. All before the window, so that it is drawn in one go.</summary>
    void DrawReflections(DrawList list)
    {
        var camera = list.Camera;
        for (int i = 0; i < list.Items.Count; i++)
        {
            if (list.Items[i].Mesh is not { IsReflection: true } reflection)
                continue;
            var still = stillFigures.Look(camera, reflection);
            Look(still, reflection, camera);
            if (!still.IsVisible || still.MayWait || still.IsCurrent())
                continue;
            BeginImage(still, camera);
            // It has nothing behind it in there that could show through.
            Draw(reflection, reflection.Owner.World * view, isClear: false);
        }
        Rlgl.DisableFramebuffer();
    }

    /// <summary>Tells the image how a figure should look now.</summary>
    void Look(StillFigures.Image still, MeshRenderer renderer, Camera camera)
    {
        Matrix4x4 toView = renderer.Owner.World * camera.View, toPicture = ProjectionOf(camera);
        foreach (var part in renderer.Parts)
            if (part.Mesh != null && meshes.TryGetValue(part.Mesh.Id, out var mesh))
            {
                still.Add(part, mesh.Version);
                mesh.Bounds.AddTo(ref still.Extent, renderer.Bones, toView, toPicture, still.Corners);
            }
    }

    void BeginImage(StillFigures.Image still, Camera camera)
    {
        still.Begin(camera);
        SetViewport(camera.PixelArea.RelativeTo(still.Area));
        Rlgl.DisableScissorTest();
        Clear(ClearMode.Colour, Colour.Clear);
        SetMatrices(camera);
    }

    /// <summary>
    /// What follows is drawn with its top row first, and a hundredth of a pixel lower: an edge through the middle of pixels would
    /// otherwise belong to the other row, and thin lines would vanish.
    /// </summary>
    void TurnUpsideDown(int height) => projection *= UpsideDown * Matrix4x4.CreateTranslation(0, .02f / height, 0);

    /// <summary>Draws quads only where they have changed, and shows their image.</summary>
    void DrawStillQuads(DrawList list, int index, StillQuads.Image still)
    {
        if (still.Tiles.IsEmpty)
            return;
        var camera = list.Camera;
        var area = camera.PixelArea;
        SetViewport(new PixelBox(0, 0, area.Width, area.Height));
        var upright = projection;
        TurnUpsideDown(area.Height);
        foreach (var part in still.Begin(area))
        {
            SetScissor(part.FromTop(area.Height));
            Clear(ClearMode.Colour, still.IsOpaque ? camera.Background : Colour.Clear);
            DrawPart(list.Quads, list.Items[index], still.Tiles, part);
        }
        projection = upright;
        SetScissor(area);
        still.Show(area);
        SetArea(camera);
    }

    /// <summary>Draws only the quads that touch that part of the picture.</summary>
    void DrawPart(QuadList list, DrawItem item, QuadTiles tiles, in PixelBox part)
    {
        BeginQuads(list, item);
        int first = list.Runs[item.FirstRun].First;
        for (int i = item.FirstRun; i < item.FirstRun + item.Runs; i++)
        {
            var run = list.Runs[i];
            for (int quad = run.First, end = run.First + run.Count; quad < end; quad++)
            {
                int start = quad;
                while (quad < end && tiles.Box(quad - first).Meets(part))
                    quad++;
                if (quad > start)
                    DrawRun(list, run with { First = start, Count = quad - start });
            }
        }
    }

    protected override void SmoothEdges(PixelBox area, Camera camera)
    {
        if (figures == null)
        {
            base.SmoothEdges(area, camera);
            return;
        }
        smoother!.Smooth(area.RelativeTo(figures.Area), inWindow: false);
        Rlgl.DisableScissorTest();
    }
}
