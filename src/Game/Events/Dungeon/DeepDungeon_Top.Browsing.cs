using static GlassTide.DungeonLevels;

namespace GlassTide;

// The arrows choose among the layers reached so far, and repeat while they are held; the move button goes there.
public partial class DeepDungeon_Top
{
    const float longPressTime = .5f, RepeatTime = .1f;

    [Required] public Button m_Up = null!, m_Down = null!, m_Move = null!;
    [Required] public Label m_Flooor_number = null!;

    /// <summary>The layer that is shown, until the arrows choose another.</summary>
    int s_DispLayer;

    /// <summary>The layer whose levels are listed: there is no way there from itself.</summary>
    int listedLayer;

    /// <summary>The step of the arrow that is held: -1 up, 1 down, 0 for none.</summary>
    int heldStep;

    double nextRepeat;
    bool isLongPress;

    int DeepestLayer => Math.Max(1, LayerOf(s_ExplorationLevel));

    public void OnPressUplv() => Hold(-1);

    public void OnPressDownlv() => Hold(1);

    public void OnReleaseUplv() => LetGo();

    public void OnReleaseDownlv() => LetGo();

    [Message]
    public void OnClickMove()
    {
        if (!CanAct)
            return;
        VOXEMan.Play(OkSound);
        StartTask(MoveLayer(FirstOf(s_DispLayer)));
    }

    protected override void OnUpdate()
    {
        if (heldStep == 0 || Clock.RealNow <= nextRepeat)
            return;
        isLongPress = true;
        nextRepeat = Clock.RealNow + RepeatTime;
        StepLayer(heldStep);
    }

    void ListenToArrows()
    {
        Listen(m_Up, OnPressUplv, OnReleaseUplv);
        Listen(m_Down, OnPressDownlv, OnReleaseDownlv);

        static void Listen(Button arrow, Action press, Action release) => arrow.Pressed += isDown => (isDown ? press : release)();
    }

    void Hold(int step)
    {
        if (!CanAct)
            return;
        heldStep = step;
        isLongPress = false;
        nextRepeat = Clock.RealNow + longPressTime;
    }

    void LetGo()
    {
        if (!isLongPress)
            StepLayer(heldStep);
        heldStep = 0;
        SwitchUpDown(s_DispLayer);
    }

    void StepLayer(int step)
    {
        int layer = Math.Clamp(s_DispLayer + step, 1, DeepestLayer);
        if (layer == s_DispLayer)
            return;
        ChooseLayer(layer);
        VOXEMan.Play(ChoiceSound);
        (step < 0 ? m_Down : m_Up).Enabled = true;
    }

    void ChooseLayer(int layer)
    {
        s_DispLayer = layer;
        m_Flooor_number.Text = $"{layer}";
        m_Move.Enabled = layer != listedLayer;
    }

    void SwitchUpDown(int layer)
    {
        m_Up.Enabled = layer > 1;
        m_Down.Enabled = layer < DeepestLayer;
    }
}
