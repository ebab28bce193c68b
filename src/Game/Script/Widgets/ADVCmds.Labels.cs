/*
 * Page commands put up and take down labels by name, through one static table that both handlers
 * share. Showing copies a template below the assets' panel, places it, then applies size, pivot,
 * text and plate; hiding drops the entry and destroys the copy.
 */
using System.Numerics;

namespace GlassTide;

// Texts that stand anywhere on the screen, each on a plate of its size.
public partial class ADVCmds
{
    /// <summary>
    /// Shared by all controllers; ForgetAssets empties it without destroying the labels.
    /// </summary>
    public static readonly Dictionary<string, SceneObject> dicAdvLabel = [];

    void RegisterLabels()
    {
        Keyword("dispLabel", CmdFunc_DispLabel);
        Keyword("undispLabel", CmdFunc_UndispLabel);
    }

    static void TearDownLabels()
    {
        foreach (var label in dicAdvLabel.Values)
            label.Destroy();
        dicAdvLabel.Clear();
    }

    bool CmdFunc_DispLabel()
    {
        // A name is refused only while its label lives; a destroyed one's entry is overwritten.
        if (Args.Text("name") is not { } name || dicAdvLabel.GetValueOrDefault(name))
            return Refuse();
        if (!LdASPanel || !advLabel)
            return true;
        var root = dicAdvLabel[name] = advLabel.Copy(LdASPanel.Owner);
        (root.Name, root.LocalPosition) = (name, new Vector3(Args.Float("x") ?? 0, Args.Float("y") ?? 0, 0));
        BUtil.MoveToLayer(root, LdASPanel.Owner.Layer);
        // Needs the position set above, since it adds its shift to that.
        AnchorToBottom(root);

        var shown = root.Get<ADVLabel>()!;
        shown.SetSize(Args.Int("w") ?? -1, Args.Int("h") ?? -1);
        if (Args.Text("pivot") is { } pivot)
            shown.SetLabelPivot(pivot switch { "left" => Pivot.Left, "right" => Pivot.Right, _ => Pivot.Centre });
        if (jsonCmd["text"] is { } text)
            shown.SetText(text, Args.Flag("fit") ?? true);
        if (jsonCmd["disp"] is { } hasPlate)
            shown.back.Owner.Active = hasPlate.Bool;
        return true;
    }

    static bool CmdFunc_UndispLabel()
    {
        // The entry goes even when its label is already destroyed and the command is refused.
        if (Args.Text("name") is not { } name || !dicAdvLabel.Remove(name, out var label) || !label)
            return Refuse();
        label.Destroy();
        return true;
    }
}
