/*
 * Builds a camera's projection at creation, and again before culling once its aspect or field of
 * view differs from the remembered pair.
 */
namespace GlassTide;

/// <summary>Keeps the width that a 16:9 screen shows on narrower ones, which then see more above and below.</summary>
public class Aspect16_9 : Component
{
    const float Wide = 16f / 9;

    float aspect, fov;

    protected override void OnCreated() => Build(Get<Camera>()!);

    [Message]
    void BeforeCulling(Camera camera)
    {
        if (camera.Aspect != aspect || camera.FieldOfView != fov)
            Build(camera);
    }

    void Build(Camera camera)
    {
        aspect = camera.Aspect;
        fov = camera.FieldOfView;
        // Half the vertical angle, in radians, gives the scale. At 4:3 the divisor stays 16/9, so
        // M22 shrinks to 0.75 of its usual value; from 16:9 up it is unchanged.
        float near = camera.Near, far = camera.Far, across = 1 / MathF.Tan(fov * MathF.PI / 360) / MathF.Max(aspect, Wide);
        var projection = camera.Projection;
        projection.M11 = across;
        projection.M22 = across * aspect;
        projection.M33 = -(far + near) / (far - near);
        projection.M43 = -2 * far * near / (far - near);
        camera.Projection = projection;
    }
}

public class CameraViewportAdjuster : Aspect16_9;
