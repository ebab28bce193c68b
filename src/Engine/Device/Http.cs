/*
 * Routes each call inside a posted step: a call already stopped only gets its callback, then
 * Server may answer, then the address decides between a game file and the network. Files are read
 * through Background, while Fetch awaits Ask off the posting path and posts its outcome back. All
 * routes but the stopped one end in Finish or Fail, which leave a finished call's state alone but
 * still invoke the callback.
 */
namespace GlassTide.Engine;

/// <summary>Carries <see cref="HttpCall"/>s: to a server inside the program, to a file of the game, or out into the network.</summary>
public static class Http
{
    const int Largest = 256 << 20;

    /// <summary>
    /// One client serves all calls, so cookies are off to keep calls from sharing them; renewing
    /// connections after five minutes lets changed DNS entries take effect.
    /// </summary>
    static readonly HttpClient Client = new(new SocketsHttpHandler { UseCookies = false, PooledConnectionLifetime = TimeSpan.FromMinutes(5) })
    {
        Timeout = Timeout.InfiniteTimeSpan, // each call has its own
    };

    static Http() => World.Resetting += () => Server = null;

    /// <summary>Answers calls inside the program, on the main thread; null for those that are none of its business.</summary>
    public static Func<HttpCall, HttpReply?>? Server { get; set; }

    internal static void Send(HttpCall call, Action<HttpCall>? done)
    {
        var post = Background.Door();
        post(() =>
        {
            if (call.IsDone)
                done?.Invoke(call); // stopped before it went out
            else if (Server?.Invoke(call) is { } reply)
                Finish(reply);
            else if (!Uri.TryCreate(call.Address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https" or "file"))
                Fail(HttpState.Failed, "that is no address: it needs http://, https:// or file://");
            else if (uri.IsFile)
                Background.Run(call.Address, () => ReadFile(uri.LocalPath), read => Finish(read!));
            else
                _ = Fetch(uri);
        });

        void Finish(HttpReply reply)
        {
            // Stop may have come while the reply was under way; the call then stays Stopped and
            // the reply is dropped.
            if (!call.IsDone)
                call.Answer(reply);
            done?.Invoke(call);
        }

        void Fail(HttpState state, string fault)
        {
            if (!call.IsDone)
            {
                call.End(state, fault);
                Log.Info($"{call}: {fault}");
            }
            done?.Invoke(call);
        }

        async Task Fetch(Uri uri)
        {
            // Either Stop or the time limit cancels this token, and the limit covers reading the
            // body as well as waiting for headers.
            using var timeout = CancellationTokenSource.CreateLinkedTokenSource(call.Stopping);
            timeout.CancelAfter(TimeSpan.FromSeconds(call.Timeout));
            try
            {
                var reply = await Ask(call, uri, timeout.Token).ConfigureAwait(false);
                post(() => Finish(reply));
            }
            catch (OperationCanceledException)
            {
                // Stop also lands here, but it sets the state before it cancels, so Fail finds the
                // call done and keeps Stopped.
                post(() => Fail(HttpState.TimedOut, $"no answer within {call.Timeout} s"));
            }
            catch (Exception e)
            {
                post(() => Fail(HttpState.Failed, e.Message));
            }
        }
    }

    static async Task<HttpReply> Ask(HttpCall call, Uri uri, CancellationToken timeout)
    {
        using var message = new HttpRequestMessage(new HttpMethod(call.Method), uri);
        if (call.Body != null)
            message.Content = new ByteArrayContent(call.Body);
        // Content headers such as Content-Type are refused by the message and go to the body's
        // content instead; without a body they are dropped.
        foreach (var (name, value) in call.Headers)
            if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
        // Returning at the headers lets the loop below report progress and stop an oversized body
        // early.
        using var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, timeout).ConfigureAwait(false);
        long length = answer.Content.Headers.ContentLength ?? 0;
        using var stream = await answer.Content.ReadAsStreamAsync(timeout).ConfigureAwait(false);
        using var body = new MemoryStream();
        byte[] part = new byte[1 << 16];
        for (int count; (count = await stream.ReadAsync(part, timeout).ConfigureAwait(false)) > 0;)
        {
            body.Write(part, 0, count);
            if (body.Length > Largest)
                throw new InvalidDataException($"the answer is larger than {Largest >> 20} MB");
            // With a length of 131072, a first read of 65536 bytes gives 0.5. Without a stated
            // length, progress stays 0 until Answer sets it to 1.
            if (length > 0)
                call.Progress = Math.Min(1, body.Length / (float)length);
        }
        return new HttpReply((int)answer.StatusCode, body.ToArray());
    }

    /// <summary>Only the game's own folders: an address may come from a page or a reply.</summary>
    static HttpReply ReadFile(string path)
    {
        string[] own = [Folders.Program, Folders.Player, Folders.Cache];
        // A refusal is a reply too: the call ends as Done with code 403, not as Failed.
        if (!own.Any(folder => SafePath.Holds(folder, path)))
            return new HttpReply(403, $"{path} is no file of the game");
        try
        {
            return File.Exists(path) ? new HttpReply(200, File.ReadAllBytes(path)) : new HttpReply(404, $"There is no file {path}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return new HttpReply(500, e.Message); // whoever waits for the file has to be told
        }
    }
}
