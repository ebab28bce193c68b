/*
 * Starts the program: sets up logging, clock and chance, loads the native libraries, then hands
 * GameWindow.Run the callbacks that check the files and begin the game. A held folder lock or
 * damaged files lead to a refusal instead of StartGame.
 */
using System.Runtime;
using GlassTide;
using GlassTide.Desktop;
using GlassTide.Server;

// The runtime notes which methods a start needs, and next time compiles them on another core before they are called.
ProfileOptimization.SetProfileRoot(Folders.Cache);
ProfileOptimization.StartProfile("start.profile");

AppDomain.CurrentDomain.UnhandledException += static (_, end) => AppController.ReportUnhandled(end.ExceptionObject);
Log.Written += static line =>
{
    string text = $"{Clock.UtcNow:HH:mm:ss} {line.Level}: {line.Text}";
    if (line.Level >= LogLevel.Warning)
        ConsoleLog.WriteError(text);
    else
        ConsoleLog.WriteLine(text);
};
Clock.Calendar = static () => TimeProvider.System.GetUtcNow().UtcDateTime;
Chance.SeedFromSystem();
SafeFile.Pause = Thread.Sleep;
// Load has already told the player what is wrong, so only the exit code is left to give.
if (!NativeLibraries.Load())
    return 1;
// Held until Run returns, as the using ends with the program.
using var folderLock = new FolderLock(Folders.Player);
List<string> damagedFiles = [];
// Reads the variable that Meanwhile replaces, so damage counts only once that check has run.
bool CanStart() => !folderLock.IsHeldByAnother && damagedFiles.Count == 0;

// Until stays null unless the arguments are exactly --until and a phase.
var options = new WindowOptions
{
    Title = "天鏡アカデミア GLASS TIDE",
    Smooth = true,
    Meanwhile = () =>
    {
        damagedFiles = ShippedFiles.Damaged(Folders.Program);
        if (CanStart())
            Beginning.PrepareAhead();
    },
    Afterwards = () =>
    {
        if (CanStart())
            Beginning.PrepareBesideLogos();
    },
    Until = args is ["--until", var phase] ? () => SceneObject.Find(nameof(BootLoader2))?.Get<BootLoader2>()?.ph.ToString() == phase : null,
};
return GameWindow.Run(options, () =>
{
    if (folderLock.IsHeldByAnother)
        StartRefusal.ShowAlreadyRunning();
    else if (damagedFiles.Count > 0)
        StartRefusal.ShowDamage(damagedFiles);
    else
        StartGame();
});

static void StartGame()
{
    Background.UsesThreads = true;
    SlowFrame.Limit = 50;
    GameServer.Install();
    Beginning.OpenPictures();
    Scenes.Load(0);
}
