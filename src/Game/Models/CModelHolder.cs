namespace GlassTide;

/// <summary>Lends out the figures that screens show. Whoever needs one queues a command, so that no two loads overlap.</summary>
public partial class CModelHolder : Component
{
    public static CModelHolder? s_inst;

    readonly Queue<CmdTag> qCmd = new();

    public enum Cmd { None, Load, LoadBtl, LoadWin, Dest, Withdraw, UpdateDeckChara, SDLoad, SDPreload, SDDest, SDDestBtl, SDDestPool }

    /// <summary>The figure that a command is about.</summary>
    public class ModelInfo
    {
        public SceneObject? go;
        public bool used;
    }

    public class CmdTag
    {
        public Cmd cmd;
        public ModelInfo? mi;

        /// <summary>Done: the caller polls it.</summary>
        public bool fin;
    }

    public CmdTag CmdEntry(Cmd cmd, ModelInfo? mi)
    {
        var tag = new CmdTag { cmd = cmd, mi = mi };
        qCmd.Enqueue(tag);
        return tag;
    }
}
