namespace GlassTide;

/// <summary>Asks between two stages of a relay whether to go on, and shows the player's BP. The first button pressed counts.</summary>
public class BattleRelayDlg : BattleRelayWindow
{
    const int ShownAtOnce = 2;

    static readonly Colour AboveMaximum = new(0, 1, 0);

    public Sprite? m_bp_bar;

    /// <summary>The player's BP and their maximum.</summary>
    public Label? m_bp_value01, m_bp_value02;

    /// <summary>Its text is a format: {0} is the BP needed.</summary>
    public Label? m_bp_txt;

    public enum Result { NEUTRAL, CONTINUE, RETIRE, BP_SELECT, BP_RELOAD, CLOSE, YES, NO }

    public enum OpenMode { OpenIn, OpenDisp, OpenOut }

    public Result relayResult { get; private set; }

    public void set_bp_status(int bp, int bpMax, int bpNeed)
    {
        m_bp_value01?.Text = $"{bp}";
        m_bp_value01?.Colour = bp > bpMax ? AboveMaximum : Colour.White;
        m_bp_value02?.Text = $"{bpMax}";
        m_bp_bar?.Fill = bp < bpMax ? (float)bp / bpMax : 1;
        m_bp_txt?.Text = Texts.Fill(m_bp_txt.Text, bpNeed);
    }

    public void In()
    {
        Play(Mode.Opening, TweenGroup.In);
        VOXEMan.Play("sys_window_open");
    }

    /// <summary>Shows it without motion or sound, in the place of another one.</summary>
    public void Disp() => Play(Mode.Opening, ShownAtOnce);

    public void Out()
    {
        Play(Mode.Closing, TweenGroup.Rest);
        VOXEMan.Play("sys_window_close");
    }

    [Message] public void OnClickReset() => relayResult = Result.NEUTRAL;
    [Message] public void OnClickContinue() => Answer(Result.CONTINUE);
    [Message] public void OnClickRetire() => Answer(Result.RETIRE);
    [Message] public void OnClickBpSelect() => Answer(Result.BP_SELECT);
    [Message] public void OnClickBpReload() => Answer(Result.BP_RELOAD);
    [Message] public void OnClickClose() => Answer(Result.CLOSE);
    [Message] public void OnClickYes() => Answer(Result.YES);
    [Message] public void OnClickNo() => Answer(Result.NO);

    void Answer(Result result)
    {
        if (relayResult == Result.NEUTRAL)
            relayResult = result;
    }
}
