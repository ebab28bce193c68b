using System.Collections;

namespace GlassTide;

/// <summary>A character's experience after a talk: one window counts it up, a second one shows the new values after a level-up.</summary>
public class ADVCharaLvMeter : Component
{
    /// <summary>The experience window and the level-up window.</summary>
    [Required] public SceneObject dialog1 = null!, dialog2 = null!;

    [Required] public Gauge sprBar = null!;
    [Required] public Label labLv = null!, labMaxLv = null!, labExp = null!, labGetExp = null!;

    /// <summary>Hidden at the highest level.</summary>
    [Required] public Label labNextLv = null!, labNextLvTitle = null!;

    /// <summary>Each value before (0) and after (1) the talk.</summary>
    [Required] public Label labHp0 = null!, labHp1 = null!, labAtk0 = null!, labAtk1 = null!;
    [Required] public Label labDef0 = null!, labDef1 = null!, labSpd0 = null!, labSpd1 = null!;

    /// <summary>The level-up effect; it has to destroy itself.</summary>
    public SceneObject? prefLvUp;

    /// <summary>Seconds before the count-up.</summary>
    public float delay_time = .25f;

    /// <summary>Group 1 starts the sound of counting, group 0 ends it.</summary>
    public TWCSoundCtrlIDs? twcsnd;

    /// <summary>The controller lends these: the mark that asks for taps, and the parent of the level-up effect.</summary>
    [NotAuthored] public ADVNextBtn? nextBtn;
    [NotAuthored] public Panel? c3Panel;

    [NotAuthored] public int lv = 1, reward;
    [NotAuthored] public double exp, rest;

    GameTask? presenting;

    /// <param name="jo">A character of the player's state, with the differences that the last reply brought.</param>
    public void SetJSON(Json? jo)
    {
        reward = JsonUtil.GetInt(jo, "dChara_exp");
        labGetExp.Text = "+" + LevelGauge.Whole(reward);
        exp = JsonUtil.GetDouble(jo, "chara_exp") - reward;
        ShowChange(labHp0, labHp1, "hp", "dHp");
        ShowChange(labAtk0, labAtk1, "atk", "dAtk");
        ShowChange(labDef0, labDef1, "def", "dDef");
        ShowChange(labSpd0, labSpd1, "spd", "dSpd");
        // UpdateDispExp only raises the level, and the meter may already show the one after the gain.
        lv = 1;
        UpdateDispExp();

        void ShowChange(Label before, Label after, string key, string riseKey)
        {
            int now = JsonUtil.GetInt(jo, key);
            after.Text = LevelGauge.Whole(now);
            before.Text = LevelGauge.Whole(now - JsonUtil.GetInt(jo, riseKey));
        }
    }

    public void UpdateDispExp()
    {
        var gauge = LevelGauge.OfChara(lv, exp);
        lv = gauge.Level;
        rest = gauge.Rest;
        sprBar.Jump(gauge.Fill);
        labExp.Text = LevelGauge.Whole(exp);
        labNextLv.Text = LevelGauge.Whole(rest);
        labLv.Text = LevelGauge.Whole(lv);
        labMaxLv.Text = LevelGauge.Whole(LevelGauge.MaxCharaLevel);
        labNextLv.Enabled = labNextLvTitle.Enabled = lv < LevelGauge.MaxCharaLevel;
    }

    /// <param name="time">Seconds of the count-up.</param>
    public void StartCounter(float time)
    {
        StopTasks();
        presenting = StartTask(Present(time));
    }

    public bool IsExec() => presenting is { IsDone: false };

    protected override void OnCreated()
    {
        dialog1.Active = dialog2.Active = false;
        labNextLv.Enabled = labNextLvTitle.Enabled = false;
    }

    IEnumerator Present(float dur)
    {
        int lv0 = lv;
        dialog1.Active = true;
        yield return Wait.Seconds(delay_time);
        yield return CountUp(dur);
        yield return WaitForTap();
        dialog1.Active = false;
        if (lv == lv0)
            yield break;
        dialog2.Active = true;
        var goef = Telop.Play(prefLvUp, c3Panel ? c3Panel.Owner : Owner);
        while (goef)
            yield return null;
        yield return WaitForTap();
        dialog2.Active = false;
    }

    IEnumerator CountUp(float dur)
    {
        double exp0 = exp;
        if (reward != 0)
            twcsnd?.PlaySound(TweenGroup.In);
        yield return LevelGauge.CountUp(dur, progress =>
        {
            exp = exp0 + reward * (double)progress;
            UpdateDispExp();
        });
        twcsnd?.PlaySound(TweenGroup.Rest);
    }

    IEnumerator WaitForTap()
    {
        if (!nextBtn)
            yield break;
        bool isTapped = false;
        nextBtn.On(_ => isTapped = true);
        while (!isTapped)
            yield return null;
        nextBtn.Off();
    }
}
