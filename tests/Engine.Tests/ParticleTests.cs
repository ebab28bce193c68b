/*
 * Checks particle effects by stepping the world and reading how many particles live and whether
 * the effect is still alive. Make builds each effect on an object at x = 5, and the lambda fills
 * in the settings before the first step. Where the place of a particle matters, a Watcher stands
 * in for the GPU and keeps the centre of the first quad that the renderer hands over.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class ParticleTests : EngineTest
{
    static Particles Make(Action<Particles> fill) => new SceneObject("effect") { Position = new Vector3(5, 0, 0) }.Add(fill);

    [Fact]
    public void A_burst_flies_slows_down_and_ends()
    {
        // A rate of 0 leaves the burst as the one source, so the count can only fall after the
        // first step.
        var burst = Make(burst => (burst.Rate, burst.Burst, burst.Looping, burst.Duration, burst.Life) = (0, 20, false, 0.2f, new Vector2(0.3f, 0.5f)));
        Step();
        Assert.Equal(20, burst.Count);
        // 21 steps of a sixtieth are 0.35 seconds, between the shortest life of 0.3 and the
        // longest of 0.5: some are gone and some are left. The next 11 steps pass 0.5.
        Step(20);
        Assert.InRange(burst.Count, 1, 19);
        Step(11);
        Assert.False(burst.IsAlive);
        burst.Play();
        Step();
        // Clearing takes the particles away but does not end the playing, so the effect is alive
        // with a count of 0.
        burst.Clear();
        Assert.True(burst.IsAlive && burst.Count == 0);
    }

    [Fact]
    public void A_stream_comes_at_its_rate_until_it_is_stopped()
    {
        var stream = Make(stream => (stream.Rate, stream.Duration, stream.Life) = (100, 0.1f, new Vector2(0.5f, 0.5f)));
        // Two seconds are far beyond the duration of 0.1, so the stream must go on by itself. It
        // levels at rate times life, 100 * 0.5 = 50.
        Step(120);
        Assert.InRange(stream.Count, 48, 52);
        stream.Stop();
        // Stopping ends the supply; the particles in flight keep the effect alive until 31 steps,
        // about 0.52 seconds, have outlasted their life of 0.5.
        Assert.True(stream.IsAlive);
        Step(31);
        Assert.False(stream.IsAlive);
    }

    [Fact]
    public void They_have_only_the_colours_that_their_file_gives_them()
    {
        SceneFiles.Offer("templates/dust.xml", """<template name="dust"><object><Particles colours="#000000 #ffffff"/></object></template>""");
        // The comparison is with the whole list, so a colour left over from a default would fail
        // it.
        Assert.Equal([Colour.Black, Colour.White], SceneFiles.Template("dust")!.Copy().Get<Particles>()!.Colours);
    }

    [Fact]
    public void They_leave_the_games_chance_alone()
    {
        Chance.Seed(7);
        int first = Chance.Range(0, int.MaxValue);
        // The same seed gives the same first number again, unless the particles made below draw
        // from Chance before the test does.
        Chance.Seed(7);
        Make(cloud => (cloud.Burst, cloud.Radius) = (50, 3));
        Step();
        Assert.Equal(first, Chance.Range(0, int.MaxValue));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void They_are_drawn_where_they_fly_and_may_stay_behind(bool trails)
    {
        var (old, gpu) = (Texture.Gpu, new Watcher());
        Texture.Gpu = gpu;
        new SceneObject("camera") { Position = new Vector3(0, 0, -10) }.Add<Camera>();
        var effect = Make(effect =>
        {
            (effect.Trails, effect.Rate, effect.Burst, effect.Speed, effect.Spread) = (trails, 0, 1, new Vector2(2, 2), 0);
            (effect.Life, effect.Gravity, effect.Colours) = (new Vector2(9, 9), 1, [Colour.Black, Colour.White]);
        });
        effect.Owner.Angles = new Vector3(0, 0, -90); // up now leads to the right
        // 61 steps are about a second. At speed 2 the particle gets from x = 5 to 7, and gravity 1
        // lowers it by 1/2 * 1 * 1 = 0.5, downwards in the world although the effect is turned.
        Step(61);
        effect.Owner.Position += new Vector3(0, 3, 0);
        Renderer.Draw();
        // The GPU is static, so it is put back before the assertions: a failed one would otherwise
        // leave the Watcher to later tests.
        Texture.Gpu = old;
        Assert.Equal(7, gpu.Centre.X, 1);
        // With trails the particle stays at -0.5 when its effect is lifted by 3; without them it
        // goes along to 2.5.
        Assert.Equal(trails ? -0.5f : 2.5f, gpu.Centre.Y, 1);
        Assert.Equal(1, gpu.Runs);
    }

    [Fact]
    public void A_thousand_of_them_cost_no_garbage()
    {
        new SceneObject("camera").Add<Camera>();
        var cloud = Make(cloud => (cloud.Rate, cloud.Most, cloud.Life) = (1000, 1000, new Vector2(0.9f, 1)));
        // 90 frames are 1.5 seconds, longer than the longest life of 1, so births and deaths are
        // in balance before the measurement.
        for (int i = 0; i < 90; i++)
            Frame();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 10; i++)
            Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // 1000 a second with a mean life of 0.95 make about 950, so the frames measured had a full
        // cloud to draw.
        Assert.InRange(cloud.Count, 900, 1000);

        static void Frame()
        {
            World.Step(1 / 60.0);
            Renderer.Draw();
        }
    }

    sealed class Watcher : NoGpu
    {
        public Vector3 Centre { get; private set; }
        public int Runs { get; private set; }

        public override void Draw(DrawList list)
        {
            // Corners 0 and 2 lie opposite each other, so their mean is the centre of the quad.
            // The list must hold at least one quad.
            var corners = list.Quads.Vertices;
            Centre = (corners[0].Position + corners[2].Position) / 2;
            Runs = list.Quads.Runs.Count;
        }
    }
}
