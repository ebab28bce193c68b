using System.Net;

namespace GlassTide;

// What a page posts: one text is one batch, a command or an array of commands.
public partial class ADVCore
{
    /// <summary>Letters of a posted text. A whole talk in one batch has a tenth of it.</summary>
    const int LongestPost = 4 << 20;

    public static bool bStopEntryCmd;

    /// <summary>For progress bars: loads that are done, and loads that were asked for before the first fade-in.</summary>
    [NotAuthored] public int loadCnt, loadMax;

    /// <summary>While it is set, <see cref="loadMax"/> may still grow.</summary>
    [NotAuthored] public bool bLoadCount;

    [NotAuthored] public bool bLoadWatch;

    /// <summary>Refuses what the page posts, until the next mode or page is asked for.</summary>
    public static void StopEntryCmd(bool b) => bStopEntryCmd = b;

    public static void LoadWatchOn()
    {
        if (s_inst != null)
        {
            s_inst.bLoadWatch = true;
            s_inst.bLoadCount = true;
            s_inst.loadCnt = 0;
            s_inst.loadMax = 0;
        }
    }

    /// <summary>Takes a text as the page posts it: escaped like an address.</summary>
    public static void CallBackFromJS(string str)
    {
        if (str.Length > LongestPost)
            Log.Error($"{PageName}: a posted text of {str.Length} letters is dropped; at most {LongestPost} are taken. It begins: {Excerpt(str)}");
        else
            EntryCmdJson(WebUtility.UrlDecode(str));
    }

    /// <summary>Takes a batch as plain JSON; controllers queue commands of their own with it.</summary>
    public static void EntryCmdJson(string str)
    {
        if (bError || bStopEntryCmd)
            return;
        if (Json.Parse(str) is not { Kind: JsonKind.Object or JsonKind.Array } posted)
        {
            Log.Error($"{PageName}: a posted text is dropped: it must be a command or an array of commands in JSON, but is: {Excerpt(str)}");
            return;
        }
        var batch = posted.Kind == JsonKind.Array ? posted.Items : [posted];
        if (isOverride1stReady && batch.FirstOrDefault(command => ADVCmds.KeywordOf(command) == "ready") is { } ready)
            FuncOverride1stReady(ready);
        foreach (var command in batch)
        {
            if (command.Kind != JsonKind.Object)
            {
                Log.Error($"{PageName}: a batch is dropped: each of its items must be a command, but one is: {Excerpt(command.ToText())}");
                return;
            }
            ADVCmds.EntryCmdIM(command);
        }
        s_inst?.CountAskedLoads(batch);
        jsons.Enqueue(batch);
    }

    void CountAskedLoads(IReadOnlyList<Json> batch)
    {
        for (int i = 0; i < batch.Count && bLoadCount; i++)
        {
            string keyword = ADVCmds.KeywordOf(batch[i]);
            if (ADVCmds.hsLoadCmds.Contains(keyword))
                loadMax++;
            else if (ADVCmds.hsLoadWatchEnds.Contains(keyword))
                bLoadCount = false;
        }
    }

    /// <summary>As much of a page's text as a line of the log can bear.</summary>
    internal static string Excerpt(string text) => text.Length <= 160 ? text : text[..160] + "…";
}
