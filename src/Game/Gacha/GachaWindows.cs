namespace GlassTide;

/// <summary>
/// A dialog window of the gacha: it only gathers its labels. The screen opens <see cref="window_premiumgacha1play_title"/> in the
/// tutorial and asks all else with message dialogs; the gallery's page "gacha_windows" shows the others.
/// </summary>
public abstract class GachaWindow : Component
{
    [Required] public Label m_title = null!;
    public TweenCtrl? m_rootTween, m_dialogTween;
}

/// <summary>What a gacha holds.</summary>
public class window_gachainfo_title : GachaWindow
{
    public Grid? m_ListGrid;
    public Label? m_Discription;
}

/// <summary>A single draw for points.</summary>
public class window_pointgacha1play_title : GachaWindow
{
    public Label? m_needpointnumber, m_pointnumber;
}

/// <summary>A multi draw for points.</summary>
public class window_pointgacha10play_title : GachaWindow
{
    public Label? m_gachamaxtime, m_gachatimenumber, m_needpointnumber, m_stonenumber;
}

/// <summary>Too few points.</summary>
public class window_pointless_title : GachaWindow
{
    public Label? m_pointnumber;
}

/// <summary>A single draw for jewels.</summary>
public class window_premiumgacha1play_title : GachaWindow
{
    [Required] public Label m_text = null!;
    public Label? m_needstonenumber, m_stonenumber, m_buttonYesStr, m_buttonNoStr;
}

/// <summary>A multi draw for jewels.</summary>
public class window_premiumgacha10play_title : GachaWindow
{
    public Label? m_gachamaxtime, m_gachatimenumber, m_needstonenumber, m_stonenumber;
}

/// <summary>More cards than the player has room for.</summary>
public class window_premiumgacha_over : GachaWindow
{
    public Label? m_maxcardnumber, m_overcardnumber, m_presentcardnumber;
}

/// <summary>Too few jewels.</summary>
public class window_stoneless_title : GachaWindow
{
    public Label? m_stonenumber;
}
