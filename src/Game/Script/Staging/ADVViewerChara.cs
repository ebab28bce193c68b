using System.Numerics;

namespace GlassTide;

/// <summary>
/// Lets the player handle a figure before the stage's camera. One finger turns and tilts it, two move it or, pinching, bring it
/// nearer; a mouse does the latter two with its right button and its wheel. It never quite leaves the picture.
/// </summary>
public class ADVViewerChara : Component
{
    const string HeadOffsetObjectName = "Bip001 Neck";
    const float Smoothing = .8f;

    /// <summary>The part of the figure's height that may not leave at the top.</summary>
    const float FootMark = .15f;

    /// <summary>A notch of the wheel counts as fingers that part by so many units, and is not drawn out over time.</summary>
    const float NotchPinch = 100, NotchSeconds = 1 / 60f;

    /// <summary>Degrees, or metres, for a unit of the screen and a second of the frame.</summary>
    public float rotateSpeed = 25, pitchSpeed = 25, updownSpeed = .1f, scalingSpeedRatio = .15f;

    /// <summary>Limits of the tilt, and of the way along the marker's z axis; in either order.</summary>
    public float pitchMin = 30, pitchMax, scalingNearLimitModelZ = 2.5f, scalingFarLimitModelZ = -10;

    /// <summary>The root moves and tilts; the model below it turns.</summary>
    SceneObject? m_charaRoot, m_model, m_headOffsetObject;

    float m_pinchPrevDistance;

    /// <summary>The last steps of moving (x, y) and nearing (z).</summary>
    Vector3 m_lpfMove;

    /// <summary>A camera that lies on its side shows a picture to be held upright.</summary>
    static bool IsSideways => MathF.Abs(ADVCmds.curCam!.Owner.Angles.Z - 270) < .01f;

    public static float ClampF(float value, float a, float b) => Math.Clamp(value, MathF.Min(a, b), MathF.Max(a, b));

    public static List<Touch> GetTouches() => [.. Input.Touches.Where(touch => touch.IsDown)];

    public void SetChara(SceneObject charaRoot, SceneObject model)
    {
        m_charaRoot = charaRoot;
        m_model = model;
    }

    public void ResetTransform()
    {
        foreach (var part in (ReadOnlySpan<SceneObject?>)[m_charaRoot, m_model])
            if (part)
            {
                part.LocalPosition = Vector3.Zero;
                part.LocalRotation = Quaternion.Identity;
            }
    }

    public void RotateY(float y) => m_model!.LocalRotation *= Angle.Turn(new Vector3(0, y, 0));

    protected override void OnUpdate()
    {
        if (!ADVCmds.curCam || !m_charaRoot || !m_model)
            return;
        m_headOffsetObject ??= LastNamed(m_model);
        if (Input.Wheel != 0)
            Near(Input.Wheel * NotchPinch * scalingSpeedRatio * NotchSeconds);
        switch (GetTouches())
        {
            case [] when Input.IsDown(Key.RightButton):
                Pan(Input.Touches[0].Delta);
                break;
            case []:
                m_pinchPrevDistance = 0;
                m_lpfMove = Vector3.Zero;
                break;
            case [var one] when HasMoved(one):
                TurnAndTilt(one.Delta);
                break;
            case [var first, var second]:
                PanOrPinch(first, second);
                break;
        }
    }

    /// <summary>Pushes it back when its feet have reached a side, its shins the top, or its neck the bottom of the picture.</summary>
    protected override void OnLateUpdate()
    {
        var camera = ADVCmds.curCam;
        if (!camera || !m_charaRoot || !m_model || !m_headOffsetObject)
            return;
        bool isSideways = IsSideways;
        float head = m_headOffsetObject.Position.Y - m_model.Position.Y, foot = head * FootMark;
        var place = m_charaRoot.Position;
        var seen = Seen(place);
        if (seen.X is < 0 or > 1)
            place = At(seen with { X = Math.Clamp(seen.X, 0, 1) }) with { Y = place.Y };
        if (Seen(place + Vector3.UnitY * head).Y < 0)
            place.Y = At(seen with { Y = 0 }).Y - head;
        else if (Seen(place + Vector3.UnitY * foot).Y > 1)
            place.Y = At(seen with { Y = 1 }).Y - foot;
        if (place != m_charaRoot.Position)
            m_charaRoot.Position = place;

        // Points of the picture with y towards the world's top, however the camera lies.
        Vector3 Seen(Vector3 point) => camera.WorldToViewport(point) is var at && isSideways ? new Vector3(at.Y, 1 - at.X, at.Z) : at;
        Vector3 At(Vector3 point) => camera.ViewportToWorld(isSideways ? new Vector3(1 - point.Y, point.X, point.Z) : point);
    }

    /// <summary>A finger that has just come down has not moved, wherever the pointer was before.</summary>
    static bool HasMoved(Touch touch) => !touch.Began && touch.Delta != Vector2.Zero;

    static Vector2 Upright(Vector2 delta) => IsSideways ? new Vector2(delta.Y, -delta.X) : delta;

    static SceneObject? LastNamed(SceneObject top) => top.Children.Where(child => child.Active).Select(LastNamed).LastOrDefault(found => found)
        ?? (top.Name == HeadOffsetObjectName ? top : null);

    void TurnAndTilt(Vector2 delta)
    {
        var way = Upright(delta) * Clock.Delta;
        RotateY(-way.X * rotateSpeed);
        float tilt = -way.Y * pitchSpeed;
        if (tilt == 0)
            return;
        var angles = m_charaRoot!.Angles;
        m_charaRoot.Angles = angles with { X = ClampF((angles.X > 180 ? angles.X - 360 : angles.X) + tilt, pitchMin, pitchMax) };
    }

    void PanOrPinch(Touch first, Touch second)
    {
        float distance = Vector2.Distance(first.Point, second.Point);
        if (first.Began || second.Began)
            m_pinchPrevDistance = distance;
        if (!HasMoved(first) || !HasMoved(second))
            return;
        if (first.Delta.X * second.Delta.X > 0 || first.Delta.Y * second.Delta.Y > 0)
        {
            Pan(first.Delta);
            return;
        }
        if (m_pinchPrevDistance != distance)
            Near(-(m_lpfMove.Z = BUtil.Lowpass((m_pinchPrevDistance - distance) * scalingSpeedRatio * Clock.Delta, m_lpfMove.Z, Smoothing)));
        m_pinchPrevDistance = distance;
    }

    void Pan(Vector2 delta)
    {
        var way = Upright(delta) * updownSpeed * Clock.Delta;
        (m_lpfMove.X, m_lpfMove.Y) = (BUtil.Lowpass(way.X, m_lpfMove.X, Smoothing), BUtil.Lowpass(way.Y, m_lpfMove.Y, Smoothing));
        m_charaRoot!.LocalPosition += new Vector3(-m_lpfMove.X, m_lpfMove.Y, 0);
    }

    void Near(float metres)
    {
        var place = m_charaRoot!.LocalPosition;
        m_charaRoot.LocalPosition = place with { Z = ClampF(place.Z + metres, scalingNearLimitModelZ, scalingFarLimitModelZ) };
    }
}
