namespace GlassTide;

/// <summary>The dialog in which the player changes his name.</summary>
public partial class window_changename : Component
{
    /// <summary>Runs when it closes, with a new name or without.</summary>
    public static Action? act;

    static window_changename() => World.Resetting += static () => act = null;
}
