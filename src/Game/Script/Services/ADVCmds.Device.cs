/*
 * Passes a page's requests on to the device's services, with one handler for each keyword. The
 * handlers check their arguments first and differ in what follows: analytics and notifications
 * with missing arguments are dropped and still count as done, while replayRecording refuses a
 * missing or unknown mode.
 */
namespace GlassTide;

// What a page asks of the machine: statistics, notifications, recording, and the snapshots from which a battle resumes.
public partial class ADVCmds
{
    void RegisterDevice()
    {
        Keyword("analytics", CmdFunc_Analytics);
        Keyword("localNotification", CmdFunc_LocalNotification);
        Keyword("crashRecoveryOff", CmdFunc_CROff);
        Keyword("replayRecording", CmdFunc_ReplayRecording);
    }

    /// <summary>"data" is a flat list: name, value, name, value.</summary>
    static bool CmdFunc_Analytics()
    {
        if (Args.Text("event") is not { } happening || Args.Array("data") is not { } pairs)
            return true;
        var values = new Json();
        // Steps by pairs, so five entries give two values and the last is ignored. A pair is
        // skipped if its name is not text or its value is neither text, number nor bool; a
        // repeated name keeps the later value.
        for (int i = 0; i + 1 < pairs.Count; i += 2)
            if (pairs[i].Kind == JsonKind.Text && pairs[i + 1].Kind is JsonKind.Text or JsonKind.Number or JsonKind.Bool)
                values[pairs[i].Text] = pairs[i + 1];
        Device.TrackEvent(happening, values);
        return true;
    }

    static bool CmdFunc_LocalNotification()
    {
        // All eight arguments must be present, or nothing is scheduled.
        if ((Args.Text("title"), Args.Text("subtitle"), Args.Text("text"), Args.Text("subtext"), Args.Text("info"))
                is not ({ } title, { } subtitle, { } text, { } subtext, { } info)
            || (Args.Flag("sound"), Args.Flag("badge"), Args.Int("key")) is not ({ } sound, { } badge, { } key))
            return true;
        // "time" is a whole number and "date" a text; each one present makes its own call with the
        // same key.
        if (Args.Int("time") is { } time)
            LocalNotificationManager.LocalPush(title, subtitle, text, subtext, info, sound, badge, time, key);
        if (Args.Text("date") is { } date)
            LocalNotificationManager.LocalPush(title, subtitle, text, subtext, info, sound, badge, date, key);
        return true;
    }

    /// <summary>Pages decide for each kind of phone; the desktop counts as the one with a back key.</summary>
    static bool CmdFunc_CROff()
    {
        // A missing flag is null, not true, and changes nothing.
        if (Args.Flag("Android") == true)
            CrashWatch.Off();
        return true;
    }

    static bool CmdFunc_ReplayRecording()
    {
        if (Args.Name("mode") is not { } mode)
            return Refuse();
        if (Args.Name("meta") is { } title)
            ReplayVideo.SetTitle(title);
        // Case does not matter: "start" and "START" choose the same operation. An unknown mode
        // leaves null, which becomes the refusal below.
        Action? operation = mode.ToUpperInvariant() switch
        {
            "START" => () => ReplayVideo.StartRecording(),
            "STOP" => () => ReplayVideo.StopRecording(),
            "PAUSE" => ReplayVideo.Pause,
            "RESUME" => ReplayVideo.Resume,
            "UPLOAD" => ReplayVideo.ShowReplayAndSharingView,
            _ => null,
        };
        operation?.Invoke();
        return operation != null || Refuse();
    }
}
