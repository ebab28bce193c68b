/*
 * Lays out a grid of buttons, one for each talk page, and opens the talk scene on a click. The
 * page addresses are built from the XML tables, with the show page added by hand. Begin prepares
 * the data, waits for ADVCore to reach its TOP mode, runs the show script in its web view and only
 * then makes the buttons. Play leaves the address and the scene to return to in ADVCtrl, where the
 * talk scene finds them after the load.
 */
using System.Collections;
using System.Numerics;
using System.Xml.Linq;

namespace GlassTide.Gallery;

/// <summary>A button for every talk and every quest's scenes. Each opens the talk scene, which comes back here.</summary>
public sealed class TalkHall : ADVCmds
{
    const int Columns = 7;

    /// <summary>scripts/talk_shows.js: the meters, cards and effects that no shipped talk uses.</summary>
    const string ShowsPage = "chara=shows";

    [Required] public SceneObject menu = null!;

    /// <summary>The addresses that the game's tables call for.</summary>
    public static IEnumerable<string> TalkPages => Ids("tables/characters", "hero").Select(id => $"chara={id}_talk_1");
    public static IEnumerable<string> SpecialPages => Ids("replies/modes", "special", "chara").Select(id => $"chara={id}_special");
    /// <summary>
    /// Each quest gives two addresses, ending in _a and _b. The scripts of events are taken as they
    /// stand, so they must already hold a "name=" part: the button's label is cut from what follows
    /// it.
    /// </summary>
    public static IEnumerable<string> StoryPages =>
        Ids("tables/quests", "quest").SelectMany(id => new[] { $"story={id}_a", $"story={id}_b" }).Concat(Ids("replies/events", "talk", "script"));

    /// <param name="page">"chara=nagi_talk_1"</param>
    public static void Play(string page)
    {
        ADVCtrl.SetUrl(page);
        ADVCtrl.nextScene = "gallery/talks";
        // The gains are written before the scene loads and for this page alone; other talks keep
        // the state they find.
        if (page == ShowsPage)
            PretendGains();
        Scenes.Load(ADVCtrl.Scene);
    }

    protected override void OnStarted() => StartTask(Begin());

    /// <summary>
    /// Rows are found at any depth of the file, and one without the attribute throws.
    /// </summary>
    static IEnumerable<string> Ids(string file, string row, string attribute = "id") =>
        XDocument.Load(FileAddress.Of(Rooms.File($"../../content/{file}.xml"))).Descendants(row).Select(element => element.Attribute(attribute)!.Value);

    /// <summary>The state after an event talk in chance time that has raised everything.</summary>
    static void PretendGains()
    {
        ADVCtrl.target = "nagi";
        ADVCtrl.isChanceTime = 1;
        CommuSelCtrl3.boost_scale = 3;
        CommuSelCtrl3.eventInfo = new Json { ["point_mst_item_id"] = "ev_lantern" };
        CommuSelCtrl3.eventInfo2 = new Json { ["target_unit"] = "個" };
        // The entry for "nagi" and the player must exist by now; Begin sees to the data before
        // there is a button to click.
        Overwrite(ParamWatcher.charas!["nagi"]!, """
            { "dp": 100, "dDp": 24, "chara_exp": 1500, "dChara_exp": 600, "hp": 1240, "dHp": 60, "atk": 310, "dAtk": 14, "def": 220, "dDef": 9 }
            """);
        Overwrite(ParamWatcher.player!, """
            { "nickname": "灯守", "exp": 900, "dExp": 420, "max_bp": 34, "dMax_bp": 2, "max_cp": 4, "dMax_cp": 1,
              "items": [{ "mst_item_id": "ev_lantern", "count": 480 }] }
            """);
        ParamWatcher.rewards = Json.Parse("""
            [{ "name": "ev_lantern", "extstr": "おしゃべり", "count": 45 }, { "name": "ev_lantern", "extstr": "プレゼント", "count": 30 }]
            """)!;

        // Replaces only the keys named in the text, so the rest of the state stays as it was.
        static void Overwrite(Json state, string values)
        {
            var parsed = Json.Parse(values)!;
            foreach (string key in parsed.Keys)
                state[key] = parsed[key];
        }
    }

    IEnumerator Begin()
    {
        yield return Rehearsal.Prepare();
        SetCmdSet();
        bool isReady = false;
        ADVCore.ChangeMode(ADVCore.Mode.TOP, () => isReady = true);
        // The mode change reports through a callback, so the flag is polled once a frame; the web
        // view is used only after that.
        while (!isReady)
            yield return null;
        ADVCore.webview!.Run(File.ReadAllText(Rooms.File("scripts/talk_shows.js")));
        SceneLoader.s_inst!.FadeIn(0);
        foreach (var (i, page) in TalkPages.Concat(SpecialPages).Append(ShowsPage).Concat(StoryPages).Index())
        {
            var button = SceneFiles.Template("gallery_talk_button")!.Copy(menu);
            // "chara=nagi_talk_1" becomes "nagi_talk_1", both as the label and as the object's
            // name, by which a script can tap it.
            button.Name = button.GetBelow<Label>()!.Text = page.Split('=')[1];
            // Seven columns are centred on x = 0 and fill row by row: button 0 lies at (-390,
            // 200), and button 8, second in the second row, at (-260, 140).
            button.LocalPosition = new Vector3((i % Columns - (Columns - 1) / 2f) * 130, 200 - i / Columns * 60, 0);
            button.Get<Button>()!.Clicked = () =>
            {
                PageList.Open("talks", folded: true);
                Play(page);
            };
        }
    }
}
