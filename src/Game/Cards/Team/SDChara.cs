using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>The place of a small battle model on a detail screen.</summary>
[SceneRecord]
public class SDChara
{
    /// <summary>The model faces the viewer, and is seen from above as in battle.</summary>
    static readonly Vector3 Pose = new(30, 180, 0);

    /// <summary>The model's parent, whose layer it takes.</summary>
    public SceneObject m_Chara2DPostion = null!;

    public Camera m_Chara2DCamera = null!;

    /// <summary>Only places that can be tapped have one.</summary>
    public SceneObject? m_touch;

    /// <summary>Only places for sub cards have one: it shows the medal of a character who has no model.</summary>
    public Sprite? StandIn;

    /// <summary>A coroutine that shows the character of a sub card.</summary>
    public IEnumerator ShowSubCard(PersonalityInfo? card)
    {
        var character = card is { m_sdmodel_id: "" } ? ParamWatcher.mst_subchara_array[CardFacts.CharacterOf(card.m_id)] : null;
        StandIn?.Picture = character == null ? "" : ParamWatcher.GetItemAssetName(character.mst_item_id);
        return Show(card?.m_sdmodel_id);
    }

    /// <summary>A coroutine that shows a model, unless it stands there already. Without a name or a bundle the place stays empty.</summary>
    public IEnumerator Show(string? modelName) => ShowModel(m_Chara2DPostion, modelName, _ => m_Chara2DPostion.Rotation = Angle.Turn(Pose));

    public void Clear() => ClearModels(m_Chara2DPostion);

    /// <summary>A coroutine that replaces the model below a place by the one of that bundle.</summary>
    /// <param name="placed">Gets a new model; it is not called for one that stays.</param>
    public static IEnumerator ShowModel(SceneObject place, string? modelName, Action<SceneObject> placed)
    {
        if (place.Children.Any(child => child.Name == modelName))
            yield break;
        ClearModels(place);
        if (string.IsNullOrEmpty(modelName))
            yield break;
        SceneObject? template = null;
        yield return AssetBundleMan.Download<SceneObject>(modelName, loaded => template = loaded);
        if (template is null)
            yield break;
        var model = template.Copy(place);
        model.Name = modelName;
        model.LocalPosition = Vector3.Zero;
        model.LocalRotation = Quaternion.Identity;
        model.LocalScale = Vector3.One;
        BUtil.MoveToLayer(model, place.Layer);
        placed(model);
    }

    static void ClearModels(SceneObject place)
    {
        foreach (var model in place.Children.ToList())
            model.DestroyNow();
    }
}
