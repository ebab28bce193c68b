namespace GlassTide;

/// <summary>Where reminders go that the player gets outside of the game.</summary>
public interface LocalPush
{
    void RequestLocalNotification(string title, string subtitle, string text, string subtext, string info, bool sound, bool badge, int time, int key);
    void RequestLocalNotification(string title, string subtitle, string text, string subtext, string info, bool sound, bool badge, string time, int key);
    void RequestCancel(int key);
}

/// <summary>Hands them to the device.</summary>
public class AndroidPush : LocalPush
{
    public void RequestLocalNotification(string title, string subtitle, string text, string subtext, string info, bool sound, bool badge, int time, int key) =>
        Device.ScheduleNotification(key, title, text, $"{time}");

    public void RequestLocalNotification(string title, string subtitle, string text, string subtext, string info,
        bool sound, bool badge, string time, int key) =>
        Device.ScheduleNotification(key, title, text, time);

    public void RequestCancel(int key) => Device.CancelNotification(key);
}

/// <summary>
/// Reminds the player of what is to come. Remembers under which number each reminder was handed on, so that it can be replaced or
/// taken back in a later run.
/// </summary>
public static class LocalNotificationManager
{
    static LocalPush? _push;

    static LocalNotificationManager() => World.ResetsStaticsOf(typeof(LocalNotificationManager));

    public static LocalPush push { get => _push ??= new AndroidPush(); set => _push = value; }

    public static void LocalPush(string title, string subtitle, string text, string subtext, string info, bool sound, bool badge, int time, int key) =>
        push.RequestLocalNotification(title, subtitle, text, subtext, info, sound, badge, time, key);

    public static void LocalPush(string title, string subtitle, string text, string subtext, string info, bool sound, bool badge, string time, int key) =>
        push.RequestLocalNotification(title, subtitle, text, subtext, info, sound, badge, time, key);

    public static void LocalPushCancel(int key) => push.RequestCancel(key);

    /// <summary>Schedules the reminders of one tour; one of the same kind replaces the earlier.</summary>
    public static void Notify(string mst_tour_schedule_id, Json? ja)
    {
        if (string.IsNullOrEmpty(mst_tour_schedule_id) || ja == null)
            return;
        var history = PlayerPrefsUtils.GetObject() ?? new Json();
        foreach (var record in ja.Items)
        {
            if (record.Kind != JsonKind.Object)
                continue;
            int id = PlayerPrefsUtils.GetKey();
            string name = $"{mst_tour_schedule_id}_{Text("mst_id")}_{Text("situation_type")}";
            if (history[name] is { } earlier)
                LocalPushCancel(JsonUtil.GetInt(earlier));
            history[name] = id;
            LocalPush(Text("push_title"), "", Text("push_text"), Text("push_subtext"), Text("push_info"),
                JsonUtil.GetInt(record, "is_use_sound") != 0, JsonUtil.GetInt(record, "is_use_badge") != 0, Text("event_date"), id);

            string Text(string key) => JsonUtil.GetString(record, key, "");
        }
        PlayerPrefsUtils.SetObject(history);
    }

    public static void Cancel(string mst_tour_schedule_id, string mst_tour_id)
    {
        if (string.IsNullOrEmpty(mst_tour_schedule_id) || string.IsNullOrEmpty(mst_tour_id) || PlayerPrefsUtils.GetObject() is not { } history)
            return;
        // The whole beginning: schedule 12 must not take the reminders of 112 along.
        foreach (string name in history.Keys.Where(name => name.StartsWith($"{mst_tour_schedule_id}_{mst_tour_id}_", StringComparison.Ordinal)).ToList())
        {
            LocalPushCancel(JsonUtil.GetInt(history[name]));
            history.Remove(name);
        }
        PlayerPrefsUtils.SetObject(history);
    }

    /// <summary>Takes back every reminder.</summary>
    public static void Reset()
    {
        foreach (var id in PlayerPrefsUtils.GetObject()?.Items ?? [])
            LocalPushCancel(JsonUtil.GetInt(id));
        PlayerPrefsUtils.RemoveObject();
    }

    /// <summary>What is remembered from run to run.</summary>
    public static class PlayerPrefsUtils
    {
        public const string ObjectKey = "LocalNotificationHistory", NotifyKey = "LocalNotificationKey";

        /// <summary>Schedule, kind and situation of each reminder, with its number.</summary>
        public static Json? GetObject() => Json.Parse(Settings.GetString(ObjectKey)) is { Kind: JsonKind.Object } history ? history : null;

        public static void SetObject(Json obj) => Settings.SetString(ObjectKey, obj.ToText());

        /// <summary>Takes the next number.</summary>
        public static int GetKey()
        {
            int key = Settings.GetInt(NotifyKey);
            SetKey(key + 1);
            return key;
        }

        public static void SetKey(int key) => Settings.SetInt(NotifyKey, key);

        public static void RemoveObject()
        {
            Settings.Remove(ObjectKey);
            Settings.Remove(NotifyKey);
        }
    }
}
