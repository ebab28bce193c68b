using System.Numerics;

namespace GlassTide;

/// <summary>
/// Shows laid-out lines. Every run is a copy of the area's label beside it, so it has the area's look in its own colour and size;
/// the area itself only gives the frame, and its pivot says how the lines are aligned.
/// </summary>
public class ADVTextWin
{
    public readonly List<Label> labelList = [];

    public Label? area;

    public virtual void CreateUILabels(List<ADVTextFunc.LineData> lines) => CreateUILabelsShrink(lines);

    /// <summary>Replaces what it shows, unless there are no lines. One that is wider than the area is squeezed.</summary>
    public void CreateUILabelsShrink(List<ADVTextFunc.LineData> lines)
    {
        if (lines.Count == 0 || !area)
            return;
        Clear();
        var origin = area.Owner.LocalPosition;
        float px = (int)area.Pivot % 3 / 2f, py = 1 - (int)area.Pivot / 3 / 2f, gap = area.Spacing.Y;
        float block = lines.Sum(line => line.sz.Y + gap) - gap, top = block * (1 - py);
        foreach (var line in lines)
        {
            var (width, height) = (line.sz.X, line.sz.Y);
            float squeeze = area.Width > 0 && width > area.Width ? area.Width / width : 1, x = -width * px;
            foreach (var run in line.strLst)
            {
                var copy = Show(run, area).Owner;
                copy.LocalPosition = origin + new Vector3(squeeze * (x + run.width * px), top - height + run.sz * py, 0);
                copy.LocalScale = new Vector3(squeeze, 1, 1);
                x += run.width;
            }
            top -= height + gap;
        }
    }

    public void Clear()
    {
        foreach (var label in labelList)
            if (label)
                label.Owner.DestroyNow();
        labelList.Clear();
    }

    Label Show(ADVTextFunc.StrData run, Label pattern)
    {
        var label = pattern.Owner.Copy(pattern.Owner.Parent).Get<Label>()!;
        label.Text = run.str;
        label.Colour = run.col;
        label.Size = run.sz;
        label.Overflow = Overflow.Grow;
        label.Markup = false;
        labelList.Add(label);
        return label;
    }
}

/// <summary>Shows only the first line: a row of a choice list.</summary>
public sealed class ADVTextSel : ADVTextWin
{
    public override void CreateUILabels(List<ADVTextFunc.LineData> lines) => CreateUILabelsShrink([.. lines.Take(1)]);
}
