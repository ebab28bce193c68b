using System.Collections;
using System.Numerics;

namespace GlassTide;

// The objects of a fighter: building them, exchanging the model in mid-battle, and giving them back.
public partial class BattleCtrl2
{
    const string FighterLayer = "char_sd", ExchangeEffect = "dmg_parade";

    /// <summary>The template of a fighter's container, which holds its unit and its model.</summary>
    [Required] public SceneObject m_sdCharaPrefab = null!;

    public CharacterGO[] m_playerGO = [], m_enemyGO = [];

    int m_uid_root;

    /// <summary>The values for the effect of <see cref="ChangeSDModelCor"/>.</summary>
    public static class ModelEffect
    {
        public const int None = 0, Transform = 1, Back = 2;
    }

    /// <summary>All that belongs to one fighter, so that it can be released together.</summary>
    public partial class CharacterGO
    {
        public int m_uid;
        public BattleInfo2.Character.MemberType m_memberType;
        public string m_modelName = "";
        public SceneObject? m_model;

        /// <summary>The skill objects of its own card, and of its assist cards.</summary>
        public SceneObject[]? m_magics, m_assists;

        public CharCtrl2? m_work;
        public string[]? m_assetReqId;

        /// <param name="destroyObj">False only forgets the objects: their scene is ending.</param>
        public void DestroyObjects(bool destroyObj)
        {
            DestroyMagics(destroyObj);
            DestroyAssists(destroyObj);
            if (!m_model)
                return;
            if (destroyObj)
            {
                if (m_work)
                {
                    m_work.Disp(true);
                    m_work.Enabled = false;
                    m_work.Owner.Destroy();
                }
                GiveBack(m_model, CModelHolder.Cmd.SDDest);
            }
            m_model = null;
            m_work = null;
        }
    }

    /// <summary>Holds what is loaded but belongs to nobody yet, each object under the name of its bundle.</summary>
    SceneObject Unplaced => field ??= new SceneObject(nameof(Unplaced), m_rootObj) { LocalPosition = BattleInfo2.Parking };

    public CharacterGO? GetCharacterGO(int uid) => m_playerGO.Concat(m_enemyGO).FirstOrDefault(set => set.m_uid == uid);

    /// <summary>Borrows a model from the model holder; <paramref name="act"/> gets null if there is none of that name.</summary>
    public IEnumerator LoadSDModelCor(string str, Action<SceneObject?> act)
    {
        var order = new CModelHolder.SDModelInfo { sdmodel_id = str };
        var command = CModelHolder.s_inst!.CmdEntry(CModelHolder.Cmd.SDLoad, order);
        while (!command.fin)
            yield return null;
        if (order.go)
        {
            order.go.Name = str;
            order.go.SetParent(Unplaced, keepPose: false);
        }
        act(order.go);
    }

    /// <summary>Replaces a fighter's model, and with it its card's values and passive skill.</summary>
    /// <param name="changeMagic">Its skills become those of the card, too.</param>
    /// <param name="effect">A <see cref="ModelEffect"/>.</param>
    /// <param name="nameCheck">Also when it wears that model already.</param>
    /// <param name="endCB">Hears whether the model was exchanged.</param>
    public IEnumerator ChangeSDModelCor(CharCtrl2 cc, string? modelName, string? cardId, bool changeMagic, string? growType, bool doReposition,
        int effect, bool nameCheck, Action<bool>? endCB)
    {
        if (cc.param == null || string.IsNullOrEmpty(modelName) || cc.GetSDModelName == modelName && !nameCheck)
        {
            endCB?.Invoke(false);
            yield break;
        }
        SceneObject? model = null;
        yield return LoadSDModelCor(modelName, loaded => model = loaded);
        if (cc.reraiseFromType == CharCtrl2.ReraiseType.DeadTF)
            yield return ExchangeModelandVoice(cc);
        var set = GetCharacterGO(cc.m_uid);
        if (model && set != null)
        {
            if (changeMagic)
                yield return ChangeCharaMagicDataCor(set, cc, cardId, null);
            yield return CoverExchange(cc, effect);
        }
        // The wave may have ended meanwhile and taken the fighter with it.
        if (!model || set == null || !cc)
        {
            if (model)
                GiveBack(model, CModelHolder.Cmd.SDDest);
            endCB?.Invoke(false);
            yield break;
        }
        var previous = InstallModel(cc, model, modelName, cardId, growType, doReposition);
        set.m_modelName = modelName;
        set.m_model = model;
        if (previous)
        {
            previous.Term();
            cc.ClearEffect(previous.Owner);
            GiveBack(previous.Owner, CModelHolder.Cmd.SDDestBtl);
            yield return null;
        }
        if (cc)
        {
            cc.ClearEffect(cc.GetEffect01());
            CharCtrl2.SwitchPassiveEffect(cc.m_playerSide, false);
            cc.Disp(true);
        }
        endCB?.Invoke(true);
    }

    /// <summary>An enemy has become another: so do its voice and its figure on the battle page.</summary>
    public IEnumerator ExchangeModelandVoice(CharCtrl2 cc)
    {
        yield return LoadVoiceChange(cc);
        yield return m_adv.LoadCharaExchange(cc.posId, cc.param.info?.m_id ?? "", cc.param.m_cardId, cc.reraiseKey, m_enemy);
    }

    public IEnumerator LoadVoiceChange(CharCtrl2 cc)
    {
        var record = cc.param;
        if (ParamWatcher.mst_costume_array.GetMaster(record.GetPersonality()?.m_cosId) is not { battle_voicedata.Length: > 0 } costume)
            yield break;
        // Other fighters may use the same voice set.
        if (!Fighters.Any(other => other != cc && other.param.voiceName == record.voiceName))
            Info.UnloadVoice(record.voiceName);
        record.voiceName = costume.battle_voicedata;
        yield return Info.LoadVoice(record.voiceName);
    }

    /// <summary>Puts a fighter into the model that its record names.</summary>
    IEnumerator RestoreModel(CharCtrl2 unit, bool changeMagic, bool doReposition, int effect, bool nameCheck = false) =>
        ChangeSDModelCor(unit, unit.param.assetName, unit.param.m_cardId, changeMagic, null, doReposition, effect, nameCheck, null);

    IEnumerator CoverExchange(CharCtrl2 cc, int effect)
    {
        if (!cc)
            yield break;
        cc.HidePassiveEffect();
        yield return null;
        if (effect == ModelEffect.None || !cc || cc.GetEffect01() is not { } point)
            yield break;
        ShowEffect(ExchangeEffect, point, true);
        yield return null;
        yield return null;
    }

    /// <summary>Returns the model that the unit wore before.</summary>
    SDModel? InstallModel(CharCtrl2 cc, SceneObject figure, string modelName, string? cardId, string? growType, bool doReposition)
    {
        if (!cc.m_playerSide && string.IsNullOrEmpty(growType))
            growType = cc.param.info?.m_growType;
        var values = ParamWatcher.CulcCharaParam(cc.m_cid, cc.GetLevel(), growType);
        var card = BattleInfo2.GetPersonalityInfo(cardId);
        var model = _InitSDModel(figure, modelName, cc.m_playerSide, values, cc.GetCharaType(), card, cc.GetCardLv(), cc.Owner)!;
        if (cc.reraiseFromType == CharCtrl2.ReraiseType.DeadTF)
            cc.InitDeadTransform(model);
        cc.passive = ParamWatcher.mst_passive_array.GetMaster(card?.m_passiveId);
        return cc.SetSDModel(model, growType, doReposition);
    }

    /// <summary>A fighter whose model is missing stays out of the battle.</summary>
    CharacterGO[] BuildSide(IEnumerable<BattleInfo2.Character> records)
    {
        var side = new List<CharacterGO>();
        foreach (var record in records)
        {
            if (_InitCharacterGO(record) is not { m_work: { } unit } set)
            {
                Log.Warn($"{record.m_id} cannot fight with the card {record.m_cardId}: there is no model \"{record.assetName}\"");
                continue;
            }
            unit.m_tid = side.Count;
            unit.m_ui = Hud.CreateCharaUI(record.playerSide, $"{unit.m_uid:00} {unit.m_cid}");
            unit.m_guest = record.memberType switch
            {
                BattleInfo2.Character.MemberType.Guest_Friend => CharCtrl2.GuestType.Friend,
                BattleInfo2.Character.MemberType.Guest_Passerby => CharCtrl2.GuestType.Passerby,
                _ => CharCtrl2.GuestType.None,
            };
            side.Add(set);
        }
        return [.. side];
    }

    CharacterGO? _InitCharacterGO(BattleInfo2.Character bc)
    {
        var container = m_sdCharaPrefab.Copy(m_rootObj);
        container.LocalPosition = BattleInfo2.Parking;
        var model = _InitSDModel(null, bc.assetName, bc.playerSide, bc.info, bc.m_charaType, bc.GetPersonality(), bc.m_cardLv, container);
        if (!model)
        {
            container.Destroy();
            return null;
        }
        container.Get<CharCtrl2>()?.DestroyNow();
        var unit = container.Add<CharCtrl2>();
        bc.uid = m_uid_root++;
        unit.param = bc;
        unit.m_cid = bc.m_id;
        unit.m_uid = bc.uid;
        unit.m_playerSide = bc.playerSide;
        container.Name = $"CH{bc.uid:00} {model.Owner.Name}";
        var set = new CharacterGO
        {
            m_uid = bc.uid, m_memberType = bc.memberType, m_work = unit,
            m_assetReqId = bc.m_assetReqId, m_modelName = bc.assetName, m_model = model.Owner,
        };
        unit.SetSDModel(model, bc.info?.m_growType, true);
        // That has put it in the middle of the field, where nobody is to see it before its entrance.
        container.LocalPosition = BattleInfo2.Parking;
        _InitCharaMagicData(set, bc.GetPersonality(), bc.m_cardLv);
        return set;
    }

    /// <param name="go">Null takes a loaded model of that name.</param>
    SDModel? _InitSDModel(SceneObject? go, string assetName, bool playerSide, CharaInfo? cinfo, CharaInfo.Type charaType, PersonalityInfo? pinfo,
        int cardLv, SceneObject parent)
    {
        go ??= Unplaced.Child(assetName);
        if (!go)
            return null;
        go.Name = $"[{go.Name}]";
        BUtil.MoveToLayer(go, FighterLayer);
        go.SetParent(parent, keepPose: false);
        go.LocalPosition = Vector3.Zero;
        go.LocalRotation = Quaternion.Identity;
        go.LocalScale = Vector3.One;
        (go.Get<CharMotionCtrl>() ?? go.Add<CharMotionCtrl>()).isBattle = true;
        var model = go.Get<SDModel>() ?? go.Add<SDModel>();
        model.Init(assetName, playerSide, cinfo, charaType, pinfo, cardLv);
        return model;
    }

    /// <summary>The model goes below the holder at once: the scene may end before the holder gets to the command.</summary>
    static void GiveBack(SceneObject model, CModelHolder.Cmd command)
    {
        var holder = CModelHolder.s_inst!;
        model.SetParent(holder.pool, keepPose: false);
        holder.CmdEntry(command, new CModelHolder.SDModelInfo { go = model, del = command == CModelHolder.Cmd.SDDestBtl });
    }

    void _DestroyPlayers(bool destroyObj)
    {
        DestroySide(m_player, m_playerGO, destroyObj);
        m_player = [];
        m_playerGO = [];
    }

    void _DestroyEnemies(bool destroyObj)
    {
        foreach (var unit in m_enemy.Where(unit => unit))
        {
            unit.Owner.Position = BattleInfo2.Parking;
            unit.Disp(true);
        }
        DestroySide(m_enemy, m_enemyGO, destroyObj);
        m_enemy = [];
        m_enemyGO = [];
    }

    static void DestroySide(CharCtrl2[] units, CharacterGO[] sets, bool destroyObj)
    {
        foreach (var unit in units.Where(unit => unit))
        {
            unit.Term();
            if (!destroyObj)
                continue;
            // The model is used again, and must not bring its aura or its poison along.
            unit.ClearEffectAll();
            unit.DestroyCharaUI();
        }
        foreach (var set in sets)
            set.DestroyObjects(destroyObj);
    }

    void _DestroyPlayers_WithoutModel(bool destroyObj) => DestroySkills(m_player, m_playerGO, destroyObj);

    void _DestroyEnemies_WithoutModel(bool destroyObj) => DestroySkills(m_enemy, m_enemyGO, destroyObj);

    static void DestroySkills(CharCtrl2[] units, CharacterGO[] sets, bool destroyObj)
    {
        foreach (var unit in units)
        {
            unit.TermDeck();
            unit.TermAssistDeck();
        }
        foreach (var set in sets)
            set.DestroyMagics(destroyObj);
    }
}
