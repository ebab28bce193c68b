namespace GlassTide;

/// <summary>
/// The player's save. "edit_start" holds what the player owns: "charas", "personas", "subpersonas", "point_personas", "decks" and the
/// chosen "deck". Beside it lie "mainmenu" with the home deck, and the two card books. Name, stamina and items are not here but in the
/// <see cref="AccountSnapshot"/>.
/// </summary>
public static class LocalSave
{
    /// <summary>
    /// A copy of the whole save for the caller to change; a new player's if there is none. Empty only if the program's own files are
    /// damaged.
    /// </summary>
    public static Json Read() => Peek().Copy();

    /// <summary>Replaces the save. False if it is not on the disk: the old one then holds, and nobody may be told "saved".</summary>
    public static bool Write(Json save) => SaveCommit.Write(save, null, null);

    /// <summary>Reads, lets <paramref name="change"/> work on "edit_start" and writes; false like <see cref="Write"/>.</summary>
    public static bool Change(Action<Json> change)
    {
        var save = Read();
        if (save.GetObject("edit_start") is not { } owned)
            return false;
        change(owned);
        return Write(save);
    }

    /// <summary>The save itself, not to be changed.</summary>
    internal static Json Peek()
    {
        if (SaveFile.Save.Peek() is { } save)
            return save;
        var first = EndPoints.CreateInitializeJson();
        Write(first);
        return first;
    }
}
