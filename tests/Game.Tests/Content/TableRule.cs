namespace GlassTide.Tests;

/// <summary>The master tables as the game reads them, and where their rows were written.</summary>
static class BuiltTables
{
    static readonly Lazy<List<(string File, int Line, string Text)>> Sources = new(() =>
        [.. Directory.EnumerateFiles(Path.Combine(Folders.Program, "..", "..", "content", "tables")).Order(StringComparer.Ordinal)
            .SelectMany(file => File.ReadLines(file).Select((text, i) => ("tables/" + Path.GetFileName(file), i + 1, text)))]);

    /// <summary>Sets the game's data up from the built files, as a start does.</summary>
    public static void Load()
    {
        foreach (string table in EndPoints.MasterList)
            EndPoints.api_get_master.master[table] = new ApiMasterData { data = File.ReadAllText(Path.Combine(Folders.Program, "parameter", table + ".json")) };
        var setUp = new SceneObject("ParamWatcher").Add<ParamWatcher>()._SetUpCor(false);
        while (setUp.MoveNext()) { }
    }

    /// <summary>All rows with the name of their table.</summary>
    public static IEnumerable<(string Table, object Row)> All() =>
        from table in EndPoints.MasterList
        from row in ((System.Collections.IEnumerable)typeof(ParamWatcher).GetField(table)!.GetValue(null)!).Cast<object>()
        select (table, row);

    /// <summary>A fault in a row, placed where the longest beginning of its id was written: ps_nagi01_n comes from ps_nagi01.</summary>
    public static Finding At(string table, string id, string what)
    {
        for (string owner = id; owner != ""; owner = owner[..Math.Max(owner.LastIndexOf('_'), 0)])
            if (Sources.Value.Find(line => line.Text.Contains($"id=\"{owner}\"")) is { File: not null } place)
                return new Finding(place.File, place.Line, $"{table} {id}: {what}");
        return new Finding("tables", 0, $"{table} {id}: {what}");
    }
}

/// <summary>Follows every id of the master tables: to other tables, to pictures, figures and voices, to the game's own words.</summary>
public sealed class TableRule : IContentRule
{
    /// <summary>What the text in a column has to be, for every table that has such a column.</summary>
    readonly Dictionary<string, (Func<string, bool> IsKnown, string Remedy)> columns = [];

    readonly Func<string, bool> anybody = id => ParamWatcher.mst_chara_array.ContainsKey(id) || ParamWatcher.mst_enemy_array.ContainsKey(id) || ParamWatcher.mst_subchara_array.ContainsKey(id);

    void Define(string names, Func<string, bool> isKnown, string remedy)
    {
        foreach (string name in names.Split(' '))
            columns.Add(name, (isKnown, remedy));
    }

    void Define<T>(string names, QuorinMaster.Master<T, string> table) where T : class, new() => Define(names, table.ContainsKey, $"no {typeof(T).Name} is called so");

    static Func<string, bool> Built(string kind, string pattern = "{0}") => name => ContentNames.Fault(kind, string.Format(pattern, name)) == null;

    static Func<string, bool> Sound(string folder) => name => File.Exists(Path.Combine(Folders.Program, "sounds", folder, name + SoundBank.Ending));

    static bool IsScope(string text) => ScopeType.MakeList(text).TrueForAll(scope => scope.m_type != ScopeType.Type.CharaId);

    void DefineAll()
    {
        Define("mst_chara_id", anybody, "nobody is called so");
        Define("mst_persona_id tour_persona_id change_persona_id", ParamWatcher.mst_persona_array);
        Define("mst_enemy_persona_id", ParamWatcher.mst_enemy_persona_array);
        Define("mst_costume_id", ParamWatcher.mst_costume_array);
        Define("mst_grow_id", ParamWatcher.mst_grow_characters_array);
        Define("normal_id special_id synchro_special_id partner_special_id", ParamWatcher.mst_magic_array);
        Define("mst_skill_id", ParamWatcher.mst_skill_array);
        Define("mst_tokusei_id", ParamWatcher.mst_tokusei_array);
        Define("mst_passive_id", ParamWatcher.mst_passive_array);
        Define("mst_metamor_id", ParamWatcher.mst_metamor_array);
        Define("mst_element_reinforce_id", ParamWatcher.mst_element_reinforce_array);
        Define("mst_item_id", ParamWatcher.mst_item_array);
        Define("com_item_set_id sel_item_set_id", id => ParamWatcher.mst_item_set_array.Any(row => row.item_set_id == id), "no set of items is called so");
        Define("subpersona_grow_id", id => ParamWatcher.mst_subpersona_grow_array.ContainsKey(id + "_20"), "it has no level 20");
        Define("tokusei_grow_id", id => ParamWatcher.mst_tokusei_grow_array.Any(row => row.tokusei_grow_id == id), "it has no levels");

        Define("state state2", word => CharaInfo.GetStatusType(word) != CharaInfo.Status.None, "the game knows no such state");
        Define("skill_type1 skill_type2 tokusei_type1 tokusei_type2", word => ParamType.GetParamType(word) != ParamType.Type.Unknown, "the game knows no such effect");
        Define("skill_scope1 skill_scope2 tokusei_scope1 tokusei_scope2 tokusei_rateup1 tokusei_rateup2", IsScope, "the game knows no such target");
        Define("element", word => PersonalityInfo.GetElementStr(PersonalityInfo.GetElement(word)) == word, "the game knows no such element");

        Define("assetname", Built("sprite"), "no sprite is called so");
        Define("bg1 bg2 bg3 bg4", Built("bundle"), "no background is called so");
        Define("voice_file", Sound("card_voice"), "nobody speaks it: content/sounds/voices.xml");
        Define("battle_voicedata", Sound("voice"), "nobody sings it: content/sounds/voices.xml");
    }

    public IEnumerable<Finding> Check()
    {
        BuiltTables.Load();
        DefineAll();
        var seen = new HashSet<string>();
        foreach (var (table, row) in BuiltTables.All())
        {
            string key = Key(row);
            if (!seen.Add($"{table} {key}"))
                yield return BuiltTables.At(table, key, "there are two of them; only the second is ever found");
            foreach (var field in row.GetType().GetFields().Where(field => field.FieldType == typeof(string)))
                if (field.GetValue(row) is string { Length: > 0 } text && columns.GetValueOrDefault(field.Name) is { IsKnown: { } known, Remedy: var remedy } && !known(text))
                    yield return BuiltTables.At(table, key, $"{field.Name} is \"{text}\", but {remedy}");
        }
        foreach (var finding in CheckPictures().Concat(CheckLevels()).Concat(CheckOrder()))
            yield return finding;
    }

    static string Key(object row) => row is MstLvup level ? $"level {level.lv}"
        : (string)row.GetType().GetFields().OrderBy(field => field.DeclaringType != row.GetType()).First(field => field.FieldType == typeof(string)).GetValue(row)!;

    static IEnumerable<Finding> CheckPictures()
    {
        foreach (string card in ParamWatcher.mst_persona_array.index.Keys.Concat(ParamWatcher.mst_subpersona_array.index.Keys))
            foreach (string size in (string[])["l", "m", "s"])
                if (ContentNames.Fault("bundle", $"{card}_{size}") != null)
                    yield return BuiltTables.At("card", card, $"its picture {card}_{size} is missing: content/cast/cards.xml");
        foreach (string id in ParamWatcher.mst_chara_array.index.Keys.Concat(ParamWatcher.mst_enemy_array.index.Keys).Concat(ParamWatcher.mst_subchara_array.index.Keys))
            if (ContentNames.Fault("bundle", "CharaFace_" + id) != null)
                yield return BuiltTables.At("character", id, $"the face CharaFace_{id} is missing");
    }

    static IEnumerable<Finding> CheckLevels()
    {
        foreach (string table in EndPoints.MasterList.Where(name => typeof(ParamWatcher).GetField(name)!.GetValue(null) is IEnumerable<MstLvup>))
        {
            var rows = ((IEnumerable<MstLvup>)typeof(ParamWatcher).GetField(table)!.GetValue(null)!).ToList();
            for (int i = 0; i < rows.Count; i++)
                if (rows[i].lv != i + 1 || i > 0 && rows[i].exp <= rows[i - 1].exp)
                    yield return BuiltTables.At(table, $"level {rows[i].lv}", "levels rise by one and each needs more experience than the last: tables/curves.xml");
        }
    }

    static IEnumerable<Finding> CheckOrder()
    {
        if (ParamWatcher.mst_persona_array.Last() is { is_pointpersona: 0 } last)
            yield return BuiltTables.At("mst_persona_array", last.mst_persona_id, "a draw never takes the last row: let a point card stand there");
    }
}
