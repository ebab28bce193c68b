using System.Numerics;

namespace GlassTide.Engine;

public enum ButtonState { Normal, Hover, Pressed, Disabled }

/// <summary>
/// A touch area that looks alive: pictures and tints for its states, and a small motion when pressed. Switched off it looks
/// disabled and gets no pointer.
/// </summary>
public class Button : TouchArea
{
    // Copies of a button that is just pressed or disabled have to know what it is like otherwise.
    [Authored] Shown<Colour> shownTarget, shownCaption, shownOutline;
    [Authored] Shown<Vector3> shownScale;
    [Authored] Shown<string> shownPicture;
    [Authored] Colour tint = Colour.White;
    [Authored] float squeeze = 1;
    Colour fromTint = Colour.White;
    float fromSqueeze = 1;
    float passed, length;

    /// <summary>Messages that a click sends; code adds its handlers to <see cref="TouchArea.Clicked"/>.</summary>
    public List<Binding> Tap { get; set; } = [];

    /// <summary>What shows the states; by default the widget on the same object.</summary>
    public Widget? Target { get; set; }

    /// <summary>What stands on it, a label or a glyph: it has another colour while the button is disabled.</summary>
    public Widget? Caption { get; set; }

    public Colour DisabledCaption { get; set; } = Colour.White;

    /// <summary>The line behind the letters of a disabled caption; clear keeps its own.</summary>
    public Colour DisabledOutline { get; set; } = Colour.Clear;

    /// <summary>Pictures of the states, if the target is a sprite; one without a name shows the normal picture.</summary>
    [Names("sprite")] public string HoverPicture { get; set; } = "";
    [Names("sprite")] public string PressedPicture { get; set; } = "";
    [Names("sprite")] public string DisabledPicture { get; set; } = "";

    /// <summary>Tints of the states: they multiply the widgets' own colours.</summary>
    public Colour HoverTint { get; set; } = Colour.White;
    public Colour PressedTint { get; set; } = Colour.White;
    public Colour DisabledTint { get; set; } = Colour.White;

    public float PressedScale { get; set; } = 0.96f;

    /// <summary>Looks disabled, though it may not be.</summary>
    public bool LooksDisabled
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    /// <summary>Switched off it looks as ever, unless <see cref="LooksDisabled"/> says otherwise.</summary>
    public bool KeepsLooks { get; set; }

    /// <summary>The target's colour without the tint of a state. Another one shows at once.</summary>
    [NotAuthored]
    public Colour RestColour
    {
        get => Shows is { } widget ? shownTarget.Own(widget.Colour) : Colour.White;
        set
        {
            if (Shows is not { } widget)
                return;
            widget.Colour = value;
            shownTarget = default;
            Refresh();
            if (IsCreated)
                Move(length);
        }
    }

    [NotAuthored] public ButtonState State { get; private set; }

    /// <summary>Does what a tap does; nothing if the button is switched off.</summary>
    public void Click() => Hear(PointerAct.Click);

    protected override void OnClick()
    {
        Binding.Send(Tap);
        base.OnClick();
    }

    protected override void OnCreated()
    {
        Target = Shows;
        Refresh();
    }

    protected override void OnUpdate()
    {
        if (passed < length)
            Move(Clock.RealDelta);
    }

    internal override void StateChanged() => Refresh();

    internal override void EnabledChanged() => Refresh();

    Widget? Shows => Target ? Target : Face;

    void Refresh()
    {
        if (!IsCreated)
            return;
        var state = !Enabled && !KeepsLooks || LooksDisabled ? ButtonState.Disabled
            : IsPressed ? ButtonState.Pressed : IsHovered ? ButtonState.Hover : ButtonState.Normal;
        bool released = State == ButtonState.Pressed;
        State = state;
        fromTint = tint;
        fromSqueeze = squeeze;
        passed = 0;
        length = state == ButtonState.Pressed ? 0.08f : released ? 0.14f : 0.1f;
        if (Target is Sprite sprite && sprite)
        {
            string own = shownPicture.Own(sprite.Picture);
            sprite.Picture = shownPicture.Write(PictureOf(state) is { Length: > 0 } name ? name : own);
        }
        // Nobody sees an inactive one, and a disabled one gets no updates.
        if (!IsRunning)
            Move(length);
    }

    void Move(float seconds)
    {
        passed = MathF.Min(length, passed + seconds);
        float part = passed / length, aim = State == ButtonState.Pressed ? PressedScale : 1;
        tint = Colour.Lerp(fromTint, TintOf(State), part);
        squeeze = fromSqueeze + (aim - fromSqueeze) * Curves.At(aim < 1 ? Curve.Out : Curve.BackOut, part);
        Owner.LocalScale = shownScale.Write(shownScale.Own(Owner.LocalScale) * squeeze);
        if (Target)
            Target.Colour = shownTarget.Write(shownTarget.Own(Target.Colour) * tint);
        if (Caption)
        {
            var own = shownCaption.Own(Caption.Colour);
            Caption.Colour = shownCaption.Write(State == ButtonState.Disabled ? DisabledCaption : own);
        }
        if (DisabledOutline.A > 0 && Caption is Label words && words)
        {
            var own = shownOutline.Own(words.OutlineColour);
            words.OutlineColour = shownOutline.Write(State == ButtonState.Disabled ? DisabledOutline : own);
        }
    }

    string PictureOf(ButtonState state) => state switch
    {
        ButtonState.Hover => HoverPicture,
        ButtonState.Pressed => PressedPicture,
        ButtonState.Disabled => DisabledPicture,
        _ => "",
    };

    Colour TintOf(ButtonState state) => state switch
    {
        ButtonState.Hover => HoverTint,
        ButtonState.Pressed => PressedTint,
        ButtonState.Disabled => DisabledTint,
        _ => Colour.White,
    };

    /// <summary>
    /// A value that the button changes for a while and others may change, too, such as a tween that lets the button appear.
    /// What differs from the last one written is theirs and becomes the value that the states start from.
    /// </summary>
    struct Shown<T>
    {
        T own, written;
        bool wrote;

        public T Own(T found) => own = wrote && EqualityComparer<T>.Default.Equals(found, written) ? own : found;

        public T Write(T value)
        {
            wrote = true;
            return written = value;
        }
    }
}
