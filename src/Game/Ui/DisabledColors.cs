namespace GlassTide;

/// <summary>
/// The colour of a widget in an item that cannot be used: a screen calls <see cref="SetDisabledColor"/> on all of these below the item.
/// </summary>
public class UIWidgetDisabledColor : Component
{
    public Colour m_disabledColor = Colour.White;

    Widget? m_w;
    Colour m_originalColor;

    /// <summary>Remembers the colours as they are now.</summary>
    public virtual void Init()
    {
        m_w = Get<Widget>();
        m_originalColor = m_w ? m_w.Colour : Colour.White;
    }

    public virtual void SetDisabledColor() => Show(m_disabledColor);
    public virtual void ResetColor() => Show(m_originalColor);

    protected override void OnCreated() => Init();

    void Show(Colour colour)
    {
        if (m_w)
            m_w.Colour = colour;
    }
}

/// <summary>The same for a label and its outline, or its shadow if it has only that.</summary>
public class UILabelDisabledColor : UIWidgetDisabledColor
{
    public Colour m_disabledEffectColor = Colour.White;

    Label? m_l;
    Colour m_originalEffectColor;
    bool hasShadowOnly;

    public override void Init()
    {
        base.Init();
        m_l = Get<Label>()!;
        hasShadowOnly = m_l.Outline <= 0 && m_l.ShadowColour.A > 0;
        m_originalEffectColor = hasShadowOnly ? m_l.ShadowColour : m_l.OutlineColour;
    }

    public override void SetDisabledColor()
    {
        ShowEffect(m_disabledEffectColor);
        base.SetDisabledColor();
    }

    public override void ResetColor()
    {
        ShowEffect(m_originalEffectColor);
        base.ResetColor();
    }

    void ShowEffect(Colour colour)
    {
        if (m_l && hasShadowOnly)
            m_l.ShadowColour = colour;
        else if (m_l)
            m_l.OutlineColour = colour;
    }
}

/// <summary>The same for a button that goes on working, if only to say why the item cannot be used.</summary>
public class UIButtonDisabledColor : UIWidgetDisabledColor
{
    public Colour m_disabledDefaultColor = Colour.White, m_disabledHoverColor = Colour.White, m_disabledPressedColor = Colour.White;

    Button? m_b;
    (Colour AtRest, Colour HoverTint, Colour PressedTint) original;

    public override void Init()
    {
        base.Init();
        m_b = Get<Button>()!;
        original = (m_b.RestColour, m_b.HoverTint, m_b.PressedTint);
    }

    public override void SetDisabledColor() => Show(m_disabledDefaultColor, TintFor(m_disabledHoverColor), TintFor(m_disabledPressedColor));
    public override void ResetColor() => Show(original.AtRest, original.HoverTint, original.PressedTint);

    /// <summary>A button's states multiply its colour: this is the factor that leads to the wanted one.</summary>
    Colour TintFor(Colour wanted)
    {
        var rest = m_disabledDefaultColor;
        return new Colour(Part(wanted.R, rest.R), Part(wanted.G, rest.G), Part(wanted.B, rest.B), Part(wanted.A, rest.A));

        static float Part(float whole, float by) => by > 0 ? whole / by : 1;
    }

    void Show(Colour rest, Colour hoverTint, Colour pressedTint)
    {
        if (m_b)
        {
            m_b.HoverTint = hoverTint;
            m_b.PressedTint = pressedTint;
            m_b.LooksDisabled = false;
            m_b.RestColour = rest;
        }
    }
}
