using static GlassTide.TeamInfo;

namespace GlassTide;

/// <summary>The rules by which characters enter and leave the decks of a <see cref="TeamInfo"/>. Nothing is saved here.</summary>
public static class DeckEditing
{
    public const int SlotCount = 4, Leader = 0;

    /// <summary>An empty place of the slot table; also the <see cref="TeamMembers.SelectNo"/> of a character outside the deck.</summary>
    public const int Nobody = -1;

    const int NoDeck = -2;

    /// <summary>For deck × 4 + slot, the index of the member in that slot. Of two that claim one slot the later counts.</summary>
    public static int[] SlotTable(TeamInfo team)
    {
        int[] table = [.. Enumerable.Repeat(Nobody, team.DeckCount * SlotCount)];
        foreach (var (index, member) in team.m_TeamMembers.Index())
            if (member.SelectNo is >= 0 and < SlotCount && member.DeckNo >= 0 && member.DeckIndex < team.DeckCount)
                table[member.DeckIndex * SlotCount + member.SelectNo] = index;
        return table;
    }

    /// <summary>The card that the member carries in its deck, or else its default card.</summary>
    public static MemberCards? CardOf(TeamInfo team, TeamMembers member) =>
        team.GetCardItem(string.IsNullOrEmpty(member.Card) ? member.defIndex : member.MemberCards[0].index);

    /// <summary>Puts a character into the shown deck. One that has a slot already changes places.</summary>
    /// <param name="target">The index of the member to replace, or the complement of an empty slot.</param>
    /// <param name="withCards">The character brings its card along; tour teams have none.</param>
    /// <returns>False if the character has no entry for the shown deck.</returns>
    public static bool Choose(TeamInfo team, TeamMembers character, int target, bool withCards)
    {
        if (team.GetTeamMembersItem(character.ID, team.DeckNo) is not { } chosen)
            return false;
        var card = CardOf(team, character);
        var former = team.m_TeamMembers.ElementAtOrDefault(target);
        if (former != null && chosen.SelectNo >= 0)
            (chosen.SelectNo, former.SelectNo) = (former.SelectNo, chosen.SelectNo);
        else if (former != null || target < 0)
        {
            Place(team, chosen, former?.SelectNo ?? ~target);
            if (former != null)
                Release(team, former, withCards);
            if (withCards)
                Carry(chosen, card);
        }
        if (withCards)
            ClearUnplacedCards(team);
        return true;
    }

    public static void Place(TeamInfo team, TeamMembers member, int slot)
    {
        member.SelectNo = slot;
        member.DeckNo = team.DeckNo;
        // A tour team that was never saved knows no default cards, and a member without any card could not set out.
        if (member.defID == null && team.GetTeamMembersItem(member.ID, 0) is { } inFirstDeck)
            ReplaceDefault(team, member, inFirstDeck.defID, inFirstDeck.defIndex);
    }

    /// <summary>Gives the member a card, which also becomes the character's default.</summary>
    public static void Equip(TeamInfo team, TeamMembers member, MemberCards card)
    {
        Carry(member, card);
        ReplaceDefault(team, member, card.ID, card.No);
    }

    /// <summary>Takes a member out of its deck. A card that the character carries instead of its default becomes the new default.</summary>
    public static void Release(TeamInfo team, TeamMembers member, bool withCards = true)
    {
        member.SelectNo = Nobody;
        member.DeckNo = NoDeck;
        if (!withCards)
            return;
        if (team.m_TeamMembers.Find(entry => entry.ID == member.ID && !string.IsNullOrEmpty(entry.Card) && entry.Card != member.defID) is { } carrier)
            ReplaceDefault(team, member, carrier.Card, carrier.MemberCards[0].index);
        Carry(member, null);
    }

    public static void ClearUnplacedCards(TeamInfo team)
    {
        foreach (var member in team.m_TeamMembers.Where(member => member.SelectNo < 0))
            Carry(member, null);
    }

    static void Carry(TeamMembers member, MemberCards? card)
    {
        member.MemberCards[0].ID = card?.ID;
        member.MemberCards[0].index = card?.No ?? -1;
    }

    // Only the character's own entries: all characters without a default card share the empty id.
    static void ReplaceDefault(TeamInfo team, TeamMembers member, string? id, int index)
    {
        string? former = member.defID;
        foreach (var entry in team.m_TeamMembers.Where(entry => entry.ID == member.ID && entry.defID == former))
        {
            entry.defID = id;
            entry.defIndex = index;
        }
    }
}
