using System.Numerics;

namespace GlassTide;

/// <summary>Keeps its widget in the colour of another one: an ornament follows the states of its button.</summary>
public class UIWidgetColorTracer : Component
{
    [Required] public Widget target = null!;

    Widget? myWidget;

    protected override void OnStarted() => myWidget = Get<Widget>();

    protected override void OnLateUpdate()
    {
        if (myWidget && target)
            myWidget.Colour = target.Colour;
    }
}

/// <summary>Makes its widget as wide or as high as the picture of its camera.</summary>
public class UIWidgetStretcher : Component
{
    /// <summary>Without one: that of its root, or the topmost that sees it.</summary>
    public Camera? m_camera;

    public Style m_style;

    /// <summary>Taken off the width and the height.</summary>
    public Vector2 m_borderPadding;

    public bool m_runOnce = true;

    public enum Style { None, Horizontal, Vertical, Both }

    protected override void OnUpdate()
    {
        if (m_style == Style.None)
            return;
        var root = Owner.GetAbove<UiRoot>();
        if (!m_camera)
            m_camera = root && root.Camera ? root.Camera : Renderer.Cameras.LastOrDefault(camera => camera.Sees(Owner.Layer));
        if (m_camera && Get<Widget>() is { } widget)
        {
            var seen = new Vector2(m_camera.Viewport.Z * Screen.Width, m_camera.Viewport.W * Screen.Height);
            // A root fills its camera's height with a whole screen of units, however small the picture is.
            var size = Vector2.Round(seen * (root && seen.Y > 0 ? Screen.Height / seen.Y : 1) - m_borderPadding);
            if (m_style != Style.Vertical)
                widget.Width = size.X;
            if (m_style != Style.Horizontal)
                widget.Height = size.Y;
        }
        Enabled = !m_runOnce;
    }
}

/// <summary>Plays a sheet of tiles on its texture widget: from left to right, beginning with the lowest row.</summary>
public class UITexUVAnime : Component
{
    public int uvAnimationTileX = 4, uvAnimationTileY = 2;
    public float framesPerSecond = 10;

    TextureWidget? tex;

    protected override void OnStarted()
    {
        tex = Get<TextureWidget>();
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        if (!tex || uvAnimationTileX < 1 || uvAnimationTileY < 1)
            return;
        var (row, column) = Math.DivRem((long)(Clock.Now * framesPerSecond) % (uvAnimationTileX * uvAnimationTileY), uvAnimationTileX);
        float width = 1f / uvAnimationTileX, height = 1f / uvAnimationTileY;
        tex.Uv = new Vector4(column * width, 1 - (row + 1) * height, (column + 1) * width, 1 - row * height);
    }
}
