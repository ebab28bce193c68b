using System.Globalization;
using System.Numerics;

namespace GlassTide;

/// <summary>The plain loading screen: a bar, a percentage, and a word of the island to pass the time.</summary>
public class loading_root : Component
{
    public static loading_root? s_inst;
    static TweenCtrl[] m_tweens = [];
    static TweenCtrl? m_tweensProgress;

    [Required] public Label m_persent = null!;
    [Required] public Sprite m_loadingBar = null!;

    /// <summary>The full background, the small one in its place, and a black one.</summary>
    [Required] public Sprite m_bg = null!, m_miniBg = null!, m_blackBg = null!;

    /// <summary>Carries the tweens of the bar.</summary>
    [Required] public SceneObject m_progress = null!;

    [Required] public Label? Tip { get; set; }

    static readonly string[] Tips = [.. Texts.Read("tips").Select(static tip => tip.Entry["text"])];

    bool endfl;
    int isPlay, nowPersent;

    /// <summary>Counts: what was opened twice wants to be closed twice, unless by force.</summary>
    public void PlayTween(int no)
    {
        if (isPlay++ > 0)
            return;
        if (endfl)
        {
            ResetProgress();
            endfl = false;
        }
        Tip!.Text = Tips[Chance.Range(0, Tips.Length)];
        Play(no, TweenGroup.Held);
    }

    /// <summary>Returns whether it closes.</summary>
    public bool StopTween(int no, bool forceClose)
    {
        bool wasOpen = isPlay > 0;
        isPlay = forceClose ? 0 : Math.Max(0, isPlay - 1);
        if (!wasOpen || isPlay > 0)
            return false;
        SetProgress(100);
        Play(no, TweenGroup.Rest);
        endfl = true;
        return true;
    }

    public void UpdateProgress(int persent) => UpdateProgressF(persent);

    public void UpdateProgressF(float persent)
    {
        if (isPlay <= 0)
            return;
        nowPersent = (int)persent;
        SetProgressF(persent);
    }

    public void UpdateProgressPlus(int plus) => UpdateProgress(Math.Min(100, nowPersent + plus));

    public void SetProgress(int persent) => SetProgressF(persent);

    public void SetProgressF(float persent)
    {
        m_loadingBar.Fill = persent / 100;
        m_persent.Text = ((int)persent).ToString(CultureInfo.InvariantCulture) + "%";
    }

    public void ResetProgress() => SetProgress(nowPersent = 0);

    public void SetBG(bool on)
    {
        m_bg.Enabled = on;
        m_bg.Owner.Active = true;
        m_blackBg.Owner.Active = false;
        ShowMiniBg(!on);
        Arrange(belowMessage: false);
    }

    public void SetBlackBG(bool on)
    {
        m_bg.Owner.Active = false;
        m_blackBg.Enabled = on;
        m_blackBg.Owner.Active = true;
        ShowMiniBg(!on);
        Arrange(belowMessage: true);
    }

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
        m_tweens = [.. Owner.GetAllBelow<TweenCtrl>(inactiveToo: true)];
        m_tweensProgress = m_progress.Get<TweenCtrl>();
    }

    protected override void OnStarted()
    {
        // It may have been closed in the very frame that opened it.
        if (endfl)
            return;
        ResetProgress();
        PlayTween(1);
    }

    protected override void OnUpdate()
    {
        if (!endfl)
            return;
        // A request to one that is switched off waits for ever.
        foreach (var tween in m_tweens)
            if (tween && tween.Owner.ActiveInScene && tween.IsExec())
                return;
        ResetProgress();
        endfl = false;
        Owner.Active = false;
    }

    protected override void OnDestroyed()
    {
        m_tweens = [];
        m_tweensProgress = null;
        if (ReferenceEquals(s_inst, this))
            s_inst = null;
    }

    static void Play(int group, int ofProgress)
    {
        foreach (var tween in m_tweens)
            if (tween)
                tween.Play(group);
        if (m_tweensProgress)
            m_tweensProgress.Play(ofProgress);
    }

    /// <summary>On the black background a message stands in the middle: the ferry passes below it.</summary>
    void Arrange(bool belowMessage)
    {
        m_progress.LocalPosition = new Vector3(0, belowMessage ? -218 : -120, 0);
        m_progress.LocalScale = new Vector3(belowMessage ? .7f : 1);
        Tip!.Owner.LocalPosition = new Vector3(0, belowMessage ? -288 : -250, 0);
    }

    void ShowMiniBg(bool on)
    {
        m_miniBg.Owner.Active = on;
        if (on)
            BUtil.PlayTween(m_miniBg.Owner, TweenGroup.In);
    }
}
