/*
 * Keeps a win count for each stage and, for each character, how often it took part, survived and
 * was named best. Settle writes these counts after a battle and gives the prize when the last
 * missing medal is earned; the other methods read them for replies, for sums and for the dungeon's
 * and the story's progress. A medal is not stored but derived by CountIn from the "alive" count.
 */
namespace GlassTide.Server;

/// <summary>
/// Wins and medals of quests and dungeon levels. A character who has come home from a stage once holds its medal. State, in the stage's
/// record: {wins, medals: {character: {alive, mvp, win, total}}}.
/// </summary>
static class Medals
{
    static IReadOnlyList<Json> Prize => Shipped.Row("modes", "medals").List("rewards");

    /// <summary>
    /// Zero means never won; the dungeon and the story decide by this what is open or next.
    /// </summary>
    public static long Wins(Account account, Json stage) => Battles.Record(account, stage).GetLong("wins");

    public static int Count(Account account, Json stage) => CountIn(Battles.Record(account, stage));

    public static long Total(Account account) => account.Topic("stages").Items.Sum(CountIn);

    /// <summary>All characters, also those who have never been there.</summary>
    public static Json List(Account account, Json stage) => account.Hand.Characters.Select(chara =>
    {
        string id = chara.GetText("mst_chara_id");
        var counts = Battles.Record(account, stage).Child("medals").Child(id);
        return new Json { ["mst_chara_id"] = id, ["alive"] = 0, ["mvp"] = 0, ["win"] = 0, ["total"] = 0 }.With(counts);
    }).ToJson();

    /// <summary>Supports earn nothing.</summary>
    public static Json Settle(Account account, Fight fight, Json result)
    {
        var record = Battles.Record(account, fight.Stage);
        // Taken before the counts change, to tell the win that completes the set from later ones.
        int before = CountIn(record), all = account.Hand.Characters.Count;
        record.Increase("wins");
        foreach (string id in Hand.MembersOf(account.Hand.Deck))
        {
            var counts = record.Child("medals").Child(id);
            counts.Increase("win");
            counts.Increase("total");
            // A character who fell still gets "win" and "total", but no medal from this battle.
            counts.Increase("alive", result.List("alive").Any(alive => alive.Text == id) ? 1 : 0);
            counts.Increase("mvp", result.GetText("mvp") == id ? 1 : 0);
        }
        var reply = Show(account, fight.Stage);
        // With 10 characters, a win that moves the count from 9 to 10 pays the prize; the next one
        // starts at 10 and pays nothing.
        if (before < all && CountIn(record) == all)
            reply["bonus_rewards"] = new Json { ["medalcomplete"] = Presents.GiveAll(account, Prize, "medals", fight.Stage.GetText("name")) };
        return reply;
    }

    [Amends("chapters")]
    static void AmendQuests(Json asked, Json reply)
    {
        var account = Account.Read();
        // Entries whose id matches no known stage keep what the reply already says.
        foreach (var quest in reply.List("chapters").Concat(reply.List("events")).SelectMany(group => group.List("stages")))
            if (Battles.Stage(quest.GetText("mst_stage_id")) is { } stage)
                quest.With(new() { ["clear_num"] = Wins(account, stage), ["medal_num"] = Count(account, stage) });
    }

    [Operation("battle/stage_medal")]
    static Json Show(Json request) =>
        Show(Account.Read(), Battles.Stage(request.GetText("mst_stage_id")) ?? throw new Refusal(Status.BadRequest, "there is no such stage"));

    static Json Show(Account account, Json stage) => new() { ["medals"] = List(account, stage), ["medal_rewards"] = Rewards.DescribeAll(account, Prize) };

    /// <summary>
    /// One surviving return is enough, and further ones add no second medal. A record without
    /// "medals" counts as 0.
    /// </summary>
    static int CountIn(Json record) => record["medals"]?.Items.Count(counts => counts.GetLong("alive") > 0) ?? 0;
}
