namespace GlassTide;

/// <summary>The badge of a player's rank.</summary>
public partial class playerrank_assets2 : Component
{
    /// <summary>Shows the rank that belongs to rank points; 0, and nothing changed, for none.</summary>
    public virtual int SetRank(int n, bool isFlash, bool isUnderS) => 0;
}
