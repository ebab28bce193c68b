using GlassTide.Builder.Art;

namespace GlassTide.Builder.Tables;

/// <summary>One enemy of a wave, as the battle knows it.</summary>
sealed record Foe(MstEnemy Enemy, string CardId, int Level, int SpecialRate, bool IsBoss, string Type);

/// <summary>One night on the tide: where, what it costs and brings, and who comes.</summary>
sealed record Quest(Row Row, Row Chapter, Foe[][] Waves)
{
    public string Id => Row["id"];
    public int Exp => (int)Row.Numbers("exp")[0];
    public int Level => (int)Row.Numbers("level")[0];
}

static class Quests
{
    const string File = TableMaker.Folder + "quests.xml";

    public static List<Quest> Read(string top, Book book)
    {
        var enemies = book.All<MstEnemy>().ToDictionary(enemy => enemy.mst_enemy_id);
        var manners = Row.All(top, TableMaker.Folder + "characters.xml").Where(row => row.Kind == "enemy").ToDictionary(row => row["id"]);
        var rules = book.All<MstDeckRule>().ToDictionary(rule => rule.mst_deck_rule_id);
        var quests = new List<Quest>();
        foreach (var chapter in Row.All(top, File))
            foreach (var row in chapter.Rows)
            {
                if (row.Get("rule") != "")
                    row.Pick("rule", rules);
                quests.Add(new Quest(row, chapter, [.. row["waves"].Split('/').Select(wave => Wave(wave).ToArray())]));

                IEnumerable<Foe> Wave(string wave)
                {
                    foreach (string words in wave.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                    {
                        string[] parts = words.TrimStart('!').Split('*');
                        var enemy = row.Pick("enemy", enemies, "en_" + parts[0]);
                        if (parts.Length != 2 || !int.TryParse(parts[1], out int count) || count is < 1 or > 5)
                            throw row.Fault($"\"{words}\" should read like: shizuku*2, and no more than 5 fit");
                        string card = enemy.mst_enemy_persona_id[..^1] + chapter["tide"];
                        int level = (int)row.Numbers("level")[0], specials = (int)manners[enemy.mst_enemy_id].Numbers("special")[0];
                        for (int i = 0; i < count; i++)
                            yield return new Foe(enemy, card, level, specials, words[0] == '!', manners[enemy.mst_enemy_id]["type"]);
                    }
                }
            }
        return quests;
    }
}
