/*
 * Checks the flat picture panels that a script puts on the stage: their size and place, focus,
 * fades and removal. Commands go through the page, and the results are read from the dictionary
 * ADVCmds.dic2DP, which is keyed by picture name and lists panels in the order they were loaded.
 * Show does the usual two steps, loading and then placing, since a panel that is only loaded stays
 * inactive.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class Panel2DTests : StageTest
{
    static SceneObject Panel(string name) => ADVCmds.dic2DP[name];
    static PicturePlane Picture(string name) => Panel(name).Get<ADV2DPanel>()!.go;

    void Show(params string[] names)
    {
        foreach (string name in names)
            Play($"{{ command: 'load2DP', name: '{name}' }}", $"{{ command: 'setPos2DP', name: '{name}', pos: 'left' }}");
    }

    [Fact]
    public void A_panel_has_its_pictures_size_or_the_pages_and_stands_on_its_marker_facing_the_camera()
    {
        // The second load finds the panel there and does not resize it.
        Play("{ command: 'load2DP', name: 'gen_smile', size: [2, 1], sc: [3, 4] }", "{ command: 'load2DP', name: 'gen_smile', size: [5, 5] }");
        var quad = Picture("gen_smile").Owner;
        Assert.Equal((new Vector3(2, 1, 0), new Vector3(0, 2, 0), false), (quad.LocalScale, quad.Position, quad.ActiveInScene));
        Show("nagi_smile");
        // Without a size the picture's pixels decide: 1200 by 1320 becomes about 1.48 by 1.63
        // units.
        AssertNear(new Vector3(1200, 1320, 0) * .00123424f, Picture("nagi_smile").Owner.LocalScale);
        ADVCmds.curCam!.Owner.Angles = new Vector3(10, 40, 0);
        Play("{ command: 'movePos2DP', name: 'nagi_smile', pos: 'right', frame: 6 }");
        AssertNear(ADVCmds.Marker("right")!.Position, Panel("nagi_smile").Position);
        AssertNear(ADVCmds.curCam.Owner.Forward, Panel("nagi_smile").Forward);
    }

    [Theory]
    [InlineData("'nagi_smile'", 1, .5f)]
    [InlineData("'unknown'", .5f, .5f)]
    [InlineData("undefined", 1, 1)]
    public void The_focus_greys_the_others_and_leaves_alone_what_has_faded_out(string focus, float nagi, float gen)
    {
        Show("toma_smile", "nagi_smile", "gen_smile");
        // This first focus greys nagi and gen, so the first row also proves that nagi is brought
        // back to white. Toma, faded to alpha 0, keeps its white throughout and would show .5 if a
        // later focus touched it.
        Play("{ command: 'forcus2DP', name: 'toma_smile', frame: 0 }", "{ command: 'fadeout2DP', name: 'toma_smile', frame: 3 }", "{ command: 'wait2DP' }");
        Play($"{{ command: 'forcus2DP', name: {focus}, frame: 3, wait: true }}");
        Assert.Equal([new Colour(1, 1, 1, 0), new(nagi, nagi, nagi), new(gen, gen, gen)], ADVCmds.dic2DP.Values.Select(ColourOf));
    }

    [Fact]
    public void In_a_cross_fade_the_new_one_comes_from_behind_to_the_old_ones_place()
    {
        Show("nagi_smile");
        var place = Panel("nagi_smile").Position;
        Play("{ command: 'load2DP', name: 'nagi_sad' }");
        int id = Send("{ command: 'crossFade2DP', old: 'nagi_smile', new: 'nagi_sad', wait: true }");
        // Half a second in, both panels are about half transparent, and the new one is held .01
        // further back in Z until the fade ends.
        Player.Wait(.5);
        Assert.All(ADVCmds.dic2DP.Values, panel => Assert.InRange(ColourOf(panel).A, .4, .6));
        Assert.Equal(.01f, Panel("nagi_sad").Position.Z - Panel("nagi_smile").Position.Z, tolerance: .001f);
        AnswerTo(id, .7);
        Assert.Equal([0, 1], ADVCmds.dic2DP.Values.Select(panel => ColourOf(panel).A));
        AssertNear(place, Panel("nagi_sad").Position);
    }

    [Fact]
    public void Deleting_frees_the_picture_and_a_panel_that_went_with_its_marker_is_loaded_anew()
    {
        Show("nagi_smile");
        var texture = Picture("nagi_smile").Texture!;
        Play("{ command: 'del2DP', name: 'nagi_smile' }", "{ command: 'del2DP', name: 'nagi_smile' }");
        Assert.True(texture.IsFreed);
        Show("gen_smile");
        // Destroying the marker takes the panel along while the name may still be registered, so
        // the fade is refused and the next load has to build a new panel.
        Panel("gen_smile").Parent!.DestroyNow();
        Assert.False(Do("{ command: 'fadein2DP', name: 'gen_smile' }"));
        Show("gen_smile");
        Assert.NotNull(Picture("gen_smile").Texture);
    }

    [Fact]
    public void A_picture_that_is_not_there_makes_a_panel_of_no_size()
    {
        // Loading and placing must get through even when no picture is found.
        Show("nothing");
        ExpectLog("nothing");
        Assert.Equal(Vector3.Zero, Picture("nothing").Owner.LocalScale);
    }
}
