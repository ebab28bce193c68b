/*
 * Opens the gallery's hall of talks and plays whole pages in it by tapping. Play starts a page,
 * notes the value reported with sendResult, and loops until the controller is destroyed, giving
 * back the lines that were shown. The tests compare these lines, the noted result and the
 * affection in the local save. The save carries over from one play to the next within a test, so
 * the order of plays decides which talk comes and what the sum is.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>The game's talks and stories, played with taps from their first line to their "end". A complaint in the log fails them.</summary>
public class TalkTests : HeadlessTest
{
    /// <summary>What the page has reported with "sendResult".</summary>
    string? result;

    /// <summary>For each first talk, what both first answers add up to, and both second ones.</summary>
    static readonly Dictionary<string, (int First, int Second)> Points = new()
    {
        ["nagi"] = (3 + 5, 5 + 3), ["imoto"] = (5 + 4, 3 + 5), ["sorane"] = (5 + 4, 3 + 5), ["riku"] = (5 + 5, 3 + 4),
        ["toma"] = (3 + 5, 5 + 4), ["iori"] = (4 + 5, 5 + 4), ["kanon"] = (5 + 5, 3 + 4), ["gen"] = (4 + 3, 5 + 5),
    };

    /// <summary>Both answers of everybody's second, short talk. What further ones bring is their authors' choice.</summary>
    const int ShortTalk = 8;

    public TalkTests() => Rooms.Open("gallery/talks");

    public static TheoryData<string> Talks => new(TalkHall.TalkPages);

    [Theory]
    [MemberData(nameof(Talks))]
    public void All_talks_come_in_turn_play_along_both_answers_and_their_affection_adds_up(string page)
    {
        // For example, "chara=nagi_talk_1" splits into chara, nagi, talk and 1, which gives nagi.
        string who = page.Split('=', '_')[1];
        var (first, second) = Points[who];

        var scripts = Directory.EnumerateFiles(Path.Combine(BuiltTables.Top, "content/scripts"), "*.js", SearchOption.AllDirectories);
        // Counts the lines in the scripts that begin with "talk(" and this person's name, so a
        // newly written talk is played without a change here.
        int count = scripts.Sum(file => Regex.Count(File.ReadAllText(file), $@"^talk\({who},", RegexOptions.Multiline));
        int sum = 0;
        var plays = new List<List<string>>();
        // All talks are played with the first answer, then all again with the second. So
        // plays[talk] and plays[count + talk] are the same talk answered differently.
        foreach (int answer in (int[])[0, 1])
            for (int talk = 0; talk < count; talk++)
            {
                plays.Add(Play(page, answer));
                // From the third talk on the points are taken from the result itself, so there
                // only the sum in the save is really checked. For nagi's first answers the sum
                // goes 8, then 16.
                int points = talk switch { 0 => answer == 0 ? first : second, 1 => ShortTalk, _ => int.Parse(result!, CultureInfo.InvariantCulture) };
                Assert.Equal((sum += points, $"{points}"), (Affection(who), result));
            }
        Assert.All([plays[0], plays[count]], lines => Assert.InRange(lines.Count, 30, 50));
        Assert.All([plays[1], plays[count + 1]], lines => Assert.InRange(lines.Count, 8, 16));
        // Each talk is known by its first line.
        Assert.Distinct(plays.Take(count).Select(lines => lines[0]));
        for (int talk = 0; talk < count; talk++)
        {
            // The same opening line proves the same talk, and the difference in the rest proves
            // that the answer mattered.
            Assert.Equal(plays[talk][0], plays[count + talk][0]);
            Assert.NotEqual(plays[talk], plays[count + talk]);
        }
    }

    [Fact]
    public void A_talk_that_was_broken_off_comes_again()
    {
        AwaitHall();
        TalkHall.Play("chara=nagi_talk_1");
        // The talk is left at its first line, before it has reported anything.
        Player.StepUntil(() => ADVCtrl.s_inst is { nextBtn.hit.IsRunning: true }, 15, "the first line");
        Rooms.Open("gallery/talks");
        // Play takes hold of whatever controller is current, so the old one has to be gone first.
        Player.StepUntil(() => !ADVCtrl.s_inst);
        // The length tells the talks apart: 30 to 50 lines are the first one, 8 to 16 the second.
        Assert.InRange(Play("chara=nagi_talk_1").Count, 30, 50);
        Assert.InRange(Play("chara=nagi_talk_1").Count, 8, 16);
    }

    [Fact]
    public void Special_talks_are_answered_by_a_stroke_or_a_flick() => Assert.All(TalkHall.SpecialPages, page =>
    {
        // Answer 0 strokes and answer 1 flicks. The result is put behind the lines, and as both
        // must end in 8, it is the lines that have to differ.
        string[] endings = [.. Enumerable.Range(0, 2).Select(answer => string.Concat(Play(page, answer)) + result)];
        Assert.NotEqual(endings[0], endings[1]);
        Assert.All(endings, ending => Assert.EndsWith("8", ending));
    });

    [Fact]
    public void Every_quest_has_its_scenes_before_and_after() => Assert.All(TalkHall.StoryPages, page => Assert.InRange(Play(page).Count, 5, 20));

    [Fact]
    public void Snow_ends_with_its_place()
    {
        var snows = new List<bool>();
        Play("story=e2_1", begun: () =>
        {
            // The handler is kept and called after the look, so the fade still happens. Two
            // fade-ins are expected, with snow there at the first and gone by the second.
            var fadeIn = ADVCmds.cmdDic["fadein"];
            ADVCmds.Keyword("fadein", () =>
            {
                snows.Add(SceneObject.Find("snowfall(Clone)"));
                return fadeIn();
            });
        });
        Assert.Equal([true, false], snows);
    }

    /// <summary>
    /// The first 8 in the sums is what nagi's first talk gives with its first answers, 3 + 5. In
    /// the last case only 4 points fit between 96 and 100, and the page must report these 4.
    /// </summary>
    [Theory]
    [InlineData("pr_tea", 0, 1, 8 + 3, "半分こ|三秒後|お返し")]
    [InlineData("pr_nagi", 0, 3, (8 + 8) * 2, "きっかり三秒|待ってもらう三秒")]
    [InlineData("pr_nagi", 0, 99, 16 + 26 + 41, "きっかり三秒|待ってもらう三秒")]
    [InlineData("pr_nagi", 96, 1, 100, "きっかり三秒|待ってもらう三秒")]
    public void Presents_and_boosts_add_to_affection_up_to_a_hundred(string item, int before, int boost, int after, string thanks)
    {
        AwaitHall();
        // Save, present and boost are all set before the page starts.
        Assert.True(LocalSave.Change(owned => EndPoints.pick_deck_chara("nagi", owned["charas"])!["dp"] = before));
        var row = ParamWatcher.mst_item_array[item]!;
        ADVCtrl.present = row.name;
        ADVCtrl.optParams["present_data"] = new Json { ["mst_chara_id"] = row.mst_chara_id, ["dere_up"] = row.dere_up };
        CommuSelCtrl3.boost_scale = boost;
        var lines = Play("chara=nagi_talk_1");
        // The thanks are a pattern of alternatives, one of which must occur in the last line.
        Assert.Matches(thanks, lines[^1]);
        Assert.Equal((after, $"{after - before}"), (Affection("nagi"), result));
    }

    /// <summary>
    /// With answer 0 the input is refused twice and accepted the third time, so the question comes
    /// three times. Answer 1 leaves after the first. The comment looks like markup and must be read
    /// out with full-width signs instead of changing the size.
    /// </summary>
    [Theory]
    [InlineData(0, 3, "「＆size(99)｛パン｝」……。")]
    [InlineData(1, 1, "ページは、空けておきます。また、聞かせてください。")]
    public void The_question_of_the_day_is_asked_until_it_is_answered_or_left_and_read_out_as_it_was_typed(int answer, int times, string line)
    {
        AwaitHall();
        var asked = new List<string>();
        ADVCtrl.topic_title = "今朝の朝ごはんは？";
        Assert.Contains(line, Play("chara=topic", answer, begun: () => ADVCmds.Keyword("inputComment", () =>
        {
            asked.Add(ADVCmds.jsonCmd.GetText("title"));
            return ADVCmds.Reply("data", new Json { ["result"] = asked.Count == 3, ["comment"] = "&size(99){パン}" });
        })));
        Assert.Equal(Enumerable.Repeat("今朝の朝ごはんは？", times), asked);
    }

    /// <summary>
    /// Reads the save afresh at each call, so it shows what the page has stored.
    /// </summary>
    static int Affection(string who) => JsonUtil.GetInt(EndPoints.pick_deck_chara(who, LocalSave.Read()["edit_start"]!["charas"]), "dp");

    void AwaitHall() => Player.WaitFor("nagi_talk_1");

    /// <summary>Taps on until the page has ended, and gives what was to be read. The window must never have to break a line or turn a page.</summary>
    List<string> Play(string page, int answer = 0, Action? begun = null)
    {
        AwaitHall();
        TalkHall.Play(page);
        Player.StepUntil(() => ADVCtrl.s_inst?.ph == ADVCtrl.Phase.Playing);
        var talk = ADVCtrl.s_inst!;
        var sendResult = ADVCmds.cmdDic["sendResult"];
        // Notes the value and then hands on to the handler that was there, whose answer the script
        // still gets.
        ADVCmds.Keyword("sendResult", () =>
        {
            result = ADVCmds.Args.Text("value");
            return sendResult();
        });
        begun?.Invoke();
        var lines = new List<string>();
        var read = TextWindow.Of(talk);
        while (true)
        {
            // Stops for whichever comes first: the end, a line waiting for a tap, an answer button
            // or a touch game. The end is asked first, since the other questions need the
            // controller's parts.
            Player.StepUntil(() => talk.IsDestroyed || talk.nextBtn!.hit!.IsRunning || Answer() || TouchGame.IsWaiting, 15, "the next line");
            if (talk.IsDestroyed)
                return lines;
            if (TouchGame.IsWaiting)
            {
                TouchGame.Answer(Player, strokes: answer == 0);
                continue;
            }
            if (Answer() is { } button)
            {
                // While the answers are offered, the window must go on showing the line read last.
                Player.Wait(0.3);
                Assert.Equal(read, TextWindow.Of(talk));
                Player.Tap(button);
                Player.Wait(0.3);
                continue;
            }
            read = TextWindow.Of(talk);
            // TextWindow joins runs with "|", so a line broken by the window would bring one more
            // "|" than the script has, and a turned page would lack some. Size markup around a
            // whole line is taken off first: "&size(40){あ}" counts as "あ".
            Assert.Equal(string.Join('|', ADVCmds.LinesOf(ADVCmds.jsonCmd["str"])!
                .Select(line => Regex.Replace(line, @"^&size\(\d+\)\{(.*)\}$", "$1"))), read.Text);
            lines.Add(read.Text.Replace("|", ""));
            Player.Tap("fullscreenBtn");
        }

        // Null as long as the button with that number is not there, which keeps the loop waiting.
        SceneObject? Answer() => talk.sel2Ctrl!.Owner.GetAllBelow<ADVSel2>().ElementAtOrDefault(answer)?.Owner;
    }
}
