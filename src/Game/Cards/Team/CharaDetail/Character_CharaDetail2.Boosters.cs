/*
 * Fills the booster slots of the shown character and runs the round trip through the card list. A
 * tap goes through ChooseBooster to OpenCardList, which covers the screen and hands the list the
 * character and the slot. The answer arrives in ReturnFromBoosterCardSelect, and ShowChoice
 * redraws that slot and uncovers the screen. In between, m_boosterReloading keeps CanAct false.
 * When the detail opens, initSub fills the slots through the same InitBoostCardCor.
 */
using System.Collections;
using System.Numerics;
using static GlassTide.Card.ThumbTypeClass;

namespace GlassTide;

// The card list writes a choice into BoosterDeck itself, and the opener saves it with the team when it is left.
public partial class Character_CharaDetail2
{
    [Required] public Booster[] m_boosters = [];
    [Required] public Label m_boosterPowerLabel = null!;

    /// <summary>A pose, as docs/figures.md lists them.</summary>
    const int HandOnHip = 1042;

    /// <summary>The boosters of another player's character.</summary>
    BoosterDeck.Chara? m_otherBooster;

    /// <summary>From the tap on a slot until the screen is uncovered again.</summary>
    bool m_boosterReloading;

    /// <summary>One slot.</summary>
    [SceneRecord]
    public class Booster
    {
        public string m_position = "";
        public Card m_card = null!;

        /// <summary>The invitation to tap an empty slot.</summary>
        public SceneObject m_touch = null!;
    }

    /// <summary>The card list's answer for a booster slot.</summary>
    public class BoosterCardSelectResult
    {
        public bool m_cancel;
        public string m_mst_chara_id = "", m_position = "", m_persona_id = "";
    }

    /// <summary>
    /// Own boosters are looked up at each read, so a new choice shows without a copy to refresh.
    /// For another player this is null until ReadOtherBoosters finds an entry.
    /// </summary>
    BoosterDeck.Chara? Boosters => IsOwn ? BoosterDeck.GetChara(SelectIDInfo.pname) : m_otherBooster;

    [Message] public void OnClickBoosterCard_Costume() => ChooseBooster(BoosterDeck.POS_COSTUME);

    [Message] public void OnClickBoosterCard_HP1() => ChooseBooster(BoosterDeck.POS_HP1);

    [Message] public void OnClickBoosterCard_HP2() => ChooseBooster(BoosterDeck.POS_HP2);

    [Message]
    public void ReturnFromBoosterCardSelect(BoosterCardSelectResult? result)
    {
        JoinShortcuts();
        // A cancelled or missing answer still runs ShowChoice, with an empty position, because
        // only that uncovers the screen and frees the buttons.
        StartTask(ShowChoice(result is { m_cancel: false } ? result.m_position : ""));
    }

    /// <summary>
    /// Takes the last entry with the owner's id. Without one, m_otherBooster stays null, the slots
    /// stay empty and the power reads 0.
    /// </summary>
    void ReadOtherBoosters(Json? reply)
    {
        if (CardFacts.OtherPlayers(reply).LastOrDefault(player => JsonUtil.GetInt(player, "user_id") == SelectIDInfo.pID) is { } entry)
            m_otherBooster = new() { m_mst_chara_id = SelectIDInfo.pname, m_personas = BoosterDeck.ReadBoosters(entry) };
    }

    IEnumerator InitBoostCardCor(string position)
    {
        // An unknown position, such as the empty one of a cancelled choice, changes nothing.
        if (m_boosters.LastOrDefault(slot => slot.m_position == position) is not { } slot)
            yield break;
        var booster = Boosters?.GetPersona(position);
        string id = booster?.m_mst_persona_id ?? "";
        slot.m_card.Owner.Active = id != "";
        slot.m_touch.Active = id == "" && IsOwn;
        if (booster == null || id == "")
            yield break;
        int level = ParamWatcher.mst_lvup_persona_array.GetLvInExp(booster.m_exp, 1);
        int speed = ParamWatcher.mst_lvup_persona_spd_array.GetLvInExp(booster.m_spd_exp, 1);
        int power = (int)TeamInfo.GetCardPower(id, level);
        // The same card as before only gets new numbers; its art is loaded just for a different
        // id.
        if (slot.m_card.m_mst_persona_id == id)
            slot.m_card.InitInfo2(id, speed, level, power, Card.NoPoint, false);
        else
            yield return CardShowcase.LoadArt(slot.m_card, id, speed, level, power, ThumbType.MID);
    }

    void UpdateBoostPower() => m_boosterPowerLabel.Text = $"{Boosters?.GetBoostHP() ?? 0}";

    void ChooseBooster(string position)
    {
        // OpenCardList relies on the card list's instance, so the tap is dropped while there is
        // none.
        if (m_mode is Mode.Deck or Mode.Direct && CanAct && Character_CardSelect.s_inst)
            StartTask(OpenCardList(position));
    }

    IEnumerator OpenCardList(string position)
    {
        // Set before the wait for the cover, so that a second tap meanwhile fails CanAct.
        m_boosterReloading = true;
        yield return CardWindows.CoverScreen();
        var list = Character_CardSelect.s_inst!;
        Character_CardSelect.s_ListMode = Character_CardSelect.ListMode.LM_BOOSTERDECK;
        list.SetBoosterParam(new() { m_teamMemberIndex = SelectIDInfo.teamMemberIndex, m_mst_chara_id = SelectIDInfo.pname, m_position = position });
        list.UICameraON(Character_CardDetail.CardDetailTutorialMode.CTM_NORMAL);
        // Hidden only now, behind the covered screen, so the figures do not vanish in view.
        ShowModels(false);
    }

    /// <param name="position">Empty after a cancelled choice.</param>
    IEnumerator ShowChoice(string position)
    {
        ShowModels(true);
        yield return null;
        // Only the costume slot changes the figure: InitCharaModelCor prefers the booster's
        // costume to that of the worn card. HP slots skip the reload.
        if (position == BoosterDeck.POS_COSTUME)
        {
            yield return InitCharaModelCor();
            PresentClothes();
        }
        yield return InitBoostCardCor(position);
        UpdateBoostPower();
        Loader.FadeIn(CardWindows.FadeTime);
        while (Loader.IsFadeExec())
            yield return null;
        m_boosterReloading = false;
    }

    /// <summary>The figure may have been turned away.</summary>
    void PresentClothes()
    {
        m_CharaCameraRoot.Owner.LocalRotation = Quaternion.Identity;
        if (m_CharaPostion.GetBelow<CharMotionCtrl_c>(inactiveToo: true) is not { } body)
            return;
        body.Enabled = true;
        body.SetPose(HandOnHip);
    }

    void ShowModels(bool isShown)
    {
        m_CharaRoot.Active = isShown;
        m_Chara2DRoot.Active = isShown;
    }
}
