/*
 * Loads cut-in sequences with their actors and plays them alone, together or mirrored. LoadAct
 * adds a pair of sequence and actor to the list, and Play takes indexes into it, so loading must
 * come before playing. Two acts are loaded at the start; PlayNext and PlayRarest load another each
 * time and play it. While a cut-in runs, the page and the camera are off, and Play brings them
 * back.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>Plays cut-ins the way a battle does: alone, two in a split screen, mirrored.</summary>
sealed class CutIns : Stage
{
    /// <summary>Screens draw above cut-ins, so the page steps aside while one plays.</summary>
    [Required] public SceneObject Page = null!;
    [Required] public Camera Eye = null!;

    /// <summary>
    /// Only ever grows, so an index stays valid: 0 and 1 are the acts loaded at the start, the last
    /// is the newest.
    /// </summary>
    readonly List<(CASequence Seq, SceneObject Actor)> acts = [];
    /// <summary>
    /// One model for each character, shared by all acts of that character's cards.
    /// </summary>
    readonly Dictionary<string, CModelHolder.CharModelInfo> actors = [];
    int played, playedRarest;

    protected override void OnStarted() => StartTask(Load());

    /// <summary>
    /// Undoes the registration that LoadAct made for each sequence.
    /// </summary>
    protected override void OnDestroyed() => acts.ForEach(act => CASequence.UnregisterZMB(act.Seq));

    [Message] void PlayNagi() => StartTask(Play(false, 0));
    [Message] void PlayToma() => StartTask(Play(false, 1));
    [Message] void PlayBoth() => StartTask(Play(false, 1, 0));
    /// <summary>The one that was loaded last.</summary>
    [Message] void PlayMirrored() => StartTask(Play(true, acts.Count - 1));
    [Message] void PlayNext() => StartTask(LoadAndPlay(CardsWithSpecial(rare: false), played++));
    [Message] void PlayRarest() => StartTask(LoadAndPlay(CardsWithSpecial(rare: true), playedRarest++));

    IEnumerator Load()
    {
        // With the page hidden, nothing on it can ask for an act that isn't loaded yet.
        Page.Active = false;
        yield return LoadAct("ps_nagi01");
        yield return LoadAct("ps_toma01");
        Page.Active = true;
    }

    /// <summary>
    /// The card's rare counts from one and the enum from zero, hence the minus one. Without the
    /// flag all rarities are taken, the rarest included.
    /// </summary>
    static string[] CardsWithSpecial(bool rare) => [.. ParamWatcher.mst_persona_array
        .Where(card => card.special_id != "" && (!rare || card.rare - 1 == (int)PersonalityInfo.Rarity.LR)).Select(card => card.mst_persona_id)];

    /// <summary>Goes through the specials of these cards.</summary>
    IEnumerator LoadAndPlay(string[] cards, int number)
    {
        yield return LoadAct(cards[number % cards.Length]);
        yield return Play(false, acts.Count - 1);
    }

    IEnumerator LoadAct(string cardId)
    {
        var card = ParamWatcher.mst_persona_array[cardId]!;
        if (!actors.TryGetValue(card.mst_chara_id, out var actor))
        {
            actors[card.mst_chara_id] = actor = (GuideIdentity.First with { win_cid = card.mst_chara_id }).Request();
            yield return Ask(CModelHolder.Cmd.Load, actor);
            // Each actor waits at a place of its own. It has already been counted here, so the
            // first stands at x = 5 and the second at 6.
            actor.go!.SetParent(new SceneObject("Place") { Position = new Vector3(4 + actors.Count, 0, 0) }, keepPose: false);
        }
        string name = "S_" + card.special_id;
        var bundle = Bundle.Open(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(name)));
        yield return bundle;
        var seq = bundle.Result!.Get<SceneObject>(name + "_cutin")!.Get<CASequence>()!;
        // The bundle is closed only after the sequence has been taken out of it.
        bundle.Result.Close();
        CASequence.RegisterZMB(seq, false);
        acts.Add((seq, actor.go!));
    }

    IEnumerator Play(bool mirrored, params int[] which)
    {
        // All acts are started before the first wait, so two in a split screen begin in the same
        // frame.
        foreach (int i in which)
            CASeqMan.StartAction2(acts[i].Seq, acts[i].Actor, mirrored, false);
        yield return null;
        Page.Active = Eye.Enabled = false;
        PageList.Hide(true);
        while (CASeqMan.IsExec())
            yield return null;
        // The order matters: the sequence is let go only after the eye has been reset, and the
        // page returns last.
        CASeqMan.ResetEye();
        while (!CASeqMan.IsResetEye())
            yield return null;
        CASeqMan.DestSeq();
        Page.Active = Eye.Enabled = true;
        PageList.Hide(false);
    }
}
