using System.Collections;
using System.Globalization;

namespace GlassTide;

// What becomes of the player's cards: they grow, are sold, locked and stored away. Screens know a sub card as "_sub_12", servers as 12.
public partial class EndPoints
{
    public IEnumerator cardcombine(string base_persona_id, string?[] join_persona_id_list) =>
        Ask("card/card_composite", new() { ["base_persona_id"] = base_persona_id, ["composite_personas"] = Strings(join_persona_id_list) });

    /// <summary>Raises a sub card's limit with another.</summary>
    public IEnumerator subcardcombine(string base_persona_id, string join_persona_id) =>
        Ask("card/subcard_lb", new() { ["base_subpersona_id"] = SubCard(base_persona_id), ["lb_subpersona_id"] = SubCard(join_persona_id) });

    public IEnumerator subcardgrow(string base_persona_id) => Ask("card/subcard_composite", new() { ["user_subpersona_id"] = SubCard(base_persona_id) });

    /// <param name="point_persona_id">The point card's row in the master table.</param>
    public IEnumerator pointcombine(string point_persona_id, string base_persona_id, int level) =>
        Ask("card/point_composite", new() { ["point_mst_persona_id"] = point_persona_id, ["user_persona_id"] = base_persona_id, ["level"] = level });

    /// <param name="base_id">The row of the point card that the cards are given for.</param>
    public IEnumerator pointexchange(string base_id, string?[] persona_id_list) =>
        Ask("card/point_exchange", new() { ["base_mst_persona_id"] = base_id, ["personas"] = CardList(persona_id_list) });

    public IEnumerator tokuseigrow(string base_id) => Ask("card/tokusei_grow", new() { ["user_persona_id"] = base_id });

    public IEnumerator cardsell(string?[] persona_id_list, bool isSUB) =>
        Ask($"card/{Sub(isSUB)}card_sell", new() { [$"{Sub(isSUB)}personas"] = CardList(persona_id_list, isSUB) });

    public IEnumerator cardexchange(string?[] persona_id_list) => Ask("card/card_exchange", new() { ["personas"] = CardList(persona_id_list) });

    public IEnumerator cardlock(string?[] lock_persona_id_list, string?[] unlock_persona_id_list, bool isSUB) => Ask($"card/{Sub(isSUB)}card_lock", new()
    {
        [$"lock_{Sub(isSUB)}personas"] = CardList(lock_persona_id_list, isSUB),
        [$"unlock_{Sub(isSUB)}personas"] = CardList(unlock_persona_id_list, isSUB),
    });

    public IEnumerator depotlist() => Ask("deck/depot_list");

    public IEnumerator depotload(int depot_no) => Ask("deck/depot_load", new() { ["depot_no"] = depot_no });

    /// <summary>Moves cards from one box of the depot to another; 0 is the player's hand.</summary>
    public IEnumerator depotsave(int from_depot_no, int to_depot_no, string?[] persona_id_list) =>
        Ask("deck/depot_save", new() { ["depot_no_from"] = from_depot_no, ["depot_no"] = to_depot_no, ["personas"] = CardList(persona_id_list) });

    public IEnumerator gamesetting(int rate) => Ask("menu/game_setting", new() { ["auto_composite_rate"] = rate });

    /// <summary>What is done with new cards without asking.</summary>
    /// <param name="rates">First the exchange for points, then a setting for each rarity; below 0 where there is none.</param>
    public IEnumerator gamesetting(int[]? rates)
    {
        if (rates is not [int exchange, ..])
        {
            Refuse();
            yield break;
        }
        var rarities = Json.Array();
        for (int rarity = 1; rarity < rates.Length; rarity++)
            if (rates[rarity] >= 0)
                rarities.Add(new Json { ["rarity"] = rarity, ["setting"] = rates[rarity] });
        yield return Ask("menu/game_setting", new() { ["auto_point_exchange"] = exchange, ["auto_composite_rarity"] = rarities });
    }

    static string Sub(bool isSUB) => isSUB ? "sub" : "";

    /// <summary>Empty entries count for nothing.</summary>
    static Json CardList(string?[] ids, bool isSUB = false) =>
        Json.Array(ids.Where(id => !string.IsNullOrEmpty(id)).Select(id => isSUB ? SubCard(id!) : id));

    /// <summary>What names no sub card goes out as it is, for the server to refuse.</summary>
    static Json SubCard(string id) => long.TryParse(id.Replace("_sub_", ""), CultureInfo.InvariantCulture, out long number) ? number : id;
}
