/*
 * Loads two characters with their cut-in sequences and plays them on demand. Load fills the list
 * of acts once at the start; the messages start Play with indices into it, and Play hands the
 * chosen pairs to CASeqMan, hides the page while they run and then brings it back. The sequences
 * stay registered until the component is destroyed.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>Plays cut-ins the way a battle does: alone, two in a split screen, mirrored.</summary>
public sealed class CutIns : Component
{
    /// <summary>Screens draw above cut-ins, so the page steps aside while one plays.</summary>
    [Required] public SceneObject Page = null!;
    [Required] public Camera Eye = null!;

    /// <summary>
    /// Load puts nagi at 0 and toma at 1, and the messages rely on these indices. The page is
    /// active again only once both are in.
    /// </summary>
    readonly List<(CASequence Seq, SceneObject Actor)> acts = [];

    protected override void OnStarted() => StartTask(Load());

    protected override void OnDestroyed() => acts.ForEach(act => CASequence.UnregisterZMB(act.Seq));

    [Message] void PlayNagi() => StartTask(Play(false, 0));
    [Message] void PlayToma() => StartTask(Play(false, 1));
    [Message] void PlayBoth() => StartTask(Play(false, 1, 0));
    [Message] void PlayMirrored() => StartTask(Play(true, 0));

    IEnumerator Load()
    {
        Page.Active = false;
        foreach (var (who, sex) in new[] { ("nagi", "Female"), ("toma", "Male") })
        {
            string name = $"S_ps_{who}01_s";
            var actor = new CModelHolder.CharModelInfo
            {
                model = $"CH_{who}01", talkAnim = $"ACT_{sex}AnimatorController", blendShape = $"Shape{sex}AnimatorController",
            };
            var loading = CModelHolder.s_inst!.CmdEntry(CModelHolder.Cmd.Load, actor);
            var bundle = Bundle.Open(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(name)));
            // Model and bundle load side by side, and neither result is touched before both are
            // done.
            while (!loading.fin || !bundle.IsDone)
                yield return null;
            var seq = bundle.Result!.Get<SceneObject>(name + "_cutin")!.Get<CASequence>()!;
            bundle.Result.Close();
            CASequence.RegisterZMB(seq, false);
            // The act is not in the list yet, so the figures stand at x = 4 and x = 5.
            actor.go!.SetParent(new SceneObject("Place") { Position = new Vector3(4 + acts.Count, 0, 0) }, keepPose: false);
            acts.Add((seq, actor.go));
        }
        Page.Active = true;
    }

    IEnumerator Play(bool mirrored, params int[] which)
    {
        foreach (int i in which)
            CASeqMan.StartAction2(acts[i].Seq, acts[i].Actor, mirrored, false);
        yield return null;
        Page.Active = Eye.Enabled = false;
        PageList.Hide(true);
        while (CASeqMan.IsExec())
            yield return null;
        // The page returns only after the eye's reset has finished and DestSeq has run.
        CASeqMan.ResetEye();
        while (!CASeqMan.IsResetEye())
            yield return null;
        CASeqMan.DestSeq();
        Page.Active = Eye.Enabled = true;
        PageList.Hide(false);
    }
}
