using System.Collections;
using System.Numerics;
using static GlassTide.Character_CardDetail;

namespace GlassTide;

// The drawn cards in their slots. Holding one opens its detail, any other tap leaves the result.
public partial class GachaTopGUI
{
    /// <summary>The index in <see cref="getCardsPos"/> of a single card's slot; those before it take the cards of a multi draw.</summary>
    const int SingleSlot = 10;

    const int NoCard = -1;

    /// <summary>Seconds for which a card is held before its detail opens.</summary>
    const float longPressTime = .7f;

    /// <summary>The result, and its frames for one card and for several.</summary>
    [Required] public SceneObject m_cardList = null!, m_cardList1 = null!, m_cardList10 = null!;

    [Required] public TweenCtrl m_cardResult = null!;
    [Required] public SceneObject[] getCardsPos = [];

    /// <summary>The index in <see cref="list"/> of the card that is held.</summary>
    int pressNo = NoCard;

    double pressStartTime;
    bool isDetailOpen;

    /// <summary>The back key that closes the detail must not leave the result as well.</summary>
    int detailClosedFrame = -1;

    /// <summary>The background was tapped in this frame.</summary>
    [NotAuthored] public bool isClickBG { get; set; }

    [Message] public void OnClickBG() => isClickBG = !isDetailOpen && Clock.Frame != detailClosedFrame;

    /// <summary>The pointer went down on the card of that index.</summary>
    public void OnLongPressItemMst(int n)
    {
        if (tutoProg != null || ph != Phase.Result || isDetailOpen)
            return;
        pressNo = n;
        pressStartTime = Clock.Now;
    }

    /// <summary>The pointer has let go of a card.</summary>
    public void EndHold() => pressNo = NoCard;

    public void OnReleaseItem()
    {
        EndHold();
        if (ph == Phase.Result)
            LeaveResult();
    }

    [Message]
    public void OnCloseCardDetail(SceneObject go)
    {
        isDetailOpen = false;
        detailClosedFrame = Clock.Frame;
        JoinShortcuts();
        ShortCutCtrl.SetActive(false);
        ShowCameras(true);
    }

    [Message] public void OnCloseCardDetailSC(SceneObject go) => NotifySC();

    IEnumerator InitAddTexturesSync(string id)
    {
        if (!isEffectSkip)
            yield return TeamInfo.s_inst!._SetCardTextureWithReferenceCount(id, ArtType);
    }

    void DeleteAllTextures()
    {
        if (!isEffectSkip && TeamInfo.s_inst)
            TeamInfo.s_inst._DeleteAllCardTextureWithReferenceCount();
    }

    /// <summary>Builds a card for the reveal.</summary>
    IEnumerator _GachaCard(dropitem card) => m_carddisp.InitSync(card.id, card.isNew, card.autoComposite, card.autoAction, card.cardAdditionalInfo, null);

    /// <summary>Builds a card for its slot, with the picture that was loaded beforehand.</summary>
    IEnumerator _GachaCardWithTexture(dropitem card)
    {
        yield return m_carddisp.InitSyncWithTexture(card.id, card.isNew, card.autoComposite, card.autoAction, ArtType, null);
        var (speed, level, power) = WonCard.ValuesOf(card.cardAdditionalInfo);
        m_carddisp.m_card!.InitInfo2(card.id, speed, level, power, Card.NoPoint, !IsSingle);
    }

    void PrepareResult()
    {
        m_cardList1.Active = IsSingle;
        m_cardList10.Active = !IsSingle;
        m_carddisp.ShowSkipButton(!IsSingle);
        m_ADVGacha.cardResult = m_cardResult;
        m_ADVGacha.cardList = (IsSingle ? m_cardList1 : m_cardList10).Get<TweenCtrl>();
        m_ADVGacha.cardList?.Play(TweenGroup.Rest);
    }

    /// <summary>Moves the revealed card into its slot. One of several is exchanged for a copy with the smaller picture.</summary>
    IEnumerator StoreHeldCard()
    {
        if (!IsSingle)
        {
            m_carddisp.TrashCard();
            yield return _GachaCardWithTexture(CurrentCard);
        }
        PutIntoSlot();
    }

    IEnumerator StoreRemainingCards()
    {
        if (!m_carddisp.isPop)
            yield return StoreHeldCard();
        while (!IsAllShown)
        {
            yield return _GachaCardWithTexture(CurrentCard);
            PutIntoSlot();
        }
    }

    void PutIntoSlot()
    {
        var card = m_carddisp.PopCard()!;
        int index = dropFXcount++;
        // The player owns the cards beyond the tenth all the same.
        if (index >= SingleSlot)
        {
            card.Owner.DestroyNow();
            return;
        }
        card.Owner.SetParent(getCardsPos[IsSingle ? SingleSlot : index], keepPose: false);
        card.Owner.LocalPosition = Vector3.Zero;
        card.Owner.LocalScale = Vector3.One;
        card.m_base.Enabled = true;
    }

    void ShowResult()
    {
        m_cardList.Active = true;
        m_carddisp.Owner.Active = false;
        m_UICamera.Active = true;
    }

    void ClearResult()
    {
        m_cardList.Active = false;
        foreach (var card in getCardsPos.SelectMany(slot => slot.Children).ToList())
            card.DestroyNow();
        DeleteAllTextures();
        getCharas.Clear();
        list.Clear();
    }

    void WatchHeldCard()
    {
        if (pressNo != NoCard && Clock.Now - pressStartTime > longPressTime)
            OnLongPressItem();
    }

    void OnLongPressItem()
    {
        var card = list.ElementAtOrDefault(pressNo);
        EndHold();
        if (card == null)
            return;
        isDetailOpen = true;
        ShortCutCtrl.SetActive(true);
        DescribeForDetail(card);
        StartTask(OpenDetail());
    }

    /// <summary>The result stays in sight until the detail covers it.</summary>
    IEnumerator OpenDetail()
    {
        yield return Scenes.LoadAdditive(Character_CardDetail.Scene);
        var detail = SceneObject.Find(Character_CardDetail.Scene)?.Get<Character_CardDetail>();
        while (isDetailOpen && detail && !detail.m_camera.Enabled)
            yield return null;
        ShowCameras(!isDetailOpen);
    }

    static void DescribeForDetail(dropitem card)
    {
        var details = card.cardAdditionalInfo;
        s_CardDetailMode = card.isSUB ? CardDetailMode.CM_SUB_BASE : CardDetailMode.CM_BASE;
        s_DisableTutorial = true;
        SelectIDInfo.tutoOther = CardDetailTutorialMode.CTM_NONE;
        SelectIDInfo.Begin(card.id, "");
        SelectIDInfo.clv = details.m_lv;
        SelectIDInfo.MaxLevel = details.m_maxLevel;
        SelectIDInfo.power = details.m_power;
        SelectIDInfo.speed = details.m_speed;
        SelectIDInfo.cexp = details.m_exp;
        SelectIDInfo.spexp = details.m_spdExp;
        SelectIDInfo.skexp = details.m_skillExp;
        SelectIDInfo.ti = card.ti;
    }

    void ShowCameras(bool shown)
    {
        m_UICamera.Active = shown;
        m_UICameraBG.Active = shown;
        m_ADVGacha.SwitchCamera(shown);
    }
}
