namespace GlassTide;

public partial class TeamInfo
{
    /// <summary>The characters of the shown deck, the strongest first, after <see cref="SortTopMembers"/>.</summary>
    public readonly List<membersTopLevel> membersList = [];

    /// <summary>The card that the last search for a character's best card found.</summary>
    public MemberCards? topItem;

    /// <summary>One character that may be chosen.</summary>
    public class membersTopLevel
    {
        public string pname = "";

        /// <summary>Its place in <see cref="m_TeamMembers"/>.</summary>
        public int index;

        /// <summary>What counts: the character's level and how far its best card goes, then its place in lists.</summary>
        public int level;

        /// <summary>The place of its best card in <see cref="m_MemberCardList"/>; -1 for none.</summary>
        public int cindex;
    }

    public void SortTopMembers()
    {
        membersList.Clear();
        for (int i = 0; i < m_TeamMembers.Count; i++)
        {
            var member = m_TeamMembers[i];
            if (member.DeckIndex != DeckNo)
                continue;
            int card = GetTopCardItem(member.ID);
            int cardLevel = GetCardItem(card)?.MaxLevel ?? 0;
            membersList.Add(new()
            {
                pname = member.ID, index = i, cindex = card, level = (member.Level + cardLevel) * 100 - member.NoOfList + 99,
            });
        }
        membersSort(membersList);
    }

    public static void membersSort(List<membersTopLevel> list) => list.Sort(membersSortByLevel);

    public static int membersSortByLevel(membersTopLevel a, membersTopLevel b) => b.level.CompareTo(a.level);

    /// <summary>The place of a character's best card that no one wears as a booster; -1 for none.</summary>
    public int GetTopCardItem(string PersonaID)
    {
        var best = m_MemberCardList
            .Where(card => card.charaname == PersonaID && !card.IsGone && BoosterDeck.CheckEquiped(card.ID) == null)
            .OrderByDescending(card => card.MaxLevel).ThenByDescending(card => card.Exp).ThenBy(card => card.m_pi?.m_number ?? 0)
            .FirstOrDefault();
        topItem = best ?? topItem;
        return best?.No ?? -1;
    }
}
