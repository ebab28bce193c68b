namespace GlassTide;

/// <summary>The script controller of a talk.</summary>
public partial class ADVCtrl : ADVCmds
{
    /// <summary>The character that the talk is about.</summary>
    public static string target = "";

    /// <summary>What a comment on the present topic costs.</summary>
    public static int require_cp;

    static ADVCtrl() => World.Resetting += static () => (target, require_cp) = ("", 0);
}
