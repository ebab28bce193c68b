using System.Collections;
using static GlassTide.Character_CardSelect;
using static GlassTide.TeamInfo;

namespace GlassTide;

/// <summary>The card books: every main card or sub card that the player has collected, fully grown. The card list shows them.</summary>
public class Card_Collection : Component
{
    /// <summary>The name of its scene and of its object.</summary>
    public const string Scene = "Card_Collection";

    /// <summary>The level at which the book shows sub cards.</summary>
    public const int SubCardLevel = 20;

    public static CardCollectionMode s_CardCollectionMode;

    /// <summary>The list was left through the shortcut menu.</summary>
    [NotAuthored] public bool bShortCut;

    readonly List<MemberCards> lstHavePersonas = [], lstSelPersonas = [];
    HashSet<string> hsOwnPersonas = [];
    int _AllCnt;

    static Card_Collection() => World.ResetsStaticsOf(typeof(Card_Collection));

    public enum CardCollectionMode { CCM_PERSONA_COLLECTION, CCM_SUBPERSONA_COLLECTION }

    static bool IsSubBook => s_CardCollectionMode == CardCollectionMode.CCM_SUBPERSONA_COLLECTION;

    /// <summary>The master ids of all cards that the account snapshot names as obtained.</summary>
    public static HashSet<string> ReadObtained() => IdsOf(Json.Parse(ParamWatcher.GetPlayerData())?.GetObject("persona_collection"));

    /// <summary>A card of that kind at its highest level, speed, skill and trait; null for an unknown kind.</summary>
    public static MemberCards? FullyGrown(string id)
    {
        if (PersonalityInfo.Find(id) is not { } info)
            return null;
        int level = info.m_isSUB ? SubCardLevel : info.m_lvMax + info.m_limitbreak * OwnedCards.LevelsPerBreak;
        var card = new MemberCards { m_pi = info, name = id, isSUB = info.m_isSUB, Level = level, MaxLevel = level };
        if (info.m_isSUB)
            return card;
        card.Power = ParamWatcher.GetPersonaBoost(id, level);
        card.Speed = info.m_spdMax;
        card.Skil = PersonalityInfo.SkillLvMax;
        card.Exp = ParamWatcher.mst_lvup_persona_array.GetExpInLv(level);
        card.SpedExp = ParamWatcher.mst_lvup_persona_spd_array.GetExpInLv(card.Speed);
        card.SkilExp = ParamWatcher.mst_lvup_persona_skill_array.GetExpInLv(card.Skil);
        card.ti = card.ti with { Lv = TokuseiInfo.Find(info.m_tokuseiId)?.m_growLvMax ?? 1 };
        return card;
    }

    public void init() => StartTask(_init());

    /// <summary>A coroutine that sorts the book.</summary>
    /// <param name="isRenew">Filters it first.</param>
    public IEnumerator resetSub(bool isRenew)
    {
        if (isRenew)
        {
            lstSelPersonas.Clear();
            lstSelPersonas.AddRange(lstHavePersonas.Where(CardFilter.refinementItem));
        }
        CardSort.Sort(lstSelPersonas);
        yield break;
    }

    public MemberCards GetMemberCard(int idx) => lstSelPersonas[idx];

    public PersonalityInfo? GetPersonaInfo(int idx) => lstSelPersonas.ElementAtOrDefault(idx)?.m_pi;

    public int SelCnt() => lstSelPersonas.Count;

    /// <summary>The number of collected cards that pass the filter.</summary>
    public int OwnSelCnt() => lstSelPersonas.Count;

    public int OwnAllCnt() => lstHavePersonas.Count;

    /// <summary>The number of cards that the book has places for.</summary>
    public int AllCnt() => _AllCnt;

    /// <param name="go">The card list, which is done.</param>
    [Message]
    public void returnPage(SceneObject? go)
    {
        go?.Destroy();
        if (bShortCut)
            ShortCutCtrl.Jump();
        else
            Scenes.Load(MenuTop.Scene);
    }

    protected override void OnCreated() => DelayedLoading.Begin();

    protected override void OnStarted()
    {
        ShortCutCtrl.SetLocation(ShortCutCtrl.Location.Others);
        init();
    }

    IEnumerator _init()
    {
        int status = 0;
        var service = EndPoints.s_inst!;
        while (!ParamWatcher.IsOK())
            yield return null;
        yield return service.ExCall2(IsSubBook ? service.subpersona_collection() : service.persona_collection(), (code, reply) =>
        {
            status = code;
            hsOwnPersonas = IdsOf(reply);
        }, true);
        if (status != 0)
        {
            yield return ErrDlg.OpenSAErr(status);
            SceneLoader.GoHomeWithLogin();
            yield break;
        }
        initSub();
        yield return OpenList();
    }

    void initSub()
    {
        List<string> places = IsSubBook
            ? [.. ParamWatcher.mst_subpersona_array.Select(row => row.mst_subpersona_id)]
            : [.. ParamWatcher.mst_persona_array.Where(row => row.number != 0).Select(row => row.mst_persona_id)];
        var obtained = IsSubBook ? [] : ReadObtained();
        _AllCnt = places.Count;
        foreach (var card in places.Where(hsOwnPersonas.Contains).Select(FullyGrown).OfType<MemberCards>())
        {
            card.No = lstHavePersonas.Count;
            // The grid shows this flag as the mark of a card that was obtained.
            card.isLock = obtained.Contains(card.name);
            lstHavePersonas.Add(card);
        }
    }

    IEnumerator OpenList()
    {
        // A list that another host has left behind would not know this book.
        if (Character_CardSelect.s_inst is { IsDestroyed: false } left)
        {
            Character_CardDetail.SelectIDInfo.inst?.Owner.Destroy();
            left.Owner.Destroy();
            yield return null;
        }
        yield return LoadHidden(ListMode.LM_COLLECTIONLOAD);
        s_ListMode = ListMode.LM_COLLECTION;
        Character_CardSelect.s_inst!.UICameraON(Character_CardDetail.CardDetailTutorialMode.CTM_NORMAL);
    }

    static HashSet<string> IdsOf(Json? book) =>
        [.. (book?.GetArray("collection")?.Items ?? []).Where(id => id.Kind == JsonKind.Text).Select(id => id.Text)];
}
