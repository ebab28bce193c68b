using System.Collections;
using System.Numerics;
using GlassTide.Server;
using GlassTide.Tests;
using static GlassTide.Character_CardSelect;

namespace GlassTide.Bench;

/// <summary>What a full box of cards costs the card list, against a small one and against a frame of home. Nothing is drawn.</summary>
sealed class CardListFigures : IFigures
{
    const int Few = 20, Many = 999, Rounds = 21, ScrollFrames = 600, Passes = 5;

    /// <summary>What the cache may hold when it trims itself, and the one that is on its way.</summary>
    const int MostPictures = 31;

    readonly Player player = new();

    public IEnumerable<Figure> Measure()
    {
        double homeFrame = MeasureHome();
        Scenes.Load(Character_DepotEdit.Scene);
        MeasureWith(Many); // warms up
        double[] few = MeasureWith(Few), many = MeasureWith(Many);
        foreach (var (index, verb) in ((string[])["opens", "sorts", "filters"]).Index())
            yield return new Figure($"the card list {verb}: {Many} cards against {Few}",
                many[index] / few[index], 2, $"{many[index]:0.0} ms, {few[index]:0.0} ms");
        var (worst, pictures) = Scroll();
        yield return new Figure("its worst frame from end to end, in frames of home", worst / homeFrame, 5, $"{worst:0.000} ms, {homeFrame:0.000} ms");
        yield return new Figure("card pictures that it holds meanwhile", pictures, MostPictures, "at most");
    }

    static Character_CardSelect List => s_inst!;

    double MeasureHome()
    {
        Beginning.Prepare();
        GameServer.Install();
        SceneFiles.Template("services")!.Copy().Survive();
        player.Step();
        Run(EndPoints.s_inst!.ExCall(EndPoints.s_inst.masterdata2(), null, false));
        ParamWatcher.SetUpCor(false);
        Scenes.Load(MyPageV2Kicker.Scene);
        player.StepUntil(static () => SceneObject.All<MyPageV2>().Any(screen => screen.IsIdle), 30);
        player.Wait(10);
        return Stopclock.Median([.. Enumerable.Range(0, ScrollFrames).Select(_ => Stopclock.ProcessorMilliseconds(() => player.Step()))]);
    }

    /// <summary>Processor milliseconds for opening, sorting and filtering. The owned cards are loaded, as they are in the team menu.</summary>
    double[] MeasureWith(int count)
    {
        var kinds = ParamWatcher.mst_persona_array.Where(row => row.mst_persona_id.StartsWith("ps_", StringComparison.Ordinal)).ToList();
        LocalSave.Change(owned =>
        {
            var cards = owned["personas"]!;
            while (cards.Count > count)
                cards.RemoveAt(cards.Count - 1);
            while (cards.Count < count)
                cards.Add(SaveEntries.Card(kinds[cards.Count % kinds.Count], 0x100 + cards.Count, isWorn: false));
        });
        TeamInfo.s_inst!.TeamInfoDelete();
        Run(LoadHidden());
        Run(OwnedCards.Load(isHome: false));
        return [Time(Open), Time(Sort), Time(Filter)];
    }

    double Time(Action<int> action) => Stopclock.Median([.. Enumerable.Range(0, Rounds).Select(round => Stopclock.ProcessorMilliseconds(() =>
    {
        action(round);
        player.StepUntil(static () => isCardUpdateOK && !List.isOpenCardSort && !SceneLoader.s_inst!.IsFadeExec());
    }))]);

    void Open(int round)
    {
        SceneLoader.s_inst!.FadeOut(0);
        Run(List.Reopen(ListMode.LM_DEPOTIN, default));
    }

    void Sort(int round)
    {
        List.OnClickSort();
        player.Step(3);
        player.Tap($"key{1 + round % 12:00}");
    }

    /// <summary>Two keys of one tab, which together let every card pass; they are taken off again in every other round.</summary>
    void Filter(int round)
    {
        List.OnClickSelect();
        player.Step(2);
        foreach (var cell in SceneObject.All<filterbutton_root>(inactiveToo: true).Where(cell => cell.m_value is "Propertyon" or "Propertyoff"))
            cell.OnPressItem(cell.Owner);
        CardFilter.s_inst!.OnClickReturn();
    }

    /// <summary>Each frame counts with its median over the passes, so that a hiccup of the machine is not taken for the list's.</summary>
    (double WorstFrame, int Pictures) Scroll()
    {
        // There are more kinds of cards than pictures are held: as in a window, those on their way are decoded beside the frames.
        Background.UsesThreads = true;
        var names = List.lstCards.Select(PictureOf).Distinct().ToList();
        double[][] frames = [.. Enumerable.Range(0, ScrollFrames).Select(_ => new double[Passes])];
        int pictures = 0;
        for (int pass = 0; pass < Passes; pass++)
        {
            List.m_ListView.MoveTo(Vector2.Zero);
            player.Wait(1);
            for (int frame = 0; frame < ScrollFrames; frame++)
            {
                List.m_ListView.MoveTo(new Vector2((frame + 1f) / ScrollFrames, 0));
                frames[frame][pass] = Stopclock.ProcessorMilliseconds(() => player.Step());
                pictures = Math.Max(pictures, names.Count(List.texhdr.Contains));
            }
        }
        Background.UsesThreads = false;
        return (frames.Max(Stopclock.Median), pictures);
    }

    void Run(IEnumerator steps)
    {
        var task = TeamInfo.s_inst!.StartTask(steps);
        player.StepUntil(() => task.IsDone);
    }
}
