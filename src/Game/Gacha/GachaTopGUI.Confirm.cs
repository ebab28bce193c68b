using System.Globalization;

namespace GlassTide;

// The dialog between a tap on a draw button or a ticket and the draw.
public partial class GachaTopGUI
{
    const int UsualDrawCount = 10, DrawCountLimit = 1000, UsualTutorialPrice = 3;

    /// <summary>The confirmation of the tutorial's free draw.</summary>
    [Required] public window_premiumgacha1play_title m_premium1Dlg = null!;

    /// <summary>A confirmation waits for its answer.</summary>
    bool isMsgDlgOpened;

    string m_selectedGachaID = "", m_selectedGachaType = "", m_requireItemId = "";

    /// <summary>The banner of the current draw or sheet; null for a ticket.</summary>
    GachaBanner? m_selectSheetBanner;

    /// <summary>A dialog of the table with its values.</summary>
    /// <param name="Title">Replaces the table's title unless it is empty.</param>
    /// <param name="CanDraw">False for a dialog that only says what is lacking.</param>
    public record Question(string TextId, object[] Values, string Title = "", bool CanDraw = true);

    /// <summary>How many cards a multi draw announces: the number at the end of its id.</summary>
    public static int DrawCountOf(string gachaId)
    {
        int gap = gachaId.LastIndexOf('_');
        return gap >= 0 && int.TryParse(gachaId.AsSpan(gap + 1), CultureInfo.InvariantCulture, out int count) && count < DrawCountLimit
            ? count
            : UsualDrawCount;
    }

    /// <summary>What a banner's button asks, given how much of the gacha's currency the player has.</summary>
    public static Question QuestionFor(Gacha gacha, bool isOnece, int owned)
    {
        string item = gacha.m_requireItemId;
        int price = gacha.m_requireItemCount;
        string currency = item == Jewel ? "jewel" : ItemInfo.IsGachaTicket(item) ? "ticket" : item == SupportPoint ? "support" : "event";
        string title = currency is "jewel" or "ticket" ? gacha.m_name : "";
        if (owned < price)
            return new($"gacha_{currency}_notenough", [owned], CanDraw: false);
        if (item == Jewel && price < 1)
            return new("gacha_jewel_1_free", [gacha.m_defaultRequireItemCount, owned], title);
        return isOnece || currency == "ticket"
            ? new($"gacha_{currency}_1", [price, owned], title)
            : new($"gacha_{currency}_multiple", [price, owned, DrawCountOf(gacha.m_gachaId)], title);
    }

    [Message] public void OnClickItemGacha1(SceneObject go) => OnClickItemGacha(go, isOnece: true);

    [Message] public void OnClickItemGacha2(SceneObject go) => OnClickItemGacha(go, isOnece: false);

    /// <summary>A ticket cell was tapped.</summary>
    [Message]
    public void OnPressItem(SceneObject go)
    {
        if (!CanAct || lstGachaTicketBtn.IndexOf(go) is not (>= 0 and var index))
            return;
        var (gacha, item, owned) = lstGachaTicket[index];
        int price = gacha.m_requireItemCount;
        Select(gacha, nameof(selectTabNo.Ticket), null);
        Ask(owned < price
            ? new("gacha_ticket_tab_notenough", [price, owned], CanDraw: false)
            : new("gacha_ticket_tab_1", [price, owned, owned - price], item.GetText("name")));
    }

    /// <summary>The player has confirmed the draw.</summary>
    [Message]
    public void OnClickDialogGacha()
    {
        if (!isMsgDlgOpened || IsLeaving)
            return;
        isMsgDlgOpened = false;
        BeginShow();
    }

    [Message]
    public void OnClickDialogClose()
    {
        if (!isMsgDlgOpened)
            return;
        isMsgDlgOpened = false;
        m_premium1Dlg.Owner.Active = false;
    }

    static MsgDlgCore.TextData? TextOf(Question question)
    {
        if (MsgDlg.Find(question.TextId) is not { } text)
            return null;
        text.m_message = Texts.Fill(text.m_message, question.Values);
        if (question.Title != "")
            text.m_title = question.Title;
        return text;
    }

    void OnClickItemGacha(SceneObject go, bool isOnece)
    {
        if (!CanAct || go.Get<GachaButton>() is not { m_parent: { } banner } button || FindGachaData(button.m_gachaId) is not { } gacha)
            return;
        if (tutoProg != null)
            PlayLesson(tutoNo2);
        Select(gacha, banner.m_type, banner);
        if (ItemInfo.IsInitialGachaTicket(m_requireItemId))
            AskInOwnWindow(gacha);
        else
            Ask(QuestionFor(gacha, isOnece, m_requireItemId == Jewel ? GetJewelCount() : GetItemCount(m_requireItemId)));
        VOXEMan.Play(OkSound);
    }

    void Select(Gacha gacha, string type, GachaBanner? banner)
    {
        m_selectedGachaID = gacha.m_gachaId;
        m_requireItemId = gacha.m_requireItemId;
        m_selectedGachaType = type;
        m_selectSheetBanner = banner;
    }

    void Ask(Question question)
    {
        if (TextOf(question) is not { } text)
            return;
        isMsgDlgOpened = true;
        MsgDlg.Open(text, question.CanDraw ? dialogCB_Gacha : dialogCB_JewelNotEnough, bgOpen: true);
    }

    void AskInOwnWindow(Gacha gacha)
    {
        int usualPrice = gacha.m_defaultRequireItemCount == 0 ? UsualTutorialPrice : gacha.m_defaultRequireItemCount;
        if (TextOf(new("gacha_tutorial_1", [usualPrice, GetJewelCount()], gacha.m_name)) is not { } text)
            return;
        isMsgDlgOpened = true;
        m_premium1Dlg.m_title.Text = text.m_title;
        m_premium1Dlg.m_text.Text = text.m_message;
        m_premium1Dlg.Owner.Active = true;
    }

    void dialogCB_Gacha(int res)
    {
        if (res == 0)
            OnClickDialogClose();
        else
            OnClickDialogGacha();
    }

    void dialogCB_JewelNotEnough(int res) => OnClickDialogClose();
}
