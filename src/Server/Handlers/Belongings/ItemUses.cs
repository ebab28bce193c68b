/*
 * Applies the effect of a used item to the player and then charges for it. Use picks the effect by
 * type, with Refill for stamina and Extend for room. The price comes from the settings, except for
 * a capsule, which is itself the price.
 */
namespace GlassTide.Server;

/// <summary>Jewels and capsules buy stamina and room.</summary>
static class ItemUses
{
    const int CardsPerExtension = 5;

    [Amends("item_use")]
    static void Use(Json asked, Json reply)
    {
        Account.Change(account => Use(account, asked.GetText("type"), asked.GetText("mst_item_id")));
        // The player is read again after the change, so that the reply shows the new values.
        reply["player"] = Account.Read().Player;
    }

    /// <summary>Types that cost nothing, such as "continue" and "commu_shuffle", change nothing.</summary>
    static void Use(Account account, string type, string capsule)
    {
        switch (type)
        {
            case "bp_repair":
                Refill(account.Player, "bp");
                break;
            case "bp_repair_item":
                Refill(account.Player, "bp");
                bool isThere = ParamWatcher.mst_item_array[capsule] is { type: "bp_recover" } && account.Items.Count(capsule) > 0;
                Refusal.If(!isThere, Status.NoSuchCapsule, $"the player has no capsule \"{capsule}\"");
                account.Items.Pay(capsule, 1);
                // The capsule has paid for this refill, so the common price below must not be
                // charged too.
                return;
            case "ep_recover":
                Refill(account.Player, "ep");
                break;
            case "pool_extension":
                Extend(account.Player, "max_personas", CardsPerExtension, "box_count_max");
                break;
            case "depot_extension":
                Extend(account.Player, "depot_count", 1, "depot_no_max");
                break;
            default:
                return;
        }
        var price = Shipped.Settings["use_item"]?[type] ?? throw new Refusal(Status.CannotPay, $"{type} has no price");
        account.Items.Pay(price.GetText("mst_item_id"), price.GetLong("count"));
    }

    static void Refill(Json player, string stamina)
    {
        long maximum = player.GetLong("max_" + stamina);
        Refusal.If(player.GetLong(stamina) > maximum, Status.AboveMaximum, $"the player has more {stamina} than a refill would leave");
        // A refill adds the whole maximum to what is left. With a maximum of 100, 30 becomes 130
        // and 100 becomes 200, while 101 is refused above.
        player.Increase(stamina, maximum);
    }

    static void Extend(Json player, string room, int step, string limitSetting)
    {
        long limit = Shipped.Settings.GetLong(limitSetting);
        Refusal.If(player.GetLong(room) >= limit, Status.CannotExtend, $"{room} is at its limit of {limit}");
        // The last step may be shorter: with a limit of 200, 198 + 5 gives 200.
        player[room] = Math.Min(player.GetLong(room) + step, limit);
    }
}
