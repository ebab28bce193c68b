/*
 * Plays the start sequence from launch to the hub with simulated touches and checks phases, stored
 * settings and elapsed time on the way. A test gets to the title with LaunchToTitle, or with
 * Launch and Reach where something has to be put in place earlier, and then answers the dialogs
 * with Choose or Answer. The order of the calls is the order of the sequence, so a Reach placed
 * too early or too late waits for a phase that does not come. Phase names come from BootLoader2
 * through the static using.
 */
using static GlassTide.BootLoader2;

namespace GlassTide.Tests;

public class StartTests : BootTest
{
    [Fact]
    public void A_first_start_copies_asks_makes_an_account_and_hands_over_with_company()
    {
        LaunchToTitle();
        Assert.InRange(Clock.RealNow, 3, 4.5);
        Assert.Equal(($"Ver.{Device.Version}", ""), (Boot.m_titleVersion.Text, Boot.m_titleUID.Text));
        // Seeded only so that its absence at the hub means something; without this the later Has
        // check would pass on a key that never existed.
        Settings.SetString("mv2kNext", "GachaTop3");
        PassFirstStart();
        ReachHub();

        Assert.True(Clock.RealNow < 15, $"{Clock.RealNow} s");
        Assert.Empty(ShippedData.Due());
        Assert.True(EndPoints.AccountState && EndPoints.LoginState);
        Assert.Equal((1, 1, "-1"), (Settings.GetInt("COMPLETED_LOAD_OBB"), Settings.GetInt("Ver600TermsState"), Settings.GetString("TermsUpdateDate")));
        Assert.Equal((1, false), (Settings.GetInt("fromboot"), Settings.Has("mv2kNext")));
        Assert.All(DownloadList.first_sounds, name => Assert.True(File.Exists(Path.Combine(Folders.Cache, name)), name));
        Assert.NotEmpty(EndPoints.api_get_master.master);
        // The texts are joined first, so the greeting is found whichever label carries it.
        Assert.Contains("はじめまして", string.Concat(downloading_root.s_inst!.Owner.GetAllBelow<Label>().Select(label => label.Text)));
        Assert.True(ADVCmds.castDic["loadChar"].go!.IsBelow(ADVLoading.s_inst!.dispPos));
    }

    [Fact]
    public void A_look_into_the_menu_does_not_cost_a_new_player_the_welcome()
    {
        LaunchToTitle();
        Player.Tap("button_menu");
        Choose("close");
        World.Quit();
        LaunchToTitle();
        PassFirstStart();
        Reach(Phase.Welcome);
        ReachHub();
        World.Quit();
        LaunchToTitle();
        Touch();
        Reach(Phase.KnownAccount);
    }

    [Fact]
    public void A_later_start_takes_two_touches_and_asks_nothing()
    {
        Install();
        Launch();
        // Stored before the title is reached, because the title is expected to show this id.
        Settings.SetString("UCID", "100000001");
        Reach(Phase.FirstLogoShows);
        Touch();
        // The touch does not change the phase at once; the second logo comes in a later step. A
        // second touch then leads on to the title.
        Assert.Equal(Phase.FirstLogoShows, Boot.ph);
        Reach(Phase.SecondLogoShows);
        Touch();
        Reach(Phase.Title);
        Assert.True(Clock.RealNow < 2, $"{Clock.RealNow} s");
        Assert.Equal("ID:100000001", Boot.m_titleUID.Text);
        double touched = Clock.RealNow;
        Touch();
        ReachHub();
        Assert.True(Clock.RealNow - touched < 1, $"{Clock.RealNow - touched} s");
        Assert.False(downloading_root.s_inst);
    }

    [Fact]
    public void The_title_plays_its_music_and_one_voice_after_the_other()
    {
        var ear = new SoundTest.Ear();
        Launch();
        // Takes the place of the output before the wait begins, so that the title's sounds end up
        // in ear.Voices.
        Sounds.Output = ear;
        Player.StepUntil(() => ear.Voices.Count == 3);
        // The first entry is the music. The second may be any of four voices, the third is fixed.
        Assert.Matches("^title title_(nagi|imoto|toma|kanon) title_sorane$", string.Join(' ', ear.Voices.Select(voice => voice.Name)));
        Assert.True(ear.Voices[2].Frame - ear.Voices[1].Frame > 60);
    }

    [Fact]
    public void Refusing_the_terms_stores_nothing_and_the_next_touch_asks_again()
    {
        LaunchToTitle();
        TouchAndCopy();
        Reach(Phase.TermsAsked);
        Choose("read");
        Choose("button_back");
        Choose("refuse");
        Choose("understood");
        // Refusing leaves neither the terms flag nor an account behind, which is why the next
        // touch has to ask again.
        Assert.Equal((Phase.Title, false, false), (Boot.ph, Settings.Has("Ver600TermsState"), EndPoints.AccountState));
        Player.Step(2);
        Touch();
        Reach(Phase.TermsAsked);
        Choose("agree");
        ReachHub();
    }

    [Fact]
    public void A_refused_permission_leads_back_to_the_title()
    {
        LaunchToTitle();
        var permission = new AskedPermission();
        PermissionManager._permission = permission;
        // Both rounds end at the title. The second request raises Requests to 2, so from then on
        // IsPermission is true and the touch after the loop gets as far as the copy question.
        for (int asked = 1; asked <= 2; asked++)
        {
            Touch();
            Answer("権限", 1);
            Reach(Phase.Title);
            Assert.Equal(asked, permission.Requests);
        }
        Touch();
        Reach(Phase.CopyAsked);
    }

    /// <summary>Granted at the second asking.</summary>
    sealed class AskedPermission : IPermission
    {
        public int Requests { get; private set; }

        public bool IsPermission() => Requests >= 2;
        public void RequestPermission() => Requests++;
    }
}
