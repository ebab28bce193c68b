/*
 * Checks the lists that the Ranking screen shows besides the exchanges: the ranking table, the
 * duel opponents and the achievements. Each test opens a mode through Open, OpenEvent or
 * EventRooms, and calls Await before it reads rows, since paging and returning fill the list anew.
 * Sent, Change and Fail from the base class let a test count requests, alter a reply or make it
 * fail.
 */
using static GlassTide.Ranking.RankingMode;

namespace GlassTide.Tests;

public class RankingTests : EventTest
{
    /// <summary>
    /// Joins the front and back text of the captions, so a page of ten reads "1位-10位".
    /// </summary>
    static string Places => string.Join("-", SceneObject.All<caption_root>().SelectMany(caption => new[] { caption.m_front!.Text, caption.m_back!.Text }));

    [Fact]
    public void The_table_opens_at_the_player_pages_by_blocks_and_keeps_to_the_top_in_the_next_ranking()
    {
        // The player comes after all shipped pupils, hence the 1. With 40 pupils last would be 41,
        // the opening page 32 to 41 and the one before it 22 to 31.
        int last = Shipped("server/pupils")["pupil"]!.Count + 1;
        var screen = Open(RM_RANKING);
        Assert.Equal($"{last - 9}位-{last}位", Places);
        var mine = SceneObject.All<article_button>().Single(row => row.Plate.Picture == "strip_gold");
        Player.Tap(mine.Owner);
        Player.WaitFor(FriendData.Scene);
        Await<FriendData>();
        Player.Press(Key.Escape);
        Await<Ranking>();

        // This cell leads to the block of better places, the counterpart of "999999999999" in the
        // other lists.
        TapInList(SceneObject.Find("000000000000")!);
        Await<Ranking>();
        Assert.Equal($"{last - 19}位-{last - 10}位", Places);

        Player.Tap("button_top");
        Await<Ranking>();
        // Only three rows on the top page carry a trophy.
        Assert.Equal(3, SceneObject.All<article_button>().Count(row => row.m_ranks.Any(trophy => trophy.Enabled)));
        string title = screen.m_RankingTitle.Text;
        Player.Tap("button_next_table");
        Await<Ranking>();
        Assert.Equal("1位-10位", Places);
        Assert.NotEqual(title, screen.m_RankingTitle.Text);
        Assert.All(SceneObject.All<article_button>(), row => Assert.Equal("物語の生徒", row.m_question.Text));
    }

    [Fact]
    public void The_opponents_are_kept_during_a_talk_and_the_chosen_one_reopens_after_the_final_check()
    {
        OpenEvent("duel");
        Await<Ranking>();
        Player.Tap("button_cp");
        AwaitScene(MyPageV2Kicker.Scene);
        // Loading the scene directly, without the event banner, must find the opponents still
        // there; the single opponentlist request at the end proves it for the whole way.
        Scenes.Load(Ranking.Scene);
        Await<Ranking>();
        var row = SceneObject.All<article_button_pvp>()[0];
        Assert.Equal("deck_strong", row.m_cover.Picture);
        string name = row.m_name.Text;

        Player.Tap(row.Owner);
        Await<Mission_SupportSelect2>();
        Player.TapWhenReady("button_next");
        Await<Mission_FinalCheck>();
        Player.Press(Key.Escape);
        Assert.Equal(name, Await<Mission_SupportSelect2>().enemyName!.Text);
        Player.Press(Key.Escape);
        Await<Ranking>();
        Assert.Equal(5, SceneObject.All<article_button_pvp>().Count);
        Assert.Single(Sent, "opponentlist");
    }

    [Fact]
    public void A_long_press_on_an_opponent_shows_the_profile_and_too_few_BP_offer_a_recovery()
    {
        OpenEvent("duel");
        Await<Ranking>();
        var row = SceneObject.All<article_button_pvp>()[0];
        // The place is taken once and used for down and up, so the press does not move and count
        // as a drag.
        var place = Player.PlaceOf(row.Owner);
        Input.PushMove(place);
        Input.PushDown(place);
        Player.Wait(.8);
        Input.PushUp(place);
        Assert.Equal(row.m_name.Text, Await<FriendData>().m_friendname.Text);
        Player.Press(Key.Escape);
        Await<Ranking>();

        // One BP more than the player has is enough to make the tap ask about BP instead of going
        // on to the duel.
        Mission_Top2.s_selectBP = ParamWatcher.player2.bp + 1;
        Player.Wait(.6);
        Player.Tap(row.Owner);
        Player.Wait(.6);
        Assert.Contains("BP", DialogWords);
        Player.Press(Key.Escape);
        Await<Ranking>();
    }

    [Fact]
    public void Names_are_shown_as_they_are_written()
    {
        // The tags must appear as plain text and the length must not be cut, so both Text and
        // Markup are compared.
        const string Name = "[FF0000][b]😀ながいながいながいながいなまえ";
        Change("get_ranking", reply => reply["accounts"]![0]!["nickname"] = Name);
        Open(RM_RANKING);
        Assert.Contains(SceneObject.All<article_button>(), row => row.m_name is { Text: Name, Markup: false });
    }

    /// <summary>
    /// The last number is how many error windows must be answered before the list is reached: two
    /// for the ranking, one for the others.
    /// </summary>
    [Theory]
    [InlineData(RM_RANKING, "get_ranking", 2)]
    [InlineData(RM_PVP, "opponentlist", 1)]
    [InlineData(RM_FLTEXCHANGE, "get_privilege_list", 1)]
    public void After_a_failed_request_the_list_is_empty_and_can_be_left(Ranking.RankingMode mode, string operation, int requests)
    {
        Fail(operation);
        // With an empty origin the back key leads to the home scene.
        Gallery.EventRooms.Open(mode, from: "");
        for (int i = 0; i < requests; i++)
            Answer(1);
        Assert.True(Await<Ranking>().EmptyNotice.ActiveInScene);
        Player.Press(Key.Escape);
        AwaitScene(MyPageV2Kicker.Scene);
    }

    [Fact]
    public void The_achievements_have_two_pages()
    {
        Open(RM_ACHIEVEMENT);
        Assert.Equal((10, 2), (SceneObject.All<achievement_button>().Count, SceneObject.All<achievement_button>().Count(row => row.m_clear.Active)));
        TapInList(SceneObject.Find("999999999999")!);
        Await<Ranking>();
        // The filter keeps the first row and all from the eighth on. Exactly two titles therefore
        // mean that the second page has eight rows, 11 to 18.
        Assert.Equal(["タイトル11", "タイトル18"], SceneObject.All<achievement_button>().Select(row => row.m_title.Text).Where((_, i) => i is 0 or >= 7));
    }
}
