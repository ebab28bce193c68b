namespace GlassTide;

/// <summary>The box below the decks: which deck of how many is shown, and the auto-set button.</summary>
public class decknumber_status : Component
{
    [Required] public Label m_deckMax = null!, m_deckNo = null!;
    public SceneObject? m_EventTerget;
    [MessageTo(nameof(m_EventTerget))] public string m_methodName = "";

    [Message]
    public void OnClickAutoSet()
    {
        if (m_EventTerget && m_methodName != "")
            m_EventTerget.Send(m_methodName);
    }
}
