/*
 * Checks buying in the shop and the ways out of it. Where the back key leads depends on two values
 * set before leaving: the static origin in ShopLoader and the hub's stored destination.
 */
namespace GlassTide.Tests;

public class ShopTests : MenuTest
{
    static int BoxSize => JsonUtil.GetInt(ParamWatcher.player, "max_personas");

    [Fact]
    public void An_extension_is_paid_once_and_a_refused_one_costs_nothing()
    {
        var shop = Open<ShopTop>(ShopLoader.Scene);
        int size = BoxSize, jewels = ParamWatcher.GetJewelCount();
        Tap("button_003");
        Escape();
        Tap("button_003");
        // Two confirmations without a step between them must cost 5 jewels once, not 10.
        shop.OnClickCoutionOK();
        shop.OnClickCoutionOK();
        Tap("button_done");
        Assert.Equal((size + 5, $"{jewels - 5}"), (BoxSize, shop.m_stone.Text));

        // Sets the limit to the size just reached, so the next extension is refused.
        ParamWatcher.settings["box_count_max"] = BoxSize;
        Tap("button_003");
        Assert.StartsWith("これ以上", shop.m_Done.m_text!.Text);
        Escape();
        Assert.Equal((true, jewels - 5), (shop.CanAct, ParamWatcher.GetJewelCount()));
    }

    /// <summary>
    /// Without an origin the shop returns to the hub. A stored destination wins over an origin,
    /// because the hub has to carry it out.
    /// </summary>
    [Theory]
    [InlineData("", "", MyPageV2Kicker.Scene)]
    [InlineData(PresentBox.Scene, "", PresentBox.Scene)]
    [InlineData(PresentBox.Scene, "MenuTop", MyPageV2Kicker.Scene)]
    public void It_returns_to_its_origin_unless_the_hub_has_a_destination(string origin, string next, string scene)
    {
        ShopLoader.s_ShopLoaderFrom = origin;
        if (next != "")
            Settings.SetString(MyPageV2Kicker.NextKey, next);
        Open<ShopTop>(ShopLoader.Scene);
        Escape();
        AwaitScene(scene);
    }

    [Fact]
    public void A_shortcut_jumps_once_and_is_no_origin_afterwards()
    {
        Open<ShopTop>(ShopLoader.Scene);
        Tap("shortcut_tab");
        Tap("014");
        AwaitScene(MyPageV2Kicker.Scene);
        Assert.Equal(("MenuTop", ""), (Settings.GetString(MyPageV2Kicker.NextKey), ShopLoader.s_ShopLoaderFrom));
    }
}
