using System.Globalization;
using System.Numerics;

namespace GlassTide;

// After the pick: the option panel, the list of presents and the list of boosts.
public partial class CommuSelCtrl3
{
    const int FullAffection = 100;

    /// <summary>With many CP the list would have thousands of cells.</summary>
    const int HighestBoost = 99;

    /// <summary>A boost cell's name holds this less its multiplier, so that the largest sorts first.</summary>
    const int BoostOrder = 999;

    const string GiftPrefix = "gift_", BoostPrefix = "boost_";

    /// <summary>The option panel, and the panel of both lists.</summary>
    [Required] public SceneObject select_root = null!, gift_root = null!;

    [Required] public BtnElem gift_button = null!, boost_button = null!;
    [Required] public UIGridEx gift_grid = null!;
    [Required] public ScrollView scrollview = null!;

    /// <summary>Shown in a list of boosts of which the player can pay none.</summary>
    [Required] public SceneObject boost_none = null!;

    /// <summary>Templates of the cells, and the distance between two of each.</summary>
    [Required] public SceneObject giftbase = null!, boostbase = null!;
    public float giftPitch = 104, boostPitch = 84;

    /// <summary>The presents that suit the picked character, and the chosen one.</summary>
    Json jaPresent = Json.Array();
    Json? selpre;

    /// <summary>The player has gone through the list of presents.</summary>
    bool isGift;

    public enum CheckPresentResult { OK, Special, DPMax, LvMax, Outside, Error }

    /// <summary>A talk that costs nothing has no multiplier to choose, and neither has a lesson's.</summary>
    bool OffersBoosts => TalkCost(sel_chara) > 0 && tutoProg == null;

    /// <summary>The largest multiplier that the player can pay for; 0 if there is none.</summary>
    /// <param name="presents">How many of the chosen present the player has; null without one.</param>
    public static int MaxBoost(int cp, int callCost, int talkCost, int? presents) =>
        talkCost <= 0 ? 0 : Math.Clamp(Math.Min((cp - callCost) / talkCost, presents ?? HighestBoost), 0, HighestBoost);

    public CheckPresentResult CheckPresent(string cid, Json jo) =>
        RecordOf(cid) == null ? CheckPresentResult.Error
        : !ParamWatcher.CheckUtcDateTimeRange(jo, "startdate", "enddate") ? CheckPresentResult.Outside
        : RefusesPresents(cid) ? CheckPresentResult.Special
        : CheckPresentResult.OK;

    /// <summary>The message of the option panel's buttons and of the lists' cells.</summary>
    [Message]
    public void CBButton(SceneObject go)
    {
        if (!CanAct)
            return;
        switch (go.Name)
        {
            case "button_back":
                OnClickReturn();
                break;
            case "giftbase" when ph == Phase.Gifts:
                ChooseGift(jaPresent[NumberOf(go.Parent!, GiftPrefix)]);
                break;
            case "boostbase" when ph == Phase.Boosts:
                boost_scale = BoostOrder - NumberOf(go.Parent!, BoostPrefix);
                StartTask(StartTalk());
                break;
            case "button_gift" when ph == Phase.Options:
                ResetChoice(withGift: true);
                OpenGifts();
                break;
            case "button_boost" or "button_commu" when ph == Phase.Options:
                ResetChoice(withGift: false);
                GoOn(fromSmallest: go.Name == "button_commu");
                break;
        }
    }

    static int NumberOf(SceneObject cell, string prefix) => int.Parse(cell.Name[prefix.Length..], CultureInfo.InvariantCulture);

    /// <summary>What the character's panel shows: an event has its own prices.</summary>
    int TalkCost(string cid) => JsonUtil.GetInt(mode == Mode.Event ? EntryOf(cid) : RecordOf(cid), "require_cp");

    bool RefusesPresents(string cid) =>
        JsonUtil.GetInt(RecordOf(cid), "dp") != FullAffection && fxset?.dic.GetValueOrDefault(GetCommuTypeStr(RecordOf(cid))) is { dontPresent: true };

    void OpenOptions()
    {
        jaPresent = mode == Mode.Commu ? ParamWatcher.GetPresent(sel_chara, RefusesPresents(sel_chara)) : Json.Array();
        select_root.Active = true;
        gift_button.SetActive(jaPresent.Count > 0);
        boost_button.SetActive(OffersBoosts);
        Enter(Phase.Options);
    }

    void ResetChoice(bool withGift)
    {
        selpre = null;
        boost_scale = 1;
        isGift = withGift;
    }

    /// <param name="fromSmallest">Opens the boosts at their end: who only wants to talk shall not look for X1 below 98 larger ones.</param>
    void GoOn(bool fromSmallest)
    {
        if (OffersBoosts)
            OpenBoosts(fromSmallest);
        else
            StartTask(StartTalk());
    }

    void ChooseGift(Json present)
    {
        string? refusal = CheckPresent(sel_chara, present) switch
        {
            CheckPresentResult.Special => "commutop_present_e0",
            CheckPresentResult.Error => "commutop_present_e3",
            CheckPresentResult.Outside => "commutop_present_e4",
            _ => null,
        };
        if (refusal != null)
        {
            Enter(Phase.Busy);
            ErrDlg.Open(refusal, _ => Enter(Phase.Gifts));
            return;
        }
        selpre = present;
        GoOn(fromSmallest: false);
    }

    void OpenGifts()
    {
        OpenList(Title.Gifts, giftPitch);
        foreach (var (index, present) in jaPresent.Items.Index())
        {
            var cell = AddCell(giftbase, GiftPrefix, index).Get<GiftBase>()!;
            var icon = dicIconTex.GetValueOrDefault(present.GetText("assetname"));
            if (mode == Mode.Commu)
                cell.SetData(present, Owner, icon, nameof(CBButton), CheckPresent(sel_chara, present) == CheckPresentResult.OK);
            else
                cell.SetData_mE(present, Owner, icon, nameof(CBButton));
        }
        ShowCells(Phase.Gifts, atEnd: false);
    }

    void OpenBoosts(bool fromSmallest)
    {
        int cost = TalkCost(sel_chara);
        int most = MaxBoost(ParamWatcher.player2.cp, nomination == "" ? 0 : CallCost, cost, selpre == null ? null : JsonUtil.GetInt(selpre, "count"));
        OpenList(Title.Boosts, boostPitch);
        (isGift ? adv.boost_gift_root : adv.boost_ex_root)?.Active = most > 0;
        boost_none.Active = most == 0;
        for (int scale = most; scale >= 1; scale--)
        {
            var cell = AddCell(boostbase, BoostPrefix, BoostOrder - scale).Get<BoostBase>()!;
            if (mode == Mode.Commu)
                cell.SetData(cost, scale, Owner, nameof(CBButton), active: true);
            else
                cell.SetData_mE(cost, scale, Owner, nameof(CBButton));
        }
        ShowCells(Phase.Boosts, atEnd: fromSmallest);
    }

    void OpenList(Title title, float pitch)
    {
        ListClear();
        select_root.Active = false;
        gift_root.Active = true;
        gift_grid.cellHeight = pitch;
        ShowTitle(title);
    }

    SceneObject AddCell(SceneObject template, string prefix, int number)
    {
        var cell = Telop.Place(template, gift_grid.Owner);
        cell.Name = prefix + number.ToString("0000", CultureInfo.InvariantCulture);
        return cell;
    }

    void ShowCells(Phase list, bool atEnd)
    {
        // A grid that is shown for the first time places its cells only in the next frame.
        gift_grid.onReposition = () =>
        {
            scrollview.ContentChanged();
            scrollview.MoveTo(atEnd ? Vector2.UnitY : Vector2.Zero);
        };
        gift_grid.Reposition();
        Enter(list);
    }

    void CloseList()
    {
        if (ph == Phase.Boosts && isGift)
        {
            OpenGifts();
            return;
        }
        ListClear();
        gift_root.Active = false;
        select_root.Active = true;
        ShowTitle(Traits.Title);
        Enter(Phase.Options);
    }

    void ListClear()
    {
        gift_grid.Owner.Children.ToList().ForEach(cell => cell.DestroyNow());
        adv.boost_ex_root?.Active = false;
        adv.boost_gift_root?.Active = false;
        boost_none.Active = false;
    }
}
