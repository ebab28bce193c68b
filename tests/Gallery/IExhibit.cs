namespace GlassTide.Gallery;

/// <summary>Something to look at: it fills the empty world, and the gallery shows it under its class name.</summary>
interface IExhibit
{
    void Build();
}
