namespace GlassTide.Gallery;

/// <summary>Opens the window for an invitation code as a screen would, and hides it when it closes.</summary>
public sealed class InvitationOpener : Component
{
    [Required] public window_invitationcode Window = null!;

    protected override void OnStarted()
    {
        Window.EventTarget = Owner;
        Window.m_searchID.Enabled = true;
    }

    [Message] void OnClickCloseDialg(SceneObject window) => window.Active = false;
}
