namespace GlassTide.Builder;

/// <summary>When a job runs: all of one stage are done before the next begins.</summary>
public enum Stage
{
    /// <summary>Pictures, sounds, figures, tables: from sources alone.</summary>
    Draw,

    /// <summary>Atlases and bundles: from what was drawn.</summary>
    Pack,

    /// <summary>The index over everything.</summary>
    Index,

    /// <summary>The checksums, which cover the index too.</summary>
    Check,
}

/// <summary>
/// One piece of content: what it is made from and what it becomes. It runs again only when an input, its data or its list of
/// results has changed.
/// </summary>
/// <param name="Name">A path-like name, "cards/ps_nagi01": the log and --only speak of it.</param>
/// <param name="Results">Files it writes, below the output folder.</param>
/// <param name="Inputs">Files and folders that decide the result, from the top of the project; the code that draws is one of them.
/// In later stages also results of earlier ones ("build/content/...").</param>
/// <param name="Run">Writes all results into the folder that it is given.</param>
public sealed record Job(string Name, string[] Results, string[] Inputs, Action<string> Run)
{
    /// <summary>Anything else that decides the result: a row of a table, a setting.</summary>
    public string Data { get; init; } = "";

    public Stage Stage { get; init; } = Stage.Draw;
}

/// <summary>Knows the jobs of one kind of content. The builder finds every class that implements it.</summary>
public interface IMaker
{
    /// <summary>All jobs, from the sources in <paramref name="top"/>/content. Cheap: it runs in every build.</summary>
    IEnumerable<Job> Jobs(string top);
}

/// <summary>Knows jobs that are made from the results of earlier stages.</summary>
public interface IPacker
{
    Stage Stage { get; }

    IEnumerable<Job> Jobs(string top, IReadOnlyList<Job> earlier);
}

static class Makers
{
    /// <summary>One of every class that is a maker, a packer or a sheet.</summary>
    public static IEnumerable<T> All<T>() => typeof(T).Assembly.GetTypes()
        .Where(type => type.IsClass && !type.IsAbstract && type.IsAssignableTo(typeof(T)))
        .Select(type => (T)Activator.CreateInstance(type)!);
}
