namespace GlassTide;

/// <summary>Shows captions and effects that are made from a template, play one tween group and usually destroy themselves.</summary>
public static class Telop
{
    /// <summary>Returns the copy, which keeps the template's local pose; null without a template.</summary>
    public static SceneObject? Play(SceneObject? template, SceneObject parent, int group = TweenGroup.In)
    {
        if (!template)
            return null;
        var copy = Place(template, parent);
        EffectAttach.PlayInChildren(copy, -1, nolink: false, null);
        copy.Send(nameof(TweenCtrl.PlayGroup), group);
        return copy;
    }

    /// <summary>Copies a template below the parent and onto its layer, so that the same camera draws it.</summary>
    public static SceneObject Place(SceneObject template, SceneObject parent)
    {
        var copy = template.Copy(parent);
        BUtil.MoveToLayer(copy, parent.Layer);
        return copy;
    }
}
