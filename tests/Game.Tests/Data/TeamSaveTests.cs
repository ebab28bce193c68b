/*
 * Checks what the team store sends and keeps when decks, sub cards and locks are saved. The
 * constructor puts the shared reply into the local save and builds the store from it; a test then
 * changes cards or decks, runs a save through Saved or Asked, and reads the last request or the
 * local save. Saved also proves that the callback came exactly once. The second class plays the
 * same save on a running game, where a failed write must hold the screen back.
 */
namespace GlassTide.Tests;

public class TeamSaveTests : TeamTest
{
    /// <summary>
    /// Addresses that the fake server was asked for; Asked empties the list before a save.
    /// </summary>
    readonly List<string> asked = [];

    public TeamSaveTests()
    {
        new SceneObject("Service").Add<EndPoints>();
        var owned = Json.Parse(Reply)!;
        // The reply has no player of its own. This nickname is looked for in ParamWatcher after a
        // save, to show that the stored player reaches it.
        owned["player"] = new Json { ["initialized"] = 1, ["nickname"] = "澪" };
        LocalSave.Write(new() { ["edit_start"] = owned, ["mainmenu"] = new Json() });
        Build();
    }

    static Json Sent => EndPoints.m_RequestArgs!;

    [Fact]
    public void Decks_are_saved_with_cards_and_boosters()
    {
        // The slot hp2 has no card and is left out, so ren is sent with one booster.
        BoosterDeck.SetData("""{"charas":[{"mst_chara_id":"ren","boosters":[{"persona_id":"10","position":"hp1"},{"position":"hp2"}]}]}""");
        Assert.Equal(1, Saved(Team.TeamInfoUpload));
        Assert.Equal("澪", ParamWatcher.player!.GetText("nickname"));
        // Deck 1 is shown: nobody carries another card there but yui, whose slot is beyond the team.
        Assert.Equal("mio 10 0, ren 12 1, yui 13 0, sen  0, kai  0", string.Join(", ", Sent["charas"]!.Items
            .Select(chara => $"{chara.GetText("mst_chara_id")} {chara.GetText("persona_id")} {chara["boosters"]!.Count}")));
        // Only positions 1 to 5 are sent: deck 1 has ren at 0 and yui at 6 and becomes empty. The
        // card id "gone" belongs to no owned card but is sent unchanged.
        Assert.Equal(["1 mio 11, 5 ren 12", "", "2 mio gone", "1 yui 13"], Sent["deck"]!.Items.Select(Members));
        // Numbers run within a deck type, so the fourth deck, the first of type 1, gets number 1
        // again.
        Assert.Equal([(1, 0, 0), (2, 0, 1), (3, 0, 0), (1L, 1L, 0L)],
            Sent["deck"]!.Items.Select(deck => (deck.GetLong("deck_num"), deck.GetLong("deck_type"), deck.GetLong("is_selected"))));

        // The card sent for a character follows the shown deck: mio has card 11 in deck 0, where
        // deck 1 left her with 10. A deck with no member entries left is sent with the number -1.
        Team.DeckNo = 0;
        Saved(Team.TeamInfoUpload);
        Assert.Equal("11", Sent["charas"]![0].GetText("persona_id"));
        Team.m_TeamMembers.RemoveAll(member => member.DeckIndex == 1);
        Saved(Team.TeamInfoUpload);
        Assert.Equal(-1, Sent["deck"]![1].GetLong("deck_num"));
    }

    [Fact]
    public void The_home_deck_is_saved_alone()
    {
        BoosterDeck.SetData("""{"charas":[{"mst_chara_id":"yui","boosters":[{"persona_id":"10","position":"hp1"}]}]}""");
        Build(isHome: true);
        Assert.Equal(1, Saved(act => Team.HomeInfoUpload(true, act)));
        Assert.Equal((5, 1), (Sent["charas"]!.Count, Sent.GetLong("homedeck_setting")));
        // The booster set for yui above is absent here: a home save sends characters without
        // boosters, and its deck is one object instead of a list.
        Assert.Equal("""{"mst_chara_id":"yui","persona_id":"13"}""", Sent["charas"]![2].ToText());
        Assert.Equal("3 yui 13", Members(Sent["deck"]!));
    }

    [Fact]
    public void Sub_cards_go_first_and_only_when_they_changed()
    {
        Assert.False(SavesSubCards());
        // A new level does not count as a change, while the costume and the position do. The
        // upload also drops the backup, so orgscs is null afterwards and the next edit must take a
        // new one.
        Edit(sub => sub.m_level = 9);
        Assert.False(SavesSubCards());
        Assert.Null(Sub_Member.orgscs);

        Edit(sub => sub.m_costumed = true);
        Assert.True(SavesSubCards());
        Edit(sub => sub.m_position = sub.m_position == "ap1" ? "ap2" : "ap1");
        Assert.True(SavesSubCards());
        // Takes a fresh backup without changing anything; it has to come before scs is set to
        // null, because Edit walks through that list.
        Edit(_ => { });
        Card("10").scs = null;
        Run(Team._SubMemberUpload(null));
        Assert.Equal("""[{"user_persona_id":"10","user_subpersonas":[],"costumed_subpersona_id":0}]""", Sent["subpersonas"]!.ToText());

        bool SavesSubCards()
        {
            // The key is removed from the local save first, so finding it again after the save
            // proves that the sub cards were sent and stored. The last address must be that of the
            // deck save, which therefore comes second.
            LocalSave.Change(owned => owned["personas"]![0].Remove("subpersona_infos"));
            Assert.Equal(1, Saved(Team.TeamInfoWithSubUpload));
            Assert.EndsWith("/deck_save.api", EndPoints.m_RequestURL);
            return LocalSave.Read()["edit_start"]!["personas"]![0].Has("subpersona_infos");
        }

        void Edit(Action<SubDeck.SubPersona> change)
        {
            Sub_Member.selectPersonaIDIndex = 0;
            // The backup must be taken before the change, since the upload compares the two. Index
            // 0 and card 10 have to mean the same card.
            Sub_Member.initSelectSubPersonaIDIndex(doBackup: true);
            Card("10").scs!.ForEach(change);
        }
    }

    [Fact]
    public void Locks_are_saved_or_taken_back()
    {
        // Nothing has changed yet, so no request goes out, but the callback still comes.
        Assert.Empty(Asked(act => Team.TeamInfoLockUpload(true, false, act)));
        (Card("10").isLock, Card("11").isLock) = (false, true);
        var (status, request) = (4041, "");
        // The handler reads status when it is called, so setting the variable later changes the
        // next answer without a new server.
        Http.Server = call =>
        {
            asked.Add(call.Address);
            request = Json.Parse(call.Body)!.ToText();
            return new HttpReply(200, $$"""{"status_code":{{status}},"behavior_code":0}""");
        };
        Assert.Equal(["/qn-api/card/card_lock.api"], Asked(act => Team.TeamInfoLockUpload(true, false, act)));
        Assert.StartsWith("""{"lock_personas":["11"],"unlock_personas":["10"],""", request);

        status = 0;
        Asked(act => Team.TeamInfoLockUpload(true, false, act));
        // After the accepted save card 10 is unlocked. Locking it and calling with false sends
        // nothing and puts the saved value back.
        Card("10").isLock = true;
        Assert.Empty(Asked(act => Team.TeamInfoLockUpload(false, false, act)));
        Assert.Equal((false, true), (Card("10").isLock, Card("11").isLock));
    }

    [Fact]
    public void A_kept_reply_gets_the_decks_of_the_moment()
    {
        var heard = new List<(string, int)>();
        LocalSave.Change(owned => owned["decks"] = Json.Array(1));
        // The reply's empty deck list is replaced by the [1] of the local save, and the player is
        // added. This call must finish before the folder below blocks writing; the second call
        // then reports NotSaved with no text.
        Team._deckInfoUpdate("""{"deck":0,"decks":[],"charas":[]}""", 2, (text, status) => heard.Add((text, status)));
        Step();
        Directory.CreateDirectory(Path.Combine(Home, "savedata.data.new")); // in the way of the next write
        Team._deckInfoUpdate("{}", 8, (text, status) => heard.Add((text, status)));
        Step();
        ExpectLog("could not be saved");
        string player = AccountSnapshot.ReadPlayer()!.ToText();
        Assert.Equal([($$"""{"deck":0,"decks":[1],"charas":[],"player":{{player}}}""", 0), ("", EndPoints.NotSaved)], heard);
    }

    static string Members(Json deck) => string.Join(", ", deck["charas"]!.Items
        .Select(member => $"{member.GetLong("position")} {member.GetText("mst_chara_id")} {member.GetText("persona_id")}"));

    /// <summary>
    /// Returns the field itself, which the next call clears, so a result must be compared at once.
    /// </summary>
    List<string> Asked(Action<Action> save)
    {
        asked.Clear();
        Assert.Equal(1, Saved(save));
        return asked;
    }

    /// <summary>How often the save told that it was over.</summary>
    static int Saved(Action<Action> save)
    {
        int count = 0;
        save(() => count++);
        // Three frames pass before the count is read, so a callback that comes a little late or
        // twice is counted too.
        Step(3);
        return count;
    }
}

public class FailedSaveTests : ServicesTest
{
    [Fact]
    public void A_screen_goes_on_when_the_player_has_read_of_the_failure()
    {
        AccountSnapshot.Read();
        Directory.CreateDirectory(Path.Combine(Home, "savedata.data.new")); // in the way of the next write
        bool goesOn = false;
        TeamInfo.s_inst!.TeamInfoUpload(() => goesOn = true);
        Player.StepUntil(ErrDlg.IsOpening, 2, "the error window");
        ExpectLog("could not be saved");
        // A second with the error window open shows that the callback waits for the key and not
        // for time.
        Player.Wait(1);
        Assert.False(goesOn);
        Player.Press(Key.Escape);
        Player.StepUntil(() => goesOn, 2, "the end of the save");
    }
}
