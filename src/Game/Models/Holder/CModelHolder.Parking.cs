namespace GlassTide;

// Story models that come back are parked. Those of the deck stay for good, the others wait in line to be let go when room is needed.
public partial class CModelHolder
{
    const int MostAfterScene = 8;

    /// <summary>Who goes next: the first of the others, and only when none of them is left the guide's.</summary>
    public readonly List<CharModelInfo> lstDel = [], lstDelImoto = [];

    /// <summary>Objects that are not the holder's are left alone.</summary>
    public void SetActive(SceneObject? go, bool fl)
    {
        if (RecordOf(go) is { } record)
            SetActive(record, fl);
    }

    /// <summary>Marks a model as in use, for the caller to place; or parks it.</summary>
    public void SetActive(CharModelInfo cmi, bool fl)
    {
        cmi.used = fl;
        if (!cmi.go)
            return;
        var model = cmi.go;
        // A model that was lent out again goes by the record that it was built for.
        RecordOf(model)?.used = fl;
        if (!fl)
        {
            Stow(model, pool);
            model.Get<CharMotionCtrl_c>()?.Reset();
            model.Get<CharaColor>()?.CharaColor_Set(CharaColor.Untinted);
        }
        model.Active = false;
        model.Active = true;
    }

    /// <summary>Hides everything that is lent out, big and small.</summary>
    public void Collect()
    {
        foreach (var record in Records)
            SetActive(record, false);
        foreach (var lent in dicSD_GO_ID.Keys.ToList())
        {
            Stow(lent, pool);
            lent.Active = false;
        }
    }

    /// <summary>Lets waiting models go until so many different ones are left. What is in use stays, however much that is.</summary>
    public void Reduce(int max)
    {
        foreach (var record in dicDeck.Values.Where(record => record.del && !record.used).ToList())
            DestChara(record);
        while (modelDic.Values.Count(static asset => asset.c > 0) > max && lstDel.Concat(lstDelImoto).FirstOrDefault(record => !record.used) is { } next)
            DestChara(next);
    }

    /// <summary>Destroys a model, and what it was built from if no other one needs that.</summary>
    public void DestChara(CharModelInfo cmi)
    {
        if (cmi.go is not { } model)
            return;
        var record = RecordOf(model) ?? cmi;
        foreach (var map in Maps)
            map.Remove(model);
        lstDel.Remove(record);
        lstDelImoto.Remove(record);
        model.Destroy();
        LetGo(modelDic, record.model);
        LetGo(animDic, record.talkAnim);
        LetGo(BSDic, record.blendShape);
        record.go = null;
        record.model = null;
        record.talkAnim = null;
        record.blendShape = null;
        cmi.go = null;
    }

    CharModelInfo? RecordOf(SceneObject? go) =>
        go is null ? null : dicDeck.GetValueOrDefault(go) ?? dicImoto.GetValueOrDefault(go) ?? dicOthers.GetValueOrDefault(go);

    void TakeBack(CharModelInfo? given)
    {
        if (given is not { isSuperseded: false, go: { } model } || RecordOf(model) is not { } record)
            return;
        SetActive(given, false);
        // The guide is in the window and on the stage at once often enough to keep two of her.
        var (line, tooMany) = dicImoto.ContainsKey(model) ? (lstDelImoto, 3) : (lstDel, 2);
        if (dicDeck.ContainsKey(model) || line.Contains(record))
            return;
        if (modelDic[record.model!].c >= tooMany)
            DestChara(given);
        else
        {
            record.del = true;
            line.Add(record);
        }
    }

    void Withdraw()
    {
        Reduce(MostAfterScene);
        foreach (var record in Records.Where(record => !OutlastsScenes(record.go!)))
            SetActive(record, false);
        ReduceSD();
        LetGoUnused();
    }

    /// <summary>Who has left the deck is the first to go.</summary>
    void UpdateDeckChara()
    {
        foreach (var (model, record) in dicDeck.Where(entry => SearchDeck(entry.Value) == null).ToList())
        {
            record.del = true;
            dicDeck.Remove(model);
            dicOthers[model] = record;
            lstDel.Insert(0, record);
        }
    }

    /// <summary>Models go down with whatever a screen has hung them on: none of those may be lent out again.</summary>
    void ForgetDestroyed()
    {
        foreach (var record in Records.Where(record => !record.go))
            DestChara(record);
        foreach (var lent in dicSD_GO_ID.Keys.Where(lent => !lent).ToList())
            ReturnSD(lent);
    }
}
