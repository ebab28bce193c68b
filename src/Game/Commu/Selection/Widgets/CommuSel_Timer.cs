/*
 * Works out the time left until endTime afresh on every update instead of counting down, and stays
 * at zero once that moment has passed.
 */
namespace GlassTide;

/// <summary>The countdown of a chance time: minutes, seconds and hundredths.</summary>
public class CommuSel_Timer : Component
{
    const int MostMinutes = 99;

    [Required] public Label labMin = null!, labSec = null!, labMSec = null!;

    /// <summary>In UTC.</summary>
    [NotAuthored] public DateTime endTime;

    protected override void OnUpdate()
    {
        var left = endTime > Clock.UtcNow ? endTime - Clock.UtcNow : TimeSpan.Zero;
        labMin.Text = LevelGauge.Whole(Math.Min(left.TotalMinutes, MostMinutes), "00");
        labSec.Text = LevelGauge.Whole(left.Seconds, "00");
        // Integer division makes 987 milliseconds 98 hundredths, so two digits are enough.
        labMSec.Text = LevelGauge.Whole(left.Milliseconds / 10, "00");
    }
}
