using System.Globalization;

namespace GlassTide.Builder.Tables;

/// <summary>Whom an effect reaches.</summary>
sealed record Whom(Row Row)
{
    public string Text { get; } = Row["text"];

    /// <summary>What the player reads in the skill of an enemy, whose friends are not the player's.</summary>
    public string FoeText { get; } = Row.Get("foe", Row["text"]);

    public string Scope { get; } = Row.Get("scope", Row["id"]);
}

/// <summary>A kind of effect, with the sentences that tell of it.</summary>
sealed record EffectKind(Row Row)
{
    readonly string[] uses = [.. Row.Get("for", "skill").Split(' ').Select(use => Row.Pick("for", ["skill", "trait"], use))];
    readonly string less = Row.Get("less");

    public string Text { get; } = Row["text"];
    public bool HasStrength => Text.Contains("%d");
    public bool IsFixed { get; } = Row.Is("fixed");
    public bool IsOnce { get; } = Row.Is("once");

    /// <summary>Percent for each level: numbers that end with .5 at most read well.</summary>
    public float Grow { get; } = Row.Number("grow", 10);

    /// <summary>The sentence for a weaker one, as somebody's skill or trait has it.</summary>
    public string LessFor(Row user) => less != "" ? less : throw Row.Fault($"\"less\" is missing: {user["id"]} lowers \"{Row["id"]}\"");

    public bool WorksIn(string use) => uses.Contains(use);
}

/// <summary>Turns the few words of skills and traits into rows, and into the sentence that the player reads.</summary>
sealed class Skills
{
    readonly Dictionary<string, Whom> who;
    readonly Dictionary<string, EffectKind> what;
    readonly HashSet<string> passives;

    public Skills(string top)
    {
        var rows = Row.All(top, TableMaker.Folder + "words.xml").ToLookup(row => row.Kind);
        who = rows["who"].ToDictionary(row => row["id"], row => new Whom(row));
        what = rows["what"].ToDictionary(row => row["id"], row => new EffectKind(row));
        var fighters = Row.All(top, Characters.File).Where(row => row.Kind != "helper").Select(row => row["id"]).ToHashSet();
        foreach (var (id, whom) in who)
            if (ScopeType.MakeList(whom.Scope).Exists(scope => scope.m_type == ScopeType.Type.CharaId && !fighters.Contains(scope.m_typeStr)))
                throw whom.Row.Fault($"\"{id}\" is nobody whom the game knows");
        foreach (var (id, kind) in what)
            if (ParamType.GetParamType(id) == ParamType.Type.Unknown)
                throw kind.Row.Fault($"\"{id}\" is no effect that the game knows");
        passives = SourceFile.Read(top, TableMaker.Folder + "rules.xml").Elements(nameof(MstPassive))
            .SelectMany(group => group.Elements()).Select(passive => passive.Attribute("id")?.Value ?? "").ToHashSet();
    }

    /// <summary>The rule that always works for somebody, if there is one.</summary>
    public string Passive(Row row) => row.Get("passive") == "" ? "" : row.Pick("passive", passives);

    /// <summary>An effect on somebody: either a fixed value or a share in percent.</summary>
    readonly record struct Effect(string Type, string Scope, float Value, float Percent, string Text, EffectKind Kind);

    Effect Read(Row row, string words, string use)
    {
        string[] parts = words.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length < 2)
            throw row.Fault($"\"{words}\" should read like: friends offense 10");
        var whom = row.Pick("whom", who, parts[0]);
        var kind = row.Pick("effect", what, parts[1]);
        if (!kind.WorksIn(use))
            throw row.Fault($"\"{parts[1]}\" does nothing in a {use}; there are {string.Join(", ", what.Keys.Where(id => what[id].WorksIn(use)))}");
        float amount = kind.HasStrength ? row.Number(use, parts.ElementAtOrDefault(2) ?? "") : 0;
        row.End(parts, kind.HasStrength ? 3 : 2);
        string text = string.Format(CultureInfo.InvariantCulture, amount < 0 ? kind.LessFor(row) : kind.Text, row.Kind == "enemy" ? whom.FoeText : whom.Text);
        return new Effect(parts[1], whom.Scope, kind.IsFixed ? amount : 0, kind.IsFixed ? 0 : amount, text, kind);
    }

    public string AddSkill(Book book, Row row, string id)
    {
        var named = Named.Read(row, "skill");
        if (named.Effects.Length != 1)
            throw row.Fault("a skill has one effect after a colon: friends offense 10");
        var effect = Read(row, named.Effects[0], "skill");
        book.Add(new MstSkill
        {
            mst_skill_id = id, name = named.Name, reading = named.Reading, text = effect.Text,
            skill_type1 = effect.Type, skill_scope1 = effect.Scope, skill_value1 = effect.Value, skill_percent1 = effect.Percent,
            grow_rate1 = effect.Kind.Grow, is_all_wave = effect.Kind.IsOnce ? 1 : 0,
        });
        return id;
    }

    /// <summary>A skill without effect: it only tells of a habit when a wave begins.</summary>
    public static string AddNotice(Book book, Row row, string id)
    {
        var named = Named.Read(row, "tells");
        if (named.Effects.Length != 1)
            throw row.Fault("tells needs a sentence after a colon, without a comma: 二度寝 にどね: 一度だけ起きあがる");
        book.Add(new MstSkill
        {
            mst_skill_id = id, name = named.Name, reading = named.Reading, text = named.Effects[0], skill_scope1 = "myself", is_all_wave = 1,
        });
        return id;
    }

    public string AddTrait(Book book, Row row, string id)
    {
        string[] effects = row["trait"].Split(';', StringSplitOptions.TrimEntries);
        if (effects.Length != 2)
            throw row.Fault("a trait has two effects with a semicolon between them");
        Effect first = Read(row, effects[0], "trait"), second = Read(row, effects[1], "trait");
        book.Add(new MstTokusei
        {
            mst_tokusei_id = id, tokusei_grow_id = Curves.TraitGrowId, grow_rate1 = first.Kind.Grow, grow_rate2 = second.Kind.Grow,
            tokusei_type1 = first.Type, tokusei_scope1 = first.Scope, tokusei_text1 = first.Text,
            tokusei_value1 = first.Value, tokusei_percent1 = first.Percent,
            tokusei_type2 = second.Type, tokusei_scope2 = second.Scope, tokusei_text2 = second.Text,
            tokusei_value2 = second.Value, tokusei_percent2 = second.Percent,
            asset1 = TraitIcons.NameOf(first.Type), asset2 = TraitIcons.NameOf(second.Type),
        });
        return id;
    }
}
