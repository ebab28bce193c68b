namespace GlassTide.Builder.Replies;

/// <summary>
/// Makes tutorial/, the files that the steps of the first play read in place of replies. They are cut from the shipped replies, and hold
/// no player: name, stamina and items stay the save's own. The lessons in content/scripts/lessons count on these decks and waves.
/// </summary>
/// <param name="replies">By their names below api/.</param>
sealed class TutorialFiles(IReadOnlyDictionary<string, Json> replies)
{
    /// <summary>The quest whose field and enemies the two battles borrow.</summary>
    const string Model = "q1_1";

    const string Practice = "tutorial", PracticeName = "灯守の演習";

    /// <summary>In the lesson of the deck: who takes the empty seat, and the card that a member changes into.</summary>
    const string Newcomer = "riku", Dresser = "toma", NewCard = "ps_toma02";

    const int Seats = 4;

    public IEnumerable<(string Name, Json Content)> Files() =>
    [
        ("tutorial100", Battle(FirstDeck(), enemies: [2, 3])), ("tutorial101", replies["battle_comp"]),
        ("tutorial200", new()), ("tutorial300", new()), ("tutorial310", Team(FirstDeck())),
        ("tutorial400", new()), ("tutorial500", Chapters()), ("tutorial520", Supports()), ("tutorial530", Supports()),
        ("tutorial600", Battle(SaveEntries.WithSupport(EditedDeck(), Lenders()[0]!), enemies: [3, 2])), ("tutorial601", replies["battle_comp"]),
        ("tutorial700", new()), ("tutorial800", TalkPartners()), ("tutorial810", new()), ("tutorial811", replies["community_end"]),
        ("tutorial900", new()),
    ];

    Json Initial(string key) => replies[$"init/init_{key}"][key]!.Copy();

    /// <summary>Only those who lend somebody who is not in the deck already.</summary>
    Json Lenders() => Json.Array(replies["support_select"]["support"]!.Copy().Items.Where(lender =>
        EditedDeck()["charas"]!.Items.All(member => member.GetText("mst_chara_id") != lender.GetText("mst_chara_id"))));

    /// <summary>A new player's first deck with its last seat empty.</summary>
    Json FirstDeck()
    {
        var deck = Initial("deck");
        deck["charas"] = Json.Array(deck["charas"]!.Items.Take(Seats - 1));
        return deck;
    }

    /// <summary>What the lesson of the deck makes of it.</summary>
    Json EditedDeck()
    {
        var deck = FirstDeck();
        var members = deck["charas"]!;
        SaveEntries.Wear(Having(members, "mst_chara_id", Dresser), Having(Initial("personas"), "mst_persona_id", NewCard));
        var newcomer = Having(Initial("charas"), "mst_chara_id", Newcomer);
        members.Add(SaveEntries.Member(newcomer, Having(Initial("personas"), "persona_id", newcomer.GetText("persona_id")), Seats, ""));
        return deck;
    }

    static Json Having(Json list, string key, string value) => list.Items.FirstOrDefault(item => item.GetText(key) == value)
        ?? throw new ContentException($"{ReplyMaker.Folder}start.xml: the tutorial needs {value} among what a new player has");

    Json Team(Json deck) => new()
    {
        ["charas"] = Initial("charas"), ["personas"] = Initial("personas"), ["deck"] = deck, ["decks"] = Json.Array(deck.Copy()),
    };

    Json Supports()
    {
        var team = Team(EditedDeck());
        team["support"] = Lenders();
        return team;
    }

    /// <param name="enemies">Their number in each wave.</param>
    Json Battle(Json deck, int[] enemies)
    {
        var model = replies.GetValueOrDefault($"battle_start/{Model}")
            ?? throw new ContentException($"the tutorial needs the quest \"{Model}\"", Tables.TableMaker.Folder + "quests.xml");
        var stage = model["stage"]!.Copy();
        var longest = stage["wave"]!.Items.MaxBy(wave => wave["enemy"]!.Count)!["enemy"]!;
        stage["name"] = PracticeName;
        stage["talk1"] = "";
        stage["talk2"] = "";
        stage["wave"] = Json.Array(enemies.Select((count, i) => new Json { ["id"] = i + 1, ["enemy"] = Json.Array(longest.Copy().Items.Take(count)) }));
        var battle = Team(deck);
        battle["battle_id"] = Practice;
        battle["mst_wave_id"] = Practice;
        battle["stage"] = stage;
        return battle;
    }

    Json Chapters()
    {
        var chapter = replies["chapter_select"]["chapters"]![0]!.Copy();
        var quest = chapter["stages"]![0]!.Copy();
        quest["name"] = PracticeName;
        quest["text"] = "桟橋で、合図の出しかたを練習する。影像たちも、つきあってくれる。";
        quest["bp"] = 0;
        chapter["stages"] = Json.Array(quest);
        return new() { ["chapters"] = Json.Array(chapter) };
    }

    Json TalkPartners()
    {
        var list = replies["community_select"].Copy();
        list["communities"] = ReplyMaker.Texts(["nagi"]);
        list["mst_community_area_id"] = "area_light";
        return list;
    }
}
