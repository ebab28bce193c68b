/*
 * Drives the medal and item exchanges, from the list of offers to a finished exchange. FetchOffers
 * loads the offers and counts the items they cost in excNeedItem, and AddOfferRows makes the rows.
 * A tap on a row hands its limits to the count window through the statics of window_powuppoint; OK
 * reads the chosen count from there and starts exchangeItem, which asks, sends the request, shows
 * the gains and rebuilds the list. m_windowMaskTop blocks OK and NO while the window moves or the
 * question is open.
 */
using System.Collections;

namespace GlassTide;

// The medal exchange and the item exchange: the offers, the count window and the exchange itself.
public partial class Ranking
{
    const string FltMedal = "flt_medal", ExchangeSound = "team_card_kyoukasuccess02";
    const int YesButton = 1;

    /// <summary>The items that the offers cost, by their ids.</summary>
    public static readonly Dictionary<string, excNeedItemInfo> excNeedItem = [];

    [Required] public SceneObject ExchangeRow = null!, ItemExchangeRow = null!;

    /// <summary>The medals held; the name and the sum of other medals that offers cost, in their group.</summary>
    [Required] public Label m_ExchangePoint = null!, m_ExchangeNameEx = null!, m_ExchangePointEx = null!;
    [Required] public SceneObject m_exchangeExObjs = null!;

    /// <summary>The count window, and a cover over it while it moves or an exchange runs.</summary>
    [Required] public TweenCtrl2 m_windowExchange = null!;
    [Required] public SceneObject m_windowMaskTop = null!;

    /// <summary>The side panel of the item exchange. It would lie over an information page.</summary>
    [Required] public SceneObject m_itemexchangeObj = null!;

    /// <summary>
    /// The row whose offer the count window shows; OK does nothing while it is unset.
    /// </summary>
    exchange_button? _eb;
    bool isExchangeItem;

    public class excNeedItemInfo
    {
        /// <summary>0 outside the item's period of use.</summary>
        public int count;

        public ItemInfo.Type type;
    }

    /// <summary>How often an offer can be taken at once. A limit of 0 is none.</summary>
    public static int MostExchanges(int owned, int price, int limit, int taken)
    {
        // A free offer counts as affordable once, which also avoids a division by zero. With 45
        // held at a price of 10, 4 are affordable; a limit of 3 with 1 taken leaves 2.
        int affordable = price > 0 ? owned / price : 1;
        return limit == 0 ? affordable : Math.Clamp(limit - taken, 0, affordable);
    }

    /// <summary>The cards that stand for the characters among the rewards of an exchange.</summary>
    public static IEnumerable<string> CardsOfNewCharacters(Json reply) =>
        from privilege in Entries(reply, "privileges")
        let rewards = Entries(privilege, "rewards")
        from character in rewards
        where TypeOf(character) == RewardInfo.Type.Chara
        let card = rewards.FirstOrDefault(reward => TypeOf(reward) == RewardInfo.Type.Card
            && ParamWatcher.mst_persona_array[Text(reward, "name")]?.mst_chara_id == Text(character, "name"))
        where card != null
        select Text(card, "name");

    [Message]
    public void OnCallExchangeButton(exchange_button row)
    {
        if (!CanAct)
            return;
        isExchangeItem = true;
        _eb = row;
        // The window's limits are in place before it is shown. With 50 held at a price of 10, no
        // limit and room for 3, the most is min(5, 3) = 3.
        window_powuppoint.s_nowSion = Owned(row.itemID);
        // Without room for a single one, the refusal says why.
        window_powuppoint.s_maxLv = Math.Min(MostExchanges(Owned(row.itemID), row.point, row.limit, row.count), Math.Max(row.room, 1));
        window_powuppoint.s_exchangeItem = row;
        StartTask(MoveWindow(open: true));
    }

    [Message]
    public void OnCallInfoButton(exchange_button row)
    {
        if (!CanAct || string.IsNullOrEmpty(row.url))
            return;
        VOXEMan.Play(ChoiceSound);
        infoPage.Open(row.url);
    }

    [Message]
    public void OnClickExchangeNO()
    {
        if (!m_windowMaskTop.Active)
            StartTask(MoveWindow(open: false));
    }

    [Message]
    public void OnClickExchangeOK()
    {
        // A count of 0, as when nothing is affordable, starts no exchange.
        if (_eb && !m_windowMaskTop.Active && window_powuppoint.s_powerUpAbsoluteLv > 0)
            StartTask(exchangeItem(_eb, window_powuppoint.s_powerUpAbsoluteLv));
    }

    static RewardInfo.Type TypeOf(Json reward) => RewardInfo.GetType(Text(reward, "reward_type"));

    static int Owned(string itemId) => excNeedItem.GetValueOrDefault(itemId)?.count ?? 0;

    IEnumerator FetchOffers(bool isUpdate)
    {
        bool takesMedals = mode.Kind == RankingMode.RM_FLTEXCHANGE;
        if (isUpdate)
        {
            // Emptied first, so that a request without a reply leaves no old offers in the list.
            accountsArray = [];
            yield return Request(Service.privilegelist(takesMedals ? null : "item"), reply =>
            {
                ParamWatcher.SetData(reply);
                accountsArray = Entries(reply, "privileges");
                if (takesMedals)
                    StartTask(GuideThroughOffers(reply));
            });
        }
        // Counted anew even without a fetch. The dictionary is static, so items of an earlier list
        // would otherwise stay in it and add to the sum in ShowMedals.
        excNeedItem.Clear();
        foreach (string id in accountsArray.Select(offer => Text(offer, "mst_item_id")).Distinct())
            excNeedItem[id] = new()
            {
                count = ParamWatcher.IsItemInTheTimeLimit(id) ? ParamWatcher.GetItemCount(id) : 0,
                type = ItemInfo.Find(id)?.m_type ?? default,
            };
        if (takesMedals)
            ShowMedals();
    }

    IEnumerator GuideThroughOffers(Json reply)
    {
        yield return GuideArrival;
        // The guide text is given only the reply, so the player's items are put into it first.
        if (ParamWatcher.playerInfo?.GetArray("items") is { } items)
            reply["items"] = items;
        Script.GetGuideText("privilegeSelect", reply);
    }

    void ShowMedals()
    {
        m_ExchangePoint.Text = $"{Owned(FltMedal)}";
        // One other medal held 3 times shows its own name and 3; two kinds with 3 and 4 share the
        // general caption and show 7. A sum of 0 hides the group.
        var others = excNeedItem.Where(item => item.Key != FltMedal && item.Value.type == ItemInfo.Type.FLTMedal).ToList();
        int total = others.Sum(item => item.Value.count);
        m_exchangeExObjs.Active = total >= 1;
        m_ExchangePointEx.Text = $"{total}";
        m_ExchangeNameEx.Text = (others is [var only] ? ItemInfo.Find(only.Key)?.m_name : null) ?? "交換アイテム";
    }

    void AddOfferRows(SceneObject template)
    {
        foreach (var (index, offer) in Page)
        {
            var row = AddPictureRow<exchange_button>(template, $"1{index:D11}");
            row.Init(offer, false);
            row.Owner.Child("button_info")?.Active = !string.IsNullOrEmpty(row.url);
        }
    }

    IEnumerator MoveWindow(bool open)
    {
        // The mask stays up for the whole move. The window's object is active before the animation
        // starts, and goes inactive only after the closing one ends.
        m_windowMaskTop.Active = true;
        m_windowExchange.Owner.Active = true;
        m_windowExchange.Play(open ? TweenGroup.In : TweenGroup.Out);
        while (m_windowExchange.IsExec())
            yield return null;
        m_windowExchange.Owner.Active = open;
        m_windowMaskTop.Active = false;
        isExchangeItem = open;
    }

    IEnumerator exchangeItem(exchange_button row, int count)
    {
        m_windowMaskTop.Active = true;
        var question = MsgDlg.Find("approve_privilegeopen")!;
        int cost = row.point * count;
        // Filled with the name, the cost, the sum held and the rest: 3 at a price of 10 with 45
        // held give 30, 45 and 15.
        question.m_message = Texts.Fill(question.m_message, row.m_itemName.Text, cost, Owned(row.itemID), Owned(row.itemID) - cost);
        bool isExchangeItemGo = false;
        yield return Dialogs.Ask(question, button => isExchangeItemGo = button == YesButton);
        if (!isExchangeItemGo)
        {
            m_windowMaskTop.Active = false;
            yield break;
        }

        // MoveWindow lowers the mask when it ends, so isLoading marks the rest of the exchange
        // until the list is rebuilt.
        isLoading = true;
        yield return MoveWindow(open: false);
        // Stays null if no reply comes: the presentation is skipped, but the list is still
        // rebuilt.
        Json? reply = null;
        yield return Request(Service.privilegeopen(row.privilegeID, count), answer => reply = answer);
        if (reply != null)
        {
            VOXEMan.Play(ExchangeSound);
            // The team is noted before SetData takes in the reply, since afterwards a character
            // just gained could pass for one already there.
            var team = ParamWatcher.charas?.Keys.ToHashSet() ?? [];
            ParamWatcher.SetData(reply);
            yield return Dialogs.Ask(MsgDlg.Find("exchange_end")!);
            foreach (string card in CardsOfNewCharacters(reply))
                yield return CharaGetCtrl.Present(card, row.cardAdditionalInfo, isInTeam: team.Contains(ParamWatcher.mst_persona_array[card]!.mst_chara_id));
        }
        var scrolled = m_ListView.Part;
        yield return BuildList(isUpdate: true);
        m_ListView.MoveTo(scrolled);
        isLoading = false;
    }
}
