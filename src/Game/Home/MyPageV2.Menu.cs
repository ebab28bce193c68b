using System.Collections;
using System.Globalization;

namespace GlassTide;

// The main menu's reply: who stands on the screen, and what the buttons have to tell.
public partial class MyPageV2
{
    const string GachaItem = "01_button_gacha_root", EventItem = "02_button_event_root";

    static readonly (string Key, string Item)[] NewMarks =
    [
        ("isnew_gacha", GachaItem), ("isnew_battle", EventItem), ("isnew_duty", "03_button_duty_root"),
        ("isnew_commu", "04_button_commu_root"), ("isnew_shop", "09_button_shop_root"),
    ];

    /// <summary>Has a child "newicon", and a child "count" with its label.</summary>
    [Required] public SceneObject presentIcon = null!;

    /// <summary>The reply, with the home deck in the main deck's place.</summary>
    [NotAuthored] public Json? jobj;

    /// <summary>"deck" and "charas" as they came, while the home deck stands in for them.</summary>
    Json? mainDeck;

    int tour_charas_count;

    IEnumerator LoadMenu() => EndPoints.s_inst!.ExCall2(EndPoints.s_inst.mainmenu(false), TakeMenu, true);

    void TakeMenu(int status, Json reply)
    {
        jobj = reply;
        if (ErrDlg.FindSAErr(status) is { } error)
        {
            // The delayed loading screen would come up behind the question.
            LoadingTC.s_inst!.EndTC(null);
            Enter(Phase.Menu);
            ErrDlg.Open(error, _ =>
            {
                Loader.UpdateProgress(0);
                Loader.GoMyPageKicker();
            });
            return;
        }
        tour_charas_count = reply.GetArray("charas")?.Count ?? 0;
        Mission_SupportSelect2.s_HomedeckSetting = reply.GetLong("homedeck_setting") != 0;
        if (Mission_SupportSelect2.s_HomedeckSetting && reply.GetObject("homedeck") is { } homeDeck)
            Substitute(reply, homeDeck);
        ParamWatcher.SetData(reply);
        Settings.SetString(ClipPlayerID.CodeKey, JsonUtil.GetStringForce(ParamWatcher.playerInfo, "user_code", ""));
        if (reply["friendrequest_num"] is { } requests)
            (ParamWatcher.friendStatus ??= new())["recv_request_count"] = requests;
        ShowMarks(reply);
        ShowPresents(JsonUtil.GetInt(reply, "giftbox_num"), reply.GetBool("isnew_giftbox"));
        SetUpFever(JsonUtil.GetDouble(reply, "fever_remain"));
        SetUpBanners();
        OpenPage();
    }

    /// <summary>Only those of the home deck remain. They wear what it says, unless it leaves that to their boosters.</summary>
    void Substitute(Json reply, Json homeDeck)
    {
        var owned = reply.GetArray("charas") ?? Json.Array();
        mainDeck = new Json { ["deck"] = reply["deck"], ["charas"] = owned };
        reply["deckorg"] = reply["deck"];
        reply["deck"] = homeDeck;
        reply["charas"] = Json.Array(
            from member in homeDeck.GetArray("charas")?.Items ?? []
            from chara in owned.Items
            where chara.GetText("mst_chara_id") == member.GetText("mst_chara_id")
            select member.Has("boosters") ? chara : member);
    }

    /// <summary>Nothing else of the reply is merged again: it is old by now, and would take back the BP that came meanwhile.</summary>
    void RestoreMainDeck()
    {
        if (mainDeck != null && ParamWatcher.isSetUp)
            ParamWatcher.SetData(mainDeck);
    }

    void ShowMarks(Json reply)
    {
        foreach (var (key, item) in NewMarks)
            m_MainMenuMain.EnableNewIcon(item, reply.GetBool(key));
        Mission_Top2.s_hasNewEvent |= reply.GetBool("isnew_battle");
        Mission_Top2.s_hasNewStrory |= reply.GetBool("isnew_duty");
        m_MainMenuMain.SetButtonNumber(GachaItem, ParamWatcher.CountGachaTicket());
        m_MainMenuMain.SetButtonNumber("10_button_freind_root", JsonUtil.GetInt(reply, "friendrequest_num"));
        m_MainMenuMain.SetButtonNumber("20_button_tour_root", JsonUtil.GetInt(reply.GetObject("tour_progress"), "returned_count"));
    }

    void ShowPresents(int count, bool isNew)
    {
        presentIcon.Child("newicon")!.Active = isNew;
        presentIcon.Child("count")!.GetBelow<Label>()!.Text = count.ToString(CultureInfo.InvariantCulture);
        if (count <= 0)
            Hide(presentIcon);
    }
}
