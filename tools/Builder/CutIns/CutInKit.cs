using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.CutIns;

/// <summary>What the captions of cut-ins stand on.</summary>
public sealed class CutInKit : IKit
{
    public string[] Sources => ["tools/Builder/CutIns"];

    public IEnumerable<KitSprite> Sprites(string top)
    {
        // Night glass that breaks up into panes towards its right end; only the calm left stretches.
        yield return new("cutin_band", 200, 168, g =>
        {
            g.Pane([(0, 0), (110, 0), (60, 168), (0, 168)], Palette.Night, .9f);
            (Dot[] Corners, float Alpha)[] panes =
            [
                ([(110, 0), (160, 0), (88, 74)], .8f), ([(88, 74), (160, 0), (134, 96)], .6f), ([(88, 74), (134, 96), (60, 168)], .85f),
                ([(60, 168), (134, 96), (116, 168)], .5f), ([(168, 6), (198, 2), (148, 76)], .4f),
            ];
            foreach (var (corners, alpha) in panes)
            {
                g.Pane(corners, Palette.Sea, alpha);
                g.Seam(corners, Palette.Milk, 1.2f, .6f);
            }
        })
        {
            Border = (4, 0, 150, 0),
        };
        // The picture's light goes on in a band of night, pane by pane weaker. The picture lies below.
        yield return new("cutin_rim", 360, 120, g =>
        {
            Dot[][] rows =
            [
                [(0, 120), (52, 120), (134, 120), (176, 120), (258, 120), (302, 120), (360, 120)],
                [(-24, 84), (30, 72), (92, 88), (152, 62), (222, 84), (276, 70), (336, 84), (390, 72)],
                [(0, 30), (58, 40), (120, 18), (196, 38), (246, 22), (310, 40), (360, 30)],
            ];
            float[] light = [.3f, .16f, .24f, .1f, .34f, .18f, .26f, .12f];
            for (int row = 0; row < 2; row++)
                for (int i = 0; i < 6; i++)
                {
                    // Between two rows of points, panes stand on the lower and hang from the upper one in turn.
                    Dot[] near = rows[row * 2], far = rows[1];
                    Pane([near[i], near[i + 1], far[i + 1]], light[(i * 3 + row) % 8] * (1 - row * .62f));
                    Pane([far[i], far[i + 1], near[i]], light[(i * 5 + 2 + row) % 8] * (.7f - row * .4f));
                }

            void Pane(Dot[] corners, float alpha)
            {
                g.Pane(corners, SKColors.White, alpha);
                g.Seam(corners, SKColors.White, .8f, alpha * .6f);
            }
        });
    }
}
