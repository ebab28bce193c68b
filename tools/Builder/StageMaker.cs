using GlassTide.Builder.Art;

namespace GlassTide.Builder;

/// <summary>
/// Makes a stage of every place in every hour, stage_pier_dusk, and stage_plain without one. Each is a line: cameras and markers stand
/// in the templates stage and stage_home.
/// </summary>
sealed class StageMaker : IMaker
{
    public IEnumerable<Job> Jobs(string top)
    {
        yield return Stage("plain", """<use template="stage" scenery="false"/>""");
        foreach (var place in PlaceMaker.All())
            foreach (var hour in Hour.Day)
                yield return Stage($"{place.Id.Replace("area_", "")}_{hour.Name}",
                    $"""<use template="{(place is HomeView ? "stage_home" : "stage")}" place="bg_{place.Id}_{hour.Name}"/>""");
    }

    static Job Stage(string id, string use)
    {
        string name = $"stage_{id}", file = $"bundles/{name}/{name}.xml", text = $"""<template name="{name}">{use}</template>""";
        return new Job($"stages/{id}", [file], [], folder => File.WriteAllText(Path.Combine(folder, file), text)) { Data = text };
    }
}
