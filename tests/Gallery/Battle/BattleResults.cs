/*
 * Plays the result screen from a stored answer. ResultRehearsal makes sure the master data is
 * there, fills the shared BattleInfo2 with a quest and three players, and loads the result scene
 * on top of the present one. It then finds the controller in that scene, hands it the answer and
 * runs its steps, waiting for each to end before the next.
 */
using System.Collections;

namespace GlassTide.Gallery;

/// <summary>Every step of the result screen, with an answer that holds more than any real battle brings.</summary>
sealed class BattleResults : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_battle_results")!.Copy();
}

/// <summary>Runs the result steps in the battle's order, without a battle.</summary>
public sealed class ResultRehearsal : Component
{
    /// <summary>
    /// The state before the battle: one medal entry, for toma, and 500 of ev_streak, an item that
    /// Init below names both as an event item and as another item.
    /// </summary>
    const string QuestBefore = """
        { "battle_id": "sample", "medals": [{ "mst_chara_id": "toma", "alive": 1 }], "player": { "items": [{ "mst_item_id": "ev_streak", "count": 500 }] } }
        """;

    [Required] public ScreenTap Catcher = null!;

    /// <summary>
    /// Stays null until the result scene is loaded and its root found.
    /// </summary>
    [NotAuthored] public BattleResultCtrl Results = null!;

    /// <summary>Tests change it while the result scene is loading.</summary>
    public Json Answer { get; } = Json.Parse(File.ReadAllText(Rooms.File("scripts/battle_result.json")))!;

    protected override void OnStarted() => StartTask(Run());

    IEnumerator Run()
    {
        // The set-up is started only when the data isn't ready yet; the loop below then waits
        // frame by frame.
        if (!ParamWatcher.IsOK())
        {
            EndPoints.build_local_master(EndPoints.api_get_master);
            ParamWatcher.SetUpCor(false);
        }
        while (!ParamWatcher.IsOK())
            yield return null;
        // The battle is filled in before the result scene loads, so the data is there from that
        // scene's first moment.
        var battle = BattleInfo2.s_inst!;
        battle.InitQuest(QuestInfo.ReadJson(QuestBefore));
        battle.m_player = [new() { m_id = "imoto" }, new() { m_id = "riku" }, new() { m_id = "toma" }];
        battle.startTime = Clock.UtcNow;
        yield return Scenes.LoadAdditive(BattleResultCtrl.Scene);
        Results = SceneObject.Find(BattleResultCtrl.RootName)!.Get<BattleResultCtrl>()!;
        Results.Init(new BattleResultCtrl.InitParam
        {
            m_battlewinJson = Answer,
            m_screenTap = Catcher,
            m_eventItemId = ["ev_streak", "ev_starglass"],
            m_otherItemId = ["ev_streak"],
            m_eventBasePointName = "基本ポイント",
            m_eventSubTotalName = "今回のポイント",
            m_eventOtherTotalName = "今回の記録",
        });
        Results.StageClearTelopOn(true);
        yield return Results.UpdateEventPoint();
        yield return Results.UpdateReward();
        yield return Results.UpdateCp();
        yield return Results.UpdateCard();
        yield return Results.UpdateMedal();
        yield return Results.UpdateSupport();
        Results.StageClearTelopOn(false);
    }
}
