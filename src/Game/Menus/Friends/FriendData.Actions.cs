using System.Collections;
using static GlassTide.FriendData.DialogMode;
using static GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

// The bar below another player's profile, and the requests of its buttons.
public partial class FriendData
{
    [Required] public friend_agreement m_friendAgreement = null!;
    [Required] public friend_request m_friendRequest = null!;
    [Required] public friend_requestcancel m_friendRequestCancel = null!;
    [Required] public frined_remove m_frinedRemove = null!;

    /// <summary>Fills the place of the bars where there is none.</summary>
    [Required] public SceneObject NoActions = null!;

    /// <summary>From a button's question to the end of its request.</summary>
    bool isProssecing;

    [Message] public void OnClickAgreement() => Act("approve_friendrequest_0", Service.friendrequestallow, _ => LeaveForList(LM_FRIENDREQUEST));

    [Message] public void OnClickDontAgreement() => Act("cancel_friendrequest_0", Service.friendrequestcancel, _ => LeaveForList(LM_FRIENDREQUEST));

    [Message]
    public void OnClickRequestCancel() =>
        Act("cancel_friendrequest_1", Service.friendrequestsendcancel, _ => LeaveForSearch(), onRefusal: _ => StartTask(LookAgain()));

    [Message] public void OnClickRemove() => Act("remove_friend_0", Service.frienderase, _ => LeaveForList(LM_FRIENDLIST));

    [Message]
    public void OnClickRequest() => Act(null, user => Service.friendrequest(user, null), reply =>
    {
        var found = Json.Parse(TeamInfo.jsontext)!;
        if (JsonUtil.GetBoolean(reply, "is_friend"))
            WelcomeFriend(found, reply);
        else
        {
            s_DialogMode = DM_SENDREQUEST;
            LeaveFor(Scene);
        }
    });

    /// <summary>A request that cannot be withdrawn was answered meanwhile, and the profile still says that it waits.</summary>
    IEnumerator LookAgain() => Request(Service.friendsearch(m_friendID.Text), reply =>
    {
        ParamWatcher.UpdateFriendStatus(reply["friend_status"]);
        PrepareFound(reply);
        LeaveFor(Scene);
    });

    /// <summary>Who had asked the player before is a friend at once: there is no request that could be withdrawn.</summary>
    void WelcomeFriend(Json found, Json reply)
    {
        found["friend_status"] = reply["friend_status"];
        found["friends"]![0]["is_friend"] = true;
        TeamInfo.jsontext = found.ToText();
        s_DialogMode = DM_SEARCH_FRIEND;
        MsgDlg.Open("send_friendrequest_1", _ => LeaveFor(Scene), bgOpen: true);
    }

    void ShowActionBar(Json? status)
    {
        m_friendAgreement.Owner.Active = mode == DM_REQUEST;
        m_friendRequest.Owner.Active = mode == DM_SEARCH_ANYONE;
        m_friendRequestCancel.Owner.Active = mode == DM_SENDREQUEST;
        m_frinedRemove.Owner.Active = mode is DM_FRIEND or DM_SEARCH_FRIEND;
        NoActions.Active = mode == DM_RANKING;
        if (status == null)
            return;
        m_friendAgreement.m_friendTopbar.Show(status);
        m_friendRequest.m_friendTopbar.Show(status);
        m_friendRequestCancel.m_friendTopbar.Show(status);
        m_frinedRemove.m_friendTopbar.Show(status);
    }

    /// <param name="question">The id of the dialog that asks first, if any.</param>
    /// <param name="operation">Gets the other player's id.</param>
    /// <param name="onRefusal">Runs after the error has been told. Without it the profile stays as it is.</param>
    void Act(string? question, Func<int, IEnumerator> operation, Action<Json> onSuccess, Action<int>? onRefusal = null)
    {
        if (CanAct)
            StartTask(Steps());

        IEnumerator Steps()
        {
            isProssecing = true;
            bool? isConfirmed = question == null ? true : null;
            if (question != null)
                MsgDlg.Open(question, button => isConfirmed = button != 0, bgOpen: true);
            while (isConfirmed == null)
                yield return null;
            if (isConfirmed.Value)
                yield return Request(operation(s_friendUID), Succeed, onRefusal);
            isProssecing = false;
        }

        void Succeed(Json reply)
        {
            // Every reply has the new counts, which the friend screens show from the player's state.
            ParamWatcher.SetData(reply);
            onSuccess(reply);
        }
    }
}

/// <summary>The profile's bar that accepts or declines a request.</summary>
public class friend_agreement : Component
{
    [Required] public friend_topbar1 m_friendTopbar = null!;
}

/// <summary>The profile's bar that sends a request.</summary>
public class friend_request : Component
{
    [Required] public friend_topbar2 m_friendTopbar = null!;
}

/// <summary>The profile's bar that withdraws a request.</summary>
public class friend_requestcancel : Component
{
    [Required] public friend_topbar2 m_friendTopbar = null!;
}

/// <summary>The profile's bar that removes a friend.</summary>
public class frined_remove : Component
{
    [Required] public friend_topbar2 m_friendTopbar = null!;
}
