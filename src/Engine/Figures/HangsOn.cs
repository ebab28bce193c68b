namespace GlassTide.Engine;

/// <summary>For objects that a scene file puts below a <see cref="Figure"/>: it hangs them on one of the model's nodes, where they move along.</summary>
public sealed class HangsOn : Component
{
    [Required] public string Node { get; set; } = "";
}
