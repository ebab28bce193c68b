/*
 * Times single server operations against a save of 500 cards and judges the slowest reader and the
 * slowest saver. Prepare must run first, since it loads the master data, fills the save and has
 * the snapshot written; Decks then builds the argument for decksave from that save. Slowest hands
 * each operation to Time, which restores the save before every round and drives the operation with
 * Finish. The save on disk is the state that all of them share.
 */
using System.Collections;

namespace GlassTide.Bench;

/// <summary>The operations that the game answers by itself, for a player with 500 cards who has used the save command.</summary>
sealed class LocalOperationFigures : IFigures
{
    const int Cards = 500, Rounds = 200;

    /// <summary>
    /// The text beside the second figure is evaluated before its operations run, so DiskTime writes
    /// the save as Prepare left it, not as the operations change it.
    /// </summary>
    public IEnumerable<Figure> Measure()
    {
        var service = Prepare();
        var decks = Decks();
        return
        [
            Slowest("Milliseconds for a local operation that reads, 500 cards", "",
                ("login_check", () => service.login_check(false)), ("mainmenu", () => service.mainmenu(false)),
                ("deckload", () => service.deckload(0)), ("playerdetail", service.playerdetail), ("chapters", () => service.chapters()),
                ("communities", service.communities)),
            Slowest("Milliseconds for a local operation that saves, 500 cards", $"; the disk alone {DiskTime():0.0}",
                ("decksave", () => service.decksave(decks, 0)), ("subcardsave", () => service.subcardsave("1", [])),
                ("battle", () => service.battle("q2_5", 0)), ("updatenickname", () => service.updatenickname("凪")),
                ("gacha", () => service.gacha("", false, "", 1))),
        ];
    }

    static EndPoints Prepare()
    {
        var service = new SceneObject("Service").Add<EndPoints>();
        Finish(service.masterdata2());
        Finish(new SceneObject("ParamWatcher").Add<ParamWatcher>()._SetUpCor(false));
        for (int owned = LocalSave.Read()["edit_start"]!["personas"]!.Count; owned < Cards; owned++)
            service.gacha_draw();
        // Started as a task and given 60 frames, one second of game time, instead of going through
        // Finish, which lets no frame pass.
        service.StartTask(service.player_data_save(false));
        for (int frame = 0; frame < 60; frame++)
            World.Step(1 / 60.0);
        // Reads the snapshot, not the save, so this catches both draws that did not add up to 500
        // cards and a save command that has not finished.
        if (AccountSnapshot.Read()["edit_start"]!["personas"]!.Count != Cards)
            throw new InvalidOperationException($"The snapshot should hold {Cards} cards by now");
        return service;
    }

    /// <summary>The decks as they are, the way a screen would send them.</summary>
    static EndPoints.decksave_arg Decks()
    {
        var arg = new EndPoints.decksave_arg();
        foreach (var (index, deck) in LocalSave.Read()["edit_start"]!["decks"]!.Items.Index())
        {
            arg.decks[index] = index + 1;
            foreach (var member in deck["charas"]!.Items)
            {
                // Each deck has its own hundred slots: position 3 of the second deck (index 1)
                // becomes slot 103.
                int slot = index * 100 + JsonUtil.GetInt(member, "position");
                (arg.deck[slot], arg.deckc[slot]) = (member.GetText("mst_chara_id"), member.GetText("persona_id"));
                // Keyed by character alone: for one that is in two decks, the later deck's card is
                // assigned last.
                arg.charas[arg.deck[slot]] = new() { persona_id = arg.deckc[slot] };
            }
        }
        return arg;
    }

    /// <summary>By the clock on the wall: the player waits for the disk, too.</summary>
    static Figure Slowest(string name, string beside, params (string Name, Func<IEnumerator> Make)[] operations)
    {
        // Slowest first, so times[0] is the value held against the goal of 5 ms, and the others
        // can only be as fast or faster.
        var times = operations.Select(operation => (operation.Name, Time: Time(operation.Make))).OrderByDescending(time => time.Time).ToList();
        return new Figure(name, times[0].Time, 5, string.Join(", ", times.Select(time => $"{time.Name} {time.Time:0.0}")) + beside);
    }

    /// <summary>
    /// Takes a factory because an enumerator runs only once and each round needs a new one. Nothing
    /// restores the save after the last round, so the next operation starts from what that round
    /// left.
    /// </summary>
    static double Time(Func<IEnumerator> make)
    {
        var save = LocalSave.Read();
        return Stopclock.Median([.. Enumerable.Range(0, Rounds).Select(_ =>
        {
            LocalSave.Write(save); // or every draw would make the next one longer
            return Stopclock.Milliseconds(() => Finish(make()));
        })]);
    }

    static double DiskTime()
    {
        // Serialised before the clock starts, so the rounds time the writing alone.
        byte[] save = LocalSave.Read().ToUtf8();
        string path = Path.Combine(Folders.Player, "reference");
        return Stopclock.Median([.. Enumerable.Range(0, Rounds).Select(_ => Stopclock.Milliseconds(() => SafeFile.Write(path, save)))]);
    }

    /// <summary>Runs an operation to its end.</summary>
    public static void Finish(IEnumerator task)
    {
        // Runs nested enumerators depth first. Anything else that is yielded, such as null, is
        // passed over without waiting, so a task that needs frames to go by must not be run this
        // way.
        while (task.MoveNext())
            if (task.Current is IEnumerator inner)
                Finish(inner);
    }
}
