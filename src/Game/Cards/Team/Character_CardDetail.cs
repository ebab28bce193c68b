namespace GlassTide;

/// <summary>The card detail.</summary>
public partial class Character_CardDetail : Component
{
    /// <summary>Set while its tutorial must not be offered.</summary>
    public static bool s_DisableTutorial;

    static Character_CardDetail() => World.Resetting += static () => s_DisableTutorial = false;
}
