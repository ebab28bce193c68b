using GlassTide.Builder.Art;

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
    }
}
