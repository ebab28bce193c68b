/*
 * Merges the player object and the character list of a reply into the live state. UpdatePlayer
 * completes a copy, while UpdateCharas completes the sent objects themselves and keeps them. Both
 * fill gaps from the old object first, then derive levels from experience, then write the
 * differences, and empty the old object last. SetDataCore calls UpdatePlayer before UpdateCharas,
 * which puts its member list into the new player.
 */
namespace GlassTide;

// The player and the characters of a reply. What a reply leaves out, or garbles, stays as it was.
public partial class ParamWatcher
{
    /// <summary>
    /// "level" is not listed, for UpdatePlayer derives it from "exp".
    /// </summary>
    static readonly string[] PlayerNumbers =
        ["exp", "bp", "cp", "ep", "max_bp", "max_cp", "max_ep", "user_id", "depot_count", "rank_point", "max_personas", "tutorialend"];

    static readonly string[] PlayerTexts = ["nickname", "salutation", "last_login", "bp_time"];

    static readonly (string Key, string Change)[] PlayerChanges = Changes("level", "exp", "bp", "cp", "max_bp", "max_cp");

    /// <summary>
    /// Levels and stats are left out: UpdateChara works them out from these numbers and the master
    /// row.
    /// </summary>
    static readonly string[] CharaNumbers =
        ["chara_exp", "persona_exp", "persona_spd_exp", "persona_skill_exp", "dp", "max_dp", "tokusei_lv"];

    static readonly string[] CharaTexts = ["mst_persona_id"];

    static readonly (string Key, string Change)[] CharaChanges = Changes(
        "level", "chara_exp", "persona_level", "persona_exp", "persona_spd_level", "persona_spd_exp", "persona_skill_level",
        "persona_skill_exp", "hp", "atk", "def", "spd", "dp", "max_dp");

    /// <summary>Takes over a player object. <paramref name="rd"/> are wins in rankings that came beside it.</summary>
    public static void UpdatePlayer(Json? d, Json? rd)
    {
        if (d is not { Kind: JsonKind.Object })
            return;
        // One copy is completed and becomes the live player; the other stays as sent and becomes
        // playerInfo.
        Json old = player ?? FirstPlayer(), now = d.Copy(), plain = d.Copy(); // first, for d may be the old one, which is emptied below
        // Asks the reply itself: after KeepMissing, a BP that was sent and one that was kept look
        // alike.
        bool hasBP = !double.IsNaN(JsonUtil.GetDouble(d["bp"], double.NaN));
        KeepMissing(now, old, PlayerNumbers, PlayerTexts);
        // May be a text or a number, so it fits neither list of KeepMissing.
        now["user_code"] = now["user_code"] is { Kind: JsonKind.Text or JsonKind.Number } code ? code : old["user_code"] ?? 0;
        // A sent list counts as a whole: an item that it lacks is gone.
        if ((now.GetArray("items") ?? old.GetArray("items")) is { } items)
            now["items"] = items;
        // These three come from the old state even if the reply's player has them, because
        // RewardCards, UpdateDeck and UpdateCharas look after them.
        now["reward"] = old.GetObject("reward")?.Copy() ?? new Json { ["card"] = Json.Array() };
        now["deck"] = old.GetObject("deck")?.Copy() ?? new Json();
        now["member"] = old.GetObject("member")?.Copy() ?? new Json();
        now["nickname"] = Json.Decode(now.GetText("nickname"));
        now["last_login"] = now.GetText("last_login");
        if (rd == null)
            now["ranking_winning"] = old.GetObject("ranking_winning")?.Copy() ?? new Json();
        else if (!now.Has("ranking_winning"))
            now["ranking_winning"] = rd;
        now["level"] = mst_lvup_player_array.GetLvInExp(JsonUtil.GetInt(now, "exp"), 1);
        // Needs the new level, and the old values before they are emptied below.
        WriteChanges(now, old, PlayerChanges);
        // UpdateStamina reads the player field, so the new object must be in place first.
        player = now;
        UpdateStamina(hasBP);
        old.Clear();
        Replace(ref playerInfo, plain);
    }

    /// <summary>Takes over the characters of a reply. Unknown ones are left aside.</summary>
    public static void UpdateCharas(Json? a)
    {
        if (a is not { Kind: JsonKind.Array })
            return;
        charas ??= new Json();
        // Characters that the reply does not name would otherwise go on showing the differences of
        // an earlier one.
        foreach (var state in charas.Items)
            foreach (var (_, change) in CharaChanges)
                state[change] = 0;
        // A state that is sent back as the same object is skipped, since UpdateChara would empty
        // what it has just stored.
        foreach (var sent in a.Items)
            if (charas[sent.GetText("mst_chara_id")] is { } old && !ReferenceEquals(old, sent))
                UpdateChara(sent, old);
        var member = player?.GetObject("member") ?? new Json();
        member.Clear();
        foreach (var sent in a.Items)
            if (sent.GetText("mst_chara_id") is not "" and var id)
                member[id] = sent.Copy();
        // Gives those who were not sent an entry too, so that each character of the master table
        // has one.
        foreach (var row in mst_chara_array)
            if (!member.Has(row.mst_chara_id))
                member[row.mst_chara_id] = new Json { ["commu_count"] = 0 };
        (player ??= FirstPlayer())["member"] = member;
    }

    /// <summary>
    /// Turns the sent object itself into the new state. The old one must be another object with the
    /// same id.
    /// </summary>
    static void UpdateChara(Json now, Json old)
    {
        KeepMissing(now, old, CharaNumbers, CharaTexts);
        string id = now.GetText("mst_chara_id");
        int level = GetCharaLvInExp(JsonUtil.GetInt(now, "chara_exp"), 1);
        now["level"] = level;
        now["persona_level"] = GetPersonaLvInExp(JsonUtil.GetInt(now, "persona_exp"), 1);
        now["persona_spd_level"] = GetPersonaSpeedLvInExp(JsonUtil.GetInt(now, "persona_spd_exp"), 1);
        now["persona_skill_level"] = GetPersonaSkillLvInExp(JsonUtil.GetInt(now, "persona_skill_exp"), 1);
        // The stats follow from the master row and the character's level alone. Without a row they
        // stay as sent.
        if (mst_chara_array[id] is { } row)
        {
            var info = CharaInfo.ApplyLevel(CharaInfo.ReadMaster(row), level, "");
            now["hp"] = info.m_hp;
            now["atk"] = info.m_offense;
            now["def"] = info.m_defense;
            now["spd"] = info.m_spd;
        }
        WriteChanges(now, old, CharaChanges);
        // A reply with "dp" alone is held against the kept "max_dp": 50 sent and 50 kept give
        // true.
        now["isDere"] = JsonUtil.GetInt(now, "dp") == JsonUtil.GetInt(now, "max_dp");
        charas![id] = now;
        old.Clear();
    }

    static void UpdateStamina(bool hasBP)
    {
        CnvStrToUTC(player!.GetText("bp_time"), out var time);
        // Compares with the time as sent, not the one cut to now. If 12:05 is sent at 12:00,
        // bp_time becomes 12:00; the same 12:05 in the next reply is not new, and counting goes on
        // from 12:00.
        bool isNewTime = time != player2.bp_time0;
        if (isNewTime)
        {
            player2.bp_time0 = time;
            player2.bp_time = time > Clock.UtcNow ? Clock.UtcNow : time; // the player's clock may be slow
        }
        player2.bp = JsonUtil.GetInt(player, "bp");
        // RecoverBP adds all points since bp_time to bp0. With bp0 2 and two points back, bp is 4;
        // taking 4 as bp0 would make it 6.
        if (hasBP || isNewTime)
            player2.bp0 = player2.bp; // otherwise it holds points that came back since, which would count twice
        player2.max_bp = JsonUtil.GetInt(player, "max_bp");
        player2.cp = player2.cp0 = JsonUtil.GetInt(player, "cp");
        player2.max_cp = JsonUtil.GetInt(player, "max_cp");
        UpdateEP();
    }

    static void KeepMissing(Json now, Json old, string[] numbers, string[] texts)
    {
        // A value of another kind is first tried as a number; the old one is only the fallback.
        foreach (string key in numbers)
            if (now[key] is not { Kind: JsonKind.Number })
                now[key] = JsonUtil.GetDouble(now[key], JsonUtil.GetDouble(old, key));
        // A text that neither side has is not written, so its key stays absent.
        foreach (string key in texts)
            if (now[key] is not { Kind: JsonKind.Text } && (now.Has(key) || old.Has(key)))
                now[key] = old.GetText(key);
    }

    static void WriteChanges(Json now, Json old, (string Key, string Change)[] keys)
    {
        // From 120 to 150 "exp", "dExp" is 30; a loss is negative.
        foreach (var (key, change) in keys)
            now[change] = JsonUtil.GetInt(now, key) - JsonUtil.GetInt(old, key);
    }

    /// <summary>
    /// Only the first letter changes, whatever the system's language: "max_bp" gives "dMax_bp". An
    /// empty key would throw.
    /// </summary>
    static (string, string)[] Changes(params string[] keys) =>
        [.. keys.Select(key => (key, $"d{char.ToUpperInvariant(key[0])}{key[1..]}"))];
}
