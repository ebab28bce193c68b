namespace GlassTide;

/// <summary>
/// One of the three files that hold the player's progress. What is not a JSON object with the player's belongings in it counts as
/// damaged: it is set aside, and the backup takes its place.
/// </summary>
sealed class SaveFile
{
    public static readonly SaveFile Save = new("savedata.data", isEncrypted: false), Snapshot = new("playerdata.data", isEncrypted: true);

    /// <summary>The embedded server's own state. Any JSON object will do.</summary>
    public static readonly SaveFile Server = new("server.data", isEncrypted: false);

    readonly string name;
    readonly bool isEncrypted;

    // Every operation needs both files, and reading hundreds of cards takes longer than all else that it does.
    (Stamp Stamp, Json Content)? cached;

    SaveFile(string name, bool isEncrypted)
    {
        (this.name, this.isEncrypted) = (name, isEncrypted);
        World.Resetting += () => cached = null;
    }

    public string Path => System.IO.Path.Combine(Folders.Player, name);

    /// <summary>The last good content, null if there is none. It is shared: whoever changes it or hands it on takes a copy.</summary>
    public Json? Peek()
    {
        if (!SaveCommit.Finish() && SaveCommit.PendingText(this) is { } pending)
            return Decode(pending);
        if (cached is var (stamp, content) && stamp == Stamp.Of(Path))
            return content;
        cached = null;
        bool existed = SafeFile.Exists(Path);
        if (SafeFile.Read(Path, Decode) is not { } read)
        {
            if (existed)
                Notices.Add(this == Save ? Notices.SaveLost : Notices.PartLost);
            return null;
        }
        if (File.Exists(Path))
            cached = (Stamp.Of(Path), read);
        else
            Write(read); // it came from the backup, which must not stay the only copy
        return read;
    }

    /// <summary>False if it could not be written: the file is then as it was.</summary>
    public bool Write(Json content)
    {
        if (!SaveCommit.Finish() || !SafeFile.Write(Path, Encode(content)))
            return false;
        Remember(content);
        return true;
    }

    public byte[] Encode(Json content) =>
        [.. System.Text.Encoding.UTF8.Preamble, .. isEncrypted ? Encryption.EncryptToBase64(content.ToUtf8()) : content.ToUtf8()];

    /// <summary>Caches what has just become the file's content.</summary>
    public void Remember(Json content) => cached = Accepts(content) ? (Stamp.Of(Path), content.Copy()) : null;

    public bool Accepts(Json? content) => this == Server ? content is { Kind: JsonKind.Object } : IsSound(content);

    public static bool IsSound(Json? content) => content?.GetObject("edit_start") is { } owned && owned.GetObject("player") is { Count: > 0 }
        && owned.GetArray("charas") is { Count: > 0 };

    Json? Decode(string text) => Json.Parse(isEncrypted ? Encryption.DecryptString(text) : text) is var content && Accepts(content) ? content : null;

    /// <summary>Indicates whether somebody else has touched the file, a player who puts a copy back for one.</summary>
    readonly record struct Stamp(string Path, long Length, DateTime Written)
    {
        public static Stamp Of(string path) => new FileInfo(path) is { Exists: true } file ? new(path, file.Length, file.LastWriteTimeUtc) : default;
    }
}
