/*
 * Handles battles against trainers from choosing one to the rewards. Select lists the trainers,
 * Supports the helpers, and Start stores the chosen deck and builds the opening reply from a
 * shipped one. End hands over to Battles.Settle, which is given this class's Settle to pay
 * experience, drops, CP and the presents of a first win. The win count by trainer, raised in
 * Settle, also decides which trainers Select marks.
 */
namespace GlassTide.Server;

/// <summary>Battles against trainers, the only ones that bring experience and drops. State: the wins, by trainer.</summary>
static class Training
{
    const string Kind = "training";

    static Json Rules => Shipped.Row("modes", Kind);

    public static long Wins(Account account) => account.Topic(Kind).Items.Sum(wins => wins.Long);

    /// <summary>A trainer is marked as generous until the first win, which brings more than the others.</summary>
    [Operation("battle/training_select")]
    static Json Select(Json request)
    {
        var wins = Account.Read().Topic(Kind);
        var trainers = Battles.Stages(Kind).Select(stage => new Json
        {
            ["mst_trainer_id"] = stage["id"], ["trainer_name"] = TrainerName(stage),
            ["mst_costume_id"] = ParamWatcher.GetDefaultCostumeSet(stage.GetText("chara"))!.mst_costume_id,
            ["trainer_lv"] = stage["number"], ["element"] = stage["element"], ["require_bp"] = stage["bp"],
            ["saervice_str"] = wins.GetLong(stage.GetText("id")) == 0 ? "bonus" : "",
        });
        // Only an entry with an "area" will do, and First throws if there is none.
        var banner = Shipped.File("chapter_select").List(Kind).First(entry => entry.Has("area"));
        return new Json { ["trainers"] = trainers.ToJson(), ["mst_community_area_id"] = banner["area"] }.WithState();
    }

    [Operation("battle/training_support_select")]
    static Json Supports(Json request)
    {
        // Called only for its refusal of an unknown trainer; the list of supports does not depend
        // on which one it is.
        TrainerOf(request);
        return new Json { ["support"] = new People(Account.Read()).Supports() }.WithState();
    }

    /// <summary>The same reply as that of a local battle against the trainer's stage.</summary>
    [Operation("battle/training_start")]
    static Json Start(Json request)
    {
        // The id is that of the stage found, so the file name below is built only for a known
        // trainer.
        string id = TrainerOf(request).GetText("id");
        // Settle later reads the account's current deck, so the choice made here also decides who
        // earns the experience.
        Account.Change(account => account.Hand.ChooseDeck(request));
        // Copied because the reply is amended below, which must not change the shipped one.
        var reply = Shipped.File("battle_start/" + id).Copy().WithState();
        Battles.AmendStart(new() { ["mst_stage_id"] = id, ["support_user_id"] = request["support_user_id"] }, reply);
        if (reply["support"] is { } support)
            reply["deck"] = SaveEntries.WithSupport(reply.Child("deck"), support);
        return reply;
    }

    [Operation("battle/training_comp")]
    static Json End(Json request) => Battles.Settle(request, Kind, Settle).WithState();

    static Json Settle(Account account, Fight fight, Json result)
    {
        var members = Hand.MembersOf(account.Hand.Deck);
        long exp = fight.Stage.GetLong("exp");
        // Each member gets the full amount, not a share: with exp 100 and three members the reply
        // lists 100 three times, and once more for the player.
        account.Hand.AddExperience(members, exp);
        var rewards = Rewards.GrantAll(account, fight.Stage.List("drops"));
        rewards.AddRange(members.Select(id => new Json { ["reward_type"] = "chara_exp", ["name"] = id, ["count"] = exp }));
        rewards.Add(GiveExperience(account, exp));
        rewards.Add(GiveCP(account, Rules.GetLong("cp")));
        // Increase returns the new count, so 1 means the first win against this trainer; only then
        // are the stage's "rewards" given on top of the drops.
        if (account.Topic(Kind).Increase(fight.StageId) == 1)
            rewards.AddRange(Presents.GiveAll(account, fight.Stage.List("rewards"), Kind, TrainerName(fight.Stage)).Items);

        var reply = new Json { ["bonus_rewards"] = Bonuses(account, members, result), ["rewards"] = rewards.ToJson() };
        return Friends.Thank(account, fight.Other, reply);
    }

    static Json Bonuses(Account account, List<string> members, Json result)
    {
        (string Name, bool IsEarned)[] feats =
        [
            ("overkill", result.GetLong("overkill") > 0),
            ("aliveall", !members.Except(result.List("alive").Select(id => id.Text)).Any()),
            ("specialend", result.GetLong("special_end") == 1),
        ];
        var bonuses = new Json();
        // Feats are paid one by one: with a "bonus_cp" of 5, two of them give 10 CP, listed as 5
        // under each name. This comes on top of the "cp" that Settle gives.
        foreach (var (name, _) in feats.Where(feat => feat.IsEarned))
            bonuses[name] = Json.Array(GiveCP(account, Rules.GetLong("bonus_cp")));
        return bonuses;
    }

    /// <summary>The player's own, which stops at the last level like that of the characters.</summary>
    static Json GiveExperience(Account account, long exp)
    {
        var levels = ParamWatcher.mst_lvup_player_array;
        // The sum is cut at the experience of the last level, but the reply still names the full
        // gain: with a limit of 1000, a player at 980 who earns 50 is held at 1000 and shown 50.
        account.Player.KeepBest("exp", Math.Min(account.Player.GetLong("exp") + exp, levels.GetExpInLv(levels.Count)));
        return new() { ["reward_type"] = "user_exp", ["name"] = "user_exp", ["count"] = exp };
    }

    /// <summary>Also above the maximum, as a refill of BP: CP is always full, and a training would promise what never comes.</summary>
    static Json GiveCP(Account account, long count)
    {
        account.Player.Increase("cp", count);
        return new() { ["reward_type"] = "cp", ["name"] = "cp", ["viewstr"] = "CP", ["count"] = count };
    }

    /// <summary>
    /// Looks only among training stages, so the id of another kind of stage is refused like an
    /// unknown one.
    /// </summary>
    static Json TrainerOf(Json request) =>
        Battles.Stage(request.GetText("mst_trainer_id"), Kind) ?? throw new Refusal(Status.NoSuchTrainer, "there is no such trainer");

    static string TrainerName(Json stage) => ParamWatcher.GetName(stage.GetText("chara"));
}
