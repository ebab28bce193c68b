using static GlassTide.CharaInfo;

namespace GlassTide;

// The status icons. Each kind has a slot that remembers its value, so that a repeated order restarts no animation.
public partial class CharaUIBase2
{
    readonly IconSlot status = new(), antiDamage = new(), noSp = new(), vital = new(), reraise = new(), antiStatus = new(), mental = new();

    sealed class IconSlot
    {
        int value;

        public SceneObject? Icon { get; private set; }

        /// <param name="template">Null shows no icon.</param>
        /// <param name="sprite">Empty keeps the template's own.</param>
        public void Set(int newValue, SceneObject? template, SceneObject? anchor, string sprite, bool animates = true)
        {
            if (newValue == value)
                return;
            value = newValue;
            if (Icon)
                Icon.Destroy();
            Icon = null;
            if (newValue == 0 || !template || !anchor)
                return;
            Icon = template.Copy(anchor);
            if (animates)
                BUtil.PlayTweensInChildren(Icon, TweenGroup.In);
            if (sprite != "")
                Icon.GetBelow<Sprite>(inactiveToo: true)!.Picture = sprite;
        }
    }

    static SceneObject? UpIcon => Hud.m_statusUpTypePrefab;
    static SceneObject? DownIcon => Hud.m_statusDownTypePrefab;

    public void SetStatusIcon(Status shown)
    {
        var (template, sprite) = shown switch
        {
            Status.AgiUp => (UpIcon, "agl_up"),
            Status.AgiDown => (DownIcon, "agl_down"),
            Status.DefenseUp => (UpIcon, "def_up"),
            Status.DefenseDown => (DownIcon, "def_down"),
            Status.OffenseUp => (UpIcon, "atk_up"),
            Status.OffenseDown => (DownIcon, "atk_down"),
            Status.Stop => (DownIcon, "pause"),
            Status.Sleep => (DownIcon, "sleep"),
            _ => (null, ""),
        };
        status.Set((int)shown, template, m_hp.m_statusRoot2, sprite);
    }

    /// <summary>The icon stands on the side that faces the opponents.</summary>
    public void SetAntiDamageStatusIcon(Status shown, bool playerSide)
    {
        string sprite = shown switch
        {
            Status.Reflect => playerSide ? "ref_party" : "ref_enemy",
            Status.AbsorbHp => "dra_hp",
            Status.AbsorbSp => "dra_sp",
            Status.DownReflect => playerSide ? "spref_party" : "spref_enemy",
            Status.Counter => playerSide ? "dmgref_party" : "dmgref_enemy",
            _ => "",
        };
        antiDamage.Set((int)shown, UpIcon, playerSide ? m_hp.m_statusRoot1 : m_hp.m_statusRoot3, sprite);
    }

    /// <summary>The fighter may not use specials.</summary>
    public void SetNoSpIcon(bool on, bool playerSide) => noSp.Set(on ? 1 : 0, Hud.m_statusNoSpIconPrefab, m_hp.m_statusRoot4, "", animates: false);

    /// <summary>Shakes the no-special icon: the player has tried one all the same.</summary>
    public void PlayNpSpIconAnim()
    {
        if (noSp.Icon)
            BUtil.PlayTweensInChildren(noSp.Icon, TweenGroup.In);
    }

    /// <param name="vitalStatus">Below 0 poison, above 0 regeneration.</param>
    public void SetVitalStatusIcon(int vitalStatus, bool playerSide)
    {
        var (template, sprite) = vitalStatus > 0 ? (UpIcon, "regeneration") : (DownIcon, "poison");
        vital.Set(vitalStatus, template, playerSide ? m_hp.m_statusRoot3 : m_hp.m_statusRoot1, sprite);
    }

    public void SetReraiseIcon(bool on) => reraise.Set(on ? 1 : 0, UpIcon, m_hp.m_statusRoot5, "reraise");

    public void SetAntiStatusIcon(Status shown) =>
        antiStatus.Set((int)shown, UpIcon, m_hp.m_statusRoot4, shown == Status.AntiDebuff ? "anti_down" : "anti");

    public void SetMentalIcon(Status shown)
    {
        string sprite = shown switch
        {
            Status.MentalUpNormal => "normal_up_mental",
            Status.MentalUpOffense => "atk_up_mental",
            Status.MentalUpDefense => "def_up_mental",
            Status.MentalUpAgi => "agl_up_mental",
            Status.MentalDownNormal => "normal_down_mental",
            Status.MentalDownOffense => "atk_down_mental",
            Status.MentalDownDefense => "def_down_mental",
            Status.MentalDownAgi => "agl_down_mental",
            _ => "",
        };
        mental.Set((int)shown, Hud.m_statusMentalIconPrefab, m_hp.m_heartRoot, sprite, animates: false);
    }
}
