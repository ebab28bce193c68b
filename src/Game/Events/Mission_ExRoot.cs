namespace GlassTide;

/// <summary>The host of events that bring a scene of their own.</summary>
public partial class Mission_ExRoot : Component
{
    public const string SCENE_NAME = "Mission_ExSelect";

    static Mission_ExRoot() => World.ResetsStaticsOf(typeof(Mission_ExRoot));

    /// <summary>The event's scene.</summary>
    public static string? LoadSceneName { get; set; }
}
