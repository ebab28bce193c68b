/*
 * Describes the "party" atlas: word titles, cell backgrounds and the small marks laid on cells.
 * Sprites reads names, words and colours from two tables and adds the single pieces by hand.
 * Titles and ribbons are drawn by ScreenMarks, so they change along with the ones there. Base and
 * Empty share one cell outline through the constants, which lets a loading cell stand in the same
 * place as a filled one.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>What the party list chooses by name: its titles, and the backgrounds and marks of its cells.</summary>
public sealed class PartyMarks : IKit
{
    /// <summary>
    /// The dark part of a cell ends at FootY and the pale foot takes the remaining 114 of the
    /// height.
    /// </summary>
    const float Width = 226, Height = 348, FootY = 234, Cut = 16;

    static readonly (string Name, string Text)[] Titles =
    [
        ("support_select", "サポートをえらぶ"), ("member_select", "デッキ編成"), ("member_change", "メンバーをえらぶ"), ("title_team", "チーム編成"),
        ("title_rewardget", "特訓の成果"), ("friend_manage", "フレンド一覧"), ("friend_agreement", "届いた申請"), ("title_mypage", "ホーム編成"),
        ("title_opponent", "相手のデッキ"),
    ];

    static readonly (string Name, string Foot, string Seam)[] Bases =
    [
        ("base", "#e4ebfc", "#ffffff"), ("base2", "#e0f3f4", "#ffffff"), ("base_training", "#e8e0ff", "#ffffff"), ("pvpbase", "#ffe4e8", "#ffd0d6"),
        ("propertybase", "#ffefc4", "#ffc95c"),
    ];

    public string Atlas => "party";
    public string[] Sources => ["tools/Builder/Art/Places/Glasswork.cs"];

    public IEnumerable<KitSprite> Sprites(string top)
    {
        foreach (var (name, text) in Titles)
            yield return new(name, Brush.TextWidth(text, 32) + 8, 40, g => ScreenMarks.Title(g, text)) { Margin = 16 };
        foreach (var (name, foot, seam) in Bases)
            yield return new(name, Width, Height, g => Base(g, Tone.Hex(foot), Tone.Hex(seam))) { Margin = 4 };
        yield return new("loadingbase", Width, Height, g => Empty(g, Tone.Hex("#22357e"))) { Margin = 4 };
        yield return new("loadingbase_training", Width, Height, g => Empty(g, Tone.Hex("#39307e"))) { Margin = 4 };
        yield return ScreenMarks.Ribbon("party_leader", "リーダー", Palette.Coral, 16);
        yield return ScreenMarks.Ribbon("party_support", "サポート", Tone.Hex("#1fa98c"), 16);
        yield return ScreenMarks.Ribbon("party_friend", "フレンド", Palette.Magic.Main, 15);
        // Each pass has its own number, so the callbacks keep 2, 3 and 4 even when they are drawn
        // after the loop.
        foreach (int number in new[] { 2, 3, 4 })
            yield return new($"party_slot{number}", 40, 40, g =>
            {
                Stones.Hex(g, 20, 20, 19, Palette.Tide);
                g.Text($"{number}", 20, 27.5f, 21, White, outline: Palette.Night, width: 4);
            }) { Margin = 4 };
        yield return new("party_affection", 40, 40, g =>
        {
            Stones.Hex(g, 20, 20, 19, Palette.Magic.Main);
            // The path is a heart laid out for the 40 by 40 sprite, symmetrical about x = 20.
            g.Pane("M20 31 L10 19 Q8 11 15 11 Q19 11 20 15 Q21 11 25 11 Q32 11 30 19 Z", White);
        }) { Margin = 4 };
    }

    static void Base(SKCanvas g, SKColor foot, SKColor seam)
    {
        var edge = Shape.Cut(0, 0, Width, Height, Cut);
        g.Inside(edge, () =>
        {
            g.Pane(Shape.Box(0, 0, Width, FootY), Fill.Down(0, FootY, Palette.Tide, Palette.Night));
            // The box is taller than the space left below FootY; the clip to the cell trims it,
            // cut corners included.
            g.Pane(Shape.Box(0, FootY, Width, Height), Fill.Down(FootY, Height, White, foot));
        });
        // The comparison is by colour value, so a seam from the table gets the double width if it
        // equals Palette.Gold.
        g.Seam(edge, seam, seam == Palette.Gold ? 6 : 3);
    }

    static void Empty(SKCanvas g, SKColor colour)
    {
        var edge = Shape.Cut(0, 0, Width, Height, Cut);
        // The fading covers the glass but not the seams drawn after it. The colour darkens with
        // distance: at 120 from the centre a chance of .5 mixes in half of the night tone, a
        // chance of 1 mixes in .65.
        g.Faded(.88f, () => g.Inside(edge, () => Glasswork.Window(g, (Width / 2, 150), [0, 44, 86, 130, 180, 260], 11, 3,
            (distance, chance, _) => colour.Mix(Palette.Night, Math.Clamp(distance / 240 + (chance - .5f) * .3f, 0, 1)), seamAlpha: .1f)));
        g.Seam(Shape.Cut(7, 7, Width - 14, Height - 14, Cut - 3), "#8fe9f5", 1, .45f);
        g.Seam(edge, "#bfe9ff", 1.8f);
    }
}
