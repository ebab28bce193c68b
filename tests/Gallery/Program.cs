using System.Globalization;
using GlassTide.Desktop;
using GlassTide.Gallery;

// Gallery                              lists the exhibits
// Gallery NAME                         shows one in a window
// Gallery NAME picture.png [WxH] [s]   saves how it looks after some seconds
var exhibits = typeof(IExhibit).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IExhibit))).ToList();
var chosen = exhibits.Find(type => args.Length > 0 && type.Name.Equals(args[0], StringComparison.OrdinalIgnoreCase));
if (chosen == null)
{
    Console.WriteLine("Exhibits: " + string.Join(", ", exhibits.Select(type => type.Name).Order()));
    return 1;
}
Log.Written += line => Console.WriteLine($"{line.Level}: {line.Text}");
var exhibit = (IExhibit)Activator.CreateInstance(chosen)!;
if (args.Length == 1)
    return GameWindow.Run(new WindowOptions { Title = chosen.Name }, exhibit.Build);

int[] size = args.Length > 2 ? [.. args[2].Split('x').Select(part => int.Parse(part, CultureInfo.InvariantCulture))] : [Screen.Width, Screen.Height];
double seconds = args.Length > 3 ? double.Parse(args[3], CultureInfo.InvariantCulture) : 1;
using var window = new GameWindow(new WindowOptions { Width = size[0], Height = size[1], Hidden = true, Paced = false, Step = 1 / 60.0 });
exhibit.Build();
for (int frame = 0; frame < seconds * 60; frame++)
    window.Frame();
window.Save(args[1]);
return 0;
