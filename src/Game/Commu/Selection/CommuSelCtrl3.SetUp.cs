using System.Collections;

namespace GlassTide;

// What each mode loads and fills in before its page starts.
public partial class CommuSelCtrl3
{
    const string TalkEffects = "CommuSel_FxSet", TrainingEffects = "TrainingSel_FxSet", ChanceTimeEffect = "ChancetimeFx_root_1";

    /// <summary>The partners' figures come first: they are seen before any icon.</summary>
    const int IconPriority = 1;

    /// <summary>A trainer's key for its effect; the service spells it so.</summary>
    const string ServiceKey = "saervice_str";

    [Required] public Label labPlace = null!;

    /// <summary>Shows the item that a call costs.</summary>
    [Required] public TextureWidget btnCallTex = null!;

    /// <summary>Effect templates by talk type, by a trainer's service, and <see cref="ChanceTimeEffect"/>.</summary>
    readonly Dictionary<string, SceneObject> dicFx = [];

    /// <summary>Icons by asset name; the screen holds each.</summary>
    readonly Dictionary<string, Texture> dicIconTex = [];

    CommuSel_FxSet? fxset;

    /// <summary>The effects of the talks load while the guide arrives.</summary>
    GameTask? effectsLoad;

    /// <summary>The icons of the call and the presents load while the page sets its stage; the pick waits for them.</summary>
    GameTask? iconsLoad;

    /// <summary>The talk type of a character's record: the key of its effect.</summary>
    public static string GetCommuTypeStr(Json? jo) => LevelGauge.Whole(JsonUtil.GetInt(jo, "commu_special"));

    static Json? RecordOf(string cid) => ParamWatcher.charas?.GetObject(cid);

    /// <summary>Call it on the way here: nobody knows yet who will come, but all of them share a few controllers.</summary>
    public static void ReadAhead()
    {
        AssetBundleMan.ReadAhead(TalkEffects);
        CModelHolder.s_inst!.ReadControllersAhead(ParamWatcher.mst_chara_array.Select(chara => DefaultModelOf(chara.mst_chara_id)));
    }

    public void SetCommuAreaPlace(string place)
    {
        if (ParamWatcher.mst_community_area_array.GetJsonObject(place) is not { } area)
            return;
        jobj!["area"] = area;
        labPlace.Text = area.GetText("name");
    }

    /// <summary>An area in the light that goes with the player's clock, as the page chooses it: lightNow in content/scripts/lib/words.js.</summary>
    public static string SceneryNow(string area) =>
        $"bg_{area}_{Clock.LocalNow.Hour switch { >= 5 and < 16 => "morning", >= 16 and < 19 => "dusk", _ => "night" }}";

    static CModelHolder.CharModelInfo DefaultModelOf(string cid)
    {
        ParamWatcher.GetDefaultModelName(cid, out string? model, out _, out string? talkAnim, out string? blendShape, out _);
        return new() { model = model, talkAnim = talkAnim, blendShape = blendShape };
    }

    IEnumerator SetUp()
    {
        yield return effectsLoad;
        yield return SetUpPlace(jobj!);
        yield return SetUpFx();
    }

    IEnumerator SetUp_mT()
    {
        yield return LoadEffectSet(TrainingEffects);
        yield return SetUpPlace(jobj!);
        yield return SetUpFx_mT();
    }

    IEnumerator SetUp_mC() => SetUpPlace(jobj!["topic"]!);

    IEnumerator SetUp_mE()
    {
        yield return SetUpPlace(jobj!);
        labChanceTime.Text = Texts.Fill(labChanceTime.Text, JsonUtil.GetDouble(ParamWatcher.settings, "chancetime_bonus") / 100);
        yield return LoadEffect(ChanceTimeEffect, ChanceTimeEffect);
        foreach (var present in ParamWatcher.GetEventPresent(jobj!.GetText("ex_mst_item_id")).Items)
            yield return LoadIcon(present.GetText("assetname"));
        yield return ShowEventPoints();
        SetUpFx_mE();
    }

    IEnumerator SetUpPlace(Json owner)
    {
        string area = owner.GetText("mst_community_area_id");
        SetCommuAreaPlace(area);
        // The page sets its stage there as soon as it has the list. A lesson's page chooses its own.
        string scenery = SceneryNow(area);
        if (tutoProg == null && (!ADVCmds.stg || ADVCmds.stg.scenery?.Place != scenery))
        {
            Backdrop.ReadPlaceAhead(scenery);
            AssetBundleMan.ReadAhead(scenery.Replace("bg_area_", "stage_")); // as stage() in content/scripts/lib/words.js names it
        }
        foreach (var banks in Owner.GetAllBelow<SoundZMBTypeSet>())
            yield return banks.EntryCor();
    }

    IEnumerator SetUpFx()
    {
        foreach (var (entry, panel) in Panels)
        {
            string cid = CharaOf(entry);
            yield return LoadEffectOf(GetCommuTypeStr(RecordOf(cid)));
            panel.SetStats(cid);
            panel.Disp(true);
            CountLoadStep();
        }
        iconsLoad?.Stop();
        iconsLoad = StartTask(LoadIcons());
    }

    IEnumerator LoadIcons()
    {
        string callIcon = ParamWatcher.GetItemAssetName(JsonUtil.GetString(jobj, "call_item_type", Cp));
        yield return LoadIcon(callIcon);
        btnCallTex.Texture = dicIconTex.GetValueOrDefault(callIcon);
        foreach (var entry in PanelEntries)
            foreach (var present in ParamWatcher.GetPresent(CharaOf(entry), false).Items)
                yield return LoadIcon(present.GetText("assetname"));
    }

    IEnumerator SetUpFx_mT()
    {
        foreach (var trainer in PanelEntries)
            if (ParamWatcher.mst_costume_array[trainer.GetText("mst_costume_id")] is { } costume)
            {
                trainer["mst_chara_id"] = costume.mst_chara_id;
                trainer["cos_type"] = costume.cos_type;
            }
        foreach (var (trainer, panel) in Panels)
        {
            yield return LoadEffectOf(trainer.GetText(ServiceKey));
            panel.SetStats_mT(trainer);
            panel.Disp(true);
            CountLoadStep();
        }
    }

    void SetUpFx_mE()
    {
        foreach (var (host, panel) in Panels)
        {
            panel.SetStats_mE(CharaOf(host), host);
            panel.Disp(true);
        }
    }

    IEnumerator LoadEffectSet(string name)
    {
        yield return AssetBundleMan.Download<SceneObject>(name, asset => fxset = asset?.Get<CommuSel_FxSet>());
        fxset?.Init();
        CountLoadStep();
    }

    IEnumerator LoadEffectOf(string type)
    {
        if (fxset?.dic.GetValueOrDefault(type) is { } entry)
            yield return LoadEffect(type, entry.assetName);
    }

    IEnumerator LoadEffect(string key, string asset)
    {
        if (dicFx.ContainsKey(key))
            yield break;
        yield return AssetBundleMan.Download<SceneObject>(asset, template =>
        {
            if (template is not null)
                dicFx[key] = template;
        });
    }

    IEnumerator LoadIcon(string asset)
    {
        if (asset == "" || dicIconTex.ContainsKey(asset))
            yield break;
        yield return AssetBundleMan.Download<Texture>(asset, icon =>
        {
            if (icon != null)
                dicIconTex[asset] = icon;
        }, IconPriority);
    }

    void ReleaseIcons()
    {
        foreach (var icon in dicIconTex.Values)
            icon.Release();
        dicIconTex.Clear();
    }
}
