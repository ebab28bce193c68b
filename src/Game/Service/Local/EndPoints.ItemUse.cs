using System.Collections;

namespace GlassTide;

// Jewels and capsules buy stamina and room. Only the player changes, and no server is asked.
public partial class EndPoints
{
    const int AlreadyAboveMaximum = 2203, CannotPay = 4028, CannotExtend = 4070, NoSuchCapsule = 4160;
    const int CardsPerExtension = 5;

    /// <summary>Replies with the player. Types that cost nothing, such as "continue" and "commu_shuffle", change nothing.</summary>
    /// <param name="mst_item_id">The capsule, for "bp_repair_item".</param>
    public IEnumerator item_use(string type, string? mst_item_id, string? battle_id)
    {
        var player = AccountSnapshot.ReadPlayer() ?? new();
        string before = player.ToText();
        int status = Use(type, mst_item_id, player);
        if (status == 0 && player.ToText() != before && !AccountSnapshot.ChangePlayer(stored => CopyMembers(player, stored)))
            status = NotSaved;
        Answer(status, new Json { ["player"] = AccountSnapshot.ReadPlayer() });
        yield break;
    }

    /// <summary>Returns the status. After a refusal <paramref name="player"/> is to be thrown away.</summary>
    static int Use(string type, string? capsule, Json player)
    {
        var settings = LoadLocalJson("api/login_check.json").GetObject("settings") ?? new();
        int? status = type switch
        {
            "bp_repair" or "bp_repair_item" => Refill(player, "bp"),
            "ep_recover" => Refill(player, "ep"),
            "pool_extension" => Extend(player, "max_personas", CardsPerExtension, settings.GetLong("box_count_max")),
            "depot_extension" => Extend(player, "depot_count", 1, settings.GetLong("depot_no_max")),
            _ => null,
        };
        if (status != 0)
            return status ?? 0;
        if (type == "bp_repair_item")
            return ParamWatcher.mst_item_array[capsule] is { type: "bp_recover" } && TryPay(player, capsule!, 1) ? 0 : NoSuchCapsule;
        var price = settings["use_item"]?[type] ?? new();
        return TryPay(player, price.GetText("mst_item_id"), price.GetLong("count")) ? 0 : CannotPay;
    }

    static int Refill(Json player, string stamina)
    {
        long now = player.GetLong(stamina), maximum = player.GetLong("max_" + stamina);
        player[stamina] = now + maximum;
        return now > maximum ? AlreadyAboveMaximum : 0;
    }

    static int Extend(Json player, string key, int step, long limit)
    {
        long now = player.GetLong(key);
        player[key] = Math.Min(now + step, limit);
        return now >= limit ? CannotExtend : 0;
    }

    static bool TryPay(Json player, string item, long count)
    {
        if (Pick(player["items"], "mst_item_id", item) is not { } owned || owned.GetLong("count") < count)
            return false;
        owned["count"] = owned.GetLong("count") - count;
        return true;
    }

    static void CopyMembers(Json from, Json to)
    {
        foreach (string key in from.Keys)
            to[key] = from[key];
    }
}
