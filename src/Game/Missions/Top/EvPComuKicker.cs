namespace GlassTide;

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
