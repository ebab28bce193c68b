namespace GlassTide;

/// <summary>The game's fixed data: tables that are read once and then only looked up.</summary>
public static class QuorinMaster
{
    /// <summary>One table: rows in file order, found by one of their fields.</summary>
    public class Master<TRow, TKey> : IEnumerable<TRow> where TRow : class, new() where TKey : notnull
    {
        internal readonly string indexName;
        public readonly Dictionary<TKey, TRow> index = [];
        public TRow[] masterJson = [];

        /// <summary>An empty table.</summary>
        public Master(string name, string key)
        {
            Name = name;
            indexName = key;
        }

        public Master(ref string? text, string key, bool clear) : this("", key)
        {
            updateMaster(ref text);
            if (clear)
                text = null; // megabytes that nobody reads again
        }

        /// <summary>The table's name in <see cref="EndPoints.MasterList"/>.</summary>
        public string Name { get; init; }

        public int Count => masterJson.Length;

        public TRow? this[TKey? key] => GetMaster(key);

        /// <summary>Takes the rows of a table file. One that cannot be read leaves the table as it was.</summary>
        public void updateMaster(ref string? text)
        {
            if (Json.Parse(text ?? "") is not { Kind: JsonKind.Object } json)
                return;
            if (json.GetArray(nameof(masterJson)) is { } rows)
                masterJson = [.. rows.Items.Select(JsonRecord.Read<TRow>)];
            var key = typeof(TRow).GetField(indexName)!;
            foreach (var row in masterJson)
                if (key.GetValue(row) is TKey value)
                    index[value] = row;
        }

        public TRow? GetMaster(TKey? key) => key is null ? null : index.GetValueOrDefault(key);

        /// <summary>The row as a fresh JSON object that the caller may change.</summary>
        public Json? GetJsonObject(TKey? key) => GetMaster(key) is { } row ? JsonRecord.ToJson(row) : null;

        public bool TryGetObject(TKey? key, out Json? json) => (json = GetJsonObject(key)) != null;

        public bool ContainsKey(TKey? key) => GetMaster(key) != null;

        public TRow? GetMasterByIndex(int position) => position >= 0 && position < masterJson.Length ? masterJson[position] : null;

        public IEnumerator<TRow> GetEnumerator() => ((IEnumerable<TRow>)masterJson).GetEnumerator();

        System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => GetEnumerator();
    }

    /// <summary>A level curve: row n is level n, with the experience that reaches it.</summary>
    public class MasterLv<TRow> : Master<TRow, int> where TRow : MstLvup, new()
    {
        public MasterLv(string name) : base(name, "lv") { }

        public MasterLv(ref string? text) : base(ref text, "lv", true) { }

        public TRow? GetLvData(int level) => GetMasterByIndex(level - 1);

        /// <summary>Levels past the end need what the last one needs.</summary>
        public int GetExpInLv(int level) => level < 1 || Count == 0 ? 0 : masterJson[Math.Min(level, Count) - 1].exp;

        /// <summary>Raises the level as far as the experience reaches, never lowers it.</summary>
        public TRow? GetLvDataInExp(ref int level, int exp)
        {
            while (GetLvData(level + 1) is { } next && exp >= next.exp)
                level++;
            return GetLvData(level);
        }

        public int GetLvInExp(int exp, int defaultLevel)
        {
            int level = 1;
            return GetLvDataInExp(ref level, exp)?.lv ?? defaultLevel;
        }

        /// <summary>Raises the level as <see cref="GetLvDataInExp"/> does, and answers with its <see cref="Fill"/>.</summary>
        public float CulcFillAmount(ref int level, double exp, out double rest)
        {
            GetLvDataInExp(ref level, (int)exp);
            return Fill(level, exp, out rest);
        }

        /// <summary>How full the level gauge is, 0 to 1. At the highest level it is empty.</summary>
        public float Fill(int level, double exp) => Fill(level, exp, out _);

        /// <inheritdoc cref="Fill(int, double)"/>
        /// <param name="rest">What is missing to the next level; 0 at the highest.</param>
        public float Fill(int level, double exp, out double rest)
        {
            rest = 0;
            if (GetLvData(level) is not { } reached || GetLvData(level + 1) is not { } next)
                return 0;
            rest = next.exp - exp;
            int span = next.exp - reached.exp;
            return span <= 0 ? 0 : (float)Math.Min((exp - reached.exp) / span, 1);
        }
    }
}
