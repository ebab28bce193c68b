/*
 * Grows cards in four ways: by feeding them other cards, by spending the points of a point card,
 * by gathering points into a point card, and by paying relics for a trait level. Each operation
 * runs inside Account.Change. Base and Materials look up and check most of the cards, and Tracks
 * links a persona type to its experience key, level table and cap. Feed and TryGather neither
 * check, charge for nor remove the materials, so whoever calls them must do that.
 */
using static GlassTide.PersonalityInfo;

namespace GlassTide.Server;

/// <summary>How cards grow: by other cards, by points and by relics. Prices and gains come from the functions that the screens preview with.</summary>
static class Composition
{
    /// <summary>A point card stores ten times what the screens show.</summary>
    const int PointScale = 10;

    /// <summary>The three ways in which a card grows. A point card gathers for one of them.</summary>
    static readonly Dictionary<PersonaType, Track> Tracks = new()
    {
        [PersonaType.Expup] = new("persona_exp", () => ParamWatcher.mst_lvup_persona_array, card => JsonUtil.GetInt(card, "persona_max_level")),
        [PersonaType.Speedup] = new("persona_spd_exp", () => ParamWatcher.mst_lvup_persona_spd_array, card => Hand.Kind(card).m_spdMax),
        [PersonaType.Skilup] = new("persona_skill_exp", () => ParamWatcher.mst_lvup_persona_skill_array, _ => SkillLvMax),
    };

    /// <summary>Gives a card the limit breaks and the experience of the materials.</summary>
    public static void Feed(Json card, List<Json> materials)
    {
        // One call yields the limit breaks as its result and the three sums of experience through
        // the out parameters.
        int breaks = TeamInfo.GetExpCompoiste(ForPrices(materials), TeamInfo.MemberCards.ReadJson(card), out int exp, out int speed, out int skill);
        // The cap must rise before experience is added, because the Expup track reads
        // persona_max_level as its cap. In the other order, experience from these materials would
        // be cut at the old cap.
        card.KeepBest("persona_max_level", Hand.Kind(card).m_lvMax + SaveEntries.LevelsPerBreak * breaks);
        Tracks[PersonaType.Expup].Add(card, exp);
        Tracks[PersonaType.Speedup].Add(card, speed);
        Tracks[PersonaType.Skilup].Add(card, skill);
    }

    /// <summary>Adds the materials' points to a point card. False if that is full.</summary>
    public static bool TryGather(Json pointCard, List<Json> materials)
    {
        var type = Hand.Kind(pointCard).m_personaType;
        string key = Tracks[type].PointKey;
        // Only a card that is already full is turned away. One that stands just below PointCardMax
        // still takes the materials.
        if (pointCard.GetLong(key) >= PointCardMax)
            return false;
        // A computed 30 points is stored as 300. If only 100 are missing to PointCardMax, 100 are
        // added and the other 200 are lost. The cast to long keeps the multiplication from
        // overflowing an int.
        pointCard[key] = Math.Min(pointCard.GetLong(key) + (long)PointScale * TeamInfo.GetPointCompoiste(ForPrices(materials), type), PointCardMax);
        return true;
    }

    public static List<TeamInfo.MemberCards> ForPrices(List<Json> cards) => cards.ConvertAll(TeamInfo.MemberCards.ReadJson);

    [Operation("card/card_composite")]
    static Json Compose(Json request) => Account.Change(account =>
    {
        var card = Base(account.Hand, request.GetText("base_persona_id"));
        // The card itself is passed as the target, so that it cannot be among its own materials.
        var materials = Materials(account.Hand, request, "composite_personas", "composite_select_count", kind => kind.IsCompositeMaterialOk, card);
        int rarity = (int)Hand.Kind(card).m_rarity;
        // A card whose rarity equals the material's limit passes: with a limit of 3, rarity 3 is
        // accepted and rarity 4 refused. One unfit limit break material refuses the whole request.
        Refusal.If(materials.Select(Hand.Kind).Any(kind => kind.IsCompositeLimitBreak && rarity > kind.GetCompositeLimitBreakRarity),
            Status.CannotGrow, "the card is too rare for that limit break");
        account.Items.Pay(Items.Gold, TeamInfo.GetPriceCompoiste(ForPrices(materials)));
        Feed(card, materials);
        account.Hand.Remove(materials);
    }).WithState();

    [Operation("card/point_composite")]
    static Json SpendPoints(Json request) => Account.Change(account =>
    {
        var pointCard = account.Hand.PointCard(request.GetText("point_mst_persona_id"), Status.NothingToCompose);
        var card = Base(account.Hand, request.GetText("user_persona_id"));
        var type = Hand.Kind(pointCard).m_personaType;
        var track = Tracks[type];
        int target = JsonUtil.GetInt(request, "level"), exp = JsonUtil.GetInt(card, track.Key);
        // The target must lie above the present level and not above the cap. At level 5 with a cap
        // of 40, levels 6 to 40 pass, while 5 and 41 are refused.
        Refusal.If(target <= track.Levels().GetLvInExp(exp, 1) || target > track.Cap(card), Status.CannotGrow, $"level {target} is not within reach");
        // The need is worked out from the present experience, not from the present level. The
        // result is in the stored unit, so PointScale plays no part here: 300 points lower the
        // point card by 300 and count as 300 experience.
        int points = GetLvDifferenceToNeedPoint(exp, target, type);
        Refusal.If(points > pointCard.GetLong(track.PointKey), Status.CannotPay, $"it takes {points} points");
        // The gold follows from the number of points, not from the number of levels.
        account.Items.Pay(Items.Gold, GetLvDifferenceToNeedSion(points, type));
        pointCard.Increase(track.PointKey, -points);
        track.Add(card, points);
    }).WithState();

    [Operation("card/point_exchange")]
    static Json GatherPoints(Json request) => Account.Change(account =>
    {
        var pointCard = account.Hand.PointCard(request.GetText("base_mst_persona_id"), Status.NothingToCompose);
        var type = Hand.Kind(pointCard).m_personaType;
        var materials = Materials(account.Hand, request, "personas", "card_point_select_count", kind => kind.IsExpPintCardMatch(type), pointCard);
        // TryGather has already added the points when it returns true, so the materials must be
        // removed afterwards, or they could be used again.
        if (!TryGather(pointCard, materials))
            throw new Refusal(Status.CannotGrow, "the point card is full");
        account.Hand.Remove(materials);
    }).WithState();

    [Operation("card/tokusei_grow")]
    static Json GrowTrait(Json request) => Account.Change(account =>
    {
        var card = account.Hand.Card(request.GetText("user_persona_id"), Status.NothingToCompose);
        int next = JsonUtil.GetInt(card, "tokusei_lv") + 1;
        // The steps are keyed by the level they lead to. A missing step for the next level is what
        // ends the growth.
        if (TokuseiInfo.Find(Hand.Kind(card).m_tokuseiId) is not { } trait || !trait.m_growLvArray.TryGetValue(next, out var step))
            throw new Refusal(Status.CannotGrow, "the card has no trait that could grow");
        // An item set can span several rows, and each row is paid.
        foreach (var relic in ParamWatcher.mst_item_set_array.Where(row => row.item_set_id == step.com_item_set_id))
            account.Items.Pay(relic.mst_item_id, relic.item_count);
        // The second effect begins one level above the release, and the window goes there at once.
        bool opensSecondEffect = trait.m_param?.Length >= 2 && next == trait.m_growLv[1] && next < trait.m_growLvMax;
        // With m_growLv[1] = 5 and m_growLvMax = 10, growing from 4 stores 6, though only the
        // relics of step 5 were paid. If m_growLvMax is 5 too, 5 is stored, so the extra level
        // cannot pass the maximum.
        card["tokusei_lv"] = opensSecondEffect ? next + 1 : next;
    }).WithState();

    static Json Base(Hand hand, string id)
    {
        // Point cards are named by mst_persona_id. Testing for them before the lookup gives them
        // the status CannotGrow instead of NothingToCompose.
        Refusal.If(hand.PointCards.Any(card => card.GetText("mst_persona_id") == id), Status.CannotGrow, "a point card does not grow");
        var card = hand.Card(id, Status.NothingToCompose);
        Refusal.If(!Hand.Kind(card).IsCompositeMasterOK, Status.CannotGrow, "that card is only material");
        return card;
    }

    static List<Json> Materials(Hand hand, Json request, string key, string limitSetting, Func<PersonalityInfo, bool> isFit, Json target)
    {
        var materials = request.ChosenCards(key, limitSetting, Status.NothingToCompose).ConvertAll(id => hand.Card(id, Status.NothingToCompose));
        Refusal.If(materials.Contains(target), Status.NothingToCompose, "a card cannot take itself in");
        Refusal.If(!materials.Select(Hand.Kind).All(isFit), Status.NothingToCompose, "a card is no material for that");
        // The last check covers cards in use and locked cards. The materials are still in the hand
        // on return, and the caller removes them after using them.
        materials.ForEach(card => Locks.CheckSpendable(hand, card, Status.MaterialInUse));
        return materials;
    }

    /// <param name="Key">Of the experience in a card.</param>
    /// <param name="Cap">The highest level of a card.</param>
    sealed record Track(string Key, Func<QuorinMaster.MasterLv<MstLvup>> Levels, Func<Json, int> Cap)
    {
        /// <summary>
        /// The key "persona_exp" becomes "point_persona_exp", so a point card keeps its points
        /// apart from experience of its own.
        /// </summary>
        public string PointKey => "point_" + Key;

        /// <summary>Cut at the cap, because lists derive levels from experience without looking at it.</summary>
        public void Add(Json card, long exp) => card.KeepBest(Key, Math.Min(card.GetLong(Key) + exp, Levels().GetExpInLv(Cap(card))));
    }
}
