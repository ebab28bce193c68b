using System.Numerics;

namespace GlassTide;

/// <summary>Marks the sprite that darkens a screen behind a window, so that what a later camera draws there can be darkened as well.</summary>
public class Dimmer : Component
{
    static readonly List<Dimmer> Shown = [];

    Sprite sprite = null!;

    /// <summary>The colour that all dimmers of a widget's screen lay over it, premultiplied by its alpha.</summary>
    public static Vector4 Over(Widget widget)
    {
        var veil = Vector4.Zero;
        foreach (var dimmer in Shown)
        {
            if (dimmer.sprite is not { IsRunning: true, Panel: { } panel, Colour: var colour } || !Covers(panel, widget))
                continue;
            float alpha = colour.A * panel.TotalAlpha;
            veil = Vector4.Lerp(veil, new Vector4(colour.R, colour.G, colour.B, 1), alpha);
        }
        return veil;
    }

    protected override void OnCreated() => sprite = Get<Sprite>()!;

    protected override void OnEnabled() => Shown.Add(this);

    protected override void OnDisabled() => Shown.Remove(this);

    static bool Covers(Panel panel, Widget widget) =>
        panel.Owner.Root == widget.Owner.Root && widget.Panel is { } below && panel.Order > below.Order;
}
