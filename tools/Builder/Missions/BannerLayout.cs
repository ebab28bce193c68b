using System.Xml.Linq;
using GlassTide.Builder.Art;
using SkiaSharp;
using static GlassTide.Mission_Top2;

namespace GlassTide.Builder;

/// <summary>
/// Puts the template of a chapter or a banner together from the pieces in content/templates/missions. Which values and buttons a
/// banner has follows from the keys of its entry.
/// </summary>
static class BannerLayout
{
    const float ValueRow = 40, GaugeRow = 32, ButtonRow = 62, Left = -208, ValueWidth = 146;

    public static string Chapter(string name, Json entry, BannerArt art) => Template(name, Use("missions/chapter",
        ("number", entry.GetLong("number")), ("colour", Hex(art.Shade.Light(.2f))), ("deep", Hex(art.Shade.Deep(.7f)))));

    public static string Event(string name, Json entry, BannerArt art, EventKind kind)
    {
        bool isRanked = entry.Has("rankings"), hasLevel = entry.Has("event_level"), isRaid = entry.Has("raid_hp_max");
        var values = ValuesOf(entry, kind).ToList();
        // A single value finds room beside the buttons.
        bool hasValueRow = values.Count > 1 || isRanked || hasLevel || kind.Way == EventWay.Tour;
        var parts = new List<XElement>();
        float y = 0;
        if (isRaid)
            parts.Add(Use("missions/raid_gauge", ("at", At(0, NextRow(GaugeRow) - 5))));
        float valueY = hasValueRow ? NextRow(ValueRow) - 3 : y - ButtonRow / 2;
        foreach (var (column, value) in values.Index())
        {
            value.SetAttributeValue("at", At(hasValueRow ? Left + column * ValueWidth : Left + 62, valueY));
            parts.Add(value);
        }
        if (hasLevel)
            parts.Add(Use("missions/reset_button", ("at", At(156, valueY))));
        float buttonY = NextRow(ButtonRow) + 2;
        if (entry.Has("url"))
            parts.Add(Use("missions/info_button", ("at", At(-188, buttonY))));
        if (isRanked)
            parts.Add(Use("missions/ranking_button", ("at", At(-78, buttonY))));
        parts.Add(MainButton(entry, kind, At(110, buttonY)));

        var banner = Use("missions/banner", ("height", BannerArt.BannerHeight - y + 2), ("caption", kind.Caption), ("deep", Hex(art.Shade.Deep(.75f))),
            ("nameLabel", hasLevel ? "#Level/Label_count_FM" : "#Label_main"), ("point", Reference(values, "Points")), ("rank", Reference(values, "Rank")));
        banner.Add(parts);
        return Template(name, banner);

        float NextRow(float height)
        {
            y -= height;
            return y + height / 2;
        }
    }

    static IEnumerable<XElement> ValuesOf(Json entry, EventKind kind)
    {
        if (entry.Has("rankings"))
        {
            yield return Value("Points", "記録");
            yield return Value("Rank", "順位");
        }
        else if (entry.GetText("point_mst_item_id") is not "" and var item)
            yield return Use("missions/item_value", ("name", "Points"), ("picture", item));
        if (kind.Way == EventWay.Duel)
            yield return Use("missions/win_value");
        if (entry.Has("event_level"))
            yield return Value("Level", "敵Lv.", "Label_count_FM");
        if (kind.Way == EventWay.Relay)
            yield return Value("Wave", "次の波", "Label_wave_FM", $"1/{entry.GetLong("relay_waves")}");
        if (kind.Way == EventWay.Dungeon)
            yield return Value("Depth", "いまの段", "Label_key_exploration_level", x: 68);
        if (entry.Has("raid_hp_max"))
            yield return Value("Kills", "撃破数", "Label_large_boss_killcount");
        if (entry.Has("raid_hp_max") && !entry.Has("rankings"))
            yield return Value("Best", "最大の一撃", "Label_large_boss_maxdamage", x: 80);
        if (kind.Way == EventWay.Tour)
        {
            long minutes = entry["tour_info"]!.GetLong("minutes");
            yield return Value("Time", "時間", text: minutes % 60 == 0 ? $"{minutes / 60}時間" : $"{minutes}分");
            yield return Value("Experience", "経験値", "Label_key_exp");
        }
    }

    static XElement MainButton(Json entry, EventKind kind, string at)
    {
        if (kind.Way == EventWay.Tour)
            return Use("missions/tour_buttons", ("at", at), ("text", kind.Button));
        string? cost = kind.Way == EventWay.Relay ? "Label_defaultBP_FM" : entry.Has("bp") ? "Label_BP_FM" : null;
        return cost == null
            ? Use("missions/open_button", ("at", at), ("text", kind.Button))
            : Use("missions/cost_button", ("at", at), ("text", kind.Button), ("cost", cost));
    }

    /// <param name="x">Where the number begins, behind a caption of three characters.</param>
    static XElement Value(string name, string caption, string label = "Value", string text = "0", int x = 54) =>
        Use("missions/value", ("name", name), ("caption", caption), ("label", label), ("text", text), ("x", $"{x}"));

    static string Reference(List<XElement> values, string name) => values.Exists(value => (string?)value.Attribute("name") == name) ? $"#{name}/Value" : "";

    static string Template(string name, XElement use)
    {
        use.SetAttributeValue("name", name);
        return new XElement("template", new XAttribute("name", name), use).ToString();
    }

    static XElement Use(string template, params (string Name, object Value)[] attributes) =>
        new("use", new XAttribute("template", template), attributes.Select(pair => new XAttribute(pair.Name, pair.Value)));

    static string At(float x, float y) => FormattableString.Invariant($"{x},{y}");

    static string Hex(SKColor colour) => $"#{colour.Red:x2}{colour.Green:x2}{colour.Blue:x2}";
}
