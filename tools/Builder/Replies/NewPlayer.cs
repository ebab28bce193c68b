using GlassTide.Builder.Tables;
using static GlassTide.Builder.Replies.ReplyMaker;
using static GlassTide.PersonalityInfo;

namespace GlassTide.Builder.Replies;

/// <summary>The files from which the game makes a new player's save.</summary>
sealed class NewPlayer
{
    const int FullAffection = 100;

    readonly Book book;
    readonly ILookup<string, Row> rows;
    readonly Dictionary<string, MstPersona> kinds;
    readonly Json cards = Json.Array();
    readonly OrderedDictionary<string, Json> charas = [];

    public NewPlayer(string top, Book book)
    {
        this.book = book;
        rows = Row.All(top, Folder + "start.xml").ToLookup(row => row.Kind);
        kinds = book.All<MstPersona>().ToDictionary(card => card.mst_persona_id);
        foreach (var hero in book.All<MstChara>().Where(chara => chara is not MstEnemy))
            charas[hero.mst_chara_id] = Character(hero, AddCard(kinds[hero.mst_persona_id], isWorn: true));
        foreach (var row in rows["card"])
            AddCard(row.Pick("id", kinds), isWorn: false);
    }

    public IEnumerable<(string, Json)> Files()
    {
        var decks = Json.Array(rows["deck"].Select((row, i) =>
            SaveEntries.Deck(row.Words("members", "who leads", more: 3)[0], i + 1, 0, i == 0 ? 1 : 0, Members(row, DeckMember), null)));
        var helpers = book.All<MstSubpersona>().ToList();
        return
        [
            Init("player", Player(Only("player"))), Init("charas", Json.Array(charas.Values)), Init("personas", cards),
            Init("decks", decks), Init("deck", decks[0]), Init("mainmenu", MainMenu()),
            Init("point_personas", Json.Array(rows["points"].Select(PointCard))),
            Init("subpersonas", Json.Array(helpers.Select((kind, i) => SaveEntries.SubCard(kind, i + 1)))),
            // The save enters every card that the player gets.
            Init("persona_collection", new() { ["collection"] = Json.Array() }),
            Init("subpersona_collection", new() { ["collection"] = Json.Array() }),
        ];
    }

    Row Only(string kind) => rows[kind].ToList() is [var row] ? row : throw new ContentException($"there has to be one <{kind}>", Folder + "start.xml");

    Json AddCard(MstPersona kind, bool isWorn)
    {
        var card = SaveEntries.Card(kind, cards.Count + 1, isWorn);
        cards.Add(card);
        return card;
    }

    Json Character(MstChara hero, Json card)
    {
        var row = Only("characters");
        return SaveEntries.Wear(new()
        {
            ["mst_chara_id"] = hero.mst_chara_id, ["chara_exp"] = book.Experience("chara", row), ["dp"] = 0, ["max_dp"] = FullAffection,
            ["require_cp"] = row.Number("cp"), ["commu_count"] = 1, ["tokusei_lv"] = 1, ["boosters"] = Json.Array(),
        }, card);
    }

    Json Members(Row row, Func<Json, Json, long, Json> member) => Json.Array(row.Words("members").Select((id, i) =>
    {
        var chara = row.Pick("members", charas, id);
        return member(chara, EndPoints.pick_deck_persona(chara.GetText("persona_id"), cards)!, i + 1);
    }));

    Json DeckMember(Json chara, Json card, long position) =>
        SaveEntries.Member(chara, card, position, kinds[card.GetText("mst_persona_id")].mst_tokusei_id);

    Json Player(Row row)
    {
        var items = book.All<MstItem>().ToDictionary(item => item.mst_item_id);
        var first = book.All<MstLvupPlayer>().First();
        return new()
        {
            ["user_id"] = 1, ["user_code"] = row["code"], ["nickname"] = row["nickname"], ["salutation"] = row["salutation"],
            ["exp"] = 0, ["bp"] = first.bp, ["max_bp"] = first.bp, ["bp_time"] = "", ["cp"] = first.cp, ["max_cp"] = first.cp,
            ["ep"] = row.Number("ep"), ["max_ep"] = row.Number("ep"), ["last_login"] = "", ["tutorialend"] = 1,
            ["rank_point"] = 0, ["depot_count"] = 1,
            ["items"] = Json.Array(rows["item"].Select(item =>
                new Json { ["mst_item_id"] = item.Pick("id", items).mst_item_id, ["count"] = item.Number("count") })),
        };
    }

    Json MainMenu() => new()
    {
        ["homedeck"] = SaveEntries.HomeDeck(Members(Only("home"), SaveEntries.HomeMember), 1), ["homedeck_setting"] = 1,
        ["ranking_winning"] = new Json { ["top1_count"] = 0, ["top2_count"] = 0, ["top3_count"] = 0 },
        ["giftbox_num"] = 0, ["friendrequest_num"] = 0, ["fever_remain"] = 0,
    };

    /// <summary>Without an id of its own: the next drawn card would get the same one. The game then knows it by its kind.</summary>
    Json PointCard(Row row)
    {
        var kind = row.Pick("id", kinds);
        return new()
        {
            ["mst_persona_id"] = kind.mst_persona_id, ["point_persona_exp"] = Gathered(PersonaType.Expup),
            ["point_persona_spd_exp"] = Gathered(PersonaType.Speedup), ["point_persona_skill_exp"] = Gathered(PersonaType.Skilup),
        };

        float Gathered(PersonaType type) => (PersonaType)kind.persona_type == type ? row.Number("count") : 0;
    }
}
