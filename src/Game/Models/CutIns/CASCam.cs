using System.Numerics;

namespace GlassTide;

/// <summary>In a part of the screen a camera with this shows a cutting of its whole picture, as near to <see cref="offset"/> as the edges allow.</summary>
public sealed class CASCam : Component
{
    /// <summary>The whole picture reaches from -1 to 1.</summary>
    public Vector2 offset;

    [Message]
    void BeforeCulling(Camera camera)
    {
        camera.ResetProjection();
        float width = camera.Viewport.Z, height = camera.Viewport.W;
        if (camera.Orthographic)
            camera.Size = height;
        else
            camera.FieldOfView *= height;
        if (width >= 1 && height >= 1)
            return;
        var projection = camera.Projection;
        float x = Shift(offset.X, width), y = Shift(offset.Y, height);
        if (camera.Orthographic)
        {
            projection.M41 = -x;
            projection.M42 = -y;
        }
        else
        {
            projection.M31 = x;
            projection.M32 = y;
        }
        camera.Projection = projection;
    }

    // Widgets find their places through the camera: between two pictures it has to look straight.
    [Message]
    void AfterDrawing(Camera camera)
    {
        if (camera.Orthographic)
            camera.ResetProjection();
    }

    static float Shift(float wanted, float share) => share < 1 ? Math.Clamp(wanted, share / 2 - 1, 1 - share / 2) / share : 0;
}
