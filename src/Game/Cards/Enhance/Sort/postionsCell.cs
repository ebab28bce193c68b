namespace GlassTide;

/// <summary>One page of the sort screen. It takes one press.</summary>
public class postionsCell : TouchRelay
{
    [Required] public sortbutton_root[] sortbutton_roots = [];

    int setCount;

    public IEnumerable<sortbutton_root> Used => sortbutton_roots.Take(setCount);

    public int GetRemainCount() => sortbutton_roots.Length - setCount;

    /// <summary>Shows the key on the next free button, if there is one.</summary>
    public void AddButton(string text, string val, bool selected)
    {
        if (GetRemainCount() == 0)
            return;
        var button = sortbutton_roots[setCount++];
        button.isEnabled = true;
        button.isSelected = selected;
        button.m_text.Text = text;
        button.m_value = val;
        button.EventTerget = Owner;
    }

    public void UnselectedAll()
    {
        foreach (var button in Used)
            button.isSelected = false;
    }

    public override void OnPressItem(SceneObject go)
    {
        if (!EventEnable)
            return;
        foreach (var button in Used)
            button.isSelected = button.Owner == go;
        base.OnPressItem(go);
        EventEnable = false;
    }

    protected override SceneObject Subject(SceneObject touched) => touched;
}

/// <summary>The button of one key, on the sort screen and in the filter.</summary>
public class sortbutton_root : TouchRelay
{
    protected const float DisabledAlpha = .5f;

    static readonly Colour Grey = new(.6f, .63f, .76f);

    /// <summary>Its two faces.</summary>
    [Required] public SceneObject m_normal = null!, m_selected = null!;

    [Required] public Label m_text = null!;

    /// <summary>The key.</summary>
    [NotAuthored] public string m_value = "";

    /// <summary>Whether it is seen at all.</summary>
    [NotAuthored]
    public bool isEnabled
    {
        get => Owner.Active;
        set => Owner.Active = value;
    }

    [NotAuthored]
    public virtual bool isSelected
    {
        get => m_selected.Active;
        set
        {
            m_selected.Active = value;
            m_normal.Active = !value;
        }
    }

    /// <summary>Greys it out. It still drags the list.</summary>
    public virtual void SetDisable()
    {
        EventEnable = false;
        isSelected = false;
        m_normal.Get<Sprite>()!.Colour = Grey;
        m_text.Alpha = DisabledAlpha;
        Get<Button>()!.PressedScale = 1;
    }
}
