using System.Collections;
using static GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

/// <summary>The entrance to the friend list, the received requests and the search.</summary>
public class FriendTop : MenuScreen
{
    public const string Scene = "FriendTop";

    [Required] public ADVStd Script = null!;
    [Required] public StatusBar m_Status = null!;

    /// <summary>The number of friends, and their limit.</summary>
    [Required] public Label m_count1 = null!, m_count2 = null!;

    public string m_BGMDataStr = "";

    bool isReady;

    public override bool CanAct => isReady && base.CanAct;

    protected override ShortCutCtrl.Location Location => ShortCutCtrl.Location.Friend;

    protected override string BackFromTalks => Scene;

    /// <param name="go">A button; the number in its parent's name tells which.</param>
    [Message]
    public void OnPressItem(SceneObject go)
    {
        if (!CanAct)
            return;
        string name = go.Parent!.Name;
        if (name.Contains("003"))
            LeaveFor(FriendSearch.Scene);
        else if (name.Contains("002"))
            OpenList(LM_FRIENDREQUEST);
        else if (name.Contains("001"))
            OpenList(LM_FRIENDLIST);
    }

    [Message]
    public void OnClickReturn()
    {
        if (CanAct)
            LeaveFor(MyPageV2Kicker.Scene);
    }

    protected override void OnStarted()
    {
        JoinShortcuts();
        PlayMusic(m_BGMDataStr);

        // No list that was fetched before may be taken for the next screen's.
        TeamInfo.jsontext = null;
        StartTask(SetUp());
    }

    IEnumerator SetUp()
    {
        m_Status.Reset();
        yield return Arrive(Script);
        Script.GetGuideText("friendTop");
        yield return Request(Service.friendlist(), ParamWatcher.SetData);
        if (ParamWatcher.friendStatus is { } status)
        {
            m_count1.Text = $"{JsonUtil.GetInt(status, "friends_count")}";
            m_count2.Text = $"{JsonUtil.GetInt(status, "max_friends")}";
        }
        Reveal();
        isReady = true;
    }

    void OpenList(Mission_SupportSelect2.ListMode list)
    {
        Mission_SupportSelect2.s_ListMode = list;
        LeaveFor(Mission_SupportSelect2.Scene);
    }
}
