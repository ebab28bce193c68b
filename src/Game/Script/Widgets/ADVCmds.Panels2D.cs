using System.Numerics;

namespace GlassTide;

// Flat pictures that stand on the stage like figures, each under a mover. One is hidden from its load until a command is about it.
public partial class ADVCmds
{
    /// <summary>How far apart two panels stand while one fades into the other.</summary>
    const float CrossFadeGap = .01f;

    static readonly Colour Unseen = Colour.White.WithAlpha(0), OutOfFocus = new(.5f, .5f, .5f);

    /// <summary>The panels' roots, by the names of their pictures, in the order of their loads.</summary>
    public static readonly OrderedDictionary<string, SceneObject> dic2DP = [];

    static IEnumerable<ADVMovePos2> PanelMovers => dic2DP.Values.Select(ADVMovePos2.Of).OfType<ADVMovePos2>();

    public static bool CmdFunc_Del2DPAll()
    {
        foreach (var mover in PanelMovers)
            mover.Owner.Destroy();
        dic2DP.Clear();
        return true;
    }

    void RegisterPanels2D()
    {
        Keyword("load2DP", CmdFunc_Load2DP);
        Keyword("del2DP", CmdFunc_Del2DP);
        Keyword("del2DPAll", CmdFunc_Del2DPAll);
        Keyword("setPos2DP", CmdFunc_SetPos2DP);
        Keyword("movePos2DP", CmdFunc_MovePos2DP);
        Keyword("fadein2DP", () => Fade2DP(Colour.White));
        Keyword("fadeout2DP", () => Fade2DP(Unseen));
        Keyword("forcus2DP", CmdFunc_Forcus2DP);
        Keyword("crossFade2DP", CmdFunc_CrossFade2DP);
        Keyword("wait2DP", CmdFunc_Fade2DPWait);
    }

    static void ForgetPanels2D() => dic2DP.Clear();

    bool CmdFunc_Load2DP()
    {
        var args = Args;
        if (args.Text("name") is not { } name || !tex2DPanel)
            return Refuse();
        return PanelMover(name) || WaitFor(Download<Texture>(name, picture =>
        {
            // A cancelled command's download still arrives.
            if (!PanelMover(name))
                MakePanel(name, picture, args);
            picture?.Release();
        }));
    }

    static void MakePanel(string name, Texture? picture, CmdArgs args)
    {
        var root = dic2DP[name] = tex2DPanel!.Copy();
        BUtil.MoveToLayer(root, CModelHolder.StoryLayer);
        var made = root.Get<ADV2DPanel>()!;
        made.SetTex(picture);
        if (args.Floats("size") is [var width, var height, ..])
            made.SetSize(new Vector3(width, height, 0));
        else
            made.SetSize();
        if (args.Floats("sc") is [var x, var y, ..])
            root.LocalScale = new Vector3(x, y, 0);
        ADVMovePos2.Carry(root, name, null);
        root.Active = false;
    }

    /// <summary>The picture's memory is free when the panel is gone.</summary>
    static bool CmdFunc_Del2DP()
    {
        if (Args.Text("name") is not { } name)
            return Refuse();
        if (!dic2DP.Remove(name, out var root) || ADVMovePos2.Of(root) is not { } mover)
            return true;
        mover.Owner.Destroy();
        return WaitUntil(() => !mover);
    }

    static bool CmdFunc_SetPos2DP()
    {
        if (Marker(PlaceOf(Args)) is not { } marker || ShowPanel(Args.Name("name")) is not { } mover)
            return Refuse();
        mover.Place(marker);
        return true;
    }

    static bool CmdFunc_MovePos2DP()
    {
        if (PlaceOf(Args) is not { } place || Args.Int("frame") is not { } frame || ShowPanel(Args.Text("name")) is not { } mover)
            return Refuse();
        mover.Set(place, frame);
        return WaitWhile(mover, mover.IsMoving);
    }

    static bool Fade2DP(Colour goal)
    {
        if (PanelMover(Args.Name("name")) is not { } mover)
            return Refuse();
        mover.Fade2(goal, FadeTime);
        return AfterFade(mover);
    }

    /// <summary>Greys all but the named one; without a name none. What has faded out stays so.</summary>
    static bool CmdFunc_Forcus2DP()
    {
        string? name = Args.Name("name");
        var focus = ShowPanel(name);
        foreach (var mover in PanelMovers.Where(mover => !mover.IsAlpha0()))
            mover.Fade2(name == null || mover == focus ? Colour.White : OutOfFocus, FadeTime);
        return PanelMovers.LastOrDefault() is not { } last || AfterFade(last);
    }

    /// <summary>The new one comes up from just behind the old one, which gives way towards the viewer.</summary>
    static bool CmdFunc_CrossFade2DP()
    {
        if (Args.Name("old") is not { } oldName || PanelMover(oldName) is not { } going || PanelMover(Args.Name("new")) is not { } coming)
            return Refuse();
        int frames = Args.Int("frame") ?? (int)CmdArgs.FramesPerSecond;
        float seconds = frames / CmdArgs.FramesPerSecond;
        Vector3 place = going.Owner.Position, back = dic2DP[oldName].Forward * CrossFadeGap;
        coming.Place(Marker(At(place + back))!);
        going.Set(At(place - back), frames);
        going.Fade2(Unseen, seconds);
        coming.Set(At(place), frames);
        coming.Fade2(Unseen, Colour.White, seconds);
        return AfterFade(coming);

        static string At(Vector3 point) => MakePos(point, Quaternion.Identity, Vector3.One);
    }

    static bool CmdFunc_Fade2DPWait()
    {
        if (Args.Name("name") is not { } name)
            return WaitUntil(() => !PanelMovers.Any(IsBusy));
        return ShowPanel(name) is { } mover ? WaitWhile(mover, () => IsBusy(mover)) : Refuse();

        static bool IsBusy(ADVMovePos2 mover) => mover.IsFade() || mover.IsMoving();
    }

    /// <summary>Null also for a panel that has gone with what it stood on.</summary>
    static ADVMovePos2? PanelMover(string? name) => name == null ? null : ADVMovePos2.Of(dic2DP.GetValueOrDefault(name));

    static ADVMovePos2? ShowPanel(string? name)
    {
        var mover = PanelMover(name);
        if (mover)
            dic2DP[name!].Active = true;
        return mover;
    }
}
