using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Something that lies in a card: behind the figure, over the body or over the face (but under the arms), or in front.</summary>
public sealed record Placed(string Thing, Dot At, float Scale, float Turn, string Layer);

/// <summary>One card as its row tells it.</summary>
public sealed class Card
{
    readonly Person? person;
    readonly Pose? pose;
    readonly Mood? mood;
    readonly Element element;
    readonly Rarity rarity;
    readonly Light light;
    readonly Action<Scenery> place;
    readonly string name, title;
    readonly string left, right;
    readonly float[] at, focus;
    readonly bool flip;
    readonly float mirror;
    readonly bool shadow;
    readonly List<Placed> things = [];
    readonly int seed;

    public string Id { get; }

    /// <summary>All that the picture depends on besides the code that draws it.</summary>
    public string Source { get; }

    public Card(Row row, Cast cast, Dictionary<string, Light> lights)
    {
        Id = row["id"];
        element = row.Pick("element", Palette.Elements.ToDictionary(e => e.Name));
        rarity = row.Pick("rarity", Rarity.All);
        light = row.Pick("light", lights);
        place = row.Pick("place", Places.All);
        string who = row.Get("who");
        if (who != "")
        {
            person = cast.Dressed(row);
            pose = row.Pick("pose", cast.Poses);
            mood = row.Pick("face", Mood.All);
        }
        title = row["title"];
        name = row.Get("name", person?.Name ?? "");
        (left, right) = (row.Get("left"), row.Get("right"));
        at = row.Numbers("at", 300, 330, 1.3f, 0);
        flip = row.Is("flip");
        shadow = row.Is("shadow");
        mirror = row.Number("mirror", 0);
        seed = Id.Aggregate(7, (sum, c) => sum * 31 + c & 0xffff);
        foreach (string text in row.Get("things").Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            things.Add(Thing(row, text));
        foreach (string held in new[] { left, right }.Where(h => h != ""))
            row.Pick("held thing", Things.All, held);
        Dot face = Face;
        focus = row.Numbers("focus", face.X, face.Y, 122 * at[2]);
        Source = row.Text + person?.Source + pose + light.Source;
    }

    static readonly string[] Layers = ["behind", "over", "top", "front"];

    static Placed Thing(Row row, string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        row.Pick("thing", Things.All, words[0]);
        float[] n = [.. words.Skip(1).TakeWhile(w => !char.IsLetter(w[0])).Select(w => row.Number("things", w))];
        string[] layer = words[(1 + n.Length)..];
        if (n.Length is < 2 or > 4 || layer.Length > 1 || layer.Except(Layers).Any())
            throw row.Fault($"\"{text}\" should read like \"cat 300 640 1.1 0 behind\"; it can lie {string.Join(", ", Layers)}");
        return new Placed(words[0], (n[0], n[1]), n.Length > 2 ? n[2] : 1, n.Length > 3 ? n[3] : 0, layer.FirstOrDefault("front"));
    }

    /// <summary>The middle of the face in the picture.</summary>
    Dot Face
    {
        get
        {
            float turn = at.Length > 3 ? at[3] : 0, high = 104 * at[2];
            float tilt = (pose?.Head.Tilt ?? 0) * .6f * (flip ? -1 : 1);
            return person == null ? new Dot(300, 330) : Dot.Round(at[0], at[1], high, turn + tilt);
        }
    }

    /// <summary>The picture without frame and names.</summary>
    void DrawPicture(SKCanvas g)
    {
        var scenery = new Scenery(g, element, light, seed);
        g.Pane(Shape.Box(0, 0, 600, 800), light.Sky(.7f));
        place(scenery);
        var frame = new Frame(g, element, rarity);
        if (person != null)
        {
            Dot face = Face;
            frame.Halo(face.X, face.Y, 168 * at[2] / 1.3f + 20);
        }
        Wings(frame);
        if (things.Any(t => t.Layer == "behind"))
            light.Lay(g, Whole, c => Put(c, "behind"));
        if (mirror > 0)
            Mirror(g);
        if (shadow)
            Shadow(g);
        if (person != null)
            light.Lay(g, SKRect.Create(at[0] - 170 * at[2], at[1] - 220 * at[2], 340 * at[2], 520 * at[2]), DrawFigure);
        if (things.Any(t => t.Layer == "front"))
            light.Lay(g, Whole, c => Put(c, "front"));
        frame.Foil(Face);
    }

    void Wings(Frame frame)
    {
        if (person != null)
            frame.Wings(Face.X, Face.Y + 160);
        else if (Bursts)
            frame.Wings(focus[0], focus[1] + 100);
    }

    /// <summary>A long shadow that lies over the ground behind the feet.</summary>
    void Shadow(SKCanvas g)
    {
        Dot feet = (at[0], at[1] + (pose!.Feet.Length > 0 ? 668 : 420) * at[2]);
        using var dark = SKColorFilter.CreateBlendMode(Tone.Hex("#2a1d78").Fade(.78f), SKBlendMode.SrcIn);
        using var paint = new SKPaint { ColorFilter = dark };
        g.SaveLayer(paint);
        g.Translate(feet.X, feet.Y);
        g.Skew(-1.15f, 0);
        g.Scale(1, .6f);
        g.Translate(-feet.X, -feet.Y);
        DrawFigure(g);
        g.Restore();
    }

    /// <summary>A tall mirror at the left whose glass ends at <see cref="mirror"/>, with the figure in it.</summary>
    void Mirror(SKCanvas g)
    {
        Dot[] glass = Shape.Cut(34, 60, mirror - 34, 700, 26);
        g.Pane(Shape.Cut(18, 44, mirror - 2, 740, 34), Fill.Down(40, 700, Palette.Gold.Light(.5f), Palette.Gold, Tone.Hex("#9a5a2a")));
        g.Pane(glass, Fill.Along((34, 60), (mirror, 700), Tone.Hex("#cdbcff"), Tone.Hex("#7a66ea"), Tone.Hex("#3a2f8c")));
        g.Inside(glass, () =>
        {
            g.At(mirror * 2, 0, () => light.Lay(g, Whole, DrawFigure), flip: true);
            g.Pane(Shape.Box(0, 0, mirror, 800), Tone.Hex("#5a3fd0"), .24f);
            g.Pane([(60, 60), (130, 60), (40, 560), (-30, 560)], SKColors.White, .24f);
        });
        g.Seam(glass, SKColors.White, 3);
    }

    static SKRect Whole => SKRect.Create(0, 0, 600, 800);

    void Put(SKCanvas g, string layer)
    {
        foreach (var thing in things.Where(t => t.Layer == layer))
            g.At(thing.At.X, thing.At.Y, () => Things.All[thing.Thing](g), thing.Scale, thing.Turn);
    }

    void DrawFigure(SKCanvas g)
    {
        float turn = at.Length > 3 ? at[3] : 0;
        // The light comes from the same side however the figure is mirrored.
        float from = light.From == 0 ? -1 : light.From;
        var figure = new Figure(person!, pose!, mood!, flip ? -from : from)
        {
            InLeft = left == "" ? null : Things.All[left],
            InRight = right == "" ? null : Things.All[right],
            Between = things.Any(t => t.Layer is "over" or "top") ? (c, layer) =>
            {
                c.Save();
                // Back to the card's own places.
                c.Scale(1 / at[2] * (flip ? -1 : 1), 1 / at[2]);
                c.RotateDegrees(-turn);
                c.Translate(-at[0], -at[1]);
                Put(c, layer == Layer.Over ? "over" : "top");
                c.Restore();
            } : null,
        };
        g.At(at[0], at[1], () => figure.Draw(g), at[2], turn, flip);
    }

    /// <summary>The wings of an LR card reach over its frame: what does so is a picture of its own, which lies over the large card.</summary>
    bool Bursts => rarity.Level == 5;

    /// <summary>The game loads each size as a bundle of its own.</summary>
    public string[] Files => [File("l"), File("m"), File("s"), .. Bursts ? [File("w")] : Array.Empty<string>()];

    string File(string size) => $"bundles/{Id}_{size}/{Id}_{size}.webp";

    public void Save(string folder)
    {
        using var picture = Picture.Draw(600, 800, DrawPicture, 1);
        using var large = Picture.Draw(600, 800, g => Framed(g, picture, frame => frame.Plate(name, title)), 1);
        Picture.SaveWebp(Path.Combine(folder, File("l")), large, 90);
        using var middle = Picture.Draw(600, 800, g => Framed(g, picture, frame => frame.SmallPlate(name)), .5f);
        Picture.SaveWebp(Path.Combine(folder, File("m")), middle, 90);
        using var small = Picture.Draw(96, 96, g => Thumb(g, picture));
        Picture.SaveWebp(Path.Combine(folder, File("s")), small, 90);
        if (!Bursts)
            return;
        using var wings = Picture.Draw(600 + 2 * Margin, 800 + 2 * Margin, g =>
        {
            g.Translate(Margin, Margin);
            g.ClipPath(Frame.Window.Path, SKClipOperation.Difference, antialias: true);
            Wings(new Frame(g, element, rarity));
        }, 1);
        Picture.SaveWebp(Path.Combine(folder, File("w")), wings, 90);
    }

    /// <summary>Around the wings' picture on each side; the game's cards/card and team/showcase count on it.</summary>
    const float Margin = 80;

    void Framed(SKCanvas g, SKImage picture, Action<Frame> plate)
    {
        var frame = new Frame(g, element, rarity);
        g.Inside(Frame.Window, () => g.DrawImage(picture, 0, 0, Smooth));
        frame.Border();
        plate(frame);
        frame.Badge();
    }

    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>The face or the subject, in the metal of its rarity.</summary>
    void Thumb(SKCanvas g, SKImage picture)
    {
        float r = focus[2], x = Math.Clamp(focus[0], r, 600 - r), y = Math.Clamp(focus[1], r, 800 - r);
        Dot[] window = Shape.Cut(2, 2, 92, 92, 9);
        g.Inside(window, () => g.DrawImage(picture, SKRect.Create(x - r, y - r, r * 2, r * 2), SKRect.Create(96, 96), Smooth));
        g.Seam(window, Fill.Along((0, 0), (96, 96), rarity.Metal, rarity.Bright, rarity.Metal, rarity.Bright, rarity.Dark), 4);
        g.Seam(Shape.Cut(4.4f, 4.4f, 87.2f, 87.2f, 8), SKColors.White, 1, .9f);
    }
}

/// <summary>
/// Draws content/cast/cards.xml: the bundles ID_l (600 x 800), ID_m (half of it), ID_s (a square with the face) and, for LR cards, ID_w
/// (wings that reach over the frame).
/// </summary>
sealed class Cards : IMaker
{
    static readonly string[] Sources = ["tools/Builder/Art/Core", "tools/Builder/Art/People", "tools/Builder/Art/Cards"];

    public static IEnumerable<Card> All(string top)
    {
        var cast = new Cast(top);
        var lights = Light.All(top);
        return Row.All(top, "content/cast/cards.xml").Select(row => new Card(row, cast, lights));
    }

    public IEnumerable<Job> Jobs(string top) => All(top).Select(card =>
        new Job($"cards/{card.Id}", card.Files, Sources, card.Save) { Data = card.Source });
}
