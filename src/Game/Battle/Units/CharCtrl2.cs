namespace GlassTide;

/// <summary>
/// One fighter on the battle field, on either side. An action's result is computed and applied to HP when the action starts; the hit
/// only plays the stored result back.
/// <list type="bullet">
/// <item>CharCtrl2.cs: identity, stats, life flags, small queries and the hooks</item>
/// <item>CharCtrl2.Terms.cs: the conditions of a fighter: fallen, dying, helpless ...</item>
/// <item>CharCtrl2.Types.cs, CharCtrl2.RecvActionResult.cs: nested enums and records</item>
/// <item>CharCtrl2.Setup.cs: from fighter parameters to a ready unit</item>
/// <item>CharCtrl2.Stage.cs: what a wave start, a retry and a revival keep and reset</item>
/// <item>CharCtrl2.Magics.cs: the own and the assist magic sets</item>
/// <item>CharCtrl2.ActiveTime.cs: the gauge, touches and the enemy action script</item>
/// <item>CharCtrl2.Targets.cs: whom a magic hits</item>
/// <item>CharCtrl2.Results.cs, .Results.Attack.cs, .Results.SubStatus.cs: what an action does to each target</item>
/// <item>CharCtrl2.Reactions.cs: playing results back, direct HP changes, revival</item>
/// <item>CharCtrl2.Status.cs, .Status.Slots.cs, .Status.Guards.cs: status effects</item>
/// <item>CharCtrl2.Passives.cs, .Skills.cs, .Traits.cs: passive abilities and status scopes, skills, traits</item>
/// <item>CharCtrl2.Death.cs: death, escape and transformation</item>
/// <item>CharCtrl2.Movement.cs, .Model.cs: entrances and exits; the model, its effects and the overlay</item>
/// <item>CharCtrl2.Drops.cs: what an enemy leaves behind</item>
/// <item>CharCtrl2.Json.cs: data for the script pages and the resume record</item>
/// </list>
/// </summary>
public partial class CharCtrl2 : Component
{
    public string m_cid = "";

    /// <summary>Unique within the battle; and the index in its side's array.</summary>
    public int m_uid, m_tid;

    public bool m_playerSide, m_leader;
    public GuestType m_guest;
    [NotAuthored] public BattleInfo2.Character m_param = null!;
    [NotAuthored] public SDModel? m_model;
    [NotAuthored] public CharaUIBase2? m_ui;
    [NotAuthored] public SceneObject? m_captain_mark;

    public int m_posNo;

    /// <summary>Names the unit for pages and resume records: "P3", or "W2E1" for enemy 1 of wave 2.</summary>
    public string m_posIdStr = "";

    public int m_hp = -1, m_hpmax = -1;
    public int m_baseHP, m_baseOffense, m_baseDefense, m_baseAgi;
    public int m_boostHP, m_subAddHp, m_subAddAtk, m_subAddDef;
    public int m_offense, m_defense, m_agi;
    public PersonalityInfo.Element m_element;
    public int m_elementChangeNo;
    public float m_elementUp = 1, m_elementDown = 1;

    /// <summary>Factors that the script pages set.</summary>
    public float m_js_atk = 1, m_js_def = 1, m_js_spd = 1;

    /// <summary>The action that kills the unit, or <see cref="NoAction"/>.</summary>
    public int m_deadActionNo = NoAction;

    /// <summary>The death has begun; it was reported to the pages; its animation has ended.</summary>
    public bool m_die, m_dieForAdv, m_down;

    public bool m_overkilled, m_escaped, m_escapeSign, m_diedByStatus, m_vanished;

    /// <summary>The unit is in its attack pose.</summary>
    public bool b_attack;

    public int m_cntSpecial, m_cntTouch, m_cntSoloTouch, m_cntLinkTouch;
    public long m_damageTotal;

    public const int NoAction = -1;

    public string cid { get => m_cid; set => m_cid = value; }
    [NotAuthored] public BattleInfo2.Character param { get => m_param; set => m_param = value; }
    public string dispName => m_param?.m_dispName ?? "";
    public int hpmax => m_hpmax;
    public int hp => m_hp;
    public int agi => m_agi;
    public int offense => m_offense;
    public int defense => m_defense;
    public PersonalityInfo.Element element => m_element;
    public float elementUp => m_elementUp;
    public float elementDown => m_elementDown;
    public float js_atk { get => m_js_atk; set => m_js_atk = value; }
    public float js_def { get => m_js_def; set => m_js_def = value; }
    public float js_spd { get => m_js_spd; set => m_js_spd = value; }
    public int deadActionNo => m_deadActionNo;
    public bool dere => m_param != null && !IsMonolith() && m_param.dere;
    public string posId => m_posIdStr;
    public string voiceDataName => m_param?.voiceName ?? "";
    public bool dieForAdv { get => m_dieForAdv; set => m_dieForAdv = value; }
    public bool overkilled { get => m_overkilled; set => m_overkilled = value; }
    public int mvpScore => m_cntSpecial;
    public string enemyId => m_playerSide ? "" : m_param?.enemyId ?? "";
    public bool escaped => m_escaped;
    public bool escapeSign => m_escapeSign;
    public bool diedByStatus => m_diedByStatus;

    /// <summary>The auto-play has made its decision for the current full gauge.</summary>
    public bool aiActionInit { get; set; }

    public float aiActionWait { get; set; }
    public int aiSortVal { get; set; }

    [NotAuthored]
    public int posNo
    {
        get => m_posNo;
        set
        {
            m_posNo = value;
            _SetPosID();
        }
    }

    public bool IsBoss => !m_playerSide && m_param != null && m_param.isBoss != 0;
    public bool IsLastBoss => !m_playerSide && m_param is { isBoss: 2 };

    PersonalityInfo? ModelCard => m_model ? m_model.m_pinfo : null;
    float SideHpRate => m_playerSide ? Quest.hpRateP : Quest.hpRateE;
    float HpPercent(int hitPoints) => hitPoints * 100f / m_hpmax;

    static BattleCtrl2 Fight => BattleCtrl2.s_inst!;
    static BattleInfo2 Quest => BattleInfo2.s_inst!;
    static BattleUI2 Hud => BattleUI2.s_inst!;
    static bool IsMultiDeck => BattleInfo2.s_inst is { deckType: BattleInfo2.DeckType.Multi };

    public CharaInfo.Type GetCharaType() => m_param?.m_charaType ?? CharaInfo.Type.Human;

    public bool IsMonolith() => GetCharaType() == CharaInfo.Type.Monolith;

    public bool isDeadTransform() => !string.IsNullOrEmpty(m_param?.info?.m_change_enemy_id);

    public bool IsCaptain() => m_param is { isCaptain: 1 };

    public bool IsHalt() => m_param?.info is { m_isHalt: true };

    public bool IsRaidBoss() => !m_playerSide && m_param is { isRaidBoss: not 0 };

    public int GetCardLv() => Math.Max(m_param?.m_cardLv ?? 1, 1);

    public int GetLevel() => Math.Max(m_param?.m_lv ?? 1, 1);

    public int GetCardLimitbreakCnt() => m_param?.m_limitbreakCnt ?? 0;

    public PersonalityInfo.Rarity GetMainCardRarity() => m_param?.GetPersonality("")?.m_rarity ?? PersonalityInfo.Rarity.N;

    public string GetAlias() => m_param?.GetAlias() ?? "";

    public string GetScopeKey() => m_param?.GetScopeKey() ?? "";

    public string GetMemberId() => m_param?.GetMemberId() ?? m_cid;

    public SkillInfo? GetSkill() => m_param?.GetSkill();

    public SkillInfo? GetSpecialSkill() => m_param?.GetSpecialSkill();

    public TokuseiInfo? GetTokusei() => m_param?.GetTokusei();

    public float GetHPf() => m_hpmax == 0 ? 0 : (float)m_hp / m_hpmax;

    public int SetHP(int hp) => m_hp = ClampHP(hp);

    public void SetOffenseForTutorial(int v) => m_offense = v;

    public void SetDefenseForTutorial(int v) => m_defense = v;

    public void SetAgiForTutorial(int v) => m_agi = v;

    protected override void OnCreated()
    {
        m_look = Get<FighterLook>();
        if (IsMultiDeck)
            m_appliedSkillsForSpecial = [];
    }

    protected override void OnStarted() => m_SDCH_move = FindChildForSDCHMove();

    protected override void OnUpdate()
    {
        UpdateMovement();
        UpdateTurn();
        UpdateReadyEffect();
        UpdateDeathEnd();
        UpdateDropDelay();
        UpdateTouchPulse();
        UpdateIdleAura();
    }

    protected override void OnLateUpdate() => UpdateCharaUI();

    protected override void OnDestroyed()
    {
        if (m_captain_mark)
            m_captain_mark.Destroy();
        TermDeck();
        TermAssistDeck();
        m_assistSet.Clear();
        m_magicInfoDic.Clear();
        ClearResults();
        m_haveDrop.Clear();
        m_appliedTokuseis.Clear();
        // New lists, since the battle may keep the old ones for the next deck.
        m_appliedSkills = [];
        m_appliedSkillsForSpecial = null;
        m_model = null;
        m_targets = null;
        m_ui = null;
        Enabled = false;
    }

    static bool IsWord(string? text, string word) => string.Equals(text, word, StringComparison.OrdinalIgnoreCase);
}
