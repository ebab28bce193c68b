using System.Numerics;
using static GlassTide.Character_CardSelect.ListMode;
using static GlassTide.PersonalityInfo;

namespace GlassTide;

// The row is virtual: only the cells near the view exist, and those that scroll out are kept for those that scroll in.
public partial class Character_CardSelect
{
    public const int BaseCellWidth = 162;

    /// <summary>The distance of the first card from the beginning of the row, and of the last from its end.</summary>
    const int touchBoxMargin = 532;

    /// <summary>A cell is in view while its centre is at most this far from the view's.</summary>
    const int Reach = touchBoxMargin + BaseCellWidth / 2;

    /// <summary>Seconds for which a card has to rest in the centre before the trait button comes.</summary>
    const float PropertyDelay = .5f;

    /// <summary>The height of the view when the list was created, and now.</summary>
    public static float s_ListViewHightOrg = -1, s_ListViewHightCarib = -1;

    [Required] public SceneObject scrollRoot = null!, m_ListGrid = null!, m_ListCellPrefab = null!;
    [Required] public ScrollView m_ListView = null!;

    /// <summary>As wide as the whole row: the scroll view takes its bounds from it.</summary>
    [Required] public Widget touchBox = null!;

    /// <summary>Its only child is <see cref="targetPoint"/>, which stands in for cells that do not exist yet.</summary>
    [Required] public UICenterOnChildEx mCenter = null!;

    [Required] public SceneObject targetPoint = null!;

    /// <summary>Says why no card is there.</summary>
    [Required] public SceneObject m_emptyNote = null!;

    [Required] public Label EmptyWords = null!;

    /// <summary>The trait button, and its two places.</summary>
    [Required] public SceneObject m_property = null!, m_propertyBeside = null!, m_propertyBelow = null!;

    /// <summary>The cells that exist, by their position in <see cref="lstCards"/>.</summary>
    public readonly Dictionary<int, card_setting> dicDispCards = [];

    /// <summary>The next placement returns to the position that <see cref="ListViewPositionPush"/> has saved.</summary>
    [NotAuthored] public bool _isListViewPosition;

    readonly Stack<card_setting> spareCells = [];
    int cellWidth = BaseCellWidth;
    int pageIdxL = -2, pageIdxR = -2, _pageIdxC = -1;

    float listScrollPostion, wheelLeft;
    double stayPageIdxCTime;

    /// <summary>The position nearest to the centre of the view; negative before the first pass.</summary>
    public int pageIdxC { get; private set; } = -10;

    float ViewHeight => Math.Max(1, m_ListView.Get<Panel>()!.ClipSize.Y);

    /// <summary>How far the row is scrolled, in cells.</summary>
    float Scrolled => -(m_ListView.Owner.LocalPosition.X + touchBoxMargin) / cellWidth;

    /// <summary>The position that is centred, or on its way there.</summary>
    int TargetPosition => (int)MathF.Round((targetPoint.LocalPosition.X - touchBoxMargin) / cellWidth);

    TeamInfo.MemberCards? CentredCard => lstCards.ElementAtOrDefault(pageIdxC) ?? lstCards.FirstOrDefault();

    /// <summary>Saves the centred position before a view of the ticked cards replaces the list.</summary>
    public void ListViewPositionPush()
    {
        _isListViewPosition = false;
        _pageIdxC = pageIdxC;
    }

    /// <summary>Scrolls that position of the list into the centre.</summary>
    public void CentreOn(int position, Action? finished = null)
    {
        targetPoint.LocalPosition = PlaceOf(Math.Clamp(position, 0, Math.Max(0, lstCards.Count - 1)));
        mCenter.onFinished = finished;
        mCenter.CenterOn(targetPoint);
        mCenter.onFinished = null;
    }

    void Reposition()
    {
        int position = 0;
        if (newSelectIdx != -1)
            position = dicMCIdx2LCIdx.GetValueOrDefault(newSelectIdx);
        else if (_isListViewPosition)
            position = _pageIdxC;
        else if (s_ListMode is LM_MASTER or LM_MATERIAL && m_isSelectMasterPointCard == PersonaType.None)
            position = lstCards.FindIndex(card => !card.m_pi!.IsPointCard);
        _isListViewPosition = false;
        PlaceAt(position);
    }

    /// <summary>Jumps there: gliding would take the longer the more cards there are.</summary>
    void PlaceAt(int position)
    {
        pageIdxC = -10;
        scrollRoot.Active = lstCards.Count > 0;
        m_emptyNote.Active = lstCards.Count == 0 && s_ListMode is not (LM_NOSELECT or LM_RESET or LM_HOMERESET);
        if (lstCards.Count == 0)
        {
            EmptyWords.Text = WhyEmpty;
            OnFinishedMemberImageDownloadKick();
            return;
        }
        position = Math.Clamp(position, 0, lstCards.Count - 1);
        touchBox.Width = cellWidth * (lstCards.Count - 1) + 2 * touchBoxMargin;
        m_ListView.ContentChanged();
        m_ListView.MoveBy(new Vector2((Scrolled - position) * cellWidth, 0));
        CentreOn(position, OnFinishedMemberImageDownloadKick);
    }

    void OnFinishedMemberImageDownloadKick()
    {
        if (this)
            StartTask(deleteMemberImageDownloadKick());
    }

    Vector3 PlaceOf(int position) => new(touchBoxMargin + position * cellWidth, 0, 0);

    /// <summary>Before <see cref="mCenter"/> listens, which stops the row and so takes away its momentum.</summary>
    void ListenToScrolling()
    {
        m_ListView.DragEnded += SnapToCard;
        m_ListView.Scrolled += TurnByWheel;
        m_ListView.HorizontalBar!.Pressed += isDown =>
        {
            if (!isDown)
                SnapToCard();
        };
    }

    void SnapToCard() => CentreOn((int)MathF.Round(Scrolled - m_ListView.Momentum.X / cellWidth));

    void TurnByWheel(float notches)
    {
        wheelLeft -= notches;
        int cards = (int)wheelLeft;
        wheelLeft -= cards;
        CentreOn(TargetPosition + cards);
    }

    /// <summary>The pass of each frame: releases the cells that left the view, creates those that entered it, and serves one picture.</summary>
    void cardPostionCheck()
    {
        float scrolled = Scrolled, reach = (float)Reach / cellWidth;
        int first = Math.Max(0, (int)MathF.Ceiling(scrolled - reach));
        int last = Math.Min(lstCards.Count - 1, (int)MathF.Floor(scrolled + reach));
        for (int i = pageIdxL; i <= pageIdxR; i++)
            if (i < first || i > last)
                DelDispCard(i);
        for (int i = first; i <= last; i++)
            SetDispCard(i);
        pageIdxL = first;
        pageIdxR = last;
        pageIdxC = Math.Min(Math.Max(0, (int)MathF.Round(scrolled)), lstCards.Count - 1);
        StepPictures();
    }

    void SetDispCard(int position)
    {
        if (dicDispCards.ContainsKey(position))
            return;
        var card = lstCards[position];
        var cell = spareCells.TryPop(out var spare) ? spare : m_ListCellPrefab.Copy(m_ListGrid).Get<card_setting>()!;
        // The tutorial's script addresses cells by their position.
        bool isNumbered = IsCollection || tutoProg != null && IsDeckMode;
        cell.Owner.Name = isNumbered ? $"{position:D17}" : card.ID;
        cell.Owner.LocalPosition = PlaceOf(position);
        cell.Owner.Active = true;
        cell.m_top = m_ListView.Owner;
        cell.EventTerget = Owner;
        cell.Position = position;
        if (IsCollection)
            cell.Init_CC(position, card.m_pi);
        else
            cell.Init(card.No);
        cell.RenameObject(cell.Owner.Name);
        cell.SetLoading();
        SetCardDeco(cell);
        dicDispCards[position] = cell;
    }

    void DelDispCard(int position)
    {
        if (!dicDispCards.Remove(position, out var cell))
            return;
        DestCardImageByGO(cell);
        cell.Owner.Active = false;
        spareCells.Push(cell);
    }

    void ClearDispCard()
    {
        foreach (int position in dicDispCards.Keys.ToList())
            DelDispCard(position);
        lstCards.Clear();
        dicMCIdx2LCIdx.Clear();
    }

    /// <summary>When the row is at rest, the trait button turns to the centred card.</summary>
    void StepRestingCard()
    {
        float x = m_ListView.Owner.LocalPosition.X;
        // The last fraction of a spring's way counts as rest.
        if (MathF.Abs(x - listScrollPostion) > .5f || pageIdxC < 0 || isPressItem || m_ListView.HorizontalBar!.IsPressed)
            stayPageIdxCTime = Clock.RealNow;
        listScrollPostion = x;
        bool isWanted = Clock.RealNow - stayPageIdxCTime > PropertyDelay && s_ListMode is not (LM_HOMENORMAL or LM_FROMHOMECHARALIST)
            && CentredCard?.m_pi?.IsHaseProperty() == true;
        if (isWanted == m_property.Active)
            return;
        m_property.Active = isWanted;
        if (isWanted)
            Tween.PlayGroup(m_property, TweenGroup.In);
    }
}
