namespace GlassTide;

/// <summary>The arguments of a page's command. One that is absent or of another type is null: <c>Args.Flag("wait") ?? true</c>.</summary>
public readonly record struct CmdArgs(Json Command)
{
    /// <summary>Pages count time in frames of their own, whatever the screen shows.</summary>
    public const float FramesPerSecond = 30;

    public string? Text(string key) => Of(key, JsonKind.Text)?.Text;

    /// <summary>For names of which one that is no text, a null for one, counts as empty and not as absent.</summary>
    public string? TextOrBlank(string key) => Command.Has(key) ? Text(key) ?? "" : null;

    /// <summary>A text that is not empty.</summary>
    public string? Name(string key) => Text(key) is { Length: > 0 } name ? name : null;

    public double? Number(string key) => Of(key, JsonKind.Number)?.Number;
    public float? Float(string key) => (float?)Number(key);

    /// <summary>Without its fraction.</summary>
    public int? Int(string key) => (int?)Number(key);

    public bool? Flag(string key) => Of(key, JsonKind.Bool)?.Bool;
    public Json? Object(string key) => Of(key, JsonKind.Object);
    public Json? Array(string key) => Of(key, JsonKind.Array);

    /// <summary>The numbers of an array; what is none counts as 0.</summary>
    public float[]? Floats(string key) => Array(key)?.Items.Select(item => JsonUtil.GetFloat(item)).ToArray();

    /// <summary>A count of frames, as seconds.</summary>
    public float? Seconds(string key = "frame") => Float(key) / FramesPerSecond;

    /// <summary>A count of frames without its fraction, as seconds.</summary>
    public float? WholeFrameSeconds(string key = "frame") => Int(key) / FramesPerSecond;

    /// <summary>One text, or the texts in an array.</summary>
    public IEnumerable<string> Texts(string key) =>
        Text(key) is { } one ? [one] : Array(key)?.Items.Where(item => item.Kind == JsonKind.Text).Select(item => item.Text) ?? [];

    Json? Of(string key, JsonKind kind) => Command[key] is { } value && value.Kind == kind ? value : null;
}
