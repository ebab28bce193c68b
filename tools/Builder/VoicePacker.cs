namespace GlassTide.Builder;

/// <summary>Packs every singer's bank into the bundle that a battle loads for that voice.</summary>
sealed class VoicePacker : IPacker
{
    public Stage Stage => Stage.Pack;

    /// <summary>Not the bare name: a foe's picture has that.</summary>
    public static string BundleOf(string singer) => "Voice_" + singer;

    public IEnumerable<Job> Jobs(string top, IReadOnlyList<Job> earlier) =>
        from file in earlier.SelectMany(job => job.Results)
        where file.StartsWith("sounds/voice/", StringComparison.Ordinal)
        select BundlePacker.Packing(top, BundleOf(Path.GetFileName(file)[..^SoundBank.Ending.Length]), [file]);
}
