/*
 * Draws the lesson arrow, the hearts and three help pages. Sprites creates one Cast, which the
 * page actions share when they run later. Sheet lays the framed background and calls the page's
 * action inside it; the actions combine Fighter, Line, Click, Number, Swipe and Cursor from back
 * to front, in the coordinates of the 280 by 190 page. Fighter draws a figure and then its Gauges,
 * which are built from Tube.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The arrow of the lessons, and the help page's pictures: the three gestures of a fight, the hearts of reflections.</summary>
public sealed class LessonMarks : IKit
{
    const float Width = 280, Height = 190;

    /// <summary>The height of the fighters' gauges.</summary>
    const float GaugeY = 16;

    /// <summary>
    /// Kits adds these to the job's sources, because the figures come from Cast.
    /// </summary>
    public string[] Sources => ["tools/Builder/Art/People", Cast.PeopleFile, Cast.PosesFile];

    public string Atlas => "battle";

    public IEnumerable<KitSprite> Sprites(string top)
    {
        var cast = new Cast(top);
        yield return new("lesson_arrow", 60, 68, Arrow) { Margin = 10 };
        foreach (var (colour, heart) in Heart.All)
            yield return new("heart_" + colour, 44, 44, g => Fire(g, heart));
        yield return Sheet("help_click", g =>
        {
            Fighter(g, cast.People["nagi"], "smile", 96, charge: 1);
            Fighter(g, cast.People["toma"], "normal", 208, charge: .4f);
            Click(g, 100, 138);
            Cursor(g, 100, 138);
        });
        yield return Sheet("help_chain", g =>
        {
            string[] party = ["nagi", "imoto", "toma"];
            // The places give x = 52, 140 and 228, the ends and the middle of the line below. Line
            // and numbers wait until all fighters are drawn, so that no figure covers them.
            foreach (var (place, id) in party.Index())
                Fighter(g, cast.People[id], "smile", 52 + 88 * place, charge: 1);
            Line(g, "M52 142 L228 142", Palette.Glass, 5);
            for (int place = 0; place < party.Length; place++)
                Number(g, 52 + 88 * place, 142, place + 1);
            Cursor(g, 240, 144);
        });
        yield return Sheet("help_flick", g =>
        {
            g.Glow(206, 90, 100, Palette.Gold, .6f);
            Fighter(g, cast.People["nagi"], "serious", 206, charge: 1);
            Click(g, 202, 138);
            // Turned by 13 degrees, the arrow's tip comes to about (56, 104), on the way from the
            // click at (202, 138) to the cursor at (30, 86).
            g.At(126, 120, () => Swipe(g), turn: 13);
            Cursor(g, 30, 86);
            g.Text("必殺技", 38, 176, 15, Palette.Gold);
            for (int bar = 0; bar < 3; bar++)
                Tube(g, 68 + 36 * bar, 165, 34, 10, bar < 2 ? 1 : 0, Palette.Gold);
        });
    }

    static void Fire(SKCanvas g, Heart heart)
    {
        g.Pane(Shape.Cut(1, 1, 42, 42, 11), Palette.Night); // the page is as pale as the white one
        g.Glow(22, 22, 20, heart.Fire, .7f);
        g.Gem(22, 22, 14, heart.Fire);
        g.Gem(22, 22, 5, White, .9f);
    }

    static KitSprite Sheet(string name, Action<SKCanvas> draw) => new(name, Width, Height, g =>
    {
        var edge = Shape.Cut(2, 2, Width - 4, Height - 4, 14);
        g.Pane(edge, Palette.Sea);
        g.Inside(edge, () =>
        {
            g.Glow(Width / 2, 60, 190, Palette.Tide);
            draw(g);
        });
        g.Seam(edge, Palette.Glass, 2);
    });

    static void Fighter(SKCanvas g, Person person, string mood, float x, float charge)
    {
        g.At(x, 118, () => g.Contour(3.4f, new Figure(person, person.Stand, Mood.All[mood]).Draw), .33f);
        Gauges(g, x, GaugeY, charge, person.Element.Main);
    }

    /// <summary>HP and, below it, the time until the next turn, as the fight shows them over a head: a full one is white and has a star.</summary>
    static void Gauges(SKCanvas g, float x, float y, float charge, SKColor element)
    {
        Tube(g, x - 36, y, 70, 9, .8f, element);
        Tube(g, x - 36, y + 10, 70, 7, charge, charge < 1 ? element.Light(.5f) : White);
        if (charge < 1)
            return;
        // The glow spreads over the bar drawn above, so the full bar is drawn again on top of it,
        // and the star last.
        g.Glow(x, y + 13, 50, White, .7f);
        Tube(g, x - 36, y + 10, 70, 8, 1, White);
        g.Pane(Shape.Star(x + 34, y + 13, 17, 3.4f), White);
    }

    static void Tube(SKCanvas g, float x, float y, float width, float height, float fill, SKColor colour)
    {
        g.Seam(Part(1), White, 3);
        g.Pane(Part(1), Palette.Abyss);
        // The fill runs from 0 to 1: 0 leaves a shape without area, so the tube looks empty, and
        // more than 1 would run past the frame.
        g.Pane(Part(fill), colour);

        // A bar slanted by half its height: x = 68, y = 165, width 34 and height 10 give (73,
        // 165), (107, 165), (102, 175) and (68, 175) for a full one.
        Dot[] Part(float part) => [(x + height / 2, y), (x + height / 2 + width * part, y), (x + width * part, y + height), (x, y + height)];
    }

    static void Line(SKCanvas g, Shape shape, SKColor colour, float width)
    {
        // The wider dark line goes first and shows 2 units on either side of the coloured one.
        g.Seam(shape, Palette.Night, width + 4);
        g.Seam(shape, colour, width);
    }

    static void Click(SKCanvas g, float x, float y)
    {
        Line(g, Shape.Ring(x, y, 12, 24), Palette.Gold, 3);
        Line(g, Shape.Ring(x, y, 23, 24), Palette.Gold, 2);
    }

    static void Number(SKCanvas g, float x, float y, int number)
    {
        g.Stone(Shape.Ring(x, y, 19), Palette.Gold, bevel: 3);
        g.Text($"{number}", x, y + 8, 22, Palette.OnGold);
    }

    /// <summary>The mouse pointer, with its tip at the point.</summary>
    static void Cursor(SKCanvas g, float x, float y) => g.At(x, y, () =>
    {
        Dot[] cursor = [(0, 0), (0, 34), (8, 27), (14, 40), (20, 37), (14, 25), (25, 25)];
        g.Pane(cursor, White);
        g.Seam(cursor, Palette.Night, 2.4f);
    });

    static void Swipe(SKCanvas g)
    {
        Dot[] arrow = [(66, -2), (-40, -9), (-40, -21), (-72, 0), (-40, 21), (-40, 9), (66, 2)];
        g.Pane(arrow, Palette.Gold);
        g.Seam(arrow, White, 1.6f);
    }

    static void Arrow(SKCanvas g)
    {
        Dot[] arrow = [(17, 2), (43, 2), (43, 30), (58, 30), (30, 66), (2, 30), (17, 30)];
        g.Shadow(arrow, .7f);
        g.Seam(arrow, Palette.Night, 8);
        g.Pane(arrow, Palette.Gold);
        g.Pane([(17, 2), (30, 2), (30, 66), (2, 30), (17, 30)], Palette.Gold.Light(.4f));
        g.Seam(arrow, White, 3);
    }
}
