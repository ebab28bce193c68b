/*
 * Exercises the EffectMan registry of named effects and the components that play from it:
 * EffectAttach, EffectSetForParticle and MecaEffectRecv. The tests offer small XML templates to
 * SceneFiles and enter them in the registry by hand or through a scene. They then look at the
 * copies that come out: their parent, place, scale, layer and number. The registry is static, so
 * entries, removals and scene starts act on one shared state and their order decides what a name
 * yields.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class EffectRegistryTests : ServicesTest
{
    readonly SceneObject hand;

    public EffectRegistryTests() => hand = new("hand") { Layer = 9, Position = new Vector3(1, 2, 3) };

    /// <summary>
    /// Place 5,5 and scale 2 are chosen so that a test can tell which of the template's values a
    /// copy keeps and which are replaced.
    /// </summary>
    static SceneObject Template(string name, string body = "")
    {
        SceneFiles.Offer("templates/tried.xml", $"<template name='tried'><object name='{name}' at='5,5' scale='2'>{body}</object></template>");
        return SceneFiles.Template("tried")!;
    }

    [Fact]
    public void An_effect_stays_until_it_is_removed_as_often_as_it_was_entered_and_the_first_of_a_name_counts()
    {
        EffectMan.Entry(Template("spark", "<object name='first'/>"));
        EffectMan.Entry(Template("spark"));
        // Two entries less one removal leave a count of one, so the name still yields a copy.
        EffectMan.Remove("spark");
        var copy = EffectMan.EffectOn("spark", hand, nolink: true)!;
        // The child "first" proves that the second entry raised the count without replacing the
        // template. The place comes from the hand instead of 5,5, the scale stays 2, and layer 9
        // reaches down to the child.
        Assert.Equal((hand, hand.Position, new Vector3(2), 9), (copy.Parent, copy.Position, copy.LocalScale, copy.Child("first")!.Layer));
        hand.Active = false;
        Assert.Null(EffectMan.EffectOn("spark", hand, false));
        Assert.NotNull(EffectMan.EffectOn("spark", null, false));
        EffectMan.Remove("spark");
        // The count is already zero here, so a removal too many has to pass without failing.
        EffectMan.Remove("spark");
        Assert.Null(EffectMan.EffectOn("spark", null, false));
    }

    [Fact]
    public void A_scene_takes_the_effects_with_it_but_not_those_of_the_next()
    {
        SceneFiles.Offer("templates/own.xml", "<template name='own'><object name='own'/></template>");
        SceneFiles.Offer("scenes/Fight.xml", "<scene><object><EffectSetForParticle effects='@own'/></object></scene>");
        Start("Fight");
        EffectMan.Entry(Template("spark"));
        // The old scene's effects must go before the new scene's set enters its own. In the other
        // order "own" would vanish together with "spark".
        Start("Fight");
        Assert.True(EffectMan.CheckEMCL());
        Assert.Null(EffectMan.EffectOn("spark", null, false));
        Assert.NotNull(EffectMan.EffectOn("own", null, false));
    }

    /// <summary>
    /// The group armed on the hand is 2. Asking for 2 or for -1 reaches it, asking for 1 does not.
    /// Three loop copies within 3.2 seconds fit starts at 0, 1.5 and 3 seconds, which is 45 frames
    /// at thirty a second.
    /// </summary>
    [Theory]
    [InlineData(EffectAttach.PlayType.OneShot, 2, 1)]
    [InlineData(EffectAttach.PlayType.Loop, -1, 3)]
    [InlineData(EffectAttach.PlayType.Loop, 1, 0)]
    public void An_armed_group_plays_once_or_every_so_many_frames(EffectAttach.PlayType type, int group, int copies)
    {
        EffectMan.Entry(Template("spark"));
        var attach = hand.Add<EffectAttach>(a => (a.m_effectName, a.m_playType, a.m_loopFrame, a.m_playGroup) = ("spark", type, 45, 2));
        var ground = new SceneObject("ground");
        EffectAttach.PlayInChildren(hand, group, true, ground);
        Player.Wait(3.2);
        Assert.Equal(copies > 1, attach.IsPlaying());
        EffectAttach.StopInChildren(hand, group);
        // A loop that had not stopped would add a fourth copy in these two seconds.
        Player.Wait(2);
        Assert.Equal(copies, ground.Children.Count);
        Assert.All(ground.Children, copy => Assert.Equal((hand.Position, Vector3.One), (copy.Position, copy.LocalScale)));
    }

    [Fact]
    public void A_models_event_finds_its_linker_or_the_model_and_falls_back_on_the_scenes_set()
    {
        ADVCmds.s_particles = new SceneObject("set").Add<EffectSetForParticle>(set => set.effects = [Template("dust")]);
        // With the registry emptied, "dust" can be found only through s_particles.
        EffectMan.Clear();
        var model = Template("model", """
            <CharLinker linkers="#foot"/><object name="foot"/>
            <MecaEffectRecv><dat id="step"><info linker="foot" effect="dust"/><info linker="tail" effect="dust"/></dat></MecaEffectRecv>
            """).Copy();
        Step();
        model.Send("meca_EffectOn", "unknown");
        model.Send("meca_EffectOn", "step");
        // "unknown" adds nothing. "step" makes two copies: one below the linker "foot", and one
        // directly below the model because there is no linker "tail".
        Assert.Equal(["foot", "dust"], model.Children.Select(child => child.Name));
        Assert.NotNull(model.Child("foot/dust"));
    }

    [Fact]
    public void Particles_for_widgets_do_not_outlive_their_first_frame_outside_of_a_screen()
    {
        var template = Template("stars", "<Particles/><GuiParticleEffect/>");
        SceneObject lost = template.Copy(), placed = template.Copy(Services.Child("Above"));
        Step();
        Assert.Equal((true, false), (lost.IsDestroyed, placed.IsDestroyed));
    }
}
