/*
 * Lays thin strips of corners over the head and hands them to three solids: lids go into skin,
 * brows into brows, the rest into face. Build is the way in, and it appends, so a second call
 * would add everything twice. Each part works out where a corner rests, adds it, and uses the
 * number it gets back to record with Move how far that corner travels for each morph. Eyes are
 * measured in u, from the nose outwards, and v, downwards, which Eye turns into places on the
 * head. Parts overlap on purpose, and their height above the skin decides which one shows.
 */
using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>
/// Eyes, brows and mouth as thin panes on the skin, cut like those of the portraits, with all that they can do as morph targets.
/// Eyes do not shrink when they close: lids of skin slide over them.
/// </summary>
sealed class Features(Person person, Head head, Solid skin, Solid face, Solid brows)
{
    /// <summary>
    /// A mouth: half its width, its corners, the middles of its upper and lower edge, and how much teeth and tongue it shows.
    /// </summary>
    readonly record struct Mouth(float Wide, float Ends, float Top, float Low, float Teeth = 0, float Tongue = 0);

    /// <summary>
    /// Top and Low are equal, so the mouth at rest has no height, and the corners at -1 lie above
    /// the middle at 2.6 because y grows downwards. Every mouth morph is an offset from these
    /// numbers, so changing them changes all the offsets.
    /// </summary>
    static readonly Mouth Rest = new(11, -1, 2.6f, 2.6f);

    /// <summary>
    /// The keys are also morph names. It has to stay above Morphs, which reads the keys while the
    /// static fields are being set in the order they are written.
    /// </summary>
    static readonly Dictionary<string, Mouth> Mouths = new()
    {
        ["mouthA"] = new(15, -3, -6, 14, 3, 7), ["mouthI"] = new(15, -3, -3, 5, 5), ["mouthU"] = new(6, 2, -3, 7),
        ["mouthE"] = new(13, -3, -4, 8, 3, 3), ["mouthO"] = new(8.5f, 2, -6, 12, 0, 4),
        ["smile"] = new(16, -4, 4, 4.6f), ["laugh"] = new(20, -7, -5, 14, 4, 7), ["sad"] = new(10, 4, -.5f, -.5f),
        ["firm"] = new(9.5f, 1, 0, 0), ["wavy"] = new(12, 0, 0, 0),
    };

    /// <summary>All that a face can do.</summary>
    public static readonly string[] Morphs =
        ["eyesShut", "eyesHappy", "eyesWide", "lookSide", "lookDown", "browsUp", "browsSad", "browsAngry", "blush", .. Mouths.Keys];

    readonly EyeCut cut = person.Eyes;
    readonly SKColor lash = person.Lash;
    readonly int fine = head.Frame.Cut(14, 6);

    /// <summary>
    /// Gives v for a u. Only the three middle points follow the lid: with Lid at .4, Open gives .8
    /// and the top goes from -.5 to -.4. The first and last points are the same as in Lower, so
    /// both rims meet at the corners of the eye.
    /// </summary>
    Curve Upper { get; } = new((-.52f, .1f), (-.37f, -.3f * Open(person)), (-.1f, -.5f * Open(person)), (.24f, -.44f * Open(person)),
        (.47f, -.12f), (.54f, .09f));
    Curve Lower { get; } = new((-.52f, .1f), (-.27f, .41f), (.1f, .46f), (.41f, .34f), (.54f, .09f));
    static readonly Curve Shut = new((-.54f, .13f), (-.28f, .28f), (.04f, .35f), (.36f, .26f), (.6f, .08f));
    static readonly Curve Happy = new((-.54f, .17f), (-.28f, -.03f), (.04f, -.11f), (.36f, 0), (.6f, .21f));

    static float Open(Person person) => 1 - person.Eyes.Lid * .5f;

    public void Build()
    {
        foreach (int side in new[] { -1, 1 })
        {
            Ball(side);
            Iris(side);
            Lids(side);
            Lashes(side);
            // Only the brow is left out on the hidden side; the eye itself is still built. A
            // HiddenEye that is neither -1 nor 1 keeps both brows.
            if (side != person.Style.HiddenEye)
                Brow(side);
            Blush(side);
        }
        DrawMouth();
        // The shade beside the tip of the nose.
        int first = face.Corners.Count, start = face.Triangles.Count;
        foreach (var (x, y) in new[] { (-3.5f, 41), (1.5f, 47.5f), (-4.5f, 46f) })
            face.Add(new Corner(head.Face(x, y, 1), person.Skin.Nose, "head", Cloths.Blank, 0));
        face.Triangle(first, first + 1, first + 2);
        face.Finish(first, start, Vector3.UnitZ);
    }

    (float X, float Y) OnFace(int side, float u, float v) => (side * (40 + u * cut.Width), 10 + (v - u * cut.Slant) * cut.Height * .93f);

    /// <summary>
    /// The middle of the eye, u = 0 and v = 0, lands at 40 to the side and 10 down, whatever the
    /// cut. A positive slant lifts the outer corner, since u times the slant is taken off v.
    /// </summary>
    Vector3 Eye(int side, float u, float v, float above)
    {
        var (x, y) = OnFace(side, u, v);
        return head.Face(x, y, above);
    }

    /// <summary>Adds a corner of an eye with the places it has when the eye is shut and happy.</summary>
    int Lid(Solid to, int side, SKColor colour, float above, float u, float v, float shut, float happy, float wide = 0, Vector2? uv = null)
    {
        var place = Eye(side, u, v, above);
        int corner = to.Add(new Corner(place, colour, "head", uv ?? Cloths.Blank, 0) { Normal = head.Round(place) });
        // Morphs hold offsets and not places, so the resting place is taken off each time. A shut
        // or happy value equal to v leaves the corner where it is.
        to.Move("eyesShut", corner, Eye(side, u, shut, above) - place);
        to.Move("eyesHappy", corner, Eye(side, u, happy, above) - place);
        to.Move("eyesWide", corner, Eye(side, u, v + wide, above) - place);
        return corner;
    }

    /// <summary>
    /// Expects the corners from first onwards to lie column by column, each with the same number of
    /// rows and nothing else added in between.
    /// </summary>
    static void Band(Solid to, int first, int count, int rows)
    {
        int start = to.Triangles.Count;
        for (int i = 0; i < count - 1; i++)
            for (int row = 0; row < rows - 1; row++)
            {
                // With first 0 and two rows, the first column is 0, 1 and the next 2, 3, which
                // gives the triangles 0, 1, 2 and 2, 1, 3.
                int a = first + i * rows + row, b = a + rows;
                // Whole, also where it has no height yet: a shut mouth opens.
                to.Triangles.AddRange([a, a + 1, b, b, a + 1, b + 1]);
            }
        to.Finish(first, start, Vector3.UnitZ);
    }

    void Ball(int side)
    {
        int first = face.Corners.Count;
        for (int i = 0; i <= fine; i++)
            for (int row = 0; row < 4; row++)
            {
                // It ends under the lids.
                float u = -.5f + 1.02f * i / fine, top = Upper[u] - .07f, low = Lower[u] + .05f, v = top + (low - top) * row / 3;
                var place = Eye(side, u, v, .7f);
                int corner = face.Add(new Corner(place, row == 0 ? Tone.Hex("#a9b6e6") : row == 1 ? Tone.Hex("#e4e9fb") : SKColors.White,
                    "head", Cloths.Blank, 0));
                // Only the top row rises, to stay hidden behind the upper lid. The lid lifts by
                // .05 and this row by .06 from a start .07 higher, so it still reaches .08 beyond
                // the rim.
                if (row == 0)
                    face.Move("eyesWide", corner, Eye(side, u, v - .06f, .7f) - place);
            }
        Band(face, first, fine + 1, 4);
    }

    void Iris(int side)
    {
        // The height never falls below .53 * .92, about .49, so a narrow iris turns into an
        // upright oval and not a small circle.
        float rx = .44f * cut.Iris, ry = .53f * MathF.Max(.92f, cut.Iris);
        int corners = head.Frame.Cut(24, 10), first = face.Corners.Count, start = face.Triangles.Count;
        for (int ring = 0; ring <= 2; ring++)
            for (int i = 0; i < corners; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
                // The side here cancels the one in OnFace, so a positive cosine points to the same
                // side of the head in both eyes and the picture is not mirrored.
                float r = ring / 2f, u = -.01f + side * cos * rx * r;
                // Cut off just under the lower lid, or it would come out of the cheek.
                float v = MathF.Min(sin * ry * r, .5f);
                Vector3 place = Eye(side, u, v, 1.5f);
                // The picture is read at the v that was cut off, so its lower edge is cropped and
                // not squeezed: with Iris at 1, the lowest corner reads .5 / .53, about .94.
                int corner = face.Add(new Corner(place, SKColors.White, "head", Cloths.Iris(cos * r, v / ry), 0));
                // Looking aside, it stays between the corners and the lids: what slides under them would come out of the face farther on.
                float aside = Math.Clamp(u - side * .17f, -.52f, .52f), level = Math.Clamp(v, Upper[aside] - .12f, Lower[aside] + .05f);
                // Taking off side * .17 moves one eye outwards and the other towards the nose, so
                // both look the same way.
                face.Move("lookSide", corner, Eye(side, aside, level, 1.9f) - place);
                face.Move("lookDown", corner, Eye(side, u, MathF.Min(v + .16f, .5f), 1.4f) - place);
                face.Move("eyesWide", corner, Eye(side, -.01f + (u + .01f) * .8f, v * .8f, 1.5f) - place);
            }
        for (int i = 0; i < corners; i++)
        {
            // One step on, except at the end, where it leads back to the start of the ring: with
            // 24 corners, the last one gets -23. The inner ring has 24 corners on one spot, so it
            // needs one triangle per step and the outer ring two.
            int next = (i + 1) % corners - i, a = first + i, b = a + corners, c = b + corners;
            face.Triangle(a, b, b + next);
            face.Triangle(b, c, c + next);
            face.Triangle(b, c + next, b + next);
        }
        face.Finish(first, start, Vector3.UnitZ);
    }

    /// <summary>A ring of skin around the open eye, painted like the face, and the plain lids that slide out of its inner edge.</summary>
    void Lids(int side)
    {
        foreach (bool upper in new[] { true, false })
        {
            var rim = upper ? Upper : Lower;
            // The upper lid closes .02 past the shut line and the lower one just reaches it, so
            // they overlap. At u = .04 their edges stop at .37 and .35.
            float wide = upper ? -.05f : .01f, overlap = upper ? .02f : 0, far = upper ? -.86f : .7f;
            float under = upper ? -.04f : .04f; // a closed lid overlaps the ring, or the white of the eye would show in the crack
            int first = skin.Corners.Count;
            for (int i = 0; i <= fine; i++)
            {
                // The outer rows reach beyond the corners, where both lids meet.
                float u = -.52f + 1.06f * i / fine, edge = .09f, around = (u - .01f) / .53f;
                // Half a circle over the eye: 1 at u = .01 and 0 at both ends. The Max keeps a
                // rounding error from giving the root a negative number, which would put NaN into
                // the places.
                float reach = MathF.Sqrt(MathF.Max(0, 1 - around * around));
                Painted(u, rim[u], 2.3f, wide);
                Painted(u * 1.16f, edge + (far * .84f - edge) * MathF.Max(.12f, reach), 2, 0);
                // At both ends reach is 0, so the upper and lower ring end on the same v of .09
                // and leave no gap. The negative height tucks this outer row under the skin.
                Painted(u * 1.5f, edge + (far - edge) * reach, -.4f, 0);
            }
            Band(skin, first, fine + 1, 3);
            first = skin.Corners.Count;
            for (int i = 0; i <= fine; i++)
            {
                float u = -.52f + 1.06f * i / fine, v = rim[u];
                Lid(skin, side, person.Skin.Base, 2.3f, u, v, Shut[u] + overlap, Happy[u] + overlap, wide);
                // This row stays behind the ring while the one before it travels. Open, the two
                // are only .002 apart, so the lid is a sliver until it shuts.
                Lid(skin, side, person.Skin.Base, 2.3f, u, v + under * .05f, v + under, v + under, wide);
            }
            Band(skin, first, fine + 1, 2);
        }

        void Painted(float u, float v, float above, float wide)
        {
            // Reads the face picture at the very place where the corner lies, so the ring
            // continues the painting around it. Passing v for shut and happy keeps the ring still
            // while the lids move.
            var (x, y) = OnFace(side, u, v);
            Lid(skin, side, SKColors.White, above, u, v, v, v, wide, Cloths.Face(x, y));
        }
    }

    void Lashes(int side)
    {
        float heavy = person.Cheeks ? .14f : .11f;
        int first = face.Corners.Count;
        for (int i = 0; i <= fine; i++)
        {
            float t = i / (float)fine, u = -.56f + 1.16f * t;
            // Grows from .3 to 1.2 times heavy just past the middle and falls to .66 at the outer
            // end. With heavy at .14 that is .042, .168 and about .092.
            float thick = heavy * (.3f + .9f * Forms.Step(0, .55f, t)) * (1 - .45f * Forms.Step(.8f, 1, t));
            // Across the line of the lid, which falls steeply at the outer corner.
            float slope = (Upper[u + .02f] - Upper[u - .02f]) / .04f * cut.Height / cut.Width, straight = 1 / MathF.Sqrt(1 + slope * slope);
            // Moves the upper edge at right angles to the lid line, by the slope sideways and by
            // one upwards, both shortened by straight. The clamp limits how far a steep end can
            // push it sideways.
            Lid(face, side, lash, 3, u + thick * Math.Clamp(slope, -.4f, 1) * straight, Upper[u] - thick * straight,
                Shut[u] - thick * .4f, Happy[u] - thick * .5f, -.06f);
            Lid(face, side, lash, 3, u, Upper[u] + .04f, Shut[u] + thick * .45f + .02f, Happy[u] + thick * .4f, -.06f);
        }
        Band(face, first, fine + 1, 2);
        (Dot A, Dot B, Dot Tip)[] flicks = [((.49f, -.14f), (.58f, .05f), (.77f, -.3f)), ((.54f, .03f), (.55f, .18f), (.77f, -.03f))];
        // Without Cheeks there are no flicks, and Take stops at the two listed even if the cut
        // asks for more.
        foreach (var (a, b, tip) in flicks.Take(person.Cheeks ? cut.Lashes : 0))
        {
            int start = face.Triangles.Count, corner = face.Corners.Count;
            // Keeps the tips apart when the eye shuts: the upper one goes to .08, the lower one to
            // .16.
            float down = tip.Y < -.2f ? 0 : .08f;
            Lid(face, side, lash, 3, a.X, a.Y, Shut[a.X] - .03f, Happy[a.X] - .04f, -.05f);
            Lid(face, side, lash, 3, b.X, b.Y, Shut[b.X] + .05f, Happy[b.X] + .05f, -.05f);
            Lid(face, side, lash, 3, tip.X, tip.Y, .08f + down, .12f + down, -.07f);
            face.Triangle(corner, corner + 1, corner + 2);
            face.Finish(corner, start, Vector3.UnitZ);
        }
        first = face.Corners.Count;
        for (int i = 0; i <= fine / 2; i++)
        {
            // Lower lashes, the outer half only.
            float t = i / (fine / 2f), u = .02f + .48f * t, v = Lower[u], thick = .045f * MathF.Sin(t * 2.7f);
            // Both edges get the same shut and happy line, so the lower lashes fold to nothing
            // when the eye closes.
            Lid(face, side, lash.Mix(person.Skin.Nose, .25f), 2.7f, u, v - thick * .3f, Shut[u] + .02f, Happy[u] + .02f);
            Lid(face, side, lash.Mix(person.Skin.Nose, .25f), 2.7f, u, v + thick, Shut[u] + .02f, Happy[u] + .02f);
        }
        Band(face, first, fine / 2 + 1, 2);
        if (head.Frame.Small)
            return;
        first = face.Corners.Count;
        for (int i = 0; i <= fine; i++)
        {
            // The fold above the lid.
            float t = i / (float)fine, u = -.4f + .92f * t, v = Upper[u] - heavy - .1f - .03f * MathF.Sin(t * MathF.PI);
            // The sine is 0 at both ends, so the fold runs out to a point. The thickness is added
            // to the shut and happy lines too, which keeps the fold visible on a closed lid.
            float thick = .028f * MathF.Sin(t * MathF.PI);
            Lid(face, side, person.Skin.Line.Mix(person.Skin.Base, .3f), 3.2f, u, v, -.02f + .1f * MathF.Sin(t * 3), Happy[u] - .22f);
            Lid(face, side, person.Skin.Line.Mix(person.Skin.Base, .3f), 3.2f, u, v + thick, -.02f + .1f * MathF.Sin(t * 3) + thick,
                Happy[u] - .22f + thick);
        }
        Band(face, first, fine + 1, 2);
    }

    void Brow(int side)
    {
        var b = person.Brow;
        int first = brows.Corners.Count, steps = Math.Max(4, fine / 2);
        for (int i = 0; i <= steps; i++)
        {
            float t = i / (float)steps, u = -.52f + 1.08f * t, bow = MathF.Sin(t * MathF.PI);
            // Starts at about a third of Thick, reaches .9 of it in the middle and ends in a point
            // at the temple.
            float thick = b.Thick * (.9f * (1 - t) * MathF.Min(1, t * 8 + .35f) + .45f * bow);
            float y = -33 + b.Y - b.Arch * bow - (u + .1f) * b.Frown;
            foreach (int row in new[] { -1, 1 })
            {
                // Frown turns the brow around u = -.1. For browsAngry the inner end sinks by 6 +
                // .42 * 14, about 11.9, while the outer end rises by about 3.2; browsSad turns it
                // the other way.
                Vector3 At(float up, float frown) =>
                    head.Face(side * (42 + u * b.Width), y + row * thick * .5f - up - (u + .1f) * frown, 3);
                var place = At(0, 0);
                int corner = brows.Add(new Corner(place, person.BrowTone, "head", Cloths.Blank, 0));
                brows.Move("browsUp", corner, At(10, 0) - place);
                brows.Move("browsSad", corner, At(2, -14) - place);
                brows.Move("browsAngry", corner, At(-6, 14) - place);
            }
        }
        Band(brows, first, steps + 1, 2);
    }

    /// <summary>Three slanted panes on each cheek, which show when they come out of the skin.</summary>
    void Blush(int side)
    {
        for (int i = -1; i <= 1; i++)
        {
            int first = face.Corners.Count, start = face.Triangles.Count;
            foreach (var (x, y) in new[] { (5.5f, -5.5f), (1.5f, -5.5f), (-4.5f, 5.5f), (-.5f, 5.5f) })
            {
                float at = side * 47 + i * 9;
                // Rests 3 under the skin, out of sight. The morph lifts it to 3 above and widens
                // it, so it also seems to spread as it appears.
                var place = head.Face(at + x * .8f, 43 + y * .9f, -3);
                int corner = face.Add(new Corner(place, person.Skin.Blush.Mix(person.Skin.Base, .35f), "head", Cloths.Blank, 0));
                face.Move("blush", corner, head.Face(at + x * 1.15f, 44 + y * 1.2f, 3) - place);
            }
            face.Triangle(first, first + 1, first + 2);
            face.Triangle(first, first + 2, first + 3);
            face.Finish(first, start, Vector3.UnitZ);
        }
    }

    /// <summary>
    /// The pane of the open mouth with teeth and tongue in it, between two lines. All of it is there when it is shut, on one line.
    /// </summary>
    void DrawMouth()
    {
        var skinTone = person.Skin;
        // From afar a small mouth is no mouth.
        float size = head.Frame.Small ? 1.3f : 1, thick = head.Frame.Small ? 1.7f : 1.25f;
        Strip(skinTone.Inside, 1.1f, (m, u) => Top(m, u), (m, u) => Low(m, u));
        // Teeth hang from the upper edge and stop at the lower one, so they cannot stick out of a
        // mouth that is barely open. The tongue below is held by the upper edge in the same way.
        Strip(SKColors.White, 1.4f, (m, u) => Top(m, u), (m, u) => MathF.Min(Top(m, u) + m.Teeth * Bow(u), Low(m, u)));
        Strip(Tone.Hex("#f28a90"), 1.4f, (m, u) => MathF.Max(Low(m, u) - m.Tongue * MathF.Max(0, 1 - u * u * 2.2f), Top(m, u)),
            (m, u) => Low(m, u));
        // At rest the upper and lower edge coincide, so these two strips lie on each other and
        // read as a single line.
        Strip(skinTone.Mouth, 1.8f, (m, u) => Top(m, u) - thick * Taper(u), (m, u) => Top(m, u) + thick * Taper(u));
        Strip(skinTone.Mouth, 1.8f, (m, u) => Low(m, u) - thick * Taper(u), (m, u) => Low(m, u) + thick * .8f * Taper(u));

        // 1 in the middle and 0 at the corners, which brings both edges together at Ends for every
        // mouth.
        static float Bow(float u) => MathF.Pow(MathF.Max(0, 1 - MathF.Pow(MathF.Abs(u), 2.6f)), .62f);
        static float Taper(float u) => .35f + .65f * Bow(u);
        static float Top(Mouth m, float u) => m.Ends + (m.Top - m.Ends) * Bow(u);
        static float Low(Mouth m, float u) => m.Ends + (m.Low - m.Ends) * Bow(u);

        void Strip(SKColor colour, float above, Func<Mouth, float, float> top, Func<Mouth, float, float> low)
        {
            int first = face.Corners.Count, steps = head.Frame.Cut(14, 6);
            for (int i = 0; i <= steps; i++)
            {
                // The cosine sets the steps closer together near the corners, where Bow bends
                // most. Six steps give -1, -.87, -.5, 0 and the same mirrored.
                float u = -MathF.Cos(i * MathF.PI / steps);
                foreach (var edge in new[] { top, low })
                {
                    Vector3 At(Mouth m, float wave = 0) =>
                        head.Face(u * m.Wide * size, head.Mouth + edge(m, u) * size + wave * MathF.Sin(u * 8), above);
                    var place = At(Rest);
                    int corner = face.Add(new Corner(place, colour, "head", Cloths.Blank, 0));
                    // Every strip records every mouth under the same names, so lips, teeth, tongue
                    // and inside move together. Only wavy adds the sine, since its own numbers are
                    // a flat line.
                    foreach (var (name, mouth) in Mouths)
                        face.Move(name, corner, At(mouth, name == "wavy" ? 2.2f : 0) - place);
                }
            }
            Band(face, first, steps + 1, 2);
        }
    }
}
