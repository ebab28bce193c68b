namespace GlassTide;

// Snapshots of the battle for the battle page.
public partial class BattleCtrl2_Main
{
    const string FightersKey = "charas";

    public static Json? GetCharaJsonForJS(CharCtrl2? cc) => cc ? cc.ToJsonForScript() : null;

    public static Json? GetKeepJsonForJS(CharCtrl2? cc) => cc ? cc.KeepJsonForScript() : null;

    public Json GetBattleDataForJS()
    {
        var data = new Json
        {
            [FightersKey] = ByPosId(GetCharaJsonForJS),
            ["player_sp"] = GetSpGaugeCount(true),
            ["enemy_sp"] = GetSpGaugeCount(false),
            ["player_assistsp"] = GetAssistSpGaugeCount(true),
            ["enemy_assistsp"] = GetAssistSpGaugeCount(false),
            ["timelimit"] = m_timelimit,
            ["wave_id"] = Info.GetCurrentStageId(),
            ["player_target"] = m_targetEnemy?.posId ?? "",
            ["enemy_target"] = m_targetPlayer?.posId ?? "",
        };
        if (Info.isRaid)
        {
            data["raid_hp"] = Ctrl.m_raidHP;
            data["raid_hp_max"] = Ctrl.m_raidMaxHP;
        }
        return data;
    }

    /// <summary>Who is stopped or asleep.</summary>
    public Json GetKeepDataForJS() => new() { [FightersKey] = ByPosId(GetKeepJsonForJS) };

    /// <summary>Copies those keys of each fighter from the second snapshot into the first, where both have them.</summary>
    public static void SwitchBattleDataForJS(Json obj1, Json obj2, string[] switchkeys)
    {
        foreach (string posId in obj1[FightersKey]?.Keys ?? [])
        {
            if (obj1[FightersKey]![posId] is not { } current || obj2[FightersKey]?[posId] is not { } kept)
                continue;
            foreach (string key in switchkeys)
                if (current.Has(key) && kept.Has(key))
                    current[key] = kept[key];
        }
    }

    /// <summary>The HP of the members of all decks, by member id.</summary>
    public Json GetMultiDeckCharaDataForJS()
    {
        var data = new Json();
        foreach (var member in Info.m_decks.SelectMany(deck => deck.m_charas.Append(deck.m_friend)))
        {
            if (member == null || data.Has(member.GetMemberId()))
                continue;
            int kept = Ctrl.GetKeptCharaHP(member.GetMemberId());
            data[member.GetMemberId()] = Hp(kept >= 0 ? kept : member.GetMaxHP(), member.GetMaxHP());
        }
        foreach (var cc in Ctrl.m_player)
            if (cc.hpmax >= 0)
                data[cc.GetMemberId()] = Hp(cc.hp, cc.hpmax);
        return data;

        static Json Hp(int hp, int hpmax) => new() { ["hp"] = hp, ["hpmax"] = hpmax };
    }

    static Json ByPosId(Func<CharCtrl2, Json?> describe)
    {
        var fighters = new Json();
        foreach (var cc in Ctrl.Fighters)
            if (describe(cc) is { } description)
                fighters[cc.posId] = description;
        return fighters;
    }
}
