namespace GlassTide;

/// <summary>On the root of the scene "Changename": tells the waiting command that the name dialog has closed, and takes the scene away.</summary>
public class Changename : Component
{
    public const string Scene = "Changename";

    public static Action? act;

    public window_changename? m_dlg;

    protected override void OnStarted() => window_changename.act = () =>
    {
        if (act == null)
            return;
        act();
        Owner.Destroy();
    };

    protected override void OnDestroyed() => act = null;
}
