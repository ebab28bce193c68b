using System.Collections;

namespace GlassTide;

// The small figures of battles: a pool for each kind. Those of the deck's members outlast battles and scenes.
public partial class CModelHolder
{
    public readonly Dictionary<string, SDModelData> dicSD_ID_SMD = [];

    /// <summary>What is lent out, and of which kind it is.</summary>
    public readonly Dictionary<SceneObject, string> dicSD_GO_ID = [];

    public class SDModelInfo : ModelInfo
    {
        public string sdmodel_id = "";

        /// <summary>When it comes back as the last of its kind, the pool goes.</summary>
        public bool del;
    }

    /// <summary>One kind of figure. The first is lent out itself, the further ones are copies of it; the last to come back is kept.</summary>
    public class SDModelData
    {
        public readonly string sdmodel_id;

        /// <summary>Those that are lent out.</summary>
        public readonly HashSet<SceneObject> hs = [];

        /// <summary>What copies are made of: one of those lent out, or else parked.</summary>
        public SceneObject? go;

        readonly SceneObject pool;

        /// <summary>Known from the start: in a restart the figures are destroyed before their holder.</summary>
        readonly List<Model> models;

        public SDModelData(string sdmodel_id, SceneObject first, SceneObject pool)
        {
            (this.sdmodel_id, this.pool, models) = (sdmodel_id, pool, ModelsOf(first));
            Park(go = first);
        }

        public SceneObject GetModel()
        {
            var model = hs.Count == 0 ? go! : go!.Copy();
            model.Active = true;
            Stow(model, pool);
            if (model.Get<Animator>() is { } animator)
            {
                // From the start, or whoever fell in the last battle would get up in this one.
                animator.Restart();
                animator.Set("dead_fl", false);
                animator.Trigger("standby");
            }
            hs.Add(model);
            BUtil.MoveToLayer(model, "char_sd");
            return model;
        }

        public void RetModel(SceneObject model)
        {
            if (!hs.Remove(model))
                return;
            if (hs.Count == 0)
            {
                Park(go = model);
                return;
            }
            if (ReferenceEquals(model, go))
                go = hs.First();
            model.Destroy();
        }

        /// <summary>Copies that are still out are left to those who have them.</summary>
        public void Dest()
        {
            Release(models);
            if (go)
                go.Destroy();
            go = null;
            hs.Clear();
        }

        void Park(SceneObject model)
        {
            Stow(model, pool);
            model.Active = false;
        }
    }

    public bool IsExistSD(string sdmodel_id) => dicSD_ID_SMD.ContainsKey(sdmodel_id);

    /// <summary>Takes all figures back and keeps only the deck's.</summary>
    public void ReduceSD()
    {
        foreach (var lent in dicSD_GO_ID.Keys.ToList())
            ReturnSD(lent);
        foreach (string id in dicSD_ID_SMD.Keys.Where(id => !IsSDModelIDInDeck(id)).ToList())
            DropPool(id);
    }

    /// <summary>Guests count here. A member without a costume ends the search.</summary>
    public static bool IsSDModelIDInDeck(string id) => DeckMembers
        .Select(member => BoosterDeck.GetCostumePersonaIDFromCharaData(member) is { Length: > 0 } worn ? worn : member.GetText("mst_persona_id"))
        .Select(ParamWatcher.GetCostumeSetFromPersonalID)
        .TakeWhile(costume => costume != null)
        .Any(costume => costume!.sdmodel_id == id);

    /// <summary>A coroutine after which there is a pool of that kind, if the figure can be had.</summary>
    IEnumerator LoadSDChara_S0(string id)
    {
        if (IsExistSD(id))
            yield break;
        yield return AssetBundleMan.Download<SceneObject>(id, template =>
        {
            if (template)
                dicSD_ID_SMD[id] = new SDModelData(id, template.Copy(), pool);
        });
    }

    SceneObject? LendSD(string id)
    {
        if (dicSD_ID_SMD.GetValueOrDefault(id)?.GetModel() is not { } model)
            return null;
        dicSD_GO_ID[model] = id;
        return model;
    }

    void TakeBackSD(SDModelInfo? given, bool sparesDeck)
    {
        if (given?.go is { } model && ReturnSD(model) is { hs.Count: 0, sdmodel_id: var id } && given.del && !(sparesDeck && IsSDModelIDInDeck(id)))
            DropPool(id);
    }

    /// <summary>Returns the pool that it went back to.</summary>
    SDModelData? ReturnSD(SceneObject model)
    {
        if (!dicSD_GO_ID.Remove(model, out string? id) || !dicSD_ID_SMD.TryGetValue(id, out var figures))
            return null;
        figures.RetModel(model);
        if (!figures.go && figures.hs.Count == 0)
            DropPool(id); // the last one was destroyed: there is nothing left to copy
        return figures;
    }

    void DropPool(string id)
    {
        if (!dicSD_ID_SMD.Remove(id, out var figures))
            return;
        foreach (var lent in figures.hs)
            dicSD_GO_ID.Remove(lent);
        figures.Dest();
    }
}
