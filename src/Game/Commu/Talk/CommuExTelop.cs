namespace GlassTide;

/// <summary>The scene "CommuExTelop": the title card that opens a special talk while its page fades in.</summary>
public class CommuExTelop : Component
{
    public const string Scene = "CommuExTelop", RootTag = "CommuExTelopRoot";

    [Required] public Panel panel = null!;

    /// <summary>The title card; it plays tween group 1 and has to destroy itself.</summary>
    [Required] public SceneObject telop = null!;

    SceneObject? go;
    Action? cbact;

    /// <param name="act">Runs once, when the card is gone.</param>
    public void StartTelop(Action? act)
    {
        cbact = act;
        go = Telop.Play(telop, panel.Owner);
    }

    protected override void OnUpdate()
    {
        if (go || cbact is not { } ended)
            return;
        cbact = null;
        ended();
    }
}
