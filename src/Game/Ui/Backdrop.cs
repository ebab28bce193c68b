using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// Shows a place of the island behind everything else: the layers of its bundle, "bg_area_pier_dusk", drift against each other
/// as if the looker breathed. Another place fades in over the old one.
/// </summary>
public sealed class Backdrop : Component
{
    const float FadeTime = .35f;

    /// <summary>For scenes that choose their place in code: what they would show if they were opened now.</summary>
    public static readonly Dictionary<string, Func<string>> Choices = [];

    readonly List<(SceneObject What, Vector2 Home, float Drift)> layers = [];
    GameTask? loading;
    string place = "";

    /// <summary>Empty for none.</summary>
    [Names("bundle")]
    public string Place
    {
        get => place;
        set
        {
            if (place == value)
                return;
            place = value;
            if (IsRunning)
                Load();
        }
    }

    /// <summary>How far near layers move to each side.</summary>
    public Vector2 Reach { get; set; } = new(12, 5);

    /// <summary>The place has been loaded, or cannot be.</summary>
    [NotAuthored] public bool IsShown { get; private set; }

    /// <summary>Call it when a fade begins: the place of the next scene is decoded while the cover closes.</summary>
    public static void ReadAhead(string scene)
    {
        if (Choices.TryGetValue(scene, out var choose))
            ReadPlaceAhead(choose());
        foreach (string place in SceneFiles.ValuesIn(scene, nameof(Backdrop), "place"))
            ReadPlaceAhead(place);
    }

    /// <summary>The same for a place that is sure to be shown: until then its pictures take memory.</summary>
    public static void ReadPlaceAhead(string place)
    {
        if (FileOf(place) is { } file && File.Exists(file))
            Bundle.ReadAhead(file, withAll: true);
    }

    protected override void OnStarted() => Load();

    protected override void OnUpdate()
    {
        float time = (float)(Clock.RealNow % 3600);
        var lean = new Vector2(MathF.Sin(time * .24f), MathF.Sin(time * .36f + 1)) * Reach;
        foreach (var (what, home, drift) in layers)
            if (what)
                what.LocalPosition = new Vector3(home + lean * drift, 0);
    }

    void Load()
    {
        loading?.Stop();
        loading = StartTask(Change(place));
    }

    IEnumerator Change(string name)
    {
        IsShown = false;
        var old = Owner.Children.ToList();
        if (name.Length > 0 && FileOf(name) is { } file)
        {
            var opened = Bundle.Open(file);
            yield return opened;
            if (opened.Result is { } bundle)
            {
                var pictures = bundle.Get<Json>(name)!.GetArray("layers")!.Items.ToList();
                var textures = pictures.ConvertAll(picture => bundle.Load<Texture>(picture.GetText("picture")));
                foreach (var texture in textures)
                    yield return texture;
                bundle.Close();
                Build(name, pictures, textures.ConvertAll(texture => texture.Result));
            }
        }
        IsShown = true;
        yield return Wait.RealSeconds(FadeTime);
        foreach (var gone in old)
            gone.Destroy();
        layers.RemoveAll(layer => !layer.What);
    }

    static string? FileOf(string place) => SafePath.Below(Folders.Program, "AssetBundles/" + Bundle.FileName(place));

    void Build(string name, List<Json> pictures, List<Texture?> textures)
    {
        var whole = new SceneObject(name, Owner);
        whole.Add<Panel>();
        whole.Add<TweenAlpha>(tween => (tween.From, tween.To, tween.Duration) = (0, 1, FadeTime));
        for (int i = 0; i < pictures.Count; i++)
        {
            float[] rect = [.. pictures[i].GetArray("rect")!.Items.Select(number => (float)number.Number)];
            var home = new Vector2(rect[0] + rect[2] / 2 - Screen.Width / 2f, Screen.Height / 2f - rect[1] - rect[3] / 2);
            var layer = new SceneObject($"{i + 1}", whole) { LocalPosition = new Vector3(home, 0) };
            layer.Add<TextureWidget>(widget => (widget.Width, widget.Height, widget.Depth, widget.Texture) = (rect[2], rect[3], i,
                textures[i]));
            layers.Add((layer, home, (float)pictures[i].GetNumber("drift")));
        }
    }
}
