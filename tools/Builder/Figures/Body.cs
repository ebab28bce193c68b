using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>Trunk, limbs and what hangs around them, wrapped in the picture that <see cref="Cloths"/> draws.</summary>
/// <param name="fronts">For a trunk whose fronts cross.</param>
sealed class Body(Person person, Dress dress, Frame frame, Solid skin, Solid cloth, Solid fronts)
{
    // Half the trunk's width and depth by height. The neck widens into shoulders that slope down to the arms.
    readonly Curve wide = new((-14, frame.Neck + .002f), (-2, frame.Neck + .009f), (9, frame.Shoulder * .64f), (22, frame.Shoulder * .92f),
        (42, frame.Shoulder * 1.04f), (78, frame.Chest * 1.03f), (112, frame.Chest), (160, (frame.Chest + frame.Belt) / 2), (204, frame.Belt),
        (246, (frame.Belt + frame.Seat) / 2), (300, frame.Seat * .97f), (330, frame.Seat * .9f), (350, frame.Seat * .6f));
    readonly Curve deep = new((-14, frame.Neck + .002f), (0, frame.Neck + .005f), (30, frame.Chest * .56f), (60, frame.Chest * .66f),
        (90, frame.Chest * .69f), (160, frame.Belt * .78f), (204, frame.Belt * .74f), (300, frame.Seat * .68f), (330, frame.Seat * .58f),
        (350, frame.Seat * .33f));

    readonly Outfit outfit = person.Outfit;

    public void Build()
    {
        Trunk();
        for (int i = 0; i < dress.Skirts.Length; i++)
            Skirt(dress.Skirts[i], i);
        foreach (int side in new[] { 1, -1 })
        {
            Arm(side);
            Leg(side);
            Boot(side);
            Hands.Build(outfit.Glove == null ? skin : cloth, frame, side, outfit.Glove ?? Cloth.Of(person.Skin));
        }
    }

    /// <summary>
    /// A place on the clothed trunk: degrees from the front to the left hand, height as in the portraits, distance from it.
    /// </summary>
    public Vector3 At(float around, float y, float above = 0)
    {
        var (sin, cos) = MathF.SinCos(around * MathF.PI / 180);
        // A woman's chest.
        float chest = frame.Broad ? 0 : .012f * frame.Girth * MathF.Exp(-(y - 84) * (y - 84) / 900) * MathF.Max(0, cos) * MathF.Max(0, cos);
        return new Vector3((wide[y] + above) * Round(sin), frame.Trunk(y), (deep[y] + above + chest) * Round(cos) - .004f);

        static float Round(float x) => MathF.Sign(x) * MathF.Pow(MathF.Abs(x), .9f);
    }

    public static Hold Trunk(float y) => y < 150 ? new Hold("chest", "spine", Forms.Step(60, 150, y))
        : new Hold("spine", "hips", Forms.Step(150, 230, y));

    void Trunk() => (outfit.Crosses ? fronts : cloth).Net(frame.Cut(28, 12), frame.Cut(16, 8), (u, v) =>
    {
        // Denser at the shoulders.
        float around = u * 360 - 180, y = -10 + (dress.Trousers ? 360 : 250) * v * (.35f + .65f * v);
        return new Corner(At(around, y), SKColors.White, Trunk(y), Cloths.Trunk(around, y));
    });

    /// <summary>How far a skirt stands out at its lower edge.</summary>
    public float Hem(Skirt s) => frame.Seat * 1.15f * s.Flare * (.7f + .6f * MathF.Min(1, s.Length));

    void Skirt(Skirt s, int layer)
    {
        float top = frame.Trunk(s.Top), low = top - s.Length * (top - frame.Ankle);
        float start = s.Open > 180 ? s.Open / 2 - 180 : s.Open / 2; // the widest open are aprons
        int columns = frame.Cut(Math.Max(24, s.Folds * 3), 12), outer = s.IsTight ? frame.Cut(14, 8) : frame.Cut(7, 3);
        // Down on the outside, up again on the inside: all the way where the front is open. Otherwise it closes around the legs: who lies on
        // the ground would show its empty inside.
        bool isOpen = s.Open > 0;
        float lining = isOpen ? .49f : .3f;
        cloth.Net(columns, outer + 3, (u, v) =>
        {
            float row = MathF.Round(v * (outer + 3)), t = MathF.Min(1, row / outer) - MathF.Max(0, row - outer - 1) * lining;
            bool inside = row > outer;
            float around = start + (360 - s.Open) * u;
            var (sin, cos) = MathF.SinCos(around * MathF.PI / 180);
            float fold = 1 + .06f * t * MathF.Cos(u * s.Folds * MathF.Tau) * (dress.Trousers ? .4f : 1);
            // From the waist straight out to the hem, and never through the hips.
            float over = .0022f * (dress.Skirts.Length - layer);
            var from = At(around, s.Top, .003f + over);
            float hem = Hem(s);
            float below = MathF.Min(1, (top - low) * t / (top - frame.Hip));
            float hips = float.Lerp(wide[s.Top], frame.Seat * (dress.Trousers ? 1.14f : 1.02f), below * (2 - below)) + over * 2;
            float x = MathF.Max((MathF.Abs(from.X) + (hem - frame.Belt) * MathF.Abs(sin) * t) * fold, hips * MathF.Abs(sin));
            float z = MathF.Max((MathF.Abs(from.Z) + (hem * (dress.Trousers ? .98f : .86f) - frame.Belt * .78f) * MathF.Abs(cos) * t) * fold,
                hips * (s.IsTight ? .76f + .3f * t : .76f) * MathF.Abs(cos));
            // The front edges stay close together, but never in one place: each side needs its own light.
            float thin = !inside ? 0 : isOpen && (u is 0 or 1) ? .0006f : .003f + .006f * (row - outer - 1);
            float y = top + (low - top) * t, closing = row == outer + 3 && !isOpen ? .1f : 1;
            var place = new Vector3(MathF.Sign(from.X) * MathF.Max(0, x - thin * MathF.Abs(sin)) * closing, y,
                MathF.Sign(from.Z) * MathF.Max(0, z - thin * MathF.Abs(cos)) * closing);
            return new Corner(place, inside ? s.Cloth.Deep : SKColors.White, t < .12f ? "hips" : s.IsTight ? Hug(sin, y) : Swing(around),
                inside ? Cloths.Blank : Cloths.Skirt(layer, u, t), inside ? 0 : 1);
        });
    }

    /// <summary>What is too narrow to swing goes with both legs, and bends at their knees.</summary>
    Hold Hug(float sin, float y)
    {
        string part = y > frame.Knee ? "leg" : "shin";
        return new(part + "R", part + "L", Forms.Step(-.7f, .7f, sin));
    }

    /// <summary>Each quarter of a skirt hangs on a bone of its own.</summary>
    static Hold Swing(float around)
    {
        string[] names = ["skirtF", "skirtL", "skirtB", "skirtR", "skirtF"];
        float at = ((around % 360 + 360) % 360) / 90;
        int i = Math.Min(3, (int)at);
        return new(names[i], names[i + 1], Forms.Step(.15f, .85f, at - i));
    }

    /// <summary>How thick the clothed arm is between shoulder and wrist.</summary>
    public float Sleeve(float t)
    {
        float scale = frame.Small ? .00072f : .00075f, elbow = frame.UpperArm / (frame.UpperArm + frame.ForeArm);
        float[] widths = outfit.SleeveWidths;
        // Round at the shoulder, narrow above the elbow, full again below it.
        return scale * new Curve((0, widths[0]), (.14f, widths[0] * 1.04f), (elbow - .06f, widths[1] * .92f),
            (elbow + .14f, widths[2] * 1.05f * (1 + (dress.Wide - 1) * .5f)), (1, widths[3] * dress.Wide * .94f))[t];
    }

    void Arm(int side)
    {
        string at = side > 0 ? "L" : "R";
        float whole = frame.UpperArm + frame.ForeArm, elbow = frame.UpperArm / whole;
        bool puffs = dress.Wears.Contains("puffs");
        float end = puffs ? .97f : 1;
        Vector3 up = new(side * .766f, .643f, 0);
        var to = puffs ? skin : cloth;
        int cap = frame.Cut(3, 2), rows = frame.Cut(13, 5);
        to.Net(frame.Cut(14, 6), cap + rows + 3, (u, v) =>
        {
            // A dome over the shoulder, then the sleeve. Behind the hem the lining goes back up, and closes around the wrist.
            float row = MathF.Round(v * (cap + rows + 3)) - cap, t = Math.Clamp(row / rows, 0, 1) * end;
            int depth = (int)MathF.Max(0, row - rows);
            bool inside = depth > 0;
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (back, round) = MathF.SinCos(MathF.Max(0, -row) / cap * MathF.PI / 2);
            float radius = Sleeve(t) * MathF.Max(0, round);
            if (!puffs && t > dress.CuffFrom)
                radius += .003f;
            float wrist = Hands.Palm(frame) * .26f;
            if (depth > 1)
                radius = depth > 2 ? wrist * .2f : wrist + (radius - wrist) * .75f;
            var place = frame.Arm(side, whole * t - back * Sleeve(0) * .9f - (depth > 1 ? .016f - .014f * (depth - 2) : 0))
                + (Vector3.UnitZ * cos + up * sin) * radius;
            var hold = t < .1f ? new Hold("chest", "arm" + at, .8f - .4f * back + t * 2)
                : new Hold("arm" + at, "fore" + at, Forms.Step(elbow - .09f, elbow + .09f, t));
            return new Corner(place, puffs ? person.Skin.Base : inside ? dress.Cuff.Shade.Mix(dress.Cuff.Deep, depth / 3f)
                : SKColors.White, hold,
                puffs ? default : inside ? Cloths.Blank : Cloths.Sleeve(u, t), inside ? 0 : 1);
        });
    }

    void Leg(int side)
    {
        string at = side > 0 ? "L" : "R";
        Vector3 hip = frame.Joint("leg", side), knee = frame.Joint("shin", side), ankle = frame.Joint("foot", side);
        float girth = frame.Girth * (dress.Trousers ? 1.04f : 1), top = hip.Y + .035f;
        // It ends, narrow, inside the boot.
        float end = (top - BootTop + .025f) / (top - ankle.Y + .01f);
        var thick = dress.Trousers ? new Curve((0, .026f), (.08f, .046f), (.24f, .046f), (.5f, .038f), (.64f, .036f), (1, .029f))
            : new Curve((0, .026f), (.07f, .046f), (.22f, .045f), (.48f, .032f), (.64f, .0335f), (1, .021f));
        int rows = frame.Cut(12, 5), bare = dress.Sock > 0 ? frame.Cut(7, 3) : 0;
        if (bare > 0)
            Part(skin, bare, 0, dress.Sock + .02f, 0);
        Part(cloth, rows - bare, dress.Sock, end, bare > 0 ? .0018f : 0);

        void Part(Solid to, int rows, float from, float until, float above) => to.Net(frame.Cut(12, 6), rows, (u, v) =>
        {
            v = from + (until - from) * v;
            var (sin, cos) = MathF.SinCos((u - .5f) * MathF.Tau);
            float y = top + (ankle.Y - .01f - top) * v;
            float x = hip.X + (ankle.X - hip.X) * v, z = .004f * MathF.Sin(v * MathF.PI) - .006f * v;
            // The knee stands out in front, the calf behind.
            float form = .0035f * MathF.Max(0, cos) * Forms.Step(.07f, 0, MathF.Abs(v - .5f))
                + .0045f * MathF.Max(0, -cos) * Forms.Step(.16f, 0, MathF.Abs(v - .67f));
            float radius = (thick[v] + form) * girth * (1 + (dress.Loose - 1) * Forms.Step(.04f, .3f, v)) * (v >= end ? .62f : 1) + above;
            var hold = y > knee.Y + .03f ? new Hold("hips", "leg" + at, Forms.Step(top, hip.Y - .05f, y))
                : new Hold("leg" + at, "shin" + at, Forms.Step(knee.Y + .03f, knee.Y - .03f, y));
            bool isBare = to == skin;
            return new Corner(new(x + radius * sin, y, z + radius * cos), isBare ? person.Skin.Base : SKColors.White, hold,
                isBare ? default : Cloths.Leg(side > 0 ? u : 1 - u, v));
        });
    }

    float BootTop => frame.Ankle + dress.BootHeight * (frame.Knee - frame.Ankle);

    void Boot(int side)
    {
        string at = side > 0 ? "L" : "R";
        var boot = dress.Boot;
        float girth = frame.Girth * (frame.Small ? 1.06f : 1), high = BootTop, x = frame.Joint("foot", side).X;
        // Wide at the calf, narrow at the ankle; the upper rim comes to a point in front.
        var calf = new Curve((0, .0385f), (.3f, .0372f), (.76f, .0272f), (1, .0285f));
        void Ring(int rows, Func<int, (float T, float Out)> shape, SKColor? plain) => cloth.Net(frame.Cut(12, 6), rows, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos((u - .5f) * MathF.Tau);
            var (t, out_) = shape((int)MathF.Round(v * rows));
            float y = high + (frame.Ankle * .5f - high) * t + .008f * dress.BootHeight * cos * (1 - t);
            float radius = calf[t] * (.82f + .18f * dress.BootHeight) * girth + out_;
            return new Corner(new(x + radius * sin, y, -.006f + radius * cos), plain ?? SKColors.White,
                new Hold("shin" + at, "foot" + at, Forms.Step(frame.Ankle + .035f, frame.Ankle - .01f, y)),
                plain == null ? Cloths.Boot(side > 0 ? u : 1 - u, t) : Cloths.Blank);
        });
        int rows = frame.Cut(8, 3);
        Ring(rows + 1, row => row == 0 ? (.02f, -.014f) : ((row - 1) / (float)rows, 0), null);
        if (dress.BootHeight > .3f)
            Ring(3, row => (row is 0 or 1 ? -.01f : .07f, row is 0 or 3 ? -.004f : .0028f), dress.Trim);
        // The foot: flat below, high at the instep, round at the toes.
        float length = (frame.Small ? .058f : .078f) * (1 + (girth - 1) * .6f), wide = .033f * girth, tall = frame.Ankle * .95f + .008f;
        cloth.Net(frame.Cut(12, 7), frame.Cut(10, 6), (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (way, flat) = MathF.SinCos((v - .5f) * MathF.PI);
            float z = way * length, lift = tall * (1 - .68f * Forms.Step(-.6f, .5f, way));
            float y = cos > 0 ? cos * flat * lift : cos * flat * .3f * tall;
            return new Corner(new(x + wide * flat * sin * (1 + .1f * way), MathF.Max(.004f, y + .012f), z + length * .42f), boot.Base,
                "foot" + at, Cloths.Blank);
        });
        // The sole, a little wider, with a heel.
        float sole = frame.Small ? .009f : .011f;
        cloth.Net(frame.Cut(18, 8), 3, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            int row = (int)MathF.Round(v * 3);
            float near = row is 0 ? .2f : row is 3 ? .86f : 1.05f;
            return new Corner(new(x + wide * sin * near * (1 + .1f * cos), row < 2 ? 0 : sole, length * (cos * near + .42f)), boot.Deep,
                "foot" + at, Cloths.Blank);
        });
    }
}
