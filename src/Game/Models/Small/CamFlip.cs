namespace GlassTide;

/// <summary>Mirrors what the camera beside it shows, for as long as it is there.</summary>
public class CamFlip : Component
{
    public bool flip;

    protected override void OnLateUpdate() => Get<Camera>()?.Mirrored = flip;

    protected override void OnDestroyed() => Get<Camera>()?.Mirrored = false;
}
