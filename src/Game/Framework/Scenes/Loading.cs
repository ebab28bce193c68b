namespace GlassTide;

/// <summary>Switches a scene's own sign for loading on and off.</summary>
public class Loading : Component
{
    public SceneObject? m_Loading;

    [Message]
    public void LoadingOn() => Show(true);

    [Message]
    public void LoadingOff() => Show(false);

    void Show(bool on)
    {
        if (m_Loading)
            m_Loading.Active = on;
    }
}
