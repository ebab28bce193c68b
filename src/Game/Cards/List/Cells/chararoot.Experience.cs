/*
 * Shows a character's experience as a bar with numbers, and animates a gain level by level. The
 * count-up runs from the old values in m_pInfo to m_newexp_val and m_newlv_val, which must both be
 * set before StratFXCharaExpUp. Experience is a running total over all levels, and StartOf gives
 * the total at which a level begins. ShowExperience writes the exact final state once the
 * animation is over.
 */
using System.Collections;

namespace GlassTide;

#pragma warning disable CS8981 // scene files know it by this name, all in small letters

public partial class chararoot
{
    /// <summary>Levels that are only passed through fill this much faster than the last one.</summary>
    const int PassingSpeed = 10;

    [Required] public SceneObject m_tourExpBase = null!, m_expnow_root = null!, m_expget_root = null!;
    [Required] public Sprite m_expbar = null!;
    [Required] public Label m_expget = null!, m_expnow = null!, m_expnext = null!;
    public TweenCtrl2? m_levelup;

    /// <summary>The speed of the count-up, in percent of a level per frame.</summary>
    public float upValPerFlame = 3;

    /// <summary>Where the count-up ends.</summary>
    [NotAuthored] public int m_newexp_val, m_newlv_val;

    /// <summary>
    /// False while the count-up runs; it turns true one frame after the final values are written.
    /// </summary>
    [NotAuthored] public bool isEndFXCharaExpUp = true;

    /// <summary>In whole percent; the last level of the table, which has no span, is empty.</summary>
    public static float ExpFill(int exp, int levelStart, int levelEnd) =>
        levelEnd <= levelStart ? 0 : (exp - levelStart) * 100L / (levelEnd - levelStart) / 100f;

    public void ShowExperience(int level, int exp)
    {
        m_expbar.Fill = ExpFill(exp, StartOf(level), StartOf(level + 1));
        m_expnow.Text = $"{exp}";
        m_expnext.Text = $"{StartOf(level + 1) - exp}";
        // Hidden from the highest level on, where no next level is left to count towards.
        m_expnext.Owner.Active = level < JsonUtil.GetInt(ParamWatcher.settings, "max_chara_lv", 1);
    }

    /// <summary>Counts up from <see cref="m_pInfo"/> to <see cref="m_newexp_val"/>.</summary>
    public void StratFXCharaExpUp() => StartTask(_FXCharaExpUp());

    static int StartOf(int level) => ParamWatcher.mst_lvup_chara_array.GetExpInLv(level);

    IEnumerator _FXCharaExpUp()
    {
        isEndFXCharaExpUp = false;
        int gained = m_newexp_val - m_pInfo.pexp;
        m_expget.Text = $"+{gained}";
        // Without a gain the wait, the sound and the counting are skipped, and the final values
        // appear at once.
        if (gained > 0)
        {
            yield return Wait.Seconds(1);
            string? sound = VOXEMan.Play("bt_countup");
            for (int level = m_pInfo.plv; level <= m_newlv_val; level++)
                yield return CountThrough(level);
            VOXEMan.Stop(sound);
            if (m_newlv_val != m_pInfo.plv)
                m_levelup?.Play(TweenGroup.In);
        }
        m_level.Text = $"{m_newlv_val}";
        ShowExperience(m_newlv_val, m_newexp_val);
        yield return null;
        isEndFXCharaExpUp = true;
    }

    IEnumerator CountThrough(int level)
    {
        int start = StartOf(level), end = StartOf(level + 1);
        bool isLast = level == m_newlv_val;
        int target = isLast ? m_newexp_val : end;
        // With a span of 1000 and 3 percent, the last level moves by 30 per frame and a passed one
        // by 300. The minimum of 1 keeps the loop advancing when a short span rounds down to 0.
        int step = Math.Max(1, (int)((end - start) * upValPerFlame * (isLast ? 1 : PassingSpeed) / 100));
        // Only the first level starts at the old total. Steps need not land on the target: 0, 300,
        // 600, 900 ends short of 1000. A level without a span is skipped.
        for (int exp = level == m_pInfo.plv ? m_pInfo.pexp : start; exp <= target && end > start; exp += step)
        {
            m_expbar.Fill = ExpFill(exp, start, end);
            m_expnow.Text = $"{exp}";
            m_expnext.Text = $"{target - exp}";
            yield return null;
        }
    }
}
