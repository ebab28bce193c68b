using System.Collections;

namespace GlassTide.Tests;

/// <summary>The game's services with the real tables and shipped files, before the first operation: there is no save yet.</summary>
public abstract class LocalTest : ServicesTest
{
    readonly string program = Folders.Program;

    protected LocalTest()
    {
        Ask(Service.masterdata2());
        ParamWatcher.SetUpCor(false);
    }

    protected static EndPoints Service => EndPoints.s_inst!;

    /// <summary>What the player owns, as it lies on the disk.</summary>
    protected static Json Owned => Json.Parse(ParamWatcher.GetSaveData())!["edit_start"]!;

    protected string SavePath => Path.Combine(Home, "savedata.data");
    protected string SnapshotPath => Path.Combine(Home, "playerdata.data");

    public override void Dispose()
    {
        Folders.Program = program;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>The reply of an operation, which has to end with that status.</summary>
    protected Json Ask(IEnumerator operation, int status = 0)
    {
        (int Status, string Text)? answer = null;
        Service.StartTask(Service.ExCall(operation, (code, text) => answer = (code, text), false));
        Player.StepUntil(() => answer != null, 1, "the answer");
        Assert.Equal(status, answer!.Value.Status);
        return Json.Parse(answer.Value.Text) ?? new();
    }

    protected Json AskObject(IEnumerator operation)
    {
        Json? answer = null;
        Service.StartTask(Service.ExCall2(operation, (_, json) => answer = json, false));
        Player.StepUntil(() => answer != null, 1, "the answer");
        return answer!;
    }

    /// <summary>From now on the program has brought along this text under that name; null for no such file.</summary>
    protected void Ship(string name, string? text)
    {
        if (Folders.Program == program)
        {
            Folders.Program = Path.Combine(Home, "program");
            foreach (string file in Directory.EnumerateFiles(Path.Combine(program, "api"), "*", SearchOption.AllDirectories))
                Ship(Path.GetRelativePath(program, file), File.ReadAllText(file));
        }
        string path = Path.Combine(Folders.Program, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        if (text == null)
            File.Delete(path);
        else
            File.WriteAllText(path, text);
    }

    /// <summary>Runs <paramref name="act"/> while that file cannot be written.</summary>
    protected void WhileBlocked(string file, Action act)
    {
        var obstacle = Directory.CreateDirectory(SafeFile.StagedPath(Path.Combine(Home, file)));
        act();
        obstacle.Delete();
        ExpectFailedWrites();
    }

    protected void ExpectFailedWrites()
    {
        const string Words = "could not be saved";
        while (Complaints.Any(line => line.Contains(Words)))
            ExpectLog(Words);
    }

    /// <summary>Gives the player a card and answers its own id.</summary>
    protected static string Give(string kind, string id)
    {
        Assert.True(LocalSave.Change(owned =>
            owned["personas"]!.Add(SaveEntries.Card(ParamWatcher.mst_persona_array[kind]!, Convert.ToInt64(id, 16), isWorn: false))));
        return id;
    }

    protected static Json Shipped(string name) => EndPoints.LoadLocalJson($"api/{name}.json");

    /// <summary>Members of a list in a line: "nagi 1, toma 2".</summary>
    protected internal static string Listed(Json? list, params string[] keys) =>
        string.Join(", ", list!.Items.Select(entry => string.Join(' ', keys.Select(key => JsonUtil.GetStringForce(entry, key, "-")))));
}
