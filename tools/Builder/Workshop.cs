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
    readonly string making = Path.Combine(top, "build", "making");
    readonly string memoryFile = Path.Combine(top, "build", "content.made");
    readonly string? cache = Environment.GetEnvironmentVariable("GLASSTIDE_CACHE") is { Length: > 0 } folder ? folder : null;
    readonly ConcurrentDictionary<string, string> hashes = new();
    readonly ConcurrentDictionary<string, string> made = new();
    readonly ConcurrentBag<Finding> faults = [];
    readonly Lock writing = new();

    /// <summary>Is there from the first piece that was made anew until somebody has checked the content and deletes it.</summary>
    public string UncheckedFile { get; } = Path.Combine(top, "build", "content.unchecked");

    public bool Build(List<Job> jobs, string? only)
    {
        using var turn = WaitForOthers();
        var clock = Stopwatch.StartNew();
        Directory.CreateDirectory(output);
        foreach (string unfinished in Directory.GetDirectories(making))
            Directory.Delete(unfinished, true);
        Remember(jobs);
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
        WriteMemory();
        foreach (var fault in faults.OrderBy(fault => fault.ToString(), StringComparer.Ordinal))
            Report.Print(fault);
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
            Deliver(job, key, kept, keep: true);
            return true;
        }
        // Made aside and moved when whole: a build that is stopped leaves no half pictures.
        string aside = Path.Combine(making, Guid.NewGuid().ToString("N"));
        try
        {
            foreach (string result in job.Results)
                Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(aside, result))!);
            job.Run(aside);
            if (job.Results.FirstOrDefault(result => !File.Exists(Path.Combine(aside, result))) is { } missing)
                throw new FileNotFoundException($"it did not write {missing}");
            if (kept != null)
                Keep(job, aside, kept);
            Deliver(job, key, aside, keep: false);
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

    void Deliver(Job job, string key, string from, bool keep)
    {
        Note(job, "unfinished");
        foreach (string result in job.Results)
        {
            string target = Path.Combine(output, result);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            if (keep)
                File.Copy(Path.Combine(from, result), target, true);
            else
                File.Move(Path.Combine(from, result), target, true);
        }
        Note(job, key);
    }

    /// <summary>Written at once: after a build that was stopped, the next one knows which results are whole, and from which sources.</summary>
    void Note(Job job, string state)
    {
        made[job.Name] = state;
        lock (writing)
        {
            File.WriteAllText(UncheckedFile, "");
            File.AppendAllText(memoryFile, $"{state} {job.Name}\n");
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
    }

    /// <summary>Two builds at the same time would take each other's results for their own. The second then finds everything made.</summary>
    FolderLock WaitForOthers()
    {
        for (int tries = 0; ; tries++)
        {
            var turn = new FolderLock(making);
            if (!turn.IsHeldByAnother)
                return turn;
            if (tries == 0)
                Console.WriteLine("Another build is making the content: waiting for it");
            Thread.Sleep(200);
        }
    }

    /// <summary>Jobs that are gone are forgotten before anything is made: another one may write their results now.</summary>
    void Remember(List<Job> jobs)
    {
        if (!File.Exists(memoryFile))
            return;
        var names = jobs.Select(job => job.Name).ToHashSet();
        foreach (string line in File.ReadLines(memoryFile))
            if (line.IndexOf(' ') is > 0 and var space && names.Contains(line[(space + 1)..]))
                made[line[(space + 1)..]] = line[..space];
        WriteMemory();
    }

    /// <summary>A line for each job. What <see cref="Note"/> has added since is in it.</summary>
    void WriteMemory()
    {
        string aside = Path.Combine(making, "content.made");
        File.WriteAllLines(aside, made.Select(pair => $"{pair.Value} {pair.Key}").Order(StringComparer.Ordinal));
        File.Move(aside, memoryFile, true);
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
