/*
 * Drives the friend screens through taps and dialogs, against the game's local service. Ask calls
 * the service directly, to prepare a state or to check what a tap has done. Other players answer
 * requests as time passes, so tests move the clock forward to have them agree. Search and
 * OpenProfile are the two ways to a profile; the second hands over a list and a mode in static
 * fields, which must be set before the scene opens.
 */
using static GlassTide.FriendData.DialogMode;

namespace GlassTide.Tests;

public class FriendScreenTests : MenuTest
{
    /// <summary>
    /// The code of the player with the user id 210, whom one test below asks by that number before
    /// searching for this code.
    /// </summary>
    const string Stranger = "100000210";

    [Fact]
    public void A_request_is_sent_from_a_search_and_can_be_withdrawn()
    {
        Search(Stranger);
        Assert.Equal(Stranger, Await<FriendData>().m_friendID.Text);
        Tap("button_request");
        Answer(1);
        Assert.Single(Ask(Service.friendrequestsendlist())["friends"]!.Items);
        Await<FriendData>();
        Tap("button_withdraw");
        Answer(2);
        Await<FriendSearch>();
        Assert.Empty(Ask(Service.friendrequestsendlist())["friends"]!.Items);
    }

    [Theory]
    [InlineData(FriendTop.Scene)]
    [InlineData(MenuTop.Scene)]
    [InlineData(FriendSearch.Scene)]
    public void The_number_of_friends_counts_whoever_has_agreed_in_the_meantime(string scene)
    {
        // Counted before the request, and again on a freshly opened screen after a minute in which
        // the stranger has agreed.
        int friends = CountIn(scene);
        Search(Stranger);
        Await<FriendData>();
        Tap("button_request");
        Answer(1);
        var later = Clock.UtcNow.AddMinutes(1);
        Clock.Calendar = () => later;
        Assert.Equal(friends + 1, CountIn(scene));
    }

    [Fact]
    public void Withdrawing_a_request_that_was_answered_meanwhile_shows_the_new_friend()
    {
        Search(Stranger);
        Await<FriendData>();
        Tap("button_request");
        Answer(1);
        Await<FriendData>();
        // The profile stays open while the request is answered, so it still offers to withdraw it.
        // The service knows better, and a second dialog has to be closed before the new friend
        // appears.
        Clock.UtcNow += TimeSpan.FromMinutes(2);
        Tap("button_withdraw");
        Answer(2);
        Answer(1);
        Assert.True(Await<FriendData>().m_frinedRemove.Owner.Active);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_request_to_somebody_who_has_asked_or_agreed_meanwhile_makes_friends(bool hasAgreed)
    {
        // Here the request goes out before the profile is opened; otherwise the profile is that of
        // somebody who has already asked the player. In both cases the profile on show is out of
        // date when the button is tapped.
        if (hasAgreed)
            Ask(Service.friendrequest(210, null));
        Search(hasAgreed ? Stranger : Ask(Service.friendrequestlist())["friends"]![0].GetText("user_code"));
        string friends = Await<FriendData>().m_friendRequest.m_friendTopbar.m_count1.Text;
        Clock.UtcNow += TimeSpan.FromMinutes(2);
        Tap("button_request");
        Answer(1);
        var profile = Await<FriendData>();
        Assert.True(profile.m_frinedRemove.Owner.Active);
        Assert.NotEqual(friends, profile.m_frinedRemove.m_friendTopbar.m_count1.Text);
    }

    [Theory]
    [InlineData("100000001", "自分自身")]
    [InlineData("42", "見つかりません")]
    public void A_search_without_a_result_says_why_and_the_back_key_clears_it(string code, string words)
    {
        // The first code is the player's own, the second belongs to nobody.
        var search = Search(code);
        Assert.Contains(words, search.m_findError.GetBelow<Label>()!.Text);
        Escape();
        Assert.Equal((false, "", true), (search.m_findError.Active, search.m_searchID.Text, search.CanAct));
    }

    [Theory]
    [InlineData(DM_REQUEST, "button_accept", 1)]
    [InlineData(DM_REQUEST, "button_decline", 0)]
    [InlineData(DM_FRIEND, "button_remove", -1)]
    public void An_answer_is_confirmed_first_and_changes_the_count(FriendData.DialogMode mode, string button, int change)
    {
        var list = Ask(mode == DM_REQUEST ? Service.friendrequestlist() : Service.friendlist());
        int friends = JsonUtil.GetInt(list["friend_status"], "friends_count");
        var profile = OpenProfile(list, mode);
        Tap(button);
        // The first answer backs out, and the profile must take touches again. Only the second
        // carries the change out.
        Answer(1);
        Assert.True(profile.CanAct);
        Tap(button);
        Answer(2);
        AwaitScene(Mission_SupportSelect2.Scene);
        // Compares a newly opened screen with the count that came with the list: accepting adds
        // one, declining leaves it, removing takes one away.
        Assert.Equal($"{friends + change}", Open<FriendTop>(FriendTop.Scene).m_count1.Text);
    }

    [Fact]
    public void An_opponent_has_a_place_and_a_win_rate()
    {
        // The rate comes in tenths of a percent: 523 is shown as 52.3.
        Intercept("opponentinfo", new Json { ["status_code"] = 0, ["target_win_rate"] = 523 });
        var list = Ask(Service.friendlist());
        list["friends"]![0]["rank"] = 7;
        var profile = OpenProfile(list, DM_PVP);
        Assert.Equal(("7位", "52.3 ％"), (profile.m_pvp_number.Text, profile.m_pvp_win.Text));
    }

    [Fact]
    public void The_own_profile_marks_the_leader()
    {
        FriendData.s_DialogMode = DM_USERRANK;
        var leader = Open<FriendData>(FriendData.Scene).m_charaRoot;
        Assert.Equal((true, false), (leader.m_leader.Enabled, leader.m_friend.Enabled));
    }

    [Fact]
    public void The_own_profile_shows_a_trophy_as_soon_as_it_is_won_also_without_a_deck()
    {
        string battle = Ask(Service.event_battle("k1", 101)).GetText("battle_id");
        var pupils = Shipped("server/pupils")["ranking"]!.Items.Single(ranking => ranking.GetText("id") == "kills")["points"]!.Items;
        // Winning with as many kills as the second best pupil has earns the second trophy, hence
        // the counts 0, 1, 0 below.
        int second = (int)pupils.Select(points => points.Long).OrderDescending().ElementAt(1);
        Ask(Service.battlewin(new() { battle_id = battle, killenemies = [.. Enumerable.Repeat("foe", second)] }));
        // The deck is taken out of the save and out of the player already in memory, so that the
        // page finds it in neither.
        Assert.True(LocalSave.Change(owned => owned.Remove("deck")));
        ParamWatcher.player!.Remove("deck");
        FriendData.s_DialogMode = DM_USERRANK;
        var profile = Open<FriendData>(FriendData.Scene);
        Assert.Equal(["0", "1", "0"], profile.m_torophy_counts.Select(cup => cup.m_icon_count!.Text));
        Assert.Equal(("trophy2", "校内番付・大そうじ"), (profile.m_torophy.m_icon!.Picture, profile.m_eventname.Text));
    }

    /// <summary>
    /// The text is split at the line break and trimmed. An empty first line gives no question, so
    /// the second row shows the answer alone, just like a text of one line.
    /// </summary>
    [Theory]
    [InlineData("好きな場所は？\n 桟橋 ", "好きな場所は？|桟橋")]
    [InlineData("\n 桟橋", "桟橋")]
    [InlineData("桟橋", "桟橋")]
    [InlineData("", "")]
    public void A_greeting_has_a_question_only_with_two_lines(string greeting, string shown)
    {
        var list = Ask(Service.friendlist());
        list["friends"]![0]["salutation"] = greeting;
        OpenProfile(list, DM_FRIEND);
        Assert.Equal(shown, string.Join('|', SceneObject.Find("Greeting")!.GetAllBelow<Label>().Select(label => label.Text)));
    }

    int CountIn(string scene)
    {
        if (scene == FriendTop.Scene)
            return int.Parse(Open<FriendTop>(scene).m_count1.Text);
        if (scene == FriendSearch.Scene)
            return int.Parse(Open<FriendSearch>(scene).m_friendTopbar.m_count1.Text);
        var menu = Open<MenuTop>(scene);
        Tap("button_playerinformation");
        // The menu writes more than the number into its label, so the part before the first space
        // is taken.
        return int.Parse(menu.m_playerinformation.m_friendnumber.Text.Split(' ')[0]);
    }

    FriendSearch Search(string code)
    {
        var search = Open<FriendSearch>(FriendSearch.Scene);
        Tap("Code");
        Player.Type(code);
        Tap("button_search");
        return search;
    }

    FriendData OpenProfile(Json list, FriendData.DialogMode mode)
    {
        // The list goes over as text, so whatever a test has changed in it, such as a rank or a
        // greeting, reaches the screen. The first friend in it is the one shown.
        TeamInfo.jsontext = list.ToText();
        FriendData.s_DialogMode = mode;
        FriendData.s_friendUID = JsonUtil.GetInt(list["friends"]![0], "user_id");
        return Open<FriendData>(FriendData.Scene);
    }
}
