/*
 * Turns the state of a running battle into a JSON record and reads it back.
 * ContinueInformationSave stores what ProgressRecord builds; Init calls ContinueInformationLoad
 * for the battle-wide counters, and the stand-by steps fetch each unit's part through
 * ResumedEntry. Reading takes place only while the recorded wave is the current one. Writer and
 * reader share their keys as plain strings, so a key has to be changed on both sides.
 * RelayCrashDataFlip starts the records afresh for a relay's next stage.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide;

// The two records by which a battle that was cut short could be taken up again: the snapshot of its start, and its progress.
// CrashWatch stores them. The start-up does not offer to resume, so CrashWatch.jo1 is empty in every battle of this edition.
public partial class BattleCtrl2
{
    const int ProgressCipher = 1;

    /// <summary>The keys of the drop counters in the progress record.</summary>
    static readonly (string Key, DropCounter Counter)[] DropCounters =
    [
        ("Sion", drops => ref drops.m_numSion), ("N", drops => ref drops.m_numCardN), ("R", drops => ref drops.m_numCardR),
        ("SR", drops => ref drops.m_numCardSR), ("UR", drops => ref drops.m_numCardUR), ("LR", drops => ref drops.m_numCardLR),
        ("Present", drops => ref drops.m_numPresent), ("Rainbow", drops => ref drops.m_numCardRainbow),
        ("RN", drops => ref drops.m_numRelicN), ("RR", drops => ref drops.m_numRelicR), ("RSR", drops => ref drops.m_numRelicSR),
        ("ZeroM", drops => ref drops.m_numMedalZero), ("SubM", drops => ref drops.m_numMedalSub),
    ];

    /// <summary>
    /// Returning a reference lets one table serve both directions: ProgressRecord reads through it,
    /// ContinueInformationLoad assigns through it. A new drop counter needs just one more entry
    /// there.
    /// </summary>
    delegate ref int DropCounter(RewardInterim drops);

    /// <summary>The progress record of a resumed battle, while its wave is the current one.</summary>
    static Json? ResumedProgress => CrashWatch.jo1 is { } record && record.GetLong("stageIndex") == Info.stageIndex ? record : null;

    /// <param name="side">"player" or "enemy".</param>
    static Json? ResumedEntry(string side, CharCtrl2 unit) => ResumedProgress?.GetObject(side)?.GetObject(unit.posId);

    /// <param name="isEnemySave">With the state of every enemy.</param>
    IEnumerator ContinueInformationSave(bool isEnemySave)
    {
        // This method is no iterator, so the record is written and saved at the call itself; only
        // the registration of its hash is left to the returned coroutine. The stored text lacks
        // its first character, the opening brace of the object, and does not parse as it stands.
        PlayerPrefsEnc.SetString(CrashWatch.Progress, ProgressRecord(isEnemySave).ToText()[1..], out string hash, ProgressCipher);
        Settings.Save();
        return CrashWatch.Register(CrashWatch.Progress, new() { ["crash_h1"] = hash }, insists: false);
    }

    /// <summary>Replaces both records by the snapshot of a relay's next stage.</summary>
    static IEnumerator RelayCrashDataFlip(Json jsonObj, string questId)
    {
        if (!CrashWatch.IsUseOK())
            yield break;
        // The old records are deleted before the new snapshot is kept, as deleting afterwards
        // would take the new one too. The start time is renewed before Info.Snapshot is called.
        CrashWatch.DelPrefs();
        Info.startTime = Clock.UtcNow;
        var snapshot = Info.Snapshot(jsonObj);
        snapshot["questId"] = questId;
        snapshot["exItemID"] = Info.GetEventCondition();
        snapshot["chapterAssetName"] = Info.m_assetName;
        yield return CrashWatch.KeepSnapshot(snapshot, insists: false);
    }

    /// <summary>
    /// Without enemies the record has no "enemy" object, so ResumedEntry finds nothing for them and
    /// they start the wave fresh.
    /// </summary>
    Json ProgressRecord(bool withEnemies)
    {
        var record = new Json
        {
            ["stageIndex"] = Info.stageIndex,
            ["killCount"] = m_killCount,
            ["overkillCount"] = m_overkillCount,
            ["sp"] = GetSpGaugeCountF(true),
            ["skill"] = Texts(m_skillCharas),
            ["killenemies"] = Texts(m_killEnemies),
            ["advkillenemies"] = Texts(m_advKillEnemies),
            ["timelimit"] = m_battleMain.m_timelimit,
            ["raid_hp_now"] = m_raidHP,
            ["hiscore_now"] = m_hiscore,
        };
        // The two deck entries are left out when nothing is kept; the reader takes a missing array
        // for an empty one.
        if (m_charaHPs.Count > 0)
            record["mdeck_chara_hp"] = Json.Array(m_charaHPs.Select(kept =>
                new Json { ["key"] = kept.Key, ["hp"] = kept.Value.m_hp, ["hpmax"] = kept.Value.m_hpmax }));
        if (m_posATs.Count > 0)
            record["mdeck_pos_at"] = Json.Array(m_posATs.Select(kept => new Json { ["position"] = kept.Key, ["at"] = kept.Value }));
        // The object enters the record empty and is filled through drops afterwards.
        var drops = record["rewardInterim"] = new Json();
        foreach (var (key, counter) in DropCounters)
            drops[key] = counter(m_rewardInterim);
        record["player"] = ByPosition(m_player, WritePlayer);
        if (withEnemies)
            record["enemy"] = ByPosition(m_enemy, (unit, entry) => unit.SetCRData(entry));
        // Only the items with the id "jewel" are recorded; without a player or items the array is
        // empty.
        record["item_jewels"] = Json.Array((ParamWatcher.player?.GetArray("items")?.Items ?? []).Where(item => item.GetText("mst_item_id") == "jewel"));
        return record;

        static Json Texts(List<string> texts) => Json.Array(texts.Select(text => (Json)text));
    }

    /// <summary>
    /// The position id is the key by which ResumedEntry finds a unit again, so it must be unique
    /// within a side; a second unit with the same id would replace the first.
    /// </summary>
    static Json ByPosition(CharCtrl2[] side, Action<CharCtrl2, Json> write)
    {
        var entries = new Json();
        foreach (var unit in side)
        {
            var entry = new Json();
            write(unit, entry);
            entries[unit.posId] = entry;
        }
        return entries;
    }

    static void WritePlayer(CharCtrl2 unit, Json entry)
    {
        entry["cntSpecial"] = unit.m_cntSpecial;
        entry["damageTotal"] = unit.m_damageTotal;
        entry["cntTouch"] = unit.m_cntTouch;
        entry["cntSoloTouch"] = unit.m_cntSoloTouch;
        entry["cntLinkTouch"] = unit.m_cntLinkTouch;
        // RestorePlayer reads this back, so a restored unit begins with dp 0.
        entry["dp"] = 0;
    }

    /// <summary>
    /// Called after unit.Init in ReadyPlayers, so that the recorded values have the last word.
    /// </summary>
    static void RestorePlayer(CharCtrl2 unit, Json entry)
    {
        unit.m_cntSpecial = JsonUtil.GetInt(entry, "cntSpecial");
        unit.m_damageTotal = entry.GetLong("damageTotal");
        unit.m_cntTouch = JsonUtil.GetInt(entry, "cntTouch");
        unit.m_cntSoloTouch = JsonUtil.GetInt(entry, "cntSoloTouch");
        unit.m_cntLinkTouch = JsonUtil.GetInt(entry, "cntLinkTouch");
        unit.param.dp = JsonUtil.GetInt(entry, "dp");
        // Derived rather than recorded: dp 0 against a dpMax of 100 gives false, and the mental
        // status is then set to None.
        unit.param.dere = unit.param.dp == unit.param.dpMax;
        if (!unit.param.dere)
            unit.SetMentalStatus(CharaInfo.Status.None, 0, 0, 0);
    }

    /// <summary>Takes the counters of a resumed battle; false, with nothing changed, for any other.</summary>
    bool ContinueInformationLoad(ref int raid_hp, ref long hiscore)
    {
        if (ResumedProgress is not { } record)
            return false;
        foreach (var (key, counter) in DropCounters)
            counter(m_rewardInterim) = JsonUtil.GetInt(record["rewardInterim"], key);
        m_killCount = JsonUtil.GetInt(record, "killCount");
        m_overkillCount = JsonUtil.GetInt(record, "overkillCount");
        // The three lists are appended to, not replaced, so they must be empty here or their ids
        // would be reported twice.
        m_skillCharas.AddRange(Items("skill").Select(item => item.Text));
        m_killEnemies.AddRange(Items("killenemies").Select(item => item.Text));
        m_advKillEnemies.AddRange(Items("advkillenemies").Select(item => item.Text));
        AddSpGauge(true, JsonUtil.GetFloat(record, "sp"), false, Vector3.Zero);
        // A value missing from the record leaves what the caller passed in: the quest's raid HP
        // and a high score of 0.
        raid_hp = JsonUtil.GetInt(record, "raid_hp_now", raid_hp);
        hiscore = record["hiscore_now"]?.Long ?? hiscore;
        // InitUserPanel takes the time of a resumed battle from this field, so it has to be set
        // before the panel is built. Outside timer mode the recorded time is ignored.
        m_battleMain.m_timelimit = Info.IsTimerMode() ? JsonUtil.GetFloat(record, "timelimit") : 0;
        // Kept positions and HP matter only where decks take turns.
        if (!IsMultiDeck)
            return true;
        foreach (var kept in Items("mdeck_pos_at"))
            KeepPosAT(JsonUtil.GetInt(kept, "position"), JsonUtil.GetFloat(kept, "at"));
        foreach (var kept in Items("mdeck_chara_hp"))
            KeepCharaHP(kept.GetText("key"), JsonUtil.GetInt(kept, "hp"), JsonUtil.GetInt(kept, "hpmax"));
        return true;

        IReadOnlyList<Json> Items(string key) => record.GetArray(key)?.Items ?? [];
    }
}
