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
        Wide = new((-34, 88), (-14, 87), (4, 86), (22, 83), (40, 76), (56, 63), (70, 47), (82, 30), (90, 16), (95, 0)),
        Front = new((-34, 90), (-10, 87), (12, 86), (40, 88), (56, 87), (66, 86), (78, 83), (86, 77), (92, 68), (95, 58)),
        Back = new((-34, 92), (0, 86), (26, 70), (46, 44), (66, 6), (80, -22), (95, -58));

    const float Square = 2.35f;

    public Frame Frame => frame;

    /// <summary>Hair that is combed back or cropped throws no shadow on the forehead.</summary>
    public bool HasFringe => person.Style.Hairline > -80 && person.Style.Peak == 0;

    public Vector3 Place(float x, float y, float z) => frame.Eyes + new Vector3(x, -y, z) * Frame.Unit;

    static float Dome(float y) => MathF.Sqrt(MathF.Max(0, 1 - (y + 34) * (y + 34) / (106f * 106)));

    (float Wide, float Middle, float Deep) Section(float y)
    {
        // A man's jaw is broader and longer.
        float low = Math.Clamp((y - 20) / 74, 0, 1), jaw = 1 + person.Jaw * .1f * MathF.Sin(low * 2.6f);
        float front = y < -34 ? Front[-34] * Dome(y) : Front[y], back = y < -34 ? Back[-34] * Dome(y) : Back[y];
        return ((y < -34 ? Wide[-34] * Dome(y) : Wide[y]) * jaw, (front - back) / 2, (front + back) / 2);
    }

    /// <summary>A place on the face, raised above the skin.</summary>
    public Vector3 Face(float x, float y, float above = 0)
    {
        var (wide, middle, deep) = Section(Math.Clamp(y, -138, 94.5f));
        float part = MathF.Min(.999f, MathF.Abs(x) / MathF.Max(1, wide));
        return Place(x, y, middle + deep * MathF.Pow(1 - MathF.Pow(part, Square), 1 / Square) + Nose(x, y) + above);
    }

    static float Nose(float x, float y) => 9 * MathF.Exp(-x * x / 50 - (y > 41 ? (y - 41) * (y - 41) / 16 : (y - 41) * (y - 41) / 170));

    /// <summary>Skin in the shadow of the fringe is darker; everything that lies on the face takes its tone from here.</summary>
    public SKColor Tone(float y) => person.Skin.Base.Mix(person.Skin.Shade, .85f * (HasFringe ? Forms.Step(-26, -62, y) : 0));

    public void Build(Solid skin)
    {
        int columns = frame.Cut(44, 14), rows = frame.Cut(34, 12);
        skin.Net(columns, rows, (u, v) =>
        {
            // Finer in front, where the nose is.
            float turn = (u * 2 - 1) * (.45f + .55f * MathF.Abs(u * 2 - 1)) * MathF.PI, y = -34 - 106 * MathF.Cos(v * 1.9f);
            if (v > .5f)
                y = -34 - 106 * MathF.Cos(.95f) + (v - .5f) * 2 * (95 + 34 + 106 * MathF.Cos(.95f));
            var (wide, middle, deep) = Section(MathF.Min(y, 95));
            var (sin, cos) = MathF.SinCos(turn);
            float x = wide * MathF.Sign(sin) * MathF.Pow(MathF.Abs(sin), 2 / Square);
            float z = middle + deep * MathF.Sign(cos) * MathF.Pow(MathF.Abs(cos), 2 / Square);
            var place = Place(x, y, z + (cos > 0 ? Nose(x, y) : 0));
            return new Corner(place, cos > -.2f ? Tone(y) : person.Skin.Shade, "head") { Normal = Round(place) };
        });
        foreach (int side in new[] { -1, 1 })
            skin.Net(frame.Cut(10, 5), frame.Cut(8, 4), (u, v) =>
            {
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                var (up, flat) = MathF.SinCos((v - .5f) * MathF.PI);
                return new Corner(Place(side * (86 + 8 * flat * cos), 14 - up * 19, -8 + 12 * flat * sin),
                    sin > .3f ? person.Skin.Shade : person.Skin.Base, "head");
            });
    }

    /// <summary>Light falls on a face as on a plain egg: the true hollows of eyes and mouth would only look dirty.</summary>
    public Vector3 Round(Vector3 place) => Vector3.Normalize((place - Place(0, 34, -70)) * new Vector3(1, .7f, 1.15f));
}
