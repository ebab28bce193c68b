/*
 * Gives tests of the card screens an account with known cards and a simulated player. The
 * constructor empties the given scenes, adds the sample cards and loads the decks again, so the
 * sample ids are usable from the first line of a test. A test opens a screen, waits until it takes
 * taps, acts through the tapping helpers and then compares what the screen shows with what Saved
 * finds in the save. Steps that change screens end in a wait on state, because a tap made during a
 * fade or a running load would go astray.
 */
using GlassTide.Gallery;
using static GlassTide.Character_CardSelect;
using static GlassTide.TeamInfo;

namespace GlassTide.Tests;

/// <summary>A player with a card of every kind beside those of a new one. The screens round the card screens are empty scenes here.</summary>
public abstract class CardTest : HomeTest
{
    /// <summary>Sample cards: three plain ones, and the second copy of the first.</summary>
    protected readonly string Nagi, NagiRare, Akari, SecondNagi;

    protected CardTest() : this([Character_Top.Scene, Character_TopDumy.Scene, Sub_Member.Scene, Character_CADEdit.Scene, "MenuTop2", MyPageV2Kicker.Scene]) { }

    protected CardTest(string[] emptyScenes)
    {
        Empty(emptyScenes);
        ParamWatcher.SetData(Ask(Service.login_check(false)));
        Ask(Service.deckload(0));
        // The samples must be in the save before the ids below are looked up, since SampleOf
        // throws when the wanted copy is missing.
        CardRooms.GiveSamples();
        (Nagi, NagiRare) = (SampleOf("ps_nagi01"), SampleOf("ps_nagi02"));
        (Akari, SecondNagi) = (SampleOf("ps_imoto01"), SampleOf("ps_nagi01", copy: 1));
        // Asked again because the first reply was made before the samples existed; this one is
        // also handed to ParamWatcher.
        ParamWatcher.SetData(Ask(Service.deckload(0)));
        ShortCutCtrl.SetActive(true);
    }

    protected static Character_CardSelect List => Character_CardSelect.s_inst!;
    protected static TeamInfo Team => TeamInfo.s_inst!;
    protected static int Gold => ParamWatcher.GetItemCount(OwnedCards.Gold);

    protected static MemberCards CardOf(string id) => Team.GetCardItem(id)!;

    /// <summary>
    /// Matches the kind, not the id, and passes over cards that are used up but still in the list.
    /// Throws if none is left.
    /// </summary>
    protected static MemberCards KindOf(string kind) => Team.m_MemberCardList.First(card => card.name == kind && !card.IsGone);

    /// <summary>The card's entry in the save; null if it is not owned.</summary>
    protected static Json? Saved(string id) => Owned["personas"]!.Items.FirstOrDefault(card => card.GetText("persona_id") == id);

    /// <summary>
    /// Counts copies from zero in the order of the save: copy 1 is the second sample card of the
    /// kind.
    /// </summary>
    static string SampleOf(string kind, int copy = 0) =>
        Owned["personas"]!.Items.Where(card => CardRooms.IsSample(card) && card.GetText("mst_persona_id") == kind).ElementAt(copy).GetText("persona_id");

    protected void OpenList(ListMode mode)
    {
        var opening = Team.StartTask(CardRooms.OpenList(mode));
        Player.StepUntil(() => opening.IsDone, 10, $"that the list stands in {mode}");
        AwaitList();
    }

    /// <summary>
    /// The list instance is tested first, as the checks after it read its members.
    /// </summary>
    protected void AwaitList() => Player.StepUntil(
        static () => List && List.isCenterFinished && isCardUpdateOK && !List.isOpenCardSort && !SceneLoader.s_inst!.IsFadeExec(),
        10, "that the list takes taps");

    protected T Await<T>() where T : CardListHost
    {
        // Two frames let a preceding tap take effect; otherwise the old screen, still able to act,
        // could meet the condition at once. The pattern also demands exactly one instance of the
        // screen.
        Player.Step(2);
        Player.StepUntil(() => SceneObject.All<T>() is [{ CanAct: true }] && !SceneLoader.s_inst!.IsFadeExec(), 20, $"that {typeof(T).Name} takes taps");
        return SceneObject.All<T>()[0];
    }

    /// <summary>Scrolls the card into the centre, and returns its cell when its art has come.</summary>
    protected card_setting Centre(string id)
    {
        int position = List.lstCards.FindIndex(card => card.ID == id);
        Assert.True(position >= 0, $"The card {id} is not listed");
        // The callback reports the end of the scrolling, but the art loads separately, so both are
        // awaited before the cell is returned.
        bool hasArrived = false;
        List.CentreOn(position, () => hasArrived = true);
        Player.StepUntil(() => hasArrived && List.dicDispCards.GetValueOrDefault(position) is { m_isLoadDone: true }, 10, $"the art of {id}");
        return List.dicDispCards[position];
    }

    protected void TapCards(params string[] ids)
    {
        foreach (string id in ids)
            Player.Tap(Centre(id).m_empty.Owner);
    }

    protected void Answer(int button)
    {
        Player.StepUntil(static () => MsgDlg.IsOpening() || ErrDlg.IsOpening(), 5, "a dialog");
        Player.TapWhenReady($"Button{button}");
        Player.Wait(.6);
    }

    /// <summary>
    /// Leaves the dialog open, so the caller has to close it, usually with Answer.
    /// </summary>
    protected string AwaitDialog()
    {
        Player.StepUntil(static () => MsgDlg.IsOpening() || ErrDlg.IsOpening(), 5, "a dialog");
        Player.Wait(.3);
        return DialogWords;
    }

    protected void CloseDetail()
    {
        Player.StepUntil(static () => CardDetailLink.IsOpen, 10, "the card detail");
        Player.Wait(1);
        Player.Tap("Character_CardDetail/button_back");
        Player.StepUntil(static () => !CardDetailLink.IsOpen, 5, "that the card detail closes");
    }

    /// <summary>Records the messages that the card screens send to an object of that name.</summary>
    protected static List<string> Listen(string name) => new SceneObject(name).Add<CardListener>().Heard;

    /// <summary>
    /// Turns each message into a word in Heard, so a test can wait for a word or compare the order.
    /// </summary>
    sealed class CardListener : Component
    {
        public readonly List<string> Heard = [];

        [Message] void ReturnFromCardSelectOK() => Heard.Add("OK");
        [Message] void ReturnFromCardSelectNO() => Heard.Add("NO");
        [Message] void ReturnFromCardSelectSC() => Heard.Add("shortcut");
        [Message] void OnCloseCardSort() => Heard.Add("chosen");
        [Message] void OnReturnCardSort() => Heard.Add("returned");

        /// <summary>
        /// A choice of card "a17" for position 2 is recorded as "2 a17".
        /// </summary>
        [Message]
        void ReturnFromBoosterCardSelect(Character_CharaDetail2.BoosterCardSelectResult result) =>
            Heard.Add(result.m_cancel ? "cancelled" : $"{result.m_position} {result.m_persona_id}");

        [Message]
        void returnPage(SceneObject list)
        {
            Heard.Add("page");
            list.Destroy();
        }
    }
}
