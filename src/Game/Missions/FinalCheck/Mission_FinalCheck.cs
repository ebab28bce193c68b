using System.Collections;

namespace GlassTide;

/// <summary>
/// The last screen before a battle or a tour. This file has the set-up, the paging and the ways out; the others:
/// <list type="bullet">
/// <item>Context: the statics that the openers write</item>
/// <item>Deck: models, cells, the verdict and the guide</item>
/// <item>Traits: choosing whose trait acts</item>
/// <item>Start: the request that starts the battle or the tour</item>
/// </list>
/// </summary>
public partial class Mission_FinalCheck : MissionScreen
{
    const string TipsKey = "nktipsstrings";

    [Required] public SceneObject m_GUIMask = null!;

    /// <summary>The boxes of the deck, of the tour team and of a duel.</summary>
    [Required] public SceneObject m_deckRoot = null!, m_teamRoot = null!, pvproot = null!;

    [Required] public Label m_deckMax = null!, m_deckNo = null!, m_teamkMax = null!, m_teamNo = null!, m_tacticsName = null!;
    [Required] public SceneObject m_deckSelDowne = null!, m_deckSelUp = null!;

    /// <summary>The wheel over it turns the decks.</summary>
    [Required] public TouchArea DeckBox = null!;

    /// <summary>Moved to the middle when there is no support.</summary>
    [Required] public SceneObject[] m_pvpPostion = [];

    [Required] public SceneObject m_conditionBase = null!;
    [Required] public Label m_condition = null!;

    /// <summary>Bundles of loading screens, one of which is shown before the battle.</summary>
    public string[] m_downloadPrefabNames = [];

    IReadOnlyList<Json> decksArray = [], supportsArray = [];
    Json? conditionJsonObj;
    DeckRules rules = new(null, false);

    /// <summary>The shown deck, from 0, and how many can be chosen.</summary>
    int deckNo, deckCount;

    /// <summary>How many decks come before those that can be chosen: tour teams follow the decks that fight.</summary>
    int _deckCount;

    bool isOpenCardSort;

    public static bool IsTour => s_FinalCheckMode == FinalCheckMode.FCM_TOUR;

    public override bool CanAct => base.CanAct && IsOpen && !m_GUIMask.Active && !isOpenCardSort;

    static bool IsDuel => s_FinalCheckMode == FinalCheckMode.FCM_PVP;
    static bool IsMultiDeck => Mission_Top2.s_selectUseDecksCount > 0;

    /// <summary>Of decks that take turns, the first decides whose trait acts in the whole battle, and how high the support's level may be.</summary>
    bool IsMainDeck => !IsMultiDeck || deckNo == 0;

    static Mission_Top2.selectTabNo Tab => Mission_Top2.loadTabNo(Mission_Top2.ListMode.LM_NONE);

    /// <summary>The quests of the story are among them: their tab is <see cref="Mission_Top2.selectTabNo.Chapters2"/>.</summary>
    static bool StartsAsEvent => Tab is Mission_Top2.selectTabNo.Chapters2 or Mission_Top2.selectTabNo.Events or Mission_Top2.selectTabNo.Campaign;

    [Message] public void OnClickDeckUp() => TurnDeck(1);

    [Message] public void OnClickDeckDown() => TurnDeck(-1);

    [Message]
    public void OnClickTactics()
    {
        if (!CanAct)
            return;
        isOpenCardSort = true;
        CardSort.s_CardSortMode = CardSort.CharaSelectMode.CM_TACTICS;
        Scenes.LoadAdditive(CardSort.Scene);
    }

    [Message]
    public void OnReturnCardSort(SceneObject go)
    {
        JoinShortcuts();
        isOpenCardSort = false;
    }

    [Message] public void OnCloseCardSort(SceneObject go) => OnReturnCardSort(go);

    [Message] public void OnReturnCardSortSC() => NotifySC();

    [Message]
    public void OnClickReturn()
    {
        if (!CanAct)
            return;
        if (s_FinalCheckFrom == Ranking.Scene)
            Ranking.s_RankingMode = Ranking.RankingMode.RM_PVP_SELECTED;
        else
            Mission_SupportSelect2.s_ListMode = Mission_SupportSelect2.ListMode.LM_SUPPORT;
        OnCallGoScene(s_FinalCheckFrom ?? Mission_Top2.Scene);
        s_FinalCheckFrom = null;
    }

    [Message]
    public void OnClickGoDeck()
    {
        if (!CanAct)
            return;
        TeamInfo.s_supportjsontext = TeamInfo.jsontext;
        AskForTourTeam(Scene);
        OnCallGoScene(Mission_SupportSelect2.Scene);
    }

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
        tokuseiInfo = null;
        m_deckRoot.Active = !IsTour;
        m_teamRoot.Active = IsTour;
        pvproot.Active = IsDuel;
        if (IsDuel)
        {
            Ranking.s_RankingID = "pvp";
            Ranking.s_RankingFrom = Mission_Top2.Scene;
            Ranking.s_RankingMode = Ranking.RankingMode.RM_PVP;
            pvpTactics = BattleInfo2.GetNpcCmdType(Settings.GetString(CardSort.TacticsKey, "manual"));
        }
        if (IsDuel || IsTour)
            RemoveSupportPlace();
    }

    protected override void OnStarted()
    {
        s_downloadPrefabNames = Settings.GetString(TipsKey) is not "" and var names ? names.Split(',') : null;
        conditionJsonObj = StartsAsEvent ? HandOff.GetEventCondition() : null;
        rules = new DeckRules(conditionJsonObj, IsMultiDeck);
        JoinShortcuts();
        ShortCutCtrl.SetMissionPh(ShortCutCtrl.MissionPh.FinalCheck);
        SetConditionTitle();
        DeckBox.Scrolled = notches => TurnDeck(-Math.Sign(notches));
        if (s_FinalCheckMode == FinalCheckMode.FCM_NORMAL)
            JoinTutorial();
        StartTask(Open(SetUp()));
    }

    protected override void OnDestroyed()
    {
        tokuseiInfo = null;
        foreach (var icon in TokuseiIconTexture.Values)
            icon.Release();
        TokuseiIconTexture.Clear();
    }

    protected override void NotifySC()
    {
        if (IsTour)
            TeamInfo.s_inst!.TeamInfoDelete();
        else
            HandOff.PreloadEnd();
        TeamInfo.s_supportjsontext = TeamInfo.jsontext;
        TeamInfo.jsontext = null;
        Leave(ShortCutCtrl.Jump);
    }

    protected override void Appear()
    {
        m_GUIMask.Active = false;
        SendDeckToGuide();
        base.Appear();
        ReplayVideo.StartRecording();
    }

    protected override void Leave(Action next)
    {
        ReplayVideo.StopRecording();
        base.Leave(() =>
        {
            GuideWin.DestWinChara(true);
            CModelHolder.s_inst!.Collect();
            if (CardDetail)
                CardDetail.Owner.Destroy();
            next();
        });
    }

    IEnumerator SetUp()
    {
        if (!IsTour && m_downloadPrefabNames.Length > 0)
            StartTask(LoadSpecialTips());
        if (!IsTour && tutoProg == null)
        {
            Character_CardDetail.s_CardDetailMode = Character_CardDetail.CardDetailMode.CM_LOAD;
            Scenes.LoadAdditive(Character_CardDetail.Scene);
        }
        yield return _init_EndPoints();
        if (Json.Parse(TeamInfo.jsontext) is not { } team)
        {
            Leave(SceneLoader.GoHomeWithLogin);
            yield break;
        }
        ReadDecks(team);
        PlayMissionMusic();
        yield return _initSub();
    }

    /// <summary>Prepares what the player reads while the battle loads; the deck's own bundles go first.</summary>
    IEnumerator LoadSpecialTips()
    {
        string[] names = s_downloadPrefabNames ?? m_downloadPrefabNames;
        SceneObject? template = null;
        yield return AssetBundleMan.Download<SceneObject>(names[Chance.Range(0, names.Length)], loaded => template = loaded, BattleInfo2.LowPriority);
        if (Loader.m_LoadingGUIB)
            Loader.m_LoadingGUIB.Destroy();
        Loader.m_LoadingGUIB = template?.Copy(Loader.m_loadTop);
        Loader.m_LoadingGUIB?.Active = false;
    }

    /// <summary>The player may have edited the decks since they were handed to this screen. A failure leaves no data.</summary>
    static IEnumerator _init_EndPoints()
    {
        if (TeamInfo.s_supportjsontext is { } kept)
            yield return ReloadDecks(kept, DeckCallType(), merged => TeamInfo.jsontext = merged);
        else if (TeamInfo.jsontext == null)
            yield return Request(Service.deckload(DeckCallType()), reply => TeamInfo.jsontext = reply.ToText());
        TeamInfo.s_supportjsontext = null;
    }

    void ReadDecks(Json team)
    {
        var teamInfo = TeamInfo.s_inst!;
        decksArray = Entries(team, "decks");
        supportsArray = s_FinalCheckMode == FinalCheckMode.FCM_NORMAL ? Entries(team, "support") : [];
        int CountOf(int type) => decksArray.Count(deck => JsonUtil.GetInt(deck, "deck_type") == type);
        if (IsMultiDeck)
            deckCount = Math.Min(Mission_Top2.s_selectUseDecksCount, CountOf(BattleDeckType));
        else if (IsTour)
        {
            _deckCount = CountOf(BattleDeckType);
            int limit = TourTeamLimit(team);
            deckCount = CountOf(TourDeckType) is >= 1 and var teams ? Math.Min(teams, limit) : limit;
            if (teamInfo.DeckNo < _deckCount)
                teamInfo.DeckNo = _deckCount + FirstFreeTeam();
            deckNo = teamInfo.DeckNo - _deckCount;
        }
        else
        {
            deckCount = CountOf(BattleDeckType);
            deckNo = teamInfo.DeckNo != -1 ? teamInfo.DeckNo : JsonUtil.GetInt(team["deck"], "deck_num") - 1;
        }
        if (deckNo < 0 || deckNo >= deckCount)
            deckNo = 0;
    }

    int FirstFreeTeam() => Enumerable.Range(0, Math.Max(0, deckCount)).FirstOrDefault(team => !Mission_Top2.s_dicTourDeckNums.ContainsKey(team + 1));

    void TurnDeck(int step)
    {
        if (!CanAct || deckNo + step < 0 || deckNo + step >= deckCount)
            return;
        deckNo += step;
        // Decks that take turns are looked at, not chosen.
        if (!IsMultiDeck)
            TeamInfo.s_inst!.DeckNo = deckNo + _deckCount;
        StartTask(resetSub());
    }

    /// <summary>Shows the current deck in place of the last.</summary>
    IEnumerator resetSub()
    {
        m_GUIMask.Active = true;
        yield return StopPreloading();
        yield return _initSub();
        SendDeckToGuide();
        m_GUIMask.Active = false;
    }

    void deckSelectSwitch()
    {
        m_deckSelDowne.Active = deckNo > 0;
        m_deckSelUp.Active = deckNo < deckCount - 1;
        (IsTour ? m_teamkMax : m_deckMax).Text = $"{deckCount}";
        (IsTour ? m_teamNo : m_deckNo).Text = $"{deckNo + 1}";
    }

    void SetConditionTitle()
    {
        m_conditionBase.Active = rules.Rule != null;
        m_condition.Text = rules.Rule?.name ?? "";
    }

    void OnCallGoScene(string sceneName) => Leave(() =>
    {
        if (sceneName != Mission_SupportSelect2.Scene)
            ShortCutCtrl.SetMissionPh(ShortCutCtrl.MissionPh.Top);
        Scenes.Load(sceneName);
    });
}
