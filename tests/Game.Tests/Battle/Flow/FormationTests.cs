using System.Drawing;
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>Where the fighters stand, and how the camera looks at them.</summary>
public class FormationTests : BattleTest
{
    [Theory]
    [InlineData("enemy2_3", 1, 2, 4, 5, 6)]
    [InlineData("enemy3_2", 1, 2, 3, 4, 5)]
    [InlineData("enemy3_3", 1, 2, 3, 4, 5, 6)]
    [InlineData("enemy3_3", 1)]
    [InlineData("enemy3_2_3", 1, 2, 3, 4, 5, 7)]
    [InlineData("enemy3_3_3", 1, 2, 3, 4, 5, 6, 7)]
    [InlineData("enemy3_2", 4, 5, 105, 10)]
    [InlineData("enemy3_2", 4, 105)]
    public void Enemies_take_the_formation_that_fits_their_positions(string formation, params int[] positions)
    {
        Start(BattleCtrl2.Scene);
        Assert.Equal(formation, Controller.m_positionData.ForEnemies(positions).Name);
    }

    [Fact]
    public void In_every_formation_all_are_on_the_screen_and_nobody_hides_another()
    {
        StartFight("q1_1");
        var all = Controller.m_positionData;
        SceneObject[] formations =
        [
            all.m_player5, all.m_player4, all.m_player_monolith, all.m_player_captain,
            all.m_enemy4, all.m_enemy2_3, all.m_enemy3_2, all.m_enemy3_3, all.m_enemy3_2_3, all.m_enemy3_3_3,
        ];
        foreach (var formation in formations)
        {
            var people = formation.Copy(Controller.m_characterRoot).Children.Where(slot => slot.Name.Contains("CHAR_")).Select(Outline).ToList();
            Assert.All(people, box => Assert.True(new RectangleF(0, 0, Screen.Width, Screen.Height).Contains(box), $"{formation.Name}: {box}"));
            Assert.All(people, box => Assert.True(people.Count(box.IntersectsWith) == 1, $"{formation.Name}: {box}"));
        }

        // A person is about a metre tall and half as wide.
        static RectangleF Outline(SceneObject slot)
        {
            Vector3 feet = Controller.m_mainCam.WorldToScreen(slot.Position), head = Controller.m_mainCam.WorldToScreen(slot.ToWorld(Vector3.UnitY));
            float height = head.Y - feet.Y;
            return new(feet.X - height / 4, feet.Y, height / 2, height);
        }
    }

    [Fact]
    public void An_enemy_whose_slot_is_taken_gets_a_free_one_and_its_number()
    {
        StartFight("q1_2", reply => reply["stage"]!["wave"]![0]["enemy"]![2]["position"] = 1);
        Assert.Equal(["W1E1", "W1E2", "W1E3"], Controller.m_enemy.Select(unit => unit.posId));
        Assert.Equal(3, Controller.m_enemy.Select(unit => unit.Owner.Parent).Distinct().Count());
    }

    [Fact]
    public void A_zoom_slides_until_the_target_is_in_the_middle_and_comes_back()
    {
        StartFight("q1_1");
        var rig = Controller.m_btlCamScr;
        var home = (rig.position, rig.fieldOfView);
        var target = new Vector3(2, 1, 3);
        rig.ZoomIn(target);
        Step(1, rig.m_zoomTime / 2);
        Assert.Equal(home.fieldOfView * (1 - rig.m_zoomPercent / 2), Controller.m_mainCam.FieldOfView, 2);
        Player.StepUntil(() => !rig.IsZooming(), 1);
        Assert.InRange(Vector2.Distance(Controller.m_mainCam.WorldToViewport(target).AsVector2(), new(.5f)), 0, .001f);
        Assert.Equal(home.position.Y, rig.position.Y, 3);
        rig.ZoomOut();
        Player.StepUntil(() => !rig.IsZooming(), 1);
        Assert.Equal(home, (rig.position, rig.fieldOfView));
    }
}
