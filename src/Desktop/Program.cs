using GlassTide;
using GlassTide.Desktop;

Log.Written += line => (line.Level >= LogLevel.Warning ? Console.Error : Console.Out).WriteLine($"{Clock.UtcNow:HH:mm:ss} {line.Level}: {line.Text}");
return GameWindow.Run(new WindowOptions { Title = "天鏡アカデミア GLASS TIDE", Smooth = true }, static () =>
{
    Clock.Calendar = static () => TimeProvider.System.GetUtcNow().UtcDateTime;
    Background.UsesThreads = true;
    SlowFrame.Limit = 50;
    Beginning.Prepare();
    Scenes.Load(0);
});
