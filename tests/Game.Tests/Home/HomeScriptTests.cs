/*
 * Checks how the controllers of home and the hub answer single commands, with the test in the
 * page's place. Do and Ask take the answer at once, while Send and Post leave it open, so that a
 * missing answer can be seen. The state that commands change, such as isSetUpOk, stays with the
 * controller from one command to the next, so their order is part of each test.
 */
namespace GlassTide.Tests;

/// <summary>What the controllers of home and the hub answer to a page; the screen itself is played in the tests of home.</summary>
public class HomeScriptTests : ScriptTest
{
    /// <summary>
    /// The screen hangs on an inactive object, so the controller has something to refer to without
    /// the screen running.
    /// </summary>
    ADVMPS2 BeginHome() => Begin<ADVMPS2>(adv => adv.ctrl = new SceneObject("Screen") { Active = false }.Add<MyPageV2>());

    [Theory]
    [InlineData("fadein")]
    [InlineData("fadeinTop")]
    public void Nobody_waits_before_the_page_has_faded_in(string fade)
    {
        var adv = BeginHome();
        // Before the fade a wait is answered at once, whatever its length. The fade is answered at
        // once too and sets isSetUpOk, after which the same wait holds.
        Assert.True(Do("{ command: 'wait', frame: 900 }", seconds: .1) && !adv.isSetUpOk);
        Assert.True(Do($"{{ command: '{fade}', frame: 900 }}", seconds: .1) && adv.isSetUpOk);
        int wait = Send("{ command: 'wait', frame: 900 }");
        Player.Wait(1);

        Post("{ command: 'fadein', callBack: true }");
        adv.EndMyPage();
        Player.Wait(1);
        // Ending the page leaves both the wait and the fade's callback unanswered: the two answers
        // are those to the first two commands.
        Assert.Equal((false, 2, false, true), (IsAnswered(wait), Answers.Count, adv.isSetUpOk, adv.isEndMyPage));
    }

    [Fact]
    public void The_page_gets_the_menu_without_what_the_players_state_holds()
    {
        var screen = BeginHome().ctrl;
        screen.jobj = Json.Parse("""{ "player": {}, "b": [1], "charas": {}, "deck": {}, "friend_status": {}, "friends": [], "a": 2 }""");
        Assert.Equal("""{"b":[1],"a":2}""", Ask("{ command: 'getMyPageData' }")["data"]!.ToText());
        // The five keys are left out of a copy; the screen's own object still has its seven.
        Assert.Equal(7, screen.jobj!.Count);
    }

    [Fact]
    public void The_hub_hears_every_answer_about_the_login_bonus()
    {
        var heard = new List<bool>();
        Begin<ADVMPV2K>().StartJSCheck(new Json { ["day"] = 3 }, heard.Add);
        Assert.Equal("""{"com":"check_login_bonus","data":{"day":3}}""", Assert.Single(Messages).ToText());
        // Only a real true counts: the number 1 and a missing result are both heard as false. The
        // callback stays in place after the first answer.
        foreach (string result in (string[])["result: true", "result: 1", ""])
            Do($"{{ command: 'returnLoginBonus', {result} }}");
        Assert.Equal([true, false, false], heard);
    }
}
