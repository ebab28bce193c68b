using System.Collections;
using static GlassTide.PersonalityInfo;

namespace GlassTide;

public partial class TeamInfo
{
    /// <summary>Every card of the player's in the order of the reply. One that was used up stays until the next build.</summary>
    public readonly List<MemberCards> m_MemberCardList = [];

    /// <summary>Places in that list by the cards' own ids: of all cards, and of the sub cards alone.</summary>
    public readonly Dictionary<string, int> m_MemberCardListIndex = [], m_SubCardListIndex = [];

    /// <summary>Character id to level.</summary>
    public readonly Dictionary<string, int> charasLv = [];

    /// <summary>How many cards of a kind the player has: of all kinds, and of the kinds of sub cards.</summary>
    public readonly Dictionary<string, int> cardCounter = [], subPersonasCounter = [];

    /// <summary>How many cards carry a sub card, by the sub card's own id.</summary>
    public readonly Dictionary<string, int> subPersonasUseCounter = [];

    /// <summary>The reply's lists of point cards and sub cards.</summary>
    public Json? pointPersonasJsonVal, subPersonasJsonVal;

    /// <summary>The cards that the player has chosen.</summary>
    public IEnumerable<MemberCards> Ticked => m_MemberCardList.Where(card => card.IsTicked);

    // A depot holds many cards of few kinds: those of one kind share its record.
    readonly Dictionary<string, PersonalityInfo?> kinds = [];

    // Point cards have no age: all of them sort behind the player's other cards.
    static readonly DateTime PointCardDate = new(2010, 1, 1);

    /// <summary>Builds the list of cards. A second run does nothing.</summary>
    public IEnumerator _init_personas()
    {
        if (isInitMemberCards)
            yield break;
        isInitMemberCards = true;
        var reply = Json.Parse(jsontext);
        charasLv.Clear();
        foreach (var (id, chara) in Characters(reply))
            charasLv[id] = ParamWatcher.GetCharaLvInExp(JsonUtil.GetInt(chara, "chara_exp"), 1);
        var cards = ReadCards(reply);
        CountSubCards();
        cardCounter.Clear();
        foreach (var (id, entry) in cards)
        {
            var card = AddCardItem(id, MasterId(entry), m_MemberCardList.Count, CreateDate(entry));
            SetCardMemberName(id, CharaId(entry));
            card.isSUB = IsSubCard(entry);
            if (card.isSUB)
                m_SubCardListIndex[id] = card.No;
            var carried = SubDeck.ReadSubs(entry);
            foreach (var sub in card.isSUB ? [] : carried ?? [])
                if (subPersonasUseCounter.ContainsKey(SubCardId(sub.m_user_subpersona_id)))
                    subPersonasUseCounter[SubCardId(sub.m_user_subpersona_id)]++;
            card.ReadValues(entry);
            card.ReadLock(entry);
            card.scs = card.isSUB ? [SubDeck.ReadPersona(entry)] : carried;
            ReadPoints(card);
            cardCounterUp(card);
        }
        yield return true;
    }

    /// <summary>After a composition: takes the values of the base card anew and empties the point card that was spent.</summary>
    public IEnumerator _reinit_persona(Json jsonObj, string cid, string? pcid)
    {
        var cards = ReadCards(jsonObj);
        cardCounter.Clear();
        foreach (var (id, entry) in cards)
        {
            if (GetCardItem(id) is not { } card)
                continue; // new cards wait for the next build
            if (id == cid)
            {
                var trait = card.ti;
                card.ReadValues(entry);
                card.ti = trait with { Lv = card.ti.Lv }; // the reply of a composition tells nothing of the limits
                if (IsSubCard(entry))
                    card.scs = [SubDeck.ReadPersona(entry)];
                ReadPoints(card);
                card.isRenew = true;
            }
            else if (id == pcid)
                SetCardValues(id, card, card.isSUB, exp: 0, spexp: 0, skexp: 0, mlv: 0, lv: 0, pow: 0, spd: 0, skl: 0, _ti: default,
                    card.scs, isRenew: true);
            cardCounterUp(card);
        }
        yield return true;
    }

    public MemberCards AddCardItem(string cID, string cname, int No, DateTime datetime)
    {
        var card = new MemberCards { ID = cID, No = No, name = cname, create_date = datetime };
        if (!kinds.TryGetValue(cname, out card.pinfo))
            kinds[cname] = card.m_pi;
        if (card.m_pi?.m_personaType is PersonaType.Expup or PersonaType.Speedup or PersonaType.Skilup)
            card.create_date = PointCardDate;
        m_MemberCardListIndex[cID] = m_MemberCardList.Count;
        m_MemberCardList.Add(card);
        return card;
    }

    public MemberCards? SetCardMemberName(string ID, string pname)
    {
        if (GetCardItem(ID) is not { } card)
            return null;
        card.charaname = pname;
        card.charaLv = charasLv.GetValueOrDefault(pname, card.charaLv);
        return card;
    }

    /// <param name="item">Null: the card of that id, which then stays what it is, main card or sub card.</param>
    /// <param name="_ti">With a count of -1 the card keeps its trait limits.</param>
    public void SetCardValues(string ID, MemberCards? item, bool isSUB, int exp, int spexp, int skexp, int mlv, int lv, int pow, int spd,
        int skl, property_window.propertyInfo _ti, List<SubDeck.SubPersona>? _scs, bool isRenew)
    {
        if ((item ?? GetCardItem(ID)) is not { } card)
            return;
        if (item != null)
            card.isSUB = isSUB;
        card.Exp = exp;
        card.SpedExp = spexp;
        card.SkilExp = skexp;
        card.MaxLevel = mlv;
        card.Level = lv;
        card.Power = pow;
        card.Speed = spd;
        card.Skil = skl;
        card.ti = _ti.Lm1.Co == -1 || _ti.Lm2.Co == -1 ? card.ti with { Lv = _ti.Lv } : _ti;
        card.scs = _scs;
        card.isRenew = isRenew;
        ReadPoints(card);
    }

    /// <summary>The same with the lock as the server tells it.</summary>
    public void SetCardValues(string ID, MemberCards? item, bool isSUB, int exp, int spexp, int skexp, int mlv, int lv, int pow, int spd,
        int skl, property_window.propertyInfo _ti, List<SubDeck.SubPersona>? _scs, bool isLock, bool isRenew)
    {
        if ((item ?? GetCardItem(ID)) is not { } card)
            return;
        card.isLock = isLock;
        card.isLockOrg = isLock;
        SetCardValues(ID, item, isSUB, exp, spexp, skexp, mlv, lv, pow, spd, skl, _ti, _scs, isRenew);
    }

    public MemberCards? GetCardItem(int index) => index >= 0 && index < m_MemberCardList.Count ? m_MemberCardList[index] : null;

    public MemberCards? GetCardItem(string ID) => GetCardItem(CardIndex(ID));

    public static float GetCardPower(string? PersonaID, int lv) => ParamWatcher.GetPersonaBoost(PersonaID, lv);

    public void cardCounterUp(MemberCards mc) => cardCounter[mc.name] = getCardCounter(mc) + 1;

    public void cardCounterDown(MemberCards mc)
    {
        if (getCardCounter(mc) > 0)
            cardCounter[mc.name]--;
    }

    public int getCardCounter(MemberCards? mc) => mc == null ? 0 : cardCounter.GetValueOrDefault(mc.name);

    /// <summary>Frees the cards that the player has chosen; the marks of the screens stay.</summary>
    public void ClearNormalSelect()
    {
        foreach (var card in Ticked)
            card.PowerUpIndex = MemberCards.Free;
    }

    int CardIndex(string? id) => id == null ? -1 : m_MemberCardListIndex.GetValueOrDefault(id, -1);

    OrderedDictionary<string, Json> ReadCards(Json? reply)
    {
        pointPersonasJsonVal = reply?.GetArray("point_personas");
        subPersonasJsonVal = reply?.GetArray("subpersonas");
        var personas = reply?.GetArray("personas");
        return ById([.. personas?.Items ?? [], .. pointPersonasJsonVal?.Items ?? [], .. subPersonasJsonVal?.Items ?? []], CardId);
    }

    void CountSubCards()
    {
        subPersonasUseCounter.Clear();
        subPersonasCounter.Clear();
        foreach (var entry in subPersonasJsonVal?.Items ?? [])
            if (SubCardId(entry) is not "" and var id && subPersonasUseCounter.TryAdd(id, 0))
                subPersonasCounter[MasterId(entry)] = subPersonasCounter.GetValueOrDefault(MasterId(entry)) + 1;
    }

    /// <summary>What a point card holds stands in a list of its own. Such a card cannot be locked.</summary>
    void ReadPoints(MemberCards card)
    {
        card.Point = -1;
        if (card.m_pi is not { IsPointCard: true } info)
            return;
        card.Point = GetExpPintCard(pointPersonasJsonVal, card.name, info.m_personaType);
        if (pointPersonasJsonVal == null)
            return;
        card.isLock = false;
        card.isLockOrg = false;
    }

    static bool IsSubCard(Json entry) => JsonUtil.GetString(entry, "mst_persona_id", "") == "";

    static string MasterId(Json entry) => JsonUtil.GetString(entry, IsSubCard(entry) ? "mst_subpersona_id" : "mst_persona_id", "");

    static string CardId(Json entry)
    {
        string id = JsonUtil.GetString(entry, "persona_id", SubCardId(entry));
        return id == "" ? MasterId(entry) : id;
    }

    /// <summary>Empty for what has no number of its own.</summary>
    static string SubCardId(Json entry) =>
        entry["user_subpersona_id"] is { Kind: JsonKind.Number, Long: not -1 and var number } ? SubCardId(number) : "";

    static string SubCardId(long number) => $"_sub_{number}";

    static DateTime CreateDate(Json entry) => ParamWatcher.CnvStrToUTC(JsonUtil.GetString(entry, "create_date", ""), out var date)
        ? TimeZoneInfo.ConvertTimeFromUtc(date, Clock.Zone) : Clock.LocalNow;
}
