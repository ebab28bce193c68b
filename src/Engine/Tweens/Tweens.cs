using System.Numerics;

namespace GlassTide.Engine;

public sealed class TweenPosition : Tween<Vector3>
{
    protected override void Set(Vector3 value) => Owner.LocalPosition = value;
    protected override Vector3 Mix(Vector3 from, Vector3 to, float part) => Vector3.Lerp(from, to, part);
}

/// <summary>Moves on an arc: <see cref="Bend"/> is the point that the way is drawn towards.</summary>
public sealed class TweenArc : Tween<Vector3>
{
    public Vector3 Bend { get; set; }

    protected override void Set(Vector3 value) => Owner.LocalPosition = value;

    protected override Vector3 Mix(Vector3 from, Vector3 to, float part) =>
        Vector3.Lerp(Vector3.Lerp(from, Bend, part), Vector3.Lerp(Bend, to, part), part);
}

public sealed class TweenScale : Tween<Vector3>
{
    public TweenScale() => From = To = Vector3.One;

    protected override void Set(Vector3 value) => Owner.LocalScale = value;
    protected override Vector3 Mix(Vector3 from, Vector3 to, float part) => Vector3.Lerp(from, to, part);
}

/// <summary>Angles in degrees, each on its own: from 0 to 360 is a full turn.</summary>
public sealed class TweenRotation : Tween<Vector3>
{
    protected override void Set(Vector3 value) => Owner.LocalAngles = value;
    protected override Vector3 Mix(Vector3 from, Vector3 to, float part) => Vector3.Lerp(from, to, part);
}

public sealed class TweenColour : Tween<Colour>
{
    Widget? widget;

    public TweenColour() => From = To = Colour.White;

    protected override void Set(Colour value)
    {
        if (Find(ref widget))
            widget.Colour = value;
    }

    protected override Colour Mix(Colour from, Colour to, float part) => Colour.Lerp(from, to, part);
}

/// <summary>The alpha of the panel on the object, with all that it holds, or else of the widget.</summary>
public sealed class TweenAlpha : Tween<float>
{
    Widget? widget;
    Panel? panel;

    public TweenAlpha() => From = To = 1;

    protected override void Set(float value)
    {
        if (!panel)
            panel = Owner.Get<Panel>();
        if (panel)
            panel.Alpha = value;
        else if (Find(ref widget))
            widget.Alpha = value;
    }

    protected override float Mix(float from, float to, float part) => from + (to - from) * part;
}

/// <summary>The shown part of a sprite.</summary>
public sealed class TweenFill : Tween<float>
{
    Sprite? sprite;

    protected override void Set(float value)
    {
        if (Find(ref sprite))
            sprite.Fill = value;
    }

    protected override float Mix(float from, float to, float part) => from + (to - from) * part;
}
