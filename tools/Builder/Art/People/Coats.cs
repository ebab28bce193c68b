/*
 * Draws three outfits as layers of cloth on a turned Trunk. Points given to t.At and t.Lay are
 * degrees around the chest and heights, so the cloth follows when the body turns, while t.Edge
 * gives the visible outline. Within a method, later pieces cover earlier ones. side is -1 for the
 * viewer's left and 1 for the right; from carries the sign of the lit side, so side * from < 0
 * picks the half in shade. Pockets borrows the skirts and open fronts of LongCoat.
 */
using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Riku: a long dark coat with a high collar and a silver chain.</summary>
public sealed class LongCoat(Colours k) : Outfit(k)
{
    public override float[] SleeveWidths => [54, 45, 43, 35];
    public override Cloth Legs => K.Under;
    public override bool Trousers => true;

    /// <summary>
    /// The back of the coat, seen between the two tails. Its 44 at the hem equals the width that
    /// Low gives to Skirts, so back and tails end at the same outer line.
    /// </summary>
    public override void Behind(SKCanvas g, Trunk t) => g.Piece([t.Edge(-1, 190), t.Edge(1, 190), t.Edge(1, 430, 44), t.Edge(-1, 430, 44)],
        K.Main.Deep.Mix(K.Main.Base, .3f));

    public override void Low(SKCanvas g, Trunk t, float from) => Skirts(g, t, K.Main, from, 44);

    /// <summary>
    /// Draws the two tails below the waist. wide is how far the hem stands out from the body's
    /// edge; a caller that draws a back panel should give both the same number, as Pockets does
    /// with 40.
    /// </summary>
    internal static void Skirts(SKCanvas g, Trunk t, Cloth cloth, float from, float wide)
    {
        foreach (int side in new[] { -1, 1 })
        {
            // The inner side hangs from a by plain offsets, so it falls nearly straight, while the
            // outer side is measured from the body's edge: with wide at 44 it stands out 24.2 at
            // height 300 and 44 at 430.
            Dot a = t.At(side * 22, 196), b = t.Edge(side, 196, 2);
            Shape tail = Shape.Of([a, b, t.Edge(side, 300, wide * .55f), t.Edge(side, 430, wide), a + new Dot(side * 8, 236),
                a + new Dot(side * 2, 110)]);
            bool dark = side * from < 0;
            g.Piece(tail, dark ? cloth.Base.Mix(cloth.Shade, .6f) : cloth.Base, () =>
            {
                g.Pane([a + new Dot(side * 14, 0), a + new Dot(side * 34, 0), a + new Dot(side * 46, 240),
                    a + new Dot(side * 16, 240)], cloth.Deep, .5f);
                // A strip along the outer side, 26 wide at the hem, which takes the light on one
                // tail and the deep shade on the other.
                g.Pane([b, t.Edge(side, 430, wide), t.Edge(side, 430, wide - 26), t.Edge(side, 240, -6)],
                    dark ? cloth.Deep : cloth.Lit, .4f);
            });
        }
    }

    /// <summary>Two open fronts over what is worn beneath, down to a height.</summary>
    internal static void Fronts(SKCanvas g, Trunk t, Cloth cloth, float from, float open = 24, float low = 360)
    {
        // open is the angle of the front edge from the middle of the chest. It varies with the
        // height: for 24 it is 20 at height 96, 24 at 150, 22 at 214 and 30 at the lower end.
        foreach (int side in new[] { -1, 1 })
        {
            bool dark = side * from < 0;
            // The 130 degrees lie out of sight on purpose: Trunk.At holds them at the visible
            // edge, 90 for a body seen from the front, and Lay adds points between so that the
            // side follows the body. The clip lets the cloth stand out by 6 and ends it at 350,
            // even where low is 360.
            g.Inside(t.Outline(350, 6),
                () => g.Piece(t.Lay((side * 36, -14, true), (side * 130, -10, true), (side * 130, low, true),
                (side * (open + 6), low, true), (side * (open - 2), 214), (side * open, 150), (side * (open - 4), 96)), cloth.Base, () =>
            {
                // The shaded front gets one large dark plane, the lit one just a bright patch at
                // the shoulder.
                if (dark)
                    g.Pane(t.Lay((side * 50, -20, true), (side * 130, -20, true), (side * 130, 360, true), (side * 60, 360, true),
                        (side * 50, 210, true), (side * 66, 120)), cloth.Deep, .6f);
                else
                    g.Pane(t.Lay((side * 64, -10, true), (side * 130, 10, true), (side * 130, 90, true),
                        (side * 72, 70, true)), cloth.Lit, .4f);
                // A darker strip along the opening sets the coat off from what is worn beneath.
                g.Pane(t.Lay((side * open, 90, true), (side * (open + 18), 120, true), (side * (open + 12), 214, true),
                    (side * (open + 22), 360, true), (side * open, 360, true)), dark ? cloth.Deep : cloth.Shade, .7f);
            }));
        }
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        // What is worn beneath has to come first, as the fronts leave it visible in the middle.
        Body(g, t, K.Under, from, 214);
        Fronts(g, t, K.Main, from);
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        foreach (int side in new[] { -1, 1 })
        {
            bool dark = side * from < 0;
            g.Piece(t.Lay((side * 42, -6, true), (side * 62, 34, true), (side * 48, 46, true), (side * 54, 62, true),
                (side * 12, 124, true), (side * 20, 60)), K.Second.Base, () =>
                g.Pane(dark ? t.Lay((side * 40, -10, true), (side * 80, 30, true), (side * 10, 130, true), (side * 34, 60, true))
                    : t.Lay((side * 50, 0, true), (side * 70, 34, true), (side * 40, 40, true)),
                    dark ? K.Second.Deep : K.Second.Lit, dark ? .6f : .5f));
            // It stands up around the neck and folds outwards at its tip.
            Dot a = t.At(side * 84, 6), b = t.At(side * 15, 34);
            // These offsets are in canvas units, not degrees: the outer corner rises 42 above a
            // and the inner one 20 above b, whichever way the body is turned.
            g.Piece(Shape.Smooth([a with { Corner = true }, (a + new Dot(side * 14, -42)) with { Corner = true },
                (b + new Dot(side * 5, -20)) with { Corner = true }, b with { Corner = true }]), dark ? K.Main.Deep : K.Main.Base, () =>
                g.Pane([a + new Dot(side * 16, -50), a, (a + b) * .5f], K.Main.Lit, dark ? .15f : .45f));
        }
        // The chain waits until both lapels are drawn, or the second would cover half of it. The
        // gems follow in a loop of their own and hide its ends at 34 degrees on either side.
        g.Seam(t.Thread((-34, 102), (0, 116), (34, 102)), K.Trim, 2.8f);
        foreach (int side in new[] { -1, 1 })
        {
            Dot p = t.At(side * 34, 102);
            g.Gem(p.X, p.Y, 7, K.Glass);
        }
    }
}

/// <summary>Toma: a short red jacket, a breastplate, one arm in plates.</summary>
public sealed class Guard(Colours k) : Outfit(k)
{
    /// <summary>
    /// Steel has a fixed colour, whatever the outfit's colours are. The hex string becomes a Cloth
    /// with shades worked out from it; its lightness of about .83 mixes some .38 of blue into the
    /// shade.
    /// </summary>
    static readonly Cloth Steel = "#c9d4ee";

    public override float[] SleeveWidths => [58, 50, 48, 40];
    public override Cloth Legs => K.Under;
    public override bool Trousers => true;

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        // The breeches come first so that the jacket's flared hem lies over them.
        Breeches(g, t, K.Under, from);
        Flare(g, t, K.Main, from, 206, 270, 16, 5);
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 214);
        foreach (int side in new[] { -1, 1 })
            g.Piece(t.Lay((side * 40, 6, true), (side * 58, 10, true), (side * 56, 50, true), (side * 40, 48, true)), K.Second.Base);
        // The breastplate is symmetric, and the planes cut into it carry the light. Those with
        // from * in their angles change sides with the light, which needs from to be -1 or 1:
        // another size would also stretch them.
        g.Piece(t.Lay((-60, 42, true), (-24, 30), (0, 38, true), (24, 30), (60, 42, true), (62, 84), (40, 112), (0, 138, true), (-40, 112),
            (-62, 84)), Steel.Base, () =>
        {
            // This plane is the viewer's right half, from 0 to 80 degrees, and so changes its tone
            // instead of its side.
            g.Pane(t.Lay((0, 26, true), (80, 30, true), (70, 110, true), (0, 144, true)), from < 0 ? Steel.Shade : Steel.Lit, .9f);
            g.Pane(t.Lay((from * 64, 36, true), (from * 30, 34, true), (from * 42, 72, true), (from * 66, 92, true)), SKColors.White, .9f);
            g.Pane(t.Lay((from * 60, 96, true), (from * 14, 84, true), (0, 138, true), (from * 40, 124, true)), Steel.Shade, .7f);
            g.Pane(t.Lay((from * -70, 70, true), (from * -30, 92, true), (0, 144, true), (from * -60, 130, true)), Steel.Deep, .4f);
            g.Seam(t.Thread((-56, 50), (-56, 82), (-36, 104), (0, 126, true), (36, 104), (56, 82), (56, 50)), K.Trim, 2.4f);
        });
        Dot p = t.At(0, 76);
        g.Gem(p.X, p.Y, 13, K.Glass);
        // The belt runs past the visible edge on both sides and covers the lower end of the body's
        // cloth at 214.
        g.Piece(t.Lay((-120, 192, true), (0, 198), (120, 192, true), (120, 216, true), (0, 223), (-120, 216, true)), K.Second.Base,
            () => g.Pane(t.Lay((from * -20, 180, true), (from * -130, 180, true), (from * -130, 230, true), (from * -30, 230, true)),
            K.Second.Deep, .6f));
        // The buckle is placed by one point on the trunk and drawn flat: it moves with a turn but
        // does not become narrower.
        Dot b = t.At(0, 208);
        g.Piece(Shape.Cut(b.X - 16, b.Y - 14, 32, 30, 6), K.Trim,
            () => g.Pane([(b.X, 180), (b.X + 30, 180), (b.X + 30, 240), (b.X, 240)], "#7c4a12", .35f));
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        foreach (int side in new[] { -1, 1 })
            g.Piece(t.Lay((side * 38, -16, true), (side * 66, 12), (side * 34, 38, true), (0, 20, true)),
                side * from < 0 ? K.Second.Base.Mix(K.Second.Deep, .5f) : K.Second.Base, () =>
                g.Pane(t.Lay((side * 44, -20, true), (side * 74, 12, true), (side * 50, 16, true)), K.Second.Lit,
                    side * from < 0 ? .1f : .5f));
    }

    public override void Shoulder(SKCanvas g, Dot at, int side, float from)
    {
        // Just the arm on the viewer's right wears plates; Cuff makes the same distinction.
        if (side < 0)
            return;
        // Offsets from the shoulder point, in canvas units.
        Dot P(float x, float y, bool c = false) => new(at.X + x, at.Y + y, c);
        // Counting down draws the lower plate first, so the upper one overlaps it. At i = 1 the
        // first corner is (-24, 30), at i = 0 it is (-30, 4).
        for (int i = 1; i >= 0; i--)
            g.Piece(Shape.Smooth([P(-30 + i * 6, 4 + i * 26, true), P(-14 + i * 4, -26 + i * 32), P(20, -30 + i * 34),
                P(40 - i * 2, -6 + i * 28), P(44 - i * 4, 26 + i * 24, true), P(6, 20 + i * 26)]), Steel.Base, () =>
            {
                // The shade lies away from the light: on the right part of the plate when from is
                // negative, otherwise on the left.
                g.Pane([P(from < 0 ? 14 : -40, -40), P(from < 0 ? 60 : 0, -40), P(from < 0 ? 60 : -8, 60),
                    P(from < 0 ? 18 : -40, 60)], Steel.Shade);
                g.Pane([P(-28, 0), P(-12, -24), P(14, -28), P(0, 0)], SKColors.White, .85f);
            });
        g.Seam(Shape.Smooth([P(-26, 0), P(8, 14), P(42, 20)], false), K.Trim, 2.6f);
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        if (side < 0)
        {
            Band(g, arm.Lower, .72f, K.Second, 1.14f);
            return;
        }
        // Three bands continue the plates of the shoulder down the forearm. Trim is a plain colour
        // and needs to be made a Cloth first.
        Band(g, arm.Lower, .24f, Steel, 1.12f);
        Band(g, arm.Lower, .6f, Steel, 1.18f);
        Band(g, arm.Lower, .9f, new Cloth(K.Trim), 1.22f);
    }
}

/// <summary>Gen: a teacher's coat with a pocket for everybody.</summary>
public sealed class Pockets(Colours k) : Outfit(k)
{
    public override float[] SleeveWidths => [56, 48, 45, 37];
    public override Cloth Legs => "#4a4f6e";
    public override bool Trousers => true;

    /// <summary>
    /// The 40 at the hem matches the one given to Skirts below; change them together.
    /// </summary>
    public override void Behind(SKCanvas g, Trunk t) =>
        g.Piece([t.Edge(-1, 190), t.Edge(1, 190), t.Edge(1, 430, 40), t.Edge(-1, 430, 40)], K.Main.Deep);

    public override void Low(SKCanvas g, Trunk t, float from) => LongCoat.Skirts(g, t, K.Main, from, 40);

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Under, from, 214);
        // The tie goes between shirt and coat. It reaches 11 degrees to either side at its widest,
        // well within the fronts, whose opening of 26 narrows to 22 at height 96.
        g.Piece(t.Lay((-6, 22, true), (6, 22, true), (5, 40), (11, 130), (0, 152, true), (-11, 130), (-5, 40)), K.Second.Base,
            () => g.Pane(t.Lay((0, 10, true), (20, 10, true), (20, 160, true), (0, 160, true)), K.Second.Deep, .5f));
        LongCoat.Fronts(g, t, K.Main, from, 26);
        foreach (int side in new[] { -1, 1 })
        {
            // The pockets lie on top of the fronts, in three rows on both sides. Their angles fix
            // where they hang; their widths stay the same when the trunk turns.
            Pocket(g, t.At(side * 54, 92), 36, 32, side * from < 0);
            Pocket(g, t.At(side * 52, 158), 40, 36, side * from < 0);
            Pocket(g, t.At(side * 56, 236), 46, 48, side * from < 0);
        }
        // Two pens on the viewer's right, from the upper edge of the chest pocket at 92 up to 68.
        // Their angles of 48 and 56 lie around the pocket's 54.
        foreach (var (a, tone) in new[] { (48f, K.Trim), (56, K.Glass) })
            g.Seam(t.Thread((a, 92), (a + 1, 68)), tone, 5);
    }

    /// <summary>
    /// p is the middle of the upper edge, and the lower edge comes to a point 6 below h.
    /// </summary>
    void Pocket(SKCanvas g, Dot p, float w, float h, bool dark) =>
        g.Piece([(p.X - w / 2, p.Y), (p.X + w / 2, p.Y - 2), (p.X + w / 2, p.Y + h), (p.X, p.Y + h + 6), (p.X - w / 2, p.Y + h)],
            dark ? K.Main.Shade : K.Main.Base, () =>
        {
            // The plane of the flap is twice as wide as the pocket, and Piece cuts it to the
            // shape. Its tip hangs to .5 of h and the button sits at .46: 16 and 14.7 for a height
            // of 32.
            g.Pane([(p.X - w, p.Y - 4), (p.X + w, p.Y - 4), (p.X + w, p.Y + h * .3f), (p.X, p.Y + h * .5f),
                (p.X - w, p.Y + h * .34f)], K.Main.Deep, .5f);
            g.Gem(p.X, p.Y + h * .46f, 4, K.Trim);
        });

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        foreach (int side in new[] { -1, 1 })
        {
            // The shirt's collar goes first, so that the coat's lapel can cover its outer part.
            g.Piece(t.Lay((side * 34, -14, true), (side * 50, 10), (side * 16, 40, true), (0, 22, true)), K.Under.Lit);
            g.Piece(t.Lay((side * 46, -14, true), (side * 74, 16), (side * 62, 42, true), (side * 50, 46, true), (side * 24, 96, true),
                (side * 30, 44)), side * from < 0 ? K.Main.Shade : K.Main.Base.Mix(K.Main.Lit, .4f), () =>
                g.Pane(t.Lay((side * 36, 30, true), (side * 44, 40, true), (side * 20, 100, true)), K.Main.Deep, .4f));
        }
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        if (side > 0)
        {
            // A hex string turns into a Cloth by itself, whereas the shade used for the other arm
            // is an SKColor and has to be wrapped.
            Band(g, arm.Lower, .46f, "#c9d4ee", 1.14f);
            Band(g, arm.Lower, .78f, "#c9d4ee", 1.24f);
        }
        else
            Band(g, arm.Lower, .84f, new Cloth(K.Main.Shade), 1.12f);
    }
}
