/*
 * Fills the panels of the character detail with numbers and opens and closes the panel of the
 * character's own stats. SetUp runs initSub for the deck panel or initSubHome for the home panel,
 * depending on the mode. initSub computes the character's values once and shares them between
 * ShowValues, which adds the card's attack, and ShowOwnStats, which does not. It also fills the
 * booster slots, so another player's boosters must be read before that.
 */
using System.Collections;

namespace GlassTide;

public partial class Character_CharaDetail2
{
    /// <summary>The tween group that slides the stats panel out.</summary>
    const int SlideOut = 2;

    [Required] public Label m_name = null!, m_lv = null!, m_lvmax = null!, m_hp = null!, m_Sattack = null!, m_Nattack = null!, m_defence = null!;
    [Required] public Gauge m_exp_bar = null!;
    [Required] public speed_parts m_speedBar = null!;
    [Required] public dere_mode m_dereMode = null!;

    /// <summary>The panel of the character's stats without the card, and the area behind it that closes it.</summary>
    [Required] public TweenCtrl m_charaStateAria = null!;

    [Required] public SceneObject m_charaStateBack = null!;
    [Required] public Label m_charaStateName = null!, m_charaStateHP = null!, m_charaStateATK = null!, m_charaStateDEF = null!, m_charaStateSPD = null!;

    [Required] public Card m_HomeCard = null!;
    [Required] public SceneObject m_creditsRoot = null!;
    [Required] public Label m_creditsN = null!;

    /// <summary>
    /// Part of CanAct, so the detail cannot be left while the panel slides.
    /// </summary>
    bool IsStatePanelMoving => m_charaStateAria.IsRunning && m_charaStateAria.IsExec();

    [Message]
    public void OnClickCharaStateOpen()
    {
        if (!CanAct)
            return;
        // While this is active, OnLateUpdate keeps the back key of the detail off.
        m_charaStateBack.Active = true;
        m_charaStateAria.Play(TweenGroup.In);
    }

    [Message]
    public void OnClickCharaStateClose()
    {
        if (IsStatePanelMoving)
            return;
        m_charaStateAria.Play(SlideOut);
        m_charaStateBack.Active = false;
    }

    IEnumerator initSub(PersonalityInfo card)
    {
        // Without values for this character and level the panel stays unfilled, but SetUp still
        // goes on to the model.
        if (ParamWatcher.CulcCharaParam(card.m_cid, SelectIDInfo.plv, "") is not { } character)
            yield break;
        var reply = Json.Parse(TeamInfo.jsontext);
        // Holds for another player's character; an own one takes its experience from the team's
        // JSON instead.
        int exp = SelectIDInfo.pexp;
        if (IsOwn)
        {
            var entry = reply?.GetArray("charas")?.Items.LastOrDefault(chara => JsonUtil.GetString(chara, "mst_chara_id", "") == SelectIDInfo.pname);
            exp = JsonUtil.GetInt(entry, "chara_exp");
            ShowAffection(JsonUtil.GetInt(entry, "dp"), JsonUtil.GetInt(entry, "max_dp"));
        }
        else
            ReadOtherBoosters(reply);
        ShowLevel(exp);
        ShowValues(character, card);
        ShowOwnStats(character);
        foreach (var slot in m_boosters)
            yield return InitBoostCardCor(slot.m_position);
        UpdateBoostPower();
    }

    /// <summary>
    /// Not an iterator itself: the credits are set at the call, and only the returned art loading
    /// is waited for.
    /// </summary>
    IEnumerator initSubHome(PersonalityInfo card)
    {
        m_creditsRoot.Active = card.m_credits != "";
        m_creditsN.Text = CardFacts.CreditLines(card.m_credits);
        return CardShowcase.LoadArt(m_HomeCard, card.m_id, SelectIDInfo.speed, SelectIDInfo.clv, (int)SelectIDInfo.power, Card.ThumbTypeClass.ThumbType.FULL);
    }

    void ShowAffection(int points, int max)
    {
        m_dereMode.Owner.Active = true;
        // Whole percent, rounded down: 199 of 200 gives 99, so the bonuses, which need 100, wait
        // for a full gauge. A maximum of 0 gives 0 instead of a division by zero.
        m_dereMode.SetDere(max > 0 ? points * 100 / max : 0);
    }

    void ShowLevel(int exp)
    {
        // Without the setting the cap is -1 and shows as a dash.
        int cap = JsonUtil.GetInt(ParamWatcher.settings, "max_chara_lv", -1);
        m_lv.Text = $"{SelectIDInfo.plv}";
        m_lvmax.Text = cap < 0 ? "-" : $"{cap}";
        m_exp_bar.Value = ParamWatcher.mst_lvup_chara_array.Fill(SelectIDInfo.plv, exp);
    }

    void ShowValues(CharaInfo character, PersonalityInfo card)
    {
        m_name.Text = character.m_name;
        m_hp.Text = $"{character.m_hp}";
        // The fraction is cut after the addition: an offense of 100 and a card attack of 20.7 show
        // as 120.
        m_Sattack.Text = $"{(int)(character.m_offense + card.GetSAttack(SelectIDInfo.clv))}";
        m_Nattack.Text = $"{(int)(character.m_offense + card.GetNAttack(SelectIDInfo.clv))}";
        m_defence.Text = $"{character.m_defense}";
        m_speedBar.Show(SelectIDInfo.speed);
    }

    /// <summary>
    /// The attack here is the character's offense alone, and the speed is its own m_spd, not the
    /// SelectIDInfo.speed of the deck panel.
    /// </summary>
    void ShowOwnStats(CharaInfo character)
    {
        m_charaStateName.Text = character.m_name;
        m_charaStateHP.Text = $"{character.m_hp}";
        m_charaStateATK.Text = $"{character.m_offense}";
        m_charaStateDEF.Text = $"{character.m_defense}";
        m_charaStateSPD.Text = $"{character.m_spd}";
    }
}

/// <summary>A row of segments, one lit for each level of speed.</summary>
public class speed_parts : Component
{
    [Required] public Sprite[] m_speedParts = [];

    public void Show(int speed) => CardNum.ShowBars(m_speedParts, speed);
}
