/*
 * Plays the tutorial and the feature lessons through the launched game, with Pupil doing what the
 * guide asks and Player doing the rest. Enrol prepares a save with a given last step and restarts,
 * because the hub reads the progress at launch; after that a test lets the pupil learn up to a
 * step or visits a feature. Progress has to survive Restart, which quits and launches again on the
 * same save, so a restart shows what was really stored. Screens need time to change, hence the
 * waits between taps.
 */
using System.Text.RegularExpressions;
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>The shipped lessons on the real screens, played by somebody who clicks only where they point.</summary>
public class TutorialWalkTests : BootTest
{
    const int End = Tutorial.PROGRESS_END_NO;

    static readonly string[] SavedLists = ["charas", "personas", "deck", "decks"];

    readonly Pupil pupil;

    public TutorialWalkTests() => pupil = new Pupil(Player);

    /// <summary>
    /// The guide's words are collected as the pupil reads them, then compared with the step table.
    /// What the player owns is taken before and after and must be the same text, so lessons that
    /// let the player try a feature may not leave a trace.
    /// </summary>
    [Fact]
    public void The_first_play_leads_through_every_step_and_changes_nothing_in_the_save_but_what_its_talk_has_earned()
    {
        Enrol();
        string before = Belongings();
        var asked = new List<(int Step, string Words)>();
        pupil.Reading = () => asked.Add((Pupil.CurrentStep, Pupil.GuideWords()));
        pupil.LearnUntil(End);
        ReachHome();

        // The talks speak in the text window.
        Assert.Equal(TutorialData.ProgressArray.Where(step => step.m_scene != ADVCtrl.Scene).Select(step => step.m_no),
            asked.Select(one => one.Step).Distinct());
        Assert.DoesNotContain(asked, one => one.Words == "");
        Assert.Contains(asked, one => one.Words.StartsWith("つながりました", StringComparison.Ordinal));
        Assert.Equal(before, Belongings());
        // Belongings leaves out the dp values, so the affection gained in the talks is checked
        // here by itself.
        Assert.Contains(LocalSave.Read()["edit_start"]!["charas"]!.Items, chara => chara.GetLong("dp") > 0);
    }

    /// <summary>
    /// For every save point the pupil plays until the following step, and a restart must come back
    /// to exactly that one. After the last save point there is no following step, so End is
    /// expected.
    /// </summary>
    [Fact]
    public void After_a_restart_at_any_save_point_it_goes_on_with_the_next_step()
    {
        Enrol();
        pupil.IsSlow = true;
        var steps = TutorialData.ProgressArray;
        foreach (var (index, step) in steps.Index().Where(one => one.Item.m_savepoint == 1))
        {
            int next = steps.ElementAtOrDefault(index + 1)?.m_no ?? End;
            pupil.LearnUntil(next);
            Restart();
            // The step number stands on both sides so that a failure tells which save point it
            // belongs to.
            Assert.Equal((step.m_no, next), (step.m_no, Pupil.CurrentStep));
        }
        PassNews();
    }

    /// <summary>
    /// Saved at 200, the play begins with 300. The steps from 300 up to 330 are not save points, so
    /// a restart at 330 falls back to 300.
    /// </summary>
    [Fact]
    public void Only_what_the_arrow_points_at_takes_a_click_and_an_unsaved_step_is_played_again()
    {
        Enrol(finished: 200);
        pupil.LearnUntil(330);
        Player.Wait(1);
        pupil.AwaitRequest();
        // Sorted by ordinal, since the order in which touchable things are listed does not matter
        // here. The back key must not offer a way out either.
        Assert.Equal(["Cover", "empty_002"], Player.Touchable().Select(item => item.Name).Order(StringComparer.Ordinal));
        Player.Press(Key.Escape);
        Player.Wait(1);
        Assert.Equal(330, Pupil.CurrentStep);
        Restart();
        Assert.Equal(300, Pupil.CurrentStep);
    }

    [Fact]
    public void Each_feature_has_its_lesson_once()
    {
        // With 900 saved the main tutorial has no step left, which leaves the way free for the
        // lessons of single features.
        Enrol(finished: 900);
        PassNews();
        Visit("overchapter2", () => Player.TapWhenReady("button_duty"));
        Visit("trainings", () => Player.TapWhenReady("button_event"));
        Visit("cardsale", () => TapAll("button_deck", "button_sale"));
        Visit("cardpowerup", () => TapAll("button_deck", "button_powerup"));
        Visit("carddetail", () => HoldInDeck("empty_00_000"));
        Visit("charadetail", () => HoldInDeck("texture_chara_00_000"));
        // The draw needs more than its opening tap: two instructions are obeyed, then the
        // question, the draw and its result are clicked through, and FinishLesson in Visit takes
        // care of what remains.
        Visit("gacha", () =>
        {
            Player.TapWhenReady("button_gacha");
            pupil.Obey();
            pupil.Obey();
            Player.TapWhenReady("Button2");
            Player.TapWhenReady("fullscreenBtn", 20);
            Player.WaitFor("Prompt", 30);
            Player.TapWhenReady("card_reveal/Backdrop");
            Player.Wait(3);
            Player.TapWhenReady("result_back");
        });

        // Checked again after a restart, so a lesson that was marked as done just in memory would
        // show up here.
        Restart();
        Assert.All(TutorialData.SoloArray, lesson => Assert.Null(Tutorial.GetSoloProgress(lesson.m_soloKeyward)));
    }

    /// <summary>All but the affection.</summary>
    static string Belongings()
    {
        // Joins the saved lists and the player's items into one text. The pattern drops each dp
        // with its number, so a change from 5 to 12 does not count as a difference.
        var lists = SavedLists.Select(key => LocalSave.Read()["edit_start"]![key]!).Append(AccountSnapshot.ReadPlayer()!["items"]!);
        return Regex.Replace(string.Concat(lists.Select(list => list.ToText())), "\"dp\":[0-9]+", "");
    }

    /// <summary>
    /// The number of the last finished step is written after the first start and the news have been
    /// passed, and the restart makes the hub read it.
    /// </summary>
    void Enrol(int finished = 0)
    {
        LaunchToTitle(withRealHub: true);
        PassFirstStart();
        PassNews();
        Pupil.Enrol(finished);
        Restart();
    }

    void Restart()
    {
        World.Quit();
        LaunchToTitle(withRealHub: true);
        Touch();
        // Touching the title is not enough: the state stays None until the progress has been read,
        // and a test that went on earlier would find no current step.
        Player.StepUntil(() => Tutorial.GetState() != Tutorial.State.None, 30, "that the hub has read the progress");
    }

    void PassNews()
    {
        Player.WaitFor("Webbase", 30);
        Player.TapWhenReady("Webbase/button_back");
        Player.Wait(1);
        ReachHome();
    }

    /// <summary>Opens a screen from home, follows its lesson, and returns with the back key, which has to work again.</summary>
    void Visit(string feature, Action open)
    {
        // The lesson must be open before the visit and closed right after it, which ties its end
        // to this visit and not to a later one.
        Assert.NotNull(Tutorial.GetSoloProgress(feature));
        open();
        pupil.FinishLesson();
        Assert.Null(Tutorial.GetSoloProgress(feature));
        // Features lie at different depths, so the key is pressed until the home screen exists,
        // five times at most. If the lesson left the key locked, home is not reached and ReachHome
        // has to notice.
        for (int presses = 0; presses < 5 && SceneObject.All<MyPageV2>().Count == 0; presses++)
        {
            Player.Press(Key.Escape);
            Player.Wait(2.5);
        }
        ReachHome();
    }

    void TapAll(params string[] buttons)
    {
        foreach (string button in buttons)
        {
            Player.TapWhenReady(button);
            Player.Wait(2.5);
        }
    }

    void HoldInDeck(string part)
    {
        // The name comes twice because the first tap is made at home and the second on the screen
        // which that tap has opened.
        TapAll("button_deck", "button_deck");
        var place = Player.PlaceOf(part);
        Input.PushMove(place);
        Input.PushDown(place);
        // The finger stays down for 1.5 seconds, long enough for the hold that opens the detail
        // screen, and is lifted at the place where it went down.
        Player.Wait(1.5);
        Input.PushUp(place);
    }
}
