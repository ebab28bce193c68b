namespace GlassTide;

// What the player owns, and what actions cost.
public partial class ParamWatcher
{
    /// <summary>A gift and its place in the list.</summary>
    public readonly record struct jo_order(int key, Json jo);

    /// <summary>Owned capsules of one kind, which bring BP back.</summary>
    public readonly record struct BPRecoverItem(Json item, int count);

    static IReadOnlyList<Json> Owned => player?.GetArray("items")?.Items ?? [];

    public static int GetItemCount(string target) => JsonUtil.GetInt(FindOwned(target), "count");

    public static bool IsItemHave(string target) => FindOwned(target) != null;

    /// <summary>Bought and earned jewels are two entries.</summary>
    public static int GetJewelCount() =>
        Total(Owned.Where(item => item.GetText("mst_item_id") == "jewel").Select(item => JsonUtil.GetInt(item, "count")));

    /// <summary>Null for what the player does not own.</summary>
    public static string? GetItemType(string target) => IsItemHave(target) ? mst_item_array[target]?.type : null;

    public static bool IsItemInTheTimeLimit(string target) =>
        IsItemHave(target) && CheckUtcDateTimeRange(mst_item_array.GetJsonObject(target), "startdate", "enddate");

    public static int CountGachaTicket() => (int)Owned
        .Where(item => item.GetText("mst_item_id") is not "gacha_initial_ticket" and var id
            && mst_item_array[id] is { type: "gacha_ticket" } row && CheckPeriod(row.startdate, row.enddate))
        .Sum(item => Number(item, "count"));

    public static string GetItemNameStr(string? id) => id switch { "cp" => "CP", "bp" => "BP", _ => mst_item_array[id]?.name ?? "" };

    public static string GetItemAssetName(string? id) => id is "cp" or "bp" ? id : mst_item_array[id]?.assetname ?? "";

    /// <summary>The gifts that the player can make to a character, the highest number first. From rank 20 on they fit everyone.</summary>
    public static Json GetPresent(string? cid, bool special)
    {
        bool isMet = cid != null && charas?.Has(cid) == true;
        var gifts = new List<jo_order>();
        foreach (var item in Owned)
        {
            int count = JsonUtil.GetInt(item, "count");
            if (count == 0 || mst_item_array[item.GetText("mst_item_id")] is not { type: "present" } row)
                continue;
            if ((int)row.present_rank >= 20 || (isMet && !special && (row.mst_chara_id == "" || cid == "" || row.mst_chara_id == cid)))
                gifts.Add(new((int)row.number, With(row, count)));
        }
        return Json.Array(gifts.OrderByDescending(gift => gift.key).Select(gift => gift.jo));
    }

    /// <summary>The item in a list of its own, if the player has any.</summary>
    public static Json GetEventPresent(string item_id) => Json.Array(Owned
        .Where(item => item.GetText("mst_item_id") == item_id && JsonUtil.GetInt(item, "count") != 0 && mst_item_array.ContainsKey(item_id))
        .Take(1).Select(item => With(mst_item_array[item_id]!, JsonUtil.GetInt(item, "count"))));

    /// <summary>How many capsules the player has; <paramref name="item"/> becomes the kind that expires first.</summary>
    public static int GetBPRecoverItem(ref Json? item)
    {
        var capsules = Owned.Where(owned => JsonUtil.GetInt(owned, "count") > 0)
            .Select(owned => (Row: mst_item_array[JsonUtil.GetString(owned, "mst_item_id", "")], Count: JsonUtil.GetInt(owned, "count")))
            .Where(owned => owned.Row is { type: "bp_recover" } row && CheckPeriod(int.MinValue, row.enddate))
            .Select(owned => new BPRecoverItem(JsonRecord.ToJson(owned.Row!), owned.Count)).ToList();
        if (capsules.Count > 0)
            item = capsules.MinBy(capsule => JsonUtil.GetInt(capsule.item, "enddate")).item;
        return Total(capsules.Select(capsule => capsule.count));
    }

    /// <summary>What an action costs, by its key: "continue", "ep_recover" and the like.</summary>
    public static Json? GetUseItemJO(string str) => settings.GetObject("use_item")?.GetObject(str);

    public static int GetUseItemCount(string str) => JsonUtil.GetInt(GetUseItemJO(str), "count");

    public static string GetUseItemMstID(string str) => GetUseItemJO(str)?.GetText("mst_item_id") ?? "";

    public static string GetUseItemName(string str) => GetUseItemMstID(str);

    public static string GetUseItemNameStr(string str) => GetItemNameStr(GetUseItemMstID(str));

    public static int GetUseItemCountOwn(string item) => item switch
    {
        "cp" => player2.cp,
        "bp" => player2.bp,
        "jewel" => GetJewelCount(),
        _ => GetItemCount(item),
    };

    public static bool IsUseItemSuffice(string str) => IsUseItemSuffice(GetUseItemJO(str));

    public static bool IsUseItemSuffice(Json? jo) =>
        jo != null && GetUseItemCountOwn(jo.GetText("mst_item_id")) >= JsonUtil.GetInt(jo, "count");

    // 64 bits on the way: a sum of ints throws when it grows too large.
    static int Total(IEnumerable<int> counts) => (int)Math.Min(counts.Sum(count => (long)count), int.MaxValue);

    static Json? FindOwned(string target) => Owned.FirstOrDefault(item => item.GetText("mst_item_id") == target);

    static Json With(MstItem row, int count)
    {
        var json = JsonRecord.ToJson(row);
        json["count"] = count;
        return json;
    }
}
