using static GlassTide.PersonalityInfo;

namespace GlassTide;

// What the cards that the player has chosen cost or yield, before the server is asked. The embedded server calls the same static
// functions, so that a preview is what happens. Sums go over 64 bits: a full depot of trained cards holds more experience than
// 32 bits can.
public partial class TeamInfo
{
    const int MostGoldForACard = 50000;

    public partial class MemberCards
    {
        /// <summary>Gold that it costs to use the card up in a composition.</summary>
        public int PriceComposite => AtLevel(m_pi?.m_compositePrice);

        /// <summary>Gold that it brings.</summary>
        public int PriceSell => Math.Min(AtLevel(m_pi?.m_sellPrice), MostGoldForACard);

        /// <summary>Medals that it brings.</summary>
        public int PriceExchange => m_pi is { } info ? info.m_exchangePrice * (LimitBreaks(info) + 1) : 0;

        /// <summary>The same for a sub card.</summary>
        public int PriceExchangeSub => (int)(ParamWatcher.GetSubCardGrowth(m_pi?.m_subpersona_grow_id, Level)?.sell_zero ?? 0);

        /// <summary>Each level adds half the price.</summary>
        int AtLevel(int? price) => (int)((price ?? 0) * ((Level - 1) * 50 / 100f + 1));

        /// <summary>How many limit breaks the card has after it took in the chosen ones.</summary>
        internal int LimitBreaksWith(IEnumerable<MemberCards> materials)
        {
            if (m_pi is not { } info)
                return 0;
            int more = materials.Sum(card => (card.name == name ? 1 : 0) + (card.m_pi?.GetCompositeLimitBreakRarity >= 0 ? 1 : 0));
            return Math.Min(LimitBreaks(info) + more, info.m_limitbreak);
        }
    }

    public int GetPriceCompoiste() => GetPriceCompoiste(Ticked);

    public int GetPriceSell() => GetPriceSell(Ticked);

    public int GetPriceExchage() => GetPriceExchage(Ticked);

    public int GetPriceExchageSub() => GetPriceExchageSub(Ticked);

    public int GetPointCompoiste(PersonaType masterPointMard) => GetPointCompoiste(Ticked, masterPointMard);

    public int GetExpCompoiste(MemberCards mc, out int exp, out int expSp, out int expSk) =>
        GetExpCompoiste(Ticked, mc, out exp, out expSp, out expSk);

    public void GetRelicExchage(Dictionary<string, List<string>> tokuseiGrow, Dictionary<string, List<string>> tokuseiGrowItemSets,
        out int sr, out int r, out int n) => GetRelicExchage(Ticked, tokuseiGrow, tokuseiGrowItemSets, out sr, out r, out n);

    public static int GetPriceCompoiste(IEnumerable<MemberCards> chosen) => Whole(chosen.Sum(card => (long)card.PriceComposite));

    public static int GetPriceSell(IEnumerable<MemberCards> chosen) => Whole(chosen.Sum(card => (long)card.PriceSell));

    public static int GetPriceExchage(IEnumerable<MemberCards> chosen) => Whole(chosen.Sum(card => (long)card.PriceExchange));

    public static int GetPriceExchageSub(IEnumerable<MemberCards> chosen) => Whole(chosen.Sum(card => (long)card.PriceExchangeSub));

    /// <summary>What the chosen cards add to a point card of that kind.</summary>
    public static int GetPointCompoiste(IEnumerable<MemberCards> chosen, PersonaType masterPointMard) => masterPointMard switch
    {
        PersonaType.Expup => Points(chosen, card => card.Exp, info => info.m_compositeCardExp),
        PersonaType.Speedup => Points(chosen, card => card.SpedExp, info => info.m_compositeSpdExp),
        PersonaType.Skilup => Points(chosen, card => card.SkilExp, info => info.m_compositeSkillExp),
        _ => 0,
    };

    /// <summary>
    /// The experience that the chosen cards give to a base card; those of its own element give half as much again. Returns the base
    /// card's limit breaks afterwards.
    /// </summary>
    public static int GetExpCompoiste(IEnumerable<MemberCards> chosen, MemberCards mc, out int exp, out int expSp, out int expSk)
    {
        // Each group is rounded by itself.
        var groups = chosen.ToLookup(card => card.m_pi?.m_element is null or Element.None ? Element.None
            : card.m_pi.m_element == mc.m_pi?.m_element ? mc.m_pi.m_element : Element.Count);
        long cards = 0, speeds = 0, skills = 0;
        foreach (var group in groups)
        {
            var (own, given) = Sums(group, card => card.Exp, info => info.m_compositeCardExp);
            cards += group.Key is Element.None or Element.Count ? given + own * 7 / 10 : (21 * own + 30 * given) / 20;
            (own, given) = Sums(group, card => card.SpedExp, info => info.m_compositeSpdExp);
            speeds += given + own * 7 / 10;
            (own, given) = Sums(group, card => card.SkilExp, info => info.m_compositeSkillExp);
            skills += given + own * 7 / 10;
        }
        exp = Whole(cards);
        expSp = Whole(speeds);
        expSk = Whole(skills);
        return mc.LimitBreaksWith(chosen);
    }

    /// <summary>The relics of the three ranks that come back for the traits of the chosen cards.</summary>
    /// <param name="tokuseiGrow">Growth id of a trait to the ids of its rows.</param>
    /// <param name="tokuseiGrowItemSets">Item set to the ids of its rows.</param>
    public static void GetRelicExchage(IEnumerable<MemberCards> chosen, Dictionary<string, List<string>> tokuseiGrow,
        Dictionary<string, List<string>> tokuseiGrowItemSets, out int sr, out int r, out int n)
    {
        var relics = chosen.Where(card => card.m_pi?.IsHaseProperty() == true).SelectMany(card =>
            Rows(tokuseiGrow, TokuseiInfo.FindGrowID(card.m_pi!.m_tokuseiId), ParamWatcher.mst_tokusei_grow_array)
                .Where(step => step.level == card.ti.Lv)
                .SelectMany(step => Rows(tokuseiGrowItemSets, step.sel_item_set_id, ParamWatcher.mst_item_set_array)))
            .ToLookup(set => (int)(ParamWatcher.mst_item_array[set.mst_item_id]?.tokusei_rank ?? 0), set => (long)set.item_count);
        sr = Whole(relics[3].Sum());
        r = Whole(relics[2].Sum());
        n = Whole(relics[1].Sum());
    }

    static IEnumerable<T> Rows<T>(Dictionary<string, List<string>> groups, string? group, QuorinMaster.Master<T, string> table)
        where T : class, new() => (groups.GetValueOrDefault(group ?? "") ?? []).Select(id => table[id]).OfType<T>();

    static int Points(IEnumerable<MemberCards> chosen, Func<MemberCards, int> own, Func<PersonalityInfo, int> given)
    {
        var sums = Sums(chosen, own, given);
        return Whole((sums.Own * 7 / 10 + sums.Given) / 10);
    }

    /// <summary>The experience that cards have gathered, and what their kind gives as material.</summary>
    static (long Own, long Given) Sums(IEnumerable<MemberCards> cards, Func<MemberCards, int> own, Func<PersonalityInfo, int> given)
    {
        (long Own, long Given) sums = default;
        foreach (var card in cards)
            sums = (sums.Own + own(card), sums.Given + (card.m_pi == null ? 0 : given(card.m_pi)));
        return sums;
    }

    static int Whole(long sum) => (int)Math.Clamp(sum, int.MinValue, int.MaxValue);
}
