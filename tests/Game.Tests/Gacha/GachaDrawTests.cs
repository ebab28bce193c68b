/*
 * Plays whole draws by taps, from the list through the reveal to the result and back, and compares
 * the cards on screen with those the account holds. GachaPlayer walks the screen and waits for
 * each phase, so a test can stop at the reveal or go on to the result. Besides plain draws it
 * covers ten cards, the lesson, a save that fails and a refused payment. GachaKillTests launches
 * the entire game instead, since there the data must outlive a restart.
 */
using System.Reflection;
using GlassTide.Gallery;
using static GlassTide.GachaTopGUI;

namespace GlassTide.Tests;

public class GachaDrawTests : GachaScreenTest
{
    /// <summary>
    /// One id for each place, empty where no card lies. A single draw fills the last place, Slot11;
    /// ten cards fill the first ten.
    /// </summary>
    static string[] Slots => [.. Gui.getCardsPos.Select(slot => slot.GetBelow<Card>()?.m_mst_persona_id ?? "")];

    [Theory]
    [InlineData("tab_special", $"{Memory}/button1")]
    [InlineData("tab_event", "000030_Event/button1")]
    [InlineData("tab_ticket", "0000_ticket")]
    [InlineData("tab_normal", "000040_Normal/button1")]
    public void A_draw_is_free_and_the_revealed_card_is_owned(string tab, string button)
    {
        Open();
        int before = Hand.Count;
        // The items are compared as text before and after, so any cost would show. The same cells
        // afterwards mean that the player is back on the tab he drew from.
        string items = Me["items"]!.ToText();
        Player.Tap($"Tabs/{tab}");
        string cells = ShownCells;
        Visitor.DrawUntilResult(button);
        Assert.Equal((before + 1, Hand[^1].GetText("mst_persona_id")), (Hand.Count, Slots[^1]));
        Visitor.LeaveResult();
        Assert.Equal((items, cells), (Me["items"]!.ToText(), ShownCells));
    }

    [Fact]
    public void Holding_the_card_opens_its_detail_and_closing_that_returns_to_the_result()
    {
        Open();
        Visitor.DrawUntilResult($"{Memory}/button1");
        Visitor.OpenDetail("Slot11");
        Assert.Equal(Slots[^1], Character_CardDetail.SelectIDInfo.cname);
        Player.Press(Key.Escape);
        Player.Wait(1);
        // The first Escape closes the detail alone and the result stays; the second one leaves the
        // result.
        Assert.Equal((false, Phase.Result), ((bool)SceneObject.Find(Character_CardDetail.Scene), Gui.ph));
        Player.Press(Key.Escape);
        Visitor.AwaitList();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Ten_cards_end_in_their_slots_with_the_rarest_last(bool skips)
    {
        Open();
        // Has to be set before the draw, as it turns the answer for a single card into ten.
        Gui.AmendDraw = Draws.MakeTen;
        Visitor.DrawUntilReveal($"{Memory}/button1");
        if (skips)
            Player.Tap("card_reveal/skip");
        for (int card = 0; !skips && card < 10; card++)
        {
            Visitor.Await(Phase.AwaitTap);
            Player.Tap("card_reveal/Backdrop");
            // Lets the phase move on, so that the next turn does not take the card just tapped for
            // the next one.
            Player.Step(2);
        }
        Player.TapWhenReady("chara_window/ok", 20);
        Visitor.Await(Phase.Result);
        // The first three characters of each id are cut off before comparing. All cards ending in
        // 01 come before those ending in 04.
        Assert.Equal("imoto01 iori01 kanon01 riku01 toma01 gen01 sorane01 riku04 toma04 nagi04", string.Join(' ', Slots[..10].Select(id => id[3..])));
        Visitor.LeaveResult();
    }

    [Fact]
    public void The_lesson_draws_through_its_own_window_and_then_gives_the_screen_back()
    {
        SetCount("gacha_initial_ticket", 1);
        Tutorial.Init(Tutorial.PROGRESS_END_NO);
        ParamWatcher.SetData(Ask(Service.login_check(false)));
        // The local login counts every lesson as given.
        var given = typeof(EndPoints).GetField("m_TutorialAdd", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(Service);
        ((Dictionary<string, bool>)given!).Clear();
        // Makes the first gacha cost the one ticket given above, so that the lesson's draw can be
        // paid with it.
        ChangeList(static reply => reply["gachas"]![0]["require_item_id"] = "gacha_initial_ticket");
        Open();
        var pupil = new Gallery.Pupil(Player);
        pupil.Obey();
        Player.TapWhenReady("TutorialGacha1");
        Player.TapWhenReady("button_yes");
        // Either may come first: the reveal itself, or words of the host that need a tap before
        // it.
        Player.StepUntil(() => Gui.ph == Phase.AwaitTap || Gui.m_ADVGacha.nextBtn!.hit!.IsRunning, 20, "the host's words or the reveal");
        if (Gui.ph != Phase.AwaitTap)
            Player.Tap("fullscreenBtn");
        Visitor.Await(Phase.AwaitTap);
        Player.Tap("card_reveal/Backdrop");
        Visitor.Await(Phase.Result);
        Player.TapWhenReady("result_back");
        pupil.FinishLesson();
        Player.TapWhenReady("Tabs/tab_ticket");
        Assert.Equal((null, selectTabNo.Ticket), (Tutorial.GetSoloProgress("gacha"), selectTab));
    }

    [Fact]
    public void A_draw_that_cannot_be_saved_says_so_and_gives_the_list_back()
    {
        Open();
        int before = Hand.Count;
        // The file is blocked only until the error shows. By the time the dialog is closed saving
        // works again, yet the draw must have left neither a card in the hand nor an actor in the
        // cast.
        WhileBlocked("savedata.data", () =>
        {
            Player.Tap($"{Memory}/button1");
            Player.TapWhenReady("Button2");
            Player.StepUntil(ErrDlg.IsOpening);
        });
        Player.TapWhenReady("Button1");
        Visitor.AwaitList();
        Assert.Equal(before, Hand.Count);
        Assert.Empty(ADVCmds.castDic);
    }

    /// <summary>
    /// Status 4028 names the currency that was asked for; 4027 speaks of items in general, even for
    /// jewels.
    /// </summary>
    [Theory]
    [InlineData(4028, "jewel", "共鳴石が")]
    [InlineData(4028, "support_point", "サポートポイントが")]
    [InlineData(4028, "ev_starglass", "専用ポイントが")]
    [InlineData(4027, "jewel", "アイテムを")]
    public void A_refused_payment_names_the_currency(int status, string item, string text)
    {
        var dialog = DrawErrorText(status, item)!;
        Assert.StartsWith(text, dialog.m_message);
        Assert.Equal($"コード：{status}", dialog.m_title);
    }
}

public class GachaKillTests : BootTest
{
    [Fact]
    public void A_card_and_its_stamp_survive_a_kill_in_the_middle_of_the_reveal()
    {
        var visitor = new GachaPlayer(Player);
        Install();
        OpenGacha();
        visitor.DrawUntilReveal("000010_Special/button1");
        string drawn = GachaPlayer.Gui.m_carddisp.m_card!.m_mst_persona_id;
        // The card is already in the save while its reveal waits for a tap. Its own id is kept to
        // find it again after the restart.
        string id = LocalSave.Read()["edit_start"]!["personas"]!.Items[^1].GetText("persona_id");

        // Launches again without leaving the reveal, which is the kill.
        OpenGacha();
        Assert.Equal("スタンプ 1/8", SceneObject.Find("000020_Special")!.Child("infobase/Label_info")!.Get<Label>()!.Text);
        var opening = TeamInfo.s_inst!.StartTask(CardRooms.OpenList(Character_CardSelect.ListMode.LM_NORMAL));
        // The card list is built over several frames and can be asked for a card only when that is
        // done.
        Player.StepUntil(() => opening.IsDone);
        Assert.Equal(drawn, TeamInfo.s_inst.GetCardItem(id)!.name);

        void OpenGacha()
        {
            LaunchToTitle();
            Touch();
            ReachHub();
            Scenes.Load(GachaTopGUI.Scene);
            visitor.AwaitList();
        }
    }
}
