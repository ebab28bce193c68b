/*
 * Runs HTTP calls against a handler inside the program, a loopback listener and local files, and
 * checks which addresses reach the browser and how free disk space is told. The tests send a call,
 * step frames and then look at it, because answers and callbacks arrive with a frame. Where real
 * sockets are involved, WaitFor and StepUntil keep stepping until the background work has come
 * through.
 */
using System.Net;
using System.Text;

namespace GlassTide.Tests;

public sealed class DeviceTests : EngineTest
{
    static void WaitFor(HttpCall call) => StepUntil(() => call.IsDone, $"that {call} has ended");

    static void StepUntil(Func<bool> condition, string what) => RealTime.Until(() =>
    {
        Step();
        return condition();
    }, what);

    [Fact]
    public void A_server_inside_the_program_answers_in_a_later_frame()
    {
        Http.Server = call => call.Address.Contains("/qn-api/") ? new HttpReply(200, $"{call.Method} {Encoding.UTF8.GetString(call.Body!)}") : null;
        var heard = new List<HttpCall>();
        var call = new HttpCall("https://game.invalid/qn-api/x.api") { Body = "灯"u8.ToArray() }.Send(heard.Add);
        Assert.Equal(HttpState.Busy, call.State);
        Step();
        Assert.Equal((HttpState.Done, 200, "POST 灯", 1), (call.State, call.Code, call.Text, call.Progress));
        Assert.Same(call, Assert.Single(heard));
        Assert.Throws<InvalidOperationException>(() => call.Send());
        var other = new HttpCall("gopher://x").Send(heard.Add);
        Step();
        Assert.Equal((HttpState.Failed, 2), (other.State, heard.Count));
    }

    [Fact]
    public void Real_servers_get_headers_and_body()
    {
        using var server = new HttpListener();
        string address = $"http://127.0.0.1:{FreePort()}/";
        server.Prefixes.Add(address);
        server.Start();
        _ = Serve(server);
        var call = new HttpCall(address + "echo") { Body = "abc"u8.ToArray(), Headers = { ["Content-type"] = "text/json", ["User-Agent"] = "Tide/1" } }.Send();
        WaitFor(call);
        // An error code such as 418 still counts as Done, since the server did answer.
        Assert.Equal((HttpState.Done, 418, "POST text/json Tide/1 abc"), (call.State, call.Code, call.Text));
        // Serve answers nothing but /echo, so this call ends by its timeout.
        var slow = new HttpCall(address + "never") { Timeout = 0.05 }.Send();
        WaitFor(slow);
        Assert.Equal((HttpState.TimedOut, 0), (slow.State, slow.Code));
        int ends = 0;
        var stopped = new HttpCall(address + "never").Send(_ => ends++);
        Step();
        stopped.Stop();
        Assert.Equal(HttpState.Stopped, stopped.State);
        // Stop sets the state at once, but the callback may come in a later frame. The last check
        // shows that it came once and that further frames left the state alone.
        StepUntil(() => ends > 0, "that the stopped call has ended");
        var refused = new HttpCall($"http://127.0.0.1:{FreePort()}/").Send();
        WaitFor(refused);
        Assert.Equal(HttpState.Failed, refused.State);
        Assert.Equal((HttpState.Stopped, 1), (stopped.State, ends));
    }

    static int FreePort()
    {
        // Port 0 lets the system choose. The probe closes on return, which leaves the port free
        // for the listener or, in the refused call, without one.
        using var probe = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    static async Task Serve(HttpListener server)
    {
        while (server.IsListening)
        {
            HttpListenerContext asked;
            try
            {
                asked = await server.GetContextAsync();
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                // Closing the listener breaks the pending wait with one of these exceptions, so
                // this is the normal end.
                return;
            }
            if (asked.Request.RawUrl != "/echo")
                continue;
            string body = await new StreamReader(asked.Request.InputStream).ReadToEndAsync();
            asked.Response.StatusCode = 418;
            asked.Response.Close(Encoding.UTF8.GetBytes($"{asked.Request.HttpMethod} {asked.Request.ContentType} {asked.Request.UserAgent} {body}"), false);
        }
    }

    [Fact]
    public void File_addresses_read_the_games_own_files_only()
    {
        string own = Directory.CreateDirectory(Path.Combine(Home, "own")).FullName;
        Folders.Move(own);
        File.WriteAllText(Path.Combine(own, "a.txt"), "own");
        File.WriteAllText(Path.Combine(Home, "b.txt"), "secret");
        // Holding the file open without sharing makes reading it fail, which yields 500 and not
        // 404.
        using var inUse = new FileStream(Path.Combine(own, "c.txt"), FileMode.Create, FileAccess.Write, FileShare.None);
        // b.txt exists, so its 403 comes from leaving the folder, not from a missing file; escaped
        // dots are refused like plain ones.
        var expected = new[] { ("a.txt", 200), ("none.txt", 404), ("c.txt", 500), ("../b.txt", 403), ("%2e%2e/b.txt", 403) };
        var calls = expected.Select(pair => new HttpCall(FileAddress.Of(own) + "/" + pair.Item1).Send()).ToList();
        Step(3);
        Assert.Equal(expected.Select(pair => pair.Item2), calls.Select(call => call.Code));
        Assert.Equal("own", calls[0].Text);
    }

    [Fact]
    public void Only_web_addresses_reach_the_browser()
    {
        var before = Device.Browser;
        var opened = new List<string>();
        Device.Browser = uri =>
        {
            opened.Add(uri.AbsoluteUri);
            return true;
        };
        foreach (string address in new[] { "https://example.org/a b", "file:///bin/sh", "/bin/sh", "javascript:alert(1)" })
            Assert.Equal(address.StartsWith("https"), Device.Browse(address));
        Device.Browser = before;
        Assert.Equal(["https://example.org/a%20b"], opened);
        for (int i = 0; i < 3; i++)
            ExpectLog("is no web address");
    }

    /// <summary>
    /// The bounds shut out zero and long.MaxValue, so neither can pass for a measured amount.
    /// </summary>
    [Fact]
    public void The_disk_of_a_folder_yet_to_be_made_has_room() =>
        Assert.InRange(Device.FreeSpace(Path.Combine(Path.GetTempPath(), "no", "such", "folder")), 1, long.MaxValue - 1);
}
