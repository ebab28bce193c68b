using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// Somebody in the night at the foot of a screen's right half, where a short list would leave it empty.
/// </summary>
static class SideView
{
    const float Width = 520, Height = 350;

    public static KitSprite Sprite(string top, string name, string who, string pose, string face, string held,
        Dot neck, float scale) => new(name, Width, Height, g =>
    {
        var cast = new Cast(top);
        var light = Light.All(top)["navyorange"];
        var figure = new Figure(cast.People[who], cast.Poses[pose], Mood.All[face]) { InRight = held == "" ? null : Things.All[held] };
        g.SaveLayer();
        g.Glow(neck.X + 150, neck.Y - 24, 260, Palette.Gold, .34f);
        g.At(neck.X, neck.Y, () => light.Lay(g, SKRect.Create(-200, -230, 460, 420), figure.Draw), scale);
        using var fade = Fill.Along((0, 0), (0, Height), (0, SKColors.White), (.7f, SKColors.White), (1, SKColors.White.Fade(.1f))).Paint();
        fade.BlendMode = SKBlendMode.DstIn;
        g.DrawRect(-20, -20, Width + 40, Height + 40, fade);
        g.Restore();
    });
}
