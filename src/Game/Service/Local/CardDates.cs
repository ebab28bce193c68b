namespace GlassTide;

/// <summary>When the player got each card, for lists in the order of arrival.</summary>
static class CardDates
{
    const string Key = "create_date";

    /// <summary>
    /// Dates the cards that have none yet. Done before each write, like the card books. Those of a new player, and of saves from before
    /// there were dates, follow each other by seconds, because the save lists cards as they came.
    /// </summary>
    public static void Enter(Json save)
    {
        Enter(save, "personas");
        Enter(save, "subpersonas");
    }

    static void Enter(Json save, string cards)
    {
        var now = Clock.UtcNow;
        string latest = ParamWatcher.CnvUTCToStr(now);
        // A date in the future is from a clock that was ahead, and its card would stay the newest for as long.
        var undated = (save.GetObject("edit_start")?.GetArray(cards)?.Items ?? [])
            .Where(card => card.GetText(Key) is var date && (date == "" || string.CompareOrdinal(date, latest) > 0)).ToList();
        for (int i = 0; i < undated.Count; i++)
            undated[i][Key] = ParamWatcher.CnvUTCToStr(now.AddSeconds(i + 1 - undated.Count));
    }
}
