namespace GlassTide;

/// <summary>
/// One card as its table row defines it: main card, sub card or enemy card. Built anew for every caller.
/// <list type="bullet">
/// <item>PersonalityInfo.cs: the record and its rules</item>
/// <item>PersonalityInfo.Read.cs: where it comes from</item>
/// <item>PersonalityInfo.Magic.cs: the magics a card carries and their strength at a level</item>
/// <item>PersonalityInfo.Points.cs: cards that store experience for others</item>
/// <item>PersonalityInfo.Words.cs: rarities, elements, their names and sprites</item>
/// <item>PersonalityInfo.MagicTexts.cs: what a magic does, in words</item>
/// <item>PersonalityInfo.StatusTexts.cs: the figures of a status effect in words</item>
/// <item>PersonalityInfo.MasterTexts.cs: texts of the tables with the figures put in</item>
/// <item>PersonalityInfo.SkillTexts.cs: the same for skills, traits and passives</item>
/// </list>
/// </summary>
public partial class PersonalityInfo
{
    public const string CaptainBaseAsset = "EF_captain", TargetBaseAsset = "EF_target";

    /// <summary>The highest skill level of a card.</summary>
    public const int SkillLvMax = 10;

    public string m_name = "", m_reading = "", m_id = "";

    /// <summary>The character whose card it is, and the costume it shows.</summary>
    public string m_cid = "", m_cosId = "";

    public int m_haveCutin;

    /// <summary>Base name of the card's pictures.</summary>
    public string m_cardImageName = "";

    public string m_cadId = "";
    public int m_spdDefault, m_spdMax, m_btl_pow;
    public string m_skillId = "", m_specialSkillId = "", m_tokuseiId = "", m_passiveId = "", m_spCardParams = "";
    public int m_subEequip, m_lvMax, m_limitbreak;
    public string m_voiceFile = "", m_voiceText = "";

    /// <summary>Its battle model is mirrored on the enemy side.</summary>
    public bool m_isFlip;

    public int m_boost, m_boostGrow;
    public int m_sellOk, m_sellPrice, m_exchangeOk, m_exchangePrice;

    /// <summary>0: never composed; 1: base and material; 2 and more: only material, for point cards too.</summary>
    public int m_compositeOk;

    public int m_compositePrice;

    /// <summary>What the card gives as material.</summary>
    public int m_compositeCardExp, m_compositeSpdExp, m_compositeSkillExp, m_compositeLimitBreak, m_compositeLimitRare;

    public int m_number;
    public string m_charaname = "", m_credits = "";
    public Rarity m_rarity;
    public string m_rare = "";
    public Element m_element;
    public Element[]? m_changeElements;
    public Magic m_normalMagic = new(), m_specialMagic = new();
    public int m_comboSpGaugeCount;

    /// <summary>The character with whom the synchro special is done. Without one both magics are null.</summary>
    public string m_partnerCharaId = "";

    public Magic? m_synchroMagic, m_partnerMagic;
    public ElementReinforce m_element_reinforce = new();

    /// <summary>Effects that mark a captain and the enemy aimed at.</summary>
    public string captain_asset = "", target_asset = "";

    public bool m_isSUB;
    public string m_subpersona_grow_id = "";
    public float m_hp, m_hp_grow, m_atk, m_atk_grow, m_def, m_def_grow;
    public string m_sdmodel_id = "";
    public PersonaType m_personaType;
    public bool m_isPointpersona;

    /// <summary>How the card's element fares against others.</summary>
    public class ElementReinforce
    {
        public string mst_reinforce_id = "";
        public float advantage_atk, advantage_def, disadvantage_atk, disadvantage_def;
    }

    public bool IsCompositeMasterOK => m_compositeOk == 1;

    public bool IsCompositeMaterialOk => m_compositeOk != 0;

    public bool IsCompositeLimitBreak => m_compositeLimitBreak > 0;

    public int GetCompositeLimitBreakRarity => IsCompositeLimitBreak ? m_compositeLimitRare : (int)Rarity.NONE;

    public bool IsSubCardAddOk => m_subEequip != 0;

    public bool IsPointCard => m_isPointpersona;

    /// <summary>Whether it has a trait.</summary>
    public bool IsHaseProperty() => m_tokuseiId != "";
}
