using System.Numerics;

namespace GlassTide;

// Finding the fighter under the pointer, and the marks of a chain: rings on those who may join, numbers on those who have.
public partial class BtlTouchCtrl
{
    /// <summary>Templates: the flash under a press, and the ring on a fighter that may join the chain.</summary>
    [Required] public SceneObject touch_fx = null!, link_root = null!;

    /// <summary>Templates: the number for each place in a chain.</summary>
    [Required] public SceneObject[] link_point = [];

    /// <summary>The parents of the flashes and of the rings, and the camera that draws them.</summary>
    [Required] public SceneObject linkPanel = null!, linkPanel_d = null!;

    [Required] public Camera linkCam = null!;

    readonly Dictionary<CharCtrl2, SceneObject> linkRootDic = [];
    readonly List<SceneObject> linkPointLst = [];
    readonly List<RayHit> hits = [];

    /// <summary>Seconds until the numbers of a combo special close.</summary>
    float m_linkPointClearWait;

    /// <summary>The camera that shows the fighters.</summary>
    static Camera touchCam => Ctrl.m_mainCam!;

    /// <summary>Shows the number for place <paramref name="n"/> (from 0) on a fighter's overlay, and adds it to that list or the own one.</summary>
    public void DispLinkPoint(CharCtrl2 c, int n, List<SceneObject>? exlst)
    {
        if (!c.m_ui)
            return;
        if (exlst == null && m_linkPointClearWait > 0)
            ClearLinkPoint(null);
        var anchor = c.m_ui.m_hp.m_link_positionRoot;
        var point = link_point[Math.Min(n, link_point.Length - 1)].Copy(anchor);
        BUtil.MoveToLayer(point, anchor.Layer);
        (exlst ?? linkPointLst).Add(point);
    }

    /// <summary>Lets the numbers of that list, or of the own one, fade out.</summary>
    public void ClearLinkPoint(List<SceneObject>? exlst)
    {
        if (exlst == null)
            m_linkPointClearWait = 0;
        var points = exlst ?? linkPointLst;
        foreach (var point in points)
            if (point)
                point.Get<LinkPoint>()!.Out();
        points.Clear();
    }

    public void DestroyLinkPoint(List<SceneObject>? exlst)
    {
        var points = exlst ?? linkPointLst;
        points.ForEach(BattleCtrl2.HideEffect);
        points.Clear();
    }

    /// <summary>Lets the ring of one fighter fade out, or with null all rings.</summary>
    public void ClearLinkRoot(CharCtrl2? c)
    {
        foreach (var (cc, ring) in linkRootDic)
        {
            if (c && cc != c)
                continue;
            if (ring)
                ring.Get<TweenCtrl2>()!.Play(TweenGroup.Out);
            linkRootDic.Remove(cc);
        }
    }

    protected override void OnUpdate()
    {
        if (m_linkPointClearWait <= 0)
            return;
        m_linkPointClearWait -= Clock.Delta;
        if (m_linkPointClearWait <= 0)
            ClearLinkPoint(null);
    }

    /// <summary>
    /// The standing fighter under a point. Where colliders overlap it is the one whose centre is nearest to the point on the screen:
    /// a mouse aims exactly, and the one in front may cover the one behind.
    /// </summary>
    CharCtrl2? Pick(Vector2 point)
    {
        Rays.Find(touchCam, point, hits);
        return hits.Select(hit => hit.Object.GetAbove<CharCtrl2>()).Where(cc => cc && cc.IsStanding())
            .MinBy(cc => Vector2.DistanceSquared(touchCam.WorldToScreen(CentreOf(cc!)).AsVector2(), point));
    }

    void ShowLinkRoots()
    {
        foreach (var cc in Ctrl.m_player)
            if (CanBeTouched(cc))
                linkRootDic[cc] = ShowAt(link_root, linkPanel_d, cc);
    }

    SceneObject ShowAt(SceneObject template, SceneObject panel, CharCtrl2 cc)
    {
        var mark = template.Copy(panel);
        BUtil.MoveToLayer(mark, panel.Layer);
        mark.LocalPosition = panel.ToLocal(linkCam.ViewportToWorld(touchCam.WorldToViewport(CentreOf(cc)))) with { Z = 0 };
        return mark;
    }

    static Vector3 CentreOf(CharCtrl2 cc) => (cc.GetCenter() ?? cc.Owner).Position;
}
