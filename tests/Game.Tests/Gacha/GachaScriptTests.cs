/*
 * Drives the gacha controller through its phases and checks what it posts to the page, when it
 * calls back and what it leaves on the scene. Tests that open with Begin give the page's answers
 * themselves, through Ask, Do and Send. Tests that open with Init and wait for the TOP mode let
 * the game's own page do the answering. In both cases a phase is started with a callback, which
 * Calls counts and Await waits for, so the script call has to come before the taps or commands
 * that finish it.
 */
namespace GlassTide.Tests;

/// <summary>The controller with a page that only listens, then with the game's own.</summary>
public class GachaScriptTests : GachaTest
{
    /// <summary>
    /// Reads the guide's three text lines by going up to the parent of the label's owner and taking
    /// the labels named "Words" below it. The guide label itself is left out by reference, so it
    /// may bear the same name.
    /// </summary>
    List<string> GuideLines =>
        [.. Gacha.guideLabel!.Owner.Parent!.GetAllBelow<Label>()
            .Where(line => line.Owner.Name == "Words" && line != Gacha.guideLabel).Select(line => line.Text)];

    /// <summary>
    /// Two of the three places are stamped, and (2,1) is the new one. A threshold of 2 is therefore
    /// just reached and one of 3 is missed by one.
    /// </summary>
    static Json Sheet(int offeredFrom, int changedAt) => Json.Parse($$"""
        { "is_choose_next_sheet": 1, "update_min": {{offeredFrom}}, "update_auto": {{changedAt}}, "sheet_items": [
          { "row": 1, "col": 1, "is_stamped": 1 }, { "row": 1, "col": 2, "is_stamped": 0 }, { "row": 2, "col": 1, "is_stamped": 1, "is_new_stamp": 1 } ] }
        """)!;

    /// <summary>
    /// Hands over a draw the way a reply would look, with one reward for each rarity. Without a
    /// sheet the key is still there and holds null.
    /// </summary>
    void Drawn(int[] rarities, Json? sheet = null) =>
        Gacha.SetGachaJson(new Json { ["rewards"] = Json.Array([.. rarities.Select(rare => new Json { ["rare"] = rare })]), ["sheet"] = sheet });

    void TapNext()
    {
        // The tap has to wait for the hit area, which is enabled only once the page is ready to go
        // on; an earlier tap would not count.
        Player.StepUntil(() => Gacha.nextBtn!.hit!.Enabled, 10, "the next mark");
        Player.Tap("fullscreenBtn");
    }

    [Fact]
    public void A_phase_lasts_until_the_pages_end_and_its_action_may_open_the_next()
    {
        Begin(Gacha);
        var sheet = new Json { ["sheet_rows"] = 2 };
        Gacha.PlayCutIn("drawn", "no", null);
        // Each phase starts the next from its own callback, so the seven messages can only come
        // one by one, each after an 'end'.
        var calls = Calls(done => Gacha.PreGachaScript(false, "a", () => Gacha.BeforGachaScript(false, "b", () =>
            Gacha.StartGachaScript(false, null, () => Gacha.StartGachaScript(false, sheet, () => Gacha.PostGachaScript(false, "c", () =>
            Gacha.SheetInfoScript(false, "d", sheet, () => Gacha.SheetChangeScript(false, "e", sheet, done))))))));
        // Before the first 'end' one message is out and nothing has called back, (1, 0). After six
        // it is (7, 0), after seven (7, 1). The eighth 'end' finds no phase open and must change
        // nothing, so the pair stays (7, 1).
        for (int ends = 0; ends < 9; ends++)
        {
            Assert.Equal((Math.Min(ends + 1, 7), ends / 7), (Messages.Count, calls()));
            Ask("{ command: 'end' }");
        }
        // StartGachaScript is given no id, so "drawn" must come from the PlayCutIn call above. The
        // sheet is added to the message only where one was passed.
        Assert.Equal(
            [
                "{com:gachas_prestart,gacha_id:a}", "{com:gachas_start,gacha_id:b}", "{com:gachas_end,gacha_id:drawn}",
                "{com:gachas_end,gacha_id:drawn,sheet_info:{sheet_rows:2}}", "{com:gachas_postend,gacha_id:c}",
                "{com:gachas_sheetinfo,gacha_id:d,sheet_info:{sheet_rows:2}}", "{com:gachas_sheetchange,gacha_id:e,sheet_info:{sheet_rows:2}}",
            ],
            Messages.Select(message => message.ToText().Replace("\"", "")));

        // With true as first argument the phase is skipped: no message is posted, yet the callback
        // still comes a moment later and not within the call itself.
        var skipped = Calls(done => Gacha.PreGachaScript(true, "a", done));
        Assert.Equal(0, skipped());
        Await(skipped, .1);
        Assert.Equal(7, Messages.Count);
    }

    [Fact]
    public void The_page_reads_copies_and_leaves_the_wipe_to_the_screen()
    {
        Begin(Gacha);
        var data = new Json { ["is_fever"] = 1 };
        Gacha.SetGachaJson(data);
        // Clearing the caller's object must not reach the page, and asking twice shows that
        // reading does not use the data up.
        data.Clear();
        Assert.All([1, 2], _ => Assert.Equal(1, Ask("{ command: 'getGachaData' }")["data"]!.GetLong("is_fever")));
        Assert.Equal("{}", Ask("{ command: 'getGachaSheetData' }")["data"]!.ToText());
        // The answer comes within a tenth of a second although 30 frames are asked for, and no
        // wipe runs: the command only acknowledges.
        Ask("{ command: 'fadeout', frame: 30 }", .1);
        Assert.False(Gacha.IsExecWipe());

        Assert.True(Do("{ command: 'stage', file: 'stage_plain' }") && Do("{ command: 'camera', name: 'two' }"));
        // The camera chosen by the page stays current and keeps its depth of 53 when it is
        // switched off; only Enabled changes.
        Gacha.SwitchCamera(false);
        Assert.Equal((53, false), (ADVCmds.curCam!.Depth, ADVCmds.curCam.Enabled));
        // These three must answer false: a camera that does not exist, a removal without a name,
        // and the removal of somebody who has not entered yet.
        Assert.DoesNotContain(["'camera', name: 'nowhere'", "'delchar'", "'delchar', name: 'nagi'"], command => Do($"{{ command: {command} }}"));
        foreach (string removal in new[] { "'delchar', name: 'nagi'", "'deleteAllChara'" })
        {
            Ask("{ command: 'char', name: 'nagi', pos: 'left' }");
            var nagi = ADVCmds.castDic["nagi"];
            // With alias set, removal must hand the model back to the pool instead of destroying
            // it. The check comes a frame later, when the marker has to be empty as well.
            nagi.alias = true;
            Assert.True(Do($"{{ command: {removal} }}"));
            Step();
            Assert.Equal((CModelHolder.s_inst!.pool, false, 0), (nagi.go!.Parent, nagi.go.IsDestroyed, ADVCmds.Marker("left")!.Children.Count));
        }
    }

    [Fact]
    public void Panel_commands_wait_only_when_asked_to_and_never_for_a_panel_that_is_not_there()
    {
        Begin(Gacha);
        string[] keywords = [.. ADVCmds.cmdDic.Keys.Where(keyword => keyword.Contains("Gacha"))];
        // No panels have been lent yet, so even with wait set each command must be answered at
        // once; otherwise a page would hang on a panel that never moves.
        Assert.All(keywords, keyword => Assert.True(IsAnswered(Send($"{{ command: '{keyword}', wait: true }}")), keyword));

        var sheet = LendPanels();
        Gacha.cardResult = Tweens("Cards");
        foreach (var (keyword, tweens, group) in new[]
        {
            ("dispGachaSheetPanel", "SheetBack", 1), ("undispGachaSheetPanel", "SheetBack", 3), ("dispGachaCardList", "Cards", 6),
            ("undispGachaCardList", "Cards", 7), ("dispGachaCardResult", "Cards", 6), ("undispGachaCardResult", "Cards", 7),
        })
        {
            // The first call, without wait, must be answered at once; the second must hold its
            // answer until the movement is over. The card tweens last .3 seconds and the noting
            // sheet is busy for .5, so .25 lies below both. The group number tells which tween was
            // played.
            Ask($"{{ command: '{keyword}' }}", .1);
            double start = Clock.Now;
            Ask($"{{ command: '{keyword}', wait: true }}");
            Assert.True(Clock.Now - start > .25 && Tweens(tweens).curGN == group, keyword);
        }

        sheet.Asked.Clear();
        Ask("{ command: 'setGachaSheetIcon' }");
        // The missing row arrives as 0 and 2.9 is cut to 2, not rounded. The icon command, given
        // neither row nor column, arrives as 1,1.
        Ask("{ command: 'startGachaSheetGetEffect', col: 2.9 }");
        Assert.Equal(["icon 1,1", "stamp 0,2"], sheet.Asked);
        (Gacha.isChangeAct, Gacha.isChangePress) = (true, true);
        // Both flags are set beforehand, as if left over. Offering the change must clear
        // isChangeAct, or the old press would answer the new question.
        Assert.True(Ask("{ command: 'dispGachaChangeButton' }", .1)["data"]!.GetBool("result"));
        Assert.Equal((false, true), (Gacha.isChangeAct, Gacha.gsdb!.Active));
    }

    [Fact]
    public void The_games_page_leads_through_a_draw_with_one_tap_and_leaves_nothing_behind()
    {
        Init(Entry("a", "sorane"));
        AwaitMode(ADVCore.Mode.TOP);
        // When this phase calls back, the host named in the entry already stands at the centre and
        // the page's camera is on.
        Await(done => Gacha.PreGachaScript(false, "a", done));
        Assert.Equal((53, true, "centre"), (ADVCmds.curCam!.Depth, ADVCmds.curCam.Enabled, ADVCmds.castDic["sorane"].go!.Parent!.Parent!.Name));

        // The count is taken from the start of the phase, since the tap that ends it has to come
        // while it is running.
        var hasCalled = Calls(done => Gacha.BeforGachaScript(false, "a", done));
        TapNext();
        Player.Wait(.2);
        Assert.Equal("ソラネ", Gacha.labelNameArea!.Text);
        Await(hasCalled, 1.5);
        Gacha.DestGachaScript();
        Assert.DoesNotContain(ADVCmds.camDic.Values, entry => entry.cam.Enabled);

        // The highest rarity decides the words: 7 wins over 4, and 6 over 3, wherever it stands in
        // the list. Where a pattern has alternatives the wording may differ from draw to draw,
        // hence the eight rounds. The lines are joined, so the word may stand in any of the three.
        foreach (var (rarities, word) in new (int[], string)[] { ([0, 7, 4], "塔の鐘"), ([3, 6], "光る|弾み"), ([0], "おかえり|ぬれて|お受け取り") })
            for (int i = 0; i < 8; i++)
            {
                Drawn(rarities);
                Await(done => Gacha.StartGachaScript(false, null, done));
                Assert.Equal(3, GuideLines.Count);
                Assert.Matches(word, string.Concat(GuideLines));
            }
        Await(done => Gacha.PostGachaScript(false, "a", done), .5);
        Gacha.GetGuideText("gachaBanner2");
        Player.Wait(1);
        Assert.StartsWith("共鳴石は", GuideLines[0]);

        // Two frames later the cast is empty, the guide's lines are gone from the tree, its window
        // is transparent and its icon is scaled to nothing.
        Gacha.DestGachaScript();
        Step(2);
        Assert.Equal((0, 0, 0, 0),
            (ADVCmds.castDic.Count, GuideLines.Count, Gacha.guideWinTwCtrl!.Get<Panel>()!.Alpha, Gacha.guideWinIconTwCtrl!.Owner.LocalScale.X));
    }

    /// <summary>
    /// The sheet has two stamps. An update_min of 2 makes the offer and 3 does not; an update_auto
    /// of 2 suppresses it even though update_min would allow it, while 0 suppresses nothing. After
    /// a draw the new stamp at 2,1 is put on once the sheet is showing; when the sheet is only
    /// looked at, it is there as an icon beforehand.
    /// </summary>
    [Theory]
    [InlineData(false, 2, 0, "icon 1,1|icon 2,1|show|offer|withdraw|hide")]
    [InlineData(false, 3, 0, "icon 1,1|icon 2,1|show|hide")]
    [InlineData(true, 2, 0, "icon 1,1|show|stamp 2,1|offer|withdraw|hide")]
    [InlineData(true, 1, 2, "icon 1,1|show|stamp 2,1|hide")]
    public void The_games_page_shows_the_sheet_and_offers_the_next_by_the_screens_rule(bool afterDraw, int offeredFrom, int changedAt, string asked)
    {
        Init();
        AwaitMode(ADVCore.Mode.TOP);
        var sheet = LendPanels();
        GachaTopGUI.isSheetOn = true;
        Drawn([0], Sheet(offeredFrom, changedAt));
        // After a draw an empty sheet is enough here, because the page reads the stamps from what
        // Drawn has handed over.
        var calls = afterDraw
            ? Calls(done => Gacha.StartGachaScript(false, new Json(), done))
            : Calls(done => Gacha.SheetInfoScript(false, "a", Sheet(offeredFrom, changedAt), done));
        Player.Wait(4);
        Assert.Equal((0, 0), (calls(), Gacha.nextBtn!.ctrl0!.Get<Panel>()!.Alpha)); // the sheet's own prompt stands in for the mark
        // An offer is answered through the flag that the buttons would set; without an offer a tap
        // on the screen goes on.
        if (Gacha.gsdb!.Active)
            Gacha.isChangeAct = true;
        else
            TapNext();
        Await(calls);
        Assert.Equal((asked, false, false), (string.Join('|', sheet.Asked), GachaTopGUI.isSheetOn, Gacha.gsdb.Active));
        // The card list must be visible again once the sheet has gone.
        Assert.Equal(1, Gacha.cardList!.Get<Panel>()!.Alpha);
    }
}
