using System.Collections;
using System.Globalization;
using System.Numerics;
using static GlassTide.BattleCtrl2;

namespace GlassTide.Gallery;

/// <summary>Starts quests as the final check does, and plays them with the pointer: for scripts of steps and for tests.</summary>
public sealed class BattlePlayer(Player player)
{
    /// <summary>Where a quest returns to: a scene that does nothing.</summary>
    public const string ReturnScene = BattleLoader2.AdditionBuiltinScene;

    /// <summary>Game seconds after which a quest counts as hanging.</summary>
    const double Patience = 400;

    const int FramesBetweenTaps = 20;

    /// <summary>The buttons that lead on, outside the fight.</summary>
    static readonly string[] Onward = ["skip", "next", "ok", "answer"];

    /// <summary>Open water: a tap here hits no fighter and no button.</summary>
    static readonly Vector2 Nowhere = new(568, 30);

    /// <summary>The way of the pointer that asks for a special.</summary>
    static readonly Vector2 Flick = new(-120, 40);

    bool isSignedIn;

    /// <summary>The next quest takes the first stranger along instead of the first support.</summary>
    public bool TakesStranger { get; set; }

    /// <summary>What the deck's first members fight with; the others keep their own cards.</summary>
    public string[] Cards { get; set; } = [];

    /// <summary>The level of the party's characters and cards; 0 keeps their own.</summary>
    public int Level { get; set; }

    public ProcPhase Phase => s_inst ? s_inst.m_procPhase : ProcPhase.None;

    /// <summary>The battle is over, and the scene that it was to return to is open.</summary>
    public bool HasReturned { get; private set; }

    static EndPoints Service => EndPoints.s_inst!;

    /// <summary>Starts a stage of any kind with the chosen deck and a support.</summary>
    /// <param name="stage">A duel may name the rival by the user id, "duel/214"; otherwise it is the strongest who is offered.</param>
    /// <param name="change">May alter the reply before the battle reads it.</param>
    public void HandOver(string stage, Action<Json>? change = null, BattleInfo2.NPCCmd tactics = BattleInfo2.NPCCmd.Manual)
    {
        SignIn();
        string? rivalId = stage.Split('/').ElementAtOrDefault(1);
        stage = stage.Split('/')[0];
        var battle = BattleInfo2.s_inst!;
        var entry = Ask(Service.chapters()).GetArray("events")!.Items.FirstOrDefault(one => one.ToText().Contains($"\"{stage}\""));
        battle.SetEventData(entry);
        var supports = Ask(Service.support_select(stage));
        var support = supports["support"]!.Items.First(one => !TakesStranger || one.GetLong("is_friend") == 0);
        int user = (int)support.GetLong("user_id");
        TeamInfo.jsontext = supports.ToText();
        int Rival() => rivalId == null ? StrongestRival(stage) : int.Parse(rivalId, CultureInfo.InvariantCulture);
        var reply = Ask(entry?.GetText("type") == "pvp" ? Service.battlepvp(stage, Rival(), BattleInfo2.GetNpcCmdTypeStr(tactics))
            : stage.StartsWith("tr_", StringComparison.Ordinal) ? Service.training(stage, user)
            : Service.battle(stage, user));
        TeamInfo.jsontext = null;
        Deal(reply);
        change?.Invoke(reply);
        ParamWatcher.SetData(reply);
        battle.SetSelectedSupportData(support);
        battle.startTime = Clock.UtcNow;
        battle.SetQuestIdFromChapter(new()
        {
            m_jsonObj = reply, m_questId = stage, m_supportUserId = user, m_deckNo = 1, m_exploreLevel = 1,
            m_backToSceneName = ReturnScene, m_pvpTactics = tactics,
        });
        OpenLoader();
    }

    /// <summary>A change for <see cref="HandOver"/>: leaves out the talks before and after the quest.</summary>
    public static void WithoutTalks(Json reply)
    {
        var stage = reply["stage"] ?? throw new PlayFault("There is no such stage");
        stage["talk1"] = "";
        stage["talk2"] = "";
    }

    /// <summary>Starts the battle that the hand-off record asks for.</summary>
    public void OpenLoader()
    {
        HasReturned = false;
        SceneLoader.s_inst!.LoadingGUIOn(true);
        SceneLoader.s_inst.GoTo(BattleLoader2.Scene);
        player.StepUntil(() => Scenes.Active.Name == BattleLoader2.Scene, 1, "the battle's loader");
    }

    public void PlayUntil(ProcPhase phase, bool attacks = true) => FightUntil(() => Phase == phase, attacks, $"the phase {phase}");

    public void PlayToTheEnd(bool attacks = true) => FightUntil(() => HasReturned, attacks, "the return from the battle");

    /// <summary>Skips or answers talks, clicks whoever is ready and taps through the results, until the condition holds.</summary>
    public void FightUntil(Func<bool> condition, bool attacks = true, string what = "the condition")
    {
        // Taps take several frames, and a phase may last only one.
        var pointer = new Queue<Action>();
        double end = Clock.RealNow + Patience;
        while (!condition())
        {
            if (Clock.RealNow > end || HasReturned)
                throw new PlayFault($"The battle never reached {what}: it is in the phase {Phase} of the scene {Scenes.Active.Name}.\n{FieldState()}"
                    + $"To touch: {string.Join(", ", Player.Touchable().Select(item => item.Name))}");
            if (pointer.Count == 0 && NextTap(attacks) is { } point)
            {
                pointer.Enqueue(() => Input.PushMove(point));
                pointer.Enqueue(() => Input.PushDown(point));
                pointer.Enqueue(() => Input.PushUp(point));
            }
            if (pointer.TryDequeue(out var move))
                move();
            player.Step();
            // The loader passes through the same scene on its way to the field.
            HasReturned = Scenes.Active.Name == ReturnScene && BattleInfo2.s_inst!.questInfo == null;
        }
        if (pointer.Count == 1)
            pointer.Dequeue()();
    }

    /// <summary>Waits until that many fighters are ready, and clicks them one after the other.</summary>
    /// <param name="endsWithSpecial">Fills the SP gauge and flicks the last, whose card has to have a special for chains.</param>
    public void Chain(int length, bool endsWithSpecial = false)
    {
        player.StepUntil(() => TakesInput && Ready().Count() >= length, 60, $"that {length} fighters are ready");
        var units = Ready().OrderBy(unit => unit.GetSpecialMagicGaugeUseCountForCombo()).TakeLast(length).ToList();
        if (endsWithSpecial)
            s_inst!.SetSpGaugeForTutorial(3);
        foreach (var unit in units)
            if (endsWithSpecial && unit == units[^1])
                player.Drag(PlaceOf(unit), Flick, frames: 4);
            else
                player.TapAt(PlaceOf(unit));
    }

    /// <summary>Fills the SP gauge, and flicks the fighter at that position as soon as it is ready.</summary>
    public void Special(int position)
    {
        var unit = s_inst!.m_player.First(one => one.posNo == position);
        player.StepUntil(() => TakesInput && Ready().Contains(unit), 60, $"that {unit.m_cid} is ready");
        s_inst.SetSpGaugeForTutorial(3);
        player.Drag(PlaceOf(unit), Flick, frames: 4);
    }

    /// <summary>Has the enemy at that position announce its special, and strike soon.</summary>
    public void Threat(int position)
    {
        var enemy = s_inst!.m_enemy.First(one => one.posNo == position);
        player.StepUntil(() => TakesInput && !enemy.IsTouched(), 60, $"that {enemy.m_cid} is free");
        if (BattleInfo2.s_inst!.isPVP)
        {
            // A rival's team pays for specials, and with a full gauge the first who is ready uses one.
            s_inst.m_battleMain.m_enemySp = 300;
            Array.ForEach(s_inst.m_enemy, static unit => unit._add_at(-100));
        }
        enemy.useSpNext = true;
        enemy.m_ui?.ShowEnemySpFx(true);
        enemy._add_at(85 - enemy.m_activeTime);
    }

    /// <summary>The middle of a fighter on the screen.</summary>
    public static Vector2 PlaceOf(CharCtrl2 unit) => s_inst!.m_mainCam.WorldToScreen((unit.GetCenter() ?? unit.Owner).Position).AsVector2();

    /// <summary>The fighters who can be clicked now.</summary>
    public static IEnumerable<CharCtrl2> Ready() =>
        s_inst!.m_player.Where(unit => unit.IsActiveTimeFull && unit.IsTouchOk() && !unit.IsDead() && !unit.IsTouched() && !unit.IsMonolith());

    bool TakesInput => Phase == ProcPhase.Battle && s_inst!.m_pauseKeys.Count == 0;

    /// <summary>What a battle that stands still may be waiting for; empty without one.</summary>
    public static string FieldState() => !s_inst ? "" : $"Pause keys: {string.Join(", ", s_inst.m_pauseKeys)}\n"
        + $"Actions: {string.Join(", ", s_inst.m_battleMain.m_actions.Select(act => $"{act.m_state} {act.m_type}"))}\n"
        + string.Concat(s_inst.Fighters.Select(unit =>
            $"{unit.posId}: HP {unit.hp}, gauge {unit.m_activeTime:0}{(unit.IsTouched() ? ", touched" : "")}{(unit.m_down ? ", down" : "")}\n"));

    Vector2? NextTap(bool attacks)
    {
        if (Phase == ProcPhase.Battle)
            return attacks && Ready().FirstOrDefault() is { } unit ? PlaceOf(unit) : null;
        bool isInResults = Phase is >= ProcPhase.QuestResult_Telop2 and < ProcPhase.QuestResult_CharacterOut;
        if (Clock.Frame % FramesBetweenTaps != 0 || !isInResults && Scenes.Active.Name != ADVCtrl.Scene)
            return null;
        return Player.Touchable().Find(item => Onward.Contains(item.Name)) is { } button ? Player.PlaceOf(button) : Nowhere;
    }

    /// <summary>What the start and the hub have done before a player can choose a quest.</summary>
    public void SignIn()
    {
        if (!EndPoints.s_inst)
        {
            Rooms.Prepare(BattleLoader2.Scene);
            player.Step();
        }
        if (isSignedIn)
            return;
        isSignedIn = true;
        VOXEMan.InitializePlugin();
        Ask(Service.masterdata2());
        ParamWatcher.SetUpCor(false);
        ParamWatcher.SetData(Ask(Service.login_dummy()));
        ParamWatcher.SetData(Ask(Service.login_check(false)));
        ADVCore.SetUp();
    }

    void Deal(Json reply)
    {
        var members = reply["deck"]!["charas"]!.Items.Where(member => member.GetLong("is_support") == 0).ToList();
        foreach (var member in Level > 0 ? members : [])
        {
            member["chara_exp"] = ParamWatcher.mst_lvup_chara_array.GetExpInLv(Level);
            member["persona_exp"] = ParamWatcher.mst_lvup_persona_array.GetExpInLv(Level);
        }
        GiveCards(members, Cards);
    }

    /// <summary>The first members of a deck become those whom the cards show.</summary>
    public static void GiveCards(IEnumerable<Json> members, string[] cards)
    {
        foreach (var (member, id) in members.Zip(cards))
        {
            var card = ParamWatcher.mst_persona_array.FirstOrDefault(row => row.mst_persona_id == id) ?? throw new PlayFault($"There is no card {id}");
            member["mst_chara_id"] = card.mst_chara_id;
            member["mst_persona_id"] = id;
        }
    }

    int StrongestRival(string stage) => (int)Ask(Service.opponent_list(stage))["accounts"]!.Items[0].GetLong("user_id");

    Json Ask(IEnumerator operation)
    {
        (int Status, string Text)? answer = null;
        Service.StartTask(Service.ExCall(operation, (status, text) => answer = (status, text), false));
        player.StepUntil(() => answer != null, 5, "the service's answer");
        return answer!.Value.Status == 0 ? Json.Parse(answer.Value.Text) ?? new() : throw new PlayFault($"The service refuses: {answer.Value.Text}");
    }
}
