using System.Diagnostics;
using SkiaSharp;

namespace GlassTide.Gallery;

/// <summary>One sheet with every screen and dialog of the game: the pictures of the scripts that walk through it.</summary>
static class ScreenSheet
{
    const int Columns = 8, CellWidth = 568, CellHeight = 320, CaptionHeight = 28;

    static readonly string[] Scripts =
    [
        "new-player", "login_bonus", "missions", "party", "first-quest", "battle", "battle_results", "team", "card-list", "card-power-up",
        "raise-a-card", "talk_selection", "event_talk", "gacha", "menus", "events", "ranking-lists",
    ];

    /// <summary>Also leaves the pictures at full size in a folder named like the sheet. Returns the exit code.</summary>
    public static int Make(string file)
    {
        string folder = Directory.CreateDirectory(Path.ChangeExtension(Path.GetFullPath(file), null)).FullName;
        // Each script starts with a new player, so each needs a process of its own.
        var failed = Scripts.AsParallel().WithDegreeOfParallelism(Math.Max(1, Environment.ProcessorCount / 2))
            .Where(script => !Follow(script, folder)).ToList();
        Draw([.. Scripts.SelectMany(script => PicturesOf(script, folder))], file);
        foreach (string script in failed)
            Console.Error.WriteLine($"The script {script} did not run without a fault: see above");
        return failed.Count == 0 ? 0 : 1;
    }

    static bool Follow(string script, string folder)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(ScreenSheet).Assembly.Location, script, Path.Combine(folder, script + ".png")]);
        start.Environment.Remove(Rooms.HomeVariable);
        using var game = Process.Start(start)!;
        game.WaitForExit();
        return game.ExitCode == 0;
    }

    static IEnumerable<string> PicturesOf(string script, string folder) =>
        Directory.GetFiles(folder, script + "-*.png").Concat(Directory.GetFiles(folder, script + ".png")).OrderBy(File.GetLastWriteTimeUtc);

    static void Draw(List<string> pictures, string file)
    {
        const int RowHeight = CellHeight + CaptionHeight;
        int rows = (pictures.Count + Columns - 1) / Columns;
        using var surface = SKSurface.Create(new SKImageInfo(Columns * CellWidth, Math.Max(1, rows) * RowHeight));
        using var font = new SKFont(SKTypeface.FromFamilyName(Fonts.Family), 18);
        using var ink = new SKPaint { Color = SKColors.White };
        surface.Canvas.Clear(SKColors.Black);
        foreach (var (index, picture) in pictures.Index())
        {
            var cell = SKRect.Create(index % Columns * CellWidth, index / Columns * RowHeight, CellWidth, CellHeight);
            using var image = SKImage.FromEncodedData(picture);
            surface.Canvas.DrawImage(image, cell, new SKSamplingOptions(SKFilterMode.Linear));
            surface.Canvas.DrawText(Path.GetFileNameWithoutExtension(picture), cell.Left + 6, cell.Bottom + 20, SKTextAlign.Left, font, ink);
        }
        using var sheet = surface.Snapshot();
        using var data = sheet.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
    }
}
