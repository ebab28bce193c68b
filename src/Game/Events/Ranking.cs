namespace GlassTide;

/// <summary>One screen for many lists: rankings, opponents, exchanges, items. Whoever opens it says here which.</summary>
public partial class Ranking : Component
{
    public const string Scene = "Ranking";

    public static RankingMode s_RankingMode;

    /// <summary>Which ranking, and the scene that it goes back to.</summary>
    public static string s_RankingID = "", s_RankingFrom = "";

    /// <summary>Shows by which character the item list is refined.</summary>
    public Label? m_SelectCaracter2;

    /// <summary>The items that pay for the listed offers, by id.</summary>
    public static readonly Dictionary<string, excNeedItemInfo> excNeedItem = [];

    public TexHolder? texhdr;

    public class excNeedItemInfo
    {
        public int count;
    }

    public void OnCallInfoButton(exchange_button row) => Owner.Send(nameof(OnCallInfoButton), row);

    public void OnCallExchangeButton(exchange_button row) => Owner.Send(nameof(OnCallExchangeButton), row);

    static Ranking() => World.Resetting += static () => (s_RankingMode, s_RankingID, s_RankingFrom) = (default, "", "");

    public enum RankingMode { RM_RANKING, RM_PVP, RM_PVP_SELECTED, RM_FLTEXCHANGE, RM_ITEMEXCHANGE, RM_ACHIEVEMENT, RM_ITEMLIST }
}
