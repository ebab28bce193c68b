/*
 * Drives CModelHolder through its command queue and checks what it keeps afterwards. Loaded
 * bundles are counted in modelDic, animDic and BSDic, lent models are filed by role in dicDeck,
 * dicOthers and dicImoto, and small figures live in pools by id. A typical test sets a deck,
 * borrows through Load or LoadSD and gives back with a Dest command. Do steps frames until the
 * command has finished, so the commands take effect in the order written. The pool and the counts
 * carry over from one command to the next, which is what most tests are about.
 */
using static GlassTide.CModelHolder;

namespace GlassTide.Tests;

public class HolderTests : ModelsTest
{
    [Fact]
    public void Loads_run_one_at_a_time_with_an_idle_frame_between_them_and_failures_hold_nobody_up()
    {
        // Four kinds of trouble in one queue: a missing bundle, a cancelled command, a request of
        // the wrong type for its command, and a model whose animations are missing.
        var missing = Holder.CmdEntry(Cmd.Load, new CharModelInfo { model = "CH_nobody" });
        var cancelled = Holder.CmdEntry(Cmd.Load, Request("toma"));
        var wrong = Holder.CmdEntry(Cmd.SDLoad, Request("toma"));
        var bare = Holder.CmdEntry(Cmd.Load, new CharModelInfo { model = "CH_nagi01", talkAnim = "ACT_none" });
        Holder.CmdCancel(cancelled);
        Player.StepUntil(() => missing.fin);
        // This is the idle frame, with three commands still waiting. In the next one the cancelled
        // and the mismatched command are disposed of and the last is taken up, so the count falls
        // from 3 to 0 at once.
        Step();
        Assert.Equal(3, Holder.GetCmdCountRemain());
        Step();
        Assert.Equal(0, Holder.GetCmdCountRemain());
        Player.StepUntil(() => bare.fin);
        // A failed load still sets fin, with go left null, so that whoever waits goes on. A
        // cancelled one does not set it, so nobody may wait for its tag. Missing animations do not
        // keep a model from being lent.
        Assert.True(missing.mi!.go == null && !cancelled.fin && wrong.fin && bare.mi!.go && bare.mi.used);
        Assert.Equal(["CH_nagi01"], Holder.modelDic.Keys);
        Assert.Empty(Holder.animDic);
        ExpectLog("no bundle \"CH_nobody\"");
        ExpectLog("no bundle \"ACT_none\"");
        ExpectLog("cannot SDLoad CharModelInfo");
    }

    [Fact]
    public void A_model_that_comes_back_is_parked_and_lent_out_again_as_new()
    {
        var first = Load("nagi");
        var model = Stage(first);
        // Pose, face, mouth and props are all disturbed, so that lending the model again has
        // something to undo.
        model.Send("SetPose", 1004);
        model.Send("FacialShape", 1004);
        model.Send("Facial", "laugh");
        model.Send("FacialMouth", 9f);
        model.Get<CADSetlist>()!.Reset();
        Step(30);
        Do(Cmd.Dest, first);
        // Giving back does not destroy: the model is switched off and listed in lstDel until it is
        // lent again or reduced away.
        Assert.True(first.del && !first.used && !model.ActiveInScene && Holder.lstDel.Contains(first));

        var second = Load("nagi");
        Assert.Same(model, Stage(second));
        Step(30);
        Assert.Empty(Holder.lstDel);
        Assert.Equal(("1001", "1001"), (model.Get<Animator>()!.Current.Tag, model.Get<FacialEvent>()!.meca!.Current.Tag));
        Assert.False(model.Get<FacialEvent>()!.anim!.IsPlaying || model.Get<CharLinker>()!.GetLinker("weapon")!.Active);

        Do(Cmd.Dest, first);
        Assert.True(model.ActiveInScene, "who had it before cannot take it away");
        Do(Cmd.Dest, second);
        // With a limit of zero the parked model goes, and with it the bundle, animations and BSDic
        // entry that no other model uses.
        Holder.Reduce(0);
        Step();
        Assert.True(model == null && Holder.modelDic.Count + Holder.animDic.Count + Holder.BSDic.Count == 0 && !Holder.IsExist(Request("nagi")));
    }

    [Fact]
    public void What_is_preloaded_comes_side_by_side_and_goes_with_a_scene_that_has_not_needed_it()
    {
        Holder.Preload([Request("riku"), Request("toma"), Request("riku"), Request("nagi")]);
        // The doubled "riku" counts once, which makes three models. They share their animations
        // and BSDic entries to the point that two of each suffice.
        Player.StepUntil(() => Holder.modelDic.Count == 3 && Holder.animDic.Count == 2 && Holder.BSDic.Count == 2);
        var toma = Holder.CmdEntry(Cmd.Load, Request("toma"));
        Step();
        Assert.True(toma.fin && toma.mi!.go, "it is built at once");
        // Withdraw drops what was preloaded and not borrowed. What toma uses stays: one model, one
        // set of animations, one BSDic entry.
        Do<CModelHolder.ModelInfo?>(Cmd.Withdraw, null);
        Assert.Equal(["CH_toma01"], Holder.modelDic.Keys);
        Assert.Equal((1, 1), (Holder.animDic.Count, Holder.BSDic.Count));
    }

    /// <summary>
    /// Each row lends a character count times and gives the first back. An ordinary one may exist
    /// once and the guide twice; beyond that the returned model is destroyed. Three of the deck
    /// member "nagi" are still kept.
    /// </summary>
    [Theory]
    [InlineData("riku", 1, true)]
    [InlineData("riku", 2, false)]
    [InlineData("imoto", 2, true)]
    [InlineData("imoto", 3, false)]
    [InlineData("nagi", 3, true)]
    public void One_too_many_of_a_kind_is_let_go_at_once_but_never_a_member_of_the_deck(string cid, int count, bool isKept)
    {
        Deck("nagi");
        var lent = Enumerable.Range(0, count).Select(_ => Load(cid)).ToList();
        var model = lent[0].go;
        Do(Cmd.Dest, lent[0]);
        Assert.Equal(isKept, model != null);
        // The count takes in parked models as well as lent ones, so it falls only if the returned
        // one was destroyed.
        Assert.Equal(isKept ? count : count - 1, Holder.modelDic[$"CH_{cid}01"].c);
    }

    [Fact]
    public void Models_are_filed_by_whom_they_show_and_shared_only_for_battles()
    {
        Deck("nagi", "+toma");
        // The first nagi fills the deck's place, so her twin is filed with the others, and so is
        // the guest. The guide has a dictionary of her own.
        var (member, twin, guest, guide) = (Load("nagi"), Load("nagi"), Load("toma"), Load("imoto"));
        Assert.Equal([member], Holder.dicDeck.Values);
        Assert.Equal([twin, guest], Holder.dicOthers.Values);
        Assert.Equal([guide], Holder.dicImoto.Values);
        // No small figure was asked for, yet the member's is there; the guest's and the guide's
        // are not.
        Assert.Equal(["SD_nagi01"], Holder.dicSD_ID_SMD.Keys);
        // For a battle the member's own object is lent a second time and marked as an alias. The
        // guide is not shared and a separate object is made.
        Assert.True(Load("nagi", Cmd.LoadBtl) is { alias: true } shared && shared.go == member.go);
        Assert.True(Load("imoto", Cmd.LoadBtl) is { alias: false } own && own.go != guide.go);

        Do(Cmd.Dest, guest);
        // The parked guest is taken for the window and becomes the one in dicImoto, which moves
        // the former guide over to the others.
        var inWindow = Load("toma", Cmd.LoadWin);
        Assert.Same(guest.go, inWindow.go);
        Assert.Equal([inWindow], Holder.dicImoto.Values);
        Assert.Contains(guide, Holder.dicOthers.Values);
    }

    [Fact]
    public void Who_left_the_deck_goes_first_but_not_while_on_stage()
    {
        Deck("nagi", "toma");
        var (nagi, _, riku, iori) = (Load("nagi"), Load("toma"), Load("riku"), Load("iori"));
        // Toma is left out and so stays on loan to the end. Nagi comes back last, so her going
        // first cannot be due to the order of return.
        foreach (var back in new[] { riku, iori, nagi })
            Do(Cmd.Dest, back);
        Deck("kanon");
        // Deck changes the tables; this command has the holder take note that nagi is no longer a
        // member.
        Do<ModelInfo?>(Cmd.UpdateDeckChara, null);
        // The limit counts lent models too: four exist, so one has to go. At zero the three parked
        // ones are gone and toma, still lent, remains.
        Holder.Reduce(3);
        Assert.Equal(["CH_iori01", "CH_riku01", "CH_toma01"], Holder.modelDic.Keys.Order());
        Holder.Reduce(0);
        Assert.Equal(["CH_toma01"], Holder.modelDic.Keys);
    }

    [Fact]
    public void A_scene_change_parks_what_is_lent_out_and_a_restart_takes_all_along()
    {
        ChangeScene();
        Deck("nagi");
        SceneObject staged = Stage(Load("riku")), twin = Stage(Load("riku")), fighter = Stage(LoadSD("nagi")), foe = Stage(LoadSD("en_uo"));
        var waiting = Load("imoto").go!;
        // A model of this name outside of any parent is left active by the scene change, while
        // those on a stage are parked.
        waiting.Name = "loadChar";
        waiting.SetParent(null);
        // Destroyed behind the holder's back: the scene change has to notice and drop both the
        // entry and its bundle.
        Load("iori").go!.DestroyNow();
        ChangeScene();
        // The small figure of the deck member is parked, but the opponent's is destroyed.
        Assert.True(staged.Parent == Holder.pool && fighter.Parent == Holder.pool && foe == null && waiting.ActiveInScene);
        Assert.False(Holder.IsExist(Request("iori")) || Holder.modelDic.ContainsKey("CH_iori01"));
        Assert.Equal([staged, twin], [Load("riku").go!, Load("riku").go!]);

        Services.Destroy();
        Step();
        ChangeScene();
        Assert.True(waiting == null && staged == null && s_inst == null);
    }

    [Fact]
    public void A_pool_lends_its_first_figure_then_copies_and_keeps_the_last_to_come_back()
    {
        var (first, second) = (LoadSD("nagi"), LoadSD("nagi"));
        var (figures, copy) = (Holder.dicSD_ID_SMD["SD_nagi01"], Stage(second));
        // The first loan is the pool's own figure and the second a copy of it; hs holds both.
        Assert.True(figures.go == first.go && figures.hs.Count == 2);
        copy.Get<Animator>()!.Trigger("dead");
        Step(30);
        Do(Cmd.SDDest, first);
        // Giving back twice must do no harm. The first return clears go and passes the role of the
        // pool's figure to the copy still on loan.
        Do(Cmd.SDDest, first);
        Assert.True(first.go == null && figures.go == copy);
        Do(Cmd.SDDest, second);
        // The last figure is switched off and parked, since a pool without one would have nothing
        // left to copy.
        Assert.True(!copy.Active && copy.Parent == Holder.pool && Holder.dicSD_GO_ID.Count == 0);
        Assert.Same(copy, LoadSD("nagi").go);
        // It was dead when it was given back, so lending it again must reset its animator.
        Assert.True(copy.Get<CharMotionCtrl>()!.IsInAnim(CharMotionCtrl.animeID.standby));

        copy.DestroyNow();
        Assert.True(LoadSD("nagi").go, "one that a screen destroyed is loaded anew");
        // The whole pool goes by its id, even with a figure still on loan.
        Do(Cmd.SDDestPool, new SDModelInfo { sdmodel_id = "SD_nagi01" });
        Assert.True(!Holder.IsExistSD("SD_nagi01") && Holder.dicSD_GO_ID.Count == 0);
    }

    /// <summary>
    /// The flag del asks for the pool to go with its last figure. SDDest refuses this for toma, who
    /// is in the deck as a guest, and SDDestBtl does not. Without the flag even an opponent's pool
    /// stays.
    /// </summary>
    [Theory]
    [InlineData("toma", Cmd.SDDest, true, true)]
    [InlineData("toma", Cmd.SDDestBtl, true, false)]
    [InlineData("en_uo", Cmd.SDDest, true, false)]
    [InlineData("en_uo", Cmd.SDDestBtl, false, true)]
    public void A_pool_goes_with_its_last_figure_when_asked_unless_the_deck_needs_it(string id, Cmd cmd, bool del, bool isKept)
    {
        Deck("nagi", "+toma");
        var lent = LoadSD(id);
        lent.del = del;
        Do(cmd, lent);
        Assert.Equal(isKept, Holder.IsExistSD(lent.sdmodel_id));
    }

    [Fact]
    public void Every_costume_comes_to_life_with_all_that_scripts_and_battles_look_for()
    {
        foreach (var costume in ParamWatcher.mst_costume_array)
        {
            var small = Do(Cmd.SDLoad, new SDModelInfo { sdmodel_id = costume.sdmodel_id }).go!;
            Assert.True(small.Get<SDModel>() && small.Get<CharMotionCtrl>()!.animator.Controller != null);
            Assert.NotNull(small.Get<CharLinker>()!.GetLinker("SDCH_center01"));
            // Such a costume has a small figure but no large model to check.
            if (costume.model_id == "")
                continue;
            var model = Load(costume.mst_chara_id).go!;
            Assert.Equal(costume.anime_talk_ctrl, model.Get<Animator>()!.Controller!.Name);
            Assert.Equal(costume.anime_shape_ctrl, model.Get<FacialEvent>()!.meca!.Controller!.Name);
            Assert.NotNull(CharCtrl2.FindModelNode(model, "Bip001 Neck"));
            var points = model.Get<CharLinker>()!;
            Assert.All(points.linker_names, name => Assert.NotNull(points.GetLinker(name)));
        }
    }
}
