namespace GlassTide.Server;

/// <summary>
/// The cards, characters and decks of the save. Handlers change a card or a character in one place; Hand.Copies.cs brings all copies
/// up to date when the change is committed.
/// </summary>
sealed partial class Hand(Account account, Json owned)
{
    public IReadOnlyList<Json> Cards => owned.List("personas");
    public IReadOnlyList<Json> SubCards => owned.List("subpersonas");
    public IReadOnlyList<Json> PointCards => owned.List("point_personas");
    public IReadOnlyList<Json> Characters => owned.List("charas");
    public IReadOnlyList<Json> Decks => owned.List("decks");

    /// <summary>The normal deck that was chosen last.</summary>
    public Json Deck => owned.GetObject("deck") ?? new();

    /// <summary>How many more cards fit. A draw may overfill the hand.</summary>
    public long Room => Math.Max(account.Player.GetLong("max_personas") - Cards.Count, 0);

    public long SubCardRoom => Math.Max(account.Player.GetLong("max_subpersonas") - SubCards.Count, 0);

    public long HighestId => Cards.Select(SaveEntries.NumberOf).DefaultIfEmpty().Max();

    /// <summary>The table's record of a card or sub card.</summary>
    public static PersonalityInfo Kind(Json card) => PersonalityInfo.Find((card["mst_persona_id"] ?? card["mst_subpersona_id"])?.Text)
        ?? throw new Refusal(Status.BadRequest, $"no table knows the card {card}");

    public static List<string> MembersOf(Json deck) =>
        [.. deck.List("charas").Select(member => member.GetText("mst_chara_id")).Where(id => id != "").Distinct()];

    /// <summary>Refuses an unknown id with the given status.</summary>
    public Json Card(string id, Status unknown) => Find(Cards, "persona_id", id, unknown);

    public Json SubCard(string id, Status unknown) => Find(SubCards, "user_subpersona_id", id, unknown);

    /// <summary>A point card has no id of its own and is known by its kind.</summary>
    public Json PointCard(string kind, Status unknown) => Find(PointCards, "mst_persona_id", kind, unknown);

    /// <summary>Takes a card in under a new id.</summary>
    public void Add(Json card) => ChangeCards(cards =>
    {
        card["persona_id"] = $"{HighestId + 1:x}";
        cards.Add(card);
    });

    public void Remove(List<Json> gone) => ChangeCards(cards => gone.ForEach(cards.RemoveItem));

    public void AddSubCard(MstSubpersona kind)
    {
        long highest = SubCards.Select(sub => sub.GetLong("user_subpersona_id")).DefaultIfEmpty().Max();
        owned.ChildList("subpersonas").Add(SaveEntries.SubCard(kind, highest + 1));
    }

    public void RemoveSubCard(Json sub) => owned.ChildList("subpersonas").RemoveItem(sub);

    /// <summary>Chooses deck and trait as the start of a local battle does.</summary>
    public void ChooseDeck(Json request) => SaveEntries.ChooseDeck(owned, request.GetLong("deck_num"), request.GetText("tokusei_mst_chara_id"));

    /// <summary>Experience stops at the last level.</summary>
    public void AddExperience(IEnumerable<string> charaIds, long exp)
    {
        var levels = ParamWatcher.mst_lvup_chara_array;
        foreach (var chara in Characters.IntersectBy(charaIds, chara => chara.GetText("mst_chara_id")))
            chara.KeepBest("chara_exp", Math.Min(chara.GetLong("chara_exp") + exp, levels.GetExpInLv(levels.Count)));
    }

    static Json Find(IReadOnlyList<Json> cards, string key, string id, Status unknown) =>
        cards.FirstOrDefault(card => JsonUtil.GetStringForce(card[key]) == id) ?? throw new Refusal(unknown, $"the player has no card \"{id}\"");

    /// <summary>The gacha recognises draws by their ids, so it has to hear of every other card that comes or goes.</summary>
    void ChangeCards(Action<Json> change)
    {
        Draws.CountNew(account);
        change(owned.ChildList("personas"));
        Draws.MarkAllAsKnown(account);
    }
}
