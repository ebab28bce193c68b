namespace GlassTide;

/// <summary>On the root of the scene "InputComment": passes the comment dialog's report on to the waiting command, and removes the dialog.</summary>
public class InputComment : Component
{
    public const string Scene = "InputComment";

    /// <summary>Gets the status, 0 if the comment was accepted, and the comment.</summary>
    public static Action<int, string>? act;

    protected override void OnStarted() => window_inputcomment.act = (status, comment) =>
    {
        act?.Invoke(status, comment);
        Owner.Destroy();
    };

    protected override void OnDestroyed() => act = null;
}
