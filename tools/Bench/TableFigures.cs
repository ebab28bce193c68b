using System.Diagnostics;

namespace GlassTide.Bench;

/// <summary>The game's fixed data from a cold start: reading the files, building all tables, the first state.</summary>
sealed class TableFigures : IFigures
{
    public IEnumerable<Figure> Measure()
    {
        var clock = Stopwatch.StartNew();
        EndPoints.build_local_master(EndPoints.api_get_master);
        double read = clock.Elapsed.TotalSeconds;
        var setUp = new SceneObject("ParamWatcher").Add<ParamWatcher>()._SetUpCor(false);
        while (setUp.MoveNext()) { }
        double all = clock.Elapsed.TotalSeconds;
        yield return new Figure("Seconds until all master tables are there", all, 0.3, $"{read:0.000} of them to read the files");
    }
}
