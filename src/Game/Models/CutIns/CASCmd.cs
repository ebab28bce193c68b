namespace GlassTide;

/// <summary>
/// Something that happens at one frame of a cut-in. Here are those that act on the sequence; CASCmd.Cast.cs has those that act on a person.
/// </summary>
public abstract class CASCmd : Component
{
    /// <summary>Thirtieths of a second from the beginning.</summary>
    public int frame;

    /// <summary>Its timeline tells it.</summary>
    [NotAuthored] public CASequence seq = null!;

    public abstract void Exec();
}

public sealed class CASCmdCamActive : CASCmd
{
    [Required] public Camera cam = null!;

    public override void Exec() => seq.CmdSetCam(cam);
}

public sealed class CASCmdCamInactive : CASCmd
{
    public override void Exec() => seq.CmdSetCam(null);
}

public sealed class CASCmdGoToSPField : CASCmd
{
    public CASequence.spFieldID id;

    public override void Exec() => seq.CmdGoToSPField(id);
}

public sealed class CASCmdJumpFrame : CASCmd
{
    public int jumpFrame;

    public override void Exec() => seq.CmdJumpFrame(jumpFrame, frame);
}

public sealed class CASCmdDispTelop : CASCmd
{
    [Required] public SceneObject telop = null!;

    public override void Exec() => seq.CmdDispTelop(telop);
}

/// <summary>Hangs an effect on the first object below the sequence's camera.</summary>
public sealed class CASCmdEffectInFrontOfCam : CASCmd
{
    [Required] public SceneObject effect = null!;

    public override void Exec()
    {
        if (seq.seqCam?.Owner.Children is [var front, ..])
            seq.EffectOn(effect, front, false);
    }
}

public sealed class CASCmdEffectOnTransform : CASCmd
{
    [Required] public SceneObject target_t = null!, effect = null!;
    public bool noLink;

    public override void Exec() => seq.EffectOn(effect, target_t, noLink);
}

/// <summary>An effect if its name holds "_se_", or else a voice. <see cref="CASequence.RegisterZMB"/> has to come first.</summary>
public sealed class CASCmdPlayZMB : CASCmd
{
    [Required, Names("sound")] public string zmbid = "";

    public override void Exec() => seq.PlayZMB(zmbid);
}
