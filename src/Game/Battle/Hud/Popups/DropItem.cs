using System.Numerics;

namespace GlassTide;

/// <summary>A drop that flies to its counter in a straight line, faster and faster, and reports its arrival.</summary>
public class DropItem : Component
{
    /// <summary>The tween group of the kinds that are a grain of light.</summary>
    const int Spark = 2;

    /// <summary>By the relic's rank.</summary>
    static readonly string[] RelicSprites = ["", "relic_n", "relic_r", "relic_sr"];

    [Required] public SceneObject m_spriteRoot = null!;

    /// <summary>World units per second at the start, the factor per frame, and the limit.</summary>
    public float m_moveSpeedDef = 0.25f, m_moveSpeedX = 1.05f, m_moveSpeedMax = 4;

    Type m_type;
    List<TweenCtrl> m_tws = [];
    EndEvent? m_endCB;
    int m_endCBOption1, m_endCBOption2, m_endCBOption3;
    Vector3 m_startPos, m_targetPos;

    /// <summary>The whole way, and what is left of it.</summary>
    float m_moveDistance, m_movePos;

    float m_moveSpeed;

    public delegate void EndEvent(Type type, int option1, int option2, int option3);

    public enum Type { Card, Present, Sp, AssistSp, Sion, Relic, Coin, ZeroMedal, SubMedal, Etc, SubPoint }

    /// <summary>Starts the flight between two points of the HUD. The options go to the callback; for a relic the first is its rank.</summary>
    public void Set(Type type, Vector3 startPos, Vector3 targetPos, EndEvent? endCallback, int cbOption1, int cbOption2, int cbOption3)
    {
        m_type = type;
        m_startPos = startPos;
        m_targetPos = targetPos;
        m_movePos = m_moveDistance = Vector3.Distance(startPos, targetPos);
        m_moveSpeed = m_moveSpeedDef;
        m_endCB = endCallback;
        m_endCBOption1 = cbOption1;
        m_endCBOption2 = cbOption2;
        m_endCBOption3 = cbOption3;
        Owner.Position = startPos;
        Owner.Active = true;

        var hud = BattleUI2.s_inst!;
        ShowItem(hud);
        EffectAttach.PlayInChildren(Owner, -1, true, hud.m_uiCam.Owner);
        hud.AddDropItem(this);
    }

    protected override void OnUpdate()
    {
        if (m_movePos > 0)
        {
            m_movePos -= m_moveSpeed * Clock.Delta;
            Owner.Position = Vector3.Lerp(m_targetPos, m_startPos, Math.Max(0, m_movePos) / m_moveDistance);
            m_moveSpeed = Math.Min(m_moveSpeed * m_moveSpeedX, m_moveSpeedMax);
        }
        else if (!m_tws.Exists(static tweens => tweens.IsExec()))
        {
            m_endCB?.Invoke(m_type, m_endCBOption1, m_endCBOption2, m_endCBOption3);
            BattleUI2.s_inst!.RemoveDropItem(this);
            Owner.Destroy();
        }
    }

    void ShowItem(BattleUI2 hud)
    {
        var (template, group) = m_type switch
        {
            Type.Card => (hud.m_dropCardPrefab, TweenGroup.Rest),
            Type.Present => (hud.m_dropPresentPrefab, TweenGroup.In),
            Type.Sp or Type.AssistSp => (hud.m_dropSpPrefab, Spark),
            Type.Sion => (hud.m_dropSionPrefab, Spark),
            Type.Relic => (hud.m_dropRelicPrefab, TweenGroup.In),
            Type.Coin => (hud.m_dropCoinPrefab, TweenGroup.In),
            Type.ZeroMedal or Type.SubMedal => (hud.m_dropMedalPrefab, TweenGroup.In),
            Type.SubPoint => (hud.m_dropPointPrefab, TweenGroup.In),
            _ => (hud.m_dropEtcPrefab, TweenGroup.In),
        };
        var item = template.Copy(m_spriteRoot);
        if (group != TweenGroup.Rest)
            BUtil.PlayTweensInChildren(item, group);
        m_tws = item.GetAllBelow<TweenCtrl>();

        string? sprite = m_type switch
        {
            Type.Relic => RelicSprites.ElementAtOrDefault(m_endCBOption1),
            Type.ZeroMedal => "medal_zero",
            Type.SubMedal => "medal_sub",
            _ => null,
        };
        foreach (var tweens in m_tws)
            if (sprite != null && tweens.Owner.Name == "base")
                tweens.Get<Sprite>()!.Picture = sprite;
    }
}
