namespace GlassTide.Server;

/// <summary>
/// The one player that this server knows, as copies of three files: the save and the snapshot's player, which the game's local operations
/// work on too, and the server's own state. Each is read when it is first asked for.
/// </summary>
sealed class Account
{
    static Account? changing;

    readonly Draft save = new(LocalSave.Read), server = new(SaveCommit.ReadServerState);
    readonly Draft player = new(() => AccountSnapshot.ReadPlayer() ?? throw new Refusal(Status.NoSuchPlayer, "there is no save"));
    readonly bool isForChange;

    /// <summary>What those who only look have asked for. A whole copy of a rich player's state takes longer than the rest of most replies.</summary>
    readonly Dictionary<string, Json> lookedAt = [];

    Hand? hand;

    Account(bool isForChange) => this.isForChange = isForChange;

    /// <summary>The whole save. Cards, characters and decks are reached through <see cref="Hand"/>.</summary>
    public Json Save => save.Value;

    /// <summary>Name, stamina and items, as replies carry them under "player".</summary>
    public Json Player => player.Value;

    public Hand Hand => hand ??= new(this, Owned);

    public Items Items => new(Player);

    Json Owned => Save.GetObject("edit_start") ?? throw new Refusal(Status.NoSuchPlayer, "there is no save");

    /// <summary>For looking only: what is changed in it is never written.</summary>
    public static Account Read() => changing ?? new(isForChange: false);

    /// <summary>
    /// Lets <paramref name="change"/> work on the account and commits all files that it changed as one. A <see cref="Refusal"/> writes
    /// nothing, and a failed write is one. A change begun inside another joins it.
    /// </summary>
    public static T Change<T>(Func<Account, T> change)
    {
        if (changing != null)
            return change(changing);
        var account = new Account(isForChange: true);
        changing = account;
        try
        {
            // Reading the player for the first time marks the save as used, which a copy taken earlier would undo.
            account.player.Load();
            var result = change(account);
            account.Commit();
            return result;
        }
        finally
        {
            changing = null;
        }
    }

    /// <summary>A change whose reply has no keys of its own. Returns that reply.</summary>
    public static Json Change(Action<Account> change) => Change(account =>
    {
        change(account);
        return new Json();
    });

    /// <summary>For what is no reason to stop the player if it cannot be kept now. False if nothing has changed.</summary>
    public static bool TryChange(Action<Account> change)
    {
        try
        {
            Change(change);
            return true;
        }
        catch (Refusal refusal)
        {
            Log.Info($"The account stays as it was: {refusal.Message}");
            return false;
        }
    }

    /// <summary>One topic of the server's own state; empty for a new player.</summary>
    public Json Topic(string key)
    {
        if (isForChange)
            return server.Value.Child(key);
        if (!lookedAt.TryGetValue(key, out var topic))
            lookedAt[key] = topic = Peek(key).Copy();
        return topic;
    }

    /// <summary>The same without a copy, for counting a long list. Not to be changed.</summary>
    public Json Peek(string key) => isForChange ? Topic(key) : SaveCommit.PeekServerState(key) ?? new();

    void Commit()
    {
        hand?.RefreshCopies();
        Json? snapshot = null;
        if (player.IsChanged)
        {
            snapshot = AccountSnapshot.Read();
            snapshot.Child("edit_start")["player"] = Player;
            // A lost snapshot is rebuilt from the save.
            foreach (string key in (string[])["items", "depot_count", "nickname", "salutation", "rank_point"])
                Owned.Child("player")[key] = Player[key];
        }
        if (server.IsLoaded)
            DropEmptyObjects(server.Value);
        if (!SaveCommit.Write(save.IsChanged ? Save : null, snapshot, server.IsChanged ? server.Value : null))
            throw new Refusal(Status.NotSaved, "the save could not be written");
    }

    /// <summary>Looking at a topic creates it, and that alone is no reason to write.</summary>
    static void DropEmptyObjects(Json owner)
    {
        foreach (string key in owner.Keys.ToList())
            if (owner.GetObject(key) is { } child && key != Battles.LastResult)
            {
                DropEmptyObjects(child);
                if (child.Count == 0)
                    owner.Remove(key);
            }
    }

    /// <summary>A copy of a file's content that knows whether it was changed.</summary>
    sealed class Draft(Func<Json> read)
    {
        Json? value;
        byte[] original = [];

        public Json Value => Load();

        public bool IsLoaded => value != null;

        public bool IsChanged => value != null && !value.ToUtf8().AsSpan().SequenceEqual(original);

        public Json Load()
        {
            if (value != null)
                return value;
            value = read();
            if (changing != null)
                original = value.ToUtf8();
            return value;
        }
    }
}
