namespace GlassTide;

/// <summary>Addresses, codes and versions of the game service. What differs from one installation to the next is a setting.</summary>
public static partial class NetworkConfig
{
    /// <summary>Tells a game server which program asks, and goes into the key of the account snapshot.</summary>
    public static string AppCode => Settings.GetString("APPCODE");

    internal static string SaveSalt => Settings.GetString("SAVESALT", "mixの値は常に9桁より下");
}
