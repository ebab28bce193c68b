using static GlassTide.Character_CardDetail;
using static GlassTide.Character_CardDetail.CardDetailMode;

namespace GlassTide;

/// <summary>The levels that the card detail shows: those that its opener gave, corrected by the card's entry in the kept reply.</summary>
public class CardLevels
{
    public int Level = SelectIDInfo.clv, MaxLevel = SelectIDInfo.MaxLevel;
    public int Exp = SelectIDInfo.cexp, SpeedExp = SelectIDInfo.spexp, SkillExp = SelectIDInfo.skexp, CharaExp = SelectIDInfo.pexp;
    public Colour MaxLevelColour = CardFacts.Unbroken;

    public float Progress => ParamWatcher.mst_lvup_persona_array.Fill(Level, Exp);

    /// <param name="reply">The reply that the opener's list was built from.</param>
    public static CardLevels Read(PersonalityInfo? card, Json? reply)
    {
        var levels = new CardLevels();
        if (card == null)
            return levels;
        // Cards of the books and of the depot are not among those of the reply, whatever their ids say.
        if (s_CardDetailMode is CM_COLLECTION or CM_DEPOTOUT or CM_SUB_COLLECTION)
            reply = null;
        if (card.m_isSUB)
            levels.ReadSubCard(reply);
        else
            levels.ReadMainCard(card, reply);
        return levels;
    }

    static bool IsShownCard(Json entry) => JsonUtil.GetString(entry, "mst_persona_id", "") == SelectIDInfo.cname
        && (SelectIDInfo.cID == "" || JsonUtil.GetStringForce(entry, "persona_id", "") == SelectIDInfo.cID);

    void ReadSubCard(Json? reply)
    {
        var sub = s_CardDetailMode == CM_SUB_CARDSELECT3
            ? Sub_Member.s_scs?.ElementAtOrDefault(Sub_Member.s_scs_select)
            : reply?.GetArray("subpersonas")?.Items.Select(SubDeck.ReadPersona).LastOrDefault(own => $"{own.m_user_subpersona_id}" == SelectIDInfo.cID);
        if (sub != null)
        {
            Level = sub.m_level;
            MaxLevel = sub.m_max_level;
        }
        if (sub?.m_lb_count > 0 || s_CardDetailMode == CM_SUB_COLLECTION)
            MaxLevelColour = CardFacts.FullyBroken;
    }

    void ReadMainCard(PersonalityInfo card, Json? reply)
    {
        // A support list's reply may carry the player's own cards as well, whose ids can equal the support's.
        var owned = s_CardDetailMode == CM_SUPPORTSELECT ? null : reply?.GetArray("personas");
        if (reply != null && owned == null && SelectIDInfo.cID == "")
        {
            ReadDeckCard(card, reply);
            return;
        }
        Take((owned?.Items ?? CardFacts.OtherPlayers(reply)).LastOrDefault(IsShownCard));
        MaxLevel = Math.Max(MaxLevel, card.m_lvMax);
        MaxLevelColour = CardFacts.MaxLevelColour(card, MaxLevel);
    }

    void ReadDeckCard(PersonalityInfo card, Json reply)
    {
        Take(reply["deck"]?.GetArray("charas")?.Items.LastOrDefault(IsShownCard));
        MaxLevel = CardFacts.MaxLevelAt(Level, card.m_lvMax);
        bool isAtTop = Exp >= ParamWatcher.mst_lvup_persona_array.GetExpInLv(CardFacts.HighestLevel(card));
        MaxLevelColour = isAtTop ? CardFacts.FullyBroken : MaxLevel == card.m_lvMax ? CardFacts.Unbroken : CardFacts.Broken;
    }

    void Take(Json? entry)
    {
        if (entry == null)
            return;
        Exp = JsonUtil.GetInt(entry, "persona_exp");
        SkillExp = JsonUtil.GetInt(entry, "persona_skill_exp");
        SpeedExp = JsonUtil.GetInt(entry, "persona_spd_exp");
        MaxLevel = JsonUtil.GetInt(entry, "persona_max_level");
        CharaExp = JsonUtil.GetInt(entry, "chara_exp", CharaExp);
    }
}
