using static GlassTide.RewardInfo;
using ThumbType = GlassTide.Card.ThumbTypeClass.ThumbType;

namespace GlassTide;

/// <summary>What the panels that present a newly won card have in common.</summary>
public static class WonCard
{
    /// <summary>The rarities from here on repeat those below.</summary>
    const int EventRarities = 100;

    /// <summary>0 to 4 for N, R, SR, UR and LR. Special cards count as N.</summary>
    public static int RankOf(PersonalityInfo.Rarity rarity)
    {
        var plain = rarity >= PersonalityInfo.Rarity.SP ? rarity - EventRarities : rarity;
        return plain >= PersonalityInfo.Rarity.LR ? 4 : Math.Max(0, (int)plain / 2);
    }

    /// <summary>Shows the badge that says the card is new, or what has become of it.</summary>
    public static void ShowBadge(Card card, bool isNew, bool autoComposite, AutoActioin autoAction, ThumbType thumbType)
    {
        if (card.m_new)
            card.m_new.Enabled = isNew || autoComposite || autoAction != AutoActioin.None;
        card.SetNewSpriteName(isNew, autoComposite, autoAction, thumbType);
    }

    /// <summary>Shows the card's picture from the shared cache; without one the template's stays.</summary>
    public static void ShowCachedPicture(Card card, string id)
    {
        if (CachedPicture(id) is { } picture)
            card.m_base.Texture = picture;
        card.m_base.Enabled = true;
    }

    public static Texture? CachedPicture(string id) => TeamInfo.GetTexture(TeamInfo.s_inst!.m_MemberCardTexturesB, id);

    /// <summary>Without details those of a fresh card: the widget replaces a speed and power of 0 by the card's own.</summary>
    public static (int Speed, int Level, int Power) ValuesOf(CardAdditionalInfo? details) =>
        details == null ? (0, 1, 0) : (details.m_speed, details.m_lv, details.m_power);
}
