using System.Numerics;

namespace GlassTide;

/// <summary>
/// Shows the actor of a cut-in once more, as its object is turned and scaled: upside down in the water with scale 1,-1,1, or flat on it as
/// a shadow.
/// </summary>
[UpdateOrder(2000)] // after the figures are bent
public sealed class MirrorImage : Component
{
    readonly Dictionary<MeshRenderer, MeshRenderer> twins = [];
    readonly List<MeshRenderer> renderers = [];

    public Colour Tint = Colour.White.WithAlpha(.4f);

    protected override void OnLateUpdate()
    {
        if (Owner.GetAbove<CASequence>() is not { atChr.go: { IsDestroyed: false } actor } seq)
            return;
        foreach (var shown in actor.GetAllBelow(renderers))
            if (!twins.ContainsKey(shown))
                twins[shown] = Twin(shown, Owner, Tint);
        foreach (var (shown, twin) in twins)
            if (twin.Enabled = shown.IsRunning)
            {
                twin.Owner.LocalPosition = seq.Owner.ToLocal(shown.Owner.Position);
                twin.Owner.LocalRotation = Quaternion.Inverse(seq.Owner.Rotation) * shown.Owner.Rotation;
                twin.Owner.LocalScale = shown.Owner.WorldScale;
            }
    }

    /// <summary>An unlit copy that shares the meshes and the pose.</summary>
    internal static MeshRenderer Twin(MeshRenderer shown, SceneObject parent, Colour tint)
    {
        var twin = new SceneObject(shown.Owner.Name, parent).Add<MeshRenderer>();
        twin.Bones = shown.Bones;
        foreach (var part in shown.Parts)
            twin.Parts.Add(new MeshPart { Mesh = part.Mesh, Material = { Shading = Shading.Plain, Texture = part.Material.Texture, Colour = tint } });
        return twin;
    }
}
