using System.Collections;

namespace GlassTide;

/// <summary>An area of the recapture. A dark copy of its element's icon is the gauge: it drains as the kills near the quota.</summary>
public class Area_base : Component
{
    /// <summary>Seconds for a whole gauge.</summary>
    const float m_stepTime = 4;

    /// <summary>A gauge that has begun never looks empty or full.</summary>
    const float LeastFill = .05f, MostFill = .95f;

    const float ShortRunPause = 1;
    const int CountingGroup = 2, Joined = 1;

    [Required] public Label m_AreaName = null!, m_AreaLv = null!;
    public SceneObject? m_AreaLvRoot;
    [Required] public Sprite m_AreaStatus = null!, m_Attribute = null!, m_AttributeGauge = null!;
    [Required] public SceneObject m_Join = null!, m_Select = null!;

    /// <summary>The effects while the gauge runs: for an area that the player has not joined, and for one that they have.</summary>
    [Required] public TweenCtrl2 m_CountUp = null!, m_CountUpJoin = null!;

    /// <summary>The ground, which turns jade when the area is recaptured.</summary>
    [Required] public Sprite Islet = null!;

    [NotAuthored] public Mission_ExSelectRecapture? m_root;
    [NotAuthored] public string m_AreaStageID = "", m_AreaEnemyIcon = "";
    [NotAuthored] public int m_NeedBP, m_WaveCount;

    /// <summary>Everybody's kills as shown last and as they are now, the player's own, and the quota.</summary>
    [NotAuthored] public int m_GlobalKillCountOld, m_GlobalKillCountNow, m_KillCount, m_NormaKillCount;

    /// <summary>The kills of the next reward step, and its medals.</summary>
    [NotAuthored] public int m_Next, m_Kunsho;

    [NotAuthored] public bool m_isJoined, m_isClear;

    bool IsUpFXExec;

    /// <summary>How much of the dark icon is left at a ratio of kills to the quota.</summary>
    public static float FillAt(float ratio) => ratio <= 0 ? 1 : ratio >= 1 ? 0 : Math.Clamp(1 - ratio, LeastFill, MostFill);

    public void Init()
    {
        m_AreaName.Text = "";
        m_AreaLv.Text = "";
        SwitchSelect(false);
        ResetVal();
    }

    public void ResetVal()
    {
        UpdateVal(0);
        m_Join.Active = false;
        m_CountUp.Play(TweenGroup.Rest);
        m_CountUpJoin.Play(TweenGroup.Rest);
        m_GlobalKillCountOld = 0;
        m_GlobalKillCountNow = 0;
        m_KillCount = 0;
        m_NormaKillCount = 0;
        m_Next = 0;
        m_Kunsho = 0;
        m_isClear = false;
    }

    public void SwitchSelect(bool sw) => m_Select.Active = sw;

    /// <summary>Takes the numbers of an area entry.</summary>
    /// <param name="rID">The event's medal item.</param>
    /// <param name="isOld">The entry is of the reply that was shown last.</param>
    /// <param name="rrl">The rewards of areas: one for this area and cycle shows it as joined.</param>
    /// <param name="is1st">Nothing has been shown since the game started.</param>
    /// <param name="isCycle">The end of a cycle is being shown.</param>
    public void SetVal(Json jo, string rID, bool isOld, int cycle, List<RecaptureReward>? rrl, bool is1st, bool isCycle)
    {
        m_AreaStageID = JsonUtil.GetString(jo, "mst_stage_id", "");
        m_AreaEnemyIcon = JsonUtil.GetString(jo, "enemy_icon", "");
        m_NeedBP = JsonUtil.GetInt(jo, "bp");
        m_WaveCount = JsonUtil.GetInt(jo, "wave_count");
        m_NormaKillCount = JsonUtil.GetInt(jo, "norma_kill_count");
        m_KillCount = JsonUtil.GetInt(jo, "kill_count");
        m_Next = JsonUtil.GetInt(jo, "next_kill_count");
        m_Kunsho = (jo.GetArray("next_reward")?.Items ?? []).Select(RewardInfo.ReadJson).Sum(reward => reward?.m_name == rID ? reward.m_count : 0);
        m_isJoined = JsonUtil.GetInt(jo, "is_joined") == Joined
            || isOld && rrl?.Exists(reward => reward.m_stageID == m_AreaStageID && reward.m_cycle == cycle) == true;
        m_Join.Active = m_isJoined;

        int kills = JsonUtil.GetInt(jo, "global_kill_count");
        if (isOld)
        {
            m_GlobalKillCountOld = kills;
            UpdateVal(is1st && isCycle ? 1 : RatioOf(kills));
            return;
        }
        m_GlobalKillCountNow = kills;
        if (!isCycle)
            UpdateVal(RatioOf(kills));
    }

    /// <summary>Shows name, level and element: of the cycle that has ended while that is presented, else of the new entry.</summary>
    /// <param name="aja">The completed cycles, which tell their elements when no earlier reply does.</param>
    public void SetAreaVal(Json joo, Json jon, Json? aja, int cycle, bool isOld, bool is1st, bool isCycle)
    {
        bool isPastCycle = isOld && isCycle;
        var entry = isPastCycle && !is1st ? joo : jon;
        string element = JsonUtil.GetString(entry, "element_icon", "none");
        if (isPastCycle && is1st && aja?.Items is [.., var last])
            element = JsonUtil.GetString(last["elements"], $"{JsonUtil.GetInt(jon, "number", -1)}", element);
        m_AreaLvRoot?.Active = !isPastCycle;
        m_AreaName.Text = JsonUtil.GetString(entry, "name", "");
        m_AreaLv.Text = $"{JsonUtil.GetInt(entry, "level")}";
        m_Attribute.Picture = PersonalityInfo.GetCardElementSpriteName(PersonalityInfo.GetElement(element));
        m_AttributeGauge.Picture = m_Attribute.Picture;
    }

    public void UpdateVal(float ratio, bool isToFull = false)
    {
        bool isFull = ratio >= 1;
        m_isClear |= isFull;
        m_AreaStatus.Owner.Active = isFull;
        Islet.Picture = isFull ? "islet_free" : "islet_held";
        m_AttributeGauge.Fill = FillAt(ratio);
    }

    /// <summary>Runs the gauge from the count that was shown last to the new one, or to the quota.</summary>
    public void StartUpFX(bool isToFull)
    {
        IsUpFXExec = true;
        StartTask(UpFX(m_GlobalKillCountOld, isToFull ? m_NormaKillCount : m_GlobalKillCountNow));
    }

    public bool IsUpFX() => IsUpFXExec;

    public bool IsAchievement() => m_GlobalKillCountNow >= m_NormaKillCount;

    [Message]
    public void OnClickItem()
    {
        if (m_root)
            m_root.OnClickItem(Owner);
    }

    protected override void OnCreated() => Init();

    /// <summary>A quota of 0 is reached.</summary>
    float RatioOf(int kills) => m_NormaKillCount > 0 ? Math.Min(1, (float)kills / m_NormaKillCount) : 1;

    IEnumerator UpFX(int from, int to)
    {
        if (from != to && from >= 0 && from < m_NormaKillCount)
            yield return RunGauge(RatioOf(from), RatioOf(to));
        IsUpFXExec = false;
    }

    IEnumerator RunGauge(float from, float to)
    {
        var effect = m_isJoined ? m_CountUpJoin : m_CountUp;
        UpdateVal(from);
        effect.Play(TweenGroup.In);
        while (effect.IsExec())
            yield return null;
        effect.Play(CountingGroup);
        for (float ratio = from; ratio < to; ratio += Clock.Delta / m_stepTime)
        {
            UpdateVal(ratio);
            yield return null;
        }
        UpdateVal(to);
        if (to >= 1)
            VOXEMan.Play("sys_levelup_chara");
        if (to - from < 1 / m_stepTime)
            yield return Wait.Seconds(ShortRunPause);
        effect.Play(TweenGroup.Out);
        while (effect.IsExec())
            yield return null;
    }
}
