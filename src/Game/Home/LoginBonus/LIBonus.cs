using System.Collections;

namespace GlassTide;

/// <summary>
/// The scene "LoginBonus": it loads what the page needs, keeps the loading bar moving, lets the page play and goes on as the hub would.
/// It shows <see cref="ParamWatcher.loginBonus"/>. No way of the game leads here; <c>./look gallery/loginbonus</c> does.
/// </summary>
public class LIBonus : Component
{
    public const string Scene = "LoginBonus";

    /// <summary>Steps of the bar: the scene, the controller's two and the effects.</summary>
    const int OwnSteps = 4;

    /// <summary>Write it before this component: it has to be made first.</summary>
    [Required] public ADVLIBonus adv = null!;

    [NotAuthored] public EffectSetForParticle? particleSet;
    [NotAuthored] public Phase ph;

    readonly LoadingSteps loading = new();

    public enum Phase { Controller = 0, ControllerReady = 1, SetUp = 2, SetUpDone = 5, PageLoading = 6, Playing = 7, Ended = 10, Left = 11 }

    static SceneLoader Loader => SceneLoader.s_inst!;

    protected override void OnCreated()
    {
        Loader.FadeIn(0);
        ADVCore.LoadWatchOn();
        Enter(Phase.Controller, "the guide and the week's pictures");
        adv.Init(() => Enter(Phase.ControllerReady));
        loading.Begin();
        DelayedLoading.Begin();
    }

    protected override void OnUpdate()
    {
        switch (ph)
        {
            case Phase.Controller:
                loading.Reach(adv.loadCnt + 1);
                break;
            case Phase.ControllerReady:
                Enter(Phase.SetUp, "its effects and sounds");
                StartTask(SetUp());
                break;
            case Phase.SetUpDone:
                Enter(Phase.PageLoading, "the page's \"fadein\"");
                adv.setNextFunc = CBSetNext;
                StartScript(() => Enter(Phase.Ended));
                break;
            case Phase.PageLoading when adv.fadeCtrl is { plyGN: 1 }:
                Loader.UpdateProgress(100);
                Enter(Phase.Playing);
                break;
            case Phase.PageLoading:
                loading.FollowPage(OwnSteps);
                break;
            case Phase.Ended:
                // The next scene needs some frames to load; this step must not run again meanwhile.
                Enter(Phase.Left);
                MyPageV2Kicker.GoToNext();
                break;
        }
    }

    protected override void OnDestroyed()
    {
        if (Loader)
            Loader.FadeOut(0);
        ParamWatcher.loginBonus?.Clear();
    }

    /// <summary>The page may name a scene, but the way on is the hub's.</summary>
    static void CBSetNext(string? str) { }

    void Enter(Phase next, string waitsFor = "") => Log.Phase(this, ph = next, waitsFor);

    IEnumerator SetUp()
    {
        yield return Loader.LoadAsset<SceneObject>("LogInBonusParticleEffects", null);
        particleSet = (Loader.loadedAsset as SceneObject)?.Copy(Owner).Get<EffectSetForParticle>();
        loading.Reach(OwnSteps);
        foreach (var banks in Owner.GetAllBelow<SoundZMBTypeSet>())
            yield return banks.EntryCor();
        Enter(Phase.SetUpDone);
    }

    void StartScript(Action endact)
    {
        adv.endAct = _ => endact();
        // The page begins when it is told the mode. Without an action it is told even of the current one.
        ADVCore.ChangeMode(ADVCore.Mode.LOGIN_BONUS, null);
        ADVCore.Expect("end", () => ph >= Phase.Ended);
    }
}
