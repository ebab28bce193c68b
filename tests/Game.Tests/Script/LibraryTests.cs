/*
 * Runs scripts in the start page's own vocabulary and checks which commands reach the game. Record
 * replaces the handlers of chosen keywords with ones that append to a shared list, and it comes
 * before BeginStory so that nothing the page sends early is missed. Tests then wait, stepping
 * frames, until an expected entry turns up in that list or the script reports its end.
 */
using static GlassTide.ADVCore;

namespace GlassTide.Tests;

/// <summary>The game's own start page, with handlers that only write down what they are asked.</summary>
public class LibraryTests : ScriptTest
{
    readonly List<string> commands = [];
    readonly ADVCmds controller;

    public LibraryTests() => controller = new SceneObject("Controller").Add<ADVCmds>();

    /// <summary>
    /// SetCmdSet comes first, so that the recording handlers are registered on top of the usual
    /// set. Each handler replies with select 1, which is why a script's choose returns 1.
    /// </summary>
    void Record(params string[] keywords)
    {
        controller.SetCmdSet();
        foreach (string keyword in keywords)
            ADVCmds.Keyword(keyword, () =>
            {
                // An entry is the command's values in key order, without quotes and without
                // callBack and id, such as "char nagi left". A command without arguments is just
                // its keyword.
                commands.Add(string.Join(' ', ADVCmds.jsonCmd.Keys.Except(["callBack", "id"]).Select(key => ADVCmds.jsonCmd[key]!.ToText().Replace("\"", ""))));
                return ADVCmds.Reply("select", 1);
            });
    }

    [Fact]
    public void A_talk_reads_from_top_to_bottom()
    {
        Record("char", "movepos", "c_anime", "se", "text", "sel2", "end");
        BeginStory(controller);
        Script("""
            talks.nagi_talk_1 = async ({ present }) => {
              enter('nagi', 'left');
              move('nagi', [0, 0, 1], 0.5);
              say('nagi', `${present}、飲む？`, { face: 'smile', sound: 'tea' });
              if (await choose(['いらない', '飲む']) === 1) remember('nagi', await recall('nagi', 2) + 3);
              narrate(`${await recall('nagi', 0)}`);
            };
            """);
        (mode_extra_jo["chara"], mode_extra_jo["present"]) = ("nagi_talk_1", "お茶");
        // The extra keys must be set by now: chara picks the talk to run and present fills its
        // text. In the expected list half a second becomes 15 frames, and recall falls back to its
        // second argument, so 2 + 3 is remembered and 5 is narrated.
        ChangeMode(Mode.COMMUNICATION, null);
        Player.StepUntil(() => commands.Contains("end"), 1, "the end");
        Assert.Equal(["char nagi left", "movepos nagi {pos:[0,0,1],rot:[0,180,0]} 15", "c_anime nagi 1002", "se sounds/story/tea", "text お茶、飲む？ nagi",
            "sel2 [いらない,飲む]", "text 5", "end"], commands);
    }

    [Fact]
    public void Sounds_are_found_by_their_short_names()
    {
        BeginStory(controller);
        var hasEnded = Tell("music('talk_dusk'); sound('tea'); sound('sys_ok'); wait(0.3)");
        Player.StepUntil(hasEnded, 1, "the end");
        Assert.All([VOXEMan.bgmID, ADVCmds.FindSEIDofName("tea"), ADVCmds.FindSEIDofName("sys_ok")], id => Assert.True(VOXEMan.IsExist(id)));
    }

    [Fact]
    public void The_page_shows_places_in_the_light_that_was_read_ahead_at_every_hour()
    {
        BeginStory(controller);
        // With UTC as the zone the set hour is also the local hour. The page and the game each
        // work out the light, and the script throws as soon as the two names differ.
        Clock.Zone = TimeZoneInfo.Utc;
        for (int hour = 0; hour < 24; hour++)
        {
            Clock.UtcNow = new DateTime(2026, 12, 24, hour, 30, 0);
            Script($"if (`bg_area_pier_${{lightNow()}}` !== '{CommuSelCtrl3.SceneryNow("area_pier")}') throw new Error(`{hour}:30 is ${{lightNow()}}`)");
        }
    }

    /// <summary>
    /// Contains compares whole entries, so the word must come as a command without further
    /// arguments.
    /// </summary>
    [Theory]
    [InlineData(Mode.TOP, """{"com":"gachas_prestart","gacha_id":"x"}""", "end")]
    [InlineData(Mode.TUTORIAL, """{"com":"gachas_start","gacha_id":"x"}""", "end")]
    [InlineData(Mode.TUTORIAL, """{"com":"tutorial_step","num":-1}""", "ttEnd")]
    [InlineData(Mode.TUTORIAL, """{"com":"loading_end"}""", "end")]
    [InlineData(Mode.BATTLE, """{"com":"battle_before_cutin"}""", "beforeCutinEnd")]
    public void A_screen_gets_the_word_that_it_waits_for(Mode mode, string message, string word)
    {
        Record(word, "getGachasData", "ttCover");
        BeginStory(controller, mode);
        JsCall(Json.Parse(message)!);
        Player.StepUntil(() => commands.Contains(word), 1, word);
    }

    [Fact]
    public void A_script_does_not_outlive_its_screen()
    {
        BeginStory(controller);
        Tell("for (;;) { await played(); send('mark') }");
        // Registered so that the endless script's commands find a handler while its own screen
        // lives.
        ADVCmds.Keyword("mark", ADVCmds.CmdFunc_Dummy);
        Step(6);
        controller.DestroyNow();
        // The next screen has no such keyword and would warn of it.
        BeginStory(new SceneObject("Next").Add<ADVCmds>());
        Player.StepUntil(Tell("wait(0.5)"), 1, "the next screen's script");
    }
}
