/*
 * Gives the selection tests their player's hands: opening a scene, picking a character, calling
 * one and reading a talk to its end. The constructor feeds the login and deck replies into
 * ParamWatcher, which the scenes then read. Open or OpenBanner comes first, and Pick, Fetch and
 * PlayTalk follow once the selection takes a pick. The helpers poll the live scene objects through
 * Player.StepUntil, so a screen that hangs ends in a named timeout.
 */
using GlassTide.Gallery;
using static GlassTide.CommuSelCtrl3;

namespace GlassTide.Tests;

/// <summary>A player who has logged in and goes through the real talk selection and talk scene.</summary>
public abstract class SelectionTest : HomeTest
{
    protected SelectionTest()
    {
        ParamWatcher.SetData(Ask(Service.login_check(false)));
        ParamWatcher.SetData(Ask(Service.deckload(0)));
        ShortCutCtrl.SetActive(true);
    }

    protected static CommuSelCtrl3 Selection => SceneObject.All<CommuSelCtrl3>().Single();

    /// <summary>
    /// The list pattern asks for exactly one controller, so two selections that overlap during a
    /// change of scene do not count as ready.
    /// </summary>
    protected static bool IsPicking => SceneObject.All<CommuSelCtrl3>() is [{ IsPicking: true, CanAct: true }] && !SceneLoader.s_inst!.IsFadeExec();

    /// <summary>
    /// An entry is either a bare id or an object with mst_chara_id, and joining both readings
    /// yields the id in either case.
    /// </summary>
    protected static List<string> Offered =>
        [.. (Selection.jobj!["communities"] ?? Selection.jobj["trainers"])!.Items.Select(entry => entry.Text + entry.GetText("mst_chara_id"))];

    /// <summary>Presses the back key, late enough not to be taken for a slip of the last press.</summary>
    protected void Back()
    {
        Player.Wait(.6);
        Player.Press(Key.Escape);
    }

    protected void Open(string scene)
    {
        Scenes.Load(scene);
        Step(2);
        AwaitPick();
    }

    /// <summary>Taps the event's banner in the mission list.</summary>
    protected void OpenBanner(string id, Mission_Top2.ListMode list = Mission_Top2.ListMode.LM_EVENT)
    {
        Mission_Top2.s_ListMode = list;
        Mission_Top2.s_JumpBaner = id;
        Scenes.Load(Mission_Top2.Scene);
        Step(2);
        Player.StepUntil(() => SceneObject.All<Mission_Top2>() is [{ CanAct: true }] && !SceneLoader.s_inst!.IsFadeExec(), 10, "the mission list");
        // The cell is looked up among inactive ones too, because a banner may exist before it is
        // shown.
        var banner = SceneObject.All<MissionSelect_chapterCell>(inactiveToo: true).Single(cell => cell.m_eventID == id).Owner;
        Player.TapWhenReady($"{banner.Name}/button_main");
    }

    protected void AwaitPick() => Player.StepUntil(() => IsPicking, 20, "that the selection takes a pick");

    protected void AwaitPhase(Phase phase) => Player.StepUntil(() => Selection.ph == phase && Selection.CanAct, 10, $"the phase {phase}");

    protected void TapPanel(string who)
    {
        // The screen has a separate set of panels for one, two and more people; the second of
        // three is charStat2[1].
        var panels = Offered.Count switch { 1 => Selection.charStat0, 2 => Selection.charStat1, _ => Selection.charStat2 };
        Player.TapWhenReady(panels[Offered.IndexOf(who)].mstPos!);
    }

    protected void Pick(string who)
    {
        TapPanel(who);
        AwaitPhase(Phase.Options);
    }

    /// <summary>Calls the character, unless they are there already.</summary>
    protected void Fetch(string who)
    {
        if (Offered.Contains(who))
            return;
        Player.TapWhenReady("button_chara");
        Player.StepUntil(() => SceneObject.All<filterbutton_root>().Count > 0, 10, "the picker");
        Player.TapWhenReady(SceneObject.All<filterbutton_root>().Single(cell => cell.m_value == who).Owner);
        AwaitPick();
        Assert.Equal([who], Offered);
    }

    /// <summary>Taps through the talk scene until it is gone, and returns its lines.</summary>
    /// <param name="answer">The button that is taken at every choice.</param>
    protected List<string> PlayTalk(int answer = 0, Func<bool>? until = null)
    {
        Player.StepUntil(() => ADVCtrl.s_inst?.ph == ADVCtrl.Phase.Playing, 20, "the talk");
        var talk = ADVCtrl.s_inst!;
        var lines = new List<string>();
        var read = TextWindow.Of(talk);
        while (true)
        {
            // Four things end the wait: the talk is over, the next button runs because a line is
            // complete, a choice is open, or a touch game wants its strokes.
            Player.StepUntil(() => IsOver() || talk.nextBtn!.hit!.IsRunning || Answer() || TouchGame.IsWaiting, 15, "the next line");
            if (IsOver())
                return lines;
            if (TouchGame.IsWaiting)
            {
                TouchGame.Answer(Player, strokes: answer == 0);
                continue;
            }
            if (Answer() is { } button)
            {
                // A choice must leave the last line that was read standing in the window.
                Assert.Equal(read, TextWindow.Of(talk));
                Player.TapWhenReady(button);
                // Without this wait the next round could find the old button and answer the same
                // choice twice.
                Player.StepUntil(() => !Answer());
                continue;
            }
            if (ADVCmds.jsonCmd["str"] is { } text)
            {
                // A line may have 37 characters at most, unless it sets its own size with &size.
                Assert.All(ADVCmds.LinesOf(text)!, line => Assert.True(line.Contains("&size") || line.Length <= 37, $"too long for the window: {line}"));
                lines.Add(string.Concat(ADVCmds.LinesOf(text)!));
            }
            read = TextWindow.Of(talk);
            Player.TapWhenReady("fullscreenBtn");
        }

        // It looks at the captured talk and not at s_inst, which may belong to another scene by
        // then.
        bool IsOver() => talk.IsDestroyed || until?.Invoke() == true;
        // Null means that no choice is open, or that it has too few buttons for the index asked
        // for.
        SceneObject? Answer() => talk.sel2Ctrl!.Owner.GetAllBelow<ADVSel2>().ElementAtOrDefault(answer)?.Owner;
    }
}
