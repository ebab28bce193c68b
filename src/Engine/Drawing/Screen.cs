using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// The logical screen: always 1136 x 640 units, whatever the window is. Only what is made pixel by pixel, like glyphs, asks
/// for <see cref="PixelsPerUnit"/>.
/// </summary>
public static class Screen
{
    public const int Width = 1136;
    public const int Height = 640;

    static Screen() => World.Resetting += static () => Fit(Width, Height);

    /// <summary>Raised when <see cref="PixelsPerUnit"/> has changed: whatever was made for the old size looks blurred from now on.</summary>
    public static event Action? ScaleChanged;

    /// <summary>Somebody wants this frame as a picture in that file. The window listens.</summary>
    public static event Action<string>? Shooting;

    /// <summary>Real pixels of the window per unit.</summary>
    public static float PixelsPerUnit { get; private set; } = 1;

    /// <summary>Left, bottom, width and height of the picture in the window, in real pixels from the bottom left.</summary>
    public static (int Left, int Bottom, int Width, int Height) Box { get; private set; } = (0, 0, Width, Height);

    /// <summary>Has this frame saved as a PNG when it is drawn; without a window nothing happens.</summary>
    public static void Shoot(string file) => Shooting?.Invoke(file);

    /// <summary>Fits the picture into a window of that many real pixels.</summary>
    public static void Fit(int windowWidth, int windowHeight)
    {
        float scale = MathF.Min(windowWidth / (float)Width, windowHeight / (float)Height);
        int width = (int)MathF.Round(Width * scale), height = (int)MathF.Round(Height * scale);
        // Bars as thin as a hair look like a fault: the picture is stretched over them.
        if (windowWidth - width < 8)
            width = windowWidth;
        if (windowHeight - height < 8)
            height = windowHeight;
        Box = ((windowWidth - width) / 2, (windowHeight - height) / 2, width, height);
        if (scale == PixelsPerUnit)
            return;
        PixelsPerUnit = scale;
        ScaleChanged?.Invoke();
    }

    /// <summary>A place in the window, in real pixels from the top left, as a point of the logical screen.</summary>
    public static Vector2 FromWindow(Vector2 pixel, int windowHeight) =>
        new((pixel.X - Box.Left) * Width / Box.Width, (windowHeight - pixel.Y - Box.Bottom) * Height / Box.Height);
}
