/*
 * Drives the mode whose rows arrive from the server one block at a time. FindRankings runs once
 * during set-up, before the first BuildList, and fills the list of rankings and the index into it.
 * After that, each tap only changes what the next request will ask for and starts _resetSub, which
 * runs FetchBlock and then AddTableRows. AddTableRows notes the user ids at both ends of the
 * block, and AskForNeighbours needs them to request the adjoining one.
 */
using System.Collections;

namespace GlassTide;

// The ranking table: blocks of places that the server sends, and the choice among its rankings.
public partial class Ranking
{
    /// <summary>
    /// Sorts directly after the upper paging cell and before all rows, whose names start with 1.
    /// </summary>
    const string CaptionName = "000000000001";
    const int TrophyPlaces = 3;

    [Required] public SceneObject TopRankRow = null!, RankRow = null!, CaptionCell = null!;
    [Required] public Label m_RankingTitle = null!;

    /// <summary>The two captions of the button that jumps between the top and the player's place.</summary>
    [Required] public Label m_GoTop = null!, m_GoMine = null!;

    [Required] public Button m_SelectRankingsN = null!, m_SelectRankingsB = null!;

    /// <summary>The block that is asked for next.</summary>
    string mst_ranking_id = "", arrange = "";
    bool jump_top;
    int target_user_id;

    IReadOnlyList<Json> rankingsArray = [];
    /// <summary>
    /// Index into rankingsArray, or -1 if the current ranking is not in it; both arrow buttons are
    /// then disabled.
    /// </summary>
    int dsplayRankingIndex = -1;

    /// <summary>True while the list shows the player's place, false while it shows the top.</summary>
    bool isTopOrMine = true;

    SceneObject? mineGO;
    int mineRank = -1, accountsHigherUserID = -1, accountsLowerUserID = -1;

    [Message]
    public void OnClickTop()
    {
        if (!CanAct)
            return;
        isTopOrMine = !isTopOrMine;
        ShowFirstBlock();
    }

    [Message] public void OnclickNextRanking() => TurnRanking(1);

    [Message] public void OnclickPrevRanking() => TurnRanking(-1);

    static int RankOf(Json account) => JsonUtil.GetInt(account, "rank");

    void TurnRanking(int step)
    {
        // ElementAtOrDefault gives null for an index outside the list, negative ones included, so
        // a step past either end does nothing.
        if (!CanAct || rankingsArray.ElementAtOrDefault(dsplayRankingIndex + step) == null)
            return;
        dsplayRankingIndex += step;
        // If the request fails, the rows of one ranking must not stand under the title of another.
        accountsArray = [];
        isExistHigher = false;
        isExistLower = false;
        ShowFirstBlock();
    }

    void ShowFirstBlock()
    {
        // All three values are set, since an earlier paging tap may have left a neighbour's id and
        // direction in them.
        jump_top = !isTopOrMine;
        target_user_id = 0;
        arrange = "";
        StartTask(_resetSub(isUpdate: true));
    }

    void AskForNeighbours(bool above)
    {
        jump_top = false;
        // With places 11 to 20 on show, going up sends the user at 11 with "bottom", going down
        // the user at 20 with "top".
        target_user_id = above ? accountsHigherUserID : accountsLowerUserID;
        arrange = above ? "bottom" : "top";
    }

    /// <summary>A coroutine that learns which rankings there are, and which one to show.</summary>
    IEnumerator FindRankings()
    {
        mst_ranking_id = s_RankingID;
        yield return Request(Service.ranking(mst_ranking_id, false, 0, ""), reply =>
        {
            mst_ranking_id = Text(reply, "current_mst_ranking_id");
            rankingsArray = Entries(reply, "rankings");
            dsplayRankingIndex = rankingsArray.ToList().FindIndex(ranking => Text(ranking, "mst_ranking_id") == mst_ranking_id);
        });
    }

    IEnumerator FetchBlock(bool isUpdate)
    {
        // Must precede the request, because it copies the id of the chosen ranking into
        // mst_ranking_id.
        setSelectRankingsGUI();
        yield return Request(Service.ranking(mst_ranking_id, jump_top, target_user_id, arrange), reply =>
        {
            TeamInfo.jsontext = reply.ToText();
            target_user_id = 0;
            accountsArray = Entries(reply, "accounts");
            isExistHigher = JsonUtil.GetInt(reply, "exist_higher") != 0;
            isExistLower = JsonUtil.GetInt(reply, "exist_lower") != 0;
            if (accountsArray.Count == 0)
                m_GoTop.Owner.Parent!.Get<Button>()!.Enabled = false;
        });
    }

    void setSelectRankingsGUI()
    {
        m_GoTop.Enabled = isTopOrMine;
        m_GoMine.Enabled = !isTopOrMine;
        m_SelectRankingsB.Enabled = dsplayRankingIndex > 0;
        m_SelectRankingsN.Enabled = dsplayRankingIndex >= 0 && dsplayRankingIndex < rankingsArray.Count - 1;
        if (rankingsArray.ElementAtOrDefault(dsplayRankingIndex) is not { } ranking)
            return;
        mst_ranking_id = Text(ranking, "mst_ranking_id");
        m_RankingTitle.Text = Text(ranking, "label");
    }

    void AddTableRows()
    {
        if (accountsArray.Count == 0)
            return;
        string myUserCode = JsonUtil.GetStringForce(ParamWatcher.playerInfo, "user_code", "");
        foreach (var (index, account) in accountsArray.Index())
        {
            int rank = RankOf(account);
            // The name is 12 digits, so sorting by text sorts by rank, then by index for ties:
            // rank 4 at index 7 gives 100000000407.
            var row = AddRow<article_button>(rank <= TrophyPlaces ? TopRankRow : RankRow, $"1{rank:D9}{index:D2}");
            row.m_root = this;
            row.Init(account);
            if (row.usercode != myUserCode)
                continue;
            row.MarkAsMine();
            // Left null in the top view, so that initSub does not scroll away from the top.
            mineGO = isTopOrMine ? row.Owner : null;
            mineRank = rank;
        }

        var best = accountsArray.MinBy(RankOf)!;
        // MaxBy keeps the first of equals, so the reversal yields the last row of a tie: for ranks
        // 4, 5, 5 the second 5.
        var worst = accountsArray.Reverse().MaxBy(RankOf)!;
        accountsHigherUserID = JsonUtil.GetInt(best, "user_id");
        accountsLowerUserID = JsonUtil.GetInt(worst, "user_id");
        var caption = AddRow<caption_root>(CaptionCell, CaptionName);
        caption.m_front?.Text = $"{RankOf(best)}位";
        caption.m_back?.Text = $"{RankOf(worst)}位";
    }
}
