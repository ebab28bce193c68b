/*
 * Shows copies of loaded assets on the assets' panel and moves them between it and the figures.
 * RegisterProps ties four page keywords to the handlers, which read their arguments from Args. A
 * prop is found again by its name plus the optional mark, so the same mark must come with each
 * command. Linking and unlinking both end in Hang, which changes parent, pose and layer.
 */
using System.Numerics;

namespace GlassTide;

// Assets as props: they come and go without tween groups, several of a kind under different marks, and may hang on a figure.
public partial class ADVCmds
{
    void RegisterProps()
    {
        Keyword("dispPropAsset", CmdFunc_DispPropAsset);
        Keyword("undispPropAsset", CmdFunc_UndispPropAsset);
        Keyword("linkAsset", CmdFunc_LinkAsset);
        Keyword("unlinkAsset", CmdFunc_UnlinkAsset);
    }

    bool CmdFunc_DispPropAsset()
    {
        if (!LdASPanel)
            return true;
        if (Args.Text("name") is not { } name || !ShowCopy(name, Marked(name), LdASPanel))
            return Refuse();
        return !WantsWait || WaitUntil(() => true);
    }

    bool CmdFunc_UndispPropAsset()
    {
        if (Args.Text("name") is not { } name)
            return Refuse();
        if (Displayed(Marked(name)) is not { } copy)
            return true;
        (HolderOf(copy) ?? copy).Destroy();
        // Destroying the holder takes the copy with it, so the wait can watch the copy in either
        // case.
        return !WantsWait || WaitUntil(() => !copy);
    }

    bool CmdFunc_LinkAsset()
    {
        if (Staged(Args.Text("name")) is not { } model || Args.Text("asset") is not { } asset || !Loaded(asset) || Args.Text("linker") is not { } linker)
            return Refuse();
        if (!LdASPanel || PointOf(model, linker) is not { } point)
            return true;
        string holderName = Marked(asset) + HolderEnding;
        // Only the panel's direct children are searched, so a prop that already hangs on a figure
        // is refused until it is unlinked.
        if (LdASPanel.Owner.Children.FirstOrDefault(child => child.Name == holderName) is not { } holder)
            return Refuse();
        Hang(holder, point, model.Layer);
        return true;
    }

    bool CmdFunc_UnlinkAsset()
    {
        if (Staged(Args.Text("name")) is not { } model || Args.Text("asset") is not { } asset || Args.Text("linker") is not { } linker)
            return Refuse();
        if (!LdASPanel || PointOf(model, linker) is not { } point)
            return true;
        string[] names = [asset, Marked(asset) + HolderEnding, asset + CopyEnding];
        // The list is a snapshot, as Hang takes props out of the children being walked.
        foreach (var prop in point.Children.Where(child => names.Contains(child.Name)).ToList())
            Hang(prop, LdASPanel.Owner, LdASPanel.Owner.Layer);
        return true;
    }

    /// <summary>
    /// With the mark "left", "sword" becomes "sword_left"; without one it stays "sword".
    /// </summary>
    static string Marked(string name) => Args.Name("mark") is { } mark ? $"{name}_{mark}" : name;

    static SceneObject? PointOf(SceneObject model, string linker) => model.GetBelow<CharLinker>(inactiveToo: true)?.GetLinker(linker);

    /// <summary>
    /// The old pose is dropped: an unlinked prop returns to the panel's origin, not to its earlier
    /// place.
    /// </summary>
    static void Hang(SceneObject prop, SceneObject parent, int layer)
    {
        prop.SetParent(parent, keepPose: false);
        prop.LocalPosition = Vector3.Zero;
        prop.LocalRotation = Quaternion.Identity;
        prop.LocalScale = Vector3.One;
        BUtil.MoveToLayer(prop, layer);
    }
}
