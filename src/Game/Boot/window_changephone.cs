namespace GlassTide;

/// <summary>Offers to register with the publisher's account service, for moving to another device. Whoever shows it receives the answer.</summary>
public class window_changephone : MenuDialog
{
    [Message] public void OnClickCodeGen() => EventTerget?.Send("OnClickOpenURL", Owner);

    [Message] public void OnClickReturn2() => EventTerget?.Send("OnClickCloseDialg2", Owner);
}
