/*
 * Builds a menu screen from a small template and checks how its controller works with the guide,
 * the loading screen and the cameras. The constructor copies the template anew for each test, and
 * every test must start the controller itself, either by Init with a callback or through Begin.
 * The guide test also needs the local master data and ParamWatcher ready before Init.
 */
namespace GlassTide.Tests;

/// <summary>A menu screen with its controller, and the guide with her real words and figure.</summary>
public class MenuScriptTests : ScriptTest
{
    readonly ADVStd menu;

    /// <summary>
    /// The template text must be offered before it is asked for by name. The screen stands at depth
    /// 50, and the guide's camera is later expected just above it, at 51.
    /// </summary>
    public MenuScriptTests()
    {
        SceneFiles.Offer("templates/test_menu.xml", """
            <template name="test_menu">
              <use template="screen" depth="50"><object name="Script"><ADVStd style="guide_kit"/></object><use template="guide_kit"/></use>
            </template>
            """);
        menu = SceneFiles.Template("test_menu")!.Copy().GetBelow<ADVStd>()!;
    }

    /// <summary>
    /// Order matters in this list, because all texts must differ. finalCheck with an empty
    /// parameter occurs repeatedly and can only say something new because the eventBanner2 entry
    /// before it has told the menu which chapter and stage are at hand. The same holds for the
    /// second mypage, which follows a stage already played.
    /// </summary>
    [Fact]
    public void The_guide_has_three_lines_that_fit_for_every_place()
    {
        (string Place, string Param)[] asked =
        [
            .. """
                mypage teamTop depotTop friendTop shopTop teamDeck homeDeck tourDeck teamSelect tourSelect privilegeSelect eventBanner2
                gachaBanner2 finalCheck pvpFinalCheck tourFinalCheck
                """.Split([' ', '\n']).Select(place => (place, "")),
            ("mypage", """{"act":"sendGood"}"""), ("finalCheck", """{"condition":0}"""),
            .. Enumerable.Range(2, 3).Select(condition => ("tourFinalCheck", $$"""{"condition":{{condition}}}""")),
            // Before the first quests she tells of the signals.
            .. Enumerable.Range(1, 3).SelectMany(number => new[]
            {
                ("eventBanner2",
                    $$"""{"tabtype":0,"chapter":{"chapters":[{"number":1,"stages":[{"number":{{number}},"name":"工房、ただいま雨もり中","battle_num":0}]}]} }"""),
                ("finalCheck", ""),
            }),
            // At the end of the story.
            ("eventBanner2", """{"tabtype":0,"chapter":{"chapters":[{"number":1,"stages":[{"number":1,"battle_num":1}]}]} }"""), ("mypage", ""),
            ("pvpFinalCheck", """
                {"opponent":{"vs_deck":{"charas":[{"subpersona_infos":[{"mst_subpersona_id":"sp_kai01"},{"mst_subpersona_id":"sp_yoshino02"}]},{}]}}}
                """),
            ("gachaBanner2", """{"Banners":[{"Gachas":[{"is_sheet_full":1}]}]}"""),
        ];
        EndPoints.build_local_master(EndPoints.api_get_master);
        ParamWatcher.SetUpCor(false);
        Player.StepUntil(ParamWatcher.IsOK);
        bool isReady = false;
        menu.Init(() => isReady = true);
        Player.StepUntil(() => isReady);
        var said = new HashSet<string>();
        foreach (var (place, param) in asked)
        {
            menu.GetGuideText(place, Json.Parse(param));
            Player.Wait(1);
            // The label for the guide's text is left out, so that just the lines made from it are
            // counted. A horizontal scale of 1 means that a line was not squeezed to fit.
            var lines = menu.guideLabel!.Owner.Parent!.GetAllBelow<Label>().FindAll(line => line.Owner.Name == "Words" && line != menu.guideLabel);
            string text = string.Join('/', lines.Select(line => line.Text));
            // A line too many would open the next text, and a line too long would be broken.
            Assert.True(lines.Count == 3 && said.Add(text) && lines.TrueForAll(line => line.Owner.LocalScale.X == 1), $"{place} {param}: {text}");
            Assert.EndsWith("。", text);
        }
        var guide = GuideWin.s_inst!;
        Assert.Equal(("sorane", true, 51f), (guide.winChar.identity.win_cid, guide.winCharCam!.Enabled, guide.winCharCam.Depth));
        Assert.True(guide.winChar.winChar);
    }

    /// <summary>
    /// Thirty frames of fading take one second, so the expected 1.5 to 1.7 seconds leave at least
    /// half a second in which the loading screen stays before the fade begins. Real time is
    /// measured, and at the end the wipe must be switched off.
    /// </summary>
    [Fact]
    public void The_screen_is_uncovered_only_after_the_loading_screen_has_had_its_moment()
    {
        Begin(menu);
        var (loader, timer) = (SceneLoader.s_inst!, LoadingTC.s_inst!);
        loader.FadeOut(0);
        bool isShown = false;
        timer.BeginTC(() => isShown = true);
        Player.StepUntil(() => isShown);
        double start = Clock.RealNow;
        Assert.True(Do("{ command: 'fadeinTop', frame: 30 }"));
        Assert.InRange(Clock.RealNow - start, 1.5, 1.7);
        Assert.False(loader.twcWipe!.Owner.Active);
    }

    /// <summary>
    /// The cases build on each other. 53 is taken over by the camera; null then sets nothing, so a
    /// depth of 0 shows that the first command used the value up; 101 is not accepted and gives 0
    /// as well.
    /// </summary>
    [Fact]
    public void A_depth_that_the_screen_asks_for_serves_one_camera_command()
    {
        Begin(menu);
        var camera = new SceneObject("Stage").Add<Camera>();
        ADVCmds.camDic["near"] = new(camera, camera.Mask);
        foreach (var (wanted, depth) in new (int?, float)[] { (53, 53), (null, 0), (101, 0) })
        {
            menu.camDepth = wanted ?? menu.camDepth;
            Ask("{ command: 'camera', name: 'near' }");
            Assert.Equal(depth, camera.Depth);
        }
    }
}
