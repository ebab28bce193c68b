namespace GlassTide;

/// <summary>
/// Lets <see cref="BtnHolder"/> lock its object. This one does it through the <see cref="BtnOpe"/> beside it; BtnElem.Kinds.cs has
/// one for everything else that can be locked.
/// </summary>
public class BtnElem : Component
{
    /// <summary>The setting by which a tutorial keeps all lists from scrolling.</summary>
    public const string ListsHeldKey = "SupportSelectScroll";

    /// <summary>The operator's reason that stands for this lock.</summary>
    const int Locked = 1;

    /// <summary>The shade of locked pictures.</summary>
    protected static readonly Colour Grey = new(.5f, .5f, .5f);

    [NotAuthored] public bool isEnable = true;

    public virtual void SetActive(bool fl)
    {
        isEnable = fl;
        Switch(fl);
    }

    /// <summary>What locking means for this kind.</summary>
    protected virtual void Switch(bool fl) => Get<BtnOpe>()?.SetActive(fl, Locked);

    protected override void OnStarted() => BtnHolder.Entry(this);

    protected override void OnDestroyed() => BtnHolder.Remove(this);

    /// <summary>While a tutorial holds the lists still, unlocking does not let them scroll again.</summary>
    protected static bool ListsAreHeld => Settings.GetInt(ListsHeldKey) != 0;

    protected static bool MaySwitchScrolling(bool fl) => !fl || !ListsAreHeld;

    protected void Enable<T>(bool fl) where T : Component
    {
        if (Get<T>() is { } component)
            component.Enabled = fl;
    }
}
