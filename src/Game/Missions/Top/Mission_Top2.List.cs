/*
 * Builds the list from the reply, one entry at a time, from templates in asset bundles.
 * EntryMakers pairs each entry with its bundle's name and a call to AddChapter, AddEvent, AddTour
 * or AddTraining; initSub starts the loads, then runs those calls in order. The Add methods raise
 * the counts in m_Tabs and mark in m_types the tab an entry belongs to, which the later tab switch
 * relies on. AddTour also fills s_dicTourDeckNums, so the free teams are counted after all entries
 * are made.
 */
using System.Collections;

namespace GlassTide;

// Builds the entries of all tabs from the reply. A tab switch only shows and hides them.
public partial class Mission_Top2
{
    /// <summary>Follows a chapter's "assetname" in the name of its bundle.</summary>
    public const string ChapterSuffix = "_335";

    /// <summary>The list is sorted by name, and these make the names: chapters newest first, then events, then tours and trainings.</summary>
    const int ChapterNameBase = 999999, EventIndexBase = 10000, TrainingIndexBase = 20000, IndexStep = 100;

    [Required] public ScrollView m_ListView = null!;
    [Required] public UIGridEx m_ListGrid = null!;
    /// <summary>
    /// The first frames a chapter whose template has a texture; the second is added to a tour's
    /// banner.
    /// </summary>
    [Required] public SceneObject m_chapterBase = null!, m_additionalTourBannerPrefab = null!;

    /// <summary>The number of free tour teams, and of all.</summary>
    [Required] public Label m_Tour1 = null!, m_Tour2 = null!;

    public FontWeight m_PrefabFont = FontWeight.Bold;

    /// <summary>
    /// By bundle name, so entries that share a bundle load it once.
    /// </summary>
    readonly Dictionary<string, EntryBundle> bundles = [];
    Json? jsonObj;
    int m_tourDeckMaxCount;
    bool isTrainingsOn;

    /// <summary>
    /// A team counts as taken from departure until its tour leaves the list: with 3 teams and 1
    /// noted, 2 are free.
    /// </summary>
    int FreeTourTeams => m_tourDeckMaxCount - s_dicTourDeckNums.Count;

    /// <summary>The kind of tab on which a list shows an event; null if it does not show it.</summary>
    public static selectTabNo? TabOfEvent(ListMode list, string eventTab) => list switch
    {
        ListMode.LM_EVENT when eventTab.StartsWith("campaign", StringComparison.Ordinal) => selectTabNo.Campaign,
        ListMode.LM_EVENT when eventTab == "" || eventTab.StartsWith("event", StringComparison.Ordinal) => selectTabNo.Events,
        ListMode.LM_STORY when eventTab.StartsWith("storyview", StringComparison.Ordinal) => selectTabNo.Story,
        _ => null,
    };

    IEnumerator initSub()
    {
        jsonObj = Json.Parse(Mission_FinalCheck_Add.s_eventjsontext);
        if (jsonObj == null)
            yield break;
        GuideWin.ResetWinText();
        // Must be set before PendingSoloLesson, which returns null without trainings.
        isTrainingsOn = Entries(jsonObj, "training").Count > 0;
        var soloLesson = tutoProg == null ? PendingSoloLesson() : null;
        // A lesson explains a certain tab, so it overrides the tab the player had chosen.
        if (tutoProg != null || soloLesson != null)
            s_selectTabNo = s_ListMode == ListMode.LM_EVENT ? selectTabNo.Events : selectTabNo.Chapters1;

        // Made into a list because it is walked twice and its count is needed for the progress.
        var makers = EntryMakers().ToList();
        // All are asked for at once: they are decoded side by side, while the bundle loader hands over one in a frame.
        foreach (var (name, _) in makers)
            if (bundles.TryAdd(name, new EntryBundle(name)))
            {
                AssetBundleMan.ReadAhead(name, withAll: true);
                StartTask(bundles[name].Load());
            }
        if (IsTourList)
        {
            m_tourDeckMaxCount = TourTeamLimit(jsonObj);
            // The dictionary is static and outlives the scene. Without this, teams that are back
            // would still count as taken.
            s_dicTourDeckNums.Clear();
        }
        foreach (var (done, (name, make)) in makers.Index())
        {
            // Waits for this entry's bundle, even if later ones are ready, so entries are made in
            // the order of the list.
            yield return bundles[name];
            make(bundles[name]);
            // With 4 entries this reports 25, 50, 75 and 100. An empty list never gets here, so
            // nothing is divided by zero.
            Loader.UpdateProgress((done + 1) * 100 / makers.Count);
        }
        m_Tour1.Text = $"{FreeTourTeams}";
        m_Tour2.Text = $"{m_tourDeckMaxCount}";

        yield return GuideArrival;
        // After the guide has arrived and before the tab is shown, because ContinueLesson needs
        // tutoProg once the list is laid out.
        if (soloLesson != null)
            BeginSoloLesson(soloLesson);
        SwitchTab(s_selectTabNo, must: true);
        yield return resetSub();
    }

    /// <summary>For every entry of this list: the name of its bundle, and what makes the entry of it.</summary>
    IEnumerable<(string Bundle, Action<EntryBundle> Make)> EntryMakers()
    {
        // The limit keeps the first chapters of the reply. Index comes before Reverse, so three
        // chapters are made as 2, 1, 0 and each keeps its place in "chapters", which a tap stores
        // in s_selectChapter.
        if (s_ListMode == ListMode.LM_STORY)
            foreach (var (index, chapter) in Entries(jsonObj, "chapters").Take(m_Tabs[0].itemmaxcount).Index().Reverse())
                yield return (Text(chapter, "assetname") + ChapterSuffix, bundle => AddChapter(bundle, chapter, index));
        // The steps of 100 leave room for an event's rankings: event 3 starts at 10300 and its
        // second ranking gets 10301. The tour list shows none of these, as TabOfEvent gives null
        // for it.
        foreach (var (index, info) in Entries(jsonObj, "events").Index().Reverse())
            if (TabOfEvent(s_ListMode, Text(info, "event_tab")) is { } tab)
                yield return (Text(info, "assetname"), bundle => AddEvent(bundle, info, index * IndexStep + EventIndexBase, tab));
        if (IsTourList)
            foreach (var (index, tour) in Entries(jsonObj, "tour").Index().Reverse())
                yield return (Text(tour, "assetname"), bundle => AddTour(bundle, tour, index * IndexStep + TrainingIndexBase));
        // Can share its base with the tours because the two are never in the same list.
        if (s_ListMode == ListMode.LM_EVENT)
            foreach (var (index, training) in Entries(jsonObj, "training").Index().Reverse())
                yield return (Text(training, "assetname"), bundle => AddTraining(bundle, training, index * IndexStep + TrainingIndexBase));
    }

    void AddChapter(EntryBundle bundle, Json chapter, int index)
    {
        var stages = Entries(chapter, "stages");
        // A stage without "battle_num" reads as -1 and is not counted as new.
        int unplayed = stages.Count(stage => JsonUtil.GetInt(stage, "battle_num", -1) == 0);
        // A missing "clear_num" counts as cleared, and so does a chapter without stages.
        bool isCleared = stages.All(stage => JsonUtil.GetInt(stage, "clear_num", -1) != 0);
        m_Tabs[0].typecount++;
        m_Tabs[0].newcount += unplayed;
        if (!bundle.Template || bundle.Template.Get<MissionSelect_chapterCell>() is not { } pattern)
            return;

        // A template with a texture needs a frame around it; others go straight into the grid.
        var frame = pattern.m_texture ? m_chapterBase.Copy(m_ListGrid.Owner) : null;
        var cell = bundle.Copy(frame ?? m_ListGrid.Owner)!.Get<MissionSelect_chapterCell>()!;
        // The frame takes the taps in place of the cell, so it needs the target and a link to the
        // cell.
        if (frame?.Get<MissionSelect_chapterBaseCell>() is { } framing)
        {
            framing.EventTerget = Owner;
            framing.m_MissionSelect_chapterCell = cell;
        }
        else
            cell.EventTerget = Owner;
        var entry = frame ?? cell.Owner;
        // Subtracting turns the order round: chapter 13 becomes 999986 and sorts before chapter 12
        // with 999987.
        entry.Name = $"{ChapterNameBase - JsonUtil.GetInt(chapter, "number", index)}";
        new SceneObject(entry.Name, entry).Add<UIGridExCellSize>();
        foreach (var sprite in entry.GetAllBelow<Sprite>())
            sprite.Owner.Add<BtnElem_UISprite>();
        cell.SetLabelsFont(m_PrefabFont);
        // Is given the number of tabs, and precedes the access to m_types by tab below.
        cell.Init(chapter, index, (int)selectTabNo.Count);
        cell.SetNewIcon(unplayed > 0, isCleared);
        cell.m_types[(int)selectTabNo.Chapters1]++;
    }

    void AddEvent(EntryBundle bundle, Json info, int index, selectTabNo tab)
    {
        // Counts the event once, however many banners its rankings make.
        m_Tabs[tabNoToGUIIndex(tab)].typecount++;
        var rankings = Entries(info, "rankings");
        if (rankings.Count == 0)
            SetEventPrefabInfo(bundle, info, index, tab);
        // Each ranking gets a banner of its own, numbered on from the event's index.
        foreach (var (k, ranking) in rankings.Index())
            if (SetEventPrefabInfo(bundle, info, index + k, tab) is { } banner)
                BannerFiller.SetRankingInfo(banner, ranking, info);
    }

    void AddTraining(EntryBundle bundle, Json training, int index)
    {
        m_Tabs[tabNoToGUIIndex(selectTabNo.Training)].typecount++;
        var rankings = Entries(training, "rankings");
        if (SetEventPrefabInfo(bundle, training, index, selectTabNo.Training) is not { } banner || rankings.Count == 0)
            return;
        // Unlike an event, a training has one banner, which shows the first ranking. The others
        // become rows whose names begin with the banner's name, so they sort right behind it.
        BannerFiller.SetRankingInfo(banner, rankings[0], training);
        foreach (var ranking in rankings.Skip(1))
            SetRankingPrefabInfo(ranking, training, banner.Owner, selectTabNo.Training);
    }

    void AddTour(EntryBundle bundle, Json tour, int index)
    {
        var info = tour.GetObject("tour_info");
        var status = (TourStatus)JsonUtil.GetInt(info, "tour_status");
        int team = JsonUtil.GetInt(info, "deck_num");
        // Team numbers start at 1, so 0 means that no team is assigned. Any status from Away on
        // keeps the team taken.
        if (team >= 1 && status >= TourStatus.Away)
            s_dicTourDeckNums[team] = (int)status;
        if (SetEventPrefabInfo(bundle, tour, index, selectTabNo.Tour) is not { Owner: var banner } || info == null)
            return;
        // Copied in first, so that the search below can find the tour cell it brings.
        m_additionalTourBannerPrefab.Copy(banner);
        banner.GetBelow<MissionSelect_chapterTourCell>()?.SetEventInfo(banner, info);
        if (status != TourStatus.Away)
            return;
        ShowTravellers(banner, team);
        StartTask(AwaitReturn(banner, info));
    }

    void ShowTravellers(SceneObject banner, int team)
    {
        // The number alone does not identify a team, so the deck's type has to match too.
        var deck = Entries(jsonObj, "decks")
            .FirstOrDefault(deck => JsonUtil.GetInt(deck, "deck_type") == TourDeckType && JsonUtil.GetInt(deck, "deck_num") == team);
        foreach (var member in Entries(deck, "charas"))
        {
            // The position picks the place on the banner: 2 leads to "chara2". A member without
            // such a place or without an id is passed over.
            var face = banner.Child($"root/eventdeatil_root_now/chara{JsonUtil.GetInt(member, "position")}")?.Get<TextureWidget>();
            if (face && Text(member, "mst_chara_id") is not "" and var id)
                StartTask(TeamInfo.s_inst!._SetCharaTexture(face, id));
        }
    }
}
