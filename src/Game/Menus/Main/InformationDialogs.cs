using System.Collections;

namespace GlassTide;

/// <summary>The player's account in numbers.</summary>
public class window_playerinformation : MenuDialog
{
    /// <summary>A day of play begins at this hour, local time.</summary>
    const int DayStartHour = 5;

    [Required] public Label m_playerID = null!, m_playername = null!, m_friendnumber = null!, m_playingdays = null!;
    [Required] public Label m_winnumber = null!, m_cardnumber = null!, m_communication = null!, m_derenumber = null!;

    /// <summary>The number of days with a login.</summary>
    [Required] public Label m_supportpoint = null!;

    /// <summary>Which day of play it is, the first being 1, also if the clock was ahead at the start. Both times are local.</summary>
    public static int DaysPlayed(DateTime start, DateTime now) =>
        Math.Max((now - start.AddHours(-DayStartHour).Date.AddHours(DayStartHour)).Days, 0) + 1;

    public override void init() => StartTask(Fetch());

    IEnumerator Fetch()
    {
        IsBusy = true;
        Label[] labels = [m_playerID, m_playername, m_friendnumber, m_playingdays, m_winnumber, m_cardnumber, m_communication, m_derenumber, m_supportpoint];
        Array.ForEach(labels, label => label.Text = "");
        Json? reply = null;
        yield return Service.ExCall(Service.playerdetail(), (status, text) => reply = status == 0 ? Json.Parse(text) : null, isCount: true);

        // The snapshot's copy of the card book is only as new as the last manual save.
        yield return Service.ExCall2(Service.persona_collection(), (status, book) =>
            m_cardnumber.Text = status == 0 && book?.GetArray("collection") is { } cards ? $"{cards.Count} 枚" : "", true);
        IsBusy = false;
        ParamWatcher.SetData(reply);

        var friends = ParamWatcher.friendStatus;
        m_playerID.Text = JsonUtil.GetString(ParamWatcher.player, "user_code", "");
        m_playername.Text = JsonUtil.GetString(ParamWatcher.player, "nickname", "");
        m_supportpoint.Text = $"{JsonUtil.GetInt(reply?["login_check"], "total_login_count")} 日";
        m_friendnumber.Text = $"{JsonUtil.GetInt(friends, "friends_count")} / {JsonUtil.GetInt(friends, "max_friends")} 人";
        if (reply?.GetObject("player_detail") is { } detail)
            ShowDetail(detail);
    }

    void ShowDetail(Json detail)
    {
        m_winnumber.Text = $"{JsonUtil.GetInt(detail, "win_num")} 回";
        m_communication.Text = $"{JsonUtil.GetInt(detail, "commu_num")} 回";
        m_derenumber.Text = $"{JsonUtil.GetInt(detail, "dere_num")} 回";
        var start = LocalDate.Of(ParamWatcher.CnvUnixTimeMillis(JsonUtil.GetDouble(detail, "play_start_date")));
        m_playingdays.Text = $"{start.Year} 年 {start.Month} 月 {start.Day} 日 ( {DaysPlayed(start, Clock.LocalNow)} 日目 )";
    }
}

/// <summary>The player's jewels: all, bought and free, and their fragments.</summary>
public class window_stoneinformatiocn : MenuDialog
{
    const string Fragment = "jewel_fragment";

    [Required] public Label m_totalstonenumber = null!, m_paidstonenumber = null!, m_freestonenumber = null!, m_fragmentstonenumber = null!;

    /// <summary>Their lines: for bought ones where there are any, and for fragments where the item table has them.</summary>
    [Required] public SceneObject Paid = null!, Fragments = null!;

    public override void init() => StartTask(Fetch());

    IEnumerator Fetch()
    {
        IsBusy = true;
        var reply = new ServiceReply();
        yield return reply.Of(Service.get_jewel_info());
        if (reply.Status == 0)
            Show(reply.Body);
        else
            yield return ErrDlg.OpenSAErr(reply.Status);
        IsBusy = false;
    }

    void Show(Json reply)
    {
        m_totalstonenumber.Text = $"{JsonUtil.GetInt(reply, "jewel")}";
        int paid = JsonUtil.GetInt(reply, "paid_jewel");
        m_paidstonenumber.Text = $"{paid}";
        Paid.Active = paid > 0;
        m_freestonenumber.Text = $"{JsonUtil.GetInt(reply, "free_jewel")}";
        m_fragmentstonenumber.Text = $"{ParamWatcher.GetItemCount(Fragment)}";
        Fragments.Active = ItemInfo.Find(Fragment) != null;
    }
}
