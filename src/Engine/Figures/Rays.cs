using System.Numerics;

namespace GlassTide.Engine;

/// <summary>Something that a ray met.</summary>
public readonly record struct RayHit(SceneObject Object, float Distance);

/// <summary>Finds what lies under a finger, or along any other line: colliders, and the touch areas that the pointer could reach.</summary>
public static class Rays
{
    static readonly Comparison<RayHit> NearestFirst = static (a, b) => a.Distance.CompareTo(b.Distance);

    /// <summary>Everything under a point of the screen that this camera sees, the nearest first.</summary>
    public static void Find(Camera camera, Vector2 screenPoint, List<RayHit> hits) => Find(camera.ScreenToRay(screenPoint), camera.Mask, hits);

    /// <summary>Fills the list with all hits on these layers, the nearest first.</summary>
    public static void Find(Ray ray, int mask, List<RayHit> hits)
    {
        hits.Clear();
        foreach (var collider in Collider.All)
            if ((mask >> collider.Owner.Layer & 1) != 0 && collider.Hit(ray) is { } distance)
                hits.Add(new RayHit(collider.Owner, distance));
        for (int i = 0; i < TouchArea.All.Count; i++)
        {
            var area = TouchArea.All[i];
            if ((mask >> area.Layer & 1) != 0 && Pointer.Reach(ray, area) is { } point)
                hits.Add(new RayHit(area.Owner, Vector3.Distance(ray.Origin, point)));
        }
        hits.Sort(NearestFirst);
    }
}
