/*
 * Draws five wide signs, each at height 164 and again at 82 with the suffix "_strip". Sprites only
 * describes them: the painting sits in lambdas that Sign stores in a KitSprite and that run when
 * the sprite is drawn. Sign lays glass, title and slogan around a callback, and the callback sets
 * a figure, an item or a moon on the right. A height below 100 is the test for a strip throughout,
 * so a new height takes all the strip's measures or none.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The signs of the five gachas, each in two heights: for its own screen and as a strip for the home screen.</summary>
public sealed class Banners : IKit
{
    const float Width = 462;

    public string Atlas => "banners";
    public string[] Sources => ["tools/Builder/Art/People", "tools/Builder/Art/Places", Cast.PeopleFile, Cast.PosesFile];

    public IEnumerable<KitSprite> Sprites(string top)
    {
        // One cast serves all the signs, as Person captures it; it is loaded only once somebody
        // enumerates the sprites.
        var cast = new Cast(top);
        foreach (float height in new[] { 164f, 82 })
        {
            string end = height < 100 ? "_strip" : "";
            yield return Sign("gacha_memory" + end, "満ち潮の記憶", "special", height, ["#bff3fa", "#6fd0ee", "#3f8fe0", "#6a5ce0", "#a58bff"],
                "#123a86", g => Person(g, "sorane", "smile", height));
            yield return Sign("gacha_dawn" + end, "三秒おくれの夜明け", "special", height, ["#fff3c4", "#ffc98a", "#ff9aa8", "#c98ae0", "#7f9cf5"],
                "#8a2460", g => Person(g, "nagi", "laugh", height));
            yield return Sign("gacha_starglass" + end, "星ガラス縁日くじ", "event", height,
                ["#ffe6a0", "#ff9f6c", "#e0559a", "#7a3fb0", "#3a2f98"], "#6a1f5c", g =>
            {
                Person(g, "imoto", "laugh", height);
                Item(g, "ev_starglass", 290, height * .2f, height * .32f);
            });
            yield return Sign("gacha_moon" + end, "満月の潮だまり", "ticket", height, ["#8fc4f5", "#4f78d8", "#2f45a8", "#1f2a78", "#34389c"],
                "#0e1640", g =>
            {
                // All of the moon hangs on the height: at 164 its middle lies at y 68.9 with
                // radius 44.3, at 82 both are half of that.
                float x = 372, y = height * .42f, radius = height * .27f;
                g.Glow(x, y, radius * 2.6f, Palette.Gold, .8f);
                g.Pane(Shape.Ring(x, y, radius, 12), "#fff6d8");
                // A fan from the middle over the angles 90 to 180, so one quarter of the disc is
                // tinted.
                g.Pane([(x, y), Dot.Round(x, y, radius, 90), Dot.Round(x, y, radius, 120), Dot.Round(x, y, radius, 150),
                    Dot.Round(x, y, radius, 180)], "#ffdf98");
                // The water runs past the bottom edge (.78 + .3 of the height) and is clipped by
                // Sign. It fades in from x 180 to 300, which keeps the left side clear for the
                // words.
                g.Pane(Shape.Box(0, height * .78f, Width, height * .3f),
                    Fill.Along((180, 0), (300, 0), Tone.Hex("#16226a").Fade(0), Tone.Hex("#16226a").Fade(.75f)));
                // The reflection: five flat lozenges, each .045 of the height lower and 9 units
                // narrower on either side, so the half widths go 66, 57, 48, 39, 30.
                for (int i = 0; i < 5; i++)
                    g.Pane([(x - 66 + i * 9, height * (.8f + i * .045f)), (x, height * (.79f + i * .045f)),
                        (x + 66 - i * 9, height * (.8f + i * .045f)), (x, height * (.81f + i * .045f))], "#ffe9b0", .9f);
                Item(g, "gacha_ticket_moon", 300, height * .78f, height * .42f);
            });
            yield return Sign("gacha_thanks" + end, "ありがとうガチャ", "normal", height, ["#fff0f4", "#ffc3d2", "#ff9ab4", "#ffcf8a", "#8fe0c8"],
                "#a02c58", g =>
            {
                Person(g, "kanon", "smile", height);
                Item(g, "support_point", 300, height * .2f, height * .34f);
            });
        }

        void Person(SKCanvas g, string id, string face, float height)
        {
            var person = cast.People[id];
            float scale = height < 100 ? .42f : .62f;
            // In a strip the anchor, y 92, lies below the sign's height of 82; the clipping in
            // Sign cuts off what hangs over.
            g.At(384, height < 100 ? 92 : 148, () => g.Contour(3.4f, new Figure(person, person.Stand, Mood.All[face]).Draw), scale);
        }
    }

    static KitSprite Sign(string name, string title, string kind, float height, string[] glass, string dark, Action<SKCanvas> picture) =>
        new(name, Width, height, g =>
        {
            var edge = Shape.Cut(0, 0, Width, height, 12);
            g.Shadow(edge, .45f, 3, 3.4f);
            g.Inside(edge, () =>
            {
                // Slanting panes, calm behind the name and livelier where the picture stands.
                float[] cuts = [-60, 150, 262, 330, 404, 560];
                for (int i = 0; i < 5; i++)
                {
                    // Six cuts bound five panes, so glass needs five colours. Each cut leans 68
                    // units whatever the height: the one at 150 runs from x 184 at the top to 116
                    // at the bottom. The outermost cuts lie beyond both sides, so no corner stays
                    // bare.
                    Dot a = (cuts[i] + 34, 0), b = (cuts[i + 1] + 34, 0), c = (cuts[i + 1] - 34, height), d = (cuts[i] - 34, height);
                    g.Pane([a, b, c, d], glass[i]);
                    g.Pane([a, b, (a + d) * .5f], White, .16f);
                    g.Pane([b, c, (c + d) * .5f], Tone.Hex(dark), .08f);
                    g.Seam([b, c], White, 1.4f, .7f);
                }
                // The remainders scatter the motes without chance, so each build gives the same
                // picture. For i = 5, x is 240 + 235 % 210 = 265 and y is .37 of the height.
                for (int i = 0; i < 9; i++)
                    Lights.Mote(g, 240 + i * 47 % 210, height * (.12f + i * 37 % 80 / 100f), 2.4f + i % 3, White, .8f);
                picture(g);
            });
            // TextWidth at size 1 turns 268 units into the largest size that still fits. A title
            // 10 wide at size 1 gets 26.8; a short one stops at 35, or at 29 in a strip.
            float size = MathF.Min(height < 100 ? 29 : 35, 268 / Brush.TextWidth(title, 1));
            float y = height < 100 ? 44 : 90;
            g.Text(title, 20, y, size, White, SKTextAlign.Left, Tone.Hex(dark), size * .25f);
            g.Pane([(14, y + 12), (110, y + 10.6f), (286, y + 12), (110, y + 13.4f)], White);
            // Any kind not named here, "normal" among them, gets the last slogan.
            string word = kind switch { "special" => "とくべつな一枚", "event" => "はずれは、作り忘れました", "ticket" => "引換券で一枚", _ => "サポートポイントで" };
            g.Text(word, 21, y + 32, 15, White, SKTextAlign.Left, Tone.Hex(dark), 4.6f);
            g.Seam(edge, White, 2.4f);
        }) { Margin = 8 };

    static void Item(SKCanvas g, string name, float x, float y, float size)
    {
        // First throws if no item has this name. The scale counts on a sprite of 64 units, and x
        // and y are its middle: size 52.5 gives a scale of .82.
        var sprite = new Items().Sprites("").First(item => item.Name == name);
        g.At(x - size / 2, y - size / 2, () => sprite.Draw(g), size / 64);
    }
}
