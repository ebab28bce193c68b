namespace GlassTide.Server;

/// <summary>What the game tells its makers. Nothing of it leaves the machine: it goes into the log.</summary>
static class Reports
{
    [Operation("util/save_error_log")]
    static Json Fault(Json request) => Note($"Reported, {request.GetText("category")}: {request.GetText("data")}");

    [Operation("logger/log_progress")]
    static Json Progress(Json request)
    {
        // The next start reads from the player where the first play goes on.
        if (request.GetText("log_type") == "tutorial" && AccountSnapshot.ReadPlayer()?.GetLong("tutorialend") == 0)
            Account.Change(account => account.Player["tutorial_seq"] = request.GetLong("progress"));
        return Note($"Reached, {request.GetText("log_type")}: {request.GetLong("progress")}");
    }

    [Operation("util/notify_finish_tutorial")]
    static Json FinishTutorial(Json request)
    {
        Account.Change(account => account.Player["tutorialend"] = 1);
        return Note("Reached, tutorial: the end");
    }

    static Json Note(string line)
    {
        Log.Info(line);
        return new();
    }
}
