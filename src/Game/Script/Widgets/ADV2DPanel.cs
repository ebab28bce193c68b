using System.Numerics;

namespace GlassTide;

/// <summary>A picture that stands on the stage with its lower edge, and always faces the current camera.</summary>
[UpdateOrder(20)]
public class ADV2DPanel : Component
{
    /// <summary>Metres of a pixel: 640 of them fill a view of 15 degrees at a distance of 3.</summary>
    static readonly float PixelSize = MathF.Tan(float.DegreesToRadians(7.5f)) * 3 * 2 / Screen.Height;

    [Required] public PicturePlane go = null!;

    public void SetTex(Texture? tex) => go.Texture = tex;

    public void SetSize(Vector3 sc)
    {
        go.Owner.LocalScale = sc;
        go.Owner.LocalPosition = new Vector3(0, sc.Y / 2, 0);
    }

    public void SetSize() => SetSize(CalcSize());

    public Vector3 CalcSize() => go.Texture is { } texture ? new Vector3(texture.Width, texture.Height, 0) * PixelSize : Vector3.Zero;

    protected override void OnLateUpdate()
    {
        if (ADVCmds.curCam)
            Owner.LookAt(Owner.Position + ADVCmds.curCam.Owner.Forward);
    }
}
