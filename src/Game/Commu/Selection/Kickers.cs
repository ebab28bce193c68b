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

/// <summary>Plays the opening talk of the event in <see cref="Mission_Top2.s_eventJSON"/>, without recording it, and returns to the mission list.</summary>
public class EvPComuKicker : Component
{
    public const string Scene = "EvPComuKicker";

    protected override void OnStarted()
    {
        var opening = Mission_Top2.s_eventJSON?.GetArray("point_community")?.Items.FirstOrDefault(talk => JsonUtil.GetInt(talk, "point") == 0);
        Mission_Top2.s_eventJSON = null;
        Mission_Top2.saveTabNo(Mission_Top2.loadTabNo(Mission_Top2.ListMode.LM_NONE));
        if (opening == null)
        {
            Scenes.Load(Mission_Top2.Scene);
            return;
        }
        ADVCtrl.SetUrl(opening.GetText("script"));
        ADVCtrl.nextScene = Mission_Top2.Scene;
        ADVCtrl.skip_btn_on = false;
        Scenes.Load(ADVCtrl.Scene);
    }
}
