using System.Numerics;

namespace GlassTide.Engine;

/// <summary>Where the shown part of a sprite that is not full begins.</summary>
public enum FillWay { FromLeft, FromBottom }

/// <summary>A picture of an atlas, by name; without a name, or with an unknown one, it draws nothing.</summary>
public class Sprite : Widget
{
    string picture = "";
    SpritePicture? found;
    int seenVersion = -1;

    [Names("sprite")]
    public string Picture
    {
        get => picture;
        set
        {
            picture = value ?? "";
            seenVersion = -1;
        }
    }

    /// <summary>The part that is shown, 0 to 1. The rest is cut off, not squeezed.</summary>
    public float Fill { get; set; } = 1;

    public FillWay FillWay { get; set; }

    /// <summary>Where the shown part ends at a fill just above 0 and just below 1: for a picture that does not reach the edges of its rectangle.</summary>
    public Vector2 FillRange { get; set; } = Vector2.UnitY;

    /// <summary>Adds its light to what lies below instead of covering it.</summary>
    public bool Glow { get; set; }

    /// <summary>Gives the widget the size that its picture was drawn in.</summary>
    public void TakePictureSize()
    {
        if (Look() is { } look)
            (Width, Height) = (look.Width, look.Height);
    }

    public override void Draw(QuadList quads)
    {
        if (Look() is not { Texture.IsFreed: false } look || Fill <= 0)
            return;
        var (left, bottom, right, top) = Edges;
        if (Fill >= 1 && look.Margin == 0 && look.Border == Vector4.Zero)
        {
            // Most sprites are this simple.
            quads.Rect(look.Texture, left, bottom, right, top, look.Uv, Colour, Glow);
            return;
        }
        var painter = new SpritePainter(quads, look, Colour, Glow) { Cut = Shown(left, bottom, right, top) };
        painter.Sliced(left, bottom, right, top, look.Border);
    }

    internal override void FetchAhead()
    {
        base.FetchAhead();
        if (found != null)
            Prefetch.Fields(found);
    }

    /// <summary>Atlases come and go: the name is looked up again only when they did.</summary>
    private protected SpritePicture? Look()
    {
        if (seenVersion != Sprites.Version)
        {
            found = Sprites.Find(picture);
            seenVersion = Sprites.Version;
        }
        return found;
    }

    /// <summary>Left, bottom, right and top edge of the part that is not cut off.</summary>
    Vector4 Shown(float left, float bottom, float right, float top)
    {
        const float Far = 1e6f;
        var shown = new Vector4(-Far, -Far, Far, Far);
        if (Fill >= 1)
            return shown;
        float part = float.Lerp(FillRange.X, FillRange.Y, Fill);
        if (FillWay == FillWay.FromLeft)
            shown.Z = left + (right - left) * part;
        else
            shown.W = bottom + (top - bottom) * part;
        return shown;
    }
}
