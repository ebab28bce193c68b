using System.Numerics;

namespace GlassTide;

/// <summary>A camera that circles a target. Its subclasses say which input turns it.</summary>
public abstract class OrbitCamera : Component
{
    /// <summary>The speeds count tenths of a pixel, and tenths of a notch of the wheel.</summary>
    protected const float AxisScale = 0.1f;

    protected const float HorizontalRate = 0.02f, VerticalRate = -0.05f, StartDistance = 5;

    public SceneObject? target;
    public float distance = StartDistance, distanceMin = 0.8f, distanceMax = 6;
    public float xSpeed = 100, ySpeed = 100;
    public float yMinLimit = -80, yMaxLimit = 80;

    /// <summary>Yaw and pitch in degrees.</summary>
    [NotAuthored] public float x, y;

    public static float ClampAngle(float angle, float min, float max)
    {
        if (angle < -360)
            angle += 360;
        if (angle > 360)
            angle -= 360;
        return Math.Clamp(angle, min, max);
    }

    protected override void OnStarted()
    {
        x = Owner.Angles.Y;
        y = Owner.Angles.X;
    }

    protected void Turn(Vector2 pixels)
    {
        x += pixels.X * AxisScale * xSpeed * distance * HorizontalRate;
        y += pixels.Y * AxisScale * ySpeed * VerticalRate;
    }

    /// <summary>Keeps pitch and distance within their limits, and takes the pose that they give.</summary>
    protected void Place(Vector2 pan)
    {
        y = ClampAngle(y, yMinLimit, yMaxLimit);
        distance = Math.Clamp(distance, distanceMin, distanceMax);
        Owner.Angles = new Vector3(y, x, 0);
        Owner.Position = Vector3.Transform(new Vector3(pan, -distance), Owner.Rotation) + (target ? target.Position : Vector3.Zero);
    }
}

/// <summary>One finger or the held mouse turns it; two fingers pan and pinch.</summary>
public sealed class CharAssetBundleMousePro : OrbitCamera
{
    const float FrontYaw = 180, PinchRate = 0.05f;

    /// <summary>The pan, and the last distance between two fingers.</summary>
    [NotAuthored] public float px, py, oldDistance;

    public void Reset()
    {
        distance = StartDistance;
        x = FrontYaw;
        y = 0;
        px = py = oldDistance = 0;
        Place(Vector2.Zero);
    }

    protected override void OnStarted() => Reset();

    protected override void OnUpdate()
    {
        if (!target)
            return;
        switch (Input.Touches.Where(touch => touch.IsDown).ToArray())
        {
            case [{ Began: false } only]:
                Turn(only.Delta);
                break;
            case [var first, { Began: true } second]:
                oldDistance = Vector2.Distance(first.Point, second.Point);
                return;
            case [var first, var second] when second.Delta != Vector2.Zero:
                PanAndPinch(first, second);
                break;
            default:
                return;
        }
        Place(new Vector2(px, py));
    }

    void PanAndPinch(Touch first, Touch second)
    {
        var movement = (first.Delta + second.Delta) / 2 * AxisScale;
        px -= movement.X * HorizontalRate;
        py += movement.Y * VerticalRate;
        float spread = Vector2.Distance(first.Point, second.Point);
        distance += (oldDistance - spread) * PinchRate;
        oldDistance = spread;
    }
}

/// <summary>The right mouse button turns it, and the wheel brings it nearer.</summary>
public sealed class MouseOrbitWheel : OrbitCamera
{
    const float WheelRate = -5;

    protected override void OnLateUpdate()
    {
        if (!target)
            return;
        if (Input.IsDown(Key.RightButton))
            Turn(Input.Touches[0].Delta);
        distance += Input.Wheel * AxisScale * WheelRate;
        Place(Vector2.Zero);
    }
}
