using System.Numerics;

namespace GlassTide;

/// <summary>Owns the experience panels and level-up telops after a battle, one of each for every place in the deck. Pages drive it by index.</summary>
public sealed class ADVBtlExpResultMan : Component
{
    /// <summary>Templates of a panel and of a telop.</summary>
    [Required] public SceneObject exp_result_v3 = null!, levelup_root_v3 = null!;

    /// <summary>Their anchors, which pages may move.</summary>
    [Required] public SceneObject[] pos_exp = [], pos_lvup = [];

    [NotAuthored] public ADVBtlExpResultV3[] exps = [];
    [NotAuthored] public ADVBtlLevelUpRootV3[] lvups = [];

    public void SetExpPos(int n, Vector3 v) => pos_exp[n].LocalPosition = v;

    public void SetLevelUpPos(int n, Vector3 v) => pos_lvup.ElementAtOrDefault(n)?.LocalPosition = v;

    /// <param name="name">Without one, the panel shows the member of the deck at position n + 1.</param>
    public void SetExpValues(int n, string? name, int current, int reward)
    {
        string cid = "";
        if (string.IsNullOrEmpty(name))
        {
            var members = ParamWatcher.player?["deck"]?.GetArray("charas")?.Items;
            cid = members?.FirstOrDefault(member => JsonUtil.GetInt(member, "position") == n + 1)?.GetText("mst_chara_id") ?? "";
            name = ParamWatcher.GetShortName(cid);
        }
        exps[n].SetValues(name, current, reward, cid);
    }

    /// <summary>A panel that goes takes its level-up telop along.</summary>
    public void DispExp(int n, bool on)
    {
        exps[n].Disp(on);
        if (!on)
            DispLevelUp(n, false);
    }

    public void DispMVP(int n, bool on) => exps[n].DispMVP(on);

    public void StartCounter(int n, float time) => exps[n].StartCounter(time);

    public void DispLevelUp(int n, bool on) => lvups.ElementAtOrDefault(n)?.Disp(on);

    public void AutoOn(int n, float t) => exps[n].AutoOn(t);

    public bool IsExec() => Array.Exists(exps, panel => panel.isExec) || Array.Exists(lvups, telop => telop.isExec);

    protected override void OnCreated()
    {
        exps = [.. pos_exp.Select(anchor => Telop.Place(exp_result_v3, anchor).Get<ADVBtlExpResultV3>()!)];
        lvups = [.. pos_lvup.Select(anchor => Telop.Place(levelup_root_v3, anchor).Get<ADVBtlLevelUpRootV3>()!)];
        foreach (var (i, panel) in exps.Index())
        {
            panel.m_man = this;
            panel.m_id = i;
        }
    }
}
