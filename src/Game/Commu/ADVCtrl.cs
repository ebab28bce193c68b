namespace GlassTide;

/// <summary>The script controller of a talk.</summary>
public partial class ADVCtrl : ADVCmds
{
    /// <summary>The character that the talk is about.</summary>
    public static string target = "";

    /// <summary>What a comment on the present topic costs.</summary>
    public static int require_cp;

    /// <summary>Whoever opens a talk says whether it is an everyday one, and whether it may be skipped.</summary>
    public static bool isNormalCommu, skip_btn_on = true;

    static ADVCtrl() => World.Resetting += static () => (target, require_cp, isNormalCommu, skip_btn_on) = ("", 0, false, true);
}
