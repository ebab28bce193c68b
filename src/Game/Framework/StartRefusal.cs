using System.Numerics;

namespace GlassTide;

/// <summary>
/// The screen that says why the game cannot start, or go on; a click or Escape ends the program. It is built in code and uses no content,
/// because damaged content is one of the reasons.
/// </summary>
public sealed class StartRefusal : Component
{
    const int MostFilesNamed = 3;

    public static void ShowAlreadyRunning()
    {
        Log.Error($"GLASS TIDE is already running with the folder {Folders.Player}; this second copy ends");
        Show("ゲームはすでに起動しています。\n先に開いたウィンドウでお楽しみください。");
    }

    public static void ShowDamage(IReadOnlyList<string> files)
    {
        Log.Error($"Files of the game are damaged or missing; install it again. In {Folders.Program}: {string.Join(", ", files)}");
        Show("ゲームのファイルがこわれているか、見つかりません。\nゲームを入れなおしてください。記録はそのまま残ります。\n\n"
            + string.Join('\n', files.Take(MostFilesNamed)));
    }

    /// <summary>Clears the running game away: without the player's data it must not go on.</summary>
    public static void ShowHeldFile(FileHeldException held)
    {
        string file = held.File;
        Log.Error($"{(held.IsDenied ? "This user may not read" : "Another program holds")} {file}; the game ends, and the file is as it was");
        Settings.Save();
        World.Reset();
        string name = Path.GetFileName(file);
        string reason = held.IsDenied
            ? $"許可がないため、「{name}」を読めません。\nファイルの持ち主を、いまのユーザーに変えてから、"
            : $"ほかのソフトが使っているため、「{name}」を読めません。\nバックアップやウイルス対策が終わるのを待って、";
        Show($"{reason}\nもう一度ゲームを始めてください。記録はそのまま残っています。\n\n{Path.GetDirectoryName(file)}");
    }

    protected override void OnUpdate()
    {
        if (Input.Touches[0].Began || Input.WasReleased(Key.Escape))
            World.Quit();
    }

    static void Show(string reason)
    {
        World.ExitCode = 1;
        var camera = new SceneObject("Camera") { LocalPosition = new Vector3(0, 0, -10) }.Add<Camera>();
        camera.Orthographic = true;
        camera.Size = 1;
        camera.Background = new Colour(.04f, .06f, .2f, 1);

        var root = new SceneObject(nameof(StartRefusal));
        root.Add<UiRoot>().Camera = camera;
        root.Add<StartRefusal>();
        var label = new SceneObject("Message", root).Add<Label>();
        label.Size = 26;
        label.Markup = false; // a folder may be called [20260401]
        label.Spacing = new Vector2(0, 12);
        label.Text = reason + "\n\nクリックすると終了します。";
    }
}
