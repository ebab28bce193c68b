namespace GlassTide;

// The lesson of the first draw, for a player who has its ticket. All buttons are locked, and the lesson's script unlocks the one to tap.
public partial class GachaTopGUI
{
    /// <summary>The steps at a tap on a draw button, and after the draw.</summary>
    const int tutoNo2 = 10110, tutoNo3 = 10120;

    /// <summary>Banners from this order on are never the lesson's.</summary>
    const int TutorialOrderLimit = 1000;

    Tutorial.Progress? tutoProg;

    /// <summary>The step at the set-up.</summary>
    int tutoNo = 10100;

    bool isSavingTutorial;

    static void PlayLesson(int step, Action? ended = null) => ADVCore.ChangeMode(ADVCore.Mode.TUTORIAL, () =>
    {
        TutorialADV.s_endAct = ended;
        TutorialADV.Step(step);
    });

    void PrepareTutorial()
    {
        tutoProg = Tutorial.GetSoloProgress("gacha");
        if (tutoProg == null)
            return;
        tutoNo = tutoProg.m_no;
        LockForLesson(true);
    }

    void BeginTutorial()
    {
        m_ListView.Enabled = false;
        m_bannerDic.Values
            .Where(banner => banner.m_type == selectTab.ToString() && banner.m_order < TutorialOrderLimit)
            .MinBy(banner => banner.m_order)
            ?.NameButtonsForTutorial();
        PlayLesson(tutoNo);
    }

    void SaveTutorial()
    {
        if (tutoProg == null)
            return;
        isSavingTutorial = true;
        Tutorial.SaveSoloProgress(tutoNo, 1, _ => isSavingTutorial = false);
    }

    void FinishTutorial()
    {
        LockForLesson(true);
        PlayLesson(tutoNo3, () =>
        {
            tutoProg = null;
            ADVCore.ChangeMode(ADVCore.Mode.TOP, GiveScreenBack);
        });
    }

    void GiveScreenBack()
    {
        LockForLesson(false);
        m_ListView.Enabled = true;
        OnClickTab(CurrentTab.root!, isrepos: true, must: true);
    }

    void LockForLesson(bool locked)
    {
        m_scrollbar.Active = !locked;
        BtnHolder.SetActiveAll(!locked);
    }
}
