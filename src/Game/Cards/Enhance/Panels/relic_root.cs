namespace GlassTide;

/// <summary>Shows a count for each of the three ranks of trait relic. The last counts that any panel has shown are kept for the checks.</summary>
public class relic_root : Component
{
    const string ItemN = "tokusei_reric01", ItemR = "tokusei_reric02", ItemSR = "tokusei_reric03";

    /// <summary>What the next level of a trait needs; -1 for a rank that it does not list, and without a next level.</summary>
    public static int s_needN, s_needR, s_needSR;

    /// <summary>What the ticked cards bring in an exchange.</summary>
    public static int s_getN, s_getR, s_getSR;

    public static int s_hasN, s_hasR, s_hasSR;

    [Required] public Label m_sr = null!, m_r = null!, m_n = null!;

    static relic_root() => World.ResetsStaticsOf(typeof(relic_root));

    /// <summary>Whether the player holds what the next level needs.</summary>
    public static bool isCanUp() => Covers(s_hasN, s_needN) && Covers(s_hasR, s_needR) && Covers(s_hasSR, s_needSR);

    /// <summary>Whether an exchange would bring more of a rank than the player can hold.</summary>
    public static bool isExchageOver() => IsOver(ItemN, s_getN + s_hasN) || IsOver(ItemR, s_getR + s_hasR) || IsOver(ItemSR, s_getSR + s_hasSR);

    public void dispGetCounts(Dictionary<string, List<string>>? tokuseiGrow, Dictionary<string, List<string>>? tokuseiGrowItemSets)
    {
        TeamInfo.s_inst!.GetRelicExchage(tokuseiGrow ?? [], tokuseiGrowItemSets ?? [], out s_getSR, out s_getR, out s_getN);
        Show(s_getN, s_getR, s_getSR);
    }

    public void dispHasCounts()
    {
        s_hasN = ParamWatcher.GetItemCount(ItemN);
        s_hasR = ParamWatcher.GetItemCount(ItemR);
        s_hasSR = ParamWatcher.GetItemCount(ItemSR);
        Show(s_hasN, s_hasR, s_hasSR);
    }

    /// <summary>Shows what it takes to grow a trait from that level.</summary>
    public void dispNextCounts(TokuseiInfo? ti, int tokuseiLv, Dictionary<string, List<string>>? tokuseiGrowItemSets)
    {
        string itemSet = ti?.m_growLvArray.GetValueOrDefault(tokuseiLv + 1)?.com_item_set_id ?? "";
        var rows = (tokuseiGrowItemSets?.GetValueOrDefault(itemSet) ?? []).Select(id => ParamWatcher.mst_item_set_array[id]).OfType<MstItemSet>().ToList();
        s_needN = Need(1);
        s_needR = Need(2);
        s_needSR = Need(3);
        Show(s_needN, s_needR, s_needSR);

        int Need(int rank) => rows.FindLast(row => ParamWatcher.mst_item_array[row.mst_item_id]?.tokusei_rank == rank)?.item_count ?? -1;
    }

    static bool Covers(int held, int needed) => needed >= 0 && held >= needed;

    static bool IsOver(string item, int count) => count > ItemInfo.Find(item)?.m_maxNum;

    void Show(int n, int r, int sr)
    {
        m_n.Text = n < 0 ? "" : $"{n}";
        m_r.Text = r < 0 ? "" : $"{r}";
        m_sr.Text = sr < 0 ? "" : $"{sr}";
    }
}
