namespace GlassTide;

/// <summary>A widget that performs one action at a time: it requests tween groups, waits until they have played, and calls back.</summary>
/// <typeparam name="TAct">The actions; the value 0 means none.</typeparam>
public abstract class ScriptWidget<TAct> : Component where TAct : struct, Enum
{
    [NotAuthored] public TAct curAct;

    Action? actfunc;

    protected abstract bool IsMoving { get; }

    /// <summary>Replaces the action that is under way; that one never calls back.</summary>
    protected void Begin(TAct act, Action? done)
    {
        curAct = act;
        actfunc = done;
    }

    /// <summary>The tweens of that action are over: the place to request a resting group.</summary>
    protected virtual void Settle(TAct act) { }

    protected override void OnUpdate()
    {
        if (EqualityComparer<TAct>.Default.Equals(curAct, default) || IsMoving)
            return;
        var act = curAct;
        var done = actfunc;
        Begin(default, null);
        Settle(act);
        done?.Invoke();
    }
}

/// <summary>One line of script markup in a label's place, squeezed if it is too wide.</summary>
public sealed class MarkupLine(Label label)
{
    readonly ADVTextFunc textFunc = new() { area = label };
    readonly ADVTextSel textDisp = new() { area = label };

    public void Show(string text)
    {
        Clear();
        textFunc.Init();
        textFunc.SetText(text);
        textFunc.TextOut(force1Line: true, infiniteLine: true);
        textDisp.CreateUILabels(textFunc.lineLst);
    }

    public void Clear() => textDisp.Clear();
}
