using System.Globalization;

namespace GlassTide.Builder.Tables;

/// <summary>Turns the few words of skills and traits into rows, and into the sentence that the player reads.</summary>
sealed class Skills
{
    /// <summary>Percent for each level: numbers that end with .5 at most read well.</summary>
    const float Grow = 10;

    readonly Dictionary<string, Row> who, what;

    public Skills(string top)
    {
        var rows = Row.All(top, TableMaker.Folder + "words.xml").ToLookup(row => row.Kind);
        who = rows["who"].ToDictionary(row => row["id"]);
        what = rows["what"].ToDictionary(row => row["id"]);
    }

    /// <summary>An effect on somebody: either a fixed value or a share in percent.</summary>
    readonly record struct Effect(string Type, string Scope, float Value, float Percent, string Text, bool IsOnce);

    Effect Read(Row row, string words, string use)
    {
        string[] parts = words.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length < 2)
            throw row.Fault($"\"{words}\" should read like: friends offense 10");
        Row whom = row.Pick("whom", who, parts[0]), kind = row.Pick("effect", what, parts[1]);
        if (!Works(kind))
            throw row.Fault($"\"{parts[1]}\" does nothing in a {use}; there are {string.Join(", ", what.Keys.Where(id => Works(what[id])))}");
        float amount = parts.Length > 2 ? row.Number(use, parts[2]) : 0;
        Effects.End(row, parts, 3);
        if (ParamType.GetParamType(parts[1]) == ParamType.Type.Unknown)
            throw kind.Fault($"\"{parts[1]}\" is no effect that the game knows");
        bool isFixed = kind.Get("fixed") != "";
        string text = string.Format(CultureInfo.InvariantCulture, amount < 0 ? kind["less"] : kind["text"], whom["text"]);
        return new Effect(parts[1], whom.Get("scope", parts[0]), isFixed ? amount : 0, isFixed ? 0 : amount, text, kind.Get("once") != "");

        bool Works(Row other) => other.Get("for", "skill").Contains(use);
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
            grow_rate1 = Grow, is_all_wave = effect.IsOnce ? 1 : 0,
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
            mst_tokusei_id = id, tokusei_grow_id = Curves.TraitGrowId, grow_rate1 = Grow, grow_rate2 = Grow,
            tokusei_type1 = first.Type, tokusei_scope1 = first.Scope, tokusei_text1 = first.Text,
            tokusei_value1 = first.Value, tokusei_percent1 = first.Percent,
            tokusei_type2 = second.Type, tokusei_scope2 = second.Scope, tokusei_text2 = second.Text,
            tokusei_value2 = second.Value, tokusei_percent2 = second.Percent,
            asset1 = TraitIcons.NameOf(first.Type), asset2 = TraitIcons.NameOf(second.Type),
        });
        return id;
    }
}
