namespace GlassTide;

// What a page does to the screen as a whole: it moves windows, fades, and locks buttons.
public partial class ADVCmds
{
    const int Shown = 1, Hidden = 2;

    /// <summary>The cover of the scene: group 1 fades in, group 2 out.</summary>
    public TweenCtrl? fadeCtrl;

    /// <summary>What that cover shows, for controllers that change its colour.</summary>
    public Sprite? wipe;

    static float Duration => Args.Seconds() ?? .5f;

    public bool CmdFunc_FadeIn() => Fade(Shown);

    public bool CmdFunc_FadeOut() => Fade(Hidden);

    public static bool CmdFunc_FadeInTop() => Wipe(loader => loader.FadeIn(Duration));

    public static bool CmdFunc_FadeOutTop() => Wipe(loader => loader.FadeOut(Duration));

    /// <summary>Takes the loading screen away and goes on with a fade. One that has just appeared has its moment first.</summary>
    protected static bool AfterLoading(CmdFunc fade)
    {
        bool hasEnded = !LoadingTC.s_inst;
        if (LoadingTC.s_inst)
            LoadingTC.s_inst.EndTC(() => hasEnded = true);
        ADVCore.waitFunc = () =>
        {
            if (!hasEnded)
                return true;
            SceneLoader.s_inst!.LoadingGUIOff(true);
            // Its wait takes the place of this one.
            return !fade();
        };
        return false;
    }

    void RegisterScreen()
    {
        Keyword("fadein", CmdFunc_FadeIn);
        Keyword("fadeout", CmdFunc_FadeOut);
        Keyword("fadeinTop", CmdFunc_FadeInTop);
        Keyword("fadeoutTop", CmdFunc_FadeOutTop);
        Keyword("setBtnCtrl", CmdFunc_SetBtnActive);
    }

    static bool CmdFunc_SetBtnActive()
    {
        if (Args.Text("name") is not { } name || BtnHolder.Get(name) is not { } buttons)
            return Refuse();
        foreach (var button in buttons)
            button.SetActive(Args.Flag("on") ?? true);
        return true;
    }

    static bool PlayWindow(int group, params TweenCtrl?[] parts)
    {
        var moving = Move(group, Duration, parts);
        return Duration <= 0 || moving.Count == 0 || WaitUntil(() => !moving.Exists(IsMoving));
    }

    /// <summary>Returns the parts that move.</summary>
    static List<TweenCtrl> Move(int group, float seconds, params TweenCtrl?[] parts)
    {
        // A window that is not there would flash up: its way out begins in full view.
        var present = parts.Where(part => part && (group == Shown || part!.curGN == Shown)).Select(part => part!).ToList();
        foreach (var part in present)
            part.Play(group, MathF.Max(seconds, 0));
        return present;
    }

    /// <summary>One that is switched off never gets to its end.</summary>
    protected static bool IsMoving(TweenCtrl part) => part.IsRunning && part.IsExec();

    bool Fade(int group)
    {
        if (!fadeCtrl)
            return true;
        finishFl = false;
        fadeCtrl.Play(group, MathF.Max(Duration, 0));
        return WaitUntil(() => finishFl || !IsMoving(fadeCtrl));
    }

    static bool Wipe(Action<SceneLoader> start)
    {
        var loader = SceneLoader.s_inst;
        if (!loader)
            return true;
        start(loader);
        return WaitUntil(() => !loader.IsFadeExec());
    }
}
