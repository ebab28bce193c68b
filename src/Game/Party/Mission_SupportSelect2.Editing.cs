/*
 * Edits the shown deck on screen: automatic filling, dragging a member off, and the home deck
 * switch. Both deck edits run as coroutines under m_GUIMask: Lift carries the cell out of view,
 * the slot table menberPostion and the Team entries change, and Refill shows the slot anew. Table
 * and entries must change together, because Refill goes by the table while the upload on leaving
 * sends the team.
 */
using System.Collections;
using System.Numerics;
using static GlassTide.DeckEditing;

namespace GlassTide;

public partial class Mission_SupportSelect2
{
    /// <summary>
    /// LiftHeight has to stay above OutOfView; otherwise Lift could finish only when the spring
    /// stops by itself.
    /// </summary>
    const float LiftHeight = 610, LiftStrength = 16;

    /// <summary>From this height on a lifted cell is out of view; the rest of its way is not worth waiting for.</summary>
    const float OutOfView = 560;

    [Required] public SceneObject m_HomedeckSetting_root = null!, m_HomedeckSetting_OnIcon = null!, m_HomedeckSetting_OffIcon = null!;

    /// <summary>The number of members that are being dragged off.</summary>
    int ChengingOFF;

    [Message]
    public void OnClickAutoSet()
    {
        if (CanAct && EditsDecks && ShownDeck.Any())
            StartTask(autoSetEx());
    }

    [Message] public void OnClickHomedeckSettingOn() => SetHomedeckSetting(true);
    [Message] public void OnClickHomedeckSettingOff() => SetHomedeckSetting(false);

    [Message]
    public void OnPrePressItem(SceneObject go)
    {
        isLongPressItem = false;
        if (!IsLeaving)
            go.Get<chararoot>()?.ov3 = go.LocalPosition;
    }

    [Message] public void OnReleaseItem(SceneObject go) => go.Get<chararoot>()?.ov3 = Vector3.Zero;

    [Message]
    public void OnDragPressItem(SceneObject go)
    {
        if (!CanAct || isLongPressItem || tutoProg != null || go.Get<chararoot>() is not { isDrag: true })
            return;
        m_GUIMask.Active = true;
        ChengingOFF++;
    }

    [Message]
    public void OnLongReleaseItem(SceneObject go)
    {
        isLongPressItem = false;
        if (go.Get<chararoot>() is not { isDrag: true } cell)
            return;
        // OnDragPressItem raises the count only for a drag it accepts. During a lesson it refuses,
        // the count stays 0, and the cell drops back to Y 0.
        if (ChengingOFF > 0)
            StartTask(TakeOff(cell));
        else
            PutBack(cell);
    }

    static IEnumerator Lift(chararoot cell)
    {
        var spring = Spring.Move(cell.Owner, cell.Owner.LocalPosition with { Y = LiftHeight }, LiftStrength);
        while (spring.Enabled && cell.Owner.LocalPosition.Y < OutOfView)
            yield return null;
        spring.End();
    }

    static void PutBack(chararoot cell) => cell.Owner.LocalPosition = cell.Owner.LocalPosition with { Y = 0 };

    /// <summary>Shows a lifted cell in its slot again, with whoever the slot table names now.</summary>
    IEnumerator Refill(chararoot cell, int place)
    {
        FillSlot(cell, place);
        yield return initSubMemberImageDownload(cell);
        cell.m_hideOn?.Play(TweenGroup.In);
        yield return null;
        PutBack(cell);
    }

    /// <summary>Fills the slots one after the other with the strongest characters and their best cards.</summary>
    IEnumerator autoSetEx()
    {
        m_GUIMask.Active = true;
        Team.SortTopMembers();
        var best = Team.membersList.Where(ranked => ranked.cindex >= 0 || Look.Team == Family.Tour).Take(SlotCount).ToList();
        // A range of an array is a copy, so it still names the old members after the loop has
        // overwritten the table.
        int[] autoSetOldIndex = menberPostion[FirstSlot..(FirstSlot + SlotCount)];
        foreach (var (slot, cell) in ShownDeck.Index())
        {
            yield return Lift(cell);
            var ranked = best.ElementAtOrDefault(slot);
            // With fewer than four candidates the remaining slots are emptied.
            menberPostion[FirstSlot + slot] = ranked?.index ?? Nobody;
            if (ranked != null)
            {
                var member = Team.m_TeamMembers[ranked.index];
                Place(Team, member, slot);
                if (Team.GetCardItem(ranked.cindex) is { } card)
                    Equip(Team, member, card);
            }
            yield return Refill(cell, FirstSlot + slot);
        }
        // Releases just those who hold no slot any more: from old 5, 2, 7, -1 and best 2, 9, 5, 1
        // that is 7 alone. Members 2 and 5 merely moved, and Release would undo their new slots.
        foreach (int dropped in autoSetOldIndex.Except(best.Select(ranked => ranked.index)).Where(index => index != Nobody))
            Release(Team, Team.m_TeamMembers[dropped]);
        m_GUIMask.Active = false;
    }

    IEnumerator TakeOff(chararoot cell)
    {
        yield return Lift(cell);
        // The cell still carries the member's index here. The table entry is emptied before
        // Refill, which would otherwise show the same member again.
        int place = Array.IndexOf(menberPostion, cell.m_allDataIndex);
        menberPostion[place] = Nobody;
        Release(Team, Team.m_TeamMembers[cell.m_allDataIndex]);
        yield return Refill(cell, place);
        ChengingOFF--;
        m_GUIMask.Active = false;
    }

    /// <summary>
    /// Notes and shows the choice; LeaveAfterUpload sends it along with the home decks.
    /// </summary>
    void SetHomedeckSetting(bool isOn)
    {
        s_HomedeckSetting = isOn;
        ShowHomedeckSetting();
    }

    void ShowHomedeckSetting()
    {
        m_HomedeckSetting_OnIcon.Active = s_HomedeckSetting;
        m_HomedeckSetting_OffIcon.Active = !s_HomedeckSetting;
    }
}
