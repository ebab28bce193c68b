namespace GlassTide;

/// <summary>The editor of the sub cards that a main card carries.</summary>
public partial class Sub_Member : Component
{
    /// <summary>The name of its scene and of its object.</summary>
    public const string Scene = "Sub_Member";

    /// <summary>The place of that main card in <see cref="TeamInfo.m_MemberCardList"/>; -1 for none.</summary>
    public static int selectPersonaIDIndex = -1;

    /// <summary>The same of the sub card in the edited slot, and of those in all slots.</summary>
    public static int selectSubPersonaIDIndex = -1;

    public static int[] s_selectSubPersonaIDIndexs = [-1, -1];

    /// <summary>Its sub cards as they were when the editor opened; null when nothing is being edited.</summary>
    public static List<SubDeck.SubPersona>? orgscs;

    /// <summary>The sub cards may be changed; one of them is shown large.</summary>
    public static bool s_isEdit, isCardZoom;

    /// <summary>The mode and the choice that the card list comes back to after the choice of a sub card.</summary>
    public static Character_CardSelect.ListMode s_ReturnListMode;

    public static int checkIndex = -1, oldCheckIdx = -1;

    /// <summary>The camera of the power-up or sale screen, which the editor switches off while it is open.</summary>
    public static Camera? s_OffOtherGUICamera;

    /// <summary>The edited slot; -1 for none.</summary>
    public static int _selectSubIndex = -1;

    /// <summary>The party list that opened the card detail, and its pressed cell.</summary>
    public static SceneObject? s_SupportSelect, s_SupportSelectGB;

    /// <summary>The player whose card that cell shows; -1 for the own.</summary>
    public static int s_selectSupport = -1;

    static Sub_Member() => World.ResetsStaticsOf(typeof(Sub_Member));

    /// <summary>Forgets the edited slot.</summary>
    /// <param name="doBackup">Also keeps a copy of the main card's sub cards in <see cref="orgscs"/>.</param>
    public static void initSelectSubPersonaIDIndex(bool doBackup)
    {
        _selectSubIndex = -1;
        if (!doBackup || TeamInfo.s_inst!.GetCardItem(selectPersonaIDIndex) is not { } card)
            return;
        orgscs = (card.scs ?? []).ConvertAll(sub =>
        {
            var copy = new SubDeck.SubPersona();
            copy.Set(sub);
            return copy;
        });
    }
}
