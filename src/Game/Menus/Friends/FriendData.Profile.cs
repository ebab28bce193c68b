using System.Collections;
using static GlassTide.FriendData.DialogMode;

namespace GlassTide;

// What every profile shows: the leader, name and code, the greeting, the last login and the rank.
public partial class FriendData
{
    const int NoRank = -1;
    const string NoLogin = "--/-- --:--";

    [Required] public ProfileLeader m_charaRoot = null!;

    [Required] public Label m_friendname = null!, m_friendID = null!, m_lastlogin = null!, m_playerRankPoint = null!;
    [Required] public Label m_question = null!, m_comment = null!, m_comment_only = null!;
    [Required] public playerrank_assets2 m_playerRank = null!;

    /// <summary>An opponent's win rate and place.</summary>
    [Required] public Label m_pvp_win = null!, m_pvp_number = null!;

    /// <summary>
    /// Shows a greeting: its first line as a question in <paramref name="q"/> with the rest in <paramref name="c"/>, or without a question
    /// in <paramref name="co"/>. The parent of a label is its box.
    /// </summary>
    public static void dispSalutation(string? salutation, Label q, Label c, Label co)
    {
        string[] parts = (salutation ?? "").Split('\n', 2);
        bool hasQuestion = parts.Length == 2 && parts[0].Trim() != "";
        c.Owner.Parent!.Active = hasQuestion;
        co.Owner.Parent!.Active = !hasQuestion && !string.IsNullOrEmpty(salutation);
        if (hasQuestion)
        {
            q.Text = parts[0].Trim();
            c.Text = parts[1].Trim();
        }
        else
            co.Text = parts.Length == 2 ? parts[1].Trim() : parts[0];
    }

    /// <summary>The search gives a boolean, all other replies a number.</summary>
    public static bool IsFriend(Json person) => person.GetBool("is_friend") || JsonUtil.GetInt(person, "is_friend") != 0;

    /// <summary>The entry of the deck's named leader, or else the one with the lowest position.</summary>
    public static Json? LeaderOf(Json? deck)
    {
        var members = deck?.GetArray("charas")?.Items ?? [];
        return members.FirstOrDefault(member => member.GetText("mst_chara_id") == deck!.GetText("leader"))
            ?? members.MinBy(member => JsonUtil.GetInt(member, "position"));
    }

    IEnumerator ShowListedPlayer()
    {
        var reply = Json.Parse(TeamInfo.jsontext);
        var people = (reply?.GetArray("friends") ?? reply?.GetArray("accounts"))?.Items ?? [];
        if (IsFromSearch && people.Count > 0)
            s_friendUID = JsonUtil.GetInt(people[0], "user_id");
        ShowActionBar(reply?.GetObject("friend_status"));
        if (people.FirstOrDefault(entry => JsonUtil.GetInt(entry, "user_id") == s_friendUID) is not { } person)
            yield break;

        ShowPerson(person);
        if (mode == DM_PVP)
            yield return ShowOpponentRecord(person);
        yield return m_charaRoot.Show(m_friendname.Text, person, IsFriend(person));
    }

    IEnumerator ShowOwnProfile()
    {
        // What is known of the trophies is only as new as the last visit at home, and the snapshot's copy of the events as the last manual save.
        yield return Request(Service.chapters(), chapters =>
        {
            ParamWatcher.SetData(chapters);
            ShowDungeonRecord(chapters);
        });
        var player = ParamWatcher.player ?? new();
        ShowPerson(player);
        ShowTrophies(player.GetObject("ranking_winning"));
        if (LeaderOf(player.GetObject("deck")) is { } leader)
            yield return m_charaRoot.Show(m_friendname.Text, leader, isOwn: true);
    }

    void ShowPerson(Json person)
    {
        m_friendname.Text = JsonUtil.GetString(person, "nickname", "");
        m_friendID.Text = JsonUtil.GetString(person, "user_code", "");
        m_lastlogin.Text = LocalDate.Format(JsonUtil.GetString(person, "last_login", ""), "MM/dd HH:mm") ?? NoLogin;
        dispSalutation(JsonUtil.GetString(person, "salutation", ""), m_question, m_comment, m_comment_only);

        int points = JsonUtil.GetInt(person, "rank_point", NoRank);
        if (points == NoRank)
            return;
        m_playerRankPoint.Text = $"{points}";
        m_playerRank.SetRank(points, isFlash: false, isUnderS: true);
        m_charaRoot.m_playerRank.SetRank(points, isFlash: true, isUnderS: false);
    }

    IEnumerator ShowOpponentRecord(Json person)
    {
        int place = JsonUtil.GetInt(person, "rank");
        m_pvp_number.Text = place >= 1 ? $"{place}位" : "";
        yield return Service.ExCall(Service.opponent_info(Mission_Top2.s_selectQuest ?? "", s_friendUID), (status, text) =>
        {
            if (status == 0)
                m_pvp_win.Text = Texts.Fill("{0:F1} ％", JsonUtil.GetInt(Json.Parse(text), "target_win_rate") / 10.0);
        }, isCount: true);
    }
}
