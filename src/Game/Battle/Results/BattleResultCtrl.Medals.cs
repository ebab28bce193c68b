/*
 * Shows the stage's medals after a battle that has brought a new one. UpdateMedal compares the
 * medals before and after through HeldMedals, fills a panel with AddMedals and plays its opening;
 * if the result holds the medalcomplete bonus, CelebrateCompleteSet presents its rewards. A tap
 * closes the panel. m_medalEnd turns to Done whether the panel was shown or skipped.
 */
using System.Collections;
using State = GlassTide.StageMedalUI.Medal.State;

namespace GlassTide;

// The medal step. A character earns the stage's medal by surviving it for the first time.
public partial class BattleResultCtrl
{
    [Required] public StageMedalUI m_medal = null!;
    [Required] public SceneObject m_medalCompleteTelop = null!;

    int m_medalEnd;

    public readonly record struct MedalAddParam(string m_cid, State m_state);

    public int GetMedalResult() => m_medalEnd;

    public IEnumerator UpdateMedal()
    {
        var battle = BattleInfo2.s_inst!;
        var held = HeldMedals(MedalInfo.GetList(m_param.m_battlewinJson), battle.questInfo?.medals, battle.m_player.Select(fighter => fighter.m_id));
        // Opening the panel takes both a medal reward and at least one medal in the state Get;
        // medals held before are not enough.
        if (m_info.m_medalReward is not { } reward || !held.Exists(medal => medal.m_state == State.Get))
        {
            m_medalEnd = Done;
            yield break;
        }
        m_medalEnd = Running;
        var panel = m_medal.Owner.Copy(m_panelBack.Owner).Get<StageMedalUI>()!;
        yield return panel.InitReward(reward);
        yield return AddMedals(panel, held, battle.startTime);
        panel.In();
        yield return Wait.Seconds(0.1);
        panel.In2();
        yield return Wait.Seconds(0.35);
        panel.MedalGet();
        yield return Wait.Seconds(1);
        if (m_info.GetBonusReward(ResultInfo.BonusType.medalcomplete) is { } bonus)
            yield return CelebrateCompleteSet(panel, bonus.m_rewards);
        yield return WaitForTap(panel.IsTap);
        panel.Out();
        yield return PanelClosing;
        panel.Term();
        panel.Owner.Destroy();
        m_medalEnd = Done;
    }

    /// <summary>The medals that are held after the battle; those that it has brought are in the state Get.</summary>
    /// <param name="before">Null if the quest came without medals: then none counts as new.</param>
    public static List<MedalAddParam> HeldMedals(IEnumerable<MedalInfo?>? after, MedalInfo?[]? before, IEnumerable<string> fighters)
    {
        // A null list gives an empty result, with which UpdateMedal skips the step; null entries
        // are dropped.
        return [.. (after ?? []).OfType<MedalInfo>().Where(medal => medal.m_alive >= 1)
            .Select(medal => new MedalAddParam(medal.m_cid, IsNew(medal) ? State.Get : State.Have))];

        // New means that m_alive has reached 1 in this battle, for a character who fought in it.
        // From 0 to 1, or from no entry to 1, gives Get; from 1 to 2, or 1 before and after, gives
        // Have.
        bool IsNew(MedalInfo medal) => medal.m_alive == 1 && fighters.Contains(medal.m_cid) && before != null
            && Array.Find(before, old => old?.m_cid == medal.m_cid) is not { m_alive: >= 1 };
    }

    static IEnumerator AddMedals(StageMedalUI panel, List<MedalAddParam> held, DateTime battleStart)
    {
        while (panel.isMedalIconImegesDone < 100)
            yield return null;
        // The order matters: each valid character is added as None first, and the held medals
        // follow, so a held one reaches AddMedal twice with its real state last. Validity is
        // judged by the battle's start, not by the present time.
        var empty = CharaInfo.GetList().Select(character => new MedalAddParam(character.m_id, State.None));
        foreach (var medal in empty.Concat(held).Where(medal => ParamWatcher.IsCharaValid(medal.m_cid, battleStart)))
            panel.AddMedal(medal.m_cid, medal.m_state, false);
        panel.reposition();
        yield return null;
    }

    IEnumerator CelebrateCompleteSet(StageMedalUI panel, RewardInfo[] rewards)
    {
        var telop = m_medalCompleteTelop.Copy(m_parentObj);
        if (telop.Get<TweenCtrl2>() is { } tweens)
        {
            tweens.Play(TweenGroup.In);
            while (tweens.IsExec())
                yield return null;
            yield return Wait.Seconds(0.1);
        }
        telop.Destroy();
        panel.DispCompleteIcon(true, false);
        yield return Wait.Seconds(1);
        // Event points were shown by their own step.
        foreach (var reward in rewards)
            if (reward.m_name != "" && m_param.m_eventItemId?.Contains(reward.m_name) != true)
                yield return _MedalBonusGet(reward, "medal_complete");
    }
}
