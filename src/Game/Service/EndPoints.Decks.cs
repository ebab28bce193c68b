using System.Collections;

namespace GlassTide;

public partial class EndPoints
{
    /// <summary>
    /// Stands for the game server inside the program as long as that cannot save decks: gets an operation's name and arguments, answers
    /// status and text. Without it these operations fail.
    /// </summary>
    internal Func<string, object?[], (int Status, string Text)>? deckServer;

    /// <summary>The player's cards, characters and decks. 8 takes all boosters off first, 9 all sub cards.</summary>
    public IEnumerator deckload(int call_type) => AskDeckServer(nameof(deckload), call_type);

    /// <param name="select">The index of the deck that is shown next time.</param>
    public IEnumerator decksave(decksave_arg arg, int select) => AskDeckServer(nameof(decksave), arg, select);

    public IEnumerator homedecksave(decksave_arg arg, bool homedeckSetting) => AskDeckServer(nameof(homedecksave), arg, homedeckSetting);

    /// <summary>The sub cards that one card of the player's carries.</summary>
    public IEnumerator subcardsave(string pid, List<SubDeck.SubPersona> scs) => AskDeckServer(nameof(subcardsave), pid, scs);

    IEnumerator AskDeckServer(string operation, params object?[] arguments)
    {
        const int NoAnswer = 9999;
        if (deckServer == null)
            Log.Warn($"The game service cannot do {operation} yet");
        (m_StatusCode, m_Text) = deckServer?.Invoke(operation, arguments) ?? (NoAnswer, "");
        yield break;
    }
}
