namespace GlassTide.Server;

/// <summary>
/// The way through the story. Battles begun are not counted, so only the next quest counts as never played: its mark, its chapter's and that
/// of the home screen's button lead there. What was won can be read again.
/// </summary>
static class Story
{
    [Amends("mainmenu")]
    static void LeadFromHome(Json asked, Json reply)
    {
        reply["next_quest"] = null;
        if (Next(Account.Read(), Shipped.File("chapter_select")) is not var (chapter, quest))
            return;
        reply["isnew_duty"] = true;
        reply["next_quest"] = new Json { ["chapter"] = chapter["number"], ["number"] = quest["number"], ["name"] = quest["name"] };
    }

    [Amends("chapters")]
    static void AmendLists(Json asked, Json reply)
    {
        var account = Account.Read();
        if (Next(account, reply) is var (_, quest))
            quest["battle_num"] = 0;
        foreach (var unread in reply.List("events").Where(entry => entry.Has("story") && !IsWon(account, entry.GetText("story"))).ToList())
            reply["events"]!.RemoveItem(unread);
    }

    /// <summary>The first quest that was never won; null at the end of the story.</summary>
    static (Json Chapter, Json Quest)? Next(Account account, Json list)
    {
        foreach (var chapter in list.List("chapters"))
            foreach (var quest in chapter.List("stages"))
                if (!IsWon(account, quest.GetText("mst_stage_id")))
                    return (chapter, quest);
        return null;
    }

    static bool IsWon(Account account, string stageId) => Battles.Stage(stageId) is { } stage && Medals.Wins(account, stage) > 0;
}
