using static GlassTide.PersonalityInfo.Rarity;

namespace GlassTide;

/// <summary>The icons of rewards, as keys that <see cref="LocalizationText"/> turns into the names of bundles.</summary>
public static class RewardIcons
{
    public const string Default = "icon_pack";

    public static string OfCard(PersonalityInfo.Rarity? rarity) => rarity switch
    {
        N or N2 or NE or N2E => "icon_card_n",
        R or R2 or RE or R2E => "icon_card_r",
        SR or SR2 or SRE or SR2E => "icon_card_sr",
        UR or URE => "icon_card_ur",
        LR or LRE => "icon_card_lr",
        SP => "icon_card_sp",
        _ => "icon_card_common",
    };

    /// <summary>Null for a type without an icon of its own.</summary>
    public static string? OfItem(ItemInfo.Type? type) => type switch
    {
        ItemInfo.Type.Present => "icon_present",
        ItemInfo.Type.Jewel => "icon_jewel",
        ItemInfo.Type.Gold => "icon_gold",
        ItemInfo.Type.SupportPoint => "icon_support_point",
        ItemInfo.Type.GachaTicket or ItemInfo.Type.FeverTicket => "icon_pack_gacha",
        ItemInfo.Type.FLTMedal => "icon_fltmedal",
        ItemInfo.Type.JewelFragment => "icon_jewelfrag",
        ItemInfo.Type.BPRecover => "icon_bp",
        _ => null,
    };
}
