namespace GlassTide;

/// <summary>
/// Between a screen and the tutorial's page: the screen tells which step it has reached, the page where the tutorial goes on and
/// when it is over. On an object of the screen, it forgets both when the screen goes.
/// </summary>
public class TutorialADV : Component
{
    /// <summary>There from the page's "ttNextScript" until the next message to it; screens wait for that.</summary>
    public static NextScript? s_nextScript;

    /// <summary>Runs once, at "ttEnd".</summary>
    public static Action? s_endAct;

    public class NextScript
    {
        public string m_script = "", m_tag = "";

        public bool IsValid() => m_script.Length > 0 && m_tag.Length > 0;
    }

    public readonly record struct CmdTbl(string m_name, ADVCmds.CmdFunc m_func);

    public static void Step(int progressNo) => Send(new Json { ["com"] = "tutorial_step", ["num"] = progressNo });

    public static void ChangeTag(string? script, string? tag)
    {
        if (!string.IsNullOrEmpty(script) && !string.IsNullOrEmpty(tag))
            Send(new Json { ["com"] = "tutorial_change", ["script"] = script, ["tag"] = tag });
    }

    public static void ChangeTag(NextScript? nextScript) => ChangeTag(nextScript?.m_script, nextScript?.m_tag);

    public static CmdTbl[] GetCmdTbl() => [new("ttNextScript", CmdFunc_ttNextScript), new("ttEnd", CmdFunc_ttEnd)];

    /// <summary>After the screen's controller has filled the tables; where it has such a keyword of its own, that stays.</summary>
    public static void AddCmds()
    {
        foreach (var (keyword, handler) in GetCmdTbl())
            ADVCmds.cmdDic.TryAdd(keyword, handler);
        LessonCover.AddCmds();
    }

    protected override void OnDestroyed() => Forget();

    static void Send(Json message)
    {
        ADVCore.JsCall(message);
        s_nextScript = null;
    }

    static bool CmdFunc_ttNextScript()
    {
        // Even a refused command ends the wait of a screen.
        s_nextScript = new NextScript();
        var args = ADVCmds.Args;
        if (args.Text("script") is not { } script || args.Text("tag") is not { } tag)
            return ADVCmds.Refuse();
        if (args.Flag("changenow") == true)
            ChangeTag(script, tag);
        else
        {
            s_nextScript.m_script = script;
            s_nextScript.m_tag = tag;
        }
        return true;
    }

    static bool CmdFunc_ttEnd()
    {
        var act = s_endAct;
        s_endAct = null;
        act?.Invoke();
        return true;
    }

    internal static void Forget()
    {
        s_nextScript = null;
        s_endAct = null;
    }
}
