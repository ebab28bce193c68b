using System.Collections;

namespace GlassTide;

public partial class TeamInfo
{
    // A deck number beyond this one means a tour deck.
    const int TourDecks = 1000;

    /// <summary>Saves what the open editor changes here, should the program end before the player leaves it. Null while none is open.</summary>
    [NotAuthored] public Func<IEnumerator>? SaveEdits;

    /// <summary>Saves all decks and boosters. The action comes once; after a failure, when the player has read of it.</summary>
    public void TeamInfoUpload(Action? act) => StartTask(_TeamInfoUpload(act));

    public IEnumerator _TeamInfoUpload(Action? act) => Save(EndPoints.s_inst!.decksave(DeckArgument(isHome: false), DeckNo), act);

    /// <summary>The same for the home deck.</summary>
    public void HomeInfoUpload(bool HomedeckSetting, Action? act) => StartTask(_HomeInfoUpload(HomedeckSetting, act));

    public IEnumerator _HomeInfoUpload(bool HomedeckSetting, Action? act) =>
        Save(EndPoints.s_inst!.homedecksave(DeckArgument(isHome: true), HomedeckSetting), act);

    /// <summary>
    /// Puts the decks of the moment into a reply that a screen kept while the player was elsewhere. The callback gets the new text and
    /// 0, or an empty one and the status of the failure.
    /// </summary>
    public void _deckInfoUpdate(string? jsontext, int call_type, Action<string, int>? _act) =>
        StartTask(__deckInfoUpdate(jsontext, call_type, _act));

    IEnumerator __deckInfoUpdate(string? jsontext, int call_type, Action<string, int>? _act)
    {
        var service = EndPoints.s_inst!;
        (int status, string text) = (0, "");
        yield return service.ExCall(service.deckload(call_type), (code, reply) => (status, text) = (code, reply), true);
        var (kept, now) = (Json.Parse(jsontext) ?? new(), Json.Parse(text));
        foreach (string key in (string[])["deck", "decks", "player"])
            if (now?[key] is { } value)
                kept[key] = value;
        _act?.Invoke(status == 0 ? kept.ToText() : "", status);
    }

    EndPoints.decksave_arg DeckArgument(bool isHome)
    {
        var arg = new EndPoints.decksave_arg();
        foreach (var chara in m_TeamMembers.Where(member => isHome || member.Type == 0).GroupBy(member => member.ID))
        {
            var shown = chara.LastOrDefault(member => member.DeckNo == DeckNo && member.Card is { Length: > 0 });
            arg.charas[chara.Key] = new()
            {
                persona_id = shown?.Card ?? chara.Last().defID ?? "",
                boosters = isHome ? null : BoosterDeck.GetDeckSaveArgs(chara.Key),
            };
        }
        for (int deck = 0; deck < s_DeckMaxCount + (isHome ? 0 : s_tourDeckMaxCount); deck++)
        {
            arg.decks[deck] = -1;
            foreach (var member in m_TeamMembers.Where(member => member.DeckIndex == deck))
            {
                arg.decks[deck] = 1 + (member.Type == 1 ? deck - s_DeckMaxCount + TourDecks : deck);
                if (member.SelectNo is < 0 or >= TeamSize)
                    continue;
                int slot = deck * 100 + 1 + member.SelectNo;
                arg.deck[slot] = member.ID;
                arg.deckc[slot] = member.CardOrDefault;
            }
        }
        return arg;
    }

    protected override void OnQuitting()
    {
        StartTask(_SubMemberUpload(null));
        if (SaveEdits != null)
            StartTask(SaveEdits());
    }

    static IEnumerator? TellFailure(int status) => ShortCutCtrl.IsNewFailure(status) ? ErrDlg.OpenSAErr(status) : null;

    IEnumerator Save(IEnumerator operation, Action? act)
    {
        (int status, string text) = (0, "");
        yield return EndPoints.s_inst!.ExCall(operation, (code, reply) => (status, text) = (code, reply), true);
        if (status != 0)
            yield return TellFailure(status);
        else
        {
            SaveEdits = null;
            if (text != "")
                ParamWatcher.SetData(text);
        }
        act?.Invoke();
        yield return null;
    }
}
