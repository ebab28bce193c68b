using System.Numerics;
using System.Security.Cryptography;

namespace GlassTide.Engine;

/// <summary>
/// The game's random generator. It begins with the same seed every time, so that a fight in a test goes the same way;
/// the program calls <see cref="SeedFromSystem"/>, or players would meet the same luck after each start.
/// </summary>
public static class Chance
{
    static readonly Dice Dice = new();

    public static void Seed(int seed) => Dice.Seed(seed);

    public static void SeedFromSystem() => Seed(RandomNumberGenerator.GetInt32(int.MaxValue));

    /// <summary>A whole number from <paramref name="from"/> up to, but not, <paramref name="below"/>; <paramref name="from"/> for an empty range.</summary>
    public static int Range(int from, int below) => Dice.Range(from, below);

    /// <summary>A number between both ends, either of them included.</summary>
    public static float Range(float from, float to) => Dice.Range(from, to);

    /// <summary>0 to 1, both included.</summary>
    public static float Unit() => Dice.Unit();

    public static Vector3 InSphere(float radius = 1) => Dice.InSphere(radius);
}

/// <summary>A random generator for what is only seen: it draws nothing away from <see cref="Chance"/>, which decides what happens.</summary>
sealed class Dice
{
    Random random = new(1);

    public Dice() => World.Resetting += () => Seed(1);

    public void Seed(int seed) => random = new Random(seed);

    public int Range(int from, int below) => below > from ? random.Next(from, below) : from;

    public float Range(float from, float to) => from + (to - from) * Unit();

    public float Unit() => random.Next(1 << 24) / (float)((1 << 24) - 1);

    public Vector3 InSphere(float radius)
    {
        while (true)
        {
            var point = new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
            if (point.LengthSquared() <= 1)
                return point * radius;
        }
    }
}
