using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// Those who stand on the waterline of the title with the sun behind them, each a sprite that ends at the water. The scene lays them
/// side by side in this order, so that the middle one comes last.
/// </summary>
static class TitleCast
{
    const float Width = 400, Height = 400;

    /// <summary>The patch with shut eyes.</summary>
    const float EyesWidth = 120, EyesHeight = 64;

    /// <param name="Neck">How high the pit of the neck is above the water.</param>
    sealed record Guest(string Who, string Pose, string Face, float Neck, float Scale)
    {
        /// <summary>How high the eyes are above the water, in whole units: the scene puts the patch there.</summary>
        public float EyesUp => MathF.Round(Neck + 105 * Scale);

        public string? Left { get; init; }
        public string? Right { get; init; }

        /// <summary>A thing on the back, mirrored, by its place from the neck and its turn.</summary>
        public (string Thing, float X, float Y, float Turn)? Back { get; init; }
    }

    static readonly Guest[] Guests =
    [
        new("toma", "title_guard", "smile", 206, .57f),
        new("riku", "title_pocket", "smile", 208, .57f) { Back = ("scythe", 26, 74, 17) },
        new("imoto", "title_hammer", "smile", 178, .56f) { Left = "hammer" },
        new("sorane", "title_bless", "smile", 178, .56f),
        new("nagi", "title_sword", "smile", 194, .62f) { Right = "rapier" },
    ];

    public static IEnumerable<KitSprite> Sprites(string top)
    {
        var cast = new Cast(top);
        var light = Light.All(top)["rosegold"];
        foreach (var guest in Guests)
        {
            var mood = Mood.All[guest.Face];
            yield return new("title_" + guest.Who, Width, Height, g => Draw(g, guest, mood, cast, light));
            yield return new($"title_{guest.Who}_blink", EyesWidth, EyesHeight, g => g.Inside(Shape.Box(0, 0, EyesWidth, EyesHeight), () =>
            {
                g.Translate((EyesWidth - Width) / 2, EyesHeight / 2 - Height + guest.EyesUp);
                Draw(g, guest, mood with { Lids = Lids.Lowered }, cast, light);
            }));
        }
    }

    static void Draw(SKCanvas g, Guest guest, Mood mood, Cast cast, Light light)
    {
        var figure = new Figure(cast.People[guest.Who], cast.Poses[guest.Pose], mood)
        {
            InLeft = guest.Left == null ? null : Things.All[guest.Left],
            InRight = guest.Right == null ? null : Things.All[guest.Right],
        };
        g.Inside(Shape.Box(-20, -20, Width + 40, Height + 20), () => g.At(Width / 2, Height - guest.Neck, () =>
            light.Lay(g, SKRect.Create(-200, -230, 400, 560), c =>
            {
                if (guest.Back is var (thing, x, y, turn))
                    c.At(x, y, () => Things.All[thing](c), turn: turn, flip: true);
                figure.Draw(c);
            }), guest.Scale));
    }
}
