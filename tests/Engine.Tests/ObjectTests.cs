/*
 * Checks the life of scene objects and components: the order of their hooks, destruction in the
 * middle of other hooks, messages, copies, poses in the tree and searches. Recorder notes each
 * hook in the static list Recorder.Heard, and the tests compare that list as one line of text. The
 * nested components provoke the awkward cases by destroying, creating or enabling others from
 * inside a hook.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class ObjectTests : EngineTest
{
    /// <summary>
    /// The list is static and still holds what an earlier test left there.
    /// </summary>
    public ObjectTests() => Recorder.Heard.Clear();

    /// <summary>
    /// Reading empties the list, so each comparison covers just what happened since the last one.
    /// </summary>
    static string Heard
    {
        get
        {
            string heard = string.Join(", ", Recorder.Heard);
            Recorder.Heard.Clear();
            return heard;
        }
    }

    [Fact]
    public void Hooks_come_in_order_and_once()
    {
        var thing = new SceneObject("thing") { Active = false };
        var recorder = thing.Add<Recorder>();
        // On an inactive object a component is added without any hook; created and enabled come
        // when the object wakes.
        Assert.Equal("", Heard);
        thing.Active = true;
        Assert.Equal("created, enabled", Heard);
        Step();
        Assert.Equal("started, update, late", Heard);
        recorder.Enabled = false;
        Step();
        recorder.Enabled = true;
        Step();
        // Disabling and enabling take effect at once, the step between them brings no update, and
        // started does not come a second time.
        Assert.Equal("disabled, enabled, update, late", Heard);
        thing.Destroy();
        // Destroy waits for the end of the next step, so until then the object still counts as
        // alive.
        Assert.True(thing);
        Step();
        Assert.Equal("update, late, disabled, destroyed", Heard);
        // The comparison with null is the engine's own: the references are still there, but they
        // equal null once destroyed. That is why the calls below can be made at all, and they must
        // do nothing.
        Assert.True(thing == null && recorder == null);
        thing!.DestroyNow();
        thing.Send("Hit");
        Assert.Equal("", Heard);
    }

    [Fact]
    public void Whatever_is_asked_of_a_destroyed_component_is_harmless()
    {
        // The kinds are found by reflection, so a new component with a public constructor without
        // parameters is covered without a change here.
        var kinds = typeof(Component).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && type.GetConstructor([]) != null);
        foreach (var kind in kinds)
        {
            var thing = new SceneObject(kind.Name);
            thing.Add<Panel>();
            thing.Add<MeshRenderer>(renderer => renderer.Parts.Add(new MeshPart()));
            // The renderer above is already one of this kind.
            if (kind != typeof(MeshRenderer))
                thing.Add(kind);
            // The components are remembered before the object goes, since they are questioned
            // afterwards.
            var gone = thing.Components.ToList();
            thing.DestroyNow();
            foreach (var component in gone)
            {
                // Each public property is read and, where it has a public setter, given its own
                // value back. An exception from any of them fails the test.
                foreach (var property in component.GetType().GetProperties().Where(property => property.CanRead))
                    if (property.GetValue(component) is var value && property.SetMethod?.IsPublic == true)
                        property.SetValue(component, value);
                // Accessors were covered above, and a generic method cannot be invoked without
                // type arguments.
                var questions = component.GetType().GetMethods()
                    .Where(method => method is { IsSpecialName: false, IsGenericMethod: false } && method.GetParameters().Length == 0);
                foreach (var method in questions)
                    method.Invoke(component, null);
            }
            Step();
        }
        while (Complaints.Any())
            ExpectLog(""); // atlases without a name and the like
    }

    [Fact]
    public void Lower_order_numbers_update_first_and_newcomers_join_the_same_frame()
    {
        var thing = new SceneObject("thing");
        thing.Add<Recorder>(r => r.Mark = "b ");
        thing.Add<EarlyRecorder>(r => r.Mark = "a ");
        Recorder.Heard.Clear();
        Step();
        // Each round goes through all components before the next begins, and the early one leads
        // although it was added second.
        Assert.Equal("a started, b started, a update, b update, a late, b late", Heard);
        thing.Add<Maker>();
        Step();
        Recorder.Heard.Clear();
        Step();
        // Maker's task waited out one yield and resumes after the updates. What it creates is
        // started and updated at once, before the late round, so it does not miss its first frame.
        Assert.Equal("a update, b update, new created, new enabled, new started, new update, a late, b late, new late", Heard);
    }

    class Maker : Component
    {
        protected override void OnStarted() => StartTask(Make());

        System.Collections.IEnumerator Make()
        {
            yield return null;
            new SceneObject("new").Add<Recorder>(r => r.Mark = "new ");
        }
    }

    [Fact]
    public void Who_leaves_in_a_hook_lets_nobody_be_passed_over()
    {
        var top = new SceneObject("top") { Active = false };
        // Waking walks through children and components while their hooks take some of them away.
        // This one moves out of top, the next is destroyed and the third removes only itself, yet
        // the Recorder behind it must still be woken.
        new SceneObject("leaves", top).Add<Leaver>();
        new SceneObject("goes", top).Add<Leaver>(leaver => leaver.Dies = true);
        var stays = new SceneObject("stays", top);
        stays.Add<Leaver>(leaver => leaver.OnlyItself = true);
        stays.Add<Recorder>();
        top.Active = true;
        Assert.Equal("created, enabled", Heard);
        Assert.Equal([stays], top.Children);
        stays.Add<Leaver>(leaver => leaver.OnlyItself = true);
        top.DestroyNow();
        Assert.Equal("disabled, destroyed", Heard);
        Assert.Empty(top.Children);
    }

    class Leaver : Component
    {
        /// <summary>
        /// OnCreated reads these, so they are set in the callback of Add, which runs before that
        /// hook.
        /// </summary>
        public bool Dies, OnlyItself;

        protected override void OnCreated()
        {
            if (OnlyItself)
                DestroyNow();
            else if (Dies)
                Owner.DestroyNow();
            else
                Owner.Survive();
        }
    }

    [Fact]
    public void Who_is_destroyed_by_another_ones_hook_hears_no_more()
    {
        var wrecker = new SceneObject("wrecker").Add<Wrecker>();
        wrecker.Friend = new SceneObject("victim");
        wrecker.Friend.Add<Wrecker>();
        _ = Heard;
        World.Pause(true);
        // The wrecker hears of the pause first and destroys its friend, so "paused" is noted once
        // and the rest comes from the victim. The victim has no Friend of its own and would do
        // nothing more.
        Assert.Equal("paused, disabled, destroyed", Heard);
    }

    class Wrecker : Recorder
    {
        protected override void OnPaused(bool paused)
        {
            Note("paused");
            if (Friend)
                Friend.DestroyNow();
        }
    }

    [Fact]
    public void Nobody_is_updated_before_he_has_started()
    {
        new SceneObject("nurse").Add<Nurse>();
        Step();
        // The sleeper is disabled before its start and enabled again by the waker's OnStarted,
        // while the starts are still going on. It must be started in that same round, before its
        // first update.
        Assert.Equal("created, enabled, disabled, enabled, started, update, late", Heard);
        // What a destroy hook leaves behind is not drawn raw either.
        SceneObject.Find("waker")!.Destroy();
        Step();
        // The first two notes are the sleeper's. The smoke is born when the waker is destroyed at
        // the end of the step and still goes through start, update and late within it.
        Assert.Equal("update, late, created, enabled, started, update, late", Heard);
    }

    class Nurse : Component
    {
        bool done;

        protected override void OnUpdate()
        {
            if (done)
                return;
            // Set before the objects are made, so that later frames do not make them again.
            done = true;
            var sleeper = new SceneObject("sleeper").Add<Recorder>();
            new SceneObject("waker").Add<Waker>(waker => waker.Sleeper = sleeper);
            sleeper.Enabled = false;
        }
    }

    class Waker : Component
    {
        public Recorder? Sleeper;

        protected override void OnStarted() => Sleeper!.Enabled = true;
        protected override void OnDestroyed() => new SceneObject("smoke").Add<Recorder>();
    }

    [Fact]
    public void Messages_reach_marked_methods_by_name_and_number_of_arguments()
    {
        var thing = new SceneObject("thing");
        thing.Add<Recorder>().Enabled = false;
        Recorder.Heard.Clear();
        thing.Send("Hit", 3);
        thing.Send("Hit");
        thing.Send("Paint", 5);
        thing.Send("Unmarked");
        thing.Send("Nobody", thing);
        // A disabled component still gets messages. The number of arguments picks between the two
        // Hit methods, 5 becomes DayOfWeek.Friday, and a name that is unmarked or unknown is
        // passed over in silence.
        Assert.Equal("hit 3, hit, paint Friday", Heard);
        // An argument of the wrong type is logged and does not throw.
        thing.Send("Hit", thing);
        ExpectLog("it takes Int32");
    }

    [Fact]
    public void A_copy_points_into_itself_and_keeps_outside_references()
    {
        var outside = new SceneObject("outside");
        var tree = new SceneObject("tree");
        var below = new SceneObject("below", tree);
        var first = tree.Add<Recorder>(r => { r.Friend = below; r.Mark = "x"; });
        below.Add<Recorder>(r => { r.Friend = outside; r.Others.Add(first); });
        var copy = tree.Copy();
        var twin = copy.Get<Recorder>()!;
        Assert.Equal("tree", copy.Name);
        Assert.Equal("x", twin.Mark);
        // References to objects and components within the copied tree lead to their twins, also
        // inside lists; those that lead out of it stay as they are.
        Assert.Same(copy.Children[0], twin.Friend);
        Assert.Same(outside, copy.Children[0].Get<Recorder>()!.Friend);
        Assert.Same(twin, copy.Children[0].Get<Recorder>()!.Others[0]);
        Assert.Same(first, below.Get<Recorder>()!.Others[0]);
    }

    [Fact]
    public void Poses_follow_the_tree()
    {
        var parent = new SceneObject("parent") { LocalPosition = new(10, 0, 0), LocalAngles = new(0, 90, 0), LocalScale = new(2) };
        var child = new SceneObject("child", parent) { LocalPosition = new(0, 0, 1) };
        // The scale makes (0, 0, 1) into (0, 0, 2), the quarter turn about Y makes that (2, 0, 0),
        // and the parent's position adds 10.
        AssertNear(new(12, 0, 0), child.Position);
        AssertNear(Vector3.UnitX, child.Forward);
        child.SetParent(null);
        // Without a parent the pose in the world stays, so the inherited scale of 2 becomes the
        // child's own.
        AssertNear(new(12, 0, 0), child.Position);
        AssertNear(new(2, 2, 2), child.LocalScale);
        child.SetParent(parent, keepPose: false);
        // With keepPose false the local values stay instead: (12, 0, 0) is doubled to 24, turned
        // onto -Z and moved by 10.
        AssertNear(new(10, 0, -24), child.Position, 0.01f);
        child.LocalAngles = new(-30, 200, 10);
        // Angles are read back from 0 to 360 degrees, so -30 returns as 330.
        AssertNear(new(330, 200, 10), child.LocalAngles, 0.01f);
        child.LookAt(child.Position + Vector3.UnitY * 5 + Vector3.UnitZ * 5);
        AssertNear(Vector3.Normalize(new(0, 1, 1)), child.Forward);
    }

    [Fact]
    public void Objects_and_components_are_found_from_everywhere()
    {
        var root = new SceneObject("root");
        // The slash is part of the name, so a path cannot simply be split at each slash.
        var odd = new SceneObject("a/b c", root);
        var leaf = new SceneObject("leaf", odd) { Tag = "here" };
        leaf.Add<Recorder>();
        Assert.Same(leaf, root.Child("a/b c/leaf"));
        Assert.Same(leaf, SceneObject.Find("leaf"));
        Assert.Same(leaf, SceneObject.FindByTag("here"));
        Assert.Same(leaf.Get<Recorder>(), root.GetBelow<Recorder>());
        odd.Active = false;
        // An inactive parent hides all that is below it, unless the inactive are asked for too.
        Assert.Null(root.GetBelow<Recorder>());
        Assert.NotNull(root.GetBelow<Recorder>(inactiveToo: true));
        Assert.Null(SceneObject.Find("leaf"));
        Assert.Empty(SceneObject.All<Recorder>());
        // Those that went first are gone for the hooks of the others.
        odd.Active = true;
        // Added after the Recorder, the Heir is destroyed after it, and its hook must no longer
        // find it by either search.
        leaf.Add<Heir>();
        leaf.DestroyNow();
        Assert.Equal(0, Heir.Found);
    }

    class Heir : Component
    {
        /// <summary>
        /// The -1 tells a hook that did not run from one that found nothing.
        /// </summary>
        public static int Found = -1;

        protected override void OnDestroyed() => Found = Owner.GetAllBelow<Recorder>(inactiveToo: true).Count + (Get<Recorder>() is null ? 0 : 1);
    }

    [Fact]
    public void A_created_hook_finds_what_wakes_with_it()
    {
        var root = new SceneObject("root") { Active = false };
        var counter = root.Add<Counter>();
        new SceneObject("child", root).Add<Recorder>();
        new SceneObject("asleep", root) { Active = false }.Add<Recorder>();
        root.Active = true;
        // The counter's hook runs before the child's Recorder has been created, yet it already
        // counts it. The one on the sleeping object is left out.
        Assert.Equal((1, true), (counter.Below, counter.FoundOne));
    }

    sealed class Counter : Component
    {
        public int Below;
        public bool FoundOne;

        protected override void OnCreated() => (Below, FoundOne) = (Owner.GetAllBelow<Recorder>().Count, Owner.GetBelow<Recorder>());
    }

    static void AssertNear(Vector3 expected, Vector3 actual, float within = 1e-4f) =>
        Assert.True(Vector3.Distance(expected, actual) <= within, $"{actual} is not {expected}");
}
