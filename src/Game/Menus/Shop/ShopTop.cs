/*
 * Sells extensions of the card box and leads on to the BP recovery and other screens. An extension
 * runs from OnClickButton003 to the question in m_Coution, through Answer to Extend, and ends with
 * the result in m_Done. isAnyDialog keeps CanAct false from the opening of a window until Dismiss.
 * Close leaves through the ShopLoader scene below this one, which knows where the player came
 * from.
 */
using System.Collections;
using static GlassTide.Ranking.RankingMode;

namespace GlassTide;

/// <summary>The shop: BP and room for cards in return for jewels, and the ways to the two exchanges. Open it through <see cref="ShopLoader"/>.</summary>
public class ShopTop : MenuScreen
{
    public const string Scene = "ShopTop";

    const string Extension = "pool_extension";
    /// <summary>
    /// Used only in the wording of the question. The real size comes from the server, so a
    /// different step there would make the question promise a wrong size.
    /// </summary>
    const int AddedSlots = 5;

    [Required] public ADVStd Script = null!;
    [Required] public StatusBar m_Status = null!;
    [Required] public Label m_stone = null!;

    /// <summary>The question before an extension, and the notice with one button.</summary>
    [Required] public window_normal m_Coution = null!, m_Done = null!;

    bool isReady, isReturn;

    /// <summary>One of the two windows or the BP recovery is open.</summary>
    bool isAnyDialog;

    /// <summary>The question has its answer.</summary>
    bool isPersonaExtension;

    public override bool CanAct => isReady && !isReturn && !isAnyDialog && base.CanAct;

    protected override ShortCutCtrl.Location Location => ShortCutCtrl.Location.ShopTop;

    static int BoxSize => JsonUtil.GetInt(ParamWatcher.player, "max_personas");

    [Message]
    public void OnClickButton002()
    {
        // Above the maximum a notice refuses; at the maximum, as with 10 of 10, the recovery
        // opens. If CanAct is false, OnClickBPRecover checks it again and returns.
        if (CanAct && ParamWatcher.player2.bp > ParamWatcher.player2.max_bp)
            Open(m_Done, Text("bp_recover_err_0"));
        else
            OnClickBPRecover();
    }

    [Message]
    public void OnClickButton003()
    {
        if (!CanAct)
            return;
        int price = ParamWatcher.GetUseItemCount(Extension), owned = ParamWatcher.GetUseItemCountOwn(ParamWatcher.GetUseItemMstID(Extension));
        // The limit is checked before the price, so a full box is given as the reason even when
        // the player also owns too little. Owning exactly the price is enough: 5 of 5 asks the
        // question with 0 left.
        if (BoxSize >= JsonUtil.GetInt(ParamWatcher.settings, "box_count_max"))
            Open(m_Done, Text("card_expand_err_2", BoxSize));
        else if (owned < price)
            Open(m_Done, Text("card_expand_err_1", owned, BoxSize, price));
        else
            Open(m_Coution, Text("card_expand_1", owned, owned - price, BoxSize, BoxSize + AddedSlots, price));
    }

    [Message] public void OnClickButton004() => OpenExchange(RM_FLTEXCHANGE);

    [Message] public void OnClickButton005() => OpenExchange(RM_ITEMEXCHANGE);

    [Message]
    public override void OnClickBPRecover()
    {
        if (!CanAct)
            return;
        isAnyDialog = true;
        BPRecoverSeq.StartSeq(_ =>
        {
            ShowJewels();
            isAnyDialog = false;
        }, MenuRecovery.Voluntary);
    }

    [Message]
    public override void OnClickCP()
    {
        if (!CanAct)
            return;
        PrepareVisitToTalks(ShopLoader.Scene);
        Close();
    }

    [Message]
    public void OnClickReturn()
    {
        if (CanAct)
            Close();
    }

    [Message] public void OnClickCoutionNO() => Answer(Dismiss(m_Coution));

    [Message] public void OnClickCoutionOK() => Answer(Extend());

    [Message] public void OnClickDONE() => StartTask(Dismiss(m_Done));

    protected override void NotifySC()
    {
        // Set before Close, because the loader decides by this value whether to go back or to make
        // the jump.
        ShopLoader.s_ShopLoaderFrom = ShopLoader.Shortcut;
        Close();
    }

    protected override void OnStarted()
    {
        JoinShortcuts();
        StartTask(SetUp());
    }

    static MsgDlgCore.TextData Text(string id, params object?[] values)
    {
        var text = MsgDlg.Find(id)!;

        // The texts go back to white after a coloured value, but these windows have dark letters.
        text.m_message = Texts.Fill(text.m_message, values).Replace("[FFFFFF]", "[-]");
        return text;
    }

    IEnumerator SetUp()
    {
        m_Status.Reset();
        yield return Arrive(Script);
        ShowJewels();
        Script.GetGuideText("shopTop");
        Reveal();
        isReady = true;
    }

    void ShowJewels() => m_stone.Text = $"{ParamWatcher.GetJewelCount()}";

    void OpenExchange(Ranking.RankingMode list)
    {
        if (!CanAct)
            return;
        Ranking.s_RankingFrom = ShopLoader.Scene;
        Ranking.s_RankingMode = list;
        LeaveFor(Ranking.Scene);
    }

    void Close()
    {
        isReturn = true;
        if (SceneObject.Find(ShopLoader.Scene) is { } loader)
            loader.Send(nameof(ShopLoader.ReturnCallbackFromShop), Owner);
        else
            LeaveFor(MyPageV2Kicker.Scene);
    }

    void Open(window_normal window, MsgDlgCore.TextData text)
    {
        isAnyDialog = true;
        window.Owner.Active = true;
        window.Open(text, yes: window == m_Done ? "OK" : text.m_button2, no: text.m_button1);
    }

    void Answer(IEnumerator steps)
    {
        // An iterator runs nothing until it is started, so a second answer dropped here has closed
        // no window and sent no request.
        if (isPersonaExtension)
            return;
        isPersonaExtension = true;
        StartTask(steps);
    }

    /// <summary>
    /// Both flags fall only once the window's object is off, a frame after Close; until then CanAct
    /// stays false.
    /// </summary>
    IEnumerator Dismiss(window_normal window)
    {
        window.Close();
        yield return null;
        window.Owner.Active = false;
        isAnyDialog = false;
        isPersonaExtension = false;
    }

    IEnumerator Extend()
    {
        // BoxSize reads the player's data afresh, so the old size must be taken before SetData for
        // the message to name both, say 100 and 105.
        int sizeBefore = BoxSize;
        var reply = new ServiceReply();
        yield return reply.Of(Service.item_use(Extension, null, null));
        if (reply.Status == 0)
            ParamWatcher.SetData(reply.Text);
        ShowJewels();
        // Dismiss would clear isAnyDialog and isPersonaExtension before the result is read. Closed
        // this way, both stay set until OnClickDONE.
        m_Coution.Close();
        m_Coution.Owner.Active = false;
        Open(m_Done, reply.Status == 0 ? Text("card_expand_2", sizeBefore, BoxSize) : ErrDlg.FindSAErr(reply.Status)!);
    }
}
