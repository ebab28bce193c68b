/*
 * Each row of the template's table ties one key of the tour's Json to objects below the banner.
 * SetEventInfo goes through the rows: IIF_ACTIVE switches objects on and off, and for the other
 * formats TextOf makes the text for the labels.
 */
using System.Globalization;

namespace GlassTide;

/// <summary>Fills a tour's banner from its "tour_info", by a table in the template.</summary>
public class MissionSelect_chapterTourCell : Component
{
    public itemInfo[] m_itemInfos = [];

    public enum itemInfoFormat { IIF_NONE, IIF_TEXT, IIF_DATETIMETEXT, IIF_TIMESPANBYMINUTES, IIF_ACTIVE, IIF_COUNT }

    [SceneRecord]
    public class itemInfo
    {
        public string m_JSONKeyName = "";

        /// <summary>Paths below the object that is filled.</summary>
        public string[] m_GameObjectNames = [];

        public itemInfoFormat m_Format;
        public string m_StringFormat = "";
    }

    public void SetEventInfo(SceneObject go, Json jo)
    {
        foreach (var info in m_itemInfos)
        {
            // An empty path keeps its place as null, because the index counts for IIF_ACTIVE: with
            // the paths "a", "" and "c", the value 1 hides both a and c.
            var targets = Array.ConvertAll(info.m_GameObjectNames, path => path == "" ? null : go.Child(path));
            if (info.m_Format == itemInfoFormat.IIF_ACTIVE)
            {
                // The value is the index of the one object to show; a value outside the table
                // hides them all.
                int shown = JsonUtil.GetInt(jo, info.m_JSONKeyName);
                for (int i = 0; i < targets.Length; i++)
                    targets[i]?.Active = i == shown;
            }
            else if (TextOf(info, jo) is { } text)
                foreach (var target in targets)
                    target?.Get<Label>()?.Text = text;
        }
    }

    /// <summary>Null leaves the labels as they are.</summary>
    public static string? TextOf(itemInfo info, Json tour)
    {
        bool hasFormat = info.m_StringFormat != "";
        switch (info.m_Format)
        {
            // Without a format, or if the date cannot be parsed, the server's text is shown
            // unchanged.
            case itemInfoFormat.IIF_DATETIMETEXT when JsonUtil.GetString(tour, info.m_JSONKeyName, "") is not "" and var date:
                // The server writes Japan's time; the player reads local time.
                return hasFormat && ParamWatcher.CnvStrToUTC(date, out var utc)
                    ? TimeZoneInfo.ConvertTimeFromUtc(utc, Clock.Zone).ToString(info.m_StringFormat, CultureInfo.InvariantCulture)
                    : date;
            // -1 stands for a missing key and leaves the label alone. Without a format, 90 minutes
            // are shown as "90".
            case itemInfoFormat.IIF_TIMESPANBYMINUTES when JsonUtil.GetInt(tour, info.m_JSONKeyName, -1) is not -1 and var minutes:
                return hasFormat ? TimeSpan.FromMinutes(minutes).ToString() : $"{minutes}";
            default:
                return null;
        }
    }
}
