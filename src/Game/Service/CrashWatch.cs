using System.Collections;

namespace GlassTide;

/// <summary>
/// Keeps what a running battle began with, encrypted in the settings, so that a program that dies in it leaves a trace; and tells the
/// makers of crashes. Only a death in the foreground counts: while the window is away, the record is blank.
/// </summary>
public class CrashWatch : Component
{
    /// <summary>The version of the records' form.</summary>
    public const string dv_str = "1.3";

    /// <summary>The settings keys of the two records.</summary>
    public const string Snapshot = "nkstrings", Progress = "nkstrings2";

    /// <summary>The service refuses the record: the battle goes on without it.</summary>
    const int RecordRefused = 4094;

    public static CrashWatch? s_inst;

    /// <summary>Snapshot and progress of a battle that is taken up again.</summary>
    public static Json? jo0, jo1;

    /// <summary>The snapshot as it is stored.</summary>
    static string? d0;

    /// <summary>The digests of snapshot and progress.</summary>
    readonly string?[] hash = new string?[2];

    /// <summary>A random name for the running battle.</summary>
    string crash_d0 = "";

    bool isCrashed, bUseOK = true;

    static CrashWatch() => World.ResetsStaticsOf(typeof(CrashWatch));

    /// <summary>Stores what a battle begins with. Readers put the opening brace back.</summary>
    public static void SetData0(Json jo, out string _hash)
    {
        jo["spmode"] = 417;
        PlayerPrefsEnc.SetString(Snapshot, jo.ToText()[1..], out _hash);
        d0 = Settings.GetString(Snapshot);
        SetHash(0, _hash);
    }

    /// <summary>A coroutine that stores what a battle begins with and registers it with the service.</summary>
    /// <param name="insists">See <see cref="Register"/>.</param>
    public static IEnumerator KeepSnapshot(Json battle, bool insists)
    {
        SetData0(battle, out string hash);
        MakeCrashD();
        return Register(Snapshot, new() { ["crash_h0"] = hash, ["crash_d0"] = GetCrashD() }, insists);
    }

    /// <summary>A coroutine that registers a record under its hash, so that nobody can resume a battle that he never fought.</summary>
    /// <param name="record">The record's settings key.</param>
    /// <param name="insists">Tries again after each error that the player has read. Otherwise the battle goes on after the first.</param>
    public static IEnumerator Register(string record, Json marks, bool insists)
    {
        var reply = new ServiceReply();
        do
        {
            yield return reply.Of(EndPoints.s_inst!.save_client_data(marks), isCount: insists);
            if (reply.Status != RecordRefused)
                yield return ErrDlg.OpenSAErr(reply.Status);
        }
        while (insists && reply.Status is not (0 or RecordRefused));
        if (reply.Status == RecordRefused)
            Settings.Remove(record);
        Settings.Save();
    }

    public static void MakeCrashD() => s_inst!.crash_d0 = string.Concat(Enumerable.Range(0, 16).Select(_ => $"{(int)(Chance.Unit() * 255):x}"));

    public static string GetCrashD() => s_inst!.crash_d0;

    public static string DelCrashD() => s_inst!.crash_d0 = "";

    public static string? GetHash(int idx) => s_inst!.hash[idx];

    public static void SetHash(int idx, string _hash) => s_inst!.hash[idx] = _hash;

    /// <summary>The battle is over, or given up.</summary>
    public static void DelPrefs()
    {
        foreach (string key in (string[])[Snapshot, Progress, "crstrings"])
            Settings.Remove(key);
        Settings.Save();
        jo0?.Clear();
        jo1?.Clear();
        jo0 = null;
        jo1 = null;
        d0 = null;
    }

    /// <summary>Whether battles are to leave records.</summary>
    public static bool IsUseOK() => s_inst && s_inst.bUseOK;

    public static void Off()
    {
        if (s_inst)
            s_inst.bUseOK = false;
    }

    /// <summary>The last run died in a battle.</summary>
    public static bool IsCrashed() => s_inst && s_inst.isCrashed;

    protected override void OnCreated()
    {
        if (s_inst)
            return;
        s_inst = this;
        jo0 = null;
        jo1 = null;
        Owner.Add<AppController>();
        AppController.act = CrashCB;
        isCrashed = Settings.GetString(Snapshot).Length > 0;
        if (Settings.Has(Snapshot) && !isCrashed)
            DelPrefs();
    }

    protected override void OnPaused(bool paused)
    {
        if (hash[0] == null)
            return;
        // A return that has not been written yet must not undo the next leave.
        StopTasks();
        StartTask(Store(paused));
    }

    static IEnumerator Store(bool paused)
    {
        if (!paused)
            yield return null;
        if (!Settings.Has(Snapshot))
            yield break;
        Settings.SetString(Snapshot, paused ? "" : d0 ?? "");
        Settings.Save();
    }

    static void CrashCB(string str)
    {
        if (EndPoints.s_inst)
            EndPoints.s_inst.PostLog("crash", str);
    }
}
