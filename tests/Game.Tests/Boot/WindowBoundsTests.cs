using GlassTide.Desktop;

namespace GlassTide.Tests;

public class WindowBoundsTests
{
    [Theory]
    [InlineData(1920, 1080, 1, 320, 180, 1280, 720)]
    [InlineData(1366, 768, 1, 102, 57, 1161, 653)] // title bar and taskbar want some of the height
    [InlineData(1080, 1920, 1, 0, 656, 1080, 608)] // upright
    [InlineData(3840, 2160, 2, 640, 360, 2560, 1440)] // as large to the eye as on an ordinary screen
    [InlineData(2560, 1440, 2, 192, 108, 2176, 1224)]
    [InlineData(1920, 1080, .75f, 320, 180, 1280, 720)]
    [InlineData(480, 320, 1, 0, 0, 569, 320)] // too small for the least window
    public void A_window_fits_its_monitor(int monitorWidth, int monitorHeight, float density, int left, int top, int width, int height) =>
        Assert.Equal(new WindowBounds(left, top, width, height), WindowBounds.On(monitorWidth, monitorHeight, density, 1280, 720));
}
