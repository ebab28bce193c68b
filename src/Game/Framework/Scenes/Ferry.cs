namespace GlassTide;

/// <summary>The boat on the loading bar; eases toward the bar's fill.</summary>
public class Ferry : Component
{
    [Required] public Sprite? Bar { get; set; }

    protected override void OnEnabled() => Move(1);

    protected override void OnUpdate() => Move(MathF.Min(1, Clock.RealDelta * 4));

    void Move(float part)
    {
        float aim = Bar!.Owner.LocalPosition.X + Bar.Width * Bar.Fill, x = Owner.LocalPosition.X;
        Owner.LocalPosition = Owner.LocalPosition with { X = x + (aim - x) * part };
    }
}
