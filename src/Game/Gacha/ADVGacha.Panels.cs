namespace GlassTide;

// The stamp sheet and the drawn cards belong to the gacha screen, which lends them here. Without its panel a command is done at once.
public partial class ADVGacha
{
    const int BackIn = 1, BackOut = 3, CardsIn = 6, CardsOut = 7;

    [NotAuthored] public GachaSheet? gscom;

    /// <summary>Lies behind the button that changes the sheet, and takes the tap that declines.</summary>
    [NotAuthored] public SceneObject? gsdb;

    /// <summary>The sheet's background, the list of drawn cards, and the panel of the result.</summary>
    [NotAuthored] public TweenCtrl? gsbcom, cardList, cardResult;

    /// <summary>The player has decided about the next sheet; and whether for it.</summary>
    [NotAuthored] public bool isChangeAct, isChangePress;

    void RegisterPanels()
    {
        Keyword("dispGachaSheetBack", CmdFunc_DispSheetBack);
        Keyword("undispGachaSheetBack", CmdFunc_UndispSheetBack);
        Keyword("dispGachaSheetPanel", () => ShowSheet(true));
        Keyword("undispGachaSheetPanel", () => ShowSheet(false));
        Keyword("waitGachaSheetPanel", CmdFunc_WaitSheet);
        Keyword("dispGachaChangeButton", CmdFunc_DispChangeButton);
        Keyword("undispGachaChangeButton", CmdFunc_UndispChangeButton);
        Keyword("setGachaSheetIcon", CmdFunc_SetPanelIcon);
        Keyword("startGachaSheetGetEffect", CmdFunc_GetEffect);
        Keyword("getGachaSheetData", CmdFunc_GetSheetData);
        Keyword("dispGachaCardList", () => PlayCards(cardList, CardsIn));
        Keyword("undispGachaCardList", () => PlayCards(cardList, CardsOut));
        Keyword("dispGachaCardResult", () => PlayCards(cardResult, CardsIn));
        Keyword("undispGachaCardResult", () => PlayCards(cardResult, CardsOut));
    }

    bool CmdFunc_DispSheetBack() => PlayBack(BackIn);

    bool CmdFunc_UndispSheetBack()
    {
        GachaTopGUI.isSheetOn = false;
        return PlayBack(BackOut);
    }

    bool ShowSheet(bool on)
    {
        if (!gscom)
            return true;
        nextBtn?.bDisp = !on; // the sheet has its own words for it
        gscom.Disp(on);
        return PlayBack(on ? BackIn : BackOut);
    }

    bool PlayBack(int group)
    {
        if (gsbcom)
            gsbcom.Play(group);
        return !IsAwaited || CmdFunc_WaitSheet();
    }

    /// <summary>The screen may put the next sheet in its place meanwhile.</summary>
    bool CmdFunc_WaitSheet() => !gscom || WaitUntil(() => !gscom || !gscom.IsExec());

    bool CmdFunc_DispChangeButton() => !ShowChangeButton(true) || WaitUntil(() => isChangeAct, then: () =>
    {
        isChangeAct = false;
        Reply("data", new Json { ["result"] = isChangePress });
    });

    bool CmdFunc_UndispChangeButton()
    {
        ShowChangeButton(false);
        return true;
    }

    /// <summary>False without a sheet.</summary>
    bool ShowChangeButton(bool on)
    {
        if (!gscom)
            return false;
        gscom.DispChangeButton(on);
        if (gsdb)
            gsdb.Active = on;
        return true;
    }

    bool CmdFunc_SetPanelIcon()
    {
        var sheet = gscom;
        if (!sheet)
            return true;
        bool isStamped = false;
        sheet.SetIcon(Args.Int("row") ?? 1, Args.Int("col") ?? 1, () => isStamped = true);
        return WaitUntil(() => isStamped || !sheet);
    }

    bool CmdFunc_GetEffect()
    {
        if (gscom)
            gscom.GetEffect(Args.Int("row") ?? 0, Args.Int("col") ?? 0);
        return !IsAwaited || CmdFunc_WaitSheet();
    }

    static bool CmdFunc_GetSheetData() => Reply("data", new Json());

    static bool PlayCards(TweenCtrl? cards, int group)
    {
        if (!cards)
            return true;
        cards.Play(group);
        return !IsAwaited || WaitUntil(() => !IsMoving(cards));
    }
}
