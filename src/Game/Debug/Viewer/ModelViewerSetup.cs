/*
 * Prepares the model viewer's data: bundles in its two folders first, then the four animation
 * controllers. The viewer lists the folders in `UpdateData` and applies the controllers in
 * `SetSex`, so it depends on both.
 */
using System.Collections;

namespace GlassTide;

/// <summary>Gives the model viewer its animation sets, and fills a folder of its that does not exist yet with the game's own bundles.</summary>
public sealed class ModelViewerSetup : DebugSetup
{
    [Required] public CharAssetBundleLoaderPro Viewer = null!;

    protected override Component Tool => Viewer;

    protected override IEnumerator Fill()
    {
        Stock(CharAssetBundleLoaderPro.CharacterPath, ParamWatcher.mst_costume_array.Select(row => row.model_id).Where(name => name != ""));
        Stock(CharAssetBundleLoaderPro.MagicPath,
            ParamWatcher.mst_persona_array.Where(card => card.special_id != "").Select(card => SpecialBundleOf(card.mst_persona_id)));
        yield return Load<AnimatorController>("ACT_FemaleAnimatorController", set => Viewer.FemaleCtrl = set);
        yield return Load<AnimatorController>("ACT_MaleAnimatorController", set => Viewer.MaleCtrl = set);
        yield return Load<AnimatorController>("ShapeFemaleAnimatorController", set => Viewer.FemaleFaceCtrl = set);
        yield return Load<AnimatorController>("ShapeMaleAnimatorController", set => Viewer.MaleFaceCtrl = set);
    }

    static void Stock(string path, IEnumerable<string> assets)
    {
        string folder = CharAssetBundleLoaderPro.DataPath + path;
        // An existing folder is left as it is, even an empty one, so a developer's own files stay.
        // The names are then not even computed, because the queries are lazy.
        if (Directory.Exists(folder))
            return;
        Directory.CreateDirectory(folder);
        // Several rows may name the same bundle, and `File.Copy` throws if the target already
        // exists.
        foreach (string name in assets.Distinct())
            File.Copy(ShippedFolder + Bundle.FileName(name), folder + name + Bundle.Ending);
    }
}
