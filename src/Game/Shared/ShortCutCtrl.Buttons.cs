/*
 * Keeps the shortcut menu in step with where the player is, and turns a chosen button into a jump.
 * SetLocation records the place and greys the buttons; SetMissionPh then records progress for that
 * place, so the location has to be right before it is called. Jump looks the button's name up in
 * Destinations and runs its Prepare, which leaves the target in settings and static fields, and
 * then loads the hub. ToArea reads the recorded progress, so a jump to missions or events leads
 * back to the screen reached there.
 */
using static GlassTide.Character_TopDumy.CharacterTopDumyMode;
using static GlassTide.ShortCutCtrl.Location;

namespace GlassTide;

// The destinations. None is loaded from here: the hub is told what comes next, and opens it.
public partial class ShortCutCtrl
{
    /// <summary>The places of the buttons whose captions follow the player.</summary>
    const int EventPlace = 2, MissionPlace = 3;

    /// <summary>By the names of their buttons.</summary>
    static readonly Dictionary<string, Destination> Destinations = new()
    {
        ["001"] = new(ToHome, [MyPage]),
        ["002"] = new(() => To("GachaTop"), [Gacha]),
        ["003"] = new(() => ToArea(Event, eventPh, Mission_Top2.ListMode.LM_EVENT, "EventTop"), [Event]),
        ["004"] = new(() => ToArea(Mission, missionPh, Mission_Top2.ListMode.LM_STORY, "MissionTop"), [Mission]),
        ["005"] = new(() => To("CommuSelect"), [Commu]),
        ["006"] = new(() => ToDeck(CTD_DECKEDIT), [DeckTopMain, DeckTopSub, DeckMemberMain, TourMemberMain, HomeMemberMain]),
        ["007"] = new(() => ToDeck(CTD_POWERUPMAIN), [DeckTopMain, DeckTopSub, DeckPowUpMain]),
        ["008"] = new(() => ToDeck(CTD_SALEMAIN), [DeckTopMain, DeckTopSub, DeckSaleMain]),
        ["009"] = new(() => ToDeck(CTD_TOKUSEIUP), [DeckTopMain, DeckTopSub, DeckTokuseiUp]),
        ["010"] = new(() => ToDeck(CTD_TOPSUB), [DeckTopMain, DeckTopSub, DeckMemberSub, DeckPowUpSub, DeckSaleSub]),
        ["011"] = new(() => ToExchange(Ranking.RankingMode.RM_FLTEXCHANGE), [FLTExchange, Location.ShopTop]),
        ["012"] = new(() => ToExchange(Ranking.RankingMode.RM_ITEMEXCHANGE), [Location.ShopTop, ItemExchange, MenuItemExchange]),
        ["013"] = new(ToNotice, [MyPage, Notice, Menu]),
        ["014"] = new(() => To("MenuTop"), [DepotTop, Depot, Notice, Menu, HomeMemberMain]),
        ["015"] = new(() => ToDeck(CTD_DEPOTIN), [DepotTop, Depot], NeedsDepot: true),
        ["016"] = new(() => ToDeck(CTD_DEPOTOUT), [DepotTop, Depot], NeedsDepot: true),
    };

    /// <summary>The screens within the missions and the events: what the area's button says there, and what the hub calls them.</summary>
    static readonly Dictionary<MissionPh, (string Caption, string Next)> SubScreens = new()
    {
        [MissionPh.MissionSel] = ("任務選択", "MissionSel"),
        [MissionPh.SupportSel] = ("サポート選択", "SupportSel"),
        [MissionPh.FinalCheck] = ("最終確認", "FinalCheck"),
        [MissionPh.Training] = ("曜日別演習", "TrainingSelect"),
        [MissionPh.Comment] = ("情報交換", "CommentInpSelect"),
        [MissionPh.CommuEvent] = ("コミュイベント", "CommuEventSelect"),
        [MissionPh.OpponentSel] = ("対戦者選択", "Ranking"),
        [MissionPh.OpponentSel2] = ("対戦者選択", "Ranking"),
    };

    /// <param name="GreyAt">Where the player is there already, or as good as.</param>
    sealed record Destination(Action Prepare, Location[] GreyAt, bool NeedsDepot = false);

    public static void SetLocation(Location place)
    {
        // Without a usable menu the method ends before location is written, so the earlier place
        // stays in force.
        if (Usable is not { } menu)
            return;
        // LastLocation leaves the place as it is, but the loop below still runs and refreshes the
        // buttons, for example after the depot count has changed.
        if (place != LastLocation)
            location = place;
        bool hasDepot = JsonUtil.GetInt(ParamWatcher.player, "depot_count") > 0;
        foreach (var button in menu.btns)
            if (button.Get<BtnOpe>() is { } operate && Destinations.TryGetValue(button.Owner.Name, out var destination))
            {
                // Both conditions must hold. With a depot_count of 0, "015" and "016" are grey
                // everywhere; with 1 or more they are grey only at DepotTop and Depot.
                bool leads = !destination.GreyAt.Contains(location) && (hasDepot || !destination.NeedsDepot);
                operate.SetActive(leads, 0);
                operate.SetActiveColor(leads, 0);
                button.SetActive(leads);
            }
    }

    /// <summary>Notes how far the player has come in the area of the current location, and names its button after that screen.</summary>
    public static void SetMissionPh(MissionPh ph)
    {
        if (Usable is not { } menu)
            return;
        if (location is Tour or Event or Mission)
        {
            // The current area takes ph and the other two fall back to Top: FinalCheck in Mission
            // gives missionPh FinalCheck, and eventPh and tourPh Top. Outside the three areas
            // nothing is written, so progress survives a visit to the deck, say, and ToArea can
            // still lead back.
            tourPh = In(Tour);
            eventPh = In(Event);
            missionPh = In(Mission);
        }
        // Other places, a tour among them, have no button that leads back to them.
        var button = location switch { Event => menu.btns[EventPlace], Mission => menu.btns[MissionPlace], _ => null };
        if (ph >= MissionPh.EventExtensionBase)
        {
            // The distance from EventExtensionBase is the index of the caption, so base + 1 takes
            // the second one. If the list is missing or too short, the button keeps its present
            // text.
            if (ShortCutCtrl_Add.s_MissionPhTexts?.ElementAtOrDefault(ph - MissionPh.EventExtensionBase) is { } caption)
                button?.SetText(caption);
        }
        else if (ph == MissionPh.Top || ph == MissionPh.FinalCheck && location == Tour)
        {
            // Both captions are reset, as at Top neither button leads deeper. The final check of a
            // tour counts here too, because a tour has just set the event's and the mission's
            // progress to Top.
            menu.btns[MissionPlace].SetText("任務");
            menu.btns[EventPlace].SetText("イベント");
        }
        else if (SubScreens.TryGetValue(ph, out var screen))
            button?.SetText(screen.Caption);

        MissionPh In(Location area) => location == area ? ph : MissionPh.Top;
    }

    /// <summary>Leaves for the chosen destination, by way of the hub.</summary>
    public static void Jump()
    {
        string id = "";
        if (s_inst)
        {
            // The name is read before btn is cleared, since it is the only record of the choice.
            id = s_inst.btn ? s_inst.btn.Owner.Name : "";
            s_inst.btn = null;
            s_inst.checkFunc = null;
            s_inst.notifyFunc = null;
        }
        // A jump is no visit: no way back waits for its end.
        Settings.Remove(MyPageV2Kicker.BackKey);
        // Cleared before Prepare runs, so that what the destination sets up starts from a clean
        // state.
        Mission_Top2.s_places = null;
        Mission_Top2.s_opensOnStoryViews = false;
        // Prepare must come before the load, as the hub finds its target in what Prepare wrote. A
        // name that is not in the table prepares nothing, yet the hub is still loaded.
        Destinations.GetValueOrDefault(id)?.Prepare();
        Scenes.Load(MyPageV2Kicker.Scene);
    }

    static void To(string next) => Settings.SetString(MyPageV2Kicker.NextKey, next);

    static void ToHome()
    {
        // Home is expressed by the absence of a next screen, so a target left from before has to
        // go.
        Settings.Remove(MyPageV2Kicker.NextKey);
        location = MyPage;
    }

    static void ToArea(Location area, MissionPh reached, Mission_Top2.ListMode list, string top)
    {
        // Set ahead of the area's own screen, so that a SetMissionPh call on arrival is already
        // credited to this area.
        location = area;
        if (reached != MissionPh.Top)
            Settings.SetString(MyPageV2Kicker.MusicKey, s_inst!.m_MissionBGMStr);
        // Tested before SubScreens because extensions are numbered, not listed: base + 2 becomes
        // "EventExtension2".
        if (area == Event && reached >= MissionPh.EventExtensionBase)
            To($"EventExtension{reached - MissionPh.EventExtensionBase}");
        else if (SubScreens.TryGetValue(reached, out var screen))
        {
            if (reached == MissionPh.CommuEvent)
                CommuSelCtrl3.eventNew = true;
            else if (reached is MissionPh.OpponentSel or MissionPh.OpponentSel2)
            {
                // The exchanges open the same Ranking screen, so all three fields are written both
                // here and in ToExchange; one left out would keep the value of the other use.
                Ranking.s_RankingID = "pvp";
                Ranking.s_RankingFrom = Mission_Top2.Scene;
                Ranking.s_RankingMode = Ranking.RankingMode.RM_PVP;
            }
            To(screen.Next);
        }
        else
        {
            Mission_Top2.saveTabNo(Mission_Top2.loadTabNo(list));
            To(top);
        }
    }

    static void ToDeck(Character_TopDumy.CharacterTopDumyMode mode)
    {
        Character_TopDumy.s_characterTopDumyMode = mode;
        // A Prepare is only found by a name taken from the button that s_inst holds, so s_inst is
        // set whenever this runs.
        Settings.SetString(MyPageV2Kicker.MusicKey, s_inst!.m_DeckBGMStr);
        To("Character_TopDumy");
    }

    static void ToExchange(Ranking.RankingMode mode)
    {
        // Two origins are noted, one for each screen on the way back: Ranking gets the shop, and
        // the shop gets the hub.
        ShopLoader.s_ShopLoaderFrom = MyPageV2Kicker.Scene;
        Ranking.s_RankingID = "";
        Ranking.s_RankingFrom = ShopLoader.Scene;
        Ranking.s_RankingMode = mode;
        To("Ranking");
    }

    static void ToNotice()
    {
        // The next key carries only the screen's name, so the kind of page has to be set
        // separately before the hub loads.
        Webbase.displayMode = Webbase.WebDisplayMode.MENUINFO;
        To("Notice");
    }
}
