using System.Numerics;

namespace GlassTide;

/// <summary>
/// Turns the list of a scroll view into pages. The view is divided into as many slots as it shows items; after every drag the
/// nearest item springs into the first slot, and the last page is always a full one. It sits on the object that holds the items.
/// </summary>
public class UICenterOnChildEx : Component
{
    /// <summary>The share of a thrown list's way that counts: with all of it a flick would skip whole pages.</summary>
    const float Throw = .3f;

    public float springStrength = 8;

    /// <summary>The items that are seen at once.</summary>
    public float itemCountInPanel;

    public bool isHorizontal = true;

    /// <summary>Called when a motion that begins from now on has ended.</summary>
    public Action? onFinished;

    /// <summary>Gets the message with the item, in spite of its name when a motion begins.</summary>
    public SceneObject? RecenterFinishedCallbackTarget;

    [MessageTo(nameof(RecenterFinishedCallbackTarget))] public string? RecenterFinishedCallbackFunction;

    /// <summary>The first item of the page, as of the last turn or <see cref="GetPagePostion"/>.</summary>
    [NotAuthored] public int m_pageIndex;

    ScrollView? mDrag;
    float wheelLeft;

    /// <summary>The item that is in the first slot, or on its way there.</summary>
    public SceneObject? centeredObject { get; private set; }

    public int pageIndex => m_pageIndex;

    /// <summary>Brings the item into the first slot that is nearest to it, or would be after the list has glided on.</summary>
    public void Recenter()
    {
        if (!mDrag && !FindView())
            Enabled = false;
        else if (HasSlots)
            CenterOn(Nearest(GetPanelCenter() - ToWorld(mDrag!.Momentum * Throw)));
    }

    public void CenterOn(SceneObject? target)
    {
        if (HasSlots)
            Center(target, GetPanelCenter());
    }

    public void Page1st()
    {
        if (Items.Count > 0)
            CenterOn(Items[0]);
    }

    /// <summary>Tells everybody of the first page, but leaves the list where it is.</summary>
    public void Page1stNoMove()
    {
        if (Items.Count > 0 && View)
            Center(Items[0], Items[0].Position);
    }

    /// <summary>A page and that many items on; true if that is the last page.</summary>
    public bool PageNext(int offset)
    {
        int index = CenteredIndex + (int)itemCountInPanel + offset;
        return TurnTo(index) && index >= GetCenteringItemIndexMax();
    }

    /// <summary>A page and that many items back; true if that is the first page.</summary>
    public bool PageBack(int offset)
    {
        int index = CenteredIndex - (int)itemCountInPanel - offset;
        return TurnTo(index, Items.Count - 1) && index < 1;
    }

    /// <summary>-1 on the first page, 1 on the last, 0 between them; -2 if everything fits on one.</summary>
    public int GetPagePostion()
    {
        m_pageIndex = CenteredIndex;
        int last = GetCenteringItemIndexMax();
        return last <= 0 ? -2 : m_pageIndex >= last ? 1 : m_pageIndex == 0 ? -1 : 0;
    }

    public int GetItemCountOnPage() => (int)(itemCountInPanel + .5f);

    /// <summary>The last item that a page can begin with.</summary>
    public int GetCenteringItemIndexMax() => Items.Count - GetItemCountOnPage();

    /// <summary>Inactive children count here, as everywhere in paging.</summary>
    public int ActiveChildCount() => Items.Count;

    public int InactiveChildCount() => Items.Count;
    public SceneObject GetChild(int index) => Items[index];

    /// <summary>The middle of the first slot in the world: on the view's lower edge, or for an upright list on its left one.</summary>
    public Vector3 GetPanelCenter()
    {
        var view = View!;
        var corner = view.ClipCentre - new Vector2(view.ClipSize.X, isHorizontal ? view.ClipSize.Y : -view.ClipSize.Y) / 2;
        return view.Owner.ToWorld(new Vector3(corner + Slot / 2, 0));
    }

    /// <summary>From the first slot to an item, in the view's space.</summary>
    public Vector3 GetLocalOffset(SceneObject target) => Offset(target, GetPanelCenter());

    protected override void OnEnabled() => Recenter();

    protected override void OnDisabled()
    {
        if (mDrag)
            mDrag.ComesBack = true;
    }

    IReadOnlyList<SceneObject> Items => Owner.Children;
    Panel? View => mDrag ? mDrag.Get<Panel>() : null;
    float Slots => itemCountInPanel - (isHorizontal ? 0 : Get<Grid>()?.MaxPerLine ?? 0);
    bool HasSlots => View && Slots > 0;

    /// <summary>From one slot to the next.</summary>
    Vector2 Slot => Slots <= 0 ? Vector2.Zero : View!.ClipSize * (isHorizontal ? Vector2.UnitX : -Vector2.UnitY) / Slots;

    int CenteredIndex => Items.Index().FirstOrDefault(child => child.Item == centeredObject).Index;

    bool FindView()
    {
        mDrag = Owner.GetAbove<ScrollView>();
        if (!mDrag)
            return false;
        // Pages begin where the scene file has put them: the view must not draw the first item's edge to its own.
        mDrag.MoveBy(Vector2.Zero);
        mDrag.DragEnded += HearDragEnd;
        mDrag.Scrolled += HearWheel;
        foreach (var bar in (ReadOnlySpan<ScrollBar?>)[mDrag.HorizontalBar, mDrag.VerticalBar])
            if (bar)
                bar.Pressed += HearBar;
        return true;
    }

    void HearDragEnd()
    {
        if (IsRunning)
            Recenter();
    }

    void HearBar(bool down)
    {
        if (down)
            mDrag!.Get<Spring>()?.End();
        else
            HearDragEnd();
    }

    /// <summary>A notch is a slot: the few units that the view would move would only spring back.</summary>
    void HearWheel(float notches)
    {
        if (!IsRunning || !HasSlots)
            return;
        mDrag!.Stop();
        int slots = (int)(wheelLeft -= notches);
        wheelLeft -= slots;
        if (slots != 0)
            CenterOn(Nearest((centeredObject ? centeredObject.Position : GetPanelCenter()) + ToWorld(Slot * slots)));
    }

    SceneObject? Nearest(Vector3 point)
    {
        int candidates = Items.Count <= (int)itemCountInPanel ? 1 : Items.Count - (int)(itemCountInPanel - .5f);
        return Items.Take(candidates).MinBy(item => Vector3.DistanceSquared(item.Position, point));
    }

    bool TurnTo(int index, int? last = null)
    {
        if (Items.Count == 0 || !View)
            return false;
        m_pageIndex = Math.Clamp(index, 0, Math.Clamp(last ?? GetCenteringItemIndexMax(), 0, Items.Count - 1));
        CenterOn(Items[m_pageIndex]);
        return true;
    }

    void Center(SceneObject? target, Vector3 slot)
    {
        centeredObject = target;
        mDrag!.Stop();
        // An item that is narrower than its slot leaves a gap at the view's edge, which the view would close.
        mDrag.ComesBack = !IsRunning;
        if (!target)
            return;
        var offset = Offset(target, slot);
        var way = new Vector3(mDrag.Way == ScrollWay.Vertical ? 0 : offset.X, mDrag.Way == ScrollWay.Horizontal ? 0 : offset.Y, 0);
        Spring.Move(mDrag.Owner, mDrag.Owner.LocalPosition - way, springStrength, onFinished);
        if (RecenterFinishedCallbackTarget && !string.IsNullOrEmpty(RecenterFinishedCallbackFunction))
            RecenterFinishedCallbackTarget.SendRequired(RecenterFinishedCallbackFunction, target);
    }

    Vector3 Offset(SceneObject target, Vector3 slot) => mDrag!.Owner.ToLocal(target.Position) - mDrag.Owner.ToLocal(slot);

    Vector3 ToWorld(Vector2 way) => Vector3.TransformNormal(new Vector3(way, 0), mDrag!.Owner.World);
}
