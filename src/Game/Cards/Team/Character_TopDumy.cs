namespace GlassTide;

/// <summary>The side door of the team menu: it leads straight on to the screen that is named here.</summary>
public partial class Character_TopDumy : Component
{
    public const string Scene = "Character_TopDumy";

    public static CharacterTopDumyMode s_characterTopDumyMode;

    static Character_TopDumy() => World.Resetting += static () => s_characterTopDumyMode = default;

    public enum CharacterTopDumyMode
    {
        CTD_NONE, CTD_DECKEDIT, CTD_POWERUPMAIN, CTD_TOKUSEIUP, CTD_SALEMAIN, CTD_CADEDIT, CTD_DEPOTIN, CTD_DEPOTOUT, CTD_TOPSUB,
        CTD_RETURN = 10, CTD_RETURN_SC, CTD_RETURN_SC2,
    }
}
