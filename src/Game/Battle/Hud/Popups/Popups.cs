using System.Numerics;
using static GlassTide.PersonalityInfo;

namespace GlassTide;

/// <summary>Something that floats over a point of the field for a while, carried by a <see cref="PopupRoot"/>.</summary>
public abstract class PopupBase : Component
{
    [NotAuthored] public Type m_type;
    public Label? m_valueLabel;

    public enum Type { Damage, Recover, DropCard, DropMedal }

    public abstract void In();

    public abstract void Out();

    public void SetText(string text)
    {
        if (m_valueLabel)
            m_valueLabel.Text = text;
    }
}

/// <summary>A popup that shows a number.</summary>
public class PopupDamage : PopupBase
{
    /// <summary>Copies a popup's template below a parent; null without a template.</summary>
    public static SceneObject? Create(SceneObject? template, SceneObject parent) => template ? template.Copy(parent) : null;

    public virtual void Init(string str) => SetText(str);

    public override void In() => BUtil.PlayTweensInChildren(Owner, TweenGroup.In);

    public override void Out() => BUtil.PlayTweensInChildren(Owner, TweenGroup.Out);
}

/// <summary>The HP that a fighter has regained.</summary>
public class PopupRecover : PopupDamage
{
    protected override void OnCreated() => m_type = Type.Recover;
}

/// <summary>A card that an enemy has dropped. When its time is up it becomes a drop that flies to the card counter.</summary>
public class PopupCard : PopupDamage
{
    [Required] public Sprite m_card = null!;

    Vector3 m_itemDropTargetPos;

    /// <param name="type">A <see cref="Rarity"/>.</param>
    public static string GetCardTexName(int type) => (Rarity)type switch
    {
        Rarity.N or Rarity.N2 => "cad_copper",
        Rarity.R or Rarity.R2 => "cad_silver",
        Rarity.SR or Rarity.SR2 => "cad_gold",
        Rarity.UR => "card_crystal",
        Rarity.LR => "card_legend",
        _ => "cad_rainbow",
    };

    /// <param name="itemDropTargetPos">The point of the field from which the card will fly.</param>
    public virtual void Init(int type, Vector3 itemDropTargetPos)
    {
        m_card.Picture = GetCardTexName(type);
        m_itemDropTargetPos = itemDropTargetPos;
        BattleUI2.s_inst!.AddPopupCard(this);
    }

    public override void Out()
    {
        var hud = BattleUI2.s_inst!;
        hud.ItemDrop(DropItem.Type.Card, m_itemDropTargetPos, 1, 0, 0);
        hud.RemovePopupCard(this);
    }

    protected override void OnCreated() => m_type = Type.DropCard;
}
