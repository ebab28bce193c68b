/*
 * Plays one tutorial step whose quest and win reply are read from files while a script sends
 * commands to the battle. A first hand-over only records a real quest reply, which is cut to one
 * wave without talks and served as the step's first file. The script then runs beside the fight,
 * and what it heard comes back as one log line that the test expects.
 */
using static GlassTide.BattleCtrl2;

namespace GlassTide.Tests;

/// <summary>A battle as a step of the tutorial: its quest and its answer come from files, and a lesson leads through it.</summary>
public class TutorialBattleTests : BattleTest
{
    /// <summary>
    /// The script's steps call each other by tag: 100, then fight, then result, then end. In "2.5 1
    /// false serial P1 P3" the 1 is P3's gauge rounded down after the wait, the false answers the
    /// unknown position, and the rest is the player's action.
    /// </summary>
    const string Lesson = """
        var heard = [];
        const nextTag = tag => send('ttNextScript', { script: 'test', tag });
        lessons[100] = () => nextTag('fight');
        lessons['test/fight'] = async () => {
          send('ttPauseChara', { pos: 'W1E1', pause: true });
          send('ttSpGauge', { value: 2.5 });
          send('ttSetGauge', { pos: 'P1', value: 0.99 });
          send('ttSetGauge', { pos: 'P3', value: 0.99 });
          send('ttTouchOk', { pos: 'P2', touch: false });
          await ask('ttWaitGauge', { pos: 'P3', value: 1 });
          heard.push((await ask('ttGetSpGauge')).value, Math.floor((await ask('ttGetGauge')).P3.value));
          heard.push((await ask('ttWaitGauge', { pos: 'nobody', value: 1 })).result);
          const action = await ask('ttWaitMultiAction');
          heard.push(action.mode, ...action.pos);
          await ask('ttWaitDead', { pos: 'W1E2' });
          console.info('lesson: ' + heard.join(' '));
          nextTag('result');
        };
        lessons['test/result'] = () => nextTag('end');
        """;

    /// <summary>
    /// Read at construction, before WithShipped first swaps the folder, so that it can be put back.
    /// </summary>
    readonly string program = Folders.Program;

    [Fact]
    public void A_lesson_leads_through_the_fight_and_the_tutorial_goes_on_with_its_next_step()
    {
        Json? quest = null;
        // The copy is taken before the id is removed. Without an id the hand-over leads back
        // without a fight, but the quest data is kept.
        Battle.HandOver("q1_1", reply =>
        {
            quest = reply.Copy();
            reply.Remove("battle_id");
        });
        Battle.PlayToTheEnd();
        FirstWaves(1)(quest!);
        StageKey("talk1", "")(quest!);
        StageKey("talk2", "")(quest!);
        Tutorial.Init(0);
        Tutorial.Run();
        var step = Tutorial.GetProgress()!;

        WithShipped(step.m_json1Path, quest!.ToText(), () =>
        {
            Battle.OpenLoader();
            Player.StepUntil(() => Info.questInfo != null);
        });
        Battle.PlayUntil(ProcPhase.Standby_Wait);
        // The script starts once the battle stands by, so its commands are in force before the
        // chain.
        Assert.True(ADVCore.webview!.Run(Lesson));
        Battle.PlayUntil(ProcPhase.Battle);
        Player.Wait(.3);
        Assert.False(Controller.m_player[1].IsTouchOk());
        // P2 is barred from touch, so the chain of two falls to P1 and P3, whose gauges the script
        // had set to 0.99.
        Battle.Chain(2);
        // The second file must lie there while the battle fetches its result, so the play up to
        // that point happens inside the call.
        WithShipped(step.m_json2Path, """{"rewards":[]}""", () => Battle.PlayUntil(ProcPhase.QuestResult_DestroyObjects));
        ExpectLog("the game refused a command");
        ExpectLog("lesson: 2.5 1 false serial P1 P3");

        // "NoResult": no step of the result screen waits for a tap.
        Player.StepUntil(() => Battle.Phase == ProcPhase.QuestResult_End, 20);
        Assert.Equal((110, ADVCtrl.Scene), (Tutorial.GetProgress()!.m_no, Info.backToSceneName));
        Player.StepUntil(() => !BattleCtrl2.s_inst);
        Assert.DoesNotContain("ttPause", ADVCmds.cmdDic.Keys);
    }

    /// <summary>The stand-in for the program's folder holds no bundles, so it stands in only while the file is read.</summary>
    void WithShipped(string name, string text, Action read)
    {
        // The name may carry folders of its own, hence the directory is made from the full file
        // path.
        string folder = Path.Combine(Home, "lesson"), file = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        Folders.Program = folder;
        read();
        Folders.Program = program;
    }
}
