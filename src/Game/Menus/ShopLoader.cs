namespace GlassTide;

/// <summary>The way into the shop.</summary>
public partial class ShopLoader : Component
{
    /// <summary>The scene that the shop goes back to.</summary>
    public static string s_ShopLoaderFrom = "";

    static ShopLoader() => World.Resetting += static () => s_ShopLoaderFrom = "";
}
