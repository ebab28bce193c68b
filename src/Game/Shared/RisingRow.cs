using System.Numerics;

namespace GlassTide;

/// <summary>Fades a row of a list in while it rises to its place. The row takes taps meanwhile, and its grid may lay it out again.</summary>
public class RisingRow : Component
{
    const float Way = 16, Duration = .2f, Interval = .035f;

    /// <summary>Seconds that the first row waits while the wipe still opens.</summary>
    const float BehindWipe = .1f;

    /// <summary>A wholly transparent panel would let taps through.</summary>
    const float LeastAlpha = .004f;

    Panel panel = null!;

    /// <summary>Seconds since its turn came; below 0 while it waits.</summary>
    float time;

    /// <summary>How far below its place it starts.</summary>
    float drop;

    /// <summary>Where the row belongs, and where it was put last.</summary>
    Vector3 place, shownAt;

    /// <summary>Lets the children of <paramref name="list"/> that are in view rise in turn, from the top. Call it after the layout.</summary>
    public static void Play(SceneObject list)
    {
        float delay = SceneLoader.s_inst!.IsFadeExec() ? BehindWipe : 0;
        var lines = list.Children.Where(row => row.Active).GroupBy(row => row.LocalPosition.Y).OrderByDescending(line => line.Key);
        foreach (var (index, line) in lines.Index().Where(line => line.Item.Any(IsInView)))
        {
            // A scroll view keeps to the top of its content, and would follow the first row.
            float way = index == 0 && list.GetAbove<ScrollView>() ? 0 : Way;
            foreach (var row in line)
                (row.Get<RisingRow>() ?? row.Add<RisingRow>()).Begin(delay, way);
            delay += Interval;
        }
    }

    protected override void OnLateUpdate()
    {
        time += Clock.UnscaledDelta;
        Show(Math.Clamp(time / Duration, 0, 1));
        if (time < Duration)
            return;
        Enabled = false;
        Owner.GetAbove<ScrollView>()?.ContentChanged();
    }

    /// <summary>A row that is hidden on its way is in its place when it is shown again.</summary>
    protected override void OnDisabled()
    {
        time = Duration;
        if (panel)
            Show(1);
    }

    static bool IsInView(SceneObject row)
    {
        if (row.Parent!.GetAbove<Panel>() is not { } view || Widget.BoundsOf(row) is not var (low, high))
            return true;
        var half = new Vector3(0, (high.Y - low.Y) / 2, 0);
        return view.Shows(row.ToWorld(half)) || view.Shows(row.ToWorld(-half));
    }

    void Begin(float delay, float way)
    {
        drop = way;
        panel = Get<Panel>() ?? Owner.Add<Panel>();
        time = -delay;
        Enabled = true;
        Show(0);
    }

    void Show(float part)
    {
        if (Owner.LocalPosition != shownAt)
            place = Owner.LocalPosition;
        shownAt = place - new Vector3(0, drop * (1 - Curves.At(Curve.CubicOut, part)), 0);
        Owner.LocalPosition = shownAt;
        panel.Alpha = Math.Max(part, LeastAlpha);
    }
}
