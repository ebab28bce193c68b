namespace GlassTide.Tests;

/// <summary>
/// The quest of one seed: a stage, the cards of both sides and some <see cref="Oddities"/>. All are drawn from pools. The seeds of one
/// round go through each pool in the same shuffled order, each taking its share, so that a round uses everything.
/// </summary>
sealed class RandomQuest(int seed, PoolUse pools)
{
    public const string Duel = "duel";

    /// <summary>A stage for each kind of battle. Duels come twice: played by hand, and by the AI.</summary>
    static readonly string[] Stages = ["q1_2", "q2_5", "k1", "e3_1", "d1_5", "l1_1", "r1", "r2", "t3", "t4", "t5", "t6", "t7", "tr_gen", Duel, Duel];

    public static readonly string[] Pools = ["stages", "cards", "sub cards", "enemies", "enemy keys", "magics", "passives", "skills", "traits"];

    public static int Round => Stages.Length;

    readonly Random dice = new(seed);
    readonly Dictionary<string, int> drawn = [];
    MstPersona? lastMember;

    public string Stage => Stages[seed % Round];

    public BattleInfo2.NPCCmd Tactics => seed % Round == Round - 1 ? BattleInfo2.NPCCmd.Auto : BattleInfo2.NPCCmd.Manual;

    /// <summary>Enemies that usually win, so that defeats and continues are played too.</summary>
    bool IsHard => seed % 3 == 2;

    /// <summary>What was drawn, for the report of a failure.</summary>
    public List<string> Notes { get; } = [];

    /// <summary>Changes the reply to the battle's start, and the tables.</summary>
    public void Deal(Json reply)
    {
        pools.Add(seed, "stages", Round, seed % Round);
        var stage = reply["stage"]!;
        stage["talk1"] = "";
        stage["talk2"] = "";
        Settings.SetInt(BattleInfo2.SkipSpecialsKey, dice.Next(3) == 0 ? 1 : 0);
        Json?[] decks = [reply["deck"], reply["vs_deck"], .. reply.GetArray("decks")?.Items ?? []];
        foreach (var member in decks.SelectMany(deck => deck?["charas"]?.Items ?? []).Where(IsPerson))
            DealMember(member);
        foreach (var wave in stage.GetArray("wave")?.Items ?? [])
            foreach (var enemy in wave["enemy"]!.Items.Where(enemy => enemy.GetText("chara_type") != "monolith"))
                DealEnemy(enemy);
        if (dice.Next(3) == 0)
            MakeTransform();
    }

    static bool IsPerson(Json member) => ParamWatcher.mst_persona_array[member.GetText("mst_persona_id")] is { normal_id.Length: > 0 }
        && !member.GetText("mst_chara_id").StartsWith("monolith", StringComparison.Ordinal);

    void DealMember(Json member)
    {
        var card = Draw("cards",
            [.. ParamWatcher.mst_persona_array.Where(row => row.special_id != "" && ParamWatcher.mst_chara_array.ContainsKey(row.mst_chara_id))]);
        member["mst_chara_id"] = card.mst_chara_id;
        member["mst_persona_id"] = card.mst_persona_id;
        member["persona_max_level"] = (int)card.lv_max;
        member["chara_exp"] = ParamWatcher.mst_lvup_chara_array.GetExpInLv(IsHard ? 1 : dice.Next(10, 60));
        member["persona_exp"] = ParamWatcher.mst_lvup_persona_array.GetExpInLv(IsHard ? 1 : dice.Next(10, 60));
        member["persona_spd_exp"] = ParamWatcher.mst_lvup_persona_spd_array.GetExpInLv(dice.Next(1, 10));
        member["is_tokusei"] = 1;
        member["tokusei_lv"] = dice.Next(1, 10);
        member["subpersona_infos"] = Json.Array(Enumerable.Range(1, dice.Next(3)).Select(slot => new Json
        {
            ["mst_subpersona_id"] = Draw("sub cards", ParamWatcher.mst_subpersona_array.masterJson).mst_subpersona_id,
            ["position"] = $"sub{slot}",
            ["level"] = dice.Next(1, 20),
        }));

        card.combo_sp = dice.Next(3);
        MakeOdd(card.special_id);
        if (dice.Next(5) == 0)
            MakeOdd(card.normal_id);
        card.mst_passive_id = OddPassive(card.mst_passive_id);
        if (ParamWatcher.mst_skill_array[card.mst_skill_id] is { } skill && Wants("skills", Oddities.Skills, oneIn: 3))
            Oddities.Write(Note(card.mst_skill_id, Draw("skills", Oddities.Skills)), Oddities.Write("skill_value1=0 skill_type2=", skill));
        if (ParamWatcher.mst_tokusei_array[card.mst_tokusei_id] is { } trait)
            Oddities.Write(Note(card.mst_tokusei_id, Draw("traits", Oddities.Traits)), trait);
        if (dice.Next(8) == 0)
            MakeMetamor(card);
        if (dice.Next(6) == 0)
            MakeSynchro(card);
        lastMember = card;
    }

    void DealEnemy(Json enemy)
    {
        if (enemy.GetLong("raid_boss") == 0)
        {
            // By enemy, not by card: a round has fewer places for them than all their cards for all chapters would need.
            var cards = Draw("enemies", [.. ParamWatcher.mst_enemy_persona_array.Where(row => row.special_id != "").GroupBy(row => row.mst_chara_id)]);
            var drawnCard = cards.ElementAt(dice.Next(cards.Count()));
            enemy["mst_enemy_id"] = drawnCard.mst_chara_id;
            enemy["persona_id"] = drawnCard.mst_enemy_persona_id;
            enemy["grow_type"] = drawnCard.mst_chara_id;
        }
        enemy["lv"] = IsHard ? dice.Next(50, 99) : dice.Next(1, 25);
        enemy["card_lv"] = enemy["lv"];
        enemy["spd_lv"] = IsHard ? 10 : 1;
        if (dice.Next(6) == 0)
            enemy["actions"] = Json.Parse(Oddities.EnemyScript);
        // A shield that shields itself could never be hit.
        if (Wants("enemy keys", Oddities.Enemies, oneIn: 3) && Draw("enemy keys", Oddities.Enemies) is var row && !row.Contains(enemy.GetText("mst_enemy_id")))
            foreach (var (key, value) in Oddities.Pairs(Note(enemy.GetText("mst_wave_enemy_id"), row)))
                enemy[key] = value;
        if (ParamWatcher.mst_enemy_persona_array[enemy.GetText("persona_id")] is not { } card || dice.Next(2) == 0)
            return;
        MakeOdd(card.special_id);
        card.mst_passive_id = OddPassive(card.mst_passive_id);
        card.element_change = dice.Next(4) == 0 ? "magic,spirit,light" : "";
    }

    void MakeOdd(string magicId)
    {
        if (ParamWatcher.mst_magic_array[magicId] is { } magic)
            Oddities.Write(Note(magicId, Draw("magics", Oddities.Magics)), Oddities.Write("pow=0 percent=0 state= state2= state_scope= state_time=8", magic));
    }

    string OddPassive(string usual)
    {
        if (!Wants("passives", Oddities.Passives, oneIn: 4))
            return usual;
        string row = Draw("passives", Oddities.Passives);
        ParamWatcher.mst_passive_array.index[row] = Oddities.Write(Note("passive", row), new MstPassive { mst_passive_id = row });
        return row;
    }

    /// <summary>The card's special turns its fighter into another card of the same person for a while.</summary>
    void MakeMetamor(MstPersona card)
    {
        var form = ParamWatcher.mst_persona_array.Last(other => other.mst_chara_id == card.mst_chara_id);
        string id = Note(card.special_id, $"becomes {form.mst_persona_id}");
        ParamWatcher.mst_metamor_array.index[id] = new MstMetamor { mst_metamor_id = id, mst_persona_id = form.mst_persona_id, metamor_time = 6 };
        ParamWatcher.mst_magic_array[card.special_id]!.mst_metamor_id = id;
    }

    /// <summary>With the member before it, the card has a synchro special. It borrows the special of another card of that person.</summary>
    void MakeSynchro(MstPersona card)
    {
        if (lastMember is not { } partner || partner.mst_chara_id == card.mst_chara_id)
            return;
        card.partner_chara_id = Note($"partner of {card.mst_persona_id}", partner.mst_chara_id);
        card.synchro_special_id = ParamWatcher.mst_persona_array.First(other => other.mst_chara_id == card.mst_chara_id && other != card).special_id;
        card.synchro_atk_rate = card.s_atk_rate;
    }

    void MakeTransform() => Oddities.Write(Note("en_uo", "change_enemy_id=en_boushi change_persona_id=ep_boushi1"), ParamWatcher.mst_enemy_array["en_uo"]!);

    static int Share(int poolSize) => (poolSize + Round - 1) / Round;

    /// <summary>Always until this seed has taken its share of the pool, after that now and then.</summary>
    bool Wants(string pool, string[] items, int oneIn) => drawn.GetValueOrDefault(pool) < Share(items.Length) || dice.Next(oneIn) == 0;

    /// <summary>The next item of this seed's share of a pool.</summary>
    T Draw<T>(string pool, T[] items)
    {
        T[] order = [.. items];
        new Random(seed / Round).Shuffle(order);
        int count = drawn[pool] = drawn.GetValueOrDefault(pool) + 1;
        int place = (seed % Round * Share(items.Length) + count - 1) % order.Length;
        pools.Add(seed, pool, items.Length, Array.IndexOf(items, order[place]));
        return order[place];
    }

    string Note(string what, string row)
    {
        Notes.Add($"{what}: {row}");
        return row;
    }
}
