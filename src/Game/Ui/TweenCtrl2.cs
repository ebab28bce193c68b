using System.Globalization;

namespace GlassTide;

/// <summary>Passes a group on to every control of its family on its object and below it: a whole panel moves as one.</summary>
public abstract class TweenCtrl2Base<T> : Component, ITweenGroups where T : TweenCtrlBase
{
    /// <summary>Without any in the scene file: all that are active when it is made.</summary>
    public T[] ctrls = [];

    [NotAuthored] public int curGN { get; set; }

    /// <summary>At the request; the controls below tell of it when they carry it out.</summary>
    public event Action<int>? GroupBegun;

    public void Play(int gn) => Play(gn, -1);
    public void Play(int gn, float duration) => Request(gn, control => control.Play(gn, duration));

    [Message] public void PlayGroup(int gn) => Play(gn);
    public void PlayGroup(int gn, float duration) => Play(gn, duration);
    [Message] public void Next() => Play(curGN + 1);

    public void Stop(int gn) => ForEach(control => control.Stop(gn));

    /// <summary>At once: all back to the state of rest.</summary>
    public void Reset()
    {
        curGN = 0;
        ForEach(control => control.Init());
    }

    /// <summary>Looks for its controls again: for those who add children.</summary>
    public void GetCtrls()
    {
        ctrls = [.. Owner.GetAllBelow<T>()];
        curGN = 0;
    }

    public void Init()
    {
        if (ctrls.Length == 0)
            GetCtrls();
        curGN = 0;
    }

    /// <param name="isCheckActive">Whether controls on inactive objects are left out.</param>
    public bool IsExec(bool isCheckActive = false)
    {
        foreach (var control in ctrls)
            if (control && (!isCheckActive || control.Owner.ActiveInScene) && control.IsExec())
                return true;
        return false;
    }

    [Message] public void Dest() => Owner.Destroy();

    protected override void OnCreated() => Init();

    protected void Request(int gn, Action<T> ask)
    {
        curGN = gn;
        ForEach(ask);
        GroupBegun?.Invoke(gn);
    }

    void ForEach(Action<T> act)
    {
        foreach (var control in ctrls)
            if (control)
                act(control);
    }
}

/// <summary>For the panels of screens.</summary>
public class TweenCtrl2 : TweenCtrl2Base<TweenCtrl>;

/// <summary>For what scripts show: a request may name the one object below that it is meant for.</summary>
public class TweenCtrl2n : TweenCtrl2Base<TweenCtrln>
{
    public void Play(int gn, string? name) => Play(gn, -1, name);
    public void Play(int gn, float duration, string? name) => Request(gn, control => control.Play(gn, duration, name));

    /// <param name="name_gn">Group and name: "2,arrow". Any other text asks for nothing.</param>
    [Message]
    public void PlayGroupOne(string? name_gn)
    {
        if (name_gn?.Split(',') is [var group, var name, ..] && int.TryParse(group, CultureInfo.InvariantCulture, out int gn))
            Play(gn, name);
    }
}
