namespace GlassTide.Engine;

/// <summary>A button that stays on or off: check boxes, switches, tabs. In a group only one is on.</summary>
public class Toggle : Button
{
    bool on;

    /// <summary>Sets the look and, if it has changed, notifies the listeners.</summary>
    public bool On
    {
        get => on;
        set
        {
            if (on == value)
                return;
            on = value;
            if (value)
                FreeOthers();
            Show();
            if (!IsCreated)
                return;
            Binding.Send(Change, value);
            Changed?.Invoke(value);
        }
    }

    /// <summary>Of the toggles below one parent that have the same number, other than 0, one is on; it stays on when tapped.</summary>
    public int Group { get; set; }

    /// <summary>Shown while it is on; the target's own picture while it is off.</summary>
    [Names("sprite")] public string OnPicture { get; set; } = "";

    /// <summary>Active only while it is on, or off.</summary>
    public SceneObject? SeenOn { get; set; }
    public SceneObject? SeenOff { get; set; }

    /// <summary>Messages with the new value; code hooks on to <see cref="Changed"/>.</summary>
    public List<Binding> Change { get; set; } = [];

    public Action<bool>? Changed { get; set; }

    protected override void OnClick()
    {
        On = Group != 0 || !On;
        base.OnClick();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Show();
    }

    internal override string PictureOf(ButtonState state) => on && state != ButtonState.Disabled && OnPicture.Length > 0 ? OnPicture : base.PictureOf(state);

    void FreeOthers()
    {
        if (Group == 0 || Owner?.Parent is not { } parent)
            return;
        for (int i = 0; i < parent.Children.Count; i++)
            if (parent.Children[i].Get<Toggle>() is { } other && other != this && other.Group == Group)
                other.On = false;
    }

    void Show()
    {
        if (SeenOn)
            SeenOn.Active = on;
        if (SeenOff)
            SeenOff.Active = !on;
        StateChanged();
    }
}
