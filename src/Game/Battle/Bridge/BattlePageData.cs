using static GlassTide.ParamWatcher;

namespace GlassTide;

/// <summary>Adds to a quest object, or to a result, what the battle page cannot look up itself: table rows, levels, names and texts.</summary>
public sealed class BattlePageData
{
    readonly Json cards = new(), metamors = new();

    BattlePageData() { }

    /// <summary>Adds "metamor", "cards" and "magics" for every card in the decks and waves, and to each enemy its later forms.</summary>
    public static void AddTables(Json quest)
    {
        var found = new BattlePageData();
        foreach (var unit in DeckUnits(quest))
        {
            found.AddFighterCard(unit.GetText("mst_persona_id"), mst_persona_array.GetJsonObject);
            found.AddEquipment(unit);
        }
        foreach (var enemy in Enemies(quest))
        {
            found.AddFighterCard(enemy.GetText("persona_id"), GetPersonality);
            found.AddLaterForms(enemy);
            found.AddEquipment(enemy);
        }
        foreach (var metamor in found.metamors.Items)
            found.AddCard(metamor.GetText("mst_persona_id"), GetPersonality);
        quest["metamor"] = found.metamors;
        quest["cards"] = found.cards;
        quest["magics"] = found.Magics();
    }

    /// <summary>Adds levels, names, and the texts of skills and traits to every unit, enemy, booster and assist.</summary>
    public static void SetData_AddParam(Json jo)
    {
        var units = DeckUnits(jo).Concat(Entries(jo, "charas"));
        foreach (var unit in jo.GetObject("support") is { } support ? units.Append(support) : units)
        {
            unit["chara_lv"] = GetCharaLvInExp(JsonUtil.GetInt(unit, "chara_exp"), 1);
            Describe(unit, "mst_chara_id");
        }
        foreach (var enemy in Enemies(jo))
            Describe(enemy, "mst_enemy_id");
    }

    /// <summary>Adds the row of the card that this card's special transforms its user into, if it does.</summary>
    public static void SetMetamorData(Json jobj, Json cards)
    {
        string? magic = PersonalityInfo.ReadJson(jobj)?.m_specialMagic.m_id;
        if (MetamorInfo.Find(MagicInfo.Find(magic)?.m_metamorId)?.m_cardId is { } id
            && (mst_persona_array.GetJsonObject(id) ?? mst_enemy_persona_array.GetJsonObject(id)) is { } row)
            cards[id] = row;
    }

    /// <summary>The objects in an array member; none if it is missing or no array.</summary>
    public static IEnumerable<Json> Entries(Json? owner, string key) => owner?.GetArray(key)?.Items.Where(item => item.Kind == JsonKind.Object) ?? [];

    static IEnumerable<Json> DeckUnits(Json jo) =>
        Entries(jo, "decks").Prepend(jo["deck"]).Append(jo["vs_deck"]).SelectMany(deck => Entries(deck, "charas"));

    static IEnumerable<Json> Enemies(Json jo) => Entries(jo["stage"], "wave").SelectMany(wave => Entries(wave, "enemy"));

    /// <summary>Returns the row if the card is new and in that table.</summary>
    Json? AddCard(string id, Func<string, Json?> table)
    {
        if (cards.Has(id) || table(id) is not { } row)
            return null;
        cards[id] = row;
        return row;
    }

    void AddFighterCard(string id, Func<string, Json?> table)
    {
        if (AddCard(id, table) is { } row)
            SetMetamorData(row, cards);
        AddMetamor(id);
    }

    void AddMetamor(string cardId)
    {
        if (GetMetamor(cardId) is { } row && !metamors.Has(row.GetText("mst_metamor_id")))
            metamors[row.GetText("mst_metamor_id")] = row;
    }

    void AddEquipment(Json fighter)
    {
        foreach (var booster in Entries(fighter, "boosters"))
            AddFighterCard(booster.GetText("mst_persona_id"), GetPersonality);
        foreach (var assist in Entries(fighter, "subpersona_infos"))
            AddCard(assist.GetText("mst_subpersona_id"), GetPersonality);
    }

    void AddLaterForms(Json enemy)
    {
        var changes = Json.Array();
        string id = enemy.GetText("mst_enemy_id");
        // Two rows that name each other would make an endless loop.
        var seen = new HashSet<string>();
        while (seen.Add(id) && mst_enemy_array[id] is { change_enemy_id.Length: > 0 } row)
        {
            id = row.change_enemy_id;
            AddCard(row.change_persona_id, GetPersonality);
            AddMetamor(row.change_persona_id);
            changes.Add(new Json { ["change_enemy_id"] = id, ["change_persona_id"] = row.change_persona_id });
        }
        if (changes.Count > 0)
            enemy["changes"] = changes;
    }

    Json Magics()
    {
        var magics = new Json();
        foreach (string id in cards.Items.SelectMany(card => new[] { card.GetText("normal_id"), card.GetText("special_id") }))
            if (!magics.Has(id) && mst_magic_array.GetJsonObject(id) is { } row)
                magics[id] = row;
        return magics;
    }

    static void Describe(Json fighter, string idKey)
    {
        if (GetMstChara(fighter.GetText(idKey)) is { } row)
        {
            fighter["name"] = row.name;
            fighter["shortName"] = row.shortName;
            fighter["sex"] = row.sex;
        }
        DescribeCard(fighter);
        foreach (var booster in Entries(fighter, "boosters").Where(booster => booster.GetText("mst_persona_id").Length > 0))
            DescribeCard(booster);
        foreach (var assist in Entries(fighter, "subpersona_infos"))
            if (mst_subchara_array[mst_subpersona_array[assist.GetText("mst_subpersona_id")]?.mst_chara_id] is { } person)
            {
                assist["name"] = person.name;
                assist["shortName"] = person.shortname;
            }
    }

    static void DescribeCard(Json holder)
    {
        AddLevel(holder, "card_lv", "persona_exp", GetPersonaLvInExp);
        AddLevel(holder, "spd_lv", "persona_spd_exp", GetPersonaSpeedLvInExp);
        AddLevel(holder, "skill_lv", "persona_skill_exp", GetPersonaSkillLvInExp);
        if (GetPersonality(holder.GetText(holder.Has("mst_persona_id") ? "mst_persona_id" : "persona_id")) is not { } card)
            return;
        string skillId = card.GetText("mst_skill_id");
        if (mst_skill_array.GetJsonObject(skillId) is { } skill)
        {
            skill["text"] = PersonalityInfo.GetCardSkilFomatedText(skillId, JsonUtil.GetInt(holder, "skill_lv", 1));
            holder["skill"] = skill;
        }
        if (holder.Has("persona_max_level") && card.Has("lv_max"))
            holder["limitbreak_num"] = GetPersonaLimitbreakCount(JsonUtil.GetInt(card, "lv_max"), JsonUtil.GetInt(holder, "persona_max_level"));
        if (Trait(card.GetText("mst_tokusei_id"), JsonUtil.GetInt(holder, "tokusei_lv", 1)) is { } trait)
            holder["tokusei"] = trait;
    }

    static void AddLevel(Json holder, string key, string expKey, Func<int, int, int> levelInExp)
    {
        if (!holder.Has(key) && holder.Has(expKey))
            holder[key] = levelInExp(JsonUtil.GetInt(holder, expKey), 1);
    }

    /// <summary>The trait's row with the figures of that level in its two texts; each effect stops growing at the end of its step.</summary>
    static Json? Trait(string id, int level)
    {
        if (mst_tokusei_array.GetJsonObject(id) is not { } row || row.GetText("tokusei_grow_id") is not { Length: > 0 } growId)
            return null;
        var trait = row.Copy();
        foreach (var (i, step) in TokuseiInfo.CalcTokuseiGrow(growId).Take(2).Index())
            trait[$"tokusei_text{i + 1}"] = PersonalityInfo.GetCardTokuseiFomatedText(row, i + 1, Math.Min(level, step.m_max), step.m_min);
        return trait;
    }
}
