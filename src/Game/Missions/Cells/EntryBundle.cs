using System.Collections;

namespace GlassTide;

/// <summary>The bundle of a chapter or a banner: a template of the bundle's name, its picture and, for talk events, a text.</summary>
public sealed class EntryBundle(string name) : IRequest
{
    public const string ArtSuffix = "_art", TextSuffix = "_text";

    public string Name => name;
    public bool IsDone { get; private set; }

    /// <summary>Null if the bundle cannot be loaded.</summary>
    public SceneObject? Template { get; private set; }

    public Texture? Art { get; private set; }
    public string? Text { get; private set; }

    /// <summary>A coroutine that loads the three and releases the bundle.</summary>
    public IEnumerator Load()
    {
        var bundles = AssetBundleMan.s_inst!;
        AssetBundleContainer? container = null;
        string request = bundles.Load(name, loaded => container = loaded, 0);
        try
        {
            yield return bundles.FindRequest(request);
            if (container && container.m_data is { } bundle)
            {
                var art = bundle.Has<Texture>(name + ArtSuffix) ? bundle.Load<Texture>(name + ArtSuffix) : null;
                Template = bundle.Get<SceneObject>(name);
                Text = bundle.Has<string>(name + TextSuffix) ? bundle.Get<string>(name + TextSuffix) : null;
                yield return art;
                Art = art?.Result;
            }
        }
        finally
        {
            if (bundles)
                bundles.Unload(request);
            IsDone = true;
        }
    }

    /// <summary>A copy of the template with its picture, at the origin of <paramref name="parent"/>.</summary>
    public SceneObject? Copy(SceneObject parent)
    {
        if (!Template)
            return null;
        var copy = Template.Copy(parent);
        if (copy.Get<MissionSelect_chapterCell>() is { } cell)
        {
            cell.Art?.Texture = Art;
            cell.extraObject1 = Text;
        }
        return copy;
    }
}
