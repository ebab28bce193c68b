/*
 * Checks the party list in its support, friend, request and opponent modes, and two helpers that
 * need no list: the login age and the rank badge. The list tests open a mode, act on its cells or
 * buttons, and then look at the next scene and at the static fields through which the choice is
 * handed over. The badge tests work on a bare copy of the template.
 */
using GlassTide.Gallery;
using static GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide.Tests;

public class PlayerListTests : PartyTest
{
    [Fact]
    public void A_support_from_a_later_page_goes_to_the_final_check()
    {
        Mission_Top2.s_selectQuest = "q1_1";
        var list = OpenParty(LM_SUPPORT);
        Assert.Equal((false, true), (list.m_arrowLeft.Active, list.m_arrowRight.Active));
        Player.Wheel("000/texture_chara", -1);
        // The list needs time to come to rest on a page before pageIndex can be relied on.
        Player.Wait(.7);
        Assert.Equal(1, list.mCenter.pageIndex);
        Player.Tap("arrowR");
        AwaitList();
        // The index moves with the page, so the tapped cell is one that paging has reached: on
        // page 2 it would be cell 5.
        var chosen = Cells[list.mCenter.pageIndex + 3];
        int user = chosen.m_pInfo.pID;
        Assert.True(chosen.icon.Texture != null && chosen.m_cardBase.m_base.Texture != null);
        TapFace(chosen);
        Await<Mission_FinalCheck>();
        // The choice is kept twice, as the selected id and in the support data for the battle.
        // Both must name the same user.
        Assert.Equal((user, user), (TeamInfo.s_selectSupport, JsonUtil.GetInt(BattleInfo2.s_inst!.supportJson, "user_id")));
        Player.Press(Key.Escape);
        AwaitList();
        Player.Press(Key.Escape);
        AwaitScene(Outside);
    }

    [Fact]
    public void A_support_shows_its_helper_in_the_list_and_before_the_fight()
    {
        Mission_Top2.s_selectQuest = "q1_1";
        OpenParty(LM_SUPPORT);
        Assert.Equal("CharaFace_sc_sumi", ShownIn(Cells[0].Helpers));
        // A support who is not a friend shows no helper, though the cell has the same parts.
        Assert.Equal("", ShownIn(Cells.Find(cell => !cell.m_pInfo.friend)!.Helpers));
        TapFace(Cells[0]);
        Await<Mission_FinalCheck>();
        // The helpers of all members are joined without a separator, so the match also proves that
        // nobody but the support shows one.
        Assert.Equal("CharaFace_sc_sumi", string.Concat(SceneObject.All<Mission_FinalCheck>().Single().m_Graphs.Select(member => ShownIn(member.Helpers))));
    }

    /// <summary>
    /// No return scene is given here, so the mode alone decides where the player ends up once the
    /// error is answered.
    /// </summary>
    [Theory]
    [InlineData(LM_SUPPORT, "support_select", Mission_Top2.Scene)]
    [InlineData(LM_FRIENDLIST, "friendlist", "FriendTop")]
    public void A_list_that_cannot_be_had_says_so_and_leaves(Mission_SupportSelect2.ListMode mode, string operation, string next)
    {
        Refuse(operation);
        TeamInfo.s_inst!.StartTask(PartyRooms.Open(mode));
        Player.StepUntil(ErrDlg.IsOpening);
        Answer(1);
        AwaitScene(next);
    }

    [Fact]
    public void All_requests_are_rejected_only_after_a_yes()
    {
        var list = OpenParty(LM_FRIENDREQUEST);
        Assert.Equal(("3", 3), (list.m_freindAllagreement.m_friendTopbar.m_count.Text, Cells.Count));
        Player.Tap("button_reject");
        // Answer 1 declines. The service is asked directly, since the list on screen alone
        // wouldn't prove that the three requests are still there.
        Answer(1);
        Assert.Equal(3, Ask(Service.friendrequestlist())["friends"]!.Count);
        Player.TapWhenReady("button_reject");
        // Answer 2 confirms, and only then is the list left. Opened again, it is empty and its
        // agreement button is disabled.
        Answer(2);
        AwaitScene("FriendTop");
        list = OpenParty(LM_FRIENDREQUEST);
        Assert.Equal((0, false), (Cells.Count, list.m_freindAllagreement.m_agreementButton.Enabled));
    }

    [Fact]
    public void A_friend_leads_to_the_profile()
    {
        OpenParty(LM_FRIENDLIST);
        int user = Cells[0].m_pInfo.pID;
        Assert.True(Cells[0].m_friend.Enabled);
        TapFace(Cells[0]);
        AwaitScene(FriendData.Scene);
        Assert.Equal((user, FriendData.DialogMode.DM_FRIEND), (FriendData.s_friendUID, FriendData.s_DialogMode));
    }

    [Fact]
    public void The_opponent_is_shown_hidden_again_and_challenged()
    {
        TeamInfo.s_inst!.StartTask(PartyRooms.OpenOpponent());
        var list = AwaitList();
        var reply = Json.Parse(Mission_SupportSelect2.s_EnemyDeckJson)!;
        Assert.Equal(reply["vs_player"]!.GetText("nickname"), list.enemyName!.Text);
        Assert.Equal(reply["vs_deck"]!["charas"]!.Count, list.enemyDeck.Count(cell => cell.icon.Texture != null));
        Player.Press(Key.Escape);
        Player.Wait(.5);
        // Escape doesn't destroy the list: it goes back to the loading mode, drops the deck reply
        // and stops taking input. That is why the same object can be called again below.
        Assert.Equal((LM_PVPLOAD, null, false), (Mission_SupportSelect2.s_ListMode, Mission_SupportSelect2.s_EnemyDeckJson, list.CanAct));
        list.OnCallFromRankingDisp();
        AwaitList();
        Player.Tap("button_next");
        AwaitScene(Mission_FinalCheck.Scene);
        Assert.Equal(Mission_FinalCheck.FinalCheckMode.FCM_PVP, Mission_FinalCheck.s_FinalCheckMode);
    }

    /// <summary>
    /// The stamp carries no offset and is written nine hours ahead of UTC, so LoginAge must read it
    /// that way. Ages are rounded down: 23.99 hours give 23 hours and 49 hours give 2 days. A login
    /// 5 hours in the future counts as 0 hours.
    /// </summary>
    [Theory]
    [InlineData(23.99, "23時間")]
    [InlineData(24, "1日")]
    [InlineData(49, "2日")]
    [InlineData(-5, "0時間")]
    public void The_last_login_is_told_in_hours_or_days(double hoursAgo, string expected) =>
        Assert.Equal(expected, Mission_SupportSelect2.LoginAge(
            Clock.UtcNow.AddHours(9 - hoursAgo).ToString("yyyy-MM-dd HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture)));

    /// <summary>
    /// The result is the number of S pictures, -1 for a rank with a single picture of its own, or 0
    /// for an unknown rank, which falls back to plain text. Full-width letters count like normal
    /// ones: "ＳＳ＋" gives 2, with a plus and two S pictures.
    /// </summary>
    [Theory]
    [InlineData("ＳＳ＋", 2, "ss_plus ss_s ss_s")]
    [InlineData("SSS", 3, "fx sss_s sss_s sss_s")]
    [InlineData("SSS-", 3, "fx1 ssss_minus sss_s sss_s sss_s")]
    [InlineData("B", -1, "fx1 playerrank_b")]
    [InlineData("Z", 0, "")]
    public void A_rank_is_put_together_from_its_parts(string rank, int rankClass, string shown)
    {
        var badge = SceneFiles.Template("party/rank_badge")!.Copy().Get<playerrank_assets2>()!;
        Assert.Equal(rankClass, badge.SetRankFromText(rank, isFlash: false, isUnderS: true));
        Sprite?[] sprites = [badge.m_spritefx!.Get<Sprite>(), badge.m_spritefx1!.Get<Sprite>(), .. badge.m_sprites, badge.m_spriteetc];
        // Both effect sprites can carry the picture "glow", so they are told apart by the name of
        // their object.
        Assert.Equal(shown, string.Join(' ', sprites.Where(one => one!.Owner.Active).Select(one => one!.Picture == "glow" ? one.Owner.Name : one.Picture)));
        Assert.Equal(rankClass == 0, badge.m_text!.Owner.Active);
    }

    [Fact]
    public void Every_rank_of_the_table_has_a_badge()
    {
        var badge = SceneFiles.Template("party/rank_badge")!.Copy().Get<playerrank_assets2>()!;
        // A result of 0 or more is not enough by itself: the rank must then also have sprite
        // names. So a new rank in the table without pictures fails here.
        Assert.All(ParamWatcher.mst_lvup_urank_array, rank => Assert.True(
            badge.SetRankFromText(rank.rank_name, isFlash: false, isUnderS: true) < 0 || RankBadge.GetRankSpriteNamesFromText(rank.rank_name) != null));
    }
}
