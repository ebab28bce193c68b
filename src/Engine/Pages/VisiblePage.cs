using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// A local HTML page to be read: news, help, terms. It is as wide as it is told and as high as its content, so put it into a
/// scroll view. <see cref="VisibleLayout"/> defines what pages may consist of; their scripts run like those of a hidden page.
/// </summary>
[UpdateOrder(-100)]
public sealed class VisiblePage : Widget
{
    readonly TextPainter painter = new();
    readonly Dictionary<string, Texture> files = [];
    Page? page;
    VisibleLayout? layout;
    string? wanted;
    float laidWidth;
    int laidChanges, pressed;

    /// <summary>Asks the player and opens an address of the web in the browser. The game sets it; until then such links do nothing.</summary>
    public static Action<string>? OpenOutside { get; set; }

    /// <summary>The folder that its pages lie in and cannot leave.</summary>
    [NotAuthored] public string Folder { get; set; } = "";

    /// <summary>Receives the address of a link that is meant for the game: one with a scheme of its own, such as app:gacha.</summary>
    [NotAuthored] public Action<string>? Called { get; set; }

    /// <summary>Receives the name of each page that was opened, by the game or by a link.</summary>
    public event Action<string>? Opened;

    /// <summary>Receives each text that the page's scripts post.</summary>
    public event Action<string>? Posted;

    /// <summary>The name of the page that is open, "" for none.</summary>
    public string Current => page?.Name ?? "";

    /// <summary>What the open page calls itself, "" if it does not say.</summary>
    public string Title => page?.Html.Title ?? "";

    public override float Height { get => Lay()?.Height ?? 0; set { } }

    /// <summary>Opens a page in place of the one before. False, and a line in the log, if it cannot be read.</summary>
    public bool Load(string name)
    {
        if (Page.Open(Folder, name, text => Posted?.Invoke(text)) is not { } opened)
            return false;
        page?.Close();
        FreePictures();
        page = opened;
        layout = null;
        wanted = null;
        if (Owner.GetAbove<ScrollView>() is { } view)
            view.Reset();
        Opened?.Invoke(name);
        return true;
    }

    /// <summary>Does what a tap on a link with that address does.</summary>
    public void Follow(string address)
    {
        int scheme = address.IndexOf(':');
        if (address.StartsWith('#'))
            ScrollTo(address[1..]);
        else if (address.StartsWith("http://", StringComparison.OrdinalIgnoreCase) || address.StartsWith("https://", StringComparison.OrdinalIgnoreCase))
            OpenOutside?.Invoke(address);
        else if (address.StartsWith("javascript:", StringComparison.OrdinalIgnoreCase))
            page?.Run(Uri.UnescapeDataString(address[(scheme + 1)..]));
        else if (scheme > 0)
            Called?.Invoke(address);
        else
        {
            string[] parts = address.Split('#');
            if (Load(Beside(parts[0])) && parts.Length > 1)
                ScrollTo(parts[1]);
        }
    }

    protected override void OnCreated()
    {
        var area = Get<TouchArea>() ?? Owner.Add<TouchArea>();
        area.Pressed += down => pressed = down ? LinkBelowPointer() : 0;
        area.Clicked += () =>
        {
            if (LinkBelowPointer() is > 0 and var link)
                Follow(layout!.Links[link - 1]);
        };
    }

    protected override void OnUpdate()
    {
        page?.Step();
        if (wanted != null && Lay() is { } laid && Owner.GetAbove<ScrollView>() is { } view && view.Get<Panel>() is { } panel)
        {
            float spare = laid.Height - panel.ClipSize.Y + panel.Softness.Y * 2;
            view.MoveTo(new Vector2(0, spare > 0 ? laid.Marks.GetValueOrDefault(wanted) / spare : 0));
            wanted = null;
        }
    }

    internal override void LetGo()
    {
        page?.Close();
        page = null;
        FreePictures();
    }

    public override void Draw(QuadList quads)
    {
        if (Lay() is not { } laid)
            return;
        var (left, _, _, top) = Edges;
        painter.Begin(quads);
        foreach (var plate in laid.Plates)
            if (quads.Shows(left + plate.Left, top - plate.Bottom, left + plate.Right, top - plate.Top))
                painter.Plate(quads, left + plate.Left, top - plate.Bottom, left + plate.Right, top - plate.Top, plate.Colour * Colour);
        foreach (var (text, corner) in laid.Texts)
        {
            var place = new Vector2(left + corner.X, top - corner.Y);
            if (!quads.Shows(place.X, place.Y - text.Height, place.X + text.Width, place.Y))
                continue;
            painter.Corner = place;
            painter.Draw(quads, text, new TextLayer(Colour));
            foreach (ref readonly var letter in text.Letters)
                if (letter.Rune == TextLayout.Box)
                    DrawPicture(quads, laid.Pictures[letter.Source], place, letter);
                else if (letter.Tag == pressed && pressed > 0)
                    painter.Plate(quads, place.X + letter.X, place.Y - letter.Y - letter.Size * 0.15f,
                        place.X + letter.X + letter.Advance, place.Y - letter.Y + letter.Size * 0.95f,
                        (letter.Colour ?? Colour).WithAlpha(0.25f));
        }
    }

    void DrawPicture(QuadList quads, string name, Vector2 corner, in Letter letter)
    {
        float x = corner.X + letter.X, y = corner.Y - letter.Y + letter.Size * TextLayout.Ascent;
        if (files.TryGetValue(name, out var texture))
            quads.Rect(texture, x, y - letter.Size, x + letter.Advance, y, new Vector4(0, 0, 1, 1), Colour);
        else if (Sprites.Find(name) is { } sprite)
            quads.Rect(sprite.Texture, x, y - letter.Size, x + letter.Advance, y, sprite.Uv, Colour);
    }

    /// <summary>The page as it stands now; scripts and a new width change it.</summary>
    VisibleLayout? Lay()
    {
        if (page == null || layout != null && laidWidth == Width && laidChanges == page.Changes)
            return layout;
        laidWidth = Width;
        laidChanges = page.Changes;
        layout = new VisibleLayout(SizeOf);
        if (page.Html.Body is { } body)
            layout.Lay(body, Width);
        if (Owner is { } owner && owner.GetAbove<ScrollView>() is { } view)
            view.ContentChanged();
        return layout;
    }

    void ScrollTo(string mark) => wanted = mark;

    int LinkBelowPointer()
    {
        if (Lay() is not { } laid || Pointer.Current?.On(Owner) is not { } point)
            return 0;
        var (left, _, _, top) = Edges;
        foreach (var (text, corner) in laid.Texts)
        {
            float x = point.X - left - corner.X, y = top - point.Y - corner.Y;
            foreach (ref readonly var letter in text.Letters)
                // A finger is no needle: a little above and below counts, too.
                if (letter.Tag > 0 && x >= letter.X && x <= letter.X + letter.Advance
                    && y >= letter.Y - letter.Size * 1.1f && y <= letter.Y + letter.Size * 0.4f)
                    return letter.Tag;
        }
        return 0;
    }

    /// <summary>A name with an ending is a file beside the page, one without is a sprite.</summary>
    (float Width, float Height)? SizeOf(string name)
    {
        if (!Path.HasExtension(name))
            return Sprites.Find(name) is { } sprite ? (sprite.Width, sprite.Height) : null;
        if (!files.TryGetValue(name, out var texture))
        {
            if (SafePath.Below(Folder, Beside(name)) is not { } path || !File.Exists(path) || Pixels.Decode(File.ReadAllBytes(path)) is not { } pixels)
            {
                Log.WarnOnce($"{Current}: there is no picture \"{name}\"");
                return null;
            }
            files[name] = texture = pixels.ToTexture(name);
        }
        return (texture.Width, texture.Height);
    }

    string Beside(string name) => Path.Combine(Path.GetDirectoryName(Current) ?? "", name).Replace('\\', '/');

    void FreePictures()
    {
        foreach (var texture in files.Values)
            texture.Release();
        files.Clear();
    }
}
