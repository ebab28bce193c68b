namespace GlassTide;

// Places a banner or a ranking row in the list. BannerFiller writes the values into it.
public partial class Mission_Top2
{
    [Required] public SceneObject m_RankingPrefab = null!;

    /// <summary>The name of the template that each banner was made from: the battle shows it again.</summary>
    readonly Dictionary<SceneObject, string> dicGO2ASName = [];

    /// <summary>What the guide's script is told about each banner.</summary>
    readonly Json labelScriptJA = Json.Array();

    /// <returns>Null if the bundle has no template, or the template no cell.</returns>
    MissionSelect_chapterCell? SetEventPrefabInfo(EntryBundle bundle, Json info, int index, selectTabNo tab)
    {
        if (bundle.Copy(m_ListGrid.Owner) is not { } banner)
            return null;
        new SceneObject(JsonUtil.GetString(info, "mst_event_id", banner.Name), banner).Add<UIGridExCellSize>();
        banner.Name = $"{JsonUtil.GetInt(info, "number", index):00000}";
        foreach (var root in BannerFiller.Descendants(banner).Where(part => part.Name == "root"))
            root.LocalPosition = default;
        foreach (var widget in banner.GetAllBelow<Widget>(inactiveToo: true))
        {
            if (widget.Get<TouchArea>())
                widget.Owner.Add<BtnElem_UIButton3>();
            else if (widget is Sprite)
                widget.Owner.Add<BtnElem_UISprite>();
        }
        dicGO2ASName[banner] = bundle.Name;
        if (banner.Get<MissionSelect_chapterCell>() is not { } cell)
            return null;

        if (tutoProg == null)
            OfferToGuide(banner, info);
        cell.EventTerget = Owner;
        cell.SetLabelsFont(m_PrefabFont);
        cell.Init(info, index, (int)selectTabNo.Count);
        new BannerFiller(cell, info, Entries(jsonObj?.GetObject("player"), "items")).Fill();
        cell.m_types[(int)tab]++;
        return cell;
    }

    /// <summary>Lets the guide's script write into the banner's labels and place things on it.</summary>
    void OfferToGuide(SceneObject banner, Json info)
    {
        Script.dicBanners.TryAdd(banner.Name, banner);
        var descriptor = info.Copy();
        descriptor["bannername"] = banner.Name;
        var labels = banner.GetAllBelow<Label>().FindAll(label => label.Owner.Name.Contains("Label_script_"));
        foreach (var label in labels)
            GuideWin.SetTextAreaEx(label, label.Owner.Add<WinText>(), banner.Name);
        ListNames("Labels", labels.ConvertAll(label => label.Owner));
        ListNames("Positions", [.. BannerFiller.Descendants(banner).Where(part => part.Name.Contains("Position_script_"))]);
        labelScriptJA.Add(descriptor);

        void ListNames(string key, List<SceneObject> parts)
        {
            if (parts.Count > 0)
                descriptor[key] = Json.Array(parts.Select(part => (Json)part.Name));
        }
    }

    void SetRankingPrefabInfo(Json ranking, Json info, SceneObject banner, selectTabNo tab)
    {
        var row = m_RankingPrefab.Copy(m_ListGrid.Owner).Get<ranking_base>()!;
        row.Owner.Name = $"{banner.Name}_{Text(info, "startdate")}";
        row.Owner.Add<UIGridExCellSize>();
        row.m_buttonInfo.Active = false;
        row.m_buttonRanking.Active = true;
        row.SetLabelsFont(m_PrefabFont);
        row.EventTerget = Owner;
        row.Init(ranking, -1, (int)selectTabNo.Count);
        row.Title.Text = JsonUtil.GetString(ranking, "label", row.Title.Text);
        BannerFiller.SetRankingInfo(row, ranking, info);
        row.m_types[(int)tab]++;
    }

    void UpdateAllEventGameObjectInfo() => BannerFiller.ShowItemCounts(m_ListGrid.Owner.GetAllBelow<Label>(inactiveToo: true));
}
