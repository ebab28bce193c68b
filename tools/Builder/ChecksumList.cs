namespace GlassTide.Builder;

/// <summary>Writes the checksums with which the game checks its small files at every start.</summary>
sealed class ChecksumList : IPacker
{
    static readonly string[] Checked =
        ["api/", "assetfiles/", "atlases/", "parameter/", "scenes/", "scripts/", "style.xml", "templates/", "texts/", "tutorial/", "web/"];

    public Stage Stage => Stage.Check;

    public IEnumerable<Job> Jobs(string top, IReadOnlyList<Job> earlier)
    {
        var files = earlier.SelectMany(job => job.Results).Where(file => Checked.Any(file.StartsWith)).Order(StringComparer.Ordinal).ToList();
        yield return new Job("checksums", [ShippedFiles.ListFile], [.. files.Select(file => "build/content/" + file)], folder =>
        {
            var list = new Json();
            foreach (string file in files)
                list[file] = ShippedFiles.Checksum(File.ReadAllBytes(Path.Combine(top, "build/content", file)));
            File.WriteAllBytes(Path.Combine(folder, ShippedFiles.ListFile), list.ToUtf8());
        })
        {
            Stage = Stage.Check,
        };
    }
}
