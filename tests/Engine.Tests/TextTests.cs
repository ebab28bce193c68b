/*
 * Checks how text is broken into lines, measured, shrunk, coloured and drawn. Make creates a Label
 * of size 10 and Draw puts its quads into a QuadList, where the tests read positions and colours
 * from the vertices. At that size a full-width letter is 10 wide, which gives most of the expected
 * numbers. The font tests change static state in Fonts and put it back at the end; the last test
 * runs the real style sheet through the scene check.
 */
using System.Numerics;
using SkiaSharp;

namespace GlassTide.Tests;

public class TextTests : EngineTest
{
    /// <summary>
    /// The extra set-up runs last and can therefore override the text and size given here.
    /// </summary>
    static Label Make(string text, Action<Label>? setUp = null) => new SceneObject("label").Add<Label>(label =>
    {
        label.Text = text;
        label.Size = 10;
        setUp?.Invoke(label);
    });

    /// <summary>
    /// A list passed in is emptied and filled again, which lets the memory test draw without
    /// creating a new one.
    /// </summary>
    static QuadList Draw(Label label, float scale = 1, QuadList? quads = null)
    {
        quads ??= new QuadList();
        quads.Clear();
        quads.PixelsPerUnit = scale;
        quads.ToPixels = Matrix4x4.CreateScale(scale, scale, 1);
        quads.Place(label.Owner.World, 1);
        label.Draw(quads);
        return quads;
    }

    /// <summary>
    /// The break is not simply at the last letter that fits. In "潮が満。ちる" 満 moves down because 。 may
    /// not begin a line; an opening bracket may not end one, and 1,280 stays whole. With a width of
    /// 120 the twelfth letter 追 would fit, but the line ends after eleven to keep 追って together.
    /// Only a word longer than a line is cut inside.
    /// </summary>
    [Theory]
    [InlineData("潮が満ちる夜", 30, "潮が満|ちる夜")]
    [InlineData("潮が満。ちる", 30, "潮が|満。ち|る")]
    [InlineData("潮が「満ちる」", 30, "潮が|「満ち|る」")]
    [InlineData("潮、\n満ちる", 40, "潮、|満ちる")]
    [InlineData("glass tide 潮", 30, "glass |tide |潮")]
    [InlineData("戦力1,280が", 38, "戦力|1,280が")]
    [InlineData("abcdefghijkl", 30, "abcde|fghijk|l")]
    [InlineData("　潮が満ちる", 30, "　潮が|満ちる")]
    [InlineData("潮が満　ちる", 30, "潮が満　|ちる")]
    [InlineData("満ちる……夜", 40, "満ち|る……夜")]
    [InlineData("描きかけのカード三枚を追って坂をかけおりる。", 120, "描きかけのカード三枚を|追って坂をかけおりる。")]
    [InlineData("霧で帰れない一年生たちを岸へ呼びもどす。", 130, "霧で帰れない一年生たちを|岸へ呼びもどす。")]
    [InlineData("潮\n\n夜\n", 40, "潮||夜|")]
    [InlineData("", 40, "")]
    public void Lines_end_where_a_reader_expects_it(string text, float width, string lines)
    {
        var layout = new TextLayout();
        layout.Add(text, 10, FontWeight.Bold);
        layout.Break(width, Vector2.Zero);
        var found = new List<string>();
        foreach (var line in layout.Lines)
            found.Add(string.Concat(layout.Letters.Slice(line.First, line.Count).ToArray().Select(letter => char.ConvertFromUtf32(letter.Rune))));
        Assert.Equal(lines, string.Join('|', found));
        Assert.True(layout.Width <= width + 0.1f);
    }

    [Fact]
    public void Measures_follow_size_spacing_and_lines_and_digits_stand_in_columns()
    {
        var label = Make("", l => l.Spacing = new Vector2(2, 4));
        // Three letters and two gaps: 3 * 10 + 2 * 2 = 34. Broken after two letters, it is 22 wide
        // and 10 + 4 + 10 = 24 high.
        Assert.Equal(new Vector2(34, 10), label.Measure("硝子夜"));
        Assert.Equal(new Vector2(22, 24), label.Measure("硝子夜", width: 25));
        // The space at the beginning does count, unlike one at the end of a line.
        Assert.Equal(new Vector2(34, 24), label.Measure("　硝子\n夜"));
        Assert.Equal(new Vector2(10, 10), label.Measure("[FF0000]夜[-]"));
        // Distinct leaves a single size if all ten digits are equally wide, so numbers do not
        // jitter when they change.
        Assert.Single("0123456789".Select(digit => label.Measure(digit.ToString())).Distinct());
    }

    [Fact]
    public void A_text_too_large_shrinks_or_makes_its_label_grow()
    {
        const string Text = "潮が満ちる夜に硝子は鳴る";
        void Narrow(Label l) => (l.Width, l.Height, l.Pivot) = (40, 20, Pivot.TopLeft);

        var shrunk = Make(Text, Narrow);
        // Twelve letters at size 10 need three lines of four, 30 high. Two lines of six fit the
        // width of 40 at about 6.7.
        Assert.InRange(shrunk.ShownSize, 6, 8);
        Assert.True(shrunk.TextSize is { X: <= 40.1f, Y: <= 20.1f });
        shrunk.Text = "潮";
        // The size is worked out anew from the wanted 10, not from the shrunken one.
        Assert.Equal(10, shrunk.ShownSize);

        var free = Make(Text, Narrow);
        free.Overflow = Overflow.Grow;
        // The label takes the size of its unbroken text, 12 * 10 by 10, and with the next text
        // gets narrower again.
        Assert.Equal((120, 10), (free.Width, free.Height));
        free.Text = "潮\n夜";
        Assert.Equal((10, 20), (free.Width, free.Height));
    }

    /// <summary>
    /// Eight letters in a width of 110 give about 110 / 8 = 13.75 on one line, although two lines
    /// might allow a larger size. The number stays on one line even with a height of 60. Only the
    /// long sentence goes to two lines, since one would press its 19 letters below 6.
    /// </summary>
    [Theory]
    [InlineData("瀬名鏡乃夜明千里", 20, 28, 13, 15, 1)]
    [InlineData("999999999999", 20, 28, 14, 18, 1)]
    [InlineData("999999999999", 20, 60, 14, 18, 1)]
    [InlineData("潮が満ちる夜に硝子は鳴り、船は港へ帰る", 20, 28, 10, 14, 2)]
    public void Names_and_numbers_shrink_on_one_line_and_long_texts_use_more(string text, float size, float height, float least, float most, int lines)
    {
        var label = Make(text, l => (l.Size, l.Width, l.Height) = (size, 110, height));
        Assert.InRange(label.ShownSize, least, most);
        Assert.Equal(lines, (int)MathF.Round(label.TextSize.Y / label.ShownSize));
    }

    /// <summary>
    /// Colours nest, and [-] returns to the one before. A [-] with nothing to close still vanishes,
    /// which leaves the ten white letters of the second case. Half transparent green comes out as
    /// 00800080 because the colour is multiplied by its alpha.
    /// </summary>
    [Theory]
    [InlineData("夜[FF0000]の[00FF0080]潮[-]騒[-]ぎ", true, "#FFFFFFFF #FF0000FF #00800080 #FF0000FF #FFFFFFFF")]
    [InlineData("[夜][-][12345]", true, "#FFFFFFFF #FFFFFFFF #FFFFFFFF #FFFFFFFF #FFFFFFFF #FFFFFFFF #FFFFFFFF #FFFFFFFF #FFFFFFFF #FFFFFFFF")]
    [InlineData("[-]", false, "#FFFFFFFF #FFFFFFFF #FFFFFFFF")]
    public void Marks_colour_letters_and_other_brackets_stay(string text, bool markup, string colours)
    {
        var quads = Draw(Make(text, l => l.Markup = markup));
        var found = new List<string>();
        for (int i = 0; i < quads.Count; i++)
        {
            // Each letter has four vertices of one colour, with red in the lowest byte and alpha
            // in the highest.
            uint c = quads.Vertices[i * 4].Colour;
            found.Add($"#{c & 255:X2}{c >> 8 & 255:X2}{c >> 16 & 255:X2}{c >> 24:X2}");
        }
        Assert.Equal(colours, string.Join(' ', found));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(1.40625f)]
    [InlineData(0.703125f)]
    public void Upright_letters_cover_whole_pixels_in_every_window(float scale)
    {
        var label = Make("硝子の潮 Lv.42", l => l.Outline = 3);
        // A place between the pixels, so the corners are only whole if drawing rounds them.
        label.Owner.LocalPosition = new Vector3(100.3f, 50.7f, 0);
        Draw(label, scale);
        var quads = Draw(label, scale);
        // Nine visible letters, each as outline and fill; the space has no quad.
        Assert.Equal(18, quads.Count);
        foreach (var vertex in quads.Vertices)
        {
            var pixel = new Vector2(vertex.Position.X, vertex.Position.Y) * scale;
            Assert.True(Vector2.Distance(pixel, new Vector2(MathF.Round(pixel.X), MathF.Round(pixel.Y))) < 0.01f, $"{pixel}");
            // The X of Uv lies 2 above the place in the atlas, so this comes off before it is
            // turned into texels.
            var texel = (vertex.Uv - new Vector2(2, 0)) * GlyphAtlas.Size;
            Assert.True(Vector2.Distance(texel, new Vector2(MathF.Round(texel.X), MathF.Round(texel.Y))) < 0.01f, $"{texel}");
        }
    }

    [Fact]
    public void Layers_lie_over_each_other_and_drawing_again_costs_no_memory()
    {
        var label = Make("潮騒", l =>
        {
            (l.Outline, l.OutlineColour, l.Halo, l.HaloColour) = (2, new Colour(1, 0, 0), 4, new Colour(0, 1, 0));
            l.ShadowColour = new Colour(0, 0, 1);
        });
        var quads = Draw(label);
        uint[] colours = [.. Enumerable.Range(0, quads.Count).Select(i => quads.Vertices[i * 4].Colour)];
        // From back to front: shadow, halo, outline, letters. Each layer is finished for both
        // letters before the next begins, so the edge of one letter cannot cover the face of its
        // neighbour.
        Assert.Equal([0xffff0000, 0xffff0000, 0xff00ff00, 0xff00ff00, 0xff0000ff, 0xff0000ff, 0xffffffff, 0xffffffff], colours);

        int drawn = GlyphAtlas.Drawn;
        long spent = 0;
        // The first rounds load what the runtime needs.
        for (int i = 0; i < 20; i++)
        {
            if (i == 10)
                spent = GC.GetAllocatedBytesForCurrentThread();
            Step();
            // A changed alpha forces new vertices, but must not draw the glyphs into the atlas
            // again.
            label.Alpha = i / 20f;
            Draw(label, 1, quads);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - spent);
        Assert.Equal(drawn, GlyphAtlas.Drawn);
    }

    [Fact]
    public void A_full_atlas_begins_anew_with_the_next_frame()
    {
        var label = Make("", l => l.Size = 190);
        // Each page shows 30 characters that no page before had, 180 large glyphs in all.
        for (int page = 0; page < 6; page++)
        {
            label.Text = string.Concat(Enumerable.Range(0x4e00 + page * 30, 30).Select(c => (char)c));
            // The atlas can only begin anew between frames, so each page gets a frame of its own.
            Step();
            Assert.Equal(30, Draw(label).Count);
        }
    }

    [Fact]
    public void Without_its_font_the_game_says_what_to_install_and_goes_on()
    {
        string before = Fonts.Folder;
        try
        {
            Fonts.Use(SKFontManager.Default, "No Such Font");
            // With an unknown family the text is still measured and drawn, and the log names what
            // is missing.
            Assert.Equal(10, Make("夜").TextSize.X);
            ExpectLog("The font No Such Font is missing");
            Assert.Equal(1, Draw(Make("夜")).Count);

            Fonts.Use(null);
            // With no font source at all, widths are still given, 10 for the full-width letter and
            // 5 for the Latin one, so layouts hold while nothing is drawn.
            Assert.Equal(15, Make("夜a").TextSize.X);
            ExpectLog("apt-get install fonts-noto-cjk");
            Assert.Equal(0, Draw(Make("夜a")).Count);

            // A file in the game's folder is enough.
            File.WriteAllText(Path.Combine(Home, "a.ttf"), "no font");
            // Both streams are closed before Fonts.Folder is set, so the copy is complete when it
            // is read.
            using (var source = SKFontManager.Default.MatchFamily(Fonts.Family).OpenStream())
            using (var file = File.Create(Path.Combine(Home, "b.ttc")))
                Copy(source, file);
            Fonts.Folder = Home;
            // The unreadable a.ttf is reported and passed over; b.ttc supplies both letters.
            Assert.Equal(2, Draw(Make("夜a")).Count);
            ExpectLog("a.ttf is no font that can be read");
        }
        finally
        {
            // Fonts is static, so the later tests need the folder and the system's fonts back even
            // after a failure.
            Fonts.Folder = before;
            Fonts.Use(SKFontManager.Default);
        }

        // The font stream is no .NET Stream and has no CopyTo, so the bytes go through an array.
        static void Copy(SKStreamAsset source, Stream file)
        {
            byte[] bytes = new byte[source.Length];
            source.Read(bytes, bytes.Length);
            file.Write(bytes);
        }
    }

    [Fact]
    public void Every_text_style_fits_a_label()
    {
        SceneFiles.Offer("style.xml", File.ReadAllText(Path.Combine(ContentFolder(), "style.xml")));
        SceneFiles.ReadStyles();
        // Those of the kits wire other components.
        var names = Styles.SetNames.Where(name => !name.EndsWith("_kit", StringComparison.Ordinal)).ToList();
        // Guards against an empty list, with which the check below would have nothing to find.
        Assert.Contains("title", names);
        SceneFiles.Offer("scenes/Styles.xml",
            $"<scene><object>{string.Concat(names.Select(name => $"<Label style=\"{name}\" text=\"潮\"/>"))}</object></scene>");
        Assert.Empty(SceneCheck.All());
    }

    static string ContentFolder()
    {
        // Climbs from the folder of the test program to the one that holds the solution. If there
        // is none, the parent of the root is null and Path.Combine throws.
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "GlassTide.slnx")))
            folder = Path.GetDirectoryName(folder)!;
        return Path.Combine(folder, "content");
    }
}
