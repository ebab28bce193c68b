namespace GlassTide.Server;

/// <summary>The one player that this server knows: the same two files that the game's local operations work on.</summary>
static class Account
{
    /// <summary>A copy of name, stamina and items, as replies carry it under "player".</summary>
    public static Json Player => AccountSnapshot.ReadPlayer() ?? throw new Refusal(Status.NoSuchPlayer, "there is no save");

    /// <summary>Lets <paramref name="change"/> work on the whole save, and refuses the request unless that is on the disk afterwards.</summary>
    public static void ChangeSave(Action<Json> change)
    {
        var save = LocalSave.Read();
        change(save);
        Insist(LocalSave.Write(save));
    }

    /// <summary>Like <see cref="ChangeSave"/>, for the <see cref="Player"/>.</summary>
    public static void ChangePlayer(Action<Json> change) => Insist(AccountSnapshot.ChangePlayer(change));

    /// <summary>The items of an array; none if it is missing.</summary>
    public static IReadOnlyList<Json> List(this Json? owner, string key) => owner?.GetArray(key)?.Items ?? [];

    static void Insist(bool isSaved)
    {
        if (!isSaved)
            throw new Refusal(Status.NotSaved, "the save could not be written");
    }
}
