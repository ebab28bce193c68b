/*
 * Checks the download screen: its progress display, and its set-up and end with the ADVLoading
 * that accompanies it. Make puts a fresh copy where the SceneLoader keeps its loading screen, so
 * that LoadingGUIOn and LoadingGUIOff act on the copy under test.
 */
namespace GlassTide.Tests;

public class DownloadScreenTests : ServicesTest
{
    static SceneLoader Loader => SceneLoader.s_inst!;

    static downloading_root Make()
    {
        Loader.m_LoadingGUID = SceneFiles.Template("download_screen")!.Copy(Loader.m_loadTop);
        return Loader.m_LoadingGUID.Get<downloading_root>()!;
    }

    [Fact]
    public void Progress_counts_only_while_it_is_shown()
    {
        var screen = Make();
        // Progress that arrives before PlayTween(1) is dropped, so the text stays empty.
        screen.UpdateProgress(40);
        Assert.Equal("", screen.m_persent.Text);
        screen.PlayTween(1);
        // The text is cut down to whole percent, 99.9 to 99%, while the bar keeps the fraction.
        // Calling PlayTween(1) again must not reset either of them.
        screen.UpdateProgressF(99.9f);
        screen.PlayTween(1);
        Assert.Equal("99%", screen.m_persent.Text);
        Assert.Equal(.999, screen.m_loadingBar.Fill, 3);
        // Adds to the present value: 99.9 and 30 would make 129.9, which is shown as 100%.
        screen.UpdateProgressPlus(30);
        Assert.Equal("100%", screen.m_persent.Text);
    }

    [Fact]
    public void Without_company_the_set_up_ends_all_the_same()
    {
        var template = SceneFiles.Template("download_screen")!;
        // Removed from the template itself, and so before Make copies it. Init must then still
        // call back.
        template.Get<ADVLoading>()!.DestroyNow();
        bool isOver = false;
        Make().Init(() => isOver = true);
        Player.StepUntil(() => isOver);
    }

    [Fact]
    public void The_page_chooses_lines_ends_once_when_told_and_a_second_screen_has_its_own_company()
    {
        // The second round would fail if the first left its cast or its instance behind in static
        // state.
        for (int round = 0; round < 2; round++)
        {
            var screen = Make();
            screen.Init(() => Loader.LoadingGUIOn(true));
            Player.StepUntil(() => screen.m_positonText!.Children is [{ Name: "Saves" }]);

            int ends = 0;
            screen.UndispBarAndText(() => ADVLoading.s_inst!.LoadEnd(() => ends++));
            Player.StepUntil(() => ends > 0, 1);
            // The end has already been reported once, so this further command must not raise ends
            // to 2.
            ADVCore.EntryCmdJson("""{"command":"end"}""");
            Loader.LoadingGUIOff(true);
            Player.Wait(.5);
            // The variable still refers to the screen, but a destroyed component compares equal to
            // null, which shows that LoadingGUIOff has removed it.
            Assert.Equal((1, true), (ends, screen == null));
            Assert.Empty(ADVCmds.castDic);
        }
    }
}
