namespace GlassTide;

/// <summary>The button of a special, in one of three looks. The battle does not show it: specials are fired by a flick.</summary>
public sealed class ADVBtlSMBtn : ScriptWidget<ADVBtlSMBtn.ActID>
{
    const int Hide = 2;

    [Required] public TweenCtrl twctrl = null!;

    /// <summary>By <see cref="TypeID"/>. The gray button never works.</summary>
    [Required] public Sprite[] sprBtn = [];
    [Required] public Button[] btn = [];

    [NotAuthored] public Action? clickFunc;

    TypeID idx;

    public enum ActID { None, In, Out }

    public enum TypeID { Gray, Normal, Special }

    protected override bool IsMoving => twctrl.IsExec();

    public void Init()
    {
        twctrl.Init();
        Begin(ActID.None, null);
        foreach (var sprite in sprBtn)
            sprite.Enabled = false;
        btn[(int)TypeID.Normal].Enabled = false;
        btn[(int)TypeID.Special].Enabled = false;
        idx = TypeID.Gray;
    }

    public void SetData(TypeID type)
    {
        if (Enum.IsDefined(type))
            idx = type;
        sprBtn[(int)idx].Enabled = true;
    }

    public void Off() => Switch(false);

    public void Action(ActID actid, Action? actfunc)
    {
        Begin(actid, actfunc);
        if (actid != ActID.None)
            twctrl.Play(actid == ActID.In ? TweenGroup.In : Hide);
    }

    [Message]
    public void ClickSPBtn()
    {
        if (!btn[(int)idx].Enabled)
            return;
        btn[(int)idx].Enabled = false;
        clickFunc?.Invoke();
    }

    protected override void Settle(ActID act)
    {
        if (act == ActID.In)
            Switch(true);
    }

    void Switch(bool on)
    {
        if (idx != TypeID.Gray)
            btn[(int)idx].Enabled = on;
    }
}

/// <summary>The name of a special with the icon of its kind, for side 0 only. The battle does not show it.</summary>
public sealed class ADVBtlSMLabel : ScriptWidget<ADVBtlSMLabel.ActID>
{
    const int Shown = 2, Risen = 4;

    [Required] public Label labName = null!;
    [Required] public Sprite sprAttr = null!;
    [Required] public TweenCtrl twctrl = null!;

    MarkupLine name = null!;

    /// <summary>InDNM moves nothing and ends with the next frame.</summary>
    public enum ActID { None, In, InDNM, Up, Out }

    protected override bool IsMoving => twctrl.IsExec();

    public void Init()
    {
        twctrl.Init();
        name.Clear();
    }

    public void SetData(int side, Json dat)
    {
        if (side != 0)
            return;
        name.Show(dat.GetText("name"));
        sprAttr.Picture = dat.GetText("element1") switch { "物理" => "physical", "熱量" => "heat", "精神" => "mental", _ => sprAttr.Picture };
    }

    public void Action(ActID actid, int side, Action? actfunc)
    {
        if (side != 0)
        {
            actfunc?.Invoke();
            return;
        }
        Begin(actid, actfunc);
        if (actid is ActID.In or ActID.Up or ActID.Out)
            twctrl.Play(actid switch { ActID.In => TweenGroup.In, ActID.Up => Risen, _ => TweenGroup.Out });
    }

    protected override void OnCreated() => name = new MarkupLine(labName);

    protected override void Settle(ActID act)
    {
        if (act == ActID.In)
            twctrl.Play(Shown);
    }
}
