using System.Numerics;

namespace GlassTide;

/// <summary>A page's free-standing text, with the markup of the text window. Its plate stays as much larger as it is in the template.</summary>
public sealed class ADVLabel : Component
{
    [Required] public Label label = null!;
    [Required] public Sprite back = null!;

    readonly ADVTextFunc textFunc = new();
    readonly ADVTextWin textDisp = new();
    int margin_w, margin_h;

    /// <summary>A measure of 0 or less stays as it is.</summary>
    public void SetSize(int w, int h) => Resize(w > 0 ? w : label.Width, h > 0 ? h : label.Height);

    /// <summary>Aligns the lines; their area stays where it is.</summary>
    public void SetLabelPivot(Pivot pivot)
    {
        var before = label.Edges;
        label.Pivot = pivot;
        label.Owner.LocalPosition += new Vector3(before.Left - label.Edges.Left, before.Top - label.Edges.Top, 0);
    }

    /// <param name="value">A text, or an array of lines. Lines are never broken.</param>
    /// <param name="fit">Whether it may grow; otherwise long lines are squeezed and those that have no room are left out.</param>
    public void SetText(Json value, bool fit)
    {
        if (ADVCmds.LinesOf(value) is not { } lines)
            return;
        textFunc.area = textDisp.area = label;
        textFunc.Init();
        textFunc.SetText(lines);
        textFunc.TextOut(force1Line: true, infiniteLine: fit);
        var size = Vector2.Truncate(Vector2.Max(textFunc.CalcOutputSize(), Vector2.Zero));
        if (!fit)
            size = Vector2.Min(size, new Vector2(label.Width, label.Height));
        Resize(size.X, size.Y);
        if (label.Pivot is Pivot.Left or Pivot.Right)
            label.Owner.LocalPosition = label.Owner.LocalPosition with { X = label.Pivot == Pivot.Left ? -size.X / 2 : size.X / 2 };
        textDisp.CreateUILabelsShrink(textFunc.lineLst);
        ADVTextFunc.ClearLineLst(textFunc.lineLst);
        textDisp.labelList.Clear();
    }

    protected override void OnCreated()
    {
        margin_w = (int)(back.Width - label.Width);
        margin_h = (int)(back.Height - label.Height);
    }

    void Resize(float width, float height)
    {
        label.Width = width;
        label.Height = height;
        back.Width = width + margin_w;
        back.Height = height + margin_h;
    }
}
