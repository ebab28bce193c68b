using System.Collections;

namespace GlassTide;

// Around a battle. It costs nothing and brings nothing: all that lasts is the chosen deck, and the level of an event's enemies.
public partial class EndPoints
{
    const int SupportPosition = 5;

    /// <summary>All chapters and events with their quests.</summary>
    public IEnumerator chapters(int type = 0, bool isPlayDateUpdate = false) => _LoadDummyJSON("api/chapter_select.json");

    /// <summary>Who lends a character; the same for every stage.</summary>
    public IEnumerator support_select(string? stage_id)
    {
        yield return null;
        m_Text = Without(WithState(LoadLocalJson("api/support_select.json")), "personas", "subpersonas", "point_personas", "mainmenu").ToText();
    }

    /// <summary>Everything that a battle needs to begin: <see cref="QuestInfo"/>.</summary>
    /// <param name="support_id">The "user_id" of a support in <see cref="TeamInfo.jsontext"/>.</param>
    /// <param name="tokusei_mst_chara_id">Whose trait the deck fights with; empty for nobody's.</param>
    public IEnumerator battle(string stage_id, int support_id, string? tokusei_mst_chara_id = null, Json? addinfo = null, int deck_num = 1)
    {
        BattleTokuseiEdit(tokusei_mst_chara_id, deck_num);
        yield return null;
        var reply = WithState(LoadLocalJson(StageFile(BattleStageSelect(stage_id))));
        ManagedEventBattleLevel(stage_id, reply);
        if (FindSupport(support_id) is { } support)
        {
            (support["dp"], support["max_dp"], support["is_tokusei"]) = (0, 100, 0);
            (support["position"], support["is_support"]) = (SupportPosition, 1);
            if (reply["deck"]?.Copy() is { } deck)
            {
                deck.GetArray("charas")?.Add(support);
                reply["deck"] = deck;
            }
        }
        m_Text = reply.ToText();
    }

    public IEnumerator event_battle(string stage_id, int support_id, string? tokusei_mst_chara_id = null, Json? addinfo = null, int deck_num = 1) =>
        battle(stage_id, support_id, tokusei_mst_chara_id, null, deck_num);

    public IEnumerator battlewin(battlewin_arg inarg)
    {
        SaveEventBattleLevel(BattleInfo2.s_inst?.GetEventCondition()?.GetText("mst_stage_id"));
        yield return _LoadDummyJSON("api/battle_comp.json");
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
        var decks = Entries(save["edit_start"], "decks").ToList();
        if (decks.FindLast(IsAsked) is not { } chosen)
            return;
        foreach (var deck in decks)
            deck["is_selected"] = IsAsked(deck) ? 1 : 0;
        foreach (var member in Entries(chosen, "charas"))
            if (member.GetObject("tokusei") is { } trait)
            {
                bool isHolder = trait.GetText("mst_chara_id") == tokusei_mst_chara_id;
                member["is_tokusei"] = isHolder ? 1 : 0;
                if (isHolder)
                    chosen["tokusei"] = trait;
            }
        if (string.IsNullOrEmpty(tokusei_mst_chara_id))
            chosen["tokusei"] = SaveEntries.Trait("", "", null);
        save["edit_start"]!["deck"] = chosen;
        Report(LocalSave.Write(save));

        bool IsAsked(Json deck) => deck.GetLong("deck_num") == deck_num && deck.GetLong("deck_type") == 0;
    }

    /// <summary>The support list is gone once the battle runs: the next stage of a relay finds its support in the hand-off record.</summary>
    static Json? FindSupport(int userId) => Entries(Json.Parse(TeamInfo.jsontext), "support").Append(BattleInfo2.s_inst?.supportJson?.Copy())
        .FirstOrDefault(lent => lent?.GetLong("user_id") == userId);

    static string StageFile(string stage_id) => $"api/battle_start/{stage_id}.json";
}
