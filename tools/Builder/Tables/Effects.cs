using System.Globalization;

namespace GlassTide.Builder.Tables;

/// <summary>"朝凪一閃 あさなぎいっせん: hit enemy strong" as its parts.</summary>
readonly record struct Named(string Name, string Reading, string[] Effects)
{
    public static Named Read(Row row, string attribute)
    {
        string[] halves = row[attribute].Split(':', 2);
        string[] words = halves[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length is not (1 or 2))
            throw row.Fault($"{attribute} needs a name, its reading, and a colon before what it does, not \"{halves[0]}\"");
        string[] effects = halves.Length < 2 ? [] : halves[1].Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        return new Named(words[0], words.Length > 1 ? words[1] : "", effects);
    }
}

/// <summary>Turns the few words of a magic into its row.</summary>
static class Effects
{
    static readonly Dictionary<string, string> Targets = new()
    {
        ["enemy"] = "enemy", ["enemies"] = "enemy_all", ["friend"] = "friend", ["friends"] = "friend_all", ["myself"] = "myself",
    };

    static readonly List<string> States = [.. Enum.GetValues<CharaInfo.Status>()
        .Where(status => status is not (CharaInfo.Status.None or CharaInfo.Status.Count)).Select(CharaInfo.GetStatusTypeStr)];

    public static MstMagic Magic(Row row, string attribute, string id, Curves curves, bool normal = false)
    {
        var named = Named.Read(row, attribute);
        var magic = new MstMagic { mst_magic_id = id, name = named.Name, reading = named.Reading, dmgMin = .95f, dmgMax = 1.05f };
        string[] effects = named.Effects.Length > 0 || !normal ? named.Effects : ["hit enemy"];
        if (effects.Length is 0 or > 2)
            throw row.Fault($"{attribute} needs one or two effects: hit enemy, spddown 20");

        string[] words = effects[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        string target = words[0] is "hit" or "heal" ? words.ElementAtOrDefault(1) ?? "" : words[0];
        if (!Targets.TryGetValue(target, out string? scope))
            throw row.Fault($"{attribute}: \"{effects[0]}\" reaches nobody; write {string.Join(", ", Targets.Keys)}");
        magic.scope = scope;

        string hit = "aid";
        if (words[0] == "hit")
        {
            magic.type = "attack";
            hit = (normal ? "normal " : "") + string.Join(' ', words[1..]);
        }
        else if (words[0] == "heal")
        {
            magic.type = "recover";
            magic.percent = Number(row, words.ElementAtOrDefault(2));
            row.End(words, 3);
            // The game's own words don't tell how much.
            magic.text = $"{PersonalityInfo.GetMagicScopeToJapanese(scope)}:HP{magic.percent}%%回復";
        }
        else
        {
            magic.type = "state_only";
            State(row, words[1..], out magic.state, out magic.percent, out magic.state_time);
        }
        var timing = row.Pick(attribute, curves.Hits, hit);
        (magic.pow, magic.rank, magic.damage_frame) = (timing.Power, timing.Rank, timing.Frames);
        (magic.combo_damage_frame, magic.damage_frame_total) = (timing.Next, timing.Total);
        if (effects.Length == 2)
            Second(row, magic, effects[1].Split(' ', StringSplitOptions.RemoveEmptyEntries));
        if (!normal && attribute != "together")
            SayOtherwise(row, magic);
        // Used again, it would copy itself and do nothing: auto-play saves it for the special after it.
        magic.no_trance = magic.state == "trance" ? 1 : 0;
        // Shares of the highest HP have no power of their own.
        if (magic.type == "recover" || (magic.type == "state_only" && (magic.state == "regene" || magic.state2 == "regene")))
            magic.pow = 0;
        return magic;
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
    }

    /// <summary>What a row says of its special alone: whom the first state reaches, and words for effects where the game's own don't do.</summary>
    static void SayOtherwise(Row row, MstMagic magic)
    {
        if (magic.state != "")
            magic.state_scope = row.Get("only");
        magic.text = row.Get("first", magic.text);
        if (magic.state2 != "")
            magic.text2 = row.Get("second");
    }

    /// <summary>"defup 20 8s": its strength and its seconds may be left out.</summary>
    static void State(Row row, string[] words, out string state, out int percent, out float time)
    {
        state = row.Pick("state", States, words.FirstOrDefault(""));
        int read = 1;
        percent = words.Length > read && !words[read].EndsWith('s') ? Number(row, words[read++]) : 100;
        time = words.Length > read && words[read].EndsWith('s') ? Number(row, words[read++][..^1]) : 0;
        row.End(words, read);
    }

    static int Number(Row row, string? word) =>
        int.TryParse(word, CultureInfo.InvariantCulture, out int number) ? number
        : throw row.Fault($"an effect needs a whole number, not \"{word}\": heal friends 25");
}
