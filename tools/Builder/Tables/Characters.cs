using GlassTide.Builder.Art;

namespace GlassTide.Builder.Tables;

/// <summary>Everybody who fights or helps: characters, reflections, helpers, their costumes, growth and medals.</summary>
/// <param name="figures">The ids of everybody who has a figure.</param>
sealed class Characters(string top, IReadOnlyDictionary<string, Row> pictures, HashSet<string> figures, Curves curves, Skills skills)
{
    public const string Stats = "HP, attack, defence, speed";

    public const string File = TableMaker.Folder + "characters.xml";

    /// <summary>The reflections' magics grow with the chapters, the reflections themselves with their level.</summary>
    static readonly float[] Tides = [100, 170];

    public static readonly string[] TideNames = [.. Tides.Select((_, i) => $"{i + 1}")];

    readonly Dictionary<string, string> names = Row.All(top, Cast.PeopleFile).ToDictionary(row => row["id"], row => row["name"]);

    public static string RaidGrowId(string enemyId) => enemyId + "_raid";

    /// <summary>All enemies; one that is "like" another has what its own row leaves out from there.</summary>
    public static List<Row> Enemies(string top)
    {
        var rows = Row.All(top, File).Where(row => row.Kind == "enemy").ToDictionary(row => row["id"]);
        return [.. rows.Values.Select(row => row.Get("like") == "" ? row : row.Like(Body(row), "like", "monolith", "raid"))];

        Row Body(Row row) => row.Pick("like", rows) is var body && body.Get("like") == "" ? body
            : throw row.Fault($"{body["id"]} is itself like another: write like=\"{body["like"]}\"");
    }

    /// <summary>Whose form and voice somebody has: an enemy may be like another, with a heart of its own.</summary>
    public static string BodyOf(Row enemy) => enemy.Get("like", enemy["id"]);

    public void Fill(Book book)
    {
        int number = 0;
        var enemies = Enemies(top).ToDictionary(row => row["id"]);
        foreach (var row in Row.All(top, File, "hero", "enemy", "helper"))
            if (row.Kind == "hero")
                AddHero(book, row, ++number);
            else if (row.Kind == "enemy")
                AddEnemy(book, enemies[row["id"]], ++number, enemies);
            else
                AddHelper(book, row, ++number);
    }

    void AddHero(Book book, Row row, int place)
    {
        string id = row["id"];
        string first = pictures.Values.FirstOrDefault(card => card.Get("who") == id)?["id"] ?? throw row.Fault($"{id} has no card in {TableMaker.Pictures}");
        book.Add(Basics(new MstChara { mst_chara_id = id, mst_persona_id = first, tour_persona_id = first }, row, row.Pick("id", names), place));
        book.Add(curves.Growth(id, row.Numbers("stats", Stats)));
        book.Add(Costume(row, Person.FirstOutfit, speaks: true));
        foreach (var outfit in Cast.MoreOutfits(top, id))
        {
            if (!pictures.Values.Any(card => card.Get("who") == id && card.Get("outfit") == outfit["number"]))
                throw outfit.Fault($"nobody can wear this: no card of {id} in {TableMaker.Pictures} has outfit=\"{outfit["number"]}\"");
            book.Add(Costume(row, outfit["number"], speaks: true));
        }
        skills.AddTrait(book, row, "tk_" + id);
    }

    /// <summary>The card of an enemy in a chapter; the tides count from 1.</summary>
    public static string CardOf(string enemyId, string tide) => $"{enemyId.Replace("en_", "ep_", StringComparison.Ordinal)}{tide}";

    void AddEnemy(Book book, Row row, int number, Dictionary<string, Row> enemies)
    {
        string id = row["id"], body = BodyOf(row);
        var enemy = new MstEnemy { mst_chara_id = id, mst_enemy_id = id, mst_enemy_persona_id = CardOf(id, TideNames[0]), action_step = 1 };
        if (!figures.Contains(body))
            throw row.Fault($"{body} has no figure: cut one in tools/Builder/Figures/Creatures.cs");
        if (row.Get("becomes") != "")
        {
            if (row.Pick("becomes", enemies) == row)
                throw row.Fault($"{id} would become itself: name another enemy");
            enemy.change_enemy_id = row["becomes"];
            enemy.change_persona_id = CardOf(row["becomes"], TideNames[^1]); // who has a second form comes with the last tide
        }
        Basics(enemy, row, Foes.NameOf(row), number);
        book.Add(enemy);
        book.Add(curves.Growth(id, row.Numbers("stats", Stats)));
        if (row.Get("raid") != "")
            book.Add(RaidGrowth(row));
        book.Add(Costume(row, Person.FirstOutfit, speaks: false));
        var normal = Effects.Magic(row, "normal", id + "_n", curves, normal: true);
        var special = Effects.Magic(row, "magic", id + "_s", curves);
        book.Add(normal);
        book.Add(special);
        string skill = (row.Get("skill"), row.Get("tells")) switch
        {
            ("", "") => "",
            (_, "") => skills.AddSkill(book, row, id + "_k"),
            ("", _) => Skills.AddNotice(book, row, id + "_k"),
            _ => throw row.Fault($"{id} has a skill, which tells of itself: it needs no \"tells\""),
        };
        string changes = string.Join(',', row.Words("changes").Select(element => Elements.Word(row, element)));
        string[] elements = row.Words("element", "an element", more: Tides.Length - 1);
        for (int tide = 0; tide < Tides.Length; tide++)
            book.Add(new MstEnemyPersona
            {
                mst_enemy_persona_id = CardOf(id, TideNames[tide]), name = enemy.name, reading = enemy.reading, mst_chara_id = id,
                mst_costume_id = CostumeId(id, Person.FirstOutfit),
                element = Elements.Word(row, elements[Math.Min(tide, elements.Length - 1)]), rare = 1 + tide * 4,
                n_atk_rate = Tides[tide], n_grow_rate = 1, s_atk_rate = Tides[tide] * .6f, s_grow_rate = 1, spd_default = 1, spd_max = 10,
                normal_id = normal.mst_magic_id, special_id = special.mst_magic_id, mst_passive_id = skills.Passive(row),
                mst_skill_id = skill, element_change = changes,
                mst_element_reinforce_id = curves.Rarities["N"].ReinforceId,
            });
        if (row.Is("monolith"))
            AddMonoliths(book, enemy);
    }

    /// <summary>A raid's battle ends when the boss's own HP is gone: with its usual HP, better cards would take no more off the gauge.</summary>
    MstGrowCharacters RaidGrowth(Row row)
    {
        var growth = curves.Growth(RaidGrowId(row["id"]), row.Numbers("stats", Stats));
        growth.hp = growth.grow2_hp = growth.grow3_hp = growth.grow4_hp = row.Number("raid");
        return growth;
    }

    /// <summary>A fighter who becomes a monolith wears the one of their card's element.</summary>
    static void AddMonoliths(Book book, MstEnemy enemy)
    {
        var own = book.All<MstEnemyPersona>().First(card => card.mst_chara_id == enemy.mst_enemy_id);
        for (var element = PersonalityInfo.Element.Magic; element < PersonalityInfo.Element.Count; element++)
        {
            var card = JsonRecord.Read<MstEnemyPersona>(JsonRecord.ToJson(own));
            card.element = PersonalityInfo.GetElementStr(element);
            card.mst_enemy_persona_id = "monolith_" + card.element;
            card.mst_passive_id = "";
            book.Add(card);
        }
    }

    void AddHelper(Book book, Row row, int number)
    {
        string id = row["id"], medal = id.Replace("sc_", "submedal_", StringComparison.Ordinal);
        // Animals and drops of water stand on no stage: their cards know their names.
        string name = names.GetValueOrDefault(id) ?? row.Pick("card", pictures, id.Replace("sc_", "sp_", StringComparison.Ordinal) + "01")["name"];
        book.Add(new MstSubchara
        {
            mst_subchara_id = id, name = name, shortname = name, reading = row["reading"], number = number, text = row["text"],
            mst_item_id = medal,
        });
        book.Add(new MstItem
        {
            mst_item_id = medal, assetname = medal, name = name + "のメダル", text = $"{row["medal"]}の絵。{name}の助っ人カードを育てる。",
            type = "submedal_chara", type_name = "メダル", unit = "枚", max_num = 9999, disp_presentlist = 1, number = 100 + number,
            enddate = int.MaxValue, view_enddate = int.MaxValue,
        });
    }

    static T Basics<T>(T chara, Row row, string name, int number) where T : MstChara
    {
        float[] stats = row.Numbers("stats", Stats);
        (chara.hp, chara.atk, chara.def, chara.spd) = (stats[0], stats[1], stats[2], stats[3]);
        (chara.name, chara.reading, chara.shortName, chara.sex) = (name, row["reading"], row.Get("short", name), row.Get("sex"));
        (chara.number, chara.mst_grow_id) = (number, row["id"]);
        return chara;
    }

    /// <summary>The part of the names of a figure's state machines. Enemies name none, and use those for women.</summary>
    static readonly Dictionary<string, string> Sexes = new() { ["female"] = "Female", ["male"] = "Male" };

    public static string CostumeId(string who, string outfit) => $"cs_{who}_{outfit}";

    /// <summary>Each outfit is a costume with the figures of its name. Reflections have no tall one: they never speak.</summary>
    static MstCostume Costume(Row row, string outfit, bool speaks)
    {
        string id = row["id"], sex = row.Pick("sex", Sexes, row.Get("sex", "female"));
        return new MstCostume
        {
            mst_costume_id = CostumeId(id, outfit), mst_chara_id = id, cos_type = outfit, sdmodel_id = $"SD_{id}{outfit}",
            battle_voicedata = VoiceMaker.BundleOf(BodyOf(row)),
            model_id = speaks ? $"CH_{id}{outfit}" : "",
            anime_talk_ctrl = speaks ? $"ACT_{sex}AnimatorController" : "", anime_shape_ctrl = speaks ? $"Shape{sex}AnimatorController" : "",
        };
    }
}

static class Elements
{
    static readonly Dictionary<string, PersonalityInfo.Element> ByName = Enum.GetValues<PersonalityInfo.Element>()
        .Where(element => !string.IsNullOrEmpty(PersonalityInfo.GetElementNameText(element)))
        .ToDictionary(element => PersonalityInfo.GetElementNameText(element)!);

    /// <summary>As the tables write them.</summary>
    public static IEnumerable<string> Words => ByName.Values.Select(PersonalityInfo.GetElementStr);

    /// <summary>精神 is "spirit" in the tables.</summary>
    public static string Word(Row row, string name) => PersonalityInfo.GetElementStr(row.Pick("element", ByName, name));
}
