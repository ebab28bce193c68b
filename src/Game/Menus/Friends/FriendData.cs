using System.Collections;
using static GlassTide.FriendData.DialogMode;
using ListMode = GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

/// <summary>
/// A player's profile. The opener sets <see cref="s_DialogMode"/> and <see cref="s_friendUID"/>, and leaves the reply that lists the
/// player in <see cref="TeamInfo.jsontext"/>. The ranking screen loads it additively, all others as the single scene.
/// <list type="bullet">
/// <item>here: the modes, set-up and leaving</item>
/// <item>.Profile: name, greeting, badge and leader</item>
/// <item>.Records: the player's own trophies and dungeon record</item>
/// <item>.Actions: the bars that accept, send, withdraw and remove</item>
/// </list>
/// </summary>
public partial class FriendData : MenuScreen
{
    public const string Scene = "FriendData";

    public static int s_friendUID = -1;
    public static DialogMode s_DialogMode;

    [Required] public Label m_title = null!;
    [Required] public Button m_return = null!;
    [Required] public SceneObject m_friendRoot = null!, m_pvpRoot = null!, m_playerRoot = null!;

    DialogMode mode;
    bool isReady;

    /// <summary>It has asked the ranking screen to remove it.</summary>
    bool isReturn;

    static FriendData() => World.ResetsStaticsOf(typeof(FriendData));

    public enum DialogMode { DM_FRIEND, DM_REQUEST, DM_SEARCH_ANYONE, DM_SENDREQUEST, DM_SEARCH_FRIEND, DM_RANKING, DM_PVP, DM_USERRANK }

    public override bool CanAct => isReady && !isReturn && !isProssecing && base.CanAct;

    protected override ShortCutCtrl.Location Location => ShortCutCtrl.Location.LastLocation;

    bool IsOverRanking => mode is DM_RANKING or DM_PVP;

    bool IsFromSearch => mode is DM_SEARCH_ANYONE or DM_SENDREQUEST or DM_SEARCH_FRIEND;

    /// <summary>What the profile opens with after a search that has found one player.</summary>
    public static void PrepareFound(Json reply)
    {
        TeamInfo.jsontext = reply.ToText();
        s_DialogMode = IsFriend(reply["friends"]![0]) ? DM_SEARCH_FRIEND : DM_SEARCH_ANYONE;
    }

    [Message]
    public void OnClickReturn()
    {
        if (!CanAct)
            return;
        if (IsOverRanking)
            TellRanking("OnCloseFriendData", Owner);
        else if (IsFromSearch)
            LeaveForSearch();
        else if (mode == DM_USERRANK)
            LeaveFor(MenuTop.Scene);
        else
            LeaveForList(mode == DM_FRIEND ? ListMode.LM_FRIENDLIST : ListMode.LM_FRIENDREQUEST);
    }

    protected override void NotifySC()
    {
        // The list of opponents is shown again when the player comes back to it.
        if (mode != DM_PVP)
            TeamInfo.jsontext = null;
        if (IsOverRanking)
            TellRanking("OnCloseFriendDataSC", null);
        else
            base.NotifySC();
    }

    protected override void OnStarted()
    {
        mode = s_DialogMode;
        JoinShortcuts();
        m_return.Enabled = false;
        m_playerRoot.Active = mode == DM_USERRANK;
        m_pvpRoot.Active = mode == DM_PVP;
        m_friendRoot.Active = mode is not (DM_USERRANK or DM_PVP);
        m_title.Text = mode switch
        {
            DM_REQUEST => "フレンド申請",
            DM_SEARCH_ANYONE or DM_SENDREQUEST or DM_SEARCH_FRIEND => "フレンド検索",
            _ => "プロフィール",
        };
        if (mode == DM_SENDREQUEST)
            MsgDlg.Open("send_friendrequest_0", null, bgOpen: true);
        StartTask(SetUp());
    }

    IEnumerator SetUp()
    {
        yield return Arrive(null);
        yield return mode == DM_USERRANK ? ShowOwnProfile() : ShowListedPlayer();
        Reveal();
        m_return.Enabled = true;
        isReady = true;
    }

    void TellRanking(string message, SceneObject? argument)
    {
        if (SceneObject.Find(Ranking.Scene) is not { } ranking)
            return;
        isReturn = true;
        ranking.Send(message, argument);
    }

    void LeaveForSearch()
    {
        TeamInfo.jsontext = null;
        LeaveFor(FriendSearch.Scene);
    }

    void LeaveForList(ListMode list)
    {
        Mission_SupportSelect2.s_ListMode = list;
        LeaveFor(Mission_SupportSelect2.Scene);
    }
}
