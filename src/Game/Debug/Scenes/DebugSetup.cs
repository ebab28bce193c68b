using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// Fills a developers' scene with what lies in bundles, where no scene file can refer to it: figures, effects and cut-ins. The tool
/// itself waits on an inactive object until its fields are filled.
/// </summary>
public abstract class DebugSetup : Component
{
    const string BundleFolder = "AssetBundles/";

    /// <summary>Where the bundles lie that come with the program.</summary>
    public static string ShippedURL => NetworkConfig.LocalSAURL + BundleFolder;

    protected static string ShippedFolder => NetworkConfig.LocalSAPath + BundleFolder;

    protected abstract Component Tool { get; }

    protected abstract IEnumerator Fill();

    protected sealed override void OnStarted() => StartTask(FillAndStart());

    /// <summary>Takes the asset of that name out of the shipped bundle of that name.</summary>
    protected static IEnumerator Load<T>(string name, Action<T> use) where T : class
    {
        var loader = new AssetBundleLoader();
        yield return loader.LoadBundle<T>(ShippedURL + Bundle.FileName(name), 0, name);
        if (loader.Obj is T asset)
            use(asset);
    }

    protected IEnumerator LoadFightSounds() =>
        Load<SceneObject>(BattleCtrl2.SoundSetBundle, sounds => sounds.Copy(Owner).Get<SoundZMBTypeSet>()!.Entry(null));

    /// <summary>The template of a card's special.</summary>
    protected static IEnumerator LoadSpecial(string cardId, Action<MagicData> use) =>
        Load<SceneObject>(SpecialBundleOf(cardId), template => use(template.Get<MagicData>()!));

    protected static string SpecialBundleOf(string cardId) => "S_" + ParamWatcher.mst_persona_array[cardId]!.special_id;

    /// <summary>Stands a card's person at that place, as a story model that takes poses.</summary>
    protected static IEnumerator LoadActor(string cardId, SceneObject place, Action<SceneObject> use)
    {
        var costume = ParamWatcher.GetCostumeSetFromPersonalID(cardId)!;
        SceneObject? actor = null;
        yield return Load<SceneObject>(costume.model_id, template => actor = template.Copy(place));
        if (!actor)
            yield break;
        yield return Load<AnimatorController>(costume.anime_talk_ctrl, body => actor.Get<Animator>()!.Controller = body);
        yield return Load<AnimatorController>(costume.anime_shape_ctrl, face => actor.Get<FacialEvent>()!.meca!.Controller = face);
        actor.Get<CharMotionCtrl>()!.Enabled = false;
        actor.Get<CharMotionCtrl_c>()!.Enabled = true;
        use(actor);
    }

    /// <summary>Stands a card's small figure in a slot of a formation. <paramref name="use"/> gets the model; its parent is the unit's object.</summary>
    protected static IEnumerator LoadFighter(string cardId, SceneObject slot, Action<SDModel>? use = null)
    {
        string name = ParamWatcher.GetCostumeSetFromPersonalID(cardId)!.sdmodel_id;
        return Load<SceneObject>(name, template =>
        {
            var unit = SceneFiles.Template("battle/unit")!.Copy(slot);
            unit.LocalPosition = Vector3.Zero;
            var model = template.Copy(unit).Get<SDModel>()!;
            model.Init(name, true, null, CharaInfo.Type.Human, BattleInfo2.GetPersonalityInfo(cardId), 1);
            unit.Get<FighterLook>()!.Fit(model);
            use?.Invoke(model);
        });
    }

    IEnumerator FillAndStart()
    {
        if (!ParamWatcher.IsOK())
            ParamWatcher.SetUpCor(false);
        yield return Fill();
        Tool.Owner.Active = true;
    }
}
