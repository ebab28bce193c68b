namespace GlassTide;

/// <summary>The result panel of the CP that a battle has earned: up to three bonuses and the total. Rows without a value stay hidden.</summary>
public class BattleResultCP : Component
{
    public SceneObject? m_overKillBonus, m_allAliveBonus, m_specialFinishBonus, m_totalGetCp;

    /// <summary>The rows that have a value, in the order in which they got it.</summary>
    readonly List<SceneObject> m_showArray = [];

    int m_showIndex = -1;

    public static ResultUI_Value _GetValue(SceneObject row) => ResultUI_Value.Of(row);

    public void _SetBonus(SceneObject? row, int n)
    {
        if (n < 1 || !row)
            return;
        _GetValue(row).SetCount(0, n);
        m_showArray.Add(row);
    }

    public void SetOverKillBonus(int n) => _SetBonus(m_overKillBonus, n);
    public void SetAllAliveBonus(int n) => _SetBonus(m_allAliveBonus, n);
    public void SetSpecialFinishBonus(int n) => _SetBonus(m_specialFinishBonus, n);
    public void SetTotalGetCp(int n) => _SetBonus(m_totalGetCp, n);

    public void In()
    {
        Owner.Active = true;
        BUtil.PlayTween(Owner, TweenGroup.In);
        VOXEMan.Play("bt_result_window_open");
    }

    public void Out() => BUtil.PlayTween(Owner, TweenGroup.Out);

    /// <summary>Shows every row with its final number.</summary>
    public void ShowAll()
    {
        m_showArray.ForEach(_ShowBonusNotCount);
        m_showIndex = m_showArray.Count;
    }

    /// <summary>Starts showing the rows one by one, each counting up. Returns true if there is none.</summary>
    public bool Show()
    {
        m_showIndex = -1;
        return ShowNext();
    }

    /// <summary>Returns true when no row is left.</summary>
    public bool ShowNext()
    {
        m_showIndex++;
        if (m_showIndex >= m_showArray.Count)
            return true;
        _ShowBonus(m_showArray[m_showIndex]);
        return false;
    }

    /// <summary>Whether the row that was shown last has reached its number.</summary>
    public bool IsCountFinish() => _GetValue(m_showArray[m_showIndex]).IsCountFinish();

    public void ShowOverKillBonus() => _ShowBonus(m_overKillBonus);
    public void ShowAllAliveBonus() => _ShowBonus(m_allAliveBonus);
    public void ShowSpecialFinishBonus() => _ShowBonus(m_specialFinishBonus);
    public void ShowTotalGetCp() => _ShowBonus(m_totalGetCp);

    public static void _ShowBonus(SceneObject? row)
    {
        if (!row)
            return;
        _GetValue(row).On(TweenGroup.In);
        VOXEMan.Play("bt_result_bonusitem");
    }

    public static void _ShowBonusNotCount(SceneObject row)
    {
        var value = _GetValue(row);
        value.On(TweenGroup.In);
        value.EndCount();
    }
}
