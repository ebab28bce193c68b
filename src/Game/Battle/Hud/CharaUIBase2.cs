using System.Numerics;

namespace GlassTide;

/// <summary>
/// The overlay above one fighter: HP and time gauges, assist marks and one-shot effects. The fighter places it and tells it what to show.
/// The status icons are in CharaUIBase2.Icons.cs.
/// </summary>
public partial class CharaUIBase2 : Component
{
    const int HpSpeedScale = 10, TimeSpeedScale = 1;

    /// <summary>Whoever lives shows at least this much of the bar.</summary>
    const float HpDispMin = 0.05f;

    /// <summary>From the middle of a raid's bar: how far to the side it covers gauges, and the room that they need below.</summary>
    const float RaidBarReach = 350, RaidBarRoom = 52;

    /// <summary>The tween group of marks that pulse while they show.</summary>
    const int Pulse = 2;

    [Required] public SceneObject m_objRoot = null!;

    [NotAuthored] public HPGauge m_hp = null!;

    /// <summary>The time until the fighter's next turn.</summary>
    [NotAuthored] public BattleGauge m_at = null!;

    [NotAuthored] public CharaAssistUI? m_assist;

    /// <summary>Whether the fighter is on screen, and where it last was in the HUD's space. The fighter writes both.</summary>
    [NotAuthored] public bool m_visible;

    [NotAuthored] public Vector3 m_pos;

    SceneObject? m_heart, m_enemySpFx;
    TweenCtrl2? m_elementChangeFx, m_tranceFailureFx;
    bool m_in;

    static BattleUI2 Hud => BattleUI2.s_inst!;

    public void InitHP(bool playerSide)
    {
        var gauges = (playerSide ? Hud.m_playerGaugePrefab : Hud.m_enemyGaugePrefab).Copy(m_objRoot);
        m_hp = gauges.Get<HPGauge>()!;
        m_hp.ShowEffect(false);
        m_hp.Show(false);
        m_hp.SetDispMin(HpDispMin);
        m_hp.SetSpeedScale(HpSpeedScale);
        m_hp.m_damage_objectRoot = Owner;
        m_at = gauges.Components.OfType<BattleGauge>().First(gauge => gauge.m_alias == "time");
        m_at.SetSpeedScale(TimeSpeedScale);
    }

    public void ResetHP(int v, int max) => m_hp.Init(v, max, 1);

    public void SetHP(int v)
    {
        if (m_hp.Set(v) < 0)
            m_hp.ShowEffect(true);
    }

    public void ResetTime(int v, int max) => m_at.Init(v, max, 1);

    public void SetTime(int v) => m_at.Set(v);

    /// <summary>Gives both gauges the element's colour.</summary>
    public void SetElementIcon(PersonalityInfo.Element elem)
    {
        // The numbers in the sprites' names do not follow the order of the enum.
        var (hp, time) = elem switch
        {
            PersonalityInfo.Element.None => ("hpbar00", "attribute000"),
            PersonalityInfo.Element.Spirit => ("hpbar02", "attribute002"),
            PersonalityInfo.Element.Military => ("hpbar03", "attribute003"),
            PersonalityInfo.Element.Light => ("hpbar04", "attribute004"),
            PersonalityInfo.Element.Darkness => ("hpbar05", "attribute005"),
            _ => ("hpbar01", "attribute001"),
        };
        m_hp.m_gauge.Picture = hp;
        m_at.m_gauge.Picture = time;
        m_at.m_back?.Picture = time;
    }

    public void InitElementChangeFx()
    {
        if (m_hp && m_hp.Owner.Child("fx_position1") is { } anchor)
            m_elementChangeFx = Hud.m_elementChangeFxPrefab.Copy(anchor).Get<TweenCtrl2>();
    }

    public bool IsElementChangeFx() => m_elementChangeFx;

    public void PlayElementChangeFx() => m_elementChangeFx?.Play(TweenGroup.In);

    public void InitTranceFailureFx()
    {
        if (m_hp)
            m_tranceFailureFx = Hud.m_tranceFailureFxPrefab.Copy(m_hp.Owner).Get<TweenCtrl2>();
    }

    public bool IsTranceFailureFx() => m_tranceFailureFx;

    public void PlayTranceFailureFx() => m_tranceFailureFx?.Play(TweenGroup.In);

    /// <param name="icon">An entry for each assist card: whether it uses the assist SP gauge.</param>
    public void InitAssistGauge(bool[] icon)
    {
        if (m_assist)
            m_assist.Owner.Destroy();
        m_assist = icon.Length == 0 ? null : Hud.m_assistGaugePrefab.Copy(m_hp.m_assist_positionRoot).Get<CharaAssistUI>();
        m_assist?.init(icon);
    }

    public void FullAssistGauge() => m_assist?.full();

    public void EmptyAssistGauge() => m_assist?.empty();

    /// <summary>Makes the warning that an enemy is about to use its special; hidden at first.</summary>
    public void InitEnemySpFx()
    {
        m_enemySpFx = Hud.m_enemySpFxPrefab.Copy(m_hp.m_enemySpFxRoot);
        m_enemySpFx.Active = false;
    }

    public bool IsEnemySpFx() => m_enemySpFx;

    public void ShowEnemySpFx(bool show) => ShowPulsing(m_enemySpFx, show);

    public bool IsShowEnemySpFx() => m_enemySpFx && m_enemySpFx.Active;

    public void InitHeart() => m_heart = Hud.m_heartPrefab?.Copy(m_hp.m_heartRoot);

    public void ShowHeart(bool show) => ShowPulsing(m_heart, show);

    public void DestroyObjects()
    {
        if (!m_heart)
            return;
        m_hp.Owner.SetParent(null);
        m_heart.Destroy();
    }

    public void Show(bool show)
    {
        m_objRoot.Active = show;
        m_in = show;
    }

    public void In()
    {
        if (m_in)
            return;
        Show(true);
        m_hp.In();
    }

    /// <summary>Hangs the gauges below a raid's bar where it would cover them, as when a special shows the boss from near.</summary>
    public void StayBelowRaidBar()
    {
        var bar = Hud.m_raidHP.Owner;
        var place = Owner.LocalPosition - bar.LocalPosition;
        bool isCovered = bar.Active && MathF.Abs(place.X) < RaidBarReach && place.Y > -RaidBarRoom;
        m_objRoot.LocalPosition = new Vector3(0, isCovered ? -RaidBarRoom - place.Y : 0, 0);
    }

    public void Out()
    {
        if (!m_in)
            return;
        m_hp.Out();
        m_in = false;
    }

    public void SetRaidBossMode(bool on) => m_hp.SetRaidBossMode(on);

    static void ShowPulsing(SceneObject? mark, bool show)
    {
        if (!mark)
            return;
        mark.Active = show;
        if (show)
            BUtil.PlayTweensInChildren(mark, Pulse);
    }
}
