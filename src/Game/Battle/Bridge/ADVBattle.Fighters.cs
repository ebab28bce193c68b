using System.Collections;
using static GlassTide.CModelHolder;

namespace GlassTide;

// The small models that fight: those of a wave are preloaded into the holder's pools, and those of the wave before are freed.
public partial class ADVBattle
{
    /// <summary>In a monolith stage the unit at this position is the monolith.</summary>
    const int MonolithPosition = 4;

    /// <summary>Small models by id: of this stage's enemies, of their other forms, and of the party.</summary>
    readonly HashSet<string> hsSDModelID = [], hsSDModelIDMetamor = [], hsSDModelIDPlayer = [];

    /// <summary>Every small model that was loaded once in this battle.</summary>
    readonly HashSet<string> hsSDModelIDMetamorCash = [];

    IEnumerator PreloadEnemies(IReadOnlyList<Json> enemies)
    {
        var needed = enemies.Select(enemy => SmallModelOf(CostumeCard(enemy))).Concat(hsSDModelIDPlayer);
        foreach (string? id in hsSDModelID.Union(hsSDModelIDMetamor).Except(needed))
            if (id != null && Holder.IsExistSD(id))
                Holder.CmdEntry(Cmd.SDDestPool, new SDModelInfo { sdmodel_id = id });
        hsSDModelID.Clear();
        hsSDModelIDMetamor.Clear();
        foreach (var enemy in enemies)
        {
            if (SmallModelOf(CostumeCard(enemy)) is { } id && hsSDModelID.Add(id))
            {
                yield return Preload(id);
                hsSDModelIDMetamor.Remove(id);
            }
            if (OtherFormOf(enemy.GetText("persona_id")) is { } form && !hsSDModelID.Contains(form))
            {
                hsSDModelIDMetamor.Add(form);
                yield return FetchOnce(form);
            }
        }
    }

    IEnumerator PreloadPlayer(Json unit)
    {
        string card = unit.GetText("mst_persona_id");
        bool isMonolith = PositionOf(unit) == MonolithPosition && btldat?.GetObject("stage")?.GetText("type").Contains("monolithcode") == true;
        if (SmallModelOf(isMonolith ? PersonalityInfo.GetMonolithCardId(unit.GetText("mst_chara_id"), card) : CostumeCard(unit)) is { } id)
        {
            hsSDModelIDPlayer.Add(id);
            hsSDModelIDMetamorCash.Add(id);
            if (!Holder.IsExistSD(id))
                yield return Preload(id);
        }
        if (OtherFormOf(card) is { } form)
            yield return FetchOnce(form);
    }

    IEnumerator Preload(string id)
    {
        hsSDModelIDMetamorCash.Add(id);
        yield return Run(Cmd.SDPreload, new SDModelInfo { sdmodel_id = id });
    }

    /// <summary>Loads a form that may never be needed and frees it again: its bundle is then at hand when a fighter transforms.</summary>
    IEnumerator FetchOnce(string id)
    {
        if (hsSDModelIDMetamorCash.Contains(id))
            yield break;
        yield return Preload(id);
        Holder.CmdEntry(Cmd.SDDestPool, new SDModelInfo { sdmodel_id = id });
    }

    static string? SmallModelOf(string? card) => ParamWatcher.GetCostumeSetFromPersonalID(card)?.sdmodel_id is { Length: > 0 } id ? id : null;

    static string? OtherFormOf(string card) => ParamWatcher.GetMetamorCostumeSetFromPersonalID(card)?.sdmodel_id is { Length: > 0 } id ? id : null;
}
