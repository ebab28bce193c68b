/*
 * Tests the card panel that scripts fill with a picture, values, marks and effects, and the
 * further panels they create beside it. The constructor builds the master data and a screen from a
 * small template, and the tests then send commands to it. The built-in panel is reused from card
 * to card, so much of what is checked is that nothing of the last card remains or clears the next.
 * Further panels are kept in dicCardV2s under their cid and belong to the controller.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class CardPanelTests : ScriptTest
{
    readonly ADVCmds screen;

    public CardPanelTests()
    {
        // The master data has to be there before ParamWatcher is set up, because levels and boosts
        // are worked out from it.
        EndPoints.build_local_master(EndPoints.api_get_master);
        ParamWatcher.SetUpCor(false);
        SceneFiles.Offer("templates/test_cards.xml", """
            <template name="test_cards">
              <use template="screen"><object name="Script"><ADVCmds style="card_kit"/></object><use template="card_kit"/></use>
            </template>
            """);
        screen = Begin(SceneFiles.Template("test_cards")!.Copy().GetBelow<ADVCmds>()!);
    }

    Card View => screen.cardV2!.cardV2Top.Get<Card>()!;
    float Alpha => View.Get<Panel>()!.Alpha;
    /// <summary>
    /// The ids come in the order of the panel's own effect list, not in the order in which they
    /// were switched on.
    /// </summary>
    string[] Effects => [.. screen.cardV2!.cardV2Effect.Where(effect => effect.trans[0].Active).Select(effect => effect.id)];

    void Show(string args) => Assert.True(Do($"{{ command: 'dispCardVer2', name: 'ps_nagi03', {args} }}"));

    static int Number(SceneObject? group) => int.Parse(group!.Get<CardNum>()!.m_degittext!.Text, System.Globalization.CultureInfo.InvariantCulture);

    [Fact]
    public void A_card_comes_with_picture_and_values_and_leaves_the_panel_as_it_was()
    {
        Show("exp: 5000, spd_exp: 5000, effect: 'boost'");
        // No level is given in the command, so it must follow from the experience. The check below
        // it makes sure that the value differs from the starting level.
        int level = ParamWatcher.GetPersonaLvInExp(5000, 1);
        Assert.True(level > 1);
        Assert.Equal(("ps_nagi03_m", 1), (View.m_base!.Texture!.Name, Alpha));
        Assert.Equal((level, ParamWatcher.GetPersonaSpeedLvInExp(5000, 1), ParamWatcher.GetPersonaBoost("ps_nagi03", level)),
            (Number(View.m_level), Number(View.m_speed), Number(View.m_power)));

        var picture = View.m_base.Texture;
        Ask("{ command: 'undispCardVer2' }");
        // Hiding the card must also free its picture, or each card shown would leave a texture
        // behind.
        Assert.True(Alpha == 0 && picture.IsFreed && Effects is []);

        // A level that is given wins over the one that 5000 experience would yield. Without the
        // wait the command is answered while the card is still fading in.
        Show("exp: 5000, level: 2, effect: 'assist', wait: false");
        Assert.True(Alpha < 1 && Number(View.m_level) == 2);
        Ask("{ command: 'waitCardVer2' }");
        Assert.Equal(1, Alpha);
        Show("effect: 'boost'");
        // Showing a further card doesn't switch off the effect of the one before; only
        // undispCardVer2 does.
        Assert.Equal(["boost", "assist"], Effects);
    }

    [Fact]
    public void Marks_have_their_pictures()
    {
        // The same card is used for all marks, so the unknown "old" at the end also shows that the
        // mark before it is taken away.
        foreach (var (mark, picture) in new[]
        {
            ("new", "new"), ("composite", "compo"), ("sale", "autobuy"), ("exchange", "compo"), ("itemexchange", "exchange"), ("pointexchange", "compo"),
            ("old", null),
        })
        {
            Show($"mark: '{mark}'");
            Assert.Equal(picture, View.m_new!.Enabled ? View.m_new.Picture : null);
        }
    }

    [Fact]
    public void The_next_card_is_not_cleared_by_the_end_of_the_last_ones_way_out()
    {
        // The new card comes 0 to 5 frames into the fade of the old one. Whatever the moment, the
        // late end of that fade must not clear the new picture, mark or alpha.
        for (int frames = 0; frames < 6; frames++)
        {
            Post($"[{{ command: 'undispCardVer2', wait: false }}, {{ command: 'wait', frame: {frames} }}]");
            Show("mark: 'new'");
            Assert.True(View.m_base!.Texture != null && View.m_new!.Enabled && Alpha == 1, $"after {frames} frames");
        }
    }

    [Fact]
    public void Further_panels_begin_unused_and_go_with_their_controller()
    {
        Show("effect: 'boost'");
        // A panel must be created before it can show a card. An unknown card is refused too.
        Assert.False(Do("{ command: 'dispCardVer2S', cid: 'b', name: 'ps_toma01' }"));
        Assert.False(Do("{ command: 'dispCardVer2', name: 'ps_nobody' }"));
        Ask("{ command: 'createCardVer2S', cid: 'b' }");
        var further = screen.dicCardV2s["b"];
        Assert.Null(further.Owner.GetBelow<TextureWidget>()!.Texture);

        Ask("{ command: 'createCardVer2S', cid: 'b' }");
        Ask("{ command: 'setCardPosVer2S', cid: 'b', x: 5, trans: { pos: [1, 2, 3] } }");
        // Only the value named is changed, unlike setAssetPos: x stays 1 and z stays 3. In the
        // command before it, the position in trans wins over x: 5.
        Ask("{ command: 'setCardPosVer2S', cid: 'b', y: 7 }");
        Ask("{ command: 'dispCardVer2', cid: 'b', name: 'ps_toma01' }");
        Assert.Equal((new Vector3(1, 7, 3), "ps_toma01_m"), (further.Owner.LocalPosition, further.Owner.GetBelow<TextureWidget>()!.Texture!.Name));
        Assert.Equal("ps_nagi03_m", View.m_base!.Texture!.Name);

        var own = screen.cardV2!.Owner;
        screen.Owner.DestroyNow();
        Step();
        // The further panel goes with the controller that made it, while the built-in one stays as
        // the only child.
        Assert.Equal([own], own.Parent!.Children);
    }
}
