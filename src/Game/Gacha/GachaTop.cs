namespace GlassTide;

/// <summary>The root of the gacha scene: hands the script controller and the music to the screen and starts it.</summary>
public class GachaTop : Component
{
    public string m_BGMDataStr = "";
    [Required] public ADVGacha m_ADVGacha = null!;
    public GachaTopGUI? m_GUI;

    protected override void OnStarted()
    {
        if (!m_GUI)
            return;
        m_GUI.m_root = this;
        m_GUI.m_ADVGacha = m_ADVGacha;
        m_GUI.m_BGMDataStr = m_BGMDataStr;
        m_GUI.init();
    }
}
