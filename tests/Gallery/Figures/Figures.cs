using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>
/// Everybody on one sheet: big figures in the poses of talks, turned and close up with all moods, then the small ones in battle, and the
/// bodies of the enemies.
/// </summary>
sealed class Figures : IExhibit
{
    public void Build() => new SceneObject("Figures").Add<EverybodySheet>();
}

sealed class EverybodySheet : FigureSheet
{
    static readonly string[] Helpers = ["SD_sc_yoshino01", "SD_sc_kai01", "SD_sc_momo01", "SD_sc_sumi01", "SD_sc_tegami01", "SD_sc_mayo01"];
    static readonly string[] Moves = ["standby", "run", "invocation", "magic", "damage", "win", "special", "dead"];

    /// <summary>Those with bodies of their own; the others are like them.</summary>
    static string[] Foes => [.. Builder.Art.Foes.Bodies.Select(id => $"SD_{id}01")];

    protected override IEnumerable<string> Shown => [.. People.SelectMany(BundlesOf), .. Helpers, .. Foes];

    protected override void Fill()
    {
        var people = People;
        string[] fighters = [.. people.Select(row => row.sdmodel_id), .. Helpers], foes = Foes;
        int[] poses = [1002, 1004, 1034, 1030, 1032, 1010, 1014, 1012];
        Line(.64f, .36f, .86f, 1.8f, people.Length, (i, place) => Big(people[i], place, 0, poses[i]));
        Line(.4f, .24f, 1.27f, .52f, people.Length, (i, place) =>
            Big(people[i], place, i % 2 * 40 - 20, face: 1001 + (i + 1) % 9 + i % 2 * 1000, isClose: true));
        Line(.2f, .2f, .58f, 1.24f, fighters.Length, (i, place) => Small(fighters[i], place, 26, Moves[i % Moves.Length]));
        // Enemies between two who are seen from behind: the gallery's button and the edge of the picture cut off the ends.
        string[] last = ["SD_sorane01", .. foes, "SD_riku01"];
        Line(0, .2f, .92f, 1.96f, last.Length, (i, place) => Small(last[i], place, foes.Contains(last[i]) ? -50 : 180, "standby"));
    }
}

/// <summary>All heads from in front, from the side and from behind, and everybody small.</summary>
sealed class FigureSides : IExhibit
{
    public void Build() => new SceneObject("Figures").Add<SidesSheet>();
}

sealed class SidesSheet : FigureSheet
{
    protected override IEnumerable<string> Shown => People.SelectMany(BundlesOf);

    protected override void Fill()
    {
        var people = People;
        foreach (var (line, turn) in new[] { -35, 35, 90, 180 }.Index())
            Line(.8f - .2f * line, .2f, 1.25f, .5f, people.Length, (i, place) => Big(people[i], place, turn, isClose: true));
        Line(0, .2f, .5f, 1.1f, people.Length * 2, (i, place) => Small(people[i / 2].sdmodel_id, place, i % 2 * 50, "standby"));
    }
}

/// <summary>Every enemy as a fight shows it: the colour of its heart has to be seen.</summary>
sealed class Reflections : IExhibit
{
    public static IEnumerable<string> All => ParamWatcher.mst_enemy_array.Select(row => $"SD_{row.mst_enemy_id}01");

    public void Build() => new SceneObject("Figures").Add<ReflectionSheet>();
}

sealed class ReflectionSheet : FigureSheet
{
    protected override IEnumerable<string> Shown => Reflections.All;

    protected override void Fill()
    {
        string[][] lines = [.. Shown.Chunk(9)];
        foreach (var (line, foes) in lines.Index())
            Line(1 - (line + 1f) / lines.Length, 1f / lines.Length, .8f, 1.75f, foes.Length, (i, place) => Small(foes[i], place, -50, "standby"));
    }
}
