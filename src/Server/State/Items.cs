namespace GlassTide.Server;

/// <summary>The player's items: one entry for each id, kept at 0.</summary>
readonly struct Items(Json player)
{
    public const string Gold = "gold", Medal = "flt_medal", BlankSubMedal = "submedal_zero";

    public long Count(string id) => Find(id)?.GetLong("count") ?? 0;

    /// <summary>How many more the player may hold.</summary>
    public long Room(string id) => Math.Max((ParamWatcher.mst_item_array[id]?.max_num ?? 0) - Count(id), 0);

    /// <summary>Adds all of them, or refuses the request.</summary>
    public void Add(string id, long count)
    {
        Refusal.If(count > Room(id), Status.TooManyItems, $"{count} more {id} do not fit");
        if (count == 0)
            return;
        if (Find(id) is { } entry)
            entry.Increase("count", count);
        else
            player.ChildList("items").Add(new() { ["mst_item_id"] = id, ["count"] = count });
    }

    /// <summary>Adds as many as fit, and returns how many did not.</summary>
    public long Fill(string id, long count)
    {
        long fitting = Math.Min(count, Room(id));
        Add(id, fitting);
        return count - fitting;
    }

    /// <summary>Takes all of them, or refuses the request.</summary>
    public void Pay(string id, long count)
    {
        Refusal.If(count > Count(id), Status.CannotPay, $"it costs {count} {id}, and the player has {Count(id)}");
        Find(id)?.Increase("count", -count);
    }

    Json? Find(string id) => player.List("items").FirstOrDefault(item => item.GetText("mst_item_id") == id);
}
