using GlassTide.Builder;
using GlassTide.Builder.Art;

// Builder [--only NAME]: makes build/content from content/. NAME is the beginning of the jobs' names: cards/ps_nagi.
// Builder --review [NAME]: tells in numbers how the pieces of music are built and mixed.
// Builder --sheet NAME FILE: draws one picture with everything of a kind, for review.
// Builder --pack: copies the built content and the typeface into the folder of a published game that PACKED_CONTENT names.
string top = AppContext.BaseDirectory;
while (!File.Exists(Path.Combine(top, "GlassTide.slnx")))
    top = Path.GetDirectoryName(top) ?? throw new DirectoryNotFoundException("The builder works only inside the project");

if (args is ["--sheet", var wanted, var file])
{
    var sheets = Makers.All<ISheet>().ToDictionary(sheet => sheet.Name);
    if (!sheets.TryGetValue(wanted, out var sheet))
    {
        Console.Error.WriteLine($"There is no sheet \"{wanted}\", only {string.Join(", ", sheets.Keys.Order())}");
        return 1;
    }
    Picture.Save(file, sheet.Draw(top));
    return 0;
}

if (args is ["--review", ..])
{
    Review.Print(top, args.ElementAtOrDefault(1) ?? "");
    return 0;
}

if (args is ["--pack"])
{
    if (Environment.GetEnvironmentVariable("PACKED_CONTENT") is { Length: > 0 } target)
        return Shipment.Pack(Path.Combine(top, "build", "content"), target) ? 0 : 1;
    Console.Error.WriteLine("PACKED_CONTENT has to name the folder that --pack fills");
    return 1;
}

string? only = args is ["--only", var name] ? name : null;
try
{
    var jobs = Makers.All<IMaker>().SelectMany(maker => maker.Jobs(top)).ToList();
    var unread = Row.Unread(top).ToList();
    unread.ForEach(Report.Print);
    if (unread.Count > 0)
        return 1;
    foreach (var packer in Makers.All<IPacker>().OrderBy(packer => packer.Stage))
        jobs.AddRange(packer.Jobs(top, jobs.Where(job => job.Stage < packer.Stage).ToList()).ToList());
    var workshop = new Workshop(top);
    return workshop.Build(jobs, only) && (only != null || !File.Exists(workshop.UncheckedFile) || ScenesAreSound(workshop.UncheckedFile)) ? 0 : 1;
}
catch (Exception fault)
{
    Report.Print(Report.Of(fault, "Builder"));
    return 1;
}

// A broken scene stops the build like a broken class, with everything that is wrong at once, and stops the next one until it is mended.
static bool ScenesAreSound(string uncheckedFile)
{
    BuiltNames.Register();
    var findings = BuiltNames.CheckScenes();
    foreach (var finding in findings)
        Report.Print(finding with { File = BuiltNames.PathOf(finding) });
    if (findings.Count == 0)
        File.Delete(uncheckedFile);
    return findings.Count == 0;
}
