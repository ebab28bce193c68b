using System.Numerics;

namespace GlassTide;

/// <summary>Shows the actor of a cut-in once more, upside down in the water. Its object has to be mirrored: scale 1,-1,1.</summary>
[UpdateOrder(2000)] // after the figures are bent
public sealed class MirrorImage : Component
{
    readonly Dictionary<MeshRenderer, MeshRenderer> twins = [];

    public Colour Tint = Colour.White.WithAlpha(.4f);

    protected override void OnLateUpdate()
    {
        if (Owner.GetAbove<CASequence>() is not { atChr.go: { IsDestroyed: false } actor } seq)
            return;
        foreach (var shown in actor.GetAllBelow<MeshRenderer>())
            if (!twins.ContainsKey(shown))
                twins[shown] = Twin(shown);
        foreach (var (shown, twin) in twins)
            if (twin.Enabled = shown.IsRunning)
            {
                twin.Owner.LocalPosition = seq.Owner.ToLocal(shown.Owner.Position);
                twin.Owner.LocalRotation = Quaternion.Inverse(seq.Owner.Rotation) * shown.Owner.Rotation;
                twin.Owner.LocalScale = shown.Owner.WorldScale;
            }
    }

    MeshRenderer Twin(MeshRenderer shown)
    {
        var twin = new SceneObject(shown.Owner.Name, Owner).Add<MeshRenderer>();
        twin.Bones = shown.Bones;
        foreach (var part in shown.Parts)
            twin.Parts.Add(new MeshPart { Mesh = part.Mesh, Material = { Shading = Shading.Plain, Texture = part.Material.Texture, Colour = Tint } });
        return twin;
    }
}
