/*
 * Plays small cut-in sequences built from text and checks what CASeqMan borrows for them and gives
 * back: the actor's layer and animator, the camera, the screen share and the UI root. Play offers
 * a template named tried, creates an actor and starts the sequence; each Step then moves the
 * timelines, and the actor notes the faces he is sent, so the order of commands can be read from
 * that list. DestSeq ends a sequence regularly and Cancel breaks it off. The tests at the end run
 * the specials out of their bundles with the actors of the gallery.
 */
using System.Numerics;
using GlassTide.Gallery;

namespace GlassTide.Tests;

public class CutInTests : ServicesTest
{
    /// <summary>
    /// Stands in the scene for the whole test; captions and cameras of a sequence are looked up
    /// below it.
    /// </summary>
    readonly SceneObject stage;

    public CutInTests() => stage = SceneFiles.Template("cutin/stage")!.Copy();

    /// <summary>An actor who notes the faces that he is asked for.</summary>
    sealed class Actor : Component
    {
        public readonly List<string> Faces = [];

        /// <summary>
        /// Reached by message name, in the way a face command addresses an actor.
        /// </summary>
        [Message] void Facial(string id) => Faces.Add(id);
    }

    /// <summary>
    /// Searches the scene anew at each use, so a count taken after a step shows what is left by
    /// then.
    /// </summary>
    static List<CASequence> Playing => SceneObject.All<CASequence>();

    /// <summary>
    /// The id repeats the frame, so the noted faces read as the list of frames that ran.
    /// </summary>
    static string Faces(params int[] frames) => string.Concat(frames.Select(frame => $"<CASCmdFacialAnim frame='{frame}' id='{frame}'/>"));

    /// <summary>
    /// Has a single state and no motion; the tests tell such controllers apart by name.
    /// </summary>
    static AnimatorController Standing(string name) => AnimatorController.Read(name, """{"start":"a","states":[{"path":"a"}]}""");

    /// <summary>
    /// The commands go unchanged into the object of the timeline, so a caller may close that object
    /// and open a second timeline. The template keeps its name, so a later call replaces the
    /// earlier one.
    /// </summary>
    static Actor Play(string commands = "", bool flip = false, bool joint = false, string kind = "CASequence", string more = "")
    {
        SceneFiles.Offer("templates/tried.xml", $"""
            <template name="tried"><object name="tried">
              <{kind} atChr="#." seqCam="#Camera" duration="100" isCamUse="true" isUIRootUse="true">{more}</{kind}><CastCtrl/>
              <object name="Camera"><Camera enabled="false"/></object>
              <object name="Shot" at="0,1,2"><Camera enabled="false" fieldOfView="20" near="0"/></object>
              <object><CASTimeLine/><CASCmdCamActive cam="#Shot"/>{commands}</object>
            </object></template>
            """);
        // Layer 8 and x = 10 are what later checks look for: the layer must come back, and the
        // camera is placed relative to the actor.
        var actor = new SceneObject("actor") { Layer = 8, Position = new Vector3(10, 0, 0) }.Add<Actor>();
        CASeqMan.StartAction2(SceneFiles.Template("tried")!.Get<CASequence>()!, actor.Owner, flip, joint);
        return actor;
    }

    [Fact]
    public void It_begins_a_frame_later_at_its_actor_holds_its_last_picture_and_gives_all_back()
    {
        // Frame 110 lies beyond the duration of 100, so its face must never arrive.
        var actor = Play(Faces(0, 100, 110) + "<CASCmdGoToSPField frame='30' id='black'/>");
        // The layer is lent at the start, but no command has run yet, not even that of frame 0.
        Assert.Equal((true, 11, 0), (CASeqMan.IsExec(), actor.Owner.Layer, actor.Faces.Count));
        Step();
        var camera = Playing.Single().seqCam!;
        // The shot at 0,1,2 is added to the actor at 10,0,0, which gives 10,1,2. The field of view
        // of 20 comes from the shot, while its near plane of 0 is raised to .01.
        Assert.Equal((new Vector3(10, 1, 2), 20, .01f, 57, 0x13D01), (camera.Owner.Position, camera.FieldOfView, camera.Near, camera.Depth, camera.Mask));
        Player.Wait(3.2);
        // The command at frame 30 has changed the mask by now, and the 100 frames are not over
        // yet.
        Assert.Equal((true, 0x20801), (CASeqMan.IsExec(), camera.Mask));
        Player.Wait(1);
        // The run is over but the camera stays on, holding the last picture until DestSeq is
        // called.
        Assert.Equal((false, true), (CASeqMan.IsExec(), CASeqMan.isCamActive));
        Assert.Equal(["0", "100"], actor.Faces);
        CASeqMan.DestSeq();
        Step();
        Assert.Equal((false, 8, 0), (CASeqMan.isCamActive, actor.Owner.Layer, Playing.Count));
    }

    [Fact]
    public void After_a_slow_frame_all_timelines_catch_up_in_order()
    {
        // Closes the first timeline and opens a second one. The frames are given out of order on
        // purpose: 3 before 1.
        var actor = Play($"{Faces(3, 1)}</object><object><CASTimeLine/>{Faces(2, 4)}<CASCmdFacialAnim frame='1' id='second'/>");
        Step();
        // One step of a tenth of a second passes several frames at once. Both timelines must be
        // merged by frame, with the first ahead at equal frames; frame 4 is not reached.
        Step(1, .1);
        Assert.Equal(["1", "second", "2", "3"], actor.Faces);
    }

    [Theory]
    [InlineData(6, 3, "0 3 5 3 5 3 5")]
    [InlineData(4, 9, "0 3 9")]
    [InlineData(4, 4, "0 3 5 8 9")]
    public void Jumps_repeat_or_skip_and_one_to_its_own_frame_is_ignored(int from, int to, string faces)
    {
        // From 6 to 3 the faces 3 and 5 repeat and 8 is not reached; from 4 to 9 the faces 5 and 8
        // are skipped. A jump from 4 to 4 would hold the timeline there for good if it were
        // obeyed.
        var actor = Play($"{Faces(0, 3, 5, 8, 9)}<CASCmdJumpFrame frame='{from}' jumpFrame='{to}'/>");
        Step(100);
        Assert.Equal(faces, string.Join(' ', actor.Faces.Take(7)));
        Player.Wait(2);
        // Even the repeating jump ends, so the duration counts the time played and not the frame
        // reached.
        Assert.False(CASeqMan.IsExec());
    }

    [Theory]
    [InlineData(2, false, "0 0 1 0.5|0 0.5 1 0.5", "11 12")]
    [InlineData(3, false, "0 0 0.33 1|0.33 0 0.33 1|0.67 0 0.33 1", "11 12 13")]
    [InlineData(4, false, "0 0 0.5 0.5|0 0.5 0.5 0.5|0.5 0 0.5 0.5|0.5 0.5 0.5 0.5", "11 12 13 14")]
    [InlineData(6, false, "0 0 1 1", "11 12 13 14 15 8")]
    [InlineData(2, true, "0 0 1 1", "11 11")]
    public void Several_share_the_screen_and_the_layers(int count, bool joint, string viewports, string layers)
    {
        var actors = Enumerable.Range(0, count).Select(_ => Play(joint: joint)).ToList();
        Step();
        // Formatted with the invariant culture, so the decimal point does not depend on the
        // machine. Equal shares fall together in Distinct, which is why six sequences or a joint
        // pair yield a single full screen.
        var shares = Playing.Select(seq => seq.seqCam!.Viewport).Select(v => FormattableString.Invariant($"{v.X:0.##} {v.Y:0.##} {v.Z:0.##} {v.W:0.##}"));
        Assert.Equal(viewports, string.Join('|', shares.Distinct()));
        // Layers 11 to 15 are lent in turn; the sixth actor finds none free and keeps his 8. Joint
        // actors share 11.
        Assert.Equal(layers, string.Join(' ', actors.Select(actor => actor.Owner.Layer)));
    }

    [Fact]
    public void However_it_ends_its_layer_and_its_root_come_back_once_and_clean()
    {
        // Covers a cancel, a second ending after the first, an actor who is gone before the end,
        // and a sequence destroyed without its manager.
        Action<Actor>[] ends =
        [
            _ => CASeqMan.Cancel(),
            _ => { CASeqMan.DestSeq(); CASeqMan.Cancel(); },
            actor => { actor.Owner.DestroyNow(); CASeqMan.DestSeq(); },
            _ => Playing[0].Owner.Destroy(),
        ];
        foreach (var end in ends)
        {
            var actor = Play("<use template='cutin/title' text='名'/>", flip: true);
            Step(2);
            var caption = stage.GetBelow<CutInCaption>()!;
            // The flipped camera mirrors the picture, so the words are turned by -1 to stay
            // readable.
            Assert.Equal((11, true, -1), (actor.Owner.Layer, Playing[0].seqCam!.Mirrored, caption.Words!.LocalScale.X));
            end(actor);
            Step(2);
            Assert.True(!actor || actor.Owner.Layer == 8);
            Assert.Null(stage.GetBelow<CutInCaption>());
            Assert.DoesNotContain(stage.GetAllBelow<Camera>(), camera => camera.Enabled || camera.Mirrored);
        }
        // Three roots exist to be lent, so of five requests three succeed. Fewer would mean that
        // an ending kept one, more that one was handed back twice.
        Assert.Equal(3, Enumerable.Range(0, 5).Count(_ => CASeqMan.LendUIRoot() != null));
    }

    [Fact]
    public void A_second_one_takes_its_actor_over_and_gives_him_back_as_the_first_got_him()
    {
        var actor = Play().Owner;
        var body = actor.Add<Animator>(animator => animator.Controller = Standing("own"));
        Step();
        // Plays the part of the first sequence, which has put its own controller on the actor. The
        // second must not take this one for his usual state: own has to come back, not first.
        body.Controller = Standing("first");
        CASeqMan.StartAction2(SceneFiles.Template("tried")!.Get<CASequence>()!, actor, false, false);
        Step(2);
        Assert.Equal((1, 11), (Playing.Count, actor.Layer));
        CASeqMan.DestSeq();
        Step();
        Assert.Equal(("own", 8), (body.Controller.Name, actor.Layer));
    }

    [Fact]
    public void Nobody_waits_for_the_rest_of_an_actor_who_was_taken_off_the_stage()
    {
        var actor = Play().Owner;
        actor.Add<Animator>(animator => animator.Controller = Standing("own"));
        Step();
        CASeqMan.ResetEye();
        Assert.False(CASeqMan.IsResetEye());
        // An inactive actor no longer animates, so waiting for his eyes to come to rest would not
        // end.
        actor.Active = false;
        Assert.True(CASeqMan.IsResetEye());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Its_sounds_outlast_its_end_but_not_a_cancel(bool cancel)
    {
        VOXEMan.InitializePlugin();
        Play("<CASCmdPlayZMB zmbid='cutin_se_calm'/>");
        var template = SceneFiles.Template("tried")!.Get<CASequence>()!;
        // Registers the sounds of the template ahead of playing; the steps that follow let the
        // command start one of them.
        CASequence.RegisterZMB(template, false);
        Assert.Equal(VOXEMan.soundType.SE, VOXEMan.entries["cutin_se_calm"].m_Type);
        Step(5);
        (cancel ? (Action)CASeqMan.Cancel : CASeqMan.DestSeq)();
        CASequence.UnregisterZMB(template);
        Player.Wait(.4);
        // After a regular end the entry survives the unregistering for as long as this check
        // looks; after a cancel it has to be gone.
        Assert.Equal(!cancel, VOXEMan.entries.ContainsKey("cutin_se_calm"));
    }

    [Theory]
    [InlineData("CASequence_c", "<charaAnimeSet><data aid='joy'><data face='laugh'/></data></charaAnimeSet>", 1)]
    [InlineData("CASequence", "", 0)]
    public void Only_a_sequence_with_a_table_plays_its_entries(string kind, string table, int faces)
    {
        // The second id is missing from the table and must be passed over without disturbing the
        // first.
        var actor = Play("<CASCmdPlayAnimeSet frame='2' id='joy'/><CASCmdPlayAnimeSet frame='2' id='lacking'/>", kind: kind, more: table);
        Step(10);
        Assert.Equal(faces, actor.Faces.Count(face => face == "laugh"));
    }

    [Fact]
    public void A_cutting_goes_as_far_as_the_edge_of_the_whole_picture()
    {
        var camera = new SceneObject("Camera").Add<Camera>(c => (c.Orthographic, c.Viewport) = (true, new Vector4(0, 0, 1, .5f)));
        // The message is sent by hand because nothing is drawn here. The viewport has full width
        // and half height: sideways there is no room, so the offset of 1 ends at 0, while in
        // height the picture can be shifted.
        camera.Owner.Add<CASCam>(cut => cut.offset = new Vector2(1, -1)).Receive("BeforeCulling", camera);
        Assert.Equal((.5f, 0, 1.5f), (camera.Size, camera.Projection.M41, camera.Projection.M42));
    }
}

/// <summary>The real ones, out of their bundles and with real actors.</summary>
public class SpecialsTests : HeadlessTest
{
    [Fact]
    public void Two_specials_play_to_their_end_and_leave_their_actors_as_they_were()
    {
        Rooms.Open("gallery/cutins");
        var both = Player.WaitFor("both");
        var actors = SceneObject.All<CharMotionCtrl_c>().ConvertAll(actor => actor.Owner);
        // Taken before the tap, as both controllers and the layer change while the specials play.
        var before = actors.ConvertAll(State);
        Player.Tap(both);
        Player.StepUntil(() => Names().Count() == 2, 3);
        Renderer.Draw();
        Assert.All(actors, actor => Assert.StartsWith("S_ps_", actor.Get<Animator>()!.Controller!.Name));
        Assert.Equal(["おかわり突進", "朝凪一閃"], Names());
        // The button is hidden during the play, so its return marks the end.
        Player.StepUntil(() => both.ActiveInScene, 1);
        Step(2);
        // The number of components is part of the state, so something left hanging on an actor is
        // noticed as well.
        Assert.Equal(before, actors.ConvertAll(State));

        // The size tells the large names of the specials from the other labels in the room.
        static IEnumerable<string> Names() => SceneObject.All<Label>().Where(label => label.Size > 80).Select(label => label.Text);

        static object State(SceneObject actor) => (actor.Layer, actor.Get<Animator>()!.Controller, actor.Get<FacialEvent>()!.meca!.Controller,
            actor.GetAllBelow<Component>(inactiveToo: true).Count);
    }

    [Fact]
    public void The_rarer_a_card_the_longer_its_special_and_none_bores_the_tenth_time()
    {
        Rooms.Open("gallery/cutins");
        Player.WaitFor("both");
        // ToLookup works at once, so the bundles are opened one after another in this statement.
        // The rarity of a card counts one higher than the enum.
        var seconds = ParamWatcher.mst_persona_array.Where(card => card.special_id != "").ToLookup(card => (PersonalityInfo.Rarity)(card.rare - 1), Seconds);
        var (common, sr, ur, lr) = (seconds[PersonalityInfo.Rarity.N].Concat(seconds[PersonalityInfo.Rarity.R]).ToList(),
            seconds[PersonalityInfo.Rarity.SR], seconds[PersonalityInfo.Rarity.UR], seconds[PersonalityInfo.Rarity.LR]);
        Assert.InRange(common.Max(), 2, 3);
        // The bounds are inclusive, so neighbouring rarities may share a length; the shortest SR
        // must not be shorter than the longest common one.
        Assert.InRange(sr.Min(), common.Max(), ur.Min());
        Assert.InRange(ur.Max(), sr.Max(), lr.Min());
        Assert.InRange(lr.Max(), 5, 6);

        // Reads the duration in frames from the sequence in the card's bundle and divides it by
        // the frame rate. The bundle is closed after the reading, since the sequence comes out of
        // it.
        float Seconds(MstPersona card)
        {
            string name = "S_" + card.special_id;
            var request = Bundle.Open(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(name)));
            Player.StepUntil(() => request.IsDone, 5);
            float frames = request.Result!.Get<SceneObject>(name + "_cutin")!.Get<CASequence>()!.duration;
            request.Result.Close();
            return frames / CASequence.Rate;
        }
    }
}
