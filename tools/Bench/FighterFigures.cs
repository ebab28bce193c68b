/*
 * Times World.Step while seven animated models keep changing moves. Measure requests the models,
 * steps the world until the last request has finished, and puts the animators under an object with
 * a camera. It then runs 3,000 frames and reports the median of the last 2,000.
 */
namespace GlassTide.Bench;

/// <summary>A full field of small figures out of the model holder, always on their way from one move into the next.</summary>
sealed class FighterFigures : IFigures
{
    static readonly string[] Fighters = ["nagi", "toma", "iori", "kanon", "riku", "en_utsushi", "en_kujira"];
    static readonly string[] Moves = ["run", "attack", "damage", "magic", "special", "standby"];

    public IEnumerable<Figure> Measure()
    {
        Beginning.Prepare();
        SceneFiles.Template("services")!.Copy().Survive();
        // Figures that no camera sees take no pose.
        var field = new SceneObject("Field").Add<Camera>().Owner;
        var loads = Fighters.Select(id => new CModelHolder.SDModelInfo { sdmodel_id = $"SD_{id}01" })
            .Select(request => CModelHolder.s_inst!.CmdEntry(CModelHolder.Cmd.SDLoad, request)).ToList();
        // Polls the last request alone, so the earlier ones must be finished by then, too: the
        // next statement dereferences every model.
        while (!loads[^1].fin)
            Step();
        var animators = loads.Select(load => load.mi!.go!.Get<Animator>()!).ToList();
        animators.ForEach(animator => animator.Owner.SetParent(field));

        double[] times = new double[2000];
        for (int frame = -1000; frame < times.Length; frame++)
        {
            int turn = frame + 1000;
            // One fighter gets a move every fourth frame: turn 28 gives 28 / 4 = 7, so fighter 0
            // and move 1, "attack".
            if (turn % 4 == 0)
                animators[turn / 4 % animators.Count].Trigger(Moves[turn / 4 % Moves.Length]);
            // The 1,000 warm-up frames all write to slot 0, which frame 0 then overwrites.
            times[Math.Max(frame, 0)] = Stopclock.ProcessorMilliseconds(Step);
        }
        double median = Stopclock.Median(times);
        yield return new Figure("frame of seven battle figures, drawing aside: ms", median, 2,
            FormattableString.Invariant($"99 of 100 frames under {times[times.Length * 99 / 100]:0.00}"));

        static void Step() => World.Step(1 / 60.0);
    }
}
