/*
 * Plays stamp sheets on the gacha screen against the game's service: looking at one, filling it,
 * keeping or changing it, and being refused. Draws that only prepare a state go straight to the
 * service before the screen is opened, which then reads the counts they led to. The draw under
 * test goes through the visitor, and the banner's labels and the visible stamps are compared with
 * each other afterwards.
 */
namespace GlassTide.Tests;

public class GachaSheetTests : GachaScreenTest
{
    const string SheetButton = $"{Dawn}/g_dawn", Stamps = "infobase/Label_info";

    /// <summary>
    /// Only stamps at full alpha count, so one that is still fading in is not taken for shown.
    /// </summary>
    static int StampsShown => Gui.m_SheetRoot.GetAllBelow<Sprite>().Count(sprite => sprite.Owner.Name == "Stamp" && sprite.Alpha == 1);

    [Fact]
    public void A_stamp_pays_once_however_often_the_sheet_is_looked_at()
    {
        Open();
        // The presents are counted before the draw, so the one added at the end can only come from
        // the draw's stamp; two visits to the sheet must not add another.
        int presents = Get(Service.giftboxlist())["presents"]!.Count;
        Visitor.DrawUntilResult($"{Memory}/button1");
        Visitor.LeaveResult();
        for (int visit = 0; visit < 2; visit++)
        {
            Assert.Equal("スタンプ 1/8", TextOf(Dawn, Stamps));
            Player.Tap(SheetButton);
            Player.Wait(1);
            Assert.Equal(1, StampsShown);
            Player.Press(Key.Escape);
            Visitor.AwaitList();
            Open();
        }
        Assert.Equal(presents + 1, Box.Count);
    }

    [Fact]
    public void Changing_a_full_sheet_starts_a_fever_that_ends_by_the_clock()
    {
        // Eight draws fill the eight places without playing eight cut-ins.
        for (int draw = 0; draw < 8; draw++)
            Ask(Service.gacha("g_dawn", false, "jewel", 0));
        Open();
        Player.Tap(SheetButton);
        // Keeping the full sheet must leave it at 8/8, and the guide then tells that it takes no
        // more stamps.
        Player.TapWhenReady("button_keep");
        Visitor.AwaitList();
        Assert.Equal("スタンプ 8/8", TextOf(Dawn, Stamps));
        Player.StepUntil(static () => Gallery.Pupil.GuideWords().Contains("もう増えません"), 5, "that the guide tells of the full sheet");

        Player.Tap(SheetButton);
        Player.Wait(1);
        // Button1 calls the change off and leaves the sheet open, which is why button_change can
        // be tapped again; Button2 confirms it.
        foreach (string answer in (string[])["Button1", "Button2"])
        {
            Player.TapWhenReady("button_change");
            Player.TapWhenReady(answer);
        }
        Visitor.AwaitList();
        var banner = Gui.FindBanner("banner_dawn")!;
        Assert.Equal(("スタンプ 0/8", "2", 0), (TextOf(Dawn, Stamps), TextOf(Dawn, "stepbase/Label_step"), StampsShown));
        Assert.True(banner.m_goFever!.Active && Gui.m_fever_tabfx.Active);
        // The fever lasts half an hour. A little of it has gone by when the banner is read, hence
        // a range and not an exact 30.
        Assert.InRange((banner.m_feverLimit - Clock.LocalNow).TotalMinutes, 29, 30);

        // Moving the clock one minute past the limit has to end the fever within three frames,
        // with no reload of the list.
        Clock.UtcNow += TimeSpan.FromMinutes(31);
        Player.Step(3);
        Assert.False(banner.m_goFever.Active || Gui.m_fever_tabfx.Active);
    }

    /// <summary>
    /// From 5 stamps the draw leads to 6 and a tap goes on. From 7 it fills the sheet, which may be
    /// kept at 8 or changed for an empty one.
    /// </summary>
    [Theory]
    [InlineData(5, "fullscreenBtn", 6)]
    [InlineData(7, "button_keep", 8)]
    [InlineData(7, "button_change", 0)]
    public void A_draw_puts_its_stamp_on_and_the_next_sheet_is_offered_once_this_one_is_full(int before, string tapped, int after)
    {
        for (int draw = 0; draw < before; draw++)
            Ask(Service.gacha("g_dawn", false, "jewel", 0));
        Open();
        Visitor.DrawUntilReveal($"{Dawn}/button1");
        Player.Tap("card_reveal/Backdrop");
        // The stamps before the draw are already on, so the new one is recognised by the count
        // going up by one.
        Player.StepUntil(() => StampsShown == before + 1, 10, "the stamp");
        Player.Wait(1);
        // Find gives null where there is no such button, and the pattern counts that as not
        // offered. The offer must come with the eighth stamp and not before.
        Assert.Equal(before == 7, SceneObject.Find("button_change") is { ActiveInScene: true });
        Player.TapWhenReady(tapped);
        // Changing asks for confirmation; the other two ways do not.
        if (after == 0)
            Player.TapWhenReady("Button2");
        Visitor.Await(GachaTopGUI.Phase.Result);
        Visitor.LeaveResult();
        Assert.Equal($"スタンプ {after}/8", TextOf(Dawn, Stamps));
    }

    [Fact]
    public void A_draw_that_fills_its_sheet_shows_it_and_changes_it_without_a_question()
    {
        for (int draw = 0; draw < 7; draw++)
            Ask(Service.gacha("g_dawn", false, "jewel", 0));
        Open();
        // The service holds a full sheet after this eighth draw, but the reply is made to show a
        // three by three one with a single stamp. That is why one stamp is awaited and not eight.
        Gui.AmendDraw = static reply => reply["sheet"] = Json.Parse("""
            {"assetname": "sheet_lamp", "sheet_rows": 3, "sheet_cols": 3, "is_choose_next_sheet": 1,
             "sheet_items": [{"row": 1, "col": 1, "is_stamped": 1, "is_new_stamp": 1}]}
            """);
        Visitor.DrawUntilReveal($"{Dawn}/button1");
        Player.Tap("card_reveal/Backdrop");
        Player.StepUntil(static () => StampsShown == 1, 10, "the stamp");
        Player.TapWhenReady("fullscreenBtn");
        Visitor.Await(GachaTopGUI.Phase.Result);
        Visitor.LeaveResult();
        // The sheet has moved on to step 2 although no change button was tapped.
        Assert.Equal(("スタンプ 0/8", "2", 0), (TextOf(Dawn, Stamps), TextOf(Dawn, "stepbase/Label_step"), StampsShown));
    }

    [Fact]
    public void A_sheet_that_is_refused_leaves_the_screen_usable()
    {
        Open();
        // The refusal is set up after the list has opened, so it meets only the request made by
        // the tap on the sheet. Button1 closes the message and the list must come back.
        Refuse("gacha/gacha_sheet");
        Player.Tap(SheetButton);
        Player.TapWhenReady("Button1");
        Visitor.AwaitList();
    }
}
