namespace GlassTide;

/// <summary>
/// The player's cards, and the places of all characters in the decks. Screens build it from a deck reply when they open, in this
/// order: <see cref="TeamInfoInit"/>, the reply into <see cref="jsontext"/>, the booster slots, <see cref="_init_personas"/>,
/// <see cref="_init_charas"/>, <see cref="_init_DeckNo"/>. They drop it with <see cref="TeamInfoDelete"/> when they close.
/// <list type="bullet">
/// <item>TeamInfo.cs: the store, its life</item>
/// <item>TeamInfo.MemberCards.cs: one owned card</item>
/// <item>TeamInfo.Cards.cs: all owned cards</item>
/// <item>TeamInfo.TeamMembers.cs: one character in one deck</item>
/// <item>TeamInfo.Members.cs: all characters in all decks</item>
/// <item>TeamInfo.TopMembers.cs: the strongest characters and cards, for a team at one touch</item>
/// <item>TeamInfo.Prices.cs: what the chosen cards cost or yield</item>
/// <item>TeamInfo.Pictures.cs: pictures of cards and faces, loaded once for many cells</item>
/// <item>in Cards, TeamInfo.LoadPictures.cs: how they are loaded</item>
/// <item>in Cards, TeamInfo.DeckSave.cs, .LockSave.cs, .SubCardSave.cs: what goes to the game service after the player's changes</item>
/// <item>in Battle/Results, TeamInfo.Support.cs: the cell of the character that a friend lent</item>
/// </list>
/// </summary>
public partial class TeamInfo : Component
{
    public const int m_MemberCardsMax = 1;

    public static TeamInfo? s_inst;

    /// <summary>The reply that the store is built from.</summary>
    public static string? jsontext;

    /// <summary>A copy of it, kept by screens that the player leaves for the deck editor and comes back to.</summary>
    public static string? s_supportjsontext;

    /// <summary>The player whose character was chosen as support; -1 for none.</summary>
    public static int s_selectSupport = -1, s_selectSupportRankPoint = -1;

    /// <summary>Normal decks come first, tour decks after them.</summary>
    public static int s_DeckMaxCount, s_tourDeckMaxCount;

    /// <summary>The deck on show; -1 until one is chosen.</summary>
    [NotAuthored] public int DeckNo = -1;

    [NotAuthored] public int DeckCount;
    [NotAuthored] public bool isInit, isInitTeamMembers, isInitMemberCards;

    static TeamInfo() => World.Resetting += () =>
    {
        Forget();
        s_selectSupportRankPoint = -1;
        s_DeckMaxCount = 0;
        s_tourDeckMaxCount = 0;
    };

    /// <summary>Empties the store for a new build; false, and nothing changed, when that was done already.</summary>
    public bool TeamInfoInit()
    {
        if (isInit)
            return false;
        Empty();
        return isInit = true;
    }

    public void TeamInfoDelete()
    {
        _DeleteAllCardTextureWithReferenceCount();
        Empty();
        DeckNo = -1;
        jsontext = null;
        isInit = isInitTeamMembers = isInitMemberCards = false;
    }

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(s_inst, this))
            Forget();
    }

    static void Forget()
    {
        s_inst = null;
        jsontext = null;
        s_supportjsontext = null;
        s_selectSupport = -1;
    }

    void Empty()
    {
        m_MemberCardList.Clear();
        m_MemberCardListIndex.Clear();
        m_SubCardListIndex.Clear();
        kinds.Clear();
        m_TeamMembers.Clear();
        m_homeDeckCardsList.Clear();
        charasLv.Clear();
        subPersonasUseCounter.Clear();
        subPersonasCounter.Clear();
        SaveEdits = null;
    }

    /// <summary>The objects of a list in a reply by their id. Where one comes twice, the last counts.</summary>
    static OrderedDictionary<string, Json> ById(IEnumerable<Json>? list, Func<Json, string> id)
    {
        var byId = new OrderedDictionary<string, Json>();
        foreach (var item in list ?? [])
            if (id(item) is not "" and var key)
                byId[key] = item;
        return byId;
    }

    static OrderedDictionary<string, Json> Characters(Json? reply) => ById(reply?.GetArray("charas")?.Items, CharaId);

    static string CharaId(Json entry) => JsonUtil.GetString(entry, "mst_chara_id", "");
}
