using System.Numerics;

namespace GlassTide;

/// <summary>
/// The base of every screen's script controller: it carries out the commands of a page. One controller is active at a time, the
/// last that called <see cref="SetCmdSet"/>. Each topic is one file with its own fields and handlers; this one
/// calls them in turn. Nothing that a scene fills in may be counted on: a handler without its widget ends at once.
/// <list type="bullet">
/// <item>Engine/: .Keywords (the tables), .Handlers (what handlers are written with), .Flow (wait, click, end, log)</item>
/// <item>Text/: .Text (the text window), .Guide, .Screen (windows that move, fades, locked buttons)</item>
/// <item>Staging/: .Stage (stage, background, cameras), .Characters (coming and going), .Acting (faces, fades, the shade), .Touch,
/// .NadeDeko (the touch game), .Viewer, .Effects</item>
/// <item>Widgets/: .Choices, .Panels2D, .Assets, .Props, .Labels, .Pictures, .Cards</item>
/// <item>Experience/: .Results (the experience panels after a battle)</item>
/// <item>Services/: .Sounds, .Data, .Prefs, .Server, .Dialogs, .Device</item>
/// </list>
/// </summary>
public partial class ADVCmds : Component
{
    /// <summary>Templates that <see cref="ADVCore"/> hands over.</summary>
    public static SceneObject? tex2DPanel, advLabel;

    /// <summary>Its camera gives the scale of the interface.</summary>
    public Panel? panel;

    /// <summary>From pixels of the screen to units of the interface.</summary>
    [NotAuthored] public Vector3 scvec;

    /// <summary>Half the size of the interface.</summary>
    [NotAuthored] public Vector3 hscvec;

    public static bool IsReady() => ADVCore.isReady;

    public virtual void SetURL(string url) => ADVCore.SetURL(url);

    /// <summary>Loads the page that <see cref="SetURL"/> named; the action runs at its "ready".</summary>
    public virtual void ScriptStart(Action? act = null)
    {
        ADVCore.readyAct = act;
        ADVCore.ScriptStart();
    }

    /// <summary>Fills both tables anew with the keywords that every controller has.</summary>
    public void SetDefaultCmdSet()
    {
        BeginTables();
        RegisterFlow();
        RegisterText();
        RegisterChoices();
        RegisterSounds();
        RegisterStage();
        RegisterCharacters();
        RegisterTouch();
        RegisterViewer();
        RegisterPanels2D();
        RegisterAssets();
        RegisterPictures();
        RegisterCards();
        RegisterResults();
        RegisterData();
        RegisterPrefs();
        RegisterServer();
        RegisterDialogs();
        RegisterDevice();
    }

    protected override void OnCreated()
    {
        MeasureInterface();
        SetUpText();
        SetUpTouch();
        SetUpCards();
        SetUpPrefs();
    }

    protected override void OnUpdate()
    {
        UpdateAssets();
        UpdateSounds();
    }

    protected override void OnDestroyed()
    {
        // First, so that a waiting command is cancelled while all that it shows is still there.
        ReleaseCmdSet();
        // Another controller that has taken over uses by now what all of them share.
        if (Active == null)
            TearDownShared();
        TearDown();
    }

    /// <summary>Ends what controllers leave to each other, which is all that static fields hold. Only the last one is asked.</summary>
    protected virtual void TearDownShared()
    {
        TearDownSounds();
        CmdFunc_ClearGuide();
        TearDownCharacters();
        TearDownLabels();
        CmdFunc_Del2DPAll();
        TearDownStage();
    }

    /// <summary>Ends what is this controller's own.</summary>
    protected virtual void TearDown()
    {
        TearDownTouch();
        TearDownAssets();
        TearDownPictures();
        TearDownCards();
    }

    /// <summary>What all controllers share goes back to its beginning: when the game restarts, and between tests.</summary>
    internal static void Forget()
    {
        tex2DPanel = null;
        advLabel = null;
        EmptyTables();
        ForgetText();
        ForgetSounds();
        ForgetStage();
        ForgetCharacters();
        ForgetTouch();
        ForgetPanels2D();
        ForgetAssets();
        ForgetPrefs();
        TutorialADV.Forget();
    }

    void MeasureInterface()
    {
        if (panel == null)
            return;
        Camera? outermost = panel.Owner.GetAbove<UiRoot>()?.Camera;
        for (var above = panel.Owner.Parent; above != null; above = above.Parent)
            outermost = above.Get<Camera>() ?? outermost;
        if (outermost == null)
            return;
        // Points of the logical screen, not the window's pixels: that is what the input tells.
        var (width, height) = (outermost.Viewport.Z * Screen.Width, outermost.Viewport.W * Screen.Height);
        var size = new Vector3(Screen.Width, Screen.Width / outermost.Aspect, 0);
        scvec = size / new Vector3(width, height, 1);
        hscvec = size / 2;
    }
}
