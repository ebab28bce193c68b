using System.Collections;

namespace GlassTide;

// What handlers are written with. Each of these returns what the handler has to return:
//     if (Args.Text("name") is not { } name)
//         return Refuse();
//     return WaitFor(Download<Texture>(name, Show));
public partial class ADVCmds
{
    /// <summary>For handlers that wait for a tween or a loader whose end is bound to <see cref="CBTweenFinish"/> or <see cref="CBFinish"/>.</summary>
    [NotAuthored] public bool finishFl;

    /// <summary>The arguments of a batch's command.</summary>
    public static CmdArgs Args => new(jsonCmd);

    /// <summary>The arguments of an immediate command.</summary>
    public static CmdArgs ImArgs => new(jsonCmdIm);

    /// <summary>For commands that go on at once unless the page says otherwise.</summary>
    protected static bool IsAwaited => Args.Flag("wait") ?? false;

    /// <summary>Answers false: an argument is missing or names nothing.</summary>
    public static bool Refuse()
    {
        ADVCore.ExecJSCallBackFalse();
        return true;
    }

    /// <summary>Logs the reason and refuses the command.</summary>
    protected static bool RefuseWith(string reason)
    {
        Log.Info($"{ADVCore.PageName}: {reason}");
        return Refuse();
    }

    /// <summary>Adds a key to the command's answer.</summary>
    public static bool Reply(string key, Json? value)
    {
        ADVCore.writer2[key] = value;
        return true;
    }

    /// <summary>Holds the batch; the first look is in the next frame.</summary>
    /// <param name="then">Runs when the wait is over, before the answer: the place to <see cref="Reply"/> or <see cref="Refuse"/>.</param>
    /// <param name="cancelled">Runs instead if the command is cancelled: the place to take buttons off the screen.</param>
    public static bool WaitUntil(Func<bool> isOver, Action? then = null, Action? cancelled = null)
    {
        ADVCore.cancelFunc = cancelled;
        ADVCore.waitFunc = () =>
        {
            if (!isOver())
                return true;
            ADVCore.cancelFunc = null;
            then?.Invoke();
            return false;
        };
        return false;
    }

    /// <summary>Makes a request and holds the batch until that has run the action which it is given.</summary>
    public static bool WaitForCall(Action<Action> request)
    {
        bool isDone = false;
        request(() => isDone = true);
        return WaitUntil(() => isDone);
    }

    /// <summary>Starts a task and holds the batch until its end. A cancelled command lets the task go on, so reply in <paramref name="then"/>.</summary>
    public bool WaitFor(IEnumerator steps, Action? then = null)
    {
        var task = StartTask(steps);
        return WaitUntil(() => task.IsDone, then);
    }

    /// <summary>A coroutine that fetches the asset of a bundle of the same name. The function gets null if there is none of that type.</summary>
    public static IEnumerator Download<T>(string fn, Action<T?>? func) where T : class => AssetBundleMan.Download(fn, func);

    [Message] public void CBTweenFinish() => finishFl = true;
    [Message] public void CBFinish(SceneObject? obj) => finishFl = true;

    /// <summary>For a keyword that a screen accepts and ignores.</summary>
    public static bool CmdFunc_Dummy() => true;
}
