namespace GlassTide;

/// <summary>The list of stages that may follow in a relay; one of them is marked.</summary>
public class BattleRelayStage : BattleRelayWindow
{
    /// <summary>A slot for each <see cref="BattleRelaySelect"/>.</summary>
    [Required] public SceneObject[] m_select = [];

    /// <summary>The index of the marked slot.</summary>
    public int selected { get; private set; }

    public void In() => Play(Mode.Opening, TweenGroup.In);

    public void Out() => Play(Mode.Closing, TweenGroup.Out);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_mode != Mode.Idle)
            return;
        for (int i = 0; i < m_select.Length; i++)
            if (EntryAt(i) is { isPress: true } pressed)
            {
                pressed.isPress = false;
                Select(i);
            }
    }

    BattleRelaySelect? EntryAt(int index) => m_select[index].GetBelow<BattleRelaySelect>();

    void Select(int index)
    {
        selected = index;
        for (int i = 0; i < m_select.Length; i++)
            EntryAt(i)?.m_check.Active = i == index;
    }
}

/// <summary>One stage of that list: its name and its cost.</summary>
public class BattleRelaySelect : Component
{
    [Required] public Label m_stage = null!, m_bp = null!;
    [Required] public SceneObject m_check = null!;

    /// <summary>Tapped; the list clears it.</summary>
    [NotAuthored] public bool isPress { get; set; }

    public void set_select_status(string stage, int bp, bool active)
    {
        m_stage.Text = stage;
        m_bp.Text = $"{bp}";
        m_check.Active = active;
    }

    [Message] public void OnClick() => isPress = true;
}
