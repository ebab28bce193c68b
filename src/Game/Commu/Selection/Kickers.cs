namespace GlassTide;

// Empty scenes that lead on at once, for callers that only know a scene's name.

/// <summary>Opens the selection of a normal talk.</summary>
public class CommuSelKicker : Component
{
    public const string Scene = "CommuSelect";

    protected override void OnStarted() => SceneLoader.s_inst!.GoCommuSelect();
}

/// <summary>Opens the selection of a trainer.</summary>
public class TrainingSelCtrl : Component
{
    public const string Scene = "TrainingSelect";

    protected override void OnStarted() => SceneLoader.s_inst!.GoTrainingSelect();
}

/// <summary>Opens the question of the day.</summary>
public class CommentSelCtrl : Component
{
    public const string Scene = "CommentInpSelect";

    protected override void OnStarted() => SceneLoader.s_inst!.GoCommentInpSelect();
}

/// <summary>Returns to the talks of the event in <see cref="CommuSelCtrl3.eventInfo"/>.</summary>
public class CommuEventSelCtrl : Component
{
    public const string Scene = "CommuEventSelect";

    protected override void OnStarted()
    {
        CommuSelCtrl3.mode = CommuSelCtrl3.Mode.Event;
        Scenes.Load(CommuSelCtrl3.Scene);
    }
}
