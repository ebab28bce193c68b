namespace GlassTide;

// The two tables of keywords. They are shared, and their handlers belong to the controller that filled them.
public partial class ADVCmds
{
    public static readonly Dictionary<string, CmdFunc> cmdDic = [];

    /// <summary>Keywords that run in the next frame even while a batch waits.</summary>
    public static readonly Dictionary<string, CmdFunc> cmdDicIm = [];

    /// <summary>What progress bars count, and what ends the count.</summary>
    public static readonly HashSet<string> hsLoadCmds = [], hsLoadWatchEnds = [];

    /// <summary>The command that a handler is called for; see <see cref="Args"/> and <see cref="ImArgs"/>.</summary>
    public static Json jsonCmd = new(), jsonCmdIm = new();

    /// <summary>Keywords that the screen does without on purpose: no cause for a warning.</summary>
    static readonly HashSet<string> Removed = [];

    static ADVCmds? owner;

    /// <summary>True when the command is done. False only with <see cref="ADVCore.waitFunc"/> set; an immediate one is then called again.</summary>
    public delegate bool CmdFunc();

    /// <summary>The controller whose handlers the tables hold.</summary>
    public static ADVCmds? Active => owner ? owner : null;

    public static string curSet => Active?.GetType().Name ?? "";

    internal static Json? RunningImmediate { get; private set; }

    /// <summary>Makes this the active controller, with the base keywords and its own. If it is that already, nothing changes.</summary>
    public void SetCmdSet()
    {
        if (ReferenceEquals(owner, this))
            return;
        // What the page still says is meant for the screen before, and may wait for that one's buttons.
        if (owner is not null)
            ADVCore.CutShort();
        SetDefaultCmdSet();
        RegisterOwn();
    }

    /// <summary>Adds a keyword, or replaces its handler.</summary>
    public static void Keyword(string keyword, CmdFunc handler) => cmdDic[keyword] = handler;

    public static void Immediate(string keyword, CmdFunc handler) => cmdDicIm[keyword] = handler;

    /// <summary>Takes keywords out of both tables: such commands are done at once.</summary>
    public static void RemoveKeywords(params ReadOnlySpan<string> keywords)
    {
        foreach (string keyword in keywords)
        {
            cmdDic.Remove(keyword);
            cmdDicIm.Remove(keyword);
            Removed.Add(keyword);
        }
    }

    public static bool ExecCmd(Json cmd)
    {
        jsonCmd = cmd;
        string keyword = KeywordOf(cmd);
        if (cmdDic.TryGetValue(keyword, out var handler))
            return handler();
        // An immediate command has left its keyword behind at entry.
        if (keyword.Length > 0 && !Removed.Contains(keyword))
            TellUnknown(ADVCore.Excerpt(keyword));
        return true;
    }

    /// <summary>Queues a copy of an immediate command. It stays in its batch without a keyword, to be answered in its turn.</summary>
    public static void EntryCmdIM(Json cmd)
    {
        if (!cmdDicIm.ContainsKey(KeywordOf(cmd)))
            return;
        ADVCore.jsons_im.Enqueue(cmd.Copy());
        cmd.Remove("command");
    }

    public static void ExecCmdIM()
    {
        var queue = ADVCore.jsons_im;
        while (queue.TryPeek(out var command))
        {
            RunningImmediate = jsonCmdIm = command;
            bool isDone = ADVCore.Guarded(command, static cmd => !cmdDicIm.TryGetValue(KeywordOf(cmd), out var handler) || handler());
            RunningImmediate = null;
            if (!isDone)
                return;
            // The handler may have cancelled the queue that it ran from.
            if (queue.TryPeek(out var head) && ReferenceEquals(head, command))
                queue.Dequeue();
        }
    }

    internal static string KeywordOf(Json command) => command.GetText("command");

    /// <summary>Where a controller adds, replaces and removes keywords.</summary>
    protected virtual void RegisterOwn() { }

    /// <summary>Cancels the page's commands and empties the tables, unless they are another controller's by now.</summary>
    protected void ReleaseCmdSet()
    {
        if (Active == null || ReferenceEquals(owner, this))
        {
            ADVCore.ControllerLeft();
            EmptyTables();
        }
    }

    void BeginTables()
    {
        EmptyTables();
        owner = this;
        hsLoadCmds.UnionWith(["bg", "stage", "char", "loadAsset", "loadPicture"]);
        hsLoadWatchEnds.UnionWith(["fadein", "fadeinTop"]);
    }

    static void EmptyTables()
    {
        cmdDic.Clear();
        cmdDicIm.Clear();
        Removed.Clear();
        hsLoadCmds.Clear();
        hsLoadWatchEnds.Clear();
        owner = null;
        jsonCmd = new();
        jsonCmdIm = new();
    }

    static void TellUnknown(string keyword)
    {
        if (Active == null)
            Log.Info($"{ADVCore.PageName}: \"{keyword}\" is passed over: no screen takes commands now");
        else
            Log.WarnOnce($"{ADVCore.PageName}: {curSet} has no command \"{keyword}\"{Hint.Nearest(keyword, cmdDic.Keys.Concat(cmdDicIm.Keys))}");
    }
}
