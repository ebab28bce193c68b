using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>The sea with the slots of the areas, and the prompt to touch one.</summary>
public class GUIBG : Component
{
    [Required] public Backdrop Sea = null!;

    /// <summary>Slot k shows the area whose number is k + 1.</summary>
    public SceneObject[] m_ItemPostions = [];

    /// <summary>The prompt, and the banner that replaces it when the event has ended.</summary>
    [Required] public TweenCtrl m_Touch = null!, m_TimeUP = null!;

    [NotAuthored] public Area_base?[] m_Area_bases = [];

    bool m_IsEventEnd;

    public void Init(bool isEventEnd, Mission_ExSelectRecapture inst)
    {
        m_IsEventEnd = isEventEnd;
        m_Area_bases = [.. m_ItemPostions.Select(slot => slot.GetBelow<Area_base>(inactiveToo: true))];
        foreach (var cell in m_Area_bases)
            cell?.m_root = inst;
    }

    public void DispOn(SceneObject? go) => (m_IsEventEnd ? m_TimeUP : m_Touch).Play(TweenGroup.In);

    public void DispOff(SceneObject? go)
    {
        if (!m_IsEventEnd)
            m_Touch.Play(TweenGroup.Out);
    }

    public bool IsExec() => m_Touch.IsExec();
}

/// <summary>The number of the cycle, and the medals that the player has.</summary>
public class GUIHead : Component
{
    [Required] public Label m_CycleText = null!, m_KunshoCount = null!;
}

/// <summary>The templates of the reward windows, and where they open.</summary>
public class GUIDialog : Component
{
    [Required] public SceneObject m_parentObj = null!, m_medalBonusKunsho = null!, m_medalBonusCard = null!, m_medalBonusItem = null!;
}

/// <summary>The banners of a cycle's end and of the next one's start.</summary>
public class GUITelop : Component
{
    [Required] public GUITelopStart m_Start = null!;
    [Required] public GUITelopClear1 m_Clear1 = null!;
    [Required] public GUITelopClear2 m_Clear2 = null!;

    public bool IsExec() => m_Start.IsExec() || m_Clear1.IsExec() || m_Clear2.IsExec();
}

/// <summary>A banner that comes and goes with the tween controls of its object.</summary>
public abstract class CycleBanner : Component
{
    TweenCtrl2 Tweens => Owner.Get<TweenCtrl2>()!;

    public virtual void DispOn() => Tweens.Play(TweenGroup.In);

    public void DispOff() => Tweens.Play(TweenGroup.Out);

    public bool IsExec() => Tweens.IsExec();
}

/// <summary>Announces a new cycle.</summary>
public class GUITelopStart : CycleBanner
{
    [Required] public Label m_CycleText = null!;
}

/// <summary>Announces that all areas are recaptured.</summary>
public class GUITelopClear1 : CycleBanner;

/// <summary>Shows how many the player has of the item that its label is named after: "Label_item_ID".</summary>
public class GUITelopClear2 : CycleBanner
{
    const string ItemPrefix = "Label_item_";

    [Required] public Label m_ClearCountText = null!;

    string m_ClearCountItemID => m_ClearCountText.Owner.Name.Split(ItemPrefix) is [_, var id] ? id : "";

    public override void DispOn()
    {
        m_ClearCountText.Text = $"{ParamWatcher.GetItemCount(m_ClearCountItemID)}";
        base.DispOn();
    }
}

/// <summary>The numbers of the selected area, and the button that starts its battle.</summary>
public class GUIDetail : Component
{
    /// <summary>Blocks all input while the selection changes.</summary>
    [Required] public SceneObject m_mask = null!;

    [Required] public TweenCtrl m_tc = null!;
    [Required] public Button m_Exec = null!;
    [Required] public Sprite m_Base = null!;
    [Required] public Label m_Name = null!, m_Level = null!, m_WaveCount = null!, m_GlobalCount = null!, m_NormaCount = null!, m_KillCount = null!;

    /// <summary>The kills of the next reward step, and a mark in their place when there is no step left.</summary>
    [Required] public Label m_Next = null!;
    [Required] public Sprite m_NextClear = null!;

    /// <summary>The medals of that step, 0 before the first own kill; their line, and the mark that they were obtained.</summary>
    [Required] public Label m_Kunsho = null!;
    [Required] public SceneObject m_KunshoRoot = null!, m_KunshoGet = null!;

    /// <summary>For the kills at the quota, and for medals that others have earned without the player.</summary>
    public Colour ReachedColour, MissedColour;

    [NotAuthored] public bool m_IsEventEnd;

    Colour m_GlobalCountColor;

    public void Init(bool isEventEnd, Mission_ExSelectRecapture inst)
    {
        m_IsEventEnd = isEventEnd;
        m_GlobalCountColor = m_GlobalCount.Colour;
        m_mask.Active = false;
        m_Exec.Enabled = false;
    }

    public void DispOn(SceneObject go)
    {
        if (m_IsEventEnd)
            return;
        var area = go.Get<Area_base>()!;
        area.SwitchSelect(true);
        ShowCounts(area);
        ShowReward(area);
        m_tc.Play(TweenGroup.In);
    }

    public void DispOff(SceneObject go)
    {
        if (m_IsEventEnd)
            return;
        go.Get<Area_base>()!.SwitchSelect(false);
        m_tc.Play(TweenGroup.Out);
    }

    public bool IsExec() => m_tc.IsExec();

    void ShowCounts(Area_base area)
    {
        m_Base.Picture = area.m_isJoined ? "float_blue" : "float_black";
        m_Name.Text = area.m_AreaName.Text;
        m_Level.Text = area.m_AreaLv.Text;
        m_WaveCount.Text = $"{area.m_WaveCount}";
        m_GlobalCount.Text = $"{Math.Min(area.m_GlobalKillCountNow, area.m_NormaKillCount)}";
        m_GlobalCount.Colour = area.IsAchievement() ? ReachedColour : m_GlobalCountColor;
        m_NormaCount.Text = $"{area.m_NormaKillCount}";
        m_KillCount.Text = $"{area.m_KillCount}";
    }

    void ShowReward(Area_base area)
    {
        bool hasAllSteps = area.m_isJoined && area.m_Next < 0;
        bool hasNoStep = hasAllSteps || area.m_isClear;
        m_Next.Text = $"{area.m_Next}";
        m_Next.Owner.Active = !hasNoStep;
        m_NextClear.Picture = hasAllSteps ? "next_clear" : "next_notclear";
        m_NextClear.Owner.Active = hasNoStep;
        m_Kunsho.Text = $"{(area.m_KillCount >= 1 ? area.m_Kunsho : 0)}";
        m_KunshoGet.Active = area is { m_isJoined: true, m_isClear: true };
        foreach (var widget in m_KunshoRoot.GetAllBelow<Widget>(inactiveToo: true))
            widget.Colour = area is { m_isJoined: false, m_isClear: true } ? MissedColour : Colour.White;
    }
}

/// <summary>The small models of the areas' enemies. The selected area's stands in the detail, the others wait out of sight.</summary>
public class GUISDChara : Component
{
    [Required] public SceneObject m_Chara2DRoot = null!, m_Chara2DPostion = null!, m_PoolRoot = null!;

    /// <summary>Models that would look lost in a window made for the tallest, and how much they are enlarged.</summary>
    public string[] SmallModels = [];
    public float SmallZoom = 1;

    /// <summary>The models by their enemies' ids.</summary>
    readonly Dictionary<string, SceneObject> m_Dic = [];

    bool m_IsEventEnd;

    public void Init(bool isEventEnd, Mission_ExSelectRecapture inst)
    {
        m_IsEventEnd = isEventEnd;
        m_Dic.Clear();
        m_Chara2DRoot.Active = false;
    }

    /// <summary>A coroutine that loads an enemy's model, if it has one.</summary>
    public IEnumerator Load(string _ID)
    {
        var card = ParamWatcher.mst_enemy_persona_array[ParamWatcher.mst_enemy_array[_ID]?.mst_enemy_persona_id];
        if (m_IsEventEnd || m_Dic.ContainsKey(_ID) || ParamWatcher.mst_costume_array[card?.mst_costume_id] is not { } costume)
            yield break;
        yield return AssetBundleMan.Download<SceneObject>(costume.sdmodel_id, template =>
        {
            if (!template)
                return;
            var model = template.Copy(m_PoolRoot);
            model.Name = costume.sdmodel_id;
            model.LocalPosition = Vector3.Zero;
            if (SmallModels.Contains(model.Name))
                model.LocalScale *= SmallZoom;
            BUtil.MoveToLayer(model, "char_sd");
            m_Dic[_ID] = model;
        });
    }

    public void DispOn(SceneObject go)
    {
        if (ModelOf(go) is not { } model)
            return;
        m_Chara2DRoot.Active = true;
        model.SetParent(m_Chara2DPostion, keepPose: false);
    }

    public void DispOff(SceneObject go)
    {
        ModelOf(go)?.SetParent(m_PoolRoot, keepPose: false);
        m_Chara2DRoot.Active = false;
    }

    SceneObject? ModelOf(SceneObject cell) => m_Dic.GetValueOrDefault(cell.Get<Area_base>()!.m_AreaEnemyIcon);
}
