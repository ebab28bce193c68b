using System.Collections;
using static GlassTide.TeamInfo;

namespace GlassTide;

/// <summary>The list of depots, the contents of the one that is open, and the moves between a depot and the owned cards.</summary>
public class CardDepotManager : Component
{
    public const int NoDepot = -1;

    /// <summary>The status of a move that was not sent because the cards do not fit.</summary>
    public const int NoRoom = -1;

    /// <summary>The number by which the server knows the owned cards.</summary>
    const int Hand = 0;

    /// <summary>The marker of cards that only show a depot's entry.</summary>
    const int DisplayOnly = -100;

    public static CardDepotManager? s_inst;

    /// <summary>The depots with their "depot_no" and "depot_count"; null before the first request and after a failed one.</summary>
    [NotAuthored] public Json? depotListjsonArray;

    /// <summary>One record for each card of the open depot.</summary>
    public readonly List<personasJsonIndex> lstAllDepotPersonas = [];

    [NotAuthored] public int m_selectDepotNo = NoDepot;

    /// <summary>The owned cards that count against the player's capacity; -1 until they are counted.</summary>
    [NotAuthored] public int deckCardCount = -1;

    /// <summary>The capacity of one depot.</summary>
    [NotAuthored] public int depotCardMax;

    /// <summary>The last move: its status, the number of its cards and its depot.</summary>
    [NotAuthored] public int depotEndPointsStaturs, depotMoveCount, depotMoveNo = NoDepot;

    /// <summary>The index of the skill panel's card if the last move took it along, else -1.</summary>
    [NotAuthored] public int checkIDIndex;

    /// <summary>Cards were taken out: the owned cards have to be loaded again.</summary>
    [NotAuthored] public bool isDepotOutToDeck;

    readonly Dictionary<string, int> cardCounter = [];
    List<MemberCards> storedCards = [];

    static CardDepotManager() => World.ResetsStaticsOf(typeof(CardDepotManager));

    public class personasJsonIndex
    {
        public int m_index, m_select = MemberCards.Free;

        public bool IsTicked => m_select >= MemberCards.Chosen;
        public bool IsTakenOut => m_select == MemberCards.Moved;
    }

    public IReadOnlyList<Json> Depots => depotListjsonArray?.Items ?? [];

    /// <summary>The number of cards that the open depot had when it was loaded.</summary>
    public int m_selectDepotCardCount => storedCards.Count;

    /// <summary>The number of cards that it has now.</summary>
    public int StoredCount => lstAllDepotPersonas.Count(entry => !entry.IsTakenOut);

    static EndPoints Service => EndPoints.s_inst!;

    public static int NumberOf(Json depot) => JsonUtil.GetInt(depot, "depot_no");

    public static int CountOf(Json depot) => JsonUtil.GetInt(depot, "depot_count");

    public void InitDepotList(Action? _act) => StartTask(_InitDepotList(_act));

    public IEnumerator _InitDepotList(Action? _act)
    {
        yield return Service.ExCall2(Service.depotlist(), (status, reply) => depotListjsonArray = status == 0 ? reply.GetArray("depots") : null, true);
        _act?.Invoke();
    }

    /// <summary>A coroutine that opens a depot. After a failure, which it reports, none is open.</summary>
    /// <param name="isClear">Unticks the cards if that depot is open already.</param>
    public IEnumerator InitDepotList(int depotNo, bool isClear)
    {
        if (depotNo != m_selectDepotNo)
            yield return _init_EndPoints(depotNo);
        else if (!isClear)
            yield break;
        lstAllDepotPersonas.Clear();
        cardCounter.Clear();
        foreach (var card in storedCards)
        {
            lstAllDepotPersonas.Add(new personasJsonIndex { m_index = card.No });
            cardCounterUp(card.name);
        }
    }

    /// <summary>A coroutine that stores the ticked owned cards in the depot of that row.</summary>
    public IEnumerator DepotIn(int depotNoIndex, string? checkID)
    {
        var depot = Depots[depotNoIndex];
        var cards = TeamInfo.s_inst!.Ticked.ToList();
        checkIDIndex = cards.Find(card => card.ID == checkID)?.No ?? -1;
        yield return Move(cards, depot, isStoring: true, room: depotCardMax - CountOf(depot));
        if (depotEndPointsStaturs != 0)
            yield break;
        cards.ForEach(card => OwnedCards.GiveUp(card, MemberCards.Moved));
        deckCardCount = -1;
    }

    /// <summary>A coroutine that takes the ticked cards out of the open depot.</summary>
    public IEnumerator DepotOut(int checkIndex)
    {
        var entries = lstAllDepotPersonas.FindAll(entry => entry.IsTicked);
        var cards = entries.ConvertAll(entry => storedCards[entry.m_index]);
        var depot = Depots.First(row => NumberOf(row) == m_selectDepotNo);
        checkIDIndex = cards.Exists(card => card.No == checkIndex) ? checkIndex : -1;
        yield return Move(cards, depot, isStoring: false, room: OwnedCards.Capacity(subCards: false) - deckCardCount);
        if (depotEndPointsStaturs != 0)
            yield break;
        entries.ForEach(entry => entry.m_select = MemberCards.Moved);
        cards.ForEach(card => cardCounterDown(card.name));
        deckCardCount += cards.Count;
        isDepotOutToDeck = true;
    }

    /// <summary>The card that shows an entry of the open depot; null for no such entry.</summary>
    public MemberCards? MakeTeamInfoMemberCards(int index) => storedCards.ElementAtOrDefault(index);

    public void cardCounterUp(string name) => cardCounter[name] = getCardCounter(name) + 1;

    public void cardCounterDown(string name) => cardCounter[name] = Math.Max(0, getCardCounter(name) - 1);

    /// <summary>How many cards of that kind the open depot holds.</summary>
    public int getCardCounter(string? name) => name == null ? 0 : cardCounter.GetValueOrDefault(name);

    protected override void OnCreated()
    {
        if (!s_inst)
            s_inst = this;
    }

    IEnumerator _init_EndPoints(int depotNo)
    {
        var reply = new ServiceReply();
        yield return reply.Of(Service.depotload(depotNo));
        bool isLoaded = reply.Status == 0;
        m_selectDepotNo = isLoaded ? depotNo : NoDepot;
        var entries = isLoaded ? reply.Body.GetArray("personas")?.Items : null;
        var kinds = new Dictionary<string, PersonalityInfo?>();
        storedCards = [.. (entries ?? []).Select((entry, index) => ReadCard(entry, index, kinds))];
        yield return ErrDlg.OpenSAErr(reply.Status);
    }

    IEnumerator Move(List<MemberCards> cards, Json depot, bool isStoring, int room)
    {
        depotMoveCount = cards.Count;
        depotMoveNo = NumberOf(depot);
        depotEndPointsStaturs = cards.Count > room ? NoRoom : 0;
        if (cards.Count == 0 || depotEndPointsStaturs == NoRoom)
            yield break;
        var (from, to) = isStoring ? (Hand, depotMoveNo) : (depotMoveNo, Hand);
        yield return Service.ExCall(Service.depotsave(from, to, [.. cards.Select(card => card.ID)]), (status, _) => depotEndPointsStaturs = status, true);
        if (depotEndPointsStaturs == 0)
            depot["depot_count"] = CountOf(depot) + (isStoring ? cards.Count : -cards.Count);
    }

    /// <param name="kinds">Cards of one kind share its record.</param>
    static MemberCards ReadCard(Json entry, int index, Dictionary<string, PersonalityInfo?> kinds)
    {
        var card = MemberCards.ReadJson(entry);
        card.ReadLock(entry);
        card.No = index;
        card.PowerUpIndex = DisplayOnly;
        if (!kinds.TryGetValue(card.name, out card.pinfo))
            kinds[card.name] = card.m_pi;
        return card;
    }
}
