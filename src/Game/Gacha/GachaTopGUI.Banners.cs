/*
 * Turns the list reply in m_gachasJson into the cells under m_ListGrid. The task buildBanners
 * reads the gachas first, because a view is shown only if its buttons' gachas can be offered. It
 * then loads the templates it lacks, sets up the banner of each shown view, destroys the banners
 * that no shown view claimed and builds the ticket cells last. The lookups by gacha id and asset
 * name also serve taps and draws. Guide descriptors collect in labelScriptJA during the build, so
 * SendBannersToGuide has something to send only afterwards.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;

namespace GlassTide;

// Builds the cells of all tabs from the list reply. Banners are kept from one build to the next; ticket cells are made anew.
public partial class GachaTopGUI
{
    /// <summary>The gacha id of a button that only shows a sheet.</summary>
    const string SheetOnlyId = "sheetinfo";

    /// <summary>The loading screen's percentages: what banners and tickets share among them, and where each part ends.</summary>
    const int BannerShare = 80, BannersDone = 87, TicketShare = 10, TicketsDone = 97;

    /// <summary>The template of a ticket cell.</summary>
    [Required] public SceneObject ticketBtn = null!;

    public FontWeight m_PrefabFonts = FontWeight.Bold;

    /// <summary>
    /// By gacha id, in the order of the reply; ReadGachas refills it at each build.
    /// </summary>
    readonly OrderedDictionary<string, Gacha> m_gachaDic = [];
    /// <summary>
    /// By asset name, so views that share an asset share one cell, and the later view's settings
    /// win.
    /// </summary>
    readonly Dictionary<string, GachaBanner> m_bannerDic = [];
    /// <summary>
    /// Runs parallel to lstGachaTicketBtn: OnPressItem finds a tapped cell's index there and reads
    /// the ticket at the same index here.
    /// </summary>
    readonly List<GachaTicket> lstGachaTicket = [];
    readonly List<SceneObject> lstGachaTicketBtn = [];

    /// <summary>Tells the guide's script about each banner and the labels that it may write.</summary>
    readonly Json labelScriptJA = Json.Array();

    public Gacha? FindGachaData(string gachaId) => m_gachaDic.GetValueOrDefault(gachaId);

    public GachaBanner? FindBanner(string assetName) => m_bannerDic.GetValueOrDefault(assetName);

    /// <summary>
    /// Title case turns "special" into "Special", the form that the draw compares with
    /// nameof(selectTabNo.Special). If several buttons have a sheet, the last one names the
    /// banner's sheet gacha.
    /// </summary>
    public void BannerSetView(GachaBanner bn, View view)
    {
        bn.m_assetName = view.m_assetName;
        bn.m_order = view.m_order;
        bn.m_infoUrl = view.m_infoUrl;
        bn.m_buttons = view.m_buttons ?? [];
        bn.m_type = CultureInfo.InvariantCulture.TextInfo.ToTitleCase(view.m_type);
        if (bn.m_buttons.LastOrDefault(button => FindGachaData(button.m_gachaId) is { m_isSheet: > 0 }) is { } withSheet)
            bn.m_sheetMstGachaID = withSheet.m_gachaId;
    }

    /// <summary>
    /// Without a reply it ends at once and leaves the present cells as they are.
    /// </summary>
    IEnumerator buildBanners()
    {
        if (m_gachasJson == null)
            yield break;
        Loader.UpdateProgress(1);
        GuideWin.ResetWinText();
        labelScriptJA.Clear();
        m_ADVGacha.dicBanners.Clear();
        ReadGachas();
        // Marks each kept banner for removal. SetUpBanner clears the mark, so what is still marked
        // at the end has no shown view any more.
        foreach (var banner in m_bannerDic.Values)
            banner.m_destroy = true;

        var views = ReadViews();
        var shown = views.FindAll(view => view.m_enabled);
        // Requested together, they leave the bundle loader no idle frames.
        Dictionary<string, SceneObject?> templates = [];
        // Only assets without a banner are loaded. Distinct is needed because ToDictionary throws
        // on a repeated key.
        var loads = shown.Select(view => view.m_assetName).Distinct().Where(name => FindBanner(name) == null)
            .ToDictionary(name => name, name => StartTask(AssetBundleMan.Download<SceneObject>(name, template => templates[name] = template)));
        foreach (var (done, view) in shown.Index())
        {
            // Succeeds only for the first view of a newly loaded asset; a second view with that
            // asset goes straight to the banner just added.
            if (loads.Remove(view.m_assetName, out var load))
            {
                yield return load;
                AddBanner(view.m_assetName, templates.GetValueOrDefault(view.m_assetName));
            }
            // Null when the template did not arrive; the view is then left out and the build goes
            // on.
            if (FindBanner(view.m_assetName) is { } banner)
                SetUpBanner(banner, view);
            // Hidden views count in the divisor: with 5 shown of 8, the last step here gives 5 *
            // 80 / 8 = 50.
            Loader.UpdateProgress((done + 1) * BannerShare / views.Count);
        }
        Loader.UpdateProgress(BannersDone);
        RemoveUnlistedBanners();
        yield return BuildTickets();
        Loader.UpdateProgress(TicketsDone);
    }

    /// <summary>
    /// Must run before ReadViews, whose IsOffered looks gachas up here. Of entries with the same id
    /// the first is kept.
    /// </summary>
    void ReadGachas()
    {
        m_gachaDic.Clear();
        foreach (var gacha in Entries(m_gachasJson, "gachas").Select(ReadGachasGachaJson).OfType<Gacha>())
            m_gachaDic.TryAdd(gacha.m_gachaId, gacha);
        isFever = m_gachaDic.Values.Any(gacha => gacha.m_isFever) ? 1 : 0;
        m_fever_tabfx.Active = isFever == 1;
    }

    /// <summary>
    /// Ticket views are dropped, since BuildTickets works from the gachas. A view is enabled only
    /// if it has buttons and each of them is offered; one unknown gacha hides the whole banner.
    /// </summary>
    List<View> ReadViews()
    {
        var views = Entries(m_gachasJson, "view").Select(ReadGachasViewJson).OfType<View>().Where(view => view.m_type != "ticket").ToList();
        foreach (var view in views)
            view.m_enabled = view.m_buttons is { Length: > 0 } buttons && buttons.All(IsOffered);
        return views;
    }

    /// <summary>
    /// A gacha paid with an initial ticket is offered only while the player holds one; for other
    /// currencies being in the list is enough, and a lack shows up in the dialog.
    /// </summary>
    bool IsOffered(GachaBanner.Button button) =>
        button.m_gachaId == SheetOnlyId
        || FindGachaData(button.m_gachaId) is { m_requireItemId: var item } && (!ItemInfo.IsInitialGachaTicket(item) || GetItemCount(item) > 0);

    void AddBanner(string assetName, SceneObject? template)
    {
        if (!template)
            return;
        var cell = template.Copy(m_ListGrid.Owner);
        new SceneObject(assetName, cell).Add<UIGridExCellSize>();
        ReserveRoomForScaling(cell);
        SetFonts(cell);
        var banner = cell.Add<GachaBanner>();
        banner.FindParts();
        m_bannerDic[assetName] = banner;
    }

    /// <summary>The grid measures a cell by its widgets, so a sprite that pulses gets an unseen twin of its largest size.</summary>
    static void ReserveRoomForScaling(SceneObject cell)
    {
        foreach (var sprite in cell.GetAllBelow<Sprite>(inactiveToo: true))
        {
            if (sprite.Get<TweenScale>() is not { } tween)
                continue;
            // The twin is a sibling, not a child, so the tween's scaling of the sprite does not
            // reach it. A width of 100 with To.X 1.5 gives 150; fractions are cut off.
            var twin = new SceneObject(sprite.Owner.Name + "_dumy", sprite.Owner.Parent) { LocalPosition = sprite.Owner.LocalPosition }.Add<Sprite>();
            twin.Width = (int)(sprite.Width * tween.To.X);
            twin.Height = (int)(sprite.Height * tween.To.Y);
        }
    }

    void SetFonts(SceneObject root)
    {
        foreach (var label in root.GetAllBelow<Label>(inactiveToo: true).Where(label => !label.Get<AssetBundlesetterUILabelSetter>()))
            label.Weight = m_PrefabFonts;
    }

    void SetUpBanner(GachaBanner banner, View view)
    {
        banner.m_destroy = false;
        BannerSetView(banner, view);
        // Order 12 and type "Special" give "000012_Special". The name must be set before
        // OfferToGuide, which uses it as a key, and before NamesTab, which decides from it whether
        // the cell shows on the selected tab.
        banner.Owner.Name = Texts.Fill("{0:000000}_{1}", banner.m_order, banner.m_type);
        banner.ShowNewIcon(false);
        banner.Bind(this);
        if (tutoProg == null)
            OfferToGuide(banner);
        banner.Owner.Active = NamesTab(banner.Owner.Name, selectTab);
    }

    void OfferToGuide(GachaBanner banner)
    {
        var cell = banner.Owner;
        var labels = cell.GetAllBelow<Label>(inactiveToo: true).FindAll(label => label.Owner.Name.Contains("Label_script_"));
        foreach (var label in labels)
            GuideWin.SetTextAreaEx(label, label.Get<WinText>() ?? label.Owner.Add<WinText>(), cell.Name);
        m_ADVGacha.dicBanners[cell.Name] = cell;

        // Takes the raw entries of the reply rather than the parsed gachas, and copies them so
        // that the descriptor does not share them with m_gachasJson.
        var gachas = banner.m_buttons.SelectMany(button => Entries(m_gachasJson, "gachas").Where(gacha => gacha.GetText("mst_gacha_id") == button.m_gachaId));
        var descriptor = new Json { ["Gachas"] = Json.Array(gachas.Select(gacha => gacha.Copy())) };
        if (labels.Count > 0)
            descriptor["Labels"] = Json.Array(labels.Select(label => (Json)label.Owner.Name));
        descriptor["bannername"] = cell.Name;
        labelScriptJA.Add(descriptor);
    }

    void SendBannersToGuide()
    {
        if (tutoProg == null && labelScriptJA.Count > 0)
            m_ADVGacha.GetGuideText("gachaBanner2", new Json { ["Banners"] = labelScriptJA.Copy() });
    }

    void RemoveUnlistedBanners()
    {
        // ToList takes a snapshot, so entries can be removed during the loop.
        foreach (var banner in m_bannerDic.Values.Where(banner => banner.m_destroy).ToList())
        {
            m_bannerDic.Remove(banner.m_assetName);
            banner.Owner.DestroyNow();
        }
    }

    IEnumerator BuildTickets()
    {
        foreach (var cell in lstGachaTicketBtn)
            cell.DestroyNow();
        lstGachaTicketBtn.Clear();
        lstGachaTicket.Clear();
        // Newest start date first, then ascending number; remaining ties keep the order of the
        // reply because the sort is stable.
        lstGachaTicket.AddRange(m_gachaDic.Values.Select(TicketOf).OfType<GachaTicket>()
            .OrderByDescending(ticket => JsonUtil.GetInt(ticket.jo, "startdate"))
            .ThenBy(ticket => JsonUtil.GetFloat(ticket.jo, "number")));
        foreach (var (index, ticket) in lstGachaTicket.Index())
        {
            var cell = ticketBtn.Copy(m_ListGrid.Owner);
            cell.Name = Texts.Fill("{0:0000}_ticket", index);
            cell.LocalPosition = Vector3.Zero;
            cell.Active = selectTab == selectTabNo.Ticket;
            var face = cell.Get<gacha_ticketbase>()!;
            face.EventTerget = Owner;
            yield return face.Init_forTicket(ticket.jo, ticket.count);
            // Added only once its face is ready, so OnPressItem ignores taps on it until then.
            // Adding in loop order keeps both lists aligned.
            lstGachaTicketBtn.Add(cell);
            // Four tickets step through 89, 92, 94 and 97.
            Loader.UpdateProgress(BannersDone + (index + 1) * TicketShare / lstGachaTicket.Count);
        }
    }

    /// <summary>Null unless the gacha is paid with a ticket that the player has.</summary>
    static GachaTicket? TicketOf(Gacha gacha)
    {
        var item = ParamWatcher.mst_item_array.GetJsonObject(gacha.m_requireItemId);
        int count = GetItemCount(gacha.m_requireItemId);
        return item?.GetText("type") == "gacha_ticket" && count > 0 ? new(gacha, item, count) : null;
    }
}
