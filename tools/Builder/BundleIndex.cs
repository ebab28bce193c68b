using System.IO.Hashing;
using System.Security.Cryptography;

namespace GlassTide.Builder;

/// <summary>
/// Writes assetfiles/assetfiles.json: every bundle with its CRC, every data file that the game fetches by name with its MD5.
/// Names and values stand in two arrays side by side.
/// </summary>
sealed class BundleIndex : IPacker
{
    public Stage Stage => Stage.Index;

    public IEnumerable<Job> Jobs(string top, IReadOnlyList<Job> earlier)
    {
        var data = earlier.SelectMany(job => job.Results).Where(file => file.EndsWith(".json") || file.EndsWith(SoundBank.Ending))
            .Where(file => !file.StartsWith("sprites/") && !file.StartsWith("bundles/")).Order(StringComparer.Ordinal).ToList();
        // A bundle is asked for by its name as it was given, the file has it in small letters: the job's name knows both.
        var bundles = earlier.Where(job => job.Name.StartsWith("AssetBundles/")).Select(job => (Name: job.Name.Split('/')[1], File: job.Results[0])).ToList();
        const string result = "assetfiles/assetfiles.json";
        string[] inputs = [.. data.Concat(bundles.Select(bundle => bundle.File)).Select(file => "build/content/" + file)];
        yield return new Job("assetfiles", [result], [.. inputs, "tools/Builder/BundleIndex.cs"], folder =>
        {
            byte[] Read(string file) => File.ReadAllBytes(Path.Combine(top, "build/content", file));
            var index = new Json
            {
                ["asset_key"] = Json.Array(bundles.Select(bundle => (Json)bundle.Name)),
                ["asset_value"] = Json.Array(bundles.Select(bundle => (Json)(long)Crc32.HashToUInt32(Read(bundle.File)))),
                ["file_key"] = Json.Array(data.Select(file => (Json)file.Replace(SoundBank.Ending, ""))),
                ["file_value"] = Json.Array(data.Select(file => (Json)Convert.ToHexStringLower(MD5.HashData(Read(file))))),
            };
            File.WriteAllBytes(Path.Combine(folder, result), index.ToUtf8());
        })
        {
            Stage = Stage.Index,
        };
    }
}
