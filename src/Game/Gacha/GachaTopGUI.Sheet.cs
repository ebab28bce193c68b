using System.Collections;
using System.Numerics;

namespace GlassTide;

// Stamp sheets. The screen fetches and builds them; the script shows them, stamps them and offers the change (ADVGacha.Panels.cs).
public partial class GachaTopGUI
{
    /// <summary>For developers: a sheet is fetched and built, but its script is left out.</summary>
    public bool isSheetTest;

    /// <summary>The parent of the sheets that are displayed.</summary>
    [Required] public SceneObject m_SheetRoot = null!;

    [Required] public TweenCtrl m_SheetBack = null!;

    /// <summary>Shown with a sheet's change button; it takes the tap that declines.</summary>
    [Required] public SceneObject m_SheetDumyBG = null!;

    /// <summary>The sheet that was received last, and the one on display.</summary>
    Json? lastsheetjson, dispsheetjson;

    GachaSheet? DisplayedSheet => m_selectSheetBanner && m_selectSheetBanner.m_sheetObject ? m_selectSheetBanner.m_sheetObject.Get<GachaSheet>() : null;

    bool HasNextSheet => JsonUtil.GetInt(lastsheetjson, "is_last_sheet") == 0;

    [Message]
    public void OnClickItemDispSheet(SceneObject go)
    {
        if (tutoProg != null || !CanAct || go.Get<GachaButton>() is not { } button)
            return;
        isSheetOn = true;
        VOXEMan.Play(OkSound);
        StartTask(dispSheetByScript(button));
    }

    [Message]
    public void OnClickItemSheetChange()
    {
        if (!m_selectSheetBanner)
            return;
        OfferChange(false);
        StartTask(_changeSheetByScript());
    }

    [Message]
    public void OnClickItemSheetNoChange()
    {
        if (!m_selectSheetBanner)
            return;
        OfferChange(false);
        AnswerScript(isChanged: false);
    }

    IEnumerator dispSheetByScript(GachaButton button)
    {
        var banner = button.m_parent!;
        m_selectSheetBanner = banner;
        yield return Call(Service.gacha_sheet(banner.m_sheetMstGachaID, false));
        if (epSt != 0)
        {
            yield return ErrDlg.OpenSAErr(epSt);
            isSheetOn = false;
            yield break;
        }
        var shown = Json.Parse(epTxt) ?? new();
        yield return DisplaySheet(shown, banner);
        if (DisplayedSheet is not { } sheet)
        {
            isSheetOn = false;
            yield break;
        }
        sheet.SetChangeButtonStatus(shown);
        isLoading = true;
        yield return Callback.Await(done => m_ADVGacha.SheetInfoScript(isSheetTest, banner.m_sheetMstGachaID, shown, done));
        isSheetOn = false;
        // A new sheet changes the banner's count of stamps, and may have started a fever.
        if (dispsheetjson != shown)
        {
            yield return RefreshList();
            LayOutList();
        }
        SendBannersToGuide();
        isLoading = false;
    }

    /// <summary>
    /// The script's last words about a draw, with its stamp. The list was fetched before them, and does not know of a sheet that the player has
    /// changed since.
    /// </summary>
    IEnumerator RemarkOnDraw()
    {
        var drawn = dispsheetjson;
        yield return Callback.Await(done => m_ADVGacha.StartGachaScript(false, lastsheetjson, done));
        if (dispsheetjson == drawn)
            yield break;
        while (!isGachasUpdated)
            yield return null;
        yield return RefreshList();
    }

    /// <summary>Takes the sheet of a draw's reply. One that is full is exchanged without a question.</summary>
    IEnumerator resultSheet(Json result)
    {
        if (m_selectSheetBanner && m_selectSheetBanner.m_sheetMstGachaID != "" && result.GetObject("sheet") is { } drawn)
        {
            yield return DisplaySheet(drawn, m_selectSheetBanner);
            if (DisplayedSheet is { } sheet && sheet.SetChangeButtonStatus(drawn))
                yield return changeSheetByScript(isManuall: false, HasNextSheet);
        }
    }

    /// <summary>Builds the banner's sheet unless it has one, and lends it to the script.</summary>
    IEnumerator DisplaySheet(Json sheetjson, GachaBanner banner)
    {
        lastsheetjson = sheetjson;
        if (!banner.m_sheetObject)
            yield return buildSheet(sheetjson, banner, isChange: false);
        if (!banner.m_sheetObject)
            yield break;
        dispsheetjson = sheetjson;
        PutOnDisplay(banner.m_sheetObject);
    }

    void PutOnDisplay(SceneObject panel)
    {
        panel.SetParent(m_SheetRoot, keepPose: false);
        panel.LocalPosition = Vector3.Zero;
        panel.Active = true;
        m_ADVGacha.gscom = panel.Get<GachaSheet>();
    }

    /// <summary>Makes a hidden sheet for the banner: the one to display, or the next. Without its bundle the banner gets none.</summary>
    IEnumerator buildSheet(Json sheetjson, GachaBanner banner, bool isChange) =>
        AssetBundleMan.Download<SceneObject>(sheetjson.GetText("assetname"), template =>
        {
            if (!template || !banner)
                return;
            var panel = template.Copy(m_SheetRoot);
            SetFonts(panel);
            var sheet = panel.Add<GachaSheet>();
            sheet.Init(sheetjson, this, nameof(OnClickItemSheetChange));
            sheet.DispOffAct = changeSheetAtDispOffDelegate;
            sheet.SetChangeButtonStatus(sheetjson);
            panel.Active = false;
            panel.SetParent(banner.m_buttonsRoot ?? banner.Owner, keepPose: false);
            if (isChange)
                banner.m_sheetChangeObject = panel;
            else
                banner.m_sheetObject = panel;
        });

    /// <summary>When a sheet has gone out of sight, the prepared one takes its place.</summary>
    void changeSheetAtDispOffDelegate()
    {
        if (m_selectSheetBanner is { } banner && banner && banner.m_sheetChangeObject)
        {
            banner.m_sheetObject?.Destroy();
            banner.m_sheetObject = banner.m_sheetChangeObject;
            banner.m_sheetChangeObject = null;
            PutOnDisplay(banner.m_sheetObject);
        }
        isSheetOn = false;
    }

    /// <summary>Asks for the next sheet and prepares it; <see cref="epSt"/> tells whether the request went through.</summary>
    IEnumerator changeSheetByScript(bool isManuall, bool isUpdate)
    {
        var banner = m_selectSheetBanner!;
        yield return Call(Service.gacha_sheet(banner.m_sheetMstGachaID, isUpdate));
        if (epSt != 0)
            yield break;
        lastsheetjson = Json.Parse(epTxt) ?? new();
        if (banner.m_sheetChangeObject)
            banner.m_sheetChangeObject.Destroy();
        banner.m_sheetChangeObject = null;
        yield return buildSheet(lastsheetjson, banner, isChange: true);
        if (isManuall)
            dispsheetjson = lastsheetjson;
    }

    IEnumerator _changeSheetByScript()
    {
        int answer = 0;
        yield return Dialogs.Ask(MsgDlg.Find("gacha_seat_renew")!, button => answer = button);
        if (answer == 0)
        {
            OfferChange(true);
            yield break;
        }
        GachaSheet.isChangeOK = false;
        yield return changeSheetByScript(isManuall: true, HasNextSheet);
        GachaSheet.isChangeOK = true;
        if (epSt == 0)
        {
            AnswerScript(isChanged: true);
            yield break;
        }
        yield return ErrDlg.OpenSAErr(epSt);
        OfferChange(true);
    }

    void OfferChange(bool offered)
    {
        DisplayedSheet?.DispChangeButton(offered);
        m_SheetDumyBG.Active = offered;
    }

    void AnswerScript(bool isChanged)
    {
        m_ADVGacha.isChangePress = isChanged;
        m_ADVGacha.isChangeAct = true;
    }
}
