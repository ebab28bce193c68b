using GlassTide.Bench;

// Bench [PART OF A NAME]: measures everything, or the groups whose class name contains that.
if (args is [StartFigures.EmptyWindow])
    return StartFigures.ShowEmptyWindow();
if (args is [HomeFigures.OneStart, ..])
    return HomeFigures.StartOnce(args.ElementAtOrDefault(1));
if (args is [HomeFrameFigures.OneVisit])
    return HomeFrameFigures.VisitOnce();
if (args is [FightFrameFigures.OneFight])
    return FightFrameFigures.FightOnce();
var groups = typeof(IFigures).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IFigures)))
    .Where(type => args.Length == 0 || type.Name.Contains(args[0], StringComparison.OrdinalIgnoreCase)).OrderBy(type => type.Name);
Log.Written += line => Console.Error.WriteLine($"{line.Level}: {line.Text}");
bool allReached = true;
foreach (var group in groups)
{
    // Each group is measured with a new player.
    var home = Directory.CreateTempSubdirectory("glasstide-");
    Folders.Move(home.FullName);
    foreach (var figure in ((IFigures)Activator.CreateInstance(group)!).Measure())
    {
        Console.WriteLine(figure);
        allReached &= figure.IsReached;
    }
    World.Reset();
    home.Delete(recursive: true);
}
return allReached ? 0 : 1;
