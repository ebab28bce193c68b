using System.Numerics;

namespace GlassTide;

/// <summary>Turns a decoration about its own axes, by so many degrees each frame.</summary>
public class AutoRotate_koi : Component
{
    public float x, y, z;

    protected override void OnUpdate() => Owner.LocalRotation = Quaternion.Normalize(Owner.LocalRotation * Angle.Turn(new Vector3(x, y, z)));
}

/// <summary>Lets something that dangles point at the ground, a little to one side, however its bearer moves.</summary>
public class SpringLookAtGround : Component
{
    public bool flagLeft;

    protected override void OnLateUpdate() => Owner.LookAt(Owner.Position + new Vector3(.2f, -1, flagLeft ? .2f : -.2f));
}

/// <summary>Turns its object about the vertical while one finger drags sideways: a camera below it circles what it looks at.</summary>
public class CameraPostion : Component
{
    /// <summary>Degrees for each unit of the screen.</summary>
    public float speed = 1;

    public SceneObject? m_charaTop;

    protected override void OnUpdate()
    {
        if (Input.Touches.Where(touch => touch.IsDown).ToList() is [{ Began: false } finger])
            Owner.Rotation = Angle.Turn(new Vector3(0, finger.Delta.X * speed, 0)) * Owner.Rotation;
    }
}

/// <summary>A figure that the finger turns.</summary>
public class BtnElem_CameraPostion : BtnElem
{
    protected override void Switch(bool fl) => Enable<CameraPostion>(fl);
}
