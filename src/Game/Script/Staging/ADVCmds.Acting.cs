using System.Globalization;

namespace GlassTide;

// What people on the stage look like: poses, faces, props, fades and tints; and the shade over all of them.
public partial class ADVCmds
{
    /// <summary>The tints by name, as <see cref="CharaColor"/> takes them: for screens that stage somebody anew.</summary>
    public static readonly Dictionary<string, string> dicChangeColor = [];

    /// <summary>Colours a widget that fills the screen.</summary>
    public TweenColour? twShadeScreen;

    /// <summary>How long figures and 2D panels fade.</summary>
    static float FadeTime => Args.Seconds() ?? 1;

    public virtual bool CmdFunc_CharAnime() => CmdFunc_CharAnimeCore(jsonCmd) || Refuse();

    public virtual bool CmdFunc_IM_CharAnime() => CmdFunc_CharAnimeCore(jsonCmdIm) || Refuse();

    /// <summary>False if the command has to be refused.</summary>
    public virtual bool CmdFunc_CharAnimeCore(Json cmd)
    {
        var args = new CmdArgs(cmd);
        if (Wake(Actor(TargetOf(args))) is not { } model)
            return false;
        if (args.Name("param") is { } param)
        {
            if (args.Int("value") is not { } value)
                return false;
            if (param == "pose")
                model.GetBelow<CharMotionCtrl_c>()?.SetPose(value);
            else
                model.Get<Animator>()?.Set(param, value);
        }
        if (args.Name("face") is { } face)
            model.Send("Facial", face);
        if (args.Int("faceShape") is { } shape)
            model.Send("FacialShape", shape);
        if (args.Text("faceCol") is { } colour)
            model.Send("SetFCAnime", colour);
        foreach (string clip in args.Texts("extraAnime").Where(clip => clip.Length > 0))
            model.Send("PlayExtraAnime", clip);
        return true;
    }

    public virtual bool CmdFunc_SetCAD()
    {
        if (Wake(Staged(TargetOf(Args))) is not { } model)
            return Refuse();
        model.Get<CADSetlist>()?.Set(Args.Text("cadset") ?? "");
        return true;
    }

    void RegisterActing()
    {
        Keyword("c_anime", CmdFunc_CharAnime);
        Immediate("imCAnime", CmdFunc_IM_CharAnime);
        Keyword("setCAD", CmdFunc_SetCAD);
        Keyword("fadeinChara", () => FadeCore(b_in: true));
        Keyword("fadeoutChara", () => FadeCore(b_in: false));
        Keyword("fadeCharaWait", CmdFunc_FadeCharaWait);
        Keyword("sendCharCmd", CmdFunc_SendCharCmd);
        Keyword("changeColor", CmdFunc_ChangeColor);
        Keyword("shade", CmdFunc_Shade);
        Keyword("waitShade", CmdFunc_WaitShade);
    }

    /// <summary>The model of somebody in the cast, or of the one in the guide window.</summary>
    static SceneObject? Actor(string? name) =>
        name != CModelHolder.WindowName ? Staged(name) : GuideWin.s_inst && GuideWin.s_inst.winChar.winChar is { IsDestroyed: false } guide ? guide : null;

    static bool FadeCore(bool b_in)
    {
        string? name = TargetOf(Args);
        if (Wake(Actor(name)) is not { } model || (name == CModelHolder.WindowName ? WindowMover(model) : ADVMovePos2.Of(model)) is not { } mover)
            return Refuse();
        mover.Fade(b_in, FadeTime);
        return AfterFade(mover);
    }

    static bool AfterFade(ADVMovePos2 mover) => !IsAwaited || WaitWhile(mover, mover.IsFade);

    /// <summary>The guide's place in her window becomes her mover; who stands there may have changed since the last fade.</summary>
    static ADVMovePos2 WindowMover(SceneObject guide)
    {
        var mover = ADVMovePos2.Of(guide) ?? guide.Parent!.Add<ADVMovePos2>();
        mover.SetChara(guide);
        return mover;
    }

    static bool CmdFunc_FadeCharaWait() => WaitUntil(() => !castDic.Values.Any(member => ADVMovePos2.Of(member.go)?.IsFade() ?? false));

    /// <summary>Reaches only methods that are marked as messages.</summary>
    static bool CmdFunc_SendCharCmd()
    {
        if (Args.Text("cmd") is not { } message || Actor(TargetOf(Args)) is not { } model)
            return Refuse();
        model.Send(message, Args.Text("param") ?? "");
        return true;
    }

    static bool CmdFunc_ChangeColor()
    {
        if (TargetOf(Args) is not { } name || Actor(name) is not { } model)
            return Refuse();
        var parts = Args.Floats("col")?.Take(3).Select(part => ((int)part).ToString(CultureInfo.InvariantCulture));
        Tint(name, model, parts == null ? CharaColor.Untinted : string.Join(' ', parts));
        return true;
    }

    /// <summary>Without a tint the model gets its own colours, and nothing is kept.</summary>
    static void Tint(string name, SceneObject model, string? tint)
    {
        if (model.Get<CharaColor>() is not { } colours)
            return;
        if (string.IsNullOrEmpty(tint))
            dicChangeColor.Remove(name);
        else
            dicChangeColor[name] = tint;
        colours.CharaColor_Set(dicChangeColor.GetValueOrDefault(name, CharaColor.Untinted));
    }

    bool CmdFunc_Shade()
    {
        if (!twShadeScreen)
            return true;
        if (Args.Floats("color") is not [var red, var green, var blue, var alpha])
            return Refuse();
        var goal = new Colour(red / 255, green / 255, blue / 255, alpha / 255);
        var shown = twShadeScreen.Get<Widget>()?.Colour ?? Colour.Clear;
        // A shade that was invisible takes its colour at once, and only fades in.
        twShadeScreen.From = shown.A != 0 ? shown : goal.WithAlpha(0);
        twShadeScreen.To = goal;
        twShadeScreen.Duration = Duration;
        twShadeScreen.Play();
        return !(Args.Flag("wait") ?? true) || CmdFunc_WaitShade();
    }

    bool CmdFunc_WaitShade()
    {
        return IsOver() || WaitUntil(IsOver);

        bool IsOver() => twShadeScreen is not { IsRunning: true };
    }
}
