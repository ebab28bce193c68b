/*
 * Checks the loaded master tables and reports broken references and rows as findings. Check loads
 * the tables, DefineAll fills columns with a test and a remedy for each column name, and CheckRows
 * uses reflection to put the texts of every row to the tests of their columns. The remaining
 * checks look at what one column cannot show, such as the order of levels, pictures and card
 * texts. Rules bind to the tables in the static ParamWatcher, so loading has to come before
 * defining. An instance serves for one Check, because columns takes a name only once.
 */
using System.Text.RegularExpressions;
using GlassTide.Builder.Tables;

namespace GlassTide.Tests;

/// <summary>Follows every id of the master tables: to other tables, to pictures and voices, to the game's own words.</summary>
public sealed class TableRule : IContentRule
{
    /// <summary>What the texts in a column have to be, for every table that has such a column: "state", or for one: "MstItem.type".</summary>
    readonly Dictionary<string, (Func<string, bool> IsKnown, string Remedy)> columns = [];

    /// <summary>
    /// Names parted by single spaces share one rule. Add throws on a name that is already there, so
    /// two rules never compete for one key, and a second DefineAll on the same instance fails.
    /// </summary>
    void Define(string names, Func<string, bool> isKnown, string remedy)
    {
        foreach (string name in names.Split(' '))
            columns.Add(name, (isKnown, remedy));
    }

    void Define<T>(string names, QuorinMaster.Master<T, string> table) where T : class, new() =>
        Define(names, table.ContainsKey, $"no {typeof(T).Name} is called so");

    static Func<string, bool> Built(string kind) => name => ContentNames.Fault(kind, name) == null;

    static Func<string, bool> Sound(string folder) => name =>
        File.Exists(Path.Combine(Folders.Program, "sounds", folder, name + SoundBank.Ending));

    /// <summary>
    /// One text may hold several scopes. Only those of type CharaId name somebody, and that id has
    /// to be a character or an enemy; the other types pass without a lookup.
    /// </summary>
    static bool IsScope(string text) => ScopeType.MakeList(text).TrueForAll(scope => scope.m_type != ScopeType.Type.CharaId
        || ParamWatcher.mst_chara_array.ContainsKey(scope.m_typeStr) || ParamWatcher.mst_enemy_array.ContainsKey(scope.m_typeStr));

    /// <summary>
    /// Works as IsScope does, but through Everybody, so an id from mst_subchara_array counts here
    /// too.
    /// </summary>
    static bool IsStateScope(string text) => CharaInfo.ReadStatusScope(text)!.All(scope => scope.m_type != CharaInfo.StatusScope.Type.CharaId
        || Everybody().Contains(scope.m_typeStr));

    void DefineAll()
    {
        Define("mst_chara_id allow_mst_chara_id require_mst_chara_id", Everybody().ToHashSet().Contains, "nobody is called so");
        Define("tour_persona_id", ParamWatcher.mst_persona_array);
        // What somebody turns into has a card that no player can draw.
        Define("mst_persona_id change_persona_id",
            id => ParamWatcher.mst_persona_array.ContainsKey(id) || ParamWatcher.mst_enemy_persona_array.ContainsKey(id), "no card is called so");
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
        // These columns hold an item_set_id, which is looked up among the values in the rows and
        // not among the table's keys.
        Define("com_item_set_id sel_item_set_id", ParamWatcher.mst_item_set_array.Select(row => row.item_set_id).ToHashSet().Contains,
            "no set of items is called so");
        // Growth rows are keyed by id and level together: for the id "sub1" the key "sub1_20" has
        // to exist. Lower levels are not looked at.
        Define("subpersona_grow_id", id => ParamWatcher.mst_subpersona_grow_array.ContainsKey(id + "_20"), "it has no level 20");
        Define("tokusei_grow_id", ParamWatcher.mst_tokusei_grow_array.Select(row => row.tokusei_grow_id).ToHashSet().Contains,
            "it has no levels");

        Define("state state2", word => CharaInfo.GetStatusType(word) != CharaInfo.Status.None, "the game knows no such state");
        Define("skill_type1 skill_type2 tokusei_type1 tokusei_type2", word => ParamType.GetParamType(word) != ParamType.Type.Unknown,
            "the game knows no such effect");
        Define("skill_scope1 skill_scope2 tokusei_scope1 tokusei_scope2 tokusei_rateup1 tokusei_rateup2", IsScope,
            "the game knows no such target");
        Define("scope scope2", IsScope, "the game knows no such target");
        Define("state_scope state_scope2", IsStateScope, "the game knows no such limit");
        // The table's name is part of the key because MstItem has a type column too, with other
        // words; CheckRows tries this longer key first.
        Define("MstPassive.type", word => CharCtrl2.PassiveWords.ContainsKey(word) || CharaInfo.GetStatusType(word) != CharaInfo.Status.None,
            "the game knows no such passive");
        Define("MstItem.type MstRewardTypetable.reward_type", word => ItemInfo.GetType(word) != ItemInfo.Type.Unknown, "the game knows no such kind of item");
        // Turning the word into an element and back must give the same word. One that GetElement
        // maps to some other element comes back spelled differently and is reported.
        Define("element", word => PersonalityInfo.GetElementStr(PersonalityInfo.GetElement(word)) == word,
            "the game knows no such element");

        // One figure stands for them all. Without its bundle these four columns get no rule, so
        // CheckRows passes over their texts instead of reporting each one.
        if (Built("bundle")("CH_nagi01")) // figures take their time: a checkout may still be without
            Define("model_id sdmodel_id anime_talk_ctrl anime_shape_ctrl", Built("bundle"), "there is no such figure or state machine");
        Define("assetname", Built("sprite"), "no sprite is called so: tools/Builder/Art/Kit/Items.cs");
        Define("bg1 bg2 bg3 bg4", Built("bundle"), "no background is called so");
        Define("voice_file", Sound("card_voice"), "nobody speaks it: content/sounds/voices.xml");
        Define("battle_voicedata", name => File.Exists(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(name))),
            "nobody sings it: content/sounds/voices.xml");
    }

    static IEnumerable<string> Everybody() => ParamWatcher.mst_chara_array.index.Keys
        .Concat(ParamWatcher.mst_enemy_array.index.Keys).Concat(ParamWatcher.mst_subchara_array.index.Keys);

    static IEnumerable<string> Cards() => ParamWatcher.mst_persona_array.index.Keys.Concat(ParamWatcher.mst_subpersona_array.index.Keys);

    public IEnumerable<Finding> Check()
    {
        BuiltTables.Load();
        DefineAll();
        // This is only a query until the list below is built; CheckRows reads columns then, so
        // DefineAll must have run. The list itself is filled at once, in the order written.
        var rows = EndPoints.MasterList.SelectMany(CheckRows);
        return [.. rows, .. CheckLevels(), .. CheckPictures(), .. Cards().SelectMany(CheckTexts), .. CheckQuests(), .. CheckSigns(), .. CheckLast()];
    }

    IEnumerable<Finding> CheckRows(string table)
    {
        var seen = new HashSet<string>();
        foreach (object row in BuiltTables.Rows(table))
        {
            string key = Key(row);
            if (!seen.Add(key))
                yield return BuiltTables.At(table, key, "there are two of them; only the second is ever found");
            // The key with the type's name wins: for the field type of a MstItem row,
            // "MstItem.type" is tried before "type". Fields with neither key are skipped.
            foreach (var field in row.GetType().GetFields())
                if (columns.TryGetValue($"{row.GetType().Name}.{field.Name}", out var column) || columns.TryGetValue(field.Name, out column))
                    foreach (string text in Texts(field.GetValue(row)).Where(text => !column.IsKnown(text)))
                        yield return BuiltTables.At(table, key, $"{field.Name} is \"{text}\", but {column.Remedy}");
        }
    }

    /// <summary>
    /// An empty text refers to nothing and is not checked, and neither are null and numbers. A
    /// string array is handed on whole, so an empty entry inside one does reach the test.
    /// </summary>
    static string[] Texts(object? value) => value is string text ? text == "" ? [] : [text] : value as string[] ?? [];

    /// <summary>The first text that the row's own type declares.</summary>
    static string Key(object row) => row is MstLvup level ? $"level {level.lv}" : (string)row.GetType().GetFields()
        .Where(field => field.FieldType == typeof(string)).OrderBy(field => field.DeclaringType != row.GetType()).First().GetValue(row)!;

    static IEnumerable<Finding> CheckLevels()
    {
        foreach (string table in EndPoints.MasterList)
        {
            // The start value of -1 lets the first level need 0, since each exp must be greater
            // than the one before.
            var last = new MstLvup { exp = -1 };
            foreach (var next in BuiltTables.Rows(table).OfType<MstLvup>())
            {
                if (next.lv != last.lv + 1 || next.exp <= last.exp)
                    yield return BuiltTables.At(table, $"level {next.lv}", "levels rise by one and need more each time: tables/curves.xml");
                // The row just read becomes the measure even after a finding, so one gap is told
                // once: levels 1, 2, 4, 5 report only level 4.
                last = next;
            }
        }
    }

    static IEnumerable<Finding> CheckPictures()
    {
        foreach (string card in Cards())
            foreach (string size in (string[])["l", "m", "s"])
                if (!Built("bundle")($"{card}_{size}"))
                    yield return BuiltTables.At("card", card, $"its picture {card}_{size} is missing: content/cast/cards.xml");
        foreach (string id in Everybody())
            if (!Built("bundle")("CharaFace_" + id))
                yield return BuiltTables.At("character", id, $"the face CharaFace_{id} is missing");
    }

    /// <summary>What a card says of itself: filled in, with real numbers, and no longer than its line.</summary>
    static IEnumerable<Finding> CheckTexts(string id)
    {
        const int longest = 34;
        var card = PersonalityInfo.Find(id)!;
        List<string> texts =
        [
            .. from magic in new[] { card.m_normalMagic, card.m_specialMagic }
               where magic.m_id != ""
               select PersonalityInfo.GetMagicTextWithCalcPower(MagicInfo.Find(magic.m_id)!, magic, card.m_lvMax),
        ];
        if (card.m_skillId != "")
            texts.Add(PersonalityInfo.GetCardSkilFomatedText(card.m_skillId, PersonalityInfo.SkillLvMax));
        if (ParamWatcher.mst_passive_array.GetJsonObject(card.m_passiveId) is { } passive)
            texts.Add(PersonalityInfo.GetCardPassiveFormattedText(passive));
        if (ParamWatcher.mst_tokusei_array.GetJsonObject(card.m_tokuseiId) is { } trait)
        {
            texts.Add(PersonalityInfo.GetCardTokuseiFomatedText(trait, 1, 5, 1));
            texts.Add(PersonalityInfo.GetCardTokuseiFomatedText(trait, 2, 10, 6));
        }
        // Each line between "&br;" marks is judged alone: 34 characters pass, 35 do not, and two
        // marks in a row leave an empty line that is reported. The pattern finds a percent sign
        // followed by another or by a small letter, and a lone zero before %, ア or ダ: "+0%" is
        // caught, while "10%" and "1.0%" pass because a digit or a point stands before the zero.
        foreach (string line in texts.SelectMany(text => text.Split("&br;")))
            if (line.Length is 0 or > longest || Regex.IsMatch(line, "%[%a-z]|[^0-9.]0[%アダ]"))
                yield return BuiltTables.At("card", id, $"it says \"{line}\" of itself: empty, unfilled or too long");
    }

    static IEnumerable<Finding> CheckQuests() =>
        from quest in Quests.Read(BuiltTables.Top, TableMaker.Make(BuiltTables.Top))
        where !Built("bundle")("bg_" + quest.Row["place"])
        select BuiltTables.At("quest", quest.Id, $"there is no place bg_{quest.Row["place"]}");

    /// <summary>The home screen shows a picture of each, and a touch leads somewhere.</summary>
    static IEnumerable<Finding> CheckSigns() =>
        from sign in ParamWatcher.mst_information_array
        where sign.type == "banner"
        from fault in new[] { ContentNames.Fault("sprite", sign.data + "_strip"), LinkFault(sign.cmd) }
        where fault != null
        select BuiltTables.At("sign", sign.mst_information_id, fault);

    /// <summary>
    /// Null means no fault. Only menu links are looked into: "_menugacha" hands "gacha" to
    /// MyPageV2.FaultOf. Links with _http or _scene are accepted by their beginning alone, without
    /// a look at their target.
    /// </summary>
    static string? LinkFault(string link) => link.StartsWith("_menu", StringComparison.Ordinal) ? MyPageV2.FaultOf(link["_menu".Length..])
        : link.StartsWith("_http", StringComparison.Ordinal) || link.StartsWith("_scene", StringComparison.Ordinal) ? null
        : $"\"{link}\" is no link like _menugacha";

    static IEnumerable<Finding> CheckLast()
    {
        if (ParamWatcher.mst_persona_array.Last() is { is_pointpersona: 0, is_limitbreak: 0 } last)
            yield return BuiltTables.At("card", last.mst_persona_id, "a draw never takes the last row: let a point card or a limit-break card stand there");
    }
}
