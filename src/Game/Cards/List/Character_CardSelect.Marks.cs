/*
 * Works out what a card cell displays beyond its picture (veil, tick, equip mark, lock) and fills
 * the skill and magic panels for a chosen card. SetCardDeco applies the marks to one cell, when
 * the cell enters the view and again through RefreshCells; what it shows depends on s_ListMode,
 * the ticks on the cards and the remembered choice. The panels go through ShowInfoOf, which picks
 * one by the controls of the current mode. They write to m_skillRoot and m_spRoot, which
 * returnPowUp points at the list's own objects.
 */
using static GlassTide.Character_CardSelect.ListMode;
using static GlassTide.OwnedCards;
using static GlassTide.PersonalityInfo;
using static GlassTide.TeamInfo;
using static GlassTide.TeamInfo.MemberCards;

namespace GlassTide;

// The marks of a cell follow from the state of the selection alone: whoever changes that state calls RefreshCells.
public partial class Character_CardSelect
{
    [Required] public SceneObject m_skillRootGO = null!, m_spRootGO = null!;

    /// <summary>The panels that are filled: the list's own, or those of the power-up screen.</summary>
    [NotAuthored] public skill_root? m_skillRoot, m_spRoot;

    /// <summary>Where a card is in use: "デッキ 1, 3", a booster slot, or else the name of its character.</summary>
    public static string GetCardEquipPositionStr(MemberCards? mc)
    {
        if (mc == null)
            return "";
        // Deck numbers count from 0 but are shown from 1, so decks 2, 0 and 0 read "1, 3".
        // Distinct is needed because several members of one deck may match.
        var decks = Team.m_TeamMembers
            .Where(member => member.Type == NormalDeck && member.Card == mc.ID && member.DeckNo >= 0 && member.DeckNo < s_DeckMaxCount)
            .Select(member => member.DeckNo + 1).Distinct().Order().ToList();
        if (decks.Count > 0)
            return $"{LocalizationText.GetString("deck_str")} {string.Join(", ", decks)}";
        // A wearer whose position is none of these three falls through to the character's name.
        if (BoosterDeck.CheckEquiped(mc.ID) is { } wearer
            && wearer.CheckEquipedPosition(mc.ID) is BoosterDeck.POS_COSTUME or BoosterDeck.POS_HP1 or BoosterDeck.POS_HP2)
        {
            string? slot = LocalizationText.GetString("boost_deck_pos_" + wearer.CheckEquipedPosition(mc.ID));
            return $"{ParamWatcher.GetShortName(wearer.m_mst_chara_id)} {slot}";
        }
        return ParamWatcher.GetShortName(mc.charaname);
    }

    /// <summary>Shows a card's skill. Without one the panel stays empty.</summary>
    public void SkilInfoSet(MemberCards? mc, int index)
    {
        if (!m_skillRoot)
            return;
        // Cleared before the checks, so a card without a skill doesn't leave the previous card's
        // text standing.
        m_skillRoot.Clear();
        if (mc == null || SkillInfo.Find(mc.m_pi?.m_skillId) is not { } skill)
            return;
        int level = ParamWatcher.GetPersonaSkillLvInExp(mc.SkilExp, 1);
        m_skillRoot.Show(mc, index, $"{level}/{SkillLvMax}", GetCardSkilFomatedText(skill.m_id, level));
        m_skillRoot.m_icon.Owner.Active = skill.m_is_all_wave != 0;
    }

    /// <summary>Shows a sub card's special magic. Without one the panel stays hidden.</summary>
    public void SPInfoSet(MemberCards? mc, int index)
    {
        if (!m_spRoot)
            return;
        // Hidden first and shown again only once both the special and its magic are found, so each
        // early return leaves it hidden.
        m_spRoot.Owner.Active = false;
        m_spRoot.Clear();
        if (mc?.m_pi?.m_specialMagic is not { } special || MagicInfo.Find(special.m_id) is not { } magic)
            return;
        // The cast cuts the fraction off: 187.5 is shown as 187.
        int attack = (int)(magic.m_pow * special.CalcAttackRatio(mc.Level));
        m_spRoot.Owner.Active = true;
        m_spRoot.Show(mc, index, magic.m_name.Replace(s_replaceMetaString, "\n"), GetMagicText(magic, $"{attack}", special, mc.Level));
    }

    /// <summary>Takes the list's own panels again, after the power-up screen has lent it others.</summary>
    public void returnPowUp()
    {
        m_skillRoot = m_skillRootGO.Get<skill_root>();
        m_spRoot = m_spRootGO.Get<skill_root>();
    }

    /// <summary>
    /// Magic takes precedence over skill; a mode with neither control leaves both panels as they
    /// are.
    /// </summary>
    void ShowInfoOf(MemberCards? card, int index)
    {
        if (Look.Has(Shows.Magic))
            SPInfoSet(card, index);
        else if (Look.Has(Shows.Skill))
            SkilInfoSet(card, index);
    }

    void ClearInfoPanels()
    {
        SkilInfoSet(null, -1);
        SPInfoSet(null, -1);
    }

    /// <summary>
    /// Positions without a cell need nothing here: SetDispCard decorates a cell when it scrolls
    /// into view.
    /// </summary>
    void RefreshCells()
    {
        foreach (var cell in dicDispCards.Values)
            SetCardDeco(cell);
    }

    /// <summary>
    /// The cell's Position must be a valid index into lstCards, so cells have to be released before
    /// the list is emptied, as ClearDispCard does.
    /// </summary>
    void SetCardDeco(card_setting cs)
    {
        var card = lstCards[cs.Position];
        cs.ShowVeil(IsVeiled(card));
        cs.ShowTick(HasTick(card));
        ShowEquipMark(cs.m_cardBase, card);
        // In the collection isLock stands for "obtained", so it drives another mark there.
        // Elsewhere a point card passes null instead of a lock state.
        if (IsCollection)
            cs.ShowObtained(card.isLock);
        else
            cs.ShowLock(cs.isPointCard ? null : card.isLock);
    }

    /// <summary>
    /// The rule differs by mode. In LM_MATERIAL, for example, two ticked ordinary cards veil the
    /// point cards, while a ticked point card veils all cards of another kind.
    /// </summary>
    bool IsVeiled(MemberCards card)
    {
        bool isInUse = card.PowerUpIndex == InUse;
        return s_ListMode switch
        {
            LM_NORMAL => isInUse && (tutoProg != null || card.ID == EditedMember?.CardOrDefault || IsBooster(card)),
            LM_FROMCHARALIST => isInUse && (card.ID == EditedMember?.CardOrDefault ? !isNewSelectDef : IsBooster(card)),
            LM_HOMENORMAL or LM_FROMHOMECHARALIST => isInUse,
            LM_MASTER or LM_PROPERTYSELECT or LM_SUB_MAIN or LM_SUB_MASTER => card.No != oldCheckIdx && card.IsTicked,
            LM_MATERIAL or LM_SALE or LM_EXCHANGE or LM_DEPOTIN => isInUse || IsExcludedByPointCard(card),
            LM_BOOSTERDECK => isInUse && !IsInEditedBoosterSlot(card),
            LM_SUB_NORMAL => IsCarried(card) && card.No != Sub_Member.s_selectSubPersonaIDIndexs.ElementAtOrDefault(subSelectNoFromSubMember),
            _ => false,
        };
    }

    /// <summary>A point card is used as material alone: it excludes all other cards, and they exclude it.</summary>
    bool IsExcludedByPointCard(MemberCards card) => m_isSelectMaterialPointCard == PersonaType.None
        ? card.m_pi!.IsPointCard && selectCount > 0
        : PointKind(card) != m_isSelectMaterialPointCard;

    /// <summary>
    /// For a slot or a base the earlier choice, oldCheckIdx, keeps its tick beside the new one. For
    /// a depot, card.No is an index into the depot's own list.
    /// </summary>
    bool HasTick(MemberCards card) => Picking switch
    {
        Picks.ForSlot or Picks.Base => card.No == oldCheckIdx || card.IsTicked,
        Picks.Many => card.IsTicked,
        Picks.Stored => mCardDepotManager.lstAllDepotPersonas[card.No].IsTicked,
        _ => false,
    };

    static void ShowEquipMark(Card widget, MemberCards card)
    {
        bool isInUse = card.PowerUpIndex == InUse;
        // A "when" guards its whole label, so a card that isn't in use drops to the default. That
        // branch must still call SetEquip, since a reused cell would otherwise keep the mark of
        // its former card.
        switch (s_ListMode)
        {
            case LM_NORMAL or LM_FROMCHARALIST or LM_BOOSTERDECK when isInUse:
            case LM_MASTER or LM_PROPERTYSELECT or LM_SUB_MAIN when isInUse && !card.isHomeOnly:
                widget.SetEquip(true, GetCardEquipPositionStr(card), false);
                break;
            case LM_MATERIAL or LM_SALE or LM_EXCHANGE or LM_DEPOTIN when isInUse:
                widget.SetEquip(true, card.isHomeOnly ? "" : GetCardEquipPositionStr(card), Team.m_homeDeckCardsList.Contains(card.ID));
                break;
            case LM_HOMENORMAL or LM_FROMHOMECHARALIST:
                widget.SetEquip(isInUse, "", false);
                break;
            default:
                widget.SetEquip(ListsSubCards && IsCarried(card), "", false);
                break;
        }
    }
}
