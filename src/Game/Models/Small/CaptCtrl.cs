namespace GlassTide;

/// <summary>For developers: saves every frame as a numbered picture, beside the program's data, while time goes in even steps.</summary>
public class CaptCtrl : Component
{
    public string folderName = "capture", fileName = "capImg";
    public bool rec;
    public int fps = 30;

    bool recfl;
    int fcnt;

    /// <summary>The pictures' path up to their number.</summary>
    string fn = "";

    protected override void OnUpdate()
    {
        if (rec != recfl)
        {
            recfl = rec = rec && Begin();
            Clock.EvenStep = recfl ? 1.0 / Math.Max(1, fps) : null;
        }
        if (recfl)
            Screen.Shoot($"{fn}{fcnt++:0000}.png");
    }

    protected override void OnDestroyed()
    {
        if (recfl)
            Clock.EvenStep = null;
    }

    bool Begin()
    {
        string folder = folderName == "" ? "capture" : folderName;
        string start = fileName == "" ? $"{folder}/captImage" : $"{folder}/{fileName}/{fileName}";
        if (SafePath.Below(Path.GetFullPath(Path.Combine(Folders.Program, "..")), start) is not { } path)
            return false;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        fn = path;
        fcnt = 0;
        return true;
    }
}
