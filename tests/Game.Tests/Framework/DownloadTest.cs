using GlassTide.Builder;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Tests;

/// <summary>A test with a program folder of its own: what it ships, the test writes.</summary>
public abstract class DownloadTest : ServicesTest
{
    readonly string before = Folders.Program;

    protected DownloadTest()
    {
        Assert.NotEmpty(dialogData.DialogDic); // read once, from the real program
        Folders.Program = Directory.CreateTempSubdirectory("program").FullName;
        Index();
    }

    protected static SceneLoader Loader => SceneLoader.s_inst!;

    public override void Dispose()
    {
        Directory.Delete(Folders.Program, true);
        Folders.Program = before;
        base.Dispose();
    }

    /// <summary>Writes the index of data files, in pairs of name and MD5.</summary>
    protected static void Index(params (string Name, string Hash)[] files) => Ship("assetfiles/assetfiles.json", new Json
    {
        ["file_key"] = Json.Array(files.Select(file => (Json)file.Name)),
        ["file_value"] = Json.Array(files.Select(file => (Json)file.Hash)),
    }.ToText());

    protected static string Ship(string name, string text)
    {
        string path = Path.Combine(Folders.Program, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        return path;
    }

    /// <summary>A bundle with a picture of its own name and a text "note".</summary>
    protected static string ShipBundle(string name, string note = "灯")
    {
        string picture = Path.Combine(Folders.Program, name + ".png");
        Picture.Save(picture, 4, 3, g => g.Clear(SKColors.Red));
        return Pack(name, picture, Ship("note.txt", note));
    }

    protected static string Pack(string name, params string[] files)
    {
        string target = Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(name));
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        BundlePacker.Pack(name, files, target);
        return target;
    }

    protected void Run(System.Collections.IEnumerator steps, double seconds = 5)
    {
        var task = Loader.StartTask(steps);
        Player.StepUntil(() => task.IsDone, seconds, "the end of a load");
    }
}
