namespace GlassTide;

/// <summary>A recovery that a menu screen starts: its texts depend on why it was started and on the time until the stamina is full.</summary>
public abstract class MenuRecovery : StaminaRecovery
{
    /// <summary>The modes: the player asked; a quest costs more than is left; no recovery can reach the cost.</summary>
    public const int Voluntary = 0, Shortage = 1, MaximumTooLow = 2;

    Action<bool>? retAct;
    int mode;

    /// <summary>"bp" or "ep", as the dialog ids spell it.</summary>
    protected abstract string Stamina { get; }

    /// <summary>What the offer ends with if the player asked for it.</summary>
    protected virtual string Advice => "";

    protected abstract TimeSpan TimeToFull { get; }
    protected abstract bool IsAboveMaximum { get; }

    /// <summary>The mode in which to start when <paramref name="cost"/> is more than the player has.</summary>
    public static int ShortageMode(int current, int maximum, int cost) =>
        current >= maximum || cost > (long)current + maximum ? MaximumTooLow : Shortage;

    /// <summary>The id of the dialog that offers the recovery for jewels, and the values of its placeholders.</summary>
    public static (string Id, object[] Values) JewelDialog(string stamina, int mode, TimeSpan toFull, int held, int cost, bool isEnough)
    {
        var (hours, minutes) = HoursAndMinutes(toFull);
        string id = mode == Voluntary
            ? $"{stamina}_recover_0{(hours > 0 ? "_1" : "")}{(isEnough ? "" : "_St0")}"
            : $"mission_{stamina}error{(isEnough ? "" : "_nj")}{(hours > 0 ? "_hm" : "")}";
        bool isFull = hours == 0 && minutes == 0;
        object[] jewels = isEnough ? [held, held - cost] : [held];
        object[] time = hours > 0 ? [hours, minutes] : [isFull ? -1 : minutes];
        return (isFull ? id + "_max" : id, [.. jewels, .. time, cost]);
    }

    protected void Start(Action<bool> act, int startMode)
    {
        mode = startMode;
        if (mode != MaximumTooLow && IsAboveMaximum)
        {
            act(false);
            return;
        }
        retAct = act;
        Begin();
        if (mode == MaximumTooLow)
            MsgDlg.Open("mission_bpmaxerror", _ => EndSeq());
        else
            Phase1();
    }

    protected override MsgDlgCore.TextData JewelOffer(int held, int cost, bool isEnough)
    {
        var (id, values) = JewelDialog(Stamina, mode, TimeToFull, held, cost, isEnough);
        var dialog = MsgDlg.Find(id)!;
        dialog.m_message = Texts.Fill(dialog.m_message, values) + (mode == Voluntary ? Advice : "");
        return dialog;
    }

    protected override (MsgDlgCore.TextData Texts, string SecondRow) CapsuleOffer()
    {
        var (hours, minutes) = HoursAndMinutes(TimeToFull);
        if (hours == 0 && minutes == 0)
        {
            var full = MsgDlg.Find("bp_recover_maxitem_0_max")!;
            return (full, full.m_button1);
        }
        var texts = MsgDlg.Find("bp_recover_maxitem_0_1")!;
        return (texts, Texts.Fill(texts.m_button1, hours > 0 ? $"{hours}時間{minutes}分" : $"{minutes}分"));
    }

    protected override void ReportEnd()
    {
        var act = retAct;
        retAct = null;
        // The dimmer covers the shortcut menu's tab, so no flow ends with a jump.
        const bool isSC = false;
        act?.Invoke(isSC);
    }

    static (int Hours, int Minutes) HoursAndMinutes(TimeSpan span) => span < TimeSpan.Zero ? (0, 0) : ((int)span.TotalHours, span.Minutes);
}
