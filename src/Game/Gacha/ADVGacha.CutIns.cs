using System.Collections;

namespace GlassTide;

// Cut-ins are loaded once, their actor is borrowed anew for each. One that lacks its sequence or its actor is left out, and still calls back.
public partial class ADVGacha
{
    /// <summary>What a gacha's id is followed by in the key of a cut-in, and its "seq_name" in the name of the bundle.</summary>
    static readonly (string Key, string Bundle)[] ByRarity = [("no", "no"), ("sr", "sr"), ("lr", "8hoshi")], ForAll = [("", "")];

    /// <summary>Where actors wait and play: out of every other camera's sight.</summary>
    public SceneObject? charInstPos;

    /// <summary>By their names; null for one that could not be loaded.</summary>
    readonly Dictionary<string, CASequence?> seqDic = [];

    readonly Dictionary<string, (string Sequence, string Actor)> cutInDic = [];

    string seq_name = "", chara_id = "";

    /// <summary>The actor goes when the cut-in has had its time.</summary>
    bool delfl = true;

    CutInStep ph;
    Action? cbAct;
    GameTask? staging;

    enum CutInStep { Idle, Staging = 10, Starting, Running, Finishing }

    /// <summary>The action runs when its time is over; it holds its last picture until <see cref="DestCutIn"/>.</summary>
    /// <param name="real">"no", "sr" or "lr".</param>
    public void PlayCutIn(string _gacha_id, string real, Action? act)
    {
        gacha_id = _gacha_id;
        if (!cutInDic.TryGetValue(_gacha_id + real, out var cutIn))
        {
            act?.Invoke();
            return;
        }
        (seq_name, chara_id) = cutIn;
        PlayCutIn(act, delfl);
    }

    /// <summary>Plays the prepared cut-in. One that is under way gives place, and never calls back.</summary>
    public void PlayCutIn(Action? act, bool _delfl)
    {
        // Of two sequences on one actor, the second would give him back with the moves of the first.
        DestCutIn();
        staging?.Stop();
        delfl = _delfl;
        ph = CutInStep.Staging;
        cbAct = act;
        staging = StartTask(StageActor());
    }

    public void DestCutIn() => CASeqMan.DestSeq();

    public void CancelCutIn() => CASeqMan.Cancel();

    IEnumerator InitCor0(bool isNOSR, Action? func)
    {
        string? lastActor = null;
        List<string> sequences = [];
        foreach (var gacha in gachas_json?.GetArray("gachas")?.Items ?? [])
        {
            var entry = new CmdArgs(gacha);
            if (entry.Name("mst_chara_id") is not { } actor || entry.Name("seq_name") is not { } name || entry.Text("mst_gacha_id") is not { } id)
                continue;
            lastActor = actor;
            foreach (var (key, bundle) in isNOSR ? ByRarity : ForAll)
            {
                sequences.Add(name + bundle);
                cutInDic[id + key] = (name + bundle, actor);
            }
        }
        // Their turns in the bundle loader come one after the other.
        sequences = [.. sequences.Distinct()];
        sequences.ForEach(static name => AssetBundleMan.ReadAhead(name));
        if (lastActor != null)
            CModelHolder.s_inst!.ReadAhead([ModelOf(lastActor)]);
        var loads = sequences.ConvertAll(name => StartTask(LoadSeqCor(name)));
        // Each cut-in stages its own actor: of all these only the last would stay.
        if (lastActor != null)
            loads.Add(StartTask(LoadCharaCor(lastActor)));
        foreach (var load in loads)
            yield return load;
        yield return CmdFunc_UnloadUnusedAssets(func);
    }

    IEnumerator InitCor1(Action? act)
    {
        yield return LoadCharaCor(chara_id);
        yield return LoadSeqCor(seq_name);
        yield return CmdFunc_UnloadUnusedAssets(act);
    }

    IEnumerator LoadSeqCor(string name)
    {
        if (seqDic.ContainsKey(name))
            yield break;
        yield return Download<SceneObject>(name, template => seqDic[name] = template?.Get<CASequence>());
        if (seqDic[name] is not { } seq)
        {
            Log.Warn($"The cut-in {name} is left out: it takes a bundle of that name, with a template whose root has a CASequence");
            yield break;
        }
        CASequence.EntryEffect(seq, false);
        CASequence.RegisterZMB(seq, false);
    }

    /// <summary>The templates are only let go: whoever has their bundle open shares them.</summary>
    void ReleaseSequences()
    {
        foreach (var seq in seqDic.Values.OfType<CASequence>())
        {
            CASequence.RemoveEffect(seq);
            CASequence.UnregisterZMB(seq);
        }
        seqDic.Clear();
    }

    /// <summary>Puts a character, or a costume, in the place of all who are staged.</summary>
    IEnumerator LoadCharaCor(string cid)
    {
        while (CModelHolder.s_inst!.GetCmdCountRemain() > 0)
            yield return null;
        DelCharAll();
        yield return LoadChar(cid, ModelOf(cid), charInstPos);
        if (!castDic.ContainsKey(cid))
            Log.Warn($"The cut-ins of \"{cid}\" are left out: that is no character or costume with a model");
    }

    static CModelHolder.CharModelInfo ModelOf(string cid)
    {
        if (ParamWatcher.mst_costume_array.GetMaster(cid) is { } costume)
            return new() { model = costume.model_id, talkAnim = costume.anime_talk_ctrl, blendShape = costume.anime_shape_ctrl };
        ParamWatcher.GetDefaultModelName(cid, out string? model, out _, out string? talkAnim, out string? blendShape, out _);
        return new() { model = model, talkAnim = talkAnim, blendShape = blendShape };
    }

    IEnumerator StageActor()
    {
        yield return LoadCharaCor(chara_id);
        ph = CutInStep.Starting;
    }

    void StepCutIn()
    {
        switch (ph)
        {
            case CutInStep.Starting:
                if (seqDic.GetValueOrDefault(seq_name) is { } seq && castDic.GetValueOrDefault(chara_id)?.go is { IsDestroyed: false } actor)
                    CASeqMan.StartAction2(seq, actor, flip: false, synchro: false);
                ph = CutInStep.Running;
                break;
            case CutInStep.Running when !CASeqMan.IsExec():
                if (delfl)
                    DelChar(chara_id);
                ph = CutInStep.Finishing;
                break;
            case CutInStep.Finishing:
                // Idle before it runs: it may begin the next cut-in.
                var act = cbAct;
                cbAct = null;
                ph = CutInStep.Idle;
                act?.Invoke();
                break;
        }
    }

    static void DelCharaAll2()
    {
        foreach (string name in castDic.Keys.ToArray())
            Dismiss(name);
    }

    /// <summary>On these screens a model goes back even if it is shared.</summary>
    static void Dismiss(string name)
    {
        castDic[name].alias = false;
        DelChar(name);
    }

    static bool CmdFunc_DelChar2()
    {
        if (Args.Text("name") is not { } name || !castDic.ContainsKey(name))
            return Refuse();
        Dismiss(name);
        return true;
    }

    static bool CmdFunc_DelCharAll2()
    {
        DelCharaAll2();
        return true;
    }
}
