namespace GlassTide;

/// <summary>The root of a stage's template: what pages may call by the names of its objects.</summary>
[UpdateOrder(10)]
public class ADVStage : Component, IRequest
{
    /// <summary>The first one is switched on when the stage is set.</summary>
    public Camera[] cams = [];

    /// <summary>The markers.</summary>
    public SceneObject[] ts = [];

    /// <summary>Draws the place behind the figures. Within one camera flat things would lie over them.</summary>
    public Camera? sceneryCam;

    public Backdrop? scenery;

    /// <summary>Everything that it shows has been loaded.</summary>
    public bool IsComplete => scenery is not { IsRunning: true, IsShown: false };

    bool IRequest.IsDone => IsDestroyed || IsComplete;

    public void RemoveCamFlip()
    {
        foreach (var cam in cams)
            cam.Get<CamFlip>()?.Destroy();
    }

    /// <summary>
    /// Screens switch and raise the current camera as they please: the scenery goes along, just below it. People end at text windows.
    /// </summary>
    protected override void OnLateUpdate()
    {
        var shown = Array.Find(cams, static cam => cam.IsRunning);
        shown?.Cut = Sill.Height;
        if (!sceneryCam)
            return;
        sceneryCam.Enabled = shown;
        if (shown)
            sceneryCam.Depth = shown.Depth - .5f;
    }
}
