namespace GlassTide;

/// <summary>The controller of the hub: it brings the page into the mode of the menus.</summary>
public class ADVMPV2K : ScreenCmds<ADVMPV2K>
{
    Action<bool>? bonusAct;

    /// <param name="act">Runs when the page is ready in that mode.</param>
    public void Init(Action? act)
    {
        SetCmdSet();
        StartTask(NextFrame(() => ADVCore.ChangeMode(ADVCore.Mode.TOP, act)));
    }

    /// <summary>Asks the page whether a login bonus is due; the action gets every answer from now on.</summary>
    public void StartJSCheck(Json _jo, Action<bool>? act)
    {
        bonusAct = act;
        ADVCore.JsCall(new Json { ["com"] = "check_login_bonus", ["data"] = _jo.Copy() });
    }

    /// <summary>It has shown nothing, and the loading screen's figure is not its to take down.</summary>
    protected override void OnDestroyed() => ReleaseCmdSet();

    protected override void RegisterOwn() => Keyword("returnLoginBonus", CmdFunc_ReturnLoginBonus);

    bool CmdFunc_ReturnLoginBonus()
    {
        bonusAct?.Invoke(jsonCmd.GetBool("result"));
        return true;
    }
}
