using System.Numerics;

namespace GlassTide;

/// <summary>Keeps a popup over a point of the field, closes it after its time and then destroys itself.</summary>
public class PopupRoot : Component
{
    const float ClosingSeconds = 2;

    /// <summary>Numbers are scattered a little, so that two at one place can both be read. In the HUD's world units.</summary>
    const float Scatter = 0.03f, Lift = 0.02f;

    PopupBase m_ui = null!;
    Camera m_mainCam = null!, m_uiCam = null!;
    Vector3 m_targetPos, m_pos, m_offset;
    bool m_init, m_dest;
    float m_wait;

    /// <param name="entryMax">How many drops appear together; 0 for a number.</param>
    public void Init(PopupBase ui, Vector3 targetPos, Camera mainCam, Camera uiCam, float idleSec, int entryNo, int entryMax)
    {
        m_ui = ui;
        m_mainCam = mainCam;
        m_uiCam = uiCam;
        m_targetPos = BattleUI2.DropItemOrderPosition(targetPos, entryNo, entryMax);
        if (entryMax == 0)
            m_offset = new Vector3(Chance.Range(-Scatter, Scatter), Chance.Range(-Scatter, Scatter) + Lift, 0);
        m_wait = idleSec;
        m_init = true;
        Reposition();
        In();
    }

    public void In() => m_ui.In();

    public void Out() => m_ui.Out();

    protected override void OnUpdate()
    {
        if (!m_init)
            return;
        m_wait -= Clock.Delta;
        if (m_wait <= 0 && m_dest)
            Owner.Destroy();
        else if (m_wait <= 0)
        {
            Out();
            m_wait = ClosingSeconds;
            m_dest = true;
        }
        Reposition();
    }

    void Reposition()
    {
        bool isVisible = BUtil.ConvPosition(out var place, m_targetPos, m_mainCam, m_uiCam);
        m_ui.Owner.Active = isVisible;
        if (isVisible)
            m_pos = place with { Z = 0 };
        Owner.Position = m_pos + m_offset;
    }
}
