using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace GlassTide.Desktop;

public sealed record WindowOptions
{
    public string Title { get; init; } = "GLASS TIDE";
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>Never shown: for pictures and measurements.</summary>
    public bool Hidden { get; init; }

    /// <summary>Waits for the screen; without it frames follow each other as fast as they can.</summary>
    public bool Paced { get; init; } = true;

    /// <summary>Multisamples if there is a GPU. Without one that would cost half the frames: see <see cref="EdgeSmoother"/>.</summary>
    public bool Smooth { get; init; }

    /// <summary>Runs on a thread of its own while the window opens, which takes a while; it must not need the GPU.</summary>
    public Action? Meanwhile { get; init; }

    /// <summary>Runs once the first frame is shown: for what would hold it up and is not needed for it.</summary>
    public Action? Afterwards { get; init; }

    /// <summary>Ends the program after the first frame in which this holds, and says when that was shown: for measuring the start.</summary>
    public Func<bool>? Until { get; init; }

    /// <summary>Seconds that every frame advances the world by, instead of those that really went by.</summary>
    public double? Step { get; init; }
}

/// <summary>
/// The window that shows the world, and the loop that keeps it going. One at a time: everything that lives on the GPU
/// ends with it, so closing it resets the world.
/// </summary>
public sealed class GameWindow : IDisposable
{
    /// <summary>What <see cref="WindowOptions.Until"/> writes.</summary>
    public const string Shown = "shown";

    /// <summary>The settings key of whether the window fills the screen.</summary>
    const string FullScreenKey = "FullScreen";

    static Timer? lastResort;
    static volatile bool isTerminated;

    readonly WindowOptions options;
    readonly RaylibGpu gpu;
    readonly WindowInput input = new();
    readonly Queue<string> shots = [];
    AudioDevice? audio;
    long lastFrame = Stopwatch.GetTimestamp();

    /// <summary>Opens it; without a display this throws and says what to do.</summary>
    public GameWindow(WindowOptions options)
    {
        this.options = options;
        using var display = new Display();
        var meanwhile = new WorkerThread(options.Meanwhile).HoldUpExit();
        LibraryLog.Listen();
        // Without AlwaysRunWindow a minimised window would stop the loop, and with it every reply and every save.
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow;
        if (options.Hidden)
            flags |= ConfigFlags.HiddenWindow;
        if (options.Paced)
            flags |= ConfigFlags.VSyncHint;
        if (options.Smooth)
            OpenSmooth(flags);
        else
            Open(flags);
        Raylib.SetExitKey(KeyboardKey.Null); // Escape is the back key
        if (!options.Hidden)
            FitToScreen();
        gpu = GpuInfo.IsThere ? new RaylibGpu(isMultisampled: options.Smooth) : new SoftwareGpu();
        meanwhile.Join();
        Texture.Gpu = gpu;
        Screen.Shooting += shots.Enqueue;
        // The library gives null for a clipboard without text.
        (TextInput.Copy, TextInput.Paste) = (Raylib.SetClipboardText, static () => Raylib.GetClipboardText_() ?? "");
        if (!options.Hidden)
            AudioDevice.Open(device => Sounds.Use(audio = device));
        FitPicture();
    }

    /// <summary>Who draws is known only once a window is open, and too late to smooth that one: with a GPU it opens twice.</summary>
    void OpenSmooth(ConfigFlags flags)
    {
        Open(flags | ConfigFlags.HiddenWindow);
        if (GpuInfo.IsThere)
        {
            Raylib.CloseWindow();
            Open(flags | ConfigFlags.HiddenWindow | ConfigFlags.Msaa4xHint);
        }
        if (!options.Hidden)
            Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
    }

    void Open(ConfigFlags flags)
    {
        Raylib.SetConfigFlags(flags);
        LibraryLog.OpenWindow(options.Width, options.Height, options.Title);
    }

    /// <summary>Opens a window, calls <paramref name="start"/> and runs until the player or the game ends it. Returns the exit code.</summary>
    public static int Run(WindowOptions options, Action start)
    {
        try
        {
            using var window = new GameWindow(options);
            using var shutdown = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Terminate);
            using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Terminate);
            using var hangup = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Terminate);
            Display.WhenLost(SaveAndEnd);
            start();
            if (window.Frame())
            {
                options.Afterwards?.Invoke();
                while (window.Frame()) { }
            }
            Raylib.SetWindowState(ConfigFlags.HiddenWindow);
            SaveAndEnd();
            return World.ExitCode;
        }
        catch (NoWindowException e)
        {
            StartFailure.Show(e.Message);
            return 1;
        }
    }

    static void SaveAndEnd()
    {
        EndAtLast();
        World.Quit();
        World.Finish(static () => Raylib.WaitTime(.004));
    }

    /// <summary>A system that shuts down, a terminal that is closed or Ctrl+C in it ends the game as the window's cross does.</summary>
    static void Terminate(PosixSignalContext signal)
    {
        signal.Cancel = true;
        isTerminated = true;
        EndAtLast();
    }

    /// <summary>
    /// Whatever hangs in a hook or a thread must not keep the program alive that the player has closed. That takes long to show: a busy disk
    /// needs seconds for each file of the last changes, and a system that shuts down has a limit of its own.
    /// </summary>
    static void EndAtLast()
    {
        int exitCode = World.ExitCode;
        lastResort ??= new Timer(_ => Environment.Exit(exitCode), null, TimeSpan.FromSeconds(30), Timeout.InfiniteTimeSpan);
    }

    /// <summary>One frame: events, the world's step, the picture. False once the window is to close.</summary>
    /// <param name="draws">False leaves the picture out, which without a GPU is nearly all of the work.</param>
    public bool Frame(bool draws = true)
    {
        FitPicture();
        input.Push();
        if (input.SwitchesFullScreen)
        {
            Raylib.ToggleBorderlessWindowed();
            if (World.ExitCode == 0) // a game that was refused leaves the settings alone: another copy uses them, or they cannot be read
                Settings.SetInt(FullScreenKey, Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode) ? 1 : 0);
        }
        long now = Stopwatch.GetTimestamp();
        World.Step(options.Step ?? Stopwatch.GetElapsedTime(lastFrame, now).TotalSeconds);
        lastFrame = now;
        while (shots.TryDequeue(out string? file))
            Save(file);
        if (draws)
            Show();
        else
            Raylib.PollInputEvents();
        if (options.Until?.Invoke() == true)
        {
            ConsoleLog.WriteLine(Shown);
            return false;
        }
        gpu.Trimmer.Step();
        return !Raylib.WindowShouldClose() && !isTerminated && !World.HasQuit;
    }

    void Show()
    {
        Raylib.BeginDrawing();
        if (Raylib.IsWindowMinimized())
            Raylib.WaitTime(0.05); // nobody looks, and nothing else would slow the loop down
        else
            Redraw();
        Raylib.EndDrawing();
    }

    /// <summary>Draws the world as it is, without showing it yet.</summary>
    public void Redraw()
    {
        gpu.BeginFrame();
        Renderer.Draw();
        gpu.EndFrame();
    }

    /// <summary>Saves what the window shows now: as a PNG, or as a JPEG where the name says so.</summary>
    public void Save(string file)
    {
        // Twice: a text of unusual size is sharp only once it has stood still for a picture.
        Redraw();
        Redraw();
        byte[] pixels = gpu.Read(0, out int width, out int height);
        using var image = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), pixels);
        using var data = file.EndsWith(".jpg", StringComparison.Ordinal)
            ? image.Encode(SKEncodedImageFormat.Jpeg, 82)
            : image.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }

    public void Dispose()
    {
        Screen.Shooting -= shots.Enqueue;
        World.Reset();
        Sounds.Output = null;
        audio?.Close();
        Texture.Gpu = new NoGpu();
        Raylib.CloseWindow();
    }

    /// <summary>The size may change at any time, so every frame asks.</summary>
    static void FitPicture() => Screen.Fit(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    void FitToScreen()
    {
        Raylib.SetWindowMinSize(WindowBounds.LeastWidth, WindowBounds.LeastHeight);
        int monitor = Raylib.GetCurrentMonitor();
        // On macOS the system itself has enlarged the window already.
        float density = Raylib.GetWindowScaleDPI().X * Raylib.GetScreenWidth() / Raylib.GetRenderWidth();
        var bounds = WindowBounds.On(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor), density, options.Width, options.Height);
        var corner = Raylib.GetMonitorPosition(monitor);
        Raylib.SetWindowSize(bounds.Width, bounds.Height);
        Raylib.SetWindowPosition((int)corner.X + bounds.Left, (int)corner.Y + bounds.Top);
        // Some drivers do not wait for the screen. A little above its rate, this never disturbs those that do.
        if (options.Paced)
            Raylib.SetTargetFPS(Math.Max(60, Raylib.GetMonitorRefreshRate(monitor)) * 11 / 10);
        if (WasFullScreen())
            Raylib.ToggleBorderlessWindowed();
    }

    static bool WasFullScreen()
    {
        try
        {
            return Settings.GetInt(FullScreenKey) == 1;
        }
        catch (FileHeldException)
        {
            return false; // the game meets it, too, and tells the player
        }
    }
}
