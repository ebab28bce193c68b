using System.Numerics;

namespace GlassTide;

/// <summary>
/// The camera rig of a battle. It takes its pose from one of the battlefield's reference cameras and can zoom in on a point and
/// back; the controller copies the pose to the main camera after every frame.
/// </summary>
public class BattleCamera2 : Component
{
    const int Idle = 0, ZoomingIn = 1, ZoomingOut = -1;

    /// <summary>Carries the pose and never draws.</summary>
    [Required] public Camera m_dummyCam = null!;

    /// <summary>The share by which a zoom narrows the field of view.</summary>
    public float m_zoomPercent = 0.1f;

    public float m_zoomTime = 0.17f;

    Camera[] m_bgCams = [];
    Camera? m_currentAngle;
    bool m_bInit;
    int m_zooming;
    Vector3 m_zoomMoveStart, m_zoomMoveEnd;
    float m_zoomFovStart, m_zoomFovEnd;

    /// <summary>Seconds left of the running zoom.</summary>
    float m_zoomTimeCurrent;

    /// <summary>The reference camera of the current location.</summary>
    public Camera? currentAngle => m_currentAngle;

    [NotAuthored] public SceneObject? parent { get => Rig.Parent; set => Rig.SetParent(value); }
    [NotAuthored] public Vector3 position { get => Rig.Position; set => Rig.Position = value; }
    [NotAuthored] public Vector3 localPosition { get => Rig.LocalPosition; set => Rig.LocalPosition = value; }
    public Quaternion rotation { get => Rig.Rotation; set => Rig.Rotation = value; }
    public Quaternion localRotation { get => Rig.LocalRotation; set => Rig.LocalRotation = value; }
    [NotAuthored] public float fieldOfView { get => m_dummyCam.FieldOfView; set => m_dummyCam.FieldOfView = value; }
    [NotAuthored] public float nearClipPlane { get => m_dummyCam.Near; set => m_dummyCam.Near = value; }
    [NotAuthored] public float farClipPlane { get => m_dummyCam.Far; set => m_dummyCam.Far = value; }

    SceneObject Rig => m_dummyCam.Owner;

    /// <summary>The point at that height on the line through two points. A level line has none: that gives its first point's place.</summary>
    public static Vector3 CalcLookAt(Vector3 posA, Vector3 posB, float lookY) =>
        (posA.Y == posB.Y ? posA : posA + (posB - posA) * ((lookY - posA.Y) / (posB.Y - posA.Y))) with { Y = lookY };

    public void Init(int location)
    {
        m_bInit = true;
        if (m_bgCams.Length == 0)
            _SearchInScene();
        if (Array.Find(m_bgCams, camera => camera.Owner.Name == $"CAM_{location:00}") is { } angle)
            ChangeAngle(angle);
    }

    public Camera ChangeAngle(Camera cam)
    {
        if (Rig != Owner)
            parent = Owner;
        position = cam.Owner.Position;
        rotation = cam.Owner.Rotation;
        fieldOfView = cam.FieldOfView;
        nearClipPlane = cam.Near;
        farClipPlane = cam.Far;
        m_currentAngle = cam;
        return cam;
    }

    /// <summary>0 while the whole field is seen, 1 when zoomed in.</summary>
    public float Closeness => m_currentAngle ? (1 - fieldOfView / m_currentAngle.FieldOfView) / m_zoomPercent : 0;

    public bool IsZooming() => m_zooming != Idle;

    /// <summary>Slides, at its height and without turning, until its line of sight passes through the point.</summary>
    public void ZoomIn(Vector3 target)
    {
        if (!m_currentAngle)
            return;
        var seen = CalcLookAt(position, position + Rig.Forward * 10000, target.Y);
        m_zoomFovStart = m_currentAngle.FieldOfView;
        m_zoomFovEnd = m_currentAngle.FieldOfView * (1 - m_zoomPercent);
        m_zoomMoveStart = m_currentAngle.Owner.Position;
        m_zoomMoveEnd = target + (position - seen);
        m_zoomTimeCurrent = m_zoomTime;
        m_zooming = ZoomingIn;
    }

    /// <summary>The same, done by the rig's next step.</summary>
    public void ZoomInDirect(Vector3 target)
    {
        ZoomIn(target);
        m_zoomTimeCurrent = 0;
    }

    public void ZoomOut()
    {
        if (!m_currentAngle)
            return;
        m_zoomFovStart = fieldOfView;
        m_zoomFovEnd = m_currentAngle.FieldOfView;
        m_zoomMoveStart = position;
        m_zoomMoveEnd = m_currentAngle.Owner.Position;
        m_zoomTimeCurrent = m_zoomTime;
        m_zooming = ZoomingOut;
    }

    protected override void OnUpdate()
    {
        if (!m_bInit || !IsZooming())
            return;
        m_zoomTimeCurrent = MathF.Max(0, m_zoomTimeCurrent - Clock.Delta);
        if (m_zoomTimeCurrent == 0)
            m_zooming = Idle;
        float done = IsZooming() ? 1 - m_zoomTimeCurrent / m_zoomTime : 1;
        fieldOfView = float.Lerp(m_zoomFovStart, m_zoomFovEnd, done);
        position = Vector3.Lerp(m_zoomMoveStart, m_zoomMoveEnd, done);
    }

    void _SearchInScene()
    {
        if (SceneObject.FindByTag("BattleCamera") is not { } holder)
            return;
        m_bgCams = [.. holder.GetAllBelow<Camera>()];
        holder.Active = false;
    }
}
