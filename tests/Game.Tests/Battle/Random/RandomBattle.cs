/*
 * Play hands the seed's quest to the game and loops until the battle's scene has been left: Fight
 * acts while a wave is running, TapOnward deals with dialogs and result screens. Both send input
 * and let time pass through Press and Wait, which advance the world through NextFrame. NextFrame
 * checks the limits of SP and HP and watches for stalls, and a broken rule throws with a report of
 * the battle. Once the loop is over, Play checks that nothing of the battle is left.
 */
using System.Numerics;
using GlassTide.Gallery;
using ProcPhase = GlassTide.BattleCtrl2.ProcPhase;

namespace GlassTide.Tests;

/// <summary>Plays the quest of a seed with random pointer and keyboard input, and checks in every frame what must always hold.</summary>
sealed class RandomBattle(int seed, PoolUse pools) : BattleTest
{
    const double Frame = 1 / 30.0;

    /// <summary>Seconds of the game: random cards can make a stalemate, so after the first the player gives up; after the second it is a hang.</summary>
    const double Stamina = 200, Patience = 380;

    /// <summary>No action, and no wait for the field to settle, takes this many seconds.</summary>
    const double LongestAction = 45, LongestClosing = 25;

    /// <summary>Seconds for which a state between two others may last, such as a boss's fall.</summary>
    const double LongestLimbo = 8;

    static readonly Vector2 Nowhere = new(568, 30);

    /// <summary>
    /// The quest is drawn from its own source, not from the dice below, so what the quest draws
    /// doesn't shift the player's moves.
    /// </summary>
    readonly RandomQuest quest = new(seed, pools);
    readonly Random dice = new(seed);
    readonly List<string> history = [];
    /// <summary>
    /// Seconds that a fighter has spent in a state that should pass. The count stands still during
    /// actions and pauses and returns to 0 in the first watched frame outside such a state.
    /// </summary>
    readonly Dictionary<CharCtrl2, double> limbo = [];
    /// <summary>
    /// Times of Clock.RealNow. The last three are moved up to the present while their condition
    /// does not hold, so the distance to now tells how long it has lasted.
    /// </summary>
    double start, headSince, closingSince, pausedSince;
    BattleCtrl2_Main.ActionData? head;
    bool hasContinued, hasBegun;

    /// <summary>Those of the last frame in which there was a battle: the end of its scene stops them unseen.</summary>
    GameTask[] fightTasks = [];

    /// <summary>
    /// Copied in each frame that has a battle, so it keeps the last result after the battle object
    /// is gone.
    /// </summary>
    public BattleCtrl2.Result Outcome { get; private set; }

    public string Summary =>
        $"{quest.Stage}: {Outcome} after {Clock.RealNow - start:0} s and {history.Count} actions{(hasContinued ? ", with a continue" : "")}";

    bool IsTired => Clock.RealNow - start > Stamina;

    /// <summary>
    /// There is no battle object before the fight either, hence hasBegun.
    /// </summary>
    bool IsOver => hasBegun && !BattleCtrl2.s_inst && Scenes.Active.Name == BattlePlayer.ReturnScene;

    static bool IsFighting => BattleCtrl2.s_inst && Controller.IsWaveBattleRunning() && !BattleUI2.s_inst!.IsPauseDialogOpening();

    /// <summary>Returns the actions that were played, each with everybody's HP.</summary>
    public List<string> Play()
    {
        // Seeded before the hand-over, so that the game's draws follow from the seed just as the
        // player's moves do.
        Chance.Seed(seed);
        // Taken before the battle starts, to compare with afterwards. Cameras destroyed in the
        // meantime are left out of that check.
        var cameras = Renderer.Cameras.ToList();
        Battle.HandOver(quest.Stage, quest.Deal, quest.Tactics);
        start = Clock.RealNow;
        // Has no limit of its own: NextFrame throws once Patience is used up.
        while (!IsOver)
        {
            if (IsFighting)
                Fight();
            else
                TapOnward();
        }
        Wait(1);
        Require(Clock.Scale == 1, "the clock runs at its usual speed again");
        Require(SceneObject.All<CharCtrl2>(true).Count + SceneObject.All<MagicData>(true).Count + SceneObject.All<CASequence>().Count == 0,
            "nothing of the battle is left");
        var effects = SceneObject.All<AutoDestroyMaterials>(true);
        Require(effects.Count == 0, $"no effect is left ({string.Join(", ", effects.Select(effect => effect.Owner.Path))})");
        Require(!cameras.Any(camera => camera && !camera.Enabled), "no camera stays switched off");
        // This list is from the last frame with a battle and must have been empty even then. The
        // next check looks at the tasks open now.
        RequireNoTask(fightTasks, "no task of the fight ran until the scene's end");
        RequireNoTask(GameTask.Open, "no task is left over");
        return history;
    }

    void Fight()
    {
        var ready = Controller.m_player.Where(cc => cc.IsActionEnable()).ToArray();
        dice.Shuffle(ready);
        // Of 200 throws, 1 presses Escape, 1 takes the focus away, 8 press an enemy, 4 drag over
        // the field, 6 change SP and 80 press fighters, if any are ready; the rest just wait. A
        // tired player gets case 0 every time, so that TapOnward can give up in the pause dialog.
        switch (IsTired ? 0 : dice.Next(200))
        {
            case 0:
                Input.PushKey(Key.Escape, true);
                Input.PushKey(Key.Escape, false);
                break;
            case 1:
                Input.PushFocus(false);
                Wait(0.2);
                Input.PushFocus(true);
                break;
            case < 10:
                Press(BattlePlayer.PlaceOf(Controller.m_enemy[dice.Next(Controller.m_enemy.Length)]), Vector2.Zero);
                break;
            case < 14:
                Press(new Vector2(dice.Next(Screen.Width), dice.Next(Screen.Height - 100)), new Vector2(dice.Next(-90, 90), 0));
                break;
            case < 20:
                Controller.AddSpGauge(dice.Next(3) > 0, 1, false, Vector3.Zero);
                break;
            case < 100 when ready.Length > 0:
                // As the array is shuffled, its first part is a random choice in random order. The
                // upper bound of Next is exclusive, so the + 1 lets all of them be chosen.
                var chain = ready[..dice.Next(1, ready.Length + 1)].Select(BattlePlayer.PlaceOf).ToList();
                // The last fighter of the chain is flicked aside half of the time; the others get
                // a plain tap.
                foreach (var (i, place) in chain.Index())
                    Press(place, i == chain.Count - 1 && dice.Next(2) == 0 ? new Vector2(-70, 30) : Vector2.Zero);
                break;
        }
        Wait(dice.NextDouble() * 0.5);
    }

    /// <summary>Outside the fight: any button that there is. Giving up is rare while the player is fresh, and continuing happens once.</summary>
    void TapOnward()
    {
        bool givesUp = IsTired || dice.Next(12) == 0;
        // The shunned names steer the choice. Giving up avoids what leads back into the fight;
        // otherwise give_up is avoided, and of the two continue buttons "no" is shunned the first
        // time and "yes" after that.
        string[] shunned = givesUp
            ? ["pause", "resume", "look", "no", "button_yes_m", "go_on"]
            : ["pause", "give_up", hasContinued ? "button_yes_m" : "button_no_m"];
        var buttons = Player.Touchable().FindAll(button => !shunned.Contains(button.Name));
        var chosen = buttons.Count > 0 ? buttons[dice.Next(buttons.Count)] : null;
        hasContinued |= chosen?.Name == "button_yes_m";
        // Screens without a button are moved on by a tap on an empty spot.
        Press(chosen ? Player.PlaceOf(chosen) : Nowhere, Vector2.Zero);
        Wait(0.3);
    }

    void Press(Vector2 point, Vector2 way)
    {
        Input.PushMove(point);
        Input.PushDown(point);
        // A tap is held for 0 to 2 frames, a drag for 1 or 2, so that at least one frame lies
        // between pressing and moving away.
        for (int frames = dice.Next(way == Vector2.Zero ? 0 : 1, 3); frames > 0; frames--)
            NextFrame();
        Input.PushMove(point + way);
        Input.PushUp(point + way);
        NextFrame();
    }

    void Wait(double seconds)
    {
        for (double end = Clock.RealNow + seconds; Clock.RealNow < end;)
            NextFrame();
    }

    void NextFrame()
    {
        // One frame in 40 on average is as long as the clock allows, to show up code that relies
        // on short steps.
        World.Step(dice.Next(40) == 0 ? Clock.LongestFrame : Frame);
        Require(Clock.RealNow - start < Patience, "the battle ends");
        Require(!Complaints.Any(), "the log has no complaints");
        if (!BattleCtrl2.s_inst)
            return;
        hasBegun = true;
        Outcome = Controller.m_questResult;
        var fight = Controller.m_battleMain;
        Require(fight is { m_playerSp: >= 0 and <= 300, m_enemySp: >= 0 and <= 300, m_playerAssistSp: >= 0 and <= 300 }, "SP is within its gauge");
        // HP is left unchecked outside a running wave.
        Require(!Controller.IsWaveBattleRunning() || Controller.Fighters.All(cc => cc.hp >= 0 && cc.hp <= cc.hpmax), "HP is between 0 and the maximum");
        if (Controller.m_procPhase is >= ProcPhase.QuestResult_Telop and <= ProcPhase.QuestResult_End)
            Require(Controller.m_pauseKeys.Count == 0 && fight.m_actions.Count == 0, "no pause key and no action is left over");
        fightTasks = [.. GameTask.Open.Where(task => task.Owner is BattleCtrl2_Main or CharCtrl2)];
        WatchForStalls(fight);
    }

    /// <summary>The end test and giving up would get past a stuck action or fighter, and so hide it.</summary>
    void WatchForStalls(BattleCtrl2_Main fight)
    {
        // The pattern matches null as well, so the list running empty counts as a change and
        // clears the head.
        if (fight.m_actions.First?.Value is var first && first != head)
        {
            head = first;
            headSince = Clock.RealNow;
            if (first != null)
                history.Add($"{Describe(first)}: {string.Join(' ', Controller.Fighters.Select(cc => cc.hp))}");
        }
        if (head == null || BattleUI2.s_inst!.IsPauseDialogOpening())
            headSince = Clock.RealNow;
        // The time runs while BattleIsUp holds with neither a stage result nor a phase set; any
        // other frame starts it anew.
        if (!Controller.BattleIsUp() || Controller.m_stageResult != BattleCtrl2.Result.None || Controller.m_procPhase != ProcPhase.None)
            closingSince = Clock.RealNow;
        // Counts a pause or an enemy interlude during the fight for which no action is
        // responsible.
        if (!IsFighting || head != null || !(BattleCtrl2.IsPause() || Controller.IsEnemyInterlude()))
            pausedSince = Clock.RealNow;
        Require(Clock.RealNow - headSince < LongestAction, "every action ends");
        Require(Clock.RealNow - closingSince < LongestClosing, "the field settles");
        Require(Clock.RealNow - pausedSince < LongestLimbo, "without an action the fight does not stand still");
        if (IsFighting && head == null && !BattleCtrl2.IsPause())
            WatchForLimbo();
    }

    /// <summary>Between actions nobody stays dead without falling, marked without acting, or with a result that is never shown.</summary>
    void WatchForLimbo()
    {
        foreach (var cc in Controller.Fighters)
        {
            // Three states that should pass: dying, touched while still able to act, and standing
            // with a received result still pending. The largest integer as the limit lets any
            // action number match.
            bool isInLimbo = cc.IsDying() || (cc.IsActionEnable() && cc.IsTouched()) || (cc.IsStanding() && cc.FindLessRecvActionNo(int.MaxValue));
            limbo[cc] = isInLimbo ? limbo.GetValueOrDefault(cc) + Clock.Delta : 0;
            Require(limbo[cc] < LongestLimbo, $"{cc.posId} falls, can be clicked, and has shown its results");
        }
    }

    void RequireNoTask(IEnumerable<GameTask> tasks, string what) => Require(!tasks.Any(), $"{what} ({string.Join(", ", tasks)})");

    /// <summary>
    /// The text must state what should be true, since it is put after "It does not hold that".
    /// </summary>
    void Require(bool holds, string what)
    {
        if (!holds)
            throw new PlayFault($"It does not hold that {what}.\n{Report()}");
    }

    string Report()
    {
        List<string> lines = [$"Stage {quest.Stage}, scene {Scenes.Active.Name}, second {Clock.RealNow - start:0}", .. Complaints.Take(3)];
        // A failure can come before or after the battle, so its details are added only while it
        // exists.
        if (BattleCtrl2.s_inst)
        {
            lines.Add($"Phase {Controller.m_procPhase}; keys: {string.Join(", ", Controller.m_pauseKeys)}");
            lines.AddRange(Controller.m_battleMain.m_actions.Select(act => $"{act.m_state} {Describe(act)}"));
            lines.AddRange(Controller.Fighters.Select(cc => $"{cc.posId} {cc.m_cid} HP {cc.hp}/{cc.hpmax} {cc.status} died={cc.m_die} down={cc.IsDown()} "
                + $"escaped={cc.IsEscape()} touched={cc.IsTouched()} revivals={cc.reraiseStatus} deadAttack={cc.m_deadAtk} passive={cc.passiveType}"));
        }
        lines.Add($"To touch: {string.Join(", ", Player.Touchable().Select(item => item.Name))}");
        return string.Join('\n', [.. lines, "Last actions:", .. history.TakeLast(4), "Drawn:", .. quest.Notes]);
    }

    static string Describe(BattleCtrl2_Main.ActionData act) =>
        $"{act.m_type}{(act.m_isDeadAttack ? " in death" : "")} of {string.Join(", ", act.m_exe.Select(one => $"{one.m_cc.posId} {one.m_magicId}"))}";

    /// <summary>Complaints have been reported with the state of the battle already.</summary>
    public override void Dispose()
    {
        // Loops over a copy, because ExpectLog may change the list. The complaints must be
        // declared expected before the base class disposes.
        foreach (string complaint in Complaints.ToList())
            ExpectLog(complaint);
        base.Dispose();
    }
}
