namespace GlassTide;

/// <summary>The dialogs that refill BP. There are none yet, and no screen lets a player ask for them.</summary>
public static partial class BPRecoverSeq
{
    /// <param name="act">Runs at the end: with true if the player has chosen another screen in the shortcut menu meanwhile.</param>
    /// <param name="_mode">0 from the home screen.</param>
    public static void StartSeq(Action<bool> act, int _mode) => act(false);
}
