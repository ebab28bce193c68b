namespace GlassTide;

// Pieces of interface that a page loads and shows.
public partial class ADVCmds
{
    /// <summary>The templates that the page has loaded, by name; null where a load has failed.</summary>
    public readonly Dictionary<string, SceneObject?> dicLdAS = [];

    /// <summary>Assets, labels and pictures are shown below it.</summary>
    public Panel? LdASPanel;

    /// <summary>Together they tell how far the screen's lower edge lies from where pages expect it.</summary>
    public Panel? LdASAnchorPanel;
    public Camera? LdASAnchorCam;
}
