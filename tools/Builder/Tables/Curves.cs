namespace GlassTide.Builder.Tables;

/// <summary>How strong the cards of a rarity are and what they are worth.</summary>
sealed record Rarity(Row Row)
{
    public string Name { get; } = Row["name"];
    public float Rare { get; } = Row.Number("rare");
    public float Level { get; } = Row.Number("level");
    public float Speed { get; } = Row.Number("speed");
    public float Power { get; } = Row.Number("power");
    public float Price { get; } = Row.Number("price");
    public float Edge { get; } = Row.Number("edge", 0);
    public float Finisher { get; } = Row.Number("finisher");
    public float Medals { get; } = Row.Number("medals");
    public float[] Gives { get; } = Row.Numbers("gives", Cards.Gives);
    public float[] Helper { get; } = Row.Numbers("helper", "HP, attack, defence");

    /// <summary>Empty for cards without an edge.</summary>
    public string ReinforceId { get; } = Row.Get("edge") == "" ? "" : $"element_reinforce{Row.Whole("reinforce")}";

    public string HelperGrowId => "sg_" + Name.ToLowerInvariant();

    /// <summary>Cards that show people at the height of their powers have the trait of their character.</summary>
    public bool HasTrait => Rare >= 5;
}

/// <summary>How strong a magic is, when it hits, and when the next of a chain may begin.</summary>
sealed record Hit(Row Row)
{
    public float Power { get; } = Row.Number("power");
    public string Rank { get; } = Row["rank"];
    public int[] Frames { get; } = [.. Row.Words("frames", "the frames of its hits", more: Row.Any).Select(word => (int)Row.Number("frames", word))];
    public int Next { get; } = (int)Row.Number("next");
    public int Total { get; } = (int)Row.Number("total");
}

/// <summary>Everything that follows a rule: levels, growth, rarities.</summary>
sealed class Curves
{
    const string File = TableMaker.Folder + "curves.xml";
    const int HelperLevels = 20;
    readonly List<Row> rows;

    public Curves(string top)
    {
        rows = [.. Row.All(top, File)];
        Rarities = Of("rarity").ToDictionary(row => row["name"], row => new Rarity(row));
        Hits = Of("hit").ToDictionary(row => row["id"], row => new Hit(row));
    }

    public IReadOnlyDictionary<string, Rarity> Rarities { get; }

    public IReadOnlyDictionary<string, Hit> Hits { get; }

    IEnumerable<Row> Of(string kind) => rows.Where(row => row.Kind == kind);

    public void Fill(Book book)
    {
        foreach (var row in Of("levels"))
            FillLevels(book, row);
        foreach (var rarity in Rarities.Values)
            FillRarity(book, rarity);
        FillTraitLevels(book);
    }

    static void FillLevels(Book book, Row row)
    {
        string table = row.Pick("table", EndPoints.MasterList);
        float first = row.Number("first"), bend = row.Number("bend");
        int from = (int)row.Number("from", 1);
        int at = row.Get("at") == "" ? 0 : (int)row.Whole("at");
        for (int lv = from; lv <= row.Number("to"); lv++)
        {
            int exp = at + 10 * (int)Math.Round(first * (Math.Pow(lv - 1, bend) - Math.Pow(from - 1, bend)) / 10);
            // Every level brings a little breath, every tenth a cup of tea.
            book.Add(table, table == "mst_lvup_player_array"
                ? new MstLvupPlayer
                {
                    lv = lv, exp = exp, bp = 20 + lv / 2, cp = 3 + lv / 10, max_friend = 20 + lv / 2, max_deck = Math.Min(5 + lv / 10, 10),
                }
                : new MstLvup { lv = lv, exp = exp });
        }
    }

    static void FillRarity(Book book, Rarity rarity)
    {
        if (rarity.Edge > 0)
            book.Add(new MstElementReinforce
            {
                mst_element_reinforce_id = rarity.ReinforceId, advantage_atk = rarity.Edge, disadvantage_def = rarity.Edge,
            });
        for (int level = 1; level <= HelperLevels; level++)
        {
            float medals = rarity.Medals * (level + 1) / 2;
            book.Add(new MstSubpersonaGrow
            {
                mst_subpersona_grow_id = $"{rarity.HelperGrowId}_{level:00}", subpersona_grow_id = rarity.HelperGrowId, level = level,
                count_sub = MathF.Floor(medals), count_zero = MathF.Floor(medals / 2), sell_zero = MathF.Ceiling(medals / 2), sell_sub = 0,
            });
        }
    }

    public const string TraitGrowId = "habit";

    /// <summary>Every level names all three kinds of relic, also with none: a kind that is missing would read as not payable.</summary>
    void FillTraitLevels(Book book)
    {
        book.Add(new MstTokuseiGrow
        {
            mst_tokusei_grow_id = TraitGrowId + "_01", tokusei_grow_id = TraitGrowId, level = 1,
            sel_item_set_id = Relics(book, "back_01", [1, 0, 0]),
        });
        foreach (var row in Of("trait"))
        {
            int level = (int)row.Number("level");
            float[] relics = row.Numbers("relics", "relics of the first, the second, the third kind");
            book.Add(new MstTokuseiGrow
            {
                mst_tokusei_grow_id = $"{TraitGrowId}_{level:00}", tokusei_grow_id = TraitGrowId, level = level,
                is_release = row.Is("opens") ? 1 : 0,
                com_item_set_id = Relics(book, $"cost_{level:00}", relics),
                sel_item_set_id = Relics(book, $"back_{level:00}", [.. relics.Select(count => MathF.Ceiling(count / 2))]),
            });
        }
    }

    static string Relics(Book book, string set, float[] counts)
    {
        for (int i = 0; i < 3; i++)
            book.Add(new MstItemSet
            {
                mst_item_set_id = $"{set}_{i + 1}", item_set_id = set, mst_item_id = $"tokusei_reric0{i + 1}", item_count = (int)counts[i],
            });
        return set;
    }

    /// <summary>What a level adds to somebody with these values.</summary>
    public MstGrowCharacters Growth(string id, float[] stats)
    {
        var growth = new MstGrowCharacters { mst_grow_id = id };
        var steps = Of("growth").Select(row => (From: row.Number("from"), Gains: Gains(row, stats))).ToList();
        if (steps.Count != 4)
            throw new ContentException("the tables hold four rows <growth>, no more and no less", File);
        (growth.hp, growth.atk, growth.def, growth.spd) = steps[0].Gains;
        (growth.grow2_lv, (growth.grow2_hp, growth.grow2_atk, growth.grow2_def, growth.grow2_spd)) = steps[1];
        (growth.grow3_lv, (growth.grow3_hp, growth.grow3_atk, growth.grow3_def, growth.grow3_spd)) = steps[2];
        (growth.grow4_lv, (growth.grow4_hp, growth.grow4_atk, growth.grow4_def, growth.grow4_spd)) = steps[3];
        return growth;
    }

    static (float Hp, float Atk, float Def, float Spd) Gains(Row row, float[] stats)
    {
        float[] gains = [.. row.Numbers("gains", Characters.Stats).Zip(stats, (percent, value) => MathF.Round(percent * value) / 100)];
        return (gains[0], gains[1], gains[2], gains[3]);
    }
}
