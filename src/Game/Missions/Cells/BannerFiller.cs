/*
 * Copies one event's Json into a banner whose template decides, by the names of its labels, which
 * values appear. Fill drives it: it stores the event's type and URL in the cell, replaces marks in
 * the name, fills the labels and ends with the parts for relays, point events, duels and bosses.
 * It uses the cell's stage id and the texts of its name labels, so these must be set before, as
 * MissionSelect_chapterCell.Init does. The static methods need no instance.
 */
namespace GlassTide;

/// <summary>Writes an event's values into its banner. A template asks for a value by the name that it gives to a label.</summary>
public sealed class BannerFiller(MissionSelect_chapterCell cell, Json info, IReadOnlyList<Json> items)
{
    const string KeyLabel = "Label_key_", ItemLabel = "Label_item_";

    static readonly (string Label, string Key)[] BossLabels =
    [
        ("Label_large_boss_bossname", "raid_boss_name"), ("Label_large_boss_hp_max", "raid_hp_max"), ("Label_large_boss_hp_now", "raid_hp"),
        ("Label_large_boss_killcount", "raid_killcount"), ("Label_large_boss_maxdamage", "hiscore"),
    ];

    /// <summary>
    /// Collected once, inactive labels included, so that blocks which are still switched off are
    /// filled too. Labels added to the cell later are not in it.
    /// </summary>
    readonly List<Label> labels = cell.Owner.GetAllBelow<Label>(inactiveToo: true);

    /// <summary>The value at a path such as "tour_info-minutes", as text. A step whose key is missing is skipped.</summary>
    public static string ValueAt(Json? owner, string path)
    {
        // "tour_info-minutes" is split into "tour_info", which is descended into, and "minutes",
        // which names the value. If "tour_info" is missing, "minutes" is looked up in the outer
        // object.
        string[] keys = path.Split('-');
        foreach (string key in keys[..^1])
            if (owner?.Has(key) == true)
                owner = owner.GetObject(key);
        // A missing value becomes "0", not an empty text.
        var value = owner?[keys[^1]];
        return value is { Text: not "" } ? value.Text : $"{value?.Long ?? 0}";
    }

    /// <summary>Fills the labels that show what the player owns.</summary>
    public static void ShowItemCounts(IEnumerable<Label> labels)
    {
        // These counts come from ParamWatcher, whereas Owned reads the items given to the
        // constructor.
        foreach (var label in labels)
            if (NameAfter(label, ItemLabel) is { } id)
                label.Text = $"{id switch
                {
                    "bp" => ParamWatcher.player2.bp,
                    "ep" => ParamWatcher.player2.ep,
                    "cp" => ParamWatcher.player2.cp,
                    _ => ParamWatcher.GetItemCount(id),
                }}";
    }

    public static void SetRankingInfo(ListEntry entry, Json ranking, Json info)
    {
        entry.m_dateFG?.Text = Period(info);
        // Rank 0 is shown as "-". The ranking's id is stored only in an entry that has a rank
        // label.
        if (entry.m_rankFG)
        {
            entry.m_rankFG.Text = JsonUtil.GetInt(ranking, "rank") is not 0 and var rank ? $"{rank}" : "-";
            entry.m_renkingID = JsonUtil.GetString(ranking, "mst_ranking_id", "");
        }
        entry.m_pointFG?.Text = Grouped(JsonUtil.GetInt(ranking, "point"));
    }

    public void Fill()
    {
        int level = EndPoints.LoadEventBattleLevel(cell.m_eventstageID, Number("event_level"));
        cell.m_eventType = Text("type");
        cell.m_eventURL = Text("url");
        // The marks are replaced in the label's present text and are then gone, so a second Fill
        // changes nothing here unless the name has been written anew.
        foreach (var label in (Label?[])[cell.m_name, cell.m_description])
            label?.Text = label.Text.Replace("<EBP>", $"{Number("bp")}").Replace("<EEP>", $"{Number("ep")}").Replace("<ELV>", $"{level}");
        foreach (var label in labels)
            if (NameAfter(label, KeyLabel) is { } path)
                label.Text = ValueAt(info, path);
        ShowItemCounts(labels);
        Write("Label_count_FM", $"{level}");
        Write("Label_BP_FM", $"{Number("bp")}");
        Write("Label_EP_FM", $"{Number("ep")}");
        cell.m_dateFG?.Text = Period(info);
        // "relay" must be the whole type, while "pvp" below may be any part of it.
        if (cell.m_eventType == "relay")
            ShowRelay();
        ShowPoints();
        if (cell.m_eventType.Contains("pvp"))
            cell.Owner.GetBelow<MissionSelect_chapterPVPCell>()?.m_win_count.Text = $"{Number("pvp_win")}";
        ShowBoss();
    }

    void ShowRelay()
    {
        Json? first = info.GetObject("default_relay"), next = info.GetObject("next_relay");
        // The next relay supplies the wave, or the default one if the next has no stage. The wave
        // is shown one higher: 2 with 5 relay waves gives "3/5". If "next_relay" is missing or
        // empty, the label stays as it is.
        if (next is { Count: > 0 } && (RelayStart.Of(next) == null ? first : next) is { } start)
            Write("Label_wave_FM", $"{JsonUtil.GetInt(start, "wave") + 1}/{Number("relay_waves")}");
        Write("Label_defaultBP_FM", $"{RelayStart.Of(first)?.Cost}");
        Write("Label_nextBP_FM", $"{RelayStart.Of(next)?.Cost}");
    }

    /// <summary>
    /// The cell's point fields are set before any return. A single item's count goes to m_pointFG;
    /// several items go to labels that carry the item's id in their names.
    /// </summary>
    void ShowPoints()
    {
        string pointItems = Text("point_mst_item_id");
        cell.isPointEvent = pointItems != "";
        cell.eventPlannningType = cell.isPointEvent ? Text("event_planning_type") : null;
        if (!cell.isPointEvent)
            return;
        string[] ids = pointItems.Split(',');
        if (ids.Length == 1)
        {
            cell.m_pointFG?.Text = Grouped(Owned(ids[0]));
            return;
        }
        foreach (string id in ids)
            foreach (var label in labels)
            {
                // An item that ItemInfo does not know leaves the template's text in place.
                if (label.Owner.Name.Contains("Label_keyitem_name_" + id))
                    label.Text = ItemInfo.Find(id)?.m_name ?? label.Text;
                else if (label.Owner.Name.Contains("Label_keyitem_value_" + id))
                    label.Text = Grouped(Owned(id));
            }
    }

    void ShowBoss()
    {
        // The block also marks a boss banner: without one, nothing below is written.
        var blocks = Descendants(cell.Owner).Where(part => part.Name == "large_boss_root").ToList();
        if (blocks.Count == 0)
            return;
        blocks.ForEach(block => block.Active = true);
        foreach (var (label, key) in BossLabels)
            Write(label, ValueAt(info, key));
        // 250 of 1000 HP fills a quarter of the bar. A maximum of 0 gives an empty bar instead of
        // a division by zero.
        float maximum = JsonUtil.GetFloat(info, "raid_hp_max", 1);
        foreach (var bar in cell.Owner.GetAllBelow<Sprite>(inactiveToo: true))
            if (bar.Owner.Name == "large_boss_hpbar")
                bar.Fill = maximum > 0 ? JsonUtil.GetFloat(info, "raid_hp") / maximum : 0;
    }

    /// <summary>
    /// Depth first, each object before those below it; the parent itself is not included.
    /// </summary>
    public static IEnumerable<SceneObject> Descendants(SceneObject parent) => parent.Children.SelectMany(child => Descendants(child).Prepend(child));

    static string Period(Json info) => info.Has("startdate") && info.Has("enddate") ? $"{info.GetText("startdate")} - {info.GetText("enddate")}" : "";

    static string Grouped(int number) => Texts.Fill("{0:#,0}", number);

    /// <summary>
    /// The marker may stand anywhere in the name: "x_Label_item_12" gives "12". Null means that it
    /// is absent.
    /// </summary>
    static string? NameAfter(Label label, string marker) =>
        label.Owner.Name.IndexOf(marker, StringComparison.Ordinal) is >= 0 and var at ? label.Owner.Name[(at + marker.Length)..] : null;

    /// <summary>
    /// If an id occurs twice, the later entry counts.
    /// </summary>
    int Owned(string id) => JsonUtil.GetInt(items.LastOrDefault(item => item.GetText("mst_item_id") == id), "count");

    int Number(string key) => JsonUtil.GetInt(info, key);

    string Text(string key) => JsonUtil.GetString(info, key, "");

    /// <summary>
    /// Here the whole name must match, and all labels that share it are written. A template without
    /// such a label just doesn't show the value.
    /// </summary>
    void Write(string name, string text)
    {
        foreach (var label in labels)
            if (label.Owner.Name == name)
                label.Text = text;
    }
}

/// <summary>The stage with which a relay begins or resumes.</summary>
public readonly record struct RelayStart(string StageId, int Cost)
{
    /// <param name="relay">An event's "default_relay" or "next_relay"; null is returned if it has no stage.</param>
    public static RelayStart? Of(Json? relay) => relay?.GetArray("relay_stage_info") is { Count: > 0 } stages
        ? new(JsonUtil.GetString(stages[0], "mst_stage_id", ""), JsonUtil.GetInt(stages[0], "bp", int.MaxValue))
        : null;
}
