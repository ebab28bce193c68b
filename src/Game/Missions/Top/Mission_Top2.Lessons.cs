namespace GlassTide;

// Tutorial steps on the mission top, and what the guide is told when there is none.
public partial class Mission_Top2
{
    bool isTrainingsTuto;

    /// <summary>The lesson about trainings, or on the story list the one that points to them.</summary>
    Tutorial.Progress? PendingSoloLesson()
    {
        if (!isTrainingsOn || Tutorial.GetSoloProgress("trainings") is not { } trainings)
            return null;
        return s_ListMode switch
        {
            ListMode.LM_EVENT => trainings,
            ListMode.LM_STORY => Tutorial.GetSoloProgress("overchapter2"),
            _ => null,
        };
    }

    void BeginSoloLesson(Tutorial.Progress lesson)
    {
        tutoProg = lesson;
        isTrainingsTuto = s_ListMode == ListMode.LM_EVENT;
        Settings.SetInt(BtnElem.ListsHeldKey, 1);
        LockForLesson(true);
        TutorialADV.AddCmds();
    }

    /// <summary>Runs whenever the list has been laid out during a lesson.</summary>
    void ContinueLesson()
    {
        if (tutoProg is not { } step)
            return;
        if (isTrainingsTuto)
        {
            TutorialADV.s_endAct = EndTrainingsIntroduction;
            TutorialADV.Step(step.m_no);
        }
        else if (s_ListMode == ListMode.LM_STORY)
        {
            TutorialADV.s_endAct = isTrainingsOn ? FinishSoloLesson : null;
            TutorialADV.Step(step.m_no);
        }
        else if (step.IsSolo() && TutorialADV.s_nextScript is { } next)
        {
            TutorialADV.ChangeTag(next);
            TutorialADV.s_endAct = FinishSoloLesson;
        }
    }

    void EndTrainingsIntroduction()
    {
        isTrainingsTuto = false;
        // Without a second part, nothing would ever unlock the buttons.
        if (TutorialADV.s_nextScript == null)
            FinishSoloLesson();
    }

    void FinishSoloLesson()
    {
        Tutorial.SaveSoloProgress(tutoProg!.m_no, 1, null);
        tutoProg = null;
        ADVCore.ChangeMode(ADVCore.Mode.TOP, () =>
        {
            Settings.Remove(BtnElem.ListsHeldKey);
            LockForLesson(false);
            SendBannersToGuide();
        });
    }

    void LockForLesson(bool isLocked)
    {
        BtnHolder.SetActiveAll(!isLocked);
        m_scrollbar.Active = !isLocked;
    }

    void SendBannersToGuide()
    {
        var (chapters, stages) = StoryProgress(Entries(jsonObj, "chapters"));
        var param = new Json();
        if (labelScriptJA.Count > 0)
            param["Banners"] = labelScriptJA;
        param["story"] = new Json { ["max_chapter_num"] = chapters, ["max_stage_num"] = stages };
        param["tabtype"] = (int)s_selectTabNo;
        param["chapter"] = jsonObj;
        Script.GetGuideText("eventBanner2", param);
    }

    /// <summary>The chapter and the stage before the last one listed, which is the one still to be played.</summary>
    public static (int Chapters, int Stages) StoryProgress(IReadOnlyList<Json> chapters)
    {
        int StagesOf(int number) => number < 1 ? 0 : Entries(chapters[number - 1], "stages").Count;
        int count = chapters.Count;
        return StagesOf(count) == 1 ? (count - 1, StagesOf(count - 1)) : (count, Math.Max(0, StagesOf(count) - 1));
    }
}
