/*
 * Walks through card, depot, present, exchange and gacha requests in random order and compares the
 * account with what the test expects. An action sends a request, returns early if it was refused,
 * and otherwise books the expected change with Gain and marks the outcome with Saw. Actions that
 * use cards up go through Choose, which loads them into TeamInfo, and UseUp, which sends the
 * request; TeamInfo's previews then tell the price and the growth. Draw and VisitGacha share the
 * stamp counters, and CheckAll compares the save as a whole.
 */
using System.Collections;
using static GlassTide.PersonalityInfo;

namespace GlassTide.Tests;

/// <summary>Cards, depot, presents, exchanges, codes, the gacha and event talks in random order: nothing is lost, nothing doubled.</summary>
public sealed class BelongingsWalk : Walk
{
    const int Cells = 8;

    /// <summary>
    /// Ids stay in here for the whole walk, so a present handed out a second time fails at once;
    /// usedCodes does the same for codes.
    /// </summary>
    readonly HashSet<long> receivedPresents = [];
    readonly HashSet<string> usedCodes = [];
    int unstampedDraws, stamps;
    /// <summary>
    /// Starts at the earliest date, so no draw counts double before a full sheet was handed in.
    /// </summary>
    DateTime feverEnd;

    static TeamInfo Team => TeamInfo.s_inst!;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void No_card_is_ever_lost(int seed)
    {
        // A small hand, so that it is full now and then.
        AccountSnapshot.ChangePlayer(player => player["max_personas"] = 24);
        SetCount("flt_medal", 600);
        // The words are the outcomes that the actions report with Saw, the numbers are refusal
        // statuses. An action that stands here several times gets more turns, so that draws keep
        // up with the cards that are used up.
        Run(seed, "composed spent gathered trait sold exchanged sub-sold stored fetched received bought code sheet auto used 4028 4041 4047 4095 4115 9001",
            Draw, Draw, Draw, Compose, SpendPoints, GatherPoints, GrowTrait, Sell, ChangeSubCards, Lock, Store, Store, Dress, Receive, Exchange,
            Exchange, UseCode, VisitGacha, Talk, Talk, UseItem);
    }

    protected override void CheckAll()
    {
        SaveInvariants.CheckCards();
        // The menu's number must agree with the box itself, whatever was received or won before.
        Assert.Equal(Box.Count, AskObject(Service.mainmenu(false)).GetLong("giftbox_num"));
    }

    /// <summary>
    /// Now and then an id that is no card of the hand, to bring refusals. The hand must not be
    /// empty.
    /// </summary>
    string AnyCard() => OneIn(15) ? Pick(["ffff", "depot-1", "pt_exp", "_sub_1"]) : Pick(Hand).GetText("persona_id");

    /// <summary>Mostly cards that came late, which are seldom in use; sometimes one twice.</summary>
    string[] AnyCards()
    {
        // The first 8 cards are left out four times in five. If nothing remains, an unknown id
        // takes their place, so the array is never empty.
        var ids = Some(Hand.Skip(OneIn(5) ? 0 : 8), Between(1, 2)).Select(card => card.GetText("persona_id")).DefaultIfEmpty("ffff").ToList();
        if (OneIn(6))
            ids.Add(OneIn(2) ? ids[0] : AnyCard());
        return [.. ids];
    }

    string AnySubCard() => $"_sub_{Pick([.. Owned["subpersonas"]!.Items.Select(sub => sub.GetLong("user_subpersona_id")), 99])}";

    /// <summary>Builds the card screens' store and chooses these cards in it, for its previews.</summary>
    void Choose(string[] ids)
    {
        // The order matters: the store is emptied, gets the deck reply as text, and then builds
        // its cards from it. One MoveNext runs the coroutine as far as its first yield.
        Team.TeamInfoDelete();
        Team.TeamInfoInit();
        TeamInfo.jsontext = Get(Service.deckload(0)).ToText();
        Team._init_personas().MoveNext();
        // Marks the cards that the previews count. Unknown ids give null, which OfType drops, and
        // an id that comes twice marks its card once.
        foreach (var card in ids.Select(Team.GetCardItem).OfType<TeamInfo.MemberCards>())
            card.PowerUpIndex = 1;
    }

    /// <summary>Sends an operation that uses the chosen cards up. False after a refusal.</summary>
    bool UseUp(string[] ids, Func<IEnumerator> operation)
    {
        // Takes a function and not an enumerator, because an enumerator runs only once and the
        // same request is sent again below.
        if (Send(operation()) is not { } reply)
            return false;
        var state = Look(Service.deckload(0));
        // The reply must already carry the state that a fresh load gives, key by key; otherwise
        // the screens would show old cards.
        Assert.All(state.Keys, key => Assert.Equal(state[key]!.ToText(), reply[key]!.ToText()));
        // Team still holds the cards from before the request, so those that are gone from the save
        // can be looked up here.
        foreach (var card in ids.Select(Team.GetCardItem))
        {
            Assert.False(card!.isLock);
            Gain(card.name, -1);
        }
        // The cards are used up, so sending the same request again must be refused and not pay
        // twice.
        Assert.Null(Send(operation()));
        return true;
    }

    void Draw()
    {
        // With more than 18 cards only one try in four goes on, which leaves room in the hand of
        // 24 for other actions.
        if ((Hand.Count > 18 && !OneIn(4)) || Send(Service.gacha("g_memory", false, "jewel", 1)) is not { } reply)
            return;
        Gain(reply["rewards"]!.Items);
        unstampedDraws++;
    }

    void Compose()
    {
        string id = AnyCard();
        string[] materials = AnyCards();
        Choose(materials);
        // A null at the end of the list must do no harm; the service has to pass over it.
        if (!UseUp(materials, () => Service.cardcombine(id, [.. materials, null])))
            return;
        // `before` comes from the store that Choose filled ahead of the request, `after` from the
        // save.
        var (before, after) = (Team.GetCardItem(id)!, TeamInfo.MemberCards.ReadJson(CardWithId(id)));
        // The preview returns how often the level limit rises, by 10 each: a card with limit 60
        // and a result of 1 ends at 70.
        int maxLevel = before.m_pi!.m_lvMax + 10 * Team.GetExpCompoiste(before, out int exp, out int speed, out int skill);
        Assert.Equal(maxLevel, after.MaxLevel);
        // Experience stops at what the highest level needs, here the raised one: 100 + 50 with
        // room for 120 gives 120. The other two kinds stop at their own fixed limits.
        Assert.Equal(Math.Min(before.Exp + exp, ParamWatcher.mst_lvup_persona_array.GetExpInLv(maxLevel)), after.Exp);
        Assert.Equal(Math.Min(before.SpedExp + speed, ParamWatcher.mst_lvup_persona_spd_array.GetExpInLv(before.m_pi.m_spdMax)), after.SpedExp);
        Assert.Equal(Math.Min(before.SkilExp + skill, ParamWatcher.mst_lvup_persona_skill_array.GetExpInLv(SkillLvMax)), after.SkilExp);
        Gain("gold", -Team.GetPriceCompoiste());
        Saw("composed");
    }

    static int Points(string kind) => GetExpPintCard(Owned["point_personas"], kind, Find(kind)!.m_personaType);

    void SpendPoints()
    {
        var before = TeamInfo.MemberCards.ReadJson(Pick(Hand));
        // Worked out before the request, since the card's experience and the points change with
        // it.
        int points = Points("pt_exp"), level = before.Level + Between(0, 3), needed = GetLvDifferenceToNeedPoint(before.Exp, level, PersonaType.Expup);
        if (Send(Service.pointcombine("pt_exp", before.ID, level)) == null)
            return;
        // The card must stand exactly at the level asked for, paid with just the points needed to
        // get there.
        Assert.Equal((level, points - needed), (TeamInfo.MemberCards.ReadJson(CardWithId(before.ID)).Level, Points("pt_exp")));
        Gain("gold", -GetLvDifferenceToNeedSion(needed, PersonaType.Expup));
        Saw("spent");
    }

    void GatherPoints()
    {
        string kind = Pick(["pt_exp", "pt_spd", "pt_skl"]);
        // Prefers an mt_sand card, so that the walk spends fewer of its other cards on points.
        string[] materials = [Hand.FirstOrDefault(card => card.GetText("mst_persona_id") == "mt_sand")?.GetText("persona_id") ?? AnyCard()];
        int before = Points(kind);
        Choose(materials);
        if (!UseUp(materials, () => Service.pointexchange(kind, materials)))
            return;
        // One unit of the preview is worth 10 points: a preview of 3 adds 30.
        Assert.Equal(before + 10 * Team.GetPointCompoiste(Find(kind)!.m_personaType), Points(kind));
        Saw("gathered");
    }

    void GrowTrait()
    {
        var card = Pick(Hand);
        if (Send(Service.tokuseigrow(card.GetText("persona_id"))) == null)
            return;
        // The card was read before the growth, so its level plus one names the price: from level 2
        // the rows of "cost_03" are paid.
        foreach (var relic in ParamWatcher.mst_item_set_array.Where(row => row.item_set_id == $"cost_{card.GetLong("tokusei_lv") + 1:00}"))
            Gain(relic.mst_item_id, -relic.item_count);
        Saw("trait");
    }

    void Sell()
    {
        string[] ids = AnyCards();
        // Drawn once and kept, because UseUp calls the operation twice and both calls must be the
        // same request.
        bool forGold = OneIn(2);
        Choose(ids);
        if (!UseUp(ids, () => forGold ? Service.cardsell(ids, false) : Service.cardexchange(ids)))
            return;
        Saw(forGold ? "sold" : "exchanged");
        Gain(forGold ? "gold" : "flt_medal", forGold ? Team.GetPriceSell() : Team.GetPriceExchage());
        // Relics come back only from an exchange, for cards with a trait, by its level: level 3
        // gives the rows of "back_03". A sale for gold filters all cards out.
        foreach (var card in ids.Select(Team.GetCardItem).Where(card => !forGold && card!.m_pi!.IsHaseProperty()))
            foreach (var relic in ParamWatcher.mst_item_set_array.Where(row => row.item_set_id == $"back_{card!.ti.Lv:00}"))
                Gain(relic.mst_item_id, relic.item_count);
    }

    void ChangeSubCards()
    {
        string id = AnySubCard();
        Choose([id]);
        var sub = Team.GetCardItem(id);
        // Another card of the same name, or the card itself if there is none.
        string twin = Team.m_MemberCardList.Find(other => other.name == sub?.name && other != sub)?.ID ?? id;
        // One request leads to the next: if the sale is not tried or is refused, combining is
        // tried, and if that is refused too, a growth. So one accepted change is booked at most.
        if (OneIn(3) && UseUp([id], () => Service.cardsell([id], true)))
        {
            Gain("submedal_zero", Team.GetPriceExchageSub());
            Saw("sub-sold");
        }
        else if (!UseUp([twin], () => Service.subcardcombine(id, twin)) && Send(Service.subcardgrow(id)) != null)
        {
            // The key names the level that is reached: a card of level 4 pays the row that ends in
            // "_05".
            var step = ParamWatcher.mst_subpersona_grow_array[$"{sub!.m_pi!.m_subpersona_grow_id}_{sub.Level + 1:00}"]!;
            // The medal's name comes from the character's: "sc_kai" pays with "submedal_kai".
            Gain(sub.charaname.Replace("sc_", "submedal_"), -(long)step.count_sub);
            Gain("submedal_zero", -(long)step.count_zero);
        }
    }

    /// <summary>
    /// Locked cards are what make later requests fail with 4115, and give the lock check in UseUp
    /// something to find.
    /// </summary>
    void Lock() => Send(OneIn(2) ? Service.cardlock(AnyCards(), [], false) : Service.cardlock([], AnyCards(), false));

    /// <summary>Between the hand, box 1 and box 2, which has to be bought first.</summary>
    void Store()
    {
        int from = Pick([0, 0, 1, 2]), to = Pick([0, 1, 1, 2]);
        string[] ids = from == 0 ? AnyCards() : [.. Some(BoxCards(from), Between(1, 2)).Select(card => card.GetText("persona_id"))];
        string[] before = AllCards();
        if (Send(Service.depotsave(from, to, ids)) == null)
            return;
        // Moving may change the place of a card, but not its growth, trait or lock. The lists are
        // sorted, so the order in hand and boxes does not count.
        Assert.Equal(before, AllCards());
        // The limit of the hand is checked only when cards came back to it; filling a box cannot
        // break it.
        Assert.True(to != 0 || Hand.Count <= Me.GetLong("max_personas"));
        foreach (var box in Look(Service.depotlist())["depots"]!.Items)
        {
            int number = JsonUtil.GetInt(box, "depot_no");
            Assert.Equal((BoxCards(number).Count, BoxCards(number).Count),
                (JsonUtil.GetInt(box, "depot_count"), Look(Service.depotload(number))["personas"]!.Count));
        }
        // The cards have left their place, so the same move again must be refused.
        Assert.Null(Send(Service.depotsave(from, to, ids)));
        Saw(from == 0 ? "stored" : to == 0 ? "fetched" : "moved");

        static IReadOnlyList<Json> BoxCards(int box) => SaveCommit.ReadServerState()["depot"]?["boxes"]?[$"{box}"]?.Items ?? [];

        static string[] AllCards() =>
            [.. Hand.Concat(Stored).Select(card => Listed(Json.Array(card), [.. SaveInvariants.Growth, "tokusei_lv", "locked"])).Order()];
    }

    /// <summary>Another card, a booster and a sub card for one character, who then leads the deck and the tour team.</summary>
    void Dress()
    {
        var card = Pick(Hand);
        string hero = card.GetText("mst_chara_id"), id = card.GetText("persona_id");
        // Cards without a character, such as materials, cannot lead a deck.
        if (hero == "")
            return;
        var arg = new EndPoints.decksave_arg { decks = { [0] = 1, [1] = 1001 }, deck = { [1] = hero, [101] = hero }, deckc = { [1] = id, [101] = id } };
        arg.charas[hero] = new() { persona_id = id, boosters = OneIn(3) ? [new() { persona_id = AnyCard(), position = "hp1" }] : null };
        Send(Service.decksave(arg, Between(0, 1)));
        Send(Service.subcardsave(id, [new() { m_user_subpersona_id = Between(1, 14), m_position = "ap1" }]));
        // Saving with 0 or with 1 must leave the chosen deck type at 0.
        Assert.Equal(0, Owned["deck"]!.GetLong("deck_type"));
    }

    void Receive()
    {
        var listed = Send(Service.giftboxlist())?["presents"]!.Items ?? [];
        // Adds a random id, which may be unknown or already received; Union keeps it from standing
        // in the list twice.
        int[] ids = [.. Some(listed, 3).Select(present => JsonUtil.GetInt(present, "user_present_box_id")).Union([Between(0, 20)])];
        int cards = Hand.Count;
        // Only a result of 0 means that the present was taken; others stay in the box and may come
        // again.
        foreach (var present in Send(Service.giftboxopen(ids))?["presents"]!.Items.Where(present => present.GetLong("drop_result") == 0) ?? [])
        {
            Assert.True(receivedPresents.Add(present.GetLong("user_present_box_id")));
            Saw("received");
        }
        // Opening presents takes no card away and fills the hand only up to its limit. Max covers
        // a hand that is already over it.
        Assert.InRange(Hand.Count, cards, Math.Max(cards, Me.GetLong("max_personas")));
    }

    void Exchange()
    {
        var offers = Look(Service.privilegelist(OneIn(3) ? "item" : null))["privileges"]!.Items;
        // A limit of 0 means that there is none, so the count is free there.
        Assert.All(offers, offer => Assert.True(offer.GetLong("ex_limit") == 0 || offer.GetLong("ex_count") <= offer.GetLong("ex_limit")));
        var offer = Pick(offers);
        int count = Between(1, 2);
        if (Send(Service.privilegeopen(offer.GetText("mst_privilege_id"), count)) == null)
            return;
        // The offer was read before the purchase; reward and price both count once per piece
        // bought.
        Gain(offer["rewards"]!.Items, count);
        Gain(offer.GetText("mst_item_id"), -offer.GetLong("need_point") * count);
        Saw("bought");
    }

    void UseCode()
    {
        var code = Pick(Shipped("server/presents")["code"]!.Items);
        // One try in four sends an unknown code, which is refused, so the lines below run for the
        // code that was picked.
        if (Send(Service.use_serialcode(OneIn(4) ? "TADAIMA" : code.GetText("id"))) == null)
            return;
        Assert.True(usedCodes.Add(code.GetText("id")));
        Gain(code["rewards"]!.Items);
        Saw("code");
    }

    void VisitGacha()
    {
        if (Send(Service.gachas()) == null)
            return;
        var left = feverEnd - Clock.UtcNow;
        // Draws become stamps at the visit, not when they are made, and count double while the
        // fever lasts: 3 stamps and 2 draws give 7, but 5 and 2 stop at 8 cells. A time left of
        // more than 31 minutes does not count as fever.
        int now = Math.Min(stamps + unstampedDraws * (left > TimeSpan.Zero && left <= TimeSpan.FromMinutes(31) ? 2 : 1), Cells);
        // Pays only the newly stamped cells: from 3 to 7 stamps these are the fourth to the
        // seventh.
        Gain(Shipped("server/gachas")["sheet"]![0]["rewards"]!.Items.Take(stamps..now));
        stamps = now;
        unstampedDraws = 0;
        Assert.Equal(stamps, Look(Service.gacha_sheet("g_dawn", false))["sheet_items"]!.Items.Sum(cell => cell.GetLong("is_stamped")));
        if (Send(Service.gacha_sheet("g_dawn", true)) == null)
            return;
        // A sheet can be handed in from 5 stamps on. Only a full one starts the fever of 30
        // minutes, and the sheet begins again at 0 either way.
        Assert.InRange(stamps, 5, Cells);
        feverEnd = stamps == Cells ? Clock.UtcNow.AddMinutes(30) : feverEnd;
        stamps = 0;
        Saw("sheet");
    }

    /// <summary>Cards from talks may be composed, sold or exchanged at once.</summary>
    void Talk()
    {
        if (OneIn(5))
            Send(Service.gamesetting([Between(0, 1), Between(0, 3), -1, Between(0, 3)]));
        var host = Pick(Look(Service.event_communities(Pick(["c1", "c2"])))["communities"]!.Items);
        var rewards = Send(Service.event_community(host.GetText("mst_event_community_id")))?["rewards"]!.Items ?? [];
        // Books all rewards first; the loop then takes back the cards that were used up on
        // arrival.
        Gain(rewards);
        foreach (var used in rewards.Where(reward => reward.GetLong("auto_action") != 0))
        {
            // The card never reaches the hand, so it is built from the reward's name and level
            // limit to ask TeamInfo for its price.
            TeamInfo.MemberCards[] card =
                [TeamInfo.MemberCards.ReadJson(new() { ["mst_persona_id"] = used["name"], ["persona_max_level"] = used["persona_max_level"] })];
            Gain(card[0].name, -1);
            // Only these two actions pay something that is booked here; with the others the card
            // is just gone.
            if (used.GetLong("auto_action") == (int)RewardInfo.AutoActioin.Sale)
                Gain("gold", TeamInfo.GetPriceSell(card));
            if (used.GetLong("auto_action") == (int)RewardInfo.AutoActioin.ItemExchange)
                Gain("flt_medal", TeamInfo.GetPriceExchage(card));
            Saw("auto");
        }
    }

    void UseItem()
    {
        string type = Pick(["bp_repair", "bp_repair_item", "ep_recover", "depot_extension", "continue"]);
        if (Send(Service.item_use(type, "bp_capsule", null)) == null)
            return;
        bool isCapsule = type == "bp_repair_item";
        // The capsule is sent along with each type, but only bp_repair_item uses it up. The others
        // cost jewels, at the count in the shipped settings.
        Gain(isCapsule ? "bp_capsule" : "jewel", isCapsule ? -1 : -Shipped("login_check")["settings"]!["use_item"]![type]!.GetLong("count"));
        Saw("used");
    }
}
