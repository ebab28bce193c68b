using System.Numerics;
using GlassTide.Builder.Art;

namespace GlassTide.Builder.Figures;

/// <summary>
/// How somebody stands, after the portrait: the weight on one leg, its hip out and up, the shoulder over it down, the other knee bent.
/// Both soles are on the floor.
/// </summary>
sealed class Poise
{
    /// <summary>What stands above each bone of that name.</summary>
    public Dictionary<string, Quaternion> Turns { get; } = [];

    /// <summary>Where the hips go.</summary>
    public Vector3 Shift { get; }

    public Poise(Pose pose, Frame frame)
    {
        // The viewer's right is the own left, at +x.
        int weight = pose.Sway.Hip < 0 ? -1 : 1;
        float sway = MathF.Abs(pose.Sway.Hip), tilt = 5 + sway * .3f, slant = 3 + MathF.Abs(pose.Sway.Slant) * .8f;
        var hips = About(Vector3.UnitZ, weight * tilt) * About(Vector3.UnitY, -weight * 5);
        Turns["hips"] = hips;
        Turns["spine"] = About(Vector3.UnitZ, -weight * tilt * .7f);
        Turns["chest"] = About(Vector3.UnitZ, -weight * (tilt * .3f + slant)) * About(Vector3.UnitY, weight * 7);
        // Arms hang straight, and clear of the hip.
        foreach (int side in new[] { 1, -1 })
            Turns[side > 0 ? "armL" : "armR"] = About(Vector3.UnitZ, weight * slant + (side == weight ? side * 4 : 0));
        Turns["head"] = About(Vector3.UnitZ, weight * slant * .5f - pose.Head.Tilt * .8f);

        Vector3 middle = frame.Joint("hips"), shift = new(weight * (.012f + sway * .0012f), 0, 0);
        Vector3 Joint(int side) => middle + shift + Vector3.Transform(frame.Joint("leg", side) - middle, hips);
        Vector3 Ankle(int side) => frame.Joint("foot", side) + (side == weight ? new Vector3(-side * .024f, 0, -.012f)
            : new Vector3(side * .002f, 0, .045f));
        float reach = (frame.Joint("foot") - frame.Joint("shin")).Length() + (frame.Joint("shin") - frame.Joint("leg")).Length();
        while ((Ankle(weight) - Joint(weight)).Length() > reach * .9985f)
            shift.Y -= .0005f;
        Shift = shift;
        foreach (int side in new[] { 1, -1 })
            Leg(side, Ankle(side) - Joint(side), side == weight ? 8 : 28);
        // Cloth hangs straight down from a slanting hip, and in front of the knee.
        float knee = MathF.Max(Forward("legL"), Forward("legR"));
        foreach (var (skirt, hang, front) in new[] { ("skirtF", .7f, 1), ("skirtB", .6f, 0), (weight > 0 ? "skirtL" : "skirtR", -.4f, .4f),
            (weight > 0 ? "skirtR" : "skirtL", 1.5f, .4f) })
            Turns[skirt] = About(Vector3.UnitX, -knee * front) * About(Vector3.UnitZ, -weight * tilt * hang);

        float Forward(string leg)
        {
            var down = Vector3.Transform(-Vector3.UnitY, hips * Turns[leg]);
            return MathF.Atan2(down.Z, -down.Y) * 180 / MathF.PI;
        }

        void Leg(int side, Vector3 way, float out_)
        {
            string at = side > 0 ? "L" : "R";
            Vector3 thigh = frame.Joint("shin", side) - frame.Joint("leg", side);
            Vector3 shin = frame.Joint("foot", side) - frame.Joint("shin", side);
            float bend = 0;
            Vector3 Whole() => thigh + Vector3.Transform(shin, About(Vector3.UnitX, bend));
            while (bend < 90 && Whole().Length() > way.Length())
                bend += .25f;
            var open = About(Vector3.UnitY, side * out_);
            var leg = Follow.Between(Vector3.Normalize(Vector3.Transform(Whole(), open)), Vector3.Normalize(way)) * open;
            var knee = About(Vector3.UnitX, bend);
            Turns["leg" + at] = Quaternion.Inverse(hips) * leg;
            Turns["shin" + at] = knee;
            Turns["foot" + at] = Quaternion.Inverse(leg * knee) * open;
        }
    }

    static Quaternion About(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, degrees * MathF.PI / 180);
}
