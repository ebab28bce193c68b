namespace GlassTide.Server;

/// <summary>Short forms for what handlers do with JSON all the time.</summary>
static class JsonHelpers
{
    /// <summary>The items of an array; none if it is missing.</summary>
    public static IReadOnlyList<Json> List(this Json? owner, string key) => owner?.GetArray(key)?.Items ?? [];

    /// <summary>A member object, added if it is missing.</summary>
    public static Json Child(this Json owner, string key) => owner.GetObject(key) ?? (owner[key] = new Json());

    /// <summary>A member array, added if it is missing.</summary>
    public static Json ChildList(this Json owner, string key) => owner.GetArray(key) ?? (owner[key] = Json.Array());

    /// <summary>Adds to a number, which begins at 0, and returns the sum.</summary>
    public static long Increase(this Json owner, string key, long by = 1) => (owner[key] = owner.GetLong(key) + by).Long;

    /// <summary>Keeps the higher of a stored number and a new one.</summary>
    public static void KeepBest(this Json owner, string key, long value) => owner[key] = Math.Max(owner.GetLong(key), value);

    /// <summary>Takes this very object out of an array.</summary>
    public static void RemoveItem(this Json list, Json item) => list.RemoveAt(list.Items.Index().First(entry => ReferenceEquals(entry.Item, item)).Index);

    /// <summary>Sets all members of <paramref name="other"/>, and returns the changed object.</summary>
    public static Json With(this Json owner, Json other)
    {
        foreach (string key in other.Keys)
            owner[key] = other[key];
        return owner;
    }

    public static Json ToJson(this IEnumerable<Json> items) => Json.Array(items);

    /// <summary>A code that the player typed. A Japanese keyboard gives full-width letters and digits unless it is told otherwise.</summary>
    public static string Code(this Json request, string key) => string.Concat(request.GetText(key).Trim().Select(HalfWidth)).ToUpperInvariant();

    /// <summary>The ids in a list of a request, as texts and without empty entries. One that comes twice makes the request malformed.</summary>
    public static List<string> Ids(this Json request, string key)
    {
        var ids = request.List(key).Select(id => JsonUtil.GetStringForce(id)).Where(id => id != "").ToList();
        Refusal.If(ids.Distinct().Count() != ids.Count, Status.BadRequest, $"\"{key}\" names an id twice");
        return ids;
    }

    /// <summary>The ids of the cards that the player has chosen: at least one, and no more than the setting allows.</summary>
    public static List<string> ChosenCards(this Json request, string key, string limitSetting, Status none)
    {
        var ids = request.Ids(key);
        Refusal.If(ids.Count == 0, none, "no card is chosen");
        Refusal.If(ids.Count > Shipped.Settings.GetLong(limitSetting), Status.BadRequest, "too many cards are chosen");
        return ids;
    }

    static char HalfWidth(char letter) => letter is >= '！' and <= '～' ? (char)(letter - '！' + '!') : letter;
}
