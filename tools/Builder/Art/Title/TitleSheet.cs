/*
 * Composes the title as one 1136 x 640 picture from the sprites of TitlePictures. It paints back
 * to front, so the order of the calls decides what covers what. The scenery goes down twice
 * through one local function, upright and then mirrored below the horizon, and another local
 * function places and scales every sprite.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The title's layers laid together as its scene does it.</summary>
sealed class TitleSheet : ISheet
{
    public string Name => "title";

    public SKImage Draw(string top)
    {
        var sprites = new TitlePictures().Sprites(top).ToDictionary(s => s.Name);
        return Picture.Draw(1136, 640, g =>
        {
            const float Horizon = 404, Name = 478;
            Put("title_sky", 568, 202, 1200, 424);
            Put("title_rays", 568, 134, 1100, 1100, .8f);
            g.Glow(568, 134, 300, Hour.Dawn.Glow);
            PutScenery();
            Put("title_mist", 568, Horizon - 55, 1136);
            // The sky's box reaches down to 414, so mirrored at 404 it would begin at 394; the
            // clip keeps it below the horizon.
            g.Inside(Shape.Box(0, Horizon, 1136, 240), () =>
            {
                Glasswork.Mirrored(g, Horizon, () =>
                {
                    Put("title_sky", 568, 202, 1200, 424);
                    PutScenery();
                });
                Put("title_water", 568, Horizon + 120, 1136);
            });
            Put("title_logo_mirror", 568, Name + 55);
            g.Pane(Shape.Box(0, Horizon - 1, 1136, 2), White, .9f);
            g.At(568 - 430, Name - 3, () => Panels.Waterline(g, 860, White));
            Put("title_logo", 568, Name + 4 - Logo.Base / 2);
            Put("title_shards_left", 150, 520);
            Put("title_shards_right", 986, 520);
            g.At(568 - 190, 576, () => Panels.Waterline(g, 380, White));
            g.Text("クリックしてスタート", 568, 566, 26, White, outline: Palette.Night, width: 7);

            void PutScenery()
            {
                Put("title_sun", 568, 134);
                Put("title_mirror", 568, 137);
                Put("title_cloud1", 190, 236);
                Put("title_cloud2", 985, 176);
                Put("title_cloud3", 1010, 330);
                Put("title_island", 572, Horizon - 131);
                Put("title_toma", 568 - 316, Horizon - 200);
                Put("title_riku", 568 + 306, Horizon - 200);
                Put("title_imoto", 568 - 162, Horizon - 200);
                Put("title_sorane", 568 + 166, Horizon - 200);
                Put("title_nagi", 568, Horizon - 200);
            }

            // x and y are the sprite's centre, its margin left out. Width 0 keeps the sprite's own
            // size and ignores height; a width alone stretches it sideways only.
            void Put(string name, float x, float y, float width = 0, float height = 0, float alpha = 1)
            {
                var sprite = sprites[name];
                g.Save();
                g.Translate(x, y);
                if (width > 0)
                    g.Scale(width / sprite.Width, (height > 0 ? height : sprite.Height) / sprite.Height);
                // Half the size plus the margin: a sprite 200 wide with margin 12 moves by -112,
                // which centres its box of 224.
                g.Translate(-sprite.Width / 2 - sprite.Margin, -sprite.Height / 2 - sprite.Margin);
                g.Faded(alpha, () => g.Inside(Shape.Box(0, 0, sprite.Width + 2 * sprite.Margin, sprite.Height + 2 * sprite.Margin),
                    () => sprite.DrawAll(g)));
                g.Restore();
            }
        });
    }
}
