using System.Numerics;

namespace GlassTide;

/// <summary>
/// What every fighter has besides its model: a body for the pointer to hit, and a flash when it is hurt. Effects ask it how large the
/// fighter is.
/// </summary>
public sealed class FighterLook : Component
{
    const float FlashSeconds = .16f, FlashBrightness = 3, FallGlow = 1.8f;

    /// <summary>A click target is never smaller than this, however small the figure.</summary>
    const float LeastBodyWidth = .7f;

    /// <summary>Metres up to a boss's gauges: right below the counters. Small kinds grow more, but only so far.</summary>
    const float BossHeight = 1.9f, MostGrowth = 1.4f;

    readonly List<(Material Material, Colour Own)> flashing = [];
    SDModel? model;
    float flashLeft;

    [Required] public Collider Body = null!;

    /// <summary>Whoever aimed at this fighter last.</summary>
    [NotAuthored] public FighterLook? Attacker;

    /// <summary>Metres above the floor, in the fighter's own space.</summary>
    public float Height => model ? model.m_gauge02LocalPosition.Y : 1;

    public float CentreHeight => model ? model.m_center01LocalPosition.Y : .5f;

    /// <summary>Where a missile leaves it: the hand that is nearest to the target, or the body of those without hands.</summary>
    public Vector3 MuzzleTowards(Vector3 target)
    {
        var hands = new[] { "gripL", "gripR" }.Select(name => CharCtrl2.FindModelNode(Owner, name)).OfType<SceneObject>();
        var start = hands.MinBy(hand => Vector3.Distance(hand.Position, target)) ?? (model ? model.m_center01 : null) ?? Owner;
        return start.Position;
    }

    public void Fit(SDModel shown, bool isBoss = false)
    {
        EndFlash();
        model = shown;
        Owner.LocalScale = new Vector3(isBoss ? Math.Clamp(BossHeight / Height, 1, MostGrowth) : 1);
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
        float brightness = flashLeft > 0 ? float.Lerp(1, FlashBrightness, flashLeft / FlashSeconds) : FallGlow + .4f * MathF.Sin(flashLeft * 30);
        foreach (var (material, own) in flashing)
            material.Colour = own * new Colour(brightness, brightness, brightness);
        flashLeft -= Clock.Delta;
        if (flashLeft <= 0 && !IsAboutToFall)
            EndFlash();
    }

    /// <summary>A foe falls only when the whole action is over. Until then it glows, or one would think that it has survived.</summary>
    bool IsAboutToFall => Owner.Get<CharCtrl2>() is { m_playerSide: false } unit && unit.IsJustDead() && !unit.AwaitsRevival();

    // The model goes back to a pool, and must not take the flash along.
    protected override void OnDisabled() => EndFlash();

    void EndFlash()
    {
        foreach (var (material, own) in flashing)
            material.Colour = own;
        flashing.Clear();
    }
}
