namespace GlassTide;

/// <summary>Offers to register with the publisher's account service, for moving to another device. Whoever shows it receives the answer.</summary>
public class window_changephone : Component
{
    [NotAuthored] public SceneObject? EventTerget { get; set; }

    [Message] public void OnClickCodeGen() => EventTerget?.Send("OnClickOpenURL", Owner);
    [Message] public void OnClickReturn() => EventTerget?.Send("OnClickCloseDialg", Owner);
    [Message] public void OnClickReturn2() => EventTerget?.Send("OnClickCloseDialg2", Owner);
}
