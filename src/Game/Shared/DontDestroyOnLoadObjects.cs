namespace GlassTide;

/// <summary>The root of all long-lived services: its object outlives scene loads. A full restart destroys it with everything below.</summary>
public class DontDestroyOnLoadObjects : Component
{
    protected override void OnStarted() => Owner.Survive();
}
