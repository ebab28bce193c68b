namespace GlassTide;

/// <summary>The editor of the sub cards that a main card carries.</summary>
public partial class Sub_Member : Component
{
    /// <summary>The place of that main card in <see cref="TeamInfo.m_MemberCardList"/>; -1 for none.</summary>
    public static int selectPersonaIDIndex = -1;

    /// <summary>Its sub cards as they were when the editor opened; null when nothing is being edited.</summary>
    public static List<SubDeck.SubPersona>? orgscs;

    static Sub_Member() => World.Resetting += static () => (selectPersonaIDIndex, orgscs) = (-1, null);
}
