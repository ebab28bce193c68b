using System.Numerics;

namespace GlassTide;

public partial class MsgDlgWindow
{
    const float Margin = 40, ButtonHeight = 52, ButtonWidth = 174, Gap = 16, Foot = 24, AboveButtons = 36;

    /// <summary>The usual size of letters.</summary>
    const float Body = 18;

    /// <summary>Longer lines are broken, and a higher text gets smaller.</summary>
    static readonly Vector2 MostText = new(720, 414);

    /// <summary>Captions that lead back: their buttons are milk and stand at the left, wherever the text names them.</summary>
    static readonly HashSet<string> Back = ["いいえ", "キャンセル", "やめる", "戻る", "閉じる", "あきらめる", "スキップ", "同意しない"];

    /// <summary>Captions after which something is lost for good.</summary>
    static readonly HashSet<string> Danger = ["削除する", "解除する", "拒否する"];

    /// <summary>Inactive in windows without a title.</summary>
    public Label? m_title;

    [Required] public Label m_message = null!;

    /// <summary>As many as it has buttons.</summary>
    public Label? m_button1, m_button2, m_button3;

    /// <summary>It grows beyond this size when its text or its buttons need more.</summary>
    public Vector2 LeastSize { get; set; }

    /// <summary>A short text in a large window is written as large as fits, up to this.</summary>
    public float LargestText { get; set; } = Body;

    [Required] public Sprite? Surface { get; set; }

    /// <summary>Its image in the water below.</summary>
    [Required] public Sprite? Mirror { get; set; }

    /// <summary>What hangs on the upper edge.</summary>
    [Required] public SceneObject? Top { get; set; }

    [Required] public Sprite? Waterline { get; set; }

    public void SetTitle(string text) => Set(m_title, text);

    /// <summary>The texts are written for white letters: here the paper is white, and what returns to white returns to ink.</summary>
    public void SetMessage(string text) => Set(m_message, text.TrimEnd('\n').Replace("[FFFFFF]", "[-]"));

    public void SetButton(string button1, string button2, string button3)
    {
        Set(m_button1, button1);
        Set(m_button2, button2);
        Set(m_button3, button3);
    }

    static void Set(Label? label, string text)
    {
        if (label && text.Length > 0)
            label.Text = text;
    }

    /// <summary>Gives the window the size that its texts need, and every part its place in it.</summary>
    protected virtual void Fit()
    {
        var row = Row();
        float each = MathF.Min(ButtonWidth, (LeastSize.X - 2 * Foot + Gap) / Math.Max(1, row.Count) - Gap);
        foreach (var (_, caption) in row)
            each = MathF.Max(each, caption.TextSize.X + 44);

        bool titled = m_title && m_title.IsRunning;
        float head = titled ? 90 : 44, foot = row.Count > 0 ? Foot + ButtonHeight + AboveButtons : 44;
        var message = m_message;
        var room = LeastSize - new Vector2(2 * Margin, head + foot);
        message.Size = LargestText;
        var text = message.Measure(message.Text, MostText.X);
        while (message.Size > Body && (text.X > room.X || text.Y > room.Y))
        {
            message.Size -= 2;
            text = message.Measure(message.Text, MostText.X);
        }
        text.Y = MathF.Min(text.Y, MostText.Y);
        float width = MathF.Max(MathF.Max(text.X + 2 * Margin, titled ? m_title!.TextSize.X + 3 * Margin : 0), row.Count * (each + Gap) - Gap + 2 * Foot);
        var size = Vector2.Max(LeastSize, new Vector2(width, head + text.Y + foot));

        (Surface!.Width, Surface.Height) = (Mirror!.Width, Mirror.Height) = (size.X, size.Y);
        Mirror.Owner.Parent!.LocalPosition = new Vector3(0, -size.Y / 2, 0);
        Top!.LocalPosition = new Vector3(0, size.Y / 2, 0);
        Waterline!.Width = size.X;
        // A little more room than the text takes, or rounding would break its longest line.
        (message.Width, message.Height) = (size.X - 2 * Margin + 1, size.Y - head - foot + 1);
        message.Owner.LocalPosition = new Vector3(0, (foot - head) / 2, 0);
        for (int i = 0; i < row.Count; i++)
        {
            row[i].Button.Get<Sprite>()!.Width = each;
            row[i].Button.Owner.LocalPosition = new Vector3((i - (row.Count - 1) / 2f) * (each + Gap), Foot + ButtonHeight / 2 - size.Y / 2, 0);
        }
    }

    /// <summary>The buttons from left to right, in their colours: back, others, the main one.</summary>
    List<(Button Button, Label Caption)> Row()
    {
        var row = new List<(Button Button, Label Caption)>(3);
        Add(m_button1Base, m_button1);
        Add(m_button2Base, m_button2);
        Add(m_button3Base, m_button3);
        if (row.Count > 1)
        {
            var back = row[Math.Max(0, row.FindIndex(one => Back.Contains(one.Caption.Text)))];
            row.Remove(back);
            row.Insert(0, back);
        }
        for (int i = 0; i < row.Count; i++)
        {
            bool isMain = i == row.Count - 1 && (i > 0 || !Back.Contains(row[i].Caption.Text));
            string kind = !isMain ? i == 0 ? "milk" : "azure" : Danger.Contains(row[i].Caption.Text) ? "coral" : "gold";
            Dress(row[i].Button, row[i].Caption, kind);
        }
        return row;

        void Add(Button? button, Label? caption)
        {
            if (button && caption && button.Owner.Active)
                row.Add((button, caption));
        }
    }

    static void Dress(Button button, Label caption, string kind)
    {
        string picture = "button_" + kind;
        if (button.PressedPicture.StartsWith(picture, StringComparison.Ordinal))
            return;
        button.Get<Sprite>()!.Picture = picture;
        button.PressedPicture = picture + "_pressed";
        caption.Outline = 0;
        caption.Colour = Colour.White;
        Styles.Apply(picture, caption);
    }
}
