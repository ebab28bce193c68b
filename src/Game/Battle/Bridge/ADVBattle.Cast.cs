using System.Collections;
using System.Globalization;
using static GlassTide.CModelHolder;

namespace GlassTide;

// The story models of a wave, which act in cut-ins: the party's, and those of enemies who can use a special. They are named by position id.
public partial class ADVBattle
{
    const int NoStage = -1;

    /// <summary>Where the cast waits. It is switched off, so that waiting costs no time and the battle's camera sees nobody.</summary>
    [Required] public SceneObject charInstPos = null!;

    /// <summary>The stage whose cast is loaded.</summary>
    [NotAuthored] public int curStg = NoStage;

    /// <summary>Each cast member's entry in <see cref="btldat"/>.</summary>
    public readonly Dictionary<string, Json> posid2Dat = [];

    /// <summary>The models of each side by <see cref="AliasKey"/>: fighters who look alike share one.</summary>
    readonly Dictionary<string, CharModelInfo> dicPlayersModel = [], dicEnemysModel = [];

    static CModelHolder Holder => CModelHolder.s_inst!;

    /// <summary>Loads the story models and preloads the small models of a stage.</summary>
    /// <param name="halfway_func">Runs when the enemies are loaded.</param>
    /// <param name="multiInstance">Has no effect.</param>
    public void LoadCharas(int stg, bool multiDeck, Action? halfway_func, Action? end_func, bool multiInstance = false) =>
        StartTask(LoadCharasCor(stg, multiDeck, halfway_func, end_func));

    public IEnumerator LoadCharasCor(int stg, bool multiDeck, Action? halfway_func, Action? end_func)
    {
        yield return null;
        if (curStg != stg)
            ReleaseStage(stg, multiDeck);
        var enemies = GetEnemyArray(stg)?.Items ?? [];
        yield return LoadEnemyCast(stg, enemies);
        yield return PreloadEnemies(enemies);
        halfway_func?.Invoke();
        foreach (var unit in GetCharaArray(stg, false)?.Items ?? [])
            if (unit.GetText("mst_chara_id").Length > 0 && unit.GetText("mst_persona_id").Length > 0)
            {
                yield return LoadPlayerCast(unit);
                yield return PreloadPlayer(unit);
            }
        Texture.FreeForgotten();
        curStg = stg;
        end_func?.Invoke();
    }

    /// <summary>A task that puts the story model of a card's costume into the cast. A card without one adds nobody.</summary>
    public IEnumerator LoadCharaCor(string name, string? persona_id)
    {
        yield return null;
        if (ModelOf(persona_id) is not { } info)
            yield break;
        string key = AliasKey(info);
        if (!GetAlias(info, name))
        {
            yield return Run(Cmd.Load, info);
            if (!info.go)
            {
                ModelsOfSide(name).Remove(key);
                yield break;
            }
            Seat(name, info.go, persona_id);
        }
        if (castDic.GetValueOrDefault(name) is { alias: false } old && old.go != info.go)
            DelChar(name);
        castDic[name] = info;
    }

    /// <summary>Returns true, and lets the info share that model, if its side has such a model already; else registers it.</summary>
    public bool GetAlias(CharModelInfo info, string name)
    {
        var models = ModelsOfSide(name);
        if (models.GetValueOrDefault(AliasKey(info)) is not { } first || !ADVMovePos2.Of(first.go))
        {
            models[AliasKey(info)] = info;
            return false;
        }
        info.go = first.go;
        info.used = true;
        info.alias = true;
        return true;
    }

    public void DeleteChar(string posid)
    {
        spnameDic.Remove(posid);
        posid2Dat.Remove(posid);
        // If two shared a model, it went back to the pool with the first.
        if (castDic.GetValueOrDefault(posid) is { } info && !ADVMovePos2.Of(info.go))
            castDic.Remove(posid);
        DelChar(posid);
    }

    public void DeleteEnemys()
    {
        if (curStg == NoStage)
            return;
        foreach (var enemy in GetEnemyArray(curStg)?.Items ?? [])
        {
            string name = EnemyName(curStg, enemy);
            // The model's first user may have been exchanged: whoever comes first gives it back.
            castDic.GetValueOrDefault(name)?.alias = false;
            DeleteChar(name);
        }
        curStg = NoStage;
    }

    public void DeleteCharAll()
    {
        foreach (var unit in GetCharaArray(curStg, false)?.Items ?? [])
            DeleteChar(PlayerName(unit));
        DeleteEnemys();
    }

    /// <summary>A task that gives a fighter who has transformed the story model of the new card.</summary>
    /// <param name="key">The old model's <see cref="AliasKey"/>; without one that model is kept until the battle ends.</param>
    public IEnumerator LoadCharaExchange(string posid, string? chara_id, string? persona_id, string? key, IEnumerable<CharCtrl2> party)
    {
        if (castDic.GetValueOrDefault(posid) is { } old && !string.IsNullOrEmpty(key) && !party.Any(unit => Shares(unit, old)))
        {
            if (dicEnemysModel.Remove(key) && ADVMovePos2.Of(old.go))
            {
                old.alias = false;
                DelChar(posid);
            }
            yield return null;
            yield return null;
        }
        castDic.Remove(posid);
        spnameDic[posid] = ParamWatcher.GetShortName(chara_id);
        yield return LoadCharaCor(posid, persona_id);

        bool Shares(CharCtrl2 unit, CharModelInfo info) => unit && unit.m_posIdStr != posid
            && ParamWatcher.mst_costume_array[unit.param?.GetPersonality()?.m_cosId]?.model_id == info.model;
    }

    public static string AliasKey(CharModelInfo info) => info.model + info.talkAnim + info.blendShape;

    void ReleaseStage(int next, bool multiDeck)
    {
        if (curStg >= 0 && multiDeck && GetCharaArray(next, true) != null)
            foreach (string name in (GetCharaArray(curStg, true)?.Items ?? []).Select(PlayerName))
            {
                if (castDic.GetValueOrDefault(name) is { } info)
                    dicPlayersModel.Remove(AliasKey(info));
                DeleteChar(name);
            }
        DeleteEnemys();
        dicEnemysModel.Clear();
    }

    IEnumerator LoadEnemyCast(int stg, IEnumerable<Json> enemies)
    {
        bool isDuel = btldat?.GetObject("event")?.GetText("type") == "pvp";
        // Models that the holder still has come first: loading another one could make it drop them.
        foreach (var enemy in enemies.Where(CanUseSpecial).OrderByDescending(IsHeld))
        {
            string name = EnemyName(stg, enemy), id = enemy.GetText("mst_enemy_id");
            spnameDic.TryAdd(name, isDuel ? ParamWatcher.GetShortName(id) : ParamWatcher.GetName(id));
            if (id.Length == 0 || CostumeCard(enemy) is not { Length: > 0 } card)
                continue;
            if (!castDic.ContainsKey(name))
                yield return LoadCharaCor(name, card);
            posid2Dat[name] = enemy;
        }

        static bool IsHeld(Json enemy) => ModelOf(CostumeCard(enemy)) is { } info && Holder.IsExist(info);
    }

    IEnumerator LoadPlayerCast(Json unit)
    {
        string name = PlayerName(unit);
        if (castDic.ContainsKey(name))
            yield break;
        yield return LoadCharaCor(name, CostumeCard(unit));
        spnameDic[name] = ParamWatcher.GetShortName(unit.GetText("mst_chara_id"));
        posid2Dat[name] = unit;
    }

    void Seat(string name, SceneObject model, string? persona_id)
    {
        ADVMovePos2.Carry(model, name, charInstPos);
        if (model.Get<CADSetlist>() is not { } props)
            return;
        props.defaultid = ParamWatcher.GetPersonality(persona_id)?.GetText("cad_id");
        props.Reset();
    }

    Dictionary<string, CharModelInfo> ModelsOfSide(string name) => IsPlayerSide(name) ? dicPlayersModel : dicEnemysModel;

    static bool CanUseSpecial(Json enemy) => ParamWatcher.haveSpecialMagic(enemy.GetText("persona_id"))
        && (BattleInfo2.s_inst is { isTutorial: true } || JsonUtil.GetInt(enemy, "use_sp_rate") != 0);

    static CharModelInfo? ModelOf(string? persona_id)
    {
        ParamWatcher.GetModelNameFromPersonalID(persona_id, out string? model, out _, out string? talkAnim, out string? blendShape, out _);
        return string.IsNullOrEmpty(model) ? null : new CharModelInfo { model = model, talkAnim = talkAnim, blendShape = blendShape };
    }

    /// <summary>A task that queues a command of the model holder and waits for its end.</summary>
    static IEnumerator Run(Cmd cmd, ModelInfo about)
    {
        var tag = Holder.CmdEntry(cmd, about);
        while (!tag.fin)
            yield return null;
    }

    static string? CostumeCard(Json fighter) => BoosterDeck.GetCostumePersonaIDFromCharaData(fighter);

    static bool IsPlayerSide(string posId) => posId.StartsWith('P');

    static int PositionOf(Json fighter) => JsonUtil.GetInt(fighter, "position");

    static string PlayerName(Json unit) => string.Create(CultureInfo.InvariantCulture, $"P{PositionOf(unit)}");

    static string EnemyName(int stg, Json enemy) => string.Create(CultureInfo.InvariantCulture, $"W{stg}E{PositionOf(enemy)}");
}
