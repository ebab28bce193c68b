/*
 * Turns an HTML body into positioned texts and flat plates, working from top to bottom. `LayBlock`
 * walks the children: inline content gathers in the text `open`, and a block child first closes
 * that text and is then placed by `LayElement`, which comes back to `LayBlock` for its contents.
 * All of them share the cursor `down` and the pending distance `gap`, which is added only when
 * something is really placed. Tables lay their cells in separate instances first to measure them.
 * Nothing is reset between runs, so each layout needs a new instance.
 */
using System.Drawing;
using System.Globalization;
using System.Numerics;
using AngleSharp.Dom;

namespace GlassTide.Engine;

/// <summary>A flat part of a page: a line or the ground of a table's head. Y counts down from the page's top.</summary>
readonly record struct PagePlate(float Left, float Top, float Right, float Bottom, Colour Colour);

/// <summary>A text that has been broken into lines, and its top left corner.</summary>
readonly record struct PageText(TextLayout Layout, Vector2 Corner);

/// <summary>
/// Places the HTML that pages may use: headings, paragraphs, lists, links, pictures, rules, simple tables, bold, colours and
/// alignment. Whatever else stands in a page is read for its text. The looks come from the styles page, page_h1 to page_h3,
/// page_link and page_line.
/// </summary>
sealed class VisibleLayout(Func<string, (float Width, float Height)?> measurePicture)
{
    /// <summary>What the text around says of a text.</summary>
    readonly record struct Manner(float Size, FontWeight Weight, Colour Colour, float LineSpacing, float Align = 0, int Link = 0);

    /// <summary>
    /// `LayBlock` ends the running text at these elements. Other elements flow on within the line.
    /// </summary>
    static readonly HashSet<string> Blocks =
        ["p", "div", "h1", "h2", "h3", "h4", "h5", "h6", "ul", "ol", "li", "hr", "table", "center",
            "section", "article", "header", "footer", "main", "nav", "dl", "dt", "dd", "blockquote"];

    static readonly HashSet<string> Silent = ["script", "style", "template", "noscript", "head", "title"];

    /// <summary>
    /// Styles are read once per instance, so a changed style shows only in a new layout.
    /// </summary>
    readonly Dictionary<string, Manner> manners = [];
    /// <summary>
    /// Null whenever no inline content has come since the last `Close`.
    /// </summary>
    TextLayout? open;
    char last;
    /// <summary>
    /// `down` is where the next thing begins, `gap` the distance asked for but not yet added, and
    /// `widest` the width of the widest closed text, from which table columns are sized.
    /// </summary>
    float down, gap, widest;

    public List<PageText> Texts { get; } = [];
    public List<PagePlate> Plates { get; } = [];

    /// <summary>Names of the pictures, in the order in which the letters of the layouts count them.</summary>
    public List<string> Pictures { get; } = [];

    /// <summary>Where links lead; letters carry the number of theirs, from 1.</summary>
    public List<string> Links { get; } = [];

    /// <summary>How far below the top the elements with an id begin.</summary>
    public Dictionary<string, float> Marks { get; } = [];

    public float Height { get; private set; }

    float FirstLine => Texts.Count > 0 ? Texts[0].Layout.Lines[0].Height : 0;

    public void Lay(IElement body, float width)
    {
        var manner = Named("page");
        LayBlock(body, 0, width, manner);
        // Lines below links and the tails of letters hang out of the last line.
        Height = down > 0 ? down + manner.Size * 0.3f : 0;
    }

    /// <summary>Texts and blocks one below the other.</summary>
    void LayBlock(IElement element, float left, float width, Manner manner)
    {
        // Manners are passed by value, so what an element changes reaches its contents but not its
        // siblings.
        manner = Changed(element, manner);
        foreach (var node in element.ChildNodes)
            if (node is IElement { LocalName: var name } child && Blocks.Contains(name))
            {
                // Closing comes before the test for hidden, so even a hidden block ends the line
                // around it.
                Close(left, width, manner);
                if (!IsHidden(child))
                    LayElement(child, left, width, manner);
            }
            else
                AddInline(node, width, manner);
        // Leaves `open` null for the caller, which may then move `down` or add plates without
        // cutting through a text.
        Close(left, width, manner);
    }

    void LayElement(IElement element, float left, float width, Manner manner)
    {
        string name = element.LocalName;
        switch (name)
        {
            case "hr":
                // The distance is added at once, because the plate is placed at `down` directly
                // and not through `Open`.
                Skip(14);
                Plates.Add(new PagePlate(left, down, left + width, down + 1.5f, Named("page_line").Colour));
                down += 1.5f;
                gap = 14;
                break;
            case "ul" or "ol":
                LayList(element, left, width, manner);
                break;
            case "table":
                Skip(10);
                LayTable(element, left, width, manner);
                gap = 10;
                break;
            case ['h', >= '1' and <= '6' and var level]:
                // h4 to h6 share the looks of h3. A named style carries no alignment, so that of
                // the surroundings is put back.
                var heading = Named("page_h" + (char)Math.Min(level, '3')) with { Align = manner.Align };
                gap = MathF.Max(gap, down > 0 ? heading.Size * 1.1f : 0);
                Mark(element);
                LayBlock(element, left, width, heading);
                if (level == '1')
                {
                    // A waterline: headings stand on it.
                    Plates.Add(new PagePlate(left, down + 6, left + width, down + 8, Named("page_line").Colour));
                    down += 8;
                }
                gap = heading.Size * 0.5f;
                break;
            default:
                // At size 20 a paragraph asks for 14 above and 14 below. As `gap` takes the larger
                // wish and not the sum, two paragraphs stand 14 apart, not 28.
                float around = name is "p" or "blockquote" or "dl" ? manner.Size * 0.7f : 0, inset = name is "dd" or "blockquote" ? 24 : 0;
                gap = MathF.Max(gap, around);
                Mark(element);
                // The inset is taken off the width as well, so the right edge stays where it was.
                LayBlock(element, left + inset, width - inset,
                    name == "center" ? manner with { Align = 0.5f } : name == "dt" ? manner with { Weight = FontWeight.Bold } : manner);
                // Asked for again, because the first text inside has used up the gap.
                gap = MathF.Max(gap, around);
                break;
        }
    }

    void LayList(IElement list, float left, float width, Manner manner)
    {
        // At size 20 the contents move in by 38 beside numbers and by 26 beside diamonds.
        float indent = manner.Size * (list.LocalName == "ol" ? 1.9f : 1.3f);
        int number = int.TryParse(list.GetAttribute("start"), NumberStyles.Integer, CultureInfo.InvariantCulture, out int start) ? start : 1;
        gap = MathF.Max(gap, manner.Size * 0.6f);
        // Hidden items are left out before counting, so the numbers stay without holes.
        foreach (var item in list.Children.Where(child => child.LocalName == "li" && !IsHidden(child)))
        {
            // The sign is placed at `down`, so the gap must be spent first; otherwise the item's
            // text would add it later and start below its sign.
            Skip(0);
            Mark(item);
            var sign = new TextLayout();
            sign.Add(list.LocalName == "ol" ? $"{number++}." : "◆",
                list.LocalName == "ol" ? manner.Size : manner.Size * 0.6f, FontWeight.Bold, Named("page_line").Colour);
            sign.Break(0, Vector2.Zero);
            // Lowers a small sign towards the middle of the line: at size 20, one that is 14 high
            // moves down by 3.3.
            Texts.Add(new PageText(sign, new Vector2(left, down + (manner.Size - sign.Height) * 0.55f)));
            LayBlock(item, left + indent, width - indent, manner);
            gap = MathF.Max(gap, manner.Size * 0.6f);
        }
    }

    /// <summary>
    /// Columns are as wide as their text; if that is too much, the widest ones give way. The first lines of a row stand at one height, also
    /// beside pictures.
    /// </summary>
    void LayTable(IElement table, float left, float width, Manner manner)
    {
        const float Padding = 10;
        // The HTML parser wraps rows in a tbody, so they are not direct children of the table.
        // Rows without cells are dropped, because `firstLines.Max()` throws on an empty array.
        var rows = table.QuerySelectorAll("tr")
            .Select(row => row.Children.Where(cell => cell.LocalName is "td" or "th").ToList()).Where(row => row.Count > 0).ToList();
        var columns = new float[rows.Count == 0 ? 0 : rows.Max(row => row.Count)];
        // A room of 10000 keeps ordinary text from breaking, which gives its natural width. Text
        // 80 wide makes a column of 101: the padding on both sides, and 1 to spare against
        // rounding.
        foreach (var row in rows)
            for (int i = 0; i < row.Count; i++)
                columns[i] = MathF.Max(columns[i], Alone(row[i], 10000).widest + Padding * 2 + 1);
        // Lowers a common ceiling step by step, so narrow columns keep their width: 300 and 100 in
        // a width of 350 become 250 and 100. The ceiling stops at 40, so a table of many columns
        // can still be wider than its room.
        for (float most = columns.DefaultIfEmpty().Max(); columns.Sum() > width && most > 40; most--)
            for (int i = 0; i < columns.Length; i++)
                columns[i] = MathF.Min(columns[i], most);
        foreach (var row in rows)
        {
            float top = down, bottom = down, x = left;
            // Measured anew at the final widths, since a narrower column can shrink a picture and
            // with it the first line.
            float[] firstLines = [.. row.Select((cell, i) => Alone(cell, columns[i] - Padding * 2).FirstLine)];
            // Remembers where this row's plates begin, so that the ground of a head row can go
            // into the list ahead of the underlines of its links.
            int ground = Plates.Count;
            for (int i = 0; i < row.Count; i++)
            {
                down = top + 6 + (firstLines.Max() - firstLines[i]) / 2;
                // Keeps the distance left over by the previous cell out of this one.
                gap = 0;
                LayBlock(row[i], x + Padding, columns[i] - Padding * 2, Cell(row[i]));
                bottom = MathF.Max(bottom, down + 6);
                x += columns[i];
            }
            var line = Named("page_line").Colour;
            if (row.All(cell => cell.LocalName == "th"))
                Plates.Insert(ground, new PagePlate(left, top, x, bottom, line.WithAlpha(line.A * 0.25f)));
            Plates.Add(new PagePlate(left, bottom, x, bottom + 1, line));
            down = bottom + 1;
            gap = 0;
        }

        // A separate instance keeps the trial's texts, links, pictures and marks out of the real
        // result. Each cell is laid twice this way before it is placed.
        VisibleLayout Alone(IElement cell, float room)
        {
            var alone = new VisibleLayout(measurePicture);
            alone.LayBlock(cell, 0, room, Cell(cell) with { Align = 0 });
            return alone;
        }

        Manner Cell(IElement cell) => cell.LocalName == "th" ? manner with { Weight = FontWeight.Bold } : manner;
    }

    void AddInline(INode node, float width, Manner manner)
    {
        if (node is IText text)
            AddText(text.Data, manner);
        // Text nodes end here too, after their text has been added; comments add nothing.
        if (node is not IElement element || Silent.Contains(element.LocalName) || IsHidden(element))
            return;
        switch (element.LocalName)
        {
            case "br":
                // Setting `last` afterwards drops a blank owed before the break as well as those
                // that follow it.
                Open().Add("\n", manner.Size, manner.Weight);
                last = '\n';
                return;
            case "img":
                AddPicture(element, width, manner);
                return;
            // An anchor without an address stays plain text. The number is taken after adding, so
            // the first link is 1 and 0 means none.
            case "a" when element.GetAttribute("href") is { Length: > 0 } address:
                Links.Add(address);
                manner = manner with { Link = Links.Count, Colour = Named("page_link").Colour };
                break;
            case "b" or "strong":
                manner = manner with { Weight = FontWeight.Bold };
                break;
        }
        // Comes after the tag's own looks, so a colour written on a link wins over that of
        // page_link.
        manner = Changed(element, manner);
        foreach (var child in element.ChildNodes)
            AddInline(child, width, manner);
    }

    /// <summary>Blanks and line ends of the file count as one blank, and between Japanese letters as none.</summary>
    void AddText(string text, Manner manner)
    {
        var kept = new System.Text.StringBuilder();
        foreach (char c in text)
        {
            if (c is ' ' or '\n' or '\r' or '\t')
            {
                // A blank is only noted here and written when a letter follows, perhaps from
                // another element. So "a \n b" becomes "a b", and blanks at the end of a block
                // vanish.
                if (last is not ('\0' or '\n' or ' ' or '\u200b'))
                    last = last < 0x2e80 ? ' ' : '\u200b';
                continue;
            }
            if (last == ' ' || last == '\u200b' && c < 0x2e80)
                kept.Append(' ');
            kept.Append(c);
            last = c;
        }
        // Line ends between blocks leave nothing to add and must not open a text, or empty ones
        // would use up the gaps.
        if (kept.Length > 0)
            Open().Add(kept.ToString(), manner.Size, manner.Weight, manner.Colour, tag: manner.Link);
    }

    void AddPicture(IElement element, float width, Manner manner)
    {
        string name = element.GetAttribute("src") ?? "";
        if (measurePicture(name) is not { } size)
        {
            AddText(element.GetAttribute("alt") ?? "", manner);
            return;
        }
        float? wide = Number(element.GetAttribute("width")), high = Number(element.GetAttribute("height"));
        // One given side scales the other: a picture of 200 by 100 with width 50 becomes 50 by 25.
        // If both are given, both hold, even if that changes its shape.
        float scale = wide / size.Width ?? high / size.Height ?? 1;
        var (w, h) = (wide ?? size.Width * scale, high ?? size.Height * scale);
        // Shrinks what is wider than the block and never enlarges.
        float fit = MathF.Min(1, width / w);
        if (last == ' ')
            Open().Add(" ", manner.Size, manner.Weight);
        // The box takes the index that the next line fills, counted from 0 unlike links, so the
        // name must be added after it.
        Open().AddBox(w * fit, h * fit, Pictures.Count, manner.Link);
        Pictures.Add(name);
        last = 'x'; // A blank after it is kept.
    }

    /// <summary>
    /// The gap is spent only when content really arrives, so an empty paragraph takes no height.
    /// </summary>
    TextLayout Open()
    {
        if (open == null)
            Skip(0);
        return open ??= new TextLayout();
    }

    /// <summary>Ends the text that is open and goes below it.</summary>
    void Close(float left, float width, Manner manner)
    {
        // Done even when no text is open, so that the next block does not begin with a blank.
        last = '\0';
        if (open == null)
            return;
        // Alignment and line spacing are those of the block and hold for the whole text; an inline
        // element cannot align its part.
        open.Break(width, new Vector2(0, manner.LineSpacing), manner.Align);
        Texts.Add(new PageText(open, new Vector2(left, down)));
        // Must run before `down` moves on, because the underlines are placed from it.
        Underline(open, left);
        widest = MathF.Max(widest, open.Width);
        down += open.Height;
        open = null;
    }

    void Underline(TextLayout text, float left)
    {
        // Each stretch of letters with the same tag gets one plate per line: a link broken over
        // two lines gets two, and neighbouring links stay apart because their numbers differ.
        foreach (ref readonly var line in text.Lines)
            for (int i = line.First, end; i < line.First + line.Count; i = end)
            {
                var first = text.Letters[i];
                for (end = i + 1; end < line.First + line.Count && text.Letters[end].Tag == first.Tag;)
                    end++;
                var final = text.Letters[end - 1];
                float under = down + first.Y + first.Size * 0.13f;
                if (first.Tag > 0 && first.Rune != TextLayout.Box)
                    Plates.Add(new PagePlate(left + first.X, under, left + final.X + final.Advance, under + 1, first.Colour ?? Colour.White));
            }
    }

    /// <summary>Leaves the wider of the gaps that the neighbours ask for.</summary>
    void Skip(float least)
    {
        // At the very top no distance is left, but the wish is still cleared.
        down += down > 0 ? MathF.Max(gap, least) : 0;
        gap = 0;
    }

    /// <summary>
    /// Counts in the gap that is still to come: with `down` 100 and `gap` 12 the mark is 112. Only
    /// headings, list items and the blocks of the default case are recorded; if an id occurs twice,
    /// the later one wins.
    /// </summary>
    void Mark(IElement element)
    {
        if (element.Id is { Length: > 0 } id)
            Marks[id] = down + gap;
    }

    Manner Named(string style)
    {
        if (manners.TryGetValue(style, out var manner))
            return manner;
        // The label is never shown; it only receives the style so that its values can be read.
        var label = new Label();
        Styles.Apply(style, label);
        return manners[style] = new Manner(label.Size, label.Weight, label.Colour, label.Spacing.Y);
    }

    /// <summary>What the element itself says: colour and alignment, as attributes or in its style.</summary>
    static Manner Changed(IElement element, Manner manner)
    {
        // The style goes before the attribute, and a colour that cannot be read leaves the
        // inherited one.
        if ((Said(element, "color") ?? element.GetAttribute("color")) is { } colour)
            manner = manner with { Colour = ReadColour(colour) ?? manner.Colour };
        return (Said(element, "text-align") ?? element.GetAttribute("align")) switch
        {
            "left" => manner with { Align = 0 },
            "center" => manner with { Align = 0.5f },
            "right" => manner with { Align = 1 },
            _ => manner,
        };
    }

    /// <summary>
    /// The mere presence of the attribute hides, whatever its value.
    /// </summary>
    static bool IsHidden(IElement element) => element.HasAttribute("hidden") || Said(element, "display") == "none";

    static string? Said(IElement element, string property)
    {
        // The first matching declaration wins. One whose value contains a colon splits into more
        // than two parts and is passed over.
        foreach (string part in element.GetAttribute("style")?.Split(';') ?? [])
            if (part.Split(':') is [var name, var value] && name.Trim().Equals(property, StringComparison.OrdinalIgnoreCase))
                return value.Trim();
        return null;
    }

    /// <summary>
    /// Scales each channel from 0–255 to 0–1, so #FF8000 becomes about 1, 0.5 and 0.
    /// </summary>
    static Colour? ReadColour(string text)
    {
        try
        {
            var read = ColorTranslator.FromHtml(text);
            return new Colour(read.R / 255f, read.G / 255f, read.B / 255f);
        }
        catch (ArgumentException)
        {
            Log.WarnOnce($"\"{text}\" is no colour: pages write #RRGGBB or an English name");
            return null;
        }
    }

    /// <summary>
    /// Null also for "50%", "50px", zero and negative numbers, so the picture's own size or its
    /// other side decides.
    /// </summary>
    static float? Number(string? text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && number > 0 ? number : null;
}
