/*
 * Plays card growth from the choice of a base card to the closed result, for normal, point, trait
 * and sub cards. Open brings the screen to the stage where materials are ticked and fills the
 * screen field that the other helpers read. Confirm starts the growth, and SkipUntil or SkipShow
 * taps through the show that follows. The tests note the announced price, level or remainder
 * beforehand and then compare it with the cards, the gold and the save.
 */
using GlassTide.Gallery;
using static GlassTide.CharacterCardPowUpGUI;

namespace GlassTide.Tests;

public sealed class PowerUpTests : CardTest
{
    /// <summary>
    /// Null until Open has run, so Open must be the first helper that a test calls.
    /// </summary>
    CharacterCardPowUpGUI screen = null!;

    [Fact]
    public void What_the_preview_shows_is_what_happens_and_a_double_click_feeds_once()
    {
        Open(CardPowUpMode.CPM_POWERUP, () => Nagi);
        int gold = Gold, limit = CardOf(Nagi).MaxLevel;
        // The first card belongs to the team and is refused as material, which is why three taps
        // leave a count of two.
        TapCards(Team.m_TeamMembers[0].CardOrDefault, SecondNagi, Akari);
        Assert.Equal(2, screen.selectCount);
        var preview = screen.m_powupResultRoot;
        // The texts are copied before the confirmation, because the screen rewrites its labels
        // once the cards are fed.
        string price = screen.m_needpoint.Text, promised = $"{preview.m_lvAfterbase.Text} {preview.m_spdAfterbase.Text} {preview.m_sklAfterbase.Text}";

        // The second copy of the base raises its level limit by ten; the same step is checked on
        // the card itself after the show.
        Assert.Equal("上限 +10", preview.m_lvLimit.Text);
        Player.Tap("button_powerup");
        Player.TapWhenReady("Ask/button_yes");
        // Acts as the second click of a double click. Were it to count, the gold spent would no
        // longer match the price noted above.
        screen.OnClickPowUpOK();
        Player.WaitFor("LimitBroken", 60); // a second for each level that the card gains
        Player.WaitFor("TapHint");
        Assert.Equal($"{CardOf(Nagi).Level}", screen.m_level.m_valNew.Text);
        Player.Tap("skip");
        CloseDetail();
        Await<CharacterCardPowUpGUI>();

        var card = CardOf(Nagi);
        Assert.Equal((price, promised), ($"{gold - Gold}", $"{card.Level} {card.Speed} {card.Skil}"));
        // Compares the card in memory with its entry in the save, so a growth that reached only
        // one of the two is caught.
        Assert.Equal((card.Exp, limit + 10), ((int)Saved(Nagi)!.GetLong("persona_exp"), card.MaxLevel));
        Assert.Null(Saved(Akari));
        // The used materials must be gone from the list, and the base may not be offered as its
        // own material.
        Assert.Empty(List.lstCards.Select(listed => listed.ID).Intersect([Akari, SecondNagi, Nagi]));
        Assert.False(screen.m_execut.Enabled);
        Player.Press(Key.Escape);
        AwaitScene(Character_Top.Scene);
    }

    [Fact]
    public void The_show_hands_over_to_the_card_detail_and_waits_until_that_is_closed()
    {
        Open(CardPowUpMode.CPM_POWERUP, () => Nagi);
        TapCards(Akari);
        Confirm("Ask");
        SkipUntil(static () => CardDetailLink.IsOpen);
        // The card detail learns which card to show from these static fields, so they must already
        // hold the grown card and its new level.
        Assert.Equal((Nagi, CardOf(Nagi).Level), (Character_CardDetail.SelectIDInfo.cID, Character_CardDetail.SelectIDInfo.clv));
        // The pause shows that the screen stays blocked for as long as the detail is open, and not
        // just in its first frames.
        Player.Wait(2);
        Assert.False(screen.CanAct);
        CloseDetail();
        Await<CharacterCardPowUpGUI>();
    }

    [Fact]
    public void The_shortcut_menu_leads_away_from_the_card_detail_after_a_power_up()
    {
        Open(CardPowUpMode.CPM_POWERUP, () => Nagi);
        TapCards(Akari);
        Confirm("Ask");
        SkipUntil(static () => CardDetailLink.IsOpen);
        // The menu may not be opened the moment the detail appears, so the test waits for
        // permission before calling Open.
        Player.StepUntil(ShortCutCtrl.MayOpen, 5, "that the card detail lets the shortcut menu open");
        ShortCutCtrl.Open(null);
        Player.TapWhenReady("001");
        AwaitScene(Character_TopDumy.Scene);
        Assert.Equal((Character_TopDumy.CharacterTopDumyMode.CTD_RETURN_SC, false), (Character_TopDumy.s_characterTopDumyMode, CardDetailLink.IsOpen));
    }

    [Fact]
    public void A_point_card_excludes_other_materials_and_raises_the_base_to_the_chosen_level()
    {
        Open(CardPowUpMode.CPM_POWERUP, () => Nagi);
        // The point card is ticked first, so the two later taps are refused, the one on another
        // point card included.
        TapCards(KindOf("pt_exp").ID, Akari, KindOf("pt_spd").ID);
        Assert.Equal(["pt_exp"], Team.Ticked.Select(card => card.name));
        Assert.Equal("1", List.m_cardcounter.m_card.Text);
        string reach = screen.m_powupResultRoot.m_lvPoint.Text, price = screen.m_needpoint.Text;
        var window = screen.m_windowPowupPoint.Get<window_powuppoint>()!;
        int gold = Gold;
        Player.Tap("button_powerup");
        // At the maximum the window must agree with the preview behind it. One step down then
        // gives a level that differs from the preview, which proves that the chosen level is
        // applied and not the highest.
        Player.TapWhenReady("button_max");
        Assert.Equal((reach, price), (window.m_afterlevel!.Text, window.m_needsion!.Text));
        Player.Tap("button_down");
        string level = window.m_afterlevel.Text, cost = window.m_needsion.Text, left = window.m_afterpoint!.Text;
        Player.Tap("PointWindow/button_yes");
        SkipShow();
        Assert.NotEqual(reach, level);
        // Points are stored in tenths of what is shown: 250 stored points read as "25 pt".
        Assert.Equal((level, cost, left), ($"{CardOf(Nagi).Level}", $"{gold - Gold}", $"{KindOf("pt_exp").Point / 10} pt"));
    }

    [Fact]
    public void A_point_card_as_base_takes_only_its_materials_and_gains_what_was_shown()
    {
        Open(CardPowUpMode.CPM_POWERUP, () => KindOf("pt_exp").ID);
        int points = KindOf("pt_exp").Point;
        // With a point card as base the list offers a single material here; Assert.Single returns
        // it and fails if there are more.
        TapCards(Assert.Single(List.lstCards).ID);
        string gain = screen.m_powupResultRoot.m_lvPoint.Text;
        Confirm("Ask");
        SkipShow();
        // The gain is shown in whole points too: growing from 250 to 400 stored points must have
        // been announced as "+15".
        Assert.Equal(gain, $"+{(KindOf("pt_exp").Point - points) / 10}");
        Assert.Empty(List.lstCards);
    }

    [Fact]
    public void Without_gold_nothing_is_used_up_and_the_materials_stay_ticked()
    {
        // The gold is taken away before the screen opens, so the screen starts from the empty
        // purse.
        AccountSnapshot.ChangePlayer(player => player["items"]!.Items.Single(item => item.GetText("mst_item_id") == OwnedCards.Gold)["count"] = 0);
        Open(CardPowUpMode.CPM_POWERUP, () => Nagi);
        TapCards(Akari);
        Confirm("Ask");
        Assert.Contains("強化に必要な魔素が足りません。", AwaitDialog());
        Answer(1);
        // The refusal must return to a usable screen with the tick still set, so that the player
        // can try again without choosing anew.
        Await<CharacterCardPowUpGUI>();
        Assert.NotNull(Saved(Akari));
        Assert.Equal((1, true), (screen.selectCount, screen.m_execut.Enabled));
    }

    [Fact]
    public void A_value_at_its_cap_is_told_and_the_warning_can_be_cancelled()
    {
        // Gives the card the experience of skill level 10 before the screen opens, so that the
        // skill is already full when the material is ticked.
        LocalSave.Change(owned => owned["personas"]!.Items.Single(card => card.GetText("persona_id") == Nagi)["persona_skill_exp"] =
            ParamWatcher.mst_lvup_persona_skill_array.GetExpInLv(10));
        Open(CardPowUpMode.CPM_POWERUP, () => Nagi);
        TapCards(Akari);
        Confirm("Ask");
        Assert.Contains("スキル：[F01010]10[-]/10", AwaitDialog());
        // This button declines the warning; the material must therefore still be in the save.
        Answer(1);
        Await<CharacterCardPowUpGUI>();
        Assert.NotNull(Saved(Akari));
    }

    [Fact]
    public void A_trait_grows_to_the_announced_levels_for_the_announced_relics()
    {
        // The base is picked by its trait and not by its name, because the check at the end needs
        // a trait with two steps.
        Open(CardPowUpMode.CPM_TOKUSEIUP, () => List.lstCards.First(card => property_window.HasTwoSteps(TokuseiInfo.Find(card.m_pi!.m_tokuseiId)!)).ID);
        var card = Team.GetCardItem(screen.selectPersonaIDIndex)!;
        // These are the levels announced in turn. The last growth goes from 4 straight to 6, so
        // the loop has no round for 5.
        foreach (int level in (int[])[2, 3, 4, 6])
        {
            // Read before the tap, since the counters change with the growth: 20 held and 3 needed
            // must leave 17.
            int left = relic_root.s_hasN - relic_root.s_needN;
            Assert.Equal($"{level}", screen.m_property.m_upLv.Text);
            Player.TapWhenReady("TraitGrowth/button_grow");
            Player.StepUntil(() => !screen.m_property.IsBusy);
            Assert.Equal((level, left), ((int)Saved(card.ID)!.GetLong("tokusei_lv"), ParamWatcher.GetItemCount("tokusei_reric01")));
        }
        var window = Character_CardDetail.SelectIDInfo.inst!.m_Property;
        Assert.Equal(["5", "6"], window.m_propertys.Select(row => row.m_nowLv.Text));
        Player.Tap("button_rechoose");
        Await<CharacterCardPowUpGUI>();
        Assert.Equal(0, window.openMode);
    }

    [Fact]
    public void A_sub_card_grows_with_medals_and_breaks_its_limit_with_its_copy()
    {
        Open(CardPowUpMode.CPM_SUB_POWERUP, () => KindOf("sp_sumi01").ID);
        var card = KindOf("sp_sumi01");
        int left = submedal_root.s_hasChara - submedal_root.s_needChara;
        Player.TapWhenReady("MedalGrowth/button_grow");
        Player.StepUntil(() => !screen.m_submedal.IsBusy);
        Assert.Equal((2, "2", left), (card.Level, screen.m_submedal.m_nowLv.Text, ParamWatcher.GetItemCount("submedal_sumi")));

        // Leads from the medals to a list of materials, where the copy of the sub card is the one
        // entry.
        Player.Tap("button_limit");
        Await<CharacterCardPowUpGUI>();
        TapCards(Assert.Single(List.lstCards).ID);
        Confirm("Ask");
        SkipShow();
        // With its only copy used up, the card offers no further limit break: no material is
        // counted and the button is off.
        Assert.Equal((20, "0", false), (card.MaxLevel, screen.m_materialCount.Text, screen.m_LB.Enabled));
    }

    [Fact]
    public void A_carrier_shows_the_new_level_of_its_sub_card_and_escape_waits_for_the_growth()
    {
        Open(CardPowUpMode.CPM_SUB_POWERUP, () => KindOf("sp_sumi01").ID);
        // Nagi is made to carry the sub card in memory only. The growth has to update this object
        // as well, or the carrier would go on showing level 1.
        var carried = new SubDeck.SubPersona();
        carried.Set(KindOf("sp_sumi01").scs![0]);
        CardOf(Nagi).scs = [carried];
        Player.TapWhenReady("MedalGrowth/button_grow");
        // Pressed while the growth is still running; the screen must survive it and come back able
        // to act.
        Player.Press(Key.Escape);
        Await<CharacterCardPowUpGUI>();
        Assert.Equal(2, carried.m_level);
    }

    /// <summary>
    /// Takes a function because some bases are looked up in the list, which is filled only after
    /// the screen has opened.
    /// </summary>
    void Open(CardPowUpMode mode, Func<string> baseCard)
    {
        CardRooms.OpenPowerUp(mode);
        screen = Await<CharacterCardPowUpGUI>();
        Assert.Equal(ButtonState.Disabled, screen.m_masterset.State);
        TapCards(baseCard());
        Player.Tap("button_choose");
        Await<CharacterCardPowUpGUI>();
    }

    /// <summary>
    /// The name of the question is part of the path, which tells its yes button from those of other
    /// windows.
    /// </summary>
    void Confirm(string question)
    {
        Player.Tap("button_powerup");
        Player.TapWhenReady($"{question}/button_yes");
    }

    void SkipUntil(Func<bool> isDone)
    {
        // The show starts some frames after the confirmation. Without this wait the loop would
        // find the idle phase and end before there was anything to skip.
        Player.StepUntil(() => screen.ph != EffectPhase.Idle, 5, "the show");
        while (screen.ph is EffectPhase.Fusion or EffectPhase.Results)
            Player.TapWhenReady("skip");
        Player.StepUntil(isDone);
    }

    /// <summary>Skips the show and closes the card detail, which follows it unless the base is a point card.</summary>
    void SkipShow()
    {
        // After a point card the screen itself becomes usable, otherwise the card detail opens;
        // whichever comes first ends the skipping.
        SkipUntil(() => screen.CanAct || CardDetailLink.IsOpen);
        if (CardDetailLink.IsOpen)
            CloseDetail();
        Await<CharacterCardPowUpGUI>();
    }
}
