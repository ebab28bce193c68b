/*
 * Plays one visit as a single coroutine, initSub, which drives the others. It puts the numbers of
 * the earlier reply, kept as text in Mission_ExRoot, into the area cells, then moves the cells to
 * those of the new reply. When a cycle has ended, EndCycle pays and fades out, the cells change
 * unseen, and BeginCycle fades back in. The order matters, because a gauge starts from the count
 * that the old entry left in its cell.
 */
using System.Collections;

namespace GlassTide;

// Compares the reply with the one that was shown last, and plays the difference: gauges, rewards, the end of a cycle and the next one.
public partial class Mission_ExSelectRecapture
{
    const string MeterSound = "sys_meter_up", CycleSound = "team_card_kyoukasuccess03", BoxedText = "point_reward_0";
    const float FadeTime = .2f, ClearTime = 4, ClearWithRewardTime = 6, StartTime = 3, StartPause = 1;

    /// <summary>An area's cell with its entry as it was shown last and as it is now.</summary>
    sealed record Area(Area_base Cell, Json Old, Json New);

    /// <summary>
    /// The count is of completed cycles, so 2 means that cycle 3 is running.
    /// </summary>
    static int CycleOf(Json reply) => JsonUtil.GetInt(reply, "comp_count") + 1;

    static IEnumerator RunGauges(List<Area> areas, bool isToFull)
    {
        foreach (var area in areas)
            area.Cell.StartUpFX(isToFull);
        string? sound = null;
        // The gauges run side by side; the loop lasts until the slowest is done, and plays the
        // sound again whenever it has run out.
        while (areas.Exists(area => area.Cell.IsUpFX()))
        {
            if (!VOXEMan.IsExist(sound))
                sound = VOXEMan.Play(MeterSound);
            yield return null;
        }
        VOXEMan.Stop(sound);
    }

    static IEnumerator Fade(Action<float> fade)
    {
        fade(FadeTime);
        while (Loader.IsFadeExec())
            yield return null;
    }

    IEnumerator initSub(Json reply)
    {
        kunshoID = reply.GetText("other_mst_item_id");
        gcycle = CycleOf(reply);
        var retained = Mission_ExRoot.s_retentionData ??= [];
        // On a first visit the reply is stored as its own predecessor, so the entries compared
        // below are the same.
        bool is1st = retained.TryAdd(kunshoID, reply.ToText());
        var before = Json.Parse(retained[kunshoID])!;
        var rewards = new RecaptureRewards(reply);
        // The cycle numbers are equal on a first visit, so only a cycle reward can tell that a
        // cycle has ended.
        bool isCycle = gcycle != CycleOf(before) || rewards.OfCycles.Count > 0;
        // The cycle to show first. On a first visit the kept reply already has the new number, so
        // the rewards name the ended one.
        int ocycle = isCycle && is1st ? rewards.LastCycle : CycleOf(before);

        var areas = PlaceAreas(before, reply);
        foreach (var (cell, old, now) in areas)
        {
            cell.SetVal(old, kunshoID, isOld: true, ocycle, rewards.OfAreas, is1st, isCycle);
            cell.SetAreaVal(old, now, reply.GetArray("allrecaptured_reward"), ocycle, isOld: true, is1st, isCycle);
            yield return m_SDChara.Load(now.GetText("enemy_icon"));
            // Whole-number division: 3 areas add 33 each, 99 in all.
            Loader.UpdateProgressPlus(100 / areas.Count);
        }
        m_Head.m_KunshoCount.Text = $"{ParamWatcher.GetItemCount(kunshoID)}";
        m_Head.m_CycleText.Text = $"{ocycle}";
        while (!m_BG.Sea.IsShown)
            yield return null;
        m_Mission_ExSelectHead.LoadEnd();
        m_Mission_ExSelectHead.maskSwitch(true);
        while (!m_Mission_ExSelectHead.isLoadEnd())
            yield return null;

        if (isCycle)
        {
            // On a first visit SetVal has already drawn these gauges at the quota.
            if (!is1st)
                yield return RunGauges(areas, isToFull: true);
            yield return EndCycle(rewards);
        }
        foreach (var (cell, old, now) in areas)
        {
            // Puts the last shown count back to 0, from where the new cycle's gauge runs. It must
            // come before SetVal, whose numbers it would wipe.
            if (isCycle)
                cell.ResetVal();
            cell.SetVal(now, kunshoID, isOld: false, gcycle, null, is1st, isCycle);
            cell.SetAreaVal(old, now, null, gcycle, isOld: false, is1st, isCycle);
        }
        if (isCycle)
            yield return BeginCycle();
        yield return RunGauges(areas, isToFull: false);
        // After EndCycle this shows nothing, as the medals and area rewards were taken off there.
        yield return PayAreas(rewards);
        retained[kunshoID] = reply.ToText();
    }

    /// <summary>Shows the slots of the reply's areas and hides the others. An area that the earlier reply lacks has not changed.</summary>
    List<Area> PlaceAreas(Json before, Json reply)
    {
        var entries = reply.GetArray("stages")?.Items ?? [];
        var areas = new List<Area>();
        foreach (var slot in m_BG.m_ItemPostions)
            slot.Active = false;
        foreach (var (index, entry) in entries.Index())
        {
            int slot = JsonUtil.GetInt(entry, "number", 1) - 1;
            // Skips numbers without a place: among 3 entries, number 4 gives slot 3, and number 0
            // gives slot -1, for which ElementAtOrDefault returns null.
            if (slot >= entries.Count || m_BG.m_Area_bases.ElementAtOrDefault(slot) is not { } cell)
                continue;
            m_BG.m_ItemPostions[slot].Active = true;
            // Entries are paired by their position in the two lists, not by number, so both
            // replies must list the areas in the same order.
            areas.Add(new(cell, before.GetArray("stages")?.Items.ElementAtOrDefault(index) ?? entry, entry));
        }
        return areas;
    }

    IEnumerator EndCycle(RecaptureRewards rewards)
    {
        yield return PayAreas(rewards);
        bool hasRewards = rewards.OfCycles.Count > 0;
        VOXEMan.Play(CycleSound);
        m_Telop.m_Clear1.DispOn();
        if (hasRewards)
            m_Telop.m_Clear2.DispOn();
        yield return Wait.Seconds(hasRewards ? ClearWithRewardTime : ClearTime);
        m_Telop.m_Clear1.DispOff();
        if (hasRewards)
            m_Telop.m_Clear2.DispOff();
        yield return dispReward(rewards.OfCycles, BoxedText);
        yield return Fade(Loader.FadeOut);
    }

    IEnumerator BeginCycle()
    {
        m_Head.m_CycleText.Text = $"{gcycle}";
        yield return Fade(Loader.FadeIn);
        m_Telop.m_Start.m_CycleText.Text = $"{gcycle}";
        m_Telop.m_Start.DispOn();
        yield return Wait.Seconds(StartTime);
        m_Telop.m_Start.DispOff();
        yield return Wait.Seconds(StartPause);
    }

    /// <summary>A coroutine that shows the medals and the other rewards of areas, and takes them off the list.</summary>
    IEnumerator PayAreas(RecaptureRewards rewards)
    {
        if (rewards.Medals is { m_count: >= 1 } medals)
            yield return _MedalBonusGet(medals, "");
        yield return dispReward(rewards.OfAreas, BoxedText);
        rewards.Medals = null;
        rewards.OfAreas.Clear();
    }

    IEnumerator dispReward(List<RecaptureReward> _rewards, string message)
    {
        foreach (var entry in _rewards)
            if (entry.m_reward is { m_name.Length: > 0 } reward)
                yield return _MedalBonusGet(reward, message);
    }

    IEnumerator _MedalBonusGet(RewardInfo rinfo, string msgId)
    {
        // An empty msgId, which PayAreas passes, selects the medal window before the kind of
        // reward is looked at.
        var template = msgId == "" ? m_Dialog.m_medalBonusKunsho : rinfo.IsCard() ? m_Dialog.m_medalBonusCard : m_Dialog.m_medalBonusItem;
        return StageMedalBonusUI.Present(template, m_Dialog.m_parentObj, rinfo, msgId);
    }
}
