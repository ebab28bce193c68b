using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The tabs of the present box, and the tinted pane of the menu's buttons.</summary>
public sealed class MenuMarks : IKit
{
    static readonly (string Name, string Text)[] Tabs =
    [
        ("present_all", "すべて"), ("present_card", "カード"), ("present_rare", "SR以上"), ("present_item", "おくりもの"), ("present_other", "そのほか"),
    ];

    public string Atlas => "menus";

    public IEnumerable<KitSprite> Sprites(string top) =>
    [
        .. Tabs.SelectMany(tab => MissionMarks.TabSprites(tab.Name, tab.Text, width: 142)),
        new("menu_pane", 162, 66, g => g.Pane([(10, 0), (152, 0), (162, 10), (162, 36), (0, 66), (0, 10)], White)) { Margin = 1 },
    ];
}
