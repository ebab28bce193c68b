/*
 * Cuts the glass bodies of five reflections from hand-set numbers and returns each as a Creature,
 * found in All by the body name that CreatureMaker looks up. A recipe sets up the skeleton, adds
 * limbs, then lays glass on Body and glowing planes on Core, held by names that must match those
 * limbs or the bone "body". Places are metres in the resting pose, with y up and z to the front.
 * Heart notes where light sits, and the glass takes its colour only after the recipe has returned.
 */
using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>The reflections that people fight, except the one that copies people.</summary>
static class Creatures
{
    /// <summary>
    /// Jobs skips an enemy whose body is missing here. The values are methods, not finished
    /// creatures, so two enemies with one body get a Creature each and Shine can recolour one
    /// without touching the other.
    /// </summary>
    public static readonly Dictionary<string, Func<Heart, Creature>> All = new()
    {
        ["en_shizuku"] = Drop, ["en_uo"] = Shoal, ["en_boushi"] = Hat, ["en_kasa"] = Umbrella, ["en_kujira"] = Whale,
    };

    /// <summary>A drop, a hand high, with the lit window of somebody's room in it.</summary>
    static Creature Drop(Heart heart)
    {
        var c = new Creature(.62f, .3f) { Burning = heart, Round = 1.6f };
        // The pivot at .42 lies next to the ring at .43, which tip and body share half and half,
        // so the point nods without a break in the glass.
        c.Add(new Limb("tip", null, new(0, .42f, 0), new(0, 0, 12), .2f));
        (float, float, float, Vector3) R(float y, float r) => (y, r, r * .92f, default);
        // Rings go from top to bottom because Turned takes its brightness from a ring's index, not
        // its height. The radii of .002 close both ends, as Turned adds no lids.
        c.Turned(9, "body", [R(.64f, .002f), R(.53f, .045f), R(.43f, .095f), R(.33f, .155f), R(.22f, .19f), R(.12f, .17f), R(.05f, .1f),
            R(.03f, .002f)],
            hold: (ring, _) => ring < 2 ? "tip" : ring == 2 ? new Hold("tip", "body", .5f) : "body");
        // The house with its window, in front of the glass.
        Vector3 P(float x, float y, float z = 0) => new(x, y, .196f - (y - .2f) * .22f + z);
        // P leans the wall back as it rises: z is .218 at y .1 and .174 at y .3. At y .22 it gives
        // .192 where the glass reaches .19 * .92 = .175, so the house stays outside the drop.
        c.Body.Facets([([P(-.075f, .1f), P(.075f, .1f), P(.075f, .23f), P(0, .3f), P(-.075f, .23f)], Creature.Night)], "body",
            Vector3.UnitZ, Cloths.Blank);
        // Four panes, .044 wide and .042 high, leave gaps of .01 and .008 as the window's cross.
        // The .004 in z lifts them off the wall's plane, and the heart sits further out, at .012,
        // over the crossing.
        foreach (int x in new[] { -1, 1 })
            foreach (int y in new[] { 0, 1 })
                c.Core.Facets([([P(x * .027f - .022f, .13f + y * .05f, .004f), P(x * .027f + .022f, .13f + y * .05f, .004f),
                    P(x * .027f + .022f, .172f + y * .05f, .004f), P(x * .027f - .022f, .172f + y * .05f, .004f)],
                    heart.Fire.Light(.25f + .2f * y))], "body", Vector3.UnitZ, Cloths.Blank);
        c.Heart(P(0, .175f, .012f), .02f);
        // These hang on the limb "ring", which Turn spins once per Round instead of swaying. A
        // radius of .27 clears the glass, .19 at its widest.
        c.Splinters(4, .27f, .3f, .016f);
        return c;
    }

    /// <summary>One large fish and three small ones, their scales old tickets.</summary>
    static Creature Shoal(Heart heart)
    {
        var c = new Creature(.86f, .5f) { Burning = heart, Round = 1.1f };
        (Vector3 At, float Size)[] fish = [(new(0, .5f, 0), 1), (new(-.2f, .74f, -.22f), .46f), (new(.22f, .3f, .16f), .5f),
            (new(-.16f, .22f, -.2f), .4f)];
        for (int i = 0; i < fish.Length; i++)
        {
            var (at, s) = fish[i];
            string body = $"fish{i}", tail = $"tail{i}";
            // Lateness and opening grow with the index so that the shoal never moves as one: fish
            // 2 sways .46 of a round late and opens 2 * 30 - 40 = 20 degrees about y.
            c.Add(new Limb(body, null, at, new(3, 9, 0), i * .23f, new(0, i * 30 - 40, i == 0 ? 0 : 24)));
            // The tail hangs on its own fish and lags it by another .2, so it follows through. Its
            // pivot is scaled by s like the rest of the fish.
            c.Add(new Limb(tail, body, at + new Vector3(0, 0, -.17f) * s, new(0, 30, 0), i * .23f + .2f));
            // It swims forward, along z.
            (float Z, float Wide, float High)[] rings = [(.3f, .002f, .002f), (.21f, .05f, .075f), (.09f, .078f, .128f),
                (-.05f, .07f, .118f), (-.17f, .04f, .064f), (-.25f, .014f, .026f)];
            const int sides = 8;
            Vector3 P(int ring, int n)
            {
                // The half step puts a flat face, not an edge, on top. For n = 8 the angle is that
                // of n = 0 plus a full turn, which closes the ring.
                var (sin, cos) = MathF.SinCos((n + .5f) * MathF.Tau / sides);
                return at + new Vector3(sin * rings[ring].Wide, cos * rings[ring].High, rings[ring].Z) * s;
            }
            var faces = new List<(Vector3[], SKColor)>();
            for (int ring = 0; ring < rings.Length - 1; ring++)
                for (int n = 0; n < sides; n++)
                {
                    // Corners lie at n + .5 and n + 1.5, so n + 1 is the middle of the face. With
                    // 8 sides the faces 0, 6 and 7 look up enough to be bright; the other five are
                    // deep.
                    var tone = MathF.Cos((n + 1) * MathF.Tau / sides) > .2f ? Creature.Bright.Mix(Creature.Glass, .4f) : Creature.Deep;
                    faces.Add(([P(ring, n), P(ring, n + 1), P(ring + 1, n + 1), P(ring + 1, n)], tone.Face(n * 3 + ring, .6f)));
                }
            c.Body.Facets(faces, body, uv: Cloths.Blank);
            Vector3 Q(float x, float y, float z) => at + new Vector3(x, y, z) * s;
            // Only this fin is held by the tail; the trunk is stiff. It starts at z -.22, inside
            // the trunk's end at -.25, so that no gap opens when it swings.
            c.Body.Pane([Q(0, 0, -.22f), Q(0, .15f, -.42f), Q(0, .05f, -.36f), Q(0, -.05f, -.36f), Q(0, -.15f, -.42f)],
                Creature.Glass.Light(.3f), tail, .008f * s);
            c.Body.Pane([Q(0, .11f, .1f), Q(0, .22f, -.03f), Q(0, .1f, -.1f)], Creature.Glass.Light(.2f), body, .008f * s);
            foreach (int side in new[] { 1, -1 })
            {
                c.Body.Pane([Q(side * .06f, -.05f, .08f), Q(side * .17f, -.13f, -.04f), Q(side * .06f, -.08f, -.03f)],
                    Creature.Glass.Light(.35f), body, .006f * s);
                c.Body.Disc(Q(side * .058f, .026f, .185f), new(side, .1f, .55f), .024f * s, .004f * s, Creature.Bright, Creature.Night,
                    body, 8);
                for (int row = 0; row < 3; row++)
                    for (int column = 0; column < 4 - row % 2; column++)
                    {
                        // Rows hold 4, 3 and 4 scales, the middle one shifted by about half a
                        // scale. The root follows the oval flank, the next factor narrows it
                        // behind the middle, and .004 lifts the scale off: y = .05 and z = -.106
                        // give x = .068. The floor of .1 keeps the root real for larger y.
                        float z = .08f - column * .062f - row % 2 * .03f, y = .05f - row * .046f;
                        float x = .077f * MathF.Sqrt(MathF.Max(.1f, 1 - y * y / .0155f)) * (1 - MathF.Max(0, -z) * .9f) + .004f;
                        var colour = (row + column) % 3 == 0 ? Tone.Hex("#ffe4f0") : Tone.Hex("#e8e2ff");
                        c.Body.Facets([([Q(side * x, y - .014f, z + .024f), Q(side * x, y - .014f, z - .024f),
                            Q(side * x, y + .014f, z - .024f), Q(side * x, y + .014f, z + .024f)], colour)], body,
                            new Vector3(side, 0, 0), Cloths.Blank);
                    }
            }
            // Shine measures to the nearest heart, so the small fish, which have none, are stained
            // less the further they swim from the large one.
            if (i == 0)
                foreach (int side in new[] { 1, -1 })
                    c.Heart(Q(side * .066f, -.03f, .14f), .026f, body, new Vector3(side, 0, .4f));
        }
        return c;
    }

    /// <summary>A gentleman of hat and long shadow: when he lifts the hat, the night sky is in it.</summary>
    static Creature Hat(Heart heart)
    {
        var c = new Creature(1.16f, .6f) { Burning = heart, Round = 3 };
        c.Add(new Limb("head", null, new(0, .82f, 0), new(2, 0, 3), .1f));
        // The pivot lies behind the head's middle, so -42 degrees about x raises the front brim.
        // The right arm swings up by 110 degrees in the same opening, as if it did the lifting.
        c.Add(new Limb("hat", "head", new(0, .9f, -.08f), new(0, 0, 2), .2f, new(-42, 0, -14)));
        c.Add(new Limb("armL", null, new(.13f, .7f, 0), new(5, 0, 5), .3f, new(-20, 0, 24)));
        c.Add(new Limb("armR", null, new(-.13f, .7f, 0), new(5, 0, -5), .45f, new(-110, 0, -30)));
        c.Add(new Limb("hem", null, new(0, .3f, 0), new(7, 0, 5), .25f));
        // The cloak, open in front on the stars.
        (float Y, float Wide, float Deep)[] cloak = [(.8f, .06f, .05f), (.72f, .15f, .09f), (.5f, .17f, .11f), (.28f, .21f, .14f),
            (.1f, .27f, .18f)];
        const int sides = 12;
        Vector3 P(int ring, int i)
        {
            // Sheet asks for i from 0 to 12, thirteen corners at steps of a thirteenth of a turn,
            // so one step stays open: from about -7 to 21 degrees, at the front. On the last ring
            // even corners hang .08 lower, which makes the ragged hem.
            float turn = (.5f + i) * MathF.Tau / (sides + 1) + .12f;
            var (sin, cos) = MathF.SinCos(turn);
            float drop = ring == cloak.Length - 1 && i % 2 == 0 ? -.08f : 0;
            return new Vector3(cloak[ring].Wide * sin, cloak[ring].Y + drop, cloak[ring].Deep * cos);
        }
        Hold Of(int ring) => ring < 2 ? "body" : ring == 2 ? new Hold("body", "hem", .35f) : "hem";
        // Sheet hands over a running number of the triangle as i, not the column, so that
        // neighbouring planes differ. The ring alone decides the mix, from pure Glass at the top
        // to a quarter of it at the hem.
        c.Sheet(cloak.Length - 1, sides, P, Of, (ring, i) => Creature.Deep.Mix(Creature.Glass, 1 - ring / 4f).Face(i, .7f));
        // The lining is drawn in to .96 in x and z so that it does not lie in the cloak's own
        // planes, and uses the same holds so that both swing together.
        c.Sheet(cloak.Length - 1, sides, (ring, i) => P(ring, i) * new Vector3(.96f, 1, .96f), Of,
            (_, i) => Creature.Night.Mix(Creature.Dark, i % 3 * .3f), isInside: true);
        c.Body.Facets([([new(-.09f, .78f, .03f), new(.09f, .78f, .03f), new(.1f, .5f, .07f), new(.05f, .2f, .09f), new(-.05f, .2f, .09f),
            new(-.1f, .5f, .07f)], Creature.Night)], "body", Vector3.UnitZ, Cloths.Blank);
        // i * 5 % 7 scatters the stars without chance, so each build gives the same sky: i = 0, 1,
        // 2 land at x = -.06, .04 and 0. Their z falls with height as the dark panel leans back,
        // keeping them just in front.
        for (int i = 0; i < 9; i++)
            c.Core.Gem(new(-.06f + i * 5 % 7 * .02f, .28f + i * .052f, .088f - i * .005f), Vector3.UnitZ, .0045f + i % 3 * .002f,
                SKColors.White, "body");
        c.Heart(new(0, .58f, .075f), .036f);
        // A head without a face, two narrow eyes.
        c.Turned(8, "head", [(.94f, .04f, .04f, default), (.9f, .085f, .08f, default), (.84f, .09f, .085f, default),
            (.78f, .05f, .05f, default)], Creature.Dark);
        foreach (int side in new[] { 1, -1 })
            c.Core.Facets([([new(side * .018f, .862f, .092f), new(side * .056f, .878f, .084f), new(side * .05f, .862f, .086f)],
                Creature.Bright)], "head", Vector3.UnitZ, Cloths.Blank);
        // Two rings at the same height make the flat lid. A twist of 0 lines the corners up from
        // ring to ring, and the band below relies on that.
        c.Turned(10, "hat", [(1.2f, .005f, .005f, default), (1.2f, .115f, .11f, default), (1.06f, .108f, .1f, default),
            (.95f, .1f, .095f, default)], twist: 0);
        c.Turned(12, "hat", [(.965f, .1f, .1f, default), (.95f, .21f, .2f, default), (.93f, .2f, .19f, default),
            (.92f, .005f, .005f, default)], Creature.Deep, 0);
        // The band uses the crown's ten angles, so it lies flat on its sides, and its .107 clears
        // the crown's .101 to .104 at that height. Being on Core, it glows in the heart's colour.
        for (int i = 0; i < 10; i++)
        {
            var (a, b) = (i * MathF.Tau / 10, (i + 1) * MathF.Tau / 10);
            Vector3 B(float turn, float y) => new(MathF.Sin(turn) * .107f, y, MathF.Cos(turn) * .102f);
            c.Core.Facets([([B(a, .965f), B(b, .965f), B(b, 1.005f), B(a, 1.005f)], heart.Fire.Face(i, .4f))], "hat",
                B((a + b) / 2, 0), Cloths.Blank);
        }
        foreach (int side in new[] { 1, -1 })
        {
            string arm = side > 0 ? "armL" : "armR";
            // The second shard is placed where the first one's vector ends, .13 + .12 = .25 and
            // .72 - .2 = .52. Both hang on one limb, so the elbow does not bend: change one and
            // the other must follow.
            c.Body.Shard(new(side * .13f, .72f, 0), new Vector3(side * .12f, -.2f, .03f), .05f, Creature.Glass, arm, 6, .5f, 1, .4f);
            c.Body.Shard(new(side * .25f, .52f, .03f), new Vector3(side * .03f, -.14f, .05f), .036f, Creature.Bright, arm, 5, .4f, .7f,
                .5f);
        }
        return c;
    }

    /// <summary>An umbrella taller than people, with what was forgotten hanging from its ribs.</summary>
    static Creature Umbrella(Heart heart)
    {
        const int ribs = 8;
        var c = new Creature(1.5f, .95f) { Burning = heart, Round = 2.8f };
        var top = new Vector3(0, 1.46f, 0);
        for (int i = 0; i < ribs; i++)
        {
            float turn = (i + .5f) * MathF.Tau / ribs;
            // Folds down about the line across its own direction.
            var across = new Vector3(MathF.Cos(turn), 0, -MathF.Sin(turn));
            // The vector holds degrees about x and z: rib 0, at 22.5 degrees, opens 42.5 about x
            // and -17.6 about z. Lateness runs from 0 to 7/8, so the sway travels around the
            // cloth.
            c.Add(new Limb($"rib{i}", null, top, across * 3, i / (float)ribs, across * 46));
            Vector3 end = End(i, 1);
            // Ribs 0, 1, 2, 4 and 6 carry something. The thing hangs on the rib, not the body, so
            // it goes down with the cloth.
            if (i % 2 == 0 || i == 1)
                c.Add(new Limb($"thing{i}", $"rib{i}", end, new(10, 0, 14), i * .17f));
        }
        Vector3 End(int i, float part)
        {
            // A power above 1 bends the rib into a dome: at part .62 it has dropped .17, where a
            // straight rib would be down .26. Part 0 is the top for any rib.
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / ribs);
            float out_ = .56f * part, drop = .42f * MathF.Pow(part, 1.9f);
            return top + new Vector3(sin * out_, -drop, cos * out_);
        }
        float[] parts = [0, .3f, .62f, 1];
        foreach (bool inside in new[] { false, true })
        {
            int first = c.Body.Corners.Count, start = c.Body.Triangles.Count;
            for (int i = 0; i < ribs; i++)
                for (int row = 0; row < 3; row++)
                {
                    // Between two ribs the cloth hangs in, and is cut up at the hem.
                    Vector3 a = End(i, parts[row]), b = End(i + 1, parts[row]), d = End(i, parts[row + 1]), e = End(i + 1, parts[row + 1]);
                    // The middle of the lower edge lies on the straight line between the ribs,
                    // where the next row's upper edge runs, so rows meet. Only in the last row is
                    // it raised, by .05, for the hem.
                    Vector3 m = (d + e) / 2 + new Vector3(0, row == 2 ? .05f : 0, 0);
                    var sag = new Vector3(0, inside ? -.012f : 0, 0);
                    string left = $"rib{i}", right = $"rib{(i + 1) % ribs}";
                    var tone = (inside ? Creature.Night.Mix(Creature.Deep, .5f)
                        : Creature.Glass.Mix(Creature.Bright, .4f - row * .18f)).Face(i * 3 + row, .8f);
                    // Three corners are followed by their three holders. An empty name marks the
                    // middle corner, which both ribs share half and half, so the cloth stretches
                    // between them as they move.
                    foreach (var (p, q, r, s, t, u) in new[]
                        { (a, d, m, left, left, ""), (a, m, b, left, "", right), (b, m, e, right, "", right) })
                    {
                        int corner = c.Body.Corners.Count;
                        foreach (var (place, hold) in new[] { (p, s), (q, t), (r, u) })
                            c.Body.Add(new Corner(place + sag, tone, hold.Length > 0 ? hold : new Hold(left, right, .5f), Cloths.Blank));
                        c.Body.Triangle(corner, corner + 1, corner + 2);
                    }
                }
            c.Body.Finish(first, start, inside ? -Vector3.UnitY : Vector3.UnitY);
        }
        c.Body.Shard(top + new Vector3(0, -.01f, 0), new Vector3(0, .09f, 0), .02f, Creature.Bright, "body", 6, .3f);
        // Shaft and handle are held by the body, so they stay upright while the ribs fold. The
        // handle starts at .22, above the shaft's end at .2, to hide the joint.
        c.Body.Rod([new(0, 1.42f, 0), new(0, .8f, 0), new(0, .2f, 0)], _ => .02f, Creature.Deep, _ => "body", 6, 3);
        c.Body.Rod([new(0, .22f, 0), new(0, .1f, 0), new(.05f, .03f, 0), new(.11f, .05f, 0), new(.13f, .12f, 0)], _ => .024f,
            Creature.Glass, _ => "body", 6, 8);
        // Its eye looks out from below the cloth.
        c.Body.Facets([([new(-.15f, 1.2f, .425f), new(0, 1.13f, .48f), new(.15f, 1.2f, .425f), new(0, 1.275f, .36f)], Creature.Night)],
            new Hold("rib0", "rib7", .5f), Vector3.UnitZ, Cloths.Blank);
        // Ribs 7 and 0 stand 22.5 degrees to either side of the front. The heart shares the hold
        // of the eye behind it, or the two would part when the ribs fold.
        c.Heart(new(0, 1.2f, .435f), .05f, new Hold("rib0", "rib7", .5f), new Vector3(0, .5f, 1));
        // Asking for the limb keeps this in step with the choice of ribs above; the index also
        // picks what hangs there.
        for (int i = 0; i < ribs; i++)
            if (c.Limbs.Any(limb => limb.Name == $"thing{i}"))
                Forgotten(c, i, End(i, 1), $"thing{i}");
        return c;
    }

    /// <summary>A glove, a key, a purse or a drop on a thread.</summary>
    static void Forgotten(Creature c, int kind, Vector3 at, string on)
    {
        float length = .12f + kind % 3 * .05f;
        c.Body.Rod([at, at - new Vector3(0, length, 0)], _ => .004f, Creature.Bright, _ => on, 4, 1);
        // P reads at when it is called, so it measures down from the thread's lower end. The
        // vector is a copy, and the caller's place stays as it was. Kinds 0, 1 and 2 hang on .12,
        // .17 and .22.
        at.Y -= length;
        Vector3 P(float x, float y) => at + new Vector3(x, -y, 0);
        switch (kind)
        {
            case 0 or 4:
                c.Body.Pane([P(-.03f, 0), P(.03f, 0), P(.034f, .06f), P(.06f, .05f), P(.06f, .075f), P(.034f, .1f), P(.03f, .16f),
                    P(-.03f, .16f), P(-.036f, .08f)], Creature.Glass.Light(.3f), on, .012f);
                break;
            case 2 or 6:
                // The bow's centre is .03 down with radius .028, so it ends at .058, where the
                // key's shaft begins.
                c.Body.Rod(Forms.Ring(8, (sin, cos) => P(.028f * sin, .03f - .028f * cos)), _ => .008f, Creature.Bright, _ => on, 5, 10);
                c.Body.Rod([P(0, .058f), P(0, .15f)], _ => .008f, Creature.Bright, _ => on, 5, 1);
                c.Body.Pane([P(0, .12f), P(.035f, .12f), P(.035f, .145f), P(0, .145f)], Creature.Bright, on, .01f);
                break;
            default:
                c.Body.Shard(P(0, 0), new Vector3(0, -.1f, 0), .035f, Creature.Glass.Light(.2f), on, 6, .6f);
                break;
        }
    }

    /// <summary>A whale that swims belly up, with the academy upside down on it.</summary>
    static Creature Whale(Heart heart)
    {
        // The whale is cut .25 higher than it hangs. Middle plus lowered puts the body bone at
        // .85, the height of the widest ring, and the places below are in those raised heights.
        var c = new Creature(1.3f, .6f, lowered: .25f) { Burning = heart, Round = 4.5f };
        c.Add(new Limb("tail", null, new(0, .92f, -.55f), new(9, 0, 0), .15f));
        // The fluke adds its sway to the tail's and comes .15 of a round later, so the beat runs
        // backwards through the body.
        c.Add(new Limb("fluke", "tail", new(0, 1f, -.95f), new(16, 0, 0), .3f));
        c.Add(new Limb("finL", null, new(.36f, .72f, .28f), new(0, 0, 14), .1f, new(0, 0, -30)));
        c.Add(new Limb("finR", null, new(-.36f, .72f, .28f), new(0, 0, -14), .1f, new(0, 0, 30)));
        // Rings from the snout to the tail; the broad jaw lies above, for it swims upside down.
        (float Z, float Y, float Wide, float High)[] rings =
            [(.92f, .9f, .001f, .001f), (.86f, .88f, .24f, .17f), (.6f, .86f, .38f, .28f), (.22f, .85f, .43f, .33f),
                (-.2f, .86f, .36f, .28f), (-.55f, .91f, .2f, .16f), (-.85f, .98f, .09f, .075f), (-1f, 1.01f, .03f, .03f)];
        const int sides = 12;
        Vector3 P(int ring, int i)
        {
            // The cap of .72 lowers just the two corners at 15 degrees, whose cosine is .97. Those
            // at 45 degrees have .707, so four corners form an almost level deck.
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / sides);
            // The belly on top is flat.
            return new Vector3(sin * rings[ring].Wide, rings[ring].Y + MathF.Min(cos, .72f) * rings[ring].High, rings[ring].Z);
        }
        // The shared ring at z -.2 spreads the bend ahead of the tail's pivot at -.55. The last
        // ring goes with the fluke, so that its fins stay joined to the trunk.
        Hold Of(int ring) => ring < 4 ? "body" : ring == 4 ? new Hold("body", "tail", .3f) : ring < 7 ? "tail" : "fluke";
        c.Sheet(rings.Length - 1, sides, P, Of, (ring, i) =>
        {
            float high = MathF.Cos((i / 3 + 1) * MathF.Tau / sides);
            var tone = high > .5f ? Creature.Bright.Mix(Creature.Glass, .25f) : high > -.3f ? Creature.Glass : Creature.Deep;
            return tone.Face(i + ring, .6f);
        });
        foreach (int side in new[] { 1, -1 })
        {
            c.Body.Pane([new(0, 1.01f, -.96f), new(side * .2f, 1.06f, -1.1f), new(side * .42f, 1.1f, -1.32f),
                new(side * .2f, 1.06f, -1.2f), new(0, 1.03f, -1.1f)], Creature.Glass.Light(.2f), "fluke", .03f);
            c.Body.Pane([new(side * .36f, .74f, .34f), new(side * .7f, .5f, .2f), new(side * .82f, .36f, .02f),
                new(side * .56f, .5f, .06f), new(side * .36f, .68f, .1f)], Creature.Glass, side > 0 ? "finL" : "finR", .03f);
            c.Body.Disc(new(side * .395f, .8f, .56f), new(side, -.1f, .5f), .045f, .012f, Creature.Bright, Creature.Night, "body", 8);
            // The core burns through both flanks, where one sees it from above.
            var facing = Vector3.Normalize(new Vector3(side, .58f, .1f));
            Vector3 core = new(side * .39f, .985f, .4f);
            c.Body.Disc(core, facing, .12f, .012f, Creature.Night, Creature.Night, "body", 8);
            // Facing has length one, so the gem sits exactly .014 out from the middle of its dark
            // disc.
            c.Heart(core + facing * .014f, .08f, facing: facing);
            c.Body.Rod([new(side * .05f, .79f, .93f), new(side * .27f, .76f, .8f), new(side * .375f, .83f, .62f)], _ => .006f,
                Creature.Bright, _ => "body", 4, 6);
        }
        // The town: towers that grow out of the belly, lit in pink.
        (float X, float Z, float High, float Wide)[] towers =
            [(0, .12f, .56f, .075f), (-.13f, .2f, .36f, .06f), (.13f, .2f, .4f, .06f), (-.2f, -.02f, .3f, .055f), (.2f, 0, .28f, .055f),
                (.02f, .38f, .3f, .055f), (-.08f, -.16f, .36f, .055f), (.1f, -.2f, .26f, .05f), (-.24f, .32f, .2f, .05f),
                (.24f, .34f, .22f, .05f)];
        for (int i = 0; i < towers.Length; i++)
        {
            var (x, z, high, wide) = towers[i];
            // The belly lies at about 1.06 to 1.09 here, so the towers' feet are sunk into the
            // glass and show no gap.
            float floor = 1.02f;
            c.Body.Shard(new(x, floor, z), new Vector3(0, high, 0), wide, i % 3 == 0 ? Creature.Bright : Creature.Glass.Light(.25f),
                "body", 6, .72f, 1, .86f);
            // A window row per full .1 of height: the tower of .56 gets 5 rows, from 1.11, just
            // above the belly, to 1.46, below its top at 1.58.
            for (int n = 0; n < (int)(high / .1f); n++)
                foreach (int side in new[] { 1, -1 })
                {
                    // On the two faces of the tower that look ahead.
                    Vector3 out_ = new(side * .5f, 0, .866f), right = new(.866f, 0, -side * .5f);
                    // out_ points 30 degrees to either side of the front and right is square to
                    // it, both of length one, so the offsets along them are true metres. The .83
                    // moves the window from the tower's axis to its face.
                    Vector3 at = new Vector3(x, floor + .09f + n * .08f, z) + out_ * wide * .83f;
                    c.Core.Facets([([at - right * .012f, at + right * .012f, at + right * .012f + Vector3.UnitY * .03f,
                        at - right * .012f + Vector3.UnitY * .03f], (i + n) % 5 == 3 ? SKColors.White : heart.Fire.Light(.3f))],
                        "body", out_, Cloths.Blank);
                }
        }
        return c;
    }
}
