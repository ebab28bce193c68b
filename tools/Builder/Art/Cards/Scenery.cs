/*
 * Paints the backdrop of a card from flat polygons, in colours mixed from the element's ramp and
 * the light. Each method paints straight over what the canvas already holds, so a scene has to
 * call them from back to front. The panes, the sea and the stars take their irregularity from one
 * shared Random. The same seed therefore repeats a picture only while the calls and their order
 * stay the same.
 */
using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>The picture of a card before anybody stands in it: the size, the colours and the strokes that places are built from.</summary>
public sealed class Scenery(SKCanvas g, Element element, Light light, int seed)
{
    public const float Width = 600, Height = 800, Horizon = 560;

    public SKCanvas G { get; } = g;
    public Light Light { get; } = light;
    public Element Element { get; } = element;
    public Random Chance { get; } = new(seed);

    /// <summary>
    /// The nearer the layer, the higher the ramp step: 4, 5, then 6. Only the far one is mixed with
    /// sky, which makes distant shapes sink into the background.
    /// </summary>
    public SKColor Far => Element.Ramp[4].Mix(Light.Sky(.5f), .45f);
    public SKColor Middle => Element.Ramp[5].Mix(Light.Shade, .4f);
    public SKColor Near => Element.Ramp[6].Mix(Light.Shade, .3f).Deep(.2f);
    public SKColor Lit => Light.Key;

    /// <summary>
    /// Each call uses up one number of Chance, so an added or removed call changes every random
    /// value after it.
    /// </summary>
    public float Any(float from, float to) => from + Chance.NextSingle() * (to - from);

    /// <summary>
    /// Stained glass around a middle: rings of panes, each in one tone. Near the middle the element's own colours, outwards and
    /// upwards more of the sky.
    /// </summary>
    public void Panes(float x, float y, float sky = .45f, float low = 2000)
    {
        float[] rings = [0, 120, 205, 320, 470, 680, 950];
        const int sectors = 14;
        // The inner and outer ToArray fix the dots once. Left lazy, each access would roll new
        // offsets and neighbouring panes would no longer share corners.
        var dots = rings.Select((r, i) => Enumerable.Range(0, sectors).Select(j =>
        {
            // Odd rings are turned by half a sector so that the triangles interlock. The jitter of
            // a quarter sector at most leaves neighbours at least half a sector apart, so they
            // can't swap places.
            float turn = (j + i % 2 * .5f + Any(-.25f, .25f)) * 360 / sectors;
            return Dot.Round(x, y, r * Any(.92f, 1.08f), turn);
        }).ToArray()).ToArray();
        for (int i = 0; i < rings.Length - 1; i++)
            for (int j = 0; j < sectors; j++)
            {
                // The shift by i % 2 picks as c the outer dot that lies between a and b, whichever
                // of the two rings is the turned one.
                Dot a = dots[i][j], b = dots[i][(j + 1) % sectors], c = dots[i + 1][(j + i % 2) % sectors], d = dots[i + 1][(j + i % 2 + 1) % sectors];
                Pane(a, b, i == 0 ? d : c);
                // The innermost ring has radius 0, so a and b coincide there and the triangle a,
                // c, d fills the whole sector.
                if (i > 0)
                    Pane(b, d, c);
                else
                    Pane(a, c, d);
            }

        void Pane(Dot a, Dot b, Dot c)
        {
            Dot middle = (a + b + c) * (1 / 3f);
            float distance = (middle - (x, y)).Length, chance = Any(0, 1);
            // At distance 276 the base tone is 3, and chance moves it by up to .95, giving 2 to 4.
            // The clamp keeps the far panes on the last step, 6.
            int tone = Math.Clamp((int)MathF.Round(distance / 92 + (chance - .5f) * 1.9f), 0, 6);
            SKColor colour = Element.Ramp[tone].Mix(Light.Sky(middle.Y / Horizon), sky)
                .Mix(chance > .5f ? SKColors.White : Palette.Night, MathF.Abs(chance - .5f) * .14f);
            // Tested only after chance is drawn, so another limit hides panes without changing the
            // random numbers of the rest.
            if (middle.Y < low)
            {
                G.Pane([a, b, c], colour);
                G.Seam([a, b, c], SKColors.White, 1.4f, .5f);
            }
        }
    }

    public void Sun(float x, float y, float radius)
    {
        G.Glow(x, y, radius * 3, Light.Key, .75f);
        Dot[] disc = Shape.Ring(x, y, radius, 14);
        // The share of the key light cycles through .1, .26, .42 and .58, so neighbouring facets
        // differ.
        for (int i = 0; i < disc.Length; i++)
            G.Pane([(x, y), disc[i], disc[(i + 1) % disc.Length]], SKColors.White.Mix(Light.Key, .1f + i * 5 % 4 * .16f));
        G.Seam(disc, SKColors.White, 2.4f);
    }

    /// <summary>Still water from the horizon down: a bright line, long slivers of the sky.</summary>
    public void Sea(float y = Horizon)
    {
        G.Pane(Shape.Box(0, y, Width, Height - y), Fill.Down(y, Height, Light.Sky(.8f).Mix(Element.Ramp[4], .5f), Near));
        for (int i = 0; i < 30; i++)
        {
            // The square spaces the slivers in perspective: .3 apart at the horizon, about 17 at
            // the last. They also grow thicker towards the viewer.
            float h = y + 5 + i * i * .3f, w = Any(60, 300), x = Any(-80, 600), t = 1.6f + i * .14f;
            G.Pane([(x, h), (x + w / 2, h - t), (x + w, h), (x + w / 2, h + t)], i % 3 == 0 ? SKColors.White : Light.Sky(Any(.4f, 1)), Any(.25f, .6f));
        }
        G.Pane(Shape.Box(0, y - 1.5f, Width, 3), SKColors.White, .95f);
    }

    /// <summary>Boards that run towards the horizon.</summary>
    public void Floor(float y, SKColor colour, float meet = 300)
    {
        G.Pane(Shape.Box(0, y, Width, Height - y), colour);
        // Boards are 23 wide at the back and 95 in front, with equal gaps that show the base
        // colour. Their edges all aim at one point above the back line, at x = meet.
        for (int i = -6; i < 7; i++)
            G.Pane([(meet + i * 46, y), (meet + i * 46 + 23, y), (meet + i * 190 + 95, Height), (meet + i * 190, Height)],
                i % 2 == 0 ? colour.Light(.12f) : colour.Deep(.12f));
        G.Pane(Shape.Box(0, y - 1.5f, Width, 3), SKColors.White, .8f);
    }

    /// <summary>A flat piece of scenery with a thin luminous seam.</summary>
    public void Piece(Shape shape, SKColor colour, float seam = .55f) => G.Piece(shape, colour, null, seam, 1.4f);

    /// <summary>Panes of light that fall through a window.</summary>
    public void Rays(float x, float y, int count, float lean, float alpha = .3f)
    {
        for (int i = 0; i < count; i++)
            G.Pane([(x + i * 64, y), (x + i * 64 + 36, y), (x + i * 96 + 70 + lean, Height), (x + i * 96 + lean, Height)], Light.Key.Light(.3f), alpha);
    }

    public void Stars(int count, float low)
    {
        // Each star takes four numbers from Chance, so another count shifts whatever random part
        // is drawn next.
        for (int i = 0; i < count; i++)
        {
            float x = Any(20, 580), y = Any(24, low), r = Any(2, 6);
            G.Pane(Shape.Star(x, y, r * 1.5f, r * .5f), SKColors.White, Any(.6f, 1));
        }
    }
}
