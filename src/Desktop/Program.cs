using System.Runtime;
using GlassTide;
using GlassTide.Desktop;
using GlassTide.Server;

// The runtime notes which methods a start needs, and next time compiles them on another core before they are called.
ProfileOptimization.SetProfileRoot(Folders.Cache);
ProfileOptimization.StartProfile("start.profile");

Log.Written += line => (line.Level >= LogLevel.Warning ? Console.Error : Console.Out).WriteLine($"{Clock.UtcNow:HH:mm:ss} {line.Level}: {line.Text}");
Clock.Calendar = static () => TimeProvider.System.GetUtcNow().UtcDateTime;
var options = new WindowOptions
{
    Title = "天鏡アカデミア GLASS TIDE",
    Smooth = true,
    Meanwhile = Beginning.PrepareAhead,
    Afterwards = Beginning.PrepareBesideLogos,
    Until = args is ["--until", var phase] ? () => SceneObject.Find(nameof(BootLoader2))?.Get<BootLoader2>()?.ph.ToString() == phase : null,
};
return GameWindow.Run(options, static () =>
{
    Background.UsesThreads = true;
    SlowFrame.Limit = 50;
    GameServer.Install();
    Beginning.OpenPictures();
    Scenes.Load(0);
});
