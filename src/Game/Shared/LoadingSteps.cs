namespace GlassTide;

/// <summary>Moves the loading bar for a screen that learns only on the way how many steps it takes: a few of its own, then its page's loads.</summary>
/// <param name="guess">So many steps are expected until the page has told of more.</param>
public sealed class LoadingSteps(int guess = 7)
{
    readonly int guess = guess;
    int percent, expected = guess;

    public int Reached { get; private set; }

    /// <summary>The first step: goes on from where the last screen left the bar.</summary>
    public void Begin()
    {
        percent = SceneLoader.s_inst!.GetProgressPersent();
        Reach(1);
    }

    /// <summary>Gives the new steps their share of what is left of the bar; a tenth is kept back while more may come.</summary>
    public void Reach(int steps, bool isTotalKnown = false)
    {
        if (steps == Reached || expected <= Reached)
            return;
        percent += (int)((100f - percent) * (steps - Reached) / (expected - Reached) * (isTotalKnown ? 1 : .9f));
        Reached = steps;
        SceneLoader.s_inst!.UpdateProgress(percent);
    }

    /// <summary>Counts the page's loads on top of the screen's own steps.</summary>
    /// <param name="spare">Steps that are kept in hand while the page may still ask for more.</param>
    public void FollowPage(int ownSteps, int spare = 0)
    {
        var core = ADVCore.s_inst!;
        int total = core.loadMax + ownSteps;
        if (!core.bLoadCount)
            expected = total;
        else if (total > guess)
            expected = total + spare;
        Reach(core.loadCnt + ownSteps, isTotalKnown: !core.bLoadCount);
    }
}
