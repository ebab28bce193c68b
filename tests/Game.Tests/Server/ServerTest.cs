using System.Collections;

namespace GlassTide.Tests;

/// <summary>A new player and the embedded server, which is asked through the game's own operations.</summary>
public abstract class ServerTest : LocalTest
{
    protected static readonly string[] SaveFiles = ["savedata.data", "playerdata.data", "server.data"];

    protected ServerTest() => Ask(Service.login_check(false));

    protected internal static Json Me => AccountSnapshot.ReadPlayer()!;

    protected static IReadOnlyList<Json> Hand => Owned["personas"]!.Items;

    protected internal static IEnumerable<Json> Stored => SaveCommit.ReadServerState()["depot"]?["boxes"]?.Items.SelectMany(box => box.Items) ?? [];

    /// <summary>The presents in the box, once it has been opened.</summary>
    protected internal static IReadOnlyList<Json> Box => SaveCommit.ReadServerState()["presents"]?["box"]?.Items ?? [];

    protected static long Count(string item) => Me["items"]!.Items.FirstOrDefault(entry => entry.GetText("mst_item_id") == item)?.GetLong("count") ?? 0;

    protected static void SetCount(string item, long count) => Assert.True(AccountSnapshot.ChangePlayer(player => player["items"] = Json.Array(
        player["items"]!.Items.Where(entry => entry.GetText("mst_item_id") != item).Append(new() { ["mst_item_id"] = item, ["count"] = count }))));

    protected static Json CardWithId(string id) => Hand.Single(card => card.GetText("persona_id") == id);

    /// <summary>Status and reply of an operation, whichever way it ends.</summary>
    protected (int Status, Json Reply) Try(IEnumerator operation)
    {
        (int Status, string Text)? answer = null;
        Service.StartTask(Service.ExCall(operation, (code, text) => answer = (code, text), false));
        WaitUntil(() => answer != null);
        return (answer!.Value.Status, Json.Parse(answer.Value.Text) ?? new());
    }

    protected Json Get(IEnumerator operation)
    {
        var (status, reply) = Try(operation);
        Assert.True(status == 0, $"status {status}: {reply["error_mes"]}");
        return reply;
    }

    /// <summary>The operation ends with that status and leaves all files as they were.</summary>
    protected void AssertRefused(int status, IEnumerator operation)
    {
        string[] before = FileTexts();
        Assert.Equal(status, Try(operation).Status);
        Assert.Equal(before, FileTexts());
    }

    protected string[] FileTexts() =>
        Array.ConvertAll(SaveFiles, name => Path.Combine(Home, name) is var path && File.Exists(path) ? File.ReadAllText(path) : "");

    protected virtual void WaitUntil(Func<bool> isDone) => Player.StepUntil(isDone, 1, "the answer");

    /// <summary>Saves a first deck and a tour team in which these characters wear their own cards.</summary>
    protected static IEnumerator SaveTeams(string[] deck, string[] tour)
    {
        var arg = new EndPoints.decksave_arg { decks = { [0] = 1, [1] = 1001 } };
        foreach (var (slot, id) in deck.Index().Concat(tour.Select((id, i) => (100 + i, id))))
        {
            arg.deck[slot + 1] = id;
            arg.deckc[slot + 1] = EndPoints.pick_deck_chara(id, Owned["charas"])!.GetText("persona_id");
        }
        return Service.decksave(arg, 0);
    }
}
