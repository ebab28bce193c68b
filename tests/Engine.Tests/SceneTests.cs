/*
 * Checks how scenes and templates are built from XML, in which order their components hear of it,
 * and what is reported about faulty files. The tests offer texts under file names to SceneFiles,
 * ask Scenes for a load and call Step, which carries it out. Recorder components write what
 * happens to them into the static Recorder.Heard, each entry led by its mark. The last tests load
 * nothing and read the findings of SceneCheck.
 */
namespace GlassTide.Tests;

public class SceneTests : EngineTest
{
    public SceneTests()
    {
        // The list is static and would still hold the events of the test before.
        Recorder.Heard.Clear();
        SceneFiles.Offer("style.xml", """<styles><value name="big" is="12"/><layer name="gui" number="5"/><style name="loud" mark="loud "/></styles>""");
        // text and width are parameters with defaults that a use may replace, and the slot takes
        // in what the use holds.
        SceneFiles.Offer("templates/cell.xml", """
            <template name="cell" text="?" width="90">
              <object name="cell"><Recorder mark="{text} " friend="#Label"/><object name="Label" at="{width/2},{width-12.5}"/><slot/></object>
            </template>
            """);
    }

    [Fact]
    public void A_scene_file_fills_fields_references_and_templates()
    {
        SceneFiles.Offer("scenes/Menu.xml", """
            <scene name="Menu">
              <object name="Menu" layer="gui" at="1,2">
                <Recorder style="loud" friend="#second/Label" others="#first #second"/>
                <use template="cell" name="first" text="one"/>
                <use template="cell" name="second" text="two" at="0,$big"><object name="extra"/><Recorder mark="own "/></use>
              </object>
            </scene>
            """.Replace("$big", "12"));
        Assert.Equal(5, Styles.Layer("gui"));
        var load = Scenes.Load("Menu");
        // Load merely asks for the scene; it is made in the next Step.
        Assert.False(load.IsDone);
        Step();
        var menu = SceneObject.Find("Menu")!;
        var second = menu.Child("second")!;
        Assert.Equal("Menu", Scenes.Active.Name);
        // The layer is written on Menu alone and reaches this object through the copied template
        // and its slot.
        Assert.Equal(5, second.Child("extra")!.Layer);
        Assert.Equal(12, second.LocalPosition.Y);
        // The default width of 90 gives 90 / 2 = 45 and 90 - 12.5 = 77.5.
        Assert.Equal(new System.Numerics.Vector3(45, 77.5f, 0), second.Child("Label")!.LocalPosition);
        var recorder = menu.Get<Recorder>()!;
        Assert.Equal("loud ", recorder.Mark);
        // The file names this object before it describes it, so references can be filled in only
        // once the objects are there.
        Assert.Same(second.Child("Label"), recorder.Friend);
        // Both cells have a Label; the reference inside a template must find the one of its own
        // copy.
        Assert.Same(second.Child("Label"), second.Get<Recorder>()!.Friend);
        // The second cell carries two recorders, "two " from the template and "own " from its use;
        // a reference by object takes the first.
        Assert.Equal(["one ", "two "], recorder.Others.Select(other => other.Mark));
        // Each component is created and enabled before the next one, in the order of the file with
        // the slot's contents last, and the news of the load comes after all of them. Take leaves
        // off what follows in the same step.
        Assert.Equal("loud created, loud enabled, one created, one enabled, two created, two enabled, own created, own enabled, loud loaded Menu",
            string.Join(", ", Recorder.Heard.Take(9)));
    }

    [Fact]
    public void A_single_load_destroys_the_old_scene_before_it_makes_the_new_one_and_spares_survivors()
    {
        SceneFiles.Offer("scenes/A.xml", """<scene><object name="a"><Recorder mark="a "/></object></scene>""");
        var survivor = new SceneObject("survivor");
        new SceneObject("old").Add<Recorder>(r => r.Mark = "old ");
        survivor.Survive();
        Step();
        // Drops the events of the first step, so that the list below starts with the load.
        Recorder.Heard.Clear();
        Scenes.Load("A");
        Step();
        Assert.Equal("old disabled, old destroyed, a created, a enabled, a loaded A, a started, a update, a late", string.Join(", ", Recorder.Heard));
        // An object counts as true while it is not destroyed.
        Assert.True(survivor);
        // An additive load leaves the first A in place, so there are two recorders afterwards.
        Scenes.LoadAdditive("A");
        Step();
        Assert.Equal(2, SceneObject.All<Recorder>().Count);
    }

    [Fact]
    public void A_missing_or_broken_scene_leaves_the_old_one_and_says_why()
    {
        var here = new SceneObject("here");
        SceneFiles.Offer("scenes/Broken.xml", "<scene><object></scene>");
        var broken = Scenes.Load("Broken");
        var missing = Scenes.Load("Brokn");
        Step();
        // A load that fails is done as well, but has no scene, and here must still exist.
        Assert.True(broken.IsDone && broken.Scene == null && missing.IsDone && here);
        ExpectLog("scenes/Broken.xml:1: the file cannot be read");
        ExpectLog("there is no scene \"Brokn\"; did you mean \"Broken\"?");
    }

    /// <summary>
    /// Each row gives one line of a scene and a part of the finding expected for it.
    /// </summary>
    [Theory]
    [InlineData("""<Recordr/>""", "there is no component \"Recordr\"; did you mean \"Recorder\"?")]
    [InlineData("""<Recorder marc="x"/>""", "Recorder has no \"marc\"; did you mean \"Mark\"?")]
    [InlineData("""<Recorder enabled="perhaps"/>""", "\"perhaps\" is no true or false")]
    [InlineData("""<Recorder friend="#nobody"/>""", "there is no object \"#nobody\"")]
    [InlineData("""<Recorder others="#spot"/>""", "#spot has no Recorder; it has nothing")]
    [InlineData("""<Bell ring="#row.Hitt(3)"/>""", "nothing on row hears \"Hitt\"")]
    [InlineData("""<Bell ring="#row.Unmarked"/>""", "nothing on row hears \"Unmarked\"; mark Recorder.Unmarked with [Message]")]
    [InlineData("""<Bell/>""", "Bell.Ring has to be filled")]
    [InlineData("""<Bell ring="Hit"/><Recorder mark="$ink"/>""", "style.xml has no value \"ink\"")]
    [InlineData("""<use template="cell" width="wide"/>""", "at: \"wide,wide\" is no point like 1,2 or 1,2,3 (through templates/cell.xml)")]
    [InlineData("""<Recorder mark="{txt}"/>""", "there is no parameter \"txt\"")]
    [InlineData("""<use template="cel"/>""", "there is no template \"cel\"; did you mean \"cell\"?")]
    [InlineData("""<use template="cell" txt="x"/>""", "template \"cell\" has no parameter \"txt\"; did you mean")]
    public void The_checker_names_place_fault_and_remedy(string line, string fault)
    {
        // The line under test is the third of the file. The object after it is empty, which gives
        // "#spot" something to find without a Recorder, and the Recorder on row is what the
        // bindings are checked against.
        SceneFiles.Offer("scenes/Bad.xml", $"<scene>\n<object name=\"row\">\n{line}\n<object name=\"spot\"/><Recorder/></object></scene>");
        // Exactly one finding is allowed, so the surrounding scene, the style file and the cell
        // template must not raise any themselves.
        var finding = Assert.Single(SceneCheck.All());
        // The place is that of the line in the scene, even where the fault shows up inside the
        // template; the text then names the template.
        Assert.Equal(("scenes/Bad.xml", 3), (finding.File, finding.Line));
        Assert.Contains(fault, finding.Text);
    }

    [Fact]
    public void A_file_that_is_called_otherwise_than_its_scene_or_template_is_told()
    {
        SceneFiles.Offer("scenes/Copy.xml", """<scene name="Original"/>""");
        SceneFiles.Offer("templates/copy.xml", """<template nmae="copy"><object/></template>""");
        // Both files are reported in one run, scenes before templates, and a finding turns into
        // text as file, line and message.
        Assert.Equal(["scenes/Copy.xml:1: name=\"Original\" says nothing here: a scene has only a name, that of its file",
            "templates/copy.xml:1: a template has the name of its file: name=\"copy\""], SceneCheck.All().Select(finding => $"{finding}"));
    }

    /// <summary>
    /// Gives the checker a component with a required binding, to be left out or filled wrongly by
    /// the rows above.
    /// </summary>
    class Bell : Component
    {
        [Required] public Binding? Ring;
    }
}
