using GlassTide.Builder.Art;

namespace GlassTide.Builder.Tables;

/// <summary>What marks an enemy of a wave: nothing, "!" or "!!".</summary>
enum Standing { Common, Boss, LastBoss }

/// <summary>One enemy of a wave, as the battle knows it.</summary>
sealed record Foe(MstEnemy Enemy, string CardId, int Level, Standing Standing, Habits Habits)
{
    public bool IsBoss => Standing != Standing.Common;
}

/// <summary>How the enemies of a kind behave.</summary>
/// <param name="Type">What the game counts them among.</param>
/// <param name="Specials">How often they use their special, in percent.</param>
/// <param name="FleesBelow">The share of its HP below which one leaves with its next action; 0 for those who stay.</param>
/// <param name="Shelters">The kinds that cannot be hit while one of these stands beside them.</param>
/// <param name="LastBlow">What strikes once more as it falls: "atk" or "sp".</param>
sealed record Habits(string Type, int Specials, int FleesBelow, string[] Shelters, string LastBlow)
{
    static readonly string[] Types = [.. Enum.GetValues<CharaInfo.Type>().Where(type => type != CharaInfo.Type.Count).Select(CharaInfo.GetTypeStr)];

    public static Habits Read(Row row, IReadOnlyDictionary<string, Row> enemies) => new(
        row.Pick("type", Types), row.Percent("special"), row.Get("flees") == "" ? 0 : row.Percent("flees"),
        [.. row.Words("shelters").Select(kind => row.Pick("shelters", "en_", enemies, kind)["id"])], row.Pick("last", ["", "atk", "sp"], row.Get("last")));
}

/// <summary>One night on the tide: where, what it costs and brings, and who comes.</summary>
sealed record Quest(Row Row, Row Chapter, Foe[][] Waves)
{
    public string Id => Row["id"];
    public string Place => Row.Pick("place", PlaceMaker.ByName.Keys);
}

static class Quests
{
    const string File = TableMaker.Folder + "quests.xml";

    public static List<Quest> Read(string top, Book book)
    {
        var waves = new WaveReader(top, book);
        return
        [
            .. from chapter in Row.All(top, File, "chapter", "event")
               let tide = chapter.Pick("tide", Characters.TideNames)
               from row in chapter.Rows
               select new Quest(row, chapter, waves.Read(row, tide)),
        ];
    }
}

/// <summary>Reads the waves of a quest or stage: "shizuku*2 / !kasa*1". "!" marks a boss, "!!" the last one.</summary>
sealed class WaveReader(string top, Book book)
{
    readonly Dictionary<string, MstEnemy> enemies = book.All<MstEnemy>().ToDictionary(enemy => enemy.mst_enemy_id);

    readonly Dictionary<string, Habits> habits = HabitsOf(Characters.Enemies(top).ToDictionary(row => row["id"]));

    static Dictionary<string, Habits> HabitsOf(Dictionary<string, Row> enemies) => enemies.ToDictionary(row => row.Key, row => Habits.Read(row.Value, enemies));

    public Foe[][] Read(Row row, string tide) => [.. row["waves"].Split('/').Select(wave => Wave(row, wave, tide).ToArray() is { Length: > 0 } foes ? foes
        : throw row.Fault("a wave needs enemies: shizuku*2 / shizuku*3"))];

    IEnumerable<Foe> Wave(Row row, string wave, string tide)
    {
        foreach (string words in wave.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string kind = words.TrimStart('!');
            string[] parts = kind.Split('*');
            var enemy = row.Pick("enemy", "en_", enemies, parts[0]);
            if (parts.Length != 2 || words.Length - kind.Length > (int)Standing.LastBoss || !int.TryParse(parts[1], out int count) || count is < 1 or > 5)
                throw row.Fault($"\"{words}\" should read like: shizuku*2, and no more than 5 fit");
            string card = Characters.CardOf(enemy.mst_enemy_id, tide);
            int level = (int)row.Number("level");
            for (int i = 0; i < count; i++)
                yield return new Foe(enemy, card, level, (Standing)(words.Length - kind.Length), habits[enemy.mst_enemy_id]);
        }
    }
}
