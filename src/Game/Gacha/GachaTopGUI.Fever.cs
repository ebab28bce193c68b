/*
 * Works out when fevers end and moves the special tab's effect through its steps.
 * CheckDispFeverEndTime has SetFeverEnd compute each fever banner's end and keeps the latest in
 * m_feverLimit; StepFever, called repeatedly, compares the clock with it and switches the effect
 * off.
 */
namespace GlassTide;

// A fever lasts until a time of the day, which banners show. The special tab sparkles until the longest has ended.
public partial class GachaTopGUI
{
    [Required] public SceneObject m_fever_tabfx = null!;
    public SceneObject? m_fever_basefx;

    /// <summary>1 while any gacha of the list has a fever.</summary>
    [NotAuthored] public int isFever;

    DateTime m_feverLimit;
    FeverStep m_feverStep;

    public enum FeverStep { NoAct, Start, Disp, OutWait }

    void CheckDispFeverEndTime()
    {
        // Starting from MinValue means that, with no fever left, a step still at Disp ends at the
        // next StepFever.
        m_feverLimit = DateTime.MinValue;
        foreach (var banner in m_bannerDic.Values.Where(banner => banner.m_goFever))
        {
            SetFeverEnd(banner);
            if (banner.m_feverLimit > m_feverLimit)
                m_feverLimit = banner.m_feverLimit;
        }
        // A fever already on display is not restarted; it just runs to the new limit.
        if (m_feverStep != FeverStep.Disp && Clock.LocalNow < m_feverLimit)
            m_feverStep = FeverStep.Start;
    }

    void SetFeverEnd(GachaBanner banner)
    {
        // Looked up anew because ReadGachas replaces the gacha objects at each build.
        foreach (var button in banner.m_buttons)
            button.m_gd = FindGachaData(button.m_gachaId);
        // The longest remainder among the buttons, in milliseconds; Append(0) keeps Max from
        // throwing when there are no buttons.
        int remain = banner.m_buttons.Select(button => button.m_gd?.m_feverRemain ?? 0).Append(0).Max();
        if (remain == 0)
        {
            banner.m_feverLimit = DateTime.MinValue;
            return;
        }
        // Counts from when the list was fetched, if known: 14:58:30 plus 600000 gives 15:08:30,
        // shown as "15" and "08".
        var end = (m_gachasGetTime == DateTime.MinValue ? Clock.LocalNow : m_gachasGetTime).AddMilliseconds(remain);
        banner.m_feverLimit = end;
        banner.m_labFeverHour?.Text = Texts.Fill("{0}", end.Hour);
        banner.m_labFeverMinutes?.Text = Texts.Fill("{0:00}", end.Minute);
        if (banner.m_feverStep != GachaBanner.FeverStep.Disp && Clock.LocalNow < end)
            banner.m_feverStep = GachaBanner.FeverStep.Start;
    }

    /// <summary>
    /// Advances at most one step per call: Start, Disp, OutWait, then NoAct, where it rests until
    /// CheckDispFeverEndTime starts it again.
    /// </summary>
    void StepFever()
    {
        switch (m_feverStep)
        {
            case FeverStep.Start:
                m_feverStep = FeverStep.Disp;
                break;
            case FeverStep.Disp when Clock.LocalNow > m_feverLimit:
                m_feverStep = FeverStep.OutWait;
                isFever = 0;
                m_fever_tabfx.Active = false;
                break;
            case FeverStep.OutWait:
                m_feverStep = FeverStep.NoAct;
                break;
        }
    }
}
