using System.Numerics;

namespace GlassTide.Engine;

/// <summary>One step of a <see cref="DrawList"/>: a mesh, or some runs of its quads.</summary>
/// <param name="Behind">Quads in the depth of the world: meshes in front of them hide them.</param>
public readonly record struct DrawItem(MeshRenderer? Mesh, int FirstRun, int Runs, bool Behind);

/// <summary>All that one camera draws in one frame, in order.</summary>
public sealed class DrawList
{
    readonly List<DrawItem> items = [];
    int runsDone;
    bool behind;

    /// <summary>The camera that asks.</summary>
    public Camera Camera { get; private set; } = null!;

    /// <summary>Everything flat. Each <see cref="Drawable"/> says anew where its quads lie and what clips them.</summary>
    public QuadList Quads { get; } = new();

    public IReadOnlyList<DrawItem> Items => items;

    /// <summary>Draws that mesh after everything that was added so far.</summary>
    public void Add(MeshRenderer mesh)
    {
        CloseQuads();
        items.Add(new DrawItem(mesh, 0, 0, false));
    }

    internal void Begin(Camera camera)
    {
        Camera = camera;
        items.Clear();
        Quads.Clear();
        Quads.PixelsPerUnit = camera.PixelArea.Height / (float)Screen.Height;
        Quads.ToPixels = camera.ToPixels;
        runsDone = 0;
        behind = false;
    }

    internal void Ask(Drawable drawable, DrawStage stage)
    {
        if (behind != (stage != DrawStage.Flat))
        {
            CloseQuads();
            behind = !behind;
        }
        Quads.NoClip();
        Quads.Place(Matrix4x4.Identity, 1);
        try
        {
            drawable.Draw(this);
        }
        catch (Exception e)
        {
            Log.Error($"{drawable} could not be drawn", e);
        }
    }

    internal void CloseQuads()
    {
        int runs = Quads.Runs.Count;
        if (runs > runsDone)
            items.Add(new DrawItem(null, runsDone, runs - runsDone, behind));
        runsDone = runs;
    }
}
