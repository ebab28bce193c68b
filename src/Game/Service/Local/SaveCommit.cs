namespace GlassTide;

/// <summary>
/// Changes several save files as one: gold lies in one file and the card that it paid for in another. The new contents are staged
/// beside their files; then a marker is written that names them, which is the moment of the commit; then they are moved in. Whoever
/// finds a marker finishes the moves first, and staged files without one are dropped.
/// </summary>
public static class SaveCommit
{
    /// <summary>The player's folder that was cleared of staged leftovers.</summary>
    static string? sweptFolder;

    static SaveCommit() => World.ResetsStaticsOf(typeof(SaveCommit));

    static SaveFile[] Files => [SaveFile.Save, SaveFile.Snapshot, SaveFile.Server];

    static string Marker => Path.Combine(Folders.Player, "commit.data");

    /// <summary>A copy of the embedded server's own state; empty for a new player.</summary>
    public static Json ReadServerState() => SaveFile.Server.Peek()?.Copy() ?? new();

    /// <summary>One topic of that state itself, not to be changed; null if it has none.</summary>
    public static Json? PeekServerState(string topic) => SaveFile.Server.Peek()?.GetObject(topic);

    /// <summary>Writes all that is not null, or nothing. False if the files are as they were.</summary>
    public static bool Write(Json? save, Json? snapshot, Json? serverState)
    {
        var changes = Files.Zip([save, snapshot, serverState], (file, content) => (File: file, Content: content!))
            .Where(change => change.Content != null).ToList();
        if (!changes.TrueForAll(change => change.File.Accepts(change.Content)))
            return false;
        if (save != null)
        {
            CardBooks.Enter(save);
            CardDates.Enter(save);
        }
        if (changes.Count < 2)
            return changes.TrueForAll(change => change.File.Write(change.Content));
        if (!Finish())
            return false;
        bool isCommitted = changes.TrueForAll(change => SafeFile.Stage(change.File.Path, change.File.Encode(change.Content), out _))
            && SafeFile.Write(Marker, string.Join('\n', changes.Select(change => NameOf(change.File))));
        if (!isCommitted)
            changes.ForEach(change => SafeFile.Unstage(change.File.Path));
        else if (Finish())
            changes.ForEach(change => change.File.Remember(change.Content));
        return isCommitted;
    }

    /// <summary>Completes a commit that was interrupted. False while a file cannot be moved in: nothing else may be written then.</summary>
    /// <exception cref="FileHeldException">The marker cannot be read. All files are as they were, and the next call begins again.</exception>
    internal static bool Finish()
    {
        if (File.Exists(Marker))
        {
            if (!Pending().TrueForAll(file => SafeFile.MoveIn(file.Path)))
                return false;
            SafeFile.Delete(Marker);
            return !File.Exists(Marker);
        }
        if (sweptFolder != Folders.Player)
            foreach (var file in Files)
                SafeFile.Unstage(file.Path);
        sweptFolder = Folders.Player;
        return true;
    }

    /// <summary>The committed text of a file that could not be moved in yet; null if the file itself is up to date.</summary>
    internal static string? PendingText(SaveFile file) => Pending().Contains(file) ? SafeFile.Read(SafeFile.StagedPath(file.Path), text => text) : null;

    /// <summary>The files of the commit that are not moved in yet.</summary>
    static List<SaveFile> Pending()
    {
        string[] committed = SafeFile.Read(Marker, text => text)?.Split('\n') ?? [];
        return [.. Files.Where(file => committed.Contains(NameOf(file)) && File.Exists(SafeFile.StagedPath(file.Path)))];
    }

    static string NameOf(SaveFile file) => Path.GetFileName(file.Path);
}
