namespace GlassTide.Server;

/// <summary>デレ度: how far the characters have thawed. It is "dp" in the save, and "max_dp" at most.</summary>
static class Affection
{
    /// <summary>The settings key, before a character's id, under which earlier versions kept what talks had earned.</summary>
    const string FormerKey = "JSPP_dere_";

    /// <summary>A talk's page asks for this when an answer or a present has pleased somebody.</summary>
    /// <param name="request">"boost_scale" is how many talks were held at once.</param>
    [Operation("community/warm")]
    static Json Warm(Json request) => Account.Change(account =>
    {
        string id = request.GetText("mst_chara_id");
        var chara = account.Hand.Characters.FirstOrDefault(chara => chara.GetText("mst_chara_id") == id)
            ?? throw new Refusal(Status.NoSuchTalk, $"the player has not met \"{id}\"");
        long before = chara.GetLong("dp");
        Raise(chara, before + Boosted(request.GetLong("points"), request.GetLong("boost_scale")));
        return new Json { ["before"] = before, ["dp"] = chara["dp"] };
    });

    /// <summary>Whenever their number triples, talks at once count as one more: by their plain number, a single one could fill a heart.</summary>
    static long Boosted(long points, long talks) => (long)Math.Round(points * (1 + Math.Log(Math.Max(1, talks), 3)));

    /// <summary>The home screen comes before all others that show or use the value.</summary>
    [Amends("mainmenu")]
    static void TakeOverFormerValues(Json asked, Json reply)
    {
        string[] former = [.. reply.List("charas").Select(FormerKeyOf).Where(Settings.Has)];
        if (former.Length == 0 || !Account.TryChange(TakeOver))
            return;
        foreach (string key in former)
            Settings.Remove(key);
        reply.WithState();

        static void TakeOver(Account account)
        {
            foreach (var chara in account.Hand.Characters)
                Raise(chara, Settings.GetInt(FormerKeyOf(chara)));
        }
    }

    static string FormerKeyOf(Json chara) => FormerKey + chara.GetText("mst_chara_id");

    static void Raise(Json chara, long points) => chara.KeepBest("dp", Math.Min(points, chara.GetLong("max_dp")));
}
