using System.Collections;

namespace GlassTide;

// The captions that open and close a quest, and the one that counts its waves. Each is a task; the battle polls its flag.
public partial class BattleUI2
{
    const int QuestStart = 0, LastBoss = 2;
    const int CompetitionEnd = 1, DutyEnd = 2, Intermission = 3;

    [Required] public Panel m_telopPanel = null!;
    [Required] public SceneObject m_questStartTelopPrefab = null!, m_bossTelopPrefab = null!;
    [Required] public SceneObject m_questClearTelopPrefab = null!, m_loseTelopPrefab = null!, m_dutyEndTelopPrefab = null!;
    [Required] public SceneObject m_competitionEndTelopPrefab = null!, m_intermissionTelopPrefab = null!, m_waveProgressPrefab = null!;

    /// <summary>Made in advance, so that the intro does not stutter.</summary>
    SceneObject? m_questStartTelop;

    SceneObject? m_waveObject;
    int m_questStartTelopForBoss;
    bool m_questStartTelopEnd, m_questFinishTelopEnd;

    /// <summary>The wave caption is fully shown and may be closed.</summary>
    bool m_waveTelopOut;

    bool m_waveTelopResult;

    public class WaveTelopInitParam
    {
        public int m_current, m_next, m_max;
    }

    static bool IsDuel => BattleInfo2.s_inst is { IsDestroyed: false, isPVP: true };

    SceneObject StartTelopTemplate => m_questStartTelopForBoss == QuestStart ? m_questStartTelopPrefab : m_bossTelopPrefab;

    /// <param name="boss">0 for the start of the quest, 1 for a boss, 2 for the last boss.</param>
    public void LoadQuestStartTelop(int boss)
    {
        UnloadQuestStartTelop();
        m_questStartTelopForBoss = boss;
        m_questStartTelop = StartTelopTemplate.Copy(m_telopPanel.Owner);
        m_questStartTelop.Active = false;
    }

    public void UnloadQuestStartTelop()
    {
        if (m_questStartTelop)
            m_questStartTelop.Destroy(0.1f);
        m_questStartTelop = null;
    }

    /// <param name="bossBgmEx">The quest's own boss music; empty for the usual one.</param>
    public void StartQuestStartTelop(string? bossBgmEx)
    {
        m_questStartTelopEnd = false;
        StartTask(UpdateQuestStartTelop(bossBgmEx));
    }

    public bool GetQuestStartTelopResult() => m_questStartTelopEnd;

    /// <param name="telopType">Below 0 for a loss; otherwise the quest's kind of clear caption.</param>
    public void StartQuestFinishTelop(int telopType)
    {
        m_questFinishTelopEnd = false;
        StartTask(UpdateQuestFinishTelop(telopType));
    }

    public bool GetQuestFinishTelopResult() => m_questFinishTelopEnd;

    public void StartWaveTelop(int current, int next, int max) => StartTask(BeginWaveTelop(current, next, max));

    /// <summary>Closes the wave caption, unless it is still opening.</summary>
    public void TermWaveTelop() => StartTask(EndWaveTelop());

    /// <summary>Whether a wave caption is showing.</summary>
    public bool GetWaveTelopResult() => m_waveTelopResult;

    IEnumerator UpdateQuestStartTelop(string? bossBgmEx)
    {
        bool isBoss = m_questStartTelopForBoss != QuestStart;
        var telop = m_questStartTelop ? m_questStartTelop : StartTelopTemplate.Copy(m_telopPanel.Owner);
        m_questStartTelop = null;
        var caption = ShowTelop(telop, IsDuel ? "勝負開始" : null);
        if (isBoss)
            SoundAttach.PlayInChildren(telop, 0);
        else
            VOXEMan.Play("bt_battle_start");
        while (caption.IsPlaying())
            yield return null;
        yield return Wait.Seconds(isBoss ? 0.1 : 0.2);
        if (isBoss)
        {
            string usual = m_questStartTelopForBoss == LastBoss ? BattleCtrl2.BGM_LAST_BOSS : BattleCtrl2.BGM_BOSS;
            BattleCtrl2.s_inst!.PlayMainBGM(string.IsNullOrEmpty(bossBgmEx) ? usual : bossBgmEx);
            yield return Wait.Seconds(0.1);
        }
        telop.Destroy();
        m_questStartTelopEnd = true;
    }

    IEnumerator UpdateQuestFinishTelop(int telopType)
    {
        var template = telopType switch
        {
            < 0 => m_loseTelopPrefab,
            CompetitionEnd => m_competitionEndTelopPrefab,
            DutyEnd => m_dutyEndTelopPrefab,
            Intermission => m_intermissionTelopPrefab,
            _ => m_questClearTelopPrefab,
        };
        var caption = ShowTelop(template.Copy(m_telopPanel.Owner), IsDuel && telopType < 0 ? "参りました" : null);
        VOXEMan.Play(telopType < 0 ? "bt_battle_lose" : "bt_battle_win");
        while (caption.IsPlaying())
            yield return null;
        yield return Wait.Seconds(0.2);
        caption.Owner.Destroy();
        m_questFinishTelopEnd = true;
    }

    /// <param name="words">In place of the template's: a duel is no duty that one starts or fails.</param>
    static SimpleTelop ShowTelop(SceneObject telop, string? words)
    {
        if (words != null && telop.GetBelow<Label>(inactiveToo: true) is { } label)
            label.Text = words;
        var caption = telop.Get<SimpleTelop>() ?? telop.Add<SimpleTelop>();
        caption.In();
        EffectAttach.PlayInChildren(telop, -1, false, null);
        return caption;
    }

    IEnumerator BeginWaveTelop(int current, int next, int max)
    {
        if (m_waveTelopOut)
            yield return EndWaveTelop();
        m_waveTelopResult = true;
        m_waveTelopOut = false;
        yield return UpdateWaveTelop(new WaveTelopInitParam { m_current = current, m_next = next, m_max = max });
    }

    IEnumerator UpdateWaveTelop(WaveTelopInitParam param)
    {
        // One that was still opening or closing would stay for good.
        if (m_waveObject)
            m_waveObject.Destroy();
        var shown = m_waveObject = m_waveProgressPrefab.Copy(m_wavePanel.Owner);
        var progress = shown.Get<WaveProgressUI>()!;
        progress.Init(param.m_current, param.m_max);
        progress.In();
        RefreshWaveCam();
        yield return Wait.Seconds(0.2);
        progress.Set(param.m_next);
        yield return Wait.Seconds(0.5);
        if (shown)
            m_waveTelopOut = true;
    }

    IEnumerator EndWaveTelop()
    {
        var closing = m_waveObject;
        if (!closing || !m_waveTelopOut)
            yield break;
        m_waveTelopOut = false;
        closing.Get<WaveProgressUI>()!.Out();
        yield return Wait.Seconds(0.5);
        if (!closing)
            yield break; // the next caption has replaced it
        closing.Destroy();
        m_waveObject = null;
        RefreshWaveCam();
        m_waveTelopResult = false;
        yield return Wait.Seconds(0.1);
    }
}
