/*
 * Follows fighters through time: death, revival, transformation, drops and the quiet frames
 * between. Most tests bring about one event and let Player step the fight until a condition holds;
 * the number passed along limits the wait, and the text names what was awaited. Damage of 5000 is
 * far above the 1000 hit points in use, so it always kills. The last test leaves the fight aside
 * and opens the asset bundle of every magic that has a type.
 */
using DropType = GlassTide.CharCtrl2.DropParam.DropType;

namespace GlassTide.Tests;

public class UnitLifeTests : UnitTest
{
    [Fact]
    public void An_attacker_killed_in_mid_action_stays_down_and_can_be_revived()
    {
        Begin();
        Hero.StartActionAnim();
        Player.Wait(.3);
        // The blow lands while the attack animation still runs, so its end is reported for someone
        // already dead. Neither that report nor a further hit may bring the fighter back up.
        Hero.SkillDamage(5000, false);
        Player.Wait(.3);
        Hero.CBAttackEnd();
        Hero.SkillDamage(1, false);
        Player.StepUntil(Hero.IsDown, 2, "the end of the fall");

        Assert.True(Hero.Revive(0, CharCtrl2.ReraiseType.Skill));
        Player.StepUntil(() => Hero.m_movePhase == 0, 2, "the end of the warp");
        // Revived with a share of 0, a fighter still gets 1 hit point, as 0 would mean dead.
        Assert.Equal((1, false, true), (Hero.hp, Hero.IsDown(), Hero.m_model!.m_top!.Active));
        // The warp must end exactly in the fighter's own slot.
        Assert.Equal(0, Hero.Owner.LocalPosition.Length());
    }

    [Fact]
    public void A_reflected_blow_fells_the_one_who_was_clicked_and_spares_the_target()
    {
        Begin();
        Give(Foe, "reflect");
        // Both foes reflect, so it doesn't matter which one is struck.
        Give(OtherFoe, "reflect");
        // With 1 hit point left, any returned damage is deadly.
        Hero.SetHP(1);
        Hero.ResetAT(100);
        Battle.Chain(1);
        Player.StepUntil(Hero.IsDown, 6, "the attacker's fall");
        Assert.Equal((1000, 1000), (Foe.hp, OtherFoe.hp));
    }

    [Fact]
    public void A_standing_fighter_turns_from_the_way_of_its_slot_to_the_viewer_and_only_a_flipped_one_is_a_mirror_image()
    {
        Begin();
        // The camera looks along its forward axis, so the way to the viewer is the opposite one.
        var toViewer = -Controller.m_mainCam.Owner.Forward;
        var model = Hero.m_model!;
        var looks = model.Get<MeshRenderer>()!;
        foreach (bool flipped in new[] { false, true })
        {
            model.m_flip = flipped;
            Hero.reposition();
            Player.Step();
            var ahead = Hero.FindBone("sway")!.Forward;
            // The cosine fixes the angle at 36 degrees but not its side; the next check makes sure
            // that the turn is towards the viewer.
            Assert.Equal(MathF.Cos(float.DegreesToRadians(36)), System.Numerics.Vector3.Dot(Hero.Owner.Forward, ahead), 2);
            Assert.True(System.Numerics.Vector3.Dot(ahead, toViewer) > System.Numerics.Vector3.Dot(Hero.Owner.Forward, toViewer));
            Assert.Equal(flipped, looks.IsPosedMirrored);
        }
        // The last round left the model flipped, so this shows that Term takes the mirroring back.
        model.Term();
        Player.Step();
        Assert.False(looks.IsPosedMirrored);
    }

    [Fact]
    public void Two_revivals_bring_a_fighter_back_twice()
    {
        Begin();
        // Two lives, each at a quarter of the full hit points.
        Foe.SetReraiseStatus(2, .25f, -1, CharCtrl2.ReraiseType.Skill, 0, null, null, false);
        // Lives left after each death: the first revival leaves 1, the second 0.
        foreach (int left in new[] { 1, 0 })
        {
            Foe.SkillDamage(5000, false);
            Player.StepUntil(() => !Foe.IsDead(), 8, "the revival");
            Assert.Equal((Foe.hpmax / 4, left), (Foe.hp, Foe.reraiseStatus));
            Player.Wait(1);
        }
        // No life is left now, so the third death is final.
        Foe.SkillDamage(5000, false);
        Player.Wait(5);
        Assert.True(Foe.IsDown());
    }

    [Fact]
    public void An_enemy_that_transforms_comes_back_as_the_other_and_keeps_its_drops()
    {
        Begin();
        Foe.m_haveDrop = [new("gold", DropType.Sion, 100, 0, false)];
        var info = Foe.param.info!;
        // These two ids make a death into a transformation: the first names the new enemy, the
        // second its card.
        info.m_change_enemy_id = "en_boushi";
        info.m_change_persona_id = "ep_boushi1";
        Foe.SkillDamage(5000, false);
        // morphStatus alone isn't enough: the change must also be over before cid and hit points
        // are read.
        Player.StepUntil(() => Foe.morphStatus == 1 && !Foe.morphNow, 10, "the transformation");
        Assert.Equal(("en_boushi", Foe.hpmax, "en_boushi_n"), (Foe.cid, Foe.hp, Foe.GetNormalMagic()!.m_id));
        Assert.StartsWith("SD_en_boushi01", Foe.GetSDModelName);
        Assert.Single(Foe.m_haveDrop);
        // The second death is a real one, with no further change of shape.
        Foe.SkillDamage(5000, false);
        Player.StepUntil(Foe.IsDown, 4, "the end of the fall");
    }

    [Fact]
    public void A_timed_transformation_swaps_the_model_and_ends_by_itself()
    {
        Begin();
        // Noted beforehand, to see that the old model returns.
        string own = Hero.GetSDModelName;
        // The shape is kept for 2 seconds, well within the 5 allowed for its end below.
        Hero.param.m_metamorInfo = new MetamorInfo { m_id = "test", m_cardId = "ps_gen01", m_keepTimeDefault = 2 };
        Hero.param.m_assetNameForMetamor = "SD_gen01";
        Controller.StartTask(Hero.DoMetamor(true, true));
        Player.StepUntil(() => Hero.paradeStatus, 3, "the transformation");
        Assert.Equal(("SD_gen01", "ps_gen01"), (Hero.GetSDModelName, Hero.GetCurrentCardId()));
        Player.StepUntil(() => !Hero.paradeStatus, 5, "its end");
        Assert.Equal(own, Hero.GetSDModelName);
    }

    [Fact]
    public void Drops_fall_once_doubled_by_an_element_advantage_and_not_from_one_who_flees()
    {
        Begin();
        Foe.m_haveDrop = [new("gold", DropType.Sion, 100, 0, false), new("gift", DropType.Present, 2, 1, true), new("card", DropType.Card, 4, 0, true)];
        OtherFoe.m_haveDrop = [new("gold", DropType.Sion, 7, 0, false)];
        // Light has the advantage over Darkness, which doubles drops whose last value is true. The
        // gold has false and stays at 100, while the single card counts as 2.
        Hero.m_element = PersonalityInfo.Element.Light;
        Foe.m_element = PersonalityInfo.Element.Darkness;
        Foe.SetHP(1);
        Hit(Hero, Magic(), Foe);
        Foe.DieIfNotDown("");
        // A fleeing enemy drops nothing, so its 7 gold never reach the total.
        OtherFoe.Escape(force: true);
        var rewards = Controller.m_rewardInterim;
        Player.Wait(.8);
        // Rewards count when the drop arrives, not at the death: nothing yet after .8 seconds,
        // everything after 1.
        Assert.Equal(0, rewards.m_numSion);
        Player.Wait(.2);
        // Foe has dropped already and OtherFoe has fled, so asking again adds nothing.
        Foe.ItemDrop();
        OtherFoe.ItemDrop();
        Assert.Equal((100, 3, 2), (rewards.m_numSion, rewards.m_numPresent, rewards.m_numCardSR));
    }

    /// <summary>
    /// Every row has the same reward type, Item, so the name alone decides the counter.
    /// </summary>
    [Theory]
    [InlineData("gold", DropType.Sion)]
    [InlineData("flt_medal", DropType.FLT)]
    [InlineData("tokusei_reric01", DropType.Relic)]
    [InlineData("submedal_zero", DropType.Zero)]
    [InlineData("submedal_kai", DropType.Sub)]
    [InlineData("pr_tea", DropType.Present)]
    public void The_item_says_which_counter_a_drop_flies_to(string item, DropType counted) =>
        Assert.Equal(counted, CharCtrl2.DropOf(new RewardInfo { m_type = RewardInfo.Type.Item, m_name = item, m_count = 5 })!.type);

    [Fact]
    public void A_frame_in_which_nothing_begins_allocates_nothing()
    {
        Begin();
        // Slow and with an empty gauge, Hero doesn't get a turn, which would allocate. Evasion,
        // poison and slowness still keep the status code of each frame busy.
        Hero.m_agi = 1;
        Hero.ResetAT(0);
        Hero.passive = new MstPassive { type = "evasion" };
        Give(Hero, "poison", 1);
        Give(Hero, "spddown", 10);
        // Lets whatever the new statuses set off at their start settle before counting.
        Player.Wait(2);
        // Auras begin a few times a second; between them lie more than ten quiet frames.
        int quiet = 0;
        for (int i = 0; i < 40; i++)
        {
            // Counts this thread only, so work of other threads can't spoil a frame.
            long before = GC.GetAllocatedBytesForCurrentThread();
            Step();
            quiet += GC.GetAllocatedBytesForCurrentThread() == before ? 1 : 0;
        }
        // Up to ten of the 40 frames may allocate, which leaves room for the auras.
        Assert.InRange(quiet, 30, 40);
    }

    [Fact]
    public void Every_magic_has_a_presentation_and_every_special_of_a_person_a_cut_in_of_its_name()
    {
        Begin();
        foreach (var magic in ParamWatcher.mst_magic_array.Where(row => row.type != ""))
        {
            // The ending _n marks a normal attack and gives the prefix N_; anything else gets S_.
            // The name serves for both the bundle and the object in it.
            string name = (magic.mst_magic_id.EndsWith("_n", StringComparison.Ordinal) ? "N_" : "S_") + magic.mst_magic_id;
            var opening = Bundle.Open(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(name)));
            Player.StepUntil(() => opening.IsDone, 5, name);
            var data = opening.Result!.Get<SceneObject>(name)!.Get<MagicData>()!;
            opening.Result.Close();
            Assert.True(data.m_damageEffect, name);
            // The damage frames must run at least 3 frames past the last hit.
            Assert.True(magic.damage_frame_total >= magic.damage_frame[^1] + 3, name);
            // Only specials that some card uses need the cut-in. Its label may be inactive at
            // first, so hidden ones are searched too.
            if (ParamWatcher.mst_persona_array.Any(card => card.special_id == magic.mst_magic_id))
                Assert.Contains(data.seq!.Owner.GetAllBelow<Label>(inactiveToo: true), label => label.Text == magic.name);
        }
    }
}
