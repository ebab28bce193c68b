using System.Collections;

namespace GlassTide;

/// <summary>
/// Gives the one-time lesson of an overlay. The guide window of the screen below is covered, so the lesson brings a window and a script
/// controller of its own (the template team/lesson), and hands the page back to that screen's controller afterwards.
/// </summary>
public class OverlayLesson : Component
{
    [Required] public ADVStd Script = null!;
    [Required] public Camera Camera = null!;

    /// <summary>A coroutine that ends when the lesson has been given and recorded. All registered buttons are locked meanwhile.</summary>
    /// <param name="stageDepth">For the stage, should the lesson show one: where it lies among the overlay's cameras.</param>
    /// <param name="resumeScript">Initialises the controller of the screen below again and then calls back; null for its <see cref="ADVStd"/>.</param>
    public static IEnumerator Give(SceneObject template, Tutorial.Progress step, int stageDepth, Action<Action>? resumeScript = null)
    {
        if (resumeScript == null && ADVStd.s_inst is { } below)
            resumeScript = below.Init;
        // The copy is not destroyed after the lesson: a controller that is destroyed clears the stage, which others use too.
        return template.Copy().Get<OverlayLesson>()!.Run(step, stageDepth, resumeScript);
    }

    IEnumerator Run(Tutorial.Progress step, int stageDepth, Action<Action>? resumeScript)
    {
        var guideCamera = GuideWin.s_inst?.winCharCam;
        float formerDepth = guideCamera?.Depth ?? ADVStd.GuideDepth;
        BtnHolder.SetActiveAll(false);
        ADVCmds.LdASAnchorSwitch = false;
        yield return Callback.Await(Script.Init);
        guideCamera?.Depth = Camera.Depth + 1;
        Script.camDepth = stageDepth;
        TutorialADV.AddCmds();
        yield return Callback.Await(ready => ADVCore.ChangeMode(ADVCore.Mode.TUTORIAL, ready));
        yield return Callback.Await(ended =>
        {
            TutorialADV.s_endAct = ended;
            TutorialADV.Step(step.m_no);
        });
        Tutorial.SaveSoloProgress(step.m_no, 1, null);
        ADVCmds.LdASAnchorSwitch = true;
        yield return Callback.Await(ready => ADVCore.ChangeMode(ADVCore.Mode.TOP, ready));
        Camera.Enabled = false;
        if (resumeScript != null)
            yield return Callback.Await(resumeScript);
        else
            GuideWin.Clear();
        guideCamera?.Depth = formerDepth;
        BtnHolder.SetActiveAll(true);
        Settings.Remove(BtnElem.ListsHeldKey);
    }
}
