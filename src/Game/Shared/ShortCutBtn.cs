namespace GlassTide;

/// <summary>A button of the shortcut menu. Its object's name, "001" to "016", says where it leads.</summary>
public class ShortCutBtn : Component
{
    static readonly Colour Grey = new(.5f, .5f, .5f, 1);

    public Label? label;

    public void SetText(string txt)
    {
        if (label)
            label.Text = txt;
    }

    public void SetActive(bool b)
    {
        if (label)
            label.Colour = b ? Colour.White : Grey;
    }

    protected override void OnCreated()
    {
        var button = Get<Button>()!;
        button.Clicked += () => ShortCutCtrl.OnBtnClick(this);
        button.Pressed += down =>
        {
            if (down)
                ShortCutCtrl.OnBtnPress();
        };
    }
}

/// <summary>A screen's tab at the left edge: pulling it out, holding it or a click opens the shortcut menu.</summary>
public class ShortCutKicker : Component
{
    const float Hold = .5f;

    Button? uib;
    bool pressFl;
    int frame0;
    float tc;

    protected override void OnCreated()
    {
        uib = Get<Button>()!;
        uib.Pressed += down => (pressFl, frame0, tc) = (down, Clock.Frame, 0);
        uib.Clicked += Kick;
        uib.Dragged += _ =>
        {
            if (pressFl && Pointer.Topmost(Pointer.Current!.Point) != uib)
                Kick();
        };
    }

    protected override void OnEnabled() => pressFl = false;

    protected override void OnUpdate()
    {
        if (!pressFl)
            return;
        tc += Clock.Delta;
        // A single long frame after the press does not count as holding.
        if (tc > Hold && Clock.Frame != frame0 + 1)
            Kick();
    }

    void Kick()
    {
        pressFl = false;
        if (ShortCutCtrl.MayOpen())
            ShortCutCtrl.Open(uib);
    }
}
