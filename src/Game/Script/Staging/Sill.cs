using System.Numerics;

namespace GlassTide;

/// <summary>A text window in front of a stage: people end behind it, or a strip of their skirts would come out again below it.</summary>
public sealed class Sill : Component
{
    static readonly List<Sill> all = [];

    /// <summary>How much of the screen's height people leave free.</summary>
    public static float Height => all.Max(sill => sill.Upper) ?? 0;

    /// <summary>
    /// Behind the glass of its lower edge. Nothing while the window is not there, or still clear, or where it hangs over people's heads.
    /// </summary>
    float? Upper
    {
        get
        {
            if (!IsRunning || Get<Panel>() is not { TotalAlpha: >= 1 } || Owner.GetAbove<UiRoot>()?.Camera is not { } eye)
                return null;
            Span<Vector3> corners = stackalloc Vector3[4];
            Get<Sprite>()!.GetCorners(corners);
            return eye.WorldToViewport(Vector3.Lerp(corners[0], corners[1], .15f)).Y is < .5f and var edge ? edge : null;
        }
    }

    protected override void OnCreated() => all.Add(this);

    protected override void OnDestroyed() => all.Remove(this);
}
