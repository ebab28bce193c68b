/*
 * Lists other players: supports for a mission, friends, or requests for friendship. The entries
 * come from the reply text in TeamInfo.jsontext; both kinds of list end in ListPlayers, which
 * loads the rank badge, adds a cell for each entry and shows the first page. Cells get their texts
 * at once, and their pictures when the pager brings them near. Rejecting all requests asks first,
 * then sends them one by one and leaves the screen.
 */
using System.Collections;
using static GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

public partial class Mission_SupportSelect2
{
    const string hstring = "時間", dstring = "日";
    const string RejectAllDialog = "cancel_all_friendrequest";

    [Required] public freind_management m_freindManagement = null!;
    [Required] public freind_allagreement m_freindAllagreement = null!;

    /// <summary>Says why a list of players is empty.</summary>
    [Required] public Label EmptyNotice = null!;

    /// <summary>The rank badge from its bundle, which replaces the one of the cell template.</summary>
    SceneObject? playerrank;

    /// <summary>Whole hours below a day, else whole days. A time in the future counts as now.</summary>
    public static string LoginAge(string lastLogin)
    {
        // A time that cannot be read counts as now too, and gives 0 hours. 23 hours 59 minutes
        // gives 23 hours, 47 hours give 1 day.
        var age = ParamWatcher.CnvStrToUTC(lastLogin, out var time) && time < Clock.UtcNow ? Clock.UtcNow - time : TimeSpan.Zero;
        return age.Days < 1 ? $"{age.Hours}{hstring}" : $"{age.Days}{dstring}";
    }

    [Message]
    public void OnClickAllAgreement()
    {
        if (CanAct && Cells.Any())
            StartTask(_Agreement());
    }

    /// <summary>The character and card that a reply tells of another player.</summary>
    static TeamInfo.chararootInfo ReadPlayer(Json entry)
    {
        // DeckMember works out character, card and levels from the entry; the fields about the
        // player are read directly.
        var member = new DeckMember(entry, DeckRules.SupportPosition);
        return new()
        {
            pID = JsonUtil.GetInt(entry, "user_id"),
            nickname = Text(entry, "nickname"),
            friend = JsonUtil.GetInt(entry, "is_friend") != 0,
            rankpoint = JsonUtil.GetInt(entry, "rank_point", -1),
            pname = member.CharaId,
            pexp = JsonUtil.GetInt(entry, "chara_exp"),
            plv = member.Level,
            cID = member.OwnedCardId,
            cname = member.CardId,
            cexp = JsonUtil.GetInt(entry, "persona_exp"),
            clv = member.CardLevel,
            speed = member.SpeedLevel,
            skill = member.SkillLevel,
            power = TeamInfo.GetCardPower(member.CardId, member.CardLevel),
            ti = new(JsonUtil.GetInt(entry, "tokusei_lv"), default, default),
            coscname = DeckMember.GetChengeCostume(member.CharaId, true, entry) ?? "",
            scs = SubDeck.ReadSubs(entry),
        };
    }

    /// <summary>
    /// Has no yield, so the status bar is reset at the call itself, while the list is built only
    /// when the returned enumerator runs. The same goes for initSubFriend.
    /// </summary>
    IEnumerator initSubMission()
    {
        (s_ListModeSub == 0 ? m_Status : m_StatusEP).Reset();
        return ListPlayers(Entries(Json.Parse(TeamInfo.jsontext), "support"), "いま来てくれる人はいません");
    }

    IEnumerator initSubFriend()
    {
        var reply = Json.Parse(TeamInfo.jsontext);
        int Count(string key) => JsonUtil.GetInt(reply?["friend_status"], key);
        m_freindManagement.m_friendTopbar.m_count1.Text = $"{Count("friends_count")}";
        m_freindManagement.m_friendTopbar.m_count2.Text = $"{Count("max_friends")}";
        m_freindAllagreement.m_friendTopbar.m_count.Text = $"{Count("recv_request_count")}";
        m_freindAllagreement.m_friendTopbar.m_max.Text = $"{Count("max_recv_request")}";
        // Without a request there is nothing to reject.
        m_freindAllagreement.m_agreementButton.Enabled = Count("recv_request_count") > 0;
        return ListPlayers(Entries(reply, "friends"), mode == LM_FRIENDLIST ? "フレンドは、まだいません" : "届いている申請はありません");
    }

    IEnumerator ListPlayers(IReadOnlyList<Json> entries, string emptyText)
    {
        // Ends before the paging, which would have no cell to stand on.
        if (entries.Count == 0)
        {
            EmptyNotice.Text = emptyText;
            EmptyNotice.Owner.Parent!.Active = true;
            yield break;
        }
        // The bundle bears the name of the template's badge object. It has to be loaded before the
        // cells are added, since each cell copies its badge from it.
        var badge = new EntryBundle(m_ListCellPrefab.Get<chararoot>()!.m_playerRank!.Owner.Name);
        yield return badge.Load();
        playerrank = badge.Template;
        foreach (var (index, entry) in entries.Index())
            AddPlayer(index, entry);
        yield return ShowFirstPage();
    }

    void AddPlayer(int index, Json entry)
    {
        var cell = AddCell($"{index:000}");
        // The second index is -1, because the player is not one of the team's own members.
        cell.Init(index, -1, chararoot.BaseKind.Player);
        cell.SetMark(mode == LM_SUPPORT ? chararoot.SupportMark : chararoot.NoMark);
        cell.scrollViewEnableSwitch(tutoProg == null);
        // ChooseSupport hands this copy on to the next screen when the player is chosen.
        cell.m_supportJSONObj = entry.Copy();
        cell.m_pInfo = ReadPlayer(entry);
        // Which list it is decides about friendship here, not the flag in the reply.
        if (mode != LM_SUPPORT)
            cell.m_pInfo.friend = mode == LM_FRIENDLIST;
        cell.ShowName(cell.m_pInfo.nickname);
        cell.m_logintime.Text = LoginAge(Text(entry, "last_login"));
        cell.m_logintimeRoot.Active = true;
        // -1 means that the reply had no rank points; the badge is then left as the template has
        // it.
        if (cell.m_pInfo.rankpoint != -1)
            ShowRank(cell);
    }

    void ShowRank(chararoot cell)
    {
        // If the bundle brought no usable badge, the template's own shows the rank.
        if (playerrank && playerrank.Get<playerrank_assets2>())
        {
            // Kept before the field is overwritten: the new badge needs its parent, and it must
            // still be destroyed.
            var old = cell.m_playerRank!.Owner;
            cell.m_playerRank = playerrank.Copy(old.Parent).Get<playerrank_assets2>();
            old.Destroy();
        }
        cell.m_playerRank!.SetRank(cell.m_pInfo.rankpoint, true, false);
    }

    IEnumerator initSubMissionImageDownload(chararoot cell)
    {
        // Undoes destroyImage2, which hides the content but leaves m_isLoadDone set, so a player
        // who scrolls back in needs no second load.
        cell.m_root.Active = true;
        if (!cell.m_isLoadDone)
            yield return cell.LoadPictures();
    }

    /// <summary>Rejects every listed request, if the player is sure. After a failure the list opens again with those that remain.</summary>
    IEnumerator _Agreement()
    {
        // Stays false for any answer but GoOn.
        bool isSure = false;
        yield return Dialogs.Ask(MsgDlg.Find(RejectAllDialog)!, button => isSure = button == Dialogs.GoOn);
        if (isSure)
            Leave(() => StartTask(RejectAll()));
    }

    IEnumerator RejectAll()
    {
        bool hasFailed = false;
        foreach (var cell in Cells)
        {
            // One request at a time, and the first failure ends the loop: if the third of five
            // fails, two are rejected and three remain.
            yield return Request(Service.friendrequestcancel(cell.m_pInfo.pID), reply => ParamWatcher.SetData(reply), _ => hasFailed = true);
            if (hasFailed)
                break;
        }
        s_ListMode = hasFailed ? LM_FRIENDREQUEST : LM_FRIENDLIST;
        // The old text still lists the requests that were just rejected.
        TeamInfo.jsontext = null;
        Loader.GoTo(hasFailed ? Scene : FriendTop.Scene);
    }
}
