using System.Globalization;
using System.Numerics;

namespace GlassTide;

/// <summary>One answer button, named by its number. Tween group 1 opens it; after group 2 it is gone.</summary>
public class ADVSel2 : Component
{
    [Required] public Label label = null!;
    [Required] public TweenCtrl tw = null!;
    [NotAuthored] public ADVSel2Ctrl? ctrl;

    readonly ADVTextFunc textFunc = new();
    readonly ADVTextWin textDisp = new();
    bool closeFl;

    /// <summary>A text is broken into lines; an array brings its own, and those are squeezed if need be.</summary>
    public void SetText(Json jv)
    {
        textFunc.area = textDisp.area = label;
        textFunc.Init();
        textFunc.SetText(ADVCmds.LinesOf(jv) ?? []);
        textFunc.TextOut(force1Line: jv.Kind == JsonKind.Array, infiniteLine: false);
        textDisp.CreateUILabelsShrink(textFunc.lineLst);
    }

    /// <summary>Scales all its labels; the runs of the answer also move together or apart, so that they still touch.</summary>
    public void ScaleText(Vector3 by)
    {
        foreach (var text in Owner.GetAllBelow<Label>(inactiveToo: true))
            text.Owner.LocalScale *= by;
        var origin = label.Owner.LocalPosition;
        foreach (var run in textDisp.labelList)
            run.Owner.LocalPosition = origin + (run.Owner.LocalPosition - origin) * by;
    }

    /// <summary>One that is closing answers nothing: the next question may be open already.</summary>
    [Message]
    public void OnClick()
    {
        if (!closeFl && ctrl)
            ctrl.OnClick(int.Parse(Owner.Name, CultureInfo.InvariantCulture));
    }

    public void Close()
    {
        closeFl = true;
        tw.Play(2);
    }

    protected override void OnStarted() => tw.Play(closeFl ? 2 : 1);

    protected override void OnUpdate()
    {
        if (closeFl && !tw.IsExec())
            Owner.Destroy();
    }
}
