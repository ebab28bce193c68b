/*
 * Fills the sub card editor with one main card: its art, level and stats, the main character's
 * model, and the card and model in each slot. The coroutine initSub, started by init, drives the
 * rest and waits for each piece of art and each model in turn. ShownCard first brings an owned
 * card and another player's card into the same form, so the later steps need not tell them apart.
 * The costume choice is set last, from the edit flag and the slots' sub cards.
 */
using System.Collections;
using static GlassTide.Card.ThumbTypeClass;
using PartyMode = GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

public partial class Sub_Member
{
    [Required] public Label m_MainNaem = null!;

    /// <summary>The character's own stats, and what the sub cards add.</summary>
    [Required] public Label m_mainHP = null!, m_mainATK = null!, m_mainDEF = null!, m_subHP = null!, m_subATK = null!, m_subDEF = null!;

    /// <summary>Tells how a costume is chosen, while one can be.</summary>
    [Required] public SceneObject CostumeHint = null!;

    /// <summary>The values of the main card, whoever owns it.</summary>
    readonly record struct Shown(string Id, int Level, int MaxLevel, int Exp, int Power, int Speed, int CharaLevel);

    /// <summary>
    /// Without an owned card the values come from the statics that the card detail filled, and the
    /// character level is worked out from the experience in s_pexp.
    /// </summary>
    static Shown ShownCard => MainCard is { } own
        ? new(own.name, own.Level, own.MaxLevel, own.Exp, own.Power, own.Speed, own.charaLv)
        : new(s_cname ?? "", s_clv, s_MaxLevel, s_cexp, s_power, s_speed, ParamWatcher.mst_lvup_chara_array.GetLvInExp(s_pexp, 1));

    /// <summary>The master id of the card in the character's costume booster slot; null or empty for none.</summary>
    static string? CostumeBooster()
    {
        if (MainCard is { } own)
            return BoosterDeck.GetCostumePersonaId(own.charaname);
        // Only in these list modes is the player looked up in TeamInfo.jsontext; in the others
        // OtherPlayers gets null.
        bool listsPlayers = Mission_SupportSelect2.s_ListMode
            is PartyMode.LM_SUPPORT or PartyMode.LM_FRIENDLIST or PartyMode.LM_FRIENDREQUEST or PartyMode.LM_FRIENDREQUEST_FROMTOP;
        var players = CardFacts.OtherPlayers(listsPlayers ? Json.Parse(TeamInfo.jsontext) : null);
        var support = SupportInfo.ReadJson(players.FirstOrDefault(player => JsonUtil.GetInt(player, "user_id") == s_selectSupport));
        // If several boosters sit in the costume position, the last one counts. No match at any
        // step gives null.
        return support?.m_boosters?.LastOrDefault(booster => booster.m_position == BoosterDeck.POS_COSTUME)?.m_mst_persona_id;
    }

    /// <summary>A sub card without a model would change nothing in battle.</summary>
    static bool LendsCostume(int slot) => PersonalityInfo.Find(SubCardIn(slot)?.m_mst_subpersona_id) is { m_sdmodel_id.Length: > 0 };

    IEnumerator initSub()
    {
        isLoad = true;
        var shown = ShownCard;
        var card = PersonalityInfo.Find(shown.Id);
        // The choice brought back from the card list goes in before anything reads the slots, so
        // that stats, art and models include it.
        ApplyPendingChoice();
        ReadSlots();
        // With m_subEequip at 1, slot 0 shows and slot 1 is hidden. Without a card record the
        // comparison with null is false, which hides every slot.
        foreach (var (index, slot) in SUBCards.Index())
            slot.m_CardRoot.Active = index < card?.m_subEequip;
        if (card != null)
        {
            ShowValues(card, shown);
            yield return LoadArt(m_Card, shown.Id, shown.Speed, shown.Level, shown.Power, ThumbType.FULL);
            yield return ShowMainCharacter(card);
            for (int slot = 0; slot < Math.Min(card.m_subEequip, SUBCards.Length); slot++)
                yield return ShowSlot(slot);
        }
        ShowCostumeChoice();
        Present(card);
        SwitchSDCharasCamera(true);
        Loader.FadeIn(CardWindows.FadeTime);
        yield return null;
        // Cleared a frame after the fade-in is requested; until then IsBusy blocks controls and
        // the back key. An early exit added above must clear it too.
        isLoad = false;
    }

    void ShowValues(PersonalityInfo card, Shown shown)
    {
        float progress = ParamWatcher.mst_lvup_persona_array.Fill(shown.Level, shown.Exp);
        ShowLevel(shown.Level, shown.MaxLevel, CardFacts.MaxLevelColour(card, shown.MaxLevel), progress);
        var character = ParamWatcher.CulcCharaParam(card.m_cid, shown.CharaLevel, "");
        m_mainHP.Text = $"{character?.m_hp ?? 0}";
        m_mainATK.Text = $"{character?.m_offense ?? 0}";
        m_mainDEF.Text = $"{character?.m_defense ?? 0}";
        CardFacts.Stats added = default;
        // Empty slots, and sub cards whose id has no record, add nothing.
        for (int slot = 0; slot < SUBCards.Length; slot++)
            if (SubCardIn(slot) is { } sub && PersonalityInfo.Find(sub.m_mst_subpersona_id) is { } info)
                added += CardFacts.StatsOf(info, sub.m_level);
        m_subHP.Text = $"+{added.Hp}";
        m_subATK.Text = $"+{added.Attack}";
        m_subDEF.Text = $"+{added.Defence}";
    }

    IEnumerator ShowMainCharacter(PersonalityInfo card)
    {
        m_MainNaem.Text = ParamWatcher.GetName(card.m_cid);
        // The costume booster's card decides the costume; if none is found, the main card does.
        string costume = (PersonalityInfo.Find(CostumeBooster()) ?? card).m_cosId;
        return SDCharas[0].Show(ParamWatcher.mst_costume_array[costume]?.sdmodel_id);
    }

    IEnumerator ShowSlot(int index)
    {
        var slot = SUBCards[index];
        var sub = SubCardIn(index);
        var info = PersonalityInfo.Find(sub?.m_mst_subpersona_id);
        slot.m_Card.Owner.Active = info != null;
        // A sub card without a record counts as an empty slot here, but the invitation to tap also
        // needs edit mode.
        slot.m_touch.Active = info == null && s_isEdit;
        slot.m_naem.Text = info == null ? "" : ParamWatcher.GetName(CardFacts.CharacterOf(info.m_id));
        if (sub == null || info == null)
            yield break;
        yield return LoadArt(slot.m_Card, info.m_id, speed: 0, sub.m_level, power: 0, ThumbType.MID);
        // Model 0 is the main character, so slot 0 uses model 1.
        yield return SDCharas[index + 1].ShowSubCard(info);
    }

    void ShowCostumeChoice()
    {
        bool hasChoice = s_isEdit && MainCard != null && Enumerable.Range(0, SUBCards.Length).Any(LendsCostume);
        CostumeHint.Active = hasChoice;
        // Stays on when a costume is already chosen, even if nothing can be changed.
        selgo.Active = hasChoice || selectCostumedIndex != None;
        // Place 2 asks slot 1. The test for place 0 comes first, so that LendsCostume is not
        // called with -1.
        foreach (var (place, model) in SDCharas.Index())
            model.m_touch!.Active = hasChoice && (place == 0 || LendsCostume(place - 1));
        setCharaSelectObjectPstion(selectCostumedIndex);
    }
}
