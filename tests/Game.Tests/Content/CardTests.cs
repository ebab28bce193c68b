/*
 * Checks how card pictures are made from the tables in content/cast: which cards an edit redraws,
 * what sizes come out, and how faults are told. Each test works on its own temporary copy of those
 * tables, so edits by Replace never reach the repository. Changed compares the Data of the jobs
 * before and after such an edit.
 */
using GlassTide.Builder;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Tests;

public sealed class CardTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("cards").FullName;

    public CardTests()
    {
        // Climbs from the test program to the folder that holds GlassTide.slnx; the tests have to
        // run somewhere below it.
        string top = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(top, "GlassTide.slnx")))
            top = Path.GetDirectoryName(top)!;
        Directory.CreateDirectory(Path.Combine(folder, "content/cast"));
        foreach (string file in Directory.EnumerateFiles(Path.Combine(top, "content/cast")))
            File.Copy(file, Path.Combine(folder, "content/cast", Path.GetFileName(file)));
    }

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void Touching_a_card_redraws_it_alone_and_a_person_all_of_theirs()
    {
        Assert.Equal(["cards/ps_riku02"], Changed("cards.xml", "cat 300 680", "cat 300 660"));
        Assert.Equal(Row.All(folder, "content/cast/cards.xml").Where(card => card.Get("who") == "toma").Select(card => "cards/" + card["id"]),
            Changed("people.xml", "crop #d83a44", "crop #3a44d8"));
        Assert.Equal(["cards/ps_toma05"], Changed("outfits.xml", "#2f6fd0", "#6f2fd0"));
    }

    [Fact]
    public void A_card_comes_in_three_sizes()
    {
        var job = new Cards().Jobs(folder).First();
        job.Run(folder);
        Assert.Equal([(600, 800), (300, 400), (192, 192)], job.Results.Select(file =>
        {
            using var picture = SKImage.FromEncodedData(Path.Combine(folder, file));
            return (picture.Width, picture.Height);
        }));
    }

    [Theory]
    [InlineData("place=\"pier\"", "place=\"peer\"", "place \"peer\" is unknown; there are pier, library")]
    [InlineData("cat 300 680", "cat here", "should read like")]
    [InlineData("title=\"朝の桟橋当番\"", "", "\"title\" is missing")]
    public void A_fault_names_line_and_remedy(string old, string faulty, string told)
    {
        Replace("cards.xml", old, faulty);
        // Count runs through the jobs, so a fault that shows only while they are listed is thrown
        // here too.
        var fault = Assert.Throws<ContentException>(() => new Cards().Jobs(folder).Count());
        Assert.Matches(@"^content/cast/cards\.xml:\d+: ", fault.Message);
        Assert.Contains(told, fault.Message);
    }

    /// <summary>
    /// Names the jobs whose Data differs after the edit, in job order. The dictionary is filled
    /// before the file changes. An edit must not add or rename a card, since the lookup by name
    /// would then throw.
    /// </summary>
    List<string> Changed(string file, string old, string now)
    {
        var before = new Cards().Jobs(folder).ToDictionary(job => job.Name, job => job.Data);
        Replace(file, old, now);
        return [.. new Cards().Jobs(folder).Where(job => before[job.Name] != job.Data).Select(job => job.Name)];
    }

    /// <summary>
    /// Demands that the old text is there, as an edit that matches nothing would otherwise pass
    /// unnoticed. Every occurrence is replaced.
    /// </summary>
    void Replace(string file, string old, string now)
    {
        string path = Path.Combine(folder, "content/cast", file), text = File.ReadAllText(path);
        Assert.Contains(old, text);
        File.WriteAllText(path, text.Replace(old, now));
    }
}
