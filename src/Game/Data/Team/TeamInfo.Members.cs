using System.Collections;

namespace GlassTide;

public partial class TeamInfo
{
    /// <summary>Character by character in the order of the reply, and within one deck by deck.</summary>
    public readonly List<TeamMembers> m_TeamMembers = [];

    /// <summary>The cards in the home deck.</summary>
    public readonly List<string> m_homeDeckCardsList = [];

    const int TeamSize = 5;

    /// <summary>Builds the entries of all decks, or of the home deck alone. A second run does nothing.</summary>
    public IEnumerator _init_charas(bool isHome)
    {
        if (isInitTeamMembers)
            yield break;
        isInitTeamMembers = true;
        var reply = Json.Parse(jsontext);
        var charas = Characters(reply);
        var decks = ReadDecks(reply, isHome, charas.Count);
        var places = decks.ConvertAll(deck => (deck.GetArray("charas")?.Items ?? []).ToLookup(CharaId));
        for (int no = 0; no < charas.Count; no++)
        {
            var (id, chara) = charas.GetAt(no);
            bool isLocked = places.Exists(deck => JsonUtil.GetInt(deck[id].FirstOrDefault(), "is_locked") == 1);
            int last = -2;
            for (int d = 0; d < DeckCount; d++)
            {
                bool isTold = d < decks.Count; // tour decks that were never saved are missing
                var place = isTold ? places[d][id].FirstOrDefault() : null;
                last = place == null ? last : d;
                int slot = Math.Max(JsonUtil.GetInt(place, "position") - 1, -1);
                var member = AddTeamMembersItem(id, last, d, slot, no, isHome ? -1 : isTold ? DeckType(decks[d]) : 1);
                member.isTourLock = isLocked;
                member.Dere = JsonUtil.GetInt(chara, "dp");
                member.DereMax = JsonUtil.GetInt(chara, "max_dp");
                member.Exp = JsonUtil.GetInt(slot < 0 ? chara : place, "chara_exp");
                member.Level = ParamWatcher.GetCharaLvInExp(member.Exp, 1);
                member.NoOfList = (int)(ParamWatcher.mst_chara_array[id]?.number ?? -1);
                SetSelectNoMembersCardItem(id, d, member, 0, slot < 0 ? null : CardOf(place), isTold ? CardOf(chara) : null);
            }
        }
        yield return true;
    }

    /// <summary>Chooses the deck to show, unless one is chosen already.</summary>
    public IEnumerator _init_DeckNo(bool isTour, bool isHome)
    {
        if (isHome)
            DeckNo = 0;
        else if (DeckNo == -1)
        {
            var decks = Json.Parse(jsontext)?.GetArray("decks")?.Items ?? [];
            for (int d = 0; d < decks.Count; d++)
                if (DeckType(decks[d]) == (isTour ? 1 : 0) && JsonUtil.GetInt(decks[d], "is_selected", -1) == 1)
                    DeckNo = d;
            if (DeckNo == -1)
                DeckNo = isTour ? s_DeckMaxCount : 0;
        }
        else if (isTour && DeckNo < s_DeckMaxCount)
            DeckNo = Math.Min(DeckNo + s_DeckMaxCount, Math.Max(DeckCount - 1, s_DeckMaxCount));
        yield return true;
    }

    public TeamMembers AddTeamMembersItem(string ID, int deckNO, int deckIndex, int menberNO, int No, int Type)
    {
        var member = new TeamMembers
        {
            ID = ID, No = No, DeckIndex = deckIndex, DeckNo = deckNO, DeckNoServer = deckNO + 1, SelectNo = menberNO, Type = Type,
            MemberCards = [new()],
        };
        member.InitSearchStr();
        m_TeamMembers.Add(member);
        return member;
    }

    public TeamMembers? GetTeamMembersItem(string ID, int deckIndex) =>
        m_TeamMembers.Find(member => member.ID == ID && member.DeckIndex == deckIndex);

    public TeamMembers? GetTeamMembersItemBySearchStr(string searchStr) => m_TeamMembers.Find(member => member.searchStr == searchStr);

    /// <summary>Where a card is at work in the normal decks: once for each placing, and once more as the character's own card.</summary>
    public List<TeamMembers> GetTeamMembersItemByCardInstanceId(string persona_id) =>
        [.. m_TeamMembers.Where(member => member.Type == 0).SelectMany(member => Enumerable.Repeat(member,
            member.MemberCards.Count(card => card.ID == persona_id) + (member.defID == persona_id ? 1 : 0)))];

    /// <param name="item">Null: the entry of that character and deck.</param>
    public void SetSelectNoMembersCardItem(string ID, int deckIndex, TeamMembers? item, int cardNO, string? cID, string? defcID)
    {
        if ((item ?? GetTeamMembersItem(ID, deckIndex)) is not { } member)
            return;
        (member.MemberCards[cardNO].ID, member.MemberCards[cardNO].index) = (cID, CardIndex(cID));
        (member.defID, member.defIndex) = (defcID, CardIndex(defcID));
    }

    /// <summary>Character id to the normal decks in which it has a place, in words.</summary>
    public Dictionary<string, string> GetMembersSelectedDeckText() =>
        m_TeamMembers.Where(member => member.DeckNo < s_DeckMaxCount && member.SelectNo is >= 0 and < TeamSize).GroupBy(member => member.ID)
            .ToDictionary(chara => chara.Key,
                chara => $"{LocalizationText.GetString("deck_str")} {string.Join(", ", chara.Select(member => member.DeckNo + 1))}");

    /// <summary>The decks of the reply, as far as the player may have so many.</summary>
    List<Json> ReadDecks(Json? reply, bool isHome, int charaCount)
    {
        IReadOnlyList<Json> decks;
        var home = reply?.GetObject("homedeck");
        if (isHome)
        {
            decks = [home ?? new()];
            s_DeckMaxCount = 1;
            s_tourDeckMaxCount = 0;
        }
        else
        {
            m_homeDeckCardsList.Clear();
            m_homeDeckCardsList.AddRange((home?.GetArray("charas")?.Items ?? []).Select(CardOf));
            decks = reply?.GetArray("decks")?.Items ?? [];
            s_DeckMaxCount = decks.Count(deck => DeckType(deck) == 0);
            // A tour takes four characters, and one has to stay at home.
            s_tourDeckMaxCount = Math.Clamp(JsonUtil.GetInt(ParamWatcher.settings, "tour_deck_count"), 0, Math.Max(charaCount - 1, 0) / 4);
        }
        DeckCount = s_DeckMaxCount + s_tourDeckMaxCount;
        return [.. decks.Take(DeckCount)];
    }

    static int DeckType(Json deck) => JsonUtil.GetInt(deck, "deck_type");

    static string CardOf(Json? entry) => JsonUtil.GetString(entry, "persona_id", "");
}
