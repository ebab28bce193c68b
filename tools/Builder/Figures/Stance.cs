using System.Numerics;

namespace GlassTide.Builder.Figures;

/// <summary>
/// Turns what moves say of limbs into bones. Angles are told as one would tell an actor, the same for both sides:
/// arm = raised forward, lifted sideways (0 hangs down), turned inwards; elbow = bent, then towards the body; hand = towards the palm,
/// towards the thumb; fist = 0 to 1; leg = forward, sideways, turned out; knee = bent; foot = toes down;
/// hips, spine, chest, neck and head = nod, turn to the own left, tilt to the own left; at = the body's place; size = how it is stretched.
/// </summary>
static class Stance
{
    /// <summary>All parts that a move may name, and how they are held when it does not.</summary>
    public static readonly Dictionary<string, float[]> Rest = new()
    {
        ["at"] = [0, 0, 0], ["size"] = [1, 1, 1], ["hips"] = [0, 0, 0], ["spine"] = [0, 0, 0], ["chest"] = [0, 0, 0],
        ["neck"] = [0, 0, 0], ["head"] = [0, 0, 0],
        ["armL"] = [4, 12, 0], ["armR"] = [4, 12, 0], ["elbowL"] = [14, 0], ["elbowR"] = [14, 0], ["handL"] = [0, 0], ["handR"] = [0, 0],
        ["fistL"] = [.25f], ["fistR"] = [.25f],
        ["legL"] = [0, 0, 0], ["legR"] = [0, 0, 0], ["kneeL"] = [0], ["kneeR"] = [0], ["footL"] = [0], ["footR"] = [0],
    };

    static Quaternion About(Vector3 axis, float degrees) =>
        Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), degrees * MathF.PI / 180);

    /// <summary>The turns of all bones that people have.</summary>
    public static void Turn(Func<string, float[]> get, Dictionary<string, Quaternion> turns)
    {
        foreach (string part in new[] { "hips", "spine", "chest", "neck", "head" })
        {
            float[] a = get(part);
            turns[part] = About(Vector3.UnitY, a[1]) * About(Vector3.UnitX, a[0]) * About(Vector3.UnitZ, -a[2]);
        }
        foreach (int side in new[] { 1, -1 })
        {
            string at = side > 0 ? "L" : "R";
            Vector3 down = new(side * .643f, -.766f, 0), elbow = Vector3.Cross(down, Vector3.UnitZ), inward = new(-side * .766f, -.643f, 0);
            float[] arm = get("arm" + at), fore = get("elbow" + at), hand = get("hand" + at), leg = get("leg" + at);
            float fist = get("fist" + at)[0];
            turns["arm" + at] = About(Vector3.UnitX, -arm[0]) * About(Vector3.UnitZ, side * (arm[1] - 50)) * About(down, side * arm[2]);
            turns["fore" + at] = About(Vector3.UnitZ, -side * fore[1]) * About(elbow, fore[0]);
            turns["hand" + at] = About(Vector3.Cross(down, inward), hand[0]) * About(elbow, hand[1]);
            turns["fingers" + at] = About(Vector3.Cross(down, inward), fist * 88);
            turns["tips" + at] = About(Vector3.Cross(down, inward), fist * 96);
            turns["thumb" + at] = About(down, -side * fist * 46) * About(Vector3.Cross(down, inward), fist * 34);
            turns["leg" + at] = About(Vector3.UnitX, -leg[0]) * About(Vector3.UnitZ, side * leg[1]) * About(Vector3.UnitY, side * leg[2]);
            turns["shin" + at] = About(Vector3.UnitX, get("knee" + at)[0]);
            turns["foot" + at] = About(Vector3.UnitX, get("foot" + at)[0]);
        }
    }
}
