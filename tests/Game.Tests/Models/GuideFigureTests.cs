/*
 * Tests Win3DChar, which borrows a figure from the model holder and shows it through a camera of
 * its own inside a window. The constructor builds the window from a template that wires up camera,
 * place and icon. SetUp and ChangeChara report back through Count, so each test steps frames until
 * the expected number of calls is reached and then looks at winChar. DestChara gives the figure
 * back.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class GuideFigureTests : ModelsTest
{
    readonly Win3DChar window;
    int calls;

    public GuideFigureTests()
    {
        SceneFiles.Offer("templates/window.xml", """
            <template name="window"><object name="Guide">
              <Win3DChar winCharCam="#GuideCamera" winCharPos="#GuidePlace" winCharIcon="#Icon" uiIconCam="#Camera"/>
              <use template="guide_figure"/>
              <use template="screen"><object name="Icon" at="284,0"><Sprite width="568" height="320"/></object></use>
            </object></template>
            """);
        window = SceneFiles.Template("window")!.Copy().Get<Win3DChar>()!;
    }

    [Fact]
    public void She_is_drawn_where_the_placeholder_lies_and_is_nobody_elses_until_she_is_taken_down()
    {
        window.SetUp(Count);
        // Asking twice brings two callbacks but one figure, as the model's count of 1 shows below.
        window.SetUp(Count);
        Player.StepUntil(() => calls == 2);
        var her = window.winChar!;
        Assert.True(window.winCharCam.Enabled && her is { Name: "winChar", Layer: 10 } && her.Parent == window.winCharPos);
        Assert.Equal(1, Holder.modelDic["CH_imoto01"].c);
        // The icon is 568 by 320 on a screen of 1136 by 640, so it takes half of each side. Its
        // centre lies 284 right of the middle, which puts its left edge at .5; upright it is
        // centred, from .25 to .75.
        Assert.True(Vector4.Distance(new Vector4(.5f, .25f, .5f, .5f), window.winCharCam.Viewport) < .001f);

        window.DestChara(false);
        // The next borrower gets the same object with its own name and layer again, so the
        // window's changes must be undone on return.
        Assert.Same(her, Load("imoto").go);
        Assert.True(!window.winCharCam.Enabled && her is { Name: "CH_imoto01", Layer: 8 });
    }

    [Fact]
    public void Another_one_takes_her_place_only_if_there_is_such_a_model()
    {
        Change("sorane");
        // Before SetUp a change loads nothing: it answers at once and just records whom to show.
        Assert.True(calls == 1 && Holder.GetCmdCountRemain() == 0 && Holder.MatchImoto(Request("sorane")));
        window.SetUp(Count);
        Player.StepUntil(() => calls == 2);
        var former = window.winChar!;
        Change("sorane");
        Change("nobody");
        // The one already shown and an unknown character both answer at once and leave the figure
        // alone.
        Assert.True(calls == 4 && window.winChar == former);
        Change("toma");
        Player.StepUntil(() => calls == 5);
        Assert.Equal(("_winChar", "CH_toma01"), (former.Name, window.winChar!.Get<Figure>()!.ModelName));

        // The character is known but the bundle is not, so the load is really tried. It fails,
        // still calls back, and leaves the window empty.
        Change("toma", "CH_lost");
        Player.StepUntil(() => calls == 6);
        Assert.True(window.winChar == null && !window.winCharCam.Enabled);
        ExpectLog("no bundle \"CH_lost\"");
    }

    [Fact]
    public void Taken_down_on_her_way_she_never_appears()
    {
        window.SetUp(Count);
        window.DestChara(false);
        Player.StepUntil(() => calls == 1);
        // A few frames more, in case the figure turns up after the callback.
        Step(3);
        Assert.True(window.winChar == null && !window.winCharCam.Enabled && Holder.lstDelImoto.Count == 1);
    }

    void Count() => calls++;

    void Change(string cid, string model = "") => window.ChangeChara(Count, cid, "", model, "", "", "");
}
