using System.Numerics;

namespace GlassTide;

// The experience panels after a battle. Every controller knows their keywords; on a screen without the panels they end at once.
public partial class ADVCmds
{
    /// <summary>Seconds of a count-up, unless the page says otherwise.</summary>
    const float ExpCountTime = 1.5f;

    public ADVBtlExpResultMan? expResultMan;

    static Vector3 ExpAnchor => new(Args.Float("x") ?? 0, Args.Float("y") ?? 0, 0);

    void RegisterResults()
    {
        Keyword("dispExp", () => WithExpPanel(CmdFunc_DispExp));
        Keyword("setExpPos", () => WithExpPanel((panels, n) => panels.SetExpPos(n, ExpAnchor)));
        Keyword("setLevelUpPos", () => WithExpPanel((panels, n) => panels.SetLevelUpPos(n, ExpAnchor)));
        Keyword("setExpValues", () => WithExpPanel(CmdFunc_SetExpValues));
        Keyword("dispMVP", () => WithExpPanel((panels, n) => panels.DispMVP(n, Args.Flag("on") ?? true)));
        Keyword("startExpUp", () => WithExpPanel((panels, n) => panels.StartCounter(n, Args.Seconds() ?? ExpCountTime)));
        Keyword("waitExp", () => expResultMan is not { } panels || WaitUntil(() => !panels.IsExec()));
    }

    /// <summary>Runs a handler for the panel that "idx" names, or refuses the command.</summary>
    bool WithExpPanel(Action<ADVBtlExpResultMan, int> handle)
    {
        if (!expResultMan)
            return true;
        if (Args.Int("idx") is not { } n || n < 0 || n >= expResultMan.exps.Length)
            return Refuse();
        handle(expResultMan, n);
        return true;
    }

    void CmdFunc_DispExp(ADVBtlExpResultMan panels, int n)
    {
        bool on = Args.Flag("on") ?? true;
        nextBtn?.bDisp = !on;
        panels.DispExp(n, on);
    }

    static void CmdFunc_SetExpValues(ADVBtlExpResultMan panels, int n)
    {
        if (Args.Int("current") is { } current && Args.Int("reward") is { } reward)
            panels.SetExpValues(n, Args.Text("name"), current, reward);
        else
            Refuse();
    }
}
