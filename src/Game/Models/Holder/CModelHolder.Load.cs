using System.Collections;

namespace GlassTide;

// Story models: one that is parked is lent out again before anything is loaded; a new one is filed by whom it shows.
public partial class CModelHolder
{
    /// <summary>Before one more is built, models that nobody needs go until only so many different ones are left.</summary>
    const int MostBeforeLoad = 7;

    /// <summary>Behind all that somebody waits for.</summary>
    const int PreloadPriority = 1;

    /// <summary>Who is in the guide window.</summary>
    [NotAuthored] public GuideIdentity guide = GuideIdentity.First;

    /// <summary>Asks for a story model, and stands for it until it is given back with the same record.</summary>
    public class CharModelInfo : ModelInfo
    {
        /// <summary>Names of bundles: the figure, and the controllers of its body and its face, which may be empty.</summary>
        public string? model = "", talkAnim = "", blendShape = "";

        /// <summary>Waits to be let go.</summary>
        public bool del;

        /// <summary>Shares the model of another record, and does not give it back.</summary>
        public bool alias;

        /// <summary>For the holder's own record of a model: the request that got it last.</summary>
        internal CharModelInfo? borrower;

        /// <summary>The model was parked and has gone to somebody else since: it is no longer this one's to give back.</summary>
        internal bool isSuperseded;

        internal bool IsSame(CharModelInfo other) => model == other.model && talkAnim == other.talkAnim && blendShape == other.blendShape;
    }

    public bool IsExist(CharModelInfo cmi) => Maps.Any(map => FindChara(map, cmi) != null);

    /// <summary>Loads what the models that are not there yet will be built from. Nobody waits for it: a later request finds it ready.</summary>
    public void Preload(IEnumerable<CharModelInfo> wanted)
    {
        foreach (var info in ReadAhead(wanted))
        {
            StartTask(Fetch<SceneObject>(modelDic, info.model, PreloadPriority));
            StartTask(Fetch<AnimatorController>(animDic, info.talkAnim, PreloadPriority));
            StartTask(Fetch<AnimatorController>(BSDic, info.blendShape, PreloadPriority));
        }
    }

    /// <summary>Begins to read what models will be built from that are about to be requested. Returns those that are not there yet.</summary>
    public List<CharModelInfo> ReadAhead(IEnumerable<CharModelInfo> wanted)
    {
        var missing = wanted.Where(info => !string.IsNullOrEmpty(info.model) && !IsExist(info)).ToList();
        ReadAhead(missing.SelectMany(MissingBundlesOf));
        return missing;
    }

    /// <summary>The same for the controllers alone, while nobody knows yet which of these models it will be.</summary>
    public void ReadControllersAhead(IEnumerable<CharModelInfo> possible) =>
        ReadAhead(possible.SelectMany(info => Missing((animDic, info.talkAnim), (BSDic, info.blendShape))));

    public void SetWinCharID(string? cid, string? costype, string? model_id, string? anime_ctrl, string? anime_talk, string? anime_shape) =>
        guide = new GuideIdentity(cid, costype, model_id, anime_ctrl, anime_talk, anime_shape);

    /// <summary>The record of such a model; a parked one before one in use.</summary>
    public static CharModelInfo? FindChara(Dictionary<SceneObject, CharModelInfo> dic, CharModelInfo cmi) =>
        dic.Values.Where(cmi.IsSame).MinBy(record => record.used);

    /// <summary>The same among the guide's models, but never the one that the window is showing.</summary>
    public CharModelInfo? FindCharaNoWinC(CharModelInfo cmi) =>
        dicImoto.Values.Where(record => cmi.IsSame(record) && !(record.used && record.go!.Name == WindowName)).MinBy(record => record.used);

    public bool MatchImoto(CharModelInfo cmi) => guide.Request().IsSame(cmi);

    /// <summary>The card in whose costume a member of the deck looks like that; guests do not count.</summary>
    public static string? SearchDeck(CharModelInfo cmi) => DeckMembers
        .Where(member => JsonUtil.GetInt(member, "is_support", 0) == 0)
        .Select(BoosterDeck.GetCostumePersonaIDFromCharaData)
        .FirstOrDefault(card => ParamWatcher.GetCostumeSetFromPersonalID(card) is { } costume
            && (costume.model_id, costume.anime_talk_ctrl, costume.anime_shape_ctrl) == (cmi.model, cmi.talkAnim, cmi.blendShape));

    /// <summary>There is one guide at a time: those before become ordinary models.</summary>
    public void EntryImoto(SceneObject go, CharModelInfo cmi)
    {
        foreach (var (model, record) in dicImoto)
            dicOthers[model] = record;
        lstDel.AddRange(lstDelImoto);
        dicImoto.Clear();
        lstDelImoto.Clear();
        dicImoto[go] = cmi;
    }

    static IEnumerable<Json> DeckMembers => ParamWatcher.player?.GetObject("deck")?.GetArray("charas")?.Items ?? [];

    static void ReadAhead(IEnumerable<string> bundles)
    {
        foreach (string name in bundles.Distinct())
            AssetBundleMan.ReadAhead(name);
    }

    static IEnumerable<string> Missing(params (Dictionary<string, ObjRef> Assets, string? Name)[] parts) =>
        parts.Where(part => part.Name != null && !part.Assets.ContainsKey(part.Name)).Select(part => part.Name!);

    /// <summary>What <see cref="LoadChara"/> will have to fetch for a new model.</summary>
    IEnumerable<string> MissingBundlesOf(CharModelInfo info)
    {
        foreach (string name in Missing((modelDic, info.model), (animDic, info.talkAnim), (BSDic, info.blendShape)))
            yield return name;
        if (!MatchImoto(info) && SearchDeck(info) is { } card
            && ParamWatcher.GetCostumeSetFromPersonalID(card)!.sdmodel_id is { } fighter && !IsExistSD(fighter))
            yield return fighter;
    }

    IEnumerator LoadChara(CharModelInfo request, Cmd cmd)
    {
        bool shares = cmd == Cmd.LoadBtl, isForWindow = cmd == Cmd.LoadWin;
        var ofDeck = isForWindow ? null : FindChara(dicDeck, request);
        if (Lend(ofDeck, request, shares))
            yield break;
        var ofGuide = FindCharaNoWinC(request);
        if (Lend(ofGuide, request, shares: false))
            yield break;
        if (Lend(FindChara(dicOthers, request), request, shares))
        {
            if (isForWindow && dicOthers.Remove(request.go!))
                EntryImoto(request.go!, request);
            yield break;
        }

        Reduce(MostBeforeLoad);
        yield return InstChara(request);
        if (request.go is not { } built)
            yield break;
        bool isSecond = ofDeck != null || ofGuide != null && !shares;
        if (isSecond || !ParamWatcher.IsOK())
            dicOthers[built] = request;
        else if (isForWindow || MatchImoto(request))
            EntryImoto(built, request);
        else if (SearchDeck(request) is { } card)
        {
            dicDeck[built] = request;
            // Who is in the deck will fight: the battle then has nothing to wait for.
            yield return LoadSDChara_S0(ParamWatcher.GetCostumeSetFromPersonalID(card)!.sdmodel_id);
        }
        else
            dicOthers[built] = request;
    }

    /// <summary>Gives the request a model that is there already, if it can have it.</summary>
    bool Lend(CharModelInfo? found, CharModelInfo request, bool shares)
    {
        if (found == null || found.used && !shares)
            return false;
        var model = found.go!;
        if (found.used)
        {
            request.go = model;
            request.used = true;
            request.alias = true;
            return true;
        }
        lstDel.Remove(found);
        lstDelImoto.Remove(found);
        (found.borrower ?? found).isSuperseded = true;
        found.used = true;
        found.del = false;
        found.borrower = request;
        request.go = model;
        request.used = true;
        request.del = false;
        request.isSuperseded = false;
        if (OutlastsScenes(model))
            model.Name = found.model!; // the name was its last borrower's, and would keep it on stage for good
        model.Active = true;
        MakeFresh(model);
        return true;
    }

    /// <summary>A coroutine that builds a new one. A controller that cannot be had is done without.</summary>
    IEnumerator InstChara(CharModelInfo cmi)
    {
        yield return Fetch<SceneObject>(modelDic, cmi.model);
        if (Use<SceneObject>(modelDic, cmi.model) is not { } template)
            yield break;
        yield return Fetch<AnimatorController>(animDic, cmi.talkAnim);
        yield return Fetch<AnimatorController>(BSDic, cmi.blendShape);

        // Made in the open, where it wakes; below the pool it would not.
        var model = template.Copy();
        Stow(model, pool);
        model.Tag = "CharaRoot";
        if (Use<AnimatorController>(BSDic, cmi.blendShape) is { } face)
            model.Get<FacialEvent>()?.meca?.Controller = face;
        if (Use<AnimatorController>(animDic, cmi.talkAnim) is { } body)
            model.Get<Animator>()?.Controller = body;
        model.Get<CharMotionCtrl>()?.Enabled = false;
        model.Get<CharMotionCtrl_c>()?.Enabled = true;
        MakeFresh(model);
        cmi.go = model;
        cmi.used = true;
    }

    /// <summary>As everybody gets a model: empty hands, no pose, a neutral face.</summary>
    static void MakeFresh(SceneObject model)
    {
        model.Get<CADSetlist>()?.Set("");
        model.Get<CharMotionCtrl_c>()?.Reset();
        model.Get<FacialEvent>()?.Reset();
        model.Get<ExtraAnime>()?.Reset();
    }
}
