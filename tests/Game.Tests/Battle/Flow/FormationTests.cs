/*
 * Projects fighters, slots and backgrounds through the battle camera and checks where they end up
 * on the screen. Most tests start a stage, let the camera rest or zoom, and compare positions in
 * pixels or as shares of the screen. Seen turns a scene object into such a share, from 0 to 1 with
 * y growing upwards, and the tests of specials rely on it.
 */
using System.Drawing;
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>Where the fighters stand, and how the camera looks at them.</summary>
public class FormationTests : BattleTest
{
    /// <summary>
    /// The first value is the expected formation, the others are the positions taken. Among these
    /// cases, 7 calls for three rows, and 6 decides between enemy3_2_3 and enemy3_3_3.
    /// </summary>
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
            // The formation is copied into the running scene so that its slots get real world
            // positions, and the outlines are measured at once with the camera at rest.
            var people = formation.Copy(Controller.m_characterRoot).Children.Where(slot => slot.Name.Contains("CHAR_")).Select(Outline).ToList();
            Assert.All(people, box => Assert.True(new RectangleF(0, 0, Screen.Width, Screen.Height).Contains(box), $"{formation.Name}: {box}"));
            // Each box intersects itself, so a count of 1 means that it touches no other.
            Assert.All(people, box => Assert.True(people.Count(box.IntersectsWith) == 1, $"{formation.Name}: {box}"));
        }

        // A person is about a metre tall and, without hair and elbows, 0.4 m wide.
        static RectangleF Outline(SceneObject slot)
        {
            // Screen y grows upwards, so the head lies above the feet and the height is positive.
            // A person 100 pixels tall gets a box 40 wide, from 20 left of the feet to 20 right of
            // them.
            Vector3 feet = Controller.m_mainCam.WorldToScreen(slot.Position), head = Controller.m_mainCam.WorldToScreen(slot.ToWorld(Vector3.UnitY));
            float height = head.Y - feet.Y;
            return new(feet.X - height * .2f, feet.Y, height * .4f, height);
        }
    }

    [Fact]
    public void Battlefields_are_painted_for_what_the_resting_camera_sees()
    {
        StartFight("q1_1");
        // FieldView measures in units of which 640 make the height of the screen, so on a screen
        // 1280 pixels high one unit is two pixels.
        float unit = Screen.Height / 640f;
        foreach (float z in new[] { 0, 3.3f, Battlefield.Distance })
        {
            // The second point lies one world unit beside the first at the same depth. Their
            // distance on the screen is thus the scale at that depth, which must be the inverse of
            // UnitAt.
            Vector3 middle = Controller.m_mainCam.WorldToScreen(new(0, 0, z)), aside = Controller.m_mainCam.WorldToScreen(new(1, 0, z));
            Assert.Equal(FieldView.HeightAt(z), middle.Y / unit, .5f);
            Assert.Equal(1 / FieldView.UnitAt(z), (aside.X - middle.X) / unit, .5f);
        }
    }

    [Fact]
    public void Glass_rises_behind_the_fighters_and_stands_still_while_a_special_is_shown()
    {
        StartFight("q1_1");
        var background = SceneObject.All<SDBGCtrl>().Single();
        float[] before = Heights();
        Step(60);
        Assert.True(HowManyRose(before) > before.Length / 2); // some begin again below

        Battle.Special(position: 1);
        Player.StepUntil(() => background.bStop, 5);
        Step();
        // The heights are read anew once the background has stopped, since the glass went on
        // rising up to then. The same values serve again below to show that it moves on after the
        // special.
        before = Heights();
        Step(10);
        Assert.True(background.bStop);
        Assert.Equal(before, Heights());
        Player.StepUntil(() => !background.bStop, 5);
        Step(2);
        Assert.True(HowManyRose(before) > before.Length / 2);

        // Corners are compared by their index, which needs the glass to be drawn in the same order
        // each time.
        static int HowManyRose(float[] before) => before.Zip(Heights()).Count(static pair => pair.Second > pair.First);

        static float[] Heights()
        {
            // The heights come from what is really drawn, so a flag that is set while the picture
            // still moves would not pass.
            var list = new DrawList();
            SceneObject.All<RisingGlass>().Single().Draw(list);
            return Array.ConvertAll(list.Quads.Vertices.ToArray(), static corner => corner.Position.Y);
        }
    }

    [Fact]
    public void An_enemy_whose_slot_is_taken_gets_a_free_one_and_its_number()
    {
        // The third enemy is sent with position 1. It must end as number 3, and under a parent of
        // its own, so that no two enemies share a slot.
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
        var target = new Vector3(2, 0, 3);
        rig.ZoomIn(target);
        // One single step takes half the zoom time, so half of the narrowing must be done: with a
        // zoom of 0.4 the field of view is then 0.8 of its resting value.
        Step(1, rig.m_zoomTime / 2);
        Assert.Equal(home.fieldOfView * (1 - rig.m_zoomPercent / 2), Controller.m_mainCam.FieldOfView, 2);
        Player.StepUntil(() => !rig.IsZooming(), 1);
        // The camera looks along its own z axis. Both directions have length 1, so a distance near
        // 0 means that it points at the target.
        var sight = Vector3.Transform(Vector3.UnitZ, rig.rotation);
        Assert.InRange(Vector3.Distance(Vector3.Normalize(target - rig.position), sight), 0, .001f);
        Assert.Equal(home.position.Y, rig.position.Y, 3);
        rig.ZoomOut();
        Player.StepUntil(() => !rig.IsZooming(), 1);
        // The comparison allows no tolerance: the camera must return exactly, or small errors
        // would add up over many specials.
        Assert.Equal(home, (rig.position, rig.fieldOfView));
    }

    [Theory]
    [InlineData("q1_1")] // drops, lower than people
    [InlineData("q2_3")] // three in two rows
    [InlineData("q1_5")] // a boss, after two waves
    public void A_special_shows_the_whole_body_that_it_hits_in_the_middle(string quest)
    {
        StartFight(quest, StrongDecks);
        // The boss stands in the last wave, so the earlier ones are fought first, until the battle
        // phase of the boss stage runs.
        if (quest == "q1_5")
            Battle.FightUntil(() => Controller.IsBossStage() && Battle.Phase == BattleCtrl2.ProcPhase.Battle);
        // Below the counters at the top.
        Assert.All(Controller.Fighters, unit => Assert.InRange(Seen(unit.m_model!.m_gauge02!).Y, .2f, .88f));
        foreach (var enemy in Controller.m_enemy)
        {
            // The zoom is called directly with a made-up action, so each enemy in turn can be a
            // target without a special being played or anybody being hurt.
            BattleCtrl2_Main._CameraZoomIn(new()
            {
                m_exe = Controller.m_player[0], m_magic = Controller.m_player[0].m_magicSet.m_magicSp!, m_mainTargets = [enemy],
            });
            Step(2);
            Vector2 feet = Seen(enemy.Owner), top = Seen(enemy.m_model!.m_gauge02!);
            // The middle between feet and gauge must lie within a tenth of the screen from its
            // centre.
            Assert.InRange(Vector2.Distance((feet + top) / 2, new(.5f)), 0, .1f);
            Assert.InRange(feet.Y, .05f, top.Y);
            Assert.InRange(top.Y, feet.Y, .95f);
        }
    }

    [Theory]
    [InlineData("duel"), InlineData("q2_1")]
    public void A_special_on_a_whole_side_shows_everybody_from_gauge_to_foot(string stage)
    {
        StartFight(stage);
        var special = Controller.m_player[0].m_magicSet.m_magicSp!;
        // Both directions are tried, as the camera has to frame the enemies' side for our special
        // and our own side for theirs.
        foreach (var (attacker, targets) in new[] { (Controller.m_player[0], Controller.m_enemy), (Controller.m_enemy[0], Controller.m_player) })
        {
            Assert.True(BattleCtrl2_Main._CameraZoomIn(new() { m_exe = attacker, m_magic = special, m_mainTargets = targets }));
            Step(2);
            Assert.All(targets, unit => Assert.InRange(Seen(unit.Owner).Y, .07f, .8f));
            Assert.All(targets, unit => Assert.InRange(Seen(unit.m_model!.m_gauge02!).Y, .2f, .84f));
            Assert.All(targets, unit => Assert.InRange(Seen(unit.Owner).X, .05f, .95f));
        }
    }

    [Fact]
    public void A_special_that_turns_somebody_into_a_cat_shows_the_cat_and_its_target()
    {
        // The third card belongs to the third fighter, who is the attacker below.
        Battle.Cards = ["ps_nagi04", "ps_imoto04", "ps_riku05"];
        StartFight("q1_1");
        var riku = Controller.m_player[2];
        var target = Controller.m_enemy[0];
        Assert.True(BattleCtrl2_Main._CameraZoomIn(new() { m_exe = riku, m_magic = riku.m_magicSet.m_magicSp!, m_mainTargets = [target] }));
        Step(2);
        // Only the horizontal place is checked, for attacker and target alike, since both have to
        // fit into one picture.
        Assert.All([riku, target], unit => Assert.InRange(Seen(unit.Owner).X, .05f, .95f));
    }

    static Vector2 Seen(SceneObject what) => Controller.m_mainCam.WorldToViewport(what.Position).AsVector2();
}
