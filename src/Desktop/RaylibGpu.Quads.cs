using Raylib_cs;

namespace GlassTide.Desktop;

// Flat things: interfaces, pictures and texts.
sealed unsafe partial class RaylibGpu
{
    /// <summary>From this many pixels on, a picture is worth a draw call of its own with the shader that reads one texture.</summary>
    const float LargeQuadPixels = 80 * 80;

    readonly FlatShader plain = new(""), fading = new("FADES"), pictureOnly = new("PICTURE_ONLY");
    readonly QuadBuffers quads = new();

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
        else if (isSoftware && run.Texture != null)
            DrawLargeQuadsApart(list.Vertices, run);
        else
            DrawQuads(plain, run.First, run.Count);
    }

    /// <summary>The common shader reads the picture and the glyphs for every pixel, which costs a software renderer half as much again.</summary>
    void DrawLargeQuadsApart(ReadOnlySpan<QuadVertex> vertices, QuadRun run)
    {
        float pixelsPerArea = MathF.Abs(projection.M11 * projection.M22) * pixels.X * pixels.Y / 4;
        int pending = run.First, end = run.First + run.Count;
        for (int quad = run.First; quad < end; quad++)
        {
            var diagonal = vertices[quad * 4 + 2].Position - vertices[quad * 4].Position;
            if (MathF.Abs(diagonal.X * diagonal.Y) * pixelsPerArea < LargeQuadPixels || !vertices[quad * 4].ShowsPicture)
                continue;
            int first = quad;
            while (quad + 1 < end && vertices[(quad + 1) * 4].ShowsPicture)
                quad++;
            DrawQuads(plain, pending, first - pending);
            pending = quad + 1;
            DrawQuads(pictureOnly, first, pending - first);
        }
        DrawQuads(plain, pending, end - pending);
    }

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
