using System.Numerics;
using GlassTide.Builder.Tables;

namespace GlassTide.Builder.Replies;

/// <summary>The other pupils with their decks, and their points in every ranking.</summary>
sealed class Pupils(string top, Book book)
{
    public const string Source = ReplyMaker.Folder + "pupils.xml";

    readonly ILookup<string, Row> rows = Row.All(top, Source).ToLookup(row => row.Kind);
    readonly Dictionary<string, MstChara> heroes = book.All<MstChara>().Where(chara => chara is not MstEnemy).ToDictionary(chara => chara.mst_chara_id);
    readonly Dictionary<string, MstPersona> cards = book.All<MstPersona>().ToDictionary(card => card.mst_persona_id);
    readonly IReadOnlyDictionary<string, Tables.Rarity> rarities = new Tables.Curves(top).Rarities;

    public (string, Json) File() => ("server/pupils", new()
    {
        ["pupil"] = Json.Array(rows["pupil"].Select(Pupil)), ["ranking"] = Json.Array(rows["ranking"].Select(Ranking)),
    });

    Json Pupil(Row row)
    {
        float rare = row.Pick("rarity", rarities).Rare;
        string[] members = row.Words("members", "who leads", more: 3);
        var worn = Islanders.CardsFor(members, book, row, "wears");
        var costumes = Islanders.CardsFor(members, book, row, "costume");
        var deck = members.Select(id => worn.GetValueOrDefault(id) ?? BestCard(row.Pick("members", heroes, id), rare)).ToList();
        var person = Islanders.Person(book, row, deck[0], costumes, "card_level");
        person["salutation"] = "物語の生徒\n" + row["says"];
        person["tokusei_lv"] = row.Number("trait", 1);
        float deckLevel = deck.Count * (row.Number("level") + row.Number("card_level"));
        return new()
        {
            ["id"] = person["user_id"], ["person"] = person, ["worth"] = row.Number("worth"), ["wins"] = row.Number("wins"),
            ["asking"] = row.Is("asking"),
            ["deck"] = new Json
            {
                ["deck_num"] = 1, ["leader"] = deck[0].mst_chara_id, ["deck_lv"] = deckLevel, ["tactics"] = "auto",
                ["charas"] = Json.Array(deck.Select((card, i) => Member(row, card, i + 1, costumes, i == 0 ? person : null))),
            },
        };
    }

    MstPersona BestCard(MstChara hero, float highestRare)
    {
        var own = cards.Values.Where(card => card.mst_chara_id == hero.mst_chara_id).ToList();
        return own.Where(card => card.rare <= highestRare).MaxBy(card => card.rare) ?? own[0];
    }

    /// <param name="person">Whoever leads: the others fight without helpers and traits.</param>
    Json Member(Row row, MstPersona kind, int position, Dictionary<string, MstPersona> costumes, Json? person)
    {
        var card = SaveEntries.Card(kind, position, isWorn: true);
        card["persona_exp"] = book.Experience("persona", row, "card_level");
        var chara = new Json { ["mst_chara_id"] = kind.mst_chara_id, ["chara_exp"] = book.Experience("chara", row), ["max_dp"] = 100 };
        var member = SaveEntries.Member(chara, card, position, traitId: "");
        member["boosters"] = Islanders.Boosters(kind.mst_chara_id, costumes);
        if (person == null)
            return member;
        member["subpersona_infos"] = person["subpersona_infos"];
        if (row.Get("trait") == "")
            return member;
        member["is_tokusei"] = 1;
        member["tokusei_lv"] = person["tokusei_lv"];
        return kind.mst_tokusei_id != "" ? member : throw row.Fault($"trait: {kind.mst_persona_id}, with which {row["name"]} leads, has none");
    }

    Json Ranking(Row row)
    {
        int places = rows["pupil"].Count() + 1, shuffle = (int)row.Number("shuffle", 0);
        // With a common divisor several pupils would have the same points: then the next number without one counts.
        while (BigInteger.GreatestCommonDivisor(shuffle, places) > 1)
            shuffle++;
        var points = rows["pupil"].Select((pupil, i) => row.Get("shuffle") == "" ? pupil.Number("points")
            : row.Number("base") + row.Number("step") * ((i + 1) * shuffle % places));
        return new() { ["id"] = row["id"], ["label"] = row["label"], ["measure"] = row["measure"], ["points"] = Json.Array(points.Select(p => (Json)p)) };
    }
}
