namespace GlassTide;

/// <summary>The card beside a magic list. Only side 0 has one.</summary>
public sealed class ADVBtlCard : ScriptWidget<ADVBtlCard.ActID>
{
    const int Selected = 3, Risen = 5;

    [Required] public Card card = null!;
    [Required] public TweenCtrl twctrl = null!;

    bool setupOk;

    public enum ActID { None, In, Select, Up }

    protected override bool IsMoving => twctrl.IsExec();

    public void Init()
    {
        twctrl.Init();
        setupOk = false;
    }

    public void SetData(int side, string str, Json dat)
    {
        if (side != 0)
            return;
        setupOk = dat.GetText("card_icon").Length > 0;
        if (setupOk)
            card.Init2(str, 0, 1, 0, Card.NoPoint, Card.ThumbTypeClass.ThumbType.MID);
    }

    public void Action(ActID actid, int side, Action? actfunc)
    {
        if (side != 0 || !setupOk || actid == ActID.None)
        {
            actfunc?.Invoke();
            return;
        }
        Begin(actid, actfunc);
        twctrl.Play(actid switch { ActID.In => TweenGroup.In, ActID.Select => Selected, _ => Risen });
    }
}

/// <summary>A card that comes in with two effects and a telop. The battle does not show it.</summary>
public sealed class ADVBtlCard2 : ScriptWidget<ADVBtlCard2.ActID>
{
    const int Shown = 2;

    [Required] public Card card = null!;
    [Required] public TweenCtrl cpos = null!, fx1 = null!, fx2 = null!, telop = null!;

    TweenCtrl[] tcs = [];

    public enum ActID { None, In, Out }

    protected override bool IsMoving => Array.Exists(tcs, part => part.IsExec());

    public void Init() => Array.ForEach(tcs, part => part.Init());

    public void SetData(string name) => card.Init2(name, 0, 1, 0, Card.NoPoint, Card.ThumbTypeClass.ThumbType.MID);

    public void Action(ActID actid, Action? actfunc)
    {
        Begin(actid, actfunc);
        if (actid != ActID.None)
            Play(actid == ActID.In ? TweenGroup.In : TweenGroup.Out);
    }

    protected override void OnCreated() => tcs = [cpos, fx1, fx2, telop];

    protected override void Settle(ActID act)
    {
        if (act == ActID.In)
            Play(Shown);
        else
            Init();
    }

    void Play(int group) => Array.ForEach(tcs, part => part.Play(group));
}
