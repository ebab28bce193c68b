namespace GlassTide;

// The experience panels after a battle. Every controller knows their keywords; on a screen without the panels they end at once.
public partial class ADVCmds
{
    void RegisterResults()
    {
        foreach (string keyword in (string[])["dispExp", "setExpPos", "setLevelUpPos", "setExpValues", "dispMVP", "startExpUp", "waitExp"])
            Keyword(keyword, CmdFunc_Dummy);
    }
}
