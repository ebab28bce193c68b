/*
 * Checks the recovery of BP and EP: which dialog is offered, with which numbers, and what is
 * charged and reported afterwards. The theories call MenuRecovery's calculations directly. The
 * other tests start a whole sequence, press the dialog's buttons through Answer and then compare
 * ParamWatcher's counts and the callback's result.
 */
namespace GlassTide.Tests;

public class RecoveryTests : MissionTest
{
    /// <summary>
    /// With enough jewels the values are held, left, time and cost: 60 minutes give 30, 25, 1, 0,
    /// 5. Without enough, what would be left is missing, so the 25 in the fourth case is hours:
    /// 1510 minutes are 25 hours and 10 minutes. Part minutes are dropped, 59.9 to 59, and waits of
    /// half a minute or below zero take the _max dialog with -1.
    /// </summary>
    [Theory]
    [InlineData("bp", 0, 60, true, "bp_recover_0_1", "30 25 1 0 5")]
    [InlineData("bp", 0, 59.9, true, "bp_recover_0", "30 25 59 5")]
    [InlineData("bp", 0, .5, false, "bp_recover_0_St0_max", "30 -1 5")]
    [InlineData("bp", 1, 1510, false, "mission_bperror_nj_hm", "30 25 10 5")]
    [InlineData("ep", 1, -3, true, "mission_eperror_max", "30 25 -1 5")]
    [InlineData("ep", 0, 90, false, "ep_recover_0_1_St0", "30 1 30 5")]
    public void The_offer_fits_the_time_and_the_purse(string stamina, int mode, double minutes, bool isEnough, string id, string values)
    {
        var dialog = MenuRecovery.JewelDialog(stamina, mode, TimeSpan.FromMinutes(minutes), held: 30, cost: 5, isEnough);
        Assert.Equal((id, values), (dialog.Id, string.Join(' ', dialog.Values)));
        // A brace that remains would mean that the dialog's text has more places than there are
        // values.
        Assert.DoesNotContain("{", Texts.Fill(MsgDlg.Find(id)!.m_message, dialog.Values));
    }

    /// <summary>
    /// The maximum is no ceiling: with 10 of 20, a cost of 25 can be reached and 40 cannot. Someone
    /// already above the maximum, with 25 of 20, cannot reach 30, although 25 and 20 together would
    /// be enough.
    /// </summary>
    [Theory]
    [InlineData(10, 20, 40, MenuRecovery.MaximumTooLow)]
    [InlineData(10, 20, 25, MenuRecovery.Shortage)]
    [InlineData(25, 20, 30, MenuRecovery.MaximumTooLow)]
    public void A_recovery_is_offered_only_if_it_can_reach_the_cost(int current, int maximum, int cost, int mode) =>
        Assert.Equal(mode, MenuRecovery.ShortageMode(current, maximum, cost));

    [Fact]
    public void EP_are_charged_and_delivered_as_the_dialog_says()
    {
        // The account starts with 300 jewels, so this is what must remain after one recovery, both
        // in the dialog's words and in the count.
        int ends = 0, left = 300 - ParamWatcher.GetUseItemCount("ep_recover");
        EPRecoverSeq.StartSeq(_ => ends++, MenuRecovery.Voluntary);
        Player.Wait(.5);
        Assert.Contains($"→ {left}", DialogWords);
        Assert.Contains("EPは減らない", DialogWords);
        Answer(2);
        Answer(1);
        Assert.Equal((1, left, 10, false), (ends, ParamWatcher.GetJewelCount(), ParamWatcher.player2.ep, MsgDlg.IsBgOpening()));

        // With EP just restored there is nothing to offer: the callback comes within the call
        // itself, before any frame, and no dialog opens.
        EPRecoverSeq.StartSeq(_ => ends++, MenuRecovery.Voluntary);
        Assert.Equal((2, false), (ends, MsgDlg.IsBgOpening()));
    }

    [Fact]
    public void A_capsule_is_offered_before_jewels_and_used_up()
    {
        AccountSnapshot.ChangePlayer(player => player["items"]!.Add(new Json { ["mst_item_id"] = "bp_capsule", ["count"] = 1 }));
        // The capsule was added to the account on the server's side. ParamWatcher learns of it
        // only from a reply, so one is fetched and set here.
        ParamWatcher.SetData(Ask(Service.deckload(0)));
        BPRecoverSeq.StartSeq(_ => { }, MenuRecovery.Voluntary);
        Player.Wait(1);
        // Leaving with Escape must not use the capsule up, or the second attempt could not offer
        // it again.
        Player.Press(Key.Escape);
        Player.Wait(1);
        Assert.False(MsgDlg.IsBgOpening());

        BPRecoverSeq.StartSeq(_ => { }, MenuRecovery.Voluntary);
        Player.Wait(.5);
        Assert.Contains("カプセル", DialogWords);
        Answer(2);
        Answer(1);
        Assert.Equal((0, 300), (ParamWatcher.GetItemCount("bp_capsule"), ParamWatcher.GetJewelCount()));
    }

    [Theory]
    [InlineData(true, 2, RelayBPRecoverSeq.Recovered)]
    [InlineData(false, 2, RelayBPRecoverSeq.EventOver)]
    [InlineData(true, 1, RelayBPRecoverSeq.NotRecovered)]
    public void A_relay_is_told_what_came_of_it(bool hasJewels, int button, int expected)
    {
        if (!hasJewels)
            ParamWatcher.player!["items"] = Json.Array();
        int? result = null;
        RelayBPRecoverSeq.StartSeq(outcome => result = outcome, new PlayerInfo { m_bp = 0, m_max_bp = 30 }, "l1_1/0/1");
        Answer(button);
        // Some outcomes are reported at once, others only after a further message, which button 1
        // closes.
        if (result == null)
            Answer(1);
        Assert.Equal((expected, false), (result, MsgDlg.IsBgOpening()));
    }
}
