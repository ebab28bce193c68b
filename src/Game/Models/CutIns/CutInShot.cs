using System.Numerics;

namespace GlassTide;

/// <summary>
/// Moves a camera of a cut-in like a crane round the actor, and sets the field's sun for it. A place is told as degrees round him (0 is in
/// front, 90 at his right), degrees above what it looks at, and metres away from that.
/// </summary>
public sealed class CutInShot : Component
{
    /// <summary>The frames at which it begins and ends.</summary>
    public Vector2 Frames;

    public Vector3 From, To;
    public Curve Curve;

    /// <summary>The node of the actor that it looks at; without one, the place of his feet.</summary>
    public string Watches = "";

    /// <summary>Metres to the right of that and above it, as the picture shows it.</summary>
    public Vector2 Aim;

    /// <summary>Degrees that the picture leans, at the beginning and at the end.</summary>
    public Vector2 Roll;

    /// <summary>Degrees by which it trembles at first.</summary>
    public float Shake;

    /// <summary>Degrees to the right of the picture's middle, and above the water.</summary>
    public Vector2 Sun;

    /// <summary>How many degrees the sun's light reaches, at the beginning and at the end.</summary>
    public Vector2 Light;

    /// <summary>Puts the camera where it is at the sequence's time.</summary>
    internal void Move(CASequence seq)
    {
        float frames = MathF.Max(0, seq.time * CASequence.Rate - Frames.X);
        float part = Curves.At(Curve, MathF.Min(1, frames / MathF.Max(1, Frames.Y - Frames.X)));
        var place = Vector3.Lerp(From, To, part);
        var turn = seq.Owner.Rotation * Angle.Turn(new Vector3(place.Y, place.X + 180, 0));
        var watched = seq.atChr?.go?.Get<Figure>()?.Node(Watches) ?? seq.Owner;
        Owner.Position = watched.Position + Vector3.Transform(new Vector3(Aim, -place.Z), turn);
        float shake = Shake * MathF.Exp(-frames / 5);
        Owner.Rotation = turn * Angle.Turn(
            new Vector3(shake * MathF.Sin(frames * 2.9f), shake * MathF.Sin(frames * 2.1f), float.Lerp(Roll.X, Roll.Y, part)));
        // The sun goes most of the way with the camera: it stays behind the actor, and the sky still moves.
        if (seq.Owner.GetBelow<GlassField>() is { } field)
        {
            field.Sun = new Vector2(float.Lerp(place.X, To.X, .35f) + 180 + Sun.X, Sun.Y);
            field.Reach = float.Lerp(Light.X, Light.Y, part);
        }
    }
}
