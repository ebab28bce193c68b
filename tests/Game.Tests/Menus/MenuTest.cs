namespace GlassTide.Tests;

/// <summary>A logged-in player in the menus. The hub and the screens of other areas are empty scenes here.</summary>
public abstract class MenuTest : MissionTest
{
    protected T Open<T>(string scene) where T : MenuScreen
    {
        Scenes.Load(scene);
        Player.Step(3);
        return Await<T>();
    }

    protected void Tap(string name)
    {
        Player.TapWhenReady(name);
        Player.Wait(.6);
    }

    protected void Escape()
    {
        Player.Press(Key.Escape);
        Player.Wait(.6);
    }

    /// <summary>Makes the server answer the requests whose address holds <paramref name="path"/> with that reply.</summary>
    protected static void Intercept(string path, Json reply)
    {
        var server = Http.Server!;
        Http.Server = call => call.Address.ToString().Contains(path) ? new(200, reply.ToText()) : server(call);
    }

    protected static void Fail(string path) => Intercept(path, new Json { ["behavior_code"] = 0, ["status_code"] = 4035, ["verup_code"] = 0 });
}
