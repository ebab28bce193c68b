using System.Numerics;

namespace GlassTide.Engine;

/// <summary>A half line; <paramref name="Direction"/> has length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction);

// Viewport points: x and y from 0 to 1 across the camera's picture, from the bottom left; z the distance in front of it.
// Screen points: units of the logical screen from the bottom left.
public sealed partial class Camera
{
    public Vector3 WorldToViewport(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var clip = Vector4.Transform(new Vector4(Mirrored ? -seen.X : seen.X, seen.Y, seen.Z, 1), Projection);
        float w = clip.W == 0 ? 1e-6f : clip.W;
        return new Vector3(clip.X / w / 2 + 0.5f, clip.Y / w / 2 + 0.5f, -seen.Z);
    }

    /// <summary>The point of the world that is seen there, z in front of the camera.</summary>
    public Vector3 ViewportToWorld(Vector3 point)
    {
        var (near, far) = Through(point.X, point.Y);
        var view = View;
        float nearest = -Vector3.Transform(near, view).Z, farthest = -Vector3.Transform(far, view).Z;
        return Vector3.Lerp(near, far, (point.Z - nearest) / (farthest - nearest));
    }

    /// <summary>From the world to the real pixels of its picture, from the bottom left.</summary>
    internal Matrix4x4 ToPixels
    {
        get
        {
            var area = PixelArea;
            var middle = new Vector3(area.Width, area.Height, 0) / 2;
            return ViewProjection * Matrix4x4.CreateScale(middle with { Z = 1 }) * Matrix4x4.CreateTranslation(middle);
        }
    }

    public Vector3 WorldToScreen(Vector3 point)
    {
        var seen = WorldToViewport(point);
        return new Vector3((Viewport.X + seen.X * Viewport.Z) * Screen.Width, (Viewport.Y + seen.Y * Viewport.W) * Screen.Height, seen.Z);
    }

    public Vector3 ScreenToWorld(Vector3 point)
    {
        var inside = ScreenToViewport(new Vector2(point.X, point.Y));
        return ViewportToWorld(new Vector3(inside, point.Z));
    }

    public Vector2 ScreenToViewport(Vector2 point) =>
        new((point.X / Screen.Width - Viewport.X) / Viewport.Z, (point.Y / Screen.Height - Viewport.Y) / Viewport.W);

    /// <summary>From the near plane through that point of the screen into the world.</summary>
    public Ray ScreenToRay(Vector2 point)
    {
        var inside = ScreenToViewport(point);
        var (near, far) = Through(inside.X, inside.Y);
        return new Ray(near, Vector3.Normalize(far - near));
    }

    /// <summary>The points of the near and of the far plane that are seen there.</summary>
    (Vector3 Near, Vector3 Far) Through(float x, float y)
    {
        Matrix4x4.Invert(ViewProjection, out var back);
        return (Back(-1), Back(1));

        Vector3 Back(float depth)
        {
            var point = Vector4.Transform(new Vector4(x * 2 - 1, y * 2 - 1, depth, 1), back);
            return new Vector3(point.X, point.Y, point.Z) / point.W;
        }
    }
}
