using System.Collections;
using static GlassTide.CardWindows;
using static GlassTide.Character_CardDetail;
using static GlassTide.PersonalityInfo;

namespace GlassTide;

#pragma warning disable CS8981 // scene files know its record by this name

// The show has three acts, each one coroutine: the fusion, the results, and the card detail. A tap ends the first two early.
public partial class CharacterCardPowUpGUI
{
    /// <summary>Lifts the effect's camera from below the list to above the cut-in.</summary>
    const int EffectLift = 57;

    const int DetailDepth = 70, SoundFade = 100;

    /// <summary>The tween groups of the effect's layers, in the order of the show.</summary>
    const int Enter = 1, Fuse = 2, Burst = 3, Settle = 4, Present = 5;

    /// <summary>Seconds that the bar takes for one level.</summary>
    public float m_EXPmaxTime = 1;

    [Required] public Camera[] pwCameras = [];

    /// <summary>The cameras of the screen and of the effect; both are off while the card detail is open.</summary>
    [Required] public SceneObject m_SelectCam = null!, m_CardCum = null!;

    /// <summary>All that the screen shows outside the effect.</summary>
    [Required] public SceneObject m_SelectGUI = null!;

    /// <summary>Takes the taps that skip ahead.</summary>
    [Required] public SceneObject m_hitBG = null!;

    /// <summary>The cover at the beginning, the base, the materials, the flash, and the rising light of a card that has grown.</summary>
    [Required] public SceneObject m_InBGGUI = null!, m_InMainGUI = null!, m_InSubGUI = null!, m_OutBGGUI = null!, m_UpBG = null!;

    [Required] public SceneObject m_CardMastorTransform = null!;
    [Required] public Card[] m_CardSources = [];

    /// <summary>For N, R, SR and the rarer ones.</summary>
    [Required] public rankGO[] m_rankGOs = [];

    [Required] public SceneObject m_EXP = null!, m_levelUP = null!, m_telopPowup = null!, m_telopLimitoff = null!, m_tapHint = null!;
    [Required] public Sprite m_EXPbar = null!;
    [Required] public Label m_EXPtex = null!;
    [Required] public valup_root m_level = null!, m_power = null!, m_speed = null!, m_skill = null!, m_point = null!;

    Growth before, after;
    GameTask? act;
    string? m_ambSePlayId, m_ambSePlayId2;
    bool isDetailLoaded, isDetailClosed;

    public enum EffectPhase { Idle, Fusion, Results, Detail }

    /// <summary>The background and the light round the card, in the colours of a rarity.</summary>
    [SceneRecord]
    public class rankGO
    {
        public SceneObject BG = null!, BM = null!;
    }

    /// <summary>The values of the base at one moment. The points are those of the point card that takes part, if one does.</summary>
    readonly record struct Growth(int Exp, int Level, int MaxLevel, int Power, int Speed, int SpeedExp, int Skill, int SkillExp, int Point)
    {
        public static Growth Of(TeamInfo.MemberCards card, TeamInfo.MemberCards? points) => new(ClampCardExp(card.Exp, card.MaxLevel),
            card.Level, card.MaxLevel, card.Power, card.Speed, card.SpedExp, card.Skil, card.SkilExp, (points ?? card).Point);
    }

    public EffectPhase ph { get; private set; }

    rankGO Rank => m_rankGOs[Base.m_pi!.m_rarity is >= Rarity.N and <= Rarity.LR and var rarity ? (int)rarity / 2 : 0];

    /// <summary>The pairs of values that have risen, or were paid with.</summary>
    IEnumerable<(valup_root Pair, int Old, int New)> Changes => new (bool IsShown, valup_root Pair, int Old, int New)[]
    {
        (after.Level > before.Level, m_level, before.Level, after.Level),
        (after.Power > before.Power, m_power, before.Power, after.Power),
        (after.SpeedExp > before.SpeedExp, m_speed, before.Speed, after.Speed),
        (after.SkillExp > before.SkillExp, m_skill, before.Skill, after.Skill),
        (after.Point != before.Point, m_point, before.Point / Card.PointScale, after.Point / Card.PointScale),
    }.Where(row => row.IsShown).Select(row => (row.Pair, row.Old, row.New));

    /// <summary>A tap during the show.</summary>
    [Message]
    public void OnClickBG()
    {
        if (ph == EffectPhase.Fusion)
        {
            m_script.CancelCutIn();
            EffectAttach.StopInChildren(Owner, -1);
            Begin(EffectPhase.Results, ShowResults());
        }
        else if (ph == EffectPhase.Results)
            Begin(EffectPhase.Detail, ShowDetail());
    }

    [Message] public void OnLodeEndCardDetail(float expfillAmount) => isDetailLoaded = true;

    [Message]
    public void OnCloseCardDetail()
    {
        SelectIDInfo.inst?.HideCardDetail();
        isDetailClosed = true;
    }

    void StartEffect()
    {
        Array.ForEach(pwCameras, camera => camera.Depth += EffectLift);
        Begin(EffectPhase.Fusion, ShowFusion());
    }

    void Begin(EffectPhase phase, IEnumerator steps)
    {
        act?.Stop();
        ph = phase;
        act = StartTask(steps);
    }

    IEnumerator ShowFusion()
    {
        m_hitBG.Active = true;
        yield return Play(m_InBGGUI, Enter);
        ClearStage();
        ShowWindow(m_InSubGUI, Enter);
        ShowLight(Enter);
        yield return Play(m_InMainGUI, Enter);

        bool hasPlayed = false;
        VOXEMan.Play("team_card_kyouka1");
        m_script.PlayCutIn(() => hasPlayed = true, false);
        while (!hasPlayed && !CASeqMan.IsExec())
            yield return null;
        m_InBGGUI.Active = false;
        Continue(m_InSubGUI, Fuse);
        Continue(m_InMainGUI, Fuse);
        ShowLight(Fuse);
        while (!hasPlayed)
            yield return null;
        if (after.Exp != before.Exp)
            yield return FillBar();

        yield return Play(m_OutBGGUI, Enter);
        EndFusion();
        ShowWindow(Rank.BG, Enter);
        ShowLight(Burst);
        Continue(m_OutBGGUI, Burst);
        Continue(m_InMainGUI, Burst);
        yield return WaitForTweens(m_InMainGUI);
        Continue(m_InMainGUI, Settle);
        yield return ShowCaption(m_telopPowup);
        if (after.MaxLevel > before.MaxLevel)
            yield return ShowCaption(m_telopLimitoff);
        ph = EffectPhase.Results;
        yield return ShowResults();
    }

    /// <summary>Runs the bar from the old experience to the new. It stands still while a reached level is announced.</summary>
    IEnumerator FillBar()
    {
        var table = ParamWatcher.mst_lvup_persona_array;
        float gained = 0;
        m_ambSePlayId = VOXEMan.Play("sys_cardget_back");
        m_ambSePlayId2 = VOXEMan.Play("team_card_kyouka2");
        ShowBar(table.Fill(before.Level, before.Exp), 0);
        yield return Play(m_EXP, Enter);
        for (int level = before.Level; level <= after.Level; level++)
        {
            float from = level == before.Level ? table.Fill(level, before.Exp) : 0;
            float to = level == after.Level ? table.Fill(level, after.Exp) : 1;
            for (float fill = from; fill < to; fill += Clock.RealDelta / m_EXPmaxTime)
            {
                ShowBar(fill, gained + fill - from);
                yield return null;
            }
            gained += to - from;
            ShowBar(to, gained);
            if (level == after.Level)
                break;
            VOXEMan.Play("team_card_levelup");
            m_CardMastor.ResetInfo(before.Speed, level + 1, (int)TeamInfo.GetCardPower(Base.name, level + 1), Card.NoPoint);
            yield return Play(m_levelUP, Enter);
        }

        void ShowBar(float fill, float growth)
        {
            m_EXPbar.Fill = fill;
            m_EXPtex.Text = $"{(int)(growth * 100 + .001f)}";
        }
    }

    IEnumerator ShowCaption(SceneObject caption)
    {
        CardSounds.Success();
        yield return Play(caption, Enter);
        caption.Active = false;
    }

    IEnumerator ShowResults()
    {
        ClearStage();
        EndFusion();
        foreach (var layer in (SceneObject[])[m_InBGGUI, m_OutBGGUI, m_telopPowup, m_telopLimitoff])
            layer.Active = false;
        Rank.BG.Active = true;
        Continue(Rank.BG, Present);
        ShowLight(Present);
        var changes = Changes.ToList();
        if (changes.Count == 0)
        {
            ph = EffectPhase.Detail;
            yield return ShowDetail();
            yield break;
        }
        ShowWindow(m_UpBG);
        m_InMainGUI.Active = true;
        Continue(m_InMainGUI, Present);
        yield return WaitForTweens(m_InMainGUI);
        for (int i = 0; i < changes.Count; i++)
            changes[i].Pair.Show(changes[i].Old, changes[i].New, row: i, rows: changes.Count);
        m_tapHint.Active = true;
    }

    IEnumerator ShowDetail()
    {
        yield return CoverScreen();
        ADVCmds.DelChar(Actor);
        bool opensDetail = BaseKind == PersonaType.None && CardDetailLink.IsAvailable;
        isDetailLoaded = !opensDetail;
        isDetailClosed = !opensDetail;
        if (opensDetail)
            CallBackFXDone();
        while (!isDetailLoaded)
            yield return null;
        TidyUp();
        SetCameras(!opensDetail);
        yield return Show(IsForSubCards ? View.Medals : View.Materials);
        // The list has taken the shortcut menu for itself, and refuses it while it is covered.
        if (!isDetailClosed)
            SelectIDInfo.inst?.JoinShortcuts();
        while (!isDetailClosed)
            yield return null;
        SetCameras(true);
        m_cardSelect.OnCloseCardDetail(null);
        ph = EffectPhase.Idle;
        Resume();
    }

    /// <summary>Opens the card detail of the base.</summary>
    void CallBackFXDone()
    {
        CardDetailLink.Describe(Base);
        s_CardDetailMode = IsForSubCards ? CardDetailMode.CM_SUB_LVUP : CardDetailMode.CM_LVUP;
        s_DisableTutorial = true;
        SelectIDInfo.tutoOther = CardDetailTutorialMode.CTM_NONE;
        SelectIDInfo.inst!.DispCardDetail(DetailDepth);
    }

    /// <summary>Takes the list and the panels away, and the base into the effect.</summary>
    void ClearStage()
    {
        m_cardSelect.Park();
        m_SelectGUI.Active = false;
        ResetCardUIWidget(m_CardMastor, m_CardMastorTransform);
    }

    void EndFusion()
    {
        m_script.DestCutIn();
        VOXEMan.Stop(m_ambSePlayId, SoundFade);
        VOXEMan.Stop(m_ambSePlayId2, SoundFade);
        m_ambSePlayId = null;
        m_ambSePlayId2 = null;
        m_EXP.Active = false;
        m_levelUP.Active = false;
        m_InSubGUI.Active = false;
        m_CardMastor.ResetInfo(Base.Speed, Base.Level, Base.Power, Base.Point);
    }

    void TidyUp()
    {
        m_script.DestCutIn();
        foreach (var layer in (SceneObject[])[m_hitBG, m_InMainGUI, m_UpBG, m_tapHint, Rank.BG, Rank.BM])
            layer.Active = false;
        foreach (var pair in (valup_root[])[m_level, m_power, m_speed, m_skill, m_point])
            pair.Owner.Active = false;
        Array.ForEach(m_CardSources, card => card.destroyTexture());
        Array.ForEach(pwCameras, camera => camera.Depth -= EffectLift);
        m_SelectGUI.Active = true;
        m_cardSelect.m_isSelectMaterialPointCard = PersonaType.None;
        m_cardSelect.resetMaterial();
    }

    void SetCameras(bool areOn)
    {
        m_SelectCam.Active = areOn;
        m_CardCum.Active = areOn;
    }

    void ShowLight(int group)
    {
        Rank.BM.Active = true;
        Continue(Rank.BM, group);
        EffectAttach.PlayInChildren(Rank.BM, group, false, null);
    }

    static IEnumerator Play(SceneObject layer, int group)
    {
        ShowWindow(layer, group);
        return WaitForTweens(layer);
    }

    /// <summary>Plays a group from where the last one has left the layer.</summary>
    static void Continue(SceneObject layer, int group) => BUtil.PlayTweensInChildren(layer, group);
}
