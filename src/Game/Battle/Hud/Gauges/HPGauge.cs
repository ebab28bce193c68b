namespace GlassTide;

/// <summary>A fighter's HP bar, with the anchors at which the overlay hangs its icons, marks and numbers.</summary>
public class HPGauge : BattleGauge
{
    const int RaidBossLook = 2;

    public SceneObject? m_dereRoot, m_statusRoot1, m_statusRoot2, m_statusRoot3, m_statusRoot4, m_statusRoot5, m_statusRoot6;
    [Required] public SceneObject m_heartRoot = null!, m_enemySpFxRoot = null!, m_assist_positionRoot = null!;

    /// <summary>Where the fighter's number in a chain appears.</summary>
    [Required] public SceneObject m_link_positionRoot = null!;

    [Required] public SceneObject m_damage_positionRoot = null!;

    /// <summary>Damage numbers are seen while this object is active.</summary>
    [NotAuthored] public SceneObject? m_damage_objectRoot;

    public SceneObject? m_raidBossFrameRoot;

    public override void Show(bool flg)
    {
        if (Get<Panel>() is { } panel)
            panel.Alpha = flg ? 1 : 0;
        else
            Owner.Active = flg;
    }

    public void In()
    {
        Owner.Active = true;
        Replay(TweenGroup.In);
    }

    public void Out() => Replay(TweenGroup.Out);

    public void SetRaidBossMode(bool on)
    {
        if (m_back)
            BUtil.PlayTween(m_back.Owner, on ? RaidBossLook : TweenGroup.Rest);
        if (m_raidBossFrameRoot)
            m_raidBossFrameRoot.Active = on;
    }

    void Replay(int group)
    {
        BUtil.StopTween(Owner, group);
        BUtil.PlayTween(Owner, group);
    }
}
