using static GlassTide.Mission_Top2;

namespace GlassTide.Builder;

/// <summary>Tells on an event's information page how the player gets the items that it shows or pays, and what they are good for.</summary>
sealed class EventItems(IEnumerable<MstItem> items, IReadOnlyList<Json> events, IReadOnlyList<Json> exchangeOffers)
{
    public IEnumerable<string> RulesOf(Json entry)
    {
        string points = entry.GetText("point_mst_item_id"), other = entry.GetText("other_mst_item_id");
        foreach (var item in items.Where(item => item.mst_item_id == points || item.mst_item_id == other))
        {
            if (HasTalksFor(item, entry))
                yield return $"{OccasionOf(entry)}、{item.name}がもらえます。{StepsOf(entry, item.unit)}とたまると、新しいお話がひらきます。";
            else if (events.FirstOrDefault(source => HasTalksFor(item, source)) is { } source)
                yield return $"{item.name}は、「{source.GetText("name")}」でもらえます。";
            if (exchangeOffers.Any(offer => offer.GetText("item") == item.mst_item_id))
                yield return $"{item.name}は、ショップの「アイテム交換」で使えます。{(HasTalksFor(item, entry) ? "使った分は、お話をひらく数に入りません。" : "")}";
        }
    }

    /// <summary>The views of stories play a scene, too, but count nothing.</summary>
    static bool HasTalksFor(MstItem item, Json entry) => entry.Has("point_community") && entry.GetText("point_mst_item_id") == item.mst_item_id;

    static string OccasionOf(Json entry) => WayOf(entry.GetText("type")) == EventWay.Talks ? "おしゃべりのたびに" : "勝つたびに";

    /// <summary>The first talk needs no points: it welcomes the player.</summary>
    static string StepsOf(Json entry, string unit) =>
        string.Join("、", entry["point_community"]!.Items.Select(talk => talk.GetLong("point")).Where(point => point > 0).Select(point => $"{point}{unit}"));
}
