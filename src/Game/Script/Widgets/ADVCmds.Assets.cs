using System.Collections;
using System.Numerics;

namespace GlassTide;

// Pieces of interface that a page loads and shows. Each copy lies in a holder of its own, NAME_top: pages move the holder, and so
// never get in the way of the copy's tweens. Group 1 brings a copy in; at the end of group 3 it has to destroy itself.
public partial class ADVCmds
{
    const string HolderEnding = "_top", CopyEnding = "(Clone)";
    /// <summary>What lies wholly in this lower part of the screen follows the screen's lower edge.</summary>
    const float AnchoredPart = .3f;

    /// <summary>Screens switch it off while a tutorial of theirs points at things.</summary>
    public static bool LdASAnchorSwitch = true;

    /// <summary>The templates that the page has loaded, by name; null where a load has failed.</summary>
    public readonly Dictionary<string, SceneObject?> dicLdAS = [];

    /// <summary>The copy that was shown last of each asset; a prop with a mark is NAME_MARK.</summary>
    public readonly Dictionary<string, SceneObject> dicDispLdAS = [];

    /// <summary>Assets, labels and pictures are shown below it.</summary>
    public Panel? LdASPanel;

    /// <summary>Together they tell how far the screen's lower edge lies from where pages expect it.</summary>
    public Panel? LdASAnchorPanel;
    public Camera? LdASAnchorCam;

    /// <summary>Assets and cards are waited for unless the page says anything else than true.</summary>
    static bool WantsWait => !jsonCmd.Has("wait") || jsonCmd.GetBool("wait");

    /// <summary>A coroutine that frees the pictures that nobody holds any more.</summary>
    public static IEnumerator CmdFunc_UnloadUnusedAssets(Action? act = null)
    {
        // What was destroyed in this frame lets go of its pictures at the end of it.
        yield return null;
        Texture.FreeForgotten();
        act?.Invoke();
    }

    void RegisterAssets()
    {
        Keyword("loadAsset", CmdFunc_LoadAsset);
        Keyword("unloadAsset", CmdFunc_UnloadAsset);
        Keyword("dispAsset", CmdFunc_DispAsset);
        Keyword("undispAsset", CmdFunc_UndispAsset);
        Keyword("playGroupAsset", CmdFunc_PlayGroupAsset);
        Keyword("setLabelTextAsset", CmdFunc_SetLabelTextAsset);
        Keyword("waitAsset", CmdFunc_WaitAsset);
        Keyword("setAssetPos", CmdFunc_SetAssetPos);
        RegisterProps();
        RegisterLabels();
    }

    void UpdateAssets()
    {
        foreach (var (key, copy) in dicDispLdAS)
            if (!copy)
                dicDispLdAS.Remove(key);
    }

    void TearDownAssets()
    {
        foreach (var template in dicLdAS.Values)
            template?.DestroyNow();
        dicLdAS.Clear();
        dicDispLdAS.Clear();
    }

    static void ForgetAssets()
    {
        LdASAnchorSwitch = true;
        dicAdvLabel.Clear();
    }

    bool CmdFunc_LoadAsset()
    {
        if (Args.Text("name") is not { } name)
            return Refuse();
        return dicLdAS.ContainsKey(name) || WaitFor(Download<SceneObject>(name, template => dicLdAS.TryAdd(name, template)));
    }

    bool CmdFunc_UnloadAsset()
    {
        if (Args.Text("name") is not { } name || !dicLdAS.Remove(name, out var template))
            return Refuse();
        template?.DestroyNow();
        return WaitFor(CmdFunc_UnloadUnusedAssets());
    }

    bool CmdFunc_DispAsset()
    {
        if (!LdASPanel)
            return true;
        if (Args.Text("name") is not { } name || ShowCopy(name, name, LdASPanel) is not { } copy)
            return Refuse();
        copy.Send("PlayGroup", TweenGroup.In);
        return !WantsWait || WaitUntil(() => !(NamedTweensRun(copy) ?? TweensRun(copy) ?? false));
    }

    bool CmdFunc_UndispAsset()
    {
        if (Args.Text("name") is not { } name)
            return Refuse();
        if (Displayed(name) is not { } copy)
            return true;
        if (HolderOf(copy) is { } holder)
        {
            copy.SetParent(holder.Parent);
            holder.Destroy();
        }
        copy.Send("PlayGroup", TweenGroup.Out);
        return !WantsWait || WaitUntil(() => !copy);
    }

    bool CmdFunc_PlayGroupAsset()
    {
        if (Args.Text("name") is not { } name || Args.Text("object") is not { } part || Args.Int("no") is not { } group)
            return Refuse();
        if (Displayed(name) is not { } copy)
            return true;
        copy.Send("PlayGroupOne", FormattableString.Invariant($"{group},{part}"));
        return !WantsWait || WaitUntil(() => NamedTweensRun(copy) != true);
    }

    bool CmdFunc_SetLabelTextAsset()
    {
        if (Args.Text("name") is not { } name || Args.Text("label") is not { } part || Args.Text("text") is not { } text)
            return Refuse();
        foreach (var label in Displayed(name)?.GetAllBelow<Label>() ?? [])
            if (label.Owner.Name == part)
                label.Text = text;
        return true;
    }

    bool CmdFunc_WaitAsset()
    {
        if (Args.Text("name") is not { } name)
            return Refuse();
        return Displayed(name) is not { } copy || WaitUntil(() => AnyTweensRun(copy) != true);
    }

    bool CmdFunc_SetAssetPos()
    {
        if (Displayed(Args.Text("name")) is not { } copy)
            return Refuse();
        if (HolderOf(copy) is not { } holder)
            return true;
        holder.LocalPosition = new Vector3(Args.Float("x") ?? 0, Args.Float("y") ?? 0, 0);
        holder.LocalScale = new Vector3(Args.Float("sx") ?? 1, Args.Float("sy") ?? 1, 1);
        AnchorToBottom(holder);
        return true;
    }

    /// <summary>Null also after a load that has failed.</summary>
    SceneObject? Loaded(string name) => dicLdAS.GetValueOrDefault(name) is { IsDestroyed: false } template ? template : null;

    SceneObject? Displayed(string? key) => key != null && dicDispLdAS.GetValueOrDefault(key) is { IsDestroyed: false } copy ? copy : null;

    /// <summary>Null if there is no such template.</summary>
    SceneObject? ShowCopy(string name, string key, Panel on)
    {
        if (Loaded(name) is not { } template)
            return null;
        var holder = new SceneObject(key + HolderEnding, on.Owner);
        var copy = dicDispLdAS[key] = template.Copy(holder);
        copy.Name = name + CopyEnding;
        BUtil.MoveToLayer(holder, on.Owner.Layer);
        return copy;
    }

    /// <summary>A copy that is on its way out has none: its parent is then the panel or a part of a figure.</summary>
    static SceneObject? HolderOf(SceneObject copy) =>
        copy.Parent is { } parent && parent.Name.EndsWith(HolderEnding, StringComparison.Ordinal) ? parent : null;

    /// <summary>Null for a copy without any control, and for one that is gone.</summary>
    protected static bool? AnyTweensRun(SceneObject copy) => TweensRun(copy) ?? NamedTweensRun(copy);

    /// <summary>Null for a copy without that kind of control, and for one that is gone.</summary>
    static bool? TweensRun(SceneObject copy) => copy ? copy.Get<TweenCtrl2>()?.IsExec() : null;

    static bool? NamedTweensRun(SceneObject copy) => copy ? copy.Get<TweenCtrl2n>()?.IsExec() : null;

    /// <summary>Moves what a page has just placed low on the screen by as much as the anchor panel lies off the assets' panel.</summary>
    void AnchorToBottom(SceneObject placed, bool keepsZ = false)
    {
        if (!LdASAnchorSwitch || !LdASPanel || !LdASAnchorPanel || !LdASAnchorCam)
            return;
        float shift = (HeightOf(LdASAnchorPanel) - HeightOf(LdASPanel)) * Screen.Height;
        if (shift == 0 || placed.GetAllBelow<Widget>().Exists(widget => HeightOf(widget) >= AnchoredPart))
            return;
        var at = placed.LocalPosition;
        placed.LocalPosition = new Vector3(at.X, at.Y + shift, keepsZ ? at.Z : 0);

        float HeightOf(Component part) => LdASAnchorCam.WorldToViewport(part.Owner.Position).Y;
    }
}
