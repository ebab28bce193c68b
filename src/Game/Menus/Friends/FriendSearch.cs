using System.Collections;

namespace GlassTide;

/// <summary>Looks a player up by code and opens the profile. It also shows the player's own code and invitations.</summary>
public class FriendSearch : MenuScreen
{
    public const string Scene = "FriendSearch";

    const string OwnCodeText = "自分自身を検索することはできません", NotFoundText = "検索相手が見つかりませんでした。";

    [Required] public friend_topbar2 m_friendTopbar = null!;
    [Required] public Button m_search = null!;
    [Required] public TextInput m_searchID = null!;
    [Required] public Label m_myID = null!, m_code = null!, m_invitationCount = null!;

    /// <summary>A box with a label.</summary>
    [Required] public SceneObject m_findError = null!;

    bool isBusy = true;

    public override bool CanAct => !isBusy && base.CanAct;

    protected override ShortCutCtrl.Location Location => ShortCutCtrl.Location.LastLocation;

    static string OwnCode => JsonUtil.GetString(ParamWatcher.playerInfo, "user_code", "");

    [Message]
    public void OnChengedInput()
    {
        m_search.Enabled = m_searchID.Text.Length > 0;
        m_findError.Active = false;
    }

    [Message]
    public void OnClickSearch()
    {
        if (!CanAct || !m_search.Enabled)
            return;
        if (m_searchID.Text == OwnCode)
            ShowError(OwnCodeText);
        else
            StartTask(Search(m_searchID.Text));
    }

    [Message]
    public void OnClickReturn()
    {
        if (!CanAct)
            return;
        if (m_findError.Active)
        {
            m_searchID.Text = "";
            OnChengedInput();
        }
        else
            LeaveFor(FriendTop.Scene);
    }

    protected override void NotifySC()
    {
        TeamInfo.jsontext = null;
        base.NotifySC();
    }

    protected override void OnStarted()
    {
        JoinShortcuts();
        OnChengedInput();
        StartTask(SetUp());
    }

    IEnumerator SetUp()
    {
        yield return ArriveWithoutGuide();
        m_myID.Text = OwnCode;
        // Somebody may have agreed since the last reply.
        yield return Request(Service.friendlist(), ParamWatcher.SetData);
        m_friendTopbar.Show(ParamWatcher.friendStatus);
        yield return Request(Service.get_invite_code(), reply => m_code.Text = JsonUtil.GetString(reply, "invite_code", ""));
        yield return Request(Service.get_invite_status(), reply =>
            m_invitationCount.Text = $"{JsonUtil.GetInt(reply, "invite_count")} / {JsonUtil.GetInt(reply, "max_invite_count")}");
        Reveal();
        isBusy = false;
    }

    IEnumerator Search(string code)
    {
        isBusy = true;
        m_searchID.Leave();
        yield return Request(Service.friendsearch(code), OpenProfile);
        isBusy = false;
    }

    void OpenProfile(Json reply)
    {
        if (reply.GetArray("friends")?.Items is not [_])
        {
            ShowError(NotFoundText);
            return;
        }
        FriendData.PrepareFound(reply);
        LeaveFor(FriendData.Scene);
    }

    void ShowError(string text)
    {
        m_search.Enabled = false;
        m_findError.Active = true;
        m_findError.GetBelow<Label>()!.Text = text;
    }
}
