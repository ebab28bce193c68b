namespace GlassTide.Server;

/// <summary>Bosses whose wounds last from one battle to the next. State, by stage: {hp, kills, hiscore, damage}.</summary>
static class Raids
{
    const int DamagePerPoint = 1000;

    public static long Points(Account account) => account.Topic("raids").Items.Sum(raid => raid.GetLong("damage")) / DamagePerPoint;

    /// <summary>The boss as banner, battle and result read it.</summary>
    public static Json Boss(Account account, Json stage)
    {
        var state = account.Topic("raids").Child(stage.GetText("id"));
        long full = stage.GetLong("raid_hp_max");
        return new()
        {
            ["raid_hp"] = Math.Min(state["hp"]?.Long ?? full, full), ["raid_hp_max"] = full, ["raid_killcount"] = state.GetLong("kills"),
            ["hiscore"] = state.GetLong("hiscore"),
        };
    }

    /// <summary>Lost battles count too.</summary>
    public static Json Settle(Account account, Fight fight, Json result)
    {
        var state = account.Topic("raids").Child(fight.StageId);
        long full = fight.Stage.GetLong("raid_hp_max"), before = Boss(account, fight.Stage).GetLong("raid_hp");
        long left = Math.Clamp(result.GetLong("raid_hp"), 0, before);
        state.Increase("damage", before - left);
        state.KeepBest("hiscore", result.GetLong("hiscore"));
        state.Increase("kills", left == 0 ? 1 : 0);
        // The last point is always left for the player.
        long pupilsTake = left == 0 ? 0 : Math.Min(full * fight.Stage.GetLong("pupils_take") / 100, left - 1);
        state["hp"] = left == 0 ? full : left - pupilsTake;
        return new() { ["boss"] = Boss(account, fight.Stage).With(new() { ["damage"] = before - left, ["pupils_damage"] = pupilsTake }) };
    }

    [Amends("chapters")]
    static void AmendBanners(Json asked, Json reply)
    {
        var account = Account.Read();
        foreach (var banner in reply.List("events"))
            if (Battles.Stage(banner.GetText("mst_stage_id"), "raid") is { } stage)
                banner.With(Boss(account, stage));
    }
}
