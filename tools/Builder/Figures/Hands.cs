using System.Numerics;
using GlassTide.Builder.Art;

namespace GlassTide.Builder.Figures;

/// <summary>A palm with four fingers and a thumb, a little curled; bones close them to a fist or around a grip.</summary>
static class Hands
{
    /// <summary>From the wrist to the knuckles.</summary>
    public static float Palm(Frame f) => (f.Small ? .036f : .054f) * (f.Broad ? 1.22f : 1);

    public static void Build(Solid to, Frame f, int side, Cloth cloth)
    {
        string at = side > 0 ? "L" : "R";
        float palm = Palm(f), wide = palm * .42f, thick = palm * .21f;
        // Down the arm, towards the thigh where the palm looks, and forward to the thumb.
        Vector3 down = new(side * .643f, -.766f, 0), inward = new(-side * .766f, -.643f, 0), front = Vector3.UnitZ;
        Vector3 wrist = f.Joint("hand", side);

        to.Net(f.Cut(12, 5), f.Cut(6, 3), (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            float along = -.12f + 1.14f * v, end = MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(MathF.Abs(v * 2 - 1), 5)));
            float half = wide * (.66f + .36f * Forms.Step(0, .6f, v)) * end;
            var place = wrist + down * along * palm + front * half * Soft(cos) + inward * (thick * end * Soft(sin) * (1 - .15f * v));
            return new Corner(place, sin > .5f ? cloth.Base.Mix(cloth.Shade, .5f) : cloth.Base, "hand" + at, Cloths.Blank);
        });
        float[] lengths = [.82f, .94f, .88f, .7f];
        for (int i = 0; i < 4; i++)
        {
            float across = wide * (.74f - .5f * i), radius = palm * (i == 3 ? .1f : .114f), length = palm * lengths[i];
            Vector3 root = wrist + down * palm * (.92f - .03f * MathF.Abs(i - 1)) + front * across;
            // They fan out, and the little one curls most: a gap of light or a line of shade parts each from the next.
            Vector3 way = (down + front * (.1f - .085f * i)) * length, curl = inward * length * (.7f + .16f * i);
            Vector3[] path = [root, root + way * .45f + curl * .07f, root + way * .8f + curl * .22f, root + way + curl * .36f];
            Finger(path, radius, v => v < .3f ? "fingers" + at : new Hold("fingers" + at, "tips" + at, Forms.Step(.36f, .54f, v)));
        }
        Vector3 thumb = wrist + down * palm * .3f + front * wide * .62f + inward * thick * .3f;
        Finger([thumb, thumb + down * palm * .26f + front * palm * .2f,
            thumb + down * palm * .56f + front * palm * .27f + inward * palm * .06f,
            thumb + down * palm * .74f + front * palm * .24f + inward * palm * .1f], palm * .125f, _ => "thumb" + at);

        void Finger(Vector3[] path, float radius, Func<float, Hold> hold) => to.Net(f.Cut(7, 3), f.Cut(6, 2), (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            float end = MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(MathF.Max(0, v * 1.32f - .32f), 4)));
            return new Corner(Forms.Along(path, v) + (front * cos + inward * sin) * radius * end * (1 - .16f * v),
                sin > .6f ? cloth.Base.Mix(cloth.Shade, .45f) : cloth.Base, hold(v), Cloths.Blank);
        });

        static float Soft(float x) => MathF.Sign(x) * MathF.Pow(MathF.Abs(x), .8f);
    }
}
