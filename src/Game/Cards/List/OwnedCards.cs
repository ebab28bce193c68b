using System.Collections;
using static GlassTide.PersonalityInfo;
using static GlassTide.TeamInfo;
using static GlassTide.TeamInfo.MemberCards;

namespace GlassTide;

/// <summary>What the card list, the power-up screen and the sale screen all need to know about the player's cards.</summary>
public static class OwnedCards
{
    /// <summary>The values of <see cref="TeamMembers.Type"/>.</summary>
    public const int NormalDeck = 0, HomeDeck = -1;

    /// <summary>The item that power-ups are paid with.</summary>
    public const string Gold = "gold";

    /// <summary>The levels that one limit break adds.</summary>
    public const int LevelsPerBreak = 10;

    static TeamInfo Team => s_inst!;

    /// <summary>Still owned, and neither a sub card nor a point card.</summary>
    public static bool IsMainCard(MemberCards card) => !card.IsGone && card.m_pi is { m_isSUB: false, IsPointCard: false };

    public static bool IsBooster(MemberCards card) => BoosterDeck.CheckEquiped(card.ID) != null;

    /// <summary>Whether a main card carries this sub card.</summary>
    public static bool IsCarried(MemberCards subCard) => Team.subPersonasUseCounter.GetValueOrDefault(subCard.ID) > 0;

    public static bool IsRare(MemberCards card) => card.m_pi?.m_rarity >= Rarity.SR;

    public static bool HasTrait(MemberCards card) => card.m_pi?.IsHaseProperty() == true;

    /// <summary>None for all cards but point cards.</summary>
    public static PersonaType PointKind(MemberCards? card) => card?.m_pi is { IsPointCard: true } info ? info.m_personaType : PersonaType.None;

    /// <summary>The enemies' variants of the rarities count as the plain ones; SP becomes none.</summary>
    public static int PlainRarity(int rarity) => rarity >= (int)Rarity.SP ? rarity - (int)Rarity.NE : rarity;

    /// <summary>The number of cards that count against <see cref="Capacity"/>.</summary>
    public static int CountHeld(bool subCards) => Team.m_MemberCardList.Count(card => subCards ? card.isSUB && !card.IsGone : IsMainCard(card));

    public static int Capacity(bool subCards) => JsonUtil.GetInt(ParamWatcher.playerInfo, subCards ? "max_subpersonas" : "max_personas");

    /// <summary>The HP, attack or defence of a sub card at a level.</summary>
    public static int SubCardValue(float start, float growth, int level) => (int)MathF.Ceiling(start + start * growth * (level - 1) / 100);

    /// <summary>How often a sub card's limit can be broken: once for each ten rows of its growth table beyond the first ten.</summary>
    public static int SubLimitBreakMax(MemberCards subCard)
    {
        int rows = 0;
        while (ParamWatcher.GetSubCardGrowth(subCard.m_pi?.m_subpersona_grow_id, rows + 1) != null)
            rows++;
        return (rows - LevelsPerBreak) / LevelsPerBreak;
    }

    public static int SubLimitBreaks(MemberCards subCard) => subCard.scs?.FirstOrDefault()?.m_lb_count ?? 0;

    public static bool IsFullyBrokenSubCard(MemberCards card) => card.isSUB && SubLimitBreaks(card) >= SubLimitBreakMax(card);

    /// <summary>A coroutine that builds the team data, from the kept deck reply or from a new one. A failure restarts the game.</summary>
    public static IEnumerator Load(bool isHome)
    {
        Team.TeamInfoInit();
        if (string.IsNullOrEmpty(jsontext))
        {
            var reply = new ServiceReply();
            yield return reply.Of(EndPoints.s_inst!.deckload(0));
            if (reply.Status != 0)
            {
                yield return ErrDlg.OpenSAErr(reply.Status);
                SceneLoader.GoHomeWithLogin();
                // The restart destroys the caller, which must not go on without cards.
                while (true)
                    yield return null;
            }
            jsontext = reply.Text;
            BoosterDeck.SetData(reply.Text);
        }
        yield return Team._init_personas();
        yield return Team._init_charas(isHome);
    }

    /// <summary>The ids of the cards that the members of the normal decks would fight with.</summary>
    public static HashSet<string?> CardsHeldInDecks() =>
        [.. Team.m_TeamMembers.Where(member => member.Type == NormalDeck).Select(member => member.CardOrDefault)];

    public static HashSet<string?> CardsInHomeSlots() => [.. Team.m_TeamMembers.Where(member => member.Type == HomeDeck).Select(member => member.Card)];

    /// <summary>The ids of the cards that those members have in their slots or as their default cards.</summary>
    public static HashSet<string?> CardsNamedBy(IEnumerable<TeamMembers> members) => [.. members.SelectMany(member => new[] { member.Card, member.defID })];

    /// <summary>Marks the cards that may not be used up or stored: those of all decks, of booster slots and of the home deck.</summary>
    public static void MarkCardsInUse()
    {
        var inDecks = CardsNamedBy(Team.m_TeamMembers);
        foreach (var card in Unmarked)
        {
            bool fights = inDecks.Contains(card.ID) || IsBooster(card);
            card.isHomeOnly = !fights && Team.m_homeDeckCardsList.Contains(card.ID);
            card.PowerUpIndex = fights || card.isHomeOnly ? InUse : Free;
        }
    }

    /// <summary>Marks only the cards that fight in a normal deck or sit in a booster slot.</summary>
    public static void MarkCardsOfDecks()
    {
        var inDecks = CardsHeldInDecks();
        foreach (var card in Unmarked)
        {
            card.isHomeOnly = false;
            card.PowerUpIndex = inDecks.Contains(card.ID) || IsBooster(card) ? InUse : Free;
        }
    }

    /// <summary>Takes a card out of all lists and counts, after the server has used it up or stored it.</summary>
    public static void GiveUp(MemberCards card, int marker = Consumed)
    {
        card.PowerUpIndex = marker;
        Team.cardCounterDown(card);
        if (!card.isSUB)
        {
            foreach (var sub in card.scs ?? [])
                CountDown(Team.subPersonasUseCounter, $"_sub_{sub.m_user_subpersona_id}");
            return;
        }
        CountDown(Team.subPersonasCounter, card.name);
        foreach (var carrier in Team.m_MemberCardList.Where(other => !other.isSUB))
            carrier.scs?.RemoveAll(sub => $"_sub_{sub.m_user_subpersona_id}" == card.ID);
    }

    /// <summary>Merges the reply of a card operation into the player's state and into the kept deck reply.</summary>
    public static void Merge(Json reply)
    {
        ParamWatcher.SetData(reply);
        if (Json.Parse(jsontext) is not { } kept)
            return;
        foreach (string key in (string[])["personas", "point_personas", "subpersonas"])
            if (reply.GetArray(key) is { } cards)
                kept[key] = cards;
        jsontext = kept.ToText();
    }

    /// <summary>A coroutine that takes the reply of an operation which has raised a card.</summary>
    /// <param name="pointCardId">The point card that paid for it, if one did.</param>
    public static IEnumerator TakeGrowth(Json reply, string cardId, string? pointCardId)
    {
        Merge(reply);
        yield return Team._reinit_persona(reply, cardId, pointCardId);
        if (Team.GetCardItem(cardId) is { isSUB: true, scs: [var grown, ..] })
            UpdateCarriers(grown);
    }

    /// <summary>Carriers hold copies of a sub card's record, which the team menu does not load again.</summary>
    static void UpdateCarriers(SubDeck.SubPersona grown)
    {
        var carried = Team.m_MemberCardList.Where(card => !card.isSUB).SelectMany(card => card.scs ?? []);
        foreach (var copy in carried.Where(sub => sub.m_user_subpersona_id == grown.m_user_subpersona_id))
        {
            copy.m_level = grown.m_level;
            copy.m_max_level = grown.m_max_level;
            copy.m_lb_count = grown.m_lb_count;
        }
    }

    static IEnumerable<MemberCards> Unmarked => Team.m_MemberCardList.Where(card => card.PowerUpIndex is Free or InUse);

    static void CountDown(Dictionary<string, int> counts, string key) => counts[key] = Math.Max(0, counts.GetValueOrDefault(key) - 1);
}
