/*
 * Checks ADVLoading at awkward moments: an end during a change of mode, a page that never reports
 * its end, and a screen destroyed before its set-up is through. Each test gets its own copy of the
 * screen, but ADVCore, ADVCmds, ErrDlg and CModelHolder are reached through statics, which is
 * where leftovers would show.
 */
namespace GlassTide.Tests;

/// <summary>The download screen's controller, whose load may be over at any moment.</summary>
public class LoadingScriptTests : ScriptTest
{
    readonly ADVLoading adv;

    public LoadingScriptTests() => adv = SceneFiles.Template("download_screen")!.Copy().Get<ADVLoading>()!;

    [Fact]
    public void The_end_does_not_wait_behind_a_chat_that_was_still_on_its_way()
    {
        var setUp = adv.Init(null);
        Player.StepUntil(() => setUp.IsDone);
        AwaitMode(ADVCore.Mode.TOP);
        // Starts a change to the chat and does not wait for it, so LoadEnd arrives while it is
        // under way and must still finish within a second.
        ADVCore.ChangeMode(ADVCore.Mode.LOADING, null);
        bool hasEnded = false;
        adv.LoadEnd(() => hasEnded = true);
        Player.StepUntil(() => hasEnded, 1, "the end");
    }

    [Fact]
    public void A_page_that_owes_its_end_cannot_hold_the_battle_up_for_ever()
    {
        Begin(adv).LoadEnd(null);
        // One single step of an hour must not use up the page's patience. Only ordinary frames
        // that add up to ADVCore.Patience open the error window.
        World.Step(3600); // the computer slept
        Assert.False(ErrDlg.IsOpening());
        Player.StepUntil(ErrDlg.IsOpening, ADVCore.Patience + 1, "the way out");
        ExpectLog("owes \"end\"");
    }

    [Fact]
    public void The_next_screen_is_not_halted_for_an_end_that_was_owed_to_this_one()
    {
        // Leaves an end owed by the page. Another ADVCmds then takes over the command set before
        // this screen goes, and waiting longer than Patience shows that the old debt no longer
        // opens a window.
        Begin(adv).StartPhase(new Json { ["com"] = "loading_end" }, null);
        new SceneObject("Next").Add<ADVCmds>().SetCmdSet();
        adv.Owner.DestroyNow();
        Player.Wait(ADVCore.Patience + 1);
        Assert.False(ErrDlg.IsOpening());
    }

    [Fact]
    public void A_screen_that_goes_before_she_has_come_gives_her_model_back()
    {
        adv.Init(null);
        adv.Owner.DestroyNow();
        var holder = CModelHolder.s_inst!;
        // Destroying the screen leaves two commands in the holder's queue. They must still be
        // worked off afterwards, and the cast must be empty once they are.
        Assert.Equal(2, holder.GetCmdCountRemain());
        Player.StepUntil(() => holder.GetCmdCountRemain() == 0);
        Assert.Empty(ADVCmds.castDic);
    }
}
