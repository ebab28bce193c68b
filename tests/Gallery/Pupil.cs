using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>Follows the lessons as a new player does, knowing none of them: it clicks where an arrow points, and clicks on where it is asked to.</summary>
public sealed class Pupil(Player player)
{
    /// <summary>Game seconds after which a step counts as stuck.</summary>
    const double Patience = 120;

    const double ReadingTime = .6;

    static readonly Vector2 Nowhere = new(568, 30), Flick = new(-120, 40);

    /// <summary>The buttons that lead on where no lesson speaks.</summary>
    static readonly string[] Onward = ["fullscreenBtn", "next", "ok"];

    /// <summary>The step of the first play that is to be done; <see cref="Tutorial.PROGRESS_END_NO"/> after the last.</summary>
    public static int CurrentStep => Tutorial.GetProgress()?.m_no ?? Tutorial.PROGRESS_END_NO;

    /// <summary>Runs before each click that a lesson asks for.</summary>
    public Action? Reading { get; set; }

    /// <summary>Lets too much time pass between the clicks of a chain.</summary>
    public bool IsSlow { get; set; }

    static LessonCover? Cover => LessonCover.s_inst ? LessonCover.s_inst : null;

    static Vector2[] Arrows => [.. Cover?.Places ?? []];

    static bool IsAsked => Cover is { IsWaiting: true } || Arrows.Length > 0;

    static bool IsCovered => SceneLoader.s_inst!.IsFadeExec() || SceneLoader.s_inst.IsLoadingGUIOn();

    /// <summary>Makes the save that of somebody who has had no lesson after the step <paramref name="finished"/>. It counts from the next start.</summary>
    public static void Enrol(int finished)
    {
        bool isSaved = AccountSnapshot.ChangePlayer(saved =>
        {
            saved["tutorialend"] = 0;
            saved["tutorial_seq"] = finished;
            saved["items"]!.Add(new Json { ["mst_item_id"] = "gacha_initial_ticket", ["count"] = 1 });
        });
        if (!isSaved)
            throw new PlayFault("The save cannot be written");
    }

    /// <summary>Goes on until that step of the first play, or a later one, is to be done.</summary>
    public void LearnUntil(int step) => Follow(() => Tutorial.IsInitialized() && CurrentStep >= step, $"the step {step}");

    /// <summary>Goes on until a lesson asks for a click.</summary>
    public void AwaitRequest()
    {
        Follow(() => IsAsked && !IsCovered, "a lesson's request");
        player.Wait(ReadingTime);
    }

    /// <summary>Does what the next lesson asks for.</summary>
    public void Obey()
    {
        AwaitRequest();
        // An arrow stays while its screen fades out.
        if (!IsAsked || IsCovered)
            return;
        Reading?.Invoke();
        var arrows = Arrows;
        if (arrows.Length == 0)
            player.TapAt(Nowhere);
        else if (GuideWords().Contains("はじいて"))
            player.Drag(arrows[0], Flick, frames: 4);
        else
            foreach (var place in IsSlow ? arrows[..1] : arrows)
                player.TapAt(place);
        // Time for a chain to close, and for a screen to begin its fade.
        player.StepUntil(() => Arrows.Length == 0 || !Arrows.SequenceEqual(arrows) || !BattleCtrl2.s_inst, 3, "that the fight has taken the gesture");
    }

    /// <summary>Obeys until the screen's own lesson is over.</summary>
    public void FinishLesson()
    {
        AwaitRequest();
        Follow(() => ADVCore.cur_mode != ADVCore.Mode.TUTORIAL, "the end of the lesson");
        player.Wait(1);
    }

    public static string GuideWords() => string.Concat(SceneObject.Find("GuideWindow")?.Children.Select(child => child.Get<Label>()?.Text) ?? []);

    void Follow(Func<bool> isDone, string what)
    {
        double end = Clock.RealNow + Patience;
        int step = CurrentStep;
        while (!isDone())
        {
            if (step != CurrentStep)
            {
                step = CurrentStep;
                end = Clock.RealNow + Patience;
            }
            if (Clock.RealNow > end)
                throw new PlayFault($"The lessons never reached {what}: step {CurrentStep} in {Scenes.Active.Name}, "
                    + $"at the command {ADVCore.jsonCmd?.ToText()}.\n"
                    + $"To touch: {string.Join(", ", Player.Touchable().Select(item => item.Name))}");
            if (IsCovered)
                player.Step();
            else if (IsAsked)
                Obey();
            else if (NextClick() is { } place)
                player.TapAt(place);
            else
                player.Step();
        }
    }

    /// <summary>What a player does unasked: attack, read on, answer.</summary>
    static Vector2? NextClick()
    {
        const int FramesBetweenClicks = 12;
        if (Clock.Frame % FramesBetweenClicks != 0)
            return null;
        if (BattleCtrl2.s_inst && BattleCtrl2.s_inst.m_procPhase == BattleCtrl2.ProcPhase.Battle)
            return BattlePlayer.Ready().FirstOrDefault() is { } unit ? BattlePlayer.PlaceOf(unit) : null;
        if (BattleCtrl2.s_inst)
            return BattleCtrl2.s_inst.m_procPhase > BattleCtrl2.ProcPhase.QuestResult_AdvWait ? Nowhere : null;
        var button = Player.Touchable().Find(item => item.GetAbove<ADVSel2>() || Onward.Contains(item.Name));
        return button ? Player.PlaceOf(button) : null;
    }
}
