using System.Collections;

namespace GlassTide;

// Around a battle. It costs nothing and brings nothing: all that lasts is the chosen deck, and the level of an event's enemies.
public partial class EndPoints
{
    /// <summary>The id of the current battle, once its win has raised the event's level. Battles in a row may have the same id.</summary>
    string? wonBattleId;

    /// <summary>All chapters and events with their quests.</summary>
    public IEnumerator chapters(int type = 0, bool isPlayDateUpdate = false) => AnswerAmended("chapters", "api/chapter_select.json");

    /// <summary>Who lends a character; the same for every stage.</summary>
    public IEnumerator support_select(string? stage_id)
    {
        yield return null;
        var reply = Amended("support_select", LendState(LoadLocalJson("api/support_select.json")));
        m_Text = Without(reply, "personas", "subpersonas", "point_personas", "mainmenu").ToText();
    }

    /// <summary>Everything that a battle needs to begin: <see cref="QuestInfo"/>.</summary>
    /// <param name="support_id">The "user_id" of a support in <see cref="TeamInfo.jsontext"/>.</param>
    /// <param name="tokusei_mst_chara_id">Whose trait the deck fights with; empty for nobody's.</param>
    public IEnumerator battle(string stage_id, int support_id, string? tokusei_mst_chara_id = null, Json? addinfo = null, int deck_num = 1)
    {
        wonBattleId = null;
        BattleTokuseiEdit(tokusei_mst_chara_id, deck_num);
        yield return null;
        var reply = LendState(LoadLocalJson(StageFile(BattleStageSelect(stage_id))));
        ManagedEventBattleLevel(stage_id, reply);
        Amended("battle", reply, new() { ["mst_stage_id"] = stage_id, ["support_user_id"] = support_id });
        if ((FindSupport(support_id) ?? reply.GetObject("support")) is { } support && reply["deck"] is { } deck)
            reply["deck"] = SaveEntries.WithSupport(deck, support);
        m_Text = reply.ToText();
    }

    public IEnumerator event_battle(string stage_id, int support_id, string? tokusei_mst_chara_id = null, Json? addinfo = null, int deck_num = 1) =>
        battle(stage_id, support_id, tokusei_mst_chara_id, null, deck_num);

    /// <summary>A lost raid ends here too, since its damage counts.</summary>
    public IEnumerator battlewin(battlewin_arg inarg)
    {
        bool isRepeated = wonBattleId != null && wonBattleId == inarg.battle_id;
        if (inarg.result is not (battlewin_arg.Lost or battlewin_arg.GaveUp) && !isRepeated)
        {
            if (!RaiseEventBattleLevel(BattleInfo2.s_inst?.GetEventCondition()?.GetText("mst_stage_id")))
            {
                Report(false);
                yield break;
            }
            wonBattleId = inarg.battle_id;
        }
        var result = inarg.ToKeys(withResult: true);
        result["raid_hp"] = inarg.raid_hp;
        result["hiscore"] = inarg.hiscore;
        result["cleartime"] = inarg.cleartime;
        yield return AnswerAmended("battlewin", "api/battle_comp.json", result);
    }

    public IEnumerator event_battlewin(battlewin_arg inarg) => battlewin(inarg);

    public IEnumerator battlelose(string? stage_id, int result) => _LoadDummyJSON(null);

    /// <summary>The stage that is played: a stage file may hold nothing but a list of others, of which chance picks one.</summary>
    public string BattleStageSelect(string stage_id) =>
        ShippedTexts(StageFile(stage_id), "stages") is { Count: > 0 } stages ? stages[Chance.Range(0, stages.Count)] : stage_id;

    /// <summary>Makes a normal deck the chosen one, with that character's trait. Without such a deck nothing changes.</summary>
    public void BattleTokuseiEdit(string? tokusei_mst_chara_id, int deck_num)
    {
        var save = LocalSave.Read();
        if (save["edit_start"] is { } owned && SaveEntries.ChooseDeck(owned, deck_num, tokusei_mst_chara_id))
            Report(LocalSave.Write(save));
    }

    /// <summary>The support list is gone once the battle runs: the next stage of a relay finds its support in the hand-off record.</summary>
    static Json? FindSupport(int userId) => Entries(Json.Parse(TeamInfo.jsontext), "support").Append(BattleInfo2.s_inst?.supportJson?.Copy())
        .FirstOrDefault(lent => lent?.GetLong("user_id") == userId);

    static string StageFile(string stage_id) => $"api/battle_start/{stage_id}.json";
}
