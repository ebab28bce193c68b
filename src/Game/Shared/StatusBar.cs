using System.Globalization;

namespace GlassTide;

/// <summary>The head of a menu screen: level, BP, CP and EP. It follows the player's state by itself; all but the level may be left out.</summary>
public class StatusBar : Component
{
    /// <summary>A gauge of more points than these is not cut into them.</summary>
    const int Countable = 10;

    static readonly Colour Surplus = new(0, 1, 0, 1);

    [Required] public Label lvLabel = null!;
    public Gauge? bpBar, cpBar, epBar;
    public Label? bpLabel, cpLabel, epLabel;

    /// <summary>The maxima.</summary>
    public Label? bpLabel2, cpLabel2, epLabel2;

    public BtnOpe? BPBtnOpe, CPBtnOpe, EPBtnOpe;

    int lv;
    (int Now, int Max) bp, cp, ep;

    /// <summary>Everything has been read once: from then on only changes are shown.</summary>
    bool isCurrent;

    /// <summary>Reads everything again in the next frame: after an operation has brought new player data.</summary>
    public void Reset() => isCurrent = false;

    protected override void OnCreated()
    {
        Write(lvLabel, 1);
        foreach (var label in new[] { bpLabel, bpLabel2, cpLabel, cpLabel2 })
            Write(label, 999);
        foreach (var bar in new[] { bpBar, cpBar, epBar })
            bar?.Jump(0);
    }

    protected override void OnStarted()
    {
        // BP are not bought from here.
        if (BPBtnOpe && BPBtnOpe.Get<TouchArea>() is { } area)
            area.Untouchable = true;
    }

    protected override void OnUpdate()
    {
        if (!isCurrent && !ParamWatcher.IsOK())
            return;
        var state = ParamWatcher.player2;
        if (Follow(ref bp, (state.bp, state.max_bp), bpBar, bpLabel, bpLabel2))
            MarkSurplus(bp.Now > bp.Max, bpLabel, BPBtnOpe);
        if (Follow(ref ep, (state.ep, state.max_ep), epBar, epLabel, epLabel2))
            MarkSurplus(ep.Now > ep.Max, epLabel, EPBtnOpe);
        Follow(ref cp, (state.cp, state.max_cp), cpBar, cpLabel, cpLabel2);
        int level = JsonUtil.GetInt(ParamWatcher.player, "level");
        if (!isCurrent || level != lv)
            Write(lvLabel, lv = level);
        isCurrent = true;
    }

    /// <returns>Whether the counter itself is new; a new maximum alone does not count.</returns>
    bool Follow(ref (int Now, int Max) shown, (int Now, int Max) state, Gauge? bar, Label? now, Label? max)
    {
        if (isCurrent && shown == state)
            return false;
        bool counted = !isCurrent || shown.Now != state.Now;
        shown = state;
        Write(now, state.Now);
        Write(max, state.Max);
        if (bar)
        {
            bar.Value = state.Max > 0 ? (float)state.Now / state.Max : Math.Sign(state.Now);
            if (bar.Owner.GetBelow<Notches>() is { } notches)
                notches.Points = state.Max <= Countable ? state.Max : 1;
        }
        return counted;
    }

    static void MarkSurplus(bool over, Label? label, BtnOpe? button)
    {
        if (button)
            button.SetActive(!over, 0);
        if (label)
            label.Colour = over ? Surplus : Colour.White;
    }

    static void Write(Label? label, int number)
    {
        if (label)
            label.Text = number.ToString(CultureInfo.InvariantCulture);
    }
}
