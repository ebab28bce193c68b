/*
 * Builds the requests for relays, trainings, duels, tours, explorations and event stages, and
 * passes them to Ask under "battle/". Nearly all methods put their arguments together at the call
 * and return Ask's routine as it is. Only battlepvp is an iterator of its own, because it may end
 * early and has a setting to clear afterwards. WithTrait and CopyWith add a key without changing
 * the object they were given.
 */
using System.Collections;

namespace GlassTide;

// The ways to fight that need other players or a server's bookkeeping.
public partial class EndPoints
{
    public IEnumerator relaycheck(string battle_id, string[] killenemies, int overkill) =>
        Ask("battle/relay_check", new() { ["battle_id"] = battle_id, ["killenemies"] = Strings(killenemies), ["overkill"] = overkill });

    public IEnumerator trainings() => Ask("battle/training_select");

    public IEnumerator training_support_select(string trainer_id) =>
        Ask("battle/training_support_select", new() { ["mst_trainer_id"] = trainer_id });

    /// <summary>
    /// The trait's character is optional: with null or an empty text, only the other three keys are
    /// sent.
    /// </summary>
    public IEnumerator training(string trainer_id, int support_id, string? tokusei_mst_chara_id = null, int deck_num = 1) =>
        Ask("battle/training_start",
            WithTrait(new() { ["mst_trainer_id"] = trainer_id, ["support_user_id"] = support_id, ["deck_num"] = deck_num }, tokusei_mst_chara_id));

    /// <summary>
    /// Leaves out "result", which battlepvpwin sends. The keys are read from inarg at the call, so
    /// numbers or flags set on it later do not reach the request.
    /// </summary>
    public IEnumerator trainingwin(battlewin_arg inarg) => Ask("battle/training_comp", inarg.ToKeys(withResult: false));

    public IEnumerator battlepvp(string stage_id, int enemy_user_id, string tactics, string? tokusei_mst_chara_id = null, int deck_num = 1)
    {
        if (m_isUseLocalMst)
            yield break;
        var args = new Json { ["mst_stage_id"] = stage_id, ["vs_user_id"] = enemy_user_id, ["deck_num"] = deck_num, ["tactics"] = tactics };
        yield return Ask("battle/battlepvp_start", WithTrait(args, tokusei_mst_chara_id));
        // Cleared only after the request, so a routine dropped while it waits leaves the setting
        // as it was. A different stage stays noted: a duel on "b" does not remove "a".
        if (Settings.GetString(UnplayedStage) == stage_id)
            Settings.Remove(UnplayedStage);
    }

    public IEnumerator battlepvpwin(battlewin_arg inarg) => Ask("battle/battlepvp_end", inarg.ToKeys(withResult: true));

    public IEnumerator opponent_list(string stage_id) => Ask("battle/opponentlist", new() { ["mst_stage_id"] = stage_id });

    public IEnumerator opponent_info(string stage_id, int target_user_id) =>
        Ask("battle/opponentinfo", new() { ["mst_stage_id"] = stage_id, ["target_user_id"] = target_user_id });

    public IEnumerator opponent_confirm(string stage_id, int target_user_id) =>
        Ask("battle/opponentconfirm", new() { ["mst_stage_id"] = stage_id, ["target_user_id"] = target_user_id });

    public IEnumerator tour_start(string tour_schedule_id, int deck_num) =>
        Ask("battle/tour_start", new() { ["mst_tour_schedule_id"] = tour_schedule_id, ["deck_num"] = deck_num });

    public IEnumerator tour_end(string tour_schedule_id, int result) =>
        Ask("battle/tour_end", new() { ["mst_tour_schedule_id"] = tour_schedule_id, ["result"] = result });

    public IEnumerator exploration_select(string event_id, int lv) =>
        Ask("battle/exploration_select", new() { ["mst_event_id"] = event_id, ["level"] = lv });

    public IEnumerator exploration_unlock(string event_id, int lv) =>
        Ask("battle/exploration_unlock", new() { ["mst_event_id"] = event_id, ["level"] = lv });

    /// <param name="api">The event's own operation: "recapture_select".</param>
    public IEnumerator ex_event_select(string api, string event_id, Json? add = null) => Ask($"battle/{api}", CopyWith(add, "mst_event_id", event_id));

    /// <summary>
    /// A "mst_stage_id" already in addinfo gives way to stage_id.
    /// </summary>
    public IEnumerator medals(string stage_id, Json? addinfo = null) => Ask("battle/stage_medal", CopyWith(addinfo, "mst_stage_id", stage_id));

    static Json WithTrait(Json args, string? tokusei_mst_chara_id) =>
        string.IsNullOrEmpty(tokusei_mst_chara_id) ? args : CopyWith(args, "tokusei_mst_chara_id", tokusei_mst_chara_id);

    /// <summary>
    /// Null starts from an empty object, and a key that is already there is overwritten. For
    /// example, {"level": 2} with "mst_event_id" and "7" gives a new object with both keys, while
    /// the caller's still holds only the level.
    /// </summary>
    static Json CopyWith(Json? args, string key, Json value)
    {
        var copy = args?.Copy() ?? new Json();
        copy[key] = value;
        return copy;
    }
}
