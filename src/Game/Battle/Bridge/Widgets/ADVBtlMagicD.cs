namespace GlassTide;

/// <summary>A list of up to three magics for each side, with their rates, of which one can be picked. The battle does not show it.</summary>
public sealed class ADVBtlMagicD : ScriptWidget<ADVBtlMagicD.ActID>
{
    const int SlotsPerSide = 3;

    /// <summary>Groups of a slot: it leaves, rises after it was picked, or comes in alone.</summary>
    const int Leave = 4, Rise = 5, InAlone = 6;

    /// <summary>Group of a slot's selection.</summary>
    const int Highlight = 2;

    /// <summary>Seconds for which a picked magic, or one that came alone, stays.</summary>
    const float HoldTime = 1;

    /// <summary>Six of each: side 0 has the first three.</summary>
    [Required] public Label[] labMagic = [], labPerc = [];
    [Required] public TweenCtrl[] twctrl = [], twctrl_sel = [];
    public Sprite[] sprAttr = [];

    [Required] public ADVBtlCard card = null!;

    MarkupLine[] names = [];
    bool[] disp_on = [];
    Phase ph = Phase.Closing;
    float tc;
    int actSide;

    public enum ActID { None, In, Select, Out, InS }

    enum Phase { Opening, Holding, Closing }

    protected override bool IsMoving => ph != Phase.Closing || twctrl.Any(slot => slot.IsExec());

    IEnumerable<int> ShownSlots => Enumerable.Range(0, disp_on.Length).Where(slot => disp_on[slot]);

    public static string GetMagicID(Json jo, int idx) => jo.GetArray("magics")?.Items.ElementAtOrDefault(idx)?.GetText("magic") ?? "";

    public void Init()
    {
        for (int slot = 0; slot < names.Length; slot++)
        {
            twctrl[slot].Init();
            twctrl_sel[slot].Init();
            names[slot].Clear();
            disp_on[slot] = false;
        }
    }

    /// <param name="dat">Has "magics", each with "magic" and "act_rate"; and "card_icon" if the card shall be shown.</param>
    public void SetData(int side, string pname, Json dat)
    {
        for (int i = 0; i < SlotsPerSide; i++)
        {
            int slot = side * SlotsPerSide + i;
            var magic = ParamWatcher.mst_magic_array[GetMagicID(dat, i)];
            disp_on[slot] = magic != null;
            if (magic == null)
                continue;
            names[slot].Show(magic.name);
            labPerc[slot].Text = LevelGauge.Whole(JsonUtil.GetInt(dat["magics"]![i], "act_rate"));
        }
        card.SetData(side, pname, dat);
    }

    public void Action(ActID actid, int side, Action? actfunc)
    {
        Begin(actid, actfunc);
        actSide = side;
        ph = actid == ActID.InS ? Phase.Opening : Phase.Closing;
        switch (actid)
        {
            case ActID.In:
                PlayShown(SlotsOf(side), TweenGroup.In);
                card.Action(ADVBtlCard.ActID.In, side, null);
                break;
            case ActID.InS:
                twctrl[side * SlotsPerSide].Play(InAlone);
                twctrl_sel[side * SlotsPerSide].Play(Highlight);
                break;
            case ActID.Out:
                PlayShown(SlotsOf(side), Leave);
                break;
        }
    }

    /// <summary>Highlights that magic and sends the others away; a second after its highlight has ended it rises.</summary>
    public void Select(int side, Json jo, string magic, Action? actfunc)
    {
        Begin(ActID.Select, actfunc);
        actSide = side;
        ph = Phase.Opening;
        foreach (int slot in SlotsOf(side).ToList())
        {
            disp_on[slot] = GetMagicID(jo, slot % SlotsPerSide) == magic;
            if (disp_on[slot])
                twctrl_sel[slot].Play(Highlight);
            else
                twctrl[slot].Play(Leave);
        }
        card.Action(ADVBtlCard.ActID.Select, side, null);
    }

    protected override void OnCreated()
    {
        names = [.. labMagic.Select(label => new MarkupLine(label))];
        disp_on = new bool[names.Length];
        foreach (var rate in labPerc)
            rate.Text = "";
    }

    protected override void OnUpdate()
    {
        if (ph == Phase.Opening && HasOpened())
        {
            ph = Phase.Holding;
            tc = 0;
        }
        else if (ph == Phase.Holding)
            Hold();
        base.OnUpdate();
    }

    protected override void Settle(ActID act)
    {
        if (act is ActID.Out or ActID.InS)
            Init();
    }

    /// <summary>With no slot shown there is nothing to wait for.</summary>
    bool HasOpened() => !ShownSlots.Any()
        || ShownSlots.Any(slot => curAct == ActID.Select ? twctrl_sel[slot].curGN != Highlight : !twctrl[slot].IsExec());

    void Hold()
    {
        tc += Clock.Delta;
        if (tc < HoldTime)
            return;
        ph = Phase.Closing;
        PlayShown(ShownSlots, curAct == ActID.Select ? Rise : Leave);
        if (curAct == ActID.Select)
            card.Action(ADVBtlCard.ActID.Up, actSide, null);
    }

    IEnumerable<int> SlotsOf(int side) => ShownSlots.Where(slot => slot / SlotsPerSide == side);

    void PlayShown(IEnumerable<int> slots, int group)
    {
        foreach (int slot in slots)
            twctrl[slot].Play(group);
    }
}
