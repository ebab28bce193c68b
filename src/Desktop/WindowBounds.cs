namespace GlassTide.Desktop;

/// <summary>Where a window lies on its monitor: its picture without the title bar, from the top left.</summary>
public readonly record struct WindowBounds(int Left, int Top, int Width, int Height)
{
    public const int LeastWidth = 568, LeastHeight = 320;

    /// <summary>What title bar and taskbar leave of a monitor's height.</summary>
    const float UsableHeight = .85f;

    /// <summary>
    /// In the middle of a monitor. The size is that for an ordinary screen: on a finer one the window gets as many more pixels, and one that
    /// has no room for it gets a smaller window of the same shape.
    /// </summary>
    /// <param name="density">How many pixels the monitor has in the place of an ordinary one.</param>
    public static WindowBounds On(int monitorWidth, int monitorHeight, float density, int width, int height)
    {
        float room = MathF.Min((float)monitorWidth / width, monitorHeight * UsableHeight / height);
        float least = MathF.Max((float)LeastWidth / width, (float)LeastHeight / height);
        float scale = MathF.Max(least, MathF.Min(room, MathF.Max(1, density)));
        int scaledWidth = (int)MathF.Round(width * scale), scaledHeight = (int)MathF.Round(height * scale);
        // Where not even the least size fits, its upper left is on the monitor.
        int left = Math.Max(0, (monitorWidth - scaledWidth) / 2), top = Math.Max(0, (monitorHeight - scaledHeight) / 2);
        return new WindowBounds(left, top, scaledWidth, scaledHeight);
    }
}
