using System.Numerics;

namespace GlassTide;

/// <summary>Small helpers that screens and fights share.</summary>
public static class BUtil
{
    /// <summary>Used again for every number that fades out in a fight.</summary>
    static readonly List<TweenCtrl> FoundControls = [];

    /// <summary>
    /// Hangs an object below another one. Its place in the world becomes its place in the parent: what was laid out at the top of
    /// the tree lands the same way within.
    /// </summary>
    public static void Nest(SceneObject parent, SceneObject child, bool applyRotation)
    {
        var position = child.Position;
        var scale = child.LocalScale;
        var rotation = child.LocalRotation;
        child.SetParent(parent);
        child.LocalPosition = position;
        child.LocalScale = scale;
        if (applyRotation)
            child.LocalRotation = rotation;
    }

    public static void MoveToLayer(SceneObject root, int layer)
    {
        root.Layer = layer;
        foreach (var child in root.Children)
            MoveToLayer(child, layer);
    }

    public static void MoveToLayer(SceneObject root, string layerName)
    {
        if (Styles.Layer(layerName) is >= 0 and var layer)
            MoveToLayer(root, layer);
        else
            Log.WarnOnce($"{root} cannot go to the layer \"{layerName}\": style.xml does not name it");
    }

    /// <summary>The way from one to the other, also beyond it.</summary>
    public static Vector3 SmoothVector(Vector3 v1, Vector3 v2, float s) => v1 + (v2 - v1) * s;

    /// <summary>Where a point that one camera sees lies for another one, so that both show it at the same place.</summary>
    public static bool ConvPosition(out Vector3 dstPos, Vector3 srcPos, Camera srcCam, Camera dstCam)
    {
        var seen = srcCam.WorldToViewport(srcPos);
        bool inside = seen is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 };
        dstPos = inside ? dstCam.ViewportToWorld(seen) : Vector3.Zero;
        return inside;
    }

    public static void PlayTween(SceneObject go, int tweenGroup) => go.Get<TweenCtrl>()?.Play(tweenGroup);
    public static void PlayTween2(SceneObject go, int tweenGroup) => go.Get<TweenCtrl2>()?.Play(tweenGroup);
    public static void StopTween(SceneObject go, int tweenGroup) => go.Get<TweenCtrl>()?.Stop(tweenGroup);

    public static void PlayTweensInChildren(SceneObject go, int tweenGroup)
    {
        foreach (var control in go.GetAllBelow(FoundControls))
            control.Play(tweenGroup);
        FoundControls.Clear();
    }

    public static void ChangeTweenDuration(SceneObject go, int tweenGroup, float duration)
    {
        foreach (var tween in go.GetAllBelow<Tween>())
            if (tween.Group == tweenGroup)
                tween.Duration = duration;
    }

    /// <summary>True that many times in a hundred.</summary>
    public static bool per_check(int per) => Chance.Range(0, 100) < per;

    /// <summary>Follows a value slowly: the nearer the coefficient is to 1, the slower.</summary>
    public static float Lowpass(float now, float prev, float coefficient) => prev * coefficient + (1 - coefficient) * now;
}
