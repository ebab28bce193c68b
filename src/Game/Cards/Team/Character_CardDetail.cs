namespace GlassTide;

/// <summary>The card detail. So far it has the trait window, which it lends to other screens; its own views are not built yet.</summary>
public partial class Character_CardDetail : Component
{
    /// <summary>The name of its scene and of its object.</summary>
    public const string Scene = "Character_CardDetail";

    /// <summary>Set while its tutorial must not be offered.</summary>
    public static bool s_DisableTutorial;

    /// <summary>The mode of the next opening, and the one to come back to after the detail of a sub card.</summary>
    public static CardDetailMode s_CardDetailMode, s_MainCardDetailMode;

    /// <summary>The index of the shown card among the owned cards; -1 for none.</summary>
    public static int selectPersonaIDIndex = -1;

    /// <summary>The views of a main card and of a sub card. While there are none, nobody opens the detail.</summary>
    public Character_CardDetail_Objects[] m_objs = [];

    [Required] public property_window m_Property = null!;
    [Required] public Camera m_camera = null!;
    [Required] public SceneObject m_mask = null!;

    static Character_CardDetail() => World.ResetsStaticsOf(typeof(Character_CardDetail));

    public enum CardDetailMode
    {
        CM_LOAD, CM_COLLECTION, CM_BASE, CM_LVUP, CM_CARDSELECT, CM_SUPPORTSELECT, CM_DECKEDIT, CM_DEPOTOUT, CM_PROPERTYONLY, CM_SUB_BASE,
        CM_SUB_LVUP, CM_SUB_CARDSELECT, CM_SUB_CARDSELECT2, CM_SUB_CARDSELECT3, CM_SUB_DEPOTOUT, CM_SUB_COLLECTION,
    }

    public enum CardDetailTutorialMode { CTM_NONE, CTM_NORMAL, CTM_POWERUP, CTM_ALREADY }

    /// <summary>The card to show.</summary>
    public static partial class SelectIDInfo
    {
        /// <summary>The overlay, while it is loaded.</summary>
        public static Character_CardDetail? inst;

        public static string cname = "", cID = "";
        public static int clv, cexp, pexp, spexp, skexp, power, speed, MaxLevel;
        public static property_window.propertyInfo ti;
        public static List<SubDeck.SubPersona>? scs;
        public static CardDetailTutorialMode tutoOther;

        static SelectIDInfo() => World.ResetsStaticsOf(typeof(SelectIDInfo));
    }

    /// <summary>The index in <see cref="m_objs"/> of the current mode's view.</summary>
    public static int CardDetailModeGUINo() => s_CardDetailMode is >= CardDetailMode.CM_SUB_BASE and not CardDetailMode.CM_SUB_DEPOTOUT ? 1 : 0;

    /// <param name="cameraDepth">-1 keeps the depth.</param>
    public void DispCardDetail(int cameraDepth)
    {
        m_objs[CardDetailModeGUINo()].m_CardDetaiRoot.Active = true;
        if (cameraDepth != -1)
            m_camera.Depth = cameraDepth;
        m_camera.Enabled = true;
    }

    public void HideCardDetail()
    {
        HideViews();
        m_camera.Enabled = false;
    }

    /// <summary>Switches the mask that takes all taps.</summary>
    public void mask(bool sw) => m_mask.Active = sw;

    /// <summary>Hides the card, ready for the trait window.</summary>
    public void DispCardProperty()
    {
        HideViews();
        m_camera.Enabled = true;
    }

    /// <summary>Opens the window of the trait; <paramref name="closeCB"/> runs when it has closed.</summary>
    public void DispProperty(SceneObject? o, Action? closeCB) => m_Property.Open(property_window.Modal, true, null, closeCB);

    public void DispPropertyWithoutRelic(SceneObject? o, Action? closeCB) => m_Property.Open(property_window.Modal, false, null, closeCB);

    public void DispPropertyWithoutBGRelic(SceneObject? o, Action? closeCB) => m_Property.Open(property_window.Embedded, false, null, closeCB);

    public void HideProperty(SceneObject? o) => m_Property.Close();

    public void UpdateNowTokuseiLv(SceneObject? o, TokuseiInfo tokuseiInfo, int tlv) => m_Property.UpdateNowTokuseiLv(tokuseiInfo, tlv);

    public void PlayTGProperty(SceneObject? o, int tg) => m_Property.PlayTG(tg);

    protected override void OnCreated()
    {
        selectPersonaIDIndex = -1;
        SelectIDInfo.inst = this;
        m_Property.makeTokuseiGrowItemSets();
    }

    protected override void OnStarted() => Owner.SetParent(SceneObject.Find(nameof(DontDestroyOnLoadObjects)));

    void HideViews() => Array.ForEach(m_objs, view => view.m_CardDetaiRoot.Active = false);
}

/// <summary>The widgets of one view of the card detail.</summary>
public partial class Character_CardDetail_Objects : Component
{
    /// <summary>Active while the view is open.</summary>
    [Required] public SceneObject m_CardDetaiRoot = null!;
}
