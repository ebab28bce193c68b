using System.Numerics;

namespace GlassTide;

/// <summary>The banner that names a skill or a special, with a line about it. Side 0 is the party's, side 1 the opponents'.</summary>
public sealed class ADVBtlSkillLabel : Component
{
    const int Shown = 2;

    /// <summary>By side. A side that the scene leaves out shows nothing.</summary>
    [Required] public Label[] labName = [], labInfo = [];

    [Required] public TweenCtrl[] twctrl = [];

    /// <summary>Where it stands in a duel.</summary>
    public Vector2 DuelPlace;

    Side[] sides = [];

    public enum ActID { None, In, Out }

    sealed record Side(MarkupLine Name, MarkupLine Info, TweenCtrl Tweens)
    {
        public ActID curAct;
        public Action? actfunc;
    }

    /// <summary>Hides and empties both sides at once.</summary>
    public void Init()
    {
        foreach (var side in sides)
        {
            side.Tweens.Init();
            side.Name.Clear();
            side.Info.Clear();
            side.curAct = ActID.None;
            side.actfunc = null;
        }
    }

    public void SetData(int side, string info, string skillname)
    {
        sides.ElementAtOrDefault(side)?.Name.Show(skillname);
        sides.ElementAtOrDefault(side)?.Info.Show(info);
    }

    public void Action(ActID actid, int side, Action? actfunc)
    {
        if (actid == ActID.None || sides.ElementAtOrDefault(side) is not { } shown)
        {
            actfunc?.Invoke();
            return;
        }
        if (BattleInfo2.s_inst is { isPVP: true })
            Owner.LocalPosition = new Vector3(DuelPlace, 0);
        shown.curAct = actid;
        shown.actfunc = actfunc;
        shown.Tweens.Play(actid == ActID.In ? TweenGroup.In : TweenGroup.Out);
    }

    protected override void OnCreated() => sides = [.. twctrl.Select((tweens, i) => new Side(new(labName[i]), new(labInfo[i]), tweens))];

    protected override void OnUpdate()
    {
        foreach (var side in sides)
        {
            if (side.curAct == ActID.None || side.Tweens.IsExec())
                continue;
            side.Tweens.Play(side.curAct == ActID.In ? Shown : TweenGroup.Rest);
            side.curAct = ActID.None;
            side.actfunc?.Invoke();
        }
    }
}
