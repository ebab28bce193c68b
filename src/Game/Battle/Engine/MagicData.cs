namespace GlassTide;

/// <summary>
/// One magic of a fighter in battle, on a skill object: the master's values, the card's strength, and the sounds and effects that the
/// magic brings.
/// </summary>
public partial class MagicData : Component
{
    /// <summary>Frames per second of all frame numbers of a magic.</summary>
    public const float FrameRate = 30;

    public string m_id = "", m_name = "";
    public typeID m_type;
    public scopeID m_scope;
    public rankID m_rank;
    public CharaInfo.Status m_status;
    public float m_power;

    /// <summary>The chance or strength of the main status, in percent.</summary>
    public int m_percent;

    public float m_damageMin, m_damageMax;

    /// <summary>The attack ratio of the owning card at its level.</summary>
    public float m_personalityAttackRatio;

    public bool m_isSpecial, m_isSynchro, m_isPartner;

    /// <summary>The cut-in of a special; without one the battle page presents it.</summary>
    public CASequence? seq;

    /// <summary>May be authored, but is not played: the sound of a magic is <see cref="m_damageSe_ZMB"/>.</summary>
    public string m_damageSe = "";

    /// <summary>The name of the sound bank that is played when the attack starts.</summary>
    [Names("sound")] public string m_damageSe_ZMB = "";

    /// <summary>The id under which the sound bank is registered; empty while it is not.</summary>
    [NotAuthored] public string m_damageSe_ID = "";

    /// <summary>Shown on each target. Its object name is its name in the effect registry.</summary>
    public SceneObject? m_damageEffect;

    /// <summary>Shown once over a whole side, in place of <see cref="m_damageEffect"/>.</summary>
    public SceneObject? m_damageEffectL;

    /// <summary>The frame at which <see cref="m_damageEffect"/> is shown (again); -1 for never.</summary>
    public int m_damageSubEffectFrame = -1;

    public int m_damageFrameTotal;
    public int[] m_damageFrame = [];

    /// <summary>The frame at which the next member of a chain starts.</summary>
    public int m_damageFrameNextLink;

    public string m_deadEffectName = "";

    /// <summary>The position of the sub card that owns the magic; empty for a fighter's own.</summary>
    public string m_assistPosition = "";

    bool isRegistered;

    [NotAuthored] public bool IsSpecial { get => m_isSpecial; set => m_isSpecial = value; }
    [NotAuthored] public bool IsSynchro { get => m_isSynchro; set => m_isSynchro = value; }
    [NotAuthored] public bool IsPartner { get => m_isPartner; set => m_isPartner = value; }

    public bool IsAssist => m_assistPosition != "";

    public bool IsSeqExist() => seq;

    public void SetInfo(MagicInfo info)
    {
        m_id = info.m_id;
        m_name = info.m_name;
        m_type = info.m_type;
        m_scope = info.m_magic_status.m_scope;
        m_status = info.m_magic_status.m_status;
        m_rank = info.m_rank;
        m_power = info.m_pow;
        m_percent = info.m_magic_status.m_percent;
        m_damageMin = info.m_damageMin;
        m_damageMax = info.m_damageMax;
        m_damageFrameTotal = info.m_damageFrameTotal;
        if (info.m_damageFrame.Length > 0)
            m_damageFrame = [.. info.m_damageFrame];
        m_damageFrameNextLink = info.m_damageFrameNextLink;
        m_deadEffectName = info.m_deadEffectName;
    }

    /// <summary>Registers the sounds and effects. Both the pool and the fighter call it; only the first call counts.</summary>
    public void Init()
    {
        if (isRegistered)
            return;
        isRegistered = true;
        if (m_damageSe_ZMB != "")
            m_damageSe_ID = VOXEMan.RegisterBank(Sounds.Bank(m_damageSe_ZMB), VOXEMan.soundType.SE) ?? "";
        EffectMan.Entry(m_damageEffect);
        EffectMan.Entry(m_damageEffectL);
        if (!seq)
            return;
        CASequence.RegisterZMB(seq, false);
        CASequence.EntryEffect(seq, false);
    }

    /// <summary>Releases what <see cref="Init"/> registered.</summary>
    public void Term()
    {
        if (!isRegistered)
            return;
        ReleaseSounds();
        if (m_damageEffect)
            EffectMan.Remove(m_damageEffect.Name);
        if (m_damageEffectL)
            EffectMan.Remove(m_damageEffectL.Name);
        if (seq)
            CASequence.RemoveEffect(seq);
    }

    /// <summary>The effect registry empties itself when the scene goes; the sound manager does not.</summary>
    protected override void OnDestroyed()
    {
        if (isRegistered)
            ReleaseSounds();
    }

    void ReleaseSounds()
    {
        isRegistered = false;
        if (m_damageSe_ID != "")
            VOXEMan.UnregisterBank(m_damageSe_ID);
        m_damageSe_ID = "";
        if (seq is not null)
            CASequence.UnregisterZMB(seq);
    }
}
