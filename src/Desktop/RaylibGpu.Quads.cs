using Raylib_cs;

namespace GlassTide.Desktop;

// Flat things: interfaces, pictures and texts.
sealed unsafe partial class RaylibGpu
{
    /// <summary>From this many pixels on, quads that read one texture or none are worth a draw call of their own with the shader for that.</summary>
    const float LargeGroupPixels = 80 * 80;

    readonly FlatShader tilted = new(""), level = new("LEVEL"), fading = new("FADES"), pictureOnly = new("PICTURE_ONLY"), colourOnly = new("COLOUR_ONLY");
    readonly QuadBuffers quads = new();

    /// <summary>The one that can draw all quads. Without perspective a pixel's place in the texture needs no division.</summary>
    FlatShader Common => projection.M34 == 0 ? level : tilted;

    /// <summary>The shader of the last quads; null where something else may have been drawn since.</summary>
    FlatShader? flatShader;

    void Draw(QuadList list, DrawItem item)
    {
        BeginQuads(list, item);
        for (int i = item.FirstRun; i < item.FirstRun + item.Runs; i++)
            Draw(list, list.Runs[i]);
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
                    Draw(list, run with { First = start, Count = quad - start });
            }
        }
    }

    void BeginQuads(QuadList list, DrawItem item)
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

    void Draw(QuadList list, QuadRun run)
    {
        if (run.Texture is { IsFreed: true })
            return;
        Rlgl.EnableTexture(run.Texture == null ? Rlgl.GetTextureIdDefault() : (uint)run.Texture.Id);
        if (run.Fades)
            DrawQuads(fading, run.First, run.Count);
        else if (isSoftware)
            DrawLargeGroupsApart(list.Vertices, run);
        else
            DrawQuads(Common, run.First, run.Count);
    }

    /// <summary>The common shader reads the picture and the glyphs for every pixel, even for plain colour: that is most of what a quad costs.</summary>
    void DrawLargeGroupsApart(ReadOnlySpan<QuadVertex> vertices, QuadRun run)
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

    void DrawQuads(FlatShader shader, int first, int count)
    {
        if (count == 0)
            return;
        if (flatShader != shader)
            shader.Use(view * projection);
        flatShader = shader;
        quads.Draw(first, count);
    }
}
