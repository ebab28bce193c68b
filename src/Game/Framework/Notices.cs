using System.Collections;

namespace GlassTide;

/// <summary>
/// Messages about the player's files: a crash report, a lost save, a folder that cannot be written. They wait in the settings until
/// the hub shows them, so each is shown once, even if the program ends in between.
/// </summary>
public static class Notices
{
    public const string Crashed = "notice_crashed", SaveLost = "notice_save_lost", PartLost = "notice_part_lost";

    const string DiskFull = "notice_disk_full", Unwritable = "notice_unwritable";
    const string PendingKey = "PendingNotices";

    /// <summary>About the size of a new player's save.</summary>
    const int ProbeBytes = 64 << 10;

    static List<string> Pending
    {
        get => [.. Settings.GetString(PendingKey).Split(',', StringSplitOptions.RemoveEmptyEntries)];
        set => Settings.SetString(PendingKey, string.Join(',', value));
    }

    public static bool IsAnyPending => Settings.GetString(PendingKey) != "";

    /// <param name="dialogId">Its text may hold {0} for the player's folder.</param>
    public static void Add(string dialogId) => Pending = [.. Pending.Union([dialogId])];

    /// <summary>Writes and removes a test file, and adds a notice if the player's progress could not be saved.</summary>
    public static void CheckSaveFolder()
    {
        string probe = Path.Combine(Folders.Player, "savedata.probe");
        if (SafeFile.Write(probe, new byte[ProbeBytes], out bool isDiskFull))
            SafeFile.Delete(probe);
        else
            Add(isDiskFull ? DiskFull : Unwritable);
    }

    /// <summary>A coroutine that shows the pending notices one after the other.</summary>
    public static IEnumerator ShowAll()
    {
        while (Pending is [var id, .. var rest])
        {
            if (MsgDlg.Find(id) is { } text)
            {
                bool isAnswered = false;
                text.m_message = Texts.Fill(text.m_message, Folders.Player);
                ErrDlg.Open(text, _ => isAnswered = true);
                while (!isAnswered || ErrDlg.IsOpening())
                    yield return null;
            }
            Pending = rest;
        }
    }
}
