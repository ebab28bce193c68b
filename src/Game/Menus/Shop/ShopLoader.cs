namespace GlassTide;

/// <summary>The way into the shop and out of it: it loads <see cref="ShopTop"/> over itself, and remembers where the player came from.</summary>
public class ShopLoader : MenuScreen
{
    public const string Scene = "ShopLoader";

    /// <summary>In place of an origin: the player has chosen another screen in the shortcut menu.</summary>
    public const string Shortcut = "shortcut";

    static readonly Dictionary<string, string> MusicByOrigin = new() { [MyPageV2Kicker.Scene] = "mypage", [GachaTopGUI.Scene] = "gacha" };

    /// <summary>The scene that the shop goes back to; without one it leads home.</summary>
    public static string s_ShopLoaderFrom = "";

    static ShopLoader() => World.ResetsStaticsOf(typeof(ShopLoader));

    /// <param name="go">The menu's object.</param>
    [Message] public void ReturnCallbackFromShop(SceneObject go) => OnClickReturn();

    [Message]
    public void OnClickReturn()
    {
        if (s_ShopLoaderFrom == Shortcut)
        {
            s_ShopLoaderFrom = "";
            Leave(ShortCutCtrl.Jump);
        }
        else
            LeaveFor(s_ShopLoaderFrom == "" || Settings.Has(MyPageV2Kicker.NextKey) ? MyPageV2Kicker.Scene : s_ShopLoaderFrom);
    }

    protected override void OnStarted()
    {
        Scenes.LoadAdditive(ShopTop.Scene);
        PlayMusic(MusicByOrigin.GetValueOrDefault(s_ShopLoaderFrom));
    }
}
