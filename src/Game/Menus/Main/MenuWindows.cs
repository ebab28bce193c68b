namespace GlassTide;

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

/// <summary>Marks a panel for checking magics. No scene has one.</summary>
public class window_magic_check : Component;

/// <summary>Marks the root of such a panel's list.</summary>
public class window_magic_root : Component;

/// <summary>Marks a panel for saving. No scene has one.</summary>
public class window_save_data : Component;

/// <summary>A window for an invitation code. No screen opens it and nothing reads the code: it only closes.</summary>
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
