using System.Numerics;

namespace GlassTide.Engine;

/// <summary>The one random generator. Tests seed it, so that a fight goes the same way each time.</summary>
public static class Chance
{
    static Random random = new(1);

    public static void Seed(int seed) => random = new Random(seed);

    /// <summary>A whole number from <paramref name="from"/> up to, but not, <paramref name="below"/>; <paramref name="from"/> for an empty range.</summary>
    public static int Range(int from, int below) => below > from ? random.Next(from, below) : from;

    /// <summary>A number between both ends, either of them included.</summary>
    public static float Range(float from, float to) => from + (to - from) * Unit();

    /// <summary>0 to 1, both included.</summary>
    public static float Unit() => random.Next(1 << 24) / (float)((1 << 24) - 1);

    public static Vector3 InSphere(float radius = 1)
    {
        while (true)
        {
            var point = new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
            if (point.LengthSquared() <= 1)
                return point * radius;
        }
    }

    internal static void Reset() => Seed(1);
}
