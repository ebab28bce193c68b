using System.Globalization;
using GlassTide.Desktop;
using GlassTide.Gallery;

// Gallery                              opens the gallery
// Gallery NAME                         opens a scene of the game, or a page: gallery/buttons
// Gallery NAME picture.png [WxH] [s]   saves how it looks after some seconds
// Gallery SCRIPT [picture.png]         follows a script of steps, a file or the name of one in looks/; see Steps.cs
// Gallery screens picture.png          one sheet with every screen
// Gallery sound QUEST fight.wav        plays a quest and records it; see Listening.cs
if (args is ["screens", var sheet])
    return ScreenSheet.Make(sheet);

// Looking never touches the developer's own game: every run is a new player's, unless looks are given a folder.
if (Environment.GetEnvironmentVariable(Rooms.HomeVariable) is { Length: > 0 } given)
    Folders.Move(Path.GetFullPath(given));
else
{
    var home = Directory.CreateTempSubdirectory("glasstide-");
    Folders.Move(home.FullName);
    AppDomain.CurrentDomain.ProcessExit += (_, _) => home.Delete(recursive: true);
}

int faults = 0;
Log.Written += line =>
{
    if (line.Level >= LogLevel.Warning)
        faults++;
    Console.WriteLine($"{line.Level}: {line.Text}");
};
if (args is ["sound", var quest, var recording])
    return Follow(() => Listening.Record(quest, recording));

string name = args.Length > 0 ? args[0] : "gallery/buttons";
bool isScript = Steps.FileOf(name) != null;
string? picture = args.Length > 1 ? args[1] : null;
int[] size = args.Length > 2 ? [.. args[2].Split('x').Select(part => int.Parse(part, CultureInfo.InvariantCulture))] : [Screen.Width, Screen.Height];
double seconds = args.Length > 3 ? double.Parse(args[3], CultureInfo.InvariantCulture) : 1;

if (picture == null && !isScript)
    return GameWindow.Run(new WindowOptions { Title = name }, () => Rooms.Open(name));

Page.MostStatements = HeadlessTest.MostStatements;
return Follow(() =>
{
    using var window = new GameWindow(new WindowOptions { Width = size[0], Height = size[1], Hidden = true, Paced = false, Step = 1 / 60.0 });
    // Nobody sees the frames between the pictures: a few of them are enough to find what cannot be drawn.
    var player = new Player(() => window.Frame(draws: Clock.Frame % 30 == 0));
    if (isScript)
    {
        new Steps(player, window.Save, picture).Follow(name);
        return;
    }
    Rooms.Open(name);
    player.Wait(seconds);
    window.Save(picture!);
});

int Follow(Action play)
{
    try
    {
        play();
    }
    catch (Exception fault) when (fault is PlayFault or NoWindowException)
    {
        Console.Error.WriteLine(fault.Message);
        return 1;
    }
    return faults == 0 ? 0 : 2;
}
