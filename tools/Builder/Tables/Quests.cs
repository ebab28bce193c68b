using GlassTide.Builder.Art;

namespace GlassTide.Builder.Tables;

/// <summary>One enemy of a wave, as the battle knows it.</summary>
sealed record Foe(MstEnemy Enemy, string CardId, int Level, int SpecialRate, bool IsBoss, string Type);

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

/// <summary>Reads the waves of a quest or stage: "shizuku*2 / !kasa*1".</summary>
sealed class WaveReader(string top, Book book)
{
    readonly Dictionary<string, MstEnemy> enemies = book.All<MstEnemy>().ToDictionary(enemy => enemy.mst_enemy_id);

    readonly Dictionary<string, (string Type, int Specials)> manners =
        Characters.Enemies(top).ToDictionary(row => row["id"], row => (row["type"], (int)row.Number("special")));

    public Foe[][] Read(Row row, string tide) => [.. row["waves"].Split('/').Select(wave => Wave(row, wave, tide).ToArray() is { Length: > 0 } foes ? foes
        : throw row.Fault("a wave needs enemies: shizuku*2 / shizuku*3"))];

    IEnumerable<Foe> Wave(Row row, string wave, string tide)
    {
        foreach (string words in wave.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = words.TrimStart('!').Split('*');
            var enemy = row.Pick("enemy", enemies, "en_" + parts[0]);
            if (parts.Length != 2 || !int.TryParse(parts[1], out int count) || count is < 1 or > 5)
                throw row.Fault($"\"{words}\" should read like: shizuku*2, and no more than 5 fit");
            string card = enemy.mst_enemy_persona_id[..^1] + tide;
            int level = (int)row.Number("level");
            var (type, specials) = manners[enemy.mst_enemy_id];
            for (int i = 0; i < count; i++)
                yield return new Foe(enemy, card, level, specials, words[0] == '!', type);
        }
    }
}
