/*
 * Keeps the magics of the unit and its assist cards, and answers questions about them. InitDeck
 * sorts a set's array into the normal, special, synchro and partner roles, which the getters read,
 * so they find a magic only after it has run. TermDeck and TermAssistDeck empty the sets again.
 * Master data for each magic is cached by id, and the costs, combo ratios and rough attack powers
 * are worked out from the roles, that cache and the model's card.
 */
namespace GlassTide;

public partial class CharCtrl2
{
    [NotAuthored] public MagicSet m_magicSet = new();

    /// <summary>One set for each sub card, by the card's position word.</summary>
    [NotAuthored] public Dictionary<string, MagicSet> m_assistSet = [];

    /// <summary>
    /// Filled on demand by AddMagicInfo and kept when the decks are emptied. An id that is not
    /// found is not stored, so the next request searches again.
    /// </summary>
    readonly Dictionary<string, MagicInfo> m_magicInfoDic = [];

    public void InitMagicSet(MagicSet set)
    {
        // A missing array counts as empty, and empty slots are skipped.
        foreach (var magic in set.m_magics ?? [])
            if (magic)
                magic.Init();
    }

    /// <summary>Sorts the set's magics into their roles.</summary>
    public void InitDeck(MagicSet set)
    {
        // Returns before the roles are cleared, so a set without magics keeps the roles it had.
        if (set.m_magics is not { Length: > 0 })
            return;
        // Needed because ??= below would otherwise keep the special and normal magic of an earlier
        // sort.
        ClearRoles(set);
        foreach (var magic in set.m_magics)
        {
            if (!magic)
                continue;
            // The first special and the first normal magic win, but the last synchro and the last
            // partner. Normals A and B followed by partners C and D leave A and D in the roles.
            if (magic.IsSpecial)
                set.m_magicSp ??= magic;
            else if (magic.IsSynchro)
                set.m_magicSynchro = magic;
            else if (magic.IsPartner)
                set.m_magicPartner = magic;
            else
                set.m_magicN ??= magic;
            // Done even for a magic that got no role.
            AddMagicInfo(magic.m_id);
        }
    }

    public void TermDeck() => ClearSet(m_magicSet);

    public void TermAssistDeck()
    {
        // The sets stay in the dictionary under their position words, but empty, so the getters
        // return null.
        foreach (var set in m_assistSet.Values)
            ClearSet(set);
    }

    /// <summary>
    /// Searches the whole array, so it also finds a magic that got no role.
    /// </summary>
    public MagicData? GetMagic(string? magicId) => m_magicSet.m_magics?.FirstOrDefault(magic => magic && magic.m_id == magicId);

    public MagicData? GetNormalMagic() => m_magicSet.m_magicN;

    public MagicData? GetSpecialMagic() => m_magicSet.m_magicSp;

    public MagicData? GetSynchroMagic() => m_magicSet.m_magicSynchro;

    public CASequence? GetSpecialMagicSeq() => SequenceOf(m_magicSet.m_magicSp);

    public CASequence? GetSynchroMagicSeq() => SequenceOf(m_magicSet.m_magicSynchro);

    public CASequence? GetPartnerMagicSeq() => SequenceOf(m_magicSet.m_magicPartner);

    /// <summary>
    /// An unknown position word gives null, the same as a set without that role.
    /// </summary>
    public MagicData? GetAssistNormalMagic(string no) => m_assistSet.GetValueOrDefault(no)?.m_magicN;

    public MagicData? GetAssistSpecialMagic(string no) => m_assistSet.GetValueOrDefault(no)?.m_magicSp;

    public MagicData? GetAssistSynchroMagic(string no) => m_assistSet.GetValueOrDefault(no)?.m_magicSynchro;

    /// <summary>
    /// Changes only the role. The magic is not added to m_magics, so GetMagic does not find it
    /// there.
    /// </summary>
    public void SetSpecialMagicForTest(MagicData? magic) => m_magicSet.m_magicSp = magic;

    /// <summary>
    /// Does not look at the SP; the cost is asked for separately.
    /// </summary>
    public bool IsSpecialMagicUsable() => !m_specialMagicForbidden && m_magicSet.m_magicSp;

    /// <summary>The SP bars that the special costs.</summary>
    public int GetSpecialMagicGaugeUseCount() => m_magicSet.m_magicSp ? GetMagicInfo(m_magicSet.m_magicSp.m_id)?.m_useSpGauge ?? 0 : 0;

    /// <summary>The SP bars that the special costs within a chain.</summary>
    public int GetSpecialMagicGaugeUseCountForCombo() => m_magicSet.m_magicSp ? ModelCard?.m_comboSpGaugeCount ?? 0 : 0;

    public void AddMagicInfo(string mst_magic_id)
    {
        if (!m_magicInfoDic.ContainsKey(mst_magic_id) && MagicInfo.Find(mst_magic_id) is { } info)
            m_magicInfoDic[mst_magic_id] = info;
    }

    public MagicInfo? GetMagicInfo(string mst_magic_id)
    {
        // Fills the cache first, so callers need not register an id before asking.
        AddMagicInfo(mst_magic_id);
        return m_magicInfoDic.GetValueOrDefault(mst_magic_id);
    }

    /// <summary>
    /// Without a card for the model the ratio is a neutral 1.
    /// </summary>
    public float GetComboDamageRatioN() => ModelCard?.GetNComboRatio(m_param.m_cardLv) ?? 1;

    public float GetComboDamageRatioS() => ModelCard?.GetSComboRatio(m_param.m_cardLv) ?? 1;

    public float GetComboDamageRatioP() => ModelCard?.GetPComboRatio(m_param.m_cardLv) ?? 1;

    public CharaInfo.StatusScope[]? GetComboDamageRatioScopeN() => ModelCard?.m_normalMagic?.m_comboRateScope;

    public CharaInfo.StatusScope[]? GetComboDamageRatioScopeS() => ModelCard?.m_specialMagic?.m_comboRateScope;

    /// <summary>
    /// The P scope is read from the card's synchro magic.
    /// </summary>
    public CharaInfo.StatusScope[]? GetComboDamageRatioScopeP() => ModelCard?.m_synchroMagic?.m_comboRateScope;

    /// <summary>
    /// The cast cuts off any fraction: an offense of 100 and a card power of 12.9 give 112. Without
    /// a normal magic the bare offense is returned, while the special's counterpart returns 0.
    /// </summary>
    public int GetAboutNormalAttackPower() => m_magicSet.m_magicN ? m_offense + (int)BattleCtrlParam2.GetCardPow(m_magicSet.m_magicN) : m_offense;

    public int GetAboutSpecialAttackPower() => m_magicSet.m_magicSp ? m_offense + (int)BattleCtrlParam2.GetCardPow(m_magicSet.m_magicSp) : 0;

    /// <summary>
    /// A partner magic does not count as special, so DoAction plays the Attack voice for an enemy
    /// that uses one.
    /// </summary>
    static bool IsSpecialMove(MagicData magic) => magic.IsSpecial || magic.IsSynchro;

    static CASequence? SequenceOf(MagicData? magic) => magic ? magic.seq : null;

    static void ClearSet(MagicSet set)
    {
        // The set object itself survives, so m_magicSet can be read after TermDeck without a null
        // check.
        ClearRoles(set);
        set.m_magics = null;
    }

    static void ClearRoles(MagicSet set)
    {
        set.m_magicN = null;
        set.m_magicSp = null;
        set.m_magicSynchro = null;
        set.m_magicPartner = null;
    }
}
