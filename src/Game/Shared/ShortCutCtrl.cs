namespace GlassTide;

/// <summary>
/// The menu that leads from almost any screen straight to another. A screen calls <see cref="SetUp"/> when it starts; when it receives
/// of a choice it tidies up, fades out and calls <see cref="Jump"/>. It is off until the home screen switches it on.
/// <list type="bullet">
/// <item>here: where the player is, and the panel's coming and going</item>
/// <item>ShortCutCtrl.Buttons.cs: which buttons are grey, what they are called and where they lead</item>
/// </list>
/// </summary>
public partial class ShortCutCtrl : Component
{
    public static ShortCutCtrl? s_inst;
    public static Location location;

    /// <summary>How far the player had come in each area: its button leads back to that screen.</summary>
    public static MissionPh missionPh, eventPh, tourPh;

    public static bool bActive;

    /// <summary>On the panel's object.</summary>
    [Required] public TweenCtrl twc = null!;

    /// <summary>Names below "sounds/bgm/".</summary>
    public string m_MissionBGMStr = "", m_DeckBGMStr = "";

    public SndIDs m_SEOpen, m_SEChoice, m_SECancel;

    List<ShortCutBtn> btns = [];
    Phase ph;

    /// <summary>The chosen one, until the jump.</summary>
    ShortCutBtn? btn;

    /// <summary>The failure that the player has read of since that choice.</summary>
    int toldFailure;

    bool closeFl, pressFl, btnDownFl;
    CheckFunc? checkFunc;
    Action? notifyFunc;
    Button? kickbtn;

    static ShortCutCtrl() => World.Resetting += Forget;

    /// <summary>Whether the screen lets the menu open now.</summary>
    public delegate bool CheckFunc();

    public enum Location
    {
        MyPage, Gacha, Mission, Event, Tour, Commu, DeckTopMain, DeckTopSub, DeckMemberMain, DeckCADEdit, DeckPowUpMain, DeckTokuseiUp,
        DeckSaleMain, DeckMemberSub, DeckPowUpSub, DeckSaleSub, TourMemberMain, HomeMemberMain, FLTExchange, ItemExchange, Friend,
        DepotTop, Depot, ShopTop, Notice, Menu, MenuItemExchange, Others,

        /// <summary>Keeps the one before.</summary>
        LastLocation,
    }

    /// <summary>From <see cref="EventExtensionBase"/> on: the screens of <see cref="ShortCutCtrl_Add"/>.</summary>
    public enum MissionPh { Top, MissionSel, SupportSel, FinalCheck, Training, Comment, CommuEvent, OpponentSel, OpponentSel2, EventExtensionBase = 100 }

    enum Phase { Closed, Opening, Open, Closing }

    /// <summary>The menu, while it is switched on.</summary>
    static ShortCutCtrl? Usable => bActive && s_inst ? s_inst : null;

    public static void SetActive(bool fl) => bActive = fl;

    /// <param name="notifyFunc">Is notified that a destination was chosen, after the panel has closed.</param>
    public static void SetUp(Location location, CheckFunc? checkFunc, Action? notifyFunc)
    {
        if (Usable is not { } menu)
            return;
        menu.checkFunc = checkFunc;
        menu.notifyFunc = notifyFunc;
        SetLocation(location);
    }

    /// <summary>Asks the screen, which may already make room for the panel.</summary>
    public static bool MayOpen() => Usable is { btn: null, checkFunc: { } check } && check();

    /// <param name="button">The one that opens it: it is off while the panel is open.</param>
    public static void Open(Button? button)
    {
        if (Usable is not { ph: Phase.Closed } menu)
            return;
        if (button)
            button.Enabled = false;
        MsgDlg.OpenBg();
        menu.twc!.Owner.Active = true;
        menu.twc.Play(TweenGroup.In);
        menu.ph = Phase.Opening;
        menu.closeFl = false;
        menu.pressFl = false;
        menu.kickbtn = button;
        VOXEMan.PlayID(menu.m_SEOpen.ToString());
    }

    public static void Close()
    {
        if (Usable is not { ph: Phase.Open } menu)
            return;
        menu.twc!.Play(TweenGroup.Out);
        if (menu.kickbtn)
            menu.kickbtn.Enabled = true;
        menu.ph = Phase.Closing;
        menu.kickbtn = null;
        VOXEMan.PlayID((menu.btn ? menu.m_SEChoice : menu.m_SECancel).ToString());
    }

    public static bool IsMenuDispOn() => s_inst && s_inst.twc!.Owner.Active;

    public static void OnBtnPress()
    {
        if (Usable is { } menu)
            menu.pressFl = true;
    }

    /// <summary>The first choice stands.</summary>
    public static void OnBtnClick(ShortCutBtn chosen)
    {
        if (Usable is not { btn: null } menu)
            return;
        menu.btn = chosen;
        menu.toldFailure = 0;
    }

    /// <summary>Whether the player is to be told: a jump saves at several stations, and a full disk is told at the first.</summary>
    public static bool IsNewFailure(int status)
    {
        if (Usable is not { btn: not null } menu)
            return true;
        bool isNew = menu.toldFailure != status;
        menu.toldFailure = status;
        return isNew;
    }

    protected override void OnCreated()
    {
        if (s_inst != null)
            return;
        s_inst = this;
        btns = [.. Owner.GetAllBelow<ShortCutBtn>()];
        twc.Owner.Active = false;
        Forget();
    }

    protected override void OnUpdate()
    {
        if (ph == Phase.Open)
            Listen();
        else if (ph == Phase.Opening && !twc.IsExec())
        {
            ph = Phase.Open;
            btnDownFl = false;
        }
        else if (ph == Phase.Closing && !twc.IsExec())
        {
            ph = Phase.Closed;
            twc.Owner.Active = false;
            MsgDlg.CloseBg();
            if (btn)
                notifyFunc?.Invoke();
        }
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(s_inst, this))
        {
            s_inst = null;
            ShortCutCtrl_Add.s_MissionPhTexts = null;
            ShortCutCtrl_Add.s_NextSceneNames = null;
        }
    }

    static void Forget()
    {
        location = Location.MyPage;
        missionPh = default;
        eventPh = default;
        tourPh = default;
        bActive = false;
    }

    /// <summary>Every tap closes the panel, except one that began on a button and slipped off it.</summary>
    void Listen()
    {
        // A quick hand has chosen while the panel was still coming.
        if (closeFl || btn || Input.WasReleased(Key.Escape))
            Close();
        var touch = Input.Touches[0];
        btnDownFl |= touch.Began;
        if (btnDownFl && touch.Ended)
        {
            closeFl = !pressFl;
            pressFl = false;
            btnDownFl = false;
        }
    }
}

/// <summary>The screens that an event brings along, by their number: what the event's button then says, and their scenes.</summary>
public static class ShortCutCtrl_Add
{
    public static List<string>? s_MissionPhTexts, s_NextSceneNames;
}
