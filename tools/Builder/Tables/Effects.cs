using System.Globalization;
using GlassTide.Builder.Art;

namespace GlassTide.Builder.Tables;

/// <summary>"朝凪一閃 あさなぎいっせん: hit enemy strong" as its parts.</summary>
readonly record struct Named(string Name, string Reading, string[] Effects)
{
    public static Named Read(Row row, string attribute)
    {
        string[] halves = row[attribute].Split(':', 2);
        string[] words = halves[0].Split(' ', 2);
        string[] effects = halves.Length < 2 ? [] : halves[1].Split(',', StringSplitOptions.TrimEntries);
        return new Named(words[0], words.Length > 1 ? words[1].Trim() : "", effects);
    }
}

/// <summary>Turns the few words of a magic into its row.</summary>
static class Effects
{
    static readonly Dictionary<string, string> Targets = new()
    {
        ["enemy"] = "enemy", ["enemies"] = "enemy_all", ["friend"] = "friend", ["friends"] = "friend_all", ["myself"] = "myself",
    };

    public static MstMagic Magic(Row row, string attribute, string id, Curves curves, bool normal = false)
    {
        var named = Named.Read(row, attribute);
        var magic = new MstMagic { mst_magic_id = id, name = named.Name, reading = named.Reading, dmgMin = .95f, dmgMax = 1.05f };
        string[] effects = named.Effects.Length > 0 || !normal ? named.Effects : ["hit enemy"];
        if (effects.Length is 0 or > 2)
            throw row.Fault($"{attribute} needs one or two effects: hit enemy, spddown 20");

        string[] words = effects[0].Split(' ');
        string target = words[0] is "hit" or "heal" ? words.ElementAtOrDefault(1) ?? "" : words[0];
        if (!Targets.TryGetValue(target, out string? scope))
            throw row.Fault($"{attribute}: \"{effects[0]}\" reaches nobody; write {string.Join(", ", Targets.Keys)}");
        magic.scope = scope;

        string hit = "aid";
        if (words[0] == "hit")
        {
            magic.type = "attack";
            string strength = words.ElementAtOrDefault(2) ?? "";
            hit = $"{(normal ? "normal " : "")}{target} {strength}".Trim();
        }
        else if (words[0] == "heal")
        {
            magic.type = "recover";
            magic.percent = Number(row, words.ElementAtOrDefault(2));
            // The game's own words don't tell how much.
            magic.text = $"{PersonalityInfo.GetMagicScopeToJapanese(scope)}:HP{magic.percent}%%回復";
        }
        else
        {
            magic.type = "state_only";
            State(row, words[1..], out magic.state, out magic.percent, out magic.state_time);
        }
        Timing(magic, row.Pick(attribute, curves.Hits, hit));
        if (effects.Length == 2)
            Second(row, magic, effects[1].Split(' '));
        // Shares of the highest HP have no power of their own.
        if (magic.type == "recover" || (magic.type == "state_only" && (magic.state == "regene" || magic.state2 == "regene")))
            magic.pow = 0;
        return magic;
    }

    static void Timing(MstMagic magic, Row hit)
    {
        magic.pow = hit.Numbers("power")[0];
        magic.rank = hit["rank"];
        magic.damage_frame = [.. hit.Numbers("frames").Select(frame => (int)frame)];
        magic.combo_damage_frame = (int)hit.Numbers("next")[0];
        magic.damage_frame_total = (int)hit.Numbers("total")[0];
    }

    static void Second(Row row, MstMagic magic, string[] words)
    {
        bool elsewhere = Targets.TryGetValue(words[0], out string? scope);
        State(row, elsewhere ? words[1..] : words, out string state, out int percent, out float time);
        if (magic.type == "attack" && !elsewhere)
        {
            (magic.state, magic.percent, magic.state_time) = (state, percent, time); // it lands together with the hit
            return;
        }
        (magic.scope2, magic.state2, magic.percent2, magic.state_time2) = (scope ?? magic.scope, state, percent, time);
        magic.text2 = row.Get("second"); // the game takes the strength from the power of the hit, which healing lacks
    }

    static void State(Row row, string[] words, out string state, out int percent, out float time)
    {
        state = words[0];
        if (CharaInfo.GetStatusType(state) == CharaInfo.Status.None)
            throw row.Fault($"\"{state}\" is no state that the game knows");
        time = words[^1].EndsWith('s') && words.Length > 1 ? Number(row, words[^1][..^1]) : 0;
        percent = words.Length > 1 && !words[1].EndsWith('s') ? Number(row, words[1]) : 100;
    }

    static int Number(Row row, string? word) =>
        int.TryParse(word, CultureInfo.InvariantCulture, out int number) ? number
        : throw row.Fault($"a number is missing: \"{word}\" is none");
}
