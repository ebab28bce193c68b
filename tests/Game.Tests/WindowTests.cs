/*
 * Draws the camera exhibit in a real but hidden window and compares chosen pixels with known
 * colours. The test opens the room, runs a few frames, redraws, reads the picture back and looks
 * up each point of Expected in it. WindowFact skips the test on Linux when DISPLAY is unset or
 * empty; other systems run it regardless.
 */
using GlassTide.Desktop;
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>A test that opens a real window; ./test brings a virtual screen where there is none.</summary>
public sealed class WindowFactAttribute : FactAttribute
{
    public WindowFactAttribute()
    {
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            Skip = "There is no display: run ./test, or xvfb-run -a dotnet test";
    }
}

public class WindowTests
{
    /// <summary>Points of the exhibit that look different as soon as a camera, a shader or a texture stands on its head.</summary>
    static readonly (int X, int Y, string Colour, string What)[] Expected =
    [
        (264, 250, "#FF6F7D", "the red doll, lit from the upper left"),
        (1046, 120, "#A85070", "the same doll in the mirrored view, on the other side, its shade"),
        (120, 85, "#8FE9F5", "the head of the doll that was drawn into a texture"),
        (120, 52, "#131D4B", "above that head, where its skirt would be upside down"),
        (790, 282, "#FF0000", "upper left field of the box's texture"),
        (893, 286, "#0000FF", "upper right field of the box's texture"),
        (230, 120, "#1B2A6B", "left of a clipped picture"),
        (500, 600, "#F6F8FF", "a plate below the box that stands among flat things"),
        (480, 500, "#FFFFFF", "that box"),
        (640, 560, "#D1A95F", "a clear plate over all of it"),
        (1040, 575, "#3C76BF", "light that is added"),
    ];

    [WindowFact]
    public void Cameras_meshes_and_flat_things_look_as_they_should()
    {
        // No base class resets the world for this test, so it clears what an earlier one left
        // behind.
        World.Reset();
        // Unpaced frames with a fixed step make the animation depend on the number of frames, not
        // on the speed of the machine.
        using var window = new GameWindow(new WindowOptions { Width = Screen.Width, Height = Screen.Height, Hidden = true, Paced = false, Step = 1 / 60.0 });
        Rooms.Open("gallery/cameras");
        for (int i = 0; i < 5; i++)
            window.Frame();
        window.Redraw();
        byte[] pixels = Texture.Gpu.Read(0, out int width, out int height);
        // The points in Expected are absolute, so with another size they would fall on other
        // things.
        Assert.Equal((Screen.Width, Screen.Height), (width, height));
        var faults = new List<string>();
        foreach (var (x, y, colour, what) in Expected)
        {
            // Rows follow each other from the top, four bytes to a pixel; the fourth byte is not
            // compared.
            int at = (y * width + x) * 4;
            var seen = new Colour(pixels[at] / 255f, pixels[at + 1] / 255f, pixels[at + 2] / 255f);
            var wanted = Colour.Parse(colour);
            // The three differences are summed: together they may reach .1, about 25 of 255 steps,
            // which leaves room for rounding between graphics drivers.
            if (MathF.Abs(seen.R - wanted.R) + MathF.Abs(seen.G - wanted.G) + MathF.Abs(seen.B - wanted.B) > 0.1f)
                faults.Add($"{x},{y} is {seen}, not {colour}: {what}");
        }
        // Faults are gathered first, so one run names all the points that are off and what should
        // be there.
        Assert.Empty(faults);
    }
}
