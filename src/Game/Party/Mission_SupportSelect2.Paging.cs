using System.Collections;
using System.Numerics;
using static GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

public partial class Mission_SupportSelect2
{
    /// <summary>The players on each side of the page that are shown too, so that a drag finds them ready.</summary>
    const int PlayersAround = 2;

    [Required] public SceneObject m_arrowLeft = null!, m_arrowRight = null!;

    /// <summary>Covers a team that is away on a tour.</summary>
    [Required] public SceneObject m_tourTeam = null!;

    /// <summary>Pictures are being loaded.</summary>
    bool isDownloadRequest;

    /// <summary>Where the pictures are wanted. The page may be turned again while they load.</summary>
    CellWindow wantedWindow;

    float wheelLeft;

    /// <summary>Neighbouring cells, by their places in the grid.</summary>
    readonly record struct CellWindow(int First, int Last)
    {
        public bool Holds(int place) => place >= First && place <= Last;
    }

    /// <summary>The pages still move to where the player has turned them.</summary>
    bool IsSliding => m_ListPanel.Get<Spring>() is { Enabled: true };

    int FirstDeck => Look.Team == Family.Tour ? TeamInfo.s_DeckMaxCount : 0;

    int LastDeck => (Look.Team == Family.Tour ? Team.DeckCount : TeamInfo.s_DeckMaxCount) - 1;

    bool isTourDeck => EditsDecks && Look.Team == Family.Tour && Mission_Top2.s_dicTourDeckNums?.ContainsKey(Team.DeckNo - FirstDeck + 1) == true;

    [Message]
    public void OnClickArrow(SceneObject go)
    {
        if (!CanAct)
            return;
        bool isForward = go == m_arrowRight;
        if (EditsDecks)
            SwitchDeck(isForward ? 1 : -1);
        else if (isForward)
            mCenter.PageNext(0);
        else
            mCenter.PageBack(0);
    }

    /// <summary>The pager has chosen a page.</summary>
    [Message]
    public void OnRecenterFinished(SceneObject firstCell)
    {
        if (Look.Shows is Content.Decks or Content.Opponent)
            return;
        int position = mCenter.GetPagePostion();
        m_arrowLeft.Active = position is 0 or 1;
        m_arrowRight.Active = position is 0 or -1;
        int around = Look.Shows == Content.Characters ? 0 : PlayersAround;
        wantedWindow = new(mCenter.pageIndex - around, mCenter.pageIndex + mCenter.GetItemCountOnPage() + around);
        if (!isDownloadRequest)
            StartTask(LoadWindow());
    }

    /// <summary>Asks a member's cell to drop its pictures, unless it is loading them.</summary>
    static void destroyImage(chararoot cell)
    {
        if (cell.m_isLoading)
            return;
        cell.m_isDestroyRequest = true;
        cell.m_loading.Active = false;
    }

    /// <summary>Hides the content of a player's cell.</summary>
    static void destroyImage2(chararoot cell)
    {
        cell.m_loading.Active = false;
        cell.m_root.Active = false;
    }

    IEnumerator Arrange()
    {
        m_ListGrid.onReposition = () => m_ListGrid.onReposition = null;
        m_ListGrid.repositionNow = true;
        while (m_ListGrid.onReposition != null)
            yield return null;
    }

    IEnumerator ShowFirstPage()
    {
        yield return Arrange();
        mCenter.Page1stNoMove();
        while (isDownloadRequest)
            yield return null;
    }

    /// <summary>Loads the cells of the wanted window, then drops what the others show.</summary>
    IEnumerator LoadWindow()
    {
        isDownloadRequest = true;
        bool listsPlayers = Look.Shows != Content.Characters;
        Func<chararoot, IEnumerator> load = listsPlayers ? initSubMissionImageDownload : initSubMemberImageDownload;
        Action<chararoot> drop = listsPlayers ? destroyImage2 : destroyImage;
        CellWindow window;
        do
        {
            window = wantedWindow;
            yield return Together(Cells.Where((_, place) => window.Holds(place)).Select(load));
            // Cells that are still sliding out keep their pictures.
            while (IsOpen && !IsLeaving && IsSliding && window == wantedWindow)
                yield return null;
        }
        while (window != wantedWindow);
        foreach (var cell in Cells.Where((_, place) => !window.Holds(place)))
            drop(cell);
        isDownloadRequest = false;
    }

    /// <summary>Runs loads side by side, and reports their progress to the loading screen.</summary>
    IEnumerator Together(IEnumerable<IEnumerator> loads)
    {
        var tasks = loads.Select(StartTask).ToList();
        foreach (var (index, task) in tasks.Index())
        {
            if (!IsOpen)
                Loader.UpdateProgress(index * 100 / tasks.Count);
            yield return task;
        }
    }

    IEnumerator LoadShownDeck()
    {
        isDownloadRequest = true;
        yield return Together(ShownDeck.Select(initSubMemberImageDownload));
        isDownloadRequest = false;
    }

    void JumpTo(chararoot cell)
    {
        m_ListPanel.Get<ScrollView>()!.MoveBy(new Vector2(-mCenter.GetLocalOffset(cell.Owner).X, 0));
        mCenter.CenterOn(cell.Owner);
    }

    void TurnDecksByWheel(SceneObject part)
    {
        foreach (var area in part.GetAllBelow<TouchArea>(inactiveToo: true))
            area.Scrolled += HearWheel;
    }

    void HearWheel(float notches)
    {
        if (!CanAct || !EditsDecks || tutoProg != null)
            return;
        wheelLeft -= notches;
        if (Math.Abs(wheelLeft) < 1)
            return;
        SwitchDeck(Math.Sign(wheelLeft));
        wheelLeft = 0;
    }

    void SwitchDeck(int step)
    {
        int deck = Team.DeckNo + step;
        if (deck < FirstDeck || deck > LastDeck)
            return;
        Team.DeckNo = deck;
        StartTask(addSubSallyMember());
    }

    /// <summary>Slides to the shown deck and loads it.</summary>
    IEnumerator addSubSallyMember()
    {
        m_GUIMask.Active = true;
        deckSelectSwitch();
        foreach (var (slot, cell) in ShownDeck.Index())
            FillSlot(cell, FirstSlot + slot);
        mCenter.onFinished = deleteMemberImageDownloadKick;
        mCenter.CenterOn(CellAt(FirstSlot).Owner);
        yield return LoadShownDeck();
        m_GUIMask.Active = false;
    }

    /// <summary>Releases the pictures of the other decks, once the pages have come to rest.</summary>
    void deleteMemberImageDownloadKick()
    {
        if (!this || IsSliding)
            return;
        foreach (var cell in Cells.Except(ShownDeck).Where(cell => cell.m_isLoadDone && cell.m_dataIndex >= 0))
            destroyImage(cell);
    }

    /// <summary>Shows the arrows and the number of the shown deck.</summary>
    void deckSelectSwitch()
    {
        m_arrowLeft.Active = mode != LM_TOUR_RESULT && Team.DeckNo > FirstDeck;
        m_arrowRight.Active = mode != LM_TOUR_RESULT && Team.DeckNo < LastDeck;
        m_tourTeam.Active = isTourDeck;
        var counter = Look.Team == Family.Tour ? m_teamnumber : m_decknumber;
        counter.m_deckNo.Text = $"{Team.DeckNo - FirstDeck + 1}";
        counter.m_deckMax.Text = $"{LastDeck - FirstDeck + 1}";
        counter.Owner.GetBelow<Button>(inactiveToo: true)!.Enabled = !isTourDeck && tutoProg == null;
    }
}
