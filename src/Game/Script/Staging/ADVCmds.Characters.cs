using System.Collections;
using System.Globalization;

namespace GlassTide;

// The people on the stage: how they come, where they stand and go. Their models are borrowed from the model holder.
public partial class ADVCmds
{
    /// <summary>By the names that the page has given them.</summary>
    public static readonly Dictionary<string, CModelHolder.CharModelInfo> castDic = [];

    /// <summary>Puts a loaded model into the cast, under a mover of its own on that marker.</summary>
    public static ADVMovePos2 AddChar(string name, CModelHolder.CharModelInfo info, SceneObject? marker)
    {
        DelChar(name);
        castDic[name] = info;
        return ADVMovePos2.Carry(info.go!, name, marker);
    }

    /// <summary>A coroutine that borrows a model and adds it, if there is one. When the task is stopped, the model goes back as it comes.</summary>
    public static IEnumerator LoadChar(string name, CModelHolder.CharModelInfo info, SceneObject? marker)
    {
        var holder = CModelHolder.s_inst!;
        var load = holder.CmdEntry(CModelHolder.Cmd.Load, info);
        bool hasCome = false;
        try
        {
            yield return load;
            hasCome = true;
        }
        finally
        {
            if (!hasCome && holder)
                holder.CmdEntry(CModelHolder.Cmd.Dest, info);
        }
        if (info.go)
            AddChar(name, info, marker);
    }

    public static void DelCharAll()
    {
        foreach (string name in castDic.Keys.ToArray())
            DelChar(name);
    }

    public static void DelChar(string name)
    {
        var holder = CModelHolder.s_inst;
        if (!castDic.Remove(name, out var info) || info.alias || info.isSuperseded || !info.go || !holder)
            return;
        // Found before the model is hidden, because that moves it into the holder's pool.
        var mover = ADVMovePos2.Of(info.go);
        holder.SetActive(info.go, false);
        mover?.Owner.Destroy();
        holder.CmdEntry(CModelHolder.Cmd.Dest, info);
    }

    public static bool CmdFunc_SetPos()
    {
        if (Marker(PlaceOf(Args)) is not { } marker || MoverOf(TargetOf(Args)) is not { } mover)
            return Refuse();
        mover.Place(marker, Args.Int("ignore") ?? 0);
        return true;
    }

    void RegisterCharacters()
    {
        Keyword("char", CmdFunc_Char);
        Keyword("delchar", CmdFunc_DelChar);
        Keyword("deleteAllChara", CmdFunc_DelCharAll);
        Keyword("setpos", CmdFunc_SetPos);
        Keyword("movepos", CmdFunc_MovePos);
        Keyword("lookAt", CmdFunc_LookAt);
        Immediate("imLookAt", CmdFunc_IM_LookAt);
        Keyword("changeWinChar", CmdFunc_ChangeWinChar);
        Keyword("setWinCharPos", CmdFunc_SetWinCharPos);
        RegisterActing();
    }

    /// <summary>The stage outlives the screen: nobody may be left standing on it.</summary>
    void TearDownCharacters()
    {
        DelCharAll();
        dicChangeColor.Clear();
    }

    static void ForgetCharacters()
    {
        castDic.Clear();
        dicChangeColor.Clear();
    }

    static bool CmdFunc_Char()
    {
        if (Args.Text("name") is not { } name || !ParamWatcher.CheckCID(name) || Marker(PlaceOf(Args)) is not { } marker)
            return Refuse();
        var (info, tint) = Costume(name);
        if (Staged(name) && castDic[name].model == info.model)
            return CmdFunc_SetPos();
        DelChar(name);
        var holder = CModelHolder.s_inst!;
        var load = holder.CmdEntry(CModelHolder.Cmd.Load, info);
        return WaitUntil(() => load.fin, then: Enter, cancelled: () => holder.CmdEntry(CModelHolder.Cmd.Dest, info));

        void Enter()
        {
            if (!info.go)
            {
                Refuse();
                return;
            }
            AddChar(name, info, marker);
            Tint(name, info.go, tint);
        }
    }

    /// <summary>What to ask the holder for, and the tint that goes with it.</summary>
    static (CModelHolder.CharModelInfo Request, string? Tint) Costume(string cid)
    {
        string? model, talkAnim, blendShape, tint;
        if (Args.Text("cosType") is { } cosType)
            ParamWatcher.GetCosModelName(cid, cosType, out model, out _, out talkAnim, out blendShape, out tint);
        else if (Args.Flag("cospre") ?? false)
            ParamWatcher.GetModelName(cid, out model, out _, out talkAnim, out blendShape, out tint);
        else
            ParamWatcher.GetDefaultModelName(cid, out model, out _, out talkAnim, out blendShape, out tint);
        return (new()
        {
            model = Args.Text("model_id") ?? model,
            talkAnim = Args.Text("anime_talk_ctrl") ?? talkAnim,
            blendShape = Args.Text("anime_shape_ctrl") ?? blendShape,
        }, tint);
    }

    static bool CmdFunc_DelChar()
    {
        if (Args.Text("name") is not { } name)
            return Refuse();
        DelChar(name);
        return true;
    }

    static bool CmdFunc_DelCharAll()
    {
        DelCharAll();
        return true;
    }

    static bool CmdFunc_MovePos()
    {
        if (PlaceOf(Args) is not { Length: > 0 } place || Args.Int("frame") is not { } frame || MoverOf(Args.Text("name")) is not { } mover)
            return Refuse();
        mover.Set(place, frame, Args.Int("ignore") ?? 0);
        return !(Args.Flag("wait") ?? true) || WaitWhile(mover, mover.IsMoving);
    }

    static bool CmdFunc_LookAt() => CmdFunc_LookAtCore(Args) is not { } mover || !IsAwaited || WaitWhile(mover, mover.IsLookAt);

    static bool CmdFunc_IM_LookAt()
    {
        CmdFunc_LookAtCore(ImArgs);
        return true;
    }

    /// <summary>The mover that turns; null if the command was refused.</summary>
    static ADVMovePos2? CmdFunc_LookAtCore(CmdArgs args)
    {
        if (Marker(PlaceOf(args)) is not { } marker || MoverOf(TargetOf(args)) is not { } mover)
        {
            Refuse();
            return null;
        }
        mover.LookAt(marker, args.Int("frame") ?? 0);
        return mover;
    }

    static bool CmdFunc_ChangeWinChar()
    {
        if (Args.Text("name") is not { } name || !GuideWin.s_inst)
            return Refuse();
        bool isThere = false;
        GuideWin.s_inst.winChar.ChangeChara(() => isThere = true, name, Args.Text("cosType") ?? "", Args.Text("model_id") ?? "",
            (Args.Number("anime_ctrl") ?? 0).ToString(CultureInfo.InvariantCulture), Args.Text("anime_talk_ctrl") ?? "", Args.Text("anime_shape_ctrl") ?? "");
        return WaitUntil(() => isThere);
    }

    static bool CmdFunc_SetWinCharPos()
    {
        if (Args.Object("trans") is not { } trans || !GuideWin.s_inst)
            return Refuse();
        var place = GuideWin.s_inst.winChar.winCharPos;
        (place.LocalPosition, place.LocalRotation, place.LocalScale) = PoseOf(trans);
        return true;
    }

    static string? TargetOf(CmdArgs args) => args.Text("posid") ?? args.Text("name");

    /// <summary>The model of somebody in the cast.</summary>
    protected static SceneObject? Staged(string? name) => name != null && castDic.GetValueOrDefault(name)?.go is { IsDestroyed: false } model ? model : null;

    /// <summary>The mover of somebody in the cast, who is woken for what it is about to do.</summary>
    static ADVMovePos2? MoverOf(string? name) => ADVMovePos2.Of(Wake(Staged(name)));

    /// <summary>Who has faded out comes back without the pose of before.</summary>
    static SceneObject? Wake(SceneObject? model)
    {
        if (model is { ActiveInScene: false })
        {
            model.Get<CharMotionCtrl_c>()?.Reset();
            model.Active = true;
        }
        return model;
    }

    /// <summary>A mover that is gone will never get to its end.</summary>
    static bool WaitWhile(ADVMovePos2 mover, Func<bool> isBusy) => WaitUntil(() => !mover || !isBusy());
}
