namespace GlassTide.Engine;

/// <summary>
/// A page that nobody sees: its scripts tell the game what to do by <c>post(text)</c>, and the game answers by running statements
/// in it. Posted texts arrive at the beginning of the next frame, never in the middle of game code.
/// </summary>
[UpdateOrder(-100)]
public sealed class HiddenPage : Component
{
    Page? page;

    /// <summary>Receives each text that the page posts.</summary>
    public event Action<string>? Posted;

    /// <summary>The folder that its pages lie in and cannot leave.</summary>
    public string Folder = "";

    /// <summary>Prepares the pages of a folder in the background: the first one then opens within a frame.</summary>
    public static void WarmUp(string folder) => PageScripts.WarmUp(folder);

    /// <summary>Opens a page in place of the one before and runs its scripts. False, and a line in the log, if it cannot be read.</summary>
    public bool Load(string name)
    {
        Close();
        page = Page.Open(Folder, name, text => Posted?.Invoke(text));
        return page != null;
    }

    /// <summary>Ends the page: its timers stop, and what it has posted is not delivered any more.</summary>
    public void Close()
    {
        page?.Close();
        page = null;
    }

    /// <summary>Drops the texts that are still on their way.</summary>
    public void ForgetPosts() => page?.ForgetPosts();

    /// <summary>Runs a statement in the page; false if it failed or no page is open.</summary>
    public bool Run(string statement) => page?.Run(statement) ?? false;

    /// <summary>Calls a function of the page with one value, given as JSON text.</summary>
    public bool Call(string function, string argument) => page?.Call(function, argument) ?? false;

    protected override void OnUpdate() => page?.Step();

    protected override void OnDestroyed() => Close();
}
