/*
 * Gathers the sprite files among the results of earlier jobs and makes one job for each folder,
 * which writes a zip of index.json and numbered PNG pages. Pack loads the pictures as pieces,
 * Place gives each its page and corner, and Index and Draw read these, so Place has to run first.
 * The sizes in the index and of the drawn pages both come from Size, which keeps them equal.
 */
using System.IO.Compression;
using SkiaSharp;

namespace GlassTide.Builder;

/// <summary>Packs the sprites of each folder in sprites/ into atlases/NAME.atlas; <see cref="AtlasSprite"/> tells what it expects.</summary>
sealed class AtlasPacker : IPacker
{
    /// <summary>
    /// Pixels round every sprite that repeat its own edge, so that no neighbour and no emptiness shines in: not even when it is drawn
    /// at a quarter of its size, from a copy of the page whose pixels are each made of 4 x 4.
    /// </summary>
    internal const int Gap = 8;

    /// <summary>
    /// The game decodes and keeps only pages that it shows, so small ones save time and memory: home shows a third of the interface's
    /// sprites. A larger sprite gets a larger page.
    /// </summary>
    const int PageWidth = 256 + Gap * 2, PageHeight = 128 + Gap * 2;

    /// <summary>
    /// Measured without the gap. A sprite may exceed the usual page, which at the default height
    /// then grows to 2064 x 1040 at most.
    /// </summary>
    const int WidestSprite = 2048, HighestSprite = 1024;

    public Stage Stage => Stage.Pack;

    public IEnumerable<Job> Jobs(string top, IReadOnlyList<Job> earlier)
    {
        var files = earlier.SelectMany(job => job.Results).Where(result => result.StartsWith("sprites/", StringComparison.Ordinal)).ToList();
        // Names are compared without their folder: sprites/ui/star.png and sprites/faces/star.png
        // would clash.
        var twice = files.Where(file => file.EndsWith(".png")).GroupBy(file => Path.GetFileName(file)).FirstOrDefault(group => group.Count() > 1);
        if (twice != null)
            throw new ContentException($"{string.Join(" and ", twice)} are one name for two sprites: rename one of them");
        foreach (var atlas in files.GroupBy(file => file.Split('/')[1]))
        {
            // The JSON files are inputs too, but only the PNGs go to Pack, as each piece looks for
            // the JSON beside it.
            var inputs = atlas.Order(StringComparer.Ordinal).Select(file => "build/content/" + file).ToArray();
            string result = $"atlases/{atlas.Key}.atlas";
            yield return new Job($"atlases/{atlas.Key}", [result], [.. inputs, "tools/Builder/AtlasPacker.cs"],
                folder => Pack(inputs.Where(file => file.EndsWith(".png")).Select(file => Path.Combine(top, file)), Path.Combine(folder, result)))
            {
                Stage = Stage.Pack,
            };
        }
    }

    internal static void Pack(IEnumerable<string> files, string target, int pageHeight = PageHeight)
    {
        var pieces = files.Select(file => new Piece(file)).ToList();
        Place(pieces, pageHeight);
        // Place skips no page number, so the position in this list equals piece.Page, by which the
        // index refers to the entry.
        var pages = pieces.GroupBy(piece => piece.Page).OrderBy(page => page.Key).Select(page => page.ToList()).ToList();
        using var zip = new ZipArchive(File.Create(target), ZipArchiveMode.Create);
        zip.Add("index.json", Index(pieces, pages.Select(Size)).ToUtf8());
        for (int page = 0; page < pages.Count; page++)
        {
            using var picture = Draw(pages[page]);
            using var pixels = picture.PeekPixels()!;
            using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 6))!;
            zip.Add($"{page}.png", data.AsSpan());
        }
        pieces.ForEach(piece => piece.Picture.Dispose());
    }

    /// <summary>Puts them side by side on shelves, the highest first.</summary>
    static void Place(List<Piece> pieces, int pageHeight)
    {
        // x and y are the next free corner, shelf the height of the current shelf, room the height
        // limit of the page. Three sprites of 100 x 60 take 116 x 76 each with their gaps: the
        // third would reach 348 of 272, so it wraps to y 76, would end there at 152 of 144, and
        // goes to page 1.
        int x = 0, y = 0, shelf = 0, page = 0, room = 0;
        foreach (var piece in pieces.OrderByDescending(piece => piece.Picture.Height).ThenBy(piece => piece.Name, StringComparer.Ordinal))
        {
            int width = piece.Picture.Width + Gap * 2, height = piece.Picture.Height + Gap * 2;
            if (piece.Picture.Width > WidestSprite || piece.Picture.Height > HighestSprite)
                throw new ContentException($"{piece.File} has {piece.Picture.Width} x {piece.Picture.Height} pixels, "
                    + $"a sprite {WidestSprite} x {HighestSprite} at most: put it into a bundle");
            if (room == 0)
                room = Math.Max(pageHeight, height);
            // Wrapping comes before the height test, which needs the new y. At x 0 even a piece
            // wider than the page is placed, and Size widens the page.
            if (x > 0 && x + width > PageWidth)
                (x, y, shelf) = (0, y + shelf, 0);
            if (y + height > room)
                (x, y, shelf, page, room) = (0, 0, 0, page + 1, Math.Max(pageHeight, height));
            (piece.X, piece.Y, piece.Page) = (x + Gap, y + Gap, page);
            x += width;
            shelf = Math.Max(shelf, height);
        }
    }

    static (int Width, int Height) Size(List<Piece> page) =>
        (page.Max(piece => piece.X + piece.Picture.Width + Gap), page.Max(piece => piece.Y + piece.Picture.Height + Gap));

    static SKBitmap Draw(List<Piece> pieces)
    {
        var (width, height) = Size(pieces);
        var page = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(page);
        canvas.Clear();
        foreach (var piece in pieces)
        {
            // Clamp repeats the outermost pixels beyond the picture, and the rectangle inflated by
            // Gap lets that border show.
            using var edged = piece.Picture.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp,
                new SKSamplingOptions(SKFilterMode.Nearest), SKMatrix.CreateTranslation(piece.X, piece.Y));
            using var paint = new SKPaint { BlendMode = SKBlendMode.Src, Shader = edged };
            canvas.DrawRect(SKRect.Inflate(SKRect.Create(piece.X, piece.Y, piece.Picture.Width, piece.Picture.Height), Gap, Gap), paint);
        }
        return page;
    }

    /// <summary>
    /// The rect leaves out the gap, since X and Y already point past it. Pieces stand in the order
    /// of the files, as Place sorts only a copy.
    /// </summary>
    static Json Index(List<Piece> pieces, IEnumerable<(int Width, int Height)> pages) => new()
    {
        ["pages"] = Json.Array(pages.Select(page => new Json { ["width"] = page.Width, ["height"] = page.Height })),
        ["sprites"] = Json.Array(pieces.Select(piece => new Json
        {
            ["name"] = piece.Name,
            ["page"] = piece.Page,
            ["rect"] = Json.Array(piece.X, piece.Y, piece.Picture.Width, piece.Picture.Height),
            ["margin"] = JsonUtil.GetDouble(piece.Frame, "margin"),
            ["border"] = piece.Frame.GetArray("border") ?? Json.Array(0, 0, 0, 0),
        })),
    };

    sealed class Piece
    {
        public readonly string File, Name;
        public readonly SKImage Picture;
        public readonly Json Frame;
        public int X, Y, Page;

        public Piece(string file)
        {
            (File, Name) = (file, Path.GetFileNameWithoutExtension(file));
            Picture = SKImage.FromEncodedData(file) ?? throw new ContentException($"{file} is no picture");
            // Without this file the frame is empty. System.IO.File is written out because the
            // field File hides the class.
            string frame = Path.ChangeExtension(file, ".json");
            Frame = !System.IO.File.Exists(frame) ? new Json()
                : Json.Parse(System.IO.File.ReadAllBytes(frame)) ?? throw new ContentException($"{frame} is no JSON text");
        }
    }
}
