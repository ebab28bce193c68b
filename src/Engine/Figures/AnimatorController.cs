using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace GlassTide.Engine;

/// <summary>
/// How an <see cref="Animator"/> goes from state to state, read from JSON; several animators may share one.
/// <code>
/// { "start": "Base Layer.Standby", "fallback": "Base Layer.down_{trigger}", "clips": ["battle_moves"],
///   "states": [ { "path": "Base Layer.Standby", "tag": "normal", "clip": "idle", "loop": true },
///               { "path": "Attack.slash", "clip": "slash", "next": "Base Layer.Standby", "fade": 0.1,
///                 "messages": [ { "at": 0.3, "send": "PlayEffect", "with": "slash" } ] },
///               { "path": "Face.smile", "tag": "1002", "morphs": { "smile": 1 }, "pictures": { "eyes": [0.25, 0] } } ],
///   "changes": [ { "trigger": "slash", "if": { "down": 0 }, "to": "Attack.slash", "fade": 0.05 },
///                { "from": "Base Layer.Standby", "if": { "pose": 2 }, "to": "Face.smile" } ] }
/// </code>
/// The first change that fits wins. A trigger that no change names leads to the fallback state, and "{trigger}" in its path is then
/// that name: whoever waits for a state that this controller lacks still sees it pass. With "latestTriggerWins": true a trigger is an order
/// that replaces any that still waits, and one whose conditions do not hold when it is set is dropped.
/// </summary>
public sealed class AnimatorController
{
    static readonly JsonSerializerOptions Strict = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectNullableAnnotations = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
    };

    readonly Content content;
    readonly HashSet<string> triggers;
    readonly Model?[] collections;

    internal sealed record Content(string Start, AnimatorState[] States, AnimatorChange[]? Changes, string? Fallback, string[]? Clips,
        bool? LatestTriggerWins);

    AnimatorController(string name, Content content)
    {
        (Name, this.content, collections) = (name, content, new Model?[content.Clips?.Length ?? 0]);
        Changes = content.Changes ?? [];
        triggers = [.. Changes.Select(change => change.Trigger).OfType<string>()];
        Start = Find(content.Start, "start")!;
        Fallback = Find(content.Fallback, "fallback");
        foreach (var state in content.States)
            state.NextState = Find(state.Next, $"next of \"{state.Path}\"");
        foreach (var change in Changes)
            (change.FromState, change.ToState) = (Find(change.From, "from of a change"), Find(change.To, "to of a change")!);
    }

    /// <summary>The loaded controllers that scene files may name.</summary>
    public static Library<AnimatorController> Library { get; } = new("animator controller");

    public string Name { get; }

    internal AnimatorChange[] Changes { get; }
    internal AnimatorState Start { get; }
    internal AnimatorState? Fallback { get; }
    internal bool LatestTriggerWins => content.LatestTriggerWins == true;

    /// <summary>The loaded one of that name, good also after its bundle is closed; null if there is none.</summary>
    public static AnimatorController? Loaded(string name) => Library.Has(name) ? Library.Find(name)!.Bind() : null;

    /// <summary>Reads it; a fault is an <see cref="InvalidDataException"/> that names its place.</summary>
    public static AnimatorController Read(string name, string json)
    {
        try
        {
            return new AnimatorController(name, JsonSerializer.Deserialize<Content>(json, Strict)!);
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"Animator controller {name}, line {e.LineNumber + 1}: {e.Message}", e);
        }
    }

    /// <summary>Keeps the collections that are there now: the bundle that brought them may close before the first state plays.</summary>
    internal AnimatorController Bind()
    {
        for (int i = 0; i < collections.Length; i++)
            if (collections[i] == null && Model.Library.Has(content.Clips![i]))
                collections[i] = Model.Library.Find(content.Clips[i]);
        return this;
    }

    internal bool Knows(string trigger) => triggers.Contains(trigger);

    /// <summary>What a state plays: a clip of the figure itself, or of the collections that this controller names.</summary>
    internal Clip? ClipOf(AnimatorState state, Model? own)
    {
        if (state.Clip.Length == 0)
            return state.Held;
        if (own?.Clips.GetValueOrDefault(state.Clip) is { } clip)
            return clip;
        for (int i = 0; i < collections.Length; i++)
            if ((collections[i] ??= Model.Library.Find(content.Clips![i]))?.Clips.GetValueOrDefault(state.Clip) is { } shared)
                return shared;
        Log.WarnOnce($"Animator controller {Name}, state \"{state.Path}\": no clip \"{state.Clip}\" "
            + $"in {own?.Name ?? "the figure"} or [{string.Join(", ", content.Clips ?? [])}]");
        return null;
    }

    AnimatorState? Find(string? path, string place) => path == null ? null : Array.Find(content.States, state => state.Path == path)
        ?? throw new InvalidDataException(
            $"Animator controller {Name}, {place}: there is no state \"{path}\"{Hint.Nearest(path, content.States.Select(state => state.Path))}");
}

/// <summary>One state: it plays a clip, or holds a face made of morph targets and moved textures.</summary>
sealed record AnimatorState(string Path)
{
    public string Tag { get; init; } = "";
    public string Clip { get; init; } = "";
    public bool Loop { get; init; }

    /// <summary>Where it goes when it is over, and how long it fades into that.</summary>
    public string? Next { get; init; }
    public float Fade { get; init; } = 0.15f;

    public AnimatorMessage[] Messages { get; init; } = [];
    public Dictionary<string, float> Morphs { get; init; } = [];
    public Dictionary<string, float[]> Pictures { get; init; } = [];

    [JsonIgnore] public AnimatorState? NextState { get; set; }

    [JsonIgnore]
    public Clip? Held => field ??= Morphs.Count + Pictures.Count == 0 ? null : new Clip(Path, 1, true,
    [
        .. Morphs.Select(pair => new Track(pair.Key, TrackKind.Morph, [new Vector4(pair.Value, 0, 0, 0)])),
        .. Pictures.Select(pair => new Track(pair.Key, TrackKind.Picture, [new Vector4(pair.Value[0], pair.Value[1], 0, 0)])),
    ]);
}

/// <summary>Sent to the animator's object when a state has played for that many seconds.</summary>
sealed record AnimatorMessage(float At, string Send, string? With);

/// <summary>A way from one state, or from any, to another.</summary>
sealed record AnimatorChange(string To)
{
    public string? From { get; init; }
    public string? Trigger { get; init; }

    /// <summary>Numbers that must be just so; 1 and 0 for flags.</summary>
    public Dictionary<string, int> If { get; init; } = [];

    public float Fade { get; init; } = 0.15f;

    [JsonIgnore] public AnimatorState? FromState { get; set; }
    [JsonIgnore] public AnimatorState ToState { get; set; } = null!;
}
