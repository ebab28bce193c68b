namespace GlassTide;

/// <summary>
/// Lets several parts of a screen switch one button off, each for a reason of its own: it works while no reason holds and looks
/// normal while none for grey holds. After a click it is off until it is released: a second tap sends no second request.
/// </summary>
public class BtnOpe : Component
{
    /// <summary>The reason that a click sets.</summary>
    const int Clicked = 31;

    /// <summary>Whether a click switches it off.</summary>
    public bool autoDisable = true;

    /// <summary>Operators of other buttons that a click switches off, too.</summary>
    public BtnOpe[] relations = [];

    /// <summary>The reasons that hold, a bit each.</summary>
    [NotAuthored] public int disablefl, disableColorfl;

    /// <summary>The reasons as they were at its last frame update: a click's sound asks what the player saw.</summary>
    [NotAuthored] public int disablefl_d;

    public bool IsActive() => disablefl == 0;
    public bool IsActive_d() => disablefl_d == 0;

    /// <summary>Takes a reason away, or adds it. When the last one goes, the button looks as it works again.</summary>
    public void SetActive(bool fl, int no)
    {
        int before = disablefl;
        disablefl = fl ? before & ~(1 << no) : before | 1 << no;
        if (fl && before != 0 && disablefl == 0)
        {
            _SetActive(true);
            if (disableColorfl == 0)
                _SetActiveColor(true);
        }
        else if (!fl && before == 0)
            _SetActive(false);
    }

    /// <summary>The same for its looks alone.</summary>
    public void SetActiveColor(bool fl, int no)
    {
        int before = disableColorfl;
        disableColorfl = fl ? before & ~(1 << no) : before | 1 << no;
        if (before == 0 != (disableColorfl == 0))
            _SetActiveColor(fl);
    }

    /// <summary>Makes it work again after a click, and with it those that went off with it.</summary>
    public void ReleaseAutoDisable()
    {
        if (!autoDisable)
            return;
        Release();
        foreach (var other in relations)
            if (other)
                other.Release();
    }

    protected virtual void _SetActive(bool fl)
    {
        if (Get<TouchArea>() is { } area)
            area.Untouchable = !fl;
    }

    protected virtual void _SetActiveColor(bool fl)
    {
        if (Get<Button>() is { } button)
            button.LooksDisabled = !fl;
    }

    protected override void OnEnabled()
    {
        // One that was hidden after its click works again when it is shown.
        if (autoDisable)
            Release();
    }

    protected override void OnStarted()
    {
        // Before the handlers: one that refuses the click may release the button at once.
        if (Get<TouchArea>() is { } area)
            area.Clicking += HearClick;
    }

    protected override void OnUpdate() => disablefl_d = disablefl;

    void HearClick()
    {
        if (!autoDisable || Get<Button>() is { Enabled: false })
            return;
        SwitchOff();
        foreach (var other in relations)
            if (other)
                other.SwitchOff();
    }

    void SwitchOff()
    {
        SetActive(false, Clicked);
        SetActiveColor(false, Clicked);
    }

    void Release()
    {
        SetActive(true, Clicked);
        SetActiveColor(true, Clicked);
    }
}

/// <summary>For the buttons of a status bar: switched off they look as ever.</summary>
public class BtnOpe_Status : BtnOpe
{
    protected override void _SetActive(bool fl)
    {
        if (Get<Button>() is { } button)
        {
            button.KeepsLooks = true;
            button.Enabled = fl;
        }
    }

    protected override void _SetActiveColor(bool fl) { }
}
