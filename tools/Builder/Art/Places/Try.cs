/*
 * Composes a single 1136 by 640 title picture: sky, sun and academy above a horizon, their
 * reflection below it, and the logo on top. Sky is a local function because it runs twice, upright
 * and mirrored, each time clipped to its side of the horizon.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;
namespace GlassTide.Builder.Art;
sealed class TrySheet : ISheet
{
    public string Name => "try";
    public SKImage Draw(string top) => Picture.Draw(1136, 640, g =>
    {
            var hour = Hour.Dawn; const float H = 404; var sun = new Dot(568, 134);
            void Sky() { Glasswork.Sky(g, sun, hour.Sky, 11, 74);
             for (int i = 0; i < 24; i++) { var a = Dot.Round(sun.X, sun.Y, 700, i * 15 + i * 7 % 5); var b = Dot.Round(sun.X, sun.Y, 700, i * 15 + i * 7 % 5 + 3 + i % 3); g.Pane([sun, a, b], White, .1f + i % 3 * .05f); }
             Glasswork.Cloud(g, 60, 250, 260, hour["#ffffff"], hour.Sky[4], 3, .9f);
             Glasswork.Cloud(g, 860, 200, 230, hour["#ffffff"], hour.Sky[4], 5, .9f);
             Glasswork.Cloud(g, 900, 330, 300, hour["#ffffff"], hour.Sky[5], 8, .9f);
            g.Glow(sun.X, sun.Y, 330, hour.Glow); g.Pane(Shape.Ring(sun.X, sun.Y, 62, 12), White);  new Academy(hour).Draw(g, 568, H, 1.36f); }
            g.Inside(Shape.Box(0, 0, 1136, H), Sky);
            g.Inside(Shape.Box(0, H, 1136, 240), () => { Glasswork.Mirrored(g, H, Sky); g.Pane(Shape.Box(0,H,1136,240), Fill.Down(H, 640, Tone.Hex("#4a63c4").Fade(.45f), Tone.Hex("#1b2a6b").Fade(.93f))); Glasswork.Slivers(g, H, 640, 1136, 568, 4, Palette.Glass); });
            g.Pane(Shape.Box(0, H - 1, 1136, 2), White, .9f);
            // Half the logo's width of 760 centres it, and 150 is Logo.Base, which sets its base
            // line on the horizon.
            g.At(568 - 380, H - 150, () => Logo.Draw(g));
    }, 2);
}
