namespace GlassTide;

/// <summary>On the root of the scene "InputComment": passes the comment dialog's report on to the waiting command.</summary>
public partial class InputComment : Component
{
    /// <summary>Gets the status, 0 if the comment was accepted, and the comment.</summary>
    public static Action<int, string>? act;

    protected override void OnDestroyed() => act = null;
}
