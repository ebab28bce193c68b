using System.Globalization;

namespace GlassTide;

/// <summary>The great buttons of a menu. It decides nothing: it passes their presses on, and lets its screen mark them by name.</summary>
public class MainMenuMain : Component
{
    /// <summary>Buttons that do not lie below it.</summary>
    public List<MainMenuItem> m_items2 = [];

    List<MainMenuItem> m_items = [];

    public SceneObject? EventTarget { get; set; }

    /// <summary>The messages that the target gets, with the button's object; an empty one is not sent.</summary>
    [MessageTo(nameof(EventTarget))] public string EventPressMethodName { get; set; } = "OnPressItem";
    [MessageTo(nameof(EventTarget))] public string EventReleaseMethodName { get; set; } = "OnReleaseItem";

    IEnumerable<MainMenuItem> Items => m_items.Concat(m_items2);

    [Message] public void OnPressItem(SceneObject go) => PassOn(EventPressMethodName, go);
    [Message] public void OnReleaseItem(SceneObject go) => PassOn(EventReleaseMethodName, go);

    public void EnableNewIcon(string name, bool value) => Named(name)?.ShowNew(value);
    public void SetButtonNumber(string name, int number) => Named(name)?.SetItemNumber(number);

    protected override void OnStarted()
    {
        m_items = Owner.GetAllBelow<MainMenuItem>();
        foreach (var item in Items)
            item.ShowNew(false);
    }

    MainMenuItem? Named(string name) => Items.FirstOrDefault(item => item.Owner.Name == name);

    void PassOn(string message, SceneObject go)
    {
        if (EventTarget && message != "")
            EventTarget.SendRequired(message, go);
    }
}

/// <summary>One button of a <see cref="MainMenuMain"/>. It may have a child "count" with a label "number".</summary>
public class MainMenuItem : Component
{
    /// <summary>The mark for something new.</summary>
    public Sprite? m_new;

    public void ShowNew(bool isNew) => m_new?.Enabled = isNew;

    /// <summary>0 hides the count.</summary>
    public void SetItemNumber(int number)
    {
        if (Owner.Child("count") is not { } count)
            return;
        count.Active = number != 0;
        count.Child("number")?.Get<Label>()?.Text = number.ToString(CultureInfo.InvariantCulture);
    }
}
