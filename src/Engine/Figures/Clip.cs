using System.Numerics;

namespace GlassTide.Engine;

/// <summary>What of a thing a clip moves: the pose of an object, the weight of a morph target, or the part of a texture that is shown.</summary>
enum TrackKind { Position, Rotation, Scale, Morph, Picture }

/// <summary>
/// The values of one thing over time, thirty a second; a single one for what is held. The thing is named, so that a clip fits every
/// figure that has things of these names.
/// </summary>
sealed record Track(string Target, TrackKind Kind, Vector4[] Keys)
{
    public Vector4 At(float seconds)
    {
        float key = Math.Clamp(seconds * Clip.Rate, 0, Keys.Length - 1);
        int before = Math.Min((int)key, Keys.Length - 2);
        return before < 0 ? Keys[0] : Blend(Kind, Keys[before], Keys[before + 1], key - before);
    }

    public static Vector4 Blend(TrackKind kind, Vector4 a, Vector4 b, float weight)
    {
        if (kind != TrackKind.Rotation)
            return Vector4.Lerp(a, b, weight);
        // The short way round.
        return Vector4.Normalize(Vector4.Lerp(a, Vector4.Dot(a, b) < 0 ? -b : b, weight));
    }
}

/// <summary>A recorded movement, or a pose that is held.</summary>
public sealed class Clip
{
    internal const float Rate = 30;

    internal Clip(string name, float length, bool loops, Track[] tracks) => (Name, Length, Loops, Tracks) = (name, length, loops, tracks);

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    /// <summary>Begins anew at its end when a <see cref="ClipPlayer"/> plays it.</summary>
    public bool Loops { get; }

    internal Track[] Tracks { get; }
}
