using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// The screen for long loads: a bar, a line to read, and with an <see cref="ADVLoading"/> beside it somebody who keeps the player company.
/// The scene loader shows it in place of the ferry while it is the loader's <see cref="SceneLoader.m_LoadingGUID"/>.
/// </summary>
public class downloading_root : Component, IDownloadScreen
{
    /// <summary>What the company says.</summary>
    public static readonly string[] download_sound_files =
        ["002_c006", "sys_sorane_loading", "sorane_attack_sp02", "002_c002", "002_c021", "002_c025", "002_c026", "002_c010", "sorane_start"];

    public static downloading_root? s_inst;

    [Required] public Label m_persent = null!;
    [Required] public Sprite m_loadingBar = null!;

    /// <summary>The bar's object, with a tween control of its own.</summary>
    [Required] public SceneObject m_progress = null!;

    /// <summary>A copy of one of the lines is shown below <see cref="m_positonText"/>.</summary>
    public SceneObject[] m_loadingtextBases = [];
    public SceneObject? m_positonText;

    /// <summary>The caption and the bar, for <see cref="UndispBarAndText"/>.</summary>
    public TweenCtrl? m_twcLoading, m_twcLoadingPartsRoot;

    List<TweenCtrl> m_tweens = [];
    TweenCtrl? m_tweensProgress;
    ADVLoading? adv;
    SceneObject? loadingtextBases1;
    int oldNo, newNo, nowPersent;
    bool isPlay;

    /// <summary>Fetches what the company needs and lets her begin; then the action runs.</summary>
    public void Init(Action? act) => StartTask(SetUp(act));

    public void PlayTween(int no)
    {
        if (isPlay)
            return;
        isPlay = true;
        ResetProgress();
        m_tweens.ForEach(tween => tween.Play(no));
        m_tweensProgress?.Play(TweenGroup.Held);
    }

    public void StopTween(int no)
    {
        SetProgress(100);
        m_tweensProgress?.Play(TweenGroup.Rest);
        m_tweens.ForEach(tween => tween.Play(no));
        isPlay = false;
        adv?.EndProc();
    }

    public bool IsExecTween() => m_tweens.Exists(static tween => tween && tween.IsExec());

    public void UpdateProgress(int persent) => UpdateProgressF(persent);
    public void UpdateProgressPlus(int plus) => UpdateProgressF(Math.Min(100, nowPersent + plus));

    public void UpdateProgressF(float persent)
    {
        if (!isPlay)
            return;
        nowPersent = (int)persent;
        Show(persent);
    }

    /// <summary>Shows a value without counting on from it, whether the screen is up or not.</summary>
    public void SetProgress(int persent) => Show(persent);

    public void ResetProgress() => Show(nowPersent = 0);

    [Message]
    public void RcvLoadingTextReq(int idx)
    {
        if (idx >= 0 && idx < m_loadingtextBases.Length)
            newNo = idx;
        else
            Log.Warn($"The download screen has no line {idx}: its lines are 0 to {m_loadingtextBases.Length - 1}");
    }

    /// <summary>Takes bar and caption away, and leaves the company.</summary>
    public void UndispBarAndText(Action? cb) => StartTask(Undisp(cb));

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
        m_tweensProgress = m_progress.Get<TweenCtrl>();
        adv = Get<ADVLoading>();
        m_tweens = Owner.GetAllBelow<TweenCtrl>(inactiveToo: true);
        // The page itself shows and hides the text window.
        m_tweens.RemoveAll(tween => adv && tween == adv.textWinTwCtrl);
    }

    protected override void OnStarted()
    {
        PlayTween(TweenGroup.In);
        ShowLine(oldNo);
    }

    protected override void OnUpdate()
    {
        if (isPlay && newNo != oldNo)
            ShowLine(oldNo = newNo);
    }

    IEnumerator SetUp(Action? act)
    {
        var loader = SceneLoader.s_inst!;
        foreach (string file in DownloadList.Files("sounds/story/", download_sound_files))
        {
            yield return loader.DownloadFile(file, null, useTemprary: true);
            loader.UpdateProgressPlus(1);
        }
        yield return loader.LoadShader("CH_shader");
        loader.UpdateProgressPlus(1);
        if (adv)
        {
            yield return adv.Init(() =>
            {
                loader.UpdateProgressPlus(1);
                ADVCore.ChangeMode(ADVCore.Mode.LOADING, null);
            });
        }
        act?.Invoke();
    }

    IEnumerator Undisp(Action? cb)
    {
        m_twcLoading?.Play(TweenGroup.Out);
        m_twcLoadingPartsRoot?.Play(TweenGroup.Out);
        do
            yield return null;
        while (m_twcLoading && m_twcLoading.IsExec() || m_twcLoadingPartsRoot && m_twcLoadingPartsRoot.IsExec());
        cb?.Invoke();
    }

    void Show(float persent)
    {
        m_loadingBar.Fill = persent / 100;
        m_persent.Text = $"{(int)persent}%";
    }

    void ShowLine(int index)
    {
        if (!m_positonText || index >= m_loadingtextBases.Length)
            return;
        loadingtextBases1?.DestroyNow();
        loadingtextBases1 = m_loadingtextBases[index].Copy(m_positonText);
        loadingtextBases1.LocalPosition = Vector3.Zero;
        loadingtextBases1.LocalScale = Vector3.One;
    }
}
