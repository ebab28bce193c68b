/*
 * Checks the mover that carries a model between named markers, turns it and fades its materials.
 * Moves are queued by Set with a marker name and a length in frames, and World.Step spends time on
 * them; fades run on their own length in seconds. The mover becomes a child of the marker it goes
 * to, so its parent tells where it belongs.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class MoverTests : ScriptTest
{
    readonly SceneObject model;
    readonly Material body = new(), blush = new();
    readonly ADVMovePos2 mover;

    public MoverTests()
    {
        model = new SceneObject("model");
        model.Add<MeshRenderer>().Parts.Add(new MeshPart { Material = body });
        new SceneObject("head_pink", model).Add<MeshRenderer>().Parts.Add(new MeshPart { Material = blush });
        // The start marker is registered in the same statement, so that Set can later find it by
        // name.
        mover = ADVMovePos2.Carry(model, "somebody", ADVCmds.posDic["start"] = new SceneObject("start"));
        ADVCmds.posDic["a"] = new SceneObject("a") { Position = new Vector3(1, 0, 0) };
        ADVCmds.posDic["b"] = new SceneObject("b") { Position = new Vector3(1, 0, 2), Angles = new Vector3(0, 90, 0), LocalScale = new Vector3(2) };
    }

    /// <summary>
    /// A step of .1 is three frames: two bring the model to a, the third is half of the way to b,
    /// hence z 1 of 2 and 45 of 90 degrees. Time left over from one move must go into the next.
    /// </summary>
    [Fact]
    public void Moves_follow_each_other_without_losing_time()
    {
        mover.Set("start", 0);
        mover.Set("a", 2);
        mover.Set("b", 2);
        World.Step(.1);
        Assert.Equal((1, 1, 45), (MathF.Round(model.Position.X, 3), MathF.Round(model.Position.Z, 3), MathF.Round(model.Angles.Y)));
        World.Step(.1);
        Assert.Equal((false, "b", Vector3.One), (mover.IsMoving(), mover.Owner.Parent!.Name, mover.Owner.LocalScale));
    }

    [Fact]
    public void A_move_may_change_only_the_marker_and_an_unknown_name_leads_back_to_that()
    {
        // With all three kept, only the parent changes: b has twice the scale and a quarter turn,
        // yet the model looks and stands as before.
        mover.Set("b", 0, ADVMovePos2.KeepPosition | ADVMovePos2.KeepRotation | ADVMovePos2.KeepScale);
        Step();
        Assert.Equal(("b", Vector3.One), (mover.Owner.Parent!.Name, model.WorldScale));
        Assert.True(model.Position.Length() < .001 && model.Forward.Z > .999);
        mover.Set("nowhere", 0);
        Step();
        Assert.True(Vector3.Distance(new Vector3(1, 0, 2), model.Position) < .001);
    }

    [Fact]
    public void What_takes_no_time_ends_even_while_time_stands_still()
    {
        mover.Fade(false, 0);
        // A target at its own place gives no direction, and the model must keep facing along z.
        mover.LookAt(mover.Owner, 0);
        World.Step(0);
        Assert.Equal((false, false, 0, Vector3.UnitZ), (mover.IsFade(), model.Active, body.Colour.A, model.Forward));
        mover.Fade(true, 0);
        World.Step(0);
        Assert.Equal((false, true, 1), (mover.IsFade(), model.Active, body.Colour.A));
    }

    /// <summary>
    /// Half of each fade gives .5 for the body, also for the second, which starts from 0 although
    /// the first was still running. The blush has alpha 0 and stays there. Fade2 instead blends
    /// both materials, so half way from clear to white is .5 in every channel.
    /// </summary>
    [Fact]
    public void A_fade_never_brings_up_a_blush_but_a_blend_of_colour_takes_everything()
    {
        blush.Colour = Colour.White.WithAlpha(0);
        foreach (bool fadesIn in new[] { false, true })
        {
            mover.Fade(fadesIn, .2f);
            World.Step(.1);
            Assert.Equal((.5f, 0), (body.Colour.A, blush.Colour.A));
        }
        World.Step(.1);
        Assert.True(mover.IsAlpha0());
        mover.Fade2(Colour.Clear, Colour.White, .2f);
        World.Step(.1);
        Assert.All([body, blush], material => Assert.Equal(new Colour(.5f, .5f, .5f, .5f), material.Colour));
    }
}
