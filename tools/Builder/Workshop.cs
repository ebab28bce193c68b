using System.Collections.Concurrent;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

namespace GlassTide.Builder;

/// <summary>
/// Runs the jobs whose results are missing or old, side by side, and remembers for each what it was made from.
/// A folder named by GLASSTIDE_CACHE keeps results for other checkouts on the same machine.
/// </summary>
sealed class Workshop(string top)
{
    readonly string output = Path.Combine(top, "build", "content");
    readonly string memoryFile = Path.Combine(top, "build", "content.made");
    readonly string? cache = Environment.GetEnvironmentVariable("GLASSTIDE_CACHE") is { Length: > 0 } folder ? folder : null;
    readonly ConcurrentDictionary<string, string> hashes = new();
    readonly ConcurrentDictionary<string, string> made = new();
    readonly ConcurrentBag<Finding> faults = [];

    /// <summary>How many pieces the last build made anew.</summary>
    public int Made { get; private set; }

    public bool Build(List<Job> jobs, string? only)
    {
        var clock = Stopwatch.StartNew();
        Directory.CreateDirectory(output);
        Remember();
        int ran = 0;
        foreach (var stage in jobs.GroupBy(job => job.Stage).OrderBy(group => group.Key))
        {
            hashes.Clear();
            Parallel.ForEach(Partitioner.Create(stage.ToList(), EnumerablePartitionerOptions.NoBuffering), job =>
            {
                if (only != null && !job.Name.StartsWith(only, StringComparison.Ordinal))
                    return;
                if (Make(job))
                    Interlocked.Increment(ref ran);
            });
            if (!faults.IsEmpty)
                break;
        }
        if (only == null && faults.IsEmpty)
            SweepOld(jobs);
        File.WriteAllLines(memoryFile, made.Select(pair => $"{pair.Value} {pair.Key}").Order(StringComparer.Ordinal));
        foreach (var fault in faults.OrderBy(fault => fault.ToString(), StringComparer.Ordinal))
            Report.Print(fault);
        Made = ran;
        if (ran > 0)
            Console.WriteLine($"Content: {ran} of {jobs.Count} pieces made anew in {clock.Elapsed.TotalSeconds:0.0} s");
        return faults.IsEmpty;
    }

    bool Make(Job job)
    {
        string key = Key(job);
        if (made.GetValueOrDefault(job.Name) == key && job.Results.All(result => File.Exists(Path.Combine(output, result))))
            return false;
        string? kept = cache == null ? null : Path.Combine(cache, key);
        if (kept != null && Directory.Exists(kept))
        {
            Deliver(job, kept, keep: true);
            made[job.Name] = key;
            return true;
        }
        // Made aside and moved when whole: a build that is stopped leaves no half pictures.
        string aside = Path.Combine(top, "build", "making", Guid.NewGuid().ToString("N"));
        try
        {
            foreach (string result in job.Results)
                Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(aside, result))!);
            job.Run(aside);
            if (job.Results.FirstOrDefault(result => !File.Exists(Path.Combine(aside, result))) is { } missing)
                throw new FileNotFoundException($"it did not write {missing}");
            if (kept != null)
                Keep(job, aside, kept);
            Deliver(job, aside, keep: false);
            made[job.Name] = key;
        }
        catch (Exception e)
        {
            faults.Add(Report.Of(e, job.Name));
        }
        finally
        {
            if (Directory.Exists(aside))
                Directory.Delete(aside, true);
        }
        return true;
    }

    void Deliver(Job job, string from, bool keep)
    {
        foreach (string result in job.Results)
        {
            string target = Path.Combine(output, result);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            if (keep)
                File.Copy(Path.Combine(from, result), target, true);
            else
                File.Move(Path.Combine(from, result), target, true);
        }
    }

    static void Keep(Job job, string from, string kept)
    {
        string half = $"{kept}.{Guid.NewGuid():N}";
        foreach (string result in job.Results)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(half, result))!);
            File.Copy(Path.Combine(from, result), Path.Combine(half, result));
        }
        try
        {
            Directory.Move(half, kept);
        }
        catch (IOException)
        {
            Directory.Delete(half, true); // another checkout was faster
        }
    }

    /// <summary>Results whose source is gone go, too.</summary>
    void SweepOld(List<Job> jobs)
    {
        // In full: Windows finds the files with its own separators, and all would seem to be old.
        var wanted = jobs.SelectMany(job => job.Results).Select(result => Path.GetFullPath(Path.Combine(output, result))).ToHashSet();
        foreach (string file in Directory.EnumerateFiles(output, "*", SearchOption.AllDirectories))
            if (!wanted.Contains(file))
                File.Delete(file);
        var names = jobs.Select(job => job.Name).ToHashSet();
        foreach (string name in made.Keys)
            if (!names.Contains(name))
                made.TryRemove(name, out _);
    }

    void Remember()
    {
        if (!File.Exists(memoryFile))
            return;
        foreach (string line in File.ReadLines(memoryFile))
            if (line.IndexOf(' ') is > 0 and var space)
                made[line[(space + 1)..]] = line[..space];
    }

    string Key(Job job)
    {
        var text = new StringBuilder(job.Name).Append('\n').Append(job.Data).Append('\n').AppendJoin('\n', job.Results);
        foreach (string input in job.Inputs)
            text.Append('\n').Append(input).Append(' ').Append(hashes.GetOrAdd(input, Hash));
        return Hex(Encoding.UTF8.GetBytes(text.ToString()));
    }

    string Hash(string input)
    {
        string path = Path.Combine(top, input);
        if (File.Exists(path))
            return Hex(File.ReadAllBytes(path));
        if (!Directory.Exists(path))
            return "missing";
        var text = new StringBuilder();
        foreach (string file in Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            text.Append(Path.GetRelativePath(path, file)).Append(Hex(File.ReadAllBytes(file)));
        return Hex(Encoding.UTF8.GetBytes(text.ToString()));
    }

    static string Hex(byte[] bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes).AsSpan(0, 16));
}
