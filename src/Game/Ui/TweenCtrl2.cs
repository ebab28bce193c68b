namespace GlassTide;

/// <summary>Passes a group on to every <see cref="TweenCtrl"/> on its object and below it: a whole panel moves as one.</summary>
public class TweenCtrl2 : Component
{
    public TweenCtrl[] ctrls = [];

    [NotAuthored] public int curGN { get; set; }

    public void Play(int gn)
    {
        curGN = gn;
        foreach (var control in ctrls)
            if (control)
                control.Play(gn);
    }

    public void Play(int gn, float duration)
    {
        curGN = gn;
        foreach (var control in ctrls)
            if (control)
                control.Play(gn, duration);
    }

    [Message] public void PlayGroup(int gn) => Play(gn);
    public void PlayGroup(int gn, float duration) => Play(gn, duration);
    [Message] public void Next() => Play(curGN + 1);

    public void Stop(int gn)
    {
        foreach (var control in ctrls)
            if (control)
                control.Stop(gn);
    }

    public void Reset()
    {
        curGN = 0;
        foreach (var control in ctrls)
            if (control)
                control.Init();
    }

    /// <summary>Looks for its controls again: for those who add children.</summary>
    public void GetCtrls()
    {
        ctrls = [.. Owner.GetAllBelow<TweenCtrl>()];
        curGN = 0;
    }

    public void Init()
    {
        if (ctrls.Length == 0)
            GetCtrls();
        curGN = 0;
    }

    /// <param name="isCheckActive">Whether controls on inactive objects are left out.</param>
    public bool IsExec(bool isCheckActive)
    {
        foreach (var control in ctrls)
            if (control && (!isCheckActive || control.Owner.ActiveInScene) && control.IsExec())
                return true;
        return false;
    }

    [Message] public void Dest() => Owner.Destroy();

    protected override void OnCreated() => Init();
}
