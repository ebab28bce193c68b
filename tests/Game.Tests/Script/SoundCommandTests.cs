/*
 * Checks how sound commands start, replace and end sounds, and when the page hears of it. Music
 * and effects are answered when they end, but they do not hold up the commands behind them, so
 * tests use Send or Post and then look into VOXEMan and ADVCmds.lstSEID. The controller is kept
 * because destroying it has to silence its sounds.
 */
namespace GlassTide.Tests;

public class SoundCommandTests : ScriptTest
{
    readonly ADVCmds controller;

    public SoundCommandTests() => controller = Begin<ADVCmds>();

    [Fact]
    public void Music_is_answered_when_it_ends_and_only_to_the_last_who_asked()
    {
        int first = Send("{ command: 'bgm', name: 'sounds/bgm/talk_day', volume: 2 }");
        var music = VOXEMan.GetPlayInfo(VOXEMan.bgmID)!;
        // A volume of 2 is limited to 1.
        Assert.Equal(1, music.vol);
        Player.StepUntil(() => music.sid != null);
        // The same piece keeps playing under its id and merely changes volume, but the answer now
        // belongs to this later request.
        int second = Send("{ command: 'bgm', name: 'sounds/bgm/talk_day', volume: 0.5 }");
        Assert.Equal((music.id, .5f), (VOXEMan.bgmID, music.sid!.Volume));
        Assert.True(Do("{ command: 'stopBgm' }"));
        Assert.False(IsAnswered(second));
        Assert.True(AnswerTo(second, 1).GetBool("result"));
        Assert.False(IsAnswered(first));
    }

    [Fact]
    public void An_effect_holds_no_batch_and_is_answered_once_at_its_end()
    {
        Post("{ command: 'se', name: 'sounds/story/bell', callBack: true, id: 12.7 }");
        Assert.True(Do("{ command: 'log' }", .1));
        Assert.False(IsAnswered(12));
        Assert.Equal("""{"id":12,"result":true}""", AnswerTo(12).ToText());
        Step(2);
        Assert.Empty(ADVCmds.lstSEID);

        // With effects switched off there is nothing to wait for, so both commands answer at once.
        // Four answers in all prove that the bell's came once.
        VOXEMan.seSwitch = 0;
        Assert.True(Do("{ command: 'se', name: 'sounds/story/bell' }", .1));
        Assert.True(Do("{ command: 'seWait', name: 'bell' }", .1));
        Assert.Equal(4, Answers.Count);
    }

    [Fact]
    public void A_page_waits_for_the_oldest_sound_of_a_name()
    {
        Post("[{ command: 'se', name: 'com_ex' }, { command: 'wait', frame: 10 }, { command: 'se', name: 'com_ex' }]");
        // The folder is ignored when names are compared. The second sound began ten frames later
        // and is still playing when the first ends.
        Assert.True(Do("{ command: 'seWait', name: 'any/folder/com_ex' }"));
        Step();
        Assert.True(VOXEMan.IsExist(Assert.Single(ADVCmds.lstSEID).seid));
        Assert.True(Do("{ command: 'seWait', name: 'never' }", .1));
    }

    [Fact]
    public void An_immediate_sound_passes_a_waiting_batch_and_ends_with_the_controller()
    {
        // Holds the queue for thirty seconds, far beyond the half second played here.
        Post("{ command: 'wait', frame: 900 }");
        Post("{ command: 'imStreamSe', name: 'sounds/ambient/rain', volume: 0.3 }");
        Player.Wait(.5);
        var rain = VOXEMan.GetPlayInfo(ADVCmds.FindSEIDofName("rain"))!.sid!;
        Assert.Equal((true, .3f), (rain.Sounding, rain.Volume));
        controller.DestroyNow();
        Assert.False(rain.Sounding);
    }

    /// <summary>
    /// A name that is not text counts as missing.
    /// </summary>
    [Theory]
    [InlineData("bgm")]
    [InlineData("se")]
    [InlineData("seWait")]
    [InlineData("imStreamSe")]
    public void A_command_without_a_name_is_refused(string command) => Assert.False(Do($"{{ command: '{command}', name: 7 }}"));
}
