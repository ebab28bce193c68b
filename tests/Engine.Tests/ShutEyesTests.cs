/*
 * Runs one minute of frames at 60 a second and counts how often, and for how many frames, ShutEyes
 * enables the sprite of the shut eyes.
 */
namespace GlassTide.Tests;

public class ShutEyesTests : WidgetTest
{
    [Fact]
    public void Drawn_eyes_shut_for_a_moment_every_few_seconds()
    {
        var eyes = Add("eyes");
        var sprite = eyes.Add<Sprite>();
        eyes.Add<ShutEyes>();
        int blinks = 0, shut = 0;
        for (int frame = 0; frame < 60 * 60; frame++)
        {
            // A sprite may be enabled before the first step, so frame 0 counts as open before.
            bool wasShut = frame > 0 && sprite.Enabled;
            Step(1, 1 / 60.0);
            shut += sprite.Enabled ? 1 : 0;
            blinks += sprite.Enabled && !wasShut ? 1 : 0;
        }
        Assert.InRange(blinks, 11, 20);
        // Four to seven frames are about 0.07 to 0.12 seconds for each blink.
        Assert.InRange(shut / (float)blinks, 4, 7);
    }
}
