using System.Collections;
using System.Numerics;

namespace GlassTide;

// Turns loaded skill presentations into a fighter's skills. The skills of those who leave go to a pool, which keeps each side's
// last special: somebody may still copy it.
public partial class BattleCtrl2
{
    /// <summary>The parent of the skill objects in use; without one they hang below <see cref="m_rootObj"/>.</summary>
    public SceneObject? m_magicRoot;

    readonly List<MagicData> m_magicDataPool = [];

    /// <summary>Something came into the pool in this frame.</summary>
    bool m_magicDataDestroy;

    /// <summary>A skill object, and the name of the bundle that it came from.</summary>
    public readonly record struct init_magic(SceneObject obj, string name);

    public partial class CharacterGO
    {
        /// <param name="destroyObj">Pools the objects and closes their bundles; false only forgets them.</param>
        public void DestroyMagics(bool destroyObj)
        {
            if (destroyObj)
            {
                Pool(m_magics);
                AssetBundleMan.s_inst!.UnloadArray(m_assetReqId);
                m_assetReqId = null;
            }
            m_magics = null;
        }

        public void DestroyAssists(bool destroyObj)
        {
            if (destroyObj)
                Pool(m_assists);
            m_assists = null;
        }

        void Pool(SceneObject[]? objects)
        {
            foreach (var obj in objects ?? [])
                if (obj && obj.Get<MagicData>() is { } magic)
                {
                    obj.Name = GetMagicDataAlias(m_uid, magic.m_id);
                    PoolMagicData(magic);
                }
        }
    }

    /// <summary>The name of a skill object in the pool.</summary>
    public static string GetMagicDataAlias(int uid, string? mst_magic_id) => $"{uid}_{mst_magic_id}";

    public static void PoolMagicData(MagicData magic)
    {
        if (!s_inst || s_inst.m_magicDataPool.Contains(magic))
            return;
        if (s_inst.GetMagicDataFromPool(magic.Owner.Name))
        {
            Discard(magic);
            return;
        }
        s_inst.m_magicDataPool.Add(magic);
        s_inst.m_magicDataDestroy = true;
    }

    public MagicData? GetMagicDataFromPool(string alias) => m_magicDataPool.Find(magic => magic.Owner.Name == alias);

    /// <summary>Gives a fighter the skills of another card. An unknown card changes nothing.</summary>
    /// <param name="_cgo">Null for the unit's own.</param>
    public IEnumerator ChangeCharaMagicDataCor(CharacterGO? _cgo, CharCtrl2 cc, string? cardId, Action? endCB)
    {
        if ((_cgo ?? GetCharacterGO(cc.m_uid)) is { } set && BattleInfo2.GetPersonalityInfo(cardId) is { } card)
        {
            cc.TermDeck();
            set.DestroyMagics(true);
            yield return null;
            var names = new List<string>();
            BattleLoader2.AddPersonalityToAssetBundleName(names, card);
            foreach (string name in names)
                yield return LoadTemplate(name, Unplaced);
            if (cc)
            {
                _InitCharaMagicData(set, card, cc.param.m_cardLv);
                cc.InitDeck(cc.m_magicSet);
            }
        }
        endCB?.Invoke();
    }

    void DestroyMagicData()
    {
        m_magicDataDestroy = false;
        var unwanted = m_magicDataPool.FindAll(magic => !m_battleMain.CheckSpHistoryMagicDataIsMatch(magic));
        m_magicDataPool.RemoveAll(unwanted.Contains);
        unwanted.ForEach(Discard);
    }

    static void Discard(MagicData magic)
    {
        magic.Term();
        magic.Owner.Destroy();
    }

    void _InitCharaMagicData(CharacterGO cgo, PersonalityInfo? pinfo, int cardLv)
    {
        if (cgo.m_work is not { param: { } record } unit)
            return;
        string charaName = $"{unit.m_uid:00} {record.m_dispName}";
        SetCharaMagicData(cgo, unit.m_magicSet, MakeMagic(pinfo, charaName, cardLv, ""));
        foreach (var assist in record.GetAssistCards() ?? [])
        {
            if (!unit.m_assistSet.TryGetValue(assist.m_position, out var magics))
                unit.m_assistSet[assist.m_position] = magics = new();
            // An exchange of the main card leaves the assists as they are.
            if (magics.m_magics is not { Length: > 0 })
                SetAssistMagicData(cgo, magics, MakeMagic(assist.m_pinfo, charaName, assist.m_level, assist.m_position));
        }
    }

    /// <summary>Takes the loaded objects of a card's skills. Each of the marks special, synchro and partner goes to one object at most.</summary>
    List<init_magic> MakeMagic(PersonalityInfo? pinfo, string charaName, int cardLv, string assist)
    {
        var made = new List<init_magic>();
        if (pinfo == null)
            return made;
        bool specialTaken = false, synchroTaken = false, partnerTaken = false;
        foreach (var skill in new[] { pinfo.m_normalMagic, pinfo.m_specialMagic, pinfo.m_synchroMagic, pinfo.m_partnerMagic })
        {
            if (skill == null)
                continue;
            bool isSpecial = !specialTaken && skill.m_id == pinfo.m_specialMagic.m_id;
            bool isSynchro = !synchroTaken && !isSpecial && skill.m_id == pinfo.m_synchroMagic?.m_id;
            bool isPartner = !partnerTaken && !isSpecial && !isSynchro && skill.m_id == pinfo.m_partnerMagic?.m_id;
            specialTaken |= isSpecial;
            synchroTaken |= isSynchro;
            partnerTaken |= isPartner;
            if (Unplaced.Child(skill.m_seqAssetName) is not { } obj)
                continue;
            obj.Name = $"{charaName} [{obj.Name}]";
            obj.SetParent(m_magicRoot ? m_magicRoot : m_rootObj, keepPose: false);
            obj.LocalPosition = Vector3.Zero;
            if (obj.Get<MagicData>() is not { } magic)
                continue;
            _InitMagicData(magic, skill.m_id, isSpecial, isSynchro, isPartner, skill.CalcAttackRatio(cardLv), assist);
            made.Add(new(obj, skill.m_seqAssetName));
        }
        return made;
    }

    /// <summary>False for a skill that the table does not know.</summary>
    static bool _InitMagicData(MagicData magic, string id, bool isSpecial, bool isSynchro, bool isPartner, float attackRatio, string assist)
    {
        if (MagicInfo.Find(id) is not { } info)
            return false;
        magic.Init();
        magic.SetInfo(info);
        magic.IsSpecial = isSpecial;
        magic.IsSynchro = isSynchro;
        magic.IsPartner = isPartner;
        magic.m_personalityAttackRatio = attackRatio;
        magic.m_assistPosition = assist;
        return true;
    }

    static void SetCharaMagicData(CharacterGO cgo, CharCtrl2.MagicSet magicset, List<init_magic> chara_magics)
    {
        if (chara_magics.Count == 0)
            return;
        cgo.m_magics ??= [.. chara_magics.Select(made => made.obj)];
        FillMagicSet(magicset, chara_magics);
    }

    static void SetAssistMagicData(CharacterGO cgo, CharCtrl2.MagicSet magicset, List<init_magic> chara_magics)
    {
        if (chara_magics.Count == 0)
            return;
        cgo.m_assists = [.. cgo.m_assists ?? [], .. chara_magics.Select(made => made.obj)];
        FillMagicSet(magicset, chara_magics);
    }

    static void FillMagicSet(CharCtrl2.MagicSet magicset, List<init_magic> magics)
    {
        if (magicset.m_magics is not { Length: > 0 })
            magicset.m_magics = [.. magics.Select(made => made.obj.Get<MagicData>()!)];
    }
}
