/*
 * Runs the script commands that load, show, move, link and remove scene assets, props and labels,
 * and checks the resulting object tree. An asset goes through loadAsset, dispAsset, undispAsset
 * and unloadAsset in that order. The stage keeps templates in dicLdAS and shown copies in
 * dicDispLdAS, while labels live in the static ADVCmds.dicAdvLabel. Each shown copy hangs under a
 * holder of its own, named with "_top", and it is the holder that commands move or link.
 */
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>Scene assets, props and labels.</summary>
public class AssetCommandTests : StageTest
{
    SceneObject Shelf => Stage.LdASPanel!.Owner;

    /// <summary>
    /// Returns the copy shown last under that name, since a second one takes over the entry in the
    /// dictionary.
    /// </summary>
    SceneObject Show(string name)
    {
        Play($"{{ command: 'loadAsset', name: '{name}' }}", $"{{ command: 'dispAsset', name: '{name}' }}");
        return Stage.dicDispLdAS[name];
    }

    ADVLabel ShowLabel(string name, string args)
    {
        Play($"{{ command: 'dispLabel', name: '{name}', {args} }}");
        return ADVCmds.dicAdvLabel[name].Get<ADVLabel>()!;
    }

    /// <summary>
    /// The texts of the single runs, leaving out the main label that they are laid out under.
    /// </summary>
    static string[] Texts(ADVLabel shown) => [.. shown.Owner.GetAllBelow<Label>().Where(run => run != shown.label).Select(run => run.Text)];

    [Theory]
    [InlineData("talk_title")]
    [InlineData("affection")]
    public void An_asset_is_waited_for_until_it_is_in_and_again_until_it_is_gone(string name)
    {
        var copy = Show(name);
        Assert.Equal(($"{name}(Clone)", $"{name}_top", Shelf, Shelf.Layer), (copy.Name, copy.Parent!.Name, copy.Parent.Parent, copy.Layer));
        Assert.Equal(1, copy.Get<Panel>()!.Alpha);
        Play($"{{ command: 'undispAsset', name: '{name}' }}");
        // The shelf is looked at one step later, when the removed holder has left the tree.
        Step();
        Assert.Empty(Shelf.Children);
        Assert.Empty(Stage.dicDispLdAS);

        var template = Stage.dicLdAS[name];
        Play($"{{ command: 'unloadAsset', name: '{name}' }}");
        // The old template compares equal to null once it is unloaded, though the variable still
        // refers to it. Show then loads the asset anew.
        Assert.True(template == null && Show(name));
    }

    [Fact]
    public void A_page_writes_into_an_asset_moves_it_and_plays_a_group_on_one_part()
    {
        var copy = Show("affection");
        Play("{ command: 'setLabelTextAsset', name: 'affection', label: 'Value', text: '40' }",
            "{ command: 'setAssetPos', name: 'affection', x: 9, y: 8, sx: 2 }", "{ command: 'setAssetPos', name: 'affection', y: 5 }",
            "{ command: 'playGroupAsset', name: 'affection', object: 'Gain', no: 2.7 }");
        // The text '40' also drives the gauge, which reads it as 40 of 100.
        Assert.Equal(.4f, copy.GetBelow<Gauge>()!.Value);
        // A position command replaces the whole placement: the second one names only y, so x falls
        // back from 9 to 0 and the scale from 2 to 1.
        Assert.Equal((new Vector3(0, 5, 0), Vector3.One), (copy.Parent!.LocalPosition, copy.Parent.LocalScale));
        // The group number 2.7 is cut to 2, and of all the parts only the named object plays it.
        Assert.Equal(["Gain"], copy.GetAllBelow<TweenCtrln>().Where(part => part.curGN == 2 && !part.IsExec()).Select(part => part.Owner.Name));
    }

    [Fact]
    public void An_asset_on_its_way_out_does_not_take_the_panel_along()
    {
        SceneObject first = Show("talk_title"), second = Show("talk_title");
        Play("{ command: 'undispAsset', name: 'talk_title', wait: 'no' }");
        // With wait 'no' the holder is given up at once and the copy hangs directly on the shelf.
        // From here on, the parent of the copy is the shared panel.
        Assert.Same(Shelf, second.Parent);
        // Moving or removing the parent of the copy would now hit the shelf itself, so it must
        // stay at zero and alive. The first copy also survives, because the name stands for the
        // second one only.
        Play("{ command: 'setAssetPos', name: 'talk_title', x: 100 }", "{ command: 'undispAsset', name: 'talk_title' }");
        Assert.True(first && !second && Shelf);
        Assert.Equal(Vector3.Zero, Shelf.LocalPosition);
    }

    [Fact]
    public void What_is_missing_is_refused_or_passed_over()
    {
        Play("{ command: 'loadAsset', name: 'nothing' }", "{ command: 'loadAsset', name: 'emote' }");
        ExpectLog("nothing");
        Enter("nagi");
        // 'emote' is loaded but not shown, 'talk_title' is not loaded and 'toma' is not on stage,
        // so each command lacks something it needs. The entries are command bodies; the braces are
        // added below.
        string[] refused =
        [
            "'loadAsset'", "'dispAsset', name: 'nothing'", "'dispPropAsset', name: 'talk_title'", "'unloadAsset', name: 'talk_title'",
            "'setAssetPos', name: 'emote'", "'playGroupAsset', name: 'emote', no: 1", "'undispLabel', name: 'x'",
            "'linkAsset', name: 'toma', asset: 'emote', linker: 'face'", "'linkAsset', name: 'nagi', asset: 'emote', linker: 'face'",
        ];
        Assert.All(refused, command => Assert.False(Do($"{{ command: {command} }}"), command));
        // Here the lack is passed over: removing or waiting for something that isn't there leaves
        // nothing to do. Linking to 'tail' goes through as well, although the same command with
        // 'face' is refused above.
        Play("{ command: 'undispAsset', name: 'emote' }", "{ command: 'waitAsset', name: 'emote' }", "{ command: 'undispPropAsset', name: 'emote' }",
            "{ command: 'linkAsset', name: 'nagi', asset: 'emote', linker: 'tail' }", "{ command: 'unloadAsset', name: 'nothing' }");
    }

    [Fact]
    public void A_prop_goes_to_a_figure_and_back_and_is_known_by_its_mark()
    {
        const string Link = "name: 'nagi', asset: 'emote', linker: 'face', mark: 'a'";
        var model = Enter("nagi");
        Play("{ command: 'loadAsset', name: 'emote' }", "{ command: 'dispPropAsset', name: 'emote', mark: 'a' }", $"{{ command: 'linkAsset', {Link} }}");
        // The mark becomes part of the key, so several copies of one prop can be shown and
        // addressed apart.
        var copy = Stage.dicDispLdAS["emote_a"];
        var holder = copy.Parent!;
        Assert.Equal(("emote_a_top", "face", model.Layer), (holder.Name, holder.Parent!.Name, copy.Children[0].Layer));
        Play($"{{ command: 'unlinkAsset', {Link} }}");
        // Unlinking has to undo the layer and scale taken on under the figure, or the prop would
        // be drawn with the wrong layer on the shelf.
        Assert.Equal((Shelf, Vector3.One, Shelf.Layer), (holder.Parent, holder.LocalScale, copy.Children[0].Layer));
        // Without the mark the command means another prop, so the linked copy stays.
        Play($"{{ command: 'linkAsset', {Link} }}", "{ command: 'undispPropAsset', name: 'emote' }");
        Assert.True(copy);
        Play("{ command: 'undispPropAsset', name: 'emote', mark: 'a' }");
        // Removing a prop that is still linked takes its holder along, but not the linker, which
        // belongs to the model.
        Assert.True(!holder && model.GetBelow<CharLinker>()!.GetLinker("face"));
    }

    [Fact]
    public void A_label_takes_the_size_of_its_text_unless_it_must_not_grow()
    {
        var lines = ShowLabel("lines", "text: ['あいう', '&color(red){え}お'], pivot: 'left'");
        // The colour tag splits the second line into two runs, so two lines give three texts.
        Assert.Equal(["あいう", "え", "お"], Texts(lines));
        // The label is as wide as its longest line, 66, and the back adds 48 to the width and 28
        // to the height. The left pivot shifts the label by half its width, to -33.
        Assert.Equal((66, 52, 114, 80, -33), (lines.label.Width, lines.label.Height, lines.back.Width, lines.back.Height, lines.label.Owner.LocalPosition.X));

        var tight = ShowLabel("tight", "text: ['あいうえお', 'かき'], w: 50, h: 24, fit: false, disp: false");
        // With fit off the label keeps its 50 by 24, and the second line is dropped because there
        // is no room for it.
        Assert.Equal(["あいうえお"], Texts(tight));
        Assert.Equal((50, false), (tight.label.Width, tight.back.Owner.Active));

        Assert.False(Do("{ command: 'dispLabel', name: 'lines', text: 'x' }"));
        Play("{ command: 'undispLabel', name: 'tight' }");
        Assert.True(lines && !tight);
        Stage.Owner.DestroyNow();
        Step();
        // The dictionary is static and would outlive the stage, so the labels must clear their
        // entries when the stage goes.
        Assert.True(!lines && ADVCmds.dicAdvLabel.Count == 0);
    }

    /// <summary>
    /// Only a label low enough is moved with the anchor, and only while the switch is on: -200
    /// becomes -240 with the anchor at -40, while -100 stays.
    /// </summary>
    [Theory]
    [InlineData(-200, true, -240)]
    [InlineData(-100, true, -100)]
    [InlineData(-200, false, -200)]
    public void What_stands_low_follows_the_anchor(int y, bool isSwitchedOn, float expected)
    {
        Stage.LdASAnchorPanel!.Owner.LocalPosition = new Vector3(0, -40, 0);
        ADVCmds.LdASAnchorSwitch = isSwitchedOn;
        AssertNear(new Vector3(7, expected, 0), ShowLabel("note", $"x: 7, y: {y}").Owner.LocalPosition, .01f);
    }
}
