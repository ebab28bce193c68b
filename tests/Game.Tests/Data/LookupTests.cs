/*
 * Checks the lookups of ParamWatcher by character or card id: boosters, names, numbers and the
 * model a character is shown with. Merge lays a reply over the starting state, so within a test
 * each answer builds on the replies before it.
 */
using static GlassTide.ParamWatcher;

namespace GlassTide.Tests;

public class LookupTests : StateTest
{
    static string? Model(string? cid)
    {
        GetModelName(cid, out string? model, out _, out _, out _, out _);
        return model;
    }

    [Fact]
    public void Boosters_grow_with_the_level()
    {
        // Each level adds 10 to the first 200, so level 11 gives 300.
        Assert.Equal([200, 220, 300], ((int[])[1, 3, 11]).Select(level => GetPersonaBoost("mio1", level)));
        Assert.Equal(0, GetPersonaBoost("?", 1));
        Assert.Equal(30, GetPersonaBoostHp("mio1", 11));
        // Each full ten of maximum level above 50 is one break: 79 gives 2, and 40 gives 0, not a
        // negative count.
        Assert.Equal([0, 1, 2, 0], ((int[])[50, 60, 79, 40]).Select(level => GetPersonaLimitbreakCount("mio1", level)));
    }

    [Fact]
    public void Characters_sub_characters_and_enemies_have_names_and_places()
    {
        Assert.Equal(("澪", "ミオ", "蟹", "", ""),
            (GetName("mio"), GetShortName("mio"), GetName("crab"), GetShortName("?"), GetShortName(null)));
        // An enemy has a number below all others, which keeps it apart from the -1 of an unknown
        // id.
        Assert.Equal((1, int.MinValue, -1), (GetCharaNumber("mio"), GetCharaNumber("crab"), GetCharaNumber("?")));
        Assert.Equal(110, CulcCharaParam("mio", 2, "")!.m_hp);
    }

    [Fact]
    public void A_character_shows_its_costume_then_its_card_in_the_deck_then_its_own()
    {
        Assert.Equal(("m1", "m3", null, null), (Model("mio"), Model("crab"), Model("yui"), Model(null)));
        // The deck lists the character with an empty card, so the card from charas is used.
        Merge("""
            {"charas":[{"mst_chara_id":"mio","mst_persona_id":"mio2"}],"deck":{"charas":[{"mst_chara_id":"mio","mst_persona_id":""}]}}
            """);
        Assert.Equal("m2", Model("mio"));
        // Now the deck names a card and wins for the model, while the costume set still goes by
        // the character's own card.
        Merge("""{"deck":{"charas":[{"mst_chara_id":"ren"},{"mst_chara_id":"mio","mst_persona_id":"mio1"}]}}""");
        Assert.Equal(("m1", "m2"), (Model("mio"), GetCostumeSet("mio")!.model_id));
        // A card in the costume slot goes before the one in the deck.
        BoosterDeck.SetPersona("mio", new() { m_position = BoosterDeck.POS_COSTUME, m_persona_id = "9", m_mst_persona_id = "mio2" });
        Assert.Equal("m2", Model("mio"));

        GetCosModelName("mio", "02", out string? model, out _, out _, out _, out _);
        // An unknown costume falls back to the character's first model, and what has no value
        // comes out as an empty text, not null.
        GetCosModelName("mio", "99", out string? usual, out string? animator, out string? talk, out string? shape, out string? colour);
        Assert.Equal(("m2", "m1", "7", "t", "", ""), (model, usual, animator, talk, shape, colour));
    }
}
