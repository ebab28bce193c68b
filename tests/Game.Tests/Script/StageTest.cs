/*
 * Prepares what stage tests share: a screen built from a template, with stage_plain loaded on it.
 * The constructor's order matters: the tables and settings come first, then the template is
 * offered, then a copy of it begins, and only then can the stage command be played. Tests reach
 * the controller through Stage and the figures through the static castDic.
 */
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>A screen with the stage kit and the talk kit, the game's own tables and figures, and the plain stage set.</summary>
public abstract class StageTest : ScriptTest
{
    protected StageTest()
    {
        EndPoints.build_local_master(EndPoints.api_get_master);
        ParamWatcher.SetUpCor(false);
        SceneFiles.Offer("templates/test_stage.xml", """
            <template name="test_stage">
              <use template="screen" clear="Depth" depth="50">
                <object name="Script"><ADVCmds style="stage_kit talk_kit guide_kit"/></object>
                <use template="stage_kit"/>
                <use template="talk_kit"/>
                <use template="guide_kit"/>
              </use>
            </template>
            """);
        Stage = Begin(NewScreen());
        Play("{ command: 'stage', file: 'stage_plain' }");
    }

    protected ADVCmds Stage { get; }

    /// <summary>
    /// Copies the template at each call, so a test can have a further screen of its own. It must
    /// have been offered before.
    /// </summary>
    protected static ADVCmds NewScreen() => SceneFiles.Template("test_stage")!.Copy().GetBelow<ADVCmds>()!;

    protected static SceneObject Model(string name) => ADVCmds.castDic[name].go!;

    protected static Colour ColourOf(SceneObject shown) => shown.GetBelow<MeshRenderer>(inactiveToo: true)!.Material.Colour;

    protected static void AssertNear(Vector3 expected, Vector3 actual, float slack = .001f) =>
        Assert.True(Vector3.Distance(expected, actual) <= slack, $"{actual} is not {expected}");

    /// <summary>Commands that have to be carried out, each to its end.</summary>
    protected void Play(params string[] commands) => Assert.All(commands, command => Assert.True(Do(command), $"refused: {command}"));

    protected SceneObject Enter(string name, string marker = "centre")
    {
        // The name becomes the key in castDic, where Model then finds the figure.
        Play($"{{ command: 'char', name: '{name}', pos: '{marker}' }}");
        return Model(name);
    }
}
