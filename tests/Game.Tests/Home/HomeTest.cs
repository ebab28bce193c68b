using System.Numerics;

namespace GlassTide.Tests;

/// <summary>A player who has logged in, before the hub.</summary>
public abstract class HomeTest : LocalTest
{
    protected static MyPageV2 Screen => SceneObject.Find(nameof(MyPageV2))!.Get<MyPageV2>()!;

    protected static string GuideWords => Words("GuideWindow");

    protected static string Music => VOXEMan.GetPlayInfo(VOXEMan.bgmID)?.rid ?? "";

    protected static string DialogWords =>
        string.Concat(SceneObject.All<MsgDlgWindow>().SelectMany(window => window.Owner.GetAllBelow<Label>()).Select(label => label.Text));

    protected static bool IsHome => SceneObject.Find(nameof(MyPageV2)) && Screen.IsIdle;

    protected static bool IsOpen(string scene) => Scenes.Loaded.Any(loaded => loaded.Name == scene);

    /// <summary>The lines that a page has written into a window.</summary>
    protected static string Words(string window) => string.Concat(SceneObject.Find(window)!.Children.Select(child => child.Get<Label>()?.Text));

    /// <summary>Lays keys over the main menu of the save.</summary>
    protected static void ChangeMenu(string keys)
    {
        Json save = LocalSave.Read(), changes = Json.Parse(keys.Replace('\'', '"'))!;
        foreach (string key in changes.Keys)
            save["mainmenu"]![key] = changes[key];
        Assert.True(LocalSave.Write(save));
    }

    protected static Vector2 PlaceOf(string who, string part)
    {
        var collider = ADVCmds.castDic[who].go!.GetAllBelow<Collider>().First(one => one.Owner.Name == part);
        var seen = ADVCmds.curCam!.WorldToScreen(collider.Owner.ToWorld(collider.Centre));
        return new Vector2(seen.X, seen.Y);
    }

    /// <summary>Puts an object "Beyond" in the place of everything in these scenes: there the test ends.</summary>
    protected static void Empty(params string[] scenes)
    {
        foreach (string scene in scenes)
            SceneFiles.Offer($"scenes/{scene}.xml", """<scene><object name="Beyond"/></scene>""");
    }

    protected void GoHome()
    {
        Scenes.Load(MyPageV2Kicker.Scene);
        Step();
        AwaitHome();
    }

    protected void AwaitHome() => Player.StepUntil(static () => IsHome, 10, "that home takes touches");

    protected void AwaitScene(string scene) => Player.StepUntil(() => IsOpen(scene), 10, $"that {scene} is open");
}
