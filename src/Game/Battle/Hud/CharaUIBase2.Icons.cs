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

    public void SetStatusIcon(Status shown) => Show(status, shown, m_hp.m_statusRoot2);

    /// <summary>The icon stands on the side that faces the opponents.</summary>
    public void SetAntiDamageStatusIcon(Status shown, bool playerSide) =>
        Show(antiDamage, shown, playerSide ? m_hp.m_statusRoot1 : m_hp.m_statusRoot3, playerSide);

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
        var shown = vitalStatus switch { > 0 => Status.Regene, < 0 => Status.Poison, _ => Status.None };
        Show(vital, shown, playerSide ? m_hp.m_statusRoot3 : m_hp.m_statusRoot1);
    }

    public void SetReraiseIcon(bool on) => Show(reraise, on ? Status.Reraise : Status.None, m_hp.m_statusRoot5);

    public void SetAntiStatusIcon(Status shown) => Show(antiStatus, shown, m_hp.m_statusRoot4);

    public void SetMentalIcon(Status shown) =>
        mental.Set((int)shown, Hud.m_statusMentalIconPrefab, m_hp.m_heartRoot, shown.Kind().Icon, animates: false);

    /// <summary>The shape of the icon tells whether the status helps.</summary>
    static void Show(IconSlot slot, Status shown, SceneObject? anchor, bool playerSide = false)
    {
        var kind = shown.Kind();
        var template = kind.Icon == "" ? null : kind.IsHarmful ? Hud.m_statusDownTypePrefab : Hud.m_statusUpTypePrefab;
        slot.Set((int)shown, template, anchor, kind.Icon.Replace("{side}", playerSide ? "party" : "enemy"));
    }
}
