/*
 * Plays one long way through the game on a single player state: home, a talk with a present, a
 * draw, the detail of what was drawn, the stamp sheet and home again. Each stretch depends on the
 * one before, because the draw's persona and its stamp are looked for later on other screens. The
 * order of the taps therefore cannot be changed freely.
 */
namespace GlassTide.Tests;

/// <summary>The way of looks/talk-and-draw.txt, without a window.</summary>
public class TalkAndDrawTests : SelectionTest
{
    [Fact]
    public void From_home_through_a_talk_with_a_present_a_draw_its_detail_and_the_sheet_and_back()
    {
        GoHome();
        Player.Tap("button_commu");
        AwaitPick();
        // The partner is whoever is offered first, so the name is kept to look up the same person
        // after the talk.
        string partner = Offered[0];
        Pick(partner);
        Player.TapWhenReady("button_gift");
        Player.TapWhenReady("gift_0000/giftbase");
        Player.TapWhenReady("boost_0998/boostbase");
        PlayTalk();
        AwaitPick();
        // The talk must have raised the partner's dp above zero in the owned data.
        Assert.True(EndPoints.pick_deck_chara(partner, Owned["charas"])!.GetLong("dp") > 0);
        Back();
        AwaitHome();

        var visitor = new GachaPlayer(Player);
        Player.Tap("button_gacha");
        visitor.AwaitList();
        visitor.Show("000020_Special");
        visitor.DrawUntilReveal("000020_Special/button1");
        Player.Tap("card_reveal/Backdrop");
        Player.Wait(4);
        Player.Tap("fullscreenBtn"); // the stamp is on its sheet
        visitor.Await(GachaTopGUI.Phase.Result);
        visitor.OpenDetail("Slot11");
        // A newly drawn persona is added at the end of the owned list, so the detail in Slot11
        // must show the last one.
        Assert.Equal(Owned["personas"]!.Items[^1].GetText("mst_persona_id"), Character_CardDetail.SelectIDInfo.cname);
        Back();
        Player.Wait(1);
        visitor.LeaveResult();

        visitor.Show("000020_Special");
        Player.Tap("000020_Special/g_dawn");
        Player.Wait(1);
        // Exactly one stamp: the draw has put one on, and looking at the sheet again must not add
        // to it.
        Assert.Single(GachaPlayer.Gui.m_SheetRoot.GetAllBelow<Sprite>(), sprite => sprite.Owner.Name == "Stamp" && sprite.Alpha == 1);
        Back();
        visitor.AwaitList();
        Back();
        AwaitHome();
    }
}
