/*
 * Raises a sub card's level for medals, or its level cap for a second card of its kind. Both
 * operations find their cards through Named and alter them inside Account.Change, with their own
 * checks ahead of the payment or change. They meet in max_level, which BreakLimit raises and
 * LevelUp tests.
 */
namespace GlassTide.Server;

/// <summary>How sub cards grow: a level for medals, a limit break for a duplicate.</summary>
static class SubCards
{
    [Operation("card/subcard_composite")]
    static Json LevelUp(Json request) => Account.Change(account =>
    {
        var sub = Named(account, request, "user_subpersona_id");
        var kind = Hand.Kind(sub);
        int next = JsonUtil.GetInt(sub, "level") + 1;
        // The growth table must have a step for the level being reached, and that step sets the
        // price: going from 9 to 10 costs what step 10 says.
        if (next > sub.GetLong("max_level") || ParamWatcher.GetSubCardGrowth(kind.m_subpersona_grow_id, next) is not { } step)
            throw new Refusal(Status.CannotGrow, "the sub card is at its highest level");
        account.Items.Pay(ParamWatcher.mst_subchara_array[kind.m_cid]?.mst_item_id ?? "", (long)step.count_sub);
        account.Items.Pay(Items.BlankSubMedal, (long)step.count_zero);
        sub["level"] = next;
    }).WithState();

    /// <summary>The duplicate goes even if a card carries it: the screen has warned of that.</summary>
    [Operation("card/subcard_lb")]
    static Json BreakLimit(Json request) => Account.Change(account =>
    {
        var sub = Named(account, request, "base_subpersona_id");
        var material = Named(account, request, "lb_subpersona_id");
        var kind = Hand.Kind(sub);
        Refusal.If(material == sub || Hand.Kind(material).m_id != kind.m_id, Status.NothingToCompose, "it takes another sub card of the same kind");
        // lb_count is still the old number here, so a first break (0) gives twice LevelsPerBreak
        // and a second three times. Computed after the Increase, the cap would come out one break
        // too high.
        long maxLevel = SaveEntries.LevelsPerBreak * (sub.GetLong("lb_count") + 2);
        int levels = ParamWatcher.mst_subpersona_grow_array.Count(step => step.subpersona_grow_id == kind.m_subpersona_grow_id);
        Refusal.If(maxLevel > levels, Status.CannotGrow, "the sub card has all its limit breaks");
        Locks.CheckSpendable(account.Hand, material, Status.MaterialInUse);
        sub.Increase("lb_count");
        sub["max_level"] = maxLevel;
        account.Hand.RemoveSubCard(material);
    }).WithState();

    static Json Named(Account account, Json request, string key) => account.Hand.SubCard(JsonUtil.GetStringForce(request[key]), Status.NothingToCompose);
}
