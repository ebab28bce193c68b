namespace GlassTide;

/// <summary>The mark of a skill's effect: it destroys itself when its opening tween has ended.</summary>
public class SkillEfMark : Component
{
    [Required] public TweenCtrl twc = null!;

    protected override void OnUpdate()
    {
        if (twc.curGN == TweenGroup.In && !twc.IsExec())
            Owner.Destroy();
    }
}
