namespace GlassTide;

/// <summary>A cell of the list of boosts: a multiplier and what the talk then costs.</summary>
public class BoostBase : TalkOptionCell
{
    public void SetData(int require_cp, int boost_scale, SceneObject go, string cb, bool active)
    {
        labCnt.Text = "X" + LevelGauge.Whole(boost_scale);
        labComment.Text = "消費CP" + LevelGauge.Whole(boost_scale * require_cp);
        Bind(go, cb, active);
    }

    public void SetData_mE(int require_cp, int boost_scale, SceneObject go, string cb) => SetData(require_cp, boost_scale, go, cb, active: true);
}
