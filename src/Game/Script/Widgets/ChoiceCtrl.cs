using System.Numerics;

namespace GlassTide;

/// <summary>What the list of answers and the answer buttons share: a page may bring its own looks for them, and a way back.</summary>
public abstract class ChoiceCtrl : Component
{
    /// <summary>The choice that the return button stands for.</summary>
    public const int Return = -1;

    /// <summary>Where a return button goes.</summary>
    public SceneObject? returnAssetPostion;

    /// <summary>For the labels of a page's looks that ask for no typeface themselves.</summary>
    public FontWeight m_TemplateFont = FontWeight.Bold;

    SceneObject? returnGO;

    protected bool HasReturnButton => returnGO;

    [Message] public void CBReturnButton(SceneObject? obj) => OnReturn();

    protected abstract void OnReturn();

    /// <summary>An asset that was not asked for is no fault; one that is not loaded, or could not be, is.</summary>
    protected static bool TryFind(Dictionary<string, SceneObject?> dicLdAS, string? name, out SceneObject? asset)
    {
        asset = name == null ? null : dicLdAS.GetValueOrDefault(name);
        return name == null || asset;
    }

    /// <summary>A copy of the page's look, or else of the scene's own.</summary>
    protected SceneObject MakeAnswer(SceneObject? asset, SceneObject builtIn, SceneObject parent)
    {
        var answer = CopyBelow(parent, asset ? asset : builtIn);
        if (asset)
            foreach (var label in answer.GetAllBelow<Label>(inactiveToo: true))
                if (!label.Get<AssetBundlesetterUILabelSetter>())
                    label.Weight = m_TemplateFont;
        return answer;
    }

    protected void MakeReturnButton(SceneObject? asset)
    {
        if (!asset)
            return;
        returnGO = CopyBelow(returnAssetPostion ?? Owner.Parent!, asset);
        returnGO.LocalPosition = Vector3.Zero;
        returnGO.LocalRotation = Quaternion.Identity;
        returnGO.LocalScale = Vector3.One;
        if (returnGO.GetBelow<Button>(inactiveToo: true) is { } button)
            Hear(button, nameof(CBReturnButton));
    }

    protected void RemoveReturnButton()
    {
        if (returnGO)
            returnGO.DestroyNow();
    }

    /// <summary>The button's taps come to that message, with the button's object.</summary>
    protected void Hear(Button button, string message) => button.Tap = [new Binding { Target = Owner, Method = message, Argument = button.Owner }];

    static SceneObject CopyBelow(SceneObject parent, SceneObject template)
    {
        var copy = template.Copy(parent);
        BUtil.MoveToLayer(copy, parent.Layer);
        return copy;
    }
}
