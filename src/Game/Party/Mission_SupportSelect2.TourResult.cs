/*
 * Plays the result of a tour: reward windows, then experience gains, then a wait for a touch
 * before leaving. ShowTourResult is a coroutine that reads the reply in TeamInfo.jsontext and
 * hands its rewards to dispReward. OnClickScreen only sets a flag, which the coroutine polls each
 * frame.
 */
using System.Collections;

namespace GlassTide;

public partial class Mission_SupportSelect2
{
    const string RewardDialog = "point_reward_0";

    /// <summary>The prompt and the full-screen button that end the result.</summary>
    [Required] public SceneObject m_ScreenTouch = null!;

    [Required] public Button m_ScreenButton = null!;

    /// <summary>The reward windows, and where they are placed.</summary>
    [Required] public SceneObject m_medalBonusCard = null!, m_medalBonusItem = null!, m_parentObj = null!;

    bool isScreenButton;

    /// <summary>One reward of a tour.</summary>
    public sealed record RecaptureReward(RewardInfo? m_reward);

    [Message] public void OnClickScreen() => isScreenButton = true;

    IEnumerator ShowTourResult()
    {
        var reply = Json.Parse(TeamInfo.jsontext);
        if (reply?.GetArray("present_rewards") is { } rewards)
        {
            yield return Wait.Seconds(1);
            yield return dispReward([.. rewards.Items.Select(reward => new RecaptureReward(RewardInfo.ReadJson(reward)))], RewardDialog);
        }
        foreach (var cell in ShownDeck.Where(cell => cell.m_pInfo.pname != ""))
        {
            // The last entry for a character wins; without one the cell keeps its experience, so
            // 500 stays 500, and the level follows from that.
            var grown = Entries(reply, "newcharas").LastOrDefault(chara => Text(chara, "mst_chara_id") == cell.m_pInfo.pname);
            cell.m_newexp_val = grown == null ? cell.m_pInfo.pexp : JsonUtil.GetInt(grown, "chara_exp");
            cell.m_newlv_val = ParamWatcher.GetCharaLvInExp(cell.m_newexp_val, 1);
            cell.StratFXCharaExpUp();
        }
        // All cells were started in the same frame, so the slowest decides when the prompt
        // appears; an empty deck passes at once.
        while (!ShownDeck.All(cell => cell.isEndFXCharaExpUp))
            yield return null;
        m_ScreenButton.Owner.Active = true;
        m_ScreenTouch.Active = true;
        while (!isScreenButton)
            yield return null;
        m_ScreenTouch.Active = false;
        Leave(() =>
        {
            Team.TeamInfoDelete();
            Loader.GoTo(DeckReturnScene);
        });
    }

    IEnumerator dispReward(RecaptureReward[] _rewards, string message)
    {
        // Each window is waited for before the next. A null reward or empty name is skipped: three
        // rewards with one null give two windows.
        foreach (var entry in _rewards)
            if (entry.m_reward is { m_name.Length: > 0 } reward)
                yield return StageMedalBonusUI.Present(reward.IsCard() ? m_medalBonusCard : m_medalBonusItem, m_parentObj, reward, message);
    }
}
