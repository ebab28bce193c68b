/*
 * Reads the fighters' orders out of the page's JSON answer and carries them out. ReadCommands
 * takes a key and a reader for single commands, and gathers what the reader accepts in a typed
 * list. The list is then run as a whole, or a skill picks from it, with GetSameExeCharaData, the
 * orders of the fighter who uses the skill. Position ids become fighters while reading, but
 * whether a target is alive is tested only on execution, so orders read early still fit what has
 * happened since.
 */
namespace GlassTide;

// The orders for fighters that the battle page puts into its answers: statuses, damage and script factors. A malformed one is dropped.
public partial class BattleCtrl2
{
    /// <summary>The sides on which a status command took hold.</summary>
    [Flags]
    public enum AdvEffectCmdResult { None = 0, Player = 1, Enemy = 2, Both = 3 }

    /// <summary>
    /// Holds the executor for the three kinds of command, so that AdvCmdList can pick by position
    /// without knowing the kind.
    /// </summary>
    public abstract class AdvCmd
    {
        public CharCtrl2 m_exe = null!;
    }

    public abstract class AdvCmdList<T> where T : AdvCmd
    {
        /// <summary>
        /// Keeps the order of the answer, which is also the order of execution.
        /// </summary>
        public readonly List<T> m_lst = [];

        /// <summary>The commands that the fighter at that position executes.</summary>
        public List<T> GetSameExeCharaData(string? posId) => m_lst.FindAll(one => one.m_exe.posId == posId);
    }

    public sealed class AdvEffectCmdParam : AdvCmdList<AdvEffectCmdParam.One>
    {
        public sealed class One : AdvCmd
        {
            public List<CharCtrl2> m_targets = [];
            public CharaInfo.Status m_statusType;
            public int m_value;

            /// <summary>Seconds; 0 for the standard ones.</summary>
            public float m_keepTime, m_interval;
        }
    }

    public sealed class AdvDamageCmdParam : AdvCmdList<AdvDamageCmdParam.One>
    {
        public sealed class One : AdvCmd
        {
            public List<CharCtrl2> m_targets = [];

            /// <summary>An amount in the answer to skills, a factor in the answer before an action.</summary>
            public float m_value;

            public bool CheckTargets(string? posId) => m_targets.Exists(target => target.posId == posId);
        }
    }

    public sealed class AdvCharaStatusCmdParam : AdvCmdList<AdvCharaStatusCmdParam.One>
    {
        /// <summary>
        /// Keeps the whole command object, posA and posD included; ApplyJsonFromScript is given it
        /// as it came.
        /// </summary>
        public sealed class One : AdvCmd
        {
            public CharCtrl2 m_target = null!;
            public Json m_jsonObj = new();
        }
    }

    public CharCtrl2? GetCharacterByPosId(string? posId)
    {
        foreach (var cc in Fighters)
            if (cc.posId == posId)
                return cc;
        return null;
    }

    /// <summary>The fighters that a position id or an array of them names; unknown ids are skipped.</summary>
    public List<CharCtrl2> GetCharactersByPosIds(Json? ids) =>
        GetCharactersByPosIds(OneOrMany(ids, JsonKind.Text).Select(id => id.Text));

    /// <summary>
    /// Keeps order and repeats: an id named twice gives the fighter twice, and a damage command
    /// then strikes him twice if he survives the first blow.
    /// </summary>
    public List<CharCtrl2> GetCharactersByPosIds(IEnumerable<string> ids) => [.. ids.Select(GetCharacterByPosId).OfType<CharCtrl2>()];

    public AdvEffectCmdParam? GetAdvEffectCmd(Json? answer) =>
        ReadCommands<AdvEffectCmdParam, AdvEffectCmdParam.One>(answer, "effect", GetAdvEffectCmdOne);

    public AdvDamageCmdParam? GetAdvDamageCmd(Json? answer) =>
        ReadCommands<AdvDamageCmdParam, AdvDamageCmdParam.One>(answer, "damage", GetAdvDamageCmdOne);

    public AdvCharaStatusCmdParam? GetAdvCharaStatusCmd(Json? answer) =>
        ReadCommands<AdvCharaStatusCmdParam, AdvCharaStatusCmdParam.One>(answer, "charaStatus", GetAdvCharaStatusCmdOne);

    /// <summary>
    /// Rejects the command unless it has a known executor, at least one known target, a known
    /// status and a value other than 0. Times are not checked here; DoAdvEffectCmdOne replaces
    /// those that are not positive.
    /// </summary>
    public AdvEffectCmdParam.One? GetAdvEffectCmdOne(Json? command)
    {
        var targets = GetCharactersByPosIds(command?["posDs"]);
        var status = CharaInfo.GetStatusType(JsonUtil.GetString(command, "state", ""));
        int value = JsonUtil.GetInt(command, "param");
        if (FighterAt(command, "posA") is not { } exe || targets.Count == 0 || status == CharaInfo.Status.None || value == 0)
            return null;
        return new()
        {
            m_exe = exe,
            m_targets = targets,
            m_statusType = status,
            m_value = value,
            m_keepTime = JsonUtil.GetFloat(command, "keeptime"),
            m_interval = JsonUtil.GetFloat(command, "interval"),
        };
    }

    /// <summary>
    /// Unlike an effect, a damage command with the value 0 is kept.
    /// </summary>
    public AdvDamageCmdParam.One? GetAdvDamageCmdOne(Json? command) =>
        FighterAt(command, "posA") is { } exe && GetCharactersByPosIds(command?["posDs"]) is { Count: > 0 } targets
            ? new() { m_exe = exe, m_targets = targets, m_value = JsonUtil.GetFloat(command, "param") }
            : null;

    /// <summary>
    /// Names its single target under posD, whereas the other two kinds read theirs from posDs.
    /// </summary>
    public AdvCharaStatusCmdParam.One? GetAdvCharaStatusCmdOne(Json? command) =>
        command != null && FighterAt(command, "posA") is { } exe && FighterAt(command, "posD") is { } target
            ? new() { m_exe = exe, m_target = target, m_jsonObj = command }
            : null;

    public void DoAdvEffectCmd(AdvEffectCmdParam? commands) => commands?.m_lst.ForEach(one => DoAdvEffectCmdOne(one, 1));

    public void DoAdvDamageCmd(AdvDamageCmdParam? commands) => commands?.m_lst.ForEach(one => DoAdvDamageCmdOne(one, 1));

    public void DoAdvCharaStatusCmd(AdvCharaStatusCmdParam? commands) => commands?.m_lst.ForEach(DoAdvCharaStatusCmdOne);

    /// <summary>A revival reaches only the dead, every other status only the living.</summary>
    public AdvEffectCmdResult DoAdvEffectCmdOne(AdvEffectCmdParam.One one, float ex_percent)
    {
        float keepTime = one.m_keepTime > 0 ? one.m_keepTime : BattleCtrlParam2.GetStatusKeepTime();
        float interval = one.m_interval > 0 ? one.m_interval : BattleCtrlParam2.GetStatusInterval();
        var result = AdvEffectCmdResult.None;
        foreach (var target in one.m_targets)
        {
            if (target.IsDead() != (one.m_statusType == CharaInfo.Status.Revival))
                continue;
            // Only a status that SetStatus accepts counts. One taker on each side gives 1 | 2 = 3,
            // which is Both.
            if (target.SetStatus(one.m_statusType, one.m_value * ex_percent, keepTime, interval, 0, ""))
                result |= target.m_playerSide ? AdvEffectCmdResult.Player : AdvEffectCmdResult.Enemy;
        }
        return result;
    }

    public void DoAdvDamageCmdOne(AdvDamageCmdParam.One one, float ex_percent)
    {
        // The product loses its fraction: 150.5 with a factor of 0.5 is 75.25 and passes on 75.
        // Death is tested right before each blow.
        foreach (var target in one.m_targets)
            if (!target.IsDead())
                target.SkillDamage((long)(one.m_value * ex_percent), false);
    }

    public void DoAdvCharaStatusCmdOne(AdvCharaStatusCmdParam.One one)
    {
        if (one.m_target && !one.m_target.IsDead())
            one.m_target.ApplyJsonFromScript(one.m_jsonObj);
    }

    CharCtrl2? FighterAt(Json? command, string key) => GetCharacterByPosId(JsonUtil.GetString(command, key, ""));

    static TList? ReadCommands<TList, TOne>(Json? answer, string key, Func<Json, TOne?> read)
        where TList : AdvCmdList<TOne>, new() where TOne : AdvCmd
    {
        // No answer gives null, which the methods that run whole lists accept; an answer without
        // usable commands gives an empty list.
        if (answer == null)
            return null;
        var commands = new TList();
        // Two sieves work here: OneOrMany passes only objects on, and OfType removes the nulls
        // that the reader returns for rejected commands.
        commands.m_lst.AddRange(OneOrMany(answer[key], JsonKind.Object).Select(read).OfType<TOne>());
        return commands;
    }

    /// <summary>The page may write one value in place of an array of them.</summary>
    static IEnumerable<Json> OneOrMany(Json? value, JsonKind kind) => value switch
    {
        null => [],
        { Kind: JsonKind.Array } => value.Items.Where(item => item.Kind == kind),
        _ => value.Kind == kind ? [value] : [],
    };
}
