namespace GlassTide;

/// <summary>The window that says which cards are fused as soon as they are won.</summary>
public partial class autojoin_root3 : Component
{
    /// <summary>"auto_composite_rarity" and "auto_point_exchange", as the last reply had them.</summary>
    public static Json? gameSetting;

    static autojoin_root3() => World.Resetting += static () => gameSetting = null;

    /// <param name="s">A reply. One without "game_setting" changes nothing.</param>
    public static void SetState(string s) => gameSetting = Json.Parse(s)?.GetObject("game_setting") ?? gameSetting;
}
