/*
 * Checks three rules of the gacha screen that need neither scene nor server: which question is
 * asked before a draw, which tab opens, and when a stamp sheet changes. Each case hands plain
 * values to a static method and compares the answer.
 */
using static GlassTide.GachaTopGUI;

namespace GlassTide.Tests;

public class GachaRuleTests
{
    /// <summary>
    /// The values are price, owned and number of cards. The number comes from the end of the id:
    /// g_25 gives 25, while g_1000 and g_x fall back to 10. A price of 0 asks the free question
    /// with the usual price of 5, and owning 2 of 3 gives "notenough" with the 2.
    /// </summary>
    [Theory]
    [InlineData("g", "jewel", 0, false, 0, "gacha_jewel_1_free 5,0 Name")]
    [InlineData("g", "jewel", 3, true, 2, "gacha_jewel_notenough 2 ")]
    [InlineData("g_25", "jewel", 3, false, 9, "gacha_jewel_multiple 3,9,25 Name")]
    [InlineData("g_1000", "support_point", 3, false, 9, "gacha_support_multiple 3,9,10 ")]
    [InlineData("g_x", "ev_starglass", 3, false, 9, "gacha_event_multiple 3,9,10 ")]
    [InlineData("g", "gacha_ticket_moon", 1, false, 1, "gacha_ticket_1 1,1 Name")]
    public void The_question_follows_currency_price_and_button(string id, string item, int price, bool isSingle, int owned, string expected)
    {
        var gacha = new Gacha { m_gachaId = id, m_name = "Name", m_requireItemId = item, m_requireItemCount = price, m_defaultRequireItemCount = 5 };
        var question = QuestionFor(gacha, isSingle, owned);
        Assert.Equal((expected, owned >= price), ($"{question.TextId} {string.Join(',', question.Values)} {question.Title}", question.CanDraw));
    }

    /// <summary>
    /// With nothing in the list the ticket tab opens, or the normal one in the lesson.
    /// </summary>
    [Theory]
    [InlineData(selectTabNo.None, 0, 1, false, selectTabNo.Event)]
    [InlineData(selectTabNo.None, 0, 0, false, selectTabNo.Ticket)]
    [InlineData(selectTabNo.None, 0, 0, true, selectTabNo.Normal)]
    [InlineData(selectTabNo.Event, 1, 0, false, selectTabNo.Special)]
    [InlineData(selectTabNo.Ticket, 1, 0, true, selectTabNo.Special)]
    public void An_empty_tab_gives_way(selectTabNo wanted, int special, int events, bool isTutorial, selectTabNo expected) =>
        Assert.Equal(expected, ChooseTab(wanted, special, events, normal: 0, isTutorial));

    /// <summary>
    /// Of nine cells, 3 stamps allow a change and a full sheet forces it. An automatic limit of 5
    /// forces it at 5, and 0 sets no such limit. Without the right to choose, even a full sheet
    /// stays.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 2, GachaSheet.Change.None)]
    [InlineData(1, 0, 3, GachaSheet.Change.Offered)]
    [InlineData(1, 0, 9, GachaSheet.Change.Automatic)]
    [InlineData(1, 5, 5, GachaSheet.Change.Automatic)]
    [InlineData(0, 0, 9, GachaSheet.Change.None)]
    public void A_sheet_is_changed_by_its_stamps(int mayChoose, int automaticFrom, int stamps, GachaSheet.Change expected)
    {
        var cells = Json.Array(Enumerable.Range(0, 9).Select(cell => new Json { ["is_stamped"] = cell < stamps ? 1 : 0 }));
        var sheet = new Json { ["is_choose_next_sheet"] = mayChoose, ["update_min"] = 3, ["update_auto"] = automaticFrom, ["sheet_items"] = cells };
        Assert.Equal(expected, GachaSheet.ChangeOf(sheet));
    }
}
