/*
 * Runs the deck and sub card operations and checks where their outcome shows: in the reply, on the
 * team screens and in the save on the disk. A test builds its argument with Decks, adds cards with
 * Give where it needs special ones, and sends it through Ask, which waits for the answer and
 * checks its status. Operations within a test build on one another, because each starts from what
 * the last one saved. Card ids such as "a0" are hexadecimal text, while sub cards have plain
 * numbers.
 */
namespace GlassTide.Tests;

public class LocalDeckTests : LocalTest
{
    /// <summary>
    /// Sends the decks through the battle screen and then the home screen, and compares the whole
    /// deckload reply as text each time, so a value lost or reordered by either upload shows up.
    /// </summary>
    [Fact]
    public void Decks_come_back_from_the_team_screens_as_they_went()
    {
        var team = TeamInfo.s_inst!;
        var before = Open(isHome: false);
        Assert.Equal((5, 0), (team.DeckCount, team.DeckNo));
        Assert.All(team.m_MemberCardList, card => Assert.NotNull(card.m_pi));
        Assert.Equal(3000, team.GetCardItem("pt_exp")!.Point);
        team.TeamInfoUpload(null);
        Step(3);
        Assert.Equal(before.ToText(), Open(isHome: true).ToText());
        team.HomeInfoUpload(true, null);
        Step(3);
        Assert.Equal(before.ToText(), Open(isHome: false).ToText());

        // Choosing the second deck and putting gen at 0 in place of riku has to make gen the
        // leader of the fighting deck, and both choices must survive a reload.
        team.DeckNo = 1;
        team.GetTeamMembersItem("riku", 1)!.SelectNo = -1;
        team.GetTeamMembersItem("gen", 1)!.SelectNo = 0;
        team.TeamInfoUpload(null);
        Step(3);
        Assert.Equal("gen", ParamWatcher.player!["deck"]!.GetText("leader"));
        Open(isHome: false);
        Assert.Equal((1, 0), (team.DeckNo, team.GetTeamMembersItem("gen", 1)!.SelectNo));

        // Rebuilds the team from a fresh reply. The old state is deleted first, so that what is
        // compared comes from the reply; cards, characters and deck number are then set up in that
        // order.
        Json Open(bool isHome)
        {
            var reply = Ask(Service.deckload(0));
            team.TeamInfoDelete();
            team.TeamInfoInit();
            BoosterDeck.SetData(TeamInfo.jsontext = reply.ToText());
            foreach (var step in new[] { team._init_personas(), team._init_charas(isHome), team._init_DeckNo(false, isHome) })
                team.StartTask(step);
            return reply;
        }
    }

    [Fact]
    public void Leaders_and_places_follow_the_kind_of_deck()
    {
        // Slots from 101 on belong to the second deck: 102 is its place 2. Gen at place 5 and the
        // nameless 103 are left out of the result, while "lost", a card that nobody owns, leaves
        // nagi in the deck without a card.
        var arg = Decks((3, "toma", "5"), (2, "nagi", "lost"), (5, "gen", "8"), (101, "riku", "4"), (102, "iori", "6"), (103, "", ""));
        // 1002 comes out as deck_type 1 led by place 2, hence iori. The first deck keeps the 1 set
        // by Decks: type 0 led by place 1, which is empty, so it has no leader.
        arg.decks[1] = 1002;
        arg.deckc.Remove(102);
        var reply = Ask(Service.decksave(arg, 1));
        Assert.Equal("- 1 0 1, iori 2 1 1", Listed(reply["decks"], "leader", "deck_num", "deck_type", "is_selected"));
        Assert.Equal("2 nagi -, 3 toma ps_toma01", Listed(reply["decks"]![0]["charas"], "position", "mst_chara_id", "mst_persona_id"));
        Assert.Equal(reply["decks"]![0].ToText(), reply["deck"]!.ToText()); // a tour team never becomes the deck that fights
        Assert.Equal("/qn-api/deck/deck_save.api", EndPoints.m_RequestURL);

        // Toma at place 2 leads, not gen at place 4, although gen comes first in the argument. The
        // count of 2 shows that the battle decks saved above are still there.
        reply = Ask(Service.homedecksave(Decks((4, "gen", "8"), (2, "toma", "5")), false));
        Assert.Equal(("toma", 0, 2), (reply["homedeck"]!.GetText("leader"), reply.GetLong("homedeck_setting"), reply["decks"]!.Count));
        Assert.Equal("", Ask(Service.homedecksave(Decks(), true))["homedeck"]!.GetText("leader"));
    }

    [Fact]
    public void The_trait_of_a_deck_stays_with_whoever_had_it()
    {
        (int, string, string) nagi = (1, "nagi", Give("ps_nagi04", "a0")), gen = (2, "gen", Give("ps_gen03", "a1")), iori = (3, "iori", "6");
        // Without saved decks nobody has held the trait before. The three calls below then depend
        // on their order: gen gets it, keeps it when nagi is named first, and leaves it to nobody
        // on going.
        LocalSave.Change(owned => owned["decks"] = Json.Array());
        Assert.Equal(("gen", "0, 1, 0"), Holder(iori, gen, nagi));
        Assert.Equal(("gen", "0, 1"), Holder(nagi, gen));
        Assert.Equal((null, "0, 0"), Holder(nagi, iori));

        (string?, string) Holder(params (int, string, string)[] members)
        {
            var deck = Ask(Service.decksave(Decks(members), 0))["deck"]!;
            return (QuestInfo.ReadDeck(deck).m_tokusei?.m_exe_id, Listed(deck["charas"], "is_tokusei"));
        }
    }

    [Fact]
    public void Boosters_and_sub_cards_go_on_and_come_off_apart()
    {
        const long Large = (1L << 32) + 1; // cut to 32 bits it would be the first sub card
        LocalSave.Change(owned => owned["subpersonas"]![1]["user_subpersona_id"] = Large);
        var arg = Decks((1, "nagi", Give("ps_nagi02", "a0")));
        // The card "lost" is not owned, so its booster at hp1 has to vanish while the one at hp2
        // stays.
        arg.charas["nagi"] = new()
        {
            persona_id = "a0", boosters = [new() { persona_id = "lost", position = "hp1" }, new() { persona_id = "1", position = "hp2" }],
        };
        Ask(Service.decksave(arg, 0));
        // Id 99 belongs to no sub card and must not occupy ap2, which the next entry wants too.
        Ask(Service.subcardsave("a0",
        [
            new() { m_user_subpersona_id = 1, m_position = "ap1" }, new() { m_user_subpersona_id = 99, m_position = "ap2" },
            new() { m_user_subpersona_id = Large, m_position = "ap2", m_costumed = true },
        ]));
        Assert.All(Wearers(Owned), entry =>
            Assert.Equal("sp_yoshino01 ap1 false, sp_yoshino02 ap2 true", Listed(entry["subpersona_infos"], "mst_subpersona_id", "position", "costumed")));
        Assert.False(Owned["charas"]![1].Has("subpersona_infos"));

        // 9 takes off the sub cards and leaves the boosters, 8 then takes off the boosters. The
        // range [..^1] leaves out the last wearer, the card's own entry, where no booster is
        // looked for.
        var reply = Ask(Service.deckload(9));
        Assert.All(Wearers(reply), entry => Assert.Equal(("ps_nagi02", 0), (entry.GetText("mst_persona_id"), entry["subpersona_infos"]!.Count)));
        Assert.All(Wearers(reply)[..^1], entry => Assert.Equal("ps_nagi01 hp2", Listed(entry["boosters"], "mst_persona_id", "position")));
        Assert.All(Wearers(Ask(Service.deckload(8))), entry => Assert.Equal(0, entry["boosters"]!.Count));

        // The same card appears in four places: the fighting deck, the list of decks, the
        // character and the card itself. All have to agree after a change.
        static Json[] Wearers(Json owned) =>
            [owned["deck"]!["charas"]![0], owned["decks"]![0]["charas"]![0], owned["charas"]![0], owned["personas"]!.Items[^1]];
    }

    [Fact]
    public void Sub_cards_stay_on_their_card_when_the_character_wears_another()
    {
        // Card 1 carries sub card 1, a0 carries sub card 2 and a1 none. A character may wear one
        // card and bring another into the deck, so each side must show the sub cards of its own
        // card.
        Ask(Service.subcardsave("1", [new() { m_user_subpersona_id = 1, m_position = "ap1" }]));
        Ask(Service.subcardsave(Give("ps_nagi02", "a0"), [new() { m_user_subpersona_id = 2, m_position = "ap1" }]));
        Give("ps_nagi04", "a1");
        Assert.Equal(("2", "2"), Subs(worn: "a0", inDeck: "a0"));
        Assert.Equal(("", "1"), Subs(worn: "a1", inDeck: "1"));
        Assert.Equal(("1", ""), Subs(worn: "1", inDeck: "a1"));

        (string Character, string Member) Subs(string worn, string inDeck)
        {
            var arg = Decks((1, "nagi", inDeck));
            arg.charas["nagi"] = new() { persona_id = worn };
            var reply = Ask(Service.decksave(arg, 0));
            return (Of(reply["charas"]![0]), Of(reply["deck"]!["charas"]![0]));
        }

        static string Of(Json entry) => Listed(entry["subpersona_infos"] ?? Json.Array(), "user_subpersona_id");
    }

    [Fact]
    public void A_sub_card_leaves_the_card_that_carried_it()
    {
        Ask(Service.subcardsave("1", [new() { m_user_subpersona_id = 1, m_position = "ap1" }, new() { m_user_subpersona_id = 2, m_position = "ap2" }]));
        // Sub card 1 moves from card 1 to card 2. Distinct folds a card and the character wearing
        // it into one line, so an outdated copy on either would appear as an extra line.
        Ask(Service.subcardsave("2", [new() { m_user_subpersona_id = 1, m_position = "ap2" }]));
        var carriers = Owned["personas"]!.Items.Concat(Owned["charas"]!.Items).Where(entry => entry["subpersona_infos"]?.Count > 0);
        Assert.Equal(["1: 2 ap2", "2: 1 ap2"], carriers.Select(entry =>
            $"{entry.GetText("persona_id")}: {Listed(entry["subpersona_infos"], "user_subpersona_id", "position")}").Distinct());
    }

    /// <summary>
    /// Builds an argument whose first deck is led by place 1; a test with a second deck sets
    /// decks[1] itself. Slots must differ, since ToDictionary throws on a repeated key.
    /// </summary>
    internal static EndPoints.decksave_arg Decks(params (int Slot, string Chara, string Card)[] members) => new()
    {
        decks = { [0] = 1 },
        deck = members.ToDictionary(member => member.Slot, member => member.Chara),
        deckc = members.ToDictionary(member => member.Slot, member => member.Card),
    };
}
