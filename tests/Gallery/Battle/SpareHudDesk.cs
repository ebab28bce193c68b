/*
 * Shows the widgets with sample data, then runs through waves 1 to 4: it sets the gauges and the
 * level label for the wave, asks whether to go on and waits for an answer. The gauges are
 * initialised before the loop, since Show only moves them within the ranges given there.
 */
using System.Collections;

namespace GlassTide.Gallery;

/// <summary>Drives the HUD and result widgets that no battle shows. Each "yes" moves the gauges on by one wave.</summary>
public sealed class SpareHudDesk : Component
{
    const int Waves = 4, ExpPerWave = 250_000;

    [Required] public StageContinueUI question = null!;
    [Required] public QuestProgressUI2 progress = null!;
    [Required] public ATGauge time = null!;
    [Required] public Label level = null!;
    [Required] public BattleEventResultUI points = null!;

    protected override void OnStarted() => StartTask(Run());

    IEnumerator Run()
    {
        yield return Rehearsal.Prepare();
        yield return points.Init(new()
        {
            m_targetName = "集めた星硝子", m_targetUnit = "個", m_targetCount = 186, m_totalCount = 2410,
            m_targetIconName = ItemInfo.Find("ev_starglass")!.m_assetName,
            m_items = [new("基本ポイント", 120), new("全員生還", 30), new("力が余った", 12), new("必殺技でとどめ", 20), new("MVP", 4)],
        });
        points.In();
        progress.Init(0, Waves);
        progress.In();
        time.Init(0, Waves * ExpPerWave, 1);
        // Yes leads from wave 1 to 2, and from 4 to 4 % 4 + 1 = 1; any other answer starts again
        // at 1.
        for (int wave = 1; ; wave = question.GetResult() == StageContinueUI.Yes ? wave % Waves + 1 : 1)
        {
            Show(wave);
            question.In();
            while (question.GetResult() == 0)
                yield return null;
            question.Out();
            yield return Wait.Seconds(0.2);
        }
    }

    void Show(int wave)
    {
        // Wave 3 gives 750,000, within the time gauge's range of 0 to 1,000,000.
        int exp = wave * ExpPerWave;
        progress.Set(wave);
        time.Set(exp);
        level.Text = $"経験値 {exp}　Lv.{LevelUp.CalcPlayerLevel(exp)}";
    }
}
