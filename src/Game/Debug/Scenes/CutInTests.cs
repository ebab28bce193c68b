using System.Collections;

namespace GlassTide;

/// <summary>Plays cut-ins outside a battle. Enter or a click starts them; the last picture stays until the next Enter or click.</summary>
public abstract class CutInPlayer : Component
{
    public const int Loading = 0, Ready = 10, Playing = 15, Finished = 16;

    const float StartSeconds = 1;

    [NotAuthored] public int ph = Loading;

    /// <summary>The cut-ins in the order in which they start, each with its actor.</summary>
    protected abstract (CASequence? Seq, SceneObject? Actor)[] Acts { get; }

    protected abstract bool IsSynchro { get; }

    static bool IsConfirmed => Input.WasReleased(Key.Enter) || Input.Touches.Any(touch => touch.Ended);

    IEnumerable<CASequence> Sequences => Acts.Select(act => act.Seq).OfType<CASequence>();

    /// <summary>A template that stands in the scene would play by itself.</summary>
    protected override void OnCreated() => SceneObject.All<CASequence>().ForEach(seq => seq.Owner.Active = false);

    protected override void OnStarted() => StartTask(Load());

    protected override void OnUpdate()
    {
        switch (ph)
        {
            case Ready when IsConfirmed:
                foreach (var (seq, actor) in Acts)
                    if (seq && actor)
                        CASeqMan.StartAction2(seq, actor, false, IsSynchro);
                ph = Playing;
                break;
            case Playing when !CASeqMan.IsExec():
                ph = Finished;
                break;
            case Finished when IsConfirmed:
                CASeqMan.DestSeq();
                ph = Ready;
                break;
        }
    }

    /// <summary>The sound manager outlives the scene.</summary>
    protected override void OnDestroyed()
    {
        if (ph == Loading)
            return;
        foreach (var seq in Sequences)
            CASequence.UnregisterZMB(seq);
    }

    IEnumerator Load()
    {
        VOXEMan.InitializePlugin();
        yield return Wait.Seconds(StartSeconds);
        yield return null;
        foreach (var seq in Sequences)
        {
            CASequence.EntryEffect(seq, false);
            CASequence.RegisterZMB(seq, false);
        }
        ph = Ready;
    }
}

/// <summary>A developers' scene with one cut-in. Without the cut-in or its actor the component removes itself.</summary>
public sealed class CutInTest : CutInPlayer
{
    public const string Scene = "CutInTest";

    public CASequence? seq;
    public SceneObject? chara;

    protected override (CASequence?, SceneObject?)[] Acts => [(seq, chara)];
    protected override bool IsSynchro => false;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!seq || !chara)
            Destroy();
    }
}

/// <summary>A developers' scene with the two cut-ins of a synchro special. Either pair may be left empty.</summary>
public sealed class SynchroCutInTest : CutInPlayer
{
    public const string Scene = "SynchroCutInTest";

    public CASequence? m_userSeq, m_partnerSeq;
    public SceneObject? m_userChara, m_partnerChara;

    protected override (CASequence?, SceneObject?)[] Acts => [(m_userSeq, m_userChara), (m_partnerSeq, m_partnerChara)];
    protected override bool IsSynchro => true;
}
