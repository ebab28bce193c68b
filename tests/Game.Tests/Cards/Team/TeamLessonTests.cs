/*
 * Checks that a lesson shown over a team screen ends, is recorded and leaves the screen below it
 * usable. The constructor sets the tutorial to its end number before each test. MakeDue then makes
 * one lesson due again, which has to happen before the screen that gives it is opened. TapThrough
 * taps until that screen reports itself ready, and the test goes on to use the screen underneath.
 * The last test sets a tutorial step of its own instead.
 */
using System.Reflection;
using static GlassTide.CharacterCardPowUpGUI;

namespace GlassTide.Tests;

/// <summary>The screens' side of the lessons: whatever a lesson says, it is recorded once and gives the screen back.</summary>
public class TeamLessonTests : TeamMenuTest
{
    public TeamLessonTests() => Tutorial.Init(Tutorial.PROGRESS_END_NO);

    [Fact]
    public void After_the_card_details_lesson_the_power_up_screen_has_its_page_back()
    {
        OpenMenu();
        TeamMenu.OpenPowerUp(CardPowUpMode.CPM_POWERUP, Character_Top.Scene);
        var screen = Await<CharacterCardPowUpGUI>();
        MakeDue("carddetail");
        // A long press on the centred card opens its details, and with them the lesson made due
        // just before.
        Hold(Centre(Nagi).m_empty.Owner);
        TapThrough(() => Character_CardDetail.SelectIDInfo.inst!.CheckSC());
        Assert.Null(Tutorial.GetSoloProgress("carddetail"));
        Player.Tap("MainView/button_back");

        TapCards(Nagi);
        Player.TapWhenReady("button_choose");
        Await<CharacterCardPowUpGUI>();
        TapCards(Akari);
        Player.TapWhenReady("button_powerup");
        Player.TapWhenReady("Ask/button_yes");
        Player.WaitFor("TapHint", 20);
        // The power-up has used Akari up, so the save no longer holds her; the screen stays locked
        // while the tap hint is up.
        Assert.Null(Saved(Akari));
        Assert.False(screen.CanAct);
    }

    [Fact]
    public void After_the_character_details_lesson_the_guide_below_speaks_again()
    {
        var menu = OpenMenu();
        // These static fields tell the detail scene whom to show, so they are filled before it is
        // loaded on top of the menu.
        Character_CharaDetail2.SelectIDInfo.pID = Character_CharaDetail2.OwnCharacter;
        Character_CharaDetail2.SelectIDInfo.pname = "nagi";
        Character_CharaDetail2.SelectIDInfo.cname = "ps_nagi01";
        Character_CharaDetail2.SelectIDInfo.plv = 1;
        MakeDue("charadetail");
        Scenes.LoadAdditive(Character_CharaDetail2.Scene);
        TapThrough(() => SceneObject.All<Character_CharaDetail2>() is [var detail] && detail.CheckSC());
        Assert.Null(Tutorial.GetSoloProgress("charadetail"));
        Player.Tap("Character_CharaDetail2/button_back");
        menu.Script.GetGuideText("depotTop");
        Player.Wait(3);
        // The guide's text is spread over several labels, so the siblings are joined; a child
        // without a label adds nothing.
        Assert.StartsWith("ここは、カードを", string.Concat(menu.Script.guideLabel!.Owner.Parent!.Children.Select(child => child.Get<Label>()?.Text)));
        Assert.Equal(ADVStd.GuideDepth, GuideWin.s_inst!.winCharCam!.Depth);
    }

    [Fact]
    public void A_tutorial_step_loads_no_cards_and_is_reported_once_on_the_way_out()
    {
        Tutorial.Init(350);
        Tutorial.Run();
        var menu = OpenMenu();
        Assert.False(List);
        // The second call comes before the scene has changed, like a double tap. The step must
        // still go from 350 to 400.
        menu.OnClickReturn();
        menu.OnClickReturn();
        AwaitScene(MyPageV2Kicker.Scene);
        Assert.Equal(400, Tutorial.GetProgress()!.m_no);
    }

    /// <summary>The local login counts every lesson of a new save as given, and no operation takes that back.</summary>
    static void MakeDue(string keyword)
    {
        // The private dictionary is keyed by the lesson's number as text. Removing the entry from
        // the service's own instance makes the lesson due, which the assertion confirms.
        var given = typeof(EndPoints).GetField("m_TutorialAdd", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(Service);
        ((Dictionary<string, bool>)given!).Remove($"{Array.Find(TutorialData.SoloArray, lesson => lesson.m_soloKeyward == keyword)!.m_no}");
        Assert.NotNull(Tutorial.GetSoloProgress(keyword));
    }

    /// <summary>Taps a corner without controls until the lesson has ended.</summary>
    void TapThrough(Func<bool> hasEnded)
    {
        // At .4 seconds a tap, 100 taps give a stuck lesson about 40 seconds before the assertion
        // fails.
        for (int taps = 0; taps < 100 && !hasEnded(); taps++)
        {
            Player.TapAt(new(1130, 4));
            Player.Wait(.4);
        }
        Assert.True(hasEnded());
        Player.Wait(.6);
    }
}
