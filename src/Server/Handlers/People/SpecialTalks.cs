namespace GlassTide.Server;

/// <summary>
/// The talks that somebody has only once, in place of the next ordinary one, when they have thawed far enough. State: {begun, told: {character: 1}}.
/// </summary>
static class SpecialTalks
{
    const string Topic = "special", Begun = "begun", Told = "told";

    /// <summary>The talk selection marks whoever has one.</summary>
    [Amends("communities")]
    static void Mark(Json asked, Json reply)
    {
        var state = Account.Read().Topic(Topic);
        reply["charas"] = reply.List("charas")
            .Select(chara => new Json().With(chara).With(new() { ["commu_special"] = IsDue(state, chara) ? 1 : 0 })).ToJson();
    }

    /// <summary>Nothing tells the end of a talk whose it was, so it is remembered from here.</summary>
    [Amends("community")]
    static void Begin(Json asked, Json reply) => Account.TryChange(account =>
    {
        var state = account.Topic(Topic);
        state.Remove(Begun);
        string id = asked.GetText("mst_chara_id");
        if (account.Hand.Characters.FirstOrDefault(chara => chara.GetText("mst_chara_id") == id) is not { } chara || !IsDue(state, chara))
            return;
        state[Begun] = id;
        reply.Child("community")["script_url"] = $"chara={id}_special";
    });

    [Amends("communityend")]
    static void End(Json asked, Json reply) => Account.TryChange(account =>
    {
        var state = account.Topic(Topic);
        if (state.GetText(Begun) is not "" and var id)
            state.Child(Told)[id] = 1;
        state.Remove(Begun);
    });

    static bool IsDue(Json state, Json chara)
    {
        string id = chara.GetText("mst_chara_id");
        return Shipped.Rows("modes", "special").Any(row => row.GetText("chara") == id && chara.GetLong("dp") >= row.GetLong("from"))
            && state.GetObject(Told)?.Has(id) != true;
    }
}
