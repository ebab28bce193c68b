/*
 * Tests that Workshop recovers when a build breaks off or succeeds only in part. Build sets up two
 * jobs in a given folder: one draws lamp and shade from lamp.txt, the other packs the book from
 * the finished lamp. The tests change the source, disturb the output and build again, then compare
 * the made files and, in the first test, the number of draws.
 */
using GlassTide.Builder;

namespace GlassTide.Tests;

public sealed class WorkshopTests : HeadlessTest
{
    int drawn;

    // Results in a cache would spare the work that is counted here.
    public WorkshopTests() => Environment.SetEnvironmentVariable("GLASSTIDE_CACHE", null);

    [Fact]
    public void After_a_build_that_was_stopped_the_next_one_goes_on_with_whole_pieces()
    {
        string top = Path.Combine(Home, "top"), stopped = Path.Combine(Home, "stopped"), back = Path.Combine(Home, "back");
        Write(top, "lamp.txt", "old");
        Assert.True(Build(top));
        Write(top, "lamp.txt", "new");
        // The pack job runs this after the new lamp has arrived and before the new book is
        // written, so both copies hold a finished draw and an unfinished pack.
        Assert.True(Build(top, whilePacking: () =>
        {
            // What a kill would leave at this moment.
            Copy(top, stopped);
            Copy(top, back);
        }));

        drawn = 0;
        Assert.True(Build(stopped));
        // Zero draws shows that the finished lamp was taken over and only the book was packed
        // again.
        Assert.Equal((0, "new", "new!"), (drawn, Made(stopped, "lamp"), Made(stopped, "book")));
        Assert.Empty(Directory.GetDirectories(Path.Combine(stopped, "build/making")));

        Write(back, "lamp.txt", "old");
        Assert.True(Build(back));
        Assert.Equal(("old", "old!"), (Made(back, "lamp"), Made(back, "book")));
    }

    [Fact]
    public void A_piece_of_which_only_a_part_arrived_is_made_again()
    {
        Write(Home, "lamp.txt", "old");
        Assert.True(Build(Home));
        string shade = Path.Combine(Home, "build/content/shade");
        File.Delete(shade);
        // A folder in the shade's place keeps the file from arriving, so the build fails although
        // the lamp is already new.
        Directory.CreateDirectory(shade);
        Write(Home, "lamp.txt", "new");
        Assert.False(Build(Home));
        Assert.Equal("new", Made(Home, "lamp"));

        Directory.Delete(shade);
        File.WriteAllText(shade, "old");
        // Source and shade are again as after the first build, but the lamp is still new; the
        // build has to notice that and replace it.
        Write(Home, "lamp.txt", "old");
        Assert.True(Build(Home));
        Assert.Equal("old", Made(Home, "lamp"));
    }

    /// <summary>A lamp and its shade, drawn from a source, and a book packed from the lamp.</summary>
    bool Build(string top, Action? whilePacking = null)
    {
        var draw = new Job("lamp", ["lamp", "shade"], ["lamp.txt"], folder =>
        {
            drawn++;
            File.Copy(Path.Combine(top, "lamp.txt"), Path.Combine(folder, "lamp"));
            File.Copy(Path.Combine(top, "lamp.txt"), Path.Combine(folder, "shade"));
        });
        var pack = new Job("book", ["book"], ["build/content/lamp"], folder =>
        {
            whilePacking?.Invoke();
            File.WriteAllText(Path.Combine(folder, "book"), Made(top, "lamp") + "!");
        })
        {
            Stage = Stage.Pack,
        };
        return new Workshop(top).Build([draw, pack], null);
    }

    static string Made(string top, string name) => File.ReadAllText(Path.Combine(top, "build/content", name));

    static void Write(string top, string name, string text)
    {
        Directory.CreateDirectory(top);
        File.WriteAllText(Path.Combine(top, name), text);
    }

    static void Copy(string from, string to)
    {
        // Folders come first because File.Copy makes none. It does not overwrite either, so the
        // target must be new.
        foreach (string folder in Directory.EnumerateDirectories(from, "*", SearchOption.AllDirectories))
            Directory.CreateDirectory(Path.Combine(to, Path.GetRelativePath(from, folder)));
        foreach (string file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
            if (!file.EndsWith(".lock"))
                File.Copy(file, Path.Combine(to, Path.GetRelativePath(from, file)));
    }
}
