using System.Runtime.InteropServices;
using static GlassTide.CardSort.SortKeys;
using static GlassTide.PersonalityInfo;
using static GlassTide.TeamInfo;

namespace GlassTide;

// A key is the name of a value with "_h" (high first) or "_l" (low first); "element" and "create_date" have only one direction.
public partial class CardSort
{
    /// <summary>The list compares magics to the hundredth, the grid by whole numbers.</summary>
    const double FineMagic = 100, CoarseMagic = 1;

    /// <summary>All that decides a card's place, worked out once for each card and not for each comparison.</summary>
    readonly record struct Place(MemberCards Card, PersonaType PointKind, long Value, int Character, int Number);

    static bool IsUnsorted => m_sortItem == null || Character_CardSelect.isTutoMode;
    static bool IsAscending => m_sortItem?.EndsWith("_l", StringComparison.Ordinal) == true && ValueOf(FineMagic) != null;

    /// <summary>Whether point cards come before the other cards.</summary>
    public static bool isPointCardTop() => m_sortItem?.EndsWith("_h", StringComparison.Ordinal) == true && ValueOf(FineMagic) != null;

    /// <summary>Sorts cards into the order of <see cref="SortProc2"/>.</summary>
    public static void Sort(List<MemberCards> cards)
    {
        var order = new Order();
        var places = cards.ConvertAll(order.PlaceOf);
        CollectionsMarshal.AsSpan(places).Sort(order.Compare);
        for (int i = 0; i < cards.Count; i++)
            cards[i] = places[i].Card;
    }

    /// <summary>The comparator of the card list: negative puts the first card first.</summary>
    public static int SortProc2(MemberCards mc_a, MemberCards mc_b)
    {
        var order = new Order();
        return order.Compare(order.PlaceOf(mc_a), order.PlaceOf(mc_b));
    }

    /// <summary>Compares two kinds of card at their highest level.</summary>
    public static int SortProc2byID(string a, string b) =>
        SortProc2(Card_Collection.FullyGrown(a) ?? new() { name = a }, Card_Collection.FullyGrown(b) ?? new() { name = b });

    /// <summary>Compares two cells, which are named by their cards' ids. Without a chosen order the ids decide.</summary>
    public static int SortProc(SceneObject a, SceneObject b)
    {
        if (IsUnsorted || TeamInfo.s_inst?.GetCardItem(a.Name) is not { m_pi: { } kindA } cardA
            || TeamInfo.s_inst.GetCardItem(b.Name) is not { m_pi: { } kindB } cardB)
            return UIGridEx.SortByName(a, b);
        int result = ValueOf(CoarseMagic) is { } value ? value(cardB, kindB).CompareTo(value(cardA, kindA)) : 0;
        if (result == 0 && m_sortItem != ByDate && kindA.m_cid == kindB.m_cid)
            result = kindB.m_number.CompareTo(kindA.m_number);
        if (result == 0)
            result = string.CompareOrdinal(cardA.ID, cardB.ID);
        return IsAscending ? -result : result;
    }

    /// <summary>The value that the current key compares; null for an unknown key.</summary>
    static Func<MemberCards, PersonalityInfo, long>? ValueOf(double magicScale) => !Enum.TryParse(m_sortItem, out SortKeys key) ? null : key switch
    {
        level_h or level_l => (card, _) => card.Level,
        rare_h or rare_l => (_, kind) => (int)kind.m_rarity,
        spd_h or spd_l => (card, _) => card.Speed,
        pow_h or pow_l => (card, _) => card.Power,
        magics_h or magics_l => (card, kind) => Strength(kind.m_specialMagic, card.Level, magicScale),
        magicn_h or magicn_l => (card, kind) => Strength(kind.m_normalMagic, card.Level, magicScale),
        skil_h or skil_l => (card, _) => card.SkilExp,
        propertylevel_h => (card, kind) => kind.IsHaseProperty() ? card.ti.Lv : int.MinValue,
        propertylevel_l => (card, kind) => kind.IsHaseProperty() ? card.ti.Lv : int.MaxValue,
        hp_h or hp_l => (card, kind) => OwnedCards.SubCardValue(kind.m_hp, kind.m_hp_grow, card.Level),
        atk_h or atk_l => (card, kind) => OwnedCards.SubCardValue(kind.m_atk, kind.m_atk_grow, card.Level),
        def_h or def_l => (card, kind) => OwnedCards.SubCardValue(kind.m_def, kind.m_def_grow, card.Level),
        element => (_, kind) => kind.m_element == Element.None ? 0 : 100 - (int)kind.m_element,
        create_date => (card, _) => (card.create_date - ParamWatcher.unix_epoch).Ticks / TimeSpan.TicksPerSecond,
        _ => null,
    };

    static long Strength(Magic magic, int level, double scale) =>
        (long)((ParamWatcher.mst_magic_array[magic.m_id]?.pow ?? 0) * magic.CalcAttackRatio(level) * scale);

    /// <summary>The current key as a comparator. No two cards compare equal, so that the order never depends on the one before.</summary>
    sealed class Order
    {
        readonly Func<MemberCards, PersonalityInfo, long>? value = ValueOf(FineMagic);
        readonly bool isUnsorted = IsUnsorted, isAscending = IsAscending, isByDate = m_sortItem == ByDate;
        readonly bool arePointCardsLast = IsAscending || m_sortItem is ByDate or "element";

        public Place PlaceOf(MemberCards card)
        {
            if (card.m_pi is not { } kind)
                return new(card, PersonaType.None, 0, int.MaxValue, 0);
            int character = ParamWatcher.GetCharaNumber(kind.m_cid);
            return new(card, OwnedCards.PointKind(card), value?.Invoke(card, kind) ?? 0, character == -1 ? int.MaxValue : character, kind.m_number);
        }

        public int Compare(Place a, Place b)
        {
            if (isUnsorted)
                return ByIdentity(a, b);
            if (a.PointKind != PersonaType.None || b.PointKind != PersonaType.None)
                return a.PointKind == b.PointKind ? ByIdentity(a, b) : (a.PointKind - b.PointKind) * (arePointCardsLast ? 1 : -1);
            int result = b.Value.CompareTo(a.Value);
            if (result == 0 && isByDate)
                result = string.CompareOrdinal(a.Card.ID, b.Card.ID);
            if (result == 0)
                result = a.Character != b.Character ? a.Character.CompareTo(b.Character) : a.Number.CompareTo(b.Number);
            if (result == 0)
                result = ByIdentity(a, b);
            return isAscending ? -result : result;
        }

        static int ByIdentity(Place a, Place b) => string.CompareOrdinal(a.Card.ID, b.Card.ID) is not 0 and var byId ? byId : a.Card.No.CompareTo(b.Card.No);
    }
}
