namespace GlassTide;

/// <summary>The sign above the home menu: a new picture fades in over the last, and a row of marks tells which of how many it is.</summary>
public sealed class HomeBanner : Component
{
    [Required] public Sprite Front = null!, Behind = null!;

    /// <summary>Brings the front picture in.</summary>
    [Required] public TweenAlpha Change = null!;

    /// <summary>The marks, from the right; more banners than these go uncounted.</summary>
    public List<Sprite> Marks = [];

    public Colour Present = Colour.White, Others = Colour.White;

    /// <param name="picture">A sign of the atlas "banners"; here it is shown in its low form.</param>
    public void Show(string picture, int index, int count)
    {
        Owner.Active = true;
        Behind.Picture = Front.Picture;
        Front.Picture = picture + "_strip";
        Change.Play();
        for (int i = 0; i < Marks.Count; i++)
        {
            Marks[i].Enabled = count > 1 && i < count;
            Marks[i].Colour = count - 1 - i == index ? Present : Others;
        }
    }
}
