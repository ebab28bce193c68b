namespace GlassTide;

/// <summary>
/// Remembers for each event the threshold of the last point talk that was played, and tells which talk is due. A caller loads it with
/// <see cref="GetData"/> and calls <see cref="Dest"/> when it is done.
/// </summary>
public static class PointCommu
{
    /// <summary>Settings keys: the committed save, and a copy that is committed when a talk ends.</summary>
    public const string SaveKey = "commuevent", RequestKey = "request-commu";

    /// <summary>An event's entry is kept for this long after its end.</summary>
    const double KeptDays = 3;

    /// <summary>The whole save, by point item; null while it is not loaded.</summary>
    public static Json? sd0;

    /// <summary>The current event's entry inside <see cref="sd0"/>.</summary>
    public static Json? sd1;

    static PointCommu() => World.ResetsStaticsOf(typeof(PointCommu));

    public static void Dest()
    {
        sd0?.Clear();
        sd0 = null;
        sd1 = null;
    }

    /// <summary>Loads the save, drops events that are long over and selects this one. Returns true if its entry had to be created.</summary>
    /// <param name="bSave">Writes the save back if that has changed it.</param>
    public static bool GetData(Json? eventinfo, bool bSave)
    {
        if (eventinfo == null)
            return false;
        Dest();
        if (PointItemOf(eventinfo) is not { } item)
            return false;
        var save = sd0 = Read(SaveKey);
        var expired = save.Keys.Where(key => IsExpired(save[key]!)).ToList();
        foreach (string key in expired)
            save.Remove(key);
        sd1 = save.GetObject(item);
        bool isNew = sd1 == null;
        if (isNew)
            save[item] = sd1 = new Json { ["enddate"] = eventinfo.GetText("enddate"), ["point"] = -1 };
        if (bSave && (isNew || expired.Count > 0))
            SaveData();
        return isNew;
    }

    /// <summary>The talk with the highest threshold that the player has reached and not played yet; null if none is due.</summary>
    public static Json? GetPointCommu(Json? eventinfo)
    {
        if (sd1 == null || PointItemOf(eventinfo) is not { } item)
            return null;
        int have = ParamWatcher.GetItemCount(item), seen = Threshold(sd1);
        return eventinfo!.GetArray("point_community")!.Items.Where(talk => Threshold(talk) <= have && Threshold(talk) > seen).MaxBy(Threshold);
    }

    /// <summary>Records a talk as played once it has reached its end: see <see cref="ReceiveSaveData"/>.</summary>
    public static void RequestSaveData(int pts)
    {
        sd1?["point"] = pts;
        Write(RequestKey);
    }

    /// <summary>Commits what <see cref="RequestSaveData"/> has left pending. The talk scene calls it at the end of every talk.</summary>
    public static void ReceiveSaveData()
    {
        if (!Settings.Has(RequestKey))
            return;
        // The pending copy may stem from a talk that was broken off long ago: it must not undo what was saved since.
        Json save = Read(SaveKey), pending = Read(RequestKey);
        foreach (string item in pending.Keys)
            if (save.GetObject(item) is { } entry)
                entry["point"] = Math.Max(Threshold(entry), Threshold(pending[item]!));
            else
                save[item] = pending[item];
        Settings.SetString(SaveKey, save.ToText());
        Settings.Remove(RequestKey);
        Settings.Save();
    }

    public static void SaveData(int pts)
    {
        sd1?["point"] = pts;
        SaveData();
    }

    public static void SaveData() => Write(SaveKey);

    /// <summary>Null for an event without point talks.</summary>
    static string? PointItemOf(Json? eventinfo) =>
        eventinfo?.GetArray("point_community") is { Count: > 0 } && eventinfo["point_mst_item_id"] is { Kind: JsonKind.Text } item ? item.Text : null;

    static int Threshold(Json entry) => JsonUtil.GetInt(entry, "point");

    static bool IsExpired(Json entry) =>
        !ParamWatcher.CnvStrToUTC(entry.GetText("enddate"), out var end) || (ParamWatcher.GetDateTimeUtcNow() - end).TotalDays > KeptDays;

    static Json Read(string key) => Json.Parse(Settings.GetString(key)) is { Kind: JsonKind.Object } stored ? stored : new Json();

    static void Write(string key)
    {
        if (sd0 == null)
            return;
        Settings.SetString(key, sd0.ToText());
        Settings.Save();
    }
}
