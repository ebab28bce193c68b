/*
 * Tests how worn cards, support players and sub cards are read from JSON, changed and written
 * back. The deck tests go through the static BoosterDeck, which keeps its state between calls, so
 * their order inside a test matters. The others parse a small JSON and compare what SupportInfo,
 * SubDeck or the costume lookup makes of it.
 */
namespace GlassTide.Tests;

public class BoosterTests : StateTest
{
    /// <summary>
    /// The shapes differ: boosters is a list, a single object or missing, and persona_id is a text
    /// or a number, so the readers have to cope with them all.
    /// </summary>
    static readonly Json Reply = Parse("""
        {"charas": [{"mst_chara_id": "mio", "boosters": [
            {"persona_id": "1", "mst_persona_id": "mio1", "position": "hp1", "persona_exp": 250},
            {"persona_id": "2", "mst_persona_id": "mio2", "position": "costume"}]},
          {"mst_chara_id": "ren", "boosters": {"persona_id": 3, "position": "hp1"}}, {"mst_chara_id": "yui"}],
         "support": {"mst_chara_id": "ren", "persona_id": 7, "is_friend": "true",
            "boosters": [{"persona_id": "8", "mst_persona_id": "mio1", "position": "hp2"}]}}
        """);

    [Fact]
    public void Every_reply_renews_the_registry()
    {
        BoosterDeck.SetData(Reply);
        Assert.Equal((22, "cs_mio_02", "mio2"), 
            (BoosterDeck.GetBoostHP("mio"), BoosterDeck.GetCostumeId("mio"), BoosterDeck.GetCostumePersonaId("mio")));
        Assert.Equal(("ren", "hp2", ""), (BoosterDeck.CheckEquiped("8")!.m_mst_chara_id, BoosterDeck.CheckEquipedPosition("support", "8"),
            BoosterDeck.GetPersona("ren", "hp1")!.m_persona_id));
        Assert.Equal((null, 0, ""),
            (BoosterDeck.GetChara("yui")!.m_personas, BoosterDeck.GetBoostHP("yui"), BoosterDeck.CheckEquipedPosition("yui", "1")));
        BoosterDeck.SetData("");
        BoosterDeck.SetData("""{"charas":[{"mst_chara_id":"yui"},{"mst_chara_id":"yui"}]}""");
        Assert.Equal((1, null), (BoosterDeck.GetCharas()!.Length, BoosterDeck.GetSupportChara()));
    }

    [Fact]
    public void Slots_are_overwritten_emptied_and_added()
    {
        BoosterDeck.SetPersona("mio", new() { m_position = "hp1", m_persona_id = "5", m_mst_persona_id = "mio1" });
        BoosterDeck.SetPersona("mio", new() { m_position = "hp2", m_persona_id = "6" });
        // A slot without a card id empties hp1 but keeps its place in the list; GetDeckSaveArgs
        // then leaves it out.
        BoosterDeck.SetPersona("mio", new() { m_position = "hp1" });
        Assert.Equal(["hp1", "hp2"], BoosterDeck.GetChara("mio")!.m_personas!.Select(slot => slot.m_position));
        Assert.Null(BoosterDeck.CheckEquiped("5"));
        var saved = Assert.Single(BoosterDeck.GetDeckSaveArgs("mio")!);
        Assert.Equal(("6", "hp2"), (saved.persona_id, saved.position));
        BoosterDeck.SetPersona("mio", new() { m_position = "hp2" });
        Assert.Null(BoosterDeck.GetDeckSaveArgs("mio"));
        Assert.Equal(0, BoosterDeck.GetBoostersJson("mio")!.Count);
    }

    /// <summary>
    /// A costume counts only when it belongs to the wearer: ren with mio2 falls back to ren1, and
    /// the stray 5 in the list is passed over. An enemy without a costume shows its persona_id, and
    /// an empty object gives null.
    /// </summary>
    [Theory]
    [InlineData("""{"mst_chara_id":"mio","mst_persona_id":"mio1","boosters":[{"position":"costume","mst_persona_id":"mio2"}]}""", "mio2")]
    [InlineData("""{"mst_chara_id":"ren","mst_persona_id":"ren1","boosters":[5,{"position":"costume","mst_persona_id":"mio2"}]}""", "ren1")]
    [InlineData("""{"mst_enemy_id":"crab","persona_id":"x","boosters":[{"position":"costume","mst_persona_id":"crab1"}]}""", "crab1")]
    [InlineData("""{"mst_enemy_id":"crab","persona_id":"x"}""", "x")]
    [InlineData("{}", null)]
    public void Only_a_costume_of_its_own_dresses_a_character(string chara, string? card) =>
        Assert.Equal(card, BoosterDeck.GetCostumePersonaIDFromCharaData(Parse(chara)));

    [Fact]
    public void A_support_player_is_written_as_it_was_read()
    {
        var support = SupportInfo.Find(Reply)!;
        // The text "true" is read as true, and a missing send_request becomes -1, which is left
        // out again when written.
        Assert.Equal((true, 7, -1), (support.m_is_friend, support.m_persona_id, support.m_send_request));
        var written = SupportInfo.ConvJson(support);
        Assert.False(written.Has("send_request"));
        Assert.Equal(written.ToText(), SupportInfo.ConvJson(SupportInfo.ReadJson(written)!).ToText());
    }

    [Fact]
    public void Sub_cards_keep_long_ids_and_the_costumed_one_shows()
    {
        var card = Parse("""
            {"subpersona_infos":[{"mst_subpersona_id":"gone","costumed":true,"user_subpersona_id":9007199254740993},
              {"mst_subpersona_id":"sub1","costumed":true}]}
            """);
        var sub = SubDeck.ReadSubs(card)![0];
        // This id is 2 to the power of 53 plus 1, which a double cannot hold; passing through one
        // would give 9007199254740992.
        Assert.Equal(9007199254740993, SubDeck.ReadPersona(sub.ToJson()).m_user_subpersona_id);
        Assert.Equal(("gone", "sd1"), (SubDeck.GetSubCostumePersonaIDFromCharaData(card), SubDeck.GetSubCostumeIDFromCharaData(card)));
        // A single object in place of the list still reads as one sub card, but the costume lookup
        // finds nothing in it.
        card["subpersona_infos"] = card["subpersona_infos"]![0];
        Assert.Equal((1, null), (SubDeck.ReadSubs(card)!.Count, SubDeck.GetSubCostumePersonaIDFromCharaData(card)));
        Assert.Null(SubDeck.ReadSubs(new Json()));
    }
}
