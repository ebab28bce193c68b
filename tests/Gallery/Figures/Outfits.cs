namespace GlassTide.Gallery;

/// <summary>Every outfit beyond the first as a big figure, from all four sides.</summary>
sealed class Outfits : IExhibit
{
    public void Build() => new SceneObject("Figures").Add<OutfitSheet>();
}

sealed class OutfitSheet : FigureSheet
{
    protected override IEnumerable<string> Shown => Outfits.SelectMany(BundlesOf);

    protected override void Fill()
    {
        var outfits = Outfits;
        foreach (var (line, turn) in new[] { 0, 90, 180, -90 }.Index())
            Line(.75f - .25f * line, .25f, .84f, 1.78f, outfits.Length, (i, place) => Big(outfits[i], place, turn));
    }
}

/// <summary>The same people in battle, a line for each move, each from in front and from behind.</summary>
sealed class OutfitMoves : IExhibit
{
    public void Build() => new SceneObject("Figures").Add<OutfitMoveSheet>();
}

sealed class OutfitMoveSheet : FigureSheet
{
    static readonly string[] Moves = ["standby", "run", "special", "dead", "win"];

    protected override IEnumerable<string> Shown => Outfits.SelectMany(BundlesOf);

    protected override void Fill()
    {
        var outfits = Outfits;
        foreach (var (line, move) in Moves.Index())
            Line(.8f - .2f * line, .2f, .6f, 1.3f, outfits.Length * 2, (i, place) => Small(outfits[i / 2].sdmodel_id, place, 30 + i % 2 * 180, move));
    }
}
