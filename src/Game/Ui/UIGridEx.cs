using System.Numerics;

namespace GlassTide;

/// <summary>
/// Lays the children of its object out: in cells of one size, or one after the other by their own sizes. It does so when it
/// starts and whenever it is asked; in between it is disabled.
/// </summary>
public class UIGridEx : Component
{
    const float SpringStrength = 15;

    /// <summary>The way in which a line is filled.</summary>
    public Arrangement arrangement;

    /// <summary>0 for one unbroken line.</summary>
    public int maxPerLine;

    public float cellWidth = 200, cellHeight = 200;

    /// <summary>By name; otherwise as they were added.</summary>
    public bool sorted;

    /// <summary>Every item takes the room of its widgets and a margin. Only for a sorted grid.</summary>
    public bool isfrexCellSize;

    public float frexCellMarginH, frexCellMarginV;

    /// <summary>Items spring to their places, but for the first time.</summary>
    public bool animateSmoothly;

    public bool hideInactive = true;
    public bool keepWithinPanel;

    /// <summary>Called after every layout.</summary>
    public OnReposition? onReposition;

    /// <summary>The place in the line and the line where the next layout begins, and only that; for items of their own size X is in units.</summary>
    public int m_repositionOffsetX, m_repositionOffsetY;

    bool mReposition, mInitDone;
    Panel? mPanel;

    public delegate void OnReposition();

    public enum Arrangement { Horizontal, Vertical }

    /// <summary>True asks for a layout at the next frame update: write it as often as you like while you fill the grid.</summary>
    public bool repositionNow
    {
        set
        {
            if (value)
                mReposition = Enabled = true;
        }
    }

    public static int SortByName(SceneObject a, SceneObject b) => StringComparer.InvariantCulture.Compare(a.Name, b.Name);

    /// <summary>At once, unless the grid is about to start, which lays it out anyway.</summary>
    public virtual void Reposition()
    {
        mReposition = !mInitDone && Enabled && Owner.ActiveInScene;
        if (mReposition)
            return;
        if (!mInitDone)
            Init();
        var items = Owner.Children.Where(child => child.Active || !hideInactive).ToList();
        if (sorted)
            Sort(items);
        if (sorted && isfrexCellSize)
            PlaceBySize(items);
        else
            PlaceInCells(items);
        if (keepWithinPanel && mPanel)
            mPanel.Constrain(Owner);
        TellView();
        onReposition?.Invoke();
        m_repositionOffsetX = m_repositionOffsetY = 0;
    }

    protected virtual void Init()
    {
        mInitDone = true;
        mPanel = Owner.GetAbove<Panel>();
    }

    protected virtual void Sort(List<SceneObject> list) => SortSteadily(list, SortByName);

    protected override void OnStarted()
    {
        if (!mInitDone)
            Init();
        bool smoothly = animateSmoothly;
        animateSmoothly = false;
        Reposition();
        animateSmoothly = smoothly;
        Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (mReposition)
            Reposition();
        Enabled = false;
    }

    /// <summary>Equal ones keep their order, or they would change places from one layout to the next.</summary>
    internal static void SortSteadily(List<SceneObject> list, Comparison<SceneObject> order)
    {
        var inOrder = list.Order(Comparer<SceneObject>.Create(order)).ToArray();
        list.Clear();
        list.AddRange(inOrder);
    }

    bool IsHorizontal => arrangement == Arrangement.Horizontal;

    void PlaceInCells(List<SceneObject> items)
    {
        int place = m_repositionOffsetX, line = m_repositionOffsetY;
        foreach (var item in items)
        {
            Place(item, Cell(place, line));
            if (++place >= maxPerLine && maxPerLine > 0)
            {
                place = 0;
                line = line + 1;
            }
        }
    }

    void PlaceBySize(List<SceneObject> items)
    {
        int offset = m_repositionOffsetX;
        foreach (var item in items)
        {
            var record = item.GetBelow<UIGridExCellSize>();
            var room = new Vector2(frexCellMarginH, frexCellMarginV);
            if (Widget.BoundsOf(item) is var (low, high))
            {
                Vector2 at = item.LocalPosition.AsVector2(), size = high - low, correction = record ? record.Measure(at, low, high) : Vector2.Zero;
                Place(item, IsHorizontal ? at with { X = offset + size.X / 2 + correction.X } : at with { Y = offset - size.Y / 2 + correction.Y });
                room += size;
            }
            else
                Place(item, Cell(offset, m_repositionOffsetY));
            if (record)
                record.m_size = room;
            offset += IsHorizontal ? (int)room.X : -(int)room.Y;
        }
    }

    Vector2 Cell(int place, int line) => IsHorizontal ? new(place * cellWidth, -line * cellHeight) : new(line * cellWidth, -place * cellHeight);

    void Place(SceneObject item, Vector2 place)
    {
        var aim = new Vector3(place, item.LocalPosition.Z);
        if (animateSmoothly && item.ActiveInScene)
        {
            Spring.Move(item, aim, SpringStrength, TellView);
            return;
        }
        item.Get<Spring>()?.End();
        item.LocalPosition = aim;
    }

    void TellView() => Owner.GetAbove<ScrollView>()?.ContentChanged();
}

/// <summary>On an item of a <see cref="UIGridEx"/> that goes by sizes, or in it: what the grid has measured, for screens that scroll to an item.</summary>
public class UIGridExCellSize : Component
{
    /// <summary>With the grid's margins.</summary>
    [NotAuthored] public Vector2 m_size;

    /// <summary>The item's place before the layout, less the lower left corner of its widgets.</summary>
    [NotAuthored] public Vector2 m_pos;

    /// <summary>Makes up for widgets that do not lie round the item's origin. Measured once: later the item is where the grid put it.</summary>
    [NotAuthored] public Vector2 m_Offset;

    [NotAuthored] public bool m_isOffset;

    internal Vector2 Measure(Vector2 at, Vector2 low, Vector2 high)
    {
        m_pos = at - low;
        if (!m_isOffset)
        {
            m_isOffset = true;
            m_Offset = (high - low) / 2 + at - high;
        }
        return m_Offset;
    }
}
