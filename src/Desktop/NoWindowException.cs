namespace GlassTide.Desktop;

/// <summary>The machine cannot show the game. The message tells the player why; it is no crash.</summary>
public sealed class NoWindowException(string reason) : Exception(reason);
