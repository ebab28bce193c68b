namespace GlassTide;

/// <summary>The last screen before a battle or a tour.</summary>
public partial class Mission_FinalCheck : Component
{
    public Label? m_tacticsName;
}
