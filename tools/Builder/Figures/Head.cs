using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>
/// The skull and its skin, in the head units of the portraits: x to the viewer's right, y down from the eye line, z to the viewer.
/// </summary>
sealed class Head(Person person, Frame frame)
{
    static readonly Curve
        Wide = new((-34, 88), (-14, 87), (4, 85), (22, 81), (40, 74), (56, 62), (70, 47), (82, 30), (91, 15), (95, 0)),
        Front = new((-34, 90), (-10, 87), (12, 86), (40, 88), (56, 87), (66, 86), (78, 83), (86, 77), (92, 68), (95, 58)),
        Back = new((-34, 92), (0, 86), (26, 70), (46, 44), (66, 6), (80, -22), (95, -58));

    const float Square = 2.2f;

    public Frame Frame => frame;

    /// <summary>Hair that is combed back or cropped throws no shadow on the forehead.</summary>
    public bool HasFringe => person.Style.Hairline > -80 && person.Style.Peak == 0;

    public Vector3 Place(float x, float y, float z) => frame.Eyes + new Vector3(x, -y, z) * frame.Unit;

    static float Dome(float y) => MathF.Sqrt(MathF.Max(0, 1 - (y + 34) * (y + 34) / (106f * 106)));

    (float Wide, float Middle, float Deep) Section(float y)
    {
        // A man's jaw is broader and longer.
        float low = Math.Clamp((y - 20) / 74, 0, 1), jaw = 1 + person.Jaw * .08f * MathF.Sin(low * 2.6f);
        float front = y < -34 ? Front[-34] * Dome(y) : Front[y], back = y < -34 ? Back[-34] * Dome(y) : Back[y];
        return ((y < -34 ? Wide[-34] * Dome(y) : Wide[y]) * jaw, (front - back) / 2, (front + back) / 2);
    }

    /// <summary>A place on the face, raised above the skin.</summary>
    public Vector3 Face(float x, float y, float above = 0)
    {
        var (wide, middle, deep) = Section(Math.Clamp(y, -138, 94.5f));
        float part = MathF.Min(.999f, MathF.Abs(x) / MathF.Max(1, wide));
        return Place(x, y, middle + deep * MathF.Pow(1 - MathF.Pow(part, Square), 1 / Square) + Profile(x, y) + above);
    }

    /// <summary>The height of the mouth's line.</summary>
    public float Mouth => 66 + person.Jaw * 5;

    /// <summary>
    /// What stands out of the plain egg along the middle of the face: a bridge between the eyes, a small nose, lips and chin. Seen from in
    /// front it hardly shows; from the side it is the face.
    /// </summary>
    float Profile(float x, float y)
    {
        float nose = (frame.Small ? 11 : 13) + person.Jaw * 2, lips = Mouth;
        return -6 * Hill(x, 10, y - 4, 17) + nose * Hill(x, 5.6f, y - 41, y < 41 ? 11 : 3.6f) - 1.5f * Hill(x, 9, y - 50, 4)
            + 3.6f * Hill(x, 12, y - lips + 5, 3.4f) + 3 * Hill(x, 11, y - lips - 5, 3.6f) - 3 * Hill(x, 14, y - lips - 13, 4)
            + 3 * Hill(x, 15, y - lips - 23, 6);

        static float Hill(float x, float wide, float y, float high) => MathF.Exp(-x * x / (2 * wide * wide) - y * y / (2 * high * high));
    }

    public void Build(Solid skin)
    {
        int columns = frame.Cut(36, 14), rows = frame.Cut(frame.Small ? 24 : 32);
        skin.Net(columns, rows, (u, v) =>
        {
            // Finer in front, where the nose is, finest around the mouth, and coarser under the hair.
            const float Scalp = .25f, Brow = -60, Cheek = .62f;
            float turn = (u * 2 - 1) * (.45f + .55f * MathF.Abs(u * 2 - 1)) * MathF.PI;
            float y = v < Scalp ? Brow - 80 * MathF.Cos(v / Scalp * MathF.PI / 2)
                : v < Cheek ? float.Lerp(Brow, 36, (v - Scalp) / (Cheek - Scalp)) : float.Lerp(36, 95, (v - Cheek) / (1 - Cheek));
            var (wide, middle, deep) = Section(MathF.Min(y, 95));
            var (sin, cos) = MathF.SinCos(turn);
            float x = wide * MathF.Sign(sin) * MathF.Pow(MathF.Abs(sin), 2 / Square);
            float z = middle + deep * MathF.Sign(cos) * MathF.Pow(MathF.Abs(cos), 2 / Square);
            var place = Place(x, y, z + (cos > 0 ? Profile(x, y) : 0));
            return new Corner(place, SKColors.White, "head", Cloths.Face(x, y)) { Normal = Round(place) };
        });
        foreach (int side in new[] { -1, 1 })
            skin.Net(frame.Cut(10, 5), frame.Cut(8, 4), (u, v) =>
            {
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                var (up, flat) = MathF.SinCos((v - .5f) * MathF.PI);
                return new Corner(Place(side * (86 + 8 * flat * cos), 14 - up * 19, -8 + 12 * flat * sin),
                    sin > .3f ? person.Skin.Shade : person.Skin.Base, "head", Cloths.Blank);
            });
        Neck(skin);
    }

    void Neck(Solid skin) => skin.Net(frame.Cut(14, 6), 3, (u, v) =>
    {
        var (sin, cos) = MathF.SinCos((u - .5f) * MathF.Tau);
        float y = float.Lerp(frame.Pit - .025f, frame.Chin + 34 * frame.Unit, v);
        // Behind, it widens into the skull.
        float nape = Forms.Step(.3f, 1, v) * Forms.Step(.3f, -.5f, cos);
        return new Corner(new(frame.Neck * sin * (1 + .6f * nape), y, frame.Neck * cos * (1 + .7f * nape) - .006f + .004f * v), SKColors.White,
            v < .5f ? "neck" : "head", Cloths.Neck(u, 1 - v));
    });

    /// <summary>Light falls on a face as on a plain egg: the true hollows of eyes and mouth would only look dirty.</summary>
    public Vector3 Round(Vector3 place) => Vector3.Normalize((place - Place(0, 34, -70)) * new Vector3(1, .7f, 1.15f));
}
