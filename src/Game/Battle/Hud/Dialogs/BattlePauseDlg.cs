namespace GlassTide;

/// <summary>What the pause dialogs share: they open, close and record the first button that is pressed. The HUD polls the result.</summary>
public abstract class BattlePauseDlg : Component
{
    /// <summary>0 until a button is pressed.</summary>
    protected int m_result;

    public void In()
    {
        Owner.Active = true;
        foreach (var button in Owner.GetAllBelow<BtnOpe>())
            button.ReleaseAutoDisable();
        BUtil.PlayTweensInChildren(Owner, TweenGroup.In);
        VOXEMan.Play("sys_window_open");
        m_result = 0;
    }

    public void Out()
    {
        BUtil.PlayTweensInChildren(Owner, TweenGroup.Out);
        VOXEMan.Play("sys_window_close");
    }

    public int GetResult() => m_result;

    protected void Answer(int result)
    {
        if (m_result == 0)
            m_result = result;
    }
}

/// <summary>The pause dialog: it shows what has dropped so far.</summary>
public class BattlePauseDlg_Items : BattlePauseDlg
{
    public const int Resume = 1, GiveUp = -1, Hide = 2;

    /// <summary>Each holds a label for its number.</summary>
    public SceneObject? m_numCardN, m_numCardR, m_numCardSR, m_numCardUR, m_numPresent;

    public SceneObject? m_numRelicN, m_numRelicR, m_numRelicSR, m_numMedalZero, m_numMedalSub;

    /// <summary>The drops are its middle.</summary>
    [Required] public SnugWindow Window = null!;

    /// <summary>A negative number hides its entry. Rainbow cards have none. Most stories drop nothing, and ten times 0 tells nothing.</summary>
    public void Init(int cardN, int cardR, int cardSR, int cardUR, int present, int rainbow, int relicN, int relicR, int relicSR,
        int medalZero, int medalSub)
    {
        ShowNumber(m_numCardN, cardN);
        ShowNumber(m_numCardR, cardR);
        ShowNumber(m_numCardSR, cardSR);
        ShowNumber(m_numCardUR, cardUR);
        ShowNumber(m_numPresent, present);
        ShowNumber(m_numRelicN, relicN);
        ShowNumber(m_numRelicR, relicR);
        ShowNumber(m_numRelicSR, relicSR);
        ShowNumber(m_numMedalZero, medalZero);
        ShowNumber(m_numMedalSub, medalSub);
        Window.ShowMiddle(new[] { cardN, cardR, cardSR, cardUR, present, relicN, relicR, relicSR, medalZero, medalSub }.Any(number => number > 0));
    }

    [Message] public void OnClickYes() => Answer(Resume);

    [Message] public void OnClickNo() => Answer(GiveUp);

    [Message]
    public void OnClickHide()
    {
        if (BattleCtrl2.s_inst && BattleCtrl2.s_inst.IsWaveBattleRunning())
            Answer(Hide);
    }

    [Message]
    public void OnReturnPause()
    {
        if (m_result == Hide)
            m_result = 0;
    }

    static void ShowNumber(SceneObject? entry, int number)
    {
        if (!entry)
            return;
        entry.Active = number >= 0;
        entry.GetBelow<Label>(inactiveToo: true)?.Text = $"{number}";
    }
}

/// <summary>Asks whether the player really gives up.</summary>
public class BattlePauseDlg_Confirm : BattlePauseDlg
{
    public const int Yes = 1, No = -1;

    [Required] public Label Question = null!, Loss = null!;

    /// <summary>A raid boss keeps its wounds only from a battle that was won or lost.</summary>
    public string LossInRaid = "";

    /// <summary>A duel is no duty, and brings nothing before its end.</summary>
    public string QuestionInDuel = "", LossInDuel = "";

    protected override void OnEnabled()
    {
        if (BattleInfo2.s_inst is { isRaid: true })
            Loss.Text = LossInRaid;
        else if (BattleInfo2.s_inst is { isPVP: true })
        {
            Question.Text = QuestionInDuel;
            Loss.Text = LossInDuel;
        }
    }

    [Message] public void OnClickYes() => Answer(Yes);

    [Message] public void OnClickNo() => Answer(No);
}
