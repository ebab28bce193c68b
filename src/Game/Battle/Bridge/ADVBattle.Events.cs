namespace GlassTide;

// The battle's events for the page. Most leave a completion in <see cref="ADVCmds.endAct"/>, which "end" or a command of their own calls;
// the next event overwrites it.
public partial class ADVBattle
{
    /// <summary>The first version of the skill event that also tells of enemies and of the battle's state.</summary>
    const int SkillsWithStatus = 2;

    /// <summary>What the page has stored with "sendAttackResult" or "sendContinueResult"; "end" hands it to the completion.</summary>
    [NotAuthored] public Json? jo_RetResult;

    /// <summary>The attacker that <see cref="StartBtlScr"/> has announced last.</summary>
    [NotAuthored] public string posid_atk = "";

    [NotAuthored] public bool inIntervalSkill;

    /// <summary>The page presents a special.</summary>
    [NotAuthored] public bool spMagicMode;

    /// <summary>That presentation is mirrored.</summary>
    [NotAuthored] public bool flip;

    /// <summary>The page outlives a battle, and a battle may begin with any wave: "first" tells the page that this is a new one.</summary>
    bool hasAskedForSkills;

    /// <summary>The arguments of "battle_end".</summary>
    public class BtlResultParam
    {
        public bool m_win = true, m_result_skip, m_lvup_player;

        /// <summary>Position ids of those whose character's level has risen.</summary>
        public List<string> m_lvup_charas = [];
    }

    /// <summary>Announces an ordinary action. The fight itself never does.</summary>
    public void StartBtlScr(string attack, IEnumerable<string> target, string magic, string? skill, bool spOn, Action<Json?>? act)
    {
        posid_atk = attack;
        var entry = posid2Dat.GetValueOrDefault(attack);
        string? special = IsPlayerSide(attack)
            ? ParamWatcher.mst_persona_array[entry?.GetText("mst_persona_id")]?.special_id
            : ParamWatcher.mst_enemy_persona_array[entry?.GetText("persona_id")]?.special_id;
        var message = new Json
        {
            ["com"] = "battle", ["stage"] = curStg, ["offence"] = attack, ["defence"] = TextArray(target),
            ["magic"] = magic, ["spMagic"] = special ?? "", ["spUse"] = spOn,
        };
        if (!string.IsNullOrEmpty(skill))
            message["skill"] = skill;
        endAct = act;
        ADVCore.JsCall(message);
    }

    public void StartBtlResult(BtlResultParam param, Action<Json?>? act) => Ask(act, new Json
    {
        ["com"] = "battle_end", ["state"] = Outcome(param.m_win), ["result_skip"] = param.m_result_skip,
        ["lvup_player"] = param.m_lvup_player, ["lvup_charas"] = TextArray(param.m_lvup_charas),
        ["mvp"] = param.m_win && BattleCtrl2.s_inst ? BattleCtrl2.s_inst.GetMvpPosId() : "",
    });

    public void StartRaidResult(Action<Json?>? act) => Ask(act, new Json { ["com"] = "battle_raid_end" });

    public void StartPVPResult(bool win, Action<Json?>? act) => Ask(act, new Json { ["com"] = "battle_pvp_end", ["state"] = Outcome(win) });

    /// <summary>Tells who has fallen, or with <paramref name="revive"/> who is back. Nothing waits for an answer.</summary>
    public void SendDead(IEnumerable<string> pids, bool revive) =>
        ADVCore.JsCall(new Json { ["com"] = "battle_dead", ["pos"] = TextArray(pids), ["revive"] = revive });

    /// <summary>When the action runs, <see cref="contFl"/> holds the player's decision.</summary>
    public void StartContinue(Action<Json?>? act)
    {
        contFl = false;
        Ask(act, new Json { ["com"] = "battle_continue" });
    }

    public void StartMultiDeckWaveInit(int wave, Json? stage_chara_data, Action<Json?>? act) =>
        Ask(act, new Json { ["com"] = "battle_multi_deck", ["wave"] = wave }, ("stage_charas", stage_chara_data));

    /// <summary>A copy of the data goes out: messages are emptied once they are delivered.</summary>
    public void StartRelayStageInit(Action<Json?>? act) => Ask(act, new Json { ["com"] = "battle_relay_stage", ["data"] = btldat?.Copy() });

    /// <summary>Asks which skills fire at the start of a wave.</summary>
    public void StartIntervalSkill(int commandVer, Json? battleStatus, Action<Json?>? act)
    {
        inIntervalSkill = true;
        bool isFirst = !hasAskedForSkills;
        hasAskedForSkills = true;
        var battle = BattleCtrl2.s_inst ? BattleCtrl2.s_inst : null;
        if (commandVer < SkillsWithStatus)
        {
            Ask(act, new Json { ["com"] = "battle_skill", ["charas"] = Living(battle?.m_player) });
            return;
        }
        Ask(act, new Json
        {
            ["com"] = "battle_skill2", ["charas"] = Living(battle?.m_player), ["enemies"] = Living(battle?.m_enemy),
            ["wave"] = BattleInfo2.s_inst ? BattleInfo2.s_inst.stageIndex : 0, ["first"] = isFirst,
        }, ("battleStatus", battleStatus));

        static Json Living(CharCtrl2[]? side) => TextArray((side ?? []).Where(unit => unit && !unit.IsDead()).Select(unit => unit.m_posIdStr));
    }

    /// <summary>Asks for the targets of a magic that has a target script. The action gets the whole "returnTarget" command.</summary>
    /// <param name="requireTarget">Who is in the target sight; empty for nobody.</param>
    public void SelectActionTarget(string? script, string posid, string? assist_posid, IEnumerable<string> targets, string? requireTarget,
        string? magic_id, Json? battleStatus, Json? tranceStatus, Action<Json?>? act) => Ask(act, new Json
    {
        ["com"] = "battle_target", ["magic"] = script ?? "", ["posid"] = posid, ["assist_posid"] = assist_posid ?? "",
        ["charas"] = TextArray(targets), ["targetsight"] = requireTarget ?? "", ["sp_magic"] = magic_id ?? "",
    }, ("battleStatus", battleStatus), ("tranceStatus", tranceStatus));

    /// <summary>Lets the page present a special that has no cut-in, unless the player has such presentations skipped.</summary>
    public void StartSPMagic(string posid, bool assist_state, string? assist_posid, int assist_no, string? magic,
        Json? battleStatus, Json? tranceStatus, Action<Json?>? act, bool _flip)
    {
        if (assist_state && !string.IsNullOrEmpty(assist_posid) ? b_skipSubMagic : b_skipSPMagic)
        {
            act?.Invoke(new Json());
            return;
        }
        flip = _flip;
        Mirror(ldAsCam, flip);
        Mirror(exBgCam, flip);
        spMagicMode = true;
        uiTex0.Enabled = false;
        capCam[0].Clear = ClearMode.Colour;
        capCam[0].Background = Colour.Black;
        Ask(act, new Json
        {
            ["com"] = "battle_special", ["posid"] = posid, ["assist_state"] = assist_state, ["assist_posid"] = assist_posid ?? "",
            ["assist_no"] = assist_no, ["magic"] = magic ?? "",
        }, ("battleStatus", battleStatus), ("tranceStatus", tranceStatus));
    }

    void RegisterEvents()
    {
        Keyword("sendAttackResult", CmdFunc_SetStrRetResult);
        Keyword("sendContinueResult", CmdFunc_SetStrRetResult);
        Keyword("returnTarget", CmdFunc_ReturnTarget);
        Keyword("beforeCutinEnd", CmdFunc_BeforCutinEnd);
        Keyword("relayStageInitEnd", CmdFunc_RelayStageInitEndEnd);
    }

    /// <summary>Sends an event that waits for the page.</summary>
    /// <param name="optional">Keys that are left out when they have no value.</param>
    void Ask(Action<Json?>? act, Json message, params ReadOnlySpan<(string Key, Json? Value)> optional)
    {
        foreach (var (key, value) in optional)
            if (value != null)
                message[key] = value;
        endAct = act;
        jo_RetResult = null;
        ADVCore.JsCall(message);
    }

    bool CmdFunc_SetStrRetResult()
    {
        jo_RetResult = Args.Object("data")?.Copy() ?? new Json();
        return true;
    }

    bool CmdFunc_ReturnTarget() => Complete(jsonCmd.Copy());

    bool CmdFunc_BeforCutinEnd() => Complete(null);

    bool CmdFunc_RelayStageInitEndEnd() => Complete(null);

    /// <summary>Unlike "end" this leaves the completion in place.</summary>
    bool Complete(Json? answer)
    {
        endAct?.Invoke(answer);
        return true;
    }

    static string Outcome(bool win) => win ? "win" : "lose";

    static Json TextArray(IEnumerable<string>? texts) => Json.Array((texts ?? []).Select(text => (Json)text));
}
