/*
 * Checks small components that recolour, fill, stretch or animate widgets, and the conversion of a
 * point between cameras. Most tests show a snippet of scene markup, let time pass or call the
 * component, and read the resulting properties through The. The heart is judged by the vertices it
 * draws, and the camera test builds its two cameras in code.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class WidgetHelperTests : KitTest
{
    [Fact]
    public void An_item_takes_its_disabled_colours_and_goes_back_to_those_it_was_made_with()
    {
        Show("""
            <object name="item">
              <UIButtonDisabledColor m_disabledDefaultColor="#808080" m_disabledHoverColor="#ff0000"/><Sprite colour="#00ff00"/><Button/>
              <object name="name">
                <Label outline="2" outlineColour="#0000ff"/><UILabelDisabledColor m_disabledColor="#111111" m_disabledEffectColor="#222222"/>
              </object>
              <object name="ornament"><Sprite/><UIWidgetColorTracer target="#item"/></object>
            </object>
            """);
        var all = SceneObject.Find("item")!.GetAllBelow<UIWidgetDisabledColor>();
        var (picture, name) = (The<Sprite>("item"), The<Label>("name"));
        all.ForEach(colours => colours.SetDisabledColor());
        Assert.Equal("#808080FF #111111FF #222222FF", $"{picture.Colour} {name.Colour} {name.OutlineColour}");
        Input.PushMove(OnScreen(0, 0));
        Player.Wait(.3);
        // The pointer rests on the item, whose sprite now has the disabled hover colour; the
        // ornament has no such colour of its own and gets it through its tracer.
        Assert.Equal("#FF0000FF", The<Sprite>("ornament").Colour.ToString());
        // Black is neither the disabled colour nor the first one, so the white expected below
        // shows that a reset ignores whatever was set in between.
        name.Colour = Colour.Black;
        all.ForEach(colours => colours.ResetColor());
        Assert.Equal("#00FF00FF #FFFFFFFF #0000FFFF", $"{picture.Colour} {name.Colour} {name.OutlineColour}");
    }

    [Fact]
    public void A_heart_shows_its_first_percent_and_lacks_its_last()
    {
        const float Tip = -19, Top = 18; // as heart.svg draws it
        Show("<use template='heart' width='48'/>");
        Assert.Empty(Heights(0));
        // A plain share of the 37 units from tip to top would end near -18.6 here and near 17.6
        // for .99. The ranges ask for more at the start and less at the end, so that both steps
        // can be seen.
        Assert.InRange(Heights(.01f).Max(), Tip + 5, Tip + 9);
        Assert.InRange(Heights(.99f).Max(), Top - 6, Top - 3);
        Assert.InRange(Heights(1).Max(), Top, 25);

        static IEnumerable<float> Heights(float fill)
        {
            var quads = new QuadList();
            The<Sprite>("Filled").Fill = fill;
            The<Sprite>("Filled").Draw(quads);
            return [.. quads.Vertices.ToArray().Select(vertex => vertex.Position.Y)];
        }
    }

    [Theory]
    [InlineData("Horizontal", 1116, 100, false)]
    [InlineData("Vertical", 100, 630, false)]
    [InlineData("Both", 1116, 630, false)]
    [InlineData("None", 100, 100, true)]
    public void A_widget_is_stretched_over_the_screen_once(string style, float width, float height, bool goesOn)
    {
        Show($"<object name='band'><Sprite/><UIWidgetStretcher m_style='{style}' m_borderPadding='20,10'/></object>");
        // A direction that is not stretched keeps its 100. The component turns itself off once it
        // has stretched, while None leaves it enabled.
        Assert.Equal((width, height, goesOn), (The<Sprite>("band").Width, The<Sprite>("band").Height, The<UIWidgetStretcher>("band").Enabled));
    }

    [Fact]
    public void A_sheet_plays_from_its_lowest_row_upwards_and_begins_again()
    {
        Show("<object name='sheet'><TextureWidget/><UITexUVAnime/></object>");
        Player.StepUntil(() => Clock.Now >= .55);
        // Each cell is .25 wide and .5 high: four columns, two rows. At a tenth of a second per
        // cell, .55 s is cell 5, the second of the upper row, and .95 s is cell 9, which wraps to
        // cell 1 below it. The second coordinate grows downwards.
        Assert.Equal(new Vector4(.25f, 0, .5f, .5f), The<TextureWidget>("sheet").Uv);
        Player.StepUntil(() => Clock.Now >= .95);
        Assert.Equal(new Vector4(.25f, .5f, .5f, 1), The<TextureWidget>("sheet").Uv);
    }

    [Theory]
    [InlineData(.5f, 5, true)]
    [InlineData(1, 5, false)]
    [InlineData(0, -20, false)]
    public void A_point_goes_from_one_camera_to_another_only_if_the_first_sees_it(float x, float z, bool seen)
    {
        Camera Eye(float size) => new SceneObject("eye").Add<Camera>(camera => (camera.Orthographic, camera.Size, camera.Aspect) = (true, size, 1));
        Assert.Equal(seen, BUtil.ConvPosition(out var place, new Vector3(x, 0, z), Eye(1), Eye(4)));
        // Half of the first camera's size is half of the second's: .5 / 1 * 4 = 2. A point exactly
        // on the edge, x = 1, already counts as unseen, and then X is 0.
        Assert.Equal(seen ? 2 : 0, place.X, 3);
    }
}
