using System.Collections;

namespace GlassTide;

/// <summary>
/// The script controller of the battle scene. The battle sends events to the page (content/scripts/modes/battle.js) and waits for its
/// answers; the page decides which skills fire, and presents specials, the continue offer and the experience gained.
/// <list type="bullet">
/// <item>ADVBattle.cs: life cycle and keywords</item>
/// <item>ADVBattle.Data.cs: the quest and its result as the page reads them (built by <see cref="BattlePageData"/>)</item>
/// <item>ADVBattle.Events.cs: the events, and the commands that answer them</item>
/// <item>ADVBattle.End.cs: "end", which gives the screen back to the fight; the player's meter</item>
/// <item>ADVBattle.CutIns.cs: playing cut-ins</item>
/// <item>ADVBattle.Capture.cs: the cover over a battle on hold, fades, backgrounds</item>
/// <item>ADVBattle.Cast.cs, ADVBattle.Fighters.cs: loading story models, and preloading the small models</item>
/// <item>ADVBattle.Staging.cs: placing the cast, and the script camera</item>
/// <item>ADVBattle.Continue.cs: the continue offer after a defeat</item>
/// <item>ADVBattle.Texts.cs: text, skill names, assist telops and cards</item>
/// <item>ADVBattle.ExAssets.cs: extra textures and templates that a page loads</item>
/// </list>
/// </summary>
public partial class ADVBattle : CardThumbCmds<ADVBattle>
{
    /// <summary>Settings keys: with the value 1, the presentations of specials, and those of assists, are skipped.</summary>
    public const string SkipSPMagicKey = "SkipSPMagic", SkipSubMagicKey = "SkipSubMagic";

    const string EffectsBundle = "BtlParticleEffects2";
    const int GuideDepth = 56;

    /// <summary>For developers: a page to open in place of any other.</summary>
    public string devURL = "";

    /// <summary>The battle's second set of effects; null if its bundle is missing.</summary>
    [NotAuthored] public EffectSetForParticle? particleSet;

    [NotAuthored] public bool isInitOk;

    bool b_skipSPMagic, b_skipSubMagic;

    /// <summary>Sets up the guide window and loads the effects; then the action runs.</summary>
    public void Init(Action? act) => LendToGuide(GuideDepth, () =>
    {
        isInitOk = true;
        StartTask(LoadEffects(act));
    });

    public override void SetURL(string url) => base.SetURL(devURL.Length > 0 ? devURL : url);

    protected override void RegisterOwn()
    {
        RegisterEvents();
        RegisterEnd();
        RegisterCapture();
        RegisterStaging();
        RegisterContinue();
        RegisterTexts();
        RegisterExAssets();
        RegisterCardThumb();
        RegisterSel2();
        Keyword("fadein", CmdFunc_Dummy);
        Keyword("fadeout", CmdFunc_Dummy);
        Keyword("cutin", CmdFunc_PlaySpMove);
        Keyword("getBattleData", CmdFunc_SendBattleData);
        Keyword("getBattleResult", CmdFunc_SendBtlResult);
    }

    protected override void OnCreated()
    {
        b_skipSPMagic = Settings.GetInt(SkipSPMagicKey) == 1;
        b_skipSubMagic = Settings.GetInt(SkipSubMagicKey) == 1;
        SetUpCapture();
        ldAsCam = SeekParentCam(LdASPanel?.Owner);
        exBgCam = SeekParentCam(exPanel.Owner);
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        // The gallery and the tests may open this scene first.
        ADVCore.SetUp();
        ShortCutCtrl.SetActive(false);
    }

    protected override void OnUpdate()
    {
        UpdateCutIns();
        base.OnUpdate();
    }

    protected override void OnDestroyed()
    {
        ShortCutCtrl.SetActive(true);
        if (curCam)
            RestoreCamera(curCam);
        if (stg)
            stg.RemoveCamFlip();
        TearDownCapture();
        ClearExAssets();
        base.OnDestroyed();
        Texture.FreeForgotten();
    }

    protected override void TearDownShared()
    {
        GuideWin.Clear();
        base.TearDownShared();
    }

    IEnumerator LoadEffects(Action? act)
    {
        yield return Download<SceneObject>(EffectsBundle, effects => particleSet = effects?.Copy(Owner).Get<EffectSetForParticle>());
        act?.Invoke();
    }
}
