namespace GlassTide;

/// <summary>An empty scene to come back to: runs what was left for it, once, in its first frame.</summary>
public class SceneRelay : Component
{
    public const string Scene = "SceneRelay";

    public static Action? act;

    static SceneRelay() => World.ResetsStaticsOf(typeof(SceneRelay));

    protected override void OnUpdate()
    {
        var left = act;
        act = null;
        left?.Invoke();
        Enabled = false;
    }
}
