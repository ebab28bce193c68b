using System.Collections;

namespace GlassTide;

// Loads what a wave needs, one piece after the other, and then builds its fighters. The player's side is loaded once, unless the
// decks take turns.
public partial class BattleCtrl2
{
    public const string BGM_DIR = "sounds/bgm/";

    const string LeftControllerBundle = "SDBT_LeftAnimatorController", EffectsBundle = "BtlParticleEffects";
    const string EffectsProgress = "ParticleEffects", PageProgress = "AdvLoad", PageHalfwayProgress = "AdvLoad_halfway", SceneProgress = "BattleScene";

    /// <summary>With no more megabytes than this, bundles are closed as soon as their objects are made.</summary>
    const int SmallMemory = 512;

    /// <summary>The loading screen's camera; the battle's own are all below it.</summary>
    const int LoadingCameraDepth = 96;

    [NotAuthored] public SceneObject? m_bgTop;
    [NotAuthored] public Light? m_bgLight;

    /// <summary>The banks of the quest's own music; empty when it plays the usual tunes.</summary>
    [NotAuthored] public string m_mainBgmEx = "", m_bossBgmEx = "";

    /// <summary>What the last <see cref="LoadBgm"/> registered.</summary>
    string m_loadBgmRegisteredName = "";

    /// <summary>
    /// Every bundle request made while loading, also those that a fighter gives back earlier: a scene that ends without its exit must
    /// give them back, too.
    /// </summary>
    readonly List<string> bundleRequests = [];

    /// <summary>The player's side is loaded and built for this wave.</summary>
    bool BringsPlayers => b_load1st || IsMultiDeck;

    /// <summary>The deck's members and the support, if there is one.</summary>
    static IEnumerable<BattleInfo2.Character> PlayerRecords =>
        Info.m_friend is { assetName.Length: > 0 } support ? Info.m_player.Append(support) : Info.m_player;

    /// <summary>The "type: name" pairs of a scripted special's extra resources. Names that could lead out of their folder are left out.</summary>
    public static IEnumerable<(string Type, string Name)> ReadJSExtend(string text) =>
        from entry in text.Replace('\'', '"').Split(',')
        let parts = entry.Split(':', 2, StringSplitOptions.TrimEntries)
        where parts is [_, [not ('/' or '\\'), ..] name] && !name.Contains("..") && !name.Contains(':')
        select (parts[0], parts[1]);

    void LoadStart()
    {
        if (!Info.isPVP)
        {
            var relay = Info.isRelay ? Info.questInfo : null;
            int wavesDone = Info.stageIndex + (relay?.wave ?? 0);
            Hud.StartWaveTelop(Math.Max(wavesDone, 1), wavesDone + 1, relay?.waves ?? Info.GetQuestStageNum());
        }
        _InitLoadProgress();
        BeginLoading();
    }

    /// <summary>The phase comes first: a load that ends in its first step sets the next one.</summary>
    void BeginLoading()
    {
        Enter(ProcPhase.Assets_Load, LoadProc);
        StartTask(LoadAssets());
    }

    void _InitLoadProgress()
    {
        Info.ResetLoadProgress();
        foreach (var fighter in b_load1st ? Info.m_player.Concat(Info.m_enemy) : Info.m_enemy)
            PresentationsOf(fighter).ForEach(Info.AddLoadProgress);
        if (!m_particleSet)
            Info.AddLoadProgress(EffectsProgress);
        Info.AddLoadProgress(PageProgress);
        Info.AddLoadProgress(PageHalfwayProgress);
    }

    void LoadProc()
    {
        if (m_procPhase == ProcPhase.Assets_LoadEnd)
        {
            Enter(ProcPhase.Assets_Init);
            StartTask(AssetsInitCor());
        }
        else if (m_procPhase == ProcPhase.Assets_InitEnd)
            EnterAfterFrames(3, ProcPhase.Standby_Wait, StandbyProc);
    }

    protected virtual IEnumerator LoadAssets()
    {
        while (!m_advStart)
            yield return null;
        if (!b_load1st)
            yield return RefreshPlayers();
        var requests = new List<string>();
        RequestAhead(requests);
        AdvLoad(() => Info.SetLoadProgress(PageHalfwayProgress, true));
        while (!m_advLoad)
            yield return null;
        Info.SetLoadProgress(PageProgress, true);
        int index = 0;
        if (BringsPlayers)
        {
            Info.PreloadStop(true);
            while (!Info.IsPreloadFinished())
                yield return null;
            foreach (var fighter in PlayerRecords)
                yield return LoadCharacter(fighter, index++);
            Info.PreloadEnd();
            if (m_animL == null)
                yield return LoadAndHold<AnimatorController>(LeftControllerBundle, requests, controller => m_animL = controller);
        }
        foreach (var fighter in Info.m_enemy)
            yield return LoadCharacter(fighter, index++);
        if (Device.MemoryMegabytes <= SmallMemory)
        {
            ReleaseBundles();
            yield return null;
        }
        if (!b_load1st)
            UnloadUnusedVoices();
        if (!m_particleSet)
            yield return LoadAndHold<SceneObject>(EffectsBundle, requests, PlaceEffects);
        AssetBundleMan.s_inst!.UnloadArray([.. requests]);
        yield return LoadQuestMusic();
        if (Info.isTutorial && ADVLoading.s_inst)
            yield return EndLoadingPage(ADVLoading.s_inst);
        Enter(ProcPhase.Assets_LoadEnd);
    }

    /// <summary>
    /// The page spends most of its loading time on figures that are in memory already. Meanwhile the bundle loader can work through the
    /// wave's bundles at low priority, so that the fighters find them open.
    /// </summary>
    void RequestAhead(List<string> requests)
    {
        List<BattleInfo2.Character> fighters = [.. BringsPlayers ? PlayerRecords : [], .. Info.m_enemy];
        if (!m_particleSet)
            Request<SceneObject>(EffectsBundle);
        if (m_animL == null)
            Request<AnimatorController>(LeftControllerBundle);
        foreach (string name in fighters.SelectMany(PresentationsOf).Distinct())
            Request<SceneObject>(name);
        foreach (string voice in fighters.Select(fighter => fighter.voiceName).Distinct())
            Info.PreloadVoice(voice, null);

        void Request<T>(string name) where T : class => Hold(name, requests, opened => opened?.m_data?.Load<T>(name), BattleInfo2.LowPriority);
    }

    /// <summary>The players who stay from the last wave lose the skills that lasted for it, and their transformations.</summary>
    IEnumerator RefreshPlayers()
    {
        foreach (var unit in m_player)
        {
            unit.ResetAppliedSkill(false);
            if (IsMultiDeck)
                unit.ResetAppliedSkillForSpecial(false);
            if (!unit.IsDead())
                yield return RestoreModel(unit, changeMagic: true, doReposition: true, ModelEffect.Back);
        }
    }

    /// <summary>Loads a fighter's model, skill presentations and voice. The objects wait by name until the fighter is built.</summary>
    IEnumerator LoadCharacter(BattleInfo2.Character bc, int index)
    {
        Log.Debug($"Loading fighter {index}: {bc.m_id} with {bc.m_cardId}");
        if (bc.assetName != "")
            yield return LoadSDModelCor(bc.assetName, _ => Info.SetLoadProgress(bc.assetName, true));
        var requests = new List<string>();
        foreach (string name in PresentationsOf(bc))
        {
            var template = Info.PreloadFind(name)?.m_go;
            if (!template)
                yield return LoadAndHold<SceneObject>(name, requests, loaded => template = loaded);
            if (!template)
                continue;
            template.Copy(Unplaced).Name = name;
            Info.SetLoadProgress(name, true);
        }
        if (requests.Count > 0)
            bc.m_assetReqId = [.. requests];
        yield return Info.LoadVoice(bc.voiceName);
        yield return DLJSExtend(bc.GetPersonality()?.m_id);
        foreach (var assist in bc.GetAssistPersonality() ?? [])
            yield return DLJSExtend(assist?.m_id);
        yield return DLJSExtend(bc.GetMetamorInfo()?.m_cardId);
    }

    /// <summary>Loads the asset of a bundle and keeps the bundle open. One that is open already costs no frame.</summary>
    IEnumerator LoadAndHold<T>(string name, List<string> requests, Action<T?> loaded) where T : class
    {
        var container = AssetBundleMan.s_inst!.FindAsset(name);
        bool hasCome = container is { m_data.IsClosed: false };
        Hold(name, requests, _ => hasCome = true, hasCome ? BattleInfo2.LowPriority : 0);
        while (!hasCome)
            yield return null;
        container = AssetBundleMan.s_inst.FindAsset(name);
        if (!container)
            yield break;
        yield return container.LoadAsset<T>(name);
        loaded(container.AssetObj as T);
    }

    /// <summary>Requests a bundle. It stays open until <paramref name="requests"/> are released, or the scene ends.</summary>
    void Hold(string name, List<string> requests, Action<AssetBundleContainer?> opened, int priority)
    {
        string request = AssetBundleMan.s_inst!.Load(name, opened, priority);
        requests.Add(request);
        bundleRequests.Add(request);
    }

    /// <summary>Places a copy of the template in the bundle of that name. Without such a bundle nobody is called.</summary>
    static IEnumerator LoadTemplate(string name, SceneObject parent, Action<SceneObject>? placed = null) =>
        AssetBundleMan.Download<SceneObject>(name, template =>
        {
            if (!template)
                return;
            var copy = template.Copy(parent);
            copy.Name = name;
            placed?.Invoke(copy);
        });

    static List<string> PresentationsOf(BattleInfo2.Character fighter)
    {
        var names = new List<string>();
        BattleLoader2.AddCharacterAssetBundleName(names, fighter);
        return names;
    }

    void ReleaseBundles()
    {
        if (AssetBundleMan.s_inst)
            AssetBundleMan.s_inst.UnloadArray([.. bundleRequests]);
        bundleRequests.Clear();
    }

    static void UnloadUnusedVoices()
    {
        var used = PlayerRecords.Concat(Info.m_enemy).Select(fighter => fighter.voiceName);
        foreach (string voice in Info.GetLoadedVoiceDataNames().Except(used))
            Info.UnloadVoice(voice);
    }

    void PlaceEffects(SceneObject? template)
    {
        if (!template)
            return;
        var set = template.Copy(m_rootObj);
        m_particleSet = set.Get<EffectSetForParticle>();
        ADVCmds.s_particles = m_particleSet;
        Info.SetLoadProgress(EffectsProgress, true);
    }

    IEnumerator LoadQuestMusic()
    {
        if (b_load1st)
        {
            yield return LoadBgm(Info.questInfo?.bgm);
            m_mainBgmEx = m_loadBgmRegisteredName;
        }
        if (IsBossStage() && m_bossBgmEx == "")
        {
            yield return LoadBgm(Info.questInfo?.bgmBoss);
            m_bossBgmEx = m_loadBgmRegisteredName;
        }
    }

    IEnumerator LoadBgm(string? bgmName)
    {
        m_loadBgmRegisteredName = "";
        if (string.IsNullOrEmpty(bgmName))
            yield break;
        string bank = BGM_DIR + bgmName;
        yield return VOXEMan.s_inst!.DL(bank, path =>
        {
            if (!string.IsNullOrEmpty(path))
                m_loadBgmRegisteredName = VOXEMan.RegisterStreamBank(bank, bank, path, VOXEMan.soundType.BGM) ?? "";
        });
    }

    /// <summary>Fetches what the page needs to play a card's scripted special, so that the fight never waits for a download.</summary>
    static IEnumerator DLJSExtend(string? pid)
    {
        if (string.IsNullOrEmpty(pid) || ParamWatcher.GetPersonality(pid) is not { } card)
            yield break;
        if (card.GetText("special_data") is { Length: > 0 } presentation && !presentation.StartsWith("JS_", StringComparison.Ordinal))
            yield break;
        foreach (var (type, name) in ReadJSExtend(MagicInfo.Find(card.GetText("special_id"))?.m_jsExtend ?? ""))
        {
            if (type == "zmb")
                yield return Loader.DownloadFile($"sounds/story/{name}.zmb.bytes", null, useTemprary: true);
            else if (type is "tex" or "prefab" && !BundleCache.IsVersionCached($"{NetworkConfig.SAURL}{name}.bundle", NetworkConfig.SAVersion))
                yield return FetchBundle(name);
        }
    }

    static IEnumerator FetchBundle(string name)
    {
        var bundles = AssetBundleMan.s_inst!;
        bool hasCome = false;
        string request = bundles.Load(name, _ => hasCome = true, 0);
        try
        {
            while (!hasCome)
                yield return null;
        }
        finally
        {
            bundles.Unload(request);
        }
    }

    /// <summary>The tutorial's first battle loads behind the download screen, whose page has a last word to say.</summary>
    static IEnumerator EndLoadingPage(ADVLoading page)
    {
        if (page.Get<downloading_root>() is { } screen)
            yield return Callback.Await(screen.UndispBarAndText);
        var hidden = SceneObject.All<UiRoot>().Select(root => root.Camera).OfType<Camera>()
            .Where(camera => camera is { Enabled: true, Depth: < LoadingCameraDepth }).ToList();
        hidden.ForEach(camera => camera.Enabled = false);
        yield return Callback.Await(page.LoadEnd);
        hidden.ForEach(camera => camera.Enabled = true);
    }

    IEnumerator AssetsInitCor()
    {
        yield return null;
        _InitAssets();
        yield return null;
        Init();
        yield return null;
        if (b_load1st)
            yield return Callback.Await(StartPage);
        else if (IsMultiDeck)
        {
            AdvWaveInit(null);
            yield return Wait.Seconds(0.1);
        }
        Enter(ProcPhase.Assets_InitEnd);
    }

    void StartPage(Action ready)
    {
        ADVCore.CancelCmdAll();
        m_adv.SetCmdSet();
        if (Info.isTutorial)
        {
            TutorialADV.AddCmds();
            m_battleMain.AddTutorialAdvCmds();
        }
        ADVCore.ChangeMode(Info.isTutorial ? ADVCore.Mode.TUTORIAL : ADVCore.Mode.BATTLE, ready);
    }

    void _InitAssets()
    {
        if (b_load1st && Info.m_bg != "")
            InitBG();
        if (BringsPlayers)
        {
            m_playerGO = BuildSide(PlayerRecords);
            m_player = UnitsOf(m_playerGO);
        }
        m_enemyGO = BuildSide(Info.m_enemy);
        m_enemy = UnitsOf(m_enemyGO);
        // What nobody took belongs to a fighter that could not be built.
        foreach (var leftover in Unplaced.Children)
            leftover.Destroy();

        static CharCtrl2[] UnitsOf(CharacterGO[] side) => Array.ConvertAll(side, set => set.m_work!);
    }

    void InitBG()
    {
        m_bgTop = SceneObject.Find("BG_Top");
        if (!m_bgTop)
            return;
        m_bgTop.Layer = Styles.Layer("bg_0");
        m_bgLight = m_bgTop.GetBelow<Light>();
    }
}
