/*
 * Checks how rows become card records and how the small lookups beside them answer. Most tests
 * build the smallest valid row with Card, which goes straight through ReadJson and needs no
 * tables. Sub cards are the exception: their rows are put into Tables first and fetched with Find.
 * The later tests call static helpers of PersonalityInfo for gold, stored points, magic growth and
 * element words.
 */
using static GlassTide.PersonalityInfo;

namespace GlassTide.Tests;

public class CardRecordTests
{
    /// <summary>
    /// The text lands right behind the name, so it must be empty or start with a comma. The row
    /// always has an id and a name, because ReadJson gives null for one without a name.
    /// </summary>
    static PersonalityInfo Card(string rest) => PersonalityInfo.ReadJson(Json.Parse($$"""{"mst_persona_id":"c","name":"n"{{rest}}}"""))!;

    /// <summary>
    /// A row without the column is N. NE shows the same text "N", so the text alone could not tell
    /// the two apart; that is why both values are compared.
    /// </summary>
    [Theory]
    [InlineData("", Rarity.N, "N")]
    [InlineData(""","rare":5""", Rarity.SR, "SR")]
    [InlineData(""","rare":100""", Rarity.SP, "SP")]
    [InlineData(""","rare":101""", Rarity.NE, "N")]
    public void Tables_count_rarity_from_1(string row, Rarity rarity, string text) =>
        Assert.Equal((rarity, text), (Card(row).m_rarity, Card(row).m_rare));

    [Fact]
    public void What_a_row_leaves_out_has_its_default()
    {
        // The blank before the closing quotes is needed, as a raw string cannot end in a quote of
        // its own.
        var card = Card(""","special_id":"x" """);
        Assert.Equal(("normal", 1, 0, "S_x"),
            (card.m_cadId, card.m_lvMax, card.m_compositeLimitRare, card.m_specialMagic.m_seqAssetName));
        Assert.Equal(("EF_captain", "EF_target"), (card.captain_asset, card.target_asset));
        Assert.Null(card.m_synchroMagic);
        // The target mark follows the captain mark if the row names only that one. "EF_target"
        // appears when both are left out.
        Assert.Equal("mark", Card(""","captain_asset":"mark" """).target_asset);
        Assert.Null(PersonalityInfo.ReadJson(Json.Parse("""{"mst_persona_id":"c"}""")));
        Assert.Null(PersonalityInfo.ReadJson(null));
    }

    [Fact]
    public void A_synchro_magic_is_the_special_one_where_the_row_says_nothing_else()
    {
        // The row gives two combo rates, 30 and 50. Both the synchro and the partner magic must
        // take 50, while attack 120 and the scope "halt" come from the s_ columns. The synchro
        // magic has no id here and borrows "s"; the partner magic brings its own "q".
        var card = Card("""
            ,"special_id":"s","s_atk_rate":120,"s_combo_rate":30,"s_combo_scope":"halt","partner_chara_id":"p",
            "partner_special_id":"q","synchro_combo_rate":50
            """);
        Assert.True(card.m_specialMagic.m_isSynchro);
        foreach (var (magic, id, asset) in new[] { (card.m_synchroMagic!, "s", "S_s"), (card.m_partnerMagic!, "q", "S_q") })
            Assert.Equal((id, asset, 120, 50, "halt", true), (magic.m_id, magic.m_seqAssetName, magic.m_attack, magic.m_comboRate,
                magic.m_comboRateScope!.Single().m_typeStr, magic.m_isSynchro));
    }

    [Fact]
    public void A_sub_card_belongs_to_a_sub_character()
    {
        // Each table is given as bare rows with commas between them, without brackets. Only "sub"
        // has a row among the sub characters, yet card "b" keeps its unknown "lost" as character
        // id.
        Tables.Read(
            ("mst_subpersona_array", """
                {"mst_subpersona_id":"a","name":"A","mst_chara_id":"sub"},{"mst_subpersona_id":"b","name":"B","mst_chara_id":"lost"}
                """),
            ("mst_subchara_array", """{"mst_subchara_id":"sub"}"""));
        var card = PersonalityInfo.Find("a")!;
        Assert.Equal((true, "a", "sub"), (card.m_isSUB, card.m_id, card.m_cid));
        Assert.Equal("lost", PersonalityInfo.Find("b")!.m_cid);
        Assert.Null(PersonalityInfo.Find("c"));
    }

    /// <summary>
    /// 0 forbids everything, 1 allows a card as base and as material, 2 as material and for points.
    /// </summary>
    [Theory]
    [InlineData(0, false, false, false)]
    [InlineData(1, true, true, false)]
    [InlineData(2, false, true, true)]
    public void One_number_tells_what_a_card_may_be_composed_with(int ok, bool asBase, bool asMaterial, bool forPoints)
    {
        // The get_card_exp column makes this a card for Expup, so Speedup must be refused whatever
        // is_composite says.
        var card = Card($$""","is_composite":{{ok}},"get_card_exp":1""");
        Assert.Equal((asBase, asMaterial, forPoints),
            (card.IsCompositeMasterOK, card.IsCompositeMaterialOk, card.IsExpPintCardMatch(PersonaType.Expup)));
        Assert.False(card.IsExpPintCardMatch(PersonaType.Speedup));
    }

    /// <summary>
    /// The price goes up by 100 with each full step of points: 7999 experience points still cost
    /// 100, and 8000 already begin the next hundred. No points cost nothing, and Normal is free
    /// even at 500.
    /// </summary>
    [Theory]
    [InlineData(PersonaType.Expup, 7999, 100)]
    [InlineData(PersonaType.Expup, 8000, 200)]
    [InlineData(PersonaType.Speedup, 150, 200)]
    [InlineData(PersonaType.Skilup, 49, 100)]
    [InlineData(PersonaType.Skilup, 0, 0)]
    [InlineData(PersonaType.Normal, 500, 0)]
    public void Points_cost_gold(PersonaType kind, int points, int gold) => Assert.Equal(gold, GetLvDifferenceToNeedSion(points, kind));

    [Fact]
    public void Points_are_stored_by_card_and_kind()
    {
        // Card "c" is listed twice and the first row counts, so experience is 5 and not 7. Numbers
        // may come as text, like "5", and a missing column or a missing list gives 0.
        var stored = Json.Parse("""
            [{"mst_persona_id":"b"},{"mst_persona_id":"c","point_persona_exp":"5","point_persona_spd_exp":6},
             {"mst_persona_id":"c","point_persona_exp":7}]
            """);
        Assert.Equal([5, 6, 0, 0], new[] { PersonaType.Expup, PersonaType.Speedup, PersonaType.Skilup, PersonaType.Normal }
            .Select(kind => GetExpPintCard(stored, "c", kind)));
        Assert.Equal(0, GetExpPintCard(null, "c", PersonaType.Expup));
    }

    [Fact]
    public void Magics_grow_with_the_card()
    {
        var magic = new PersonalityInfo.Magic { m_attack = 120, m_growRate = 5 };
        // Attack 120 is a percentage, hence 1.2. Ten levels up, growth 5 makes 50% more of that:
        // 1.2 × 1.5 = 1.8. A magic without a combo rate keeps the ratio 1 at level 11.
        Assert.Equal((1.2f, 1.8f, 1f), (magic.CalcAttackRatio(1), magic.CalcAttackRatio(11), magic.CalcComboRatio(11)));
    }

    [Fact]
    public void Elements_are_read_with_any_blanks_between_them()
    {
        // A tab, plain blanks and a wide Japanese blank all have to vanish, and the trailing comma
        // must not add a third element.
        Assert.Equal([Element.Light, Element.Darkness], ReadElements("\tlight ,　darkness,"));
        // An empty text gives null, not an empty list, so callers have to check for it.
        Assert.Null(ReadElements(""));
        // An unknown word falls back to Magic. StopChanging is read from "stop" but written as an
        // empty text, so it does not survive a round trip.
        Assert.Equal((Element.StopChanging, Element.Magic), (GetElement("stop"), GetElement("no such thing")));
        Assert.Equal("", GetElementStr(Element.StopChanging));
    }
}
