/*
 * Supplies the "tt..." commands with which a page script steers a tutorial fight. AddCmds enters
 * the handlers in the shared command dictionary under their script names, and RemoveCmds takes the
 * same names out again. A handler reads the arguments of the current command, acts on the running
 * BattleCtrl2 or on one of its units, and either returns true at once or hands WaitUntil a
 * condition that ends the wait. Handlers keep no state here: what a wait watches lives in the
 * units and in the controller.
 */
using static GlassTide.ADVCmds;
using static GlassTide.CharCtrl2;

namespace GlassTide;

/// <summary>
/// The page commands by which a tutorial leads the player through a battle: it waits for touches, gauges and actions, holds the
/// fight or single units, and sets gauges. Units are named by position id, such as "P2" or "W1E3".
/// </summary>
public class BattleTutorialCtrl : Component
{
    /// <summary>
    /// The handler for "ttPause" uses this key alone, so lifting the tutorial's pause leaves other
    /// holders' keys, such as the one set at battle start-up, in force.
    /// </summary>
    const string PauseKey = "ADV CmdFunc_ttPause";

    public readonly record struct CmdTbl(string m_name, CmdFunc m_func);

    /// <summary>
    /// Set when the battle scene is created and null once it is destroyed, so commands and pending
    /// wait conditions need a living battle scene.
    /// </summary>
    static BattleCtrl2 Controller => BattleCtrl2.s_inst!;

    /// <summary>The unit that the command's "pos" names.</summary>
    static CharCtrl2? Unit => Args.Text("pos") is { } position ? Controller.GetCharacterByPosId(position) : null;

    /// <summary>
    /// Comparing with true makes a missing "callBack" count as no.
    /// </summary>
    static bool WantsAnswer => Args.Flag("callBack") == true;

    /// <summary>
    /// A missing or unknown "mode" means any kind of action, so a script names a mode only to
    /// narrow the wait.
    /// </summary>
    static ActionType Mode => Args.Text("mode") switch
    {
        "mono" => ActionType.SingleNormal,
        "serial" => ActionType.ChainNormal,
        "special" => ActionType.Special,
        _ => ActionType.All,
    };

    /// <summary>
    /// AddCmds and RemoveCmds both walk this table, so a new command needs only its entry here to
    /// be registered and removed.
    /// </summary>
    public CmdTbl[] GetCmdTbl() =>
    [
        new("ttWaitTouch", CmdFunc_ttWaitTouch),
        new("ttWaitGauge", CmdFunc_ttWaitGauge),
        new("ttWaitAction", CmdFunc_ttWaitAction),
        new("ttWaitMultiAction", CmdFunc_ttWaitMultiAction),
        new("ttWaitDead", CmdFunc_ttWaitDead),
        new("ttPause", CmdFunc_ttPause),
        new("ttTouchOk", CmdFunc_ttTouchOk),
        new("ttCharaTouchMode", CmdFunc_ttCharaTouchMode),
        new("ttUseSpecialMagic", CmdFunc_ttUseSpecialMagic),
        new("ttSpGauge", CmdFunc_ttSpGauge),
        new("ttGetSpGauge", CmdFunc_ttGetSpGauge),
        new("ttGetGauge", CmdFunc_ttGetGauge),
        new("ttSetGauge", CmdFunc_ttSetGauge),
        new("ttPauseChara", CmdFunc_ttPauseChara),
        new("ttCharaLifeMode", CmdFunc_Dummy),
        new("ttCharaDamageFilter", CmdFunc_ttCharaDamageFilter),
        new("ttDoSkill", CmdFunc_ttDoSkill),
    ];

    public void AddCmds()
    {
        // Assigning by index replaces a handler of the same name instead of throwing, so adding
        // twice does no harm.
        foreach (var (name, handler) in GetCmdTbl())
            cmdDic[name] = handler;
    }

    public void RemoveCmds()
    {
        foreach (var command in GetCmdTbl())
            cmdDic.Remove(command.m_name);
    }

    /// <summary>No table lists it: the battle has no guide cursor.</summary>
    public static bool CmdFunc_ttGuideCursor() => true;

    static bool CmdFunc_ttWaitTouch()
    {
        // Reached when "pos" is missing and also when it names no unit: the touch of any unit will
        // do, and the wait ends when the controller's awaited type is None again.
        if (Unit is not { } unit)
        {
            Controller.SetWaitTouchAnyone(Args.Text("mode"));
            return WaitUntil(() => Controller.GetWaitTouchAnyone() == ActionType.None);
        }
        // Each kind of touch has its own counter in the unit; the mode picks the one to watch.
        Func<int> touches = Mode switch
        {
            ActionType.SingleNormal => () => unit.m_cntSoloTouch,
            ActionType.ChainNormal => () => unit.m_cntLinkTouch,
            ActionType.Special => () => unit.m_cntSpecial,
            _ => () => unit.m_cntTouch,
        };
        // Read before the wait starts, so that earlier touches do not count: with 3 touches so
        // far, only the fourth ends it.
        int before = touches();
        return WaitUntil(() => touches() > before);
    }

    static bool CmdFunc_ttWaitGauge() =>
        Unit is { } unit && Args.Float("value") is { } ratio ? WaitUntil(() => unit.GetActiveTimeRatio() >= ratio) : Refuse();

    static bool CmdFunc_ttWaitAction()
    {
        // Without "pos" there is nothing to wait for, whereas a "pos" that names no unit is
        // refused.
        if (Args.Text("pos") == null)
            return true;
        if (Unit is not { } unit)
            return Refuse();
        // The wait is over when the unit's awaited type returns to None. A destroyed unit could
        // never get there, so its loss ends the wait too.
        unit.SetTutorialActionWait(Mode, null);
        return WaitUntil(() => !unit || unit.tutorialActionWait == ActionType.None);
    }

    static bool CmdFunc_ttWaitMultiAction()
    {
        // The record must be set up before the wait, which ends once it is marked as initialized.
        Controller.InitLastActionDataForTutorial();
        return WaitUntil(() => Controller.GetLastActionDataForTutorial() is { m_initialized: true }, WantsAnswer ? AnswerLastAction : null);
    }

    static void AnswerLastAction()
    {
        // Everything is read from the record before it is destroyed. "pos" becomes a list with one
        // position id per acting unit, and a type other than chain or special is reported as
        // "mono".
        var action = Controller.GetLastActionDataForTutorial()!;
        Reply("pos", Json.Array(action.m_exe.Select(unit => (Json)unit.posId)));
        Reply("mode", action.m_type switch { ActionType.ChainNormal => "serial", ActionType.Special => "special", _ => "mono" });
        Controller.DestroyLastActionDataForTutorial();
    }

    static bool CmdFunc_ttWaitDead() => Args.Text("pos") == null || (Unit is { } unit ? WaitUntil(unit.IsDead) : Refuse());

    static bool CmdFunc_ttPause()
    {
        if (Args.Flag("pause") is { } pause)
            BattleCtrl2.SetPauseKey(pause, PauseKey);
        return true;
    }

    static bool CmdFunc_ttTouchOk()
    {
        if (Unit is not { } unit)
            return Refuse();
        // Without "touch" the unit keeps its present setting and the command still succeeds.
        if (Args.Flag("touch") is { } mayTouch)
            unit.SetTouchOk(mayTouch);
        return true;
    }

    static bool CmdFunc_ttCharaTouchMode()
    {
        if (Args.Text("mode") is { } mode)
            Controller.SetCharaTouchMode(mode);
        return true;
    }

    static bool CmdFunc_ttUseSpecialMagic()
    {
        if (Unit is not { } unit)
            return Refuse();
        if (Args.Flag("special") is { } special)
            unit.SetNextActionForTutorial(special);
        return true;
    }

    static bool CmdFunc_ttSpGauge()
    {
        if (Args.Float("value") is { } bars)
            Controller.SetSpGaugeForTutorial(bars);
        return true;
    }

    static bool CmdFunc_ttGetSpGauge() => !WantsAnswer || Reply("value", Controller.GetSpGaugeCountF(true));

    static bool CmdFunc_ttGetGauge()
    {
        // Without a request for an answer the command has no effect.
        if (!WantsAnswer)
            return true;
        // The answer has two shapes: for a named unit "pos" and "value", otherwise one entry per
        // fighter, such as "P2" holding an object with its "value".
        if (Unit is { } asked)
        {
            Reply("pos", asked.posId);
            return Reply("value", asked.GetActiveTimeRatio());
        }
        foreach (var unit in Controller.Fighters)
            Reply(unit.posId, new Json { ["value"] = unit.GetActiveTimeRatio() });
        return true;
    }

    static bool CmdFunc_ttSetGauge()
    {
        if (Unit is { } unit && Args.Float("value") is { } ratio)
            unit.SetActiveTimeForTutorial(ratio);
        return true;
    }

    static bool CmdFunc_ttPauseChara()
    {
        if (Unit is { } unit && Args.Flag("pause") is { } pause)
            unit.SetPause(pause);
        return true;
    }

    static bool CmdFunc_ttCharaDamageFilter()
    {
        if (Unit is not { } unit || Args.Text("filter") is not { } filter)
            return Refuse();
        unit.SetDamageFilterForTutorial(filter);
        return true;
    }

    static bool CmdFunc_ttDoSkill()
    {
        // Works on a copy, so that the added "com" does not end up in the page's own command. A
        // "com" that the script gave is kept.
        var command = jsonCmd.Copy();
        if (!command.Has("com"))
            command["com"] = "skill";
        Controller.AdvSkillCB(command);
        return true;
    }
}
