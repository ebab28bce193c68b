/*
 * Base for tests that need a real fight under full control. StartStill starts a stage and freezes
 * it; after that, time passes only as the helpers step the player. A typical test fills gauges
 * with MakeReady, clicks or flicks fighters, and waits with PlayQueue or Outcome. The helpers
 * share the one running controller, so Party, Enemies and Fight are valid only after a start.
 */
using System.Numerics;
using GlassTide.Gallery;
using ActionData = GlassTide.BattleCtrl2_Main.ActionData;

namespace GlassTide.Tests;

/// <summary>A fight in which nothing happens by itself: no gauge fills, nobody has a status, and everybody survives many hits.</summary>
public abstract class FightTest : BattleTest
{
    protected const int ManyHp = 100_000;

    /// <summary>A stage whose first wave has five enemies.</summary>
    const string CrowdedStage = "q2_5";

    protected static BattleCtrl2_Main Fight => Controller.m_battleMain;
    protected static CharCtrl2[] Party => Controller.m_player;
    protected static CharCtrl2[] Enemies => Controller.m_enemy;

    /// <summary>The kinds and positions of the members of all queued actions: "Normal P1, Special P2".</summary>
    protected static string Queue => string.Join(", ", Fight.m_actions.SelectMany(act => act.m_exe).Select(one => $"{one.m_type} {one.m_cc.posId}"));

    /// <summary>
    /// The cut to one wave comes first in the list, ahead of the test's own changes.
    /// </summary>
    protected void StartStill(params Action<Json>[] changes) => StartStill(CrowdedStage, [FirstWaves(1), .. changes]);

    protected void StartStill(string stage, params Action<Json>[] changes)
    {
        // Skills and passives would give statuses and evasion.
        foreach (var card in ParamWatcher.mst_persona_array)
            card.mst_skill_id = card.mst_passive_id = "";
        foreach (var card in ParamWatcher.mst_enemy_persona_array)
            card.mst_skill_id = card.mst_passive_id = "";
        StartFight(stage, changes);
        foreach (var cc in Controller.Fighters)
        {
            // Without agility the gauge has no speed, so it stays where a test puts it.
            cc.SetAgiForTutorial(0);
            SetGauge(cc, 0);
            cc.SetMaxHP(ManyHp);
            cc.SetHP(ManyHp);
        }
    }

    protected static void MakeReady(params CharCtrl2[] fighters) => Array.ForEach(fighters, cc => SetGauge(cc, 100));

    /// <summary>
    /// The fighter takes a difference, so going from 70 to 50 adds -20.
    /// </summary>
    protected static void SetGauge(CharCtrl2 cc, float gauge) => cc._add_at(gauge - cc.m_activeTime);

    protected void Click(params CharCtrl2[] fighters) => Array.ForEach(fighters, cc => Player.TapAt(BattlePlayer.PlaceOf(cc)));

    protected void Flick(CharCtrl2 cc)
    {
        Player.Drag(BattlePlayer.PlaceOf(cc), new Vector2(-80, 20), frames: 3);
        Step();
    }

    protected ActionData NextAction()
    {
        Player.StepUntil(() => Fight.m_actions.Count > 0, 2, "an action");
        return Fight.m_actions.First!.Value;
    }

    protected void PlayQueue()
    {
        // An action has to appear first, as a queue that is still empty would pass for one that is
        // finished.
        NextAction();
        Player.StepUntil(() => Fight.m_actions.Count == 0, 30, "the end of all actions");
    }

    protected void Attack(params CharCtrl2[] fighters)
    {
        MakeReady(fighters);
        Click(fighters);
        PlayQueue();
    }

    protected BattleCtrl2.Result Outcome(double seconds = 15)
    {
        Player.StepUntil(() => Controller.m_stageResult != BattleCtrl2.Result.None, seconds, "the end of the wave");
        return Controller.m_stageResult;
    }

    /// <summary>Makes a fighter's magic another kind of magic.</summary>
    protected static void Recast(CharCtrl2 cc, MagicData magic, MagicData.typeID type, MagicData.scopeID scope, CharaInfo.Status status = default)
    {
        var info = cc.GetMagicInfo(magic.m_id)!;
        info.m_type = type;
        info.m_pow = 100;
        // A plain kind, with the default status, gets a chance of 0; a real status gets 100, so
        // that chance does not decide the test.
        info.m_magic_status = new() { m_scope = scope, m_status = status, m_percent = status == default ? 0 : 100, m_statusKeepTime = 60 };
        // The second status is cleared too, or the old magic could still act through it.
        info.m_magic_sub_status = new();
        magic.SetInfo(info);
    }

    /// <summary>
    /// Deals the remaining HP as damage, so the death takes the usual way, which setting the HP to
    /// 0 would not.
    /// </summary>
    protected static void Kill(params CharCtrl2[] fighters) => Array.ForEach(fighters, cc => cc.SkillDamage(cc.hp, false));
}
