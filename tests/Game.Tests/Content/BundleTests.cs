/*
 * Checks content bundles from packing to closing, and the index that lists built files with their
 * checksums. Pack writes pieces and a bundle under Home; Open asks for that bundle and steps the
 * world once, because the result arrives in a later frame. The tests then take assets by name and
 * type. Meanwhile NoGpu sits in the static Texture.Gpu, and its Alive count tells how many
 * textures are still held.
 */
using System.Runtime.CompilerServices;
using GlassTide.Builder;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Tests;

public sealed class BundleTests : HeadlessTest
{
    readonly IGpu before = Texture.Gpu;
    readonly NoGpu gpu = new();

    public BundleTests() => Texture.Gpu = gpu;

    public override void Dispose()
    {
        Texture.Gpu = before;
        base.Dispose();
    }

    /// <summary>
    /// A null text stands for a red picture of 4 by 3. Other text is written as it is, whatever the
    /// ending, so a test can make a damaged picture by giving "no picture" to bad.png.
    /// </summary>
    string Pack(string name, params (string File, string? Text)[] pieces)
    {
        foreach (var (file, text) in pieces)
            if (text == null)
                Picture.Save(Path.Combine(Home, file), 4, 3, g => g.Clear(SKColors.Red));
            else
                File.WriteAllText(Path.Combine(Home, file), text);
        string target = Path.Combine(Home, Bundle.FileName(name));
        BundlePacker.Pack(name, pieces.Select(piece => Path.Combine(Home, piece.File)), target);
        return target;
    }

    /// <summary>
    /// The first assertion demands that the file exists and has not been read ahead intact, since a
    /// request for a missing or a ready bundle is done at once. For a damaged bundle the result is
    /// null, which callers check.
    /// </summary>
    static Bundle Open(string file)
    {
        var request = Bundle.Open(file);
        Assert.False(request.IsDone);
        World.Step(0.1);
        return request.Result!;
    }

    [Fact]
    public void What_the_system_hides_in_a_folder_is_no_content()
    {
        // The leading dot hides the file on Unix; on Windows the attribute set below does it.
        string folder = Directory.CreateDirectory(Path.Combine(Home, "content", "scenes")).FullName, hidden = Path.Combine(folder, ".DS_Store");
        File.WriteAllText(Path.Combine(folder, "Room.xml"), "<scene/>");
        File.WriteAllText(hidden, "");
        File.SetAttributes(hidden, FileAttributes.Hidden);
        Assert.Equal(["scenes/Room.xml"], new PlainFiles().Jobs(Home).Select(job => job.Name));
    }

    [Fact]
    public void Assets_are_found_by_name_and_type_and_outlive_the_bundle()
    {
        var bundle = Open(Pack("Ch_Nagi", ("Ch_Nagi.png", null), ("Ch_Nagi.json", """{"hp":1}"""), ("note.txt", "灯"),
            ("Lamp.xml", """<template name="Lamp"><object name="Lamp"/></template>"""), ("Room.xml", """<scene name="Room"><object name="Bed"/></scene>""")));
        Assert.Equal(("Ch_Nagi", "Ch_Nagi"), (bundle.Name, bundle.MainName));
        Assert.Equal("灯", bundle.Get<string>("note"));
        Assert.Equal(1, bundle.Get<Json>("Ch_Nagi")!.GetNumber("hp"));
        var texture = bundle.Get<Texture>("Ch_Nagi")!;
        // Ch_Nagi.json bears the same name, yet asking for the main asset as object gives the
        // picture. It is the same texture, got a second time, so it takes two releases to free it.
        Assert.Same(texture, bundle.Get<object>(bundle.MainName));
        var lamp = bundle.Get<SceneObject>("Lamp")!;
        Scenes.Load("Room");
        World.Step(0.1);
        Assert.NotNull(SceneObject.Find("Bed"));
        bundle.Close();
        Assert.Equal("Lamp", lamp.Copy().Name);
        Assert.False(SceneFiles.HasScene("Room"));
        texture.Release(); // got twice
        Assert.Equal(1, gpu.Alive);
        texture.Release();
        Assert.Equal(0, gpu.Alive);
    }

    [Fact]
    public void What_was_read_ahead_costs_no_frame_unless_it_is_damaged()
    {
        string good = Pack("good", ("note.txt", "灯")), bad = Path.Combine(Home, "bad.bundle");
        File.WriteAllText(bad, "no bundle");
        Bundle.ReadAhead(good);
        Bundle.ReadAhead(bad);
        // No step comes before Result is read: what was read ahead intact is there at once. The
        // damaged file, read ahead too, still takes its frame in Open below.
        Assert.Equal("灯", Bundle.Open(good).Result!.Get<string>("note"));
        Assert.Null(Open(bad));
        ExpectLog("bad.bundle");
        Assert.NotSame(Open(good), Open(good)); // it is handed out once
    }

    [Fact]
    public void A_load_is_there_in_a_later_frame_whatever_became_of_it()
    {
        var bundle = Open(Pack("b", ("b.png", null), ("good.png", null), ("bad.png", "no picture")));
        Assert.True(bundle.Load<Texture>("b").IsDone); // the main picture came with the bundle
        var (good, bad, none) = (bundle.Load<Texture>("good"), bundle.Load<Texture>("bad"), bundle.Load<Json>("good"));
        // A name that the bundle lacks for the type is answered at once: there is a good.png, but
        // no good.json. The damaged picture shows only after the step. Both pending loads finish
        // although the bundle is closed before it.
        Assert.Equal((false, false, true), (good.IsDone, bad.IsDone, none.IsDone));
        bundle.Close();
        World.Step(0.1);
        // Pack drew the picture as 4 by 3, and it is read with twice that on each side.
        Assert.Equal((8, 6), (good.Result!.Width, good.Result.Height));
        Assert.True(bad.IsDone);
        Assert.Null(bad.Result);
        ExpectLog("has no Json \"good\": only");
        ExpectLog("bad.png in the bundle b cannot be read as Texture");
    }

    [Fact]
    public void A_missing_bundle_is_none_at_once_and_a_damaged_one_later()
    {
        for (int i = 0; i < 2; i++)
            Assert.True(Bundle.Open(Path.Combine(Home, "none.bundle")) is { IsDone: true, Result: null });
        ExpectLog("There is no bundle");
        File.WriteAllText(Path.Combine(Home, "bad.bundle"), "PK?");
        Assert.Null(Open(Path.Combine(Home, "bad.bundle")));
        ExpectLog("bad.bundle");
    }

    [Fact]
    public void A_texture_that_nobody_refers_to_is_freed_by_the_next_opening()
    {
        string file = Pack("b", ("b.png", null));
        ShowAndForget(file);
        Assert.Equal(1, gpu.Alive);
        GC.Collect();
        // This request is not stepped, so its own picture adds nothing to Alive: the 0 shows that
        // the opening itself let go of the collected texture.
        Bundle.Open(file);
        Assert.Equal(0, gpu.Alive);
    }

    /// <summary>
    /// Kept out of line so that no reference to the texture lingers in the caller's frame, where it
    /// could survive the collection and leave Alive at 1.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static void ShowAndForget(string file) => Open(file).Get<Texture>("b");

    [Fact]
    public void The_index_lists_bundles_and_data_files_with_checksums()
    {
        var jobs = new List<Job>
        {
            new("api", ["api/init.json", "sounds/se.zmb.bytes", "sprites/ui/pane.json", "scenes/Menu.xml"], [], _ => { }),
            new("AssetBundles/Ch_Nagi", ["AssetBundles/ch_nagi.bundle"], [], _ => { }) { Stage = GlassTide.Builder.Stage.Pack },
        };
        foreach (var (file, text) in new[] { ("api/init.json", "{}"), ("sounds/se.zmb.bytes", ""), ("AssetBundles/ch_nagi.bundle", "123456789") })
        {
            string path = Path.Combine(Home, "build/content", file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
        var job = Assert.Single(new BundleIndex().Jobs(Home, jobs));
        Directory.CreateDirectory(Path.Combine(Home, "assetfiles"));
        job.Run(Home);
        // Keys and values pair up by position. The bundle's key keeps the capitals of the job's
        // name, not the lower case of its file. A sound loses .zmb.bytes, while init.json keeps
        // its ending. The sprite and scene results are left out, and were never written above.
        Assert.Equal("""{"asset_key":["Ch_Nagi"],"asset_value":[3421780262]"""
            + ""","file_key":["api/init.json","sounds/se"],"file_value":["99914b932bd37a50b983c5e7c90ae93b","d41d8cd98f00b204e9800998ecf8427e"]}""",
            File.ReadAllText(Path.Combine(Home, job.Results[0])));
    }
}
