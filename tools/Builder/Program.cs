using GlassTide.Builder;
using GlassTide.Builder.Art;

// Builder [--only NAME]: makes build/content from content/. NAME is the beginning of the jobs' names: cards/ps_nagi.
// Builder --sheet NAME FILE: draws one picture with everything of a kind, for review.
string top = AppContext.BaseDirectory;
while (!File.Exists(Path.Combine(top, "GlassTide.slnx")))
    top = Path.GetDirectoryName(top) ?? throw new DirectoryNotFoundException("The builder works only inside the project");

if (args is ["--sheet", var wanted, var file])
{
    var sheets = All<ISheet>().ToDictionary(sheet => sheet.Name);
    if (!sheets.TryGetValue(wanted, out var sheet))
    {
        Console.Error.WriteLine($"There is no sheet \"{wanted}\", only {string.Join(", ", sheets.Keys.Order())}");
        return 1;
    }
    Picture.Save(file, sheet.Draw(top));
    return 0;
}

string? only = args is ["--only", var name] ? name : null;
try
{
    var jobs = All<IMaker>().SelectMany(maker => maker.Jobs(top)).ToList();
    foreach (var packer in All<IPacker>().OrderBy(packer => packer.Stage))
        jobs.AddRange(packer.Jobs(top, jobs.Where(job => job.Stage < packer.Stage).ToList()).ToList());
    return new Workshop(top).Build(jobs, only) ? 0 : 1;
}
catch (ContentException fault)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}

static IEnumerable<T> All<T>() => typeof(T).Assembly.GetTypes()
    .Where(type => type.IsClass && !type.IsAbstract && type.IsAssignableTo(typeof(T)))
    .Select(type => (T)Activator.CreateInstance(type)!);
