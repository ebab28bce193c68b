using System.Numerics;

namespace GlassTide.Engine;

/// <summary>Turns a figure's head, and a little of its body, towards something, on top of what its clips do.</summary>
[UpdateOrder(-50)]
public sealed class LookAt : Component
{
    const float ToDegrees = 180 / MathF.PI;

    readonly Joint head = new(), body = new();

    public SceneObject? Target { get; set; }

    /// <summary>0 looks where the clips look, 1 as far at the target as the shares below allow.</summary>
    public float Weight { get; set; } = 1;

    public float HeadShare { get; set; } = 0.6f;
    public float BodyShare { get; set; } = 0.1f;

    /// <summary>Degrees to either side, and up or down; what lies beyond is looked at as far as this goes.</summary>
    public Vector2 Limit { get; set; } = new(70, 40);

    protected override void OnLateUpdate()
    {
        if (Owner.GetAbove<Figure>() is not { } figure || figure.Node("head") is not { } skull)
            return;
        var turn = Vector2.Zero;
        if (Target)
        {
            var way = Vector3.Transform(Target.Position - skull.Position, Quaternion.Inverse(figure.Owner.Rotation));
            float aside = MathF.Atan2(way.X, way.Z) * ToDegrees, down = -MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()) * ToDegrees;
            turn = Vector2.Clamp(new Vector2(aside, down), -Limit, Limit) * Weight;
        }
        body.Turn(figure, figure.Node("chest"), turn * BodyShare);
        head.Turn(figure, skull, turn * HeadShare);
    }

    /// <summary>Remembers what it has added, for nodes that no clip sets anew each frame.</summary>
    sealed class Joint
    {
        Quaternion before, after;

        public void Turn(Figure figure, SceneObject? node, Vector2 degrees)
        {
            if (node == null)
                return;
            if (node.LocalRotation == after)
                node.LocalRotation = before;
            before = node.LocalRotation;
            var facing = figure.Owner.Rotation;
            node.Rotation = facing * Angle.Turn(new Vector3(degrees.Y, degrees.X, 0)) * Quaternion.Inverse(facing) * node.Rotation;
            after = node.LocalRotation;
        }
    }
}
