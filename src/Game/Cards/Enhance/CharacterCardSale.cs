using System.Collections;
using static GlassTide.Character_CardSelect;
using static GlassTide.CharacterCardSale.CardSaleMode;
using static GlassTide.TeamInfo;

namespace GlassTide;

/// <summary>Sells main cards for gold, exchanges them for medals and relics, or exchanges sub cards for blank medals.</summary>
public class CharacterCardSale : CardListHost
{
    public const string Scene = "CharacterCardSale", SubScene = "Sub_CardSale", ObjectName = "CharacterCardSale";

    /// <summary>Settings key of the mode in which the screen of the main cards was left.</summary>
    public const string ModeKey = "isSaleOrExchage";

    const string Medal = "flt_medal";

    /// <summary>For main cards the stored mode replaces it.</summary>
    public static CardSaleMode s_CardSaleMode;

    public static string s_returnSceneName = "";

    /// <summary>From the growth id of a trait to the ids of its rows, while the screen is open.</summary>
    public static Dictionary<string, List<string>>? s_tokuseiGrow;

    [Required] public ADVStd m_script = null!;

    /// <summary>The panels with the totals and the button of each mode.</summary>
    [Required] public SceneObject m_saleRoot = null!, m_exchageRoot = null!, m_subRoot = null!;

    [Required] public Button m_execut = null!, m_exchage = null!, m_subExchage = null!;

    /// <summary>What the ticked cards bring, and what the player has.</summary>
    [Required] public Label m_needpoint = null!, m_haspoint = null!, m_needmedal = null!, m_hasmedal = null!, m_getzeromedal = null!, m_haszeromedal = null!;

    [Required] public relic_root m_relicGet = null!, m_relicNow = null!;

    /// <summary>The questions about plain cards, rare cards, and rare cards with traits.</summary>
    [Required] public SceneObject m_windowCationN = null!, m_windowCationSR = null!, m_windowCationSRProperty = null!;

    [Required] public SceneObject m_windowCationExchangeN = null!, m_windowCationExchangeSR = null!, m_windowCationExchangeSRProperty = null!;

    static CharacterCardSale() => World.ResetsStaticsOf(typeof(CharacterCardSale));

    public enum CardSaleMode { CSM_SALE, CSM_EXCHANGE, CSM_SUB_EXCHANGE }

    protected override bool IsForSubCards => s_CardSaleMode == CSM_SUB_EXCHANGE;
    protected override string? Lesson => IsForSubCards ? null : "cardsale";
    protected override ShortCutCtrl.Location Location => IsForSubCards ? ShortCutCtrl.Location.DeckSaleSub : ShortCutCtrl.Location.DeckSaleMain;

    static ListMode PickingMode => s_CardSaleMode switch
    {
        CSM_SALE => ListMode.LM_SALE,
        CSM_EXCHANGE => ListMode.LM_EXCHANGE,
        _ => ListMode.LM_SUB_EXCHANGE,
    };

    public override void setButtonEnable()
    {
        foreach (var button in (Button[])[m_execut, m_exchage, m_subExchage])
            button.Enabled = selectCount > 0 && !IsLockMode;
    }

    /// <summary>Shows what the ticked cards bring.</summary>
    public void ShowYield()
    {
        m_needpoint.Text = $"{Team.GetPriceSell()}";
        m_needmedal.Text = $"{Team.GetPriceExchage()}";
        m_getzeromedal.Text = $"{Team.GetPriceExchageSub()}";
        m_relicGet.dispGetCounts(s_tokuseiGrow, property_window.ItemSets);
    }

    /// <summary>Switches between sale and exchange.</summary>
    [Message]
    public void OnClickToggle()
    {
        if (CanAct && !IsForSubCards)
            Run(Toggle());
    }

    [Message] public void OnClickGoSale() => Confirm(m_windowCationN, m_windowCationSR, m_windowCationSRProperty);

    [Message] public void OnClickGoExchage() => Confirm(m_windowCationExchangeN, m_windowCationExchangeSR, m_windowCationExchangeSRProperty);

    [Message] public void OnClickPowUpOK() => Answer(_SendData());

    [Message] public void OnClickPowUpNO() => Answer(Cancel());

    [Message] public void OnClickReturn() => Return(s_returnSceneName);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsForSubCards)
            s_CardSaleMode = Settings.GetInt(ModeKey) == (int)CSM_EXCHANGE ? CSM_EXCHANGE : CSM_SALE;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        s_tokuseiGrow = null;
    }

    protected override void InitScript(Action ready) => m_script.Init(ready);

    protected override IEnumerator initSub()
    {
        m_cardSelect.m_cardSale = this;
        m_cardSelect.m_selectMaxCount = JsonUtil.GetInt(ParamWatcher.settings, "sell_select_count", UsualSelectMax);
        s_tokuseiGrow = ParamWatcher.mst_tokusei_grow_array.GroupBy(row => row.tokusei_grow_id)
            .ToDictionary(rows => rows.Key, rows => rows.Select(row => row.mst_tokusei_grow_id).ToList());
        ShowMode();
        ShowHoldings();
        yield return ShowList(PickingMode);
    }

    void ShowMode()
    {
        CardWindows.ShowTitle(m_title, s_CardSaleMode switch { CSM_SALE => "card_sale", CSM_EXCHANGE => "card_exchange", _ => "subcard_exchange" });
        if (!IsInLesson)
            m_script.GetGuideText(s_CardSaleMode switch { CSM_SALE => "cardSale", CSM_EXCHANGE => "cardExchange", _ => "subCardExchange" });
        m_saleRoot.Active = false;
        m_exchageRoot.Active = false;
        CardWindows.ShowWindow(s_CardSaleMode switch { CSM_SALE => m_saleRoot, CSM_EXCHANGE => m_exchageRoot, _ => m_subRoot });
    }

    void ShowHoldings()
    {
        ShowCardCount();
        m_haspoint.Text = $"{ParamWatcher.GetItemCount(OwnedCards.Gold)}";
        m_hasmedal.Text = $"{ParamWatcher.GetItemCount(Medal)}";
        m_haszeromedal.Text = $"{ParamWatcher.GetItemCount(submedal_root.ZeroMedal)}";
        m_relicNow.dispHasCounts();
    }

    IEnumerator Toggle()
    {
        Team.ClearNormalSelect();
        yield return m_cardSelect.fadeWhite(true);
        s_CardSaleMode = s_CardSaleMode == CSM_SALE ? CSM_EXCHANGE : CSM_SALE;
        Settings.SetInt(ModeKey, (int)s_CardSaleMode);
        yield return ShowList(PickingMode);
        ShowMode();
        yield return m_cardSelect.fadeWhite(false);
        Resume();
    }

    void Confirm(SceneObject plain, SceneObject rare, SceneObject rareWithTraits)
    {
        if (!CanAct || selectCount == 0)
            return;
        var cards = Team.Ticked.ToList();
        Run(Ask(SubCardCaution() ?? (!cards.Exists(OwnedCards.IsRare) ? plain : cards.Exists(OwnedCards.HasTrait) ? rareWithTraits : rare)));
    }

    IEnumerator Cancel()
    {
        yield return m_cardSelect.fadeBrack(true);
        yield return BackToPicking(keepsPosition: true);
        Resume();
    }

    IEnumerator BackToPicking(bool keepsPosition)
    {
        m_cardSelect._isListViewPosition = keepsPosition;
        yield return ShowList(PickingMode);
        yield return m_cardSelect.fadeBrack(false);
    }

    IEnumerator _SendData()
    {
        int answer = Dialogs.GoOn;
        if (s_CardSaleMode == CSM_EXCHANGE && relic_root.isExchageOver())
            yield return Dialogs.Ask(MsgDlg.Find("tokusei_item_max")!, button => answer = button);
        if (answer != Dialogs.GoOn)
        {
            yield return Cancel();
            yield break;
        }
        yield return m_cardSelect.fadeBrack(true);
        var cards = Team.Ticked.Where(MayGo).ToList();
        string?[] ids = [.. cards.Select(card => card.ID)];
        var reply = new ServiceReply();
        var operation = s_CardSaleMode == CSM_EXCHANGE ? Service.cardexchange(ids) : Service.cardsell(ids, IsForSubCards);
        yield return reply.Of(operation);
        if (reply.Status == 0)
            Take(reply.Body, cards);
        yield return BackToPicking(keepsPosition: reply.Status != 0);
        yield return ErrDlg.OpenSAErr(reply.Status);
        Resume();
    }

    static bool MayGo(MemberCards card) => s_CardSaleMode switch
    {
        CSM_SALE => card.m_pi!.m_sellOk != 0,
        CSM_EXCHANGE => card.m_pi!.m_exchangeOk != 0,
        _ => true,
    };

    void Take(Json reply, List<MemberCards> sent)
    {
        VOXEMan.SetVolume(VOXEMan.Play("team_card_sell"), 1);
        OwnedCards.Merge(reply);
        if (reply.Has("personas") || IsForSubCards && reply.Has("subpersonas"))
            sent.ForEach(card => OwnedCards.GiveUp(card));
        Team.ClearNormalSelect();
        ShowHoldings();
    }
}
