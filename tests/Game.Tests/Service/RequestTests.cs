/*
 * Runs the service's operations against scripted replies and checks what goes over the wire and
 * what the player or the calling screen gets back. A test queues replies with WillSay before it
 * starts an operation, since they are used up in order. It then runs the operation at one go, or
 * with Begin, where an error window has to be answered through Choose before it can end. Sent
 * holds the requests as they went out. One test uses a real loopback socket, so it waits on real
 * time as well as on game frames.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace GlassTide.Tests;

public class RequestTests : WireTest
{
    /// <summary>
    /// Holds only while an error window exists, because each link of the chain is dereferenced
    /// unchecked. Choose therefore waits for the window before it reads this.
    /// </summary>
    static SceneObject Errors => ErrDlg.s_inst!.m_core!.Current!.Owner;

    [Fact]
    public void A_login_takes_three_steps_and_its_key_goes_with_every_request()
    {
        // One reply for each step, and each step hands something on: 't' comes back as nativeToken
        // in the second request, 'n' as nsid in the third, and 'k' as the session_key of the later
        // request from the page.
        WillSay("{'status_code':0,'native_token':'t'}");
        WillSay("{'nativeSessionId':'n'}");
        WillSay("{'status_code':0,'session_key':'k'}");
        Reply(Service.login());
        Assert.Equal(["session/create_native_token {}", $"/native/session {{'UUID':'{UIID.get()}','deviceType':2,'nativeToken':'t'}}",
            "session/start {'nsid':'n','fcm_id':''}"], Said);
        // Said leaves out the fields that are added to requests, which is why the first one reads
        // {} there, so the full bodies are checked here. The second request takes only time and
        // goes without ver, device_type and request_id.
        Assert.Equal(["ver", "device_type", "request_id", "time"], Sent[0].Body.Keys);
        Assert.Equal(["UUID", "deviceType", "nativeToken", "time"], Sent[1].Body.Keys);

        // The page's own ver of 1 is replaced by 210 but keeps its place at the front, while own
        // passes unchanged. The comparison stops before the value of request_id, which is not
        // fixed.
        Reply(Service.request_from_js("/qn-api/a/b.api", new() { ["ver"] = 1, ["own"] = 2 }));
        Assert.StartsWith("""{"ver":210,"own":2,"device_type":2,"session_key":"k","request_id":""", Sent[^1].Body.ToText());
    }

    /// <summary>
    /// A status_code has to be a number, so '0' in quotes is an unknown format, and so is a 3001
    /// that lacks behavior_code. The last case puts {0} into the message to show that the server's
    /// words are not used as a format string.
    /// </summary>
    [Theory]
    [InlineData("", 503, "Response Code 503")]
    [InlineData("<html>", 200, "Unknown Format.")]
    [InlineData("{'status_code':'0'}", 200, "Unknown Format.")]
    [InlineData("{'status_code':3001}", 200, "Unknown Format.")]
    [InlineData("{'status_code':3001,'behavior_code':1,'error_mes':'{0} gone'}", 200, "StatusCode (3001) {0} gone")]
    public void The_player_is_told_of_a_fault_and_tries_again(string reply, int code, string words)
    {
        // Two faulty replies for three attempts: the third request has no scripted reply and
        // succeeds, so End gives 0 after the second retry.
        WillSay(reply, code);
        WillSay(reply, code);
        Begin(Service.topic());
        Choose(words, "リトライ");
        Choose(words, "リトライ");
        Assert.Equal(0, End());
        Assert.False(ErrDlg.IsBgOpening());
        // A retry repeats the request_id but takes a new time, so three sends make one distinct id
        // and three distinct times.
        Assert.Single(Sent.DistinctBy(request => request.Body.GetLong("request_id")));
        Assert.Equal(3, Sent.DistinctBy(request => request.Body.GetLong("time")).Count());
    }

    /// <summary>
    /// Code 1201 opens a window although its behavior_code is 0, unlike the 3001 with 0 further
    /// down, which goes quietly to the screen. The empty object is an unknown format, as in the
    /// test above, but here the player takes the other button.
    /// </summary>
    [Theory]
    [InlineData("{'status_code':2004,'behavior_code':1}", "2004", "閉じる")]
    [InlineData("{'status_code':1201,'behavior_code':0}", "新しいバージョン", "閉じる")]
    [InlineData("{'status_code':2101,'behavior_code':1,'error_mes':'三時まで'}", "三時まで", "閉じる")]
    [InlineData("{}", "Unknown Format.", "再起動")]
    public void Giving_up_restarts_the_game_and_the_screen_hears_nothing(string reply, string words, string button)
    {
        // Stored first so that its removal by the restart can be seen at the end.
        Settings.SetString("nkstrings", "a battle");
        WillSay(reply);
        Begin(Service.topic());
        Choose(words, button);
        // The restart destroys the services' object, which makes the reference count as false.
        // Outcome stays null because the callback of the operation that was cut off is not called.
        Assert.False(Services);
        Assert.Null(Outcome);
        Assert.False(Settings.Has("nkstrings"));
    }

    [Fact]
    public void A_login_without_a_key_is_tried_again_and_one_without_an_account_is_no_failure()
    {
        // The first three replies serve the three steps of one login, and the third brings no
        // session_key, which opens the window. The retry then meets 4002, which ends the login
        // with status 0 and no second window, although behavior_code is 1.
        foreach (string reply in (string[])["{'status_code':0}", "{}", "{'status_code':0}", "{'status_code':4002,'behavior_code':1}"])
            WillSay(reply);
        Begin(Service.login());
        Choose("Login Failed", "リトライ");
        // The tuple is evaluated from left to right, so End finishes the login before LoginState
        // and the window are looked at.
        Assert.Equal((0, false, false), (End(), EndPoints.LoginState, ErrDlg.IsBgOpening()));
    }

    [Fact]
    public void A_quiet_refusal_goes_to_the_screen_and_not_on_to_the_next_operation()
    {
        // Another operation goes first, so that keys left over from its reply would show up beside
        // player in the next one.
        Reply(Service.topic());
        Assert.Equal(["player"], Reply(Service.item_use("", null, null)).Keys);
        // With behavior_code 0 this code opens no window: the operation ends and its status is the
        // refusal itself. The item_use after it must again see only its own reply.
        WillSay("{'status_code':3001,'behavior_code':0}");
        Assert.Equal(3001, Status(Service.topic()));
        Assert.Equal(["player"], Reply(Service.item_use("", null, null)).Keys);
    }

    /// <summary>
    /// Put straight behind a host name, the first form would turn that host into user information
    /// and make elsewhere.example the real host. The second names a host of its own when it is
    /// resolved as a relative address.
    /// </summary>
    [Theory]
    [InlineData("@elsewhere.example/a.api")]
    [InlineData("//elsewhere.example/a.api")]
    public void A_page_cannot_send_the_session_key_elsewhere(string api)
    {
        // The refusal comes before anything is sent, so Sent stays empty, and the log entry names
        // the path that was turned down.
        Assert.Equal(EndPoints.Refused, Status(Service.request_from_js(api, null)));
        Assert.Empty(Sent);
        ExpectLog(api);
    }

    [Fact]
    public void An_edition_under_review_moves_to_the_reviewers_server()
    {
        Settings.SetString("GAMEDOMAIN", "tide.example");
        // The flag alone changes nothing. Only the second reply, which also names a server,
        // switches InReview on.
        WillSay("{'status_code':0,'in_review':true}");
        Reply(Service.check_server());
        Assert.False(NetworkConfig.InReview);
        WillSay("{'status_code':0,'in_review':true,'review_server':{'server_addr':'look-s.tide.example'}}");
        Reply(Service.check_server());
        // The address becomes the API host as it stands. The asset host is derived from it:
        // look-s.tide.example loses its -s and gets cache before the domain, which gives
        // look.cache.tide.example.
        Assert.Equal((true, "https://look-s.tide.example"), (NetworkConfig.InReview, NetworkConfig.APIHost));
        Assert.StartsWith("http://look.cache.tide.example/assets/7/", NetworkConfig.SAURL);
    }

    [Fact]
    public void An_installation_keeps_its_name_until_it_is_told_to_forget_it()
    {
        Assert.False(EndPoints.AccountState);
        // Creating a user sets AccountState, and doing it a second time must leave the UIID as it
        // was.
        Status(Service.create_user(""));
        string? name = UIID.get();
        Status(Service.create_user(""));
        Assert.Equal((true, name), (EndPoints.AccountState, UIID.get()));
        Settings.SetInt("FORCEREAD", 1);
        Service.resetuuid();
        Assert.Equal((false, 0), (EndPoints.AccountState, Settings.GetInt("FORCEREAD")));
    }

    [Fact]
    public void Another_server_is_never_asked_for_what_only_the_embedded_one_does()
    {
        // NetworkConfig.init reads this setting, so it has to be stored before the call.
        Settings.SetString("APIHOST", "http://tide.example");
        NetworkConfig.init();
        Assert.Equal(EndPoints.Refused, Status(Service.request_from_js("/qn-api/community/warm.api", new() { ["mst_chara_id"] = "nagi" })));
    }

    [Fact]
    public void With_a_host_in_the_settings_requests_go_out_into_the_network()
    {
        // Port 0 lets the system pick a free port, and LocalEndpoint then supplies the address for
        // APIHOST.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Server.GameServer.Install();
        Settings.SetString("APIHOST", $"http://{listener.LocalEndpoint}");
        NetworkConfig.init();
        Begin(Service.friendsearch("潮"));
        Step(2);

        // Waits in real time, with a limit, until a connection is pending, so that AcceptSocket
        // cannot block the test run for good.
        Assert.True(listener.Server.Poll(RealTime.Longest, SelectMode.SelectRead));
        using var line = listener.AcceptSocket();
        line.ReceiveTimeout = (int)RealTime.Longest.TotalMilliseconds;
        var heard = new List<byte>();
        // TCP may deliver the request in pieces, so bytes are gathered until the last one is the
        // brace that closes the JSON body, or until the other side closes. Decoding waits until
        // then because a piece may end in the middle of a character such as 潮.
        for (byte[] part = new byte[4096]; heard is not [.., (byte)'}'] && line.Receive(part) is > 0 and var count;)
            heard.AddRange(part[..count]);
        string request = Encoding.UTF8.GetString([.. heard]);
        Assert.StartsWith("POST /qn-api/friend/search.api HTTP/1.1", request);
        Assert.Contains($"User-Agent: Quorin/{Device.Version}\r\n", request);
        Assert.Contains("Content-type: text/json\r\n", request, StringComparison.OrdinalIgnoreCase);
        Assert.Contains("\r\n\r\n{\"friend_code\":\"潮\",\"ver\":210,", request);

        const string Body = """{"status_code":3002,"behavior_code":0,"error_mes":"凪"}""";
        // Content-Length counts bytes, not characters: 凪 is one character but three bytes in
        // UTF-8, so the string's length would cut the body short by two.
        line.Send(Encoding.UTF8.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {Encoding.UTF8.GetByteCount(Body)}\r\n\r\n{Body}"));
        // Frames must go on running for the reply to be picked up. They last zero seconds, so a
        // slow socket uses up no game time.
        RealTime.Until(() =>
        {
            Step(seconds: 0);
            return Outcome != null;
        }, "that the reply is heard");
        Assert.Equal((3002, Body), Outcome);
    }

    /// <summary>
    /// Expects one error window, checks that some label contains the words, and taps the button
    /// whose label matches exactly. The label only carries the text, so the tap goes to the Button
    /// above it. The waits let the window settle before and after, so that a second Choose does not
    /// meet the first window.
    /// </summary>
    void Choose(string words, string button)
    {
        Player.StepUntil(ErrDlg.IsOpening, 2, "the error window");
        Player.Wait(1);
        var labels = Errors.GetAllBelow<Label>().ToList();
        Assert.Contains(labels, label => label.Text.Contains(words));
        Player.Tap(labels.First(label => label.Text == button).Owner.GetAbove<Button>()!.Owner);
        Player.Wait(1);
    }
}
