/*
 * Puts a small doll model through the layers that act on it: Figure builds nodes and surfaces from
 * a Model, ClipPlayer and Animator move bones and morphs, LookAt turns the head, and colliders and
 * hanging objects follow the nodes. Show sets up a camera and a figure, and Animate adds an
 * Animator, by default with the Moves controller. The tests then step frames and compare poses,
 * meshes and state names with expected values. The frame counts rest on fades and clip lengths, so
 * changes to Moves or the doll can shift them.
 */
using System.IO.Compression;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using GlassTide.Gallery;

namespace GlassTide.Tests;

public class FigureTests : EngineTest
{
    /// <summary>
    /// Shared by the tests, so it must stay unchanged; the test that releases a model reads one of
    /// its own.
    /// </summary>
    static readonly Model Nagi = Model.Read("doll", Doll.Glb());

    /// <summary>
    /// Base.idle loops and sends Hit halfway; Base.wave plays once and fades back to it. A trigger
    /// that no change names goes to the fallback, with its name in place of {trigger}. The changes
    /// to and from Face.open need no trigger and follow the value of shape.
    /// </summary>
    const string Moves = """
        { "start": "Base.idle", "fallback": "Down.{trigger}",
          "states": [ { "path": "Base.idle", "tag": "normal", "clip": "idle", "loop": true, "messages": [ { "at": 0.5, "send": "Hit", "with": null } ] },
                      { "path": "Base.wave", "tag": "5", "clip": "wave", "next": "Base.idle", "fade": 0.2 },
                      { "path": "Down.{trigger}", "clip": "wave" },
                      { "path": "Face.open", "tag": "1002", "morphs": { "mouthOpen": 1 }, "pictures": { "face": [0.25, 0] } } ],
          "changes": [ { "trigger": "wave", "if": { "dead": 0 }, "to": "Base.wave", "fade": 0.1 },
                       { "trigger": "idle", "to": "Base.idle", "fade": 0.1 },
                       { "from": "Base.idle", "if": { "shape": 1002 }, "to": "Face.open", "fade": 0 },
                       { "from": "Face.open", "if": { "shape": 0 }, "to": "Base.idle", "fade": 0 } ] }
        """;

    static Figure Show(Vector3 place = default)
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Owner.Position = new Vector3(0, 0.6f, -3);
        return new SceneObject("nagi") { Position = place }.Add<Figure>(figure => figure.Model = Nagi);
    }

    static void Near(Vector3 expected, Vector3 real) => Assert.True(Vector3.Distance(expected, real) < 0.001f, $"expected {expected}, not {real}");

    [Fact]
    public void A_model_stands_in_the_left_handed_world_as_it_was_made()
    {
        var figure = Show(new Vector3(1, 0, 0));
        Near(new Vector3(1, 0.68f, 0), figure.Node("head")!.Position);
        // It looks forward, so its right hand lies at the right.
        Near(new Vector3(1.26f, 0.44f, 0), figure.Node("handR")!.Position);
        Assert.Equal(2, figure.Looks!.Parts.Count);
        Assert.Equal((Shading.Toon, 1.6f), (figure.Looks.Parts[0].Material.Shading, figure.Looks.Parts[0].Material.Outline));
        Assert.Equal(Shading.Plain, figure.Looks.Parts[1].Material.Shading);
        // At rest the bone matrices leave a point where it is, although the figure stands at x =
        // 1: the object's place is no part of them.
        Assert.All(figure.Looks.Bones!, bone => Near(new Vector3(1, 2, 3), Vector3.Transform(new Vector3(1, 2, 3), bone)));
    }

    [Fact]
    public void A_template_brings_its_model_and_controller_out_of_their_bundle()
    {
        string file = Path.Combine(Home, "nagi.bundle");
        // The archive's directory is written when it is disposed, so this block must end before
        // Bundle.Open reads the file.
        using (var zip = ZipFile.Open(file, ZipArchiveMode.Create))
        {
            Put("nagi.glb", Doll.Glb());
            Put("moves.animator.json", Encoding.UTF8.GetBytes(Moves));
            Put("nagi.xml",
                """<template name="nagi"><object name="nagi"><Figure modelName="nagi"/><Animator controllerName="moves"/></object></template>"""u8.ToArray());
            Put("manifest.json", """
                { "name": "nagi", "main": "moves", "assets": [ { "name": "nagi", "type": "model", "file": "nagi.glb" },
                  { "name": "moves", "type": "animator", "file": "moves.animator.json" }, { "name": "nagi", "type": "template", "file": "nagi.xml" } ] }
                """u8.ToArray());

            void Put(string name, byte[] bytes)
            {
                using var stream = zip.CreateEntry(name).Open();
                stream.Write(bytes);
            }
        }
        var request = Bundle.Open(file);
        Step();
        var bundle = request.Result!;
        var template = bundle.Get<SceneObject>("nagi")!;
        Assert.Same(bundle.Get<Model>("nagi"), template.Get<Figure>()!.Model);
        // Closed before the copy is made: the template must go on with the model and controller it
        // already has, while the library no longer knows the name.
        bundle.Close();
        var nagi = template.Copy();
        Step(2);
        Assert.NotNull(nagi.Get<Figure>()!.Node("head"));
        Assert.Equal("Base.idle", nagi.Get<Animator>()!.Current.Path);
        Assert.False(Model.Library.Has("nagi"));

        // Who gives it up in the middle of a load gets nothing, and no complaint.
        request = Bundle.Open(file);
        Step();
        var loading = request.Result!.Load<SceneObject>("nagi");
        request.Result.Close();
        Step();
        Assert.True(loading is { IsDone: true, Result: null });
    }

    [Fact]
    public void A_copy_has_its_own_bones_face_and_what_hangs_on_them()
    {
        var figure = Show();
        // The set morph changes the face, part 1, so the copy must get a mesh of its own for it;
        // part 0 stays shared.
        figure.SetMorph("mouthOpen", 1);
        new SceneObject("ring", figure.Node("handR"));
        Step();
        var copy = figure.Owner.Copy().Get<Figure>()!;
        copy.Node("handR")!.LocalScale = new Vector3(2);
        Step();
        Assert.Equal(figure.Node("head")!.Children.Count, copy.Node("head")!.Children.Count);
        Assert.Equal("ring", Assert.Single(copy.Node("handR")!.Children).Name);
        Assert.Equal(Vector3.One, figure.Node("handR")!.LocalScale);
        Assert.NotSame(figure.Looks!.Parts[1].Mesh, copy.Looks!.Parts[1].Mesh);
        Assert.Same(figure.Looks.Parts[0].Mesh, copy.Looks.Parts[0].Mesh);
    }

    [Fact]
    public void The_card_gets_all_its_memory_back()
    {
        // A fresh NoGpu counts what this test makes and leaves out the shared model.
        var (old, gpu) = (Texture.Gpu, new NoGpu());
        Texture.Gpu = gpu;
        var model = Model.Read("doll", Doll.Glb());
        var figure = new SceneObject("one").Add<Figure>(figure => figure.Model = model);
        figure.SetMorph("blink", 1);
        Step();
        model.Release();
        Assert.Equal(3, gpu.Alive); // what is still shown stays: two surfaces and a face of its own
        figure.Owner.DestroyNow();
        Assert.Equal(0, gpu.Alive);
        Texture.Gpu = old;
    }

    [Fact]
    public void Clips_move_bones_and_faces_and_give_them_back()
    {
        var figure = Show();
        var player = figure.Owner.Add<ClipPlayer>();
        var hand = figure.Node("handR")!;
        var rest = hand.Position;
        Assert.False(player.Play("unknown"));
        Assert.True(player.Play("wave", 0.1f));
        Step(20);
        Assert.True(hand.Position.Y > rest.Y + 0.1f, "the hand goes up");
        Assert.True(hand.Position.X > 0);
        Assert.True(player.Play("talk", 0.1f));
        // Talk does not move the hand. Three frames into the fade it is still on its way back;
        // after eight it is at rest, while the face has changed.
        Step(3);
        Assert.True(player.IsPlaying && hand.Position != rest);
        Step(5);
        Near(rest, hand.Position);
        Assert.NotEqual(Nagi.Parts[1].Vertices, figure.Looks!.Parts[1].Mesh!.Vertices);
        player.Play("wave");
        Step(20);
        // A copy made in the middle of a movement knows how its model stands at rest.
        var copy = figure.Owner.Copy().Get<ClipPlayer>()!;
        // The copy was made with the hand raised. If it took that pose for its rest, talk would
        // leave the hand up there.
        copy.Play("wave");
        Step(2);
        copy.Play("talk");
        Step();
        Near(rest, copy.Get<Figure>()!.Node("handR")!.Position);
        Step(42);
        Assert.False(player.IsPlaying);
    }

    static Animator Animate(string json = Moves) => Show().Owner.Add<Animator>(animator => animator.Controller = AnimatorController.Read("moves", json));

    [Fact]
    public void States_follow_triggers_fade_and_go_on_when_they_are_over()
    {
        var animator = Animate();
        Assert.Equal(("Base.idle", Animator.Hash("Base.idle"), "normal", 0f),
            (animator.Current.Path, animator.Current.Hash, animator.Current.Tag, animator.Current.Time));
        Step(3);
        // A trigger takes effect in the next frame. During the fade Current is still the state
        // being left and Next the one to come, which then becomes Current.
        animator.Trigger("wave");
        Step();
        Assert.True(animator.IsChanging);
        Assert.Equal(("Base.idle", "Base.wave"), (animator.Current.Path, animator.Next.Path));
        Assert.Equal(["idle", "wave"], animator.Clips);
        Step(6);
        Assert.Equal(("Base.wave", false), (animator.Current.Path, animator.IsChanging));
        Step(55);
        // The game sees the end before the next state begins.
        Assert.True(animator.Current.Time >= 1 && !animator.IsChanging);
        Step();
        Assert.Equal("Base.idle", animator.Next.Path);
        Step(13);
        Assert.Equal(("Base.idle", false), (animator.Current.Path, animator.IsChanging));
    }

    [Fact]
    public void A_state_that_follows_a_finished_one_plays_whole()
    {
        var animator = Animate("""
            { "start": "a", "states": [
              { "path": "a", "clip": "wave", "next": "b" }, { "path": "b", "clip": "wave", "next": "c" }, { "path": "c", "clip": "idle" } ] }
            """);
        // States a and b play the same clip. Were b to take over a's finished time, it would end
        // at once and c would be current by now.
        Step(100);
        Assert.Equal(("b", false), (animator.Current.Path, animator.IsChanging));
    }

    [Fact]
    public void Triggers_wait_for_their_conditions_and_for_the_end_of_a_fade()
    {
        var animator = Animate();
        animator.Set("dead", true);
        // The condition on dead fails, yet the trigger is kept and fires in the frame after dead
        // is cleared.
        animator.Trigger("wave");
        Step(5);
        Assert.Equal("Base.idle", animator.Current.Path);
        animator.Set("dead", false);
        Step();
        Assert.Equal("Base.wave", animator.Next.Path);
        // Sent during the fade to Base.wave, so it waits: three frames later Next is unchanged,
        // and once the fade is over it is Base.idle.
        animator.Trigger("idle");
        Step(3);
        Assert.Equal("Base.wave", animator.Next.Path);
        Step(5);
        Assert.Equal("Base.idle", animator.Next.Path);
    }

    [Fact]
    public void An_unknown_trigger_passes_through_the_state_that_its_caller_waits_for()
    {
        var animator = Animate();
        animator.Trigger("melt");
        Step(75);
        // No change names melt, so the fallback becomes Down.melt, whose hash a caller can wait
        // for. It has no next state and stays at its end.
        Assert.Equal((Animator.Hash("Down.melt"), true), (animator.Current.Hash, animator.Current.Time >= 1));
        // Setting a controller, even the same one, goes back to the start state.
        animator.Controller = animator.Controller;
        Assert.Equal("Base.idle", animator.Current.Path);
    }

    [Fact]
    public void A_second_controller_moves_the_face()
    {
        var body = Animate();
        var figure = body.Get<Figure>()!;
        // The Animator on the child drives the figure above it. It shares the controller but has
        // its own values and state, so shape moves the face while the body stays in Base.idle.
        var face = new SceneObject("face", figure.Owner).Add<Animator>(face => face.Controller = body.Controller);
        face.Set("shape", 1002);
        Step(2);
        Assert.Equal(("1002", "Base.idle"), (face.Current.Tag, body.Current.Path));
        // The morph lists indices of vertices it moves; one of them is compared with the unmorphed
        // model.
        int mouth = Nagi.Parts[1].Morphs[0].Vertices[4];
        float Open() => figure.Looks!.Parts[1].Mesh!.Vertices[mouth].Position.Y - Nagi.Parts[1].Vertices[mouth].Position.Y;
        Assert.True(Open() > 0.005f);
        Assert.Equal(new Vector4(1, 1, 0.25f, 0), figure.Looks!.Parts[1].Material.GetVector("uvArea"));
        face.Set("shape", 0);
        Step(2);
        Assert.Equal(0, Open());
    }

    [Fact]
    public void States_send_their_messages_once_in_every_round_seen_or_not()
    {
        Recorder.Heard.Clear();
        var animator = Animate();
        SceneObject.All<Camera>().ForEach(camera => camera.Owner.DestroyNow());
        // A disabled component still gets messages. The null in "with" picks the Hit without a
        // parameter, which notes "hit".
        animator.Owner.Add<Recorder>(recorder => recorder.Enabled = false);
        Step(29);
        Assert.DoesNotContain("hit", Recorder.Heard);
        Step(150);
        Assert.Equal(2, Recorder.Heard.Count(heard => heard == "hit"));
    }

    [Fact]
    public void A_mesh_that_nobody_refers_to_leaves_the_card()
    {
        int before = AliveAfterCollection();
        var kept = new Mesh("kept", [], []);
        Forget();
        Assert.Equal(before + 1, AliveAfterCollection());
        // This use also keeps the mesh reachable during the second collection; without it the
        // count could be one short.
        kept.Release();

        // Not inlined, so that no reference to the mesh lingers in the test's own stack frame.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void Forget() => _ = new Mesh("forgotten", [], []);

        static int AliveAfterCollection()
        {
            GC.Collect();
            Texture.FreeForgotten();
            return ((NoGpu)Texture.Gpu).Alive;
        }
    }

    [Fact]
    public void A_moving_figure_costs_no_garbage()
    {
        var body = Animate();
        body.Owner.Add<ClipPlayer>().Play("talk");
        body.Owner.Add<LookAt>(look => look.Target = body.Get<Figure>()!.Node("handR"));
        // The first frames may allocate for set-up and compilation, so they run before the count
        // begins.
        Step(40);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(20);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// Messages must lead to the fault: the field and state, a similar name where there is one, or
    /// the line of an unknown key.
    /// </summary>
    [Theory]
    [InlineData("""{ "start": "a", "states": [ { "path": "b" } ] }""", "start: there is no state \"a\"")]
    [InlineData("""{ "start": "a", "states": [ { "path": "a", "next": "aa" } ] }""", "next of \"a\": there is no state \"aa\"; did you mean \"a\"?")]
    [InlineData("{ \"start\": \"a\",\n \"states\": [ { \"path\": \"a\", \"lop\": true } ] }", "line 2")]
    public void Faults_in_a_controller_name_their_place(string json, string fault) =>
        Assert.Contains(fault, Assert.Throws<InvalidDataException>(() => AnimatorController.Read("moves", json)).Message);

    [Fact]
    public void Heads_turn_towards_a_target_as_far_as_they_may()
    {
        var figure = Show();
        var look = figure.Owner.Add<LookAt>(look => (look.HeadShare, look.BodyShare, look.Limit) = (1, 0, new Vector2(45, 20)));
        // 3 to the right and 3 times the root of 3 ahead, at head height: atan(1 / 1.732) is 30
        // degrees.
        look.Target = new SceneObject("right") { Position = new Vector3(3, 0.68f, 3 * MathF.Sqrt(3)) };
        Step(5);
        Near(new Vector3(0, 30, 0), figure.Node("head")!.Angles);
        // Now the target is far above and slightly behind, so both limits cut in: 45 sideways and
        // 20 upwards, which reads as 360 - 20 = 340.
        look.Target.Position = new Vector3(3, 20, -1);
        Step(5);
        Near(new Vector3(340, 45, 0), figure.Node("head")!.Angles);
        look.Weight = 0;
        Step();
        Near(Vector3.UnitZ, figure.Node("head")!.Forward);
    }

    [Fact]
    public void Rays_find_all_that_a_camera_sees_and_bodies_follow_their_bones()
    {
        var figure = Show();
        var camera = SceneObject.All<Camera>()[0];
        // Sizes are diameters: the sphere has radius 0.2 around y = 0.68 + 0.14 = 0.82, the
        // capsule radius 0.25 between y = 0 and 1.
        new SceneObject("COL_Head", figure.Node("head")).Add<Collider>(c =>
            (c.Shape, c.Size, c.Centre) = (ColliderShape.Sphere, new Vector3(0.4f), new Vector3(0, 0.14f, 0)));
        new SceneObject("COL_Root", figure.Owner).Add<Collider>(c =>
            (c.Shape, c.Size, c.Centre) = (ColliderShape.Capsule, new Vector3(0.5f, 1, 0), new Vector3(0, 0.5f, 0)));
        new SceneObject("Wall") { Position = new Vector3(0, 0, 2), Angles = new Vector3(0, 45, 0) }.Add<Collider>(c => c.Size = new Vector3(2, 2, 2));
        new SceneObject("Sign") { Position = new Vector3(0, 0, 1) }.Add<TouchArea>(area => area.Size = new Vector2(0.2f));
        new SceneObject("Hidden") { Layer = 9 }.Add<Collider>(c => c.Size = new Vector3(9));
        camera.Mask = 1;
        var hits = new List<RayHit>();
        string At(float x, float y)
        {
            var point = camera.WorldToScreen(new Vector3(x, y, 0));
            Rays.Find(camera, new Vector2(point.X, point.Y), hits);
            return string.Join(" ", hits.Select(hit => hit.Object.Name));
        }
        Assert.Equal("COL_Root COL_Head Wall", At(0, 0.82f));
        // Distances count from the near plane. The capsule's front lies 0.25 before z = 0; the
        // wall, turned by 45 degrees, points an edge at the camera, the root of 2 before its
        // centre.
        Assert.Equal(3 - camera.Near - 0.25f, hits[0].Distance, 1);
        Assert.Equal(5 - camera.Near - MathF.Sqrt(2), hits[2].Distance, 1);
        Assert.Equal("COL_Root Wall", At(0, 0.4f));
        // The lower round end is centred at y = 0.25. This point is about 0.33 from there, more
        // than the radius, though within the capsule's width and height.
        Assert.Equal("Wall", At(0.24f, 0.02f)); // past the round end
        Assert.Equal("", At(3, 0));
        Assert.Equal("COL_Root Wall Sign", At(0, 0.15f));
        // No frame is stepped: the collider must follow its bone by the time the ray is cast.
        figure.Node("head")!.LocalPosition += new Vector3(1, 0, 0);
        Assert.Equal("COL_Head", At(1, 0.82f));
    }

    [Fact]
    public void Things_of_a_scene_file_hang_on_the_nodes_that_they_name()
    {
        var owner = new SceneObject("nagi");
        var ring = new SceneObject("ring", owner).Add<HangsOn>(hangs => hangs.Node = "handR").Owner;
        var figure = owner.Add<Figure>(figure => figure.Model = Nagi);
        Assert.Equal("handR", ring.Parent!.Name);
        // A new model brings new nodes, so the ring must outlive the old hand and find the new one
        // by name.
        figure.Model = Model.Read("other", Doll.Glb());
        Assert.False(ring.IsDestroyed);
        Assert.Same(figure.Node("handR"), ring.Parent);
    }
}
