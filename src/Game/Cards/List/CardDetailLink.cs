using static GlassTide.Character_CardDetail;

namespace GlassTide;

/// <summary>How the card list and its hosts reach the card detail that is loaded with the list.</summary>
public static class CardDetailLink
{
    /// <summary>The tutorial's list has none.</summary>
    public static bool IsAvailable => SelectIDInfo.inst;

    public static bool IsOpen => SelectIDInfo.inst && Array.Exists(SelectIDInfo.inst.m_objs, set => set.m_CardDetaiRoot.Active);

    /// <summary>The detail or the sub-card editor lies over the list.</summary>
    public static bool CoversList => IsOpen || Sub_Member.IsOpen;

    /// <summary>Tells the detail which card to show.</summary>
    public static void Describe(TeamInfo.MemberCards card)
    {
        SelectIDInfo.Begin(card.name, card.ID.Replace("_sub_", ""));
        SelectIDInfo.clv = card.Level;
        SelectIDInfo.MaxLevel = card.MaxLevel;
        SelectIDInfo.power = card.Power;
        SelectIDInfo.speed = card.Speed;
        SelectIDInfo.cexp = card.Exp;
        SelectIDInfo.spexp = card.SpedExp;
        SelectIDInfo.skexp = card.SkilExp;
        SelectIDInfo.ti = card.ti;
        SelectIDInfo.scs = card.scs;
    }

    /// <summary>The same for a card in the party list that is not the player's, such as a support's.</summary>
    public static void Describe(TeamInfo.chararootInfo card)
    {
        SelectIDInfo.Begin(card.cname, card.cID);
        SelectIDInfo.clv = card.clv;
        SelectIDInfo.power = (int)card.power;
        SelectIDInfo.speed = card.speed;
        SelectIDInfo.cexp = card.cexp;
        SelectIDInfo.pexp = card.pexp;
        SelectIDInfo.ti = card.ti;
        SelectIDInfo.scs = card.scs;
    }
}
