/*
 * Lists the stages of the chapter or event that was chosen on the mission top, and takes a tapped
 * one on to the support selection. OnStarted runs SetUp through Open: it reuses or requests the
 * reply text kept in Mission_FinalCheck_Add, finds the chosen entry, builds a row for each stage
 * and loads the picture. Rows send their taps back to OnPressItem, which leaves the choice in
 * static fields of Mission_Top2 for later screens and the row's name in the settings, so that
 * OnReposition can scroll to it next time.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>The quests of one chapter or story event, the highest number first.</summary>
public class Mission_QuestSelect2 : MedalScreen
{
    public const string Scene = "Mission_QuestSelect2";

    /// <summary>Settings keys: the row that was tapped last in a chapter and in an event, and the id of the event to list.</summary>
    public const string LastQuestKey = "SELECTQNAME", LastEventQuestKey = "SELECTSBQNAME", EventKey = "SELECTSBID";

    /// <summary>
    /// Row names count down from NameBase, so that sorting by name puts higher stages first: stage
    /// 5 of chapter 3 is 999999 - 300 - 5 = 999694, stage 6 is 999693. Stage numbers must stay
    /// below NamesPerChapter, or names run into the next chapter's.
    /// </summary>
    const int NameBase = 999999, NamesPerChapter = 100;

    [Required] public StatusBar m_Status = null!;

    /// <summary>An event's name; a chapter's name; the text of either; what it is, such as 第1章.</summary>
    [Required] public Label m_Chapter = null!, m_Title = null!, m_Story = null!, Caption = null!;

    /// <summary>The picture of the chapter or the event, and the card that grows to hold it.</summary>
    [Required] public TextureWidget Art = null!;
    [Required] public Sprite Card = null!;

    [Required] public SceneObject CellTemplate = null!;
    [Required] public ScrollView m_ListView = null!;
    [Required] public UIGridEx m_ListGrid = null!;

    /// <summary>The chapter or event, as the reply tells of it.</summary>
    Json? listed;

    /// <summary>
    /// Taps are ignored until Open has finished, since rows exist before the screen is shown.
    /// </summary>
    public override bool CanAct => base.CanAct && IsOpen;

    protected override string BackFromTalks => "MissionSel";

    static bool IsEvent => Mission_Top2.s_selectChapter < 0;

    static string LastRowKey => IsEvent ? LastEventQuestKey : LastQuestKey;

    [Message]
    public void OnPressItem(SceneObject go)
    {
        if (!CanAct || go.Get<chapter_parts>() is not { } quest)
            return;
        VOXEMan.Play(ChoiceSound);
        // Checked before anything is stored, so a refused tap leaves the earlier choice as it was.
        // A quest that names no cost has -1 and passes.
        if (quest.qBC > ParamWatcher.player2.bp)
        {
            _OverBP(quest.qBC);
            return;
        }
        Settings.SetString(LastRowKey, go.Name);
        Mission_Top2.s_selectQuest = quest.qID;
        Mission_Top2.s_selectBP = quest.qBC;
        if (quest.useDecksCount != -1)
            Mission_Top2.s_selectUseDecksCount = quest.useDecksCount;
        AskForSupport(Scene);
        HandOff.SetChapterDataForReplayVideo(m_Chapter.Text, quest.m_stageNo);
        LeaveAfterLesson(Mission_SupportSelect2.Scene);
    }

    [Message]
    public void OnPressItemMedal(SceneObject go)
    {
        if (CanAct && go.Get<chapter_parts>() is { } quest)
            StartTask(_medal_window(quest.qID));
    }

    [Message]
    public void OnClickReturn()
    {
        if (CanAct)
            LeaveFor(Mission_Top2.Scene);
    }

    protected override void OnStarted()
    {
        GiveBackKeyToWindow(false);
        JoinShortcuts();
        ShortCutCtrl.SetMissionPh(ShortCutCtrl.MissionPh.MissionSel);
        // Must come before Open, whose arrival and Appear steps depend on tutoProg.
        JoinTutorial();
        StartTask(Open(SetUp()));
    }

    protected override void OnDestroyed()
    {
        if (TeamInfo.s_inst)
            TeamInfo.s_inst._DeleteAllCardTextureWithReferenceCount();
    }

    protected override void Appear()
    {
        if (tutoProg == null && listed != null)
            Script.GetGuideText("questSelect", new Json { ["listed"] = listed });
        base.Appear();
    }

    IEnumerator SetUp()
    {
        // A kept reply is used again without a request; clearing the text forces a new one.
        if (Mission_FinalCheck_Add.s_eventjsontext == null)
            yield return Request(Service.chapters(Mission_Top2.s_ListMode == Mission_Top2.ListMode.LM_EVENT ? 2 : 0),
                reply => Mission_FinalCheck_Add.s_eventjsontext = reply.ToText());
        m_Status.Reset();
        PlayMissionMusic();
        var reply = Json.Parse(Mission_FinalCheck_Add.s_eventjsontext);
        listed = FindListed(reply);
        if (listed != null)
        {
            initSub(listed);
            yield return ShowArt(listed);
        }
        else if (reply != null)
        {
            yield return EndLoading();
            yield return Dialogs.Error(ErrDlg.Find(EventMissingDialog));
            LeaveFor(Mission_Top2.Scene);
        }
    }

    /// <summary>
    /// An event is matched by the id in the settings, a chapter by its position in the list; no
    /// match or an index out of range gives null.
    /// </summary>
    static Json? FindListed(Json? reply) => IsEvent
        ? Entries(reply, "events").FirstOrDefault(info => Text(info, "mst_event_id") == Settings.GetString(EventKey))
        : Entries(reply, "chapters").ElementAtOrDefault(Mission_Top2.s_selectChapter);

    void initSub(Json listed)
    {
        int chapter = IsEvent ? 0 : JsonUtil.GetInt(listed, "number", Mission_Top2.s_selectChapter);
        (IsEvent ? m_Chapter : m_Title).Text = Text(listed, "name");
        m_Story.Text = Text(listed, "text").Replace("\n", "");
        Caption.Text = IsEvent ? "イベント" : $"第{chapter}章";
        // Set during the set-up because EndLoading waits for the backdrop to be shown.
        if (Text(listed, "place") is not "" and var place)
            Backdrop.Place = "bg_" + place;
        int medals = MedalHolders().Count;
        foreach (var (index, quest) in Entries(listed, "stages").Index())
        {
            var row = CellTemplate.Copy(m_ListGrid.Owner).Get<chapter_parts>()!;
            row.EventTerget = Owner;
            row.Init(quest, index);
            row.ShowMedals(JsonUtil.GetInt(quest, "medal_num", -1), medals);
            row.Owner.Name = $"{NameBase - NamesPerChapter * chapter - row.m_stageNo}";
        }
        m_ListGrid.onReposition = OnReposition;
        m_ListGrid.Reposition();
    }

    IEnumerator ShowArt(Json listed)
    {
        var bundle = new EntryBundle(Text(listed, "assetname") + (IsEvent ? "" : Mission_Top2.ChapterSuffix));
        yield return bundle.Load();
        if (bundle.Art is not { } picture)
            yield break;
        Art.Texture = picture;
        // Keeps the picture's proportions: a width of 600 and a picture of 1200 by 400 give a
        // height of 200, by which the card then grows.
        Art.Height = Art.Width * picture.Height / picture.Width;
        Card.Height += Art.Height;
    }

    /// <summary>Scrolls the quest that was tapped last to the second place, below the one that follows it.</summary>
    void OnReposition()
    {
        m_ListView.MoveTo(Vector2.Zero);
        if (tutoProg != null)
            return;
        var rows = m_ListGrid.Owner.Children.ToList();
        // The row's index gives its scroll distance, so this order has to match the one on screen.
        Sort(rows);
        int above = rows.FindIndex(row => row.Name == Settings.GetString(LastRowKey));
        float spare = rows.Count * m_ListGrid.cellHeight - m_ListView.Get<Panel>()!.ClipSize.Y;
        // With 10 rows of 100 in a view of 450, spare is 550: index 4 scrolls by 300, index 8 by
        // 550 instead of 700. The first row, or a name that isn't found (-1), leaves the list at
        // the top.
        if (above > 0 && spare > 0)
            m_ListView.MoveBy(new Vector2(0, Math.Min((above - 1) * m_ListGrid.cellHeight, spare)));
    }

    protected virtual void Sort(List<SceneObject> list) => UIGridEx.SortSteadily(list, UIGridEx.SortByName);
}
