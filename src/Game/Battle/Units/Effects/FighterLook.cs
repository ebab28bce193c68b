using System.Numerics;

namespace GlassTide;

/// <summary>
/// What every fighter has besides its model: a body for the pointer to hit, and a flash when it is hurt. Effects ask it how large the
/// fighter is.
/// </summary>
public sealed class FighterLook : Component
{
    const float FlashSeconds = .16f, FlashBrightness = 3;

    /// <summary>A click target is never smaller than this, however small the figure.</summary>
    const float LeastBodyWidth = .7f;

    /// <summary>How much larger a boss is than others of its kind.</summary>
    const float BossSize = 1.2f;

    readonly List<(Material Material, Colour Own)> flashing = [];
    SDModel? model;
    float flashLeft;

    [Required] public Collider Body = null!;

    /// <summary>The centre of whoever aimed at this fighter last: missiles start there.</summary>
    [NotAuthored] public SceneObject? Attacker;

    /// <summary>Metres above the floor, in the fighter's own space.</summary>
    public float Height => model ? model.m_gauge02LocalPosition.Y : 1;

    public float CentreHeight => model ? model.m_center01LocalPosition.Y : .5f;

    public void Fit(SDModel shown, bool isBoss = false)
    {
        EndFlash();
        model = shown;
        Owner.LocalScale = new Vector3(isBoss ? BossSize : 1);
        float width = MathF.Max(LeastBodyWidth, Height * .7f);
        Body.Size = new Vector3(width, MathF.Max(Height, width), width);
        Body.Centre = new Vector3(0, Height / 2, 0);
    }

    public void Flash()
    {
        if (!model || model.Get<MeshRenderer>() is not { } renderer)
            return;
        if (flashing.Count == 0)
            foreach (var part in renderer.Parts)
                flashing.Add((part.Material, part.Material.Colour));
        flashLeft = FlashSeconds;
    }

    protected override void OnUpdate()
    {
        if (flashing.Count == 0)
            return;
        float brightness = float.Lerp(1, FlashBrightness, flashLeft / FlashSeconds);
        foreach (var (material, own) in flashing)
            material.Colour = own * new Colour(brightness, brightness, brightness);
        flashLeft -= Clock.Delta;
        if (flashLeft <= 0)
            EndFlash();
    }

    // The model goes back to a pool, and must not take the flash along.
    protected override void OnDisabled() => EndFlash();

    void EndFlash()
    {
        foreach (var (material, own) in flashing)
            material.Colour = own;
        flashing.Clear();
    }
}
