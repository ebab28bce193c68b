namespace GlassTide;

/// <summary>A row of commands in the order of their frames, and the place in it that has been reached.</summary>
public sealed class CASTimeLine : Component
{
    /// <summary>If none is named: all on its object and below it. Those of the same frame run as they are written.</summary>
    public CASCmd[] cmds = [];

    int idx;

    /// <summary>The next command; null after the last.</summary>
    public CASCmd? Get() => idx < cmds.Length ? cmds[idx] : null;

    // The place moves on first, so that a jump has the last word on it.
    public void ExecCmd() => cmds[idx++].Exec();

    /// <summary>Goes on with the first command of that frame or a later one.</summary>
    public void JumpFrame(int fc) => idx = cmds.Count(cmd => cmd.frame < fc);

    protected override void OnCreated()
    {
        var seq = Owner.GetAbove<CASequence>()!;
        IEnumerable<CASCmd> all = cmds.Length > 0 ? cmds : Owner.GetAllBelow<CASCmd>(inactiveToo: true);
        cmds = [.. all.OrderBy(cmd => cmd.frame)];
        foreach (var cmd in cmds)
            cmd.seq = seq;
    }
}

/// <summary>Stands in a cut-in's template for somebody who is known only when it plays.</summary>
public sealed class CastCtrl : Component
{
    public SceneObject? go { get; private set; }
    public Animator? anim { get; private set; }
    public CharLinker? linker { get; private set; }
    public FacialEvent? facial { get; private set; }
    public CADSetlist? cadset { get; private set; }

    /// <summary>The state machine of the face.</summary>
    public Animator? Face => facial ? facial.meca : null;

    public void SetParams(SceneObject model)
    {
        go = model;
        anim = model.Get<Animator>();
        linker = model.Get<CharLinker>();
        facial = model.Get<FacialEvent>();
        cadset = model.Get<CADSetlist>();
    }

    /// <summary>The way to an object below its own; null for the own one.</summary>
    public string? GetPath(SceneObject tf) => tf == Owner ? null : tf.Path[(Owner.Path.Length + 1)..];
}
