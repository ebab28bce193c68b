using GlassTide.Builder.Art;

namespace GlassTide.Builder.Tables;

/// <summary>Cards, helper cards, material and point cards with their magics and skills.</summary>
/// <param name="figures">The ids of everybody who has a figure.</param>
sealed class Cards(string top, IReadOnlyDictionary<string, Row> pictures, HashSet<string> figures, Curves curves, Skills skills)
{
    /// <summary>What a card is worth as material.</summary>
    public const string Gives = "card, speed, skill experience";

    const string File = TableMaker.Folder + "cards.xml";

    /// <summary>What a card's special can turn its bearer into.</summary>
    readonly HashSet<string> forms = [.. Row.All(top, File).Where(row => row.Kind == "form").Select(row => row["id"])];

    public void Fill(Book book)
    {
        int number = 0;
        var drawn = pictures.Keys.ToHashSet();
        foreach (var row in Row.All(top, File, "card", "helper", "material", "points", "form"))
        {
            if (row.Kind == "form")
            {
                AddForm(book, row);
                continue;
            }
            var picture = row.Pick("id", pictures);
            var rarity = picture.Pick("rarity", curves.Rarities);
            book.Add(row.Kind switch
            {
                "card" => Card(book, row, picture, rarity, ++number),
                "helper" => Helper(book, row, picture, rarity),
                "material" => Material(row, picture, rarity),
                _ => Points(row, picture, rarity),
            });
            drawn.Remove(row["id"]);
        }
        if (drawn.Count > 0)
            throw pictures[drawn.First()].Fault($"{drawn.First()} has no powers: add them to {File}");
    }

    MstPersona Card(Book book, Row row, Row picture, Rarity rarity, int number)
    {
        string id = row["id"], who = picture["who"], outfit = picture.Get("outfit", Person.FirstOutfit);
        var hero = picture.Pick("who", book.All<MstChara>().Where(chara => chara is not MstEnemy).ToDictionary(chara => chara.mst_chara_id));
        if (outfit != Person.FirstOutfit && book.All<MstPersona>().All(other => other.mst_chara_id != who))
            throw picture.Fault($"{who} begins with the first card, in the first clothes: move {id} further down in {File}");
        var normal = Effects.Magic(row, "normal", id + "_n", curves, normal: true);
        var special = Effects.Magic(row, "special", id + "_s", curves);
        book.Add(normal);
        if (row.Get("becomes") != "")
            special.mst_metamor_id = row.Pick("becomes", forms);
        book.Add(special);
        var card = Basics(row, picture, rarity, number);
        (card.mst_chara_id, card.voice_file) = (who, id);
        card.charaname = hero.name;
        card.mst_costume_id = Characters.CostumeId(who, outfit);
        card.have_cutin = 1;
        card.cad_id = "normal"; // the props in its cut-ins: the own weapon
        (card.normal_id, card.special_id) = (normal.mst_magic_id, special.mst_magic_id);
        (card.n_atk_rate, card.n_grow_rate) = (rarity.Power, 3);
        (card.s_atk_rate, card.s_grow_rate) = SpecialRate(special, rarity);
        card.combo_sp = special.type == "attack" ? rarity.Finisher : 0;
        card.mst_skill_id = skills.AddSkill(book, row, id + "_k");
        card.mst_passive_id = skills.Passive(row);
        card.n_combo_rate = row.Number("combo", 0);
        AddSpecialOfTwo(book, row, card, rarity);
        card.mst_tokusei_id = row.Get("trait") != "" ? skills.AddTrait(book, row, "tk_" + id) : rarity.HasTrait ? "tk_" + who : "";
        (card.boost, card.grow_boost) = (rarity.Power * 5, 3);
        (card.limitbreak_num, card.sub_equip, card.persona_type) = (4, 2, (float)PersonalityInfo.PersonaType.Normal);
        (card.is_sell, card.is_composite, card.is_exchange) = (1, 1, 1);
        return card;
    }

    /// <summary>While the partner stands beside them, it replaces the card's own special.</summary>
    void AddSpecialOfTwo(Book book, Row row, MstPersona card, Rarity rarity)
    {
        if (row.Get("with") == "")
            return;
        var special = Effects.Magic(row, "together", row["id"] + "_t", curves);
        book.Add(special);
        card.partner_chara_id = row.Pick("with", book.All<MstChara>().Select(chara => chara.mst_chara_id));
        card.synchro_special_id = card.partner_special_id = special.mst_magic_id;
        card.synchro_special_data = $"S_{special.mst_magic_id}";
        card.partner_special_data = card.synchro_special_data + "_partner";
        (card.synchro_atk_rate, card.synchro_grow_rate) = SpecialRate(special, rarity);
    }

    /// <summary>Whom a card's special turns its bearer into: a card that no draw has, with the figure of a helper and the person's own voice.</summary>
    void AddForm(Book book, Row row)
    {
        string id = row["id"], who = row["who"];
        var rarity = row.Pick("rarity", curves.Rarities);
        var normal = Effects.Magic(row, "normal", id + "_n", curves, normal: true);
        var special = Effects.Magic(row, "special", id + "_s", curves);
        book.Add(normal);
        book.Add(special);
        book.Add(new MstMetamor { mst_metamor_id = id, mst_persona_id = id, metamor_time = row.Number("lasts") });
        book.Add(new MstCostume
        {
            mst_costume_id = Characters.CostumeId(id, Person.FirstOutfit), mst_chara_id = who, cos_type = Person.FirstOutfit,
            sdmodel_id = "SD_" + row.Pick("figure", figures) + Person.FirstOutfit, battle_voicedata = VoiceMaker.BundleOf(who),
        });
        var (rate, grow) = SpecialRate(special, rarity);
        book.Add(new MstEnemyPersona
        {
            mst_enemy_persona_id = id, name = row["name"], reading = row["reading"], mst_chara_id = who,
            mst_costume_id = Characters.CostumeId(id, Person.FirstOutfit), element = Elements.Word(row, row["element"]), rare = rarity.Rare,
            n_atk_rate = rarity.Power, n_grow_rate = 3, s_atk_rate = rate, s_grow_rate = grow, spd_default = 1, spd_max = rarity.Speed,
            normal_id = normal.mst_magic_id, special_id = special.mst_magic_id, mst_passive_id = skills.Passive(row),
            mst_element_reinforce_id = rarity.ReinforceId,
        });
    }

    /// <summary>Hits follow the card's rarity and level. Aid is as strong as it was written: the player reads the same numbers.</summary>
    static (float Rate, float Grow) SpecialRate(MstMagic special, Rarity rarity) =>
        special.type == "attack" ? (rarity.Power, 3) : (100, 0);

    static MstPersona Material(Row row, Row picture, Rarity rarity)
    {
        var card = Basics(row, picture, rarity);
        bool breaks = row.Is("breaks");
        float[] gives = row.Numbers("gives", Gives);
        card.persona_type = (float)(breaks ? PersonalityInfo.PersonaType.LimitBreak : PersonalityInfo.PersonaType.Expup);
        card.is_limitbreak = breaks ? 1 : 0;
        card.is_composite = 2;
        card.is_sell = 1;
        card.price = row.Number("price");
        card.composite_price = card.price / 2;
        card.exchange_point = 0;
        card.get_card_exp = gives[0];
        card.get_spd_exp = gives[1];
        card.get_skill_exp = gives[2];
        return card;
    }

    static MstPersona Points(Row row, Row picture, Rarity rarity)
    {
        var card = Basics(row, picture, rarity);
        card.name = picture["name"]; // its title tells what it gathers
        (card.is_pointpersona, card.persona_type, card.is_composite) = (1, row.Number("gathers"), 1);
        return card;
    }

    /// <param name="number">The place in the card book, which leaves out material and point cards: 0.</param>
    static MstPersona Basics(Row row, Row picture, Rarity rarity, int number = 0) => new()
    {
        mst_persona_id = row["id"], name = picture["title"], number = number, element = Elements.Word(picture, picture["element"]),
        mst_element_reinforce_id = rarity.ReinforceId, rare = rarity.Rare, limitbreak_rare = rarity.Rare, lv_max = rarity.Level,
        spd_default = 1, spd_max = rarity.Speed, price = rarity.Price, composite_price = rarity.Price / 2, exchange_point = rarity.Medals,
        get_card_exp = rarity.Gives[0], get_spd_exp = rarity.Gives[1], get_skill_exp = rarity.Gives[2], voice_serif = row["says"],
    };

    MstSubpersona Helper(Book book, Row row, Row picture, Rarity rarity)
    {
        string id = row["id"], who = "sc_" + id[3..^2];
        if (book.All<MstSubchara>().All(chara => chara.mst_subchara_id != who))
            throw row.Fault($"{id} belongs to nobody: characters.xml has no helper {who}");
        var special = Effects.Magic(row, "special", id + "_s", curves);
        book.Add(special);
        var (rate, grow) = SpecialRate(special, rarity);
        return new MstSubpersona
        {
            mst_subpersona_id = id, name = picture["title"], mst_chara_id = who, rare = rarity.Rare,
            element = Elements.Word(picture, picture["element"]),
            mst_element_reinforce_id = rarity.ReinforceId, subpersona_grow_id = rarity.HelperGrowId,
            hp = rarity.Helper[0], atk = rarity.Helper[1], def = rarity.Helper[2],
            hp_grow = 10, atk_grow = 10, def_grow = 10, // percent for each level
            s_atk_rate = rate, s_grow_rate = grow, special_id = special.mst_magic_id,
            sdmodel_id = figures.Contains(who) ? "SD_" + who + Person.FirstOutfit : "",
        };
    }
}
