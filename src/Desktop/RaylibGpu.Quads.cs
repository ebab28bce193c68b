using Raylib_cs;

namespace GlassTide.Desktop;

// Flat things: interfaces, pictures and texts.
unsafe partial class RaylibGpu
{
    readonly FlatShader tilted = new(""), level = new("LEVEL"), fading = new("FADES");
    protected readonly QuadBuffers quads = new();

    /// <summary>The shader of the last quads; null where something else may have been drawn since.</summary>
    FlatShader? flatShader;

    /// <summary>The one that can draw all quads. Without perspective a pixel's place in the texture needs no division.</summary>
    protected FlatShader Common => projection.M34 == 0 ? level : tilted;

    /// <summary>Draws the quads of one item.</summary>
    protected virtual void DrawFlat(DrawList list, int index)
    {
        var item = list.Items[index];
        BeginQuads(list.Quads, item);
        for (int i = item.FirstRun; i < item.FirstRun + item.Runs; i++)
            DrawRun(list.Quads, list.Quads.Runs[i]);
    }

    protected void BeginQuads(QuadList list, DrawItem item)
    {
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthMask();
        if (item.Behind)
            Rlgl.EnableDepthTest();
        else
            Rlgl.DisableDepthTest();
        if (list.Glyphs is { IsFreed: false } glyphs)
        {
            Rlgl.ActiveTextureSlot(1);
            Rlgl.EnableTexture((uint)glyphs.Id);
            Rlgl.ActiveTextureSlot(0);
        }
        flatShader = null;
    }

    protected void DrawRun(QuadList list, QuadRun run)
    {
        if (run.Texture is { IsFreed: true })
            return;
        Rlgl.EnableTexture(run.Texture == null ? Rlgl.GetTextureIdDefault() : (uint)run.Texture.Id);
        if (run.Fades)
            DrawQuads(fading, run.First, run.Count);
        else
            DrawUnclipped(list.Vertices, run);
    }

    protected virtual void DrawUnclipped(ReadOnlySpan<QuadVertex> vertices, QuadRun run) => DrawQuads(Common, run.First, run.Count);

    protected void DrawQuads(FlatShader shader, int first, int count)
    {
        if (count == 0)
            return;
        if (flatShader != shader)
            shader.Use(view * projection);
        flatShader = shader;
        quads.Draw(first, count);
    }
}
