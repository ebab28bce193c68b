namespace GlassTide;

/// <summary>One offer of an exchange list: what it gives, its price, and how often it can still be had. Set m_root before <see cref="Init"/>.</summary>
public class exchange_button : ranking_button_texelem
{
    const string UnknownCurrency = "交換アイテム", UnknownCardPicture = "icon_card", DefaultPicture = "pack";

    [Required] public Card m_cardBase = null!;
    [Required] public TextureWidget m_itemTexture = null!;

    /// <summary>The names of the offer and of its currency, the price and the description.</summary>
    [Required] public Label m_name = null!, m_itemName = null!, m_point = null!, m_comment = null!;

    /// <summary>A row that only shows the offer has no button and no limit.</summary>
    public Button? m_button;

    public SceneObject? m_limitGO;
    public Label? m_limitText, m_unit;

    /// <summary>How much of the currency the player holds: it tells why the button is grey.</summary>
    public Label? Held;

    /// <summary>The offer, and the item that pays for it.</summary>
    [NotAuthored] public string privilegeID = "", itemID = "";

    /// <summary>The price of one exchange, the exchanges made, and the most that are allowed (0 for no limit).</summary>
    [NotAuthored] public int point, count, limit;

    /// <summary>How often the player has room for what it gives, as far as the server tells.</summary>
    [NotAuthored] public int room;

    /// <summary>The offer's information page.</summary>
    [NotAuthored] public string? url;

    [NotAuthored] public RewardInfo.CardAdditionalInfo? cardAdditionalInfo;
    [NotAuthored] public DispMode dispmode;

    public enum DispMode { Default, Card, Tex }

    /// <param name="jo">An entry of "privileges".</param>
    /// <param name="isButtonON">Enables the button whatever the player holds.</param>
    public void Init(Json jo, bool isButtonON)
    {
        m_name.Text = JsonUtil.GetString(jo, "title", "");
        m_comment.Text = JsonUtil.GetString(jo, "text", "");
        privilegeID = JsonUtil.GetString(jo, "mst_privilege_id", "");
        itemID = JsonUtil.GetString(jo, "mst_item_id", "");
        point = JsonUtil.GetInt(jo, "need_point");
        count = JsonUtil.GetInt(jo, "ex_count");
        limit = JsonUtil.GetInt(jo, "ex_limit");
        room = JsonUtil.GetInt(jo, "ex_room", int.MaxValue);
        url = jo["url"]?.Text;
        m_point.Text = $"{point}";
        ShowAvailability(isButtonON);

        var currency = ParamWatcher.mst_item_array[itemID];
        m_itemName.Text = currency?.name ?? UnknownCurrency;
        if (currency != null)
            m_unit?.Text = currency.unit;
        ChoosePicture(jo);
    }

    public override void SetTex(Texture? tex)
    {
        if (dispmode == DispMode.Tex)
        {
            m_itemTexture.Owner.Active = true;
            m_itemTexture.Texture = tex;
        }
        else if (dispmode == DispMode.Card)
        {
            ShowCardLoading(false);
            m_cardBase.SetTex(tex);
        }
        base.SetTex(tex);
    }

    [Message] public void OnClickInfo() => m_root?.OnCallInfoButton(this);

    [Message] public void OnClickExchange() => m_root?.OnCallExchangeButton(this);

    protected override void OnCreated()
    {
        m_itemTexture.Owner.Active = false;
        m_cardBase.Owner.Active = false;
    }

    void ShowAvailability(bool isButtonON)
    {
        if (!m_button)
            return;
        int held = Ranking.excNeedItem.GetValueOrDefault(itemID)?.count ?? 0;
        Held?.Text = $"所持 {held}";
        bool isAffordable = isButtonON || held >= point;
        m_button.Enabled = isAffordable && (limit == 0 || count < limit);
        m_limitGO?.Active = limit != 0;
        if (limit != 0)
            m_limitText?.Text = $"あと{limit - count}回";
    }

    void ChoosePicture(Json offer)
    {
        dispmode = DispMode.Tex;
        texname = JsonUtil.GetString(offer, "assetname", "");
        foreach (var reward in offer.GetArray("rewards")?.Items ?? [])
        {
            if (!string.IsNullOrEmpty(texname))
                return;
            string name = JsonUtil.GetString(reward, "name", "");
            if (RewardInfo.GetType(reward.GetText("reward_type")) != RewardInfo.Type.Card)
                texname = ItemInfo.Find(name)?.m_assetName;
            else if (PersonalityInfo.Find(name) is { } card)
                ShowCard(card, new RewardInfo.CardAdditionalInfo(reward));
            else
                texname = UnknownCardPicture;
        }
        if (string.IsNullOrEmpty(texname))
            texname = DefaultPicture;
    }

    void ShowCard(PersonalityInfo card, RewardInfo.CardAdditionalInfo values)
    {
        cardAdditionalInfo = values;
        dispmode = DispMode.Card;
        texname = Card.GetTexName(null, card.m_id, Card.ThumbTypeClass.ThumbType.MID);
        m_itemTexture.Owner.Active = false;
        m_cardBase.Owner.Active = true;
        m_cardBase.InitInfo(card, values.m_speed, values.m_lv, values.m_power, Card.NoPoint, true);
        ShowCardLoading(true);
    }

    void ShowCardLoading(bool isLoading)
    {
        m_cardBase.m_loadingRoot?.Active = isLoading;
        m_cardBase.m_loading?.Enabled = isLoading;
    }
}
