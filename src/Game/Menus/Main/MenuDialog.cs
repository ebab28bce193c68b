namespace GlassTide;

/// <summary>The base of dialogs that lie inactive in their owner's scene. The owner activates one, calls <see cref="init"/>, and hides it when told.</summary>
public abstract class MenuDialog : Component
{
    /// <summary>Gets "OnClickCloseDialg" with the dialog's object.</summary>
    [NotAuthored] public SceneObject? EventTerget { get; set; }

    protected static EndPoints Service => EndPoints.s_inst!;

    /// <summary>A request runs, and the dialog cannot be closed.</summary>
    protected bool IsBusy { get; set; }

    /// <summary>Fetches what the dialog shows.</summary>
    public virtual void init() { }

    [Message]
    public void OnClickReturn()
    {
        if (!IsBusy)
            Close();
    }

    protected virtual void Close() => EventTerget?.Send("OnClickCloseDialg", Owner);
}

/// <summary>Offers to register with the publisher's account service, for moving to another device. Whoever shows it receives the answer.</summary>
public class window_changephone : MenuDialog
{
    [Message] public void OnClickCodeGen() => EventTerget?.Send("OnClickOpenURL", Owner);

    [Message] public void OnClickReturn2() => EventTerget?.Send("OnClickCloseDialg2", Owner);
}

/// <summary>Tells the program's version.</summary>
public class window_versioninfo : MenuDialog
{
    [Required] public Label m_info = null!;

    static string Version => "Ver." + GetNativeInfo.getAppVersionName();

    /// <summary>Adds the date of the build, which a release may bring along in builddate.txt.</summary>
    public void ShowBuildDate()
    {
        string? date = SafeFile.Read(NetworkConfig.LocalSAPath + "builddate.txt", text => text);
        m_info.Text = $"{Version}\nBuild.{date ?? "---"}";
    }

    protected override void OnStarted() => m_info.Text = Version;
}

/// <summary>Marks the panel for checking magics.</summary>
public class window_magic_check : Component;

/// <summary>Marks the root of that panel's list.</summary>
public class window_magic_root : Component;

/// <summary>Marks the panel for saving.</summary>
public class window_save_data : Component;

/// <summary>Asks a new player for an invitation code. Nothing reads the code: the window only closes.</summary>
public class window_invitationcode : Component
{
    [Required] public TextInput m_searchID = null!;

    /// <summary>Gets "OnClickCloseDialg" with the window's object.</summary>
    [NotAuthored] public SceneObject? EventTarget { get; set; }

    [Message]
    public void OnClickCreateUser()
    {
        if (!EventTarget)
            return;
        m_searchID.Enabled = false;
        EventTarget.Send("OnClickCloseDialg", Owner);
    }

    protected override void OnCreated() => m_searchID.Enabled = false;
}
