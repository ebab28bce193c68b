using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>Answers a talk that waits for a stroke or a flick.</summary>
public static class TouchGame
{
    /// <summary>Whoever asks for it stands alone, at the marker "left".</summary>
    static readonly Vector2 Head = new(305, 450);

    public static bool IsWaiting => ADVCtrl.s_inst?.guide_nadenade is { ActiveInScene: true };

    public static void Answer(Player player, bool strokes)
    {
        if (strokes)
            player.Drag(Head, new Vector2(50, 0), frames: 30);
        else
            player.TapAt(Head);
        player.StepUntil(() => !IsWaiting, 5, "that the gesture counts");
    }
}
