/*
 * Runs the results step that shows the won cards, as tasks that wait for one another. PreloadCards
 * loads the pictures ahead; UpdateCard builds the list, fills the slots that need no reveal, has
 * RevealCards show the others large, introduces the characters still left in newCharacters and
 * cleans up. The tasks share cardList and presenter, which exist only while UpdateCard runs, and
 * the presenter's isClickSkip, which cuts the reveal short. m_cardgetEnd tells a caller when the
 * step is over.
 */
using System.Collections;
using ThumbType = GlassTide.Card.ThumbTypeClass.ThumbType;

namespace GlassTide;

// The card step: the cards lie face down in a list, the rare and new ones are revealed one by one, and new characters are introduced.
public partial class BattleResultCtrl
{
    static readonly Colour Flash = new(1, 1, 1, 0);

    [Required] public CardGetUI2 m_cardget = null!;
    [Required] public CardGetDisp2 m_carddisp = null!;

    /// <summary>The cards whose characters are still to be introduced, by card id.</summary>
    readonly OrderedDictionary<string, RewardInfo.CardAdditionalInfo?> newCharacters = [];

    CardGetUI2 cardList = null!;
    CardGetDisp2 presenter = null!;
    int m_cardgetEnd;

    public int GetCardResult() => m_cardgetEnd;

    public static bool IsCardTextureLoaded(string cardId) => WonCard.CachedPicture(cardId) != null;

    public IEnumerator UpdateCard()
    {
        var cards = m_info.GetCards();
        m_cardgetEnd = cards.Length == 0 ? Done : Running;
        if (m_cardgetEnd == Done)
            yield break;
        cardList = CreatePanel(m_cardget);
        presenter = m_carddisp.Owner.Copy(m_uiRoot).Get<CardGetDisp2>()!;
        ListCards(cards);
        yield return WaitForCardPictures();
        // Thumbnail-only slots get their widget before the list opens; the others wait for their
        // reveal or for a skip.
        yield return FillSlots(slot => slot.IsThumbnailOnly());
        cardList.In();
        yield return Wait.Seconds(0.2);

        yield return RevealCards();
        // What is left here was not introduced during the reveal: RevealCard removes an entry when
        // it presents it, and a skip leaves the rest.
        foreach (var (cardId, details) in newCharacters)
            yield return CardGetChara(cardId, details);
        if (newCharacters.Count > 0)
            yield return Wait.Seconds(0.2);

        yield return WaitForTap();
        cardList.Out();
        yield return PanelClosing;
        cardList.DestroyCards();
        yield return Wait.Seconds(0.1);
        // The pictures are released only after DestroyCards has removed the widgets that show
        // them.
        TeamInfo.s_inst!._DeleteAllCardTextureWithReferenceCount();
        m_cardgetEnd = Done;
        cardList.Owner.Destroy();
        presenter.Owner.Destroy();
    }

    /// <summary>A task that puts a card widget into a slot of the list.</summary>
    public static IEnumerator InitCard(SceneObject template, CardGetUI2 list, int index, CardGetUI2.CardS slot, ThumbType thumbType, Action? callback)
    {
        var card = template.Copy(slot.m_cardPos).Get<Card>()!;
        list.SetOpenCard(index, card);
        // The widget is already registered with its slot; picture, rarity and values wait until it
        // has started.
        while (!card.started)
            yield return null;
        WonCard.ShowCachedPicture(card, slot.m_personality.m_id);
        card.SetRarity(slot.m_personality.m_id);
        ShowCardValues(card, slot, thumbType);
        callback?.Invoke();
    }

    /// <summary>A task that introduces the character of a card and ends when the player has closed that window.</summary>
    public static IEnumerator CardGetChara(string pid, RewardInfo.CardAdditionalInfo? cardAdditionalInfo) =>
        CharaGetCtrl.Present(pid, cardAdditionalInfo);

    /// <summary>
    /// Loads the pictures one after another and then raises m_LoadCardEnd, or at once if there are
    /// no cards. WaitForCardPictures waits for that flag without a time limit, so this task must
    /// run to its end.
    /// </summary>
    IEnumerator PreloadCards()
    {
        m_LoadCardEnd = false;
        var cards = m_info.GetCards();
        if (cards.Length > 0)
            TeamInfo.s_inst!._DeleteAllCardTextureWithReferenceCount();
        foreach (var card in cards)
            yield return TeamInfo.s_inst!._SetCardTextureWithReferenceCount(card.m_name, ThumbType.MID);
        m_LoadCardEnd = true;
    }

    /// <summary>Waits for the preload, not for each picture: one that cannot be loaded must not hold the screen up.</summary>
    IEnumerator WaitForCardPictures()
    {
        if (m_LoadCardEnd)
            yield break;
        Loader.LoadingIconOn();
        while (!m_LoadCardEnd)
            yield return null;
        Loader.LoadingIconOff();
    }

    /// <summary>
    /// Makes a slot for each card, then collects the characters to introduce. The key is a card id
    /// because RevealCard looks entries up by it. Two rewards for one character find the same first
    /// slot, so TryAdd keeps one entry; a character without a card in the list is left out.
    /// </summary>
    void ListCards(RewardInfo[] cards)
    {
        foreach (var card in cards)
            cardList.AddCard2(card.m_name, card.m_isNew != 0, card.m_autoComposite, card.m_autoAction, card.m_cardAdditionalInfo);
        cardList.reposition();
        newCharacters.Clear();
        foreach (var character in m_info.GetRewards(RewardInfo.Type.Chara))
            if (cardList.GetCards().Find(slot => slot.m_personality.m_cid == character.m_name) is { } slot)
                newCharacters.TryAdd(slot.m_personality.m_id, slot.m_cardAdditionalInfo);
    }

    IEnumerator FillSlots(Predicate<CardGetUI2.CardS> isWanted)
    {
        foreach (var (index, slot) in cardList.GetCards().Index())
            if (isWanted(slot))
                yield return InitCard(presenter.m_cardPrefab, cardList, index, slot, ThumbType.MID, null);
    }

    IEnumerator RevealCards()
    {
        presenter.ShowSkipButton(cardList.GetCards().Exists(slot => !slot.IsThumbnailOnly()));
        ScreenTapOn(true, true);
        cardList.ShowStart();
        // ShowNext ends this loop by returning true. The skip is tested first, so that it does not
        // move the list on to another card.
        while (!presenter.isClickSkip && !cardList.ShowNext())
            yield return RevealCard(cardList.GetCurrent());
        presenter.ShowSkipButton(false);
        if (presenter.isClickSkip)
            yield return OpenRemainingCards();
    }

    /// <summary>Shows one card large until the player taps, then lays it into its slot.</summary>
    IEnumerator RevealCard(CardGetUI2.CardS slot)
    {
        string id = slot.m_personality.m_id;
        yield return presenter.InitSyncWithTexture(id, slot.m_isNew, slot.m_autoComposite, slot.m_autoAction, ThumbType.MID, null);
        ShowCardValues(presenter.m_card!, slot, ThumbType.MID);
        yield return Wait.Seconds(0.05);
        Loader.FadeOut(Flash, 0.1f);
        while (Loader.IsFadeExec())
            yield return null;
        // Drops a tap left over from the card before. It is not cleared again below, so a tap 0.2
        // seconds into the half-second wait is kept and closes the card when that wait is over.
        presenter.isClickBG = false;
        presenter.In();
        Loader.FadeIn(0.2f);
        for (double due = Clock.Now + 0.5; Clock.Now < due && !presenter.isClickSkip;)
            yield return null;

        // Without a skip the fade-in of 0.2 seconds is over by now. A skip ends the loops but does
        // not leave the method, so what is hidden here is always shown again below.
        ShowBehindPresenter(false);
        while (!presenter.isClickBG && !presenter.isClickSkip)
            yield return null;
        ShowBehindPresenter(true);
        cardList.SetOpenCard(presenter.PopCard()!);
        presenter.Out();
        presenter.Off();
        // The skip is tested before Remove: after a skip the entry stays, and UpdateCard
        // introduces the character once the slots are filled.
        if (!presenter.isClickSkip && newCharacters.Remove(id, out var details))
            yield return IntroduceBetweenCards(id, details);
    }

    /// <summary>A skip closes the window. One that was pressed while the window was still loading does not: the character is seen once.</summary>
    IEnumerator IntroduceBetweenCards(string cardId, RewardInfo.CardAdditionalInfo? details)
    {
        CharaGetCtrl? skippable = null;
        // Started as a task of its own, so that the loop can look for a skip in each frame while
        // the window is open.
        var introduction = StartTask(CharaGetCtrl.Present(cardId, details, window => skippable = presenter.isClickSkip ? null : window));
        while (!introduction.IsDone)
        {
            if (skippable && presenter.isClickSkip)
                skippable.Close();
            yield return null;
        }
    }

    IEnumerator OpenRemainingCards()
    {
        Loader.FadeOut(Flash, 0.3f);
        yield return Wait.Seconds(0.3);
        // Only slots without a widget are filled, so cards laid down before the skip are not
        // copied twice. The wait above lets the fade finish first.
        yield return FillSlots(slot => !slot.m_card);
        cardList.GetCards().ForEach(slot => slot.On(false));
        Loader.FadeIn(0.2f);
        yield return Wait.Seconds(0.2);
    }

    /// <summary>What the presenter covers need not be drawn.</summary>
    void ShowBehindPresenter(bool show)
    {
        cardList.Owner.Active = show;
        m_telop.Active = show;
        if (!BattleCtrl2.s_inst)
            return;
        if (BattleCtrl2.s_inst.m_bgTop)
            BattleCtrl2.s_inst.m_bgTop.Active = show;
        BattleCtrl2.s_inst.m_characterRoot.Active = show;
    }

    static void ShowCardValues(Card card, CardGetUI2.CardS slot, ThumbType thumbType)
    {
        var (speed, level, power) = WonCard.ValuesOf(slot.m_cardAdditionalInfo);
        card.InitInfo3(slot.m_personality, slot.m_personality.m_id, speed, level, power, Card.NoPoint, false);
        WonCard.ShowBadge(card, slot.m_isNew, slot.m_autoComposite, slot.m_autoAction, thumbType);
    }
}
