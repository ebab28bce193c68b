using GlassTide.Server;

namespace GlassTide.Bench;

/// <summary>The reply for home to a player with many cards and presents, against a new player's.</summary>
sealed class FullBoxFigures : IFigures
{
    const int Many = 1000, Rounds = 2000;

    public IEnumerable<Figure> Measure()
    {
        GameServer.Install();
        var service = new SceneObject("Service").Add<EndPoints>();
        LocalOperationFigures.Finish(service.masterdata2());
        LocalOperationFigures.Finish(new SceneObject("ParamWatcher").Add<ParamWatcher>()._SetUpCor(false));
        _ = Time(service); // until the JIT compiler has optimised the code
        double few = Time(service);
        Fill();
        double many = Time(service);
        return [new Figure("reply for home: 1,000 cards and presents / new player", many / few, 2, $"{many:0.000} and {few:0.000} ms")];
    }

    /// <summary>The fastest of many: a busy machine and code that is not optimised yet only add to it.</summary>
    static double Time(EndPoints service) =>
        Enumerable.Range(0, Rounds).Min(_ => Stopclock.ProcessorMilliseconds(() => LocalOperationFigures.Finish(service.mainmenu(false))));

    static void Fill()
    {
        var save = LocalSave.Read();
        var cards = save["edit_start"]!["personas"]!;
        while (cards.Count < Many)
        {
            var card = cards[0].Copy();
            card["persona_id"] = $"{cards.Count + 1:x}";
            cards.Add(card);
        }
        var box = Json.Array(Enumerable.Range(0, Many).Select(id => new Json
        {
            ["id"] = id, ["title"] = "贈り物", ["text"] = "ようこそ", ["time"] = 1,
            ["reward"] = new Json { ["reward_type"] = 1, ["name"] = "石", ["count"] = 1 },
        }));
        var state = SaveCommit.ReadServerState();
        state["presents"] = new Json { ["next"] = Many, ["seen"] = 0, ["box"] = box };
        if (!SaveCommit.Write(save, null, state))
            throw new InvalidOperationException("The full box could not be written");
    }
}
