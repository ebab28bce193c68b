using GlassTide.Builder;

// Builder [--only NAME]: makes build/content from content/. NAME is the beginning of the jobs' names: cards/ps_nagi.
string top = AppContext.BaseDirectory;
while (!File.Exists(Path.Combine(top, "GlassTide.slnx")))
    top = Path.GetDirectoryName(top) ?? throw new DirectoryNotFoundException("The builder works only inside the project");

string? only = args is ["--only", var name] ? name : null;
var makers = typeof(IMaker).Assembly.GetTypes().Where(type => type.IsClass && !type.IsAbstract && type.IsAssignableTo(typeof(IMaker)));
var jobs = makers.SelectMany(maker => ((IMaker)Activator.CreateInstance(maker)!).Jobs(top)).ToList();
return new Workshop(top).Build(jobs, only) ? 0 : 1;
