using System.Collections;
using System.Numerics;
using System.Xml.Linq;

namespace GlassTide.Gallery;

/// <summary>Every talk and every quest's scenes, a button each.</summary>
sealed class Talks : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_talks")!.Copy();
}

/// <summary>Opens a page the way a talk's scene does, and comes back to its buttons at the page's "end".</summary>
public sealed class TalkHall : ADVCmds
{
    const int Columns = 8;

    [Required] public SceneObject? menu;

    /// <summary>What the page has reported with "sendResult".</summary>
    [NotAuthored] public string? result;

    /// <summary>The addresses that the game's tables call for.</summary>
    public static IEnumerable<string> TalkPages => Ids("characters", "hero").Select(id => $"chara={id}_talk_1");
    public static IEnumerable<string> StoryPages => Ids("quests", "quest").SelectMany(id => new[] { $"story={id}_a", $"story={id}_b" });

    /// <param name="page">"chara=nagi_talk_1"</param>
    /// <param name="more">Further keys for the page: present, title.</param>
    public void Play(string page, Json? more = null)
    {
        menu!.Active = false;
        ADVCore.mode_extra_jo.Clear();
        ADVCore.mode_extra_jo[page.Split('=')[0]] = page.Split('=')[1];
        foreach (string key in more?.Keys ?? [])
            ADVCore.mode_extra_jo[key] = more![key];
        ADVCore.ChangeMode(ADVCore.Mode.COMMUNICATION, null);
    }

    protected override void OnStarted() => StartTask(Begin());

    protected override void OnDestroyed()
    {
        if (!IsSuperseded)
            DelCharAll();
        base.OnDestroyed();
    }

    protected override void RegisterOwn()
    {
        RegisterSel2();
        Keyword("sendResult", () => (result = Args.Text("value")) != null || Refuse());
        Keyword("end", () =>
        {
            VOXEMan.StopBGM();
            // A new screen, as in the game: only that ends the page's ambience.
            Rooms.Open("gallery/talks");
            return true;
        });
    }

    static IEnumerable<string> Ids(string table, string row) =>
        XDocument.Load(Rooms.File($"../../content/tables/{table}.xml")).Descendants(row).Select(element => element.Attribute("id")!.Value);

    IEnumerator Begin()
    {
        if (!ParamWatcher.IsOK())
            EndPoints.build_local_master(EndPoints.api_get_master);
        ADVCore.SetUp();
        while (!ADVCore.s_inst!.initOk)
            yield return null;
        SetCmdSet();
        foreach (var (i, page) in TalkPages.Concat(StoryPages).Index())
        {
            var button = SceneFiles.Template("gallery_talk_button")!.Copy(menu);
            button.Name = button.GetBelow<Label>()!.Text = page.Split('=')[1];
            button.LocalPosition = new Vector3((i % Columns - (Columns - 1) / 2f) * 134, 170 - i / Columns * 80, 0);
            button.Get<Button>()!.Clicked = () => Play(page);
        }
    }
}
