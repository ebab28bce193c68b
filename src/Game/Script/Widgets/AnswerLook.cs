namespace GlassTide;

/// <summary>While an answer's button is gold, its plain letters are dark. Those that the page has coloured keep their outline instead.</summary>
public class AnswerLook : Component
{
    [Required] public Button Button = null!;

    /// <summary>The area that the answer is laid out in: it keeps the look of plain letters at rest.</summary>
    [Required] public Label Text = null!;

    [Required] public Widget Mote = null!;
    public Colour LitText, LitMote;

    Colour restingMote;
    bool isLit;

    protected override void OnCreated() => restingMote = Mote.Colour;

    protected override void OnLateUpdate()
    {
        if (isLit == (Button.State is ButtonState.Hover or ButtonState.Pressed))
            return;
        isLit = !isLit;
        var (from, to) = isLit ? (Text.Colour, LitText) : (LitText, Text.Colour);
        foreach (var run in Owner.GetAllBelow<Label>())
            if (run != Text && run.Colour == from)
            {
                run.Colour = to;
                run.Outline = isLit ? 0 : Text.Outline;
            }
        Mote.Colour = isLit ? LitMote : restingMote;
    }
}
