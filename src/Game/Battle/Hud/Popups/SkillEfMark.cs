namespace GlassTide;

/// <summary>A mark that destroys itself when its opening tween has ended. The battle does not show it.</summary>
public class SkillEfMark : Component
{
    [Required] public TweenCtrl twc = null!;

    protected override void OnUpdate()
    {
        if (twc.curGN == TweenGroup.In && !twc.IsExec())
            Owner.Destroy();
    }
}
