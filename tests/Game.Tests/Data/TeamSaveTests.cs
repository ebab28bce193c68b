namespace GlassTide.Tests;

public class TeamSaveTests : TeamTest
{
    readonly List<string> asked = [];
    readonly EndPoints service;
    (int Status, string Text) answer = (0, "");
    object?[] sent = [];

    public TeamSaveTests()
    {
        service = new SceneObject("Service").Add<EndPoints>();
        service.deckServer = (operation, arguments) =>
        {
            asked.Add(operation);
            sent = arguments;
            return answer;
        };
        Build();
    }

    [Fact]
    public void Decks_are_saved_with_cards_and_boosters()
    {
        BoosterDeck.SetData("""{"charas":[{"mst_chara_id":"ren","boosters":[{"persona_id":"10","position":"hp1"},{"position":"hp2"}]}]}""");
        answer = (0, """{"player":{"exp":70}}""");
        Assert.Equal(1, Saved(Team.TeamInfoUpload));
        Assert.Equal(70, ParamWatcher.player!.GetNumber("exp"));
        var arg = (EndPoints.decksave_arg)sent[0]!;
        // Deck 1 is shown: nobody carries another card there but yui, whose slot is beyond the team.
        Assert.Equal("mio 10 0, ren 12 1, yui 13 0, sen  0, kai  0",
            string.Join(", ", arg.charas.Select(chara => $"{chara.Key} {chara.Value.persona_id} {chara.Value.boosters?.Length ?? 0}")));
        Assert.Equal("1 mio 11, 5 ren 12, 202 mio gone, 301 yui 13",
            string.Join(", ", arg.deck.Select(slot => $"{slot.Key} {slot.Value} {arg.deckc[slot.Key]}")));
        Assert.Equal([1, 2, 3, 1001], arg.decks.Values);
        Assert.Equal(1, sent[1]);

        Team.DeckNo = 0;
        Saved(Team.TeamInfoUpload);
        Assert.Equal("11", ((EndPoints.decksave_arg)sent[0]!).charas["mio"].persona_id);
        Team.m_TeamMembers.RemoveAll(member => member.DeckIndex == 1);
        Saved(Team.TeamInfoUpload);
        Assert.Equal(-1, ((EndPoints.decksave_arg)sent[0]!).decks[1]);
    }

    [Fact]
    public void The_home_deck_is_saved_alone()
    {
        BoosterDeck.SetData("""{"charas":[{"mst_chara_id":"yui","boosters":[{"persona_id":"10","position":"hp1"}]}]}""");
        Build(isHome: true);
        Assert.Equal(1, Saved(act => Team.HomeInfoUpload(true, act)));
        var arg = (EndPoints.decksave_arg)sent[0]!;
        Assert.Equal((5, "13", null, true), (arg.charas.Count, arg.charas["yui"].persona_id, arg.charas["yui"].boosters, sent[1]));
        Assert.Equal([new(3, "yui")], arg.deck);
        Assert.Equal([new(0, 1)], arg.decks);
    }

    [Fact]
    public void Sub_cards_go_first_and_only_when_they_changed()
    {
        Assert.Equal(["decksave"], Asked(Team.TeamInfoWithSubUpload));
        Edit(sub => sub.m_level = 9);
        Assert.Equal(["decksave"], Asked(Team.TeamInfoWithSubUpload));
        Assert.Null(Sub_Member.orgscs);

        Edit(sub => sub.m_costumed = true);
        Assert.Equal(["subcardsave", "decksave"], Asked(Team.TeamInfoWithSubUpload));
        Edit(sub => sub.m_position = sub.m_position == "ap1" ? "ap2" : "ap1");
        Assert.Equal(["subcardsave", "decksave"], Asked(Team.TeamInfoWithSubUpload));
        Edit(_ => { });
        Card("10").scs = null;
        Run(Team._SubMemberUpload(null));
        Assert.Equal(("10", 0), (sent[0], ((List<SubDeck.SubPersona>)sent[1]!).Count));

        void Edit(Action<SubDeck.SubPersona> change)
        {
            Sub_Member.selectPersonaIDIndex = 0;
            Sub_Member.orgscs = Card("10").scs!.ConvertAll(sub =>
            {
                var copy = new SubDeck.SubPersona();
                copy.Set(sub);
                return copy;
            });
            Card("10").scs!.ForEach(change);
        }
    }

    [Fact]
    public void Locks_are_saved_or_taken_back()
    {
        Assert.Empty(Asked(act => Team.TeamInfoLockUpload(true, false, act)));
        (Card("10").isLock, Card("11").isLock) = (false, true);
        var (status, request) = (4041, "");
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
        Card("10").isLock = true;
        Assert.Empty(Asked(act => Team.TeamInfoLockUpload(false, false, act)));
        Assert.Equal((false, true), (Card("10").isLock, Card("11").isLock));
    }

    [Fact]
    public void A_kept_reply_gets_the_decks_of_the_moment()
    {
        var heard = new List<(string, int)>();
        answer = (0, """{"decks":[1],"player":{"exp":2},"charas":[3]}""");
        Team._deckInfoUpdate("""{"deck":0,"decks":[],"charas":[]}""", 2, (text, status) => heard.Add((text, status)));
        answer = (4041, "?");
        Team._deckInfoUpdate("{}", 2, (text, status) => heard.Add((text, status)));
        Step();
        Assert.Equal([("""{"deck":0,"decks":[1],"charas":[],"player":{"exp":2}}""", 0), ("", 4041)], heard);
        Assert.Equal(2, sent[0]);
    }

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
        Step(3);
        return count;
    }
}

public class FailedSaveTests : ServicesTest
{
    [Fact]
    public void A_screen_goes_on_when_the_player_has_read_of_the_failure()
    {
        EndPoints.s_inst!.deckServer = (_, _) => (4041, "");
        bool goesOn = false;
        TeamInfo.s_inst!.TeamInfoUpload(() => goesOn = true);
        Player.StepUntil(ErrDlg.IsOpening, 2, "the error window");
        Player.Wait(1);
        Assert.False(goesOn);
        Player.Press(Key.Escape);
        Player.StepUntil(() => goesOn, 2, "the end of the save");
    }
}
