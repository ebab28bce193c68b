using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>A whole person in a pose and a mood, drawn layer by layer. (0, 0) is the pit of the neck.</summary>
public sealed class Figure(Person person, Pose pose, Mood mood, float from = -1)
{
    readonly Trunk trunk = new(person.Build, pose.Turn, pose.Sway.Hip, pose.Sway.Slant);
    readonly Turn turn = new(pose.Head.Yaw, pose.Head.Pitch + mood.Head.Bow);
    readonly HairTones hair = new(person.Hair, person.HairTip, person.ClearTips, new Dot(from * .62f, -.5f));

    /// <summary>Things held: (0, 0) is the grip, up is their long way.</summary>
    public Action<SKCanvas>? InLeft { get; init; }
    public Action<SKCanvas>? InRight { get; init; }

    /// <summary>Draws what lies under the arms of a layer: a table before the body, food before the face.</summary>
    public Action<SKCanvas, Layer>? Between { get; init; }

    /// <summary>The head can be drawn alone, for icons.</summary>
    public bool HeadOnly { get; init; }

    public void Draw(SKCanvas g)
    {
        if (!HeadOnly)
            person.Outfit.Behind(g, trunk);
        Head(g, () =>
        {
            Ornaments.Behind(g, turn, person);
            Tress().DrawBehind(g);
        });
        if (!HeadOnly)
        {
            Arms(g, Layer.Behind);
            Legs(g);
            person.Outfit.Low(g, trunk, from);
            person.Outfit.Chest(g, trunk, from);
            Arms(g, Layer.Side);
            Neck(g);
            person.Outfit.Collar(g, trunk, from);
            person.Outfit.Carried(g, trunk, from);
            Between?.Invoke(g, Layer.Over);
            Arms(g, Layer.Over);
        }
        Head(g, () => Front(g));
        if (HeadOnly)
            return;
        Between?.Invoke(g, Layer.Top);
        Arms(g, Layer.Top);
    }

    Hair Tress() => new(turn, person.Style, hair);

    void Head(SKCanvas g, Action draw)
    {
        float forward = -MathF.Sin(pose.Head.Yaw * MathF.PI / 180) * 10 + trunk.At(0, 0).X * .3f;
        g.Save();
        g.Translate(HeadOnly ? 0 : forward, HeadOnly ? 0 : -29);
        g.RotateDegrees(pose.Head.Tilt + mood.Head.Tilt);
        if (!HeadOnly)
            g.Scale(person.Build.Head);
        g.Translate(0, HeadOnly ? 0 : -90);
        draw();
        g.Restore();
    }

    void Front(SKCanvas g)
    {
        var face = new Face(turn, person, mood);
        face.DrawSkin(g, c => Tress().DrawShadow(c, person.Skin.Shade, from), from);
        face.DrawFeatures(g);
        Ornaments.OnFace(g, turn, person);
        Tress().DrawBefore(g);
        g.Faded(.72f, () => face.DrawBrows(g));
        Ornaments.OnHair(g, turn, person);
    }

    void Neck(SKCanvas g)
    {
        float w = person.Build.Neck, top = trunk.At(0, 0).X * .3f - MathF.Sin(pose.Head.Yaw * MathF.PI / 180) * 6,
            base_ = trunk.At(0, 0).X * .4f;
        Shape neck = Shape.Smooth([(top - w * .95f, -70, true), (top + w * 1.05f, -70, true), (base_ + w, -20), (base_ + w * 1.3f, 4),
            (base_ + w * 1.6f, 15, true), (base_, 34, true), (base_ - w * 1.6f, 15, true), (base_ - w * 1.3f, 4), (base_ - w, -20)]);
        var skin = person.Skin;
        g.Pane(neck, skin.Base);
        g.Inside(neck, () =>
        {
            g.Pane([(top - 60, -80), (top + 60, -80), (top + 60, 30), (base_ + w * .6f, 20), (base_ + w * .2f, -8),
                (base_ - w * 1.4f, -18)], skin.Shade);
            g.Seam(Shape.Smooth([(base_ - w * 1.6f, 17), (base_ - w * .5f, 14), (base_ - 4, 20)], false), skin.Nose, 1.6f, .7f);
        });
    }

    void Legs(SKCanvas g)
    {
        var b = person.Build;
        float size = b.Hip / 68;
        for (int i = 0; i < pose.Feet.Length; i++)
        {
            int side = i == 0 ? -1 : 1;
            var leg = Art.Limb.Reach((side * b.Hip * .46f, 286), pose.Feet[i], 186 * size, 180 * size, side, 52 * size, 40 * size,
                38 * size, 25 * size);
            leg.Draw(g, person.Outfit.Legs, from);
            Dot ankle = leg.End;
            Cloth shoe = person.Outfit.Shoes;
            g.Piece(leg.Lower.Part(.56f, 1, _ => -1.16f, _ => 1.16f, 3), shoe.Base,
                () => g.Pane(leg.Lower.Part(.5f, 1, _ => .1f, _ => 1.4f, 3), shoe.Deep, .6f));
            float toe = pose.Turn >= 0 ? -1 : 1;
            g.Piece(Shape.Smooth([ankle + new Dot(-toe * 15, -10), (ankle + new Dot(-toe * 17, 22)) with { Corner = true },
                (ankle + new Dot(toe * 36, 22)) with { Corner = true }, ankle + new Dot(toe * 30, 4), ankle + new Dot(toe * 13, -10)]),
                shoe.Base, () =>
                g.Pane([ankle + new Dot(-60, 14), ankle + new Dot(60, 14), ankle + new Dot(60, 40), ankle + new Dot(-60, 40)], shoe.Deep));
        }
    }

    void Arms(SKCanvas g, Layer layer)
    {
        // The arm on the far side first.
        int near = pose.Turn >= 0 ? 1 : -1;
        foreach (int side in new[] { -near, near })
        {
            var arm = side < 0 ? pose.Left : pose.Right;
            bool sleeve = layer == Layer.Side && arm.Layer is Layer.Over or Layer.Top;
            if (arm.Layer == layer || sleeve && layer == Layer.Side)
                Draw(g, arm, side, side < 0 ? InLeft : InRight, layer);
        }
    }

    /// <summary>An arm before the body throws its shadow on it.</summary>
    void Cast(SKCanvas g, Action draw) => g.Inside(trunk.Outline(), () =>
    {
        g.Translate(-from * 5, 9);
        g.Silhouette(Tone.Hex("#2c2a86").Fade(.2f), _ => draw());
    });

    /// <summary>The sleeve goes under the collar; a forearm that crosses the chest or the face is drawn once more, over them.</summary>
    void Draw(SKCanvas g, Arm arm, int side, Action<SKCanvas>? held, Layer layer)
    {
        var limb = Limb(arm, side);
        var outfit = person.Outfit;
        bool sleeve = layer != arm.Layer;
        var hand = new Hand(outfit.Glove ?? Cloth.Of(person.Skin), outfit.Glove is { } glove ? glove.Shade : person.Skin.Nose);
        bool shaft = arm.Grasp == Grasp.Shaft, hangs = arm.Grasp == Grasp.Fist;
        Dot palm = limb.Lower.At(1) + (limb.Lower.At(1) - limb.Lower.At(.9f)) * (shaft ? 1.25f : .7f);
        // What hangs from a fist hangs from its fingers.
        Dot grip = hangs ? palm + (limb.Lower.At(1) - limb.Lower.At(.9f)) * 2.6f : palm;
        float size = person.Build.Broad ? 1.06f : .92f, way = shaft ? arm.Turn : limb.Way + arm.Turn;
        bool flip = (side < 0) != arm.Flip;
        if (layer == Layer.Over)
            Cast(g, () =>
            {
                limb.DrawLower(g, outfit.Sleeve, from);
                g.At(palm.X, palm.Y, () => hand.DrawFront(g, arm.Grasp), size, way, flip);
            });
        if (!sleeve)
        {
            g.At(palm.X, palm.Y, () => hand.DrawBack(g, arm.Grasp), size, way, flip);
            if (!hangs)
                Hold();
        }
        if (layer is Layer.Over or Layer.Top)
            limb.DrawLower(g, outfit.Sleeve, from);
        else
        {
            limb.Draw(g, outfit.Sleeve, from);
            outfit.Shoulder(g, trunk.Shoulder(side), side, from);
        }
        outfit.Cuff(g, limb, side, from);
        if (sleeve)
            return;
        if (hangs)
            Hold();
        g.At(palm.X, palm.Y, () => hand.DrawFront(g, arm.Grasp), size, way, flip);

        void Hold()
        {
            if (held != null)
                g.At(grip.X, grip.Y, () => held(g), 1, shaft ? arm.Turn : 0);
        }
    }

    Limb Limb(Arm arm, int side)
    {
        var b = person.Build;
        Dot shoulder = trunk.Shoulder(side), wrist = Fit(arm.Wrist);
        float[] widths = person.Outfit.SleeveWidths;
        return arm.Elbow is { } elbow ? new Limb(shoulder, Fit(elbow), wrist, widths)
            : Art.Limb.Reach(shoulder, wrist, b.UpperArm, b.ForeArm, side * .8f, widths);

        // Poses are written for a girl's arms; broader people reach from further out and further.
        Dot Fit(Dot p)
        {
            float reach = (b.UpperArm + b.ForeArm) / 214;
            return new Dot(MathF.Abs(p.X) > 60 ? p.X + side * (b.Shoulder - 72) : p.X * reach, 36 + (p.Y - 36) * reach);
        }
    }
}
