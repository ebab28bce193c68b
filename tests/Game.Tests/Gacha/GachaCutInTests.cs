/*
 * Plays cut-ins of the gacha screen from the request to the clearing away, and checks which
 * sequence and actor are on stage, how often the callback runs and what is left behind. Calls
 * starts a cut-in and hands back a counter of its callbacks, which Await then waits on. The cast,
 * the model holder and the objects under "Playing" are shared by all cut-ins, so each test also
 * checks that these are given back.
 */
namespace GlassTide.Tests;

public class GachaCutInTests : GachaTest
{
    static List<CASequence> Playing => SceneObject.Find("Playing")!.GetAllBelow<CASequence>();

    /// <summary>What the gacha screen does when a cut-in has called back.</summary>
    void ClearAway()
    {
        // The order matters: the white must cover all and the actor's rest be reached before the
        // cut-in is taken down, or the removal would be seen.
        Gacha.WhiteOut(.0001f);
        CASeqMan.ResetEye();
        Step(2);
        Assert.Equal(1, Gacha.wipe!.Get<Panel>()!.Alpha);
        Player.StepUntil(CASeqMan.IsResetEye, 1, "the actor's rest");
        Gacha.DestCutIn();
        Gacha.WhiteIn(.5f);
        Player.Wait(.4);
        Assert.True(Gacha.IsExecWipe());
        Player.StepUntil(() => !Gacha.IsExecWipe(), .2, "the wipe's end");
        Assert.Equal((0, 0), (Playing.Count, Gacha.wipe.Get<Panel>()!.Alpha));
    }

    [Fact]
    public void Each_rarity_has_its_cut_in_and_the_actor_goes_back_after_it()
    {
        // The later entry of an id holds; one without a host or a sequence is passed over.
        Init(Entry("a", "iori"), Entry("a", "nagi"), Entry("b", ""), Entry("c", "gen", ""), Json.Parse("7")!, Entry("d", "kanon"));
        // Only the host of the last entry is in the cast after Init; the others are fetched when
        // their cut-in is played.
        Assert.Equal("kanon", Assert.Single(ADVCmds.castDic).Key);
        var holder = CModelHolder.s_inst!;
        foreach (var (rarity, sequence) in new[] { ("no", "CAS_tidepoolno"), ("sr", "CAS_tidepoolsr"), ("lr", "CAS_tidepool8hoshi") })
        {
            var calls = Calls(done => Gacha.PlayCutIn("a", rarity, done));
            Player.StepUntil(() => CASeqMan.isCamActive);
            var seq = Assert.Single(Playing);
            var actor = Assert.Single(ADVCmds.castDic).Value.go!;
            Assert.StartsWith(sequence, seq.Owner.Name);
            Assert.Equal(("nagi", "nagi_move", Gacha.charInstPos), (actor.Name, actor.Parent!.Name, actor.Parent.Parent));
            Await(calls);
            // Time by rate gives frames, so the callback may come from one frame before the
            // sequence's end to three after it, and not in the middle.
            Assert.InRange(seq.time * CASequence.Rate, seq.duration - 1, seq.duration + 3);
            ClearAway();
            Assert.Equal((1, 0, 0), (calls(), ADVCmds.castDic.Count, Gacha.charInstPos!.Children.Count));
            // The same object goes back to the pool instead of being destroyed.
            Assert.Same(holder.pool, actor.Parent);
        }
        // Two entries that were passed over and an id that was never given: the callback has run
        // once by the time Calls returns.
        Assert.All(["b", "c", "e"], id => Assert.Equal(1, Calls(done => Gacha.PlayCutIn(id, "no", done))()));

        Assert.Contains("cutin_se_ring1", VOXEMan.entries.Keys);
        Room.DestroyNow();
        Assert.DoesNotContain("cutin_se_ring1", VOXEMan.entries.Keys);
        Assert.Null(ADVGacha.s_inst);
    }

    [Theory]
    [InlineData("nagi", "CAS_missing", "CAS_missing")]
    [InlineData("nagi", "stage_plain", "stage_plain")]
    [InlineData("nobody", "CAS_tidepoolno", "nobody")]
    public void A_cut_in_that_cannot_be_loaded_is_left_out_and_still_calls_back(string host, string sequence, string missing)
    {
        Await(done => Gacha.Init(new Json { ["gachas"] = Json.Array(Entry("a", host, sequence)) }, isNOSR: false, done));
        var calls = Calls(done => Gacha.PlayCutIn("a", "", done));
        Assert.Equal(0, calls());
        Await(calls);
        Assert.Equal((0, 0), (Playing.Count, ADVCmds.castDic.Count));
        Assert.Contains(Complaints, complaint => complaint.Contains("left out"));
        // Goes on until no complaint is left, so each one has to name what could not be loaded.
        while (Complaints.Any())
            ExpectLog(missing);
    }

    [Fact]
    public void A_card_screen_keeps_its_actor_and_may_cut_in_again_at_any_moment()
    {
        Await(done => Gacha.Init("imoto", "CAS_cardstrengthen", done));
        var actor = ADVCmds.castDic["imoto"].go!;
        var talking = actor.Get<Animator>()!.Controller;

        // Once while the actor is being fetched, once in the middle of the play.
        var first = Calls(done => Gacha.PlayCutIn(done, false));
        var second = Calls(done => Gacha.PlayCutIn(done, false));
        Player.Wait(1);
        Assert.NotSame(talking, actor.Get<Animator>()!.Controller);
        var fromCallback = () => 0;
        // The callback of the third play starts a fourth from within itself, and fromCallback gets
        // its counter only then. Cancelling that fourth play must still call back, here within .1
        // s.
        var third = Calls(done => Gacha.PlayCutIn(done + (() => fromCallback = Calls(again => Gacha.PlayCutIn(again, false))), false));
        Await(third);
        Player.Wait(1);
        Assert.Single(Playing);
        Gacha.CancelCutIn();
        Await(fromCallback, .1);

        // A play that is replaced by a newer one never calls back.
        Assert.Equal((0, 0, 1), (first(), second(), third()));
        Assert.Same(actor, Assert.Single(ADVCmds.castDic).Value.go);
        Assert.Same(talking, actor.Get<Animator>()!.Controller);
        // However the requests overlapped, one model is in use at the end.
        Assert.Single(CModelHolder.s_inst!.dicOthers.Concat(CModelHolder.s_inst.dicDeck), held => held.Value.used);
    }
}
