using System.Globalization;

namespace GlassTide.Bench;

/// <summary>A measured value and the most that it may be.</summary>
readonly record struct Figure(string Name, double Value, double Goal, string Detail)
{
    public bool IsReached => Value <= Goal;

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{Name,-58} {Value,8:0.00}  goal {Goal,-5:0.##} {(IsReached ? "ok   " : "short")}  ({Detail})");
}

/// <summary>Measures some figures that need the same scene.</summary>
interface IFigures
{
    IEnumerable<Figure> Measure();
}
