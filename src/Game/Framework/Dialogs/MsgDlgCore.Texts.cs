namespace GlassTide;

public partial class MsgDlgCore
{
    public WindowSet? m_windowS, m_windowM, m_windowL;

    /// <summary>The window that offers BP for an item.</summary>
    public MsgDlgWindow? m_windowBPRecover;

    /// <summary>The window without buttons: whoever opened it closes it.</summary>
    public MsgDlgWindow? m_windowNB;

    public enum WindowSize { S, M, L, SizeCount, BPRecover = 10, NB }

    /// <summary>What a window says.</summary>
    public class TextData
    {
        public string m_id = "";
        public WindowSize m_size;
        public string m_title = "", m_message = "";

        /// <summary>They answer 0, 1 and 2; an empty one is not there.</summary>
        public string m_button1 = "", m_button2 = "", m_button3 = "";

        /// <summary>The back key presses button 1.</summary>
        public bool m_escKeyEnable;

        public TextData Clone() => (TextData)MemberwiseClone();
    }

    /// <summary>A request to open a window.</summary>
    public class OpenParam : TextData
    {
        public Action<int>? m_clickCB;

        /// <summary>Gets the window's object just before it opens, to fill in what is special.</summary>
        public Action<SceneObject>? m_preOpenCB;

        internal bool m_holdsBg;
    }

    /// <summary>The windows of one size.</summary>
    [SceneRecord]
    public class WindowSet
    {
        public ButtonSet? m_simple, m_withTitle;
    }

    [SceneRecord]
    public class ButtonSet
    {
        public MsgDlgWindow? m_1Button, m_2Button, m_3Button;
    }

    bool _openImpl(OpenParam? param)
    {
        if (param == null || m_current || WindowFor(param) is not { } window)
            return false;
        m_current = window;
        m_clickCB = param.m_clickCB;
        m_preOpenCB = param.m_preOpenCB;
        m_holdsBg = param.m_holdsBg;
        // All of them: the window may still be closing after the last answer, and would keep that button off.
        foreach (var button in window.Owner.GetAllBelow<BtnOpe>(inactiveToo: true))
            button.ReleaseAutoDisable();
        window.SetTitle(param.m_title);
        window.SetMessage(param.m_message);
        window.SetButton(param.m_button1, param.m_button2, param.m_button3);
        window.open(clickCB, preOpenCB, param.m_escKeyEnable);
        return true;
    }

    MsgDlgWindow? WindowFor(OpenParam param)
    {
        var set = param.m_size switch
        {
            WindowSize.S => m_windowS,
            WindowSize.M => m_windowM,
            WindowSize.L => m_windowL,
            _ => null,
        };
        var buttons = param.m_title.Length > 0 ? set?.m_withTitle : set?.m_simple;
        var window = param switch
        {
            { m_size: WindowSize.NB } => m_windowNB,
            { m_size: WindowSize.BPRecover } => m_windowBPRecover,
            { m_button1: "" } => null,
            { m_button2: "" } => buttons?.m_1Button,
            { m_button3: "" } => buttons?.m_2Button,
            _ => buttons?.m_3Button,
        };
        if (window)
            return window;
        Log.Warn($"No window is opened for \"{param.m_message}\": {this} has none of size {param.m_size} "
            + $"with the buttons \"{param.m_button1}\", \"{param.m_button2}\", \"{param.m_button3}\"");
        return null;
    }
}
