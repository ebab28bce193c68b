namespace GlassTide;

// The people on the stage.
public partial class ADVCmds
{
    /// <summary>By the names that the page has given them.</summary>
    public static readonly Dictionary<string, CModelHolder.CharModelInfo> castDic = [];

    public static void DelCharAll()
    {
        foreach (string name in castDic.Keys.ToArray())
            DelChar(name);
    }

    public static void DelChar(string name)
    {
        var holder = CModelHolder.s_inst;
        if (!castDic.Remove(name, out var info) || info.alias || !info.go || !holder)
            return;
        // Noted first: hiding moves the model into the holder's pool.
        var mover = info.go.Parent;
        holder.SetActive(info.go, false);
        mover?.Destroy();
        holder.CmdEntry(CModelHolder.Cmd.Dest, info);
    }

    static partial void ForgetCharacters() => castDic.Clear();
}
