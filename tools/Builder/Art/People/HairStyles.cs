namespace GlassTide.Builder.Art;

/// <summary>The cuts of hair that the cast wears. A new one is some fifteen locks.</summary>
public static class HairStyles
{
    // A lock of the fringe falls from the whorl over the forehead to its tip.
    static Lock Fringe(float width, float tip, float y, float whorl = 6, float bend = 0, float tipOut = 1.04f) =>
        new(width, (whorl, -137), (whorl * .4f + tip * .5f + bend * .5f, -112, 1.04f), (tip * .92f + bend, -58, 1.08f),
            (tip, y, tipOut)) { Widest = .6f, Tip = 2.4f, Root = .16f };

    // Closes the parting below the fringe, which opens when the head is turned to the other side.
    static Lock Under(float tip, float y, float whorl = 6) => Fringe(46, tip, y, whorl) with { Over = -1 };

    // A lock that hangs down the side or the back of the head.
    static Lock Fall(float width, float around, float y, float tip = 0, float tipOut = 1, float whorl = 8) =>
        new(width, (whorl + around * .2f, -134), (around * .86f, -96, 1), (around, -36, 1.01f), (around, (y - 36) / 2, 1.03f),
            (around + tip, y, tipOut)) { Widest = .62f, Tip = 2.6f, Root = .16f };

    // Long hair: drifts outwards as it falls.
    static Lock Long(float width, float around, float y, float drift = 1.4f, float tip = 0) =>
        new(width, (around * .3f, -134), (around * .88f, -92, 1), (around, -20, 1.02f), (around, y * .35f, 1.02f + (drift - 1) * .3f),
            (around + tip, y * .7f, drift), (around + tip * 2, y, drift * .94f)) { Widest = .6f, Tip = 1.9f, Root = .16f };

    // Stands away from the skull.
    static Lock Spike(float width, float around, float y, float out_, float aside = 0) =>
        new(width, (around * .86f, y * .62f, .8f), (around, y * .92f, 1 + (out_ - 1) * .35f), (around + aside, y, out_)) { Root = 1,
            Widest = .2f, Tip = 1.15f };

    // Short and pointed, over the forehead.
    static Lock Point(float width, float root, float tip, float y) =>
        new(width, (root * .5f, -118, 1.06f), ((root + tip) / 2, -92, 1.14f), (tip, y, 1.08f)) { Root = .9f, Widest = .24f, Tip = 1.25f };

    // A curl: swings left and right on its way down.
    static Lock Curl(float width, float around, float y, float swing, float out_ = 1.2f) =>
        new(width, (around * .3f, -132), (around * .9f, -92, 1), (around, -36, 1.03f), (around + swing, y * .22f + 4, out_),
            (around - swing * .8f, y * .52f, out_ * .94f), (around + swing, y * .8f, out_ * 1.1f),
            (around - swing * .5f, y, out_)) { Widest = .6f, Tip = 2, Root = .16f };

    // Fringes that people keep when they bind the rest up in another way.
    static readonly Lock[]
        Lively =
        [
            Fringe(38, 54, -16, 18), Fringe(38, -56, -14, 10), Fringe(44, 34, -26, 18, 6), Fringe(42, -38, -22, 10, -6),
            Fringe(42, 14, -24, 16, 8), Fringe(40, -20, -16, 12, -4), Fringe(36, 3, -18, 14, 2), Fringe(28, -4, -8, 14, 7) with { Over = 1 },
            Under(-10, -30, 14),
        ],
        Straight =
        [
            Fringe(34, 60, -4, 4), Fringe(34, -60, -4, 4), Fringe(38, 44, -12, 4, 1), Fringe(38, -45, -12, 4, -1), Fringe(40, 27, -14, 4, 1),
            Fringe(40, -28, -14, 4, -1), Fringe(40, 9, -13, 4, 1), Fringe(40, -11, -12, 4, -1),
        ],
        Parted =
        [
            Fringe(34, 60, -2, 26), Fringe(36, -60, 0, 20), Fringe(40, 44, -14, 26, 4), Fringe(42, -42, -8, 20, -6),
            Fringe(42, 22, -8, 26, 8), Fringe(42, -24, -4, 22, -6), Fringe(38, 0, -4, 24, 6), Under(-12, -14, 24),
        ],
        Round =
        [
            Fringe(38, 58, -6, 4, 6), Fringe(38, -58, -4, 4, -6), Fringe(44, 40, -20, 4, 10), Fringe(44, -40, -18, 4, -10),
            Fringe(46, 20, -20, 4, 8), Fringe(46, -20, -16, 4, -7), Fringe(44, 0, -12, 4, -3) with { Over = 1 },
            new(12, (-10, -136, 1.02f), (-30, -140, 1.16f), (-58, -124, 1.26f)) { Root = .8f, Widest = .3f, Over = 2 },
        ];

    public static readonly Dictionary<string, HairStyle> All = new()
    {
        ["bob"] = new(
            Fall(52, 100, 100, -8, .82f), Fall(50, -100, 100, 8, .82f), Fall(58, 122, 108, -6, .8f), Fall(58, -122, 108, 6, .8f),
            Fall(64, 148, 112, 0, .84f), Fall(64, -148, 112, 0, .84f), Fall(70, 176, 112, 0, .84f),
            Fall(38, 82, 92, -16, .9f), Fall(36, -82, 88, 16, .9f), Fall(28, 68, 62, -6, 1), Fall(24, -68, 54, 6, 1),
            Fringe(34, 56, -2), Fringe(34, -58, 0), Fringe(40, 40, -10, bend: 4), Fringe(38, -42, -8, bend: -4),
            Fringe(40, 22, -14, bend: 4), Fringe(40, -26, -12, bend: -3), Fringe(40, 4, -6, bend: 4),
                Fringe(26, -10, 6, bend: 5) with { Over = 1 }, Under(-11, -16)),

        ["braids"] = new([
            Fall(50, 110, 60, -8, .8f), Fall(50, -110, 60, 8, .8f), Fall(60, 140, 66, 0, .76f), Fall(60, -140, 66, 0, .76f),
                Fall(70, 178, 66, 0, .76f),
            Fall(34, 84, 56, -4, 1), Fall(32, -84, 54, 4, 1), Fall(22, 66, 34, 8, 1.12f), Fall(20, -64, 26, -8, 1.12f),
            .. Lively,
            new Lock(13, (20, -132, 1.02f), (34, -142, 1.14f), (60, -132, 1.3f)) { Root = .8f, Widest = .3f, Over = 2 }])
        {
            Plaits = [new((-80, 44), (-76, 150, 1.18f), 40, 5, "#ff8f6b") { Front = true },
                new((82, 42), (74, 156, 1.24f), 42, 5, "#ff8f6b") { Front = true }],
        },

        ["long"] = new([
            Long(84, 104, 400, 1.62f, -4), Long(84, -104, 390, 1.6f, 4), Long(100, 128, 430, 1.4f), Long(100, -128, 425, 1.4f),
                Long(120, 156, 440, 1.2f), Long(120, -156, 440, 1.2f), Long(120, 180, 430, 1.1f),
            Long(44, 84, 300, 1.3f, 4), Long(40, -84, 280, 1.3f, -4), Long(26, 70, 170, 1.16f, 2), Long(24, -70, 150, 1.16f, -2),
            .. Straight]),

        ["pony"] = new([
            new Lock(74, (158, -100, 1.12f), (132, -92, 1.7f), (112, -34, 2.4f), (108, 70, 2.34f), (104, 190, 2.9f)) { Root = .75f,
                Widest = .5f, Tip = 1.6f },
            new Lock(78, (158, -96, 1.1f), (136, -84, 1.56f), (116, -10, 2.1f), (112, 110, 2), (108, 240, 2.3f)) { Root = .4f,
                Widest = .5f, Tip = 1.6f },
            new Lock(64, (158, -92, 1.1f), (140, -76, 1.44f), (122, 20, 1.76f), (118, 150, 1.6f)) { Root = .4f, Widest = .5f, Tip = 1.7f },
            Fall(56, 112, 52, -6, .8f), Fall(56, -112, 52, 6, .8f), Fall(64, 146, 62, 0, .74f), Fall(64, -146, 62, 0, .74f),
                Fall(66, 178, 62, 0, .74f),
            Fall(26, 80, 112, -4, 1.1f), Fall(24, -80, 106, 4, 1.1f), Fall(18, 70, 70, 2, 1.12f),
            .. Parted]),

        ["curls"] = new([
            Curl(72, 104, 200, 12, 1.5f), Curl(70, -104, 196, -12, 1.5f), Curl(76, 126, 220, -12, 1.34f), Curl(76, -126, 216, 12, 1.34f),
                Curl(90, 156, 220, 10, 1.1f), Curl(90, -156, 220, -10, 1.1f), Curl(90, 180, 200, 8, 1),
            Curl(50, 84, 150, -5, 1.16f), Curl(46, -84, 144, 5, 1.16f), Fall(26, 68, 40, 6, 1.08f),
            .. Round]),

        ["overeye"] = new(
            Fall(56, 104, 92, 6, 1.06f), Fall(54, -104, 88, -6, 1.06f), Fall(62, 128, 104, 4, .96f), Fall(62, -128, 100, -4, .96f),
                Fall(70, 156, 108, 0, .9f), Fall(70, -156, 108, 0, .9f), Fall(74, 180, 108, 0, .86f),
            Fall(38, 82, 74, 4, 1.1f), Fall(34, -82, 76, -4, 1.1f), Fall(26, 66, 44, 4, 1.08f),
            Fringe(36, 54, 0, 24, 4), Fringe(40, 38, -10, 26, 8), Fringe(36, 20, -6, 26, 8), Fringe(34, 8, -10, 26, 3),
                Fringe(38, -60, 44, 26, -4), Fringe(44, -44, 56, 26, -6), Fringe(46, -26, 50, 26, -8), Fringe(40, -6, 24, 26, -2),
            Under(-16, 46, 26),
            new Lock(15, (20, -134, 1.02f), (44, -146, 1.2f), (78, -128, 1.34f)) { Root = .8f, Widest = .3f, Over = 2 })
        {
            HiddenEye = -1,
        },

        ["crop"] = new(
            Spike(74, 112, -58, 1.46f), Spike(74, -112, -60, 1.44f), Spike(78, 138, -88, 1.62f), Spike(78, -138, -90, 1.6f),
                Spike(80, 165, -108, 1.66f), Spike(80, -165, -110, 1.66f),
            Fall(56, 118, 44, 0, .9f), Fall(56, -118, 44, 0, .9f), Fall(70, 150, 60, 0, .8f), Fall(70, -150, 60, 0, .8f),
                Fall(70, 180, 60, 0, .8f),
            Spike(62, 88, -84, 1.5f), Spike(62, -88, -86, 1.5f), Spike(66, 64, -108, 1.62f, 10), Spike(66, -64, -110, 1.6f, -10),
                Spike(70, 36, -124, 1.68f, 12), Spike(70, -34, -124, 1.66f, -12), Spike(72, 4, -130, 1.64f, 14),
            Fall(30, 84, 26, -2, 1.04f), Fall(28, -84, 24, 2, 1.04f),
            Point(46, 60, 74, -18), Point(46, -60, -76, -20), Point(52, 40, 52, -36), Point(52, -42, -54, -38), Point(56, 18, 30, -34),
                Point(54, -18, -30, -40), Point(48, 0, 4, -22)) { Hairline = -86 },

        ["swept"] = new(
            Fall(50, 112, 46, 0, .86f), Fall(50, -112, 46, 0, .86f), Fall(66, 146, 70, 0, .8f), Fall(66, -146, 70, 0, .8f),
                Fall(70, 180, 74, 0, .8f),
            Fall(30, 84, 22, -4, .98f, 60), Fall(26, -84, 18, 4, .98f, 60),
            Back(34, -78, -34), Back(34, 80, -34), Back(42, -64, -64), Back(42, 66, -64), Back(46, -48, -80), Back(46, 50, -80),
            Back(48, -32, -84), Back(48, 34, -84), Back(50, 18, -78), Back(50, -16, -78), Back(48, 1, -70),
            new Lock(11, (-6, -100, 1.06f), (-34, -84, 1.16f), (-44, -44, 1.1f)) { Root = .5f, Widest = .4f,
                Over = 2 }) { Hairline = -80, Peak = 9 },

        ["bun"] = new(
            new Lock(84, (178, -104, 1.0f), (170, -112, 1.55f), (150, -100, 1.66f)) { Root = .9f, Widest = .5f, Tip = 3 },
            new Lock(84, (182, -104, 1.0f), (190, -112, 1.55f), (210, -100, 1.66f)) { Root = .9f, Widest = .5f, Tip = 3 },
            Fall(60, 120, 52, 0, .8f), Fall(60, -120, 52, 0, .8f), Fall(70, 155, 60, 0, .76f), Fall(70, -155, 60, 0, .76f),
                Fall(70, 180, 60, 0, .76f),
            Fall(24, 84, 40, -2, 1.04f), Fall(22, -84, 36, 2, 1.04f),
            Fringe(36, 64, -26, -20), Fringe(42, 48, -44, -20, 6), Fringe(46, 28, -56, -20, 12), Fringe(36, -64, -24, -20),
                Fringe(40, -48, -40, -22, -4), Fringe(36, -34, -50, -22, -4)),

        ["neat"] = new(
            Fall(54, 100, 84, -8, .86f), Fall(52, -100, 84, 8, .86f), Fall(60, 124, 92, -4, .82f), Fall(60, -124, 92, 4, .82f),
                Fall(70, 152, 96, 0, .84f), Fall(70, -152, 96, 0, .84f), Fall(74, 180, 96, 0, .84f),
            Fall(36, 82, 82, -6, .98f), Fall(34, -82, 80, 6, .98f),
            Fringe(34, 60, 0, -16), Fringe(40, 46, -18, -18, 4), Fringe(42, 28, -30, -18, 8), Fringe(40, 8, -34, -18, 10),
                Fringe(36, -60, 4, -18), Fringe(38, -46, -12, -18, -4), Fringe(34, -32, -24, -18, -4)),

        ["fringe"] = new(
            Fall(40, 104, 40, 4, 1.1f), Fall(40, -104, 40, -4, 1.1f), Fall(60, 140, 54, 0, .9f), Fall(60, -140, 54, 0, .9f),
                Fall(60, 180, 54, 0, .9f),
            Fall(28, 86, 34, 4, 1.12f), Fall(26, -86, 32, -4, 1.12f)) { Hairline = -90 },

        // Pinned up, so that no machine can catch it.
        ["buns"] = new([
            Fall(50, 110, 52, -8, .8f), Fall(50, -110, 52, 8, .8f), Fall(60, 140, 56, 0, .76f), Fall(60, -140, 56, 0, .76f), Fall(70, 178, 56, 0, .76f),
            Fall(30, 84, 46, -4, 1), Fall(28, -84, 44, 4, 1), Fall(22, 66, 34, 8, 1.12f), Fall(20, -64, 26, -8, 1.12f),
            .. Lively])
        {
            Buns = [new((66, -128, 1.24f), 38), new((-66, -128, 1.24f), 38)],
        },

        // All the long hair in one thick plait over the shoulder.
        ["sidebraid"] = new([
            Fall(52, 108, 74, -8, .84f), Fall(52, -108, 66, 8, .82f), Fall(60, 140, 78, 0, .8f), Fall(60, -140, 70, 0, .78f), Fall(70, 178, 76, 0, .8f),
            Fall(42, 84, 92, -6, 1.04f), Fall(34, -84, 82, 6, .98f), Fall(22, 68, 58, 2, 1.06f), Fall(20, -70, 96, -2, 1.1f),
            .. Straight])
        {
            Plaits = [new((78, 70), (46, 318, 1.16f), 62, 6, "#e8667c") { Front = true }],
        },

        // What a hood leaves free.
        ["hooded"] = new([
            Fall(50, 108, 60, -6, .8f), Fall(50, -108, 60, 6, .8f), Fall(60, 146, 62, 0, .74f), Fall(60, -146, 62, 0, .74f), Fall(66, 178, 62, 0, .74f),
            Fall(28, 76, 50, -14, .94f), Fall(26, -76, 48, 14, .94f), Fall(18, 66, 40, 0, 1),
            .. Parted]),

        // Bound up high for dancing.
        ["highpony"] = new([
            new(70, (-158, -104, 1.14f), (-140, -112, 1.56f), (-122, -74, 2.1f), (-116, 14, 2.1f), (-110, 100, 2.4f), (-114, 176, 2.2f))
                { Free = true, Root = .7f, Widest = .5f, Tip = 1.6f },
            new(76, (-158, -100, 1.12f), (-142, -104, 1.46f), (-126, -50, 1.86f), (-122, 50, 1.8f), (-114, 140, 2.1f), (-120, 214, 1.8f))
                { Free = true, Root = .5f, Widest = .5f, Tip = 1.6f },
            new(60, (-160, -96, 1.1f), (-146, -98, 1.36f), (-132, -30, 1.64f), (-126, 84, 1.5f), (-122, 150, 1.7f))
                { Free = true, Root = .5f, Widest = .5f, Tip = 1.7f },
            Fall(56, 112, 52, -6, .8f), Fall(56, -112, 52, 6, .8f), Fall(64, 146, 60, 0, .74f), Fall(64, -146, 60, 0, .74f), Fall(66, 178, 60, 0, .74f),
            Curl(26, 82, 96, -4, 1.1f), Curl(24, -82, 92, 4, 1.1f), Fall(20, 68, 40, 6, 1.08f),
            .. Round]),
    };

    // Combed from the hairline back over the head.
    static Lock Back(float width, float around, float hairline) =>
        new(width, (around, hairline, 1.02f), (around * .98f, hairline - 16, 1.16f), (around * .9f + 8, -118, 1.27f),
            (around * .5f + 38, -134, 1.34f)) { Root = .3f, Widest = .42f, Tip = 1.7f };
}
