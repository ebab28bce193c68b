using static GlassTide.PersonalityInfo;

namespace GlassTide;

/// <summary>
/// Chooses a number with down, up and max: the level to which a point card raises a card, or how often an exchange is taken. The
/// opener fills the static inputs, activates the window, handles yes and no, and reads <see cref="s_powerUpAbsoluteLv"/>.
/// </summary>
public class window_powuppoint : Component
{
    const float longPressTime = .5f, RepeatTime = .1f;

    public static PowupPointMode s_PowupPointMode;

    /// <summary>The highest level, or the most exchanges.</summary>
    public static int s_maxLv;

    /// <summary>The experience of the raised value, the stored points of the point card, and the gold or currency held.</summary>
    public static int s_nowExp, s_nowPoint, s_nowSion;

    public static PersonaType s_personaType;
    public static exchange_button? s_exchangeItem;

    /// <summary>The result: the chosen level or count.</summary>
    public static int s_powerUpAbsoluteLv;

    [Required] public Button m_down = null!, m_up = null!, m_max = null!, m_yes = null!, m_no = null!;
    public Label? m_beforlevel, m_afterlevel, m_beforepoint, m_afterpoint, m_sion;

    /// <summary>The gold that the level costs; for an exchange, the currency that is left.</summary>
    public Label? m_needsion;

    /// <summary>The names of what is raised or bought, and of the currency.</summary>
    public Label? m_exchangeItem, m_useItem;

    /// <summary>The step of the button that is held: 1, -1, or 0 for none.</summary>
    int heldStep;

    double nextRepeat;
    bool isLongPress;

    static window_powuppoint() => World.ResetsStaticsOf(typeof(window_powuppoint));

    public enum PowupPointMode { PPM_POINT, PPM_ITEM }

    /// <summary>The value that the choice starts from.</summary>
    public static int getNowLv => IsItemMode ? 1 : s_personaType switch
    {
        PersonaType.Expup => ParamWatcher.GetPersonaLvInExp(s_nowExp, 1),
        PersonaType.Speedup => ParamWatcher.GetPersonaSpeedLvInExp(s_nowExp, 1),
        PersonaType.Skilup => ParamWatcher.GetPersonaSkillLvInExp(s_nowExp, 1),
        _ => 0,
    };

    /// <summary>The highest level that gold and points pay for; 0 for an exchange.</summary>
    public static int getMaxLv => Math.Min(getMaxLvAtHasSion(s_maxLv), getMaxLvAtHasPoint(s_maxLv));

    static bool IsItemMode => s_PowupPointMode == PowupPointMode.PPM_ITEM;
    static int ItemPrice => s_exchangeItem?.point ?? 0;

    /// <summary>The highest value that can be chosen.</summary>
    static int Highest => !IsItemMode ? Math.Max(getMaxLv, getNowLv) : ItemPrice > 0 ? Math.Clamp(s_nowSion / ItemPrice, 0, Math.Max(0, s_maxLv)) : s_maxLv;

    /// <summary>0 where not even one exchange can be paid.</summary>
    static int Lowest => Math.Min(getNowLv, Highest);

    /// <summary>The gold that raising the value to that level costs.</summary>
    public static int GoldFor(int level) => GetLvDifferenceToNeedSion(PointsFor(level), s_personaType);

    public static int getMaxLvAtHasSion(int maxLv) => Reach(maxLv, level => GoldFor(level) <= s_nowSion);

    public static int getMaxLvAtHasPoint(int maxLv) => Reach(maxLv, level => PointsFor(level) <= s_nowPoint);

    /// <summary>Fills the inputs for raising one value of a card.</summary>
    public static void Prepare(PersonaType value, TeamInfo.MemberCards card, TeamInfo.MemberCards? pointCard)
    {
        s_personaType = value;
        s_nowSion = ParamWatcher.GetItemCount(OwnedCards.Gold);
        s_nowPoint = pointCard?.Point ?? 0;
        (s_nowExp, s_maxLv) = value switch
        {
            PersonaType.Speedup => (card.SpedExp, card.m_pi!.m_spdMax),
            PersonaType.Skilup => (card.SkilExp, SkillLvMax),
            _ => (card.Exp, card.MaxLevel),
        };
    }

    public void OnPressUplv() => Hold(1);

    public void OnPressDownlv() => Hold(-1);

    public void OnReleaseUplv() => LetGo();

    public void OnReleaseDownlv() => LetGo();

    [Message] public void OnClickMaxlv() => Choose(Highest);

    protected override void OnCreated()
    {
        m_up.Pressed += isDown => (isDown ? OnPressUplv : (Action)OnReleaseUplv)();
        m_down.Pressed += isDown => (isDown ? OnPressDownlv : (Action)OnReleaseDownlv)();
    }

    protected override void OnEnabled()
    {
        heldStep = 0;
        s_powerUpAbsoluteLv = Lowest;
        m_beforlevel?.Text = $"{Lowest}";
        m_beforepoint?.Text = PointText(s_nowPoint);
        m_sion?.Text = $"{s_nowSion}";
        m_exchangeItem?.Text = IsItemMode ? s_exchangeItem?.m_name.Text ?? ""
            : s_personaType switch { PersonaType.Speedup => "スピード", PersonaType.Skilup => "スキル", _ => "レベル" };
        if (IsItemMode)
            m_useItem?.Text = s_exchangeItem?.m_itemName.Text ?? "";
        ShowChoice();
    }

    protected override void OnUpdate()
    {
        if (heldStep == 0 || Clock.RealNow <= nextRepeat)
            return;
        nextRepeat = Clock.RealNow + RepeatTime;
        isLongPress = true;
        Choose(s_powerUpAbsoluteLv + heldStep);
    }

    static int PointsFor(int level) => GetLvDifferenceToNeedPoint(s_nowExp, level, s_personaType);

    static string PointText(int stored) => $"{stored / Card.PointScale} pt";

    static int Reach(int maxLv, Func<int, bool> isPaid)
    {
        if (IsItemMode)
            return 0;
        int level = getNowLv;
        while (level <= maxLv && isPaid(level))
            level++;
        return level - 1;
    }

    void Hold(int step)
    {
        heldStep = step;
        isLongPress = false;
        nextRepeat = Clock.RealNow + longPressTime;
    }

    void LetGo()
    {
        int step = isLongPress ? 0 : heldStep;
        heldStep = 0;
        Choose(s_powerUpAbsoluteLv + step);
    }

    void Choose(int value)
    {
        value = Math.Clamp(value, Lowest, Highest);
        if (value == s_powerUpAbsoluteLv)
            return;
        s_powerUpAbsoluteLv = value;
        CardSounds.Choice();
        ShowChoice();
    }

    void ShowChoice()
    {
        int value = s_powerUpAbsoluteLv;
        m_afterlevel?.Text = $"{value}";
        m_afterpoint?.Text = PointText(s_nowPoint - (IsItemMode ? 0 : PointsFor(value)));
        m_needsion?.Text = $"{(IsItemMode ? s_nowSion - ItemPrice * value : GoldFor(value))}";
        m_down.Enabled = value > Lowest;
        m_up.Enabled = value < Highest;
        m_max.Enabled = value < Highest;
        m_yes.Enabled = value > (IsItemMode ? 0 : Lowest);
    }
}
